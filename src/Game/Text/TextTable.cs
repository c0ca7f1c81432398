namespace Drovnik;

/// <summary>
/// Texts by key, read from lines of "key = text". Lines that start with '#' are comments, "\n" in a text breaks the
/// line, and the later of two equal keys wins. A line that is neither is named in the log and skipped.
/// </summary>
public sealed class TextTable
{
    private readonly Dictionary<string, string> _texts = new(512, StringComparer.Ordinal);
    private readonly List<string> _keys = [];

    /// <summary>In the order of their first appearance.</summary>
    public IReadOnlyList<string> Keys => _keys;

    public string? Find(string key) => _texts.GetValueOrDefault(key);

    public static TextTable Parse(string? source)
    {
        TextTable table = new();
        foreach (string line in (source ?? "").Split('\n'))
        {
            if (string.IsNullOrWhiteSpace(line) || line[0] == '#')
                continue;

            int cut = line.IndexOf('=');
            if (cut <= 0)
            {
                Log.Warning($"[Drovnik] Text table: \"{line.Trim()}\" is no \"key = text\"");
                continue;
            }

            table.Add(line[..cut].Trim(), line[(cut + 1)..].Trim().Replace("\\n", "\n"));
        }

        return table;
    }

    private void Add(string key, string text)
    {
        if (!_texts.ContainsKey(key))
            _keys.Add(key);
        _texts[key] = text;
    }
}

using System.Text;

namespace Drovnik;

/// <summary>
/// The orders of the current match, in the order of their execution. The end of a round writes them into a text file
/// for people to read; the game never reads one.
/// </summary>
public sealed class MatchRecorder
{
    public const int MaxEntries = 50_000;
    private const int KeptFiles = 20;
    private const string Folder = "matches";

    private readonly List<Entry> _entries = new(1024);

    /// <param name="Tick">When the order was executed.</param>
    /// <param name="Issued">When it was given.</param>
    public readonly record struct Entry(uint Tick, uint Issued, byte Team, MatchCommand Command, int UnitCount);

    public string MatchId { get; private set; } = "";

    public int Count => _entries.Count;

    public void Begin(string matchId)
    {
        MatchId = matchId;
        _entries.Clear();
    }

    /// <summary>Adds an order; the log of a match stops growing when it is full.</summary>
    public void Record(uint tick, Team side, in MatchCommand command)
    {
        if (_entries.Count < MaxEntries)
            _entries.Add(new Entry(tick, command.Tick, (byte)side, command, command.Units?.Length ?? 0));
    }

    /// <summary>The whole text: the header line, then a line for each order.</summary>
    public string Dump(string header)
    {
        StringBuilder text = new(64 + 80 * _entries.Count);
        text.Append("MATCH ").Append(MatchId).Append("  ").Append(header).Append('\n');
        foreach (Entry entry in _entries)
        {
            MatchCommand command = entry.Command;
            text.Append($"t={entry.Tick,6} (issued {entry.Issued})  ")
                .Append($"{Teams.DisplayName((Team)entry.Team),-8} {command.Kind,-18}")
                .Append($" units={entry.UnitCount} target={command.Target} sub={command.Sub}")
                .Append($" index={command.Index} x={command.X:0.0} z={command.Z:0.0}\n");
        }

        return text.ToString();
    }

    /// <summary>
    /// Writes the log of a played match and keeps the newest files only. Returns the file's path, or null when there was
    /// nothing to write or it could not be written.
    /// </summary>
    public string? Save(string header)
    {
        if (!Device.IsPlaying || _entries.Count == 0 || MatchId.Length == 0)
            return null;

        string id = MatchId[..Math.Min(8, MatchId.Length)];
        string name = $"{Folder}/{DateTime.UtcNow:yyyyMMdd-HHmmss}-{id}.log";
        if (!Storage.Write(name, Dump(header)))
        {
            Log.Warning("[Drovnik] Could not write the command log: " + name);
            return null;
        }

        Prune(name);
        return Storage.FullPath(name);
    }

    /// <summary>The file just written stays, whatever the clock says.</summary>
    private static void Prune(string written)
    {
        IEnumerable<string> surplus = Storage.List(Folder, "*.log")
            .Where(file => Path.GetFileName(file.Name) != Path.GetFileName(written))
            .OrderByDescending(file => file.CreatedUtc)
            .ThenByDescending(file => file.Name, StringComparer.Ordinal)
            .Skip(KeptFiles - 1)
            .Select(file => file.Name);
        foreach (string name in surplus)
            Storage.Delete(name);
    }
}

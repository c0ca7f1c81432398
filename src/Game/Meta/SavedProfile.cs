using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Drovnik;

/// <summary>The text of a saved profile, taken apart so that damage costs only what it has hit.</summary>
internal sealed partial class SavedProfile
{
    private readonly JsonObject _members = [];

    /// <summary>Reads as far as the text makes sense.</summary>
    public SavedProfile(string text)
    {
        Utf8JsonReader reader = new(Encoding.UTF8.GetBytes(HalfCharacter.Replace(text, "?")));
        try
        {
            IsDamaged = !reader.Read() || reader.TokenType != JsonTokenType.StartObject;
            while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
                _members[reader.GetString()!] = JsonNode.Parse(ref reader);
        }
        catch (JsonException)
        {
            IsDamaged = true;
        }
    }

    public bool IsDamaged { get; private set; }

    /// <summary>The game writes none, and whoever reads one later fails.</summary>
    [GeneratedRegex(@"\\u[dD][89a-fA-F][0-9a-fA-F]{2}")]
    private static partial Regex HalfCharacter { get; }

    /// <summary>Null when nothing can be read. Values that make no sense are left out.</summary>
    public ProgressState? Read()
    {
        while (_members.Count > 0)
        {
            try
            {
                return _members.Deserialize(ProgressJson.Default.ProgressState);
            }
            catch (JsonException e)
            {
                IsDamaged = true;
                Drop(e.Path!);
            }
        }

        return null;
    }

    /// <summary>Takes what is missing here from an older profile.</summary>
    public void FillFrom(SavedProfile older)
    {
        foreach ((string name, JsonNode? value) in older._members)
        {
            if (!_members.ContainsKey(name))
                _members[name] = value?.DeepClone();
        }
    }

    /// <summary>Leaves out the value that the path leads to, or the whole entry of a list.</summary>
    /// <param name="path">Such as "$.Inventory[2].Count".</param>
    private void Drop(string path)
    {
        string[] steps = path.Split(['$', '.', '[', ']'], StringSplitOptions.RemoveEmptyEntries);
        string member = steps[0];
        if (steps.Length == 1 || _members[member] is not JsonArray list)
            _members.Remove(member);
        else if (member == nameof(ProgressState.Stats)) // their places have a meaning
            list[int.Parse(steps[1])] = 0;
        else
            list.RemoveAt(int.Parse(steps[1]));
    }
}

using System.Globalization;
using System.Text.Json;

namespace Drovnik.Engine;

/// <summary>
/// The player's settings: small values by name, kept in one file. A value that is no number where one is needed counts as missing.
/// Copies of the game that run side by side share the file: each saves only what it has changed itself.
/// </summary>
public static class Preferences
{
    private const string FileName = "preferences.json", DamagedName = "preferences.damaged.json", LockName = "preferences.lock";
    private static readonly JsonSerializerOptions Format = new() { WriteIndented = true };
    private static SortedDictionary<string, string>? _values;

    /// <summary>What has changed since the last save; null where it was removed.</summary>
    private static readonly Dictionary<string, string?> Changes = [];

    public static bool Has(string key) => Values.ContainsKey(key);

    public static int GetInt(string key, int missing = 0) => GetNumber(key, missing);

    public static float GetFloat(string key, float missing = 0f) => GetNumber(key, missing);

    public static string GetText(string key, string missing = "") => Values.GetValueOrDefault(key, missing);

    public static void Set(string key, int value) => Set(key, value.ToString());
    public static void Set(string key, float value) => Set(key, value.ToString());

    public static void Set(string key, string value)
    {
        if (Values.TryGetValue(key, out string? old) && old == value)
            return;
        Values[key] = Changes[key] = value;
    }

    public static void Remove(string key)
    {
        Values.Remove(key);
        Changes[key] = null;
    }

    /// <summary>The host does it when the game ends; whoever can't wait for that calls it at once.</summary>
    public static void Save()
    {
        if (Changes.Count == 0)
            return;
        using IDisposable? others = Storage.Hold(LockName);
        if (Read() is not { } values)
            return;
        foreach ((string key, string? value) in Changes)
        {
            if (value == null)
                values.Remove(key);
            else
                values[key] = value;
        }
        if (Storage.Write(FileName, JsonSerializer.Serialize(values, Format)))
            Changes.Clear();
    }

    /// <summary>Reads the file anew at the next question.</summary>
    internal static void Forget()
    {
        _values = null;
        Changes.Clear();
    }

    private static T GetNumber<T>(string key, T missing) where T : INumberBase<T>
    {
        if (!Values.TryGetValue(key, out string? text))
            return missing;
        if (T.TryParse(text, NumberStyles.Float, null, out T? value) && T.IsFinite(value))
            return value;
        Log.Warning($"The setting \"{key}\" can't be \"{text}\" and starts anew");
        Values.Remove(key);
        return missing;
    }

    private static SortedDictionary<string, string> Values => _values ??= Read() ?? [];

    /// <summary>What the file holds now. Null when it is there but can't be read: then nobody may write over it.</summary>
    private static SortedDictionary<string, string>? Read()
    {
        if (Storage.ReadText(FileName) is not { } text)
            return Storage.Exists(FileName) ? null : [];
        try
        {
            return Texts(JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(text) ?? []);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException) // the latter for half a character
        {
            if (!Storage.Move(FileName, DamagedName))
                return null;
            Log.Warning($"The settings file is damaged and starts anew; the old one is now \"{DamagedName}\": {e.Message}");
            return [];
        }
    }

    /// <summary>Whoever edits the file may write a number without quotes.</summary>
    private static SortedDictionary<string, string> Texts(Dictionary<string, JsonElement> values) =>
        new(values.ToDictionary(pair => pair.Key, pair => pair.Value.ToString()));
}

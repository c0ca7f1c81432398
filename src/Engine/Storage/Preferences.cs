using System.Globalization;
using System.Text.Json;

namespace Drovnik.Engine;

/// <summary>The player's settings: small values by name, kept in one file. A value that is no number where one is needed counts as missing.</summary>
public static class Preferences
{
    private const string FileName = "preferences.json";
    private static readonly JsonSerializerOptions Format = new() { WriteIndented = true };
    private static SortedDictionary<string, string>? _values;
    private static bool _changed;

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
        Values[key] = value;
        _changed = true;
    }

    public static void Remove(string key) => _changed |= Values.Remove(key);

    public static void Save()
    {
        if (_changed && Storage.Write(FileName, JsonSerializer.Serialize(Values, Format)))
            _changed = false;
    }

    /// <summary>Reads the file anew at the next question.</summary>
    internal static void Forget() => (_values, _changed) = (null, false);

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

    private static SortedDictionary<string, string> Values => _values ??= Load();

    private static SortedDictionary<string, string> Load()
    {
        try
        {
            if (Storage.ReadText(FileName) is { } text)
                return Texts(JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(text) ?? []);
        }
        catch (JsonException e)
        {
            Log.Warning($"The settings file is damaged and starts anew: {e.Message}");
        }
        return [];
    }

    /// <summary>Whoever edits the file may write a number without quotes.</summary>
    private static SortedDictionary<string, string> Texts(Dictionary<string, JsonElement> values) =>
        new(values.ToDictionary(pair => pair.Key, pair => pair.Value.ToString()));
}

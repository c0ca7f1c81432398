using System.Globalization;

namespace Drovnik.Engine;

/// <summary>The words that the program was started with. Names are found whatever their case.</summary>
public static class CommandLine
{
    /// <summary>The first entry is the program. Tests may set others.</summary>
    public static string[] Words { get; set; } = Environment.GetCommandLineArgs();

    public static bool Has(string option) => IndexOf(option) > 0;

    /// <summary>The word after the option; null when it is missing or the last word.</summary>
    public static string? Value(string option)
    {
        int index = IndexOf(option);
        return index > 0 && index + 1 < Words.Length ? Words[index + 1] : null;
    }

    /// <summary>The word after the option as a finite number; null when it is missing or none.</summary>
    public static float? Number(string option) =>
        float.TryParse(Value(option), NumberStyles.Float, null, out float number) && float.IsFinite(number) ? number : null;

    private static int IndexOf(string option) =>
        Array.FindIndex(Words, 0, word => word.Equals(option, StringComparison.OrdinalIgnoreCase));
}

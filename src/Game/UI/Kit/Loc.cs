namespace Drovnik;

/// <summary>
/// The game's texts, by dotted key, in the language that the player chose. A key that no table holds shows as itself.
/// Loads on first use. Main thread only.
/// </summary>
public static class Loc
{
    private static readonly TextTable[] s_Tables = [new(), new()];
    private static Lang s_Current;

    /// <summary>Raised when the language changes, while every text can already be read in the new one.</summary>
    public static event Action? Changed;

    public static Lang Current => s_Current;

    /// <summary>Whether texts run from right to left.</summary>
    public static bool Rtl => Current == Lang.Arabic;

    public static IReadOnlyList<string> Keys => Table(Lang.English).Keys;

    public static void Set(Lang lang)
    {
        if (lang == Current)
            return;

        s_Current = lang;
        Changed?.Invoke();
    }

    public static void Toggle() => Set(Rtl ? Lang.English : Lang.Arabic);

    public static string Get(string? key)
    {
        if (string.IsNullOrEmpty(key))
            return "";

        return Table(Current).Find(key) ?? Table(Lang.English).Find(key) ?? key;
    }

    /// <summary>The text with its numbered placeholders filled; as it stands when they don't fit the arguments.</summary>
    public static string F(string key, params object?[]? args)
    {
        string text = Get(key);
        if (args is null || args.Length == 0)
            return text;

        try
        {
            return string.Format(text, args);
        }
        catch (FormatException)
        {
            return text;
        }
    }

    public static bool Has(string key) => Table(Lang.English).Find(key) is not null;
    public static bool ArabicHas(string key) => Table(Lang.Arabic).Find(key) is not null;
    public static string? English(string key) => Table(Lang.English).Find(key);

    private static TextTable Table(Lang lang) => s_Tables[(int)lang];
}

namespace Drovnik;

/// <summary>How the parts of the overlay put things into words.</summary>
internal static class HudWords
{
    /// <summary>Between two things said in one line.</summary>
    public const string Dot = "  ·  ";

    public static string L(string key) => Loc.Get(key);
    public static string L(string key, params object?[] args) => Loc.F(key, args);
    public static void Say(UiText text, string? value) => Kit.SetRaw(text, value);
    public static int Percent(float fraction) => Numbers.Round(fraction * 100f);
    public static string Metres(float distance) => L("unit.m", Numbers.Round(distance));
}

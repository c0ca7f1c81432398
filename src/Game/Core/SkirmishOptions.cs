namespace Drovnik;

/// <summary>The skirmish that starts with the program, as its options ask for it.</summary>
/// <param name="MapSize">Small, medium or large: 0 to 2.</param>
public sealed record SkirmishOptions(int Map, int MapSize, int Sides, AIDifficulty Level)
{
    private static readonly string[] s_Sizes = ["small", "medium", "large"];
    private static readonly string[] s_Levels = ["easy", "medium", "hard", "pro"];

    public static readonly SkirmishOptions Default = new(Map: 0, MapSize: 1, Sides: 2, AIDifficulty.Medium);

    /// <summary>An option that makes no sense is named in the log and left at its default.</summary>
    public static SkirmishOptions FromCommandLine() => new(
        Read("-dvkMap", 0, MapProfile.Count - 1, Default.Map, [.. Enumerable.Range(0, MapProfile.Count).Select(i => MapProfile.At(i).Id)]),
        Read("-dvkSize", 0, s_Sizes.Length - 1, Default.MapSize, s_Sizes),
        Read("-dvkPlayers", MatchSettings.MinSeats, MatchSettings.MaxSeats, Default.Sides, []),
        (AIDifficulty)Read("-dvkLevel", 0, s_Levels.Length - 1, (int)Default.Level, s_Levels));

    private static int Read(string option, int lowest, int highest, int otherwise, string[] names)
    {
        if (!CommandLine.Has(option))
            return otherwise;

        string value = CommandLine.Value(option) ?? "";
        int named = Array.FindIndex(names, name => name.Equals(value, StringComparison.OrdinalIgnoreCase));
        if (named >= 0)
            return named;
        if (int.TryParse(value, out int number) && number >= lowest && number <= highest)
            return number;

        string choice = names.Length > 0 ? $" or {string.Join(", ", names)}" : "";
        Log.Warning($"[Drovnik] Option {option} takes {lowest} to {highest}{choice}, not '{value}'; it stays at {otherwise}");
        return otherwise;
    }
}

namespace Drovnik;

/// <summary>The skirmish that starts with the program, as its options ask for it; the tuning record decides the rest.</summary>
/// <param name="MapSize">An index of <see cref="MapSizeOption"/>.</param>
public sealed record SkirmishOptions(int Map, int MapSize, int Sides, AIDifficulty Level)
{
    private static readonly string[] Levels = ["easy", "medium", "hard", "pro"];

    /// <summary>Numbers are limited to their range; any other word is named in the log and changes nothing.</summary>
    public static SkirmishOptions FromCommandLine(GameConfig config)
    {
        string[] maps = [.. Enumerable.Range(0, MapProfile.Count).Select(i => MapProfile.At(i).Id)];
        string[] sizes = [.. Enumerable.Range(0, MapSizeOption.Count).Select(i => MapSizeOption.At(i).Name.ToLowerInvariant())];
        return new SkirmishOptions(
            Read("-dvkMap", 0, maps.Length - 1, config.MapIndex, maps),
            Read("-dvkSize", 0, sizes.Length - 1, MapSizeOption.IndexOf(config.MapSize), sizes),
            Read("-dvkPlayers", MatchSettings.MinSeats, MatchSettings.MaxSeats, config.StartAreas, []),
            (AIDifficulty)Read("-dvkLevel", 0, Levels.Length - 1, (int)config.EnemyDifficulty, Levels));
    }

    private static int Read(string option, int lowest, int highest, int otherwise, string[] names)
    {
        if (!CommandLine.Has(option))
            return otherwise;

        string value = CommandLine.Value(option) ?? "";
        int named = Array.FindIndex(names, name => name.Equals(value, StringComparison.OrdinalIgnoreCase));
        if (named >= 0)
            return named;
        if (int.TryParse(value, out int number))
            return Math.Clamp(number, lowest, highest);

        string choice = names.Length > 0 ? $" or {string.Join(", ", names)}" : "";
        Log.Warning($"[Drovnik] Option {option} takes {lowest} to {highest}{choice}, not '{value}'; it stays at {otherwise}");
        return otherwise;
    }
}

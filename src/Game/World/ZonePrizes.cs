namespace Drovnik;

/// <summary>Which zone carries which prize.</summary>
public static class ZonePrizes
{
    public const int Kinds = 3;

    private static readonly ZonePrize[] Prizes =
        [ZonePrize.Garrison, ZonePrize.Cache, ZonePrize.Hospital, ZonePrize.Cache, ZonePrize.Garrison];

    /// <summary>By zone, from A to E.</summary>
    public static IReadOnlyList<ZonePrize> ByPoint => Prizes;

    public static ZonePrize Of(int pointIndex) => Prizes[Math.Clamp(pointIndex, 0, Prizes.Length - 1)];

    /// <summary>One line in the player's language; empty without a tuning record.</summary>
    public static string Describe(ZonePrize prize, GameConfig? config)
    {
        if (config == null)
            return "";
        return prize switch
        {
            ZonePrize.Cache => Loc.F("zone.cache", config.ZoneCacheCredits, Numbers.Round(config.ZoneCacheSeconds)),
            ZonePrize.Hospital => Loc.Get("zone.hospital"),
            _ => Loc.F("zone.garrison", config.ZoneGarrisonCount, Numbers.Round(config.ZoneGarrisonSeconds)),
        };
    }
}

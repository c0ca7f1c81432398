namespace Drovnik;

/// <summary>Which zone carries which prize.</summary>
public static class ZonePrizes
{
    private static readonly ZonePrize[] ByPoint =
        [ZonePrize.Garrison, ZonePrize.Cache, ZonePrize.Hospital, ZonePrize.Cache, ZonePrize.Garrison];

    /// <param name="pointIndex">From zone A on.</param>
    public static ZonePrize Of(int pointIndex) => ByPoint[Math.Clamp(pointIndex, 0, ByPoint.Length - 1)];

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

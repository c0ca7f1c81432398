namespace Drovnik;

/// <summary>What the game's things are called on the screen: the tables' text where there is one, else their own English name.</summary>
public static partial class Names
{
    public static string Building(BuildingKind kind) => Lookup("bldg." + kind, BuildingProfile.For(kind).DisplayName);

    public static string Team(Team side) => Lookup("team." + Teams.DisplayName(side), Teams.DisplayName(side));

    public static string Unit(UnitKind kind) => Lookup("unit." + kind, UnitProfile.Template(kind).DisplayName.ToUpperInvariant());

    private static string Lookup(string key, string fallback)
    {
        key = key.ToLowerInvariant();
        return Loc.Has(key) ? Loc.Get(key) : fallback;
    }
}

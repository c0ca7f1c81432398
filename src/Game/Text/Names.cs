/*
 * Finds the text for armies, maps, units, buildings and the like by building a key from a prefix
 * and the thing's kind, index or name. Nearly all of it ends in Lookup, which lower-cases the key
 * and falls back to the English text of the matching profile. A missing translation therefore
 * shows as English instead of a bare key. Room and the text overload of Map go the other way: they
 * start from an English announcement and recognise what it stands for.
 */
using L = Drovnik.Loc;

namespace Drovnik;

/// <summary>What the game's things are called on the screen: the tables' text where there is one, else their own English name.</summary>
public static partial class Names
{
    /// <summary>
    /// Must match the ending of announced titles letter for letter, or Room shows them
    /// untranslated.
    /// </summary>
    private const string RoomSuffix = "'S ROOM";

    public static string Army(Army army) => OfArmy("army.", army, p => p.DisplayName);
    public static string ArmyShort(Army army) => OfArmy("army.short.", army, p => p.ShortName);
    public static string ArmyBonus(Army army) => OfArmy("army.bonus.", army, p => p.BonusText);
    public static string DefenceTrait(Army army) => OfArmy("army.defence.", army, p => p.DefenceTrait);
    public static string ArmyDoctrine(Army army) => OfArmy("army.doctrine.", army, p => p.Doctrine);

    /// <summary>
    /// The English name serves as key and as fallback, so renaming a side also changes the key its
    /// translation needs.
    /// </summary>
    public static string Team(Team side) => Lookup("team." + Teams.DisplayName(side), Teams.DisplayName(side));

    public static string Map(int index) => Lookup("map." + index, MapProfile.At(index).DisplayName);
    public static string MapTagline(int index) => Lookup("map.tag." + index, MapProfile.At(index).Tagline);
    public static string Size(int index) => Lookup("size." + index, MapSizeOption.At(index).Name);
    public static string SizeNote(int index) => Lookup("size.note." + index, MapSizeOption.At(index).Note);

    public static string Difficulty(AIDifficulty level) => Lookup("ai." + level, AIProfile.For(level).DisplayName.ToUpperInvariant());

    public static string Unit(UnitKind kind) => Lookup("unit." + kind, UnitProfile.Template(kind).DisplayName.ToUpperInvariant());
    public static string UnitRole(UnitKind kind) => Lookup("unit.role." + kind, UnitProfile.Template(kind).Role);

    public static string Building(BuildingKind kind) => Lookup("bldg." + kind, BuildingProfile.For(kind).DisplayName);
    public static string BuildingShort(BuildingKind kind) => Lookup("bldg.short." + kind, BuildingProfile.For(kind).ShortName);
    public static string BuildingRole(BuildingKind kind) => Lookup("bldg.role." + kind, BuildingProfile.For(kind).Role);

    public static string Armour(ArmourClass armour) => Lookup("armour." + armour, armour.ToString().ToUpperInvariant());

    /// <summary>The title under which a room is announced, in the player's language.</summary>
    public static string Room(string? announced)
    {
        if (announced == null)
            return "";
        // "WOLF'S ROOM" passes "WOLF" to mp.roomof; a title without the suffix is shown as
        // announced.
        return announced.EndsWith(RoomSuffix, StringComparison.Ordinal) ? L.F("mp.roomof", announced[..^RoomSuffix.Length]) : announced;
    }

    /// <summary>The map under whose English name a room is announced.</summary>
    public static string Map(string? announced)
    {
        // Compares with the profile's English name, not with the translated one, and then
        // translates by index.
        for (int i = 0; i < MapProfile.Count; i++)
            if (MapProfile.At(i).DisplayName == announced)
                return Map(i);
        return announced ?? "";
    }

    /// <summary>
    /// The key ends in the profile's ShortName, not in the enum's name, so changing a ShortName
    /// cuts the army off from its texts.
    /// </summary>
    private static string OfArmy(string key, Army army, Func<ArmyProfile, string> name)
    {
        ArmyProfile profile = ArmyProfile.For(army);
        return Lookup(key + profile.ShortName, name(profile));
    }

    /// <summary>
    /// Keys in the tables have to be in lower case. The invariant culture keeps them the same on
    /// devices whose language lower-cases "I" differently.
    /// </summary>
    private static string Lookup(string key, string fallback) => Exact(key.ToLowerInvariant(), fallback);

    private static string Exact(string key, string fallback) => L.Has(key) ? L.Get(key) : fallback;
}

namespace Drovnik;

/// <summary>The kinds of unit. Tables of the kinds are arrays of <see cref="UnitProfile.KindCount"/> entries indexed by this value.</summary>
public enum UnitKind
{
    Vanguard = 0,
    Ranger = 1,
    Lancer = 2,
    RifleSquad = 3,
    Collector = 4,
    Constructor = 5,
    Bulwark = 6,
    Harrier = 7,
    Javelin = 8,
    RocketSquad = 9,
    Warden = 10,
    Skyguard = 11,
    Hornet = 12,
    Titan = 13,
    Thunderbolt = 14,
    Viper = 15,
    Falcon = 16,
    Tempest = 17,
    Condor = 18,
    Engineer = 19,
}

namespace Drovnik;

/// <summary>What stands on a site. The numbers index tables and travel between peers.</summary>
public enum BuildingKind
{
    None = -1,
    CommandCenter = 0,
    PowerPlant = 1,
    Barracks = 2,
    SupplyDepot = 3,
    WarFactory = 4,
    RadarStation = 5,
    MachineGunNest = 6,
    GunTurret = 7,
    AntiTankPost = 8,
    OrdnanceYard = 9,
    OreDrill = 10,
    Airfield = 11,
    SamSite = 12,
}

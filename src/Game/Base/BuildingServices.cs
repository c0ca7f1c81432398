namespace Drovnik;

/// <summary>What every building works with. One record, shared by all slots of a registry.</summary>
internal sealed record BuildingServices(
    BuildingRegistry Registry,
    GameConfig Config,
    ModelLibrary? Models,
    MaterialLibrary? Materials,
    HeightField Ground,
    ObstacleField Obstacles,
    EffectPool? Effects,
    DeployUnitHandler? Deploy,
    UnitRegistry? Units,
    ProjectilePool? Projectiles,
    Economy? Economy);

namespace Drovnik;

/// <summary>The services that every unit works with. One record, filled by the root while the game starts, shared by all units.</summary>
public sealed class UnitSpawnContext
{
    public GameConfig? Config;
    public ModelLibrary? Models;
    public MaterialLibrary? Materials;
    public HeightField? Ground;
    public ObstacleField? Obstacles;
    public UnitRegistry? Registry;
    public ProjectilePool? Projectiles;
    public EffectPool? Effects;
    public DamagePopupPool? Popups;
    public ResourceMap? Resources;
    public BuildingRegistry? Buildings;
    public Economy? Economy;
    public TrackMarks? Tracks;
}

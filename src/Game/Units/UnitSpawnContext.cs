namespace Drovnik;

/// <summary>
/// The services that every unit works with. One record, filled by the root while the game starts, shared by all units.
/// Without models and materials a unit has no picture but lives as usual.
/// </summary>
public sealed class UnitSpawnContext
{
    public GameConfig Config = null!;
    public ModelLibrary? Models;
    public MaterialLibrary? Materials;
    public HeightField? Ground;
    public ObstacleField? Obstacles;
    public UnitRegistry Registry = null!;
    public ProjectilePool? Projectiles;
    public EffectPool? Effects;
    public DamagePopupPool? Popups;

    /// <summary>Health bars and rank badges face it.</summary>
    public Camera? Camera;
    public ResourceMap? Resources;
    public CaptureMap? Captures;
    public BuildingRegistry? Buildings;
    public Economy? Economy;
    public TrackMarks? Tracks;
}

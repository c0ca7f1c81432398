namespace Drovnik;

/// <summary>Owns every shot in flight, and applies its damage when it lands.</summary>
public sealed partial class ProjectilePool
{
    /// <summary>A shot as it left the muzzle. Null where the shooter or the target is of the other sort.</summary>
    public readonly record struct ShotRecord(
        Team Team,
        UnitController? Owner,
        BuildingController? OwnerBuilding,
        UnitController? Target,
        BuildingController? TargetBuilding,
        Vector3 Origin);

    /// <summary>Raised for every launched shot but the shells of a barrage.</summary>
    public event Action<ShotRecord>? Fired;

    /// <summary>Called when a heavy shot hits: point, radius, strength.</summary>
    public Action<Vector3, float, float>? Blast { get; set; }

    /// <summary>Shots in flight.</summary>
    public int ActiveCount { get; private set; }

    /// <summary>Shots that dealt damage since the last <see cref="Clear"/>.</summary>
    public int HitCount { get; private set; }

    /// <summary>Shots only show; true while a client mirrors its host.</summary>
    public bool Cosmetic { get; set; }

    public static bool IsHeavy(UnitKind kind) =>
        kind is UnitKind.Lancer or UnitKind.Thunderbolt or UnitKind.Tempest or UnitKind.Condor;

    public static bool IsHeavy(BuildingKind kind) => kind == BuildingKind.AntiTankPost;

    public void Initialize(ModelLibrary? models, MaterialLibrary? materials, GameConfig config, EffectPool? effects, int capacity) { }

    public bool Fire(UnitController owner, UnitController? target, Vector3 origin, float damage) => false;

    public bool FireAt(UnitController owner, BuildingController? target, Vector3 origin, float damage) => false;

    public bool Fire(BuildingController? owner, UnitController? target, Vector3 origin, float damage) => false;

    /// <summary>A client's picture of a host's shot.</summary>
    public bool FireCosmetic(Team team, Vector3 origin, UnitController? target, BuildingController? targetBuilding, Vector3 fallbackAim, bool heavy) => false;

    /// <summary>A barrage's shell. It only shows; the barrage applies its own damage.</summary>
    public bool FireShell(Team team, Vector3 from, Vector3 to) => false;

    public void Clear() { }

    private void Announce(in ShotRecord shot) => Fired?.Invoke(shot);
}

namespace Drovnik;

public sealed partial class BuildingPlacement
{
    public bool IsActive { get; private set; }
    public BuildingKind Kind { get; private set; } = BuildingKind.None;
    public BuildingProfile? Profile { get; private set; }
    public PlacementStatus Status { get; private set; }
    public Vector3 Position { get; private set; }
    public float Yaw { get; private set; }
    public DrillYield Yield { get; private set; }
    public UnitController? Builder { get; private set; }
    public bool IsValid => IsActive && Status == PlacementStatus.Ok;
    public string StatusText => "";
    public string HintText => "";

    public event Action? Changed { add { } remove { } }
    public event Action<BuildingController>? Placed { add { } remove { } }

    public static PlacementStatus Evaluate(BuildingProfile? profile, Vector3 centre, float yaw, Team side,
        BuildingRegistry? registry, HeightField? ground, ObstacleField? obstacles, GameConfig? config,
        float playHalfSize, float spacing) => PlacementStatus.NoSlot;

    public static BuildingController? Commit(BuildingKind kind, Team side, UnitController? builder,
        BuildingRegistry? registry, Economy? economy, GameConfig? config, HeightField? ground, ObstacleField? obstacles,
        Vector3 at, float yaw, float playHalfSize, out PlacementStatus status)
    {
        status = PlacementStatus.NoSlot;
        return null;
    }

    public void Initialize(GameConfig config, BuildingRegistry registry, ModelLibrary models, MaterialLibrary materials,
        HeightField ground, ObstacleField obstacles, Team side, float playHalfSize, UnitRegistry units, Economy economy) { }

    public bool Begin(BuildingKind kind) => Begin(kind, null);
    public bool Begin(BuildingKind kind, UnitController? builder) => false;
    public void MoveTo(Vector3 point) { }
    public void Rotate() { }
    public void SetBuilder(UnitController? builder) { }
    public void SetTeam(Team side) { }
    public void SetDefaultYaw(float yaw) { }
    public void SetPlayHalfSize(float playHalfSize) { }
    public void Cancel() { }
    public bool Confirm() => false;
    public PlacementStatus Evaluate(Vector3 centre) => PlacementStatus.NoSlot;
}

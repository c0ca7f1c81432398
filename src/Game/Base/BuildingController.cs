namespace Drovnik;

public sealed partial class BuildingController
{
    public const int MaxRallyLegs = 4;
    public const float DepositReach = 4.2f;

    public Vector3 Position { get; private set; }
    public BuildingProfile Profile { get; private set; } = BuildingProfile.For(BuildingKind.CommandCenter);
    public Team Team { get; private set; }
    public BuildingState State { get; private set; }
    public UnitHealth? Health { get; private set; }
    public ProductionQueue Production { get; } = new();
    public BuildingWeapon? Weapon { get; private set; }
    public OreExtractor? Extractor { get; private set; }
    public Vector3 RallyPoint { get; private set; }
    public bool HasRallyPoint { get; private set; }
    public RallyMode RallyMode { get; private set; }
    public int RallyLegCount { get; private set; }
    public float ConstructionProgress { get; private set; }
    public int PaidCredits { get; private set; }
    public float Yaw { get; private set; }
    public int SlotIndex { get; private set; }
    public Vector3 ExitPoint { get; private set; }
    public Vector3 DepositPoint { get; private set; }
    public int KilledByTeam { get; private set; } = -1;
    public bool IsPowered { get; private set; } = true;
    public UnitController? Builder { get; private set; }
    public bool BuilderOnSite { get; private set; }
    public float CaptureProgress { get; private set; }
    public Team CapturingTeam { get; private set; }
    public int Capturers { get; private set; }

    public bool IsOperational => State == BuildingState.Operational;
    public bool IsDestroyed => State == BuildingState.Destroyed;
    public bool IsAlive => State is BuildingState.UnderConstruction or BuildingState.Operational;
    public bool ConstructionPaused => State == BuildingState.UnderConstruction && !BuilderOnSite;
    public bool HasBuilder => false;
    public float BuildReach => Profile.BoundingRadius + 5.5f;
    public float PickHeight => Profile.FootprintZ * 0.14f + 1.4f;
    public Vector3 PickPoint => Position + new Vector3(0f, PickHeight, 0f);
    public bool IsSelected => false;
    public bool IsHidden => false;
    public bool ModelVisible => false;
    public bool Stalled => false;
    public bool ExitBlocked => false;
    public bool IsCapturable => IsOperational && Profile.Capturable;

    public event Action<BuildingController>? Changed { add { } remove { } }
    public event Action<BuildingController>? Completed { add { } remove { } }
    public event Action<BuildingController>? Abandoned { add { } remove { } }
    public event Action<BuildingController, Team>? CaptureStarted { add { } remove { } }

    public void SetPaidCredits(int credits) => PaidCredits = Math.Max(0, credits);
    public void SetBuilder(UnitController? builder) { }
    public void ReleaseBuilder() { }
    public Vector3 BuildStation(Vector3 from) => Position;
    public bool CancelConstruction() => false;
    public Vector3 RallyLeg(int index) => RallyPoint;
    public void SetRallyPoint(Vector3 point) { }
    public void AddRallyWaypoint(Vector3 point) { }
    public void SetRallyMode(RallyMode mode) => RallyMode = mode;
    public Vector3 DefaultRally() => Position;
    public void SendToRally(UnitController? unit) { }
    public bool Enqueue(UnitKind kind, float seconds, int credits) => false;
    public bool CancelAt(int index) => false;
    public bool CancelLast() => CancelAt(Production.Count - 1);
    public float ApplyDamage(float amount, UnitController? attacker) => 0f;
    public void NoteEngaged() { }
    public float RepairHull(float amount) => 0f;
    public bool AddCapture(Team side, float amount) => false;
    public void SetVisible(bool visible) { }
    public void SetSelected(bool selected) { }
    public void NetApply(BuildingState state, float progress, float health, bool powered, bool builderOnSite, float weaponYaw) { }
    public void NetSettleHealth(float health) { }
    public void NetApplyCapture(float progress, Team side) { }
}

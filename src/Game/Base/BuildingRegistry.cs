namespace Drovnik;

public sealed partial class BuildingRegistry
{
    private static readonly List<BuildingController> s_None = [];

    public int Layout { get; set; }
    public bool ViewOnly { get; set; }
    public int Capacity => 0;
    public int FreeSlots => 0;
    public ResourceMap? Resources { get; set; }
    public DamagePopupPool? Popups { get; set; }

    public event Action? Changed { add { } remove { } }
    public event Action<BuildingController>? BuildingDestroyed { add { } remove { } }
    public event Action<BuildingController>? BuildingCompleted { add { } remove { } }
    public event Action<BuildingController, Team, Team>? BuildingCaptured { add { } remove { } }
    public event Action<BuildingController, Team>? CaptureStarted { add { } remove { } }

    public void SetResources(ResourceMap? resources) => Resources = resources;
    public void SetPopups(DamagePopupPool? popups) => Popups = popups;
    public void SetScenery(MapGenerator? map) { }
    public void SetArmy(Team side, Army army) { }
    public Army ArmyOf(Team side) => Army.IronLegion;
    public void Clear() { }
    public BuildingController? Place(BuildingKind kind, Team side, Vector3 position, float yaw, bool instant) => null;
    public BuildingController? PlaceInSlot(int index, BuildingKind kind, Team side, Vector3 position, float yaw, bool instant) => null;
    public void ClearSlot(int index) { }
    public void Transfer(BuildingController? building, Team to) { }
    public BuildingController? SlotAt(int index) => null;
    public IReadOnlyList<BuildingController> Of(Team side) => s_None;
    public int CountOperational(BuildingKind kind, Team side) => 0;
    public bool HasOperational(BuildingKind kind, Team side) => false;
    public int CountAlive(BuildingKind kind, Team side) => 0;
    public int CountAlive(Team side) => 0;
    public BuildingController? Nearest(Team side, Vector3 point) => null;
    public BuildingController? BuildAreaAnchor(Team side) => null;
    public int DepotCount(Team side) => 0;
    public int OpenLines(Team side) => 0;
    public int StalledCount(Team side) => 0;
    public int DrillsOn(ResourceField field, BuildingController? except) => 0;
    public int PowerProduced(Team side) => 0;
    public int PowerUsed(Team side) => 0;
    public bool PowerShort(Team side) => false;
    public int PowerSurplus(Team side) => 0;
    public bool Online(Team side) => true;
    public float ConstructionRate(Team side) => 1f;
    public bool OverlapsBuilding(Vector3 position, float yaw, BuildingProfile profile, float margin) => false;
    public void Tick(float dt) { }

    public bool PushOut(float x, float z, float radius, out Vector2 corrected, out Vector2 normal)
    {
        corrected = new Vector2(x, z);
        normal = default;
        return false;
    }
}

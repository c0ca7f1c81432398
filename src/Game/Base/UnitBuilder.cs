namespace Drovnik;

public sealed partial class UnitBuilder
{
    public const int Capacity = 9;

    private readonly List<BuildingController> _queue = [];

    public bool Suspended { get; private set; }
    public BuildingController? RepairTarget { get; private set; }
    public float Repaired { get; private set; }
    public int RepairSpent { get; private set; }
    public BuildingController? Current => null;
    public bool IsBusy => Current != null;
    public int Pending => _queue.Count + (IsBusy ? 1 : 0);
    public IReadOnlyList<BuildingController> Queue => _queue;
    public string StatusText => "";

    public void Initialize(UnitController owner, UnitSpawnContext context) { }
    public void Reset() { }
    public bool Order(BuildingController? site) => false;
    public bool RemoveAt(int index) => false;
    public bool MoveUp(int index) => false;
    public void NotePlayerOrder() { }
    public bool OrderRepair(BuildingController? target) => false;
    public void Tick(float dt) { }
}

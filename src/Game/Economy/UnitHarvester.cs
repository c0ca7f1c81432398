namespace Drovnik;

public sealed partial class UnitHarvester
{
    public HarvestState State { get; private set; }
    public ResourceField? AssignedField { get; private set; }
    public ResourceField? Field => null;
    public BuildingController? Depot => null;
    public int Deliveries { get; private set; }
    public int Earned { get; private set; }
    public float Cargo => 0f;
    public float CargoFraction => 0f;
    public bool IsFull => false;
    public float UnloadFraction => 0f;
    public bool HasStandingOrder => AssignedField is { IsEmpty: false };
    public string StatusText => "";

    public void Initialize(UnitController owner, UnitProfile profile, UnitSpawnContext context) { }
    public void Tick(float dt) { }
    public bool OrderTo(ResourceField? field) => false;
    public void NotePlayerOrder() { }
    public void Reset() { }
}

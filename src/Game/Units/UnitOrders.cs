namespace Drovnik;

/// <summary>The standing order of an armed unit: what it goes back to after each fight.</summary>
public sealed partial class UnitOrders
{
    public StandingOrder Kind { get; private set; }
    /// <summary>Fights that the unit began under its orders.</summary>
    public int Engagements { get; private set; }
    public int PatrolLegs { get; private set; }
    public UnitController? GuardedUnit => null;
    public BuildingController? GuardedBuilding => null;
    public Vector3 Goal => default;
    public string? StatusText => null;

    public void Initialize(UnitController owner, UnitSpawnContext context) { }

    public void AttackMove(Vector3 slot) => AttackMove(slot, slot);

    public void AttackMove(Vector3 slot, Vector3 groupPoint) { }

    public void Patrol(Vector3 from, Vector3 to) { }

    public void Guard(UnitController? unit) { }

    public void Guard(BuildingController? building) { }

    public void Guard(Vector3 point) { }

    /// <summary>Follows up to four legs, fighting on the way when <paramref name="attack"/> is set.</summary>
    public void FollowPath(IReadOnlyList<Vector3>? path, int count, bool attack) { }

    public void Clear() { }

    public void Reset() { }

    public void Tick(float dt) { }
}

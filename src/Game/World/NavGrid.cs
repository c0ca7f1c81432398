namespace Drovnik;

public class NavGrid
{
    public const int Unreached = 65535;
    public const int MaxSide = 256;

    public NavGrid(MapGenerator? map, BuildingRegistry? buildings) { }

    public bool Ready => false;
    public float Cell => 0f;
    public int Side => 0;
    public int RegionCount => 0;
    public int Epoch => 0;
    public int Computes => 0;
    public int ComputesWidened => 0;
    public int ComputesNew => 0;
    public int ComputesStale => 0;
    public int WaypointCalls => 0;
    public int LastSettled => 0;
    public double LastComputeMs => 0;
    public double WorstComputeMs => 0;
    public int BudgetRefusals => 0;

    public void Tick(float dt) { }
    public void Sync() { }
    public bool EnsureReady() => false;
    public void Refresh() { }
    public bool Passable(Vector3 point) => true;
    public int RegionAt(Vector3 point) => 0;
    public int MajorityRegion(IReadOnlyList<UnitController>? units) => 0;
    public bool SnapToRegion(int region, ref Vector3 point) => false;
    public NavField? Route(Vector3 goalWorld) => null;
    public NavField? RouteForVehicle(Vector3 goalWorld, Vector3 from) => null;
    public bool Covers(NavField? field, Vector3 from) => false;
    public bool Waypoint(NavField? f, Vector3 from, out Vector2 aim, out int pathCost)
    {
        aim = new Vector2(from.X, from.Z);
        pathCost = Unreached;
        return false;
    }
    public bool LineClear(Vector2 a, Vector2 b) => true;
    public string Dump(Vector3 centre, float halfWidth, IReadOnlyList<Vector3>? marks, string? glyphs) => "(no grid)";
}

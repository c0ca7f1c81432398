using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Drovnik;

/// <summary>
/// Flow fields: the cheapest way to a goal from everywhere around it, shared by all who go there. A few are
/// kept; vehicles may cause one new computation a tick, and steer straight or by an old field until their turn.
/// </summary>
public sealed partial class NavGrid
{
    /// <summary>The cost of cells from which no way was found.</summary>
    public const int Unreached = ushort.MaxValue;

    private const float CostUnit = 0.25f;       // metres
    private const int FieldCount = 32;
    private const int LookAhead = 14;           // cells
    private const int VehicleComputesPerTick = 1;
    private const float DetourFactor = 2.2f, DetourMargin = 50f;
    private const int LargestBound = Unreached - 1;

    // Straight neighbours first.
    private static readonly int[] Dx = [1, -1, 0, 0, 1, 1, -1, -1];
    private static readonly int[] Dz = [0, 0, 1, -1, 1, -1, 1, -1];

    private readonly NavField[] _fields = new NavField[FieldCount];
    private readonly LevelQueue _queue = new();
    private int _useClock, _stampClock, _computesThisTick;

    /// <summary>Fields computed, and how many of them for a wider bound, for a new goal, and for a goal whose field was stale.</summary>
    public int Computes { get; private set; }

    public int ComputesWidened { get; private set; }
    public int ComputesNew { get; private set; }
    public int ComputesStale { get; private set; }

    /// <summary>Requests put off to a later tick.</summary>
    public int BudgetRefusals { get; private set; }

    public int WaypointCalls { get; private set; }

    /// <summary>Cells that the last computation settled.</summary>
    public int LastSettled { get; private set; }

    public double LastComputeMs { get; private set; }
    public double WorstComputeMs { get; private set; }

    /// <summary>A field that reaches everywhere, computed now if need be.</summary>
    public NavField? Route(Vector3 goalWorld) => FindOrCompute(goalWorld, false, int.MaxValue, goalWorld);

    /// <summary>
    /// A field that reaches a unit's place. Null, or an outdated field, when this tick's computation is spent;
    /// null too when no free ground lies near the goal.
    /// </summary>
    public NavField? RouteForVehicle(Vector3 goalWorld, Vector3 from) =>
        FindOrCompute(goalWorld, true, BoundFor(goalWorld, from), from);

    /// <summary>How dear a way may be between two points, with a fair detour.</summary>
    public static int BoundFor(Vector3 goalWorld, Vector3 from)
    {
        float distance = Vector2.Distance(goalWorld.Flat(), from.Flat());
        return (int)MathF.Min(MathF.Round((DetourFactor * distance + DetourMargin) / CostUnit), LargestBound);
    }

    public NavField? FindOrCompute(Vector3 goalWorld, bool budgeted, int bound, Vector3 from)
    {
        if (!EnsureReady())
            return null;
        Vector2 goalPoint = goalWorld.Flat();
        CellOf(goalWorld, out int ix, out int iz);
        int goal = ix + iz * _side;
        if (!IsFree(ix, iz))
        {
            goal = NearestPassable(ix, iz, 8);
            if (goal < 0)
                return null;
            goalPoint = CentreOf(goal);
        }

        _useClock++;
        FindField(goal, out NavField? exact, out NavField? stale, out NavField victim);
        if (exact != null)
        {
            if (bound == int.MaxValue ? exact.Bound == int.MaxValue : Covers(exact, from))
                return Used(exact);
            if (bound != int.MaxValue)
                bound = Math.Max(bound, Math.Min(2 * exact.Bound, LargestBound));
        }
        if (budgeted)
        {
            if (_computesThisTick >= VehicleComputesPerTick)
            {
                BudgetRefusals++;
                return exact ?? stale;
            }
            _computesThisTick++;
        }

        if (exact != null)
            ComputesWidened++;
        else if (stale != null)
            ComputesStale++;
        else
            ComputesNew++;
        NavField field = exact ?? victim;
        Compute(field, goal, goalPoint, bound);
        return Used(field);
    }

    private NavField Used(NavField field)
    {
        field.LastUse = _useClock;
        return field;
    }

    /// <summary>A goal's field of this epoch or an older one, and the slot that a new field may take.</summary>
    private void FindField(int goal, out NavField? exact, out NavField? stale, out NavField victim)
    {
        exact = stale = null;
        victim = _fields[0];
        foreach (NavField field in _fields)
        {
            if (field.Computed && field.Goal == goal)
            {
                if (field.Epoch == Epoch)
                    exact = field;
                else
                    stale = field;
            }
            if (field.Computed == victim.Computed ? field.LastUse < victim.LastUse : victim.Computed)
                victim = field;
        }
    }

    /// <summary>The field leads from this place, or a wider one would not either.</summary>
    public bool Covers(NavField? field, Vector3 from)
    {
        if (field == null)
            return false;
        if (field.Bound == int.MaxValue || !_built)
            return true;
        CellOf(from, out int ix, out int iz);
        int cell = ix + iz * _side, cost = field.Cost[cell];
        return cost != Unreached && cost <= field.Bound || field.Region != _region[cell];
    }

    // ---- the search

    private void Compute(NavField field, int goal, Vector2 goalPoint, int bound)
    {
        long probe = PerfProbe.Begin(), start = Stopwatch.GetTimestamp();
        Array.Fill(field.Cost, (ushort)Unreached, 0, _side * _side);
        field.Goal = goal;
        field.GoalWorld = goalPoint;
        field.Epoch = Epoch;
        field.Stamp = ++_stampClock;
        field.Computed = true;
        field.Bound = bound;
        field.Region = _region[goal];
        field.Settled = Flood(field.Cost, goal, bound);

        LastSettled = field.Settled;
        Computes++;
        LastComputeMs = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        WorstComputeMs = Math.Max(WorstComputeMs, LastComputeMs);
        PerfProbe.End(PerfProbe.Sys.Nav, probe);
    }

    /// <summary>Settles cells in the order of their cost, from the goal on, up to the bound. Returns their number.</summary>
    /// <remarks>Compiled at full speed at once: the first order of a match would stall the frame otherwise.</remarks>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private int Flood(ushort[] cost, int goal, int bound)
    {
        int side = _side, count = side * side, settled = 0;
        byte[] flags = _flags;
        _queue.Clear();
        cost[goal] = 0;
        _queue.Push(0, goal);
        for (int level = 0; level <= bound && _queue.Count > 0; level++)
        {
            while (_queue.TryPop(level, out int cell))
            {
                if (cost[cell] != level)
                    continue;      // found a cheaper way meanwhile
                settled++;
                int ix = cell % side;
                bool right = ix + 1 < side && flags[cell + 1] == 0, left = ix > 0 && flags[cell - 1] == 0;
                bool up = cell + side < count && flags[cell + side] == 0, down = cell >= side && flags[cell - side] == 0;
                int straight = level + _orthCost, diagonal = level + _diagCost;
                if (right)
                    Relax(cost, cell + 1, straight);
                if (left)
                    Relax(cost, cell - 1, straight);
                if (up)
                    Relax(cost, cell + side, straight);
                if (down)
                    Relax(cost, cell - side, straight);
                // No corner is cut: both cells beside a diagonal step must be free.
                if (right && up && flags[cell + side + 1] == 0)
                    Relax(cost, cell + side + 1, diagonal);
                if (right && down && flags[cell - side + 1] == 0)
                    Relax(cost, cell - side + 1, diagonal);
                if (left && up && flags[cell + side - 1] == 0)
                    Relax(cost, cell + side - 1, diagonal);
                if (left && down && flags[cell - side - 1] == 0)
                    Relax(cost, cell - side - 1, diagonal);
            }
        }
        return settled;
    }

    private void Relax(ushort[] cost, int cell, int reached)
    {
        reached += _soft[cell];
        if (reached >= cost[cell] || reached > LargestBound)
            return;
        cost[cell] = (ushort)reached;
        _queue.Push(reached, cell);
    }

    // ---- following a field

    /// <summary>
    /// The point to steer at from here, as far ahead as the way is clear, and the cost of the whole way in
    /// quarter metres. False when the field doesn't lead from here.
    /// </summary>
    public bool Waypoint(NavField? f, Vector3 from, out Vector2 aim, out int pathCost)
    {
        Vector2 here = from.Flat();
        aim = here;
        pathCost = Unreached;
        if (f is not { Computed: true } || !_built)
            return false;
        WaypointCalls++;

        CellOf(from, out int ix, out int iz);
        int own = f.Cost[ix + iz * _side];
        if (IsFree(ix, iz))
        {
            if (own == Unreached || own > f.Bound)
                return false;
            if (own == 0)
            {
                aim = f.GoalWorld;
                pathCost = 0;
                return true;
            }
        }

        int first = -1;
        for (int step = 0; step < LookAhead; step++)
        {
            int next = Descend(f.Cost, ix, iz);
            if (next < 0)
                break;
            Vector2 centre = CentreOf(next);
            if (first >= 0 && !LineClear(here, centre))
                break;
            if (first < 0)
                first = next;
            bool arrived = f.Cost[next] == 0;
            aim = arrived ? f.GoalWorld : centre;
            if (arrived)
                break;
            ix = next % _side;
            iz = next / _side;
        }
        if (first < 0)
            return false;
        pathCost = own != Unreached ? own : Math.Min(f.Cost[first] + _orthCost, LargestBound);
        return true;
    }

    /// <summary>The neighbour from which the goal is nearest, -1 when none is nearer than this cell.</summary>
    private int Descend(ushort[] cost, int ix, int iz)
    {
        int best = -1, least = cost[ix + iz * _side];
        for (int i = 0; i < Dx.Length; i++)
        {
            int x = ix + Dx[i], z = iz + Dz[i];
            if (!IsFree(x, z))
                continue;
            if (i >= 4 && !(IsFree(x, iz) && IsFree(ix, z)))
                continue;
            int there = cost[x + z * _side];
            if (there >= least)
                continue;
            least = there;
            best = x + z * _side;
        }
        return best;
    }

    /// <summary>Every cell that a straight line enters is free. The cell in which it starts doesn't count.</summary>
    public bool LineClear(Vector2 a, Vector2 b)
    {
        if (!_built)
            return true;
        Vector2 from = (a - new Vector2(_origin)) / _cell, to = (b - new Vector2(_origin)) / _cell;
        int x = (int)MathF.Floor(from.X), z = (int)MathF.Floor(from.Y);
        int endX = (int)MathF.Floor(to.X), endZ = (int)MathF.Floor(to.Y);
        if (x == endX && z == endZ)
            return true;

        Vector2 way = to - from;
        int stepX = way.X > 0f ? 1 : -1, stepZ = way.Y > 0f ? 1 : -1;
        float perX = MathF.Abs(way.X) < 1e-6f ? float.PositiveInfinity : 1f / MathF.Abs(way.X);
        float perZ = MathF.Abs(way.Y) < 1e-6f ? float.PositiveInfinity : 1f / MathF.Abs(way.Y);
        // How far along the line, as a share of it, the next border lies in each direction.
        float nextX = float.IsInfinity(perX) ? perX : (stepX > 0 ? x + 1 - from.X : from.X - x) * perX;
        float nextZ = float.IsInfinity(perZ) ? perZ : (stepZ > 0 ? z + 1 - from.Y : from.Y - z) * perZ;
        for (int left = Math.Abs(endX - x) + Math.Abs(endZ - z) + 2; left > 0; left--)
        {
            if (nextX < nextZ)
            {
                x += stepX;
                nextX += perX;
            }
            else
            {
                z += stepZ;
                nextZ += perZ;
            }
            if (!IsFree(x, z))
                return false;
            if (x == endX && z == endZ)
                return true;
        }
        return true;
    }
}

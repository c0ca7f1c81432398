namespace Drovnik;

/// <summary>
/// The way out of a yard between buildings whose gates are too narrow for the grid's cells: looked for in half cells
/// around the unit and by its own width.
/// </summary>
public sealed partial class NavGrid
{
    /// <summary>Half cells along each axis; the unit stands in the middle one.</summary>
    private const int YardSide = 65;

    /// <summary>Whoever can move about in more cells than this isn't shut in.</summary>
    private const int LargestYard = 400;

    private const short NotSeen = -1, NoRoom = -2;

    // By half cell: the one from which it was entered, and those entered, in their order. The way out is written over them.
    private readonly short[] _enteredFrom = new short[YardSide * YardSide];
    private readonly short[] _entered = new short[YardSide * YardSide];

    /// <summary>
    /// For a unit that a field doesn't lead from its place: the point to steer at until it is out where the field leads on,
    /// and the cost of the whole way. False when it isn't shut in, or can't get out either.
    /// </summary>
    /// <param name="radius">What the unit keeps free of buildings.</param>
    public bool WayOut(NavField field, Vector2 from, float radius, out Vector2 aim, out int pathCost)
    {
        aim = from;
        pathCost = Unreached;
        int gate = FindGate(field.Region, from, radius);
        if (gate < 0 || RegionOf(HalfCell(from, gate)) != field.Region)
            return false;

        int steps = 0;
        for (int at = gate; at != _enteredFrom[at]; at = _enteredFrom[at])
            _entered[steps++] = (short)at;
        for (int i = steps - 1; i >= Math.Max(0, steps - LookAhead); i--)
        {
            Vector2 next = HalfCell(from, _entered[i]);
            if (i < steps - 1 && !HasRoom(from, next, radius))
                break;
            aim = next;
        }
        CellOf(HalfCell(from, gate), out int ix, out int iz);
        pathCost = Math.Min(field.Cost[ix + iz * _side] + steps * _orthCost / 2, Unreached);
        return steps > 0;
    }

    /// <summary>The region in which a unit stands, or the one to which it gets out on its way to another; 0 for none.</summary>
    private int RegionOnWay(UnitController unit, int goalRegion)
    {
        int region = RegionAt(unit.Position);
        if (region == goalRegion)
            return region;
        Vector2 from = unit.Position.Flat();
        int gate = FindGate(goalRegion, from, unit.Movement.Clearance);
        return gate < 0 ? region : RegionOf(HalfCell(from, gate));
    }

    /// <summary>The nearest half cell in the region wanted or in any that is no yard, -1 for none.</summary>
    private int FindGate(int wanted, Vector2 from, float radius)
    {
        Array.Fill(_enteredFrom, NotSeen);
        int start = YardSide * YardSide / 2, count = 1;
        _enteredFrom[start] = _entered[0] = (short)start;
        for (int i = 0; i < count; i++)
        {
            int cell = _entered[i], x = cell % YardSide, z = cell / YardSide;
            Vector2 here = HalfCell(from, cell);
            int region = RegionOf(here);
            if (region > 0 && (region == wanted || _regionCells[region] > LargestYard))
                return cell;
            for (int way = 0; way < Dx.Length; way++)
            {
                int nextX = x + Dx[way], nextZ = z + Dz[way], next = nextX + nextZ * YardSide;
                if ((uint)nextX >= YardSide || (uint)nextZ >= YardSide || _enteredFrom[next] != NotSeen)
                    continue;
                if (!HasRoom(HalfCell(from, next), radius))
                {
                    _enteredFrom[next] = NoRoom;
                    continue;
                }
                _enteredFrom[next] = (short)cell;
                _entered[count++] = (short)next;
            }
        }
        return -1;
    }

    private Vector2 HalfCell(Vector2 middle, int cell) =>
        middle + new Vector2(cell % YardSide - YardSide / 2, cell / YardSide - YardSide / 2) * (_cell / 2f);

    /// <summary>0 for a blocked cell.</summary>
    private int RegionOf(Vector2 point)
    {
        CellOf(point, out int ix, out int iz);
        return _region[ix + iz * _side];
    }

    private bool HasRoom(Vector2 from, Vector2 to, float radius)
    {
        int parts = (int)MathF.Ceiling(Vector2.Distance(from, to) / radius);
        for (int i = 1; i <= parts; i++)
            if (!HasRoom(Vector2.Lerp(from, to, (float)i / parts), radius))
                return false;
        return true;
    }

    private bool HasRoom(Vector2 point, float radius) =>
        _map!.Height.IsWalkable(point.X, point.Y, 0.55f)
        && _buildings?.PushOut(point.X, point.Y, radius, out _, out _) != true
        && !_map.Obstacles.Overlaps(point, 0f, sceneryOnly: true);
}

using System.Runtime.Intrinsics;

namespace Drovnik;

// The searches run over plain arrays, in which the units of a cell, and the cells of a row, lie side by side.
// A unit's place follows it right after its tick, so that only the cells, and never the places, are as old as the frame.
public sealed partial class UnitRegistry
{
    /// <summary>Metres.</summary>
    public const float CellSize = 12;

    private const int MaxGridSide = 512;

    /// <summary>With fewer candidates than this, walking a list is faster than walking cells.</summary>
    private const int LinearSearchLimit = 24;

    /// <summary>Turns units on one spot apart in ever new directions.</summary>
    private const float GoldenAngle = 2.399963f;

    /// <summary>Metres a second that no unit exceeds.</summary>
    private const float TopSpeed = 60;

    // One entry for each unit, in the order of the cells; those that entered since the last rebuild follow after them.
    private UnitController[] _filed = [];
    private int[] _filedIndex = [];
    private Team[] _side = [];
    private float[] _px = [];
    private float[] _pz = [];

    /// <summary>Radii of ground units and of aircraft; not a number in the entries of the others, which no test then passes.</summary>
    private float[] _groundRadius = [];
    private float[] _airRadius = [];

    /// <summary>The entry of each unit, by its place in the list of all units.</summary>
    private int[] _entryOf = [];

    /// <summary>The first entry of each cell, and one more for the end.</summary>
    private int[] _cellStart = [];

    private int _gridSide;
    private float _gridOrigin;
    private bool _gridBuilt;

    /// <summary>Entries that lie in cells.</summary>
    private int _filedCount;
    private float _largestRadius;

    /// <summary>How far a unit may have left its cell since the rebuild.</summary>
    private float _slack;

    /// <summary>The cell that holds a point; points outside belong to the nearest cell.</summary>
    private int CellOf(Vector3 position) => Line(position.X) + Line(position.Z) * _gridSide;

    public UnitController? NearestInRadius(Vector3 origin, Team team, float radius, Func<UnitController, bool>? allowed)
    {
        List<UnitController> side = _byTeam[(int)team];
        AllowedBy filter = new(allowed);
        return _gridBuilt && side.Count > LinearSearchLimit
            ? NearestInGrid(origin, team, hostile: false, radius, filter)
            : NearestLinear(side, origin, radius, filter);
    }

    /// <summary>The nearest unit of any side hostile to the viewer, strictly within the radius. Only the filter leaves wrecks out.</summary>
    public UnitController? NearestHostileInRadius(Vector3 origin, Team viewer, float radius, Func<UnitController, bool>? allowed) =>
        NearestHostileInRadius(origin, viewer, radius, new AllowedBy(allowed));

    /// <inheritdoc cref="NearestHostileInRadius(Vector3, Team, float, Func{UnitController, bool}?)"/>
    public UnitController? NearestHostileInRadius<TFilter>(Vector3 origin, Team viewer, float radius, TFilter filter)
        where TFilter : struct, IUnitFilter
    {
        if (_gridBuilt && HostileTotalCount(viewer) > LinearSearchLimit)
            return NearestInGrid(origin, viewer, hostile: true, radius, filter);

        UnitController? best = null;
        for (int team = 0; team < Teams.Count; team++)
        {
            if (!Teams.AreHostile(viewer, (Team)team))
                continue;

            UnitController? found = NearestLinear(_byTeam[team], origin, radius, filter);
            if (found == null)
                continue;

            best = found;
            radius = Targeting.PlanarDistance(origin, found.Position);
        }

        return best;
    }

    /// <summary>The push, in x and z, that keeps a moving unit off its neighbours. Wrecks push too; aircraft and ground units ignore each other.</summary>
    /// <param name="room">Metres more that the unit leaves to those who stand.</param>
    public Vector2 Separation(UnitMovement mover, float radius, float strength, float room = 0f)
    {
        if (!_gridBuilt)
            RebuildGrid();

        Vector3 position = mover.Owner.Position;
        Push push = new(mover, position.Flat(), radius, strength, room);
        float reach = radius + room + _largestRadius + _slack;
        int firstColumn = Line(position.X - reach);
        int lastColumn = Line(position.X + reach);
        int lastRow = Line(position.Z + reach);
        for (int row = Line(position.Z - reach); row <= lastRow && _gridSide > 0; row++)
            AddPushes(ref push, _cellStart[firstColumn + row * _gridSide], _cellStart[lastColumn + row * _gridSide + 1]);

        AddPushes(ref push, _filedCount, _units.Count);
        return push.Sum;
    }

    /// <summary>Files all units anew. Runs at the start of every tick.</summary>
    public void RebuildGrid()
    {
        int count = _units.Count;
        _gridBuilt = true;
        _gridSide = 0;
        _filedCount = count;
        _largestRadius = 0;
        if (count == 0)
            return;

        Reserve(count);
        Vector2 low = new(float.MaxValue);
        Vector2 high = new(float.MinValue);
        for (int index = 0; index < count; index++)
        {
            Vector3 position = _units[index].Position;
            Vector2 place = position.Flat();
            low = Vector2.Min(low, place);
            high = Vector2.Max(high, place);
        }

        _gridOrigin = MathF.Min(low.X, low.Y) - CellSize;
        float cells = MathF.Ceiling((MathF.Max(high.X, high.Y) - _gridOrigin + CellSize) / CellSize) + 1;
        _gridSide = (int)Math.Clamp(cells, 1, MaxGridSide);
        int cellCount = _gridSide * _gridSide;
        if (_cellStart.Length <= cellCount)
            _cellStart = new int[cellCount + 1];

        // Count the units up to and with each cell; then each unit, the last first, takes the place before that of its cell.
        Span<int> starts = _cellStart.AsSpan(0, cellCount + 1);
        starts.Clear();
        for (int index = 0; index < count; index++)
        {
            int cell = CellOf(_units[index].Position);
            _entryOf[index] = cell;
            starts[cell]++;
        }

        for (int cell = 1; cell <= cellCount; cell++)
            starts[cell] += starts[cell - 1];

        for (int index = 0; index < count; index++)
            Enter(index, --starts[_entryOf[index]]);
    }

    /// <summary>A unit that enters between two rebuilds is found at once.</summary>
    private void AddToGrid()
    {
        Reserve(_units.Count);
        Enter(_units.Count - 1, _units.Count - 1);
    }

    private void Reserve(int count)
    {
        if (_px.Length >= count)
            return;

        int size = (int)BitOperations.RoundUpToPowerOf2((uint)count);
        Array.Resize(ref _filed, size);
        Array.Resize(ref _filedIndex, size);
        Array.Resize(ref _side, size);
        Array.Resize(ref _px, size);
        Array.Resize(ref _pz, size);
        Array.Resize(ref _groundRadius, size);
        Array.Resize(ref _airRadius, size);
        Array.Resize(ref _entryOf, size);
    }

    private void Enter(int index, int entry)
    {
        UnitController unit = _units[index];
        float radius = unit.Profile.Radius;
        _filed[entry] = unit;
        _filedIndex[entry] = index;
        _side[entry] = unit.Team;
        _groundRadius[entry] = unit.Profile.Flies ? float.NaN : radius;
        _airRadius[entry] = unit.Profile.Flies ? radius : float.NaN;
        _largestRadius = MathF.Max(_largestRadius, radius);
        _entryOf[index] = entry;
        NotePosition(index, unit);
    }

    private void NotePosition(int index, UnitController unit)
    {
        Vector3 position = unit.Position;
        _px[_entryOf[index]] = position.X;
        _pz[_entryOf[index]] = position.Z;
    }

    /// <summary>The column of an x, or the row of a z.</summary>
    private int Line(float coordinate) =>
        (int)Math.Clamp(MathF.Floor((coordinate - _gridOrigin) / CellSize), 0, Math.Max(_gridSide - 1, 0));

    /// <summary>Tests eight neighbours at once: in a crowd nearly all of a hundred are too far away to push.</summary>
    private void AddPushes(ref Push push, int from, int to)
    {
        float[] radii = push.Mover.Flies ? _airRadius : _groundRadius;
        Vector256<float> x = Vector256.Create(push.From.X);
        Vector256<float> z = Vector256.Create(push.From.Y);
        Vector256<float> radius = Vector256.Create(push.Radius + push.Room);
        int entry = from;
        for (; entry <= to - Vector256<float>.Count; entry += Vector256<float>.Count)
        {
            Vector256<float> dx = x - Vector256.Create(_px, entry);
            Vector256<float> dz = z - Vector256.Create(_pz, entry);
            Vector256<float> reach = radius + Vector256.Create(radii, entry);
            uint near = Vector256.LessThan(dx * dx + dz * dz, reach * reach).ExtractMostSignificantBits();
            for (; near != 0; near &= near - 1)
                AddPush(ref push, entry + BitOperations.TrailingZeroCount(near), radii);
        }

        for (; entry < to; entry++)
            AddPush(ref push, entry, radii);
    }

    private void AddPush(ref Push push, int entry, float[] radii)
    {
        Vector2 way = new(push.From.X - _px[entry], push.From.Y - _pz[entry]);
        UnitMovement other = _filed[entry].Movement;
        float reach = radii[entry] + push.Radius + (push.Room > 0f && !other.HasOrder ? push.Room : 0f);
        float squared = way.LengthSquared();
        if (!(squared < reach * reach) || other == push.Mover)
            return;

        if (squared < 0.0001f)
        {
            (float sin, float cos) = MathF.SinCos(GoldenAngle * _filedIndex[entry]);
            push.Sum += new Vector2(cos, sin) * push.Strength;
            return;
        }

        float distance = MathF.Sqrt(squared);
        push.Sum += way * ((reach - distance) / (reach * distance) * push.Strength);
    }

    private UnitController? NearestInGrid<TFilter>(Vector3 origin, Team team, bool hostile, float radius, TFilter filter)
        where TFilter : struct, IUnitFilter
    {
        Search<TFilter> search = new(origin, team, hostile, radius * radius, filter);
        float reach = radius + _slack;
        int firstColumn = Line(origin.X - reach);
        int lastColumn = Line(origin.X + reach);
        int lastRow = Line(origin.Z + reach);
        for (int row = Line(origin.Z - reach); row <= lastRow && _gridSide > 0; row++)
            FindNearest(ref search, _cellStart[firstColumn + row * _gridSide], _cellStart[lastColumn + row * _gridSide + 1]);

        FindNearest(ref search, _filedCount, _units.Count);
        return search.Best;
    }

    private void FindNearest<TFilter>(ref Search<TFilter> search, int from, int to)
        where TFilter : struct, IUnitFilter
    {
        for (int entry = from; entry < to; entry++)
        {
            if (_side[entry] == search.Team == search.Hostile)
                continue;

            float dx = _px[entry] - search.Origin.X;
            float dz = _pz[entry] - search.Origin.Z;
            float squared = dx * dx + dz * dz;
            if (!(squared < search.BestSquared) || !search.Filter.Allows(_filed[entry]))
                continue;

            search.Best = _filed[entry];
            search.BestSquared = squared;
        }
    }

    private static UnitController? NearestLinear<TFilter>(List<UnitController> units, Vector3 origin, float radius, TFilter filter)
        where TFilter : struct, IUnitFilter
    {
        UnitController? best = null;
        float bestSquared = radius * radius;
        for (int index = 0; index < units.Count; index++)
        {
            Vector3 position = units[index].Position;
            float dx = position.X - origin.X;
            float dz = position.Z - origin.Z;
            float squared = dx * dx + dz * dz;
            if (!(squared < bestSquared) || !filter.Allows(units[index]))
                continue;

            best = units[index];
            bestSquared = squared;
        }

        return best;
    }

    private struct Push(UnitMovement mover, Vector2 from, float radius, float strength, float room)
    {
        public readonly UnitMovement Mover = mover;
        public readonly Vector2 From = from;
        public readonly float Radius = radius;
        public readonly float Strength = strength;
        public readonly float Room = room;
        public Vector2 Sum;
    }

    private struct Search<TFilter>(Vector3 origin, Team team, bool hostile, float bestSquared, TFilter filter)
        where TFilter : struct, IUnitFilter
    {
        public readonly Vector3 Origin = origin;
        public readonly Team Team = team;

        /// <summary>Search among all other sides rather than among the team's own units.</summary>
        public readonly bool Hostile = hostile;
        public readonly TFilter Filter = filter;
        public UnitController? Best;
        public float BestSquared = bestSquared;
    }

    private readonly struct AllowedBy(Func<UnitController, bool>? allowed) : IUnitFilter
    {
        public bool Allows(UnitController unit) => allowed == null || allowed(unit);
    }
}

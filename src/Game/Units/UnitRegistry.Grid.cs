namespace Drovnik;

// The searches run over plain arrays: where each unit stands, how large it is and whose it is. A unit's entry follows it
// right after its tick, so that only the cells, and never the positions, are as old as the frame.
public sealed partial class UnitRegistry
{
    /// <summary>Metres.</summary>
    public const float CellSize = 12;

    private const int MaxGridSide = 512;

    /// <summary>With fewer candidates than this, walking a list is faster than walking cells.</summary>
    private const int LinearSearchLimit = 24;

    /// <summary>Turns units on one spot apart in ever new directions.</summary>
    private const float GoldenAngle = 2.399963f;

    private float[] _px = [];
    private float[] _pz = [];
    private float[] _pr = [];
    private bool[] _flies = [];
    private Team[] _side = [];

    /// <summary>For each cell the last unit in it, and for each unit the next one in its cell; -1 ends the chain.</summary>
    private int[] _cellHead = [];
    private int[] _next = [];

    private int _gridSide;
    private float _gridOrigin;
    private bool _gridBuilt;

    /// <summary>The cell that holds a point; points outside belong to the nearest cell.</summary>
    public int CellOf(Vector3 position) => Line(position.X) + Line(position.Z) * _gridSide;

    public UnitController? NearestInRadius(Vector3 origin, Team team, float radius, Func<UnitController, bool>? allowed)
    {
        List<UnitController> side = _byTeam[(int)team];
        var filter = new AllowedBy(allowed);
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
    public Vector2 Separation(UnitMovement mover, float radius, float strength)
    {
        Vector3 position = mover.Owner.Position;
        if (!_gridBuilt)
            RebuildGrid();

        Vector2 push = Vector2.Zero;
        if (_gridSide == 0)
            return push;

        bool flies = mover.Flies;
        int column = Line(position.X);
        int row = Line(position.Z);
        int lastColumn = Math.Min(column + 1, _gridSide - 1);
        int lastRow = Math.Min(row + 1, _gridSide - 1);
        for (int z = Math.Max(row - 1, 0); z <= lastRow; z++)
        {
            for (int x = Math.Max(column - 1, 0); x <= lastColumn; x++)
            {
                for (int index = _cellHead[x + z * _gridSide]; index >= 0; index = _next[index])
                {
                    float dx = position.X - _px[index];
                    float dz = position.Z - _pz[index];
                    float reach = _pr[index] + radius;
                    float squared = dx * dx + dz * dz;
                    if (!(squared < reach * reach) || _flies[index] != flies || _units[index].Movement == mover)
                        continue;

                    if (squared < 0.0001f)
                    {
                        (float sin, float cos) = MathF.SinCos(GoldenAngle * index);
                        push += new Vector2(cos, sin) * strength;
                        continue;
                    }

                    float distance = MathF.Sqrt(squared);
                    push += new Vector2(dx, dz) * ((reach - distance) / (reach * distance) * strength);
                }
            }
        }

        return push;
    }

    /// <summary>Files all units anew. Runs at the start of every tick.</summary>
    public void RebuildGrid()
    {
        _gridBuilt = true;
        int count = _units.Count;
        if (count == 0)
        {
            _gridSide = 0;
            return;
        }

        Reserve(count);
        var low = new Vector2(float.MaxValue);
        var high = new Vector2(float.MinValue);
        for (int index = 0; index < count; index++)
        {
            Note(index, _units[index]);
            var place = new Vector2(_px[index], _pz[index]);
            low = Vector2.Min(low, place);
            high = Vector2.Max(high, place);
        }

        _gridOrigin = MathF.Min(low.X, low.Y) - CellSize;
        float cells = MathF.Ceiling((MathF.Max(high.X, high.Y) - _gridOrigin + CellSize) / CellSize) + 1;
        _gridSide = (int)Math.Clamp(cells, 1, MaxGridSide);
        if (_cellHead.Length < _gridSide * _gridSide)
            _cellHead = new int[_gridSide * _gridSide];

        _cellHead.AsSpan(0, _gridSide * _gridSide).Fill(-1);
        for (int index = 0; index < count; index++)
            File(index);
    }

    /// <summary>A unit that enters between two rebuilds is found at once.</summary>
    private void AddToGrid(UnitController unit)
    {
        Reserve(_units.Count);
        _gridBuilt &= _gridSide > 0;
        if (!_gridBuilt)
            return;

        int index = _units.Count - 1;
        Note(index, unit);
        File(index);
    }

    private void Reserve(int count)
    {
        if (_px.Length >= count)
            return;

        int size = (int)BitOperations.RoundUpToPowerOf2((uint)count);
        Array.Resize(ref _px, size);
        Array.Resize(ref _pz, size);
        Array.Resize(ref _pr, size);
        Array.Resize(ref _flies, size);
        Array.Resize(ref _side, size);
        Array.Resize(ref _next, size);
    }

    private void Note(int index, UnitController unit)
    {
        NotePosition(index, unit);
        _pr[index] = unit.Profile.Radius;
        _flies[index] = unit.Profile.Flies;
        _side[index] = unit.Team;
    }

    private void NotePosition(int index, UnitController unit)
    {
        Vector3 position = unit.Position;
        _px[index] = position.X;
        _pz[index] = position.Z;
    }

    private void File(int index)
    {
        int cell = Line(_px[index]) + Line(_pz[index]) * _gridSide;
        _next[index] = _cellHead[cell];
        _cellHead[cell] = index;
    }

    /// <summary>The column of an x, or the row of a z.</summary>
    private int Line(float coordinate) =>
        (int)Math.Clamp(MathF.Floor((coordinate - _gridOrigin) / CellSize), 0, Math.Max(_gridSide - 1, 0));

    private UnitController? NearestInGrid<TFilter>(Vector3 origin, Team team, bool hostile, float radius, TFilter filter)
        where TFilter : struct, IUnitFilter
    {
        int reach = (int)Math.Clamp(MathF.Ceiling(radius / CellSize), 1, MaxGridSide);
        int column = Line(origin.X);
        int row = Line(origin.Z);
        int firstColumn = Math.Max(column - reach, 0);
        int lastColumn = Math.Min(column + reach, _gridSide - 1);
        int lastRow = Math.Min(row + reach, _gridSide - 1);
        UnitController? best = null;
        float bestSquared = radius * radius;
        for (int z = Math.Max(row - reach, 0); z <= lastRow; z++)
        {
            for (int cell = firstColumn + z * _gridSide; cell <= lastColumn + z * _gridSide; cell++)
            {
                for (int index = _cellHead[cell]; index >= 0; index = _next[index])
                {
                    if (_side[index] == team == hostile)
                        continue;

                    float dx = _px[index] - origin.X;
                    float dz = _pz[index] - origin.Z;
                    float squared = dx * dx + dz * dz;
                    if (!(squared < bestSquared) || !filter.Allows(_units[index]))
                        continue;

                    best = _units[index];
                    bestSquared = squared;
                }
            }
        }

        return best;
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

    private readonly struct AllowedBy(Func<UnitController, bool>? allowed) : IUnitFilter
    {
        public bool Allows(UnitController unit) => allowed == null || allowed(unit);
    }
}

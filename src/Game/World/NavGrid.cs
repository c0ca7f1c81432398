using System.Text;

namespace Drovnik;

/// <summary>
/// Where ground units can go: a square grid over the whole battlefield that knows water, dense scenery and
/// buildings, what is dear to pass, and which parts hang together. It builds itself at the first question and
/// again when the map or the building layout has changed. The ways themselves are flow fields, in the other file.
/// </summary>
public sealed partial class NavGrid
{
    public const int MaxSide = 256;

    private const int MaxCells = MaxSide * MaxSide;
    private const float BuildingHand = 1f;      // kept free around a footprint
    private const float DenseCover = 0.9f;      // from here on scenery blocks a cell
    private const float RebuildGap = 0.4f;
    private const int MaxSoft = 40, NearWater = 10, NearObstacle = 8;
    private const byte FlagWater = 1, FlagScenery = 2, FlagBuilding = 4, Blocked = 7;
    private const int LastRegion = ushort.MaxValue - 1;

    private readonly MapGenerator? _map;
    private readonly BuildingRegistry? _buildings;

    // By cell: ix + iz * side, of which only the first side * side count. What the terrain alone decides is kept apart.
    private readonly byte[] _staticFlags = new byte[MaxCells];
    private readonly byte[] _staticSoft = new byte[MaxCells];
    private readonly byte[] _flags = new byte[MaxCells];
    private readonly byte[] _soft = new byte[MaxCells];         // added to each step into the cell
    private readonly float[] _cover = new float[MaxCells];      // share of the cell that scenery covers
    private readonly ushort[] _region = new ushort[MaxCells];   // 0 for blocked cells
    private readonly int[] _stack = new int[MaxCells];

    /// <summary>By region: how many cells it has.</summary>
    private readonly int[] _regionCells = new int[LastRegion + 1];

    private readonly int[] _voteRegion = new int[16];
    private readonly int[] _voteCount = new int[16];

    private bool _built;
    private int _side, _orthCost, _diagCost;
    private float _cell = 1f, _origin;
    private int _generation = -1, _layoutSeen = -1;
    private float _sizeBuilt, _clock, _nextDynamic;

    public NavGrid(MapGenerator? map, BuildingRegistry? buildings)
    {
        _map = map;
        _buildings = buildings;
        for (int i = 0; i < _fields.Length; i++)
            _fields[i] = new NavField();
    }

    public bool Ready => _built;

    /// <summary>Side of a cell in metres.</summary>
    public float Cell => _cell;

    /// <summary>Cells along each axis.</summary>
    public int Side => _side;

    public int RegionCount { get; private set; }

    /// <summary>Grows with each rebuild: flow fields of an older epoch are stale.</summary>
    public int Epoch { get; private set; }

    /// <summary>Once a frame, before the units, on the machine that simulates the match.</summary>
    public void Tick(float dt)
    {
        _computesThisTick = 0;
        _clock += dt;
        if (_built)
            Sync();
    }

    /// <summary>Brings the grid up to date: at once for a new map, after a short pause for a new building layout.</summary>
    public void Sync()
    {
        if (_map?.Height == null)
            return;
        int layout = _buildings?.Layout ?? 0;
        if (!_built || _map.Generation != _generation || _map.Height.Size != _sizeBuilt)
        {
            BuildStatic(_map.Height);
            _generation = _map.Generation;
            _sizeBuilt = _map.Height.Size;
            _built = true;
        }
        else if (layout == _layoutSeen || _clock < _nextDynamic)
            return;
        Rebuild(layout);
    }

    public bool EnsureReady()
    {
        Sync();
        return _built;
    }

    /// <summary>Takes the buildings over now, without the pause.</summary>
    public void Refresh()
    {
        if (_built)
            Rebuild(_buildings?.Layout ?? 0);
        else
            Sync();
    }

    private void Rebuild(int layout)
    {
        _layoutSeen = layout;
        RebuildDynamic();
        _nextDynamic = _clock + RebuildGap;
    }

    // ---- cells

    /// <summary>The cell of a point; the nearest border cell for a point outside.</summary>
    public void CellOf(Vector3 point, out int ix, out int iz) => CellOf(point.X, point.Z, out ix, out iz);

    private void CellOf(Vector2 point, out int ix, out int iz) => CellOf(point.X, point.Y, out ix, out iz);

    private void CellOf(float x, float z, out int ix, out int iz)
    {
        ix = Math.Clamp((int)MathF.Floor((x - _origin) / _cell), 0, _side - 1);
        iz = Math.Clamp((int)MathF.Floor((z - _origin) / _cell), 0, _side - 1);
    }

    public Vector2 CentreOf(int ix, int iz) => new(_origin + (ix + 0.5f) * _cell, _origin + (iz + 0.5f) * _cell);

    public bool InGrid(int ix, int iz) => (uint)ix < (uint)_side && (uint)iz < (uint)_side;

    private Vector2 CentreOf(int cell) => CentreOf(cell % _side, cell / _side);

    private bool IsFree(int ix, int iz) => InGrid(ix, iz) && (_flags[ix + iz * _side] & Blocked) == 0;

    // ---- questions

    public bool Passable(Vector3 point)
    {
        Sync();
        if (!_built)
            return true;
        CellOf(point, out int ix, out int iz);
        return IsFree(ix, iz);
    }

    /// <summary>The free cell nearest to a cell, looked for ring by ring; -1 when there is none.</summary>
    public int NearestPassable(int ix, int iz, int rings)
    {
        if (IsFree(ix, iz))
            return ix + iz * _side;
        for (int ring = 1; ring <= rings; ring++)
        {
            int nearest = -1, least = int.MaxValue;
            for (int dz = -ring; dz <= ring; dz++)
                for (int dx = -ring; dx <= ring; dx++)
                {
                    if (Math.Max(Math.Abs(dx), Math.Abs(dz)) != ring || !IsFree(ix + dx, iz + dz))
                        continue;
                    int distance = dx * dx + dz * dz;
                    if (distance >= least)
                        continue;
                    least = distance;
                    nearest = ix + dx + (iz + dz) * _side;
                }
            if (nearest >= 0)
                return nearest;
        }
        return -1;
    }

    /// <summary>The part of the battlefield in which a point lies, 0 for none.</summary>
    public int RegionAt(Vector3 point)
    {
        Sync();
        if (!_built)
            return 0;
        CellOf(point, out int ix, out int iz);
        int cell = NearestPassable(ix, iz, 2);
        return cell < 0 ? 0 : _region[cell];
    }

    /// <summary>The region in which most ground units of a group stand, once they are out of their yards if the goal lies outside; 0 for none.</summary>
    public int MajorityRegion(IReadOnlyList<UnitController>? units, Vector3 goal)
    {
        if (units == null || !EnsureReady())
            return 0;
        int tallied = 0, winner = 0, most = 0, goalRegion = RegionAt(goal);
        for (int i = 0; i < units.Count; i++)
        {
            if (units[i] is not { IsDead: false, Profile: { Flies: false, Hovers: false } } unit)
                continue;
            int region = RegionOnWay(unit, goalRegion);
            if (region == 0)
                continue;
            int entry = Array.IndexOf(_voteRegion, region, 0, tallied);
            if (entry >= 0)
                _voteCount[entry]++;
            else if (tallied < _voteRegion.Length)
            {
                _voteRegion[tallied] = region;
                _voteCount[tallied++] = 1;
            }
        }
        for (int i = 0; i < tallied; i++)
        {
            if (_voteCount[i] <= most)
                continue;
            most = _voteCount[i];
            winner = _voteRegion[i];
        }
        return winner;
    }

    /// <summary>Moves a point to the nearest ground of a region; false when it lies there already or nothing does.</summary>
    public bool SnapToRegion(int region, ref Vector3 point)
    {
        if (region <= 0 || !EnsureReady() || RegionAt(point) == region)
            return false;
        if (!NearestInRegion(point, region, out Vector3 nearest))
            return false;
        point = _map!.Height.OnGround(nearest);
        return true;
    }

    public bool NearestInRegion(Vector3 wanted, int region, out Vector3 point)
    {
        point = wanted;
        if (region <= 0 || !EnsureReady())
            return false;
        int nearest = -1;
        float least = float.MaxValue;
        for (int iz = 0; iz < _side; iz++)
            for (int ix = 0; ix < _side; ix++)
            {
                if (_region[ix + iz * _side] != region)
                    continue;
                float distance = Vector2.DistanceSquared(CentreOf(ix, iz), wanted.Flat());
                if (distance >= least)
                    continue;
                least = distance;
                nearest = ix + iz * _side;
            }
        if (nearest < 0)
            return false;
        Vector2 centre = CentreOf(nearest);
        point = new Vector3(centre.X, wanted.Y, centre.Y);
        return true;
    }

    /// <summary>A picture of the grid in characters, for diagnostics: sea #, buildings B, scenery T.</summary>
    /// <param name="marks">Points shown by the character of the same place in glyphs, or *.</param>
    public string Dump(Vector3 centre, float halfWidth, IReadOnlyList<Vector3>? marks = null, string? glyphs = null)
    {
        if (!EnsureReady())
            return "(no grid)";
        CellOf(centre.X - halfWidth, centre.Z - halfWidth, out int fromX, out int fromZ);
        CellOf(centre.X + halfWidth, centre.Z + halfWidth, out int toX, out int toZ);
        StringBuilder text = new();
        for (int iz = toZ; iz >= fromZ; iz--)
        {
            for (int ix = fromX; ix <= toX; ix++)
                text.Append(MarkAt(ix, iz, marks, glyphs) ?? GlyphOf(ix + iz * _side));
            text.Append('\n');
        }
        return text.ToString();
    }

    private char? MarkAt(int ix, int iz, IReadOnlyList<Vector3>? marks, string? glyphs)
    {
        for (int i = 0; i < (marks?.Count ?? 0); i++)
        {
            CellOf(marks![i], out int x, out int z);
            if (x == ix && z == iz)
                return i < (glyphs?.Length ?? 0) ? glyphs![i] : '*';
        }
        return null;
    }

    private char GlyphOf(int cell) => _flags[cell] switch
    {
        var flags when (flags & FlagWater) != 0 => '#',
        var flags when (flags & FlagBuilding) != 0 => 'B',
        var flags when (flags & FlagScenery) != 0 => 'T',
        _ => _soft[cell] < 9 ? '.' : ',',
    };

    // ---- building the grid

    private void BuildStatic(HeightField ground)
    {
        _cell = MathF.Max(ground.Size / MaxSide, 2.5f);
        _origin = -ground.Size / 2f;
        _side = Math.Min((int)MathF.Ceiling(ground.Size / _cell), MaxSide);
        _orthCost = Math.Max(1, Numbers.Round(_cell / CostUnit));
        _diagCost = Math.Max(1, Numbers.Round(_cell * 1.4142135f / CostUnit));

        for (int iz = 0; iz < _side; iz++)
            for (int ix = 0; ix < _side; ix++)
            {
                Vector2 centre = CentreOf(ix, iz);
                _staticFlags[ix + iz * _side] = ground.IsWalkable(centre.X, centre.Y, 0.55f) ? (byte)0 : FlagWater;
            }
        for (int cell = 0; cell < _side * _side; cell++)
            _staticSoft[cell] = _staticFlags[cell] == 0 && Touches(_staticFlags, cell, FlagWater) ? (byte)NearWater : (byte)0;
    }

    private void RebuildDynamic()
    {
        int count = _side * _side;
        Array.Copy(_staticFlags, _flags, count);
        Array.Clear(_cover, 0, count);
        IReadOnlyList<ObstacleField.Obstacle> obstacles = _map!.Obstacles.All;
        for (int i = 0; i < obstacles.Count; i++)
        {
            ObstacleField.Obstacle obstacle = obstacles[i];
            if (obstacle.Kind == ObstacleKind.Scenery && obstacle.Radius > 0.05f)
                AddCover(obstacle.Position, obstacle.Radius);
        }
        for (int cell = 0; cell < count; cell++)
        {
            int soft = _staticSoft[cell];
            float cover = _cover[cell];
            if (cover > 0.02f)
                soft += Numbers.Round(MathF.Min(cover, 1f) * 20f);
            if (cover >= DenseCover)
                _flags[cell] |= FlagScenery;
            _soft[cell] = (byte)Math.Min(soft, MaxSoft);
        }
        MarkBuildings();
        for (int cell = 0; cell < count; cell++)
            if (_flags[cell] == 0 && Touches(_flags, cell, FlagScenery | FlagBuilding))
                _soft[cell] = (byte)Math.Min(_soft[cell] + NearObstacle, MaxSoft);
        LabelRegions();
        Epoch++;
    }

    /// <summary>Small things cover the cell in which they stand, larger ones thin out over the cells around.</summary>
    private void AddCover(Vector2 position, float radius)
    {
        float area = MathF.PI * radius * radius / (_cell * _cell);
        if (radius <= 0.45f * _cell)
        {
            CellOf(position.X, position.Y, out int x, out int z);
            _cover[x + z * _side] += area;
            return;
        }
        float reach = _cell / 2f + radius, full = MathF.Min(area, 1f);
        CellOf(position.X - reach, position.Y - reach, out int fromX, out int fromZ);
        CellOf(position.X + reach, position.Y + reach, out int toX, out int toZ);
        for (int iz = fromZ; iz <= toZ; iz++)
            for (int ix = fromX; ix <= toX; ix++)
            {
                float share = (reach - Vector2.Distance(CentreOf(ix, iz), position)) / _cell;
                if (share > 0f)
                    _cover[ix + iz * _side] += full * MathF.Min(share, 1f);
            }
    }

    private void MarkBuildings()
    {
        if (_buildings == null)
            return;
        foreach (Team team in Teams.All)
        {
            IReadOnlyList<BuildingController> buildings = _buildings.Of(team);
            for (int i = 0; i < buildings.Count; i++)
                if (buildings[i] is { IsAlive: true, Profile: not null } building)
                    MarkBuilding(building.Position, building.Profile.HalfFootprint, building.Yaw * Numbers.DegToRad);
        }
    }

    private void MarkBuilding(Vector3 position, Vector2 half, float yaw)
    {
        half += new Vector2(BuildingHand);
        float reach = half.Length();
        (float sin, float cos) = MathF.SinCos(yaw);
        CellOf(position.X - reach, position.Z - reach, out int fromX, out int fromZ);
        CellOf(position.X + reach, position.Z + reach, out int toX, out int toZ);
        for (int iz = fromZ; iz <= toZ; iz++)
            for (int ix = fromX; ix <= toX; ix++)
            {
                Vector2 d = CentreOf(ix, iz) - position.Flat();
                if (MathF.Abs(cos * d.X - sin * d.Y) <= half.X && MathF.Abs(sin * d.X + cos * d.Y) <= half.Y)
                    _flags[ix + iz * _side] |= FlagBuilding;
            }
    }

    private bool Touches(byte[] flags, int cell, int mask)
    {
        int ix = cell % _side;
        return ix + 1 < _side && (flags[cell + 1] & mask) != 0
            || ix > 0 && (flags[cell - 1] & mask) != 0
            || cell + _side < _side * _side && (flags[cell + _side] & mask) != 0
            || cell >= _side && (flags[cell - _side] & mask) != 0;
    }

    /// <summary>Numbers the parts that hang together; a diagonal contact joins nothing.</summary>
    private void LabelRegions()
    {
        int count = _side * _side, label = 0;
        Array.Clear(_region, 0, count);
        for (int first = 0; first < count && label < LastRegion; first++)
        {
            if (_flags[first] != 0 || _region[first] != 0)
                continue;
            label++;
            _regionCells[label] = 0;
            int depth = 0;
            Enter(first, ref depth);
            while (depth > 0)
            {
                int cell = _stack[--depth], ix = cell % _side;
                if (ix + 1 < _side)
                    Enter(cell + 1, ref depth);
                if (ix > 0)
                    Enter(cell - 1, ref depth);
                if (cell + _side < count)
                    Enter(cell + _side, ref depth);
                if (cell >= _side)
                    Enter(cell - _side, ref depth);
            }
        }
        RegionCount = label;

        void Enter(int cell, ref int depth)
        {
            if (_flags[cell] != 0 || _region[cell] != 0)
                return;
            _region[cell] = (ushort)label;
            _regionCells[label]++;
            _stack[depth++] = cell;
        }
    }
}

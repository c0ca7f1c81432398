namespace Drovnik;

/// <summary>Where everything lies: start areas, mid field, settlement, clearings, roads and the main axis.</summary>
public sealed partial class MapGenerator
{
    /// <param name="Radius">Metres.</param>
    /// <param name="TargetHeight">The height to which its ground is levelled.</param>
    /// <param name="IsBaseField">A start area's clearing.</param>
    public readonly record struct Clearing(Vector2 Center, float Radius, float TargetHeight, bool IsBaseField);

    /// <summary>A straight road.</summary>
    public readonly record struct Road(Vector2 A, Vector2 B);

    private const float LeastClearing = 18f;

    private readonly Vector2[] _startsFlat = new Vector2[MaxStarts];
    private readonly List<Clearing> _clearings = new(8);
    private readonly List<Road> _roads = new(6);
    private float _roadWidth = 7.5f;
    private Vector2 _midField, _settlement, _ringCenter;

    // The main axis leads from the first start area to the one across the ring.
    private Vector2 _axisFrom, _axisDir, _axisSide;
    private float _axisLength = 1f;

    /// <summary>The battlefield's side length over the size that maps are drawn for.</summary>
    public float WorldScale { get; private set; } = 1f;

    /// <summary>Below 1 when many start areas share the map: its corridor and its ridge are lower then.</summary>
    public float ReliefScale { get; private set; } = 1f;

    /// <summary>Half the side of the playable square, in metres.</summary>
    public float PlayHalfSize => Height.PlayHalfSize;

    /// <summary>Start areas on the battlefield, 2 to <see cref="MaxStarts"/>.</summary>
    public int StartCount { get; private set; } = 2;

    private void Layout(GameConfig cfg)
    {
        MapProfile map = Profile;
        float size = cfg.MapSize;
        WorldScale = MathF.Max(size / MapProfile.ReferenceSize, 0.25f);
        Height.PlayHalfSize = size * 0.5f - MathF.Max(WorldScale * map.EdgeMargin, 6f);
        _roadWidth = MathF.Max(map.RoadWidth, 2f);
        StartCount = Math.Clamp(cfg.StartAreas, 2, MaxStarts);
        LayOutStarts(size);
        _midField = _ringCenter + map.MidFieldBias * size;
        _settlement = map.Settlement * size;
        LayOutAxis();
        LayOutClearings(cfg, size);
        LayOutRoads(cfg);
    }

    /// <summary>Two sides take the map's own fields; more stand on a ring, the first where the first field lies.</summary>
    private void LayOutStarts(float size)
    {
        int count = StartCount;
        Vector2 first = Profile.PlayerField * size, second = Profile.EnemyField * size;
        _ringCenter = (first + second) * 0.5f;
        Vector2 toFirst = first - _ringCenter;
        float radius = Length(toFirst);
        float angle = Atan2(toFirst.Y, toFirst.X);
        if (radius < 1f)
        {
            radius = MathF.Abs(size * -0.25f);
            angle = Atan2(-size * 0.25f, 0f);
        }

        if (count == 2)
        {
            _startsFlat[0] = first;
            _startsFlat[1] = second;
        }
        else
        {
            float spread = radius * 2f * 0.62f / (2f * Sin(MathF.PI / count));
            radius = MathF.Min(MathF.Max(radius, spread), PlayHalfSize * 0.8f);
            for (int i = 0; i < count; i++)
            {
                float turn = angle + MathF.Tau / count * i;
                _startsFlat[i] = _ringCenter + new Vector2(Cos(turn), Sin(turn)) * radius;
            }
        }
        for (int i = count; i < MaxStarts; i++)
            _startsFlat[i] = _startsFlat[i % count];
        ReliefScale = count < 3 ? 1f : 2f / count;
    }

    private void LayOutAxis()
    {
        _axisFrom = _startsFlat[0];
        Vector2 across = _startsFlat[StartCount / 2] - _axisFrom;
        if (Dot(across, across) < 1f)
            across = new Vector2(0f, 1f);
        _axisLength = MathF.Max(Length(across), 1f);
        _axisDir = across / _axisLength;
        _axisSide = new Vector2(-across.Y / _axisLength, across.X / _axisLength);
    }

    private void LayOutClearings(GameConfig cfg, float size)
    {
        _clearings.Clear();
        for (int i = 0; i < StartCount; i++)
            _clearings.Add(new Clearing(_startsFlat[i], MathF.Max(BaseFieldRadius(cfg, i), LeastClearing), IsEven(i) ? 1.2f : 1.6f, true));
        _clearings.Add(new Clearing(_midField, size * Profile.MidFieldScale, 1f, false));
        _clearings.Add(new Clearing(_settlement, size * 0.085f, 1.4f, false));
    }

    private void LayOutRoads(GameConfig cfg)
    {
        _roads.Clear();
        if (!cfg.Roads || !Profile.Roads)
            return;
        _roads.Add(new Road(_startsFlat[0], _midField));
        for (int i = 1; i < StartCount; i++)
            _roads.Add(new Road(_midField, _startsFlat[i]));
        if (Profile.SettlementRoad)
            _roads.Add(new Road(_midField, _settlement));
    }

    private float BaseFieldRadius(GameConfig cfg, int start) =>
        IsEven(start) ? Profile.BaseFieldScale * cfg.BaseFieldRadius : Profile.EnemyFieldScale * cfg.EnemyFieldRadius;

    private static bool IsEven(int start) => start % 2 == 0;

    /// <summary>1 on a road's centre line, 0 at its edge and beyond.</summary>
    public float RoadMask(float x, float z) => 1f - Smooth(InverseLerp(0.42f * _roadWidth, _roadWidth, RoadDistance(x, z)));

    /// <summary>Distance to the nearest road's centre line; the largest float where there is no road.</summary>
    public float RoadDistance(float x, float z)
    {
        float nearest = float.MaxValue;
        Vector2 point = new(x, z);
        foreach (Road road in _roads)
            nearest = MathF.Min(nearest, DistanceToSegment(point, road.A, road.B));
        return nearest;
    }

    /// <summary>1 in the core of a start area's clearing, 0 outside.</summary>
    public float BaseFieldMask(float x, float z)
    {
        float mask = 0f;
        foreach (Clearing clearing in _clearings)
        {
            if (!clearing.IsBaseField)
                continue;
            float dx = x - clearing.Center.X, dz = z - clearing.Center.Y;
            float squared = dx * dx + dz * dz, edge = 0.94f * clearing.Radius;
            if (squared >= edge * edge)
                continue;
            mask = MathF.Max(mask, 1f - Smooth(InverseLerp(0.42f * clearing.Radius, edge, MathF.Sqrt(squared))));
        }
        return mask;
    }

    /// <param name="expand">Metres by which the clearings count as wider.</param>
    public bool InsideBaseField(float x, float z, float expand)
    {
        foreach (Clearing clearing in _clearings)
            if (clearing.IsBaseField && LiesWithin(x, z, clearing.Center, clearing.Radius + expand))
                return true;
        return false;
    }

    /// <inheritdoc cref="InsideBaseField"/>
    public bool InsideClearing(float x, float z, float expand)
    {
        foreach (Clearing clearing in _clearings)
        {
            float core = clearing.Radius * (clearing.IsBaseField ? 0.94f : 0.80f);
            if (LiesWithin(x, z, clearing.Center, core + expand))
                return true;
        }
        return false;
    }

    /// <summary>Metres to the side of the main axis.</summary>
    public float AcrossAxis(float x, float z) => (x - _axisFrom.X) * _axisSide.X + (z - _axisFrom.Y) * _axisSide.Y;

    /// <summary>Metres along the main axis, from the first start area.</summary>
    public float AlongAxis(float x, float z) => (x - _axisFrom.X) * _axisDir.X + (z - _axisFrom.Y) * _axisDir.Y;

    public static float DistanceToSegment(Vector2 p, Vector2 a, Vector2 b)
    {
        Vector2 along = b - a;
        float share = Math.Clamp(Dot(p - a, along) / MathF.Max(Dot(along, along), 1e-4f), 0f, 1f);
        return Length(p - (a + along * share));
    }

    /// <summary>A ground point as fractions of the square, from its low corner.</summary>
    public static Vector2 Normalised(float x, float y, float half) => new((x + half) / (2f * half), (y + half) / (2f * half));

    private static bool LiesWithin(float x, float z, Vector2 centre, float reach)
    {
        float dx = x - centre.X, dz = z - centre.Y;
        return MathF.Sqrt(dx * dx + dz * dz) < reach;
    }

    // Every machine must lay out the same battlefield: sums in a fixed order, and sines in double precision,
    // whose last digit may differ but is rounded away.
    private static float Dot(Vector2 a, Vector2 b) => a.X * b.X + a.Y * b.Y;

    private static float Length(Vector2 v) => MathF.Sqrt(Dot(v, v));

    private static float Sin(float angle) => (float)Math.Sin(angle);

    private static float Cos(float angle) => (float)Math.Cos(angle);

    private static float Atan2(float y, float x) => (float)Math.Atan2(y, x);

    private static float InverseLerp(float a, float b, float v) => a == b ? 0f : Math.Clamp((v - a) / (b - a), 0f, 1f);

    private static float Smooth(float t) => t * t * (3f - 2f * t);
}

namespace Drovnik;

/// <summary>
/// The battlefield's terrain: a square grid of heights about the world's centre, and the sea level.
/// One object lives for the whole process; a new battlefield refills it.
/// </summary>
public sealed class HeightField
{
    private const float LeastSize = 32f;
    private const float MostLift = 1.6f;

    private readonly float[] _h;

    /// <param name="res">Samples along each side, at least 2.</param>
    /// <param name="size">Side length in metres.</param>
    public HeightField(int res, float size, float waterLevel)
    {
        Res = Math.Max(res, 2);
        _h = new float[Res * Res];
        WaterLevel = waterLevel;
        SetSize(size);
        ResetRange();
    }

    /// <summary>Samples along each side.</summary>
    public int Res { get; }

    /// <summary>Side length in metres.</summary>
    public float Size { get; private set; }

    public float HalfSize { get; private set; }

    /// <summary>Half the side of the playable square: all of the ground, until the map's layout leaves its edge out.</summary>
    public float PlayHalfSize { get; set; }

    /// <summary>Metres between neighbouring samples.</summary>
    public float Cell { get; private set; }

    public float WaterLevel { get; }

    /// <summary>The lowest and highest sample stored since the range was reset.</summary>
    public float MinHeight { get; private set; }

    public float MaxHeight { get; private set; }

    public void SetSample(int ix, int iz, float height)
    {
        _h[ix + iz * Res] = height;
        MinHeight = MathF.Min(MinHeight, height);
        MaxHeight = MathF.Max(MaxHeight, height);
    }

    /// <summary>The sample at an index, which is held inside the grid.</summary>
    public float GetSample(int ix, int iz) => _h[Math.Clamp(ix, 0, Res - 1) + Math.Clamp(iz, 0, Res - 1) * Res];

    public Vector3 SamplePosition(int ix, int iz) => new(Cell * ix - HalfSize, GetSample(ix, iz), Cell * iz - HalfSize);

    /// <summary>Gives the square another side length, at least 32 m. The samples stay until they are overwritten.</summary>
    public void Resize(float size)
    {
        ResetRange();
        SetSize(MathF.Max(size, LeastSize));
    }

    public void ResetRange()
    {
        MinHeight = float.MaxValue;
        MaxHeight = -float.MaxValue;
    }

    /// <summary>Outside the square, the height of the nearest border.</summary>
    public float Height(float x, float z)
    {
        float limit = Res - 1.001f;
        float fx = Math.Clamp((HalfSize + x) / Cell, 0f, limit);
        float fz = Math.Clamp((HalfSize + z) / Cell, 0f, limit);
        int ix = (int)fx, iz = (int)fz;
        float tx = fx - ix, tz = fz - iz;
        int at = ix + iz * Res;
        float bottom = _h[at] + (_h[at + 1] - _h[at]) * tx;
        float top = _h[at + Res] + (_h[at + Res + 1] - _h[at + Res]) * tx;
        return bottom + (top - bottom) * tz;
    }

    public float Height(Vector3 point) => Height(point.X, point.Z);

    /// <summary>The point raised or lowered to the ground.</summary>
    public Vector3 OnGround(Vector3 point) => point with { Y = Height(point.X, point.Z) };

    public Vector3 Normal(float x, float z)
    {
        float c = Cell;
        return Unit(Height(x - c, z) - Height(x + c, z), 2f * c, Height(x, z - c) - Height(x, z + c));
    }

    /// <summary>
    /// How something flat and round lies on the ground: along the slope of all that it covers, not only of its middle,
    /// and high enough that no hump breaks through it. Beside a cliff it cuts into it rather than hang in the air.
    /// </summary>
    public (Vector3 Middle, Vector3 Up) Lay(Vector3 middle, float radius)
    {
        middle = OnGround(middle);
        Rings spots = new(middle, rings: 2, spokes: 8, spacing: 0.5f * radius);
        Vector2 slope = default;
        float squares = 0f, lift = 0f;
        foreach (Vector3 spot in spots)
        {
            Vector2 away = (spot - middle).Flat();
            slope += 2f * (Height(spot) - middle.Y) * away;
            squares += away.LengthSquared();
        }
        slope /= squares;
        foreach (Vector3 spot in spots)
            lift = MathF.Max(lift, Height(spot) - middle.Y - Vector2.Dot(slope, (spot - middle).Flat()));
        middle.Y += MathF.Min(lift, MostLift);
        return (middle, Unit(-slope.X, 1f, -slope.Y));
    }

    /// <summary>Lays a flat mesh over the hills about a place, which would swallow it; relative to that place.</summary>
    /// <param name="lift">Metres above the ground.</param>
    public void Drape(Mesh flat, Mesh into, Vector3 middle, float scale, float lift)
    {
        Vector3[] places = into.VertexCount == flat.VertexCount ? into.Positions : new Vector3[flat.VertexCount];
        for (int i = 0; i < places.Length; i++)
        {
            Vector3 place = flat.Positions[i] * scale;
            places[i] = place with { Y = MathF.Max(Height(middle + place), WaterLevel) - middle.Y + lift };
        }

        into.Set(places, flat.Normals, flat.Uv, flat.Indices);
    }

    /// <summary>0 on flat ground, 1 on an upright wall.</summary>
    public float Slope(float x, float z) => 1f - Math.Clamp(Normal(x, z).Y, 0f, 1f);

    /// <summary>The border itself lies outside.</summary>
    public bool InsideBounds(float x, float z) => x > -HalfSize && x < HalfSize && z > -HalfSize && z < HalfSize;

    /// <param name="margin">How far the ground must rise above the sea, in metres.</param>
    public bool IsWalkable(float x, float z, float margin = 0.35f) => InsideBounds(x, z) && Height(x, z) > WaterLevel + margin;

    /// <summary>Dry ground at or near a place; the place itself when there is none. On the ground either way.</summary>
    public Vector3 FindDry(Vector3 wish)
    {
        foreach (Vector3 point in new Rings(wish, rings: 10, spokes: 10, spacing: 2.4f, twist: 0.41f))
            if (IsWalkable(point.X, point.Z, 0.8f))
                return OnGround(point);
        return OnGround(wish);
    }

    /// <summary>Where a ray first goes into the ground; a ray that starts below the ground hits nothing there.</summary>
    public bool Raycast(Ray ray, out Vector3 hit, float maxDistance)
    {
        hit = Vector3.Zero;
        Vector3 origin = ray.Origin, direction = Numbers.Normalize(ray.Direction);
        if (!SpanOverTerrain(origin, direction, ref maxDistance, out float start))
            return false;

        float step = MathF.Max(Cell * 0.5f, 0.35f);
        float before = start;
        bool wasAbove = IsAbove(origin + direction * start, out bool wasInside) && wasInside;
        for (float t = start + step; t <= maxDistance; t += step)
        {
            bool above = IsAbove(origin + direction * t, out bool inside);
            if (wasAbove && inside && !above)
            {
                float end = Crossing(origin, direction, before, t);
                Vector3 point = origin + direction * end;
                hit = OnGround(point);
                return true;
            }
            wasAbove = inside && above;
            before = t;
        }
        return false;
    }

    /// <summary>Where a ray meets a level plane.</summary>
    public static bool RaycastPlane(Ray ray, float planeY, out Vector3 hit)
    {
        hit = Vector3.Zero;
        if (MathF.Abs(ray.Direction.Y) < 1e-5f)
            return false;
        float t = (planeY - ray.Origin.Y) / ray.Direction.Y;
        if (t < 0f)
            return false;
        hit = ray.Origin + ray.Direction * t;
        return true;
    }

    /// <summary>The part of the ray between a little above the highest and below the lowest ground.</summary>
    private bool SpanOverTerrain(Vector3 origin, Vector3 direction, ref float end, out float start)
    {
        float low = MinHeight - 1f, high = MaxHeight + 1f;
        start = 0f;
        if (MathF.Abs(direction.Y) > 1e-5f)
        {
            float toHigh = (high - origin.Y) / direction.Y, toLow = (low - origin.Y) / direction.Y;
            end = MathF.Min(end, MathF.Max(toLow, toHigh));
            start = MathF.Max(MathF.Min(toLow, toHigh), 0f);
        }
        else if (origin.Y < low || origin.Y > high)
            return false;
        return end > start;
    }

    private bool IsAbove(Vector3 point, out bool inside)
    {
        inside = InsideBounds(point.X, point.Z);
        return !inside || point.Y > Height(point.X, point.Z);
    }

    /// <summary>Halves the way between a point above the ground and one below it.</summary>
    private float Crossing(Vector3 origin, Vector3 direction, float above, float below)
    {
        for (int i = 0; i < 12; i++)
        {
            float middle = (above + below) * 0.5f;
            Vector3 point = origin + direction * middle;
            if (point.Y > Height(point.X, point.Z))
                above = middle;
            else
                below = middle;
        }
        return below;
    }

    // The sum in a fixed order, since scenery is placed by it and must stand alike on every machine.
    private static Vector3 Unit(float x, float y, float z)
    {
        float length = MathF.Sqrt(x * x + y * y + z * z);
        return length > 1e-5f ? new Vector3(x / length, y / length, z / length) : Vector3.Zero;
    }

    private void SetSize(float size)
    {
        Size = size;
        HalfSize = PlayHalfSize = size * 0.5f;
        Cell = size / (Res - 1);
    }
}

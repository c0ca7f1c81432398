namespace Drovnik;

/// <summary>
/// The battlefield's terrain: a square grid of heights about the world's centre, and the sea level.
/// One object lives for the whole process; a new battlefield refills it.
/// </summary>
public class HeightField
{
    private const float LeastSize = 32f;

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

    public Vector3 Normal(float x, float z)
    {
        float c = Cell;
        return Unit(Height(x - c, z) - Height(x + c, z), 2f * c, Height(x, z - c) - Height(x, z + c));
    }

    /// <summary>0 on flat ground, 1 on an upright wall.</summary>
    public float Slope(float x, float z) => 1f - Math.Clamp(Normal(x, z).Y, 0f, 1f);

    /// <summary>The border itself lies outside.</summary>
    public bool InsideBounds(float x, float z) => x > -HalfSize && x < HalfSize && z > -HalfSize && z < HalfSize;

    /// <param name="margin">How far the ground must rise above the sea, in metres.</param>
    public bool IsWalkable(float x, float z, float margin = 0.35f) => InsideBounds(x, z) && Height(x, z) > WaterLevel + margin;

    // The sum in a fixed order, since scenery is placed by it and must stand alike on every machine.
    private static Vector3 Unit(float x, float y, float z)
    {
        float length = MathF.Sqrt(x * x + y * y + z * z);
        return length > 1e-5f ? new Vector3(x / length, y / length, z / length) : Vector3.Zero;
    }

    private void SetSize(float size)
    {
        Size = size;
        HalfSize = size * 0.5f;
        Cell = size / (Res - 1);
    }
}

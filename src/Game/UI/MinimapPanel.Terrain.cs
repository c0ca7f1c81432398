namespace Drovnik;

/// <summary>Where a place lies on the turned map, and the ground under the marks.</summary>
public sealed partial class MinimapPanel
{
    private const float ShoreHeight = 1.6f;

    /// <summary>As a share of half the map's side.</summary>
    private const float Deepening = 0.3f;

    private static readonly Color32 DeepSea = new(18, 46, 74);
    private static readonly Vector3 ToSun = new(-0.42143533f, 0.8228023f, -0.38129863f);

    private Func<float, float, Color32>? _groundColour;
    private Action<int>? _paintRow;
    /// <summary>Not a number: to be painted anew.</summary>
    private float _bakedYaw = float.NaN;
    private float _cos = 1f, _sin;

    private float CurrentYaw => _camera?.Yaw ?? 0f;

    /// <summary>By x and z; read from several threads at once.</summary>
    public void SetGroundColour(Func<float, float, Color32>? colour)
    {
        _groundColour = colour;
        _bakedYaw = float.NaN;
    }

    public void UpdateRotation(float yaw) => (_sin, _cos) = MathF.SinCos(yaw * Numbers.DegToRad);

    /// <summary>The place on the map as it is turned now, 0 to 1 from the lower left.</summary>
    public Vector2 Normalised(Vector3 world)
    {
        if (_ground == null)
            return new Vector2(0.5f);
        UpdateRotation(CurrentYaw);
        return ToPixel(world) / (MinimapCanvas.Resolution - 1);
    }

    private Vector2 ToPixel(Vector3 world)
    {
        float half = _ground!.HalfSize;
        Vector2 turned = new(_cos * world.X - _sin * world.Z, _sin * world.X + _cos * world.Z);
        return (turned + new Vector2(half)) / (2f * half) * (MinimapCanvas.Resolution - 1);
    }

    /// <summary>x and z of a place on the map.</summary>
    private Vector2 ToWorld(float across, float up)
    {
        float half = _ground!.HalfSize, u = half * (2f * Numbers.Clamp01(across) - 1f), v = half * (2f * Numbers.Clamp01(up) - 1f);
        return new Vector2(_cos * u + _sin * v, _cos * v - _sin * u);
    }

    private void PaintTerrain()
    {
        _bakedYaw = CurrentYaw;
        UpdateRotation(_bakedYaw);
        Parallel.For(0, MinimapCanvas.Resolution, _paintRow ??= PaintRow);
    }

    private void PaintRow(int row)
    {
        const float resolution = MinimapCanvas.Resolution;
        float half = _ground!.HalfSize;
        for (int column = 0; column < MinimapCanvas.Resolution; column++)
        {
            Vector2 at = ToWorld((column + 0.5f) / resolution, (row + 0.5f) / resolution);
            float toEdge = 1f - MathF.Max(MathF.Abs(at.X), MathF.Abs(at.Y)) / half;
            Color32 colour = toEdge < 0f ? DeepSea : _groundColour?.Invoke(at.X, at.Y) ?? Shade(_ground, at.X, at.Y);
            // The sea deepens towards the edge, or the turned battlefield would show its corners.
            if (toEdge is >= 0f and < Deepening && _ground.Height(at.X, at.Y) < _ground.WaterLevel)
                colour = Color.Lerp(DeepSea, colour, Numbers.SmoothStep(0f, 1f, toEdge / Deepening));
            _canvas.Ground[column + MinimapCanvas.Resolution * row] = colour;
        }
    }

    /// <summary>Without a battlefield's own colours: water, shore and land by height.</summary>
    private static Color32 Shade(HeightField ground, float x, float z)
    {
        float height = ground.Height(x, z), water = ground.WaterLevel;
        if (height < water)
            return Color.Lerp(new Color(0.16f, 0.42f, 0.6f), new Color(0.08f, 0.22f, 0.38f), (water - height) / 5f);
        if (height < water + ShoreHeight)
            return new Color(0.62f, 0.56f, 0.38f);
        float light = Math.Clamp(0.72f + 0.4f * Vector3.Dot(ground.Normal(x, z), ToSun), 0.55f, 1.15f);
        return Theme.Darker(Color.Lerp(new Color(0.2f, 0.32f, 0.16f), new Color(0.42f, 0.46f, 0.3f), (height - water) / MathF.Max(ground.MaxHeight - water, 1f)), light);
    }
}

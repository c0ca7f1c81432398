namespace Drovnik;

/// <summary>The guide's pictograms in white; whoever shows one tints it. Each begins to be painted when first asked for.</summary>
public static partial class GuideArt
{
    private const int Size = 128;

    private static readonly Vector2 Middle = new(0.5f);
    private static readonly Dictionary<string, Sprite> Painted = [];

    public static Sprite Disc => Kept(nameof(Disc), name => TextureFactory.Circle(64, Color.White, name, softness: 1.5f));

    public static Sprite Outline => Kept(nameof(Outline), name => TextureFactory.HollowRect(64, 4, Color.White, name));
    public static Sprite Glow => Kept(nameof(Glow), name => TextureFactory.Circle(96, Color.White, name, softness: 44f));

    public static Sprite Ring => Shape(nameof(Ring), p => MathF.Abs(Vector2.Distance(p, Middle) - 0.4f) - 0.07f);
    public static Sprite ThinRing => Shape(nameof(ThinRing), p => MathF.Abs(Vector2.Distance(p, Middle) - 0.44f) - 0.025f);

    /// <summary>A head over shoulders that are cut flat below.</summary>
    public static Sprite Person => Shape(nameof(Person), p => MathF.Min(
        Vector2.Distance(p, new(0.5f, 0.66f)) - 0.16f,
        MathF.Max(RoundBox(p, new(0.5f, 0.2f), new(0.3f, 0.2f), 0.16f), 0.1f - p.Y)));

    /// <summary>A dot inside a ring.</summary>
    public static Sprite Touch => Shape(nameof(Touch), p => MathF.Min(Circle(p, 0.5f, 0.5f, 0.26f), MathF.Abs(Circle(p, 0.5f, 0.5f, 0.41f)) - 0.04f));

    /// <summary>A plus sign.</summary>
    public static Sprite Spark => Shape(nameof(Spark),
        p => MathF.Min(Box(Vector2.Abs(p - Middle), new(0.06f, 0.42f)), Box(Vector2.Abs(p - Middle), new(0.42f, 0.06f))) - 0.02f, 64);

    private static Sprite Kept(string name, Func<string, Sprite> paint)
    {
        if (!Painted.TryGetValue(name, out Sprite? sprite))
            Painted[name] = sprite = paint("Dvk_Guide_" + name);
        return sprite;
    }

    /// <param name="distance">From a point of the unit square to the shape's edge, negative inside.</param>
    private static Sprite Shape(string name, Func<Vector2, float> distance, int size = Size) => Kept(name, full =>
        Paint(size, full, p => new Color32(255, 255, 255, Channel(Coverage(distance(p), 1f / size)))));

    /// <param name="colourAt">For a point of the unit square; asked in the background.</param>
    private static Sprite Paint(int size, string name, Func<Vector2, Color32> colourAt) => SpriteAtlas.AddLater(name, size, size, () =>
    {
        Color32[] pixels = new Color32[size * size];
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = colourAt(new Vector2(i % size + 0.5f, i / size + 0.5f) / size);
        return pixels;
    });

    private static byte Channel(float value) => (byte)MathF.Round(255f * Numbers.Clamp01(value));

    /// <summary>How much of a pixel lies inside a shape whose edge is that far away.</summary>
    private static float Coverage(float distance, float pixel) => Numbers.Clamp01(0.5f - distance / pixel);

    private static float Circle(Vector2 p, float x, float y, float radius) => Vector2.Distance(p, new(x, y)) - radius;

    /// <summary>To a rectangle around the origin, from a point right of and above it.</summary>
    private static float Box(Vector2 p, Vector2 half)
    {
        Vector2 beyond = p - half;
        return MathF.Min(MathF.Max(beyond.X, beyond.Y), 0f) + Vector2.Max(beyond, Vector2.Zero).Length();
    }

    /// <summary>To a rectangle with round corners.</summary>
    private static float RoundBox(Vector2 p, Vector2 centre, Vector2 half, float radius) =>
        Box(Vector2.Abs(p - centre), half - new Vector2(radius)) - radius;

    /// <summary>To a stroke with round ends.</summary>
    private static float Capsule(Vector2 p, Vector2 a, Vector2 b, float radius)
    {
        Vector2 stroke = b - a;
        float share = Numbers.Clamp01(Vector2.Dot(p - a, stroke) / MathF.Max(stroke.LengthSquared(), 0.000001f));
        return Vector2.Distance(p, a + stroke * share) - radius;
    }

    /// <summary>To an arc around straight up, with round ends.</summary>
    private static float Arc(Vector2 p, Vector2 centre, float radius, float thickness, float halfDegrees)
    {
        Vector2 from = p - centre;
        if (MathF.Abs(MathF.Atan2(from.X, from.Y)) <= float.DegreesToRadians(halfDegrees))
            return MathF.Abs(from.Length() - radius) - thickness;
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(halfDegrees));
        return Vector2.Distance(new(MathF.Abs(from.X), from.Y), new Vector2(sin, cos) * radius) - thickness;
    }

    /// <summary>To a triangle, its corners in either order.</summary>
    private static float Triangle(Vector2 p, Vector2 a, Vector2 b, Vector2 c)
    {
        float edge = MathF.Min(Capsule(p, a, b, 0f), MathF.Min(Capsule(p, b, c, 0f), Capsule(p, c, a, 0f)));
        float ab = Side(a, b), bc = Side(b, c), ca = Side(c, a);
        bool inside = ab >= 0f && bc >= 0f && ca >= 0f || ab <= 0f && bc <= 0f && ca <= 0f;
        return inside ? -edge : edge;

        float Side(Vector2 from, Vector2 to) => (to.X - from.X) * (p.Y - from.Y) - (to.Y - from.Y) * (p.X - from.X);
    }
}

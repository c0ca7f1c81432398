namespace Drovnik;

/// <summary>The guide's pictograms, painted in white when first asked for; whoever shows one tints it.</summary>
public static partial class GuideArt
{
    private const int Size = 128;

    private static readonly Vector2 Middle = new(0.5f);
    private static readonly Dictionary<string, Sprite> Painted = [];

    public static Sprite Disc => Kept(nameof(Disc), name => TextureFactory.Circle(64, Color.White, name, softness: 1.5f));

    public static Sprite ThinRing => Shape(nameof(ThinRing), p => MathF.Abs(Vector2.Distance(p, Middle) - 0.44f) - 0.025f);

    /// <summary>A head over shoulders that are cut flat below.</summary>
    public static Sprite Person => Shape(nameof(Person), p => MathF.Min(
        Vector2.Distance(p, new(0.5f, 0.66f)) - 0.16f,
        MathF.Max(RoundBox(p, new(0.5f, 0.2f), new(0.3f, 0.2f), 0.16f), 0.1f - p.Y)));

    private static Sprite Kept(string name, Func<string, Sprite> paint)
    {
        if (!Painted.TryGetValue(name, out Sprite? sprite))
            Painted[name] = sprite = paint("Dvk_Guide_" + name);
        return sprite;
    }

    /// <param name="distance">From a point of the unit square to the shape's edge, negative inside.</param>
    private static Sprite Shape(string name, Func<Vector2, float> distance, int size = Size) =>
        Kept(name, full => Paint(size, full, distance));

    private static Sprite Paint(int size, string name, Func<Vector2, float> distance)
    {
        float pixel = 1f / size;
        Color32[] pixels = new Color32[size * size];
        for (int i = 0; i < pixels.Length; i++)
        {
            Vector2 at = new Vector2(i % size + 0.5f, i / size + 0.5f) * pixel;
            pixels[i] = new Color32(255, 255, 255, (byte)MathF.Round(255f * Coverage(distance(at), pixel)));
        }
        return SpriteAtlas.Add(name, size, size, pixels);
    }

    /// <summary>How much of a pixel lies inside a shape whose edge is that far away.</summary>
    private static float Coverage(float distance, float pixel) => Numbers.Clamp01(0.5f - distance / pixel);

    /// <summary>To a rectangle with round corners.</summary>
    private static float RoundBox(Vector2 p, Vector2 centre, Vector2 half, float radius)
    {
        Vector2 beyond = Vector2.Abs(p - centre) - half + new Vector2(radius);
        return MathF.Min(MathF.Max(beyond.X, beyond.Y), 0f) + Vector2.Max(beyond, Vector2.Zero).Length() - radius;
    }
}

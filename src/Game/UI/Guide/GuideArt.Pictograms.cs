/*
 * Describes the guide's white pictograms as signed distances over the unit square, negative inside
 * and with y upwards. The smaller of two distances joins shapes, the larger keeps what they share,
 * and the larger of one and another's negative cuts the second out. Shape turns the result into
 * coverage and keeps the sprite under its name, so each picture needs a name of its own in the
 * whole class. The distance functions run later in the background and must depend on nothing that
 * changes.
 */
namespace Drovnik;

public static partial class GuideArt
{
    /// <summary>
    /// Indexed by layer and written out, so that asking for a sprite builds no string.
    /// </summary>
    private static readonly string[] WifiNames = ["Wifi0", "Wifi1", "Wifi2", "Wifi3"];

    /// <summary>The wireless sign in parts: its dot, then its arcs from the inner one.</summary>
    public static Sprite Wifi(int layer)
    {
        // Clamped before the lambdas capture it, as they read it only when the picture is painted.
        // Layers 1 to 3 give arcs of radius 0.26, 0.44 and 0.62.
        layer = Math.Clamp(layer, 0, 3);
        return layer == 0
            ? Shape(WifiNames[0], p => Circle(p, 0.5f, 0.16f, 0.07f))
            : Shape(WifiNames[layer], p => Arc(p, new(0.5f, 0.16f), 0.08f + 0.18f * layer, 0.045f, 44f));
    }

    /// <summary>A box with two aerials and a slot across its front.</summary>
    public static Sprite Router => Shape(nameof(Router), p => MathF.Max(
        Least(RoundBox(p, new(0.5f, 0.3f), new(0.4f, 0.13f), 0.06f),
            Capsule(p, new(0.24f, 0.42f), new(0.18f, 0.8f), 0.035f), Capsule(p, new(0.76f, 0.42f), new(0.82f, 0.8f), 0.035f)),
        -RoundBox(p, new(0.5f, 0.3f), new(0.26f, 0.02f), 0.02f)));

    /// <summary>
    /// The screen is a hollow frame that ends at height 0.32; the base begins at 0.29, which leaves
    /// a narrow gap between them.
    /// </summary>
    public static Sprite Laptop => Shape(nameof(Laptop), p => MathF.Min(
        MathF.Max(RoundBox(p, new(0.5f, 0.56f), new(0.34f, 0.24f), 0.04f), -RoundBox(p, new(0.5f, 0.57f), new(0.29f, 0.19f), 0.01f)),
        RoundBox(p, new(0.5f, 0.25f), new(0.44f, 0.04f), 0.03f)));

    /// <summary>A computer's mouse seen from above. Its right button and its wheel are pictures of their own, to be lit.</summary>
    public static Sprite Mouse => Shape(nameof(Mouse), p => MathF.Max(MouseBody(p),
        0.02f - Least(Capsule(p, new(0.2f, 0.56f), new(0.8f, 0.56f), 0f), Capsule(p, new(0.5f, 0.56f), new(0.5f, 0.95f), 0f), Wheel(p))));
    /// <summary>
    /// Fills what the grooves of Mouse leave at the upper right: they end at 0.52 across and 0.58
    /// up, and the same 0.02 stays free around the wheel. Change these together, or the lit button
    /// no longer fits.
    /// </summary>
    public static Sprite MouseButton => Shape(nameof(MouseButton),
        p => MathF.Max(MathF.Max(MouseBody(p), 0.02f - Wheel(p)), MathF.Max(0.52f - p.X, 0.58f - p.Y)));
    public static Sprite MouseWheel => Shape(nameof(MouseWheel), Wheel);

    /// <summary>
    /// The spikes' feet at 0.34 sink into the band, whose top is 0.36. Taking 0.01 off the joined
    /// distance grows the whole crown and rounds its corners.
    /// </summary>
    public static Sprite Crown => Shape(nameof(Crown), p => Least(
        RoundBox(p, new(0.5f, 0.28f), new(0.34f, 0.08f), 0.03f),
        Circle(p, 0.2f, 0.74f, 0.06f), Circle(p, 0.5f, 0.82f, 0.065f), Circle(p, 0.8f, 0.74f, 0.06f),
        Triangle(p, new(0.16f, 0.34f), new(0.44f, 0.34f), new(0.2f, 0.72f)),
        Triangle(p, new(0.3f, 0.34f), new(0.7f, 0.34f), new(0.5f, 0.8f)),
        Triangle(p, new(0.56f, 0.34f), new(0.84f, 0.34f), new(0.8f, 0.72f))) - 0.01f);

    /// <summary>A robot's head.</summary>
    public static Sprite Machine => Shape(nameof(Machine), p => Least(
        MathF.Max(RoundBox(p, new(0.5f, 0.44f), new(0.32f, 0.26f), 0.08f),
            -Least(Circle(p, 0.37f, 0.48f, 0.07f), Circle(p, 0.63f, 0.48f, 0.07f), RoundBox(p, new(0.5f, 0.3f), new(0.15f, 0.025f), 0.02f))),
        Capsule(p, new(0.5f, 0.7f), new(0.5f, 0.82f), 0.025f), Circle(p, 0.5f, 0.86f, 0.055f),
        RoundBox(p, new(0.15f, 0.44f), new(0.03f, 0.08f), 0.02f), RoundBox(p, new(0.85f, 0.44f), new(0.03f, 0.08f), 0.02f)));

    /// <summary>An arrow head to the left.</summary>
    public static Sprite Chevron => Shape(nameof(Chevron), p => MathF.Min(
        Capsule(p, new(0.62f, 0.82f), new(0.32f, 0.5f), 0.09f), Capsule(p, new(0.32f, 0.5f), new(0.62f, 0.18f), 0.09f)), 96);

    public static Sprite Pause => Shape(nameof(Pause), p => MathF.Min(
        RoundBox(p, new(0.36f, 0.5f), new(0.08f, 0.26f), 0.03f), RoundBox(p, new(0.64f, 0.5f), new(0.08f, 0.26f), 0.03f)));

    /// <summary>
    /// Two large circles overlap in a lens 0.2 high on either side of the middle. A ring from 0.145
    /// to 0.205 is cut out of it and so reaches the lids above and below.
    /// </summary>
    public static Sprite Eye => Shape(nameof(Eye), p => MathF.Min(
        MathF.Max(MathF.Max(Circle(p, 0.5f, 0.08f, 0.62f), Circle(p, 0.5f, 0.92f, 0.62f)), 0.03f - MathF.Abs(Circle(p, 0.5f, 0.5f, 0.175f))),
        Circle(p, 0.5f, 0.5f, 0.12f)));

    /// <summary>An arrow that runs round against the clock, its head at the top.</summary>
    public static Sprite Cycle => Shape(nameof(Cycle), p =>
    {
        float ring = MathF.Abs(Circle(p, 0.5f, 0.5f, 0.33f)) - 0.055f;
        // Opens a gap of 60 degrees for the head. A distance of 0.02 is over 2 pixels outside at
        // 128, so coverage there is 0.
        if (float.RadiansToDegrees(MathF.Atan2(p.Y - 0.5f, p.X - 0.5f)) is > 58f and < 118f)
            ring = MathF.Max(ring, 0.02f);
        return MathF.Min(ring, Triangle(p, new(0.6f, 0.97f), new(0.62f, 0.67f), new(0.38f, 0.83f)) - 0.01f);
    });

    /// <summary>Four crystals that stand on a <see cref="Rock"/>.</summary>
    public static Sprite Gems => Shape(nameof(Gems), p => Least(
        Crystal(p, new(0.3f, 0.3f), new(0.5f, 0.3f), new(0.4f, 0.9f), new(0.4f, 0.18f)),
        Crystal(p, new(0.52f, 0.28f), new(0.7f, 0.28f), new(0.64f, 0.7f), new(0.61f, 0.16f)),
        Crystal(p, new(0.14f, 0.26f), new(0.3f, 0.26f), new(0.19f, 0.58f), new(0.22f, 0.16f)),
        Crystal(p, new(0.72f, 0.24f), new(0.86f, 0.24f), new(0.82f, 0.5f), new(0.79f, 0.15f))) - 0.008f);

    /// <summary>
    /// Measures in a space where the ellipse is a unit circle, then scales back by the smaller half
    /// axis. That is exact straight above and below; at the sides it gives 0.14 / 0.46 of the true
    /// distance, so the edge there fades over about 3 pixels.
    /// </summary>
    public static Sprite Rock => Shape(nameof(Rock), p => (((p - new Vector2(0.5f, 0.24f)) / new Vector2(0.46f, 0.14f)).Length() - 1f) * 0.14f);

    private static float MouseBody(Vector2 p) => RoundBox(p, new(0.5f, 0.5f), new(0.29f, 0.45f), 0.27f);
    private static float Wheel(Vector2 p) => Capsule(p, new(0.5f, 0.69f), new(0.5f, 0.81f), 0.065f);

    /// <summary>
    /// Both triangles measure 0 along the side they share, which alone would leave a half-covered
    /// seam. The 0.008 that Gems takes off, about 1 pixel, closes it.
    /// </summary>
    private static float Crystal(Vector2 p, Vector2 left, Vector2 right, Vector2 top, Vector2 bottom) =>
        MathF.Min(Triangle(p, left, right, top), Triangle(p, left, right, bottom));

    private static float Least(params ReadOnlySpan<float> distances)
    {
        // With no distances this stays the result, a point far outside everything.
        float least = float.MaxValue;
        foreach (float distance in distances)
            least = MathF.Min(least, distance);
        return least;
    }
}

/*
 * Paints the pointing hand and its shadow from signed distances over the unit square, negative
 * inside a shape, with y upwards. HandColour joins the hand from HandAt with a cuff, then lays
 * outline, skin, creases and cuff over one another for each pixel. The sprites are kept by name,
 * so later requests return the one already made.
 */
namespace Drovnik;

public static partial class GuideArt
{
    private const int HandSize = 192;
    private const float OutlineWidth = 0.026f;

    /// <summary>Where the finger points from, as a share of the hand's picture.</summary>
    public static readonly Vector2 HandTip = new(0.4f, 0.965f);

    private static readonly Color HandLine = new(0.055f, 0.075f, 0.105f), Skin = new(0.975f, 0.98f, 0.99f);

    public static Sprite Hand => Kept(nameof(Hand), name => Paint(HandSize, name, HandColour));
    /// <summary>
    /// Takes only the alpha of HandColour, so the shadow has the hand's exact silhouette, rim and
    /// cuff included.
    /// </summary>
    public static Sprite HandShadow => Kept(nameof(HandShadow), name => Paint(HandSize, name, p => new Color32(0, 0, 0, HandColour(p).A)));

    private static Color32 HandColour(Vector2 p)
    {
        const float pixel = 1f / HandSize;
        float hand = HandAt(p), cuff = RoundBox(p, new(0.535f, 0.135f), new(0.175f, 0.07f), 0.035f);
        // Growing the joined shape by 0.026 leaves a rim of about 5 pixels (0.026 * 192) around
        // it, where the hand's own coverage is 0 and HandLine shows.
        float cover = Coverage(MathF.Min(hand, cuff) - OutlineWidth, pixel);
        if (cover == 0f)
            return default;
        Color colour = Color.Lerp(HandLine, Skin, Coverage(hand, pixel));
        if (hand < 0f)
            colour = Color.Lerp(colour, HandLine, 0.8f * Coverage(Creases(p), pixel));
        // Comes last so that the cuff covers the palm where they overlap, at heights 0.2 to 0.205.
        colour = Color.Lerp(colour, UIFactory.Accent, Coverage(cuff, pixel));
        return new Color32(Channel(colour.R), Channel(colour.G), Channel(colour.B), Channel(cover));
    }

    private static float HandAt(Vector2 p) => Least(
        Capsule(p, new(0.4f, 0.5f), new(0.4f, 0.885f), 0.078f), // the finger that points
        RoundBox(p, new(0.52f, 0.37f), new(0.21f, 0.17f), 0.09f),
        Capsule(p, new(0.535f, 0.49f), new(0.535f, 0.585f), 0.07f),
        Capsule(p, new(0.645f, 0.47f), new(0.645f, 0.555f), 0.064f),
        Capsule(p, new(0.735f, 0.44f), new(0.735f, 0.505f), 0.055f),
        Capsule(p, new(0.31f, 0.36f), new(0.215f, 0.49f), 0.066f)); // the thumb

    private static float Creases(Vector2 p) => Least(
        Capsule(p, new(0.475f, 0.43f), new(0.475f, 0.5f), 0.006f),
        Capsule(p, new(0.59f, 0.43f), new(0.59f, 0.49f), 0.006f),
        Capsule(p, new(0.69f, 0.42f), new(0.69f, 0.46f), 0.006f));
}

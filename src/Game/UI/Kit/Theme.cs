/*
 * Holds the fixed look of the menus and the small sums that derive one colour from another. Text
 * on a coloured fill gets its ink through a chain: InkOn asks IsLight, which compares Luminance
 * with one threshold. UIFactory.TeamInk uses the same test with inks of its own, so moving the
 * threshold changes both.
 */
namespace Drovnik;

/// <summary>The colours, sizes and durations of the menus. Sizes are design units, durations seconds.</summary>
public static class Theme
{
    public static readonly Color Backdrop = new(0.04f, 0.045f, 0.03f, 0.9f);
    public static readonly Color Surface = new(0.085f, 0.095f, 0.065f, 0.96f);
    public static readonly Color SurfaceRaised = new(0.15f, 0.165f, 0.11f);
    public static readonly Color SurfaceSunken = new(0.05f, 0.056f, 0.038f);
    public static readonly Color Stroke = new(1f, 1f, 1f, 0.1f);
    public static readonly Color Ink = new(0.95f, 0.925f, 0.84f);
    public static readonly Color InkDim = new(0.74f, 0.705f, 0.58f);
    public static readonly Color InkFaint = new(0.5f, 0.48f, 0.39f);
    public static readonly Color InkOnSignal = new(0.1f, 0.08f, 0.04f);
    public static readonly Color Signal = new(0.98f, 0.69f, 0.24f);
    public static readonly Color SignalDeep = new(0.804f, 0.427f, 0.075f);
    public static readonly Color Ally = new(0.3f, 0.54f, 0.68f);
    public static readonly Color AllyDeep = new(0.14f, 0.28f, 0.38f);
    public static readonly Color Enemy = new(0.86f, 0.29f, 0.23f);
    public static readonly Color EnemyDeep = new(0.48f, 0.12f, 0.11f);
    public static readonly Color Good = new(0.56f, 0.86f, 0.47f);
    public static readonly Color GoodDeep = new(0.19f, 0.36f, 0.15f);
    public static readonly Color Warn = new(1f, 0.82f, 0.3f);
    public static readonly Color Bad = new(0.91f, 0.416f, 0.353f);
    public static readonly Color Neutral = new(0.215f, 0.235f, 0.17f);
    public static readonly Color NeutralDeep = new(0.075f, 0.082f, 0.055f);
    public static readonly Color Disabled = new(0.17f, 0.18f, 0.14f);

    public const int Display = 64, H1 = 40, H2 = 28, H3 = 22, Body = 18, Small = 15, Micro = 13;
    public const float Gutter = 24f, Gap = 16f, Pad = 20f, Tight = 8f;
    public const float TouchMin = 64f, ButtonH = 72f, ButtonHBig = 96f;
    public const float Fast = 0.12f, Normal = 0.22f, Slow = 0.4f, Reveal = 0.28f;

    /// <summary>
    /// Indexed by the number of the Rarity value, so the order here has to follow that enum.
    /// </summary>
    private static readonly Color[] Rarities =
        [new(0.62f, 0.68f, 0.74f), new(0.26f, 0.6f, 1f), new(0.7f, 0.38f, 1f), new(1f, 0.72f, 0.2f)];

    /// <summary>
    /// A number past the end falls back to the first colour: of these four, 3 gives the last and 4
    /// the first.
    /// </summary>
    public static Color Rarity(Rarity rarity) => Rarities[(int)rarity < Rarities.Length ? (int)rarity : 0];

    /// <summary>
    /// Alpha is kept. The product isn't clamped, and k may be above 1 to lighten: the minimap's
    /// land shading goes up to 1.15.
    /// </summary>
    public static Color Darker(Color colour, float k) => new(colour.R * k, colour.G * k, colour.B * k, colour.A);
    public static Color WithAlpha(Color colour, float alpha) => colour.WithAlpha(alpha);

    /// <summary>What can be read on a fill; its alpha doesn't count.</summary>
    public static Color InkOn(Color fill) => IsLight(fill) ? InkOnSignal : Ink;

    /// <summary>
    /// The weights add up to 1, so white gives 1 and black 0; green counts most.
    /// </summary>
    internal static float Luminance(Color colour) => 0.299f * colour.R + 0.587f * colour.G + 0.114f * colour.B;
    /// <summary>
    /// Signal comes to about 0.73 and so takes the dark ink; Ally, at about 0.48, takes the light
    /// one.
    /// </summary>
    internal static bool IsLight(Color colour) => Luminance(colour) > 0.55f;
}

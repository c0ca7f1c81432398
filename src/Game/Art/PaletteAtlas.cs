/*
 * Turns palette indices into what a material needs: a texture coordinate, and three textures that
 * share one grid, so a single coordinate finds the colour, glow and gloss of an index. The
 * coordinates are worked out once, when the class is first set up. Each texture is painted by
 * Paint when first asked for, kept in a static field, and painted again if it has since gone.
 * Paint and BuildUVs must agree on how an index maps to a column and row.
 */
namespace Drovnik;

/// <summary>
/// The palette as three small textures: colour, glow and gloss. Each colour owns a square of pixels, and a model's
/// texture coordinate points at the middle of it.
/// </summary>
public static class PaletteAtlas
{
    /// <summary>
    /// Columns times Rows is the number of squares, 256. Paint asks for a colour for each index
    /// from 0 to 255, whether a model uses it or not.
    /// </summary>
    public const int Columns = 16;
    public const int Rows = 16;
    /// <summary>
    /// The middle of a square falls between its fourth and fifth pixel, and both have the same
    /// colour, so rounding there does no harm.
    /// </summary>
    public const int SwatchPixels = 8;

    /// <summary>
    /// For indices outside the table below, which is shorter than the atlas.
    /// </summary>
    private const float OtherGloss = 0.14f;

    /// <summary>
    /// Set before the gloss table, which is fine because BuildUVs reads only constants.
    /// </summary>
    private static readonly Vector2[] UVs = BuildUVs();

    // One line is one row of the atlas.
    private static readonly float[] GlossByColour =
    [
        0.04f, 0.04f, 0.04f, 0.04f, 0.04f, 0.04f, 0.04f, 0.04f, 0.14f, 0.14f, 0.14f, 0.04f, 0.04f, 0.04f, 0.04f, 0.04f,
        0.36f, 0.36f, 0.36f, 0.5f, 0.5f, 0.5f, 0.36f, 0.36f, 0.86f, 0.78f, 0.78f, 0.78f, 0.14f, 0.14f, 0.36f, 0.5f,
        0.06f, 0.06f, 0.36f, 0.06f, 0.04f, 0.04f, 0.04f, 0.06f, 0.36f, 0.36f, 0.36f, 0.36f, 0.14f, 0.14f, 0.14f, 0.14f,
        0.14f, 0.06f, 0.14f, 0.14f, 0.14f, 0.14f, 0.14f, 0.06f, 0.06f, 0.14f, 0.14f, 0.14f, 0.14f, 0.55f, 0.06f, 0.14f,
        0.14f, 0.14f, 0.14f, 0.14f, 0.36f, 0.36f, 0.5f, 0.5f, 0.6f, 0.86f, 0.14f, 0.14f, 0.04f, 0.06f, 0.04f, 0.04f,
        0.06f, 0.06f, 0.36f, 0.36f, 0.06f, 0.06f, 0.55f, 0.55f, 0.58f, 0.7f, 0.36f, 0.36f, 0.36f, 0.36f, 0.36f, 0.14f,
        0.55f, 0.58f, 0.14f, 0.14f, 0.06f, 0.36f, 0.36f, 0.5f, 0.14f, 0.14f, 0.14f, 0.34f, 0.14f, 0.34f, 0.34f, 0.36f,
        0.36f, 0.36f, 0.36f, 0.14f, 0.14f, 0.36f, 0.36f, 0.36f, 0.36f, 0.14f, 0.14f, 0.36f, 0.36f, 0.36f, 0.36f, 0.14f,
        0.14f, 0.36f, 0.36f, 0.36f, 0.36f, 0.14f, 0.14f, 0.14f, 0.04f, 0.04f, 0.04f, 0.04f, 0.04f, 0.04f, 0.06f, 0.06f,
        0.14f, 0.14f, 0.3f, 0.3f, 0.3f, 0.3f, 0.3f, 0.06f, 0.06f, 0.06f, 0.06f, 0.06f, 0.06f, 0.42f, 0.06f, 0.06f,
        0.3f, 0.14f, 0.14f, 0.8f, 0.3f, 0.3f, 0.06f, 0.06f, 0.06f, 0.06f, 0.06f, 0.06f, 0.06f, 0.06f, 0.14f, 0.36f,
        0.36f, 0.36f, 0.36f, 0.36f, 0.36f, 0.36f, 0.36f, 0.36f, 0.36f, 0.36f, 0.36f, 0.36f, 0.36f, 0.36f, 0.36f, 0.36f,
        0.36f,
    ];

    private static Texture? _texture;
    private static Texture? _emission;
    private static Texture? _finish;

    public static Texture Texture =>
        _texture is { IsGone: false } ? _texture : _texture = Paint("Dvk_PaletteAtlas", srgb: true, i => Pal.Get(i));

    /// <summary>
    /// The colour is scaled by its glow, so an index with glow 0 gives off nothing.
    /// </summary>
    public static Texture EmissionTexture =>
        _emission is { IsGone: false } ? _emission : _emission = Paint("Dvk_PaletteEmission", srgb: true, i => Pal.Get(i).Scaled(Glow(i)));

    /// <summary>Gloss is the alpha.</summary>
    public static Texture FinishTexture =>
        _finish is { IsGone: false } ? _finish : _finish = Paint("Dvk_PaletteFinish", srgb: false, i => new Color(0, 0, 0, Gloss(i)));

    /// <summary>The middle of a colour's square.</summary>
    public static Vector2 UV(int index) => UVs[Math.Clamp(index, 0, UVs.Length - 1)];

    /// <summary>
    /// The cast turns a negative index into a huge number, so one comparison catches both ends. UV
    /// differs: it clamps to the nearest square instead.
    /// </summary>
    public static float Gloss(int index) => (uint)index < GlossByColour.Length ? GlossByColour[index] : OtherGloss;

    /// <summary>How much of its own colour a surface gives off; 0 for most.</summary>
    public static float Glow(int index) => index switch
    {
        Pal.Glass => 0.07f,
        Pal.Energy => 0.78f,
        Pal.WindowLit => 0.62f,
        Pal.LampWarm or Pal.LampRed or Pal.LampGreen or Pal.SunDisc => 1,
        Pal.OreGlow => 0.34f,
        Pal.Credit => 0.5f,
        Pal.ScreenGreen => 0.9f,
        Pal.SkyHaze or Pal.SkyLow or Pal.SkyHigh => 0.55f,
        _ => 0,
    };

    private static Texture Paint(string name, bool srgb, Func<int, Color32> swatch)
    {
        // Point filtering keeps neighbouring squares from blending into each other.
        Texture texture = new(name, Columns * SwatchPixels, Rows * SwatchPixels, srgb)
        {
            Filter = TextureFilter.Point,
            Wrap = TextureWrap.Clamp,
        };
        for (int i = 0; i < Columns * Rows; i++)
        {
            Color32 colour = swatch(i);
            // Index 18 is column 2, row 1, so its square starts at pixel 16 from the left and 8
            // from the bottom.
            int left = i % Columns * SwatchPixels, bottom = i / Columns * SwatchPixels;
            for (int y = bottom; y < bottom + SwatchPixels; y++)
                texture.Pixels.AsSpan(y * texture.Width + left, SwatchPixels).Fill(colour);
        }
        texture.Apply();
        return texture;
    }

    /// <summary>
    /// The half moves the point from the corner to the middle. Index 18 gives (2.5 / 16, 1.5 / 16),
    /// which is pixel position (20, 12) in a texture of 128, the centre of the square Paint fills
    /// for it.
    /// </summary>
    private static Vector2[] BuildUVs()
    {
        Vector2[] uvs = new Vector2[Columns * Rows];
        for (int i = 0; i < uvs.Length; i++)
            uvs[i] = new((i % Columns + 0.5f) / Columns, (i / Columns + 0.5f) / Rows);
        return uvs;
    }
}

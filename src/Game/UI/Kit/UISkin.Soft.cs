namespace Drovnik;

public static partial class UISkin
{
    private static Sprite? _shadow, _glow, _vignette, _surround;

    /// <summary>A black square that fades out over its edge.</summary>
    public static Sprite Shadow => _shadow ??= SoftRect(64, 22);

    /// <summary>A white light that fades from its middle.</summary>
    public static Sprite Glow => _glow ??= Radial(128, 2.2f);

    /// <summary>Darkens towards the edges, more so above and below.</summary>
    public static Sprite Vignette => _vignette ??= Draw("Dvk_KitVignette", 128, new Color32(4, 5, 3), at =>
    {
        Vector2 off = at / 64f - Vector2.One;
        float edge = Numbers.Clamp01((MathF.Sqrt(0.8f * off.X * off.X + 1.1f * off.Y * off.Y) - 0.35f) / 0.85f);
        return edge * edge * 0.92f;
    });

    /// <summary>Hides the edge of a square picture that is 0.6 times as wide: full there, fading inwards and far outwards.</summary>
    public static Sprite Surround => _surround ??= Draw("Dvk_KitSurround", 256, new Color32(255, 255, 255), at =>
    {
        const float edge = 0.6f;
        Vector2 off = Vector2.Abs(at / 128f - Vector2.One), beyond = Vector2.Max(off - new Vector2(edge), Vector2.Zero);
        float rounded = MathF.Pow(MathF.Pow(off.X, 4f) + MathF.Pow(off.Y, 4f), 0.25f);
        return Numbers.SmoothStep(0f, 1f, beyond == Vector2.Zero
            ? Numbers.InverseLerp(0.8f * edge, 0.98f * edge, rounded)
            : Numbers.InverseLerp(1f - edge, 0.02f, beyond.Length()));
    });

    private static Sprite SoftRect(int size, int fade) => Draw("Dvk_KitShadow", size, new Color32(0, 0, 0), at =>
    {
        Vector2 inner = Vector2.Clamp(at, new Vector2(fade), new Vector2(size - fade));
        float near = Numbers.Clamp01(1f - Vector2.Distance(at, inner) / fade);
        return near * near * (3f - 2f * near);
    }) with
    { Border = new Vector4(fade + 2) };

    private static Sprite Radial(int size, float power) => Draw("Dvk_KitGlow", size, new Color32(255, 255, 255), at =>
        MathF.Pow(Numbers.Clamp01(1f - Vector2.Distance(at, new Vector2(size / 2f)) / (size / 2f)), power));

    /// <param name="alpha">By the middle of the pixel.</param>
    private static Sprite Draw(string name, int size, Color32 colour, Func<Vector2, float> alpha)
    {
        Texture texture = new(name, size, size) { Wrap = TextureWrap.Clamp };
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
                texture[x, y] = new Color32(colour.R, colour.G, colour.B, (byte)(alpha(new Vector2(x + 0.5f, y + 0.5f)) * 255f));
        texture.Apply();
        return new Sprite(name, texture);
    }
}

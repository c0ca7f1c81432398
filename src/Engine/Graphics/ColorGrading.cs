namespace Drovnik.Engine;

/// <summary>
/// The way from light to the screen's colours as a table of 32 cubed entries, computed anew only when a value has changed:
/// a picture of any size then pays for one lookup a pixel.
/// </summary>
internal sealed class ColorGrading(Graphics graphics)
{
    public const int Size = 32;
    private const float Pivot = 0.1f;

    private static readonly Vector3 Luminance = new(0.2126f, 0.7152f, 0.0722f);

    private readonly uint _texture = graphics.Gl.CreateTexture();
    private readonly Vector4[] _table = new Vector4[Size * Size * Size];
    private PostValues? _tableOf;

    public void Bind(in PostValues values, int unit)
    {
        PostValues wanted = values.GradingOnly();
        graphics.State.BindTexture(unit, _texture, TextureShape.Volume);
        if (_tableOf == wanted)
            return;
        _tableOf = wanted;
        Fill(wanted, _table);
        graphics.Gl.BindTexture(unit, _texture, TextureShape.Volume);
        graphics.Gl.TextureStorage<Vector4>(TextureShape.Volume, PixelLayout.Half4, Size, Size, Size, _table);
        graphics.Gl.TextureRules(TextureShape.Volume, smooth: true, mipmaps: false, trilinear: false, repeatX: false, repeatY: false, anisotropy: 1);
    }

    private static void Fill(in PostValues values, Span<Vector4> table)
    {
        Vector3 balance = WhiteBalance(values.Temperature / 100f, values.Tint / 100f);
        int at = 0;
        for (int b = 0; b < Size; b++)
            for (int g = 0; g < Size; g++)
                for (int r = 0; r < Size; r++)
                {
                    Vector3 shown = Grade(new Vector3(Light(r), Light(g), Light(b)), values, balance);
                    table[at++] = Color.FromLinear(new Vector4(shown, 1f)).ToVector();
                }
    }

    /// <summary>The light at a place of the table: the inverse of the shader's sqrt(x / (1 + x)).</summary>
    private static float Light(int place)
    {
        float square = MathF.Pow(place / (Size - 1f), 2f);
        return square / MathF.Max(1f - square, 0.002f);
    }

    internal static Vector3 Grade(Vector3 light, in PostValues v, Vector3 balance)
    {
        light *= balance;
        if (v.Contrast != 0f)
            light = Power(light / Pivot, 1f + v.Contrast / 100f) * Pivot;
        light *= v.ColorFilter.ToLinear().AsVector3();
        light = ByBrightness(light, v);
        light = SplitTone(light, v);
        // No greyer than white, or fire would lose its colour.
        float grey = MathF.Min(Vector3.Dot(light, Luminance), 1f);
        light = Vector3.Max(Vector3.Zero, new Vector3(grey) + (light - new Vector3(grey)) * (1f + v.Saturation / 100f));
        return v.ToneMapping ? ToneMap(light) : light;
    }

    /// <summary>Factors for red, green and blue that make the light warmer, or more magenta.</summary>
    internal static Vector3 WhiteBalance(float warm, float magenta)
    {
        Vector3 factors = new(1f + 0.28f * warm + 0.12f * magenta, 1f - 0.22f * magenta, 1f - 0.42f * warm + 0.12f * magenta);
        return factors / Vector3.Dot(factors, Luminance);
    }

    private static Vector3 ByBrightness(Vector3 light, in PostValues v)
    {
        float grey = Vector3.Dot(light, Luminance);
        float dark = 1f - Numbers.SmoothStep(0f, 1f, grey / 0.3f);
        float bright = Numbers.SmoothStep(0f, 1f, (grey - 0.55f) / 0.45f);
        Vector3 result = light * Factors(v.Shadows) * dark + light * Factors(v.Midtones) * (1f - dark - bright) + light * Factors(v.Highlights) * bright;
        return Vector3.Max(Vector3.Zero, result);
    }

    private static Vector3 Factors(Vector4 wheel) => wheel.AsVector3() + new Vector3(wheel.W);

    /// <summary>Tints dark and bright parts differently; a middle grey leaves them alone.</summary>
    private static Vector3 SplitTone(Vector3 light, in PostValues v)
    {
        Vector3 shown = Power(light, 1f / 2.2f);
        float share = Numbers.Clamp01(Vector3.Dot(Vector3.Min(shown, Vector3.One), Luminance) + v.SplitBalance / 100f);
        Vector3 grey = new(0.5f);
        shown = SoftLight(shown, Vector3.Lerp(grey, v.SplitShadows.ToVector().AsVector3(), 1f - share));
        shown = SoftLight(shown, Vector3.Lerp(grey, v.SplitHighlights.ToVector().AsVector3(), share));
        return Power(shown, 2.2f);
    }

    private static Vector3 SoftLight(Vector3 c, Vector3 tint) => new(SoftLight(c.X, tint.X), SoftLight(c.Y, tint.Y), SoftLight(c.Z, tint.Z));

    private static float SoftLight(float c, float tint) => c >= 1f
        ? c * (0.5f + tint)
        : tint < 0.5f ? 2f * c * tint + c * c * (1f - 2f * tint) : MathF.Sqrt(c) * (2f * tint - 1f) + 2f * c * (1f - tint);

    /// <summary>Lifts ordinary colours a little and bends the bright ones softly. What glows turns paler as fire does: red, yellow, white.</summary>
    internal static Vector3 ToneMap(Vector3 light)
    {
        const float gain = 1.5f;
        light *= gain;
        float peak = MathF.Max(light.X, MathF.Max(light.Y, light.Z));
        float bent = Bend(peak);
        if (bent >= peak)
            return light;
        float glow = 1f - 1f / (0.08f * (peak - bent) + 1f);
        return Vector3.Lerp(light * (bent / peak), new Vector3(Bend(light.X), Bend(light.Y), Bend(light.Z)), glow);
    }

    private static float Bend(float light)
    {
        const float straight = 0.6f, room = 1f - straight;
        return light <= straight ? light : 1f - room * room / (light - straight + room);
    }

    private static Vector3 Power(Vector3 v, float exponent) => new(Power(v.X, exponent), Power(v.Y, exponent), Power(v.Z, exponent));
    private static float Power(float v, float exponent) => MathF.Pow(MathF.Max(v, 0f), exponent);
}

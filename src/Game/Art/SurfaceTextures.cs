namespace Drovnik;

/// <summary>Textures that are computed instead of loaded.</summary>
public static partial class SurfaceTextures
{
    /// <summary>
    /// Fog by density along u: clear at 0, explored ground at 0.55, the unknown at 1. A new texture at each call,
    /// which the caller owns.
    /// </summary>
    public static Texture BuildShroudRamp(int width, float exploredAlpha, float unknownAlpha)
    {
        const int Rows = 4;
        var ramp = new Texture("Dvk_ShroudRamp", width, Rows) { Wrap = TextureWrap.Clamp };
        Color32 dim = Pal.Get(Pal.FogDim), full = Pal.Get(Pal.Fog);
        for (int column = 0; column < width; column++)
        {
            float density = column / (width - 1f);
            float alpha = density < 0.55f
                ? Numbers.SmoothStep(0f, exploredAlpha, density / 0.55f)
                : Numbers.SmoothStep(exploredAlpha, unknownAlpha, (density - 0.55f) / 0.45f);
            float share = Math.Clamp((density - 0.4f) / 0.6f, 0f, 1f);
            var pixel = new Color32(Mix(dim.R, full.R, share), Mix(dim.G, full.G, share), Mix(dim.B, full.B, share),
                (byte)Numbers.Round(alpha * 255f));
            for (int row = 0; row < Rows; row++) ramp[column, row] = pixel;
        }
        return ramp;
    }

    private static byte Mix(byte from, byte to, float share) => (byte)(from + (to - from) * share);
}

namespace Drovnik;

/// <summary>World textures that are painted in code. Each is made when first asked for and then kept.</summary>
public static partial class SurfaceTextures
{
    private static Texture? _cloud, _waterNormal, _shroud, _neutral, _track, _foam, _scorch, _contact;

    /// <summary>What the sun projects: white lets all light through.</summary>
    public static Texture Cloud => Kept(ref _cloud, () => BuildCloud(256));
    public static Texture WaterNormal => Kept(ref _waterNormal, () => BuildWaterNormal(256));
    public static Texture Shroud => Kept(ref _shroud, () => BuildShroudRamp(64, 0.62f, 0.95f));
    /// <summary>Changes nothing where a detail map is multiplied in.</summary>
    public static Texture Neutral => Kept(ref _neutral, BuildNeutral);
    public static Texture TrackPrint => Kept(ref _track, () => BuildTrackPrint(32, 16));
    /// <summary>A strong line of surf near the shore, a weak one farther out.</summary>
    public static Texture Foam => Kept(ref _foam, () => BuildFoam(64, 32));

    /// <summary>A burnt spot whose rim is ragged, as an explosion leaves it.</summary>
    public static Texture Scorch => Kept(ref _scorch, () => BuildScorch(128));
    /// <summary>A soft dark disc.</summary>
    public static Texture ContactShadow => Kept(ref _contact, () => BuildContactShadow(64));

    private static Texture Kept(ref Texture? slot, Func<Texture> build) => slot is { IsGone: false } ? slot : slot = build();

    /// <summary>
    /// Fog by density along u: clear at 0, explored ground at 0.55, the unknown at 1. A new texture at each call,
    /// which the caller owns.
    /// </summary>
    public static Texture BuildShroudRamp(int width, float exploredAlpha, float unknownAlpha)
    {
        Texture ramp = new("Dvk_ShroudRamp", width, 4) { Wrap = TextureWrap.Clamp };
        Color32 dim = Pal.Get(Pal.FogDim), full = Pal.Get(Pal.Fog);
        return Paint(ramp, (u, _) =>
        {
            float density = (u * width - 0.5f) / (width - 1f);
            float alpha = density < 0.55f
                ? exploredAlpha * Smooth(density / 0.55f)
                : exploredAlpha + (unknownAlpha - exploredAlpha) * Smooth((density - 0.55f) / 0.45f);
            float share = Numbers.Clamp01((density - 0.4f) / 0.6f);
            return new Color32(Mix(dim.R, full.R, share), Mix(dim.G, full.G, share), Mix(dim.B, full.B, share), Byte(alpha));
        });
    }

    private static byte Mix(byte from, byte to, float share) => (byte)(from + (to - from) * share);

    private static Texture BuildCloud(int size)
    {
        Texture tile = NewTile(size, "Dvk_CloudCookie");
        tile.Anisotropy = 0;
        return Paint(tile, (u, v) =>
        {
            byte light = Byte(1f - 0.36f * Smooth((PeriodicFbm(u, v, 4, 3301, 4) - 0.5f) / 0.24f));
            return new Color32(light, light, light, light);
        });
    }

    private static Texture BuildWaterNormal(int size)
    {
        float[] heights = new float[size * size];
        Parallel.For(0, size, row =>
        {
            float v = (row + 0.5f) / size;
            for (int column = 0; column < size; column++)
            {
                float u = (column + 0.5f) / size;
                float waves = 0.35f * MathF.Sin(MathF.Tau * (v + 2f * u)) + 0.25f * MathF.Sin(MathF.Tau * (3f * v - u) + 1.3f)
                    + 0.14f * MathF.Sin(MathF.Tau * (4f * u - 2f * v) + 2.1f);
                heights[row * size + column] = waves * 0.5f + (PeriodicFbm(u, v, 16, 7717, 3) - 0.5f) * 0.9f;
            }
        });
        return NormalsFromHeights(heights, size, 3.2f, "Dvk_WaterNormal");
    }

    private static Texture BuildNeutral()
    {
        Texture neutral = new("Dvk_NeutralDetail", 4, 4, srgb: false) { Filter = TextureFilter.Point };
        Array.Fill(neutral.Pixels, new Color32(128, 128, 128));
        return neutral;
    }

    private static Texture BuildTrackPrint(int width, int height) =>
        Paint(new Texture("Dvk_TrackPrint", width, height) { WrapX = TextureWrap.Clamp }, (u, v) =>
        {
            float edge = Smooth((MathF.Abs(v - 0.5f) * 2f - 0.18f) / 0.14f);
            return new Color32(62, 51, 40, Byte((1f - 0.45f * edge) * (1f - Smooth(u)) * 0.55f));
        });

    // It repeats along the shore only: across it, the strong line would begin again as a white thread out at sea.
    private static Texture BuildFoam(int width, int height) =>
        Paint(new Texture("Dvk_Foam", width, height) { WrapX = TextureWrap.Clamp }, (u, v) =>
        {
            float noise = Smooth(PeriodicFbm(u * 0.25f, v, 6, 5021, 3)), near = (u - 0.14f) / 0.12f, far = (u - 0.5f) / 0.14f;
            float band = MathF.Exp(-near * near) + 0.35f * MathF.Exp(-far * far);
            float height01 = Numbers.Clamp01(band * (0.85f * noise + 0.15f * (1f - noise)));
            float fade = 1f - (Smooth(u) + 0.1f * (1f - Smooth(u)));
            return new Color32(255, 255, 255, Byte(fade * height01));
        });

    private static Texture BuildScorch(int size)
    {
        Color32 burnt = Pal.Get(Pal.Scorch), core = Pal.Get(Pal.Black);
        return Paint(new Texture("Dvk_Scorch", size, size, mipmaps: true) { Wrap = TextureWrap.Clamp }, (u, v) =>
        {
            (float x, float y) = (2f * u - 1f, 2f * v - 1f);
            float distance = MathF.Sqrt(x * x + y * y), turn = MathF.Atan2(y, x) / MathF.Tau + 0.5f;
            // Rays by the angle, lumps by the place.
            float rays = PeriodicFbm(turn, 0.5f, 11, 5101, 2), lumps = PeriodicFbm(u, v, 6, 5111, 4);
            float inside = 1.25f - distance - 0.3f * rays - 0.9f * lumps;
            float black = Smooth(inside / 0.5f);
            return new Color32(Mix(burnt.R, core.R, black), Mix(burnt.G, core.G, black), Mix(burnt.B, core.B, black), Byte(Smooth(inside / 0.35f)));
        });
    }

    private static Texture BuildContactShadow(int size)
    {
        Color32 shadow = Pal.Get(Pal.Shadow);
        return Paint(new Texture("Dvk_ContactShadow", size, size, mipmaps: true) { Wrap = TextureWrap.Clamp }, (u, v) =>
            new Color32(shadow.R, shadow.G, shadow.B, Byte(1f - Smooth(2f * Vector2.Distance(new Vector2(u, v), new Vector2(0.5f))))));
    }

    // ---- the tools

    /// <summary>Asks for the colour of every pixel by the coordinates of its centre; rows run side by side.</summary>
    internal static Texture Paint(Texture texture, Func<float, float, Color32> colour)
    {
        Parallel.For(0, texture.Height, row =>
        {
            for (int column = 0; column < texture.Width; column++)
                texture[column, row] = colour((column + 0.5f) / texture.Width, (row + 0.5f) / texture.Height);
        });
        texture.Apply();
        return texture;
    }

    /// <summary>A square that repeats, read as plain numbers.</summary>
    public static Texture NewTile(int size, string name) =>
        new(name, size, size, srgb: false, mipmaps: true) { Filter = TextureFilter.Trilinear, Anisotropy = 4 };

    /// <summary>The slopes of a repeating height grid, as a normal map.</summary>
    public static Texture NormalsFromHeights(float[] heights, int size, float strength, string name)
    {
        Texture tile = NewTile(size, name);
        float Height(int x, int y) => heights[Wrap(y, size) * size + Wrap(x, size)];
        return Paint(tile, (u, v) =>
        {
            int x = (int)(u * size), y = (int)(v * size);
            Vector3 normal = Numbers.Normalize(new Vector3(
                (Height(x - 1, y) - Height(x + 1, y)) * strength, (Height(x, y - 1) - Height(x, y + 1)) * strength, 1f));
            return new Color32(Byte(normal.X * 0.5f + 0.5f), Byte(normal.Y * 0.5f + 0.5f), Byte(normal.Z * 0.5f + 0.5f));
        });
    }

    /// <summary>Octaves of value noise that repeat after 1 in u and v.</summary>
    public static float PeriodicFbm(float u, float v, int cells, int seed, int octaves)
    {
        float sum = 0f, total = 0f, amplitude = 1f;
        for (int octave = 0; octave < octaves; octave++)
        {
            sum += amplitude * PeriodicValue(u * cells, v * cells, cells, seed + 131 * octave);
            total += amplitude;
            cells *= 2;
            amplitude *= 0.5f;
        }
        return total > 0f ? sum / total : 0f;
    }

    public static float PeriodicValue(float x, float y, int period, int seed)
    {
        int cellX = (int)MathF.Floor(x), cellY = (int)MathF.Floor(y);
        int x0 = 3 * Wrap(cellX, period) + seed, x1 = 3 * Wrap(cellX + 1, period) + seed;
        int y0 = 7 * Wrap(cellY, period) - seed, y1 = 7 * Wrap(cellY + 1, period) - seed;
        float right = Smooth(x - cellX), up = Smooth(y - cellY);
        return Numbers.Lerp(
            Numbers.Lerp(Noise.Hash01(x0, y0), Noise.Hash01(x1, y0), right),
            Numbers.Lerp(Noise.Hash01(x0, y1), Noise.Hash01(x1, y1), right), up);
    }

    public static int Wrap(int v, int period) => (v % period + period) % period;

    private static float Smooth(float t) => Numbers.SmoothStep(0f, 1f, t);

    private static byte Byte(float v) => (byte)Math.Clamp(Numbers.Round(v * 255f), 0, 255);
}

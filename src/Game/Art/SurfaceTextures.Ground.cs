namespace Drovnik;

// The grain of the four ground layers, for a game without pictures of them.
public static partial class SurfaceTextures
{
    private const int GroundTileSize = 256;

    private static readonly Texture?[] Ground = new Texture?[4];

    private static Texture? _grain;

    /// <summary>See <see cref="Drovnik.GroundGrain"/>.</summary>
    public static Texture GroundGrain => Kept(ref _grain, Drovnik.GroundGrain.Build);

    /// <summary>A square of grass, dirt, rock or sand that repeats. Its mean is the given linear colour.</summary>
    public static Texture GroundTile(int layer, Vector4 mean) => Kept(ref Ground[layer], () => layer switch
    {
        0 => BuildGround("Dvk_GroundGrass", mean, new Vector3(0.5f, 0.32f, 0.3f), Grass),
        1 => BuildGround("Dvk_GroundDirt", mean, new Vector3(0.1f, 0.06f, 0f), Dirt),
        2 => BuildGround("Dvk_GroundRock", mean, Vector3.Zero, Rock),
        _ => BuildGround("Dvk_GroundSand", mean, new Vector3(0.06f, 0.03f, 0f), Sand),
    });

    /// <param name="warmth">What the lighter grains have more of, by colour.</param>
    /// <param name="grain">Lightness at a point of the square, about 1.</param>
    private static Texture BuildGround(string name, Vector4 mean, Vector3 warmth, Func<float, float, float> grain)
    {
        const int Size = GroundTileSize;
        Vector3[] colours = new Vector3[Size * Size];
        Parallel.For(0, Size, row =>
        {
            for (int column = 0; column < Size; column++)
            {
                float light = grain((column + 0.5f) / Size, (row + 0.5f) / Size);
                colours[row * Size + column] = light * (Vector3.One + warmth * (light - 1f));
            }
        });
        Vector3 sum = Vector3.Zero;
        foreach (Vector3 colour in colours)
            sum += colour;
        Vector3 scale = new Vector3(mean.X, mean.Y, mean.Z) * colours.Length / sum;

        Texture tile = new(name, Size, Size, mipmaps: true) { Filter = TextureFilter.Trilinear, Anisotropy = 4 };
        for (int i = 0; i < colours.Length; i++)
            tile.Pixels[i] = Color.FromLinear(new Vector4(colours[i] * scale, 1f));
        tile.Apply();
        return tile;
    }

    /// <summary>Tufts whose blades lie in three directions.</summary>
    private static float Grass(float u, float v)
    {
        float blades = MathF.Max(Stroke(u, v, 4, 1, 0, 1, 4001), MathF.Max(Stroke(u, v, 1, -3, 1, 0, 4013), Stroke(u, v, 3, 3, 1, -1, 4027)));
        float tufts = PeriodicFbm(u, v, 9, 4051, 3);
        return 0.35f + 0.62f * blades * blades + 0.75f * tufts;
    }

    /// <summary>Trodden earth with small stones. Nothing in it is large: on open yards the eye would find it again and again.</summary>
    private static float Dirt(float u, float v)
    {
        float stones = Smooth((PeriodicValue(u * 40f, v * 40f, 40, 4111) - 0.8f) / 0.12f);
        return 0.75f + 0.5f * PeriodicFbm(u, v, 29, 4101, 3) + 0.35f * stones * PeriodicValue(u * 80f, v * 80f, 80, 4117);
    }

    /// <summary>Broken faces with dark cracks between them.</summary>
    private static float Rock(float u, float v)
    {
        float bent = PeriodicFbm(u, v, 6, 4201, 3) * 0.12f;
        float crack = MathF.Abs(PeriodicFbm(u + bent, v - bent, 5, 4211, 3) - 0.5f) * 2f;
        return 0.6f + 0.22f * Smooth(crack / 0.3f) + 0.8f * PeriodicFbm(u, v, 12, 4231, 4);
    }

    /// <summary>Wind ripples.</summary>
    private static float Sand(float u, float v)
    {
        float bent = PeriodicFbm(u, v, 4, 4301, 3);
        float ripples = MathF.Sin(MathF.Tau * (14f * v + 3f * u + 2.2f * bent));
        return 1f + 0.07f * ripples + 0.35f * (PeriodicFbm(u, v, 32, 4311, 3) - 0.5f);
    }

    /// <summary>Value noise drawn out: x runs fast along one direction, y slowly along another. The factors are whole, so it repeats.</summary>
    private static float Stroke(float u, float v, int xu, int xv, int yu, int yv, int seed) =>
        PeriodicValue(14f * (xu * u + xv * v), 14f * (yu * u + yv * v), 14, seed);
}

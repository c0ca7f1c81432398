using System.Runtime.CompilerServices;

namespace Drovnik;

/// <summary>
/// What lies on the ground and is too small to be a model, as lightness about 1: blades, pebbles, cracks, ripples.
/// One picture holds all four layers, a channel each, and repeats every <see cref="Metres"/>.
/// </summary>
internal sealed class GroundGrain
{
    public const float Metres = 15f;
    private const int Size = 512;

    private readonly float[] _light = new float[Size * Size];
    private Noise.Rng _random;

    private GroundGrain(int seed) => _random = new Noise.Rng(seed);

    public static Texture Build()
    {
        GroundGrain grass = new(4001), dirt = new(4101), rock = new(4201), sand = new(4301);
        Parallel.Invoke(grass.PaintGrass, dirt.PaintDirt, rock.PaintRock, sand.PaintSand);
        Texture texture = new("Dvk_GroundGrain", Size, Size, srgb: false, mipmaps: true) { ReleaseAfterUpload = true };
        for (int i = 0; i < texture.Pixels.Length; i++)
            texture.Pixels[i] = new Color32(Byte(grass._light[i]), Byte(dirt._light[i]), Byte(rock._light[i]), Byte(sand._light[i]));
        return texture;
    }

    /// <summary>128 is an even ground.</summary>
    private static byte Byte(float light) => (byte)Math.Clamp(light * 128f, 0f, 255f);

    /// <summary>Tufts: blades from one root, the later ones over the earlier.</summary>
    private void PaintGrass()
    {
        Cover(0.74f, 0.1f);
        for (int tuft = 0; tuft < 2600; tuft++)
        {
            Vector2 root = Anywhere();
            float fresh = _random.Range(0.8f, 1.25f), lean = _random.Range(0f, MathF.Tau);
            for (int blade = 0; blade < 5; blade++)
                Stroke(root, lean + _random.Range(-1.1f, 1.1f), _random.Range(5f, 15f), 0.62f * fresh, 1.35f * fresh);
        }
        Even();
    }

    /// <summary>Trodden earth: grit, pebbles, here and there a stone, scratches of tracks and boots.</summary>
    private void PaintDirt()
    {
        Cover(1f, 0.3f);
        for (int clod = 0; clod < 5200; clod++)
            Stone(Anywhere(), _random.Range(2f, 7f), _random.Range(0.84f, 1.14f));
        for (int scratch = 0; scratch < 420; scratch++)
        {
            float light = _random.Range(0.7f, 1.12f);
            Stroke(Anywhere(), _random.Range(0f, MathF.Tau), _random.Range(12f, 60f), light, light);
        }
        for (int pebble = 0; pebble < 2600; pebble++)
            Stone(Anywhere(), _random.Range(0.8f, 2f), _random.Range(0.75f, 1.5f));
        for (int stone = 0; stone < 150; stone++)
            Stone(Anywhere(), _random.Range(2.4f, 4.6f), _random.Range(1.05f, 1.5f));
        Even();
    }

    /// <summary>Broken slabs.</summary>
    private void PaintRock()
    {
        Cover(0.8f, 0.2f);
        for (int slab = 0; slab < 1500; slab++)
            Stone(Anywhere(), _random.Range(5f, 17f), _random.Range(0.8f, 1.2f));
        for (int crack = 0; crack < 260; crack++)
            Stroke(Anywhere(), _random.Range(0f, MathF.Tau), _random.Range(10f, 40f), 0.6f, 0.75f);
        Even();
    }

    /// <summary>Ripples of the wind.</summary>
    private void PaintSand()
    {
        Cover(1f, 0.1f);
        for (int y = 0, at = 0; y < Size; y++)
            for (int x = 0; x < Size; x++, at++)
            {
                float bent = MathF.Sin(MathF.Tau * (x + 2 * y) / Size) + 0.6f * MathF.Sin(MathF.Tau * (3 * x - y) / Size + 2f);
                _light[at] += 0.07f * MathF.Sin(MathF.Tau * (34f * y + 9f * x) / Size + 1.6f * bent);
            }
        Even();
    }

    private Vector2 Anywhere() => new(_random.Range(0f, Size), _random.Range(0f, Size));

    private void Cover(float light, float grit)
    {
        for (int i = 0; i < _light.Length; i++)
            _light[i] = light + grit * (_random.Value01() - 0.5f);
    }

    /// <summary>A line whose light changes from its root to its tip.</summary>
    private void Stroke(Vector2 from, float angle, float length, float root, float tip)
    {
        Vector2 step = new(MathF.Cos(angle), MathF.Sin(angle));
        for (int i = 0; i < length; i++, from += step)
            At((int)from.X, (int)from.Y) = Numbers.Lerp(root, tip, i / length);
    }

    /// <summary>An uneven lump: light on top, dark where it meets the ground.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // runs thousands of times, but only while the game starts
    private void Stone(Vector2 centre, float radius, float light)
    {
        float turn = _random.Range(0f, MathF.Tau), flat = _random.Range(0.55f, 1f), c = MathF.Cos(turn), s = MathF.Sin(turn);
        int reach = (int)(radius + 2f);
        for (int dy = -reach; dy <= reach; dy++)
            for (int dx = -reach; dx <= reach; dx++)
            {
                float along = c * dx + s * dy, across = (c * dy - s * dx) / flat;
                float edge = radius - MathF.Max(MathF.Sqrt(along * along + across * across), (MathF.Abs(along) + MathF.Abs(across)) * 0.8f);
                if (edge < -1f)
                    continue;
                ref float place = ref At((int)centre.X + dx, (int)centre.Y + dy);
                place = edge < 0f ? place * 0.72f : light * (0.9f + 0.1f * MathF.Min(edge, 2f)) + 0.06f * (place - 1f);
            }
    }

    private ref float At(int x, int y) => ref _light[(y & Size - 1) * Size + (x & Size - 1)];

    /// <summary>Brings the mean to 1, so that the ground keeps its painted colour from afar.</summary>
    private void Even()
    {
        double sum = 0;
        foreach (float light in _light)
            sum += light;
        float scale = (float)(_light.Length / sum);
        for (int i = 0; i < _light.Length; i++)
            _light[i] *= scale;
    }
}

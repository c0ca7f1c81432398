/*
 * Turns the finished terrain into two textures, the ground's colours and the weights of its four
 * layers, and hands both to the terrain material. PaintGround first fills coarse grids of slow
 * noise and hollows, one entry for each height sample, then paints the pixel rows in parallel from
 * them. For each pixel GroundColour chooses sea bed or land, and on land a chain of blends runs
 * from grass to road, later ones covering earlier ones. Heights, clearings, roads and WorldScale
 * must be settled before painting, since the pixels read them. A small copy of the colours stays
 * behind for GroundColourAt.
 */
using System.Runtime.CompilerServices;

namespace Drovnik;

/// <summary>Paints the ground: a colour texture, and the weights of the terrain's four layers.</summary>
public sealed partial class MapGenerator
{
    private const int GroundThumbSize = 256;
    private const int LeastGroundTexture = 256, LargestGroundTexture = 4096;

    // Weights of grass, dirt, rock and sand, in this order.
    private static readonly Vector4 LayerGrass = new(1f, 0f, 0f, 0f), LayerDirt = new(0f, 1f, 0f, 0f);
    private static readonly Vector4 LayerRock = new(0f, 0f, 1f, 0f), LayerSand = new(0f, 0f, 0f, 1f);
    /// <summary>
    /// Adds up to 1 like the pure layers, so blends that start from it keep that sum.
    /// </summary>
    private static readonly Vector4 LayerArid = new(0.35f, 0.25f, 0f, 0.40f);

    /// <summary>
    /// Of unit length, so its dot product with a unit normal is the cosine between them.
    /// </summary>
    private static readonly Vector3 TowardsLight = new(-0.42143533f, 0.8228023f, -0.38129863f);

    /// <summary>
    /// Null until the first battlefield is painted, which GroundColourAt checks; afterwards the
    /// same array is refilled.
    /// </summary>
    private Color32[]? _groundThumb;

    // What changes slowly is sampled once for each height sample and blended between them.
    private float[] _gridCavity = [], _gridLarge = [], _gridMedium = [], _gridDry = [], _gridPatch = [];

    /// <summary>The ground's colours over the whole square; kept and painted anew for the next battlefield.</summary>
    public Texture? GroundTexture { get; private set; }

    /// <summary>Layer weights: red grass, green dirt, blue rock, alpha sand.</summary>
    public Texture? ControlTexture { get; private set; }

    /// <summary>Pixels along each side of both textures.</summary>
    public int GroundTextureSize { get; private set; }

    private void PaintGround(GameConfig cfg)
    {
        int wanted = Device.IsPhone ? cfg.GroundTextureSizeMobile : cfg.GroundTextureSize;
        // Both limits are powers of two, so rounding up cannot leave the range: 3000 becomes 4096,
        // and 100 is first raised to 256.
        int size = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Clamp(wanted, LeastGroundTexture, LargestGroundTexture));
        GroundTextureSize = size;
        GroundTexture = PaintableTexture(GroundTexture, "Dvk_GroundColour", srgb: true);
        ControlTexture = PaintableTexture(ControlTexture, "Dvk_GroundControl", srgb: false);
        ControlTexture.ReleaseAfterUpload = true;

        // Must be complete before any row is painted, since GridNoise reads the grids from many
        // threads.
        BuildGroundGrids();
        Color32[] ground = GroundTexture.Pixels, control = ControlTexture.Pixels;
        // Each row writes only its own stretch of the two arrays, so the rows need no lock. The
        // call returns when the last row is done, so Apply sees whole pictures.
        Parallel.For(0, size, row => PaintRow(row, size, ground, control));
        GroundTexture.Apply();
        ControlTexture.Apply();
        MakeThumbnail(size, ground);

        _mats.Terrain.SetTexture(MaterialLibrary.BaseMap, GroundTexture);
        _mats.Terrain.SetTexture(MaterialLibrary.ControlMap, ControlTexture);
        _mats.Terrain.SetFloat(MaterialLibrary.TerrainWaterLevel, Height.WaterLevel);
    }

    /// <summary>The texture of the last battlefield, if it can be painted again; otherwise a new one in its place.</summary>
    private Texture PaintableTexture(Texture? old, string name, bool srgb)
    {
        int size = GroundTextureSize;
        // The width alone would not do: PaintRow writes size * size pixels, so a texture whose
        // pixel array has another length is replaced.
        if (old is { IsGone: false } && old.Width == size && old.Pixels.Length == size * size)
            return old;
        old?.Dispose();
        return new Texture(name, size, size, srgb, mipmaps: true)
        {
            Filter = TextureFilter.Trilinear,
            Wrap = TextureWrap.Clamp,
            Anisotropy = 4,
        };
    }

    private void PaintRow(int row, int size, Color32[] ground, Color32[] control)
    {
        float span = Height.Size, half = span / 2f;
        // Half a pixel is added to hit pixel centres. With a side of 512 m and 1024 pixels, row 0
        // lies at z = -255.75 and the last row at 255.75. Rows run along z, columns along x.
        float z = span * ((row + 0.5f) / size) - half;
        for (int column = 0; column < size; column++)
        {
            float x = (column + 0.5f) / size * span - half;
            GroundNoise noise = GridNoise(x, z, out float cavity);
            Vector4 colour = GroundColour(out Vector4 layers, x, z, Height.Height(x, z), Height.Normal(x, z), cavity, noise, Height.WaterLevel);
            ground[row * size + column] = Pack(colour);
            control[row * size + column] = Pack(layers);
        }
    }

    /// <summary>
    /// Takes single pixels without averaging, from the array that PaintGround has just filled.
    /// </summary>
    private void MakeThumbnail(int size, Color32[] ground)
    {
        _groundThumb ??= new Color32[GroundThumbSize * GroundThumbSize];
        for (int row = 0; row < GroundThumbSize; row++)
            for (int column = 0; column < GroundThumbSize; column++)
                _groundThumb[row * GroundThumbSize + column] = ground[Source(row) * size + Source(column)];

        // The pixel at the middle of a thumbnail cell: with 1024 pixels, cell 0 reads pixel 2 and
        // cell 255 reads pixel 1022.
        int Source(int thumb) => Math.Min(size - 1, (int)((thumb + 0.5f) / GroundThumbSize * size));
    }

    private void BuildGroundGrids()
    {
        int res = Height.Res;
        // The five grids are always allocated together, so the length of one speaks for all. Old
        // contents need no clearing, since the loop below overwrites every entry.
        if (_gridCavity.Length != res * res)
        {
            _gridCavity = new float[res * res];
            _gridLarge = new float[res * res];
            _gridMedium = new float[res * res];
            _gridDry = new float[res * res];
            _gridPatch = new float[res * res];
        }
        Parallel.For(0, res, iz =>
        {
            for (int ix = 0; ix < res; ix++)
            {
                int at = iz * res + ix;
                // The same place as HeightField.SamplePosition gives for this index, so GridNoise
                // can find the values again by position.
                GroundNoise noise = SampleGroundNoise(Height.Cell * ix - Height.HalfSize, Height.Cell * iz - Height.HalfSize);
                _gridCavity[at] = Cavity(ix, iz);
                _gridLarge[at] = noise.Large;
                _gridMedium[at] = noise.Medium;
                _gridDry[at] = noise.Dry;
                _gridPatch[at] = noise.Patch;
            }
        });
    }

    /// <summary>How far the ground lies below its surroundings.</summary>
    private float Cavity(int ix, int iz)
    {
        // Eight samples, 3 and 6 steps away along both axes. GetSample holds indices inside the
        // grid, so near the border the edge sample counts in place of those beyond it. The reach
        // in metres grows with the cell size.
        float around = Height.GetSample(ix + 3, iz) + Height.GetSample(ix - 3, iz)
            + Height.GetSample(ix, iz + 3) + Height.GetSample(ix, iz - 3)
            + Height.GetSample(ix + 6, iz) + Height.GetSample(ix - 6, iz)
            + Height.GetSample(ix, iz + 6) + Height.GetSample(ix, iz - 6);
        // Positive in a hollow, negative on a crest. LandColour makes brightness of it: a hollow
        // of 2 m gives 1 - 0.11 = 0.89, while a crest of 2 m would give 1.11 and is held at 1.07.
        return around / 8f - Height.GetSample(ix, iz);
    }

    private GroundNoise SampleGroundNoise(float x, float z)
    {
        int seed = Profile.Seed;
        // Large and dry patterns stretch with the map: at a WorldScale of 2 they are twice as wide
        // in metres. Medium and patch noise keep their size on every map.
        float k = 1f / MathF.Max(WorldScale, 0.25f);
        // Each pattern adds its own number to the seed, so they do not repeat one another.
        // Changing a number changes the look of every map.
        return new GroundNoise(
            Fbm(x * 0.011f * k, z * 0.011f * k, seed + 1101, 3),
            Fbm(x * 0.042f, z * 0.042f, seed + 1203, 3),
            Fbm(x * 0.018f * k, z * 0.018f * k, seed + 1307, 3),
            Fbm(x * 0.052f, z * 0.052f, seed + 1409, 3));
    }

    private GroundNoise GridNoise(float x, float z, out float cavity)
    {
        int res = Height.Res;
        // Keeps the cell's low corner at res - 2 or less, so that the neighbours at + 1 and at +
        // res exist. With 129 samples the limit is 127.999 and the last cell is 127.
        // HeightField.Height finds its cell the same way.
        float limit = res - 1.001f;
        float fx = Math.Clamp((Height.HalfSize + x) / Height.Cell, 0f, limit);
        float fz = Math.Clamp((Height.HalfSize + z) / Height.Cell, 0f, limit);
        int ix = (int)fx, iz = (int)fz, at = iz * res + ix;
        float tx = fx - ix, tz = fz - iz;
        cavity = Bilinear(_gridCavity, at, res, tx, tz);
        return new GroundNoise(Bilinear(_gridLarge, at, res, tx, tz), Bilinear(_gridMedium, at, res, tx, tz),
            Bilinear(_gridDry, at, res, tx, tz), Bilinear(_gridPatch, at, res, tx, tz));
    }

    /// <summary>
    /// The index is the cell's low corner; tx runs to the next column and tz to the next row. Both
    /// at 0 return that corner's own value.
    /// </summary>
    private static float Bilinear(float[] grid, int at, int res, float tx, float tz) =>
        (1f - tz) * ((1f - tx) * grid[at] + grid[at + 1] * tx) + ((1f - tx) * grid[at + res] + grid[at + res + 1] * tx) * tz;

    /// <summary>The ground's colour at a point of height h; the weights of the terrain's layers go out beside it.</summary>
    private Vector4 GroundColour(out Vector4 layers, float x, float z, float h, Vector3 normal, float cavity, in GroundNoise noise, float water)
    {
        float grain = Noise.Value(x * 0.85f, z * 0.85f, Profile.Seed + 1523);
        // Runs downwards, as a lower normal.Y means a steeper slope: 0 from 0.88 up (about 28
        // degrees), 0.5 at 0.77, 1 from 0.66 down (about 49 degrees).
        float steep = S(0.88f, 0.66f, normal.Y);
        float aboveWater = h - water;
        Vector4 colour;
        // Ground exactly at the water level counts as land, as it does in GroundColourAt.
        if (aboveWater < 0f)
        {
            colour = SeaBed(aboveWater);
            layers = Blend(LayerSand, LayerRock, steep * 0.5f);
        }
        else
            colour = LandColour(out layers, x, z, h, steep, cavity, noise, aboveWater, grain);
        colour *= (grain * 0.03f + 0.985f) * (0.94f + (1.05f - 0.94f) * Math.Clamp(noise.Large, 0f, 1f));
        // The brightness factor above has scaled alpha too, so it is set back to opaque.
        colour.W = 1f;
        return colour;
    }

    private Vector4 LandColour(out Vector4 layers, float x, float z, float h, float steep, float cavity, in GroundNoise noise, float aboveWater, float grain)
    {
        GroundPalette biome = GroundPalette.For(Profile.Biome);
        float fine = Fbm(x * 0.17f, z * 0.17f, Profile.Seed + 1511, 2);
        Vector4 colour = Grassland(biome, out layers, noise, fine, grain);
        colour = HighGround(biome, colour, ref layers, h, noise.Medium, fine);
        if (steep > 0f)
            colour = RockFace(biome, colour, ref layers, steep, x, z, h, fine);
        // Comes after the rock so that sand can cover it; Beach thins the sand on steep ground by
        // itself.
        colour = Beach(colour, ref layers, aboveWater, noise.Medium, steep);
        if (aboveWater == 0f)
            return colour;
        // The yard goes on before the road, so that a road stays visible where it runs into a
        // start area.
        colour = Yard(colour, ref layers, BaseFieldMask(x, z), noise, fine);
        colour = RoadSurface(colour, ref layers, x, z, fine);
        // Hollows are darker, crests a little brighter.
        return colour * (1f - Math.Clamp(cavity * 0.055f, -0.07f, 0.2f));
    }

    private Vector4 Grassland(GroundPalette biome, out Vector4 layers, in GroundNoise noise, float fine, float grain)
    {
        float large = noise.Large, medium = noise.Medium;
        float dry = S(0.50f, 0.72f, noise.Dry);
        // Fine noise shifts the threshold by up to 0.11 either way where it spans 0 to 1, which
        // frays the edges of bare patches.
        float bare = S(0.58f, 0.74f, noise.Patch + (fine - 0.5f) * 0.22f);

        // Sets all four weights; the later steps only blend over them, so this one has to come
        // first.
        layers = Profile.Biome == MapBiome.Arid ? LayerArid : LayerGrass;
        layers = Blend(layers, LayerDirt, dry * 0.5f + S(0.35f, 0.75f, fine) * 0.2f);
        layers = Blend(layers, LayerDirt, bare * 0.9f);

        Vector4 colour = Blend(biome.GrassB, biome.GrassA, S(0.34f, 0.68f, large));
        colour = Blend(colour, biome.GrassC, S(0.48f, 0.78f, medium) * 0.9f);
        colour = Blend(colour, biome.GrassC * 0.88f, S(0.52f, 0.80f, large) * S(0.30f, 0.60f, medium) * 0.55f);
        colour = Blend(colour, biome.Meadow, S(0.58f, 0.84f, fine) * 0.45f * (1f - S(0.50f, 0.80f, medium)));
        colour = Blend(colour, biome.Dry, dry * 0.8f);
        colour = Blend(colour, Blend(biome.Dirt, biome.DirtDark, S(0.45f, 0.75f, fine)), bare * 0.86f);
        // The sign picks the tint and bare earth fades it out. On full grass a grain of 0.9 gives
        // 0.4, a 22 % share of Bloom; a grain of 0.1 gives -0.4, a 20 % share of GrassC.
        float accent = (grain - 0.5f) * (1f - bare);
        return accent > 0f ? Blend(colour, biome.Bloom, accent * 0.55f) : Blend(colour, biome.GrassC, -0.5f * accent);
    }

    private static Vector4 HighGround(GroundPalette biome, Vector4 colour, ref Vector4 layers, float h, float medium, float fine)
    {
        // Goes by height itself, not height above the sea: nothing up to 9 m, half at 14 m, full
        // from 19 m. Even then it only tints, with shares of 0.35 or less.
        float high = S(9f, 19f, h);
        if (high <= 0f)
            return colour;
        float share = S(0.35f, 0.70f, fine);
        layers = Blend(layers, LayerRock, high * 0.35f * share);
        return Blend(colour, Blend(biome.RockLight, biome.Dry, medium), high * 0.32f * share);
    }

    private Vector4 RockFace(GroundPalette biome, Vector4 colour, ref Vector4 layers, float steep, float x, float z, float h, float fine)
    {
        // Height moves quickly through the noise and x + z slowly, so the bands run nearly level
        // across a cliff.
        float strata = Noise.Value(h * 1.6f, (x + z) * 0.035f, Profile.Seed + 1613);
        Vector4 rock = Blend(Blend(biome.RockDark, biome.Rock, strata), biome.RockLight, S(0.70f, 0.95f, fine) * 0.5f);
        // The layer turns to rock sooner than the colour: at a steepness of 0.7 it is all rock,
        // while the colour is 70 % rock.
        layers = Blend(layers, LayerRock, S(0f, 0.7f, steep));
        return Blend(colour, rock, steep);
    }

    private static Vector4 SeaBed(float aboveWater)
    {
        // Each step begins at the depth where the one before is complete, so at most two colours
        // mix. At 1.85 m deep the bed is half Shallow and half Reef.
        Vector4 colour = Blend(GroundPalette.SandWet, GroundPalette.Shallow, S(0f, -0.9f, aboveWater));
        colour = Blend(colour, GroundPalette.Reef, S(-0.9f, -2.8f, aboveWater));
        colour = Blend(colour, GroundPalette.Deep, S(-2.8f, -5.5f, aboveWater));
        return Blend(colour, GroundPalette.Abyss, S(-5.5f, -7.5f, aboveWater));
    }

    private static Vector4 Beach(Vector4 colour, ref Vector4 layers, float aboveWater, float medium, float steep)
    {
        // Noise moves the beach's upper edge: 1.9 m above the sea at a medium of 0.5, where sand
        // is full up to about 1.05 m.
        float band = (medium - 0.5f) * 1.2f + 1.9f;
        float beach = 1f - S(band * 0.55f, band, aboveWater);
        if (beach <= 0f)
            return colour;
        // The steepest ground takes 30 % of the sand at most, so cliffs at the shore still show
        // rock.
        float sand = Math.Clamp((1f - 0.7f * steep) * beach, 0f, 1f);
        layers = Blend(layers, LayerSand, sand);
        return Blend(colour, Blend(GroundPalette.SandWet, GroundPalette.SandDry, S(0.05f, 0.55f, aboveWater)), sand);
    }

    /// <summary>Trodden earth, gravel and concrete of a start area.</summary>
    private static Vector4 Yard(Vector4 colour, ref Vector4 layers, float baseField, in GroundNoise noise, float fine)
    {
        if (baseField <= 0f)
            return colour;
        // The noise makes the yard's edge uneven; at a fine value of 0.5 the yard is half blended
        // in where the mask is 0.365.
        float share = S(0.18f, 0.55f, (fine - 0.5f) * 0.32f + baseField);
        Vector4 yard = Blend(GroundPalette.YardEarth, GroundPalette.YardGravel, S(0.35f, 0.70f, noise.Patch));
        yard = Blend(yard, GroundPalette.YardConcrete, S(0.62f, 0.80f, noise.Medium) * 0.55f);
        yard = Blend(yard, GroundPalette.YardScuff, S(0.68f, 0.90f, fine) * 0.5f);
        layers = Blend(layers, LayerDirt, share);
        return Blend(colour, yard, share);
    }

    /// <summary>A track with two wheel ruts that waver beside its centre line.</summary>
    private Vector4 RoadSurface(Vector4 colour, ref Vector4 layers, float x, float z, float fine)
    {
        float distance = RoadDistance(x, z), width = _roadWidth;
        // Also ends the work on maps without roads, where the distance is the largest float. The 2
        // m of slack leave room for the fine noise below, which can push the road's edge 0.7 m
        // outwards at a value of 0.
        if (distance >= width * 0.62f + 2f)
            return colour;
        float share = 1f - S(width * 0.36f, width * 0.62f, (fine - 0.5f) * 1.4f + distance);
        float waver = (Noise.Value(x * 0.08f, z * 0.08f, Profile.Seed + 1733) - 0.5f) * -0.5f;
        // The distance has no sign, so one bell curve makes both ruts, 1.25 m to each side of the
        // centre line. The rut's share is 0.62 in its middle and about 0.23 at 0.42 m from it.
        float fromRut = (distance - 1.25f + waver) / 0.42f;
        float rut = MathF.Exp(-fromRut * fromRut) * 0.62f;
        Vector4 road = Blend(GroundPalette.RoadBed, GroundPalette.RoadEdge, S(width * 0.10f, width * 0.45f, distance));
        layers = Blend(layers, LayerDirt, share);
        return Blend(colour, Blend(road, GroundPalette.RoadRut, rut), share);
    }

    /// <summary>The ground as the minimap shows it, lightly lit and with its sea.</summary>
    public Color32 GroundColourAt(float x, float z)
    {
        // A plain green until there is a painted battlefield to read from.
        if (_groundThumb == null || Height == null)
            return new Color32(90, 110, 70);
        Color colour = _groundThumb[Cell(z) * GroundThumbSize + Cell(x)];
        return Height.Height(x, z) >= Height.WaterLevel
            ? colour.Scaled(Math.Clamp(MapLight(Height.Normal(x, z)) * 0.3f + 0.78f, 0.6f, 1.12f))
            : Tinted(colour, new Color(0.1f, 0.3f, 0.44f), 0.5f);

        // Places outside the square take the colour of its border. In a square of 512 m the centre
        // falls in cell 128.
        int Cell(float along) => Math.Clamp((int)((Height.Size * 0.5f + along) / Height.Size * GroundThumbSize), 0, GroundThumbSize - 1);
    }

    private static float MapLight(Vector3 normal) => normal.Y * TowardsLight.Y + normal.X * TowardsLight.X + normal.Z * TowardsLight.Z;

    private static Color Tinted(Color colour, Color tint, float share) => new(
        colour.R + (tint.R - colour.R) * share, colour.G + (tint.G - colour.G) * share, colour.B + (tint.B - colour.B) * share);

    /// <summary>
    /// The limits may run downwards, since the difference in InverseLerp then changes sign above
    /// and below the line; equal limits give 0.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float S(float from, float to, float value) => Smooth(InverseLerp(from, to, value));

    /// <summary>
    /// The held share keeps the result between its ends, so layer weights that add up to 1 still do
    /// so after any number of blends.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector4 Blend(Vector4 from, Vector4 to, float share) => from + (to - from) * Math.Clamp(share, 0f, 1f);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Color32 Pack(Vector4 colour)
    {
        // Held to 0 to 1 first, because brightening can pass 1 and a byte cannot hold more than
        // 255. A value of 0.5 becomes 127.5 and is stored as 128.
        colour = Vector4.Clamp(colour, Vector4.Zero, Vector4.One) * 255f;
        return new Color32((byte)MathF.Round(colour.X), (byte)MathF.Round(colour.Y), (byte)MathF.Round(colour.Z), (byte)MathF.Round(colour.W));
    }
}

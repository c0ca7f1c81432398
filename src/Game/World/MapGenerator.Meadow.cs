/*
 * Scatters grass tufts and a few flowers over the map and bakes them into one mesh for each square
 * of ground. BuildMeadow lets PlantMeadow choose the places in one pass over a single random
 * stream, then builds the meshes in parallel and at last makes the renderers one after another. A
 * tuft carries a copy of the stream, while PlantMeadow skips as many draws as the mesh stage will
 * take from that copy, so a change to the draws in one stage must be followed in the other.
 * Heights, roads and bases must be settled first, since places are tested against them.
 */
namespace Drovnik;

/// <summary>Grass tufts and flowers on open ground: decoration, of which a weaker machine may show less.</summary>
public sealed partial class MapGenerator
{
    /// <summary>The tufts of each square of this side, in metres, are one mesh.</summary>
    private const float MeadowChunk = 48f;

    /// <summary>The palette's greens are those of trees, too fresh for blades on trodden ground.</summary>
    private static readonly Color TuftTint = new(0.74f, 0.76f, 0.66f);

    /// <summary>
    /// Renderers of the present battlefield, refilled by BuildMeadow. Some may be gone by the time
    /// MeadowVisible is set, hence the Exists test there.
    /// </summary>
    private readonly List<MeshRenderer> _meadow = new(64);
    private bool _meadowVisible = true;

    public int MeadowTufts { get; private set; }

    /// <summary>Holds for later battlefields too.</summary>
    public bool MeadowVisible
    {
        get => _meadowVisible;
        set
        {
            _meadowVisible = value;
            foreach (MeshRenderer chunk in _meadow)
                if (chunk.Exists())
                    chunk.Enabled = value;
        }
    }

    /// <summary>A place for a tuft, with the stream from which its blades are drawn.</summary>
    private readonly record struct Tuft(Vector3 At, Vector3 Normal, int Colour, bool HasFlowers, Noise.Rng Blades);

    private void BuildMeadow(GameConfig cfg, MapAssets assets)
    {
        _meadow.Clear();
        MeadowTufts = 0;
        float density = Device.IsPhone ? cfg.GrassDensityMobile : cfg.GrassDensity;
        // Leaves the list empty and the count at zero, and keeps PlantMeadow from dividing by
        // zero.
        if (density <= 0f)
            return;

        Dictionary<int, List<Tuft>> chunks = new(128);
        PlantMeadow(density, chunks);
        int[] keys = chunks.Keys.ToArray();
        Mesh[] meshes = new Mesh[keys.Length];
        // Each pass writes its own slot of meshes and only reads the dictionary, so the order in
        // which the passes end doesn't matter.
        Parallel.For(0, keys.Length, i => meshes[i] = BuildChunk("Dvk_Meadow" + keys[i], chunks[keys[i]]));

        SceneObject group = new("Meadow", _content);
        for (int i = 0; i < keys.Length; i++)
        {
            MeshRenderer chunk = assets.Show("Meadow" + keys[i], group, meshes[i], _mats.World, castsShadows: false, receivesShadows: true);
            // MeadowVisible may have been set before these renderers existed.
            chunk.Enabled = _meadowVisible;
            chunk.ColorOverride = TuftTint;
            _meadow.Add(chunk);
        }
    }

    private void PlantMeadow(float density, Dictionary<int, List<Tuft>> chunks)
    {
        bool arid = Profile.Biome == MapBiome.Arid;
        Noise.Rng rng = new(unchecked(Profile.Seed * 4217 + 91));
        // Density counts grid points per 100 square metres: 25 gives a spacing of sqrt(100 / 25) =
        // 2 metres. The tests below thin that out.
        float half = Height.HalfSize, spacing = MathF.Sqrt(100f / density);
        for (float z = spacing - half; z < half - spacing; z += spacing)
            for (float x = spacing - half; x < half - spacing; x += spacing)
            {
                // Both offsets are drawn ahead of the tests. Half a spacing of jitter can't leave
                // the map, as the grid keeps a full spacing from the edge.
                float px = x + rng.Range(-spacing / 2f, spacing / 2f);
                float pz = z + rng.Range(-spacing / 2f, spacing / 2f);
                float ground = Height.Height(px, pz);
                if (ground < Height.WaterLevel + 1.2f)
                    continue;
                Vector3 normal = Height.Normal(px, pz);
                // Ground steeper than about 26 degrees stays bare.
                if (normal.Y < 0.9f)
                    continue;
                GroundNoise noise = GridNoise(px, pz, out _);
                if (noise.Patch > 0.66f || BaseFieldMask(px, pz) > 0.12f || RoadDistance(px, pz) < _roadWidth * 0.9f)
                    continue;

                // 1 up to a Dry of 0.45, 0 from 0.85 on. At 0.65 it is 0.5, so a tuft stays with a
                // chance of 0.5 * 0.65 + 0.35 = 0.675.
                float fresh = 1f - Math.Clamp((noise.Dry - 0.45f) * 2.5f, 0f, 1f);
                if (rng.Value01() > fresh * 0.65f + 0.35f)
                    continue;
                int colour = TuftColour(arid, noise, ref rng);
                // Copied before the blade count is drawn, because AddTuft draws that count again
                // from here and must get the same one.
                Noise.Rng blades = rng;
                // BladesOf takes one draw; after it come one for the size and four for each blade,
                // so 8 blades skip 33. This relies on each draw taking one NextUInt.
                Skip(BladesOf(ref rng) * 4 + 1, ref rng);
                // The chance is drawn only on fresh ground that isn't arid. BuildChunk skips that
                // one draw before it places the flowers.
                bool hasFlowers = fresh > 0.7f && !arid && rng.Value01() < 0.035f;
                if (hasFlowers)
                    Skip(13, ref rng);
                ChunkAt(px, pz, chunks).Add(new Tuft(new Vector3(px, ground, pz), normal, colour, hasFlowers, blades));
                MeadowTufts++;
            }
    }

    private List<Tuft> ChunkAt(float x, float z, Dictionary<int, List<Tuft>> chunks)
    {
        int side = (int)MathF.Ceiling(Height.Size / MeadowChunk);
        // Squares are numbered row by row. With a Size of 200 and a HalfSize of 100, side is 5,
        // and the point (0, 0) falls in column 2 of row 2: key 2 + 2 * 5 = 12.
        int key = Along(x) + Along(z) * side;
        if (!chunks.TryGetValue(key, out List<Tuft>? tufts))
            chunks.Add(key, tufts = new List<Tuft>(256));
        return tufts;

        int Along(float at) => Math.Clamp((int)((Height.HalfSize + at) / MeadowChunk), 0, side - 1);
    }

    /// <summary>Moves the stream on past what a tuft or its flowers will draw from their copy of it.</summary>
    private static void Skip(int draws, ref Noise.Rng rng)
    {
        for (int i = 0; i < draws; i++)
            rng.NextUInt();
    }

    private Mesh BuildChunk(string name, List<Tuft> tufts)
    {
        MeshBuilder grass = new();
        foreach (Tuft tuft in tufts)
        {
            Noise.Rng rng = tuft.Blades;
            // Sunk a little, since the feet stand out from the centre and would hover on the
            // downhill side.
            AddTuft(grass, tuft.At - new Vector3(0f, 0.04f, 0f), tuft.Normal, tuft.Colour, ref rng);
            if (!tuft.HasFlowers)
                continue;
            Skip(1, ref rng);
            AddFlowers(grass, tuft.At, ref rng);
        }
        return grass.ToMesh(name, true);
    }

    private static int TuftColour(bool arid, in GroundNoise noise, ref Noise.Rng rng)
    {
        // One draw whatever the branch. A pick of 0.5 gives GrassDry where Dry is 0.6, but
        // GrassMid on fresher ground.
        float pick = rng.Value01();
        if (arid)
            return pick < 0.5f ? Pal.GrassDry : pick < 0.85f ? Pal.ScrubDry : Pal.GrassTuft;
        if (noise.Dry > 0.58f)
            return pick < 0.6f ? Pal.GrassDry : Pal.GrassTuft;
        return pick < 0.3f ? Pal.GrassTuft : pick < 0.6f ? Pal.GrassMid : pick < 0.85f ? Pal.GrassDark : Pal.GrassLight;
    }

    private static int BladesOf(ref Noise.Rng rng) => rng.Value01() < 0.5f ? 8 : 6;

    /// <summary>A few blades around a point, each a triangle with two sides.</summary>
    private void AddTuft(MeshBuilder grass, Vector3 at, Vector3 normal, int colour, ref Noise.Rng rng)
    {
        int blades = BladesOf(ref rng);
        float size = rng.Range(0.75f, 1.3f) * (Profile.Biome == MapBiome.Arid ? 0.8f : 1f);
        for (int i = 0; i < blades; i++)
        {
            float angle = rng.Range(0f, MathF.Tau);
            float lean = rng.Range(0.03f, 0.28f) * size;
            float rise = rng.Range(0.32f, 0.72f) * size;
            float sway = rng.Range(0.12f, 0.30f) * size;
            (float sin, float cos) = MathF.SinCos(angle);
            Vector3 outwards = new(cos, 0f, sin), across = new Vector3(-sin, 0f, cos) * (0.07f * size);
            Vector3 foot = at + outwards * lean, tip = foot + normal * rise + outwards * sway;
            grass.Tri(foot - across, foot + across, tip, colour);
            grass.Tri(foot + across, foot - across, tip, colour);
        }
    }

    private static void AddFlowers(MeshBuilder grass, Vector3 at, ref Noise.Rng rng)
    {
        // One draw here and four for each of the three flowers make the 13 that PlantMeadow skips.
        int colour = rng.Value01() < 0.5f ? Pal.Chalk : Pal.Brass;
        for (int i = 0; i < 3; i++)
        {
            float dx = rng.Range(-0.5f, 0.5f), dy = rng.Range(0.3f, 0.5f), dz = rng.Range(-0.5f, 0.5f);
            // A quarter turn is enough, as the box is square seen from above.
            Vector3 turn = new(0f, rng.Range(0f, 90f), 0f);
            grass.Box(MeshBuilder.TRS(at + new Vector3(dx, dy, dz), turn, new Vector3(0.12f, 0.08f, 0.12f)), colour);
        }
    }
}

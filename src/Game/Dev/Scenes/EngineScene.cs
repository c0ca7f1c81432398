/*
 * Stages a fixed seaside view with code-made land, water, models, lights and a text plate. Build
 * sets up the camera, sun and fog, then calls one builder for each part. Height is the shared
 * ground formula: the land mesh, its paint, the scattered plants and everything that stands on the
 * ground read it, so a change there moves them all together. Update turns the crystal, slides the
 * water's textures and refreshes the figures on the plate, using objects that the builders stored
 * in fields.
 */
namespace Drovnik;

/// <summary>
/// All that the renderer can do in one picture: an outpost at a cove, with sun and soft shadows, a beacon that glows and lights
/// its surroundings, metal and lacquer, a lamp in the shade, clear water, haze, and a plate of the interface over it.
/// </summary>
public sealed class EngineScene : StagedScene
{
    private const float Sea = -0.55f;
    private static readonly Vector3 BeaconPlace = new(3.2f, 0f, -2.5f);

    private readonly GameConfig _config = new();
    private readonly ModelLibrary _models = new();
    private MaterialLibrary _materials = null!;
    private Material _water = null!;
    private SceneObject _crystal = null!;
    private UiText _counts = null!;
    private float _nextCounts;

    protected override void Build()
    {
        // Comes first, because the sky, water, scenery and outpost builders all read _materials.
        _materials = MaterialLibrary.Of(_config);
        (Center, Distance, Yaw, Pitch) = (new Vector3(0.4f, 1.7f, 0f), 25f, 22f, 11f);
        Camera.FieldOfView = 42f;
        Quality.ShadowDistance = 110f;
        Sun.Owner.Euler = new Vector3(34f, -62f, 0f);
        Sun.Cookie = SurfaceTextures.Cloud;
        Sun.CookieOffset = new Vector2(40f, 15f);
        (RenderSettings.FogStart, RenderSettings.FogEnd) = (45f, 620f);

        BuildSky();
        BuildLand();
        BuildWater();
        BuildOutpost();
        BuildBeacon();
        BuildSamples();
        BuildPlate();
    }

    // ---- land, sky and sea

    private void BuildSky()
    {
        SceneObject dome = MeshRenderer.Create("Sky", Owner, _models.SkyDome, _materials.Sky).Owner;
        dome.LocalScale = new Vector3(_config.SkyDomeRadius);
        dome.Get<MeshRenderer>()!.CastsShadows = false;
        dome.Add<SkyDomeFollow>().SetTarget(Camera.Owner);
    }

    /// <summary>A headland that falls to the sea in front and on the left, with hills behind.</summary>
    private static float Height(float x, float z)
    {
        // Share of land from front to back. At x = 0 it is 0 up to z = -14.5 and 1 from z = -7.5;
        // the x term slants the shore and the sine makes it wavy.
        float shore = Numbers.SmoothStep(0f, 1f, (z + 0.35f * x + 14.5f + 2.5f * MathF.Sin(x * 0.21f)) / 7f);
        // Share of land by distance from (12, 30): 1 within 46 m, 0 from 72 m on, which closes the
        // coast behind the hills.
        float island = Numbers.SmoothStep(1f, 0f, (new Vector2(x - 12f, z - 30f).Length() - 46f) / 26f);
        float rise = Numbers.SmoothStep(0f, 1f, (z - 12f) / 60f) * 12f * Noise.Fbm(x * 0.035f, z * 0.035f, 5, 4, 2f, 0.5f);
        // Bumps fade to nothing at the origin and reach full strength 14 m away, so the ground in
        // the middle of the picture stays level.
        float bumps = 0.35f * (Noise.Fbm(x * 0.16f, z * 0.16f, 3, 3, 2f, 0.5f) - 0.5f) * Numbers.Clamp01(new Vector2(x, z).Length() / 14f);
        // Both shares at 1 give a base height of 0, and either at 0 gives a sea floor of -3. Hills
        // and bumps are scaled by the same product, so they vanish under water.
        return -3f + 3f * shore * island + (rise + bumps) * shore * island;
    }

    private void BuildLand()
    {
        const int cells = 150;
        const float size = 190f;
        Vector3[] positions = new Vector3[(cells + 1) * (cells + 1)];
        Vector2[] uv = new Vector2[positions.Length];
        List<int> indices = [];
        for (int i = 0; i < positions.Length; i++)
        {
            // The integer division gives the row and the remainder the column; dividing by cells
            // then maps the grid to 0..1. Vertex 152 is column 1, row 1, so both parts are 1/150.
            Vector2 part = new Vector2(i % (cells + 1), i / (cells + 1)) / cells;
            (float x, float z) = ((part.X - 0.5f) * size + 10f, (part.Y - 0.5f) * size + 35f);
            positions[i] = new Vector3(x, Height(x, z), z);
            uv[i] = part;
            // Vertices in the last column or row only close the cells before them. A cell started
            // there would join onto the next row or point past the array.
            if (part.X == 1f || part.Y == 1f)
                continue;
            // Two triangles for each cell, split along the diagonal from i to i + cells + 2, both
            // wound the same way so that they face the same side.
            indices.AddRange([i, i + cells + 1, i + cells + 2, i, i + cells + 2, i + 1]);
        }
        Mesh land = new("Land");
        land.Set(positions, null, uv, [.. indices]);
        // Needs the positions and indices set just before, since no normals were passed in.
        land.RecalculateNormals();
        Material ground = Surface("Ground", Color.White, 0f, 0.12f);
        // PaintLand gets the mesh's own size and repeats its offsets of 10 and 35, so each texel
        // is coloured for the ground it covers. Change one side and the sand leaves the shore.
        ground.SetTexture("_BaseMap", PaintLand(512, size));
        MeshRenderer.Create("Land", Owner, land, ground);

        Scatter(_models.Trees, 70, 1.5f, 20f, 78f, seed: 4);
        Scatter(_models.Bushes, 60, 0.9f, 9f, 50f, seed: 9);
        Scatter(_models.Rocks, 40, 1f, 9f, 60f, seed: 17);
    }

    private static Texture PaintLand(int size, float metres)
    {
        Texture paint = new("Land paint", size, size, mipmaps: true) { Filter = TextureFilter.Trilinear, Anisotropy = 4, Wrap = TextureWrap.Clamp };
        Color sand = Color.Hex(0xd9c391), grass = Color.Hex(0x7e9550), meadow = Color.Hex(0xa3a75c), rock = Color.Hex(0x8d8877), deep = Color.Hex(0x0e4a5c);
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
            {
                (float wx, float wz) = (((x + 0.5f) / size - 0.5f) * metres + 10f, ((y + 0.5f) / size - 0.5f) * metres + 35f);
                float height = Height(wx, wz), patches = Noise.Fbm(wx * 0.12f, wz * 0.12f, 21, 4, 2f, 0.55f);
                // The climb over half a metre along x plus that along z. Rock starts to show at
                // 0.35 and covers the grass at 0.6.
                float slope = MathF.Abs(Height(wx + 0.5f, wz) - height) + MathF.Abs(Height(wx, wz + 0.5f) - height);
                Color c = Color.Lerp(grass, meadow, (patches - 0.35f) * 2.5f);
                c = Color.Lerp(c, rock, (slope - 0.35f) * 4f);
                // With patches at 0.5, sand gives way between heights -0.32 and -0.12; other patch
                // values shift that band, so the beach has a ragged edge.
                c = Color.Lerp(sand, c, (height + 0.32f + (patches - 0.5f) * 0.5f) * 5f);
                // Laid last, over all other colours: full at -1.7 and gone at about -0.59, just
                // below the water line of -0.55.
                c = Color.Lerp(deep, c, (height + 1.7f) * 0.9f);
                paint[x, y] = c.Scaled(0.94f + 0.12f * Noise.Hash01(x, y));
            }
        paint.Apply();
        return paint;
    }

    /// <summary>
    /// Draws places from a seeded generator, so the same calls in the same order give the same
    /// scenery on each run. An extra draw inside the loop changes all that follows. The cap of 20
    /// tries for each thing ends the loop when little ground qualifies, in which case fewer than
    /// count are placed.
    /// </summary>
    private void Scatter(Mesh[] meshes, int count, float scale, float nearest, float farthest, int seed)
    {
        Random random = new(seed);
        for (int placed = 0, tries = 0; placed < count && tries < count * 20; tries++)
        {
            // x covers farthest to both sides, but z only -0.15 to 0.85 of it, so most lands
            // behind the origin. For the trees z runs from -11.7 to 66.3.
            float x = (random.NextSingle() - 0.5f) * 2f * farthest, z = (random.NextSingle() - 0.15f) * farthest;
            float height = Height(x, z);
            // Keeps a strip free in front of the camera: for the trees, x from -18 to 22 wherever
            // z is below 24.
            bool inView = MathF.Abs(x - 2f) < nearest && z < nearest + 4f;
            if (height < Sea + 0.5f || inView)
                continue;
            // Sunk by 5 cm, so that a base on sloping ground shows less of a gap.
            SceneObject thing = MeshRenderer.Create("Thing", Owner, meshes[random.Next(meshes.Length)], _materials.World, new Vector3(x, height - 0.05f, z)).Owner;
            thing.LocalRotation = Numbers.Yaw(random.NextSingle() * 360f);
            thing.LocalScale = new Vector3(scale * (0.75f + 0.6f * random.NextSingle()));
            placed++;
        }
    }

    private void BuildWater()
    {
        // Kept in a field because Update goes on shifting its two textures.
        _water = new Material("Cove", _materials.Water);
        _water.SetColor("_BaseColor", new Color(0f, 0.42f, 0.52f, 0.66f));
        _water.SetFloat("_EnvironmentReflections", 1f);
        _water.SetFloat("_Smoothness", 0.93f);
        _water.SetFloat("_BumpScale", 0.14f);
        // The plane is 1200 m wide, so one repeat covers about 11 m here and about 4.6 m in the
        // detail map below.
        _water.SetTextureScale("_BaseMap", new Vector2(110f));
        _water.SetTextureScale("_DetailAlbedoMap", new Vector2(260f));
        Mesh plane = new("Sea");
        const float half = 600f;
        plane.Set([new(-half, 0, -half), new(-half, 0, half), new(half, 0, half), new(half, 0, -half)], null,
            [new(0, 0), new(0, 1), new(1, 1), new(1, 0)], [0, 1, 2, 0, 2, 3]);
        MeshRenderer.Create("Sea", Owner, plane, _water, new Vector3(0, Sea, 0));
        Material bed = Surface("Sea bed", Color.Hex(0x0e4a5c), 0f, 0f);
        // The same plane again, 5 cm under the land's lowest height of -3, so the two surfaces
        // don't flicker through each other. It carries the sea floor on beyond the edge of the
        // land mesh.
        MeshRenderer.Create("Sea bed", Owner, plane, bed, new Vector3(0, -3.05f, 0)).CastsShadows = false;
    }

    // ---- things on the land

    private void BuildOutpost()
    {
        Building(BuildingKind.RadarStation, new Vector3(-8.5f, 0f, 9.5f), 160f);
        Building(BuildingKind.WarFactory, new Vector3(9.5f, 0f, 14f), 205f);
        Vehicle(UnitKind.Bulwark, new Vector3(-5.5f, 0f, -1.8f), 215f);
        Vehicle(UnitKind.Ranger, new Vector3(-9.3f, 0f, 1.6f), 200f);
    }

    private void Building(BuildingKind kind, Vector3 at, float yaw)
    {
        Mesh mesh = _models.Structure(Team.Player, kind);
        // The Y passed in is replaced by the ground height, so callers only choose x and z.
        SceneObject building = MeshRenderer.Create(kind.ToString(), Owner, mesh, _materials.For(mesh, Team.Player), at with { Y = Height(at.X, at.Z) }).Owner;
        building.LocalRotation = Numbers.Yaw(yaw);
    }

    private void Vehicle(UnitKind kind, Vector3 at, float yaw)
    {
        Mesh body = _models.Body(Team.Player, kind), turret = _models.Turret(Team.Player, kind);
        SceneObject unit = MeshRenderer.Create(kind.ToString(), Owner, body, _materials.For(body, Team.Player), at with { Y = Height(at.X, at.Z) }).Owner;
        unit.LocalRotation = Numbers.Yaw(yaw);
        UnitProfile profile = UnitProfile.Template(kind);
        Vector3 mount = new(0, profile.TurretHeight - _models.TurretDrop(kind), profile.TurretOffsetZ);
        // The turret is a child of the hull, so its mount and yaw are relative to it: a Bulwark at
        // 215 degrees aims its turret at 191.
        MeshRenderer.Create("Turret", unit, turret, _materials.For(turret, Team.Player), mount).Owner.LocalRotation = Numbers.Yaw(-24f);
    }

    /// <summary>A crystal brighter than the screen can show, over a ring of stones that it lights; a lamp with a shadow of its own.</summary>
    private void BuildBeacon()
    {
        SceneObject place = new("Beacon", Owner, BeaconPlace with { Y = Height(BeaconPlace.X, BeaconPlace.Z) });
        Material stone = Surface("Stone", Color.Hex(0xb9b2a2), 0f, 0.25f);
        MeshBuilder builder = new();
        builder.Cylinder((4.6, 0.3, 4.6), (0, 0.15, 0), 28, 1, 1);
        builder.Cylinder((3.4, 0.3, 3.4), (0, 0.42, 0), 28, 1, 1);
        for (int i = 0; i < 7; i++)
        {
            (float sin, float cos) = MathF.SinCos(i / 7f * MathF.Tau);
            // Stones 1 and 4 are short and the other five tall, like a ring partly broken down.
            double height = i % 3 == 1 ? 1.1 : 2.3;
            // Raising the centre by half the height puts each foot at 0.3, the top of the lower
            // disc. The yaw uses the same angle as the place, so each stone faces the middle.
            builder.Taper((0.42, height, 0.42), (sin * 1.9, 0.3 + height / 2, cos * 1.9), (0.75, 0.75), 1, 1, (0, i / 7.0 * 360, 0));
        }
        MeshRenderer.Create("Stones", place, builder.ToMesh("Stones"), stone);

        MeshBuilder cut = new();
        // Two open six-sided cones meet at y = 0, the second turned upside down. Caps there would
        // be hidden inside the crystal.
        cut.Cone(0.8, 1.1, (0, 0.55, 0), 6, 1, capped: false);
        cut.Cone(0.8, 0.7, (0, -0.35, 0), 6, 1, (180, 0, 0), capped: false);
        Material glow = Surface("Crystal", Color.Hex(0x30c8e8), 0f, 0.9f);
        // Green and blue above 1 make the glow brighter than plain white.
        glow.SetVector("_EmissionColor", new Vector4(0.25f, 1.7f, 2.4f, 1f));
        MeshRenderer crystal = MeshRenderer.Create("Crystal", place, cut.ToMesh("Crystal"), glow, new Vector3(0, 1.9f, 0));
        crystal.CastsShadows = false;
        _crystal = crystal.Owner;
        PointLight light = new SceneObject("Light", place, new Vector3(0, 1.8f, 0)).Add<PointLight>();
        (light.Color, light.Intensity, light.Range) = (new Color(0.35f, 0.9f, 1f), 5f, 9f);

        SpotLight spot = new SceneObject("Spot", Owner, new Vector3(9.2f, 4.4f, 4f)).Add<SpotLight>();
        // A look direction is the target minus the lamp's own position, here down and towards the
        // front of the factory.
        spot.Owner.LocalRotation = Numbers.LookRotation(new Vector3(9.6f, 1f, 11f) - spot.Owner.Position);
        (spot.Color, spot.Intensity, spot.Range, spot.Angle, spot.InnerAngle) = (new Color(1f, 0.72f, 0.38f), 60f, 16f, 58f, 30f);
        spot.Shadows = ShadowMode.Soft;
    }

    /// <summary>Five balls: gold, copper, steel, lacquer, clay.</summary>
    private void BuildSamples()
    {
        Mesh ball = Ball(32, 20);
        (Color Color, float Metallic, float Smoothness)[] samples =
        [
            (Color.Hex(0xffd27a), 1f, 0.86f), (Color.Hex(0xf0a07c), 1f, 0.68f), (Color.Hex(0xc9ced4), 1f, 0.93f),
            (Color.Hex(0xc22a20), 0f, 0.92f), (Color.Hex(0xc8a184), 0f, 0.15f),
        ];
        for (int i = 0; i < samples.Length; i++)
        {
            Vector3 at = new(-2.6f + i * 1.25f, 0f, -6.1f - i * 0.16f);
            Material material = Surface("Sample", samples[i].Color, samples[i].Metallic, samples[i].Smoothness);
            // The radius is 0.5, so 0.48 lets each ball sink 2 cm into the ground instead of
            // hovering on a bump.
            MeshRenderer.Create("Ball", Owner, ball, material, at with { Y = Height(at.X, at.Z) + 0.48f });
        }
    }

    /// <summary>
    /// Builds a ball of diameter 1 from rings between the poles. The first and last point of a ring
    /// share a place but not an index, which closes the seam: 32 segments and 20 rings give 33 * 21
    /// = 693 points.
    /// </summary>
    private static Mesh Ball(int segments, int rings)
    {
        List<Vector3> points = [];
        List<int> indices = [];
        for (int ring = 0; ring <= rings; ring++)
            for (int i = 0; i <= segments; i++)
            {
                (float sin, float cos) = MathF.SinCos(ring / (float)rings * MathF.PI);
                (float x, float z) = MathF.SinCos(i / (float)segments * MathF.Tau);
                points.Add(new Vector3(x * sin, cos, z * sin));
                if (ring == rings || i == segments)
                    continue;
                // For 32 segments, ring 1 and i = 2 give a = 35, and the point right below it is
                // 68.
                int a = ring * (segments + 1) + i, below = a + segments + 1;
                indices.AddRange([a, below, below + 1, a, below + 1, a + 1]);
            }
        Mesh ball = new("Ball");
        // Points on a unit ball are their own normals, so the unscaled list serves as normals and
        // the halved one as positions.
        ball.Set([.. points.Select(p => p * 0.5f)], [.. points], null, [.. indices]);
        return ball;
    }

    private static Material Surface(string name, Color colour, float metallic, float smoothness)
    {
        Material material = new(name, Shader.Lit);
        material.SetColor("_BaseColor", colour);
        material.SetFloat("_Metallic", metallic);
        material.SetFloat("_Smoothness", smoothness);
        return material;
    }

    // ---- the interface

    private void BuildPlate()
    {
        UiCanvas canvas = UiCanvas.Create("Canvas", Owner);
        // The plate is laid out for a screen 900 high; at 1080 everything on it is drawn 1.2 times
        // as large.
        canvas.ScaleFactor = Device.ScreenSize.Y / 900f;
        UiImage plate = UiRect.Create("Plate", canvas.Rect).Owner.Add<UiImage>();
        plate.Color = Color.Hex(0x10161c, 0.72f);
        Place(plate.Rect, 28, 28, 520, 84);
        UiImage edge = UiRect.Create("Edge", plate.Rect).Owner.Add<UiImage>();
        edge.Color = Color.Hex(0x5fd4ea);
        Place(edge.Rect, 0, 0, 4, 84);
        Write(plate.Rect, "THE COVE", 26, Color.Hex(0xf4f1e6), 42);
        _counts = Write(plate.Rect, "", 17, Color.Hex(0xa9bac4), 12);
    }

    private static UiText Write(UiRect parent, string content, int size, Color colour, float y)
    {
        UiText text = UiRect.Create("Text", parent).Owner.Add<UiText>();
        (text.Text, text.Size, text.Color, text.Align, text.Wrap) = (content, size, colour, TextAlign.MiddleLeft, false);
        text.Font = Font.System("Play", "Bahnschrift", "DIN Alternate", "DejaVu Sans");
        Place(text.Rect, 22, y, 480, 32);
        return text;
    }

    private static void Place(UiRect rect, float x, float y, float width, float height)
    {
        // With both anchors and the pivot at zero, positions count from the parent's lower left
        // corner and SizeDelta is the plain size. Larger y is therefore higher: the title at 42
        // sits above the counts at 12.
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.Zero;
        (rect.Position, rect.SizeDelta) = (new Vector2(x, y), new Vector2(width, height));
    }

    protected override void Update()
    {
        _crystal.LocalRotation = Numbers.Yaw(Time.Now * 30f);
        // The two maps slide in different directions and at different speeds, so the ripples cross
        // instead of moving as one sheet.
        _water.SetTextureOffset("_BaseMap", new Vector2(Time.Now * 0.035f, Time.Now * 0.02f));
        _water.SetTextureOffset("_DetailAlbedoMap", new Vector2(-Time.Now * 0.05f, Time.Now * 0.03f));
        FrameStatistics last = FrameStatistics.Last;
        if (Time.UnscaledNow < _nextCounts || last.DrawCalls == 0) // as while the scene runs ahead undrawn to its picture
            return;
        // Set only once there are figures to show, so an undrawn frame is tried again at once;
        // after that the text changes at most twice a second, whatever the time scale.
        _nextCounts = (float)Time.UnscaledNow + 0.5f;
        _counts.Text = $"{last.VisibleRenderers} things   {last.DrawCalls} draw calls   {last.Triangles / 1000} thousand triangles";
    }
}

namespace Drovnik;

/// <summary>The sea and the sky, made once, and the little pictures of maps that were never built.</summary>
public sealed partial class MapGenerator
{
    private void BuildSea(GameConfig cfg)
    {
        MeshRenderer.Create("SeaFloor", _root, SeaFloor(), _mats.Terrain, new Vector3(0f, cfg.WaterLevel - 5.2f, 0f), shadows: false);

        MeshRenderer sea = MeshRenderer.Create("Sea", _root, _models.WaterPlane, _mats.Water, new Vector3(0f, cfg.WaterLevel, 0f));
        sea.CastsShadows = false;
        float width = 2f * _models.WaterPlane.Bounds.Extents.X;
        _mats.Water.SetTextureScale(MaterialLibrary.BaseMap, new Vector2(width / 16f));
        _mats.Water.SetTextureScale(MaterialLibrary.DetailAlbedoMap, new Vector2(width / 6.5f));
        sea.Owner.Add<SeaMotion>().Initialize(_mats.Water, _mats.Foam);
    }

    /// <summary>As wide as the catalogue's, but painted like the corner of the ground, so that no edge shows where the ground ends.</summary>
    private Mesh SeaFloor()
    {
        float half = _models.SeaFloorPlane.Bounds.Extents.X;
        Mesh floor = new("Dvk_SeaFloor");
        floor.Set([new(-half, 0f, -half), new(-half, 0f, half), new(half, 0f, half), new(half, 0f, -half)], null, null, [0, 1, 2, 0, 2, 3]);
        return floor;
    }

    private void BuildSky(GameConfig cfg)
    {
        MeshRenderer sky = MeshRenderer.Create("SkyDome", _root, _models.SkyDome, _mats.Sky, shadows: false);
        sky.Owner.LocalScale = new Vector3(cfg.SkyDomeRadius);
        sky.Owner.Add<SkyDomeFollow>();
    }

    /// <inheritdoc cref="RenderPreview(GameConfig, MapProfile, int, out Vector2, out Vector2, Vector2[])"/>
    public static Color32[] RenderPreview(GameConfig cfg, MapProfile profile, int resolution, out Vector2 playerAt, out Vector2 enemyAt) =>
        RenderPreview(cfg, profile, resolution, out playerAt, out enemyAt, null);

    /// <summary>
    /// A map seen from above, of the record's size and number of start areas, without building it. Rows run from
    /// -z to +z, columns from -x to +x.
    /// </summary>
    /// <param name="playerAt">The first start area as fractions of the picture, from its first pixel.</param>
    /// <param name="enemyAt">The second one.</param>
    /// <param name="startsAt">Filled with all of them; (-1, -1) beyond the last.</param>
    public static Color32[] RenderPreview(GameConfig cfg, MapProfile profile, int resolution, out Vector2 playerAt, out Vector2 enemyAt, Vector2[]? startsAt)
    {
        // The layout notes the playable size in the height field; the heights themselves stay empty.
        MapGenerator map = new() { Profile = profile, Height = new HeightField(2, cfg.MapSize, cfg.WaterLevel) };
        map.Layout(cfg);
        Color32[] pixels = new Color32[resolution * resolution];
        Parallel.For(0, resolution, row =>
        {
            for (int column = 0; column < resolution; column++)
                pixels[row * resolution + column] = map.PreviewPixel(cfg, (column + 0.5f) / resolution, (row + 0.5f) / resolution);
        });

        playerAt = map.StartAt(0, cfg.MapSize);
        enemyAt = map.StartAt(1, cfg.MapSize);
        for (int i = 0; i < (startsAt?.Length ?? 0); i++)
            startsAt![i] = i < map.StartCount ? map.StartAt(i, cfg.MapSize) : new Vector2(-1f, -1f);
        return pixels;
    }

    private Vector2 StartAt(int start, float size) => Normalised(_startsFlat[start].X, _startsFlat[start].Y, size / 2f);

    private Color32 PreviewPixel(GameConfig cfg, float u, float v)
    {
        const float Step = 2.5f;
        float size = cfg.MapSize, half = size / 2f;
        float x = size * u - half, z = size * v - half;
        float h = RawHeight(x, z, half, Profile.Seed);
        Vector3 normal = Numbers.Normalize(new Vector3(
            h - RawHeight(x + Step, z, half, Profile.Seed), Step, h - RawHeight(x, z + Step, half, Profile.Seed)));
        Color colour = ToColor(GroundColour(out _, x, z, h, normal, 0f, SampleGroundNoise(x, z), cfg.WaterLevel));
        return h >= cfg.WaterLevel
            ? colour.Scaled(Math.Clamp(MapLight(normal) * 0.55f + 0.62f, 0f, 1f))
            : Tinted(colour, new Color(0.1f, 0.32f, 0.46f), 0.45f);
    }

    private static Color ToColor(Vector4 colour) => new(colour.X, colour.Y, colour.Z);
}

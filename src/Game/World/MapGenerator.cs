namespace Drovnik;

/// <summary>
/// Builds the battlefield and knows its layout. One lives for the whole process; a change of map, size or
/// number of start areas builds it anew in place. Heights, obstacles and props depend on the tuning record's
/// map alone, so that every machine of a match builds the same.
/// </summary>
public sealed partial class MapGenerator
{
    public const int MaxStarts = 6;

    private readonly Vector3[] _starts = new Vector3[MaxStarts];
    private ModelLibrary _models = null!;
    private MaterialLibrary _mats = null!;
    private SceneObject _root = null!;
    private SceneObject? _content;

    /// <summary>The terrain; null before the first build.</summary>
    public HeightField Height { get; private set; } = null!;

    public ObstacleField Obstacles { get; private set; } = null!;

    /// <summary>Counts the builds: whoever keeps something made from the map compares it.</summary>
    public int Generation { get; private set; }

    public MapProfile Profile { get; private set; } = MapProfile.At(0);

    /// <summary>The first and the second start area.</summary>
    public Vector3 BaseCenter { get; private set; }

    public Vector3 EnemyCenter { get; private set; }

    public Vector3 MidField { get; private set; }

    /// <summary>The middle of the ring on which the start areas lie.</summary>
    public Vector3 RingCenter { get; private set; }

    public int TerrainTriangles { get; private set; }

    /// <summary>The first build, with the sea and the sky, which every later battlefield keeps.</summary>
    public void Generate(GameConfig cfg, ModelLibrary models, MaterialLibrary mats, SceneObject parent)
    {
        _models = models;
        _mats = mats;
        _root = parent;
        Profile = MapProfile.At(cfg.MapIndex);
        Height = new HeightField(cfg.TerrainResolution + 1, cfg.MapSize, cfg.WaterLevel);
        Obstacles = new ObstacleField(8f);
        BuildSea(cfg);
        BuildSky(cfg);
        Compose(cfg);
    }

    public void Regenerate(GameConfig cfg, int mapIndex) => Regenerate(cfg, mapIndex, cfg.MapSize);

    /// <summary>Builds another map or size in place. Both are clamped and stored in the tuning record.</summary>
    public void Regenerate(GameConfig cfg, int mapIndex, float mapSize)
    {
        cfg.MapIndex = Math.Clamp(mapIndex, 0, MapProfile.Count - 1);
        cfg.MapSize = MapSizeOption.Clamp(mapSize);
        Profile = MapProfile.At(cfg.MapIndex);
        Height.Resize(cfg.MapSize);
        Obstacles.Clear();
        Compose(cfg);
    }

    /// <summary>The middle of a start area; an index out of range gives the nearest.</summary>
    public Vector3 StartPosition(int index) => _starts[Math.Clamp(index, 0, StartCount - 1)];

    public Vector3 Ground(Vector2 p) => new(p.X, Height.Height(p.X, p.Y), p.Y);

    /// <summary>The ground point, or the nearest one ashore when a high sea covers it.</summary>
    private Vector3 OnLand(Vector2 p)
    {
        if (Height.IsWalkable(p.X, p.Y))
            return Ground(p);
        Vector3 nearest = Ground(p);
        float least = float.MaxValue;
        for (int iz = 1; iz < Height.Res - 1; iz++)
            for (int ix = 1; ix < Height.Res - 1; ix++)
            {
                Vector3 sample = Height.SamplePosition(ix, iz);
                float dx = sample.X - p.X, dz = sample.Z - p.Y, distance = dx * dx + dz * dz;
                if (distance >= least || !Height.IsWalkable(sample.X, sample.Z))
                    continue;
                least = distance;
                nearest = sample;
            }
        return nearest;
    }

    private void Compose(GameConfig cfg)
    {
        Layout(cfg);
        BuildHeightField(Profile.Seed, cfg.MapSize);
        MidField = Ground(_midField);
        RingCenter = Ground(_ringCenter);
        for (int i = 0; i < MaxStarts; i++)
            _starts[i] = OnLand(_startsFlat[i]);
        BaseCenter = _starts[0];
        EnemyCenter = _starts[1];

        _content?.Destroy();
        _content = new SceneObject("MapContent", _root);
        MapAssets assets = _content.Add<MapAssets>();
        PaintGround(cfg);
        BuildTerrainMesh(assets);
        BuildSurf(assets);
        BuildMeadow(cfg, assets);
        PlaceScenery(cfg);
        Generation++;
    }
}

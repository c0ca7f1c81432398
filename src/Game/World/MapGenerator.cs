namespace Drovnik;

/// <summary>
/// Builds the battlefield and knows its layout. One lives for the whole process; a change of map, size or
/// number of start areas builds it anew in place. Heights, obstacles and props depend on the tuning record's
/// map alone, so that every machine of a match builds the same.
/// </summary>
public partial class MapGenerator
{
    public const int MaxStarts = 6;

    private readonly Vector3[] _starts = new Vector3[MaxStarts];

    /// <summary>The terrain; null before the first build.</summary>
    public HeightField Height { get; private set; } = null!;

    public ObstacleField Obstacles { get; private set; } = null!;

    /// <summary>Counts the builds.</summary>
    public int Generation { get; private set; }

    public MapProfile Profile { get; private set; } = MapProfile.At(0);

    /// <summary>The first and the second start area.</summary>
    public Vector3 BaseCenter { get; private set; }

    public Vector3 EnemyCenter { get; private set; }

    public Vector3 MidField { get; private set; }

    /// <summary>The middle of the ring on which the start areas lie.</summary>
    public Vector3 RingCenter { get; private set; }

    public int PropCount { get; private set; }

    public int TerrainTriangles { get; private set; }

    /// <summary>Props hidden under buildings.</summary>
    public int SceneryCleared { get; private set; }

    public int MeadowTufts { get; private set; }

    public void Regenerate(GameConfig cfg, int mapIndex) => Regenerate(cfg, mapIndex, cfg.MapSize);

    public void Regenerate(GameConfig cfg, int mapIndex, float mapSize) { }

    /// <summary>The middle of a start area; an index out of range gives the nearest.</summary>
    public Vector3 StartPosition(int index) => _starts[Math.Clamp(index, 0, StartCount - 1)];

    public Vector3 Ground(Vector2 p) => new(p.X, Height.Height(p.X, p.Y), p.Y);

    public void ClearSceneryUnder(Vector3 centre, float yaw, Vector2 half, float apron) { }

    public void RestoreScenery() { }
}

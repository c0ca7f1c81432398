/*
 * Checks that maps come out the same on each build, that wishes for them are kept within range,
 * and that rebuilding leaves nothing behind. MapFixture generates one map in its constructor and
 * Build regenerates that same object, so a map got earlier changes with the next Build. Its Config
 * is shared as well: a test that alters a setting there must put it back, or the tests that follow
 * it build something else. Tests of other classes use the fixture too, each class with an instance
 * of its own.
 */
namespace Drovnik.Tests;

/// <summary>One catalogue and one battlefield, which the tests below build anew as they need it.</summary>
public sealed class MapFixture
{
    public MapFixture()
    {
        Config = new GameConfig { GroundTextureSize = 256 };
        Map = new MapGenerator();
        Map.Generate(Config, new ModelLibrary(), MaterialLibrary.Of(Config), World);
    }

    public SceneObject World { get; } = new("World");

    public GameConfig Config { get; }
    public MapGenerator Map { get; }

    public MapGenerator Build(string map, float size = 600f, int starts = 2)
    {
        // The number of starts is written on each call, so a value from an earlier test does not
        // linger.
        Config.StartAreas = starts;
        Map.Regenerate(Config, MapProfile.IndexOf(map), size);
        return Map;
    }
}

public sealed class MapGeneratorTests(MapFixture fixture) : IClassFixture<MapFixture>
{
    /// <summary>
    /// Heights are compared at three points within 0.002, which leaves room for small differences
    /// in floating-point results but not for another shape.
    /// </summary>
    [Theory]
    [InlineData("crown", 1.7124f, 1.4518f, 8.3208f)]
    [InlineData("ashford", -0.4159f, 5.5625f, 20.6981f)]
    [InlineData("ironveil", 6.0914f, 1.6849f, 0.7309f)]
    public void Every_machine_builds_the_same_heights(string map, float middle, float south, float west)
    {
        HeightField height = fixture.Build(map).Height;
        Assert.Equal(middle, height.Height(0f, 0f), 0.002f);
        Assert.Equal(south, height.Height(60f, -90f), 0.002f);
        Assert.Equal(west, height.Height(-150f, 120f), 0.002f);
    }

    [Fact]
    public void Crown_island_is_laid_out_as_drawn()
    {
        MapGenerator map = fixture.Build("crown");
        Assert.Equal(21.3632f, map.Height.MaxHeight, 0.002f);
        Assert.Equal(-7f, map.Height.MinHeight, 0.002f);
        Assert.Equal((2f, 232f), (map.WorldScale, map.PlayHalfSize));
        Assert.Equal(80000, map.TerrainTriangles);
        Assert.Equal(12256, map.MeadowTufts);

        // The first and the last obstacle stand for the whole list, so its order counts. The last
        // lies at 264, beyond the 232 of the play area.
        ObstacleField.Obstacle first = map.Obstacles.All[0], last = map.Obstacles.All[^1];
        Assert.True(Vector2.Distance(new Vector2(-49.5f, 161.8f), first.Position) < 0.01f && MathF.Abs(first.Radius - 3.9f) < 0.001f, first.ToString());
        Assert.True(Vector2.Distance(new Vector2(9.607f, 264.395f), last.Position) < 0.01f && MathF.Abs(last.Radius - 0.9164f) < 0.001f, last.ToString());

        Mesh surf = Surf();
        Assert.Equal((1474, 2944), (surf.VertexCount, surf.TriangleCount));
    }

    [Fact]
    public void Start_areas_lie_on_a_ring()
    {
        MapGenerator map = fixture.Build("crown", starts: 4);
        // Each start is about a quarter turn on from the one before, at 156 to 160 from the
        // centre.
        Vector2[] expected = [new(-120f, -102f), new(102f, -123f), new(123f, 99f), new(-99f, 120f)];
        for (int i = 0; i < 4; i++)
        {
            Vector3 start = map.StartPosition(i);
            Assert.True(Vector2.Distance(expected[i], start.Flat()) < 0.01f, $"{i}: {start}");
        }
        // Indices are clamped, not wrapped: 9 gives the last start, 3, where a remainder would
        // give 1.
        Assert.Equal(map.StartPosition(3), map.StartPosition(9));
        Assert.Equal(map.StartPosition(0), map.StartPosition(-1));
        // The number of starts is held between 2 and 6.
        Assert.Equal(6, fixture.Build("crown", starts: 9).StartCount);
        Assert.Equal(2, fixture.Build("crown", starts: 1).StartCount);
    }

    [Fact]
    public void Starts_under_a_high_sea_move_ashore()
    {
        // A generator of its own keeps the high sea out of the shared map.
        MapGenerator map = new();
        map.Generate(new GameConfig { WaterLevel = 3f, GroundTextureSize = 256, GrassDensity = 0f }, new ModelLibrary(),
            MaterialLibrary.Of(new GameConfig()), new SceneObject("World"));
        for (int i = 0; i < 2; i++)
        {
            Vector3 start = map.StartPosition(i);
            Assert.True(map.Height.IsWalkable(start.X, start.Z), start.ToString());
        }
    }

    [Fact]
    public void Wishes_out_of_range_are_clamped_and_stored()
    {
        fixture.Map.Regenerate(fixture.Config, 5, 1000f);
        // Index 5 falls back to the last map, 2, and size 1000 to 800. The clamped values are
        // written into the config, so whoever reads it sees what was really built.
        Assert.Equal((2, 800f), (fixture.Config.MapIndex, fixture.Config.MapSize));
        Assert.Equal("ironveil", fixture.Map.Profile.Id);
    }

    [Fact]
    public void Old_battlefields_are_freed()
    {
        fixture.Config.GrassDensity = 1f;
        // Builds a battlefield, clears away what is destroyed or unreachable, then counts assets
        // and scene objects. The first count comes after a build as well, so like is compared with
        // like and a leak shows as growth.
        int Living()
        {
            fixture.Build("ironveil", 420f);
            Scene.Current.SweepDestroyed();
            // What other tests have left behind goes at any moment.
            GC.Collect();
            GC.WaitForPendingFinalizers();
            List<Asset> assets = new();
            AssetRegistry.CopyTo(assets);
            return assets.Count + Scene.Current.ObjectCount;
        }
        int before = Living();
        for (int i = 0; i < 4; i++)
            Assert.Equal(before, Living());
        // The config is shared, and the number of meadow tufts checked elsewhere depends on this
        // density.
        fixture.Config.GrassDensity = 8.5f;
    }

    [Fact]
    public void Buildings_hide_props_until_the_next_round()
    {
        MapGenerator map = fixture.Build("crown");
        ObstacleField.Obstacle tower = map.Obstacles.All[0];
        Vector3 at = new(tower.Position.X, 0f, tower.Position.Y);
        map.ClearSceneryUnder(at, 30f, new Vector2(5f, 3f), 1.8f);
        Assert.True(map.SceneryCleared > 0);
        // A cleared prop keeps its place in the list with radius 0, so index 0 still means the
        // same obstacle and RestoreScenery can bring it back unchanged.
        Assert.Equal(0f, map.Obstacles.All[0].Radius);
        map.RestoreScenery();
        Assert.Equal(0, map.SceneryCleared);
        Assert.Equal(tower, map.Obstacles.All[0]);
    }

    [Theory]
    [InlineData("crown", 64, 64, 123, 112, 83)]
    [InlineData("crown", 64, 5, 64, 124, 137)]
    [InlineData("ashford", 20, 64, 148, 134, 96)]
    public void Previews_show_the_map(string map, int row, int column, int red, int green, int blue)
    {
        Color32[] pixels = MapGenerator.RenderPreview(new GameConfig(), MapProfile.At(MapProfile.IndexOf(map)), 128, out Vector2 playerAt, out _);
        // Pixels lie row by row: row 64, column 5 is index 64 * 128 + 5 = 8197.
        Color32 pixel = pixels[row * 128 + column];
        Assert.True(Math.Abs(pixel.R - red) <= 1 && Math.Abs(pixel.G - green) <= 1 && Math.Abs(pixel.B - blue) <= 1, pixel.ToString());
        // The place is a fraction of the picture. On a map 600 wide, a start at (-120, -102) gives
        // -120 / 600 + 0.5 = 0.3 and -102 / 600 + 0.5 = 0.33.
        if (map == "crown")
            Assert.True(Vector2.Distance(new Vector2(0.3f, 0.33f), playerAt) < 0.001f);
    }

    private Mesh Surf()
    {
        List<MeshRenderer> shown = new();
        fixture.World.GetAllInChildren(shown);
        return shown.Last(renderer => renderer.Owner.Name == "Surf").Mesh!;
    }
}

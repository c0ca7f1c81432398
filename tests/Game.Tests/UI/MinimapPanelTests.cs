/*
 * Checks the minimap by its drawn pixels and raised jumps, on a real battlefield with units,
 * buildings, camera and fog. The constructor builds the panel unbound, since one test needs it so;
 * Bind then connects it to the world, and a second Bind can add fog. After that, changes to fog or
 * camera show once Tick redraws the picture. The expected numbers rest on a ground of 800 by 800
 * world units, drawn at 128 by 128 pixels.
 */
namespace Drovnik.Tests;

public sealed class MinimapPanelTests : IDisposable
{
    private const float RefreshSeconds = 0.12f, Half = 400f;
    private static readonly Color32 Ally = new(111, 216, 255), Wreck = new(58, 60, 66), OwnBuilding = new(255, 255, 255), Sea = new(18, 46, 74);
    private static readonly Color32 Hostile = UIFactory.TeamColour(Team.Enemy), PingColour = new(255, 0, 255);

    private readonly HeadlessHost _host = new();
    private readonly Battlefield _field = new();
    private readonly BuildingRegistry _buildings;
    private readonly RTSCameraController _camera = new SceneObject("CameraRig").Add<RTSCameraController>();
    private readonly MinimapPanel _map;

    public MinimapPanelTests()
    {
        Device.ScreenSize = new Vector2(1600, 900);
        _buildings = _field.AddBuildings();
        _camera.Initialize(_field.Context.Config, null);
        _camera.SetGround(_field.Context.Ground!);
        // With no yaw the world axes run along the map's edges, so the pixels and taps expected
        // below need no rotation.
        _camera.SetYaw(0f);
        _map = new MinimapPanel(UiCanvas.Create("Test").Rect, Kit.CardSprite, Anchors.BottomLeft, 0f, 0f, 216f);
    }

    public void Dispose() => _host.Dispose();

    private void Bind(FogOfWar? fog = null) => _map.Bind(_field.Context.Ground, _field.Registry, _buildings, _camera, Team.Player, fog);

    /// <summary>
    /// Scans the whole picture, so a result is the summed area of the marks in that colour. Marks
    /// that overlap would lower it, which is why the tests place things far apart.
    /// </summary>
    private int Count(Color32 colour)
    {
        int count = 0;
        for (int i = 0; i < MinimapCanvas.Resolution * MinimapCanvas.Resolution; i++)
            if (_map.Pixel(i % MinimapCanvas.Resolution, i / MinimapCanvas.Resolution) == colour)
                count++;
        return count;
    }

    [Fact]
    public void It_shows_what_its_side_knows()
    {
        _field.Add(UnitKind.Ranger, Team.Player, -200f, 100f);
        _field.Add(UnitKind.Ranger, Team.Player, -300f, 100f).Health.ApplyDamage(1e6f, null);
        _field.Add(UnitKind.Ranger, Team.Enemy, 200f, 100f);
        _field.Add(UnitKind.Ranger, Team.Enemy, 300f, 100f).Health.ApplyDamage(1e6f, null);
        _buildings.Place(BuildingKind.PowerPlant, Team.Player, new Vector3(-200f, 0f, -150f), 0f, instant: true);
        BuildingController theirs = _buildings.Place(BuildingKind.PowerPlant, Team.Enemy, new Vector3(200f, 0f, -150f), 0f, instant: true)!;

        Bind();
        // World x -200 lies at (-200 + 400) / 800 * 128 = 32, and z 100 at 80, so row 79 is inside
        // the 3 by 3 mark.
        Assert.Equal(Ally, _map.Pixel(32, 79));
        // A living unit covers 3 * 3 = 9 pixels, a building 5 * 5 = 25 and a wreck one.
        Assert.Equal((9, 25, 9 + 25, 2), (Count(Ally), Count(OwnBuilding), Count(Hostile), Count(Wreck)));

        FogOfWar fog = new SceneObject("Fog").Add<FogOfWar>();
        fog.Initialize(_field.Context.Config, _field.Registry, _buildings, _field.Context.Ground!, MaterialLibrary.Of(_field.Context.Config), Team.Player);
        Bind(fog);
        Assert.Equal((9, 25, 0, 1), (Count(Ally), Count(OwnBuilding), Count(Hostile), Count(Wreck)));

        _map.SetRevealHostiles(true);
        Assert.Equal((9 + 25, 1), (Count(Hostile), Count(Wreck)));
        _map.SetRevealHostiles(false);

        // The scout looks at the enemy building and goes home, with a sweep at each place. The
        // building stays on the map from memory, while the enemy ranger does not show: 25 pixels,
        // not 34.
        UnitController scout = _field.Registry.Of(Team.Player)[0];
        Vector3 post = scout.Position;
        foreach (Vector3 at in (Vector3[])[theirs.Position, post])
        {
            scout.Position = at;
            fog.Sweep();
        }
        _map.Tick(1f);
        Assert.Equal(25, Count(Hostile));
    }

    [Fact]
    public void It_turns_with_the_camera_and_paints_the_ground_only_then()
    {
        int samples = 0;
        _map.SetGroundColour((_, _) =>
        {
            // Interlocked keeps the count right even if the painter samples from several threads.
            Interlocked.Increment(ref samples);
            return Color.Black;
        });
        Bind();
        int whole = MinimapCanvas.Resolution * MinimapCanvas.Resolution;
        Assert.Equal((whole, 0), (samples, Count(Sea)));

        // A turn of 0.2 degrees is too small to paint the ground anew, so the sample count must
        // stand still.
        _camera.SetYaw(0.2f);
        _map.Tick(1f);
        Assert.Equal(whole, samples);

        _camera.SetYaw(45f);
        _map.Tick(1f);
        Assert.True(samples > whole);
        // At 45 degrees the square ground no longer reaches the corners of the picture, which show
        // sea.
        foreach ((int x, int y) in ((int, int)[])[(0, 0), (127, 0), (0, 127), (127, 127)])
            Assert.Equal(Sea, _map.Pixel(x, y));
        // The point lies 141.4 units straight ahead of the camera: 141.4 / 800 + 0.5 = 0.677
        // upwards, and the middle across.
        Vector2 ahead = _map.Normalised(new Vector3(100f, 0f, 100f));
        Assert.Equal((0.5f, 0.677f), (MathF.Round(ahead.X, 3), MathF.Round(ahead.Y, 3)));
    }

    [Fact]
    public void A_ping_is_drawn_twenty_times()
    {
        Bind();
        _map.Ping(new Vector3(200f, 0f, 200f), PingColour);
        int drawn = 0;
        for (int i = 0; i < 60; i++)
        {
            // The extra millisecond puts each tick past the refresh interval, so one tick means
            // one redraw.
            _map.Tick(RefreshSeconds + 0.001f);
            if (Count(PingColour) > 0)
                drawn++;
        }
        Assert.Equal(20, drawn);
    }

    // The map is 200 units wide, from (8, 8) on.
    [Theory]
    [InlineData(108f, 108f, 0f, 0f)]
    [InlineData(158f, 58f, 200f, -200f)]
    [InlineData(2f, 230f, -Half, Half)]
    public void A_tap_jumps_to_the_ground_where_it_began(float x, float y, float worldX, float worldZ)
    {
        List<Vector3> jumps = [];
        _map.Jumped += jumps.Add;
        Vector2 press = new(x, y);
        Assert.True(_map.Contains(press));
        _map.NotePress(press);
        // An unbound map has no ground to jump to. The noted press outlives this release and the
        // one outside, so the last release can still use it.
        _map.Release(inside: true);
        Assert.Empty(jumps);

        Bind();
        _map.Release(inside: false);
        Assert.Empty(jumps);
        _map.Release(inside: true);
        Assert.True(Vector3.Distance(new Vector3(worldX, 0f, worldZ), Assert.Single(jumps)) < 0.01f, $"{jumps[0]}");
    }

    [Fact]
    public void Drawing_over_the_same_ground_allocates_nothing()
    {
        for (int i = 0; i < 50; i++)
            _field.Add(UnitKind.Ranger, (Team)(i % 2), i * 7f, 0f);
        Bind();
        _map.Ping(Vector3.Zero, PingColour);
        // One redraw before measuring takes the one-time allocations out of the count.
        _map.Tick(1f);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 40; i++)
            _map.Tick(1f);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}

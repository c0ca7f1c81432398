/*
 * Sets up a battlefield straight from the map generator and the registries and hangs three minimap
 * panels over it, which share one map, one ore map and one camera rig. Build follows what needs
 * what: the map first, then the registries that take its height and obstacles, then the sides, and
 * the fog only once units and buildings stand for its sweep. Update then turns the rig, sends a
 * ping to the panels when one is due and ticks them.
 */
namespace Drovnik;

/// <summary>
/// One battlefield on three minimaps: large with everything in sight, and as a player has it, in the fog without and with
/// a radar station. The view turns and pings follow one another. <c>-dvkMap</c>, <c>-dvkSize</c> and <c>-dvkPlayers</c>
/// choose the map, <c>-dvkYaw</c> holds the view still.
/// </summary>
public sealed class MinimapScene : StagedScene
{
    private const float TurnSpeed = 6f, PingEvery = 2.5f;
    private static readonly Color32 Alert = new(255, 86, 64);

    private readonly GameConfig _config = new();
    private readonly MapGenerator _map = new();
    private readonly List<MinimapPanel> _panels = [];
    private BuildingRegistry _buildings = null!;
    private UnitRegistry _units = null!;
    private ResourceMap _ore = null!;
    private RTSCameraController _rig = null!;
    private float _untilPing;
    private int _pings;

    protected override void Build()
    {
        // The choices go into the config before Generate is handed it; set later they would miss
        // the map.
        SkirmishOptions options = SkirmishOptions.FromCommandLine(_config);
        (_config.MapIndex, _config.MapSize, _config.StartAreas) = (options.Map, MapSizeOption.MetresAt(options.MapSize), options.Sides);
        MaterialLibrary materials = MaterialLibrary.Of(_config);
        _map.Generate(_config, new ModelLibrary(), materials, new SceneObject("World", Owner) { Active = false });
        _units = New<UnitRegistry>();
        _buildings = New<BuildingRegistry>();
        _buildings.Initialize(_config, null, null, _map.Height, _map.Obstacles, null, null, null, _units, null, null);
        _ore = New<ResourceMap>();
        _ore.Initialize(_config, null, null, _map.Height);
        _ore.Generate(_map);
        for (int side = 0; side < _map.StartCount; side++)
            Settle((Team)side);

        _rig = New<RTSCameraController>();
        // The rig needs a camera to steer, but this one stays disabled: the picture is the canvas
        // with the panels, which are given the rig.
        Camera view = new SceneObject("View", _rig.Owner).Add<Camera>(camera => (camera.Enabled, camera.FieldOfView) = (false, _config.FieldOfView));
        _rig.Initialize(_config, view);
        _rig.SetGround(_map.Height);
        _rig.SnapTo(_map.StartPosition(0));
        if (CommandLine.Number("-dvkYaw") is { } yaw)
            _rig.SetYaw(yaw);

        FogOfWar fog = New<FogOfWar>();
        fog.Initialize(_config, _units, _buildings, _map.Height, materials, Team.Player);
        fog.Sweep();

        UiCanvas canvas = UiCanvas.Create("Minimaps", Owner);
        CanvasFit.On(canvas);
        UIFactory.Stretch(UIFactory.CreateImage(canvas.Rect, "Backdrop", null, Theme.Backdrop.WithAlpha(1f)).Rect);
        // Null for the fog is what shows everything on the large panel. The two small ones share
        // one fog and differ only in SetRevealHostiles.
        Show(canvas.Rect, new Vector2(-240f, 0f), 820f, null);
        Show(canvas.Rect, new Vector2(460f, 160f), 196f, fog);
        Show(canvas.Rect, new Vector2(460f, -160f), 196f, fog).SetRevealHostiles(true);
    }

    /// <summary>A base, with an army on its way to the middle and a few wrecks.</summary>
    private void Settle(Team side)
    {
        Vector3 home = _map.StartPosition((int)side), ahead = Numbers.Normalize((_map.MidField - home) with { Y = 0f }), across = Planar.RightOf(ahead);
        // Two rows of three, 26 apart: i % 3 - 1 is the column and i / 3 the row, so i = 5 stands
        // 26 to the right and 26 ahead of home.
        for (int i = 0; i < 6; i++)
            _buildings.Place((BuildingKind)i, side, home + across * (i % 3 - 1) * 26f + ahead * (i / 3 * 26f), 0f, instant: true);
        UnitSpawnContext context = new() { Config = _config, Ground = _map.Height, Obstacles = _map.Obstacles, Registry = _units };
        float way = Vector3.Distance(home, _map.MidField);
        for (int i = 0; i < 40; i++)
        {
            // The army is strung out from 35 to 93.5 percent of the way to the middle. Sideways, i
            // * 7 % 13 - 6 runs from -6 to 6 and takes 13 different lanes before one comes again,
            // so neighbours in the row do not stand side by side.
            Vector3 at = home + ahead * (way * (0.35f + 0.6f * (i / 40f))) + across * ((i * 7 % 13 - 6) * 11f);
            UnitController unit = UnitController.Create("Unit", side, UnitProfile.Ranger(), at, 0f, context, _units.Owner);
            _units.Register(unit);
            // Units 7, 15, 23, 31 and 39 take far more damage than a unit should bear, which
            // leaves the wrecks. They are registered first, like the living.
            if (i % 8 == 7)
                unit.Health.ApplyDamage(1e6f, null);
        }
    }

    private MinimapPanel Show(UiRect parent, Vector2 at, float side, FogOfWar? fog)
    {
        MinimapPanel panel = new(parent, Kit.CardSprite, Anchors.Middle, at.X, at.Y, side);
        panel.SetGroundColour(_map.GroundColourAt);
        panel.BindResources(_ore);
        panel.Bind(_map.Height, _units, _buildings, _rig, Team.Player, fog);
        _panels.Add(panel);
        return panel;
    }

    protected override void Update()
    {
        if (!CommandLine.Has("-dvkYaw"))
            _rig.SetYaw(_rig.Yaw + TurnSpeed * Time.Delta);
        // Starts at zero, so the first update already pings.
        _untilPing -= Time.Delta;
        bool ping = _untilPing <= 0f;
        if (ping)
            _untilPing = PingEvery;
        // Takes the ore fields in turn: with four fields the fifth ping is at the first again.
        // Without ore the ping goes to the origin.
        Vector3 at = ping && _ore.Count > 0 ? _ore.Fields[_pings++ % _ore.Count].Center : default;
        foreach (MinimapPanel panel in _panels)
        {
            if (ping)
                panel.Ping(at, Alert);
            panel.Tick(Time.Delta);
        }
    }

    private T New<T>() where T : Component, new() => new SceneObject(typeof(T).Name, Owner).Add<T>();
}

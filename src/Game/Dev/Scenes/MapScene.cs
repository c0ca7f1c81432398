/*
 * Generates a battlefield from command line options and points the camera at a chosen part of it.
 * Build has a strict order: options go into the config, the map is generated from it, the zones
 * are made from the map, and Look then sets Center and Yaw. SendScout and RaiseBase come last
 * because they place things by those two values. The shared _config and _map tie the steps
 * together.
 */
namespace Drovnik;

/// <summary>
/// A battlefield without a match, under the game's own light. <c>-dvkMap</c>, <c>-dvkSize</c> and <c>-dvkPlayers</c>
/// choose it as they do for a skirmish. <c>-dvkView start|middle|village|zone|coast|all</c> chooses where to look,
/// <c>-dvkDistance</c> from how far, in metres, and <c>-dvkYaw</c> and <c>-dvkPitch</c> from which side. With <c>-dvkFog</c>
/// a lone scout stands there and the rest lies in the dark; with <c>-dvkBase</c> a base does.
/// </summary>
public sealed class MapScene : StagedScene
{
    private readonly GameConfig _config = new();
    private readonly MapGenerator _map = new();
    private CaptureMap _zones = null!;

    protected override void Build()
    {
        SkirmishOptions options = SkirmishOptions.FromCommandLine(_config);
        (_config.MapIndex, _config.MapSize, _config.StartAreas) = (options.Map, MapSizeOption.MetresAt(options.MapSize), options.Sides);

        Yaw = _config.CameraYaw;
        Atmosphere atmosphere = LightAsInMatch(_config);
        Camera.FieldOfView = _config.FieldOfView;
        Camera.Far = 600f;

        MaterialLibrary materials = MaterialLibrary.Of(_config);
        ModelLibrary models = new();
        _map.Generate(_config, models, materials, new SceneObject("World", Owner));
        GraphicsTiers.Apply(GraphicsTiers.Detect(), _config, atmosphere.Sun, materials.Terrain);
        // Has to precede Look, whose "zone" view reads _zones.
        ShowZones(models, materials);
        Look(CommandLine.Value("-dvkView") ?? "start");
        if (CommandLine.Has("-dvkFog"))
            SendScout(models, materials);
        if (CommandLine.Has("-dvkBase"))
            RaiseBase(models, materials);
    }

    private void ShowZones(ModelLibrary models, MaterialLibrary materials)
    {
        _zones = new SceneObject("CapturePoints", Owner).Add<CaptureMap>();
        // This registry is made for the zones alone and no unit is put in it here.
        _zones.Initialize(_config, models, materials, _map.Height, new SceneObject("Units", Owner).Add<UnitRegistry>());
        _zones.ResetForNewRound(_map);
    }

    private void SendScout(ModelLibrary models, MaterialLibrary materials)
    {
        UnitRegistry units = new SceneObject("Units", Owner).Add<UnitRegistry>();
        UnitSpawnContext context = new()
        {
            Config = _config,
            Models = models,
            Materials = materials,
            Ground = _map.Height,
            Obstacles = _map.Obstacles,
            Registry = units,
        };
        // Registered before the fog is set up with the same registry, so the scout is there from
        // the start.
        units.Register(UnitController.Create("Scout", Team.Player, UnitProfile.Ranger(), Center, Yaw, context, units.Owner));
        FogOfWar fog = new SceneObject("Fog", Owner).Add<FogOfWar>();
        fog.Initialize(_config, units, null, _map.Height, materials, Team.Player);
        fog.SetScenery(_map);
    }

    /// <summary>Two rows, the low buildings in front.</summary>
    private void RaiseBase(ModelLibrary models, MaterialLibrary materials)
    {
        BuildingKind[] kinds =
        [
            BuildingKind.Barracks, BuildingKind.SupplyDepot, BuildingKind.PowerPlant, BuildingKind.PowerPlant,
            BuildingKind.RadarStation, BuildingKind.CommandCenter, BuildingKind.WarFactory, BuildingKind.Airfield,
        ];
        BuildingRegistry buildings = new SceneObject("Buildings", Owner).Add<BuildingRegistry>();
        buildings.Initialize(_config, models, materials, _map.Height, _map.Obstacles, null, Camera, null, null, null, null);
        // The rows follow the camera's yaw, so the base lies square to the view from any side.
        Vector3 right = Vector3.Transform(Vector3.UnitX, Numbers.Yaw(Yaw)), forward = Vector3.Transform(Vector3.UnitZ, Numbers.Yaw(Yaw));
        // When the view's centre can't be walked on, as at the coast, the base moves 27 m towards
        // the middle of the map.
        if (!_map.Height.IsWalkable(Center.X, Center.Z, 1f))
            Center -= Numbers.Normalize(Center with { Y = 0f }) * 27f;
        for (int i = 0; i < kinds.Length; i++)
        {
            // Columns lie at -27, -9, 9 and 27 m and rows at -10 and 11 m. Building 5, the command
            // center, gets 9 m to the left and 11 m back.
            Vector3 at = Center + right * ((i % 4 - 1.5f) * 18f) + forward * (i / 4 * 21f - 10f);
            BuildingController? building = buildings.Place(kinds[i], Team.Player, _map.Height.FindDry(at), Yaw + 180f, instant: true);
            // Place can return null; scenery is cleared only where a building really stands.
            if (building != null)
                _map.ClearSceneryUnder(building.Owner.Position, building.Yaw, new Vector2(9f), 2f);
        }
    }

    private void Look(string view)
    {
        // Any unknown name falls to the first start area, and "zone" falls back to the ring's
        // centre when there is no zone 1.
        Center = view switch
        {
            "middle" => _map.MidField,
            "village" => _map.Ground(_map.Profile.Settlement * _config.MapSize),
            "zone" => _zones.At(1)?.Center ?? _map.RingCenter,
            "coast" => Shore(),
            "all" => Vector3.Zero,
            _ => _map.StartPosition(0),
        };
        bool all = view == "all";
        if (all)
        {
            RenderSettings.Fog = false;
            // From 1.9 times the map's size away, the far plane of 600 would cut off a map larger
            // than about 315 m.
            Camera.Far = 3000f;
        }
        Distance = CommandLine.Number("-dvkDistance") ?? (all ? _config.MapSize * 1.9f : _config.MaxZoomDistance);
        Yaw = CommandLine.Number("-dvkYaw") ?? (all ? 0f : _config.CameraYaw);
        // Uses the Distance set above: half the maximum zoom gives a pitch midway between the two
        // limits.
        Pitch = CommandLine.Number("-dvkPitch") ?? (all ? 60f : Numbers.Lerp(_config.MinPitch, _config.MaxPitch, Distance / _config.MaxZoomDistance));
    }

    /// <summary>Where the land ends on the way from the first start area outwards.</summary>
    private Vector3 Shore()
    {
        // The walk starts in the middle of the map and goes one metre at a time towards the first
        // start area and past it, stopping at the first point that can't be walked on.
        Vector3 outwards = Numbers.Normalize(_map.StartPosition(0) with { Y = 0f }), at = Vector3.Zero;
        while (_map.Height.IsWalkable(at.X, at.Z, 0f))
            at += outwards;
        return at with { Y = _map.Height.WaterLevel };
    }
}

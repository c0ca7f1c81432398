/*
 * Wires the economy, unit, building and ore registries together on one scene object, with null for
 * the services a test does without. The constructor tunes the config, lays the ground, initialises
 * the registries and last builds the context that Spawn hands to new units. Tests then put things
 * down with Stand, Site and Spawn and move time on with Run, or tick a single registry themselves.
 */
namespace Drovnik.Tests;

/// <summary>A flat battlefield without pictures, where a base can be built and run step by step.</summary>
internal sealed class Base
{
    public readonly GameConfig Config = new();
    public readonly HeightField Ground;
    public readonly ObstacleField Obstacles;
    public readonly BuildingRegistry Buildings;
    public readonly UnitRegistry Units;
    public readonly Economy Economy;
    public readonly ResourceMap Ore;
    public readonly UnitSpawnContext Context;

    /// <summary>What buildings ask for when a unit leaves; by default it stands there at once.</summary>
    public DeployUnitHandler Deploy;

    /// <param name="map">Given, its ore lies on the field too.</param>
    public Base(Action<GameConfig>? tune = null, MapGenerator? map = null)
    {
        // Tuning comes first because the registries are initialised from Config; a pool size
        // changed later would come too late.
        tune?.Invoke(Config);
        Ground = map?.Height ?? new HeightField(61, 600f, -2.5f) { PlayHalfSize = 230f };
        Obstacles = map?.Obstacles ?? new ObstacleField(8f);
        // A given map keeps its relief here, which is why FlatCrown levels its own.
        if (map == null)
            Flatten(Ground);
        SceneObject root = new("Base");
        Economy = root.Add<Economy>();
        Units = root.Add<UnitRegistry>();
        Buildings = root.Add<BuildingRegistry>();
        Ore = root.Add<ResourceMap>();
        Deploy = Spawn;
        Economy.Initialize(Config);
        // The lambda reads the Deploy field at each call, so a test can replace the handler after
        // construction. Passing Deploy itself would fix it to Spawn.
        Buildings.Initialize(Config, null, null, Ground, Obstacles, null, null,
            (side, kind, position, yaw) => Deploy(side, kind, position, yaw), Units, null, Economy);
        Ore.Initialize(Config, null, null, Ground);
        // Ore and buildings need each other, so the links are set once both have been initialised.
        Ore.SetBuildings(Buildings);
        Ore.Generate(map);
        Buildings.SetResources(Ore);
        Context = new UnitSpawnContext
        {
            Config = Config, Ground = Ground, Obstacles = Obstacles, Registry = Units, Buildings = Buildings,
            Economy = Economy, Resources = Ore,
        };
    }

    /// <summary>Crown Island without its hills.</summary>
    public static MapGenerator FlatCrown(int starts = 2)
    {
        GameConfig config = new()
        { GroundTextureSize = 64, StartAreas = starts };
        MapGenerator map = new();
        map.Generate(config, new ModelLibrary(), MaterialLibrary.Of(config), new SceneObject("World"));
        map.Regenerate(config, MapProfile.IndexOf("crown"), 600f);
        // Flattening has to follow Regenerate, which shapes the map anew for the crown profile.
        Flatten(map.Height);
        return map;
    }

    private static void Flatten(HeightField ground)
    {
        for (int z = 0; z < ground.Res; z++)
            for (int x = 0; x < ground.Res; x++)
                ground.SetSample(x, z, 3f);
    }

    public UnitController Spawn(Team side, UnitKind kind, Vector3 position, float yaw = 0f)
    {
        UnitController unit = UnitController.Create(kind.ToString(), side, UnitProfile.For(kind), position, yaw, Context, null);
        Units.Register(unit);
        return unit;
    }

    /// <summary>
    /// Goes straight to the registry, past the price, tech and ground rules of BuildingPlacement,
    /// so a barracks can stand without a power plant. Place returns null when no slot is left.
    /// </summary>
    public BuildingController Stand(BuildingKind kind, float x = 0f, float z = 0f, Team side = Team.Player) =>
        Buildings.Place(kind, side, At(x, z), 0f, true)!;

    public BuildingController Site(BuildingKind kind, float x = 0f, float z = 0f, Team side = Team.Player) =>
        Buildings.Place(kind, side, At(x, z), 0f, false)!;

    public static Vector3 At(float x, float z) => new(x, 3f, z);

    /// <summary>Moves units, buildings and ore on together.</summary>
    public void Run(float seconds, float step = 0.05f)
    {
        // Rounding keeps a quotient that lands just under a whole number from losing a step: 6.5 s
        // at 0.05 s makes 130 steps.
        for (int i = (int)MathF.Round(seconds / step); i > 0; i--)
        {
            Units.Tick(step);
            Buildings.Tick(step);
            Ore.Tick(step);
        }
    }
}

/*
 * Sets up a fresh world for a test and steps it by hand. The constructor fills one spawn context,
 * which units and buildings added later share. A test may shape the ground, then adds units and
 * gives them orders, and Run advances the registry and the projectiles by fixed steps, so that
 * results do not hang on real time.
 */
namespace Drovnik.Tests;

/// <summary>Flat, dry, empty ground at height 0, on which units live without pictures and without a window.</summary>
internal sealed class Battlefield
{
    public Battlefield(Action<GameConfig>? configure = null)
    {
        Scene.Current = new Scene();
        PerfProbe.Immortal = false;
        Context.Config = new GameConfig();
        // Runs before the ground and the pool are made, so that a changed ProjectilePoolSize still
        // counts.
        configure?.Invoke(Context.Config);
        Context.Ground = new HeightField(33, 800, -5);
        Context.Registry = new SceneObject("Units").Add(new UnitRegistry());
        Context.Projectiles = new SceneObject("Projectiles").Add(new ProjectilePool());
        Context.Projectiles.Initialize(null, null, Context.Config, null, Context.Config.ProjectilePoolSize);
    }

    public UnitSpawnContext Context { get; } = new();

    public UnitRegistry Registry => Context.Registry;

    public ProjectilePool Projectiles => Context.Projectiles!;

    public UnitController Add(UnitKind kind, Team team, float x, float z, float yaw = 0)
    {
        UnitController unit = UnitController.Create(kind.ToString(), team, UnitProfile.For(kind), new Vector3(x, 0, z), yaw, Context, null);
        Registry.Register(unit);
        return unit;
    }

    /// <summary>Gives the ground a height for each x.</summary>
    public void Shape(Func<float, float> height)
    {
        HeightField ground = Context.Ground!;
        for (int x = 0; x < ground.Res; x++)
            for (int z = 0; z < ground.Res; z++)
                ground.SetSample(x, z, height(ground.SamplePosition(x, z).X));
    }

    /// <summary>Lets buildings stand on the field too.</summary>
    public BuildingRegistry AddBuildings()
    {
        BuildingRegistry buildings = Context.Buildings = new SceneObject("Buildings").Add<BuildingRegistry>();
        buildings.Initialize(Context.Config, null, null, Context.Ground!, new ObstacleField(8), null, null, null, Registry, Projectiles, null);
        return buildings;
    }

    public void Run(float seconds, float step = 1 / 60f)
    {
        // The last step may pass the end: Run(0.099f, 0.0333f) makes three steps, 0.0999 s in all.
        // Within a step units tick before projectiles.
        for (float time = 0; time < seconds; time += step)
        {
            Registry.Tick(step);
            Projectiles.Simulate(step);
        }
    }
}

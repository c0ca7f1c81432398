using System.Diagnostics;

namespace Drovnik.Bench;

/// <summary>
/// Two armies under orders fight on flat, open ground without a window, in steps of 1/60 s. Nobody dies, so that every
/// step has as much to do as the last. It prints what a step costs, where the time goes, and what it allocates.
/// </summary>
internal static class BattleMeter
{
    private const float Step = 1 / 60f;
    private const int WarmUpSteps = 1200;
    private const int MeasuredSteps = 1800;
    private const int StepsBetweenOrders = 600;

    private static readonly UnitKind[] s_Mix =
    [
        UnitKind.Vanguard, UnitKind.Vanguard, UnitKind.Vanguard, UnitKind.Vanguard, UnitKind.Ranger, UnitKind.Ranger,
        UnitKind.Bulwark, UnitKind.Lancer, UnitKind.Javelin, UnitKind.RifleSquad, UnitKind.RifleSquad,
        UnitKind.RocketSquad, UnitKind.Harrier, UnitKind.Skyguard,
    ];

    public static void Run(int unitsASide)
    {
        using var host = new HeadlessHost();
        UnitSpawnContext context = MakeServices();
        Muster(context, Team.Player, unitsASide, -1);
        Muster(context, Team.Enemy, unitsASide, 1);
        PerfProbe.Immortal = true;
        for (int step = 0; step < WarmUpSteps; step++)
        {
            if (step % StepsBetweenOrders == 0)
                Cross(context);

            host.Step(Step);
        }

        PerfProbe.Enable(true);
        double[] milliseconds = new double[MeasuredSteps];
        long[] bytes = new long[MeasuredSteps];
        for (int step = 0; step < MeasuredSteps; step++)
        {
            if (step % StepsBetweenOrders == 0)
                Cross(context);

            long allocated = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            host.Step(Step);
            milliseconds[step] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            bytes[step] = GC.GetAllocatedBytesForCurrentThread() - allocated;
        }

        Report(context, milliseconds, bytes);
    }

    private static UnitSpawnContext MakeServices()
    {
        var config = new GameConfig();
        var models = new ModelLibrary();
        var materials = new MaterialLibrary();
        var ground = new HeightField(129, 600, -5);
        var effects = new SceneObject("Effects").Add(new EffectPool());
        effects.Initialize(models, materials, ground, config, config.EffectPoolSize);
        var lights = new SceneObject("BattleLights").Add(new LightPool());
        lights.Initialize(config.BattleLights);
        effects.Lights = lights;
        var tracks = new SceneObject("TrackMarks").Add(new TrackMarks());
        tracks.Initialize(ground, materials.Tracks, config.TrackMarkCapacity, config.TrackMarkSeconds);
        var projectiles = new SceneObject("Projectiles").Add(new ProjectilePool());
        projectiles.Initialize(models, materials, config, effects, config.ProjectilePoolSize);
        var popups = new SceneObject("DamageNumbers").Add(new DamagePopupPool());
        Camera camera = new SceneObject("Camera").Add(new Camera());
        popups.Initialize(models, materials, config, camera, config.DamagePopupPoolSize);
        var registry = new SceneObject("Units").Add(new UnitRegistry());
        projectiles.Blast = (at, radius, strength) => registry.ShoveAround(at, radius, strength, null);
        return new UnitSpawnContext
        {
            Config = config,
            Models = models,
            Materials = materials,
            Ground = ground,
            Obstacles = new ObstacleField(4),
            Registry = registry,
            Projectiles = projectiles,
            Effects = effects,
            Popups = popups,
            Camera = camera,
            Tracks = tracks,
        };
    }

    private static void Muster(UnitSpawnContext context, Team team, int count, int side)
    {
        var home = new SceneObject("Reserve " + Teams.DisplayName(team));
        const int PerRow = 40;
        for (int index = 0; index < count; index++)
        {
            UnitProfile profile = UnitProfile.For(s_Mix[index % s_Mix.Length]);
            var place = new Vector3((index % PerRow - PerRow / 2) * 4, 0, side * (35 + index / PerRow * 4));
            UnitController unit = UnitController.Create(profile.DisplayName, team, profile, place, side < 0 ? 0 : 180, context, home);
            context.Registry.Register(unit);
        }

        context.Registry.SetAlert(team, true);
    }

    /// <summary>Sends every unit to the other side of the field, so that the armies meet and mingle again and again.</summary>
    private static void Cross(UnitSpawnContext context)
    {
        foreach (UnitController unit in context.Registry.All)
            unit.Movement.SetRoute(unit.Position with { Z = -unit.Position.Z }, unit.Movement.Heading);
    }

    private static void Report(UnitSpawnContext context, double[] milliseconds, long[] bytes)
    {
        Array.Sort(milliseconds);
        int count = milliseconds.Length;
        Console.WriteLine($"{context.Registry.Count} units, {count} steps: median {milliseconds[count / 2]:0.00} ms, "
            + $"95 % {milliseconds[count * 95 / 100]:0.00} ms, worst {milliseconds[^1]:0.00} ms");
        Console.WriteLine($"allocated: {bytes.Sum()} bytes in {bytes.Count(amount => amount > 0)} of the steps");
        for (var system = PerfProbe.Sys.Units; system < PerfProbe.Sys.Count; system++)
        {
            PerfProbe.Drain(system, out double total, out double peak);
            if (total > 0)
                Console.WriteLine($"  {PerfProbe.Name(system),-10} {total / count:0.000} ms a step, longest {peak:0.00} ms");
        }

        int shots = 0;
        int busy = 0;
        foreach (UnitController unit in context.Registry.All)
        {
            shots += unit.Combat.ShotsFired;
            busy += unit.Combat.HasTarget ? 1 : 0;
        }

        Console.WriteLine($"{shots} shots so far, {busy} units have a target, {context.Projectiles!.HitCount} hits");
    }
}

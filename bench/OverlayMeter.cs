using System.Diagnostics;

namespace Drovnik.Bench;

/// <summary>What the battle's overlay costs a frame while two armies fight and all own units are selected, and the minimap alone.</summary>
internal static class OverlayMeter
{
    private const float Step = 1 / 60f;
    private const int WarmUpSteps = 600, MeasuredSteps = 1200;

    public static void Run(int unitsASide)
    {
        using var host = new HeadlessHost();
        GameBootstrap game = new SceneObject("Game").Add(new GameBootstrap());
        while (game.Round != GameBootstrap.RoundState.Running) host.Step(Step);
        PerfProbe.Immortal = true;
        foreach (Team side in (Team[])[Team.Player, Team.Enemy])
            game.SpawnArmy(side, game.HomeOf(side) * 0.4f, unitsASide * 3 / 4, unitsASide / 4, 3.6f, Vector3.Zero);
        game.Selection.SelectArmy();
        host.Step(Step, WarmUpSteps);

        PerfProbe.Enable(true);
        double[] frames = new double[MeasuredSteps];
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < MeasuredSteps; i++)
        {
            host.Step(Step);
            PerfProbe.Drain(PerfProbe.Sys.Hud, out frames[i], out _);
        }
        long allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        Print($"Overlay, {game.Units.Count} units, {game.Selection.Count} selected", frames);
        Console.WriteLine($"The whole game allocated {allocated} bytes in these frames");

        MinimapPanel map = game.UI.Minimap;
        Measure("Minimap, view at rest", () => map.Tick(1f));
        Measure("Minimap, view turning", () =>
        {
            game.CameraRig.SetYaw(game.CameraRig.Yaw + 1f);
            map.Tick(1f);
        });
    }

    private static void Measure(string title, Action refresh)
    {
        for (int i = 0; i < WarmUpSteps; i++) refresh();
        double[] times = new double[MeasuredSteps];
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < MeasuredSteps; i++)
        {
            long start = Stopwatch.GetTimestamp();
            refresh();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        long allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        Print($"{title}, {allocated / MeasuredSteps} bytes allocated each time", times);
    }

    private static void Print(string title, double[] times)
    {
        Array.Sort(times);
        Console.WriteLine($"{title}: median {times[times.Length / 2]:0.000} ms, 95 % {times[times.Length * 95 / 100]:0.000} ms, worst {times[^1]:0.00} ms");
    }
}

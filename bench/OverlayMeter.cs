/*
 * Stages a battle on a headless host and prints how long its overlay takes in each step, then how
 * long one refresh of the minimap takes. Run warms the game up before it turns the probe on, and
 * times the minimap on the same game once the battle's measured steps are over. Both parts fill an
 * array of times that Print sorts and sums up.
 */
using System.Diagnostics;

namespace Drovnik.Bench;

/// <summary>What the battle's overlay costs a frame while two armies fight and all own units are selected, and the minimap alone.</summary>
internal static class OverlayMeter
{
    private const int WarmUpSteps = 600, MeasuredSteps = 1200;

    public static void Run(int unitsASide)
    {
        using HeadlessHost host = new();
        GameBootstrap game = StagedBattle.Start(host, unitsASide, spacing: 3.6f);
        PerfProbe.Immortal = true;
        game.Selection.SelectArmy();
        host.Step(StagedBattle.Step, WarmUpSteps);

        PerfProbe.Enable(true);
        double[] frames = new double[MeasuredSteps];
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < MeasuredSteps; i++)
        {
            host.Step(StagedBattle.Step);
            PerfProbe.Drain(PerfProbe.Sys.Hud, out frames[i], out _);
        }
        // Counts this thread only; the array of results was made before the first reading and
        // stays out of the sum.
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
        // Untimed calls come first, so that compiling and first-use work stay out of the times.
        for (int i = 0; i < WarmUpSteps; i++)
            refresh();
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
        // Sorts the caller's array in place. Of 1200 values the median is at index 600, the 95 %
        // mark at 1140 and the worst at 1199.
        Array.Sort(times);
        Console.WriteLine($"{title}: median {times[times.Length / 2]:0.000} ms, 95 % {times[times.Length * 95 / 100]:0.000} ms, worst {times[^1]:0.00} ms");
    }
}

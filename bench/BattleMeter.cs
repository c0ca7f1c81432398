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

    public static void Run(int unitsASide)
    {
        using var host = new HeadlessHost();
        var stage = new BattleStage(null, new SceneObject("Camera").Add(new Camera()), unitsASide);
        PerfProbe.Immortal = true;
        for (int step = 0; step < WarmUpSteps; step++)
        {
            if (step % StepsBetweenOrders == 0)
                stage.Cross();

            host.Step(Step);
        }

        PerfProbe.Enable(true);
        double[] milliseconds = new double[MeasuredSteps];
        long[] bytes = new long[MeasuredSteps];
        for (int step = 0; step < MeasuredSteps; step++)
        {
            if (step % StepsBetweenOrders == 0)
                stage.Cross();

            long allocated = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            host.Step(Step);
            milliseconds[step] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            bytes[step] = GC.GetAllocatedBytesForCurrentThread() - allocated;
        }

        Report(stage.Context, milliseconds, bytes);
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

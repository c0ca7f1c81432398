using System.Diagnostics;

namespace Drovnik.Bench;

/// <summary>
/// The whole game without a window, in steps of 1/60 s: two armies under orders fight in the middle of the usual map.
/// Nobody dies, so that every step has as much to do as the last. It prints what a step costs and allocates, then where
/// the time goes.
/// </summary>
internal static class BattleMeter
{
    private const int WarmUpSteps = 1800;
    private const int MeasuredSteps = 1200;
    private const int StepsBetweenOrders = 600;

    public static void Run(int unitsASide)
    {
        using HeadlessHost host = new();
        GameBootstrap game = StagedBattle.Start(host, unitsASide, spacing: 3.6f);
        PerfProbe.Immortal = true;
        Measure(host, game.Units, WarmUpSteps);
        Print("Without probes", Measure(host, game.Units, MeasuredSteps));
        PerfProbe.Enable(true);
        Print("With probes", Measure(host, game.Units, MeasuredSteps));
        PrintSystems();
        Console.WriteLine($"{game.Units.Count} units, {game.Units.All.Count(unit => unit.Combat.HasTarget)} of them with a target, "
            + $"{game.Units.All.Sum(unit => unit.Combat.ShotsFired)} shots so far");
    }

    /// <summary>Milliseconds and allocated bytes of each step. The orders between them are not counted.</summary>
    private static (double Milliseconds, long Bytes)[] Measure(HeadlessHost host, UnitRegistry units, int count)
    {
        (double, long)[] steps = new (double, long)[count];
        for (int step = 0; step < count; step++)
        {
            if (step % StepsBetweenOrders == 0)
                StagedBattle.Advance(units);

            long allocated = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            host.Step(StagedBattle.Step);
            double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            steps[step] = (milliseconds, GC.GetAllocatedBytesForCurrentThread() - allocated);
        }

        return steps;
    }

    private static void Print(string title, (double Milliseconds, long Bytes)[] steps)
    {
        double[] times = [.. steps.Select(step => step.Milliseconds).Order()];
        Console.WriteLine($"{title}: median {times[times.Length / 2]:0.00} ms, 95 % {times[times.Length * 95 / 100]:0.00} ms, "
            + $"worst {times[^1]:0.00} ms; {steps.Sum(step => step.Bytes)} bytes allocated in {steps.Count(step => step.Bytes > 0)} of {steps.Length} steps");
    }

    private static void PrintSystems()
    {
        for (PerfProbe.Sys system = PerfProbe.Sys.Units; system < PerfProbe.Sys.Count; system++)
        {
            PerfProbe.Drain(system, out double total, out double peak);
            if (total > 0)
                Console.WriteLine($"  {PerfProbe.Name(system),-10} {total / MeasuredSteps:0.000} ms a step, longest {peak:0.00} ms");
        }
    }
}

/*
 * Plays a machine match long enough for bases to grow, tops up each machine side's army near the
 * middle, and then reads the probes after each frame. MachineMatch supplies the game and its
 * steps; the local side is cleared there, so only the sides after it are filled. Probes go on
 * after the warm-up, which keeps the preparation out of the figures.
 */
namespace Drovnik.Bench;

/// <summary>
/// What the brains of five machine sides of the highest level cost while their armies fight each other in the middle of
/// the map, beside their running bases. Nobody dies, so that every frame has as much to think about as the last.
/// </summary>
internal static class BrainMeter
{
    private const float Step = 1 / 60f;
    private const int WarmUpSeconds = 20;
    private const int MeasuredFrames = 60 * 60;

    private static readonly UnitKind[] Mix =
        [UnitKind.Vanguard, UnitKind.Ranger, UnitKind.RifleSquad, UnitKind.RocketSquad, UnitKind.Harrier, UnitKind.Hornet, UnitKind.Skyguard, UnitKind.Bulwark];

    public static void Run(int unitsASide)
    {
        AIDifficulty[] levels = [.. Enumerable.Repeat(AIDifficulty.Professional, Teams.Count - 1)];
        using MachineMatch match = new(new(0, levels));
        GameBootstrap game = match.Game;
        match.Run(300f);
        PerfProbe.Immortal = true;
        foreach (Team side in Teams.All[1..])
        {
            UnitReserve reserve = game.ReserveOf(side)!;
            // Counts on from the armed units still alive, so a side that has enough gets none.
            // With 6 alive and 10 wanted, i runs from 6 to 9 and takes Mix[6], Mix[7], Mix[0] and
            // Mix[1].
            for (int i = game.Units.Of(side).Count(unit => !unit.IsDead && unit.Profile.Armed); i < unitsASide; i++)
            {
                UnitKind kind = Mix[i % Mix.Length];
                reserve.EnsureStock(kind, 1);
                // Rows of ten, 4 apart, around a point at 35 % of the way from the origin to the
                // side's home. The division i / 10 is whole: unit 23 stands at column 3, row 2, an
                // offset of (-6, -10).
                game.DeployFromReserve(side, kind, game.HomeOf(side) * 0.35f + new Vector3(i % 10 - 4.5f, 0f, i / 10 - 4.5f) * 4f, 0f);
            }
        }

        match.Run(WarmUpSeconds);
        PerfProbe.Enable(true);
        double[] frames = new double[MeasuredFrames];
        PerfProbe.Sys[] brains = [PerfProbe.Sys.ArmyAI, PerfProbe.Sys.BaseAI, PerfProbe.Sys.Other];
        double[] totals = new double[brains.Length];
        for (int frame = 0; frame < frames.Length; frame++)
        {
            match.Frame(Step);
            for (int i = 0; i < brains.Length; i++)
            {
                // Draining in each frame is what gives a time per frame; the totals keep the order
                // of the brains array, on which the last line of output relies.
                PerfProbe.Drain(brains[i], out double milliseconds, out _);
                frames[frame] += milliseconds;
                totals[i] += milliseconds;
            }
        }

        Array.Sort(frames);
        Console.WriteLine($"{game.Units.All.Count(unit => !unit.IsDead && unit.Profile.Armed)} armed units of {game.SidesStanding()} sides, "
            + $"{game.Units.All.Count(unit => unit.Combat.HasTarget)} with a target");
        Console.WriteLine($"all brains: {frames.Average():0.000} ms a frame, 99 % {frames[frames.Length * 99 / 100]:0.00} ms, longest {frames[^1]:0.00} ms");
        Console.WriteLine($"armies {totals[0] / frames.Length:0.000}, bases {totals[1] / frames.Length:0.000}, "
            + $"advisers with the rest of the root {totals[2] / frames.Length:0.000}");
    }
}

using System.Diagnostics;

namespace Drovnik;

/// <summary>
/// The stopwatch of the timed systems. Each brackets its work with <see cref="Begin"/> and <see cref="End"/>; brackets
/// may nest, and an inner one's time counts in the outer one too. While off, a bracket costs one test.
/// Main thread only.
/// </summary>
public static class PerfProbe
{
    public enum Sys
    {
        Units,
        Buildings,
        Projectiles,
        Effects,
        Popups,
        Tracks,
        Fog,
        ArmyAI,
        BaseAI,
        Hud,
        Audio,
        Camera,
        Net,
        Lights,
        Other,
        Nav,
        UnitGrid,
        UnitMove,
        UnitSeparate,
        UnitCombat,
        UnitScan,
        UnitBody,
        UnitWreck,
        UnitRoute,
        UnitSteer,
        UnitGround,
        UnitApply,
        Count,
    }

    private static readonly string[] Names =
    [
        "units", "buildings", "bolts", "fx", "popups", "tracks", "fog", "armyAI", "baseAI", "hud", "audio", "camera",
        "net", "lights", "other", "nav", "u.grid", "u.move", "u.sep", "u.combat", "u.scan", "u.body", "u.wreck",
        "u.route", "u.steer", "u.ground", "u.apply",
    ];

    private static readonly long[] Ticks = new long[(int)Sys.Count];
    private static readonly long[] Peak = new long[(int)Sys.Count];

    /// <summary>While true, a blow that would kill a unit or a building refills its hit points instead.</summary>
    public static bool Immortal;

    public static bool Enabled { get; private set; }

    /// <summary>Turns the stopwatch on or off and forgets what it has measured.</summary>
    public static void Enable(bool on)
    {
        Enabled = on;
        Array.Clear(Ticks);
        Array.Clear(Peak);
    }

    /// <summary>A stamp for <see cref="End"/>; 0, which End ignores, while the stopwatch is off.</summary>
    public static long Begin() => Enabled ? Stopwatch.GetTimestamp() : 0;

    public static void End(Sys sys, long start)
    {
        if (start == 0)
            return;

        long elapsed = Stopwatch.GetTimestamp() - start;
        Ticks[(int)sys] += elapsed;
        if (elapsed > Peak[(int)sys])
            Peak[(int)sys] = elapsed;
    }

    public static string Name(Sys sys) => Names[(int)sys];

    /// <summary>The total and the longest single bracket since the last drain, in milliseconds.</summary>
    public static void Drain(Sys sys, out double totalMs, out double peakMs)
    {
        totalMs = Ticks[(int)sys] * 1000.0 / Stopwatch.Frequency;
        peakMs = Peak[(int)sys] * 1000.0 / Stopwatch.Frequency;
        Ticks[(int)sys] = 0;
        Peak[(int)sys] = 0;
    }
}

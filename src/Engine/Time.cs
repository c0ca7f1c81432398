using System.Diagnostics;

namespace Drovnik.Engine;

/// <summary>The frame's clocks, advanced by the host only.</summary>
public static class Time
{
    private static readonly long StartTicks = Stopwatch.GetTimestamp();

    /// <summary>Seconds of game time in this frame: scaled, and never more than the host's limit.</summary>
    public static float Delta { get; private set; }
    /// <summary>Real seconds since the last frame, however long it took.</summary>
    public static float UnscaledDelta { get; private set; }
    /// <summary>The game clock: the sum of all <see cref="Delta"/>.</summary>
    public static float Now => (float)NowExact;
    public static double NowExact { get; private set; }
    public static double UnscaledNow { get; private set; }
    public static int Frame { get; private set; }

    /// <summary>0 stops the game clock, 1 is ordinary.</summary>
    public static float Scale { get; set; } = 1f;

    /// <summary>Real seconds since the engine woke up, right after the start of the process; read at this moment.</summary>
    public static double SinceStart => Stopwatch.GetElapsedTime(StartTicks).TotalSeconds;

    internal static void Advance(float realSeconds, float longestStep)
    {
        UnscaledDelta = realSeconds;
        UnscaledNow += realSeconds;
        Delta = MathF.Min(realSeconds, longestStep) * Scale;
        NowExact += Delta;
        Frame++;
    }

    internal static void Reset()
    {
        (Delta, UnscaledDelta, NowExact, UnscaledNow, Frame, Scale) = (0f, 0f, 0d, 0d, 0, 1f);
    }
}

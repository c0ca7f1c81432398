using System.Diagnostics;

namespace Drovnik.Engine;

/// <summary>No window, no graphics, silent sound that keeps time. The caller steps its clock, or lets it run.</summary>
public sealed class HeadlessHost : Host
{
    /// <summary>Frames a second at most while it runs by itself.</summary>
    public int FrameRate { get; init; } = 60;

    /// <summary>One whole frame that takes this many seconds of real time. What was fed to <see cref="Input"/> before counts in it.</summary>
    public void Step(float seconds) => Frame(seconds);

    public void Step(float seconds, int times)
    {
        for (int i = 0; i < times; i++)
            Frame(seconds);
    }

    protected override void WaitForNextFrame(long frameStart)
    {
        TimeSpan left = TimeSpan.FromSeconds(1d / FrameRate) - Stopwatch.GetElapsedTime(frameStart);
        if (left > TimeSpan.Zero)
            Thread.Sleep(left);
    }
}

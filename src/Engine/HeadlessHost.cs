namespace Drovnik.Engine;

/// <summary>No window, no graphics, silent sound that keeps time, a clock that the caller steps.</summary>
public sealed class HeadlessHost : Host
{
    /// <summary>One whole frame that takes this many seconds of real time. What was fed to <see cref="Input"/> before counts in it.</summary>
    public void Step(float seconds) => Frame(seconds);

    public void Step(float seconds, int times)
    {
        for (int i = 0; i < times; i++)
            Frame(seconds);
    }
}

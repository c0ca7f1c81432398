namespace Drovnik.Engine;

/// <summary>
/// Owns platform, clock, scene and frame. A window or nothing stands behind it; everything above starts the same way.
/// </summary>
public abstract class Host : IDisposable
{
    /// <summary>A stall is one long frame, but the game never moves on by more than this at once, seconds.</summary>
    public const float LongestStep = 0.2f;

    public Scene Scene { get; } = new();

    /// <summary>Ends the program at the end of the frame, when log and output are written.</summary>
    public static void Quit(int exitCode = 0) => QuitWith = exitCode;
    public static int? QuitWith { get; protected set; }

    /// <summary>The host that runs now.</summary>
    public static Host? Current { get; protected set; }

    /// <summary>The next finished frame as pixels, row 0 at the bottom; null where nothing is drawn.</summary>
    public virtual void Capture(Action<Color32[]?, int, int> done) => done(null, 0, 0);

    public virtual void Dispose() => GC.SuppressFinalize(this);
}

/// <summary>No window, no graphics, silent sound that keeps time, a clock that the caller steps.</summary>
public sealed class HeadlessHost : Host
{
    /// <summary>One whole frame that takes this many seconds of game and real time.</summary>
    public void Step(float seconds) { }
}

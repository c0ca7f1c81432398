using System.Diagnostics;

namespace Drovnik.Engine;

/// <summary>
/// Owns platform, clock, scene and frame. A window or nothing stands behind it; everything above starts the same way.
/// </summary>
public abstract class Host : IDisposable
{
    /// <summary>A stall is one long frame, but the game never moves on by more than this at once, seconds.</summary>
    public const float LongestStep = 0.2f;

    private static int? _quitWith;

    protected Host()
    {
        _quitWith = null;
        Current = this;
        Scene.Current = Scene;
        Time.Reset();
        Input.Reset();
        Storage.Open();
    }

    /// <summary>The host that runs now.</summary>
    public static Host? Current { get; private set; }

    public Scene Scene { get; } = new();

    /// <summary>What mixes the sound and hands it to a device, or to nobody.</summary>
    public AudioMixer Sound { get; } = new();

    /// <summary>
    /// Seconds that each frame of <see cref="Run"/> counts, however long it takes; the frames follow each other without a pause,
    /// and nobody hears them. Null for real time.
    /// </summary>
    public virtual float? FixedStep { get; set; }

    /// <summary>Whether frames are drawn. Turned off while nobody looks, the rest of the frame goes on as ever.</summary>
    public bool IsDrawing { get; set; } = true;

    /// <summary>The exit code, once somebody has asked to end.</summary>
    public static int? QuitCode => _quitWith;

    /// <summary>Ends the program at the end of the frame. The first code asked for counts.</summary>
    public static void Quit(int exitCode = 0) => _quitWith ??= exitCode;

    /// <summary>Frames until somebody quits, or the system asks the program to end; the exit code. The player's settings are saved in any case.</summary>
    public int Run()
    {
        using EndSignals signals = new();
        try
        {
            long last = Stopwatch.GetTimestamp();
            while (QuitCode == null)
            {
                long now = Stopwatch.GetTimestamp();
                Frame(FixedStep ?? (float)Stopwatch.GetElapsedTime(last, now).TotalSeconds);
                last = now;
                if (signals.Came)
                    Quit();
                if (FixedStep == null)
                    WaitForNextFrame(now);
            }
            return QuitCode.Value;
        }
        finally
        {
            Preferences.Save();
        }
    }

    /// <summary>One whole frame, so many seconds after the last.</summary>
    protected void Frame(float seconds)
    {
        PollEvents();
        Time.Advance(seconds, LongestStep);
        Scene.Update();
        Scene.Routines.Step(endOfFrame: false);
        Scene.LateUpdate();
        Scene.SweepDestroyed();
        Sound.Update(seconds);
        if (IsDrawing)
            Draw();
        Scene.Routines.Step(endOfFrame: true);
        Input.BeginFrame();
    }

    /// <summary>Feeds <see cref="Input"/> and <see cref="Device"/> with what has happened since the last frame.</summary>
    protected virtual void PollEvents() { }

    /// <summary>World, post-processing, canvases, and the finished picture onto the screen.</summary>
    protected virtual void Draw() { }

    /// <summary>Holds the frame rate; <paramref name="frameStart"/> is a <see cref="Stopwatch"/> stamp.</summary>
    protected virtual void WaitForNextFrame(long frameStart) { }

    /// <summary>The next drawn frame as pixels, row 0 at the bottom; null where nothing is drawn.</summary>
    public virtual void Capture(Action<Color32[]?, int, int> done) => done(null, 0, 0);

    /// <summary>What a camera sees at this moment, drawn into its own target at once; row 0 at the bottom, null where nothing is drawn.</summary>
    public virtual Color32[]? Picture(Camera camera) => null;

    public virtual void Dispose()
    {
        Sound.Dispose();
        if (Current == this)
            Current = null;
        GC.SuppressFinalize(this);
    }
}

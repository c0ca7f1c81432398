/*
 * Runs the engine's frames in a window with OpenGL. The constructor builds window, device,
 * renderer and speaker in that order, since each graphics part needs the one before. In a frame,
 * PollEvents takes the starting readings, Draw renders the scene, answers pending captures,
 * publishes the statistics and shows the result, and WaitForNextFrame sleeps off the time left.
 * Picture renders a single camera into its own target, apart from that sequence.
 */
using System.Diagnostics;

namespace Drovnik.Engine;

/// <summary>The game in a window of the desktop, or, where there is no screen, drawn into memory.</summary>
public sealed class WindowHost : Host
{
    private static readonly string[] SoftwareRenderers = ["llvmpipe", "softpipe", "software", "GDI Generic", "Basic Render"];

    private readonly Window _window;
    private readonly Graphics _graphics;
    private readonly SceneRenderer _renderer;
    private readonly GpuClock _gpuClock;
    private readonly Speaker _speaker;
    /// <summary>
    /// Requests waiting for the next Draw, joined in one delegate; null when there are none.
    /// </summary>
    private Action<Color32[]?, int, int>? _capture;
    private long _frameStart, _allocatedBefore;

    /// <summary>Throws <see cref="NoGraphicsException"/> when this machine can't draw the game. An invisible window serves tests and measurements.</summary>
    public WindowHost(string title, int width = 1280, int height = 720, bool visible = true)
    {
        _window = new Window(title, width, height, visible);
        GlDevice gl = new(Window.FindGlFunction);
        // Major and minor become one number: 3.2 gives 32 and is refused, 3.3 gives 33 and passes.
        if (gl.Major * 10 + gl.Minor < 33)
            throw new NoGraphicsException($"it offers only OpenGL {gl.Major}.{gl.Minor} ({gl.Name})");
        _graphics = new Graphics(gl);
        _renderer = new SceneRenderer(_graphics);
        _gpuClock = new GpuClock(gl);
        Device.GpuName = gl.Name;
        Device.GraphicsApi = "OpenGL " + gl.Version;
        Device.IsSoftwareRenderer = SoftwareRenderers.Any(name => gl.Name.Contains(name, StringComparison.OrdinalIgnoreCase));
        _speaker = new Speaker(Sound);
    }

    public override float? FixedStep
    {
        get => base.FixedStep;
        set
        {
            base.FixedStep = value;
            // Sound plays only while the step follows real time; any fixed step turns the speaker
            // off.
            _speaker.IsOn = value == null;
        }
    }

    /// <inheritdoc cref="Window.KeepAtLeast"/>
    public void KeepAtLeast(int width, int height) => _window.KeepAtLeast(width, height);

    /// <summary>For measurements, which draw past the scene.</summary>
    internal Graphics Graphics => _graphics;

    /// <summary>One frame, when somebody else keeps the loop.</summary>
    internal void Step(float seconds) => Frame(seconds);

    internal void Show() => _window.Show();

    protected override void PollEvents()
    {
        // Both readings come before the events are polled, so handling them counts towards the
        // frame in FinishStatistics.
        _frameStart = Stopwatch.GetTimestamp();
        _allocatedBefore = GC.GetAllocatedBytesForCurrentThread();
        _window.PollEvents();
        if (_window.CloseRequested)
            Quit();
    }

    protected override void Draw()
    {
        (int width, int height) = ((int)Device.ScreenSize.X, (int)Device.ScreenSize.Y);
        _gpuClock.Begin();
        _renderer.Draw(Scene, width, height);
        _gpuClock.End();
        if (_capture is { } done)
        {
            // Cleared before the call, so a callback that asks for another capture gets the next
            // frame instead of losing its request.
            _capture = null;
            Color32[] pixels = new Color32[width * height];
            _graphics.Gl.ReadPixels(width, height, pixels);
            done(pixels, width, height);
        }
        // Comes before Show, which keeps the time spent there out of MainThread.
        FinishStatistics();
        _window.Show();
    }

    private void FinishStatistics()
    {
        FrameStatistics counted = _graphics.Counted;
        counted.Gpu = _gpuClock.Milliseconds;
        counted.MainThread = (float)Stopwatch.GetElapsedTime(_frameStart).TotalMilliseconds;
        // Counts this thread alone, including the pixel array of a capture made in this frame.
        counted.AllocatedBytes = GC.GetAllocatedBytesForCurrentThread() - _allocatedBefore;
        FrameStatistics.Last = counted;
    }

    protected override void WaitForNextFrame(long frameStart)
    {
        if (Quality.FrameRate <= 0)
            return;
        // At 60 frames a second a frame has 16.7 ms; after 10 ms of work, 6.7 ms are left to
        // sleep.
        double left = 1d / Quality.FrameRate - Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
        if (left > 0d)
            Window.Sleep(left);
    }

    public override void Capture(Action<Color32[]?, int, int> done) => _capture += done;

    public override Color32[]? Picture(Camera camera)
    {
        if (camera.Target is not { } target)
            throw new InvalidOperationException($"Camera {camera.Owner.Name} has no target to draw into");
        _renderer.Draw(camera, Scene);
        // ReadPixels reads what is bound, so the camera's finished target must be bound after
        // drawing and before reading.
        GpuTarget.Of(target, _graphics).Finished.BindForReading();
        Color32[] pixels = new Color32[target.Width * target.Height];
        _graphics.Gl.ReadPixels(target.Width, target.Height, pixels);
        return pixels;
    }

    public override void Dispose()
    {
        _speaker.Dispose();
        base.Dispose();
        _window.Dispose();
    }
}

/// <summary>This machine's driver can't show the game; the message ends a sentence that begins with why.</summary>
public sealed class NoGraphicsException(string reason) : Exception(reason);

namespace Drovnik.Engine;

/// <summary>How long the graphics card works on a frame. Read a few frames late, so that nobody waits for it.</summary>
internal sealed class GpuClock
{
    private const int Late = 4;

    private readonly GlDevice _gl;
    private readonly uint[] _queries = new uint[Late];
    private int _next;

    public GpuClock(GlDevice gl)
    {
        _gl = gl;
        for (int i = 0; i < Late; i++)
            _queries[i] = gl.CreateQuery();
    }

    /// <summary>The newest finished measurement; 0 before the first.</summary>
    public float Milliseconds { get; private set; }

    public void Begin()
    {
        // The very first measurement is left out: Mesa's software renderer answers it with the time since the machine started.
        if (_next > Late && _gl.TryReadTime(_queries[_next % Late], out long nanoseconds))
            Milliseconds = nanoseconds / 1e6f;
        _gl.BeginTime(_queries[_next % Late]);
    }

    public void End()
    {
        _gl.EndTime();
        _next++;
    }
}

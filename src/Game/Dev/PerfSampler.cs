using System.Text;

namespace Drovnik;

/// <summary>Measures the running game over a window of frames and reports it as one line of the log.</summary>
public sealed class PerfSampler : Component
{
    /// <summary>Later frames of a window count in its length only.</summary>
    private const int MostFrames = 16384;

    private readonly float[] _frames = new float[MostFrames];
    private readonly float[] _sorted = new float[MostFrames];
    private readonly StringBuilder _text = new(256);

    private int _count;
    private float _clock;
    private double _mainThread;
    private double _submitting;
    private double _gpu;
    private int _timedFrames;
    private long _allocatedBase;
    private int _collectionsBase;
    private float _sinceLog;

    /// <summary>Seconds between two reports; 0 for none.</summary>
    public float LogEvery { get; set; } = 5f;

    /// <summary>What a window has measured. Times are milliseconds; -1 stands for what could not be measured.</summary>
    public record struct Window()
    {
        public int Frames;
        public float Seconds;
        public float AvgFps;
        public float P50;
        public float P95;
        public float P99;
        public float Max;

        public float MainThread = -1f;
        public float Submitting = -1f;
        public float Gpu = -1f;

        /// <summary>Kilobytes a frame.</summary>
        public float GcAllocKB = -1f;
        public int GcCollections;

        /// <summary>Used by living objects, and taken from the system for them.</summary>
        public long HeapMB = -1;
        public long CommittedMB = -1;

        /// <summary>Of the whole process.</summary>
        public long ResidentMB = -1;

        public int DrawCalls = -1;
        public int MaterialSwitches = -1;
        public int Batches = -1;
        public long Triangles = -1;
        public long Vertices = -1;
        public int ShadowCasters = -1;

        /// <summary>For each busy system its milliseconds a frame and, in brackets, its longest single bracket.</summary>
        public string Systems = "";
    }

    /// <summary>Turns the stopwatch on and begins the first window.</summary>
    public void Begin()
    {
        PerfProbe.Enable(true);
        ResetWindow();
    }

    public void ResetWindow()
    {
        _count = _timedFrames = 0;
        _clock = 0f;
        _mainThread = _submitting = _gpu = 0;
        _allocatedBase = GC.GetTotalAllocatedBytes();
        _collectionsBase = GC.CollectionCount(0);
        for (PerfProbe.Sys system = 0; system < PerfProbe.Sys.Count; system++)
            PerfProbe.Drain(system, out _, out _);
    }

    protected override void Update()
    {
        Sample(Time.UnscaledDelta);
        if (LogEvery <= 0f || _sinceLog < LogEvery)
            return;

        _sinceLog = 0f;
        Log.Info("[PERF]" + Format(Snapshot(reset: true)));
    }

    /// <summary>Counts a frame of that many real seconds.</summary>
    public void Sample(float seconds)
    {
        if (seconds <= 0f)
            return;

        if (_count < MostFrames)
            _frames[_count++] = seconds * 1000f;
        _clock += seconds;
        _sinceLog += seconds;

        FrameStatistics last = FrameStatistics.Last;
        if (last.MainThread <= 0f && last.Gpu <= 0f)
            return;

        _mainThread += last.MainThread;
        _submitting += last.Submitting;
        _gpu += last.Gpu;
        _timedFrames++;
    }

    /// <summary>What the window has measured so far. The times of the systems start anew with each call.</summary>
    public Window Snapshot(bool reset)
    {
        long heap = GC.GetTotalMemory(false);
        Window window = new()
        {
            Frames = _count,
            Seconds = _clock,
            GcCollections = GC.CollectionCount(0) - _collectionsBase,
            HeapMB = heap >> 20,
            // Known as of the last collection; since then it can only have grown with the heap.
            CommittedMB = Math.Max(heap, GC.GetGCMemoryInfo().TotalCommittedBytes) >> 20,
            ResidentMB = ReadResidentMB(),
        };

        if (_count > 0)
        {
            Array.Copy(_frames, _sorted, _count);
            Array.Sort(_sorted, 0, _count);
            window.AvgFps = _count / _clock;
            window.P50 = Percentile(0.5f);
            window.P95 = Percentile(0.95f);
            window.P99 = Percentile(0.99f);
            window.Max = _sorted[_count - 1];
            window.GcAllocKB = (GC.GetTotalAllocatedBytes() - _allocatedBase) / 1024f / _count;
        }

        if (_timedFrames > 0)
        {
            window.MainThread = (float)(_mainThread / _timedFrames);
            window.Submitting = (float)(_submitting / _timedFrames);
            window.Gpu = (float)(_gpu / _timedFrames);
        }

        FrameStatistics last = FrameStatistics.Last;
        if (last.DrawCalls > 0)
        {
            window.DrawCalls = last.DrawCalls;
            window.MaterialSwitches = last.MaterialSwitches;
            window.Batches = last.Batches;
            window.Triangles = last.Triangles;
            window.Vertices = last.Vertices;
            window.ShadowCasters = last.ShadowCasters;
        }

        window.Systems = DrainSystems();
        if (reset)
            ResetWindow();
        return window;
    }

    public static long ReadResidentMB() => Environment.WorkingSet >> 20;

    /// <summary>The line that <see cref="Update"/> logs, without its prefix; what was not measured is left out.</summary>
    public static string Format(in Window w)
    {
        StringBuilder text = new(256);
        text.Append($" fps {w.AvgFps:0.0} | ms p50 {w.P50:0.0} p95 {w.P95:0.0} p99 {w.P99:0.0} max {w.Max:0}");
        if (w.Gpu >= 0f)
            text.Append($" | cpuMain {w.MainThread:0.0} render {w.Submitting:0.0} gpu {w.Gpu:0.0}");
        text.Append(" | gc ");
        if (w.GcAllocKB >= 0f)
            text.Append($"{w.GcAllocKB:0.0}KB/f ");
        text.Append($"{w.GcCollections}x");
        if (w.HeapMB >= 0)
            text.Append($" | mem {w.HeapMB}MB sys {w.CommittedMB}MB");
        if (w.ResidentMB >= 0)
            text.Append($" rss {w.ResidentMB}MB");
        if (w.DrawCalls >= 0)
            text.Append($" | draws {w.DrawCalls} setpass {w.MaterialSwitches} batches {w.Batches}");
        if (w.Triangles >= 0)
            text.Append($" tris {w.Triangles / 1000}k verts {w.Vertices / 1000}k casters {w.ShadowCasters}");
        if (w.Systems.Length > 0)
            text.Append(" | ").Append(w.Systems);
        return text.ToString();
    }

    private float Percentile(float share) => _sorted[Math.Clamp((int)(_count * share), 0, _count - 1)];

    private string DrainSystems()
    {
        _text.Clear();
        for (PerfProbe.Sys system = 0; system < PerfProbe.Sys.Count; system++)
        {
            PerfProbe.Drain(system, out double total, out double peak);
            if (total > 0)
            {
                _text.Append(
                    $"{PerfProbe.Name(system)} {total / Math.Max(1, _count):0.00}({peak:0.0}) ");
            }
        }

        return _text.ToString();
    }
}

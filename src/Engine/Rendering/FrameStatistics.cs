namespace Drovnik.Engine;

/// <summary>Counted where things happen, for the last finished frame.</summary>
public struct FrameStatistics
{
    public int DrawCalls, MaterialSwitches, Batches, Triangles, Vertices, ShadowCasters, VisibleRenderers;
    public long AllocatedBytes;
    /// <summary>Milliseconds: the main thread without waiting, the part of it spent on submitting, and the graphics card (0 when unknown).</summary>
    public float MainThread, Submitting, Gpu;

    public static FrameStatistics Last { get; internal set; }
}

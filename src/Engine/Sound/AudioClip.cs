/*
 * Keeps a sound's samples in memory; Frames is counted once, so it and Seconds outlast the samples
 * that Freed lets go.
 */
namespace Drovnik.Engine;

/// <summary>Sound as plain samples, -1 to 1, channels interleaved.</summary>
public sealed class AudioClip(string name, float[] samples, int channels, int rate) : Asset(name)
{
    public float[] Samples { get; private set; } = samples;
    public int Channels { get; } = channels;
    /// <summary>Frames a second.</summary>
    public int Rate { get; } = rate;
    public int Frames { get; } = samples.Length / channels;
    public float Seconds => (float)Frames / Rate;

    /// <summary>
    /// A voice that has already begun holds the old array itself and reads on from it.
    /// </summary>
    protected override void Freed() => Samples = [];
}

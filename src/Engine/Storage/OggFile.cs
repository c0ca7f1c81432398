/*
 * Decodes a whole Ogg Vorbis file into memory, 8192 frames at most per read.
 */
using NVorbis;

namespace Drovnik.Engine;

internal static class OggFile
{
    public static AudioClip Read(string name, string path)
    {
        using VorbisReader reader = new(path);
        List<float> samples = [];
        float[] buffer = new float[reader.Channels * 8192];
        // A read may fill only part of the buffer, so just that part is kept; 0 means the end.
        for (int read; (read = reader.ReadSamples(buffer, 0, buffer.Length)) > 0;)
            samples.AddRange(buffer.AsSpan(0, read));
        return new AudioClip(name, [.. samples], reader.Channels, reader.SampleRate);
    }
}

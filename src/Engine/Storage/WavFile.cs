/*
 * Converts between WAV bytes and interleaved float samples. Read walks the file's chunks, keeps
 * what the format chunk says, and at the first data chunk hands the bytes to Samples, which scales
 * them to floats for the AudioClip. The format must therefore come before the samples. Write goes
 * the other way and lays down a fixed 44 byte header followed by 16 bit samples.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Drovnik.Engine;

/// <summary>Sound as WAV: 8, 16, 24 and 32 bit whole numbers and 32 bit floats are read, 16 bit is written.</summary>
public static class WavFile
{
    /// <summary>
    /// Extensible holds no sample kind itself; it says that the kind stands further on in the
    /// format chunk.
    /// </summary>
    private const int WholeNumbers = 1, Floats = 3, Extensible = 0xFFFE;

    public static AudioClip Read(string name, ReadOnlySpan<byte> file)
    {
        // The length is tested first because the slices after it would throw on a shorter file.
        if (file.Length < 12 || !file[..4].SequenceEqual("RIFF"u8) || !file[8..12].SequenceEqual("WAVE"u8))
            throw new InvalidDataException("not a WAV file");
        int kind = 0, channels = 0, rate = 0, bits = 0;
        for (int at = 12; at + 8 <= file.Length;)
        {
            ReadOnlySpan<byte> id = file.Slice(at, 4);
            int length = BinaryPrimitives.ReadInt32LittleEndian(file[(at + 4)..]);
            // Sizes of 2 GB and more come out negative here; they end the walk, and the file is
            // refused for want of samples.
            if (length < 0)
                break;
            // A chunk may claim more bytes than the file has left; the body is then cut at the end
            // of the file, so a truncated recording still gives what is there.
            ReadOnlySpan<byte> body = file.Slice(at + 8, Math.Min(length, file.Length - at - 8));
            if (id.SequenceEqual("fmt "u8) && body.Length >= 16)
            {
                kind = BinaryPrimitives.ReadUInt16LittleEndian(body);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(body[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(body[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(body[14..]);
                // The two bytes at offset 24 open the extension's subformat and carry the ordinary
                // kind code, so at least 26 bytes are needed.
                if (kind == Extensible && body.Length >= 26)
                    kind = BinaryPrimitives.ReadUInt16LittleEndian(body[24..]);
            }
            else if (id.SequenceEqual("data"u8))
            {
                // Also catches data without an earlier format chunk, as channels is then still 0.
                if (channels is < 1 or > 8 || rate < 1000)
                    throw new InvalidDataException("no usable format before the samples");
                return new AudioClip(name, Samples(body, kind, bits, channels), channels, rate);
            }
            // Chunks start at even offsets: a body of 5 bytes takes 8 + 5 + 1 = 14.
            at += 8 + length + (length & 1);
        }
        throw new InvalidDataException("no samples");
    }

    private static float[] Samples(ReadOnlySpan<byte> body, int kind, int bits, int channels)
    {
        // Fewer than 8 bits give size 0, which would divide by zero below.
        int size = bits / 8;
        if (size == 0)
            throw new InvalidDataException($"{bits} bits a sample");
        // Whole-number division drops an incomplete last frame: 11 bytes of 16 bit stereo make 11
        // / 2 = 5 values, 5 / 2 = 2 frames, so 4 samples.
        float[] samples = new float[body.Length / size / channels * channels];
        for (int i = 0; i < samples.Length; i++)
        {
            ReadOnlySpan<byte> at = body.Slice(i * size, size);
            // Whole numbers are scaled to -1 up to just under 1. 8 bit samples are unsigned with
            // silence at 128. 24 bit ones are shifted into the top three bytes, so that their sign
            // lands in the int's sign bit: 00 00 C0 becomes -0.5. Floats pass unscaled.
            samples[i] = (kind, bits) switch
            {
                (WholeNumbers, 8) => (at[0] - 128) / 128f,
                (WholeNumbers, 16) => BinaryPrimitives.ReadInt16LittleEndian(at) / 32768f,
                (WholeNumbers, 24) => (at[0] << 8 | at[1] << 16 | at[2] << 24) / 2147483648f,
                (WholeNumbers, 32) => BinaryPrimitives.ReadInt32LittleEndian(at) / 2147483648f,
                (Floats, 32) => BinaryPrimitives.ReadSingleLittleEndian(at),
                _ => throw new InvalidDataException($"samples of kind {kind} with {bits} bits"),
            };
        }
        return samples;
    }

    public static byte[] Write(ReadOnlySpan<float> samples, int channels, int rate)
    {
        using MemoryStream file = new(44 + samples.Length * 2);
        using BinaryWriter writer = new(file);
        writer.Write("RIFF"u8);
        // The size leaves out the 8 bytes up to and including itself: 44 - 8 = 36, plus the
        // samples.
        writer.Write(36 + samples.Length * 2);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)WholeNumbers);
        writer.Write((short)channels);
        writer.Write(rate);
        // Bytes a second, then bytes a frame; both follow from 2 bytes a sample.
        writer.Write(rate * channels * 2);
        writer.Write((short)(channels * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(samples.Length * 2);
        // Clamping comes before the cast, so loud samples flatten at 32767 or -32767 and don't
        // wrap round to the other sign.
        short[] whole = new short[samples.Length];
        for (int i = 0; i < whole.Length; i++)
            whole[i] = (short)MathF.Round(Math.Clamp(samples[i], -1f, 1f) * 32767f);
        writer.Write(MemoryMarshal.AsBytes(whole.AsSpan()));
        return file.ToArray();
    }
}

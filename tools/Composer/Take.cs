namespace Drovnik.Composer;

/// <summary>A stretch of sound onto which instruments are laid, one note or stroke at a time.</summary>
public sealed class Take(float seconds, int seed, float peak = 0.8f, bool loops = false)
{
    public const int Rate = SoundLibrary.SampleRate;

    private readonly float[] _data = new float[(int)(seconds * Rate)];
    private readonly Random _random = new(seed);

    public float Seconds => seconds;

    /// <summary>Adds a source of samples, asked by its own time, from a moment on; in a loop it runs over the end into the start.</summary>
    public Take Add(float at, float length, Func<float, float> source, float volume = 1f)
    {
        int from = (int)(at * Rate), count = (int)(length * Rate);
        for (int i = 0; i < count; i++)
        {
            int to = from + i;
            if (to >= _data.Length && !loops)
                break;
            _data[to % _data.Length] += volume * source(i / (float)Rate);
        }
        return this;
    }

    private float Noise() => _random.NextSingle() * 2f - 1f;

    private static float Fall(float t, float attack, float decay) => SoundLibrary.Envelope(t, attack, decay);

    /// <summary>A relay: a dry snap over a small knock.</summary>
    public Take Relay(float at, float snapHz = 3400f, float knockHz = 260f, float volume = 1f)
    {
        SoundLibrary.Svf filter = default;
        return Add(at, 0.09f, t =>
        {
            filter.Process(Noise(), snapHz, 1.8f);
            return 1.7f * filter.Band * Fall(t, 0.0003f, 0.005f) + 0.5f * MathF.Sin(MathF.Tau * knockHz * t) * Fall(t, 0.0006f, 0.014f);
        }, volume);
    }

    /// <summary>A radio's tone, gliding from one pitch to the other.</summary>
    public Take Tone(float at, float length, float fromHz, float toHz, float volume = 1f)
    {
        float phase = 0f;
        return Add(at, length + 0.05f, t =>
        {
            phase += (fromHz + (toHz - fromHz) * MathF.Min(t / length, 1f)) / Rate;
            float level = MathF.Min(t / 0.004f, 1f) * MathF.Min(1f, MathF.Max(0f, (length - t) / 0.02f));
            return 0.5f * level * (MathF.Sin(MathF.Tau * phase) + 0.22f * MathF.Sin(3f * MathF.Tau * phase));
        }, volume);
    }

    /// <summary>The carrier of a radio opening or closing.</summary>
    public Take Squelch(float at, float length, float volume = 1f)
    {
        SoundLibrary.Svf filter = default;
        return Add(at, length, t =>
        {
            filter.Process(Noise(), 2300f, 1.1f);
            return filter.Band * MathF.Min(t / 0.002f, 1f) * MathF.Min(1f, (length - t) / 0.008f);
        }, volume);
    }

    /// <summary>A muted field horn: bright at its start, warm after.</summary>
    public Take Horn(float at, float length, float hz, float volume = 1f)
    {
        SoundLibrary.Svf filter = default;
        float first = 0f, second = 0f;
        return Add(at, length + 0.35f, t =>
        {
            float vibrato = 1f + 0.004f * MathF.Sin(MathF.Tau * 5.2f * t) * MathF.Min(t / 0.5f, 1f);
            first += hz * vibrato / Rate;
            second += hz * 1.004f * vibrato / Rate;
            float saw = first % 1f * 2f - 1f + (second % 1f * 2f - 1f) * 0.8f;
            float bright = 1f + 3.2f * Fall(t, 0.035f, 0.16f) + 1.2f * MathF.Min(t / length, 1f);
            filter.Process(saw, hz * bright * 1.35f, 0.85f);
            float level = MathF.Min(t / 0.028f, 1f) * (t < length ? 1f - 0.25f * MathF.Min(t / 0.4f, 1f) : 0.75f * MathF.Exp((length - t) / 0.07f));
            return 0.42f * filter.Low * level;
        }, volume);
    }

    /// <summary>One stroke on a field drum with its snares.</summary>
    public Take Snare(float at, float volume = 1f)
    {
        SoundLibrary.Svf filter = default;
        return Add(at, 0.3f, t =>
        {
            filter.Process(Noise(), 2900f, 0.7f);
            return 0.9f * filter.Band * Fall(t, 0.0006f, 0.05f) + 0.55f * MathF.Sin(MathF.Tau * 196f * t) * Fall(t, 0.0008f, 0.035f);
        }, volume);
    }

    public Take Drum(float at, float hz = 52f, float volume = 1f)
    {
        float phase = 0f;
        return Add(at, 1.1f, t =>
        {
            phase += hz * (1f + 1.4f * MathF.Exp(-30f * t)) / Rate;
            return MathF.Sin(MathF.Tau * phase) * Fall(t, 0.002f, 0.2f);
        }, volume);
    }

    /// <summary>Struck steel: a latch, a plate, a medal, by its pitch.</summary>
    public Take Steel(float at, float hz, float decay, float volume = 1f)
    {
        return Add(at, decay * 6f, t =>
            0.5f * MathF.Sin(MathF.Tau * hz * t) * Fall(t, 0.0006f, decay)
            + 0.26f * MathF.Sin(MathF.Tau * hz * 2.76f * t) * Fall(t, 0.0006f, decay * 0.55f)
            + 0.14f * MathF.Sin(MathF.Tau * hz * 5.4f * t) * Fall(t, 0.0006f, decay * 0.3f), volume);
    }

    /// <summary>Air or steam through a valve.</summary>
    public Take Air(float at, float length, float hz, float volume = 1f)
    {
        SoundLibrary.Svf filter = default;
        return Add(at, length, t =>
        {
            filter.Process(Noise(), hz * (1f + 0.5f * t / length), 0.9f);
            float shape = MathF.Sin(MathF.PI * MathF.Sqrt(t / length));
            return filter.Band * shape * shape;
        }, volume);
    }

    /// <summary>A steady layer of filtered noise for a loop; its swell fits the loop's length.</summary>
    public Take Bed(float hz, float resonance, float swell, int swells, float volume)
    {
        SoundLibrary.Svf filter = default;
        const float blend = 1f;
        // The last second fades out while another one, run on past the end, fades in over the start.
        return Add(0f, seconds + blend, t =>
        {
            filter.Process(Noise(), hz, resonance);
            float edge = t < blend ? MathF.Sqrt(t / blend) : t > seconds ? MathF.Sqrt(MathF.Max(0f, 1f - (t - seconds) / blend)) : 1f;
            return (filter.Low + filter.Band) * edge * (1f + swell * MathF.Sin(MathF.Tau * swells * t / seconds));
        }, volume);
    }

    /// <summary>A hum whose frequency fits the loop.</summary>
    public Take Hum(float hz, float volume)
    {
        float whole = MathF.Round(hz * seconds) / seconds;
        return Add(0f, seconds, t => MathF.Sin(MathF.Tau * (whole * t % 1f)), volume);
    }

    public Take Room(float wet, float size)
    {
        SoundLibrary.Reverb(_data, _data.Length, wet, size, seed);
        return this;
    }

    /// <summary>Softly limited and at its peak; a one-shot starts and ends in silence.</summary>
    public float[] Finish()
    {
        if (!loops)
        {
            SoundLibrary.Limit(_data, _data.Length, 1.1f);
            int tail = Math.Min(_data.Length / 4, Rate / 20);
            for (int i = 0; i < tail; i++)
                _data[^(i + 1)] *= i / (float)tail;
        }
        SoundLibrary.Normalise(_data, _data.Length, peak);
        return _data;
    }
}

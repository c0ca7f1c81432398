namespace Drovnik;

// The toolbox of the recipes: every call works on its caller's own arrays, so recipes may run side by side.
public static partial class SoundLibrary
{
    private const float Silence = 0.00001f;

    /// <summary>A state-variable filter. Feed it once a sample, then read the output you need.</summary>
    public struct Svf
    {
        private const float HighestCutoff = 6400f, Runaway = 10000f;

        private float _cutoff, _q, _f, _damping;

        public float Low { get; private set; }
        public float Band { get; private set; }
        public float High { get; private set; }

        /// <summary>Slow sweeps keep their coefficients until the cutoff has moved by a five-hundredth.</summary>
        public void Process(float input, float cutoffHz, float q)
        {
            if (q != _q || MathF.Abs(cutoffHz - _cutoff) > _cutoff * 0.002f)
                Tune(cutoffHz, q);
            Low += _f * Band;
            High = input - Low - _damping * Band;
            Band += _f * High;
            if (!(MathF.Abs(Band) <= Runaway))
                Low = Band = High = 0f;
        }

        private void Tune(float cutoffHz, float q)
        {
            _cutoff = cutoffHz;
            _q = q;
            _damping = 1f / MathF.Max(q, 0.5f);
            float f = 2f * MathF.Sin(MathF.PI * Math.Clamp(cutoffHz, 10f, HighestCutoff) / SampleRate);
            float stable = MathF.Sqrt(_damping * _damping + 4f) - _damping - 0.05f;
            _f = MathF.Min(f, stable);
        }
    }

    public static float[] Buffer(float seconds, out int samples)
    {
        samples = Math.Max(Numbers.Round(seconds * SampleRate), 16);
        return new float[samples];
    }

    /// <summary>Rises in a straight line, then dies away; <paramref name="decay"/> is the time to fall to 37 %.</summary>
    public static float Envelope(float t, float attack, float decay)
    {
        if (t < 0f)
            return 0f;
        if (t < attack)
            return t / attack;
        return MathF.Exp(-(t - attack) / MathF.Max(decay, 0.001f));
    }

    public static float Square(float cycles) => cycles - MathF.Floor(cycles) < 0.5f ? 1f : -1f;

    /// <summary>Four damped echoes side by side, then two short ones that blur them.</summary>
    public static void Reverb(float[] data, int n, float wet, float size, int seed)
    {
        if (wet <= 0f)
            return;
        int spread = (unchecked(seed * 7919) % 97 + 97) % 97;
        float scale = (size * 0.6f + 0.7f) * (1f + spread / 97f * 0.06f);
        float feedback = 0.62f + 0.22f * Math.Clamp(size, 0f, 1f);
        float[] line0 = DelayLine(scale * 950.4f), line1 = DelayLine(scale * 1187.2f);
        float[] line2 = DelayLine(scale * 1315.2f), line3 = DelayLine(scale * 1398.4f);
        float[] blur0 = new float[160], blur1 = new float[54];
        int at0 = 0, at1 = 0, at2 = 0, at3 = 0, atBlur0 = 0, atBlur1 = 0;
        float memory0 = 0f, memory1 = 0f, memory2 = 0f, memory3 = 0f;
        for (int i = 0; i < n; i++)
        {
            float x = data[i];
            float sum = Comb(line0, ref at0, ref memory0, x, feedback) + Comb(line1, ref at1, ref memory1, x, feedback)
                + Comb(line2, ref at2, ref memory2, x, feedback) + Comb(line3, ref at3, ref memory3, x, feedback);
            data[i] = x + Blur(blur1, ref atBlur1, Blur(blur0, ref atBlur0, sum * 0.25f)) * wet;
        }
    }

    private static float[] DelayLine(float samples) => new float[Math.Max(Numbers.Round(samples), 1)];

    private static float Comb(float[] line, ref int at, ref float memory, float x, float feedback)
    {
        float y = line[at];
        memory = 0.65f * y + 0.35f * memory;
        line[at] = x + feedback * memory;
        if (++at == line.Length)
            at = 0;
        return y;
    }

    private static float Blur(float[] line, ref int at, float s)
    {
        float y = line[at];
        line[at] = s + 0.5f * y;
        if (++at == line.Length)
            at = 0;
        return y - s;
    }

    /// <summary>Brings the peak to <paramref name="drive"/> and bends it softly down.</summary>
    public static void Limit(float[] data, int n, float drive)
    {
        float peak = Peak(data, n);
        if (peak < Silence)
            return;
        float gain = drive / peak;
        for (int i = 0; i < n; i++)
        {
            float v = gain * data[i];
            data[i] = v / (1f + 0.6f * MathF.Abs(v));
        }
    }

    public static void Normalise(float[] data, int n, float level)
    {
        float peak = Peak(data, n);
        if (peak >= Silence)
            Scale(data, n, level / peak);
    }

    public static void FadeFront(float[] data, int n)
    {
        int fade = Math.Min(n / 8, 96);
        for (int i = 0; i < fade; i++)
            data[i] *= (float)i / fade;
    }

    /// <summary>The last step of every sound: a soft end, no broken samples, and the common peak.</summary>
    public static Pcm Finish(string name, float[] data, int samples, bool fadeTail = true)
    {
        int fade = fadeTail ? Math.Min(samples / 8, 640) : 0;
        for (int i = 0; i < fade; i++)
            data[samples - 1 - i] *= (float)i / fade;
        ZeroBroken(name, data, samples);
        float peak = Peak(data, samples);
        if (peak > 0.0001f)
            Scale(data, samples, 0.92f / peak);
        if (data.Length > samples)
            Array.Resize(ref data, samples);
        return new Pcm(name, data, samples);
    }

    /// <summary>Blends the end into the start, so that the loop has no seam; it gets shorter by the blended stretch.</summary>
    public static Pcm FinishLoop(string name, float[] data, int samples)
    {
        int blend = Math.Min(1920, samples / 4), length = samples - blend;
        for (int i = 0; i < blend; i++)
        {
            float share = (float)i / blend;
            data[i] = share * data[i] + (1f - share) * data[length + i];
        }
        return Finish(name, data, length, fadeTail: false);
    }

    private static void ZeroBroken(string name, float[] data, int samples)
    {
        bool broken = false;
        for (int i = 0; i < samples; i++)
        {
            if (float.IsFinite(data[i]))
                continue;
            data[i] = 0f;
            broken = true;
        }
        if (broken)
            Log.Warning($"[Drovnik] Sound '{name}' produced a non-finite sample; it was zeroed.");
    }

    private static float Peak(float[] data, int n)
    {
        float peak = 0f;
        for (int i = 0; i < n; i++)
            peak = MathF.Max(peak, MathF.Abs(data[i]));
        return peak;
    }

    private static void Scale(float[] data, int n, float gain)
    {
        for (int i = 0; i < n; i++)
            data[i] *= gain;
    }
}

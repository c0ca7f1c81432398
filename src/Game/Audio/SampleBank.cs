namespace Drovnik;

/// <summary>
/// Recorded sounds take the place of synthesised ones where a file exists, and are made to fit: one channel, one peak,
/// soft edges, and a factor that turns down what is too loud.
/// </summary>
public static partial class SampleBank
{
    public const string Root = "Drovnik/Audio/";
    public const string MenuBed = "menu_post", FrontBed = "war_front";

    /// <summary>Decibels, as <see cref="Loudness"/> measures them.</summary>
    public const float TargetLoudness = -13f;

    private static readonly Dictionary<AudioClip, float> Trims = new(128);
    private static readonly bool[] IsReplaced = new bool[(int)SoundId.Count];

    /// <summary>Recorded files in use.</summary>
    public static int Loaded { get; private set; }

    /// <summary>Recorded files stand for the sound.</summary>
    public static bool Replaced(SoundId id) => (uint)id < (uint)IsReplaced.Length && IsReplaced[(int)id];

    /// <summary>How much the clip is turned down; 1 for everything that was not conformed.</summary>
    public static float Trim(AudioClip? clip) => clip != null && Trims.TryGetValue(clip, out float trim) ? trim : 1f;

    public static AudioClip? LoadBed(string name) => Assets.Sound(Root + "Beds/" + name);

    /// <summary>Puts recordings into the tables of the library.</summary>
    public static void Apply(AudioClip?[] clips, AudioClip[]?[] variants)
    {
        Loaded = 0;
        Trims.Clear();
        Array.Clear(IsReplaced);
        foreach ((SoundId id, string[] files) in Map)
        {
            List<AudioClip> found = [];
            foreach (string file in files)
                if (Assets.Sound(Root + file) is { } clip)
                    found.Add(Conform(clip, SoundRule.Of(id).Loop));
            if (found.Count == 0)
                continue;
            clips[(int)id] = found[0];
            variants[(int)id] = found.Count > 1 ? [.. found] : null;
            IsReplaced[(int)id] = true;
            Loaded += found.Count;
        }
    }

    /// <summary>A single-channel copy with a peak of 0.9 and, unless it loops, short fades against clicks.</summary>
    public static AudioClip Conform(AudioClip source, bool loop)
    {
        int frames = source.Frames;
        float[] data = MixDown(source);
        float peak = 0f;
        foreach (float sample in data)
            peak = MathF.Max(peak, MathF.Abs(sample));
        float gain = peak > 0.0001f ? 0.9f / peak : 1f;
        int fadeIn = loop ? 0 : Math.Min(frames / 8, 8), fadeOut = loop ? 0 : Math.Min(frames / 3, source.Rate * 25 / 1000);
        for (int i = 0; i < frames; i++)
        {
            float factor = gain;
            int left = frames - 1 - i;
            if (i < fadeIn)
                factor *= (float)i / fadeIn;
            if (left < fadeOut)
                factor *= (float)left / fadeOut;
            data[i] *= factor;
        }
        AudioClip clip = new(source.Name, data, 1, source.Rate);
        float loudness = Loudness(data, source.Rate);
        Trims[clip] = loudness > TargetLoudness ? MathF.Pow(10f, (TargetLoudness - loudness) / 20f) : 1f;
        source.Dispose();
        return clip;
    }

    private static float[] MixDown(AudioClip source)
    {
        float[] data = new float[source.Frames];
        for (int i = 0; i < data.Length; i++)
        {
            float sum = 0f;
            for (int c = 0; c < source.Channels; c++)
                sum += source.Samples[i * source.Channels + c];
            data[i] = sum / source.Channels;
        }
        return data;
    }

    /// <summary>Decibels of the loudest tenth of a second, weighted roughly as the ear hears.</summary>
    public static float Loudness(float[]? data, int rate)
    {
        if (data == null || data.Length == 0)
            return -100f;
        Biquad rumble = Biquad.HighPass(60f, rate), presence = Biquad.HighPass(1500f, rate);
        int window = Math.Clamp(rate / 10, 1, data.Length);
        float[] squares = new float[data.Length];
        double sum = 0, most = 0;
        for (int i = 0; i < data.Length; i++)
        {
            float low = rumble.Process(data[i]), weighted = low + 0.5848932f * presence.Process(low);
            squares[i] = weighted * weighted;
            sum += squares[i];
            if (i >= window)
                sum -= squares[i - window];
            if (i >= window - 1)
                most = Math.Max(most, sum);
        }
        return (float)(10.0 * Math.Log10(most / window + 1e-12));
    }

    /// <summary>A second-order filter section.</summary>
    public struct Biquad
    {
        private float _b0, _b1, _b2, _a1, _a2, _x1, _x2, _y1, _y2;

        public static Biquad HighPass(float hz, int rate)
        {
            float w = MathF.Tau * hz / rate, cos = MathF.Cos(w), alpha = MathF.Sin(w) / 1.4142f, a0 = 1f + alpha;
            float edge = (1f + cos) / 2f / a0;
            return new Biquad { _b0 = edge, _b1 = -(1f + cos) / a0, _b2 = edge, _a1 = -2f * cos / a0, _a2 = (1f - alpha) / a0 };
        }

        public float Process(float x)
        {
            float y = _b0 * x + _b1 * _x1 + _b2 * _x2 - _a1 * _y1 - _a2 * _y2;
            (_x2, _x1, _y2, _y1) = (_x1, x, _y1, y);
            return y;
        }
    }
}

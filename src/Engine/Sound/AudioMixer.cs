namespace Drovnik.Engine;

/// <summary>
/// Adds up all voices, in stereo. A sound device asks for samples on a thread of its own; without one the voices end on time all the same.
/// </summary>
public sealed class AudioMixer : IDisposable
{
    /// <summary>Frames a second that go out.</summary>
    public const int Rate = 48000;

    private readonly Lock _lock = new();
    private readonly List<Voice> _voices = [];
    private readonly Stack<Voice> _free = [];
    private readonly List<AudioSource> _sources = [];
    private readonly Limiter _limiter = new();
    private float[] _recording = new float[4096];
    private double _silentFrames;

    /// <summary>A device takes the samples by <see cref="Mix"/>; otherwise <see cref="Update"/> lets the time pass.</summary>
    public bool HasDevice { get; set; }

    /// <summary>Without a device: gets every mixed stretch of interleaved stereo samples, so that a run can be heard later.</summary>
    public Action<ReadOnlyMemory<float>>? Recorder { get; set; }

    public int PlayingVoices
    {
        get { lock (_lock) return _voices.Count; }
    }

    internal VoiceHandle Start(AudioSource source, AudioClip clip, float volume, bool loop)
    {
        lock (_lock)
        {
            if (!_free.TryPop(out Voice? voice))
                voice = new Voice();
            voice.Begin(clip, volume, loop);
            source.Place(voice); // before the device asks for its first samples, or it would fade in
            _voices.Add(voice);
            return new VoiceHandle(voice);
        }
    }

    internal void Add(AudioSource source) => _sources.Add(source);
    internal void Remove(AudioSource source) => _sources.Remove(source);

    /// <summary>Once a frame: places all sources anew around the listener, and lets silent time pass.</summary>
    public void Update(float seconds)
    {
        for (int i = 0; i < _sources.Count; i++)
            _sources[i].PlaceVoices();
        if (HasDevice)
            return;
        _silentFrames += Math.Min(seconds, 10f) * Rate;
        int frames = (int)_silentFrames;
        _silentFrames -= frames;
        if (Recorder == null)
            Skip(frames);
        else
            Record(frames);
    }

    private void Record(int frames)
    {
        if (_recording.Length < frames * 2)
            _recording = new float[frames * 2];
        Mix(_recording.AsSpan(0, frames * 2));
        Recorder!(_recording.AsMemory(0, frames * 2));
    }

    /// <summary>Fills interleaved stereo samples and moves every voice on.</summary>
    public void Mix(Span<float> stereo)
    {
        stereo.Clear();
        lock (_lock)
        {
            for (int i = _voices.Count - 1; i >= 0; i--)
                if (!_voices[i].MixInto(stereo))
                    Drop(i);
        }
        _limiter.Process(stereo);
    }

    private void Skip(int frames)
    {
        lock (_lock)
        {
            for (int i = _voices.Count - 1; i >= 0; i--)
                if (!_voices[i].Skip(frames))
                    Drop(i);
        }
    }

    private void Drop(int index)
    {
        _free.Push(_voices[index]);
        _voices[index] = _voices[^1];
        _voices.RemoveAt(_voices.Count - 1);
    }

    public void Dispose()
    {
        HasDevice = false;
        lock (_lock)
            _voices.Clear();
    }
}

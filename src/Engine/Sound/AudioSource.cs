namespace Drovnik.Engine;

/// <summary>Plays clips, at its object's place or flat. It may move and change while playing.</summary>
public sealed class AudioSource : Component
{
    private const int MostOneShots = 16;

    private readonly List<VoiceHandle> _oneShots = [];
    private VoiceHandle _voice;
    private AudioMixer? _mixer;

    public AudioClip? Clip { get; set; }
    public float Volume { get; set; } = 1f;
    public float Pitch { get; set; } = 1f;
    public bool Loop { get; set; }
    /// <summary>Heard at its place; otherwise the same everywhere.</summary>
    public bool IsPositional { get; set; }
    /// <summary>Silent beyond, metres.</summary>
    public float Range { get; set; } = 100f;
    /// <summary>How wide it sounds: 0 a point, 360 all around.</summary>
    public float Spread { get; set; }
    /// <summary>Volume by distance as a part of the range, both 0 to 1; null falls off in a straight line.</summary>
    public Func<float, float>? RollOff { get; set; }

    public bool IsPlaying => _voice.Playing != null;

    /// <summary>Plays <see cref="Clip"/> from its start.</summary>
    public void Play()
    {
        Stop();
        if (Clip is { IsGone: false } && _mixer != null)
            _voice = _mixer.Start(this, Clip, volume: 1f, Loop);
    }

    public void Stop() => _voice.Stop();

    /// <summary>Beside whatever plays already; while 16 do, more are left out.</summary>
    public void PlayOneShot(AudioClip clip, float volume = 1f)
    {
        if (_mixer == null || clip.IsGone)
            return;
        _oneShots.RemoveAll(static v => v.Playing == null);
        if (_oneShots.Count < MostOneShots)
            _oneShots.Add(_mixer.Start(this, clip, volume, loop: false));
    }

    protected override void OnEnabled()
    {
        _mixer = Host.Current?.Sound;
        _mixer?.Add(this);
    }

    protected override void OnDisabled()
    {
        Stop();
        foreach (VoiceHandle voice in _oneShots)
            voice.Stop();
        _oneShots.Clear();
        _mixer?.Remove(this);
        _mixer = null;
    }

    internal void PlaceVoices()
    {
        if (_voice.Playing is { } own)
            Place(own);
        for (int i = 0; i < _oneShots.Count; i++)
            if (_oneShots[i].Playing is { } voice)
                Place(voice);
    }

    internal void Place(Voice voice)
    {
        float gain = Volume * voice.Volume * AudioListener.Volume;
        float pan = 0f;
        if (IsPositional && AudioListener.Ears is { } ears)
        {
            Vector3 way = Owner.Position - ears.Position;
            float distance = way.Length(), part = distance / MathF.Max(Range, 0.01f);
            gain *= part >= 1f ? 0f : RollOff?.Invoke(part) ?? 1f - part;
            if (distance > 0.01f)
                pan = Vector3.Dot(way / distance, ears.Right) * (1f - Math.Clamp(Spread, 0f, 360f) / 360f);
        }
        // Constant power: both sides together carry the same energy wherever it stands.
        (float right, float left) = MathF.SinCos((pan + 1f) * MathF.PI / 4f);
        voice.Pitch = Pitch;
        voice.TargetLeft = gain * left * (IsPositional ? 1f : MathF.Sqrt(2f));
        voice.TargetRight = gain * right * (IsPositional ? 1f : MathF.Sqrt(2f));
    }
}

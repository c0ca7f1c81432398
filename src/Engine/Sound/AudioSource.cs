namespace Drovnik.Engine;

/// <summary>Plays clips, at its object's place or flat. It may move and change while playing.</summary>
public sealed class AudioSource : Component
{
    public AudioClip? Clip { get; set; }
    public float Volume { get; set; } = 1f;
    /// <summary>0.4 to 2.2.</summary>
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
    public bool IsPlaying => false;

    /// <summary>Plays <see cref="Clip"/> from its start.</summary>
    public void Play() { }
    public void Stop() { }
    /// <summary>Beside whatever plays already; up to 16 at once.</summary>
    public void PlayOneShot(AudioClip clip, float volume = 1f) { }
}

/// <summary>The ears. There is one.</summary>
public sealed class AudioListener : Component
{
    /// <summary>Factor on everything.</summary>
    public static float Volume { get; set; } = 1f;
}

namespace Drovnik;

/// <summary>Plays the match's sounds. The static cues may be called at any time: without a director they do nothing.</summary>
public partial class AudioDirector
{
    /// <summary>Plays a sound at a point of the battlefield.</summary>
    public static void Cue(SoundId id, Vector3 at, float volume = 1f, float pitch = 1f)
    {
    }

    /// <summary>Plays a sound that has no place.</summary>
    public static void CueFlat(SoundId id, float volume = 1f)
    {
    }
}

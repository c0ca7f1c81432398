namespace Drovnik.Engine;

/// <summary>A voice for as long as it plays the clip that it was started with.</summary>
internal readonly struct VoiceHandle(Voice voice)
{
    private readonly int _serial = voice.Serial;

    /// <summary>Null once the clip has ended or was stopped. Main thread only: there voices begin anew.</summary>
    public Voice? Playing => voice is { IsOver: false } && voice.Serial == _serial ? voice : null;

    public void Stop() => Playing?.Stop();
}

namespace Drovnik;

/// <summary>Groups of sounds with a volume each. The names are part of the stored settings' keys.</summary>
public enum AudioBus : byte
{
    Sfx,
    Ui,
    Voice,
    Ambient,
    Music,
}

#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>The choice of how to play.</summary>
public sealed partial class PlayScreen : ModalScreen
{
    public enum Mode { VsAi, Quick, Create, Join, Ranked, Lan }

    public event Action<Mode>? ModeChosen;
    public event Action? BackRequested;

    public void Build(bool onlineConfigured) { }
}

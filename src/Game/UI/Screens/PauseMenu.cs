#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>The card over a paused battle.</summary>
public sealed partial class PauseMenu : ModalScreen
{
    public event Action? ResumeRequested;
    public event Action? RestartRequested;
    public event Action? SettingsRequested;
    public event Action? MainMenuRequested;

    public void Build() { }
    public void SetOnline(bool online) { }
    public void SetContext(string? text) { }
}

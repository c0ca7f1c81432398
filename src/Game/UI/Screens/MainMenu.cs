#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>The home screen: floating tags on the objects of the command post.</summary>
public sealed partial class MainMenu : ModalScreen
{
    public event Action? PlayRequested;
    public event Action? GuideRequested;
    public event Action? SettingsRequested;
    public event Action? QuitRequested;
    public event Action<int>? ProgressTabRequested;
    public event Action? ProgressRequested;
    public event Action? MultiplayerRequested;

    public void Build() { }
    public void Bind(CommandPost? post) { }
    public void SetProfile(Progression? progress) { }
    public void SetStrapline(string text) { }
}

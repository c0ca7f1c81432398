#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>Language, graphics and sound.</summary>
public sealed partial class SettingsPanel : ModalScreen
{
    public event Action? BackRequested;
    public event Action? Changed;

    public void Build(GameConfig config) { }
}

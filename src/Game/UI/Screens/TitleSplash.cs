#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>The title card at the start of the game.</summary>
public sealed partial class TitleSplash : ModalScreen
{
    public event Action? Finished;

    public void Build() { }
}

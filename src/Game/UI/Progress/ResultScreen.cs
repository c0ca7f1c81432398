#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>What a match came to, and what it earned.</summary>
public sealed partial class ResultScreen : ModalScreen
{
    public event Action? ContinueRequested;
    public event Action? WatchRequested;

    public void Build() { }
    public void Show(bool won, in MatchReport mine, in MatchReport rivals, Progression? progress, string mapName) { }
    public void SetWatchOffered(bool offered) { }
}

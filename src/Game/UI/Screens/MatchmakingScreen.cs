#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>The search for an opponent, and the countdown once one is found.</summary>
public sealed partial class MatchmakingScreen : ModalScreen
{
    public enum Beat { Searching, Found, Countdown, Failed, Done }

    public event Action? CancelRequested;
    public event Action? RetryRequested;
    public event Action? CountdownFinished;

    public Beat Current { get; private set; }

    public void Build() { }
    public void ShowSearching(float startedAt) { }
    public void SetStatus(string key) { }
    public void ShowFound(MatchSlot me, MatchSlot them) { }
    public void ShowFailed(string? reason) { }
}

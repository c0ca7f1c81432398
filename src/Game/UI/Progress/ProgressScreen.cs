#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>The profile, orders, season, chests and awards, where everything earned is claimed.</summary>
public sealed partial class ProgressScreen : ModalScreen
{
    public enum Tab { Profile, Orders, Pass, Chests, Awards, Summary }

    public event Action? BackRequested;

    public RewardCeremony? Ceremony { get; private set; }

    public void Build(Progression? progress) { }
    public void Bind(Progression? progress) { }
    public void AttachReveal(ChestReveal? reveal) { }
    public void AttachCeremony(RewardCeremony? ceremony) => Ceremony = ceremony;
    public void Open(Tab tab) => Open();
    public void OpenSummary(bool won) => Open();
    public void Show(Tab tab) { }
    public void ClaimAllForCapture() { }
    public void OpenChestForCapture(string chestId) { }
    public void TypeCallsignForTest(string text) { }
}

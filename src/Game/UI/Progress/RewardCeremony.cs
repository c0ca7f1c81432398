#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>Shows over any screen what was just claimed, and celebrates a new level.</summary>
public sealed partial class RewardCeremony : Component
{
    public event Action? Finished;

    public bool Active => false;
    public ITouchTarget? Catcher => null;

    public void Build(Progression? progress) { }
    public void Bind(Progression? progress) { }
    public void Play(IReadOnlyList<Reward>? rewards, string titleKey, string? subtitle, int levels) { }
    public void PlayClaim(string? subtitle) { }
    public void PlayPromotion(int levels) { }
    public void Advance() { }
    /// <summary>Ends the show at once; what it showed is granted already.</summary>
    public void Close() { }
}

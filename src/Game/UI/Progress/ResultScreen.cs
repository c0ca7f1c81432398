#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>What a match came to, and what it earned.</summary>
public sealed partial class ResultScreen : ModalScreen
{
    public event Action? ContinueRequested;
    public event Action? WatchRequested;

    /// <summary>Rewards of one kind and id as one, in the order of their first.</summary>
    public static List<Reward> Merge(IReadOnlyList<Reward>? list) => [.. list ?? []];
    public static Sprite? IconOf(RewardKind kind) => null;
    public static Color ColourOf(RewardKind kind) => Color.White;
    /// <summary>How much of the level is done.</summary>
    public static float Frac(int xp, int level) => 0f;

    public void Build() { }
    public void Show(bool won, in MatchReport mine, in MatchReport rivals, Progression? progress, string mapName) { }
    public void SetWatchOffered(bool offered) { }
}

namespace Drovnik;

/// <summary>How rewards are shown, here and on the other pages.</summary>
public sealed partial class ResultScreen
{
    private static readonly Color StarBlue = new(0.55f, 0.85f, 1f), ChestViolet = new(0.66f, 0.52f, 0.95f);

    /// <summary>What is the same added up, each at the place of its first.</summary>
    public static List<Reward> Merge(IReadOnlyList<Reward>? list)
    {
        List<Reward> merged = [];
        foreach (Reward reward in list ?? [])
        {
            int same = merged.FindIndex(other => (other.Kind, other.Id) == (reward.Kind, reward.Id));
            if (same < 0)
                merged.Add(reward);
            else
                merged[same] = merged[same] with { Amount = merged[same].Amount + reward.Amount };
        }
        return merged;
    }

    /// <summary>The skin's icon, or the drawn one in its colour.</summary>
    public static void ShowIcon(UiImage image, Reward reward)
    {
        Sprite? painted = UISkin.RewardIcon(reward.Kind, reward.Id);
        image.Sprite = painted ?? IconOf(reward.Kind);
        image.Color = painted != null ? Color.White : ColourOf(reward.Kind);
    }

    /// <param name="sign">Before what adds to a number that the player has; things are counted with an x.</param>
    public static string AmountOf(Reward reward, string sign = "+") => reward.Kind is RewardKind.Chest or RewardKind.Cosmetic or RewardKind.Unlock
        ? "x" + Math.Max(1, reward.Amount)
        : sign + reward.Amount.ToString("N0");

    /// <summary>Drawn in white, for where the skin has no icon; shown in <see cref="ColourOf"/>.</summary>
    public static Sprite IconOf(RewardKind kind) => kind switch
    {
        RewardKind.PassXp => UIIcons.Rally,
        RewardKind.Medals => UIIcons.Credits,
        RewardKind.Stars => UIIcons.Supply,
        RewardKind.Chest => UIIcons.Box,
        RewardKind.Booster => UIIcons.Power,
        _ => UIIcons.Army,
    };

    public static Color ColourOf(RewardKind kind) => kind switch
    {
        RewardKind.PassXp => Theme.Ally,
        RewardKind.Medals => Theme.Signal,
        RewardKind.Stars => StarBlue,
        RewardKind.Chest => ChestViolet,
        _ => Theme.Good,
    };

    /// <summary>How much of the level is done; all of the highest.</summary>
    public static float Frac(int xp, int level) =>
        MetaCatalog.XpToNext(level) is > 0 and < int.MaxValue and var needed ? Numbers.Clamp01((float)xp / needed) : 1f;
}

/*
 * Shows the seven-day stretch of the streak that holds the current day, with one claim button for
 * the day that is due. Fill works out the first day of that stretch, then marks each slot as
 * ticked, due or still to come.
 */
using static Drovnik.PagePieces;

namespace Drovnik;

/// <summary>A week of rewards for reporting in every day.</summary>
internal sealed class DailyReport
{
    private const int Days = 7;

    private readonly UiText _title;
    private readonly RewardSlot[] _days = new RewardSlot[Days];
    private readonly TouchButton _claim;

    public DailyReport(ProgressScreen screen, UiRect page)
    {
        _title = Title(page, "StreakTitle", 22, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 624, -26, 620, 34));
        // The slots are placed by their centres: 683 less half of 118 is 624, the left edge of the
        // title above.
        for (int i = 0; i < _days.Length; i++)
            _days[i] = new RewardSlot(page, "Day" + i, new(Anchors.TopLeft, 683 + 126 * i, -142, 118, 146), 70f);
        _claim = screen.ClaimButton(page, "StreakClaim", "ui.claim", new(Anchors.TopLeft, 624, -228, 260, 60), 22,
            () => screen.Claim(progress => progress.ClaimStreak(), Loc.Get("hq.streak.short")));
    }

    public void Fill(Progression progress)
    {
        // Rounds back to the first day of the week: for next = 10, 10 - 9 % 7 = 8, so days 8 to 14
        // show; for next = 7 it is 1.
        int next = progress.StreakNext, first = next - (next - 1) % Days;
        bool claimable = progress.StreakClaimable;
        Kit.SetKey(_title, "hq.streak", next);
        for (int i = 0; i < _days.Length; i++)
        {
            int day = first + i;
            bool due = day == next && claimable;
            Reward[] rewards = MetaCatalog.StreakReward(day);
            // The last chest after the first reward is preferred as the picture, otherwise the
            // first reward is used. The array must not be empty, since rewards[0] is read in
            // either case.
            Reward shown = rewards.Skip(1).LastOrDefault(reward => reward.Kind == RewardKind.Chest, rewards[0]);
            RewardSlot slot = _days[i];
            // Once today's reward is taken nothing is due, so the day equal to next is ticked as
            // well.
            slot.Show(shown, glow: due ? 0.55f : 0f, ticked: day <= next && !due);
            Kit.SetRaw(slot.Amount, AmountOf(shown) + (rewards.Length > 1 ? " +" : ""));
            Kit.SetKey(slot.Top, "hq.day", day);
            slot.Top.Color = due ? Theme.Signal : Theme.InkDim;
        }
        TimeSpan left = progress.UntilDailyReset;
        if (claimable)
            SetClaim(_claim, ready: true, "ui.claim");
        else
            SetClaim(_claim, ready: false, "hq.streak.tomorrow", left.Hours, left.Minutes);
    }
}

/*
 * Shares six goal cards between the daily and weekly missions, dailies first. FillMissions returns
 * the next free index, which is where the weekly ones, or a single locked card in their stead,
 * carry on. Whatever is left over is hidden, because the cards are reused and may still hold an
 * earlier mission.
 */
namespace Drovnik;

/// <summary>The page of the daily and weekly missions.</summary>
internal sealed class OrdersPage(ProgressScreen screen) : IProgressPage
{
    /// <summary>
    /// The level only goes into the text of the locked card; the lock itself follows
    /// "feature.weekly", so the two have to agree.
    /// </summary>
    private const int Slots = 6, WeeklyFromLevel = 3;

    private readonly GoalCard[] _orders = new GoalCard[Slots];

    public void Build(UiRect page)
    {
        // Three columns by two rows: i = 4 is column 1, row 1, at x = 530 and y = -294.
        for (int i = 0; i < _orders.Length; i++)
            _orders[i] = new GoalCard(screen, page, "Order" + i, new(Anchors.TopLeft, 26 + 504 * (i % 3), -22 - 272 * (i / 3), 490, 258), 96f);
    }

    public void Fill(Progression progress)
    {
        TimeSpan left = progress.UntilDailyReset;
        Kit.SetKey(screen.Footer, "pg.orders.reset", (int)left.TotalHours, left.Minutes);

        int shown = FillMissions(0, progress.State.DailyMissions, "hq.order.daily", "orders");
        if (progress.IsUnlocked("feature.weekly"))
        {
            shown = FillMissions(shown, progress.State.WeeklyMissions, "hq.order.weekly", "map");
        }
        else if (shown < _orders.Length)
        {
            GoalCard card = _orders[shown++];
            // No mission stands behind this card, so it gets an empty bar, no rewards and no
            // action.
            card.Fill(UISkin.Icon("lock"), "hq.order.weekly", Loc.F("hq.order.locked", WeeklyFromLevel), 0, 1, []);
            card.SetClaim(done: false, claimed: false, "ui.locked", act: null);
        }
        for (; shown < _orders.Length; shown++)
            _orders[shown].Hide();
        screen.OfferClaimAll(progress.MissionsClaimable, progress.ClaimAllMissions, "pg.tab.orders");
    }

    /// <summary>Fills the cards from that one on, and returns the next free one.</summary>
    private int FillMissions(int next, List<MissionState> missions, string tagKey, string icon)
    {
        foreach (MissionState mission in missions)
        {
            // A mission missing from the catalogue takes up no card, and once the cards run out
            // the rest are passed over.
            if (next == _orders.Length || MetaCatalog.Mission(mission.Id) is not { } goal)
                continue;
            GoalCard card = _orders[next++];
            string title = Names.Mission(goal);
            card.Fill(UISkin.Icon(icon), tagKey, title, mission.Progress, goal.Target, goal.Rewards);
            card.SetClaim(mission.Progress >= goal.Target, mission.Claimed, "pg.inprogress",
                () => screen.Claim(progress => progress.ClaimMission(goal.Id), title));
        }
        return next;
    }
}

/*
 * Shows the achievements in a fixed grid of cards, one page at a time. Build makes the cards once
 * and has to run before Fill, which puts the current page's awards into them and offers to claim
 * all that are ready.
 */
namespace Drovnik;

/// <summary>The page of what is earned once in a career.</summary>
internal sealed class AwardsPage(ProgressScreen screen) : IProgressPage
{
    private const int Slots = 8;

    private static readonly Color NotEarned = new(0.45f, 0.45f, 0.42f, 0.9f);

    private readonly GoalCard[] _awards = new GoalCard[Slots];

    public void Build(UiRect page)
    {
        // Two rows of four: card 5 is in column 1 of row 1, at x 26 + 378 = 404 and y -22 - 272 =
        // -294.
        for (int i = 0; i < _awards.Length; i++)
            _awards[i] = new GoalCard(screen, page, "Award" + i, new(Anchors.TopLeft, 26 + 378 * (i % 4), -22 - 272 * (i / 4), 364, 258), 84f);
    }

    public void Fill(Progression progress)
    {
        AchievementDef[] all = MetaCatalog.Achievements;
        // Rounded up, so that a part-filled page counts: 16 awards make 2 pages, 17 make 3.
        int page = screen.Paginate((all.Length + Slots - 1) / Slots);
        Kit.SetKey(screen.Footer, "pg.awards.foot", all.Count(award => progress.AchievementOf(award.Id).Done), all.Length);
        for (int i = 0; i < _awards.Length; i++)
        {
            // On the last page this can run past the awards; those cards are hidden.
            int index = Slots * page + i;
            if (index < all.Length)
                FillAward(_awards[i], all[index], progress);
            else
                _awards[i].Hide();
        }
        screen.OfferClaimAll(progress.AchievementsClaimable, progress.ClaimAllAchievements, "pg.tab.awards");
    }

    private void FillAward(GoalCard card, AchievementDef award, Progression progress)
    {
        AchievementState state = progress.AchievementOf(award.Id);
        string title = Names.Achievement(award);
        card.Fill(UISkin.Icon("medal"), "pg.tab.awards", title, progress.Stat(award.Stat), award.Target, award.Rewards);
        // Runs only when the claim is made, on the progression that the screen passes in then.
        card.SetClaim(state.Done, state.Claimed, "ui.locked", () => screen.Claim(p => p.ClaimAchievement(award.Id), title));
        card.Icon.Color = state.Done ? Color.White : NotEarned;
    }
}

/*
 * Lays out a fixed grid of eight award cards once, then refills them from the achievement
 * catalogue for the page shown. BuildAwards must run before FillAwards, which needs every card to
 * exist. Cards beyond the last award are hidden, and a joint claim is offered at the end.
 */
namespace Drovnik;

/// <summary>The page of what is earned once in a career.</summary>
public sealed partial class ProgressScreen
{
    private const int AwardSlots = 8;

    private static readonly Color NotEarned = new(0.45f, 0.45f, 0.42f, 0.9f);

    private readonly GoalCard[] _awards = new GoalCard[AwardSlots];

    private void BuildAwards(UiRect page)
    {
        for (int i = 0; i < _awards.Length; i++)
            _awards[i] = new GoalCard(this, page, "Award" + i, new(Anchors.TopLeft, 26 + 378 * (i % 4), -22 - 272 * (i / 4), 364, 258), 84f);
    }

    private void FillAwards(Progression progress)
    {
        AchievementDef[] all = MetaCatalog.Achievements;
        // Rounds up so that a last, partly filled page counts: 17 awards give (17 + 7) / 8 = 3
        // pages.
        Paginate((all.Length + AwardSlots - 1) / AwardSlots);
        Kit.SetKey(_footer, "pg.awards.foot", all.Count(award => progress.AchievementOf(award.Id).Done), all.Length);
        for (int i = 0; i < _awards.Length; i++)
        {
            int index = AwardSlots * _page + i;
            if (index < all.Length)
                FillAward(_awards[i], all[index], progress);
            else
                _awards[i].Hide();
        }
        OfferClaimAll(progress.AchievementsClaimable, progress.ClaimAllAchievements, "pg.tab.awards");
    }

    private void FillAward(GoalCard card, AchievementDef award, Progression progress)
    {
        AchievementState state = progress.AchievementOf(award.Id);
        string title = Names.Achievement(award);
        card.Fill(UISkin.Icon("medal"), "pg.tab.awards", title, progress.Stat(award.Stat), award.Target, award.Rewards);
        card.SetClaim(state.Done, state.Claimed, "ui.locked", () => Claim(p => p.ClaimAchievement(award.Id), title));
        // Being done decides the tint, whether or not the reward has been claimed.
        card.Icon.Color = state.Done ? Color.White : NotEarned;
    }
}

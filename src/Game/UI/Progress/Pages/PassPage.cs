/*
 * Shows the season's tiers six at a time, under a line and a bar for the whole season. Build makes
 * six cards that are reused on each page; Fill asks the screen which page to show and gives the
 * cards the tiers on it.
 */
using static Drovnik.PagePieces;

namespace Drovnik;

/// <summary>The page of the season's tiers.</summary>
internal sealed class PassPage(ProgressScreen screen) : IProgressPage
{
    private const int Slots = 6;

    private readonly TierCard[] _tiers = new TierCard[Slots];
    private UiText _line = null!;
    private Bar _bar = null!;

    public void Build(UiRect page)
    {
        _line = Title(page, "PassLine", 22, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 26, -24, 900, 34));
        _bar = Kit.Bar(page, "PassBar", new(Anchors.TopLeft, 26, -62, 1500, 22), Theme.Signal);
        for (int i = 0; i < _tiers.Length; i++)
            _tiers[i] = new TierCard(screen, page, i);
    }

    public void Fill(Progression progress)
    {
        int reached = progress.PassTier;
        float share = progress.PassTierProgress;
        Kit.SetRaw(_line, $"{Loc.F("pg.pass.title", MetaCatalog.PassSeason)}{Dot}{Loc.F("pg.tier", reached)} / {MetaCatalog.PassTiers}");
        // Measures the whole season, not one tier: tier 4 and a half of 30 would fill 4.5 / 30 =
        // 0.15.
        _bar.Set((reached + share) / MetaCatalog.PassTiers, instant: false);
        if (reached < MetaCatalog.PassTiers)
            Kit.SetKey(screen.Footer, "pg.pass.foot", reached, MetaCatalog.PassTiers, (int)MathF.Round(100f * share));
        else
            Kit.SetKey(screen.Footer, "pg.pass.done");

        // Rounds up, so a last page that is only partly full still counts: 30 tiers make 5 pages,
        // 31 make 6.
        int page = screen.Paginate((MetaCatalog.PassTiers + Slots - 1) / Slots, first: PageOfPlayer(progress));
        for (int i = 0; i < _tiers.Length; i++)
        {
            // Pages count from 0 and tiers from 1: page 2 starts with tier 13.
            int tier = Slots * page + i + 1;
            _tiers[i].SetVisible(tier <= MetaCatalog.PassTiers);
            if (tier <= MetaCatalog.PassTiers)
                _tiers[i].Fill(tier, reached >= tier, progress.PassClaimed(tier));
        }
        screen.OfferClaimAll(progress.PassClaimableCount, progress.ClaimAllPass, "pg.tab.pass");
    }

    /// <summary>Where the first tier that can be claimed is, or else the one last reached.</summary>
    private static int PageOfPlayer(Progression progress)
    {
        // Stops at the first claimable tier, or at PassTier if none comes before it. With PassTier
        // 14 and tier 7 unclaimed it gives (7 - 1) / 6 = page 1; with nothing to claim, 13 / 6 =
        // page 2. A player at tier 0 stays on page 0.
        int tier = 1;
        while (tier < progress.PassTier && !progress.PassClaimable(tier))
            tier++;
        return (tier - 1) / Slots;
    }
}

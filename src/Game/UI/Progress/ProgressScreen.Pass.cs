/*
 * Shows the season's tiers six at a time, under a line and a bar for the progress through the
 * whole season. BuildPass creates the cards once; FillPass then gives each one a tier, its state
 * and its claim action, so a card belongs to a place on the page and not to a tier. A claim goes
 * from the card's button through Claim to the profile. Tiers count from 1, pages and cards from 0.
 */
namespace Drovnik;

/// <summary>The page of the season's tiers.</summary>
public sealed partial class ProgressScreen
{
    private const int TierSlots = 6;

    private static readonly Color NotReached = new(0.5f, 0.5f, 0.48f, 0.85f);

    private readonly TierCard[] _tiers = new TierCard[TierSlots];
    private UiText _passLine = null!;
    private Bar _passBar = null!;

    private sealed class TierCard
    {
        private readonly UiRect _root;
        private readonly UiText _tier, _name, _amount, _need;
        private readonly UiImage _icon, _lock, _glow;
        private readonly TouchButton _claim;
        private readonly Stamp _stamp;
        /// <summary>
        /// Replaced by each Fill; the button's handler reads it at the click, so it claims the tier
        /// shown now without being wired again.
        /// </summary>
        private Action? _act;

        public TierCard(ProgressScreen screen, UiRect page, int index)
        {
            float x = 26 + 252 * index;
            // Centred on the card: x + 118 is half of its width of 236, and -310 is its top at
            // -100 less half of its height of 420.
            _glow = Glow(page, "TierGlow" + index, new(Anchors.TopLeft, x + 118, -310, 420, 520) { Pivot = Anchors.Middle });
            _root = Kit.Card(page, "Tier" + index, new(Anchors.TopLeft, x, -100, 236, 420), Theme.SurfaceRaised).Rect;
            UiRect head = Kit.Panel(_root, "Head", Theme.Neutral, UISkin.Header, new(Anchors.Top, 0, -10, 214, 46)).Rect;
            _tier = Title(head, "Tier", 22, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Middle, 0, 0, 200, 38));
            Kit.IconWell(_root, "Well", null, null, out _icon, Color.White, new(Anchors.Top, 0, -66, 196, 180), 0.85f);
            _lock = Icon(_root, "Lock", UISkin.Icon("lock"), new(Anchors.Top, 70, -210, 56, 56) { Pivot = Anchors.Middle });
            _amount = Title(_root, "Amount", 28, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Top, 0, -272, 220, 38));
            _name = Line(_root, "Name", 15, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Top, 0, -306, 220, 26));
            _need = Line(_root, "Need", 15, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 42, 220, 26));
            _claim = screen.ClaimButton(_root, "Claim", "ui.claim", new(Anchors.Bottom, 0, 16, 200, 58), 18, () => _act?.Invoke());
            _stamp = new Stamp(_root, new(Anchors.Bottom, 0, 48, 200, 66));
        }

        /// <summary>
        /// The glow hangs on the page and not on the card, so both must be switched together.
        /// </summary>
        public void SetVisible(bool visible) => _root.Owner.Active = _glow.Owner.Active = visible;

        public void Fill(int tier, bool reached, bool claimed, Action act)
        {
            Reward reward = MetaCatalog.PassReward(tier);
            Kit.SetKey(_tier, "pg.tier", tier);
            SetIcon(_icon, reward);
            // Only a tier not yet reached is tinted here; a reached one keeps the colour that
            // SetIcon leaves.
            if (!reached)
                _icon.Color = NotReached;
            Kit.SetRaw(_amount, AmountOf(reward));
            Kit.SetRaw(_name, Names.RewardShort(reward));
            // The XP is counted from the start of the season, not from the tier before.
            Kit.SetKey(_need, "hq.tier.need", (tier * MetaCatalog.PassXpPerTier).ToString("N0"));

            _act = act;
            // A tier not reached shows the lock and the need, a reached one the button and the
            // glow, a claimed one the stamp.
            bool claimable = reached && !claimed;
            _lock.Owner.Active = _need.Owner.Active = !reached;
            _claim.SetVisible(claimable);
            _stamp.SetVisible(claimed);
            _glow.Color = Gold.WithAlpha(claimable ? 0.35f : 0f);
        }
    }

    private void BuildPass(UiRect page)
    {
        _passLine = Title(page, "PassLine", 22, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 26, -24, 900, 34));
        _passBar = Kit.Bar(page, "PassBar", new(Anchors.TopLeft, 26, -62, 1500, 22), Theme.Signal);
        for (int i = 0; i < _tiers.Length; i++)
            _tiers[i] = new TierCard(this, page, i);
    }

    /// <summary>Where the first tier that can be claimed is, or else the one last reached.</summary>
    private static int PassPageOf(Progression progress)
    {
        // With tier 9 reached and 7 the first claimable, this stops at 7 and gives page (7 - 1) /
        // 6 = 1. With tier 0 reached the loop does not run, and page 0 is returned.
        int tier = 1;
        while (tier < progress.PassTier && !progress.PassClaimable(tier))
            tier++;
        return (tier - 1) / TierSlots;
    }

    private void FillPass(Progression progress)
    {
        int reached = progress.PassTier;
        float share = progress.PassTierProgress;
        Kit.SetRaw(_passLine, $"{Loc.F("pg.pass.title", MetaCatalog.PassSeason)}{Dot}{Loc.F("pg.tier", reached)} / {MetaCatalog.PassTiers}");
        // The share of the current tier is added to the whole ones: tier 10 and a half, out of 40,
        // would fill 10.5 / 40 of the bar.
        _passBar.Set((reached + share) / MetaCatalog.PassTiers, instant: false);
        Kit.SetKey(_footer, "pg.pass.foot", reached, MetaCatalog.PassTiers, (int)MathF.Round(100f * share));

        Paginate((MetaCatalog.PassTiers + TierSlots - 1) / TierSlots);
        for (int i = 0; i < _tiers.Length; i++)
        {
            // Declared inside the loop so that each claim action keeps its own tier; page 1 begins
            // with 6 * 1 + 0 + 1 = 7.
            int tier = TierSlots * _page + i + 1;
            _tiers[i].SetVisible(tier <= MetaCatalog.PassTiers);
            // Cards past the last tier are only hidden, so no reward is looked up for a tier that
            // does not exist.
            if (tier <= MetaCatalog.PassTiers)
                _tiers[i].Fill(tier, reached >= tier, progress.PassClaimed(tier), () => Claim(p => p.ClaimPassTier(tier), Loc.F("pg.tier", tier)));
        }
        OfferClaimAll(progress.PassClaimableCount, progress.ClaimAllPass, "pg.tab.pass");
    }
}

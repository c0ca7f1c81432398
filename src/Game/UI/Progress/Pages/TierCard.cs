/*
 * Draws a season tier in one of three states: not reached, ready to claim, or claimed. The card
 * belongs to a position on the page and not to a tier, so Fill gives it a new tier whenever the
 * page turns and has to set each state-dependent part again. The claim button goes through the
 * screen with the tier filled last.
 */
using static Drovnik.PagePieces;

namespace Drovnik;

/// <summary>What a tier of the season brings, and how far off it is.</summary>
internal sealed class TierCard
{
    private static readonly Color NotReached = new(0.5f, 0.5f, 0.48f, 0.85f);

    private readonly UiRect _root;
    private readonly UiText _title, _name, _amount, _need;
    private readonly UiImage _icon, _lock, _glow;
    private readonly TouchButton _claim;
    private readonly ClaimedStamp _stamp;
    /// <summary>
    /// Read by the claim handler at the moment of the press, so one handler serves whatever tier
    /// the card now shows.
    /// </summary>
    private int _tier;

    public TierCard(ProgressScreen screen, UiRect page, int index)
    {
        // Cards are 236 wide on a pitch of 252, with 16 between them: index 5 starts at 1286.
        float x = 26 + 252 * index;
        // Centred on the card: 118 is half its width, and -310 is its top at -100 less half its
        // height of 420.
        _glow = Glow(page, "TierGlow" + index, new(Anchors.TopLeft, x + 118, -310, 420, 520) { Pivot = Anchors.Middle });
        _root = Kit.Card(page, "Tier" + index, new(Anchors.TopLeft, x, -100, 236, 420), Theme.SurfaceRaised).Rect;
        UiRect head = Kit.Panel(_root, "Head", Theme.Neutral, UISkin.Header, new(Anchors.Top, 0, -10, 214, 46)).Rect;
        _title = Title(head, "Tier", 22, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Middle, 0, 0, 200, 38));
        Kit.IconWell(_root, "Well", null, null, out _icon, Color.White, new(Anchors.Top, 0, -66, 196, 180), 0.85f);
        _lock = Icon(_root, "Lock", UISkin.Icon("lock"), new(Anchors.Top, 70, -210, 56, 56) { Pivot = Anchors.Middle });
        _amount = Title(_root, "Amount", 28, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Top, 0, -272, 220, 38));
        _name = Line(_root, "Name", 15, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Top, 0, -306, 220, 26));
        _need = Line(_root, "Need", 15, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 42, 220, 26));
        _claim = screen.ClaimButton(_root, "Claim", "ui.claim", new(Anchors.Bottom, 0, 16, 200, 58), 18,
            () => screen.Claim(progress => progress.ClaimPassTier(_tier), Loc.F("pg.tier", _tier)));
        _stamp = new ClaimedStamp(_root, new(Anchors.Bottom, 0, 48, 200, 66));
    }

    /// <summary>
    /// The glow hangs on the page beside the card, so hiding the card alone would leave it lit.
    /// </summary>
    public void SetVisible(bool visible) => _root.Owner.Active = _glow.Owner.Active = visible;

    public void Fill(int tier, bool reached, bool claimed)
    {
        _tier = tier;
        Reward reward = MetaCatalog.PassReward(tier);
        Kit.SetKey(_title, "pg.tier", tier);
        SetIcon(_icon, reward);
        // The tint has to come after SetIcon, which gives the reward to the image.
        if (!reached)
            _icon.Color = NotReached;
        Kit.SetRaw(_amount, AmountOf(reward));
        Kit.SetRaw(_name, Names.RewardShort(reward));
        // The total experience from the start of the season, not what is still missing: at 1,000 a
        // tier, tier 3 would read 3,000. It is written each time but seen only while the tier is
        // not reached.
        Kit.SetKey(_need, "hq.tier.need", (tier * MetaCatalog.PassXpPerTier).ToString("N0"));

        bool claimable = reached && !claimed;
        // The lock and the needed experience show before the tier is reached, the button and glow
        // while it can be claimed, and the stamp afterwards.
        _lock.Owner.Active = _need.Owner.Active = !reached;
        _claim.SetVisible(claimable);
        _stamp.SetVisible(claimed);
        _glow.Color = Gold.WithAlpha(claimable ? 0.35f : 0f);
    }
}

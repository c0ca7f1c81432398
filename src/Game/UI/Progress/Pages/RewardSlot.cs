/*
 * Draws a reward as a plate with an icon, two texts, a tick and a glow around it. The owner calls
 * Show for the picture and state, and writes Top and Amount itself.
 */
using static Drovnik.PagePieces;

namespace Drovnik;

/// <summary>A reward on a plate, with a word above and its amount below.</summary>
internal sealed class RewardSlot
{
    private readonly UiRect _root;
    private readonly UiImage _glow, _icon, _tick;

    public RewardSlot(UiRect parent, string name, Spot spot, float icon)
    {
        // With the middle as pivot, the plate and its larger glow share a centre: a plate 170 wide
        // gets a glow of 289.
        spot = spot with { Pivot = Anchors.Middle };
        // The glow is a sibling of the plate and not its child, so hiding or moving the slot has
        // to handle both.
        _glow = Glow(parent, name + "Glow", spot with { Width = 1.7f * spot.Width, Height = 1.7f * spot.Height });
        _root = Kit.Panel(parent, name, Theme.SurfaceSunken, null, spot).Rect;
        Top = Line(_root, "Top", 14, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Top, 0, -5, spot.Width - 16, 22));
        _icon = Icon(_root, "Icon", null, new(Anchors.Middle, 0, 2, icon, icon));
        Amount = Line(_root, "Amount", 15, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 6, spot.Width - 12, 24));
        _tick = Icon(_root, "Check", UISkin.Icon("check"), new(Anchors.Middle, 0, 2, 0.9f * icon, 0.9f * icon));
        _tick.Owner.Active = false;
    }

    public UiText Top { get; }
    public UiText Amount { get; }

    public void Show(Reward reward, float glow, bool ticked = false)
    {
        SetIcon(_icon, reward);
        // Only the alpha changes, so the colour that the icon has after SetIcon is kept while a
        // ticked reward fades.
        _icon.Color = _icon.Color.WithAlpha(ticked ? 0.35f : 1f);
        _tick.Owner.Active = ticked;
        _glow.Color = Gold.WithAlpha(glow);
    }

    public void SetVisible(bool visible) => _root.Owner.Active = _glow.Owner.Active = visible;

    public void MoveTo(float x, float y)
    {
        // Each rect keeps its own size and gets the same centre. The anchor becomes Top, so x is
        // counted from the middle of the parent, whatever anchor the slot was built with.
        foreach (UiRect rect in (ReadOnlySpan<UiRect>)[_root, _glow.Rect])
            Kit.Place(rect, new(Anchors.Top, x, y, rect.SizeDelta.X, rect.SizeDelta.Y) { Pivot = Anchors.Middle });
    }
}

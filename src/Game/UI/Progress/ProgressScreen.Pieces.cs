/*
 * Supplies the reward slot, the claimed stamp and the small text and image helpers from which
 * pages are put together. The pieces are created empty or invisible, and get their content when a
 * page is filled. A slot or image may be filled again and again, so the setters write both the on
 * and the off state. Icons of rewards and their amounts come from ResultScreen, which keeps them
 * the same as there.
 */
namespace Drovnik;

/// <summary>What several pages are made of.</summary>
public sealed partial class ProgressScreen
{
    private static readonly Color Gold = new(1f, 0.75f, 0.3f);

    /// <summary>A reward on a plate, with a word above and its amount below.</summary>
    private sealed class Slot
    {
        private readonly UiImage _glow, _icon, _tick;

        public Slot(UiRect parent, string name, Spot spot, float icon)
        {
            // From here the spot's position means the centre of the plate, so the larger glow made
            // from the same spot stays centred on it.
            spot = spot with { Pivot = Anchors.Middle };
            _glow = Glow(parent, name + "Glow", spot with { Width = 1.7f * spot.Width, Height = 1.7f * spot.Height });
            Root = Kit.Panel(parent, name, Theme.SurfaceSunken, null, spot).Rect;
            Top = Line(Root, "Top", 14, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Top, 0, -5, spot.Width - 16, 22));
            _icon = Icon(Root, "Icon", null, new(Anchors.Middle, 0, 2, icon, icon));
            Amount = Line(Root, "Amount", 15, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 6, spot.Width - 12, 24));
            _tick = Icon(Root, "Check", UISkin.Icon("check"), new(Anchors.Middle, 0, 2, 0.9f * icon, 0.9f * icon));
            _tick.Owner.Active = false;
        }

        public UiRect Root { get; }
        public UiText Top { get; }
        public UiText Amount { get; }

        public void Show(Reward reward, float glow, bool ticked = false)
        {
            SetIcon(_icon, reward);
            // The alpha is set in both cases; otherwise a slot once ticked could stay dim when it
            // is filled with another reward.
            _icon.Color = _icon.Color.WithAlpha(ticked ? 0.35f : 1f);
            _tick.Owner.Active = ticked;
            _glow.Color = Gold.WithAlpha(glow);
        }

        /// <summary>
        /// The glow is a sibling of the plate, not its child, and has to be hidden with it.
        /// </summary>
        public void SetVisible(bool visible) => Root.Owner.Active = _glow.Owner.Active = visible;

        public void MoveTo(float x, float y)
        {
            // Each keeps its own size, as the glow is 1.7 times the plate, and both are anchored
            // to the top from now on, whatever the first spot used.
            foreach (UiRect rect in (ReadOnlySpan<UiRect>)[Root, _glow.Rect])
                Kit.Place(rect, new(Anchors.Top, x, y, rect.SizeDelta.X, rect.SizeDelta.Y) { Pivot = Anchors.Middle });
        }
    }

    /// <summary>"Claimed", stamped over the place of the button that did it.</summary>
    private sealed class Stamp
    {
        private readonly UiRect _root;

        public Stamp(UiRect parent, Spot spot)
        {
            _root = Kit.Rect(parent, "Stamp", spot with { Pivot = Anchors.Middle });
            _root.Turn = 7f;
            // Without a stamp frame the button sprite stands in, at a quarter of the opacity so
            // that the word stays readable on it.
            UiImage frame = UIFactory.CreateImage(_root, "Frame", UISkin.StampFrame ?? Kit.ButtonSprite,
                Theme.Good.WithAlpha(UISkin.StampFrame is null ? 0.25f : 1f));
            Kit.Fill(frame.Rect);
            // The word follows the height of the stamp: 66 high gives 0.46 * 66 = 30.36, so size
            // 30.
            Kit.Title(_root, "Word", "stamp.claimed", (int)MathF.Round(0.46f * spot.Height), Theme.Good, TextAlign.MiddleCenter,
                new(Anchors.Middle, 0, 0, spot.Width - 24, spot.Height - 8));
        }

        public void SetVisible(bool visible) => _root.Owner.Active = visible;
    }

    /// <summary>Empty until it is filled; as large as it fits.</summary>
    private static UiText Line(UiRect parent, string name, int size, Color colour, TextAlign align, Spot spot) =>
        Kit.Raw(parent, name, "", size, colour, align, spot, heavy: true);

    private static UiText Title(UiRect parent, string name, int size, Color colour, TextAlign align, Spot spot)
    {
        UiText line = Line(parent, name, size, colour, align, spot);
        Kit.Display(line);
        return line;
    }

    /// <summary>
    /// Unlike Line, this wraps within its spot, and the caller chooses the weight.
    /// </summary>
    private static UiText Paragraph(UiRect parent, string name, int size, Color colour, TextAlign align, Spot spot, bool heavy)
    {
        UiText text = UIFactory.CreateText(parent, name, "", size, FontStyle.Normal, colour, align);
        Kit.Place(text, spot);
        LocText.Attach(text, heavy, wrap: true);
        return text;
    }

    /// <summary>
    /// Starts fully transparent; it is seen once a caller gives it a colour with some alpha.
    /// </summary>
    private static UiImage Glow(UiRect parent, string name, Spot spot) =>
        Kit.Place(UIFactory.CreateImage(parent, name, UISkin.Glow, Gold.WithAlpha(0f)), spot);

    private static UiImage Icon(UiRect parent, string name, Sprite? sprite, Spot spot)
    {
        UiImage image = Kit.Place(UISkin.IconImage(parent, name, sprite), spot);
        // An image without a sprite is switched off, so whoever sets one later must also enable
        // it, as SetSprite and SetIcon do.
        image.Enabled = sprite != null;
        return image;
    }

    private static void SetSprite(UiImage image, Sprite? sprite) => (image.Sprite, image.Enabled) = (sprite, sprite != null);

    private static void SetIcon(UiImage image, Reward reward)
    {
        ResultScreen.ShowIcon(image, reward);
        image.Enabled = true;
    }

    private static string AmountOf(Reward reward) => ResultScreen.AmountOf(reward, sign: "");
}

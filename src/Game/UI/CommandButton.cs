/*
 * Builds one tappable card from images and texts, and keeps two derived things in step with its
 * state: the layout, worked out by Arrange, and the colours, worked out by Repaint. Setters store
 * a new value and call whichever of the two depends on it; for an unchanged value they mostly do
 * nothing. A touch runs through Contains, SetPressed and Release, and Release raises Clicked only
 * when the finger lifts inside an enabled card. The card does not translate its words: whoever
 * owns it hands in new ones.
 */
namespace Drovnik;

/// <summary>
/// A card of the overlay: icon, label, cost, a count in its corner and a bar along its foot. A locked card says why in
/// the place of the cost, and still answers a tap, with a refusal.
/// </summary>
public sealed class CommandButton : ITouchTarget
{
    /// <summary>
    /// Sunk is how far the face drops under a finger. The shadow is a sibling of the face and stays
    /// put, while icon and texts are children and go down with it.
    /// </summary>
    private const float Sunk = 3f, PressedShade = 0.8f;
    /// <summary>A label that would have to be smaller than this to stand in one line gets two.</summary>
    private const int LeastOneLineSize = 11;

    /// <summary>
    /// The three face colours are used only without skin plates; the icon colours tint drawn
    /// symbols either way, and IconActive is also the ink of the label on a lit card.
    /// </summary>
    private static readonly Color FaceIdle = new(0.129f, 0.161f, 0.212f, 0.96f);
    private static readonly Color FaceLocked = new(0.098f, 0.114f, 0.141f, 0.85f);
    private static readonly Color FaceActive = new(0.98f, 0.69f, 0.227f, 0.98f);
    private static readonly Color IconIdle = new(0.878f, 0.933f, 0.976f);
    private static readonly Color IconLocked = new(0.4f, 0.443f, 0.494f);
    private static readonly Color IconActive = new(0.098f, 0.114f, 0.141f);
    private static readonly Color BadgeInk = new(0.09f, 0.11f, 0.14f);
    private static readonly Color Dark = new(0.043f, 0.055f, 0.075f);

    private readonly UiImage _shadow, _face, _icon, _badge, _progress, _progressFill;
    private readonly UiText _label, _cost, _badgeText;
    /// <summary>
    /// Taken once from the spot. The layout and the bar length are computed from it, so a later
    /// anchoring of Rect has to keep the same size.
    /// </summary>
    private readonly Vector2 _size;
    /// <summary>
    /// Set together, or both null when the skin is not rendered. Repaint tells the two styles apart
    /// by _idlePlate alone.
    /// </summary>
    private readonly Sprite? _idlePlate, _activePlate;
    private string _words = "", _price = "";
    /// <summary>
    /// Null until the first Arrange, so that call can't match and does lay the card out.
    /// </summary>
    private Arrangement? _arranged;
    private bool _pressed, _compact;
    /// <summary>A picture in its own colours instead of a drawn symbol.</summary>
    private bool _isPhoto;
    private int _count;

    public CommandButton(UiRect parent, string name, Sprite card, Sprite badge, Spot spot)
    {
        _size = spot.Size;
        Rect = UIFactory.CreateRect(parent, name);
        UIFactory.Anchor(Rect, spot);
        _shadow = UIFactory.CreateImage(Rect, "Shadow", card, Dark.WithAlpha(0.75f));
        UIFactory.Stretch(_shadow.Rect);
        _shadow.Rect.Position = new Vector2(0f, -4f);
        _face = UIFactory.CreateImage(Rect, "Face", card, FaceIdle);
        UIFactory.Stretch(_face.Rect);
        if (UISkin.Rendered)
        {
            // A low card takes the rail plate: the rail's 62 high buttons do, the deck's 112 high
            // cards don't.
            _idlePlate = spot.Height < 80f ? UISkin.HudRail : UISkin.HudCard;
            _activePlate = UISkin.ButtonFor(Kit.Tone.Primary);
            _shadow.Color = Color.Black.WithAlpha(0.5f);
        }

        _icon = UIFactory.CreateImage(_face.Rect, "Icon", null, IconIdle);
        _icon.KeepAspect = true;
        _label = Text("Label", 14, FontStyle.Bold, UIFactory.TextPrimary);
        _cost = Text("Cost", 13, FontStyle.Normal, UIFactory.TextSecondary);

        // Leaves 8 at each side, so 80 on a 96 wide card. SetProgress works out the same length
        // and has to change with it.
        float barLength = spot.Width - 16f;
        _progress = UIFactory.CreateImage(_face.Rect, "Progress", card, Dark);
        UIFactory.Anchor(_progress.Rect, new(Anchors.Bottom, 0f, 5f, barLength, 6f));
        _progressFill = UIFactory.CreateImage(_progress.Rect, "Fill", card, UIFactory.SelectionGreen);
        _progressFill.Rect.SizeDelta = new Vector2(barLength, 6f);
        // Hidden before the first Arrange, which reads this flag to decide whether the texts must
        // leave room for a bar.
        _progress.Owner.Active = false;

        _badge = UIFactory.CreateImage(_face.Rect, "Badge", badge, UIFactory.Accent);
        if (UISkin.Rendered && UISkin.Has("badge"))
        {
            UISkin.Apply(_badge, UISkin.BadgeDisc, untinted: true);
            _badge.KeepAspect = true;
        }
        UIFactory.Anchor(_badge.Rect, new(Anchors.TopRight, -4f, -4f, 28f, 28f));
        _badgeText = UIFactory.CreateText(_badge.Rect, "Count", "", 16, FontStyle.Bold,
            UISkin.Rendered ? Color.White : BadgeInk, TextAlign.MiddleCenter);
        _badgeText.Font = Loc.LatinHeavy;
        UIFactory.Stretch(_badgeText.Rect);
        _badge.Owner.Active = false;

        // Both need the icon, texts, bar and badge to exist, so they come after all of them.
        Arrange();
        Repaint();
        // A new language can change the reading direction and the measured width of the label; if
        // neither alters the arrangement, Arrange returns early.
        Rect.Owner.Add<LanguageWatch>().Changed = Arrange;
    }

    /// <summary>A tap was accepted.</summary>
    public event Action? Clicked;

    public UiRect Rect { get; }
    public bool IsEnabled { get; private set; } = true;
    /// <summary>Lit: the order that is armed, or the mode that is on.</summary>
    public bool IsActive { get; private set; }
    /// <summary>
    /// Existence is asked first, so a destroyed rect answers false instead of being read.
    /// </summary>
    public bool IsVisible => Rect.Exists() && Rect.Owner.Active;
    /// <summary>As given, whatever the language makes of it.</summary>
    public string Label => _words;
    public string Cost => _price;

    public void SetVisible(bool visible) => Rect.Owner.Active = visible;

    /// <summary>Icon and label only, for the small buttons of the rail.</summary>
    public void SetCompact(bool compact)
    {
        if (compact == _compact)
            return;
        _compact = compact;
        Arrange();
    }

    public void SetContent(Sprite? icon, string? label, string? cost)
    {
        // The texts go first because the return below, for an unchanged icon, would otherwise skip
        // them. Null counts as empty, and an empty cost frees room for the label.
        Say(label ?? "", cost ?? "");
        if (ReferenceEquals(icon, _icon.Sprite))
            return;
        _icon.Sprite = icon;
        _icon.Enabled = icon != null;
        // Decides whether Repaint tints the icon with ink or leaves its colours as they are, hence
        // the repaint after it.
        _isPhoto = icon != null && (icon.Name.StartsWith("Dvk_Thumb", StringComparison.Ordinal) || UISkin.IsKit(icon));
        Repaint();
    }

    public void SetLabel(string? label) => Say(label ?? "", _price);

    public void SetEnabled(bool enabled)
    {
        if (enabled == IsEnabled)
            return;
        IsEnabled = enabled;
        Repaint();
    }

    public void SetActive(bool active)
    {
        if (active == IsActive)
            return;
        IsActive = active;
        Repaint();
    }

    /// <summary>0 hides it.</summary>
    public void SetBadge(int count)
    {
        if (count == _count)
            return;
        _count = count;
        // A negative count hides the badge like 0 does; the old number stays in the hidden text
        // until a positive count replaces it.
        _badge.Owner.Active = count > 0;
        if (count > 0)
            _badgeText.Text = count.ToString();
    }

    /// <summary>0 to 1; negative hides the bar.</summary>
    public void SetProgress(float progress)
    {
        bool shown = progress >= 0f;
        // On a 96 wide card 0.25 gives 0.25 * 80 = 20, and 1.5 is clamped to the full 80.
        if (shown)
            _progressFill.Rect.SizeDelta = new Vector2(Numbers.Clamp01(progress) * (_size.X - 16f), 6f);
        // Only the bar's coming or going moves the texts; a mere change of length ends here.
        if (shown == _progress.Owner.Active)
            return;
        _progress.Owner.Active = shown;
        Arrange();
    }

    // ---- pointer

    public bool Contains(Vector2 screenPosition) => IsVisible && Rect.Owner.ActiveInHierarchy && Rect.ContainsScreenPoint(screenPosition);

    public void SetPressed(bool pressed)
    {
        if (pressed == _pressed || Rect.IsGone)
            return;
        _pressed = pressed;
        _face.Rect.Position = new Vector2(0f, pressed ? -Sunk : 0f);
        Repaint();
    }

    public void Release(bool inside)
    {
        // The card is back at rest before any handler of Clicked runs, and also when the finger
        // slid off, which makes no sound.
        SetPressed(false);
        if (!inside)
            return;
        AudioDirector.CueFlat(IsEnabled ? SoundId.Click : SoundId.Deny, IsEnabled ? 0.85f : 0.7f);
        if (IsEnabled)
            Clicked?.Invoke();
    }

    // ---- looks

    private UiText Text(string name, int size, FontStyle style, Color colour)
    {
        UiText text = UIFactory.CreateText(_face.Rect, name, "", size, style, colour, TextAlign.UpperCenter);
        LocText.Attach(text, heavy: style == FontStyle.Bold, wrap: false, fit: true).SetRaw("");
        return text;
    }

    private void Say(string label, string cost)
    {
        // Both strings are stored before Arrange, which reads them. A price going from "50" to
        // "60" leaves the arrangement equal, so nothing is placed again.
        if (label == _words && cost == _price)
            return;
        (_words, _price) = (label, cost);
        Kit.SetRaw(_label, label);
        Kit.SetRaw(_cost, cost);
        Arrange();
    }

    /// <summary>What the places of icon and texts depend on.</summary>
    private readonly record struct Arrangement(bool Compact, bool Rtl, bool Priced, bool Bar, bool TwoLines);

    private void Arrange()
    {
        bool priced = _price.Length > 0;
        // The label is measured only where the answer matters: compact and right-to-left cards
        // skip it.
        Arrangement now = new(_compact, Loc.Rtl, priced, _progress.Owner.Active, !_compact && !Loc.Rtl && NeedsTwoLines());
        if (now == _arranged)
            return;
        _arranged = now;

        // The icon's side is a share of the card's height: 31 on a compact card 62 high, 62.72 on
        // a left-to-right card 112 high.
        float width = _size.X - 4f, narrow = _size.X - 8f, side = _size.Y * (_compact ? 0.5f : now.Rtl ? 0.48f : 0.56f);
        _cost.Owner.Active = !_compact;
        // The fill hangs from the side where reading begins and grows from there; its present
        // length is kept.
        Put(_progressFill.Rect, now.Rtl ? Anchors.Right : Anchors.Left, 0f, _progressFill.Rect.SizeDelta);
        if (_compact)
        {
            // The bar starts 5 above the foot and is 6 high, so a label lifted to 12 clears it.
            Put(_icon.Rect, Anchors.Top, now.Bar ? -3f : -6f, new Vector2(side));
            Put(_label, Anchors.Bottom, now.Bar ? 12f : 4f, new Vector2(width, 16f), 11, TextAlign.LowerCenter);
        }
        else if (now.Rtl)
        {
            Put(_icon.Rect, Anchors.Top, -5f, new Vector2(side));
            Put(_label, Anchors.Top, (now.Bar ? -3f : -6f) - side, new Vector2(width, 24f), 13, TextAlign.MiddleCenter);
            Put(_cost, Anchors.Bottom, now.Bar ? 10f : 5f, new Vector2(narrow, 20f), 12, TextAlign.MiddleCenter);
        }
        else
        {
            // The texts make room for the bar below them, and for each other.
            bool tight = now.TwoLines && priced;
            // Two lines with a price are the tightest case and are decided before the bar. On a
            // 112 high card the label then starts 4 + 62.72 = 66.72 down, against 72.72 with one
            // line and no bar.
            float labelTop = tight ? 4f : now.Bar ? 5f : 10f, costFoot = tight ? 3f : now.Bar ? 12f : 8f;
            float labelHeight = !now.TwoLines ? 18f : priced ? 28f : 34f;
            Put(_icon.Rect, Anchors.Top, -7f, new Vector2(side));
            Put(_label, Anchors.Top, -(labelTop + side), new Vector2(width, labelHeight), 14, TextAlign.UpperCenter);
            Put(_cost, Anchors.Bottom, costFoot, new Vector2(narrow, 18f), 13, TextAlign.LowerCenter);
        }
    }

    /// <summary>
    /// Measures at the smallest size accepted for one line, against the width Arrange gives the
    /// label; the two widths must stay equal.
    /// </summary>
    private bool NeedsTwoLines() =>
        Font.MeasureWidth(_words, _label.Settings with { Font = Loc.Font(heavy: true), Size = LeastOneLineSize, Wrap = false }) > _size.X - 4f;

    private static void Put(UiRect rect, Vector2 anchor, float y, Vector2 size) => UIFactory.Anchor(rect, new(anchor, 0f, y, size.X, size.Y));

    private static void Put(UiText text, Vector2 anchor, float y, Vector2 size, int fontSize, TextAlign align)
    {
        Put(text.Rect, anchor, y, size);
        text.Size = fontSize;
        text.Align = align;
        // Comes last, so the fitting works with the new box, size and alignment.
        LocText.Attach(text, heavy: text.Style == FontStyle.Bold, wrap: false, fit: true).Refresh();
    }

    private void Repaint()
    {
        // Being locked outranks being active: an armed card that is disabled is not painted as
        // lit.
        bool lit = IsActive && IsEnabled;
        if (_idlePlate == null)
        {
            _face.Color = !IsEnabled ? FaceLocked : lit ? FaceActive : FaceIdle;
        }
        else
        {
            Sprite plate = lit ? _activePlate! : _idlePlate;
            // The shadow takes the same plate, to keep the outline of the face.
            if (_face.Sprite != plate)
            {
                UISkin.Apply(_face, plate, untinted: false);
                UISkin.Apply(_shadow, plate, untinted: false);
            }
            _face.Color = IsEnabled ? Color.White : new Color(0.5f, 0.5f, 0.48f, 0.92f);
        }
        // The face colour was set afresh above, so repeated repaints while pressed don't darken it
        // further.
        if (_pressed)
            _face.Color = Theme.Darker(_face.Color, PressedShade);

        Color ink = !IsEnabled ? IconLocked : lit ? IconActive : IconIdle;
        _icon.Color = !_isPhoto ? ink : IsEnabled ? Color.White : new Color(0.42f, 0.45f, 0.5f, 0.75f);
        _label.Color = lit ? IconActive : IsEnabled ? UIFactory.TextPrimary : UIFactory.TextSecondary;
        _cost.Color = lit ? new Color(0.24f, 0.2f, 0.12f) : UIFactory.TextSecondary;
        // Amber on amber would be lost.
        if (!UISkin.Rendered)
            (_badge.Color, _badgeText.Color) = lit ? (IconActive, UIFactory.Accent) : (UIFactory.Accent, BadgeInk);
        // The fill is dark on a lit card, so the track lets the amber through.
        _progress.Color = Dark.WithAlpha(lit ? 0.3f : 0.9f);
        _progressFill.Color = IsActive ? new Color(0.16f, 0.2f, 0.26f) : UIFactory.SelectionGreen;
    }
}

/*
 * Draws a button as a fixed shadow under a movable face that carries the icon and caption, and
 * reports clicks. Its owner's touch handling asks Contains, then calls SetPressed and finally
 * Release, which raises Clicked. Enabled, on and pressed are kept as separate flags, and Repaint
 * derives the colours from all three. A pulse's glow is not kept, so it lasts only until the next
 * repaint.
 */
namespace Drovnik;

/// <summary>The guide's button, with a <see cref="GuideCaption"/>.</summary>
public sealed class GuideButton : ITouchTarget
{
    /// <summary>
    /// PressedDrop stays below ShadowDrop, so a pressed face still leaves 1 unit of shadow showing.
    /// </summary>
    private const float PressedDrop = 5f, ShadowDrop = 6f, PressedShade = 0.82f, GlowShare = 0.22f, ClickVolume = 0.8f;
    private const float LargestIcon = 40f, IconMargin = 22f, LabelMargin = 12f;

    private static readonly Color OffFace = new(0.1f, 0.12f, 0.15f), OffInk = new(0.34f, 0.4f, 0.47f);

    private readonly UiImage _face;
    private readonly UiImage? _icon;
    private readonly GuideCaption _caption;
    private readonly Color _idleFace, _idleInk;
    private bool _interactable = true, _pressed, _on;

    public GuideButton(UiRect? parent, string name, string caption, string english, Sprite? icon, Sprite? sprite, Spot spot,
        Color face, Color shadow, Color ink, int fontSize, bool iconFirst = false, bool mirrorIcon = false)
    {
        (_idleFace, _idleInk) = (face, ink);
        Rect = UIFactory.CreateRect(parent, name);
        UIFactory.Anchor(Rect, spot);

        UiImage below = UIFactory.CreateImage(Rect, "Shadow", sprite, shadow);
        UIFactory.Stretch(below.Rect);
        below.Rect.Position = new Vector2(0f, -ShadowDrop);
        _face = UIFactory.CreateImage(Rect, "Face", sprite, face);
        UIFactory.Stretch(_face.Rect);
        float left = 0f, right = 0f;
        if (icon != null)
        {
            // For a height of 60 the icon is 30 wide, its middle 37 from the edge, and the label
            // keeps 56 free: the margin of 22, the icon and a gap of 4. From a height of 80 on,
            // the icon stays at 40.
            float side = MathF.Min(0.5f * spot.Height, LargestIcon), fromEdge = side / 2f + IconMargin, room = side + 26f;
            _icon = UIFactory.CreateImage(_face.Rect, "Icon", icon, ink);
            // The middle pivot lets the negative scale below mirror the icon in place.
            UIFactory.Anchor(_icon.Rect, new(iconFirst ? Anchors.Left : Anchors.Right, iconFirst ? fromEdge : -fromEdge, 1f, side, side) { Pivot = Anchors.Middle });
            _icon.Rect.Scale = new Vector2(mirrorIcon ? -1f : 1f, 1f);
            (left, right) = iconFirst ? (room, LabelMargin) : (LabelMargin, room);
        }

        _caption = new GuideCaption(_face.Rect, caption, english, fontSize, ink, left: left, right: right);
    }

    public event Action? Clicked;

    public UiRect Rect { get; }

    public bool Interactable
    {
        get => _interactable;
        // Leaves _pressed alone: a button turned off while held stays down until Release, which
        // then raises no click.
        set
        {
            _interactable = value;
            Repaint(0f);
        }
    }

    /// <summary>
    /// Existence is checked before Owner is touched; a disabled button takes no touches.
    /// </summary>
    public bool Contains(Vector2 screenPosition) =>
        _interactable && Rect.Exists() && Rect.Owner.ActiveInHierarchy && Rect.ContainsScreenPoint(screenPosition);

    public void SetPressed(bool pressed)
    {
        // An unchanged state must not repaint, as that would wipe out a running pulse.
        if (pressed == _pressed)
            return;
        _pressed = pressed;
        _face.Rect.Position = new Vector2(0f, pressed ? -PressedDrop : 0f);
        Repaint(0f);
    }

    public void Release(bool inside)
    {
        // The face comes up even when the click does not count, and before Clicked runs, so
        // handlers find the button at rest.
        SetPressed(false);
        if (!inside || !_interactable)
            return;
        AudioDirector.CueFlat(SoundId.Click, ClickVolume);
        Clicked?.Invoke();
    }

    public void SetOn(bool on)
    {
        _on = on;
        Repaint(0f);
    }

    public void SetCaption(string caption, string english) => _caption.Set(caption, english);

    /// <param name="amount">0 to 1.</param>
    public void Pulse(float amount) => Repaint(amount);

    /// <summary>
    /// Disabled outranks on, and on outranks idle, so SetOn on a disabled button shows only once it
    /// is enabled again. Pressing darkens the face first; a glow of 1 then moves it 22 percent
    /// towards white.
    /// </summary>
    private void Repaint(float glow)
    {
        (Color face, Color ink) = !_interactable ? (OffFace, OffInk) : _on ? (UIFactory.Accent, GuideKit.InkOnAccent) : (_idleFace, _idleInk);
        if (_pressed)
            face = Theme.Darker(face, PressedShade);
        _face.Color = Color.Lerp(face, Color.White, GlowShare * glow);
        _caption.Ink = ink;
        if (_icon != null)
            _icon.Color = ink;
    }
}

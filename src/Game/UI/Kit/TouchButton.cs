/*
 * Runs a button through press, release and click, and paints it to match. A pointer host such as
 * TouchPress asks Contains, calls SetPressed while the pointer is held and ends with Release,
 * which alone raises Clicked; Click sends keys down the same path over one frame. The look follows
 * from IsOn, the pressed flag and two sets of sprite, face colour and ink, idle and active. SetOn
 * applies the chosen set, so SetFace and Skin store their values first and then go through it.
 */
using System.Collections;

namespace Drovnik;

/// <summary>A face with a caption over a shadow. It sinks while held and clicks when let go over itself.</summary>
public sealed class TouchButton : ITouchTarget
{
    private const float PressedDrop = 5f, ShadowDrop = 6f, PressedShade = 0.82f, ClickVolume = 0.8f;

    private readonly UiImage _face, _shadow;
    /// <summary>
    /// The constructor's shadow colour, kept so that Interactable can put it back after the
    /// disabled one.
    /// </summary>
    private readonly Color _shadowColor;
    private Color _activeColor = UIFactory.Accent, _activeText = new(0.11f, 0.13f, 0.16f);
    private Sprite? _idleSprite, _onSprite;
    private Color _idleText;
    private bool _interactable = true, _pressed;

    public TouchButton(UiRect? parent, string name, string caption, Sprite? sprite, int fontSize, Spot spot,
        Color faceColor, Color shadowColor, Color textColor)
    {
        Rect = UIFactory.CreateRect(parent, name);
        UIFactory.Anchor(Rect, spot);

        _shadow = UIFactory.CreateImage(Rect, "Shadow", sprite, shadowColor);
        UIFactory.Stretch(_shadow.Rect);
        _shadow.Rect.Position = new Vector2(0f, -ShadowDrop);
        _face = UIFactory.CreateImage(Rect, "Face", sprite, faceColor);
        UIFactory.Stretch(_face.Rect);
        Label = UIFactory.CreateText(_face.Rect, "Label", caption, fontSize, FontStyle.Bold, textColor, TextAlign.MiddleCenter);
        UIFactory.Stretch(Label.Rect);
        // Leaves _idleSprite null, so a button made with a sprite still counts as plain until Skin
        // gives it one.
        SetSprite(sprite);

        IdleColor = faceColor;
        _idleText = textColor;
        _shadowColor = shadowColor;
    }

    public event Action? Clicked;

    public UiRect Rect { get; }
    public UiRect Face => _face.Rect;
    public UiText Label { get; }
    public Color IdleColor { get; private set; }
    public Color ShadowColor { set => _shadow.Color = value; }

    /// <summary>Turns on and off with every click.</summary>
    public bool IsToggle { get; set; }
    /// <summary>Setting it changes no look; see <see cref="SetOn"/>.</summary>
    public bool IsOn { get; set; }
    /// <summary>A later face colour becomes the painted button of that tone.</summary>
    public bool RemapFaces { get; set; }
    public bool Interactable
    {
        get => _interactable;
        // Painted buttons keep their shadow colour. A press under way isn't ended here, but
        // Contains is false from now on, so TouchPress lets go without a click.
        set
        {
            _interactable = value;
            if (!Skinned)
                _shadow.Color = value ? _shadowColor : Theme.NeutralDeep;
        }
    }
    /// <summary>Wears painted art instead of plain colours.</summary>
    public bool Skinned => _idleSprite != null;

    public bool Contains(Vector2 screenPosition) =>
        CanBeClicked && Rect.ContainsScreenPoint(screenPosition);

    public void SetPressed(bool pressed)
    {
        // Hosts repeat the call on every drag, so only a change repaints.
        if (pressed == _pressed)
            return;
        _pressed = pressed;
        // The element may be destroyed while held; the flag is already stored, and nothing of the
        // face is touched.
        if (Rect.IsGone)
            return;
        _face.Rect.Position = new Vector2(0f, pressed ? -PressedDrop : 0f);
        PaintFace();
    }

    private void PaintFace()
    {
        Color face = IsOn ? _activeColor : IdleColor;
        // The shade multiplies the chosen colour: a red of 1 is painted as 0.82 while pressed.
        // Painted art has a white face colour, so it shows untinted until pressed.
        _face.Color = _pressed ? Theme.Darker(face, PressedShade) : face;
    }

    public void Release(bool inside)
    {
        // Comes up before anything else, even without a click, so the toggle and the handlers find
        // the button unpressed.
        SetPressed(false);
        if (!inside)
            return;
        // Toggles before the event, so handlers of Clicked read the new IsOn.
        if (IsToggle)
            SetOn(!IsOn);
        AudioDirector.CueFlat(SoundId.Click, ClickVolume);
        Clicked?.Invoke();
    }

    /// <summary>For keys: shows the button pressed for a frame, then clicks it. Nothing where it can't be clicked.</summary>
    public void Click()
    {
        if (CanBeClicked)
            Rect.Run(PressForAFrame());
    }

    private IEnumerator PressForAFrame()
    {
        SetPressed(true);
        yield return Wait.EndOfFrame;
        // Asked again because the button may have been disabled or hidden during the frame; it
        // then comes up without a click.
        Release(CanBeClicked);
    }

    /// <summary>
    /// Exists is tested before Owner is read, so a destroyed element gives false.
    /// </summary>
    private bool CanBeClicked => Interactable && Rect.Exists() && Rect.Owner.ActiveInHierarchy;

    /// <summary>
    /// Changes state and look without sound or Clicked, so code can set a toggle without setting
    /// off its handlers.
    /// </summary>
    public void SetOn(bool on)
    {
        IsOn = on;
        if (Skinned)
            SetSprite(on ? _onSprite : _idleSprite);
        PaintFace();
        Label.Color = on ? _activeText : _idleText;
    }

    /// <summary>The look while off.</summary>
    public void SetFace(Color face, Color text)
    {
        // With remapping, the tone's own ink replaces the given text colour, and white keeps the
        // art from being tinted. Where SkinFor finds nothing, the plain colours are used.
        if (Skinned && RemapFaces && Kit.SkinFor(face, out Sprite? art, out Color ink))
            (_idleSprite, IdleColor, _idleText) = (art, Color.White, ink);
        else
            (IdleColor, _idleText) = (face, text);
        // While on, the new look is only stored and shows at the next SetOn(false).
        if (!IsOn)
            SetOn(false);
    }

    /// <summary>Painted art for both states; without a second sprite one serves both.</summary>
    public void Skin(Sprite? idle, Sprite? on, Color idleInk, Color onInk)
    {
        (_idleSprite, _onSprite) = (idle, on ?? idle);
        // White for both states leaves the art's own colours as painted.
        IdleColor = _activeColor = Color.White;
        (_idleText, _activeText) = (idleInk, onInk);
        SetOn(IsOn);
    }

    public void SetSprite(Sprite? sprite)
    {
        // Null keeps the present sprite instead of emptying the images.
        if (sprite == null)
            return;
        // Painted art has two pixels a unit and shapes drawn in code one; the density keeps sliced
        // borders at their intended size.
        float density = UISkin.IsKit(sprite) ? UISkin.Density : 1f;
        foreach (UiImage image in (ReadOnlySpan<UiImage>)[_shadow, _face])
        {
            image.Sprite = sprite;
            image.Mode = UIFactory.ModeOf(sprite);
            image.PixelDensity = density;
        }
    }

    public void SetVisible(bool visible) => Rect.Owner.Active = visible;

    public void SetCaption(string caption)
    {
        if (Label.Owner.Get<LocText>() is { } localised)
            localised.SetRaw(caption);
        else
            Label.Text = caption;
    }
}

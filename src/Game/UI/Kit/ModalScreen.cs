namespace Drovnik;

/// <summary>
/// A full screen over the battle: its own canvas with a darkening behind, faded in, and the pointer's way to its buttons.
/// Built once, opened and closed by the game.
/// </summary>
public abstract partial class ModalScreen : Component, IModalScreen
{
    private const float FadePerSecond = 3.2f, ScrimOverBackdrop = 0.38f;

    /// <summary>Pressed before any screen's own targets, the newest first: a ceremony over whatever is open.</summary>
    private static readonly List<ITouchTarget> Overlays = new(2);

    private UiCanvas? _canvas;
    private UiImage? _scrim, _backdrop, _vignette;
    private TouchPress _press;
    private float _fade, _scrimAlpha = 0.82f;

    public virtual bool IsOpen { get; private set; }

    /// <summary>Pressed in this order.</summary>
    protected List<ITouchTarget> Targets { get; } = new(12);

    public UiRect Root { get; private set; } = null!;
    /// <summary>The part of the screen that nothing covers; all content goes here.</summary>
    public UiRect Safe { get; private set; } = null!;
    // White, for the screen's images to tint.
    public Sprite Panel { get; private set; } = null!;
    public Sprite Button { get; private set; } = null!;
    public Sprite Card { get; private set; } = null!;

    /// <summary>Lies over the painted table instead of the battle, where there is one.</summary>
    protected virtual bool UsesBackdrop => false;

    /// <summary>Adds a target that lies over every screen; once is enough.</summary>
    public static void AddOverlay(ITouchTarget? target)
    {
        if (target != null && !Overlays.Contains(target))
            Overlays.Add(target);
    }

    /// <summary>What lies over every screen now and takes its presses; null when nothing does.</summary>
    private static ITouchTarget? Cover =>
        Overlays.FindLast(static overlay => overlay is not TouchButton { Rect.IsGone: true } && overlay.Contains(Device.ScreenSize / 2f));

    public static bool IsCovered => Cover != null;

    // ---- building

    /// <summary>To be called first. The screen begins closed.</summary>
    protected void BuildShell(string name, int sortingOrder, float scrimAlpha)
    {
        _scrimAlpha = scrimAlpha;
        Panel = TextureFactory.RoundedRect(64, 14, 2f, Color.White, Color.White.WithAlpha(0.3f), $"Dvk_{name}Panel");
        Button = TextureFactory.RoundedRect(56, 12, 0f, Color.White, Color.White, $"Dvk_{name}Button");
        Card = TextureFactory.RoundedRect(48, 10, 0f, Color.White, Color.White, $"Dvk_{name}Card");

        _canvas = UiCanvas.Create(name, Owner, sortingOrder);
        CanvasFit.On(_canvas);
        Root = _canvas.Rect;

        Color scrim = new(0.035f, 0.055f, 0.075f);
        if (UsesBackdrop && UISkin.Backdrop is { } table)
        {
            BuildBackdrop(table);
            _scrimAlpha = MathF.Min(_scrimAlpha, ScrimOverBackdrop);
            scrim = new(0.02f, 0.025f, 0.015f);
        }
        _scrim = UIFactory.CreateImage(Root, "Scrim", null, scrim.WithAlpha(_scrimAlpha));
        UIFactory.Stretch(_scrim.Rect);

        Safe = UIFactory.CreateRect(Root, "SafeArea");
        UIFactory.Stretch(Safe);
        Safe.Owner.Add<SafeAreaFitter>();
        _canvas.Owner.Active = false;
    }

    private void BuildBackdrop(Sprite table)
    {
        _backdrop = UIFactory.CreateImage(Root, "WarTable", table, Color.White);
        _backdrop.Mode = ImageMode.Plain;
        UIFactory.Anchor(_backdrop.Rect, new(Anchors.Middle, 0f, 0f, 1920f, 1080f));
        _backdrop.Owner.Add<UiAspectCover>().Ratio = 16f / 9f;
        _vignette = UIFactory.CreateImage(Root, "Vignette", UISkin.Vignette, Color.White);
        UIFactory.Stretch(_vignette.Rect);
    }

    /// <summary>A small caption over a value.</summary>
    public static UiText Label(UiRect parent, string name, string key, Vector2 offset, float width)
    {
        UiText label = Words(parent, name, 14, new Color(0.48f, 0.56f, 0.64f), offset, width, 20f);
        Kit.SetKey(label, key);
        return label;
    }

    public static UiText Value(UiRect parent, string name, string text, Vector2 offset, int size, float width)
    {
        UiText value = Words(parent, name, size, UIFactory.TextPrimary, offset, width, size + 8f);
        Kit.SetRaw(value, text);
        return value;
    }

    private static UiText Words(UiRect parent, string name, int size, Color colour, Vector2 offset, float width, float height)
    {
        UiText text = UIFactory.CreateText(parent, name, "", size, FontStyle.Bold, colour, TextAlign.UpperLeft);
        UIFactory.Anchor(text.Rect, new(Anchors.TopLeft, offset.X, offset.Y, width, height));
        return text;
    }

    // ---- opening

    public virtual void Open()
    {
        if (ReskinsOldArt && !_reskinned)
            Reskin();
        _press.Cancel();
        IsOpen = true;
        _fade = 0f;
        PaintFade(); // or it would stand there in full for a frame
        if (_canvas != null)
            _canvas.Owner.Active = true;
    }

    public virtual void Close()
    {
        _press.Cancel();
        IsOpen = false;
        if (_canvas != null)
            _canvas.Owner.Active = false;
    }

    protected override void Update()
    {
        if (!IsOpen || _fade >= 1f)
            return;
        _fade = MathF.Min(1f, _fade + FadePerSecond * Time.UnscaledDelta);
        PaintFade();
    }

    private void PaintFade()
    {
        if (_scrim == null)
            return;
        _scrim.Color = _scrim.Color.WithAlpha(_scrimAlpha * _fade);
        if (_backdrop == null || _vignette == null)
            return;
        _backdrop.Color = _vignette.Color = Color.White.WithAlpha(MathF.Min(1f, 1.6f * _fade));
    }

    // ---- pointer

    public virtual void PointerDown(Vector2 screenPosition)
    {
        _press.Cancel();
        if (!IsOpen)
            return;
        for (int i = Overlays.Count - 1; i >= 0; i--)
        {
            if (Overlays[i] is TouchButton { Rect.IsGone: true })
            {
                Overlays.RemoveAt(i);
            }
            else if (Overlays[i].Contains(screenPosition))
            {
                _press.Begin(Overlays[i]);
                return;
            }
        }
        if (!_press.BeginAt(screenPosition, Targets))
            FreePointerDown(screenPosition);
    }

    public virtual void PointerDrag(Vector2 screenPosition) => _press.Drag(screenPosition);

    public virtual void PointerUp(Vector2 screenPosition)
    {
        if (!_press.End(screenPosition) && IsOpen)
            FreePointerUp(screenPosition);
    }

    /// <summary>A press began beside all targets.</summary>
    protected virtual void FreePointerDown(Vector2 screenPosition) { }

    /// <summary>A press that began beside all targets has ended.</summary>
    protected virtual void FreePointerUp(Vector2 screenPosition) { }

    // ---- keys

    public void StepBack()
    {
        if (IsOpen && !PressOverlay())
            OnStepBack();
    }

    public void Confirm()
    {
        if (IsOpen && !PressOverlay())
            OnConfirm();
    }

    /// <summary>Escape: does what the screen's own way back does. A screen without one ignores it.</summary>
    protected virtual void OnStepBack() { }

    /// <summary>Enter: presses the screen's main button, such as with <see cref="TouchButton.Click"/>.</summary>
    protected virtual void OnConfirm() { }

    /// <summary>What lies over the whole screen takes keys as it takes presses.</summary>
    private static bool PressOverlay()
    {
        ITouchTarget? cover = Cover;
        cover?.Release(inside: true);
        return cover != null;
    }
}

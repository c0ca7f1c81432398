/*
 * Draws one slot of a production queue as a card with unit art and a small bar, and turns a touch
 * on it into an event. SetLive decides whether the chip is seen and can be hit; Show and
 * ShowProgress only repaint it. A touch runs through Contains, SetPressed and Release, and Release
 * raises Clicked.
 */
namespace Drovnik;

/// <summary>One place of a building's production queue; a tap takes the unit out.</summary>
public sealed class QueueChip : ITouchTarget
{
    private const float Width = 30f, Height = 32f, Step = 34f;

    private readonly UiRect _rect;
    private readonly UiImage _art;
    private readonly Bar _bar;
    private bool _live, _pressed;

    public QueueChip(UiRect row, int place, Sprite card, Sprite bar)
    {
        UiImage face = UIFactory.CreateImage(row, $"Chip{place}", card, new Color(0.11f, 0.14f, 0.18f, 0.96f));
        _rect = face.Rect;
        Kit.Place(_rect, new(Anchors.Left, Step * place, 0f, Width, Height));
        _art = UIFactory.CreateImage(_rect, "Art", null, Color.White);
        _art.KeepAspect = true;
        UIFactory.Stretch(_art.Rect, 2f, 4f, 2f, 2f);
        UiImage fill = UIFactory.CreateImage(Kit.Rect(_rect, "Bar", new(Anchors.BottomLeft, 3f, 3f, 24f, 4f)), "Fill", bar, UIFactory.Accent);
        UIFactory.Stretch(fill.Rect);
        _bar = fill.Rect.Parent!.Owner.Add<Bar>();
        _bar.Init(fill.Rect, fill);
        // Must agree with _live, which starts false: SetLive returns early on an equal value, so
        // SetLive(false) could not hide a chip left active here.
        _rect.Owner.Active = false;
    }

    public event Action? Clicked;

    /// <summary>Only a live chip can be pressed.</summary>
    public void SetLive(bool live)
    {
        if (live == _live)
            return;
        _live = live;
        // A chip hidden while pressed would otherwise come back still shrunk to 0.88.
        if (!live)
            SetPressed(false);
        _rect.Owner.Active = live;
    }

    public void Show(Sprite? art) => (_art.Sprite, _art.Enabled) = (art, art != null);

    public void ShowProgress(float progress, Color colour)
    {
        _bar.Set(progress, instant: true);
        _bar.FillImage.Color = colour;
    }

    public bool Contains(Vector2 screenPosition) => _live && _rect.Owner.ActiveInHierarchy && _rect.ContainsScreenPoint(screenPosition);

    public void SetPressed(bool pressed)
    {
        if (pressed == _pressed || _rect.IsGone)
            return;
        _pressed = pressed;
        _rect.Scale = new Vector2(pressed ? 0.88f : 1f);
    }

    public void Release(bool inside)
    {
        SetPressed(false);
        // Tested again because the chip may have been switched off between press and release.
        if (!inside || !_live)
            return;
        AudioDirector.CueFlat(SoundId.Click, 0.8f);
        Clicked?.Invoke();
    }
}

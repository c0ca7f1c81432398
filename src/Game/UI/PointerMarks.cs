/*
 * Makes a box and a ring once, both hidden, and afterwards only shows, moves and resizes them.
 * Points come in as screen positions and are converted to the canvas's own units at each call. The
 * box stays until HideBox; the ring goes when ShowLongPress gets a negative progress.
 */
namespace Drovnik;

/// <summary>The selection box and the ring of a long press. They follow the pointer, so they lie on the canvas itself, whatever covers the screen's edges.</summary>
public sealed class PointerMarks
{
    private readonly UiRect _canvas, _box, _ring;
    private readonly UiImage _ringImage;

    public PointerMarks(UiRect canvas, Sprite fill)
    {
        _canvas = canvas;
        Sprite hollow = TextureFactory.HollowRect(32, 3, Color.White, "Dvk_Hollow"), circle = TextureFactory.Circle(64, Color.White, "Dvk_Circle", 1.5f);
        _box = Hidden("SelectionBox", Vector2.Zero);
        UIFactory.Stretch(UIFactory.CreateImage(_box, "Fill", fill, UIFactory.SelectionGreen.WithAlpha(0.14f)).Rect);
        UIFactory.Stretch(UIFactory.CreateImage(_box, "Edge", hollow, UIFactory.SelectionGreen.WithAlpha(0.95f)).Rect);
        _ring = Hidden("LongPress", new Vector2(96f));
        _ringImage = UIFactory.CreateImage(_ring, "Ring", circle, UIFactory.SelectionGreen.WithAlpha(0.35f));
        UIFactory.Stretch(_ringImage.Rect);
    }

    private UiRect Hidden(string name, Vector2 size)
    {
        UiRect rect = UIFactory.CreateRect(_canvas, name);
        UIFactory.Anchor(rect, new(Anchors.Middle, 0f, 0f, size.X, size.Y));
        rect.Owner.Active = false;
        return rect;
    }

    public void ShowBox(Vector2 screenA, Vector2 screenB)
    {
        // The corners may come in any order: local points (10, 40) and (50, 20) give the centre
        // (30, 30) and the size (40, 20).
        Vector2 a = _canvas.ScreenToLocal(screenA), b = _canvas.ScreenToLocal(screenB);
        _box.Owner.Active = true;
        _box.Position = (a + b) / 2f;
        _box.SizeDelta = Vector2.Abs(b - a);
    }

    public void HideBox() => _box.Owner.Active = false;

    /// <param name="progress">0 to 1; negative hides the ring.</param>
    public void ShowLongPress(Vector2 screenPosition, float progress)
    {
        _ring.Owner.Active = progress >= 0f;
        if (progress < 0f)
            return;
        // Progress beyond 1 counts as 1, so the ring stops at 1.1 times its 96 units and an alpha
        // of 0.5; it starts at 0.35 times and 0.1.
        float grown = MathF.Min(progress, 1f);
        _ring.Position = _canvas.ScreenToLocal(screenPosition);
        _ring.Scale = new Vector2(0.35f + 0.75f * grown);
        _ringImage.Color = UIFactory.SelectionGreen.WithAlpha(0.1f + 0.4f * grown);
    }
}

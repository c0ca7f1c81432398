/*
 * Checks where rectangles land on the screen, and that changes to parents, screen size or ratio
 * show at once. At 1600 by 800 pixels and a scale factor of 2, the canvas measures 800 by 400
 * units. It stays inactive and is never built here, so positions must be right without a build.
 * The screen size is static and is put back at the end.
 */
namespace Drovnik.Engine.Tests;

public sealed class UiRectTests : IDisposable
{
    private readonly Vector2 _screen = Device.ScreenSize;
    private readonly UiCanvas _canvas;

    public UiRectTests()
    {
        Device.ScreenSize = new Vector2(1600, 800);
        _canvas = UiCanvas.Create("Canvas");
        _canvas.ScaleFactor = 2f;
        _canvas.Owner.Active = false;
    }

    public void Dispose()
    {
        _canvas.Owner.DestroyNow();
        Device.ScreenSize = _screen;
    }

    [Theory]
    // Anchors, pivot, position, size beyond the anchors; the lower left and upper right corner in pixels.
    [InlineData(0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0, 0, 100, 50, 700, 350, 900, 450)]
    [InlineData(0, 1, 0, 1, 0, 1, 10, -20, 100, 50, 20, 660, 220, 760)]
    [InlineData(0, 0, 1, 1, 0.5f, 0.5f, 0, 0, -20, -40, 20, 40, 1580, 760)]
    [InlineData(0.25f, 0, 0.75f, 0, 1, 0, 5, 7, 0, 30, 410, 14, 1210, 74)]
    public void Hangs_between_its_anchors_while_inactive(float minX, float minY, float maxX, float maxY, float pivotX, float pivotY,
        float x, float y, float width, float height, float left, float bottom, float right, float top)
    {
        UiRect rect = UiRect.Create("Rect", _canvas.Rect);
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new(minX, minY), new(maxX, maxY), new(pivotX, pivotY));
        (rect.Position, rect.SizeDelta) = (new(x, y), new(width, height));

        // In the last case the anchors lie at 200 and 600 units. The pivot is at the right end, so
        // the right edge is 600 + 5 = 605 units or 1210 pixels, and the left one, 400 units before
        // it, is at 410.
        Vector2[] corners = new Vector2[4];
        rect.WorldCorners(corners);
        Assert.Equal((new Vector2(left, bottom), new Vector2(right, top)), (corners[0], corners[2]));

        Vector2 offsetMin = rect.OffsetMin, offsetMax = rect.OffsetMax;
        // Wipes both values, so that only the offsets can bring them back.
        rect.SizeDelta = rect.Position = new Vector2(3, 4);
        (rect.OffsetMin, rect.OffsetMax) = (offsetMin, offsetMax);
        Assert.Equal((new Vector2(x, y), new Vector2(width, height)), (rect.Position, rect.SizeDelta));
    }

    [Fact]
    public void Follows_its_parents_through_scale_turn_and_a_new_screen()
    {
        UiRect outer = UiRect.Create("Outer", _canvas.Rect), inner = UiRect.Create("Inner", outer);
        outer.SizeDelta = new Vector2(200, 100);
        outer.Scale = new Vector2(0.5f, 0.5f);
        outer.Turn = 90f;
        (inner.AnchorMin, inner.AnchorMax, inner.SizeDelta) = (Vector2.One, Vector2.One, new Vector2(20, 20));

        // The upper right corner of the outer one, (100, 50) from its middle, has turned to (-50, 100), halved and doubled.
        Assert.True(Vector2.Distance(new Vector2(750, 500), inner.LocalToScreen(Vector2.Zero)) < 0.01f);
        // Half scale and a factor of 2 cancel out, so the square of 20 reaches 10 pixels from its
        // middle at (750, 500): 759 is inside and 761 outside.
        Assert.True(inner.ContainsScreenPoint(new Vector2(759, 491)));
        Assert.False(inner.ContainsScreenPoint(new Vector2(761, 491)));

        Device.ScreenSize = new Vector2(800, 800);
        Assert.True(Vector2.Distance(new Vector2(350, 500), inner.LocalToScreen(Vector2.Zero)) < 0.01f);
        Assert.True(Vector2.Distance(new Vector2(3, 4), inner.ScreenToLocal(inner.LocalToScreen(new Vector2(3, 4)))) < 0.01f);

        // The anchors are kept and now refer to the canvas, whose upper right corner is (800,
        // 800); the turn and scale of the old parent no longer count.
        inner.Owner.SetParent(_canvas.Owner);
        Assert.Equal(new Vector2(800, 800), inner.LocalToScreen(Vector2.Zero));
    }

    [Fact]
    public void An_aspect_cover_fills_its_parent_whole()
    {
        UiRect rect = UiRect.Create("Backdrop", _canvas.Rect);
        rect.Owner.Add<UiAspectCover>().Ratio = 4f;
        // In units: the parent is 800 by 400. A ratio of 4 keeps the height and widens to 1600; a
        // ratio of 1 keeps the width and grows to 800 high.
        Assert.Equal(new Vector2(1600, 400), rect.Size);
        rect.Owner.Get<UiAspectCover>()!.Ratio = 1f;
        Assert.Equal(new Vector2(800, 800), rect.Size);
    }
}

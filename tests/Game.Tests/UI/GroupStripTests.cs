namespace Drovnik.Tests;

public sealed class GroupStripTests : IDisposable
{
    private readonly HeadlessHost _host = new();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(0.55f, true)]
    [InlineData(0.54f, false)]
    public void A_hold_assigns_and_a_tap_recalls(float seconds, bool assigns)
    {
        UiCanvas canvas = UiCanvas.Create("Test");
        GroupStrip strip = new(canvas.Rect, Kit.CardSprite, Anchors.TopLeft, Anchors.TopLeft, Vector2.Zero);
        List<(int, bool)> pressed = [];
        strip.Pressed += (group, assign) => pressed.Add((group, assign));
        strip.Refresh([0, 3], selectedGroup: 1, haveSelection: true, hudUp: true);
        Assert.Equal(("3", "", true, false), (strip.CountText(1), strip.CountText(9), strip.IsLit(1), strip.IsLit(0)));

        strip.Targets[1].SetPressed(true);
        _host.Step(seconds);
        strip.Targets[1].Release(true);
        Assert.Equal([(1, assigns)], pressed);

        strip.Refresh([0, 3], -1, haveSelection: false, hudUp: true);
        strip.Tap(0, hold: false);
        Assert.Single(pressed);
        Assert.True(strip.IsVisible);
        strip.Refresh(null, -1, false, true);
        Assert.False(strip.IsVisible);
        canvas.Owner.DestroyNow();
    }
}

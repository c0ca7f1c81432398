/*
 * Works the strip of group buttons through its targets, as a finger would, and listens to Pressed,
 * which tells the group and whether it is assigned or recalled. The time between press and release
 * decides which, and the tests move that clock with the host's steps. Refresh comes first: it
 * hands over the counts and whether there is a selection, and so settles which buttons answer.
 */
namespace Drovnik.Tests;

public sealed class GroupStripTests : IDisposable
{
    private readonly HeadlessHost _host = new();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// A hold needs more than 0.54 seconds and no more than 0.55.
    /// </summary>
    [Theory]
    [InlineData(0.55f, true)]
    [InlineData(0.54f, false)]
    public void A_hold_assigns_and_a_tap_recalls(float seconds, bool assigns)
    {
        UiCanvas canvas = UiCanvas.Create("Test");
        GroupStrip strip = new(canvas.Rect, Kit.CardSprite, Anchors.TopLeft, 0f, 0f);
        List<(int, bool)> pressed = [];
        strip.Pressed += (group, assign) => pressed.Add((group, assign));
        strip.Refresh([0, 3], selectedGroup: 1, haveSelection: true, hudUp: true);
        // Group 9 lies beyond the two counts given, which reads as an empty text and not as an
        // error.
        Assert.Equal(("3", "", true, false), (strip.CountText(1), strip.CountText(9), strip.IsLit(1), strip.IsLit(0)));

        strip.Targets[1].SetPressed(true);
        _host.Step(seconds);
        strip.Targets[1].Release(true);
        Assert.Equal([(1, assigns)], pressed);

        // Group 0 is empty and nothing is selected, so the tap raises no event and the list keeps
        // its one entry.
        strip.Refresh([0, 3], -1, haveSelection: false, hudUp: true);
        strip.Tap(0, hold: false);
        Assert.Single(pressed);
        Assert.True(strip.IsVisible);
        strip.Refresh(null, -1, false, true);
        Assert.False(strip.IsVisible);
        canvas.Owner.DestroyNow();
    }

    [Theory]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)]
    [InlineData(false, false, false)]
    public void An_empty_group_takes_clicks_only_when_it_could_be_filled(bool haveSelection, bool orderWaits, bool takes)
    {
        UiCanvas canvas = UiCanvas.Create("Test");
        GroupStrip strip = new(canvas.Rect, Kit.CardSprite, Anchors.BottomLeft, 0f, 0f);
        strip.Refresh([0, 3], -1, haveSelection, hudUp: true, orderWaits);
        // Touches are in pixels, so places in design units are scaled by the canvas factor. Group
        // 1 has units and takes clicks in each case.
        Vector2 first = new Vector2(33f, 28f) * CanvasFit.Factor(), second = first with { X = 105f * CanvasFit.Factor() };
        Assert.Equal((takes, true), (strip.Targets[0].Contains(first), strip.Targets[1].Contains(second)));
        canvas.Owner.DestroyNow();
    }

    [Fact]
    public void A_press_that_was_forgotten_does_not_count_as_a_hold()
    {
        UiCanvas canvas = UiCanvas.Create("Test");
        GroupStrip strip = new(canvas.Rect, Kit.CardSprite, Anchors.TopLeft, 0f, 0f);
        strip.Rect.Owner.Active = false; // as the overlay leaves it until there is something to show
        strip.Refresh([4], -1, haveSelection: true, hudUp: true);
        Assert.True(strip.IsVisible);
        List<(int, bool)> pressed = [];
        strip.Pressed += (group, assign) => pressed.Add((group, assign));

        TouchPress press = default;
        press.Begin(strip.Targets[0]);
        press.Cancel(); // a screen opens
        // Were the first press still timed, the release would come after 2.1 seconds and assign.
        _host.Step(2f);
        press.Begin(strip.Targets[0]);
        _host.Step(0.1f);
        strip.Targets[0].Release(true);
        Assert.Equal([(0, false)], pressed);
        canvas.Owner.DestroyNow();
    }
}

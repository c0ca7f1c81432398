/*
 * Tests one command card on a canvas of its own: taps, the progress bar, the layout of its texts,
 * the colours of its icon and the cost of refilling it. The tests set the card through its public
 * methods and read the result from its child objects, which Part finds by name. Screen size and
 * language are fixed in the constructor because layout and text depend on them.
 */
namespace Drovnik.Tests;

public sealed class CommandButtonTests : IDisposable
{
    private const string Long = "NEEDS ORDNANCE YARD";

    private readonly HeadlessHost _host = new();
    private readonly UiCanvas _canvas;
    private readonly CommandButton _card;

    public CommandButtonTests()
    {
        Device.ScreenSize = new Vector2(1600, 900);
        Loc.ForceForTests(Lang.English);
        _canvas = UiCanvas.Create("Test");
        // The card is 96 by 112 at the bottom left corner, so the point (50, 50) lies on it and
        // (300, 50) beside it.
        _card = new CommandButton(_canvas.Rect, "Card", Kit.CardSprite, Kit.PillSprite, new(Anchors.BottomLeft, 0, 0, 96, 112));
    }

    public void Dispose()
    {
        _canvas.Owner.DestroyNow();
        Loc.ForceForTests(Lang.English); // the card is gone: it must not mind
        _host.Dispose();
    }

    /// <summary>
    /// Single throws when the name is missing or stands twice, so a renamed part fails clearly.
    /// </summary>
    private T Part<T>(string name) where T : Component
    {
        List<T> all = [];
        _card.Rect.Owner.GetAllInChildren(all);
        return all.Single(part => part.Owner.Name == name);
    }

    [Fact]
    public void Only_an_enabled_card_accepts_a_tap()
    {
        int clicks = 0;
        _card.Clicked += () => clicks++;
        List<ITouchTarget> targets = [_card];
        Vector2 on = new(50, 50), off = new(300, 50);
        TouchPress press = default;
        // A release off the card does not click, a release on it does. A disabled card still takes
        // the press and sinks by 3, so the touch goes no further, but the count stays at 1.
        foreach ((bool enabled, Vector2 up, int expected) in ((bool, Vector2, int)[])[(true, off, 0), (true, on, 1), (false, on, 1)])
        {
            _card.SetEnabled(enabled);
            Assert.True(press.BeginAt(on, targets));
            Assert.Equal(-3f, Part<UiImage>("Face").Rect.Position.Y);
            press.End(up);
            Assert.Equal((expected, 0f), (clicks, Part<UiImage>("Face").Rect.Position.Y));
        }
        // A hidden card, unlike a disabled one, lets the press pass.
        _card.SetVisible(false);
        Assert.False(press.BeginAt(on, targets));
    }

    [Theory]
    [InlineData(-1f, false, 0f)]
    [InlineData(float.NaN, false, 0f)]
    [InlineData(0f, true, 0f)]
    [InlineData(0.5f, true, 40f)]
    [InlineData(1.7f, true, 80f)]
    public void The_bar_fills_with_progress(float progress, bool shown, float width)
    {
        // Shows the bar first, so that a negative number or NaN has something to hide. The full
        // width is 80: 0.5 gives 40, and 1.7 is held at 80.
        _card.SetProgress(0f);
        _card.SetProgress(progress);
        Assert.Equal((shown, width), (Part<UiImage>("Progress").Owner.Active, Part<UiImage>("Fill").Rect.SizeDelta.X));
    }

    [Theory]
    [InlineData(Lang.English, "BATTLE TANK", "900", 0.5f)]
    [InlineData(Lang.English, Long, "2400", -1f)]
    [InlineData(Lang.English, Long, null, -1f)]
    [InlineData(Lang.Arabic, "دبابة قتال", "900", 0.5f)]
    [InlineData(Lang.Arabic, "يحتاج محطة رادار", "2400", -1f)]
    public void Texts_are_whole_and_keep_off_each_other(Lang language, string label, string? cost, float progress)
    {
        Loc.ForceForTests(language);
        _card.SetContent(null, label, cost);
        _card.SetProgress(progress);

        UiText words = Part<UiText>("Label"), price = Part<UiText>("Cost");
        // The label may shrink to fit its box, so it is measured at the size really drawn, which
        // may not fall below 10.
        TextSettings drawn = words.Settings with { Size = words.DrawnSize };
        float height = Font.MeasureHeight(words.Text, drawn, words.Rect.Size.X), fromTop = -words.Rect.Position.Y;
        Assert.InRange(height, 1f, words.Rect.Size.Y + 0.1f);
        Assert.True(words.DrawnSize >= 10);
        // Letters fill about 0.7 of their line: neighbours may share a little of what is empty.
        float foot = 112f - fromTop - height + 0.2f * words.DrawnSize;
        // Both sides are heights above the card's lower edge. For example, a label that starts 60
        // from the top and is 24 high at size 10 has its foot at 112 - 60 - 24 + 2 = 30, so the
        // price may stand at 18 at most.
        if (cost != null)
            Assert.True(price.Rect.Position.Y + 12f <= foot, $"{label}: {price.Rect.Position.Y + 12f} over {foot}");
        // With the progress bar shown, the price has to stay above the strip it takes up at the
        // bottom.
        if (progress >= 0f)
            Assert.True(price.Rect.Position.Y >= 10f);
    }

    [Fact]
    public void Pictures_keep_their_colours_and_symbols_take_the_cards()
    {
        UiImage icon = Part<UiImage>("Icon");
        // A picture is drawn in white, its own colours, and a disabled card tints it dark and
        // partly transparent.
        _card.SetContent(new Sprite("Dvk_Thumb_Tank", Kit.CardSprite.Texture), "TANK", "900");
        Assert.Equal(Color.White, icon.Color);
        _card.SetEnabled(false);
        Assert.Equal(new Color(0.42f, 0.45f, 0.5f, 0.75f), icon.Color);
        // The card is still disabled from the step before, so making it active must not light the
        // symbol until it is enabled again.
        _card.SetContent(UIIcons.Army, "ATTACK", null);
        _card.SetActive(true);
        Assert.Equal(new Color(0.4f, 0.443f, 0.494f), icon.Color); // locked wins over lit
        _card.SetEnabled(true);
        Assert.Equal(new Color(0.098f, 0.114f, 0.141f), icon.Color);
    }

    [Fact]
    public void Filling_a_card_with_the_same_again_allocates_nothing()
    {
        void Fill()
        {
            _card.SetContent(UIIcons.Army, Long, "900");
            _card.SetEnabled(true);
            _card.SetActive(true);
            _card.SetBadge(12);
            _card.SetProgress(0.4f);
        }
        // The first calls may allocate while texts and layout are set up. Just the hundred repeats
        // after them are measured, on this thread.
        Fill();
        Fill();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
            Fill();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // Shows that the calls really reached the card and were not free because they did nothing.
        Assert.Equal("12", Part<UiText>("Count").Text);
    }
}

/*
 * Tests the building blocks of the interface: scaling, buttons, bars, shadows, text fields, skins,
 * and above all what a change of language does to places and texts. The constructor sets a screen
 * of 1600 x 900, at which one design unit is one pixel, so numbers in the tests can be read as
 * either. Loc.ForceForTests reaches parts that already stand, while some work, such as fitting a
 * text or moving a bar, waits for a step of the host. Language and safe area are static, and
 * Dispose resets them.
 */
namespace Drovnik.Tests;

public sealed class KitTests : IDisposable
{
    private readonly HeadlessHost _host = new();
    private readonly UiCanvas _canvas;

    public KitTests()
    {
        Device.ScreenSize = new Vector2(1600, 900);
        _canvas = UiCanvas.Create("Test");
        Loc.ForceForTests(Lang.English);
    }

    public void Dispose()
    {
        Loc.ForceForTests(Lang.English);
        Device.ClearSafeArea();
        _canvas.Owner.DestroyNow();
        _host.Dispose();
    }

    /// <summary>
    /// The factor is the smaller of width / 1600 and height / 900: 2400 x 1080 gives 1.5 and 1.2,
    /// so 1.2. It does not fall below 0.05, though 30 / 900 would be 0.033.
    /// </summary>
    [Theory]
    [InlineData(2400, 1080, 1.2f)]
    [InlineData(1600, 1200, 1f)]
    [InlineData(1500, 1080, 0.9375f)]
    [InlineData(60, 30, 0.05f)]
    public void The_design_space_fits_the_safe_area(float width, float height, float factor)
    {
        Device.SafeArea = new Rect(0, 0, width, height);
        Assert.Equal(factor, CanvasFit.Factor(), 4);
    }

    [Fact]
    public void A_button_clicks_when_let_go_over_itself()
    {
        int clicks = 0;
        TouchButton button = Kit.Button(_canvas.Rect, "Go", "go", Kit.Tone.Primary, new(Anchors.Middle, 0, 0, 200, 70), 20, () => clicks++);
        List<ITouchTarget> targets = [button];
        // The button spans 700 to 900 across, so the second point misses it.
        Vector2 on = new(800, 450), off = new(300, 450);
        TouchPress press = default;

        Assert.True(press.BeginAt(on, targets));
        press.Drag(off);
        press.End(off);
        Assert.Equal(0, clicks);

        press.BeginAt(on, targets);
        // Leaving the button does not end the press; only the place of release counts.
        press.Drag(off);
        press.Drag(on);
        Assert.True(press.End(on));
        // The press was used up by the first End, so a second one must not click again.
        Assert.False(press.End(on));
        Assert.Equal(1, clicks);

        press.BeginAt(on, targets);
        Assert.Equal(-5f, button.Face.Position.Y);
        Assert.False(press.BeginAt(off, targets)); // forgets the first: it must rise again
        Assert.Equal(0f, button.Face.Position.Y);

        Kit.Enable(button, false, Kit.Tone.Primary);
        Assert.False(press.BeginAt(on, targets));
    }

    [Fact]
    public void Places_change_sides_however_often_they_are_applied()
    {
        RtlPlace place = Kit.Rect(_canvas.Rect, "Plate").Owner.Add<RtlPlace>();
        place.Set(new(0.1f, 0f), new(0.4f, 1f), new(0f, 0.5f), new(10, -6), new(5, 5));
        Loc.ForceForTests(Lang.Arabic);
        // The change of language has already mirrored the place. Applying it again has to start
        // from the values given to Set, or the plate would flip back.
        place.Apply();
        UiRect rect = place.Owner.Get<UiRect>()!;
        // Mirrored anchors are 1 - 0.4 and 1 - 0.1: the old right edge becomes the new left one.
        // Pivot and X turn round as well, while Y stays.
        Assert.Equal((0.6f, 0.9f), (rect.AnchorMin.X, rect.AnchorMax.X));
        Assert.Equal((1f, -10f, -6f), (rect.Pivot.X, rect.Position.X, rect.Position.Y));
        Loc.ForceForTests(Lang.English);
        Assert.Equal((0.1f, 10f), (rect.AnchorMin.X, rect.Position.X));
    }

    /// <summary>
    /// The width of 900 leaves ample room for one digit, so the height alone sets the size.
    /// Returning to English has to restore both the size and the alignment first given.
    /// </summary>
    [Theory]
    [InlineData(40, 30, 24)]
    [InlineData(40, 40, 29)]
    [InlineData(14, 18, 13)]
    public void Arabic_lines_shrink_to_their_height(int size, float height, int shown)
    {
        UiText text = UIFactory.CreateText(_canvas.Rect, "Line", "", size, FontStyle.Normal, Color.White, TextAlign.UpperLeft);
        UIFactory.Anchor(text.Rect, new(Anchors.Middle, 0, 0, 900, height));
        LocText.Attach(text, heavy: false, wrap: false, fit: false).SetRaw("7");
        Loc.ForceForTests(Lang.Arabic);
        Assert.Equal((shown, TextAlign.MiddleRight), (text.Size, text.Align));
        Loc.ForceForTests(Lang.English);
        Assert.Equal((size, TextAlign.UpperLeft), (text.Size, text.Align));
    }

    [Theory]
    [InlineData(40, 900, true)]
    [InlineData(18, 900, false)]
    [InlineData(30, 120, false)] // shrinks to its width
    public void Small_Arabic_letters_leave_the_heavy_face_of_the_titles(int size, float width, bool heavy)
    {
        Loc.ForceForTests(Lang.Arabic);
        UiText text = UIFactory.CreateText(_canvas.Rect, "Line", "", size, FontStyle.Bold, Color.White, TextAlign.UpperLeft);
        UIFactory.Anchor(text.Rect, new(Anchors.Middle, 0, 0, width, 80));
        LocText.Attach(text).SetKey("next.power");
        Assert.Equal(heavy, text.Font == ArabicText.Heavy);
        // At full width the size must be unchanged, which shows that 18 loses the heavy face by
        // itself and not through shrinking.
        Assert.True(width < 900 || text.Size == size);
    }

    [Fact]
    public void Arabic_lines_fit_the_place_that_they_get_afterwards()
    {
        Loc.ForceForTests(Lang.Arabic);
        UiText text = Kit.Raw(_canvas.Rect, "Line", "7", 40, Color.White, TextAlign.MiddleLeft);
        Kit.Place(text, new(Anchors.Middle, 0, 0, 900, 30));
        // The text was made before it had its place, so a frame has to pass before it is fitted.
        // The result is the 24 of the same size and height above.
        _host.Step(0.02f);
        Assert.Equal(24, text.Size);
    }

    [Theory]
    [InlineData(Lang.English)]
    [InlineData(Lang.Arabic)]
    public void A_shadow_shows_alike_on_both_sides_of_its_plate(Lang lang)
    {
        Loc.ForceForTests(lang);
        UiImage plate = Kit.Card(_canvas.Rect, "Plate", new(Anchors.TopLeft, 40, -40, 200, 100), Theme.Surface);
        UiImage shadow = Kit.DropShadow(plate, spread: 14, drop: 6, alpha: 0.5f)!;
        Span<Vector2> inner = stackalloc Vector2[4], outer = stackalloc Vector2[4];
        // Starts in the language in which the shadow was made and then takes the other; 1 - lang
        // works because the two languages are 0 and 1.
        foreach (Lang shown in (ReadOnlySpan<Lang>)[lang, 1 - lang])
        {
            Loc.ForceForTests(shown);
            plate.Rect.WorldCorners(inner);
            shadow.Rect.WorldCorners(outer);
            // Corner 0 is the lower left and corner 2 the upper right. The spread of 14 goes out
            // on each side and the drop of 6 lowers both: -14 - 6 = -20 and 14 - 6 = 8.
            Assert.Equal((new Vector2(-14, -20), new Vector2(14, 8)), (outer[0] - inner[0], outer[2] - inner[2]));
        }
    }

    [Fact]
    public void A_standing_screen_allocates_nothing()
    {
        UiText credits = Kit.Chip(_canvas.Rect, "Credits", null, Color.White, new(Anchors.Middle, 0, 0, 150, 48));
        UiText title = Kit.Title(_canvas.Rect, "Title", "hud.build", Theme.H1, Theme.Ink, TextAlign.MiddleLeft);
        Kit.Bar(_canvas.Rect, "Bar", new(Anchors.Middle, 0, 0, 100, 10), Theme.Good).Set(0.5f, instant: true);
        Loc.ForceForTests(Lang.Arabic);
        void Frames(int count)
        {
            for (int i = 0; i < count; i++)
            {
                Kit.SetRaw(credits, "500");
                Kit.SetKey(title, "hud.build");
                _host.Step(0.02f);
            }
        }
        // Warms up first, so that one-time costs such as compiling and filling caches are not
        // counted.
        Frames(50);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frames(200);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Bars_fill_from_where_texts_begin()
    {
        Bar bar = Kit.Bar(_canvas.Rect, "Bar", new(Anchors.Middle, 0, 0, 100, 10), Theme.Good);
        bar.Set(1f, false);
        // The bar has to move even while the game stands still, so it must run on unscaled time.
        // Fifteen steps of 1/60 make a quarter of a second and bring it to 0.4.
        Time.Scale = 0f;
        _host.Step(1 / 60f, 15);
        Time.Scale = 1f;
        UiRect fill = bar.FillImage.Rect;
        Assert.Equal((0f, 0.4f), (fill.AnchorMin.X, MathF.Round(fill.AnchorMax.X, 3)));
        Loc.ForceForTests(Lang.Arabic);
        // In Arabic the same 0.4 is measured from the right edge: 1 - 0.4 = 0.6.
        Assert.Equal((0.6f, 1f), (MathF.Round(fill.AnchorMin.X, 3), fill.AnchorMax.X));
    }

    [Fact]
    public void A_call_sign_is_eighteen_whole_letters()
    {
        UiText text = UIFactory.CreateText(_canvas.Rect, "Name", "", 20, FontStyle.Bold, Color.White, TextAlign.MiddleLeft);
        CallsignField field = text.Owner.Add<CallsignField>();
        field.Init(text, UIFactory.CreateImage(text.Rect, "Caret", null, Color.White));
        List<string> submitted = [];
        int cancelled = 0;
        field.Submitted += submitted.Add;
        field.Cancelled += () => cancelled++;

        field.Begin("", "CALL SIGN");
        Input.FeedText("\U0001F680abcdefghijklmnopqrst\n");
        _host.Step(0.02f);
        // The rocket takes two chars but counts as one letter, so 17 more fit, a to q. The line
        // break is neither kept nor taken as Enter.
        Assert.Equal("\U0001F680abcdefghijklmnopq", field.Buffer);

        field.Begin("a\U0001F680", "");
        // Has to remove both halves of the rocket, or a broken char would stay behind.
        PressKey(Key.Backspace);
        Assert.Equal("a", field.Buffer);
        PressKey(Key.Enter);
        // The first Enter ended the input, so this one submits nothing.
        PressKey(Key.Enter);
        Assert.Equal(["a"], submitted);

        field.Begin("a", "");
        // Switching the field off during input cancels it. The count of 1 also shows that the
        // earlier Begin over unfinished input did not cancel.
        field.Enabled = false;
        Assert.Equal((1, 1), (submitted.Count, cancelled));
    }

    /// <summary>
    /// The key is let go and a frame passes, so that the next press of the same key is a new one.
    /// </summary>
    private void PressKey(Key key)
    {
        Input.FeedKey(key, true);
        _host.Step(0.02f);
        Input.FeedKey(key, false);
        _host.Step(0.02f);
    }

    [Fact]
    public void Soft_shapes_fade_as_they_should()
    {
        // Reads the texture itself; the ranges below leave room for rounding.
        static int Alpha(Sprite sprite, int x, int y) => sprite.Texture[x, y].A;
        Assert.Equal((118, 255), (Alpha(UISkin.Shadow, 10, 32), Alpha(UISkin.Shadow, 32, 32)));
        Assert.InRange(Alpha(UISkin.Glow, 64, 64), 247, 249);
        Assert.InRange(Alpha(UISkin.Vignette, 127, 64), 92, 94);
        Assert.InRange(Alpha(UISkin.Vignette, 0, 0), 233, 235);
    }

    [Fact]
    public void Only_the_light_side_gets_dark_ink()
    {
        for (int side = 0; side < Teams.Count; side++)
            Assert.Equal(side == 3, UIFactory.TeamInk((Team)side) != UIFactory.TextPrimary);
    }
}

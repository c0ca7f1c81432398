/*
 * Covers the parts from which guide pages are made: easing, the drawn phone, the tapping hand, and
 * captions with their translation. The parts are put on one canvas page and looked up there by
 * name. The language is static, so Dispose returns it to English, on which the next test relies.
 */
namespace Drovnik.Tests;

public sealed class GuideKitTests : IDisposable
{
    /// <summary>
    /// Fields are set in the order written, so the host stands before the canvas is made.
    /// </summary>
    private readonly HeadlessHost _host = new();
    private readonly GuideKit _kit = new(GuideArt.Disc, GuideArt.Disc, GuideArt.Disc, null);
    private readonly UiRect _page = UiCanvas.Create("Canvas").Rect;

    public void Dispose()
    {
        Loc.ForceForTests(Lang.English);
        _host.Dispose();
    }

    /// <summary>
    /// The curve passes 1 on its way, with 1.0877 at the half, and then settles back. An x beyond
    /// the end is held at 1.
    /// </summary>
    [Theory]
    [InlineData(0.25f, 0.81741f)]
    [InlineData(0.5f, 1.08770f)]
    [InlineData(7f, 1f)]
    public void Back_shoots_over_its_end(float x, float expected) => Assert.Equal(expected, Anim.Back(x), 4);

    [Fact]
    public void A_phone_tells_where_its_screen_lies()
    {
        Phone phone = new(_kit, _page, Vector2.Zero, new Vector2(800f, 450f));
        Assert.Equal(new Vector2(735.2f, 409.5f), phone.ScreenSize);
        // The frame is uneven: the middle of the screen lies 6.075 to the right of the place given
        // for the phone.
        Assert.Equal(6.075f, phone.At(0.5f, 0.5f).X, 3);
        Assert.Equal(phone.AtLocal(phone.Local(0.2f, 0.9f)), phone.At(0.2f, 0.9f));
    }

    [Fact]
    public void The_hand_glides_presses_and_leaves_two_ripples()
    {
        Pointer pointer = _kit.Pointer(_page, 150f).From(0f, Vector2.Zero).Tap(1f, new Vector2(100f, 0f));
        UiImage hand = Part("Hand"), ripple = Part("Ripple");

        pointer.Play(0.5f);
        Assert.Equal((60f, 0.5f), (hand.Rect.Position.X, hand.Color.A)); // lifted by 10
        pointer.Play(1.1f);
        Assert.Equal((100f, true), (hand.Rect.Position.X, ripple.Enabled));
        // The ripple goes out about 0.8 seconds after the tap at 1.
        pointer.Play(1.79f);
        Assert.True(ripple.Enabled);
        pointer.Play(1.81f);
        Assert.False(ripple.Enabled);
        pointer.Play(0f);
        Assert.False(hand.Enabled || ripple.Enabled);

        UiImage Part(string name) => _page.Owner.Find(name)!.Get<UiImage>()!;
    }

    [Fact]
    public void A_caption_has_its_English_line_only_in_English()
    {
        _kit.Caption(_page, "جنب الخام", "BESIDE ORE", 22, Color.White, Vector2.Zero, new Vector2(200f, 58f));
        SceneObject english = _page.Owner.Find("Caption/English")!;
        Assert.True(english.Active);
        // The caption already stands, so the change of language alone has to hide the line.
        Loc.ForceForTests(Lang.Arabic);
        Assert.False(english.Active);
    }

    [Fact]
    public void Captions_are_found_by_their_English_words()
    {
        // In English the words come back as they are. In Arabic the yard's letter and the room
        // owner's name are carried over into the translated pattern, and a line with a middle dot
        // is translated part by part, keeping its trailing points.
        Assert.Equal("YARD A", GuideText.Translate("YARD A"));
        Loc.ForceForTests(Lang.Arabic);
        Assert.Equal(Loc.Get("size.0"), GuideText.Translate("SKIRMISH"));
        Assert.Equal(Loc.Get("lobby.ready"), GuideText.Translate("READY"));
        Assert.Equal(Loc.F("seat.yard.n", ["A"]), GuideText.Translate("YARD A"));
        Assert.Equal(Loc.F("mp.roomof", ["VORAN"]), GuideText.Translate("VORAN'S ROOM"));
        Assert.Equal($"VORAN  ·  {Loc.Get("lobby.ready")}..", GuideText.Translate("VORAN · READY.."));
    }

    [Fact]
    public void Keys_in_braces_become_their_texts()
    {
        string play = Loc.Get("home.play");
        // A key is replaced even where two touch, while a brace that is not closed stays as text.
        Assert.Equal($"a{play}{play} {{b", GuideText.Resolve("a{home.play}{home.play} {b"));
    }
}

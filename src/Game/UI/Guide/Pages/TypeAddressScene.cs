/*
 * Plays how an address gets from the host's phone to a friend's: it flies across as a tag, is
 * typed key by key, and the connect button then brings the friend into the room. Build creates
 * both phones, with the browser and the joined room as two layers of the friend's, and turns
 * positions on the screens into page coordinates for the tag and the hand. Pose computes the
 * picture from the time and takes the display's text from Typed. The address's length decides when
 * typing ends, and all later steps shift with it.
 */
namespace Drovnik;

/// <summary>When the room doesn't show up, a friend types the address that the host reads out.</summary>
public sealed class TypeAddressScene : GuideScene
{
    private const float TypeFrom = 1.3f, TypeStep = 0.2f;
    /// <summary>
    /// ConnectAt reads TypedAt, and static fields are set in the order written, so it must stay
    /// behind it. An address of 11 characters, for example, gives 1.3 + 2.2 = 3.5 and 4.1.
    /// </summary>
    private static readonly float TypedAt = TypeFrom + TypeStep * GuideMini.Address.Length, ConnectAt = TypedAt + 0.6f;
    /// <summary>The display after each key.</summary>
    private static readonly string[] Typed = BuildTyped();

    private GuideMini.Room _host = null!;
    private GuideMini.Browser _pad = null!;
    private UiGroup _padLayer = null!, _joined = null!, _flyingGroup = null!;
    private UiRect _flying = null!;
    private Vector2 _flowFrom, _flowTo;
    private Pointer _hand = null!;

    public TypeAddressScene() : base(GuideScreen.FriendsChapter, "ما طلعت الغرفة؟ اكتبوا عنوان المضيف", "العنوان مكتوب عند المضيف في غرفته  ·  وبعدين {mp.connect}",
        "NO ROOM IN THE LIST?  TYPE THE HOST'S ADDRESS", "THE HOST FINDS IT IN THE ROOM  ·  THEN CLICK {mp.connect}") => Period = 6.8f;

    private static string[] BuildTyped()
    {
        // One entry more than there are characters, so that the index is the number of keys
        // pressed; entry 0 is the display before the first.
        string[] typed = new string[GuideMini.Address.Length + 1];
        typed[0] = "0.0.0.0";
        for (int keys = 1; keys < typed.Length; keys++)
            typed[keys] = GuideMini.Address[..keys];
        return typed;
    }

    protected override void Build()
    {
        Phone host = Kit.Phone(Page, new(-400f, -10f), new(560f, 316f));
        _host = GuideMini.WarRoom(Kit, host.Screen, host.ScreenSize, host: true, seats: 4);
        GuideMini.Host(Kit, Page, "عند المضيف", new(-400f, 196f), 230f);

        Phone phone = Kit.Phone(Page, new(330f, -14f), new(720f, 406f));
        _padLayer = phone.Layer("Pad");
        _pad = GuideMini.RoomBrowser(Kit, GuideKit.RectOf(_padLayer), phone.ScreenSize);
        _pad.Room.Show(false);
        _joined = phone.Layer("Joined");
        GuideMini.Room guest = GuideMini.WarRoom(Kit, GuideKit.RectOf(_joined), phone.ScreenSize, host: false, seats: 4);
        GuideText.Say(guest.Name[1], GuideMini.FriendName);
        GuideText.Say(guest.State[1], "YOU");
        guest.State[1].Color = UIFactory.Accent;
        GuideText.Say(guest.Seats, "SEATS  ·  2/4");
        GuideMini.Player(Kit, Page, "عند صاحبك", Team.Enemy, new(470f, 216f), 230f);

        _flowFrom = host.AtLocal(_host.AddressGlow!.Rect.Position) + new Vector2(60f, 0f);
        _flowTo = phone.AtLocal(_pad.Display.Position);
        Vector2 tag = new(230f, 50f);
        _flying = Kit.Image(Page, "Address", Kit.Card, UIFactory.Accent, _flowFrom, tag).Rect;
        Kit.Latin(_flying, GuideMini.Address, 26, GuideKit.InkOnAccent, Vector2.Zero, tag);
        _flyingGroup = _flying.Owner.Add<UiGroup>();

        Vector2 connect = phone.AtLocal(_pad.Connect.Rect.Position);
        _hand = Kit.Pointer(Page, 120f).From(0.4f, phone.AtLocal(_pad.Keys['5']) + new Vector2(200f, -200f));
        // A Poke lasts 0.13 and the next starts after 0.2, so the pointer's keys stay in rising
        // order and 0.07 remain for the glide. Each character of the address needs an entry in
        // _pad.Keys.
        for (int key = 0; key < GuideMini.Address.Length; key++)
            _hand.Poke(TypeFrom + TypeStep * key, phone.AtLocal(_pad.Keys[GuideMini.Address[key]]));
        _hand.Move(TypedAt + 0.4f, connect + new Vector2(10f, -6f)).Tap(ConnectAt, connect).Leave(TypedAt + 1.4f, connect + new Vector2(200f, -200f));
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        GuideKit.Fade(_host.AddressGlow!, 0.12f + 0.28f * (0.35f + 0.65f * Anim.Beat(time, 0.9f, 0f)));

        float flown = Anim.Smooth(Anim.Seg(time, 0.35f, 1.15f)), arc = MathF.Sin(MathF.PI * flown);
        GuideKit.Place(_flying, Anim.Lerp(_flowFrom, _flowTo, flown) + new Vector2(0f, 150f * arc));
        GuideKit.Scale(_flying, 1f + 0.15f * arc);
        _flyingGroup.Alpha = Anim.Seg(time, 0.2f, 0.4f) * (1f - Anim.Seg(time, 1.2f, 1.45f));

        // Floor matters because a plain cast rounds toward 0: at 1.2 the quotient is -0.5, which a
        // cast would turn into one key pressed too early. At 1.75 it's 2.25, so three keys show.
        // The clamp then handles times before the first key and after the last.
        int keys = (int)MathF.Floor((time - TypeFrom) / TypeStep) + 1;
        // Not as a phrase: Arabic would put an address's last dot before it.
        _pad.Address.Text = Typed[Math.Clamp(keys, 0, Typed.Length - 1)];
        _pad.Connect.Press(Anim.Press(time, ConnectAt));
        _joined.Alpha = Anim.Seg(time, ConnectAt + 0.5f, ConnectAt + 0.8f);
        _padLayer.Alpha = 1f - _joined.Alpha;

        // The host's texts change in one step, once the friend's room is more than half visible.
        bool joined = _joined.Alpha > 0.5f;
        GuideText.Say(_host.Seats, joined ? "SEATS  ·  2/4" : "SEATS  ·  1/4");
        GuideText.Say(_host.Name[1], joined ? GuideMini.FriendName : "OPEN SEAT");
        GuideText.Say(_host.State[1], joined ? "NOT READY" : "MACHINE");
        _hand.Play(time);
    }
}

/*
 * Plays the opening of a room on a large phone and its arrival on two small ones. Build stacks a
 * browser layer and a room layer on the large phone, and keeps the open button and the friends'
 * list entries for Pose. Pose runs a chain of cause and effect on fixed times: tap, change of
 * layer, rings spreading from the host, then one friend's entry after the other.
 */
namespace Drovnik;

/// <summary>One player opens a room, and it shows up on the others' phones.</summary>
public sealed class HostOpensRoomScene : GuideScene
{
    private const float WaveSeconds = 1.65f;

    private readonly UiImage[] _waves = new UiImage[3];
    private readonly MockButton[] _found = new MockButton[2];
    private UiGroup _browser = null!, _room = null!;
    private MockButton _open = null!;
    private Pointer _hand = null!;

    public HostOpensRoomScene() : base(GuideScreen.FriendsChapter, "واحد منكم يفتح غرفة", "هو المضيف  ·  لازم يضل فاتح اللعبة للآخر",
        "ONE OF YOU OPENS A ROOM", "THIS IS THE HOST  ·  WHO KEEPS THE GAME OPEN TO THE END") => Period = 5.8f;

    protected override void Build()
    {
        Vector2 host = new(-250f, -14f);
        for (int wave = 0; wave < _waves.Length; wave++)
            _waves[wave] = Kit.Image(Page, "Wave", GuideArt.ThinRing, UIFactory.TeamBlue, host, new(120f));
        for (int friend = 0; friend < _found.Length; friend++)
        {
            Phone small = Kit.Phone(Page, new(500f, friend == 0 ? 110f : -120f), new(300f, 170f));
            GuideMini.Masthead(Kit, small.Screen, small.ScreenSize, "MULTIPLAYER", UIFactory.TeamBlue);
            _found[friend] = Kit.Button(small.Screen, "VORAN'S ROOM", new Color(0.13f, 0.2f, 0.26f), UIFactory.TextPrimary, new(0f, -10f),
                new(0.72f * small.ScreenSize.X, 44f), 15);
        }

        Phone phone = Kit.Phone(Page, host, new(700f, 394f));
        _browser = phone.Layer("Browser");
        GuideMini.Browser browser = GuideMini.RoomBrowser(Kit, GuideKit.RectOf(_browser), phone.ScreenSize);
        // The shared browser comes with a room entry, which is hidden here because nobody has
        // opened a room yet.
        browser.Room.Show(false);
        _open = browser.Open;
        _room = phone.Layer("Room");
        GuideMini.WarRoom(Kit, GuideKit.RectOf(_room), phone.ScreenSize, host: true, seats: 4);
        GuideMini.Host(Kit, Page, "المضيف", new(-250f, 222f), 190f);

        // The button's place on the phone becomes one on the page, as the pointer is a child of
        // the page. It can only be read once the browser is built.
        Vector2 open = phone.AtLocal(_open.Rect.Position);
        _hand = Kit.Pointer(Page, 150f)
            .From(0f, open + new Vector2(200f, -240f)).Move(0.8f, open + new Vector2(16f, -8f)).Tap(1f, open)
            .Move(1.6f, open + new Vector2(120f, -160f)).Leave(2f, open + new Vector2(260f, -300f));
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        // Has to match the pointer's Tap at 1 second.
        _open.Press(Anim.Press(time, 1f));
        _room.Alpha = Anim.Seg(time, 1.4f, 1.7f);
        _browser.Alpha = 1f - _room.Alpha;
        for (int wave = 0; wave < _waves.Length; wave++)
        {
            // The rings start at 1.8, 2.35 and 2.9 seconds, after the room has fully faded in at
            // 1.7. A negative age means that the ring hasn't started: it is kept at its smallest
            // spread and invisible, where wrapping the age would put it somewhere in mid-flight.
            float age = time - 1.8f - 0.55f * wave, spread = age < 0f ? 0f : Anim.Part(age / WaveSeconds);
            GuideKit.Scale(_waves[wave], 3f + 8f * spread);
            GuideKit.Fade(_waves[wave], age < 0f ? 0f : 0.55f * (1f - spread));
        }
        for (int friend = 0; friend < _found.Length; friend++)
            GuideKit.Scale(_found[friend].Rect, Anim.Back(Anim.Seg(time, 2.5f + 0.4f * friend, 2.85f + 0.4f * friend)));
        _hand.Play(time);
    }
}

/*
 * Plays the joining of a room on two phones at once: a small one for the host and a large one for
 * the friend. The large phone holds a browser layer and a room layer, and Pose fades from one to
 * the other after the pointer's tap. The friend's room is written once in Build, since it only
 * shows after the join, while the host's room changes its text in Pose. Found and Joined mark the
 * moments when the room turns up in the list and when the seat fills.
 */
namespace Drovnik;

/// <summary>A friend taps the host's room in the list, and a seat fills in both rooms.</summary>
public sealed class FriendsJoinScene : GuideScene
{
    private const float WaveSeconds = 1.65f, Found = 1.1f, Joined = 3.1f;

    private readonly UiImage[] _waves = new UiImage[3];
    private UiGroup _browser = null!, _room = null!;
    private GuideMini.Browser _list = null!;
    private GuideMini.Room _hostRoom = null!, _friendRoom = null!;
    private Pointer _hand = null!;

    public FriendsJoinScene() : base(GuideScreen.FriendsChapter, "الباقي يضغطوا على الغرفة", "الغرفة بتطلع لحالها بعد ثواني",
        "THE OTHERS CLICK THE ROOM", "IT SHOWS UP BY ITSELF AFTER A FEW SECONDS") => Period = 6.2f;

    protected override void Build()
    {
        Vector2 host = new(-500f, 70f);
        for (int wave = 0; wave < _waves.Length; wave++)
            _waves[wave] = Kit.Image(Page, "Wave", GuideArt.ThinRing, UIFactory.TeamBlue, host, new(120f));
        Phone small = Kit.Phone(Page, host, new(360f, 203f));
        _hostRoom = GuideMini.WarRoom(Kit, small.Screen, small.ScreenSize, host: true, seats: 4);
        GuideMini.Host(Kit, Page, "المضيف", new(-500f, -70f), 190f);

        Phone phone = Kit.Phone(Page, new(200f, -6f), new(790f, 444f));
        _browser = phone.Layer("Browser");
        _list = GuideMini.RoomBrowser(Kit, GuideKit.RectOf(_browser), phone.ScreenSize);
        _room = phone.Layer("Room");
        _friendRoom = GuideMini.WarRoom(Kit, GuideKit.RectOf(_room), phone.ScreenSize, host: false, seats: 4);
        GuideText.Say(_friendRoom.Name[1], GuideMini.FriendName);
        GuideText.Say(_friendRoom.State[1], "YOU");
        _friendRoom.State[1].Color = UIFactory.Accent;
        GuideText.Say(_friendRoom.Seats, "SEATS  ·  2/4");
        GuideMini.Player(Kit, Page, "صاحبك", Team.Enemy, new(520f, 214f), 170f);

        // Turns the button's place on the phone into one on the page, where the pointer lives. The
        // list must have been built by now, and the pointer's steps are all offsets from this
        // point.
        Vector2 room = phone.AtLocal(_list.Room.Rect.Position);
        _hand = Kit.Pointer(Page, 150f)
            .From(1.4f, room + new Vector2(240f, -260f)).Move(2.2f, room + new Vector2(16f, -8f)).Tap(2.4f, room)
            .Move(3.1f, room + new Vector2(140f, -150f)).Leave(3.6f, room + new Vector2(260f, -300f));
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        for (int wave = 0; wave < _waves.Length; wave++)
        {
            // The delay of 0.55 is a third of WaveSeconds, so the three rings follow each other at
            // even distances.
            float spread = Anim.Part((time - 0.55f * wave) / WaveSeconds);
            GuideKit.Scale(_waves[wave], 1.6f + 8.4f * spread);
            GuideKit.Fade(_waves[wave], 0.5f * (1f - spread));
        }

        float unfolded = Anim.Back(Anim.Seg(time, Found, 1.5f));
        // Only the height grows, so the entry folds open in the list. The next line hides it while
        // it is practically flat.
        _list.Room.Rect.Scale = new Vector2(1f, unfolded);
        _list.Room.Show(unfolded > 0.01f);
        _list.Room.Press(Anim.Press(time, 2.4f));
        _list.Searching.Owner.Active = time < Found;
        GuideText.Say(_list.Searching, GuideMini.Looking(time));
        // The layers cross over between 2.85 and 3.15 seconds, after the tap at 2.4. The browser
        // always takes the rest of the room's alpha, so one number drives both.
        _room.Alpha = Anim.Seg(time, 2.85f, 3.15f);
        _browser.Alpha = 1f - _room.Alpha;

        bool joined = time > Joined;
        // Both states are written at each pose, so the seat is open again when the loop starts
        // over.
        GuideText.Say(_hostRoom.Name[1], joined ? GuideMini.FriendName : "OPEN SEAT");
        GuideText.Say(_hostRoom.State[1], joined ? "NOT READY" : "MACHINE");
        GuideText.Say(_hostRoom.Seats, joined ? "SEATS  ·  2/4" : "SEATS  ·  1/4");
        // Lights up the filled seat from the join until 4.4 seconds. The colour goes from (0.13,
        // 0.165, 0.215) at 0 to (0.22, 0.30, 0.26) at 1, and the clamp keeps it between these two.
        float flash = Numbers.Clamp01(Anim.Window(time, Joined, 4.4f, 0.2f));
        _hostRoom.Card[1].Color = new Color(0.13f + 0.09f * flash, 0.165f + 0.135f * flash, 0.215f + 0.045f * flash);
        _hand.Play(time);
    }
}

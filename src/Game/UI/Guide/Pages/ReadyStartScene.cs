/*
 * Shows two phones side by side, on which a friend's tap on READY unlocks the host's start button
 * and the host's tap sends both into battle. Build makes each phone with BuildPhone, which stacks
 * the room, the battle and a white flash on one screen, and then scripts the hand. Pose derives
 * everything from the loop's time: it sets the friend's button, leaves the host's to PoseStart and
 * calls PoseView for each phone, so that both switch at the same moment. No event links the hand's
 * taps to the reactions; only the times keep them in step.
 */
namespace Drovnik;

/// <summary>The guest gets ready, the host starts, and both phones go into battle.</summary>
public sealed class ReadyStartScene : GuideScene
{
    /// <summary>
    /// The order matters: a Tap is fully pressed 0.1 after its time, so READY at 1.12 follows the
    /// press at 1.1, and the host's button opens at 1.5, well before its own tap at 2.6.
    /// </summary>
    private const float ReadyTap = 1f, ReadyAt = 1.12f, HostKnowsAt = 1.5f, StartTap = 2.6f;
    /// <summary>Lets the longer caption fit its button.</summary>
    private const float CancelSize = 0.72f;

    private static readonly string CancelCaption = "READY  ·  " + Loc.English("guide.taptocancel");
    private static readonly Color WaitingFace = new(0.2f, 0.24f, 0.28f);

    /// <summary>One phone's screen: its room, and the battle that takes the room's place.</summary>
    private readonly record struct View(GuideMini.Room Room, UiGroup RoomLayer, GuideMini.Skirmish Fight, UiGroup BattleLayer, UiImage Flash, Vector2 ActionAt);

    private View _host, _friend;
    private int _readySize;
    private Pointer _hand = null!;

    public ReadyStartScene() : base(GuideScreen.FriendsChapter, "{lobby.ready} وبعدين {lobby.start}", "أصحابك يضغطوا {lobby.ready}  ·  والمضيف يبدأ المعركة",
        "{lobby.ready}, THEN {lobby.start}", "YOUR FRIENDS CLICK {lobby.ready}  ·  THE HOST STARTS THE BATTLE") => Period = 7.2f;

    protected override void Build()
    {
        _host = BuildPhone(-365f, host: true);
        _friend = BuildPhone(365f, host: false);
        // Kept before Pose first shrinks the label, so that the smaller size is worked out from
        // the full one on every call; a size of 25 gives 18 each time.
        _readySize = _friend.Room.Action.Label.Size;
        GuideMini.Host(Kit, Page, "المضيف", new Vector2(-365f, 205f), 190f);
        GuideMini.Player(Kit, Page, "صاحبك", Team.Enemy, new Vector2(365f, 205f), 170f);

        Vector2 ready = _friend.ActionAt, start = _host.ActionAt, near = new(14f, -8f);
        _hand = Kit.Pointer(Page, 140f).From(0f, ready + new Vector2(180f, -140f)).Move(0.8f, ready + near).Tap(ReadyTap, ready)
            .Move(1.9f, start + new Vector2(90f, -40f)).Move(2.4f, start + near).Tap(StartTap, start).Leave(3.3f, start + new Vector2(160f, -180f));
    }

    private View BuildPhone(float x, bool host)
    {
        Phone phone = Kit.Phone(Page, new Vector2(x, -18f), new Vector2(640f, 360f));
        UiGroup room = phone.Layer("Room");
        GuideMini.Room parts = GuideMini.WarRoom(Kit, GuideKit.RectOf(room), phone.ScreenSize, host, seats: 2);
        UiGroup battle = phone.Layer("Battle");
        GuideMini.Skirmish fight = new(Kit, GuideKit.RectOf(battle), phone.ScreenSize);
        UiImage flash = Kit.Image(phone.Screen, "Flash", Kit.Card, Color.White, Vector2.Zero, phone.ScreenSize);
        // The button's place is turned into page coordinates here, because the hand is a child of
        // the page and not of a phone.
        return new View(parts, room, fight, battle, flash, phone.AtLocal(parts.Action.Rect.Position));
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        bool ready = time > ReadyAt;
        MockButton action = _friend.Room.Action;
        action.Caption(ready ? CancelCaption : "READY");
        // A new caption brings its own size along.
        action.Label.Size = ready ? (int)MathF.Round(_readySize * CancelSize) : _readySize;
        action.Press(Anim.Press(time, ReadyTap));
        PoseStart(time);

        PoseView(_host, ready, time, time);
        PoseView(_friend, ready, time, time + 0.3f);
        _hand.Play(time);
    }

    private void PoseStart(float time)
    {
        MockButton start = _host.Room.Action;
        bool open = time > HostKnowsAt;
        start.Caption(open ? "START BATTLE" : "WAITING FOR READY");
        if (open)
            start.Paint(Color.Lerp(UIFactory.SelectionGreen, Color.White, 0.25f * Anim.Beat(time, 0.8f, 0f)), GuideKit.Ink);
        else
            start.Paint(WaitingFace, UIFactory.TextSecondary);
        start.Press(Anim.Press(time, StartTap));
    }

    /// <param name="fightTime">Apart from the other phone's, so that the two don't move in step.</param>
    private static void PoseView(in View view, bool ready, float time, float fightTime)
    {
        GuideText.Say(view.Room.Name[1], GuideMini.FriendName);
        GuideText.Say(view.Room.State[1], ready ? "READY" : "NOT READY");
        view.Room.State[1].Color = ready ? UIFactory.SelectionGreen : UIFactory.TextSecondary;
        GuideText.Say(view.Room.Seats, "SEATS  ·  2/2");

        float battle = Anim.Seg(time, 2.95f, 3.1f);
        view.RoomLayer.Alpha = 1f - battle;
        view.BattleLayer.Alpha = battle;
        // The flash peaks at 3, while the layers change places between 2.95 and 3.1, and so covers
        // the exchange; the product is 0 before 2.9 and after 3.45.
        GuideKit.Fade(view.Flash, 0.85f * Anim.Seg(time, 2.9f, 3f) * (1f - Anim.Seg(time, 3f, 3.45f)));
        view.Fight.Pose(fightTime);
    }
}

/*
 * Shows a MultiplayerRoom on a staged session and checks what host and guest may ask for. The
 * screen changes nothing in the room itself: it raises ChangeRequested, StartRequested or
 * ReadyChanged, and the tests alter the session by hand as an answer would. A Step after such a
 * change lets the screen read the session again before the next tap or look. The constructor
 * resets the room, subscribes, builds and opens, in that order.
 */
namespace Drovnik.Tests;

public sealed class MultiplayerRoomTests : IDisposable
{
    private readonly ScreenStage<MultiplayerRoom> _stage = new();
    private readonly StagedSession _session = new();
    /// <summary>
    /// Each request as action, seat and value, in the order asked.
    /// </summary>
    private readonly List<(NetRoomAction, int, int)> _asked = [];
    private readonly List<string> _heard = [];

    public MultiplayerRoomTests()
    {
        _session.Room.Reset("VORAN");
        MultiplayerRoom room = _stage.Screen;
        room.ChangeRequested += (action, seat, value) => _asked.Add((action, seat, value));
        room.StartRequested += () => _heard.Add("start");
        room.ReadyChanged += ready => _heard.Add("ready " + ready);
        room.Build(new GameConfig(), _session);
        room.Open();
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_host_steps_through_the_terms()
    {
        _session.Room.StartingCredits = 100000;
        foreach (string button in (string[])["Map/Prev", "Size/Next", "Seats/Next", "Cash/Next", "Cash/Prev", "Right/Army"])
            _stage.Tap(button);
        // Nothing answers the requests, so each button reckons from the same room. 100000 credits
        // is the highest choice, number 5: Next stays at 5 and Prev asks for 4. The maps go round
        // instead, and Prev from the first asks for 2.
        Assert.Equal([(NetRoomAction.Map, 0, 2), (NetRoomAction.MapSize, 0, 2), (NetRoomAction.Seats, 0, -1), (NetRoomAction.Cash, 0, 5),
            (NetRoomAction.Cash, 0, 4), (NetRoomAction.Army, 1, -1)], _asked);

        _session.Room.SetSeatCount(4);
        _stage.Tap("Seats/Prev");
        Assert.Equal((NetRoomAction.Seats, 0, 3), _asked[^1]);

        _session.CurrentLink = NetSession.Link.Online; // where a room has two seats
        _stage.Step();
        _stage.Tap("Seats/Next");
        // Six taps and Seats/Prev make seven; the last tap asks for nothing, as the number of
        // seats is fixed online.
        Assert.Equal(7, _asked.Count);
    }

    [Fact]
    public void A_guest_changes_his_own_seat_and_says_when_he_is_ready()
    {
        _session.Room.SetSeatCount(4);
        // MILA gets seat 1, the first free one after the host, and the session is then told that
        // this is the local seat.
        int seat = _session.Room.Seat(7, "MILA");
        (_session.IsServer, _session.LocalSeat) = (false, seat);
        _stage.Step();
        foreach (string button in (string[])["Map/Next", "Seat0/Side", "Seat1/Side", "Seat2/Yard", "Seat1/Yard", "Ready"])
            _stage.Tap(button);
        // The test enters the flag itself, as the server would. Ready asks for the opposite of
        // what the room says, so the second tap takes it back.
        _session.Room.Slots[seat].Ready = true;
        _stage.Tap("Ready");
        // Of the five changes tried, the map, seat 0 and seat 2 are not his and ask for nothing.
        Assert.Equal([(NetRoomAction.Team, 1, -1), (NetRoomAction.Start, 1, -1)], _asked);
        Assert.Equal(["ready True", "ready False"], _heard);
    }

    [Fact]
    public void The_battle_waits_for_everybody()
    {
        int seat = _session.Room.Seat(7, "MILA");
        _stage.Step();
        // This tap comes before MILA is ready and must stay unheard; the list further down holds
        // one start, from the second tap.
        _stage.Tap("Start");
        Assert.Equal(("WAITING FOR READY", "NOT READY"), (_stage.Text("Start"), _stage.Text("Right/State")));
        _session.Room.Slots[seat].Ready = true;
        _stage.Step();
        _stage.Tap("Start");
        Assert.Equal(["start"], _heard);

        // The seat is still marked ready, but a lost connection takes precedence in what is shown.
        _session.Room.Slots[seat].ConnectionId = MatchSlot.Disconnected;
        _stage.Step();
        Assert.Equal("RECONNECTING", _stage.Text("Right/State"));
    }

    [Fact]
    public void Nobody_waits_in_a_room_that_is_gone()
    {
        // Kept from before the room goes, to see the same text hidden later with its owner.
        UiText seat = _stage.Find<UiText>("Right/Name");
        Assert.Equal((true, "WAITING"), (seat.Owner.ActiveInHierarchy, seat.Text));
        _session.State = NetSession.Phase.Offline;
        _session.Room.ClearSeats();
        _stage.Step();
        Assert.False(seat.Owner.ActiveInHierarchy);
    }

    [Fact]
    public void An_invitation_is_what_others_must_type()
    {
        _stage.Tap("Invite");
        Assert.Equal(_session.HostAddress, Device.Clipboard);
        _session.CurrentLink = NetSession.Link.Online;
        _session.Online = new StagedSession.Service { LobbyCode = "482913" };
        _stage.Step();
        _stage.Tap("Invite");
        // The code is shown in two groups to be read aloud but copied without the space, as it has
        // to be typed.
        Assert.Equal(("482913", "482 913"), (Device.Clipboard, _stage.Text("Code")));
    }
}

/*
 * Plays hosts and guests against each other inside one test process, the host being the fixture's
 * own game and each guest one more game on the same in-memory network. Time moves only when a test
 * asks for it, mostly through Pass, so a request and its effect are always separated by such a
 * call. The helpers build on each other: NewGuest makes a game, Join seats it, GetReady lets the
 * host start, and StartMatch does all of this for one guest. Lobbies and player settings are
 * shared by the games, which makes the order of joins matter. The last test swaps the memory
 * network for real UDP sockets and waits in real time instead.
 */
namespace Drovnik.Tests;

/// <summary>Whole games in one process, joined by a network of its own.</summary>
public sealed partial class NetSessionTests : IDisposable
{
    /// <summary>
    /// Both sides need units from the first moment, since the match test takes the first unit of
    /// each side by index.
    /// </summary>
    private readonly GameFixture _fixture = new(config => config.StartWithForces = true);
    private readonly MemoryLobbies _lobbies;
    /// <summary>
    /// Collects what the host is told. What a guest is told is read from his own Status or events.
    /// </summary>
    private readonly List<string> _notices = [];

    public NetSessionTests()
    {
        // The fixture exists by now, as field initializers run before the constructor's body. The
        // online API has to be replaced before a test opens a room.
        _lobbies = new MemoryLobbies(_fixture.Network);
        Host.NewOnlineApi = _lobbies.NewApi;
        Host.Notice += _notices.Add;
    }

    private GameBootstrap HostGame => _fixture.Game;
    private NetSession Host => _fixture.Game.Net;

    public void Dispose() => _fixture.Dispose();

    private void Pass(float seconds) => _fixture.Run(seconds);

    /// <summary>Another player's game. All share one folder of settings, so each needs an identity when he joins.</summary>
    private GameBootstrap NewGuest(Func<INetTransport>? transport = null)
    {
        // The values are copied when the guest is made, so a test that wants another number of
        // start areas must set it on the fixture before calling NewGuest.
        GameBootstrap game = _fixture.AddGame(config =>
            (config.StartAreas, config.MapSize) = (_fixture.Config.StartAreas, _fixture.Config.MapSize)); // the battlefield is built once only
        if (transport != null)
            game.Net.NewTransport = transport;
        game.Net.NewOnlineApi = _lobbies.NewApi;
        return game;
    }

    /// <summary>
    /// The identity is written to the shared settings right before the join, and stays there
    /// afterwards as the identity of whoever reads it next. A true result from JoinRoom only means
    /// that the attempt has begun: a guest refused for a full room gets it too, so callers check
    /// State or LocalSeat themselves.
    /// </summary>
    private void Join(GameBootstrap guest, string identity)
    {
        Preferences.Set("Dvk.PlayerId", identity);
        guest.Net.SetPlayerName(identity);
        Assert.True(guest.Net.JoinRoom("host", 0));
        Pass(0.5f);
    }

    /// <summary>A host and a guest in a running match.</summary>
    private GameBootstrap StartMatch()
    {
        Assert.True(Host.HostRoom());
        GameBootstrap guest = NewGuest();
        Join(guest, "anna");
        // Without this the host's StartMatch returns false, because an unready guest blocks the
        // start.
        GetReady(guest);
        Assert.True(Host.StartMatch());
        Pass(0.3f);
        return guest;
    }

    /// <summary>
    /// The request travels to the host and the changed room travels back, hence the wait. The 0
    /// does not pick the host's seat: a guest's request lands on his own.
    /// </summary>
    private void GetReady(GameBootstrap guest)
    {
        guest.Net.RequestRoomChange(NetRoomAction.Ready, 0, 1);
        Pass(0.3f);
    }

    /// <summary>
    /// One single step of 12 seconds stands for the stall. That is longer than the 10 seconds after
    /// which an unanswered join has failed in another test here, yet the guest must still be
    /// connecting, since the answer had no chance to be handled in between. Join is not used
    /// because it would let time pass by itself.
    /// </summary>
    [Fact]
    public void A_guest_whose_game_stalls_while_he_joins_still_gets_his_seat()
    {
        Assert.True(Host.HostRoom());
        GameBootstrap guest = NewGuest();
        Assert.True(guest.Net.JoinRoom("host", 0));
        _fixture.Host.Step(12f);
        Assert.Equal(NetSession.Phase.Connecting, guest.Net.State);
        Pass(0.5f);
        Assert.Equal((NetSession.Phase.InRoom, 1), (guest.Net.State, guest.Net.LocalSeat));
    }

    [Fact]
    public void A_guest_takes_a_seat_edits_only_his_own_and_leaves()
    {
        _fixture.Config.StartAreas = 3;
        // Both games read the same settings, so the host and the guest both arrive with this army.
        // The third seat shows what a seat without a player gets.
        Preferences.Set("Dvk.Army", (int)Army.StormRaiders);
        Assert.True(Host.HostRoom());
        GameBootstrap guest = NewGuest();
        Join(guest, "anna");
        Assert.Equal((NetSession.Phase.InRoom, 1, 3), (guest.Net.State, guest.Net.LocalSeat, guest.Net.SeatCount));
        Assert.Equal([Army.StormRaiders, Army.StormRaiders, Army.SiegeCorps], Host.Room.Slots.Select(slot => slot.AsArmy));
        Assert.Equal(100, guest.Net.PingMilliseconds);
        // Refused because anna is not ready yet. The refusal also adds the second notice checked
        // below, so it has to come first.
        Assert.False(Host.StartMatch());
        Assert.Equal(["ANNA JOINED", "SOMEBODY IS NOT READY"], _notices);

        // All five requests name seat 0 but come from seat 1. Team 2 is applied to the guest's own
        // seat, and team 6 leaves it at 2. Start 0 goes to the guest while the host's seat ends up
        // with 1, so two seats never share a start. The map stays at 0, as it is not the guest's
        // to change.
        guest.Net.RequestRoomChange(NetRoomAction.Team, 0, 2);
        guest.Net.RequestRoomChange(NetRoomAction.Team, 0, 6);
        guest.Net.RequestRoomChange(NetRoomAction.Start, 0, 0);
        guest.Net.RequestRoomChange(NetRoomAction.Map, 0, 3);
        guest.Net.RequestRoomChange(NetRoomAction.Ready, 0, 1);
        Pass(0.3f);
        Assert.Equal([0, 2, 1], guest.Net.Room.Slots.Select(slot => (int)slot.Team));
        Assert.Equal([1, 0, 2], guest.Net.Room.Slots.Select(slot => (int)slot.StartIndex));
        Assert.Equal(Host.Room.Slots, guest.Net.Room.Slots);
        Assert.Equal((true, 0), (Host.Room.AllReady(), Host.Room.MapIndex));

        // A change of the rules takes back the guest's readiness, so he can't be drawn into a
        // match on terms he hasn't seen. The host's own seat stays ready. Choice 2 gives 8000
        // credits.
        Host.RequestRoomChange(NetRoomAction.Cash, 0, 2);
        Pass(0.3f);
        Assert.Equal((8000, false, true), (guest.Net.Room.StartingCredits, Host.Room.Slots[1].Ready, Host.Room.Slots[0].Ready));

        guest.Net.Leave();
        Pass(0.3f);
        Assert.Equal(("ANNA LEFT THE ROOM", 1), (_notices[^1], Host.PlayerCount));
    }

    [Fact]
    public void Who_finds_no_seat_hears_why()
    {
        _fixture.Config.StartAreas = 3;
        Host.HostRoom();
        // Three start areas give three seats. The host holds one, so the third guest is one too
        // many.
        GameBootstrap[] guests = [NewGuest(), NewGuest(), NewGuest()];
        Join(guests[0], "anna");
        Join(guests[1], "boris");
        Join(guests[2], "clara");
        Assert.Equal((NetSession.Phase.Failed, "THE ROOM IS FULL"), (guests[2].Net.State, guests[2].Net.Status));

        // With two seats left, seats 0 and 1 survive. Boris sat in seat 2 and is put out with a
        // reason, while anna in seat 1 notices nothing.
        Host.RequestRoomChange(NetRoomAction.Seats, 0, 2);
        Pass(0.3f);
        Assert.Equal("1 PLAYER(S) LOST THEIR SEAT", _notices[^1]);
        Assert.Equal((NetSession.Phase.Failed, "THE HOST MADE THE ROOM SMALLER", 0), (guests[1].Net.State, guests[1].Net.Status, guests[1].Net.PlayerCount));
        Assert.Equal(NetSession.Phase.InRoom, guests[0].Net.State);

        ((INetEvents)Host).ServerStopped();
        // The transport's event was raised directly, so the session has to reach Offline without
        // anybody calling Leave first.
        Assert.Equal((NetSession.Phase.Offline, "THE ROOM CLOSED"), (Host.State, _notices[^1]));

        Host.Leave();
        Pass(0.3f);
        Assert.Equal((NetSession.Phase.Offline, "DISCONNECTED"), (guests[0].Net.State, guests[0].Net.Status));
        // Nobody hosts any more. The attempt must end by itself with a reason rather than stay in
        // Connecting.
        guests[0].Net.JoinRoom("host", 0);
        Pass(10f);
        Assert.Equal((NetSession.Phase.Failed, "NO ANSWER FROM THE ROOM"), (guests[0].Net.State, guests[0].Net.Status));
    }

    /// <summary>
    /// Machines count as taken seats only while a match runs: 3 of 3 during it, 1 after it. That
    /// opens the room again, and a newcomer replaces the machine in seat 1 while the one in seat 2
    /// stays. He arrives unready, so the room has to wait for him.
    /// </summary>
    [Fact]
    public void Between_two_matches_a_friend_takes_the_place_of_a_machine()
    {
        Assert.True(Host.HostRoom());
        Host.RequestRoomChange(NetRoomAction.Seats, 0, 3);
        Assert.True(Host.StartMatch());
        Assert.Equal(3, Host.SeatsTaken);
        HostGame.EndRound("the test ends it");
        Assert.Equal(1, Host.SeatsTaken);

        GameBootstrap friend = NewGuest();
        Join(friend, "anna");
        Assert.Equal((NetSession.Phase.InRoom, 1), (friend.Net.State, friend.Net.LocalSeat));
        Assert.Equal((2, "ANNA", false), (Host.PlayerCount, Host.Room.At(1).Name, Host.Room.AllReady()));
        Assert.True(Host.Room.At(2).IsAI);
    }

    [Fact]
    public void A_match_starts_obeys_and_ends_at_both_ends()
    {
        GameBootstrap guest = StartMatch();
        Assert.Equal((MatchMode.Host, MatchMode.Client), (HostGame.Mode, guest.Mode));
        Assert.Equal((Team.Enemy, GameBootstrap.RoundState.Running), (guest.LocalTeam, guest.Round));

        // One unit of each side, both looked up in the host's game, because the host decides which
        // orders count. The guest plays Team.Enemy and orders both by network id, but only his own
        // may move.
        UnitController[] units = [HostGame.Units.Of(Team.Player)[0], HostGame.Units.Of(Team.Enemy)[0]];
        MatchCommand move = MatchCommand.For(MatchCommandKind.Move) with { Units = [.. units.Select(unit => (ushort)unit.NetId)] };
        guest.Director.Issue(move);
        Pass(0.3f);
        Assert.Equal([false, true], units.Select(unit => unit.Movement.HasOrder));
        // A burst without any time in between runs into the host's limit on orders. Some 15 to 20
        // of them are dropped and the rest are carried out.
        for (int i = 0; i < 60; i++)
            guest.Director.Issue(move);
        Pass(0.3f);
        Assert.InRange(Host.OrdersDropped, 15, 20);

        List<(Vector3, Team)> strikes = [];
        // The height is flattened because the point may be lifted to the ground on its way, while
        // the test compares only the place on the map.
        guest.Powers.Started += (side, point) => strikes.Add((point with { Y = 0f }, side));
        // The building and a full charge come before the order, so that the host accepts it. The
        // guest must then see the same strike, with the same side and place.
        HostGame.Buildings.Place(BuildingKind.OrdnanceYard, Team.Player, HostGame.HomeOf(Team.Player), 0f, instant: true);
        HostGame.Powers.ChargeFully(Team.Player);
        Assert.True(HostGame.Powers.Order(Team.Player, new Vector3(12f, 0f, -30f)));
        Pass(0.3f);
        Assert.Equal([(new Vector3(12f, 0f, -30f), Team.Player)], strikes);

        List<(string, bool)> ends = [];
        guest.Net.MatchEnded += (text, won) => ends.Add((text, won));
        // Razing the host's side makes the guest the winner. Both go back to the room rather than
        // offline, which allows the rematch below.
        _fixture.Raze(Team.Player);
        Pass(0.5f);
        Assert.Equal([("VICTORY", true)], ends);
        Assert.Equal((NetSession.Phase.InRoom, NetSession.Phase.InRoom), (Host.State, guest.Net.State));

        Assert.False(Host.StartMatch()); // the guest may still read his result
        GetReady(guest);
        Assert.True(Host.StartMatch());
        Pass(0.3f);
        Assert.Equal((NetSession.Phase.InMatch, GameBootstrap.RoundState.Running), (guest.Net.State, guest.Round));
    }

    /// <summary>
    /// Runs once with the host leaving through the session and once with his whole game object
    /// destroyed. The guests must hear the same result both ways.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_host_who_leaves_has_lost_to_all_who_still_stand(bool closesGame)
    {
        _fixture.Config.StartAreas = 3;
        Assert.True(Host.HostRoom());
        GameBootstrap anna = NewGuest(), boris = NewGuest();
        Dictionary<GameBootstrap, string> results = [];
        foreach ((GameBootstrap guest, string name) in ((GameBootstrap, string)[])[(anna, "anna"), (boris, "boris")])
        {
            // Dictionary.Add throws on a key it already has, so a guest who is told the end of the
            // match twice doesn't go unnoticed.
            guest.Net.MatchEnded += (text, _) => results.Add(guest, text);
            Join(guest, name);
            GetReady(guest);
        }

        Assert.True(Host.StartMatch());
        Pass(0.5f);
        // Boris is beaten while the host and anna still fight, so the match goes on and he gets
        // only a hint. His result comes when the host leaves: DEFEAT for him, VICTORY for anna,
        // who still stands.
        _fixture.Raze(boris.LocalTeam);
        Pass(0.5f);
        Assert.Equal("YOUR FORCES ARE GONE", boris.UI.HintText);

        if (closesGame)
            HostGame.Owner.DestroyNow();
        else
            Host.Leave();
        Pass(0.5f);
        Assert.Equal(("VICTORY", "DEFEAT"), (results[anna], results[boris]));
        Assert.Equal((NetSession.Phase.Offline, "DISCONNECTED"), (anna.Net.State, anna.Net.Status));
    }

    [Fact]
    public void A_lost_guest_gets_his_seat_back_and_nobody_else_does()
    {
        GameBootstrap guest = StartMatch();
        Assert.Equal(2, Host.SeatsTaken);
        guest.Net.DevDropConnection();
        Pass(0.5f);
        Assert.Equal(1, Host.SeatsTaken); // else the list calls the room full, and he can't return through it
        Assert.Equal(("ANNA DISCONNECTED  ·  HOLDING THE SEAT 60 S", MatchSlot.Disconnected), (_notices[^1], Host.Room.Slots[1].ConnectionId));
        Assert.Equal(NetSession.Phase.Reconnecting, guest.Net.State);

        // Boris has another identity, so the free place in the list doesn't get him into the
        // running match.
        GameBootstrap other = NewGuest();
        Join(other, "boris");
        Assert.Equal("THAT MATCH HAS ALREADY STARTED", other.Net.Status);

        // Boris's join left his identity in the shared settings. Anna's must be back before her
        // game tries to return, or the host would not know her as the owner of seat 1.
        Preferences.Set("Dvk.PlayerId", "anna");
        Pass(5f);
        Assert.Equal((NetSession.Phase.InMatch, 1, 0f), (guest.Net.State, guest.Net.LocalSeat, Host.SeatHeldFor(1)));
        Assert.Equal(HostGame.RoundNumber, guest.RoundNumber);

        // This time the match ends while he is away. He still gets back, but into the room, and
        // can play the next match from there.
        guest.Net.DevDropConnection();
        Pass(0.3f);
        HostGame.EndRound("the player ended it");
        Pass(2f);
        Assert.Equal((NetSession.Phase.InRoom, "MATCH OVER"), (guest.Net.State, guest.Net.Status));
        GetReady(guest);
        Assert.True(Host.StartMatch());
        Pass(1f);

        // From a newly started game, before the host has noticed that the old one is gone.
        guest.Net.Enabled = false;
        Pass(0.6f);
        // The same identity joins while the host still counts the silent game as connected. The
        // newcomer takes over that seat and side, so the count stays at 2 instead of growing to 3.
        GameBootstrap again = NewGuest();
        Join(again, "anna");
        Assert.Equal((NetSession.Phase.InMatch, Team.Enemy), (again.Net.State, again.LocalTeam));
        Assert.Equal(2, Host.PlayerCount);
    }

    [Fact]
    public void A_seat_lapses_and_a_guest_without_host_gives_up_after_a_minute()
    {
        GameBootstrap guest = StartMatch();
        // Status changes and the match's end go into one list, so their order is checked too: the
        // countdown first, then the lost match, then the final reason. Only the first and last
        // three entries are compared.
        List<string> told = [];
        guest.Net.RoomChanged += () => told.Add(guest.Net.Status);
        guest.Net.MatchEnded += (text, won) => told.Add($"{text} {won}");
        _fixture.CutLine();
        // Just over the 60 seconds for which a guest keeps trying.
        Pass(62f);
        Assert.Equal(["CONNECTION LOST  ·  RECONNECTING...", "RECONNECTING...  59 S", "RECONNECTING...  55 S"], told[..3]);
        Assert.Equal(["RECONNECTING...  3 S", "CONNECTION LOST False", "LOST CONNECTION TO THE HOST"], told[^3..]);
        Assert.Equal((NetSession.Phase.Offline, MatchMode.Skirmish), (guest.Net.State, guest.Mode));

        // A new match on the same host shows the other side. The guest leaves on purpose, yet his
        // seat is held for 60 seconds, and only after that is it free and the host told.
        guest = StartMatch();
        guest.Net.Leave();
        Pass(61f);
        Assert.Equal("ANNA DID NOT COME BACK", _notices[^1]);
        Assert.False(Host.Room.Slots[1].Occupied);
    }

    [Fact]
    public void A_later_version_hears_why_it_is_refused_and_a_greeting_repeated_for_ever_gets_few_answers()
    {
        NetCodec codec = new();
        byte[] greeting = codec.Write(new NetJoinRequest { Version = NetProtocol.Version, Name = "boris", PlayerId = "boris" }).ToArray();
        // The three extra bytes stand for fields that a later version might append. The host must
        // still read the version and answer with the reason, not stumble over the longer message.
        byte[] later = [.. codec.Write(new NetJoinRequest { Version = NetProtocol.Version + 1, Name = "clara", PlayerId = "clara" }), 1, 2, 3];
        Assert.True(Host.HostRoom());
        Assert.Contains(Answers(later, times: 1), static answer => answer.Contains("DIFFERENT GAME VERSION"));
        Assert.InRange(Answers(greeting, times: 200).Count, 1, 25);

        // Speaks to the host over a bare transport, without a session, so that it can send bytes
        // no real guest would. The first Listen lets the connection come about before anything is
        // sent, the second collects the answers.
        List<string> Answers(byte[] message, int times)
        {
            NetEar ear = new();
            using MemoryTransport stranger = _fixture.Network.NewTransport();
            stranger.StartClient("host", _fixture.Config.NetworkPort);
            Listen();
            for (int i = 0; i < times; i++)
                stranger.SendToHost(NetChannel.Reliable, message);
            Listen();
            return ear.Heard;

            // The fixture doesn't know this transport, so Pass alone moves only the network and
            // the games. Without the Poll nothing would reach the ear.
            void Listen()
            {
                Pass(0.3f);
                stranger.Poll(ear);
            }
        }
    }

    [Fact]
    public void Over_udp_strangers_and_nonsense_are_turned_away()
    {
        using UdpTransport stranger = new();
        NetEar ear = new();
        // Transport and port must both be set before HostRoom, which opens the server with them.
        Host.NewTransport = static () => new UdpTransport();
        _fixture.Config.NetworkPort = FreePort();
        Assert.True(Host.HostRoom());
        GameBootstrap guest = NewGuest(static () => new UdpTransport());
        guest.Net.JoinRoom("127.0.0.1", _fixture.Config.NetworkPort);
        Until(() => guest.Net.State == NetSession.Phase.InRoom, Step);
        Assert.Equal(2, Host.PlayerCount);

        stranger.StartClient("127.0.0.1", _fixture.Config.NetworkPort);
        // The id is negative until the host has accepted the connection, and nothing can be sent
        // before that.
        Until(() => stranger.ClientId >= 0, Step);
        stranger.SendToHost(NetChannel.Reliable, [200, 1, 2, 3]);
        // The host answers nonsense by cutting the line. The guest in the room and the player
        // count must not be touched by it.
        Until(() => !stranger.ClientRunning, Step);
        Assert.Equal((2, NetSession.Phase.InRoom), (Host.PlayerCount, guest.Net.State));

        guest.Net.Leave();
        Until(() => Host.PlayerCount == 1, Step);

        // Moves the games and the stranger together. The stranger belongs to no game, so he learns
        // of his connection and its end only by being polled here.
        void Step()
        {
            _fixture.Host.Step(0.01f);
            stranger.Poll(ear);
        }
    }
}

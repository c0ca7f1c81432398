/*
 * Drives online play through NetSession: rooms joined by code, quick match, players behind closed
 * routers, rooms the service has lost, and attempts given up halfway. Host and the guests from
 * NewGuest share one lobby service, _lobbies, and one simulated network in _fixture. A test makes
 * a request, lets time run with Pass and only then looks, since answers come while time passes.
 * Callbacks from Tell and events hooked up by Follow write lines to _news, so one list comparison
 * checks which answers came, how often and in what order.
 */
namespace Drovnik.Tests;

public sealed partial class NetSessionTests
{
    /// <summary>
    /// An answer given twice or to the wrong request shows up as an extra line, which is why tests
    /// compare the whole list and not single entries.
    /// </summary>
    private readonly List<string> _news = [];

    /// <summary>
    /// The handler reads the opponent's name from the room at the moment of the event, so his slot
    /// must be filled in before OpponentFound is raised.
    /// </summary>
    private void Follow(string name, NetSession session)
    {
        session.OpponentFound += () => _news.Add($"{name} meets {session.Room.Slots[session.OpponentSeat()].Name}");
        session.OpponentLost += () => _news.Add($"{name} is alone");
        session.SetPlayerName(name);
    }

    private Action<bool> Tell(string what) => success => _news.Add($"{what}: {success}");

    [Fact]
    public void An_online_room_has_two_seats_and_is_joined_by_its_code()
    {
        // The map has room for four, yet SeatCount must come out as 2: online rooms don't take
        // their size from the map.
        _fixture.Config.StartAreas = 4;
        Host.HostOnline(Tell("room"));
        // No time has passed yet, so the call itself must already set the state and the status.
        Assert.Equal((NetSession.Phase.Connecting, "SIGNING IN"), (Host.State, Host.Status));
        Pass(1f);
        string code = Host.Online.LobbyCode;
        Assert.Equal(($"ONLINE ROOM OPEN  ·  CODE {code}", "CODE " + code, 2), (Host.Status, Host.HostAddress, Host.SeatCount));

        NetSession guest = NewGuest().Net;
        guest.JoinOnline("000000", Tell("wrong code"));
        Pass(1f);
        Assert.Equal(("NO ROOM WITH CODE 000000", JoinFailure.NotFound), (guest.Status, guest.Online.LastFailure));
        // The code is passed with a space on either side, and the join must still find the room.
        guest.JoinOnline($" {code} ", Tell("right code"));
        Pass(1f);
        Assert.Equal((NetSession.Phase.InRoom, 1, 2), (guest.State, guest.LocalSeat, Host.PlayerCount));
        Assert.Equal(["room: True", "wrong code: False", "right code: True"], _news);

        NetSession late = NewGuest().Net;
        late.JoinOnline(code, Tell("full"));
        Pass(1f);
        Assert.Equal(("THAT ROOM IS FULL", JoinFailure.Full), (late.Status, late.Online.LastFailure));
        late.HostRoom(); // the same game on the local network
        Assert.Equal((NetSession.Phase.Hosting, NetSession.Link.Lan), (late.State, late.CurrentLink));

        Host.Leave();
        Pass(0.5f);
        // A guest in a room opened by code goes to Offline when the host leaves; a quick match
        // guest ends in Failed instead, as a later test shows.
        Assert.Equal((NetSession.Phase.Offline, 0), (guest.State, _lobbies.Open.Count));
    }

    [Fact]
    public void Two_who_search_at_once_meet_and_play_and_others_leave_them_alone()
    {
        GameBootstrap other = NewGuest();
        Follow("ANNA", Host);
        Follow("BORIS", other.Net);
        Host.QuickMatch(_ => { });
        other.Net.QuickMatch(_ => { });
        Pass(1.5f);
        // Both searched at once and found nothing, so each now waits in a room of his own.
        Assert.Equal(("WAITING FOR AN OPPONENT", "WAITING FOR AN OPPONENT"), (Host.Status, other.Net.Status));
        // Must be read while both rooms are open. The player with the higher code gives up his
        // room for the lower one, which is then the code both hold.
        string lower = _lobbies.Open.Min(lobby => lobby.Code)!;
        Pass(6f);
        Assert.Equal(["ANNA meets BORIS", "BORIS meets ANNA"], _news.Order());
        Assert.Equal((lower, lower), (Host.Online.LobbyCode, other.Net.Online.LobbyCode));

        // The drawn codes decide who serves, so the roles are read from IsServer and not assumed.
        NetSession host = Host.IsServer ? Host : other.Net, guest = Host.IsServer ? other.Net : Host;
        Assert.True(host.StartMatch()); // nobody has to be ready
        Pass(0.5f);
        Assert.Equal((NetSession.Phase.InMatch, NetSession.Phase.InMatch, false, false), (host.State, guest.State, host.Quick, guest.Quick));

        guest.Leave();
        NetSession third = NewGuest().Net;
        // The running match has an empty seat now, but the searcher must not be put into it: he
        // opens a room, and the guest who left then finds him there.
        third.QuickMatch(_ => { });
        Pass(6f);
        Assert.Equal((NetSession.Phase.Hosting, NetSession.Phase.InMatch), (third.State, host.State));
        guest.QuickMatch(_ => { });
        Pass(1.5f);
        Assert.Equal((2, 1), (third.PlayerCount, guest.LocalSeat));
    }

    [Fact]
    public void Who_loses_his_opponent_before_the_match_can_go_on_searching()
    {
        NetSession guest = NewGuest().Net;
        Follow("ANNA", Host);
        Follow("BORIS", guest);
        // Host searches alone for 1.5 seconds and so has a room before the guest begins. That
        // fixes the roles, and the news can be compared unsorted.
        Host.QuickMatch(Tell("anna"));
        Pass(1.5f);
        guest.QuickMatch(Tell("boris"));
        Pass(1f);
        guest.Leave();
        Pass(0.5f);
        Assert.Equal(["anna: True", "boris: True", "ANNA meets BORIS", "BORIS meets ANNA", "ANNA is alone"], _news);
        Assert.Equal("WAITING FOR AN OPPONENT", Host.Status);

        guest.QuickMatch(_ => { });
        Pass(1f);
        Host.Leave();
        Pass(0.5f);
        Assert.Equal((NetSession.Phase.Failed, "DISCONNECTED"), (guest.State, guest.Status));
        // A failed session can search again at once. The one open room is his own, so nothing of
        // the abandoned room remains.
        guest.QuickMatch(_ => { });
        Pass(1f);
        Assert.Equal((NetSession.Phase.Hosting, 1), (guest.State, _lobbies.Open.Count));
    }

    /// <summary>Some routers let nobody in.</summary>
    /// <param name="closed">In the order of arrival: 1 for whom nobody reaches, and who reaches nobody.</param>
    [Theory]
    [InlineData("100")]
    [InlineData("1010")]
    public void Players_whom_nobody_reaches_keep_no_others_apart(string closed)
    {
        // The last character of the name counts from 1: with "1010", "player3" reads closed[2],
        // which is '1', so he is closed. This works for up to nine players.
        bool IsOpen(string player) => closed[player[^1] - '1'] == '0';
        _fixture.Network.LetsIn = (host, guest) => IsOpen(host) && IsOpen(guest);
        List<NetSession> players = [Host];
        while (players.Count < closed.Length)
            players.Add(NewGuest().Net);
        // The players come 1.5 seconds apart, so a closed one can already be waiting when an open
        // one searches. The open one must get past that room.
        foreach (NetSession player in players)
        {
            player.QuickMatch(_ => { });
            Pass(1.5f);
        }

        // Stops as soon as two players share a room, or after 45 seconds.
        for (int seconds = 0; seconds < 45 && players.Count(player => player.PlayerCount > 1) < 2; seconds++)
            Pass(1f);
        // Who is still alone gives 1, so the result spells the input again: with "100", player1
        // stays alone and the other two have met.
        Assert.Equal(closed, string.Concat(players.Select(player => player.PlayerCount < 2 ? 1 : 0)));
    }

    /// <summary>Codes are drawn, and only who waits with the higher one goes to the other.</summary>
    [Fact]
    public void A_player_whom_nobody_reaches_goes_to_others_himself()
    {
        NetSession guest = NewGuest().Net;
        _fixture.Network.LetsIn = (host, _) => host == "player2";
        // If either order of codes is equally likely, six rounds all draw the same one in 2 of 64
        // runs, so nearly every run covers both cases.
        for (int time = 0; time < 6; time++)
        {
            Host.QuickMatch(_ => { });
            Pass(1.5f);
            guest.QuickMatch(_ => { });
            Pass(20f);
            // Host sits in seat 1 of the guest's room in each round, whichever code is lower,
            // because nobody can get into Host's own.
            Assert.Equal((1, 2), (Host.LocalSeat, guest.PlayerCount));
            Host.Leave();
            guest.Leave();
            Pass(35f); // all is forgotten
        }
    }

    [Fact]
    public void A_room_that_closes_while_a_player_enters_it_is_no_failure()
    {
        NetSession guest = NewGuest().Net;
        List<NetSession.Phase> phases = [];
        // A Failed that lasts only a moment would be gone from the final state, so the phase is
        // noted at each change.
        guest.RoomChanged += () => phases.Add(guest.State);
        Host.QuickMatch(_ => { });
        Pass(1.5f);
        guest.QuickMatch(Tell("quick"));
        // Small steps catch the guest in the middle of his search, so that the room closes under
        // him.
        while (guest.Online.State != OnlineState.Searching)
            Pass(0.05f);
        Host.Leave();
        Pass(1f);
        Assert.Equal((NetSession.Phase.Hosting, false), (guest.State, phases.Contains(NetSession.Phase.Failed)));
        Assert.Equal(["quick: True"], _news);
    }

    [Theory]
    [InlineData(true, "WAITING FOR AN OPPONENT")]
    [InlineData(false, "ONLINE ROOM OPEN  ·  CODE ")]
    public void A_room_that_the_service_has_lost_opens_again(bool quick, string waiting)
    {
        if (quick)
            Host.QuickMatch(_ => { });
        else
            Host.HostOnline(_ => { });
        Pass(1.5f);
        string code = Host.Online.LobbyCode;
        // The service forgets the room while Host still believes in it, and being down it can't
        // take it back yet.
        _lobbies.Open.Clear(); // it was started anew
        _lobbies.Down = true;
        Pass(6f);
        Assert.Equal(("CONNECTION LOST  ·  RECONNECTING...", true), (_notices[^1], Host.IsCutOff));

        _lobbies.Down = false;
        Pass(6f);
        Assert.StartsWith(waiting, Host.Status);
        Assert.False(Host.IsCutOff);
        NetSession guest = NewGuest().Net;
        // The code from before the loss must still lead to the room, so players who were given it
        // needn't ask again.
        guest.JoinOnline(code, _ => { });
        Pass(1f);
        Assert.Equal((NetSession.Phase.InRoom, 2), (guest.State, Host.PlayerCount));
    }

    /// <summary>Whatever was under way when he changed his mind, its late answers touch nothing.</summary>
    [Fact]
    public void An_attempt_can_be_left_at_any_moment()
    {
        NetSession guest = NewGuest().Net;
        Host.HostOnline(_ => { });
        Pass(1f);
        string code = Host.Online.LobbyCode;
        Action<NetSession>[] attempts =
        [
            session => session.HostOnline(Tell("hosting")),
            session => session.JoinOnline(code, Tell("joining")),
            session => session.QuickMatch(Tell("quick")),
        ];
        foreach (Action<NetSession> attempt in attempts)
        {
            // The moments run from 0 to about 0.85 seconds. The last join below is given 0.9
            // seconds to finish, so the interruptions are spread over the whole course of an
            // attempt.
            for (float moment = 0f; moment < 0.9f; moment += 0.05f)
            {
                guest.NewOnlineApi = _lobbies.NewApi; // signs in anew
                attempt(guest);
                Pass(moment);
                _news.Clear();
                guest.Leave();
                Pass(0.5f);
                // Only Host's room with Host alone in it may remain: no room left open by the
                // guest, and no seat still held for him.
                Assert.Equal((NetSession.Phase.Offline, 1, 1), (guest.State, _lobbies.Open.Count, _lobbies.Open[0].Members.Count));

                attempt(guest);
                Pass(moment);
                // Cleared just before the new request, so a late answer to the abandoned one would
                // stand beside "the last: True" and fail the test.
                _news.Clear();
                guest.JoinOnline(code, Tell("the last"));
                Pass(0.9f);
                Assert.Equal((NetSession.Phase.InRoom, 1, 2), (guest.State, _lobbies.Open.Count, _lobbies.Open[0].Members.Count));
                Assert.Equal(["the last: True"], _news);
                guest.Leave();
                Pass(0.2f);
            }
        }
    }

    [Fact]
    public void An_online_service_that_fails_is_told()
    {
        // Without an online service the request fails within the call, before any time passes.
        Host.NewOnlineApi = static () => null;
        Host.QuickMatch(Tell("none"));
        Assert.Equal((NetSession.Phase.Failed, "ONLINE PLAY IS NOT SET UP IN THIS BUILD"), (Host.State, Host.Status));

        Host.NewOnlineApi = _lobbies.NewApi;
        _lobbies.Search = EosResult.TimedOut;
        Host.JoinOnline("123456", Tell("broken"));
        Pass(1f);
        Assert.Equal(("SEARCH FAILED  ·  TimedOut", JoinFailure.Network), (Host.Status, Host.Online.LastFailure));

        // Messages take 100 seconds and only 61 pass, so it is the session that gives up waiting.
        // The 200 seconds after that let late messages arrive, and they must not bring a second
        // answer.
        _fixture.Network.DelaySeconds = 100f;
        Host.JoinOnline("123456", Tell("silent"));
        Pass(61f);
        Assert.Equal((NetSession.Phase.Failed, "NO ANSWER FROM THE ROOM"), (Host.State, Host.Status));
        Pass(200f);
        Assert.Equal(["none: False", "broken: False", "silent: False"], _news);
    }
}

/*
 * Plays whole multiplayer sessions with a host and a guest game side by side, driven through their
 * screens and checked by what these show. Both games belong to one fixture, whose Run moves them
 * on, so each action needs a Pass before the other side can have heard of it. StartMatch and
 * EndMatch take both players from the menus into a match and back to the room. Tests of quick
 * matches and room codes call GoOnline first, which gives both games the same lobbies.
 */
namespace Drovnik.Tests;

/// <summary>Two players with all their screens, joined by a network in memory.</summary>
public sealed class MultiplayerFlowTests : IDisposable
{
    /// <summary>
    /// The assignment is chained: the host's config gets both the lobby and the starting forces,
    /// while the guest's sets just the lobby.
    /// </summary>
    private readonly GameFixture _fixture = new(config => config.ShowLobby = config.StartWithForces = true);
    private readonly GameBootstrap _guest;

    public MultiplayerFlowTests()
    {
        _guest = _fixture.AddGame(config => config.ShowLobby = true);
        Pass(0.3f);
    }

    private GameBootstrap Host => _fixture.Game;
    private ScreenFlow HostScreens => Host.Screens!;
    private ScreenFlow GuestScreens => _guest.Screens!;

    public void Dispose() => _fixture.Dispose();

    private void Pass(float seconds) => _fixture.Run(seconds);

    /// <summary>Presses the main button of the screen that is open, such as the one that starts a match.</summary>
    private void Confirm(ScreenFlow screens)
    {
        // Needs an open screen: Shown is null while a match is being played, and the call would
        // then throw.
        screens.Shown!.Confirm();
        Pass(0.3f);
    }

    private void StepBack(ScreenFlow screens)
    {
        screens.Shown!.StepBack();
        Pass(0.1f);
    }

    /// <summary>
    /// The order matters: the host's room must exist before the guest joins it by address, and the
    /// guest confirms before the host, whose press starts the match. Afterwards no screen is open
    /// on either side.
    /// </summary>
    private void StartMatch()
    {
        HostScreens.OpenMultiplayer();
        HostScreens.MultiplayerFlow.HostMatch();
        GuestScreens.OpenMultiplayer();
        GuestScreens.MultiplayerFlow.JoinMatch("host", 0);
        Pass(0.5f);
        Assert.Equal((HostScreens.Room, GuestScreens.Room), (HostScreens.Shown, GuestScreens.Shown));
        Confirm(GuestScreens);
        Confirm(HostScreens);
        Assert.Equal((null, null), (HostScreens.Shown, GuestScreens.Shown));
        Assert.Equal((MatchMode.Host, MatchMode.Client), (Host.Mode, _guest.Mode));
    }

    /// <summary>The host loses, and both go on from their results.</summary>
    private void EndMatch()
    {
        UnitController victor = Host.Units.Of(Team.Enemy).First();
        // Counted before the forces are razed, as nobody is left alive afterwards. The losses of
        // the host must appear as the other side's score on his screen and as the guest's own
        // score on hers.
        string count = Host.Units.AliveCount(Team.Player).ToString();
        _fixture.Raze(Team.Player, victor);
        Pass(0.5f);
        Assert.Equal((HostScreens.ResultView, GuestScreens.ResultView), (HostScreens.Shown, GuestScreens.Shown));
        Assert.Equal((count, count), (TextOf(HostScreens.ResultView, "Theirs"), TextOf(GuestScreens.ResultView, "Mine")));

        foreach (ScreenFlow screens in (ScreenFlow[])[HostScreens, GuestScreens])
        {
            Confirm(screens); // all of the result at once
            Confirm(screens);
        }
        Assert.Equal((HostScreens.Room, GuestScreens.Room), (HostScreens.Shown, GuestScreens.Shown));
    }

    /// <summary>The first of that name.</summary>
    private static string TextOf(ModalScreen screen, string name) => TextsOf(screen, name).First();

    /// <summary>
    /// Looks up texts by the name of their scene object, not by their content. The list is
    /// collected at once, so later changes to the tree are not in it. TextOf throws if no text has
    /// that name.
    /// </summary>
    private static IEnumerable<string> TextsOf(ModalScreen screen, string name)
    {
        List<UiText> texts = [];
        screen.Root.Owner.GetAllInChildren(texts);
        return texts.Where(text => text.Owner.Name == name).Select(text => text.Text);
    }

    private MemoryLobbies GoOnline()
    {
        MemoryLobbies lobbies = new(_fixture.Network);
        // Both games make their connections from the same lobbies, which is how they can find each
        // other. Call it before a search or an online room is started.
        Host.Net.NewOnlineApi = _guest.Net.NewOnlineApi = lobbies.NewApi;
        return lobbies;
    }

    [Fact]
    public void Both_read_their_result_and_meet_in_the_room_again()
    {
        StartMatch();
        EndMatch();
        // The room must work a second time: the same two presses, guest first, start the next
        // round without joining again.
        Confirm(GuestScreens);
        Confirm(HostScreens);
        Assert.Equal((null, GameBootstrap.RoundState.Running), (GuestScreens.Shown, _guest.Round));
    }

    [Fact]
    public void Strangers_meet_count_down_and_fight_more_than_once()
    {
        GoOnline();
        // Preferences are shared by both games here, so both players bring the same army and each
        // matchmaking screen must name it on its cards.
        Preferences.Set("Dvk.Army", (int)Army.StormRaiders);
        HostScreens.MultiplayerFlow.StartQuickMatch();
        Pass(1.5f);
        // A search that was given up must not stand in the way of the next one.
        StepBack(HostScreens); // he thinks better of it, and again
        Assert.Same(HostScreens.Play, HostScreens.Shown);
        HostScreens.MultiplayerFlow.StartQuickMatch();
        Pass(1.5f);
        GuestScreens.MultiplayerFlow.StartQuickMatch();
        Pass(1.5f);
        Assert.Equal((MatchmakingScreen.Beat.Found, MatchmakingScreen.Beat.Found), (HostScreens.Matchmaking.Current, GuestScreens.Matchmaking.Current));
        foreach (ScreenFlow screens in (ScreenFlow[])[HostScreens, GuestScreens])
            Assert.All(TextsOf(screens.Matchmaking, "Army"), army => Assert.StartsWith("STORM RAIDERS", army));

        // The guest drops out after the two were matched. The host must fall back to searching by
        // himself, without a press.
        _guest.Net.Leave();
        GuestScreens.OpenPlay();
        Pass(0.2f);
        Assert.Equal(MatchmakingScreen.Beat.Searching, HostScreens.Matchmaking.Current);
        GuestScreens.MultiplayerFlow.StartQuickMatch();
        // Long enough for the two to be matched again and for the countdown to run out; nobody
        // confirms anything, yet the match begins.
        Pass(8f);
        Assert.Equal((null, null), (HostScreens.Shown, GuestScreens.Shown));
        Assert.Equal((MatchMode.Host, MatchMode.Client), (Host.Mode, _guest.Mode));

        EndMatch();
        // After a quick match the two are in a room like any other, where the next round needs
        // both presses.
        Confirm(GuestScreens);
        Confirm(HostScreens);
        Assert.Equal((null, null), (HostScreens.Shown, GuestScreens.Shown));
    }

    [Fact]
    public void Who_searches_in_vain_is_told_so()
    {
        MemoryLobbies lobbies = GoOnline();
        HostScreens.MultiplayerFlow.StartQuickMatch();
        Pass(1.5f);
        // The same search goes through both states: the lobbies fail, then come back, and the
        // status must follow without a new search.
        foreach ((bool down, string status) in ((bool, string)[])[(true, "CONNECTION LOST  ·  RECONNECTING"), (false, "WAITING FOR AN OPPONENT")])
        {
            lobbies.Down = down;
            Pass(6f);
            Assert.Equal(status, TextOf(HostScreens.Matchmaking, "Status"));
        }
    }

    [Fact]
    public void Who_meets_another_version_reads_so_while_he_searches_on()
    {
        // An open quick match that leads to the address of a bare transport. It behaves like a
        // host who turns down whoever connects.
        GoOnline().Open.Add(new("room", "stranger", Seats: 2) { Code = "123456", Mode = "QUICK" });
        using MemoryTransport stranger = _fixture.Network.NewTransport("stranger");
        stranger.StartServer(0);
        byte[] refusal = new NetCodec().Write(new NetJoinResult { Reason = "DIFFERENT GAME VERSION" }).ToArray();
        HostScreens.MultiplayerFlow.StartQuickMatch();
        // Eight seconds in steps of 0.1 s, so that the stranger can answer each new connection
        // soon after it is made.
        for (int i = 0; i < 80; i++)
        {
            Pass(0.1f);
            stranger.Poll(new NetEar());
            foreach (int client in stranger.Clients)
                stranger.Send(client, NetChannel.Reliable, refusal);
        }

        Assert.Equal("DIFFERENT GAME VERSION", TextOf(HostScreens.Matchmaking, "Status"));
        // The refusal did not end the search: a suitable opponent who turns up later is still
        // found.
        GuestScreens.MultiplayerFlow.StartQuickMatch();
        Pass(1.5f);
        Assert.Equal(MatchmakingScreen.Beat.Found, HostScreens.Matchmaking.Current);
    }

    [Fact]
    public void A_code_leads_to_the_room_of_a_friend()
    {
        GoOnline();
        HostScreens.OpenScreen(HostScreens.Multiplayer);
        HostScreens.MultiplayerFlow.HostOnlineMatch();
        Pass(1f);
        Assert.Same(HostScreens.Room, HostScreens.Shown);

        // A wrong code must leave the guest on the entry screen with a message, from which the
        // right code can still be typed.
        Type("000000");
        Assert.Equal("NO ROOM WITH CODE 000000", TextOf(GuestScreens.Join, "Status"));
        Type(Host.Net.Online.LobbyCode);
        Assert.Same(GuestScreens.Room, GuestScreens.Shown);
        Assert.Equal(2, Host.Net.PlayerCount);

        void Type(string code)
        {
            // Opening the screen again begins a new entry, so the digits of the last code do not
            // mix with these.
            GuestScreens.OpenScreen(GuestScreens.Join);
            foreach (char digit in code)
                GuestScreens.Join.TypeForCapture(digit);
            Confirm(GuestScreens);
            Pass(1f);
        }
    }

    [Fact]
    public void A_guest_waits_for_a_host_who_left_and_ends_in_the_room()
    {
        StartMatch();
        // The line is cut before the host leaves, so no farewell reaches the guest and he can only
        // take it for a lost connection.
        _fixture.CutLine();
        HostScreens.MultiplayerFlow.LeaveMatch();
        Assert.Equal((HostScreens.Menu, MatchMode.Skirmish), (HostScreens.Shown, Host.Mode));
        Pass(2.2f);
        Assert.Null(GuestScreens.Shown);
        // A wait of one minute fits the number: 60 - 2.2 = 57.8, shown as 58. Another 62 s take
        // the guest past its end.
        Assert.Equal("RECONNECTING...  58 S", _guest.UI.HintText);
        Pass(62f);
        Assert.Equal((GuestScreens.Room, MatchMode.Skirmish), (GuestScreens.Shown, _guest.Mode));
        // A match that broke off this way is not counted as played, unlike one whose host is known
        // to have left.
        Assert.Equal(0, _guest.Progress.Stat(MetaStat.MatchesPlayed));
        StepBack(GuestScreens);
        Assert.Same(GuestScreens.Menu, GuestScreens.Shown);
    }

    [Fact]
    public void A_guest_whose_host_leaves_reads_that_he_has_won_and_that_the_room_is_gone()
    {
        StartMatch();
        Pass(21f);
        // This time the line holds, so the guest learns of the leaving and is given the win.
        HostScreens.MultiplayerFlow.LeaveMatch();
        Pass(0.5f);
        Assert.Same(GuestScreens.ResultView, GuestScreens.Shown);
        Assert.Equal(1, _guest.Progress.Stat(MetaStat.MatchesWon));
        Confirm(GuestScreens);
        // The first press completes the result, the second leads on to the room, which now has no
        // host.
        Confirm(GuestScreens);
        Assert.Equal((GuestScreens.Room, "DISCONNECTED"), (GuestScreens.Shown, TextOf(GuestScreens.Room, "Text")));
    }

    [Fact]
    public void Who_has_only_to_wait_for_his_victory_is_told_so()
    {
        StartMatch();
        GuestScreens.MultiplayerFlow.LeaveMatch();
        Pass(0.3f);
        Assert.EndsWith("HOLDING THE SEAT 60 S  ·  WAIT, AND YOU WIN", Host.UI.HintText);
        HostScreens.OpenPause();
        Assert.Equal("MULTIPLAYER  ·  WAIT, AND YOU WIN", TextOf(HostScreens.Pause, "Subtitle"));
        // The wait goes on behind the open pause screen: 0.3 + 60 s is just over the minute for
        // which the seat is held.
        Pass(60f);
        Assert.Equal((HostScreens.ResultView, 1), (HostScreens.Shown, Host.Progress.Stat(MetaStat.MatchesWon)));
    }

    [Fact]
    public void A_room_that_is_opened_again_has_as_many_seats_as_the_last_match()
    {
        // Set for the host alone. When the guest later opens a room with three seats, he has the
        // number from the match he was in.
        Host.Config.StartAreas = 3;
        StartMatch();
        foreach (ScreenFlow screens in (ScreenFlow[])[HostScreens, GuestScreens])
        {
            screens.MultiplayerFlow.LeaveMatch();
            Pass(0.3f);
            screens.MultiplayerFlow.HostMatch();
            Assert.Equal(3, (screens == HostScreens ? Host : _guest).Net.SeatCount);
            // Leaves the room just opened, so that it is not in the way when the other player
            // opens his.
            screens.MultiplayerFlow.LeaveMatch();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_guest_who_is_beaten_and_leaves_has_lost(bool closesGame)
    {
        // With three start areas the match goes on after the guest is beaten, so his result is
        // still open when he leaves.
        Host.Config.StartAreas = 3;
        StartMatch();
        Pass(21f);
        UnitController killer = Host.Units.Of(_guest.LocalTeam)[0];
        // Gives the guest one destroyed unit to his name. It has to come before his forces are
        // razed, since the killer is one of them.
        Host.Units.Of(Host.LocalTeam)[0].Health.Kill(killer);
        _fixture.Raze(_guest.LocalTeam);
        Pass(0.5f);
        // Being beaten does not book the match yet; leaving does, whether through the menu or by
        // closing the game.
        Assert.Equal((0, "YOUR FORCES ARE GONE"), (_guest.Progress.Stat(MetaStat.MatchesPlayed), _guest.UI.HintText));
        using ErrorCount errors = new();
        if (closesGame)
            _guest.Owner.DestroyNow();
        else
            GuestScreens.MultiplayerFlow.LeaveMatch();
        Assert.Equal((1, 0), (_guest.Progress.Stat(MetaStat.MatchesPlayed), _guest.Progress.Stat(MetaStat.MatchesWon)));
        Assert.Equal((1, 0), (_guest.Progress.Stat(MetaStat.UnitsDestroyed), errors.Value));
    }

    [Fact]
    public void A_failure_leads_back_to_the_door()
    {
        GuestScreens.OpenMultiplayer();
        // Two addresses in turn show that a failed attempt leaves nothing behind that would hinder
        // the next.
        foreach (string address in (string[])["nowhere", "elsewhere"])
        {
            GuestScreens.MultiplayerFlow.JoinMatch(address, 0);
            Assert.Same(GuestScreens.Room, GuestScreens.Shown);
            Assert.Equal("CONNECTING TO " + address, TextOf(GuestScreens.Room, "Text"));
            Pass(10f);
            Assert.Same(GuestScreens.Multiplayer, GuestScreens.Shown);
        }

        // Without GoOnline there are no lobbies to search, so the screen reports failure at once,
        // before any time has passed.
        GuestScreens.MultiplayerFlow.StartQuickMatch();
        Assert.Equal((GuestScreens.Matchmaking, MatchmakingScreen.Beat.Failed), (GuestScreens.Shown, GuestScreens.Matchmaking.Current));
        StepBack(GuestScreens);
        Assert.Same(GuestScreens.Play, GuestScreens.Shown);
    }
}

/*
 * Plays matches between a host and one or two guests, and checks who hears of the end and what
 * each profile then counts. Pass lets the time run, DropFor breaks a guest's connection, and Raze
 * ends a player's part in the match. Booked reads the three statistics that the tests compare: a
 * match must be counted once for each player, however often he drops out, leaves or returns, and a
 * very short one not at all.
 */
namespace Drovnik.Tests;

public sealed partial class NetSessionTests
{
    private static (int Played, int Won, int Killed) Booked(GameBootstrap game) =>
        (game.Progress.Stat(MetaStat.MatchesPlayed), game.Progress.Stat(MetaStat.MatchesWon), game.Progress.Stat(MetaStat.UnitsDestroyed));

    /// <summary>Anna, Boris and the host in a running match.</summary>
    private (GameBootstrap Anna, GameBootstrap Boris) StartMatchOfThree()
    {
        _fixture.Config.StartAreas = 3;
        Assert.True(Host.HostRoom());
        GameBootstrap anna = NewGuest(), boris = NewGuest();
        foreach ((GameBootstrap guest, string name) in ((GameBootstrap, string)[])[(anna, "anna"), (boris, "boris")])
        {
            Join(guest, name);
            GetReady(guest);
        }

        Assert.True(Host.StartMatch());
        Pass(0.5f);
        return (anna, boris);
    }

    private void DropFor(GameBootstrap guest, float seconds)
    {
        // The games in this process share one set of preferences, so the id there may be that of
        // whoever joined last. Setting it first lets the guest return as himself.
        Preferences.Set("Dvk.PlayerId", guest.Net.PlayerName.ToLowerInvariant());
        guest.Net.DevDropConnection();
        Pass(seconds);
    }

    [Fact]
    public void Nobody_has_to_raze_the_base_of_a_player_who_is_gone_for_good()
    {
        (GameBootstrap anna, GameBootstrap boris) = StartMatchOfThree();
        boris.Net.Leave();
        // A seat is held for 60 seconds. Boris leaves at 0 and is given up by 62, when Anna, gone
        // since 59, still has hers, so the match goes on. At 120 hers has run out too, and the
        // host has won without a kill.
        Pass(59f);
        anna.Net.Leave();
        Pass(3f);
        Assert.Equal(("BORIS DID NOT COME BACK", GameBootstrap.RoundState.Running), (_notices[^1], HostGame.Round));
        Assert.True(HostGame.StillStanding(boris.LocalTeam));
        Pass(58f);
        Assert.Equal((GameBootstrap.RoundState.Over, NetSession.Phase.InRoom, (1, 1, 0)), (HostGame.Round, Host.State, Booked(HostGame)));
    }

    /// <summary>As if he had stayed, and only once.</summary>
    [Theory]
    [InlineData(1f, false)]
    [InlineData(0f, false)]
    [InlineData(1f, true)]
    public void Who_misses_the_end_of_his_match_hears_of_it_when_he_comes_back(float secondsBefore, bool crashes)
    {
        GameBootstrap guest = StartMatch();
        Pass(25f);
        if (crashes)
            guest.Net.Enabled = false; // and the host hasn't noticed yet
        else
            DropFor(guest, 0f);
        Pass(secondsBefore);
        // Counted before the raze, since the enemy unit handed to Raze gets the credit for them:
        // the guest must later find exactly these kills in his profile.
        int kills = HostGame.Units.AliveCount(Team.Player);
        (int played, int won, int killed) = Booked(guest);
        _fixture.Raze(Team.Player, HostGame.Units.Of(Team.Enemy)[0]);
        Pass(2f);
        if (crashes)
        {
            guest = NewGuest();
            (played, won, killed) = Booked(guest); // it shares the host's profile
            Join(guest, "anna");
        }

        Pass(3f);
        Assert.Equal((NetSession.Phase.InRoom, "MATCH OVER", GameBootstrap.RoundState.Over), (guest.Net.State, guest.Net.Status, guest.Round));
        Assert.Equal((played + 1, won + 1, killed + kills), Booked(guest));
        // The length of the match, not the time until he came back, which is some seconds more.
        Assert.InRange(guest.Booking.Seconds, 25f, 27f);

        // Leaving and joining once more must not book the same end again; the status shows that he
        // isn't told of it either.
        guest.Net.Leave();
        Pass(0.5f);
        Join(guest, "anna");
        Assert.Equal((NetSession.Phase.InRoom, "IN THE ROOM", played + 1), (guest.Net.State, guest.Net.Status, Booked(guest).Played));

        GetReady(guest);
        Assert.True(Host.StartMatch());
        Pass(1f);
        DropFor(guest, 3f);
        Assert.Equal((NetSession.Phase.InMatch, played + 1), (guest.Net.State, Booked(guest).Played)); // that end wasn't this match's
    }

    [Fact]
    public void Who_is_away_when_the_host_leaves_hears_in_his_next_room_that_he_has_won()
    {
        Preferences.Set("Dvk.Army", (int)Army.StormRaiders);
        (GameBootstrap anna, GameBootstrap boris) = StartMatchOfThree();
        Pass(25f);
        DropFor(anna, 0.5f);
        Host.Leave();
        Assert.True(Host.HostRoom());
        Pass(5f);
        Assert.Equal((NetSession.Phase.InRoom, "MATCH OVER", (1, 1, 0)), (anna.Net.State, anna.Net.Status, Booked(anna)));
        Assert.Equal((2, Army.StormRaiders), (Host.PlayerCount, Host.Room.At(1).AsArmy));

        // Boris was still connected when the host left, so he has won at once and is offline. The
        // next room has nothing new for him, and his numbers stay.
        Assert.Equal((NetSession.Phase.Offline, 0, (1, 1, 0)), (boris.Net.State, boris.Net.PlayerCount, Booked(boris)));
        Join(boris, "boris");
        Assert.Equal((NetSession.Phase.InRoom, "IN THE ROOM", (1, 1, 0)), (boris.Net.State, boris.Net.Status, Booked(boris)));
    }

    [Fact]
    public void A_match_that_ended_soon_counts_for_nobody_however_late_a_guest_hears_of_it()
    {
        GameBootstrap guest = StartMatch();
        guest.Net.Enabled = false;
        // What counts is the length of the match: eight seconds are too few, though the guest
        // hears of it only after 23. Matches of 25 seconds are booked in the other tests.
        Pass(8f);
        _fixture.Raze(Team.Enemy);
        Pass(15f);
        guest.Net.Enabled = true;
        Pass(0.5f);
        Assert.Equal((NetSession.Phase.InRoom, (0, 0, 0), (0, 0, 0)), (guest.Net.State, Booked(guest), Booked(HostGame)));
    }

    /// <summary>The host takes a guest for present until he has been silent for ten seconds.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_guest_who_is_silent_when_the_host_leaves_has_won_once(bool crashed)
    {
        GameBootstrap guest = StartMatch();
        Pass(25f);
        guest.Net.Enabled = false;
        // One second of silence is well below the ten, so the host leaves believing that the guest
        // is there. The win must come through all the same, and only once.
        Pass(1f);
        Host.Leave();
        if (crashed)
            guest = NewGuest();
        else
            guest.Net.Enabled = true; // his game was only slow, and hears it now
        Pass(0.5f);
        Assert.True(Host.HostRoom());
        Join(guest, "anna");
        Assert.Equal((NetSession.Phase.InRoom, "MATCH OVER", (1, 1, 0)), (guest.Net.State, guest.Net.Status, Booked(guest)));
    }

    /// <summary>Friends who want to begin again may leave one after the other.</summary>
    [Fact]
    public void A_guest_who_leaves_a_match_before_its_host_has_not_won_it()
    {
        GameBootstrap guest = StartMatch();
        Pass(25f);
        guest.Net.Leave();
        // Fifty seconds are less than the 60 for which his seat is held. So it is his own leaving
        // that costs him the win, not a seat that ran out.
        Pass(50f);
        Host.Leave();
        Pass(50f);
        Assert.True(Host.HostRoom());
        Join(guest, "anna");
        Assert.Equal((NetSession.Phase.InRoom, (0, 0, 0)), (guest.Net.State, Booked(guest)));
    }

    [Fact]
    public void Who_leaves_a_match_and_comes_back_into_it_hears_its_end_even_if_he_was_cut_off_and_left_again()
    {
        GameBootstrap guest = StartMatch();
        Pass(25f);
        guest.Net.Leave();
        Join(guest, "anna");
        Assert.Equal(NetSession.Phase.InMatch, guest.Net.State);
        // By coming back he is in the match again, so his first leaving no longer matters. The
        // second comes after the raze, when the match is already decided.
        DropFor(guest, 0.5f);
        _fixture.Raze(Team.Player);
        Pass(0.3f);
        guest.Net.Leave();
        Join(guest, "anna");
        Assert.Equal((NetSession.Phase.InRoom, "MATCH OVER", (1, 1, 0)), (guest.Net.State, guest.Net.Status, Booked(guest)));
    }

    /// <summary>A guest hears from the host how much is left of those whom he doesn't see.</summary>
    [Fact]
    public void Who_has_nobody_left_to_beat_knows_that_he_only_has_to_wait()
    {
        (GameBootstrap anna, GameBootstrap boris) = StartMatchOfThree();
        boris.Net.Leave();
        Pass(6f);
        Assert.Equal((false, false), (Host.WinsByWaiting, anna.Net.WinsByWaiting));
        // With the host beaten, Anna has only Boris against her, and his seat runs out unless he
        // returns. Twelve seconds have passed, so it is still held. The host is beaten himself and
        // waits for nothing.
        _fixture.Raze(HostGame.LocalTeam);
        Pass(6f);
        Assert.Equal((false, true), (Host.WinsByWaiting, anna.Net.WinsByWaiting));
    }

    [Fact]
    public void A_beaten_guest_has_lost_once_however_often_he_drops_out_leaves_and_returns()
    {
        (GameBootstrap anna, GameBootstrap boris) = StartMatchOfThree();
        Pass(20f);
        _fixture.Raze(anna.LocalTeam);
        Pass(0.5f);
        DropFor(anna, 3f);
        for (int i = 0; i < 2; i++)
        {
            // In the first round the match still runs when she returns, so she is in it again and
            // still beaten. In the second Boris is razed while she is away, so she comes back to a
            // room. Her loss is booked at the first leaving and must not be added to at the
            // second.
            Assert.Equal((NetSession.Phase.InMatch, true), (anna.Net.State, anna.LocalIsBeaten));
            anna.Booking.Leave();
            anna.Net.Leave();
            Assert.Equal((1, 0, 0), Booked(anna));
            Pass(1f);
            if (i > 0)
                _fixture.Raze(boris.LocalTeam);
            Pass(1f);
            Join(anna, "anna");
        }

        Assert.Equal(("IN THE ROOM", (1, 0, 0)), (anna.Net.Status, Booked(anna)));
    }

    /// <summary>He may also be there again when they come back, and know nothing of their match any more.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void When_the_host_vanishes_only_who_was_beaten_before_has_lost(bool comesBack)
    {
        (GameBootstrap anna, GameBootstrap boris) = StartMatchOfThree();
        Pass(20f);
        _fixture.Raze(anna.LocalTeam);
        Pass(0.5f);
        _fixture.CutLine();
        if (comesBack)
            Assert.True(Host.HostRoom());
        // If the host stays away, 62 seconds outlast the 60 and the guests end up offline. If he
        // is back, eight are enough for Anna to find his new room.
        Pass(comesBack ? 8f : 62f);
        Assert.Equal((comesBack ? NetSession.Phase.InRoom : NetSession.Phase.Offline, 1, 0), (anna.Net.State, Booked(anna).Played, Booked(boris).Played));
    }

    [Fact]
    public void Guests_hear_who_of_the_others_comes_and_goes()
    {
        (GameBootstrap anna, GameBootstrap boris) = StartMatchOfThree();
        List<string> heard = [];
        boris.Net.Notice += heard.Add;
        DropFor(anna, 3f);
        anna.Net.Leave();
        Pass(61f);
        Assert.Equal(["ANNA DISCONNECTED  ·  HOLDING THE SEAT 60 S", "ANNA RECONNECTED", "ANNA DISCONNECTED  ·  HOLDING THE SEAT 60 S", "ANNA DID NOT COME BACK"], heard);
        // The host has had other notices before these, so only his last four are compared.
        Assert.Equal(heard, _notices[^4..]);
    }

    /// <summary>A new game has nothing but the host's word for what happened before.</summary>
    [Fact]
    public void Who_starts_his_game_again_during_a_match_has_played_all_of_it()
    {
        GameBootstrap guest = StartMatch();
        Pass(30f);
        guest.Net.Leave();
        guest = NewGuest();
        Join(guest, "anna");
        Pass(1f);
        // This game has itself seen little more than a second of the match, so a figure of 30 or
        // more must come from the host.
        Assert.InRange(guest.Booking.Seconds, 30f, 33f);
        Assert.Equal("", guest.UI.HintText); // he has a dozer already, and needs no advice how to get one
    }
}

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
        Preferences.Set("Dvk.PlayerId", guest.Net.PlayerName.ToLowerInvariant());
        guest.Net.DevDropConnection();
        Pass(seconds);
    }

    [Fact]
    public void Nobody_has_to_raze_the_base_of_a_player_who_is_gone_for_good()
    {
        (GameBootstrap anna, GameBootstrap boris) = StartMatchOfThree();
        boris.Net.Leave();
        Pass(59f);
        anna.Net.Leave();
        Pass(3f);
        Assert.Equal(("BORIS DID NOT COME BACK", GameBootstrap.RoundState.Running), (_notices[^1], HostGame.Round));
        Assert.True(HostGame.StillStanding(boris.LocalTeam));
        Pass(58f);
        Assert.Equal((GameBootstrap.RoundState.Over, NetSession.Phase.InRoom, (1, 1, 0)), (HostGame.Round, Host.State, Booked(HostGame)));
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
        Assert.InRange(guest.Booking.Seconds, 30f, 33f);
    }
}

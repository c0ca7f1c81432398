namespace Drovnik.Tests;

public sealed class WholeMatchTests
{
    /// <summary>From a lone Command Center to victory over a player who does nothing, by orders that a player could give.</summary>
    [Fact]
    public void A_machine_side_wins_by_itself()
    {
        Rand.Seed(1);
        using GameFixture fixture = new();
        fixture.Start(level: AIDifficulty.Hard);
        GameBootstrap game = fixture.Game;
        while (game.Round == GameBootstrap.RoundState.Running && game.SimTick < 20 * 60 * GameBootstrap.TicksPerSecond)
            fixture.Run(10f);

        Assert.Equal((GameBootstrap.RoundState.Over, Team.Enemy), (game.Round, game.LastSideStanding()));
        Assert.Equal(0, game.Director.Rejected);
    }

    /// <summary>He has done what the first hint says, and has no soldier yet when the enemy's scouts find him.</summary>
    [Fact]
    public void A_new_player_has_time_to_look_around()
    {
        Rand.Seed(1);
        using GameFixture fixture = new();
        fixture.Start();
        GameBootstrap game = fixture.Game;
        game.ReserveOf(Team.Player)!.EnsureStock(UnitKind.Constructor, 1);
        Assert.NotNull(game.DeployFromReserve(Team.Player, UnitKind.Constructor, game.HomeOf(Team.Player), 0f));
        fixture.Run(300f);
        Assert.True(game.Buildings.HasOperational(BuildingKind.CommandCenter, Team.Player));
    }
}

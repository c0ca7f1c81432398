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

    /// <summary>A dozen soldiers, who see less far than a base is wide, leave nothing of it standing.</summary>
    [Fact]
    public void The_easy_level_razes_the_base_of_a_player_who_does_nothing()
    {
        Rand.Seed(1);
        using GameFixture fixture = new();
        fixture.Start(level: AIDifficulty.Easy);
        GameBootstrap game = fixture.Game;
        foreach (Vector3 way in (Vector3[])[new(40f, 0f, 0f), new(0f, 0f, 40f), new(-40f, 0f, 0f), new(0f, 0f, -40f)])
            game.Buildings.Place(BuildingKind.PowerPlant, Team.Player, game.Map.Height.OnGround(game.HomeOf(Team.Player) + way), 0f, true);
        while (game.Round == GameBootstrap.RoundState.Running && game.SimTick < 15 * 60 * GameBootstrap.TicksPerSecond)
            fixture.Run(10f);

        Assert.Equal((GameBootstrap.RoundState.Over, Team.Enemy), (game.Round, game.LastSideStanding()));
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

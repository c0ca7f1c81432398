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
}

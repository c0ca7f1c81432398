/*
 * Plays a capture and its loss in a real game with a single zone, and reads the hint the player is
 * shown each time.
 */
namespace Drovnik.Tests;

public sealed class BattleNewsTests
{
    [Fact]
    public void The_player_hears_who_took_his_zone()
    {
        using GameFixture fixture = new(config => (config.CapturePoints, config.CaptureSeconds, config.EnemyAI) = (1, 1f, false));
        fixture.Start();
        GameBootstrap game = fixture.Game;
        CapturePoint zone = game.Captures.At(0)!;

        UnitController tank = game.DeployFromReserve(Team.Player, UnitKind.Vanguard, zone.Center, 0f)!;
        // Longer than the one second a capture takes in this configuration.
        fixture.Run(1.5f);
        Assert.StartsWith("POINT A TAKEN", game.UI.HintText);

        // The player's tank leaves first, so that the enemy stands in the zone alone.
        tank.Position = game.HomeOf(Team.Player);
        game.DeployFromReserve(Team.Enemy, UnitKind.Vanguard, zone.Center, 0f);
        fixture.Run(3f);
        Assert.True(zone.IsOwnedBy(Team.Enemy));
        Assert.Equal("POINT A LOST TO CRIMSON", game.UI.HintText);
    }
}

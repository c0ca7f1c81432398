/*
 * Plays a match in which the computer's commander sends a detachment to a capture point, takes
 * away the detachment's orders as a fight would, and checks that the zone still falls to it.
 */
namespace Drovnik.Tests;

public sealed class AICommanderTests
{
    [Fact]
    public void A_detachment_that_a_fight_has_stopped_still_takes_its_zone()
    {
        using GameFixture fixture = new();
        GameBootstrap game = fixture.Game;
        fixture.Start(level: AIDifficulty.Hard);
        for (int i = 0; i < 8; i++)
            game.DeployFromReserve(Team.Enemy, UnitKind.Vanguard, game.HomeOf(Team.Enemy), 0f);
        AICommander commander = game.CommanderOf(Team.Enemy)!;
        // The loop ends as soon as a detachment leaves, so Target is its zone.
        for (int i = 0; i < 60 && commander.DetachmentsSent == 0; i++)
            fixture.Run(1f);
        CapturePoint zone = commander.Target!;

        fixture.Run(5f);
        UnitController[] detachment = [.. game.Units.Of(Team.Enemy).Where(unit => unit.Orders is { Kind: StandingOrder.AttackMove })];
        Assert.Equal(commander.DetachmentSize, detachment.Length);
        foreach (UnitController unit in detachment)
        {
            unit.Orders!.Clear();
            unit.Movement.Stop();
        }

        for (int i = 0; i < 100 && !zone.IsOwnedBy(Team.Enemy); i++)
            fixture.Run(1f);
        Assert.True(zone.IsOwnedBy(Team.Enemy));
        // Still one, so the stopped units were sent on and no second detachment did the work.
        Assert.Equal(1, commander.DetachmentsSent);
    }
}

namespace Drovnik.Tests;

public class GameBootstrapTests
{
    [Fact]
    public void The_game_starts_without_a_window()
    {
        using var fixture = new GameFixture();

        Assert.Equal("done", BootDiagnostics.CurrentPhase);
        Assert.Equal(GameBootstrap.RoundState.Ready, fixture.Game.Round);
    }
}

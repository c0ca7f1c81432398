namespace Drovnik.Tests;

public sealed class ScreenFlowTests
{
    private sealed class Screen : ModalScreen
    {
        protected override void Created() => BuildShell("Test", 200, 0f);
    }

    [Fact]
    public void One_screen_is_open_at_a_time_and_orders_wait_for_the_battle()
    {
        using GameFixture fixture = new(config => config.ShowLobby = true);
        GameBootstrap game = fixture.Game;
        game.Deploy();
        ScreenFlow screens = game.Screens!;
        Screen first = new SceneObject("First").Add<Screen>(), second = new SceneObject("Second").Add<Screen>();

        first.Open();
        screens.ShowScreen(first);
        Assert.False(game.Input.OrdersEnabled);
        second.Open();
        screens.ShowScreen(second);
        Assert.Equal((false, true), (first.IsOpen, second.IsOpen));
        Assert.Same(second, game.UI.Modal);

        screens.ShowScreen(null);
        Assert.Equal((false, true), (second.IsOpen, game.Input.OrdersEnabled));

        game.EndRound("the test ends it", quiet: true);
        screens.ShowScreen(null);
        Assert.False(game.Input.OrdersEnabled);
    }
}

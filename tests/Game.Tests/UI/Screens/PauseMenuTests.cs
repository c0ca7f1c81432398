/*
 * Checks what the pause menu's buttons say and where they stand, online and offline.
 */
namespace Drovnik.Tests;

public sealed class PauseMenuTests
{
    [Fact]
    public void A_battle_with_others_is_left_and_never_restarted()
    {
        using ScreenStage<PauseMenu> stage = new();
        float Y(string button) => stage.Find<UiRect>(button).Position.Y;
        stage.Screen.Build();
        stage.Screen.Open();
        stage.Screen.SetOnline(true);
        // A repeated call must leave the rows where the first one put them: Settings at -208 and
        // MainMenu at -288, one row of 80 higher than offline, where Restart takes the place at
        // -208.
        stage.Screen.SetOnline(true);
        Assert.Equal((-208f, -288f, "LEAVE MATCH"), (Y("Settings"), Y("MainMenu"), stage.Text("MainMenu")));
        Assert.False(stage.Find<UiRect>("Restart").Owner.ActiveInHierarchy);
        stage.Screen.SetOnline(true, hosted: true);
        Assert.Equal("END MATCH FOR ALL", stage.Text("MainMenu"));

        stage.Screen.SetOnline(false);
        Assert.Equal((-208f, -288f, -368f, "MAIN MENU"), (Y("Restart"), Y("Settings"), Y("MainMenu"), stage.Text("MainMenu")));
        Assert.True(stage.Find<UiRect>("Restart").Owner.ActiveInHierarchy);
    }
}

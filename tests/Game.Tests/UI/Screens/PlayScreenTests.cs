/*
 * Checks which modes the play screen lets through, by tapping the button of each mode whether it
 * can be played or not.
 */
namespace Drovnik.Tests;

public sealed class PlayScreenTests
{
    [Theory]
    [InlineData(false, new[] { PlayScreen.Mode.VsAi, PlayScreen.Mode.Lan })]
    [InlineData(true, new[] { PlayScreen.Mode.VsAi, PlayScreen.Mode.Quick, PlayScreen.Mode.Create, PlayScreen.Mode.Join, PlayScreen.Mode.Lan })]
    public void Only_what_can_be_played_is_chosen(bool online, PlayScreen.Mode[] playable)
    {
        using ScreenStage<PlayScreen> stage = new();
        List<PlayScreen.Mode> chosen = [];
        stage.Screen.ModeChosen += chosen.Add;
        stage.Screen.Build(online);
        stage.Screen.Open();
        // Buttons bear the names of the enum's values, so a new mode is tapped here too.
        foreach (PlayScreen.Mode mode in Enum.GetValues<PlayScreen.Mode>())
            stage.Tap(mode.ToString());
        Assert.Equal(playable, chosen);
    }
}

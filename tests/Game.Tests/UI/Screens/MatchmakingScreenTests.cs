/*
 * Follows MatchmakingScreen from the search through the countdown to its end, with time moved on
 * by stage.Step. CountdownFinished may be raised once, after the last word has been shown.
 */
namespace Drovnik.Tests;

public sealed class MatchmakingScreenTests
{
    [Fact]
    public void A_found_opponent_is_counted_down_to_the_battle()
    {
        using ScreenStage<MatchmakingScreen> stage = new();
        MatchmakingScreen screen = stage.Screen;
        int finished = 0;
        screen.CountdownFinished += () => finished++;
        screen.Build();
        screen.Open();
        // A search that began 75 seconds ago reads 1:15.
        screen.ShowSearching((float)Time.UnscaledNow - 75f);
        stage.Step();
        Assert.Equal("1:15", stage.Text("Elapsed"));

        // The second slot has no name, so a general title stands in for it.
        screen.ShowFound(new MatchSlot { Name = "VORAN" }, new MatchSlot { Team = 1 });
        Assert.Equal("COMMANDER", stage.Text("Them/Name"));
        List<string> counted = [];
        int frames = 0;
        for (; finished == 0 && frames < 100; frames++)
        {
            stage.Step(0.1f);
            if (stage.Text("Count") is { Length: > 0 } count && !counted.Contains(count))
                counted.Add(count);
        }
        Assert.Equal(["3", "2", "1", "FIGHT"], counted);
        // At 0.1 s a frame the countdown takes about 6.7 s; one frame either way is allowed for
        // rounding.
        Assert.InRange(frames, 66, 68);
        stage.Step(1f);
        Assert.Equal((1, MatchmakingScreen.Beat.Done), (finished, screen.Current));
    }
}

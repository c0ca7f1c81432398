/*
 * Exercises MatchLobby alone on a ScreenStage: what it announces, what it remembers in Preferences
 * and what it shows. Build must come before Open and reads the config and the stored choices; taps
 * go to buttons by name, with the index of the choice at the end. The stage is made anew for each
 * test and disposed after it.
 */
namespace Drovnik.Tests;

public sealed class MatchLobbyTests : IDisposable
{
    private readonly ScreenStage<MatchLobby> _stage = new();
    private readonly GameConfig _config = new();

    private MatchLobby Lobby => _stage.Screen;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Announces_what_the_player_chooses_and_not_what_is_set()
    {
        List<string> heard = [];
        Lobby.MapChosen += map => heard.Add($"map {map}");
        Lobby.MapSizeChosen += size => heard.Add($"size {size}");
        Lobby.DifficultyChosen += level => heard.Add($"{level}");
        Lobby.DeployRequested += () => heard.Add("deploy");
        Lobby.BackRequested += () => heard.Add("back");
        Lobby.Build(_config);
        // Setting from code is silent and keeps within range: map 7 becomes 2, the last, and size
        // -1 becomes 0.
        Lobby.SetMap(7);
        Lobby.SetMapSize(-1);
        Lobby.SetDifficulty(AIDifficulty.Hard);
        Assert.Equal((2, 0, AIDifficulty.Hard), (Lobby.MapIndex, Lobby.MapSizeIndex, Lobby.Difficulty));

        Lobby.Open();
        foreach (string button in (string[])["Map1", "Size2", "Level3", "Opponents4", "Deploy", "Back"])
            _stage.Tap(button);
        Lobby.Confirm();
        Lobby.StepBack();
        _stage.Step();
        // Confirm and StepBack, the ways of the keyboard, raise the same events as the two
        // buttons, hence the second pair. Opponents4 is not among the events listened to; it shows
        // in Opponents, where index 4 means five.
        Assert.Equal(["map 1", "size 2", "Professional", "deploy", "back", "deploy", "back"], heard);
        Assert.Equal(5, Lobby.Opponents);
        Assert.StartsWith("SPOTS YOU AT 40m\nREACTS IN 0.4s\n", _stage.Text("Body"));
    }

    [Theory]
    [InlineData(5000, 4000)]
    [InlineData(6000, 4000)]
    [InlineData(1_000_000, 100_000)]
    public void Army_and_credits_come_back(int stored, int credits)
    {
        // Stored before Build, which takes the choices over. Army 7 does not exist and comes back
        // as SiegeCorps, and a sum that is not offered becomes one that is: 5000 and 6000 give
        // 4000, a million gives 100,000.
        Preferences.Set("Dvk.Army", 7);
        Preferences.Set("Dvk.Cash", stored);
        Lobby.Build(_config);
        Assert.Equal((Army.SiegeCorps, credits), (Lobby.PlayerArmy, Lobby.StartingCredits));

        Lobby.Open();
        _stage.Tap("Army1");
        _stage.Tap("Credits3");
        // A tap is stored at once, the army as its index but the credits as the sum itself.
        Assert.Equal((1, 15000), (Preferences.GetInt("Dvk.Army"), Preferences.GetInt("Dvk.Cash")));
    }

    [Fact]
    public void Tells_how_the_last_battle_went_until_opened_anew()
    {
        Lobby.Build(_config);
        Lobby.Open("VICTORY", won: true);
        Assert.Equal(("VICTORY", "FIGHT AGAIN", true), (_stage.Text("Result"), _stage.Text("Deploy"), _stage.Find<UiImage>("ResultStripe").IsRunning));
        Lobby.Open();
        Assert.Equal(("", "DEPLOY", false), (_stage.Text("Result"), _stage.Text("Deploy"), _stage.Find<UiImage>("ResultStripe").IsRunning));
    }

    [Fact]
    public void Names_follow_the_language_and_the_map_stays_as_it_lies()
    {
        Lobby.Build(_config);
        Lobby.Open();
        float player = _stage.Find<UiRect>("Player").AnchorMin.X;
        // The language changes while the lobby is open, so the texts must be renewed in place.
        // Numbers keep their digits, and the start point on the map is not mirrored as a
        // right-to-left layout might be.
        Loc.ForceForTests(Lang.Arabic);
        foreach (string name in (string[])["Map0", "Size0", "Army0", "Level0", "MapName", "ArmyLine", "ForceSummary", "Body"])
            Assert.True(ArabicText.HasArabic(_stage.Text(name)), name);
        Assert.Equal("4,000", _stage.Text("Credits1"));
        Assert.Equal(player, _stage.Find<UiRect>("Player").AnchorMin.X);
    }
}

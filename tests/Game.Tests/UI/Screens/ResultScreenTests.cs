/*
 * Checks the result screen from the first frame of its count-up to the press that leaves it. The
 * constructor builds and opens the screen, and each test then hands it a match through Show. Time
 * moves by Step alone, so a test decides whether the figures run up by themselves or a press
 * brings them to their end. The profile records the match before Show, because the screen displays
 * what that match has changed.
 */
namespace Drovnik.Tests;

public sealed class ResultScreenTests : IDisposable
{
    private readonly ScreenStage<ResultScreen> _stage = new();
    private readonly Progression _progress = new(new MemoryProgressStore());
    private int _continued;

    public ResultScreenTests()
    {
        _stage.Screen.Build();
        _stage.Screen.ContinueRequested += () => _continued++;
        _stage.Screen.Open();
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_press_shows_the_end_and_the_next_one_goes_on()
    {
        // The half second of 60.5 is dropped in the subtitle, which reads 1:00.
        MatchReport mine = new() { Won = true, Counted = true, Seconds = 60.5f, OreCollected = 500, UnitsDestroyed = 40 };
        _progress.RecordMatch(mine); // 365 experience: 65 into the second level
        _stage.Screen.Show(true, mine, new MatchReport { OreCollected = 1000 }, _progress, "DELTA");
        // No frame has run yet, so bars and rewards are still at nothing and the level is the one
        // before the match.
        Assert.Equal((0f, 0f), (Width("MineBar", 0), _stage.Find<UiRect>("Reward0").Scale.X));
        Assert.Equal(("1", false, false), (_stage.Text("LevelFrom"), Shows("LevelUp"), Shows("XpText")));

        _stage.Tap("Continue");
        // The first press is used up by the reveal and must not reach ContinueRequested.
        Assert.Equal(0, _continued);
        Assert.Equal(("VICTORY", "DELTA  ·  1:00", ""), (_stage.Text("Banner"), _stage.Text("Sub"), _stage.Text("Streak")));
        // The larger side of a row fills 230 and the other its share. Row 3 is ore: 500 against
        // 1000 gives 115 and 230.
        Assert.Equal((230f, 0f, 115f, 230f), (Width("MineBar", 0), Width("TheirsBar", 0), Width("MineBar", 3), Width("TheirsBar", 3)));
        Assert.Equal(("2", "3", true, true), (_stage.Text("LevelFrom"), _stage.Text("LevelTo"), Shows("LevelUp"), Shows("XpText")));
        Assert.Equal($"{_progress.State.Xp} / 360 XP", _stage.Text("XpText"));
        // State.Xp counts within the level, so the bar stands at 65 / 360, about 0.18.
        Assert.Equal(_progress.State.Xp / 360f, _stage.Find<UiRect>("Fill").AnchorMax.X, 4);

        _stage.Tap("Continue");
        Assert.Equal(1, _continued);
    }

    [Fact]
    public void Everything_is_turned_up_in_time_without_a_press()
    {
        _progress.RecordMatch(new MatchReport { Counted = true });
        _stage.Screen.Show(false, default, default, _progress, "");
        // Three cards 120 apart, centred on 0.
        float[] places = [.. Enumerable.Range(0, 3).Select(card => _stage.Find<UiRect>("Reward" + card).Position.X)];
        Assert.Equal([-120f, 0f, 120f], places);

        for (int i = 0; i < 90; i++) // 4.5 seconds; the last experience comes at 4.45
            _stage.Step();
        Assert.Equal((Vector2.One, Vector2.One), (_stage.Find<UiRect>("Plate").Scale, _stage.Find<UiRect>("Reward2").Scale));
        // With nothing left to reveal, a single press goes on.
        _stage.Tap("Continue");
        Assert.Equal(1, _continued);
    }

    [Fact]
    public void The_highest_level_names_no_next_one()
    {
        // Enough for level 50, the last. A further match can't raise it, so the bar is full and no
        // level-up shows.
        _progress.AddXp(85_260);
        _progress.RecordMatch(new MatchReport { Counted = true });
        _stage.Screen.Show(false, default, default, _progress, "");
        _stage.Tap("Continue");
        Assert.Equal(("50", "", "TOP LEVEL", false), (_stage.Text("LevelFrom"), _stage.Text("LevelTo"), _stage.Text("XpText"), Shows("LevelUp")));
        Assert.Equal(1f, _stage.Find<UiRect>("Fill").AnchorMax.X);
    }

    [Fact]
    public void Without_a_profile_only_the_match_is_shown()
    {
        // A null profile still leaves the level captions at 1 and 2, but no streak, experience or
        // rewards.
        _stage.Screen.Show(false, default, default, null, "");
        _stage.Tap("Continue");
        Assert.Equal(("", "", "1", "2"), (_stage.Text("Streak"), _stage.Text("XpText"), _stage.Text("LevelFrom"), _stage.Text("LevelTo")));
        Assert.Equal((true, false), (Shows("NoRewards"), Shows("Reward0")));
    }

    [Fact]
    public void What_can_be_counted_together_is_one_reward()
    {
        Reward chest = new(RewardKind.Chest, 1, "rare"), other = new(RewardKind.Chest, 1, "epic");
        Reward[] paid = [new(RewardKind.Medals, 65), chest, new(RewardKind.Xp, 5), new(RewardKind.Medals, 40), chest, other];
        // Rewards are joined when both kind and name match, at the place of the first: medals 65 +
        // 40 = 105, two rare chests become one entry of 2, and the epic chest stays apart.
        Assert.Equal([new(RewardKind.Medals, 105), chest with { Amount = 2 }, new(RewardKind.Xp, 5), other], ResultScreen.Merge(paid));
        Assert.Empty(ResultScreen.Merge(null));
    }

    private bool Shows(string name) => _stage.Find<UiRect>(name).Owner.ActiveInHierarchy;

    /// <summary>Of a statistic's bar, from the top.</summary>
    private float Width(string bar, int row)
    {
        // Several rows have a bar of the same name, which Find would refuse, so the row is picked
        // by its order in the hierarchy.
        List<UiImage> all = [];
        _stage.Screen.Root.Owner.GetAllInChildren(all);
        return all.Where(image => image.Owner.Name == bar).ElementAt(row).Rect.SizeDelta.X;
    }
}

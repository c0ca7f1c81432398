/*
 * Checks the progress screen by the texts it shows and the state it changes, over an in-memory
 * store. The progression reads its time from a field of the test, so a test moves the clock by
 * changing that field and then steps the stage to let the screen notice. Most tests prepare the
 * state, open a tab, tap controls by name and read the labels again.
 */
using Tab = Drovnik.ProgressScreen.Tab;

namespace Drovnik.Tests;

public sealed class ProgressScreenTests : IDisposable
{
    private readonly ScreenStage<ProgressScreen> _stage = new();
    private readonly Progression _progress;
    private DateTime _now = new(2026, 3, 1, 12, 0, 0);

    public ProgressScreenTests()
    {
        _progress = new(new MemoryProgressStore(), () => _now);
        _stage.Screen.Build(_progress);
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// A control also counts as hidden when a parent of it is switched off, but it must exist under
    /// that name.
    /// </summary>
    private bool Shows(string name) => _stage.Find<UiRect>(name).Owner.ActiveInHierarchy;

    [Fact]
    public void The_daily_report_is_claimed_once_in_its_week()
    {
        (_progress.State.StreakCount, _progress.State.StreakDay) = (7, _progress.Today - 1);
        _stage.Screen.Open();
        // Seven days are done and the last was yesterday, so today is day 8, the first of the
        // second week: the row runs from 8 to 14.
        Assert.Equal(("DAY 8", "DAY 14", "1"), (_stage.Text("Day0"), _stage.Text("Day6"), _stage.Text("Badge0")));

        _stage.Tap("StreakClaim");
        int medals = _progress.State.Medals;
        Assert.True(medals > 0);
        Assert.Equal(medals.ToString("N0"), _stage.Text("Medals"));
        // The row stays on the week of the claimed day. The clock stands at noon, hence 12 hours
        // to the next.
        Assert.Equal(("DAY 8", "NEXT IN 12h 0m"), (_stage.Text("Day0"), _stage.Text("StreakClaim")));
        Assert.False(Shows("Badge0"));

        _stage.Tap("StreakClaim");
        Assert.Equal(medals, _progress.State.Medals);
    }

    [Fact]
    public void An_open_page_follows_the_clock_into_the_next_day()
    {
        _stage.Screen.Open();
        _stage.Tap("StreakClaim");
        // From noon this leads to 23:48:30. The 11 minutes and 30 seconds left are shown as 11,
        // rounded down; 12 minutes more pass midnight.
        Wait(new TimeSpan(11, 48, 30));
        Assert.Equal("NEXT IN 0h 11m", _stage.Text("StreakClaim"));
        Wait(TimeSpan.FromMinutes(12));
        Assert.Equal(("CLAIM", "REPORT IN  ·  DAY 2"), (_stage.Text("StreakClaim"), _stage.Text("StreakTitle")));

        _stage.Screen.Show(Tab.Orders);
        string[] before = Orders();
        Wait(TimeSpan.FromDays(1));
        Assert.NotEqual(before, Orders());
        // Titles may be broken over two lines on the page, so Orders puts spaces in place of the
        // breaks before comparing with the names.
        Assert.Equal([.. _progress.State.DailyMissions.Select(mission => Names.Mission(MetaCatalog.Mission(mission.Id)!))], Orders());

        string[] Orders() => [.. Enumerable.Range(0, 3).Select(i => _stage.Text($"Order{i}/Title").Replace('\n', ' '))];
        void Wait(TimeSpan time)
        {
            _now += time;
            _stage.Step();
        }
    }

    [Fact]
    public void Several_orders_are_claimed_together()
    {
        _stage.Screen.Open(Tab.Orders);
        _progress.Record(MetaStat.BuildingsBuilt, 6);
        _progress.Commit();
        // A single finished order raises the badge but brings no common button; that takes two.
        Assert.Equal(("1", false), (_stage.Text("Badge1"), Shows("ClaimAll")));

        _progress.Record(MetaStat.OreCollected, 3000);
        _progress.Commit();
        Assert.Equal(("2", "CLAIM ALL 2"), (_stage.Text("Badge1"), _stage.Text("ClaimAll")));

        _stage.Tap("ClaimAll");
        Assert.Equal((0, false, false), (_progress.MissionsClaimable, Shows("Badge1"), Shows("ClaimAll")));
        Assert.True(_progress.State.Medals > 0);
    }

    [Theory]
    [InlineData(0, new int[0], "1 / 5")]
    [InlineData(14, new int[0], "3 / 5")]
    [InlineData(20, new[] { 8, 20 }, "2 / 5")]
    [InlineData(30, new[] { 30 }, "5 / 5")]
    public void The_season_opens_where_something_can_be_claimed(int reached, int[] unclaimed, string page)
    {
        _progress.State.PassXp = reached * MetaCatalog.PassXpPerTier;
        _progress.State.PassClaimedFree.AddRange(Enumerable.Range(1, reached).Except(unclaimed));
        _stage.Screen.Open(Tab.Pass);
        Assert.Equal(page, _stage.Text("PageText"));

        // The last page has no next one, so that case turns back. Opening the tab again must
        // forget the turned page.
        _stage.Tap(reached == 30 ? "Prev" : "Next");
        Assert.NotEqual(page, _stage.Text("PageText"));
        _stage.Screen.Close();
        _stage.Screen.Open(Tab.Pass);
        Assert.Equal(page, _stage.Text("PageText"));
    }

    [Fact]
    public void A_call_sign_is_kept_only_when_it_is_saved()
    {
        _stage.Screen.Open();
        _stage.Screen.TypeCallsignForTest("wolf 7");
        Assert.Equal(("WOLF 7", "WOLF 7"), (_progress.State.Callsign, _stage.Text("Callsign")));

        _stage.Tap("Edit");
        CallsignField field = _stage.Find<CallsignField>("Callsign");
        // A commit refreshes the screen. That must not end the typing or turn the button back to
        // EDIT.
        _progress.Commit();
        Assert.Equal((true, "SAVE"), (field.Editing, _stage.Text("Edit")));

        _stage.Screen.Close();
        _stage.Screen.Open();
        Assert.Equal((false, "WOLF 7", "EDIT"), (field.Editing, _stage.Text("Callsign"), _stage.Text("Edit")));
    }

    [Fact]
    public void The_highest_level_has_no_next_one()
    {
        // Enough to reach level 50, the highest. It adds nothing to the season, hence tier 0 in
        // the summary.
        _progress.AddXp(85260);
        _stage.Screen.Open();
        Assert.Equal("TOP LEVEL", _stage.Text("XpLine"));
        _stage.Screen.OpenSummary(won: true);
        Assert.Equal("LEVEL UP  ·  LEVEL 50  ·  TOP LEVEL  ·  TIER 0", _stage.Text("SumLine"));
    }

    [Theory]
    [InlineData(29_400, "TIER 29/30  ·  NEXT 40%")]
    [InlineData(31_000, "ALL TIERS REACHED")]
    public void The_last_tier_has_no_next_one(int xp, string footer)
    {
        _progress.State.PassXp = xp;
        _stage.Screen.Open(Tab.Pass);
        Assert.Equal(footer, _stage.Text("Footer"));
    }

    [Fact]
    public void A_chest_is_opened_while_one_is_held()
    {
        _progress.State.LootSeed = 1; // other chests can hold chests
        _progress.AddItem("chest.rare", 1);
        _stage.Screen.Open(Tab.Chests);
        Assert.Equal("1", _stage.Text("Badge3"));
        // The main action of this tab opens the held chest, and the badge goes with the last one.
        _stage.Screen.Confirm();
        _stage.Step();
        Assert.Equal((0, false), (_progress.ChestCount("rare"), Shows("Badge3")));
        Assert.True(_progress.State.Medals >= 100);
    }
}

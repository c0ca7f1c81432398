/*
 * Checks the rules by which Progression turns play into experience, missions, rewards, chests and
 * names. Most tests take a fresh Progression from New, set parts of its State directly, call it as
 * the game would and compare the state and the lists of rewards it gives out. Time comes from the
 * field _now, which the tests move forward by whole days. Missions and days in a row depend on it.
 */
namespace Drovnik.Tests;

public sealed class ProgressionTests
{
    /// <summary>
    /// The progressions read this field through a lambda at each call, so changing it moves their
    /// clock at once. It starts on a Sunday at noon, so the next day also begins a new week.
    /// </summary>
    private DateTime _now = new(2026, 3, 1, 12, 0, 0);

    [Fact]
    public void Every_player_gets_the_same_missions_on_a_day_and_in_a_week()
    {
        Progression progress = New();
        Assert.Equal("d.play3 d.build6 d.ore3k / w.kill150 w.hard2 w.build30", Dealt());

        progress.State.Level = 3;
        progress.ApplyLevelUnlocks();
        progress.Record(MetaStat.BuildingsBuilt, 7);
        // Seven buildings fill the daily mission only up to its goal of 6, while the weekly one,
        // with a goal of 30, counts all 7.
        Assert.Equal((6, 7), (progress.FindMission("d.build6")!.Progress, progress.FindMission("w.build30")!.Progress));

        _now = _now.AddDays(1);
        // The first Record after midnight deals the new missions before it counts, so the 25
        // already go to them: 20 at most for the daily one, all 25 for the weekly one.
        progress.Record(MetaStat.UnitsDestroyed, 25);
        Assert.Equal("d.play3 d.kill20 d.cap2 / w.cap10 w.hard2 w.kill150", Dealt());
        Assert.Equal((20, 25), (progress.FindMission("d.kill20")!.Progress, progress.FindMission("w.kill150")!.Progress));
        Assert.Equal(TimeSpan.FromHours(12), progress.UntilDailyReset);

        string Dealt() => string.Join(' ', progress.State.DailyMissions.Select(m => m.Id)) + " / " + string.Join(' ', progress.State.WeeklyMissions.Select(m => m.Id));
    }

    [Fact]
    public void Experience_climbs_to_the_highest_level_and_each_level_pays()
    {
        Progression progress = New();
        List<string> news = [];
        progress.Notice += news.Add;
        List<Reward> log = [];

        progress.AddXp(1000, log);
        // 300 and 360 are paid for two levels, which leaves 340 of the 1000.
        Assert.Equal((3, 340), (progress.State.Level, progress.State.Xp));
        Assert.Equal("RARE CHEST, 60 MEDALS, COMMON CHEST, 40 MEDALS", string.Join(", ", log));
        Assert.Equal(2, news.Count);

        progress = New();
        // Exactly the 49 steps from 300 to 3180: 49 * 1740 = 85260. The medals are 20 * 60 + 19 *
        // 40 = 1960, the stars 5 * 5 + 5 * 2 = 35.
        progress.AddXp(85260);
        Assert.Equal((50, 0, 1960, 35), (progress.State.Level, progress.State.Xp, progress.State.Medals, progress.State.Stars));
        Assert.Equal([19, 20, 5, 5], MetaCatalog.Chests.Select(chest => progress.ChestCount(chest.Id)));
        Assert.Equal("GENERAL", progress.Title);
        // At the highest level Xp stays at 0, and only TotalXp goes on counting.
        progress.AddXp(100);
        Assert.Equal((0, 85360), (progress.State.Xp, progress.State.TotalXp));
        Assert.Equal(["RECRUIT", "SERGEANT", "CAPTAIN", "COLONEL", "GENERAL"], new[] { 4, 5, 19, 34, 35 }.Select(Progression.TitleAt));
    }

    [Fact]
    public void What_is_ready_is_claimed_once()
    {
        Progression progress = New();
        // Enough for all 30 tiers. One is claimed singly, so ClaimAllPass finds 29 and then none.
        progress.State.PassXp = 30_000;
        Assert.Equal(31, progress.Claimable); // and the day's report
        Assert.True(progress.ClaimPassTier(2));
        Assert.Equal((29, 0), (progress.ClaimAllPass(), progress.ClaimAllPass()));
        Assert.Equal((2000, 4), (progress.State.Medals, progress.State.Stars));
        Assert.Equal([0, 8, 3, 3], MetaCatalog.Chests.Select(chest => progress.ChestCount(chest.Id)));

        Assert.False(progress.ClaimMission("d.build6"));
        // 100 buildings complete the daily mission and also the achievement; neither can be
        // claimed twice.
        progress.Record(MetaStat.BuildingsBuilt, 100);
        Assert.Equal((1, 1), (progress.ClaimAllMissions(), progress.ClaimAllAchievements()));
        Assert.Equal("3 STARS, EPIC CHEST", string.Join(", ", progress.LastClaim));
        Assert.False(progress.ClaimMission("d.build6"));
        Assert.False(progress.ClaimAchievement("a.build100"));
    }

    [Fact]
    public void Days_in_a_row_pay_more_until_one_is_missed()
    {
        Progression progress = New();
        for (int day = 1; day <= 7; day++)
        {
            // StreakNext is the day that the next claim would pay for. A second claim on the same
            // day is refused and must not move it.
            Assert.Equal(day, progress.StreakNext);
            Assert.True(progress.ClaimStreak());
            Assert.False(progress.ClaimStreak());
            _now = _now.AddDays(1);
        }

        Assert.Equal(8, progress.StreakNext);
        // Day 8 passes without a claim, so the count starts again at 1.
        _now = _now.AddDays(1);
        Assert.Equal(1, progress.StreakNext);
    }

    [Theory]
    [InlineData("common", "40 MEDALS, 30 MEDALS, 80 XP")]
    [InlineData("legendary", "5 STARS, 500 MEDALS, GOLD BANNER, 4 STARS, GOLD BANNER, GOLD BANNER")]
    public void A_chest_holds_what_the_profile_s_seed_decides(string chest, string content)
    {
        Progression progress = New();
        progress.State.LootSeed = 12345;
        // Refused without a chest, and the seed must stay untouched, or the content below would
        // differ.
        Assert.False(progress.OpenChest(chest));
        progress.Grant(new Reward(RewardKind.Chest, 1, chest));

        Assert.True(progress.OpenChest(chest));
        Assert.Equal(content, string.Join(", ", progress.LastOpened));
        Assert.False(progress.OpenChest(chest));
        // The next seed is the first number drawn from the old one, so the following chest is
        // settled as well.
        Assert.Equal(new Random(12345).Next(1, int.MaxValue), progress.State.LootSeed);
    }

    /// <summary>
    /// The pass gets four fifths of the experience: 345 gives 276, 690 gives 552. 345 also passes
    /// the 300 for level 2, and 690 the 660 for level 3, so the rewards of those levels stand in
    /// between. Boosters double experience and medals.
    /// </summary>
    [Theory]
    [InlineData(true, false, "345 XP, RARE CHEST, 60 MEDALS, 65 MEDALS, 276 PASS XP")]
    [InlineData(true, true, "690 XP, RARE CHEST, 60 MEDALS, COMMON CHEST, 40 MEDALS, 130 MEDALS, 552 PASS XP")]
    [InlineData(false, false, "205 XP, 20 MEDALS, 164 PASS XP")]
    public void A_match_pays_for_what_was_done_in_it(bool won, bool boosted, string pay)
    {
        Progression progress = New();
        progress.State.WinStreak = progress.State.BestWinStreak = 4;
        if (boosted)
        {
            progress.AddBooster("booster.xp", 1);
            progress.AddBooster("booster.medals", 3);
        }

        MatchReport report = new() { Won = won, HardOpponent = true, UnitsDestroyed = 10, BuildingsBuilt = 5, OreCollected = 2550, PointsCaptured = 2 };
        // Counted isn't set yet, so this report pays nothing, adds no statistics and uses up no
        // booster.
        progress.RecordMatch(report);
        Assert.Equal((0, 0), (progress.LastMatchRewards.Count, progress.Stat(MetaStat.MatchesPlayed)));

        report.Counted = true;
        progress.RecordMatch(report);
        Assert.Equal(pay, string.Join(", ", progress.LastMatchRewards));
        // Each counted match uses one of each booster. The single one for experience is gone from
        // the list, and 2 of 3 remain for medals.
        Assert.Equal(boosted ? ["booster.medals 2"] : [], progress.State.Boosters.Select(booster => $"{booster.Id} {booster.Count}"));
        // A defeat ends the streak of 4 but leaves the best one alone.
        Assert.Equal(won ? (5, 5) : (0, 4), (progress.State.WinStreak, progress.State.BestWinStreak));
        int wins = won ? 1 : 0;
        Assert.Equal([1, wins, wins, wins, 10], new[] { MetaStat.MatchesPlayed, MetaStat.MatchesWon, MetaStat.FlawlessWins, MetaStat.HardWins, MetaStat.UnitsDestroyed }
            .Select(progress.Stat));
    }

    /// <summary>
    /// Signs are dropped before spaces are merged, so "a # b" keeps one space. At most 14
    /// characters stay, and a space that would be the last of them gives way to the next letter: 13
    /// letters, a space and "no" end in N.
    /// </summary>
    [Theory]
    [InlineData("  wolf   pack ", "WOLF PACK")]
    [InlineData("jörg 7", "JRG 7")]
    [InlineData("<b>kx</b>", "BKXB")]
    [InlineData("a # b", "A B")]
    [InlineData("abcdefghijkl mno", "ABCDEFGHIJKL M")]
    [InlineData("abcdefghijklm no", "ABCDEFGHIJKLMN")]
    [InlineData("ذئب ٧", "ذئب ٧")]
    [InlineData(null, "")]
    public void A_call_sign_is_short_and_plain(string? typed, string kept) => Assert.Equal(kept, Progression.CleanCallsign(typed));

    [Fact]
    public void A_name_and_an_emblem_are_kept_when_the_player_may_have_them()
    {
        MemoryProgressStore store = new();
        Progression progress = new(store, () => _now);
        // Read after the constructor, so that saves made while starting don't count.
        int named = 0, saves = store.Saves;
        progress.CallsignChanged += () => named++;

        Assert.False(progress.SetCallsign("x"));
        Assert.True(progress.SetCallsign("fox"));
        // The same name again is accepted but raises no event, so named stays at 1.
        Assert.True(progress.SetCallsign("FOX"));
        Assert.False(progress.SetEmblem("cosmetic.banner.gold"));
        progress.Unlock("cosmetic.banner.gold");
        Assert.True(progress.SetEmblem("cosmetic.banner.gold"));

        Assert.Equal((1, saves + 2), (named, store.Saves));
        // A second progression on the same store shows that name and emblem were really saved
        // there.
        Progression again = new(store, () => _now);
        Assert.Equal(("FOX", "cosmetic.banner.gold"), (again.DisplayName("COMMANDER"), again.Emblem));
    }

    /// <summary>
    /// Without a store every progression starts from nothing.
    /// </summary>
    private Progression New() => new(null, () => _now);
}

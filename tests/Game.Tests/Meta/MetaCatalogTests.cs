/*
 * Pins down the fixed tables of MetaCatalog: experience per level, rewards for levels, pass tiers
 * and days in a row, chest odds and display names. Rewards are compared by their text, so the
 * wording of Reward.ToString is tested along with the amounts.
 */
namespace Drovnik.Tests;

public sealed class MetaCatalogTests
{
    [Fact]
    public void Levels_tiers_and_days_pay_as_promised()
    {
        // Each level costs 60 more than the one before: 300 + 48 * 60 = 3180 at level 49. Level 0
        // counts as 1, and level 50 has no next.
        Assert.Equal([300, 300, 3180, int.MaxValue], new[] { 0, 1, 49, 50 }.Select(MetaCatalog.XpToNext));
        string Pay(params Reward[] rewards) => string.Join(" + ", rewards);
        Assert.Equal("LEGENDARY CHEST + 5 STARS", Pay(MetaCatalog.LevelRewards(10)));
        Assert.Equal("EPIC CHEST + 2 STARS", Pay(MetaCatalog.LevelRewards(15)));
        Assert.Equal("COMMON CHEST + 40 MEDALS", Pay(MetaCatalog.LevelRewards(7)));
        Assert.Equal(["110 MEDALS", "1 STAR", "RARE CHEST", "DOUBLE XP (3 MATCHES)", "EPIC CHEST", "RARE CHEST", "390 MEDALS", "LEGENDARY CHEST"],
            new[] { 1, 2, 3, 4, 5, 12, 29, 30 }.Select(tier => MetaCatalog.PassReward(tier).ToString()));
        Assert.Equal(Pay(MetaCatalog.StreakReward(1)), Pay(MetaCatalog.StreakReward(8)));
        Assert.Equal("EPIC CHEST + 2 STARS", Pay(MetaCatalog.StreakReward(7)));
    }

    [Fact]
    public void Chests_hold_what_their_odds_add_up_to()
    {
        Assert.Equal([134, 118, 100, 100], MetaCatalog.Chests.Select(c => c.Table.Sum(entry => entry.Weight)));
        Assert.Equal("3x RARE CHEST", new Reward(RewardKind.Chest, 3, "rare").ToString());
        // An unknown chest is named after its id instead of failing.
        Assert.Equal("ODD CHEST", MetaCatalog.ChestName("odd"));
        Assert.Equal("VETERAN ORDERS", MetaCatalog.CosmeticName("mission.hard"));
    }
}

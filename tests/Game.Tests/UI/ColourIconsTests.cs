/*
 * Collects the icons of emblems, chests, ranks, rewards and boosters, and checks that each exists,
 * belongs to the kit and is used for one thing alone.
 */
namespace Drovnik.Tests;

public sealed class ColourIconsTests
{
    [Fact]
    public void Everything_that_can_be_earned_has_an_icon_and_no_two_emblems_look_alike()
    {
        using HeadlessHost host = new();
        string[] emblems =
        [
            "emblem.star", "cosmetic.flag.iron", "cosmetic.flag.storm", "cosmetic.flag.siege",
            "cosmetic.decal.skull", "cosmetic.decal.eagle", "cosmetic.banner.gold",
        ];
        // The star emblem is fetched by its sprite name, the cosmetics by their id.
        Sprite?[] icons =
        [
            .. emblems.Select(id => id == "emblem.star" ? UISkin.Get("emblem_star") : UISkin.CosmeticIcon(id)),
            .. MetaCatalog.Chests.Select(chest => UISkin.RewardIcon(RewardKind.Chest, chest.Id)),
            .. new[] { "RECRUIT", "SERGEANT", "CAPTAIN", "COLONEL", "GENERAL" }.Select(UISkin.RankIcon),
            .. new[] { RewardKind.Xp, RewardKind.PassXp, RewardKind.Medals, RewardKind.Stars, RewardKind.Unlock }.Select(kind => UISkin.RewardIcon(kind, null)),
            UISkin.RewardIcon(RewardKind.Booster, "booster.xp"), UISkin.RewardIcon(RewardKind.Booster, "booster.medals"),
        ];

        Assert.All(icons, Assert.NotNull);
        // One list for all groups means that a rank and a reward may not share a sprite either.
        // Two lookups ending at the same fallback would also show up here.
        Assert.Equal(icons.Length, icons.Distinct().Count());
        Assert.All(icons, icon => Assert.True(UISkin.IsKit(icon)));
    }
}

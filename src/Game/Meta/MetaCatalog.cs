/*
 * Holds the fixed tables of unlocks, orders, achievements and chests, and works out the rewards
 * for levels, pass tiers and streak days. The tables are built once from the small Reward
 * factories at the end and are tied together only by string ids: a reward names a chest, booster
 * or cosmetic, and the look-up methods turn that id into a definition or a name to show. The
 * compiler can't check those ids, so a changed one must be changed wherever it is used, in this
 * class and in saved data that holds it.
 */
namespace Drovnik;

/// <summary>Everything that can be earned beside the matches, and what it pays. It never changes while the game runs.</summary>
public static class MetaCatalog
{
    public const int XpPerMatch = 60, XpPerWin = 140, XpPerKill = 4, XpPerBuilding = 6, XpPerCapture = 25, XpPerHundredOre = 1;
    /// <summary>Before boosters.</summary>
    public const int XpCapPerMatch = 1200;
    public const int MedalsPerMatch = 20, MedalsPerWin = 45;
    /// <summary>The part of a match's experience that also counts for the war pass.</summary>
    public const float PassShare = 0.8f;
    /// <summary>
    /// XpToNext ends here: level 1 asks for 60 * 1 + 240 = 300, level 49 for 3180, and level 50 for
    /// int.MaxValue.
    /// </summary>
    public const int MaxLevel = 50;
    /// <summary>
    /// Fewer than the tables offer, 7 daily and 6 weekly orders, so the slots can be filled without
    /// repeating one.
    /// </summary>
    public const int DailySlots = 3, WeeklySlots = 3;
    /// <summary>
    /// At 1000 each, the 30 tiers take 30,000 pass experience together. PassReward puts a legendary
    /// chest on the last one, since 30 divides by 10.
    /// </summary>
    public const int PassSeason = 1, PassTiers = 30, PassXpPerTier = 1000;

    /// <summary>
    /// The two entries that end in 0 are also paid out as rewards below: the gold banner by
    /// a.win50, the Titan skin by a.cap50, and both by the legendary chest. Their ids must match
    /// there.
    /// </summary>
    public static readonly UnlockDef[] Unlocks =
    [
        new("feature.daily", "DAILY ORDERS", UnlockKind.Feature, 1),
        new("feature.weekly", "WEEKLY CAMPAIGN ORDERS", UnlockKind.Feature, 3),
        new("feature.pass", "WAR PASS", UnlockKind.Feature, 2),
        new("cosmetic.title.sgt", "TITLE: SERGEANT", UnlockKind.Cosmetic, 5),
        new("cosmetic.title.cpt", "TITLE: CAPTAIN", UnlockKind.Cosmetic, 10),
        new("cosmetic.title.col", "TITLE: COLONEL", UnlockKind.Cosmetic, 20),
        new("cosmetic.title.gen", "TITLE: GENERAL", UnlockKind.Cosmetic, 35),
        new("mission.hard", "VETERAN ORDERS", UnlockKind.Mission, 6),
        new("unit.titan.skin", "TITAN - DESERT CAMO", UnlockKind.Cosmetic, 0),
        new("cosmetic.banner.gold", "GOLD BANNER", UnlockKind.Cosmetic, 0),
    ];

    /// <summary>
    /// The last two numbers are medals and pass experience: d.play3 pays 60 and 150. The ids must
    /// differ from the weekly ones too, because Mission searches both tables.
    /// </summary>
    public static readonly MissionDef[] Daily =
    [
        Day("d.play3", MetaStat.MatchesPlayed, 3, "PLAY 3 MATCHES", 60, 150),
        Day("d.win1", MetaStat.MatchesWon, 1, "WIN A MATCH", 80, 200),
        Day("d.kill20", MetaStat.UnitsDestroyed, 20, "DESTROY 20 UNITS", 60, 150),
        Day("d.tank8", MetaStat.TanksDestroyed, 8, "DESTROY 8 TANKS", 70, 150),
        Day("d.build6", MetaStat.BuildingsBuilt, 6, "BUILD 6 BUILDINGS", 50, 120),
        Day("d.ore3k", MetaStat.OreCollected, 3000, "COLLECT 3,000 CREDITS OF ORE", 50, 120),
        Day("d.cap2", MetaStat.PointsCaptured, 2, "CAPTURE 2 POINTS", 60, 150),
    ];

    /// <summary>
    /// Unlike a daily order, each names its first reward freely; the last number is again pass
    /// experience.
    /// </summary>
    public static readonly MissionDef[] Weekly =
    [
        Week("w.win5", MetaStat.MatchesWon, 5, "WIN 5 MATCHES", ChestOf("epic"), 600),
        Week("w.kill150", MetaStat.UnitsDestroyed, 150, "DESTROY 150 UNITS", ChestOf("rare"), 500),
        Week("w.build30", MetaStat.BuildingsBuilt, 30, "BUILD 30 BUILDINGS", Medals(250), 450),
        Week("w.razed15", MetaStat.BuildingsDestroyed, 15, "RAZE 15 ENEMY BUILDINGS", ChestOf("rare"), 500),
        Week("w.cap10", MetaStat.PointsCaptured, 10, "CAPTURE 10 POINTS", Stars(2), 500),
        Week("w.hard2", MetaStat.HardWins, 2, "BEAT HARD OR PRO TWICE", ChestOf("legendary"), 800),
    ];

    /// <summary>
    /// The number after the title is the stars, paid along with the reward that follows: a.firstwin
    /// gives 1 star and a rare chest.
    /// </summary>
    public static readonly AchievementDef[] Achievements =
    [
        Award("a.firstwin", MetaStat.MatchesWon, 1, "FIRST BLOOD - WIN A MATCH", 1, ChestOf("rare")),
        Award("a.win10", MetaStat.MatchesWon, 10, "WIN 10 MATCHES", 3, ChestOf("epic")),
        Award("a.win50", MetaStat.MatchesWon, 50, "WIN 50 MATCHES", 10, Cosmetic("cosmetic.banner.gold")),
        Award("a.tank100", MetaStat.TanksDestroyed, 100, "DESTROY 100 TANKS", 3, Cosmetic("cosmetic.decal.skull")),
        Award("a.kill1000", MetaStat.UnitsDestroyed, 1000, "DESTROY 1,000 UNITS", 8, ChestOf("legendary")),
        Award("a.air50", MetaStat.AircraftDestroyed, 50, "SHOOT DOWN 50 AIRCRAFT", 3, Cosmetic("cosmetic.decal.eagle")),
        Award("a.build100", MetaStat.BuildingsBuilt, 100, "BUILD 100 BUILDINGS", 3, ChestOf("epic")),
        Award("a.flawless", MetaStat.FlawlessWins, 1, "WIN WITHOUT LOSING YOUR COMMAND CENTER", 2, ChestOf("epic")),
        Award("a.ore100k", MetaStat.OreCollected, 100000, "BANK 100,000 CREDITS OF ORE", 3, ChestOf("epic")),
        Award("a.cap50", MetaStat.PointsCaptured, 50, "CAPTURE 50 POINTS", 4, Cosmetic("unit.titan.skin")),
        Award("a.days7", MetaStat.DaysPlayed, 7, "SERVE 7 DAYS", 2, ChestOf("epic")),
        Award("a.chests25", MetaStat.ChestsOpened, 25, "OPEN 25 CHESTS", 2, Medals(500)),
    ];

    /// <summary>
    /// The numbers beside the drops add up to 134 in the common chest, 118 in the rare one and 100
    /// in the other two, so they read as percentages only in the latter. A chest may drop a chest,
    /// but only of a lower rank: legendary holds epic, epic holds rare, and rare holds none. Keep
    /// it so, or opening could go on without end.
    /// </summary>
    public static readonly ChestDef[] Chests =
    [
        new("common", "COMMON CHEST", Rarity.Common, 2, Medals(40),
        [
            new(Medals(30), 60), new(Medals(60), 25), new(Xp(80), 20), new(PassXp(150), 20), new(Booster("booster.medals", 1), 6), new(Stars(1), 3),
        ]),
        new("rare", "RARE CHEST", Rarity.Rare, 3, Medals(100),
        [
            new(Medals(80), 40), new(Xp(200), 25), new(PassXp(300), 25), new(Booster("booster.xp", 2), 10), new(Stars(1), 10),
            new(Cosmetic("cosmetic.flag.iron"), 4), new(Cosmetic("cosmetic.flag.storm"), 4),
        ]),
        new("epic", "EPIC CHEST", Rarity.Epic, 4, Stars(2),
        [
            new(Medals(200), 35), new(PassXp(600), 25), new(Stars(2), 15), new(Booster("booster.xp", 3), 10), new(ChestOf("rare"), 6),
            new(Cosmetic("cosmetic.flag.siege"), 5), new(Cosmetic("cosmetic.decal.eagle"), 4),
        ]),
        new("legendary", "LEGENDARY CHEST", Rarity.Legendary, 5, Stars(5),
        [
            new(Medals(500), 30), new(PassXp(1000), 20), new(Stars(4), 15), new(ChestOf("epic"), 10), new(Cosmetic("cosmetic.banner.gold"), 8),
            new(Cosmetic("unit.titan.skin"), 8), new(Booster("booster.xp", 5), 9),
        ]),
    ];

    /// <summary>Ids that no unlock names.</summary>
    private static readonly Dictionary<string, string> ItemNames = new()
    {
        ["booster.xp"] = "DOUBLE XP",
        ["booster.medals"] = "DOUBLE MEDALS",
        ["cosmetic.flag.iron"] = "IRON FLAG",
        ["cosmetic.flag.siege"] = "SIEGE FLAG",
        ["cosmetic.flag.storm"] = "STORM FLAG",
        ["cosmetic.decal.skull"] = "SKULL DECAL",
        ["cosmetic.decal.eagle"] = "EAGLE DECAL",
    };

    /// <summary>From this level to the next; out of reach at the highest.</summary>
    public static int XpToNext(int level) => level < MaxLevel ? 60 * Math.Max(1, level) + 240 : int.MaxValue;

    /// <summary>
    /// The first arm that fits wins, so the rarer steps must stand first: 30 also divides by 5 but
    /// pays the legendary chest. Otherwise 15 pays an epic chest, 7 a common one and 8 a rare one.
    /// </summary>
    public static Reward[] LevelRewards(int level) => level switch
    {
        _ when level % 10 == 0 => [ChestOf("legendary"), Stars(5)],
        _ when level % 5 == 0 => [ChestOf("epic"), Stars(2)],
        _ when level % 2 != 0 => [ChestOf("common"), Medals(40)],
        _ => [ChestOf("rare"), Medals(60)],
    };

    /// <summary>
    /// The order of the arms decides where divisors overlap: 30 pays a legendary chest, 15 an epic
    /// one, and 12 a rare one instead of the booster. Boosters are left for 4, 8, 16 and 28, a
    /// single star for 2, 14, 22 and 26. The remaining odd tiers pay rising medals, from 110 at
    /// tier 1 to 390 at tier 29.
    /// </summary>
    public static Reward PassReward(int tier) => tier switch
    {
        _ when tier % 10 == 0 => ChestOf("legendary"),
        _ when tier % 5 == 0 => ChestOf("epic"),
        _ when tier % 3 == 0 => ChestOf("rare"),
        _ when tier % 4 == 0 => Booster("booster.xp", 3),
        _ when tier % 2 != 0 => Medals(10 * tier + 100),
        _ => Stars(1),
    };

    /// <summary>What a day of playing in a row pays; it starts over after a week.</summary>
    public static Reward[] StreakReward(int day) => ((Math.Max(1, day) - 1) % 7) switch
    {
        0 => [Medals(30)],
        1 => [Medals(45)],
        2 => [ChestOf("common"), Medals(30)],
        3 => [Medals(80), PassXp(200)],
        4 => [ChestOf("rare")],
        5 => [Medals(120), Stars(1)],
        _ => [ChestOf("epic"), Stars(2)],
    };

    /// <summary>
    /// Null for an unknown or null id, which a caller must expect.
    /// </summary>
    public static MissionDef? Mission(string? id) => Array.Find(Daily, m => m.Id == id) ?? Array.Find(Weekly, m => m.Id == id);

    /// <summary>
    /// The comparison is exact, case included: "epic" is found, "Epic" is not.
    /// </summary>
    public static ChestDef? Chest(string? id) => Array.Find(Chests, c => c.Id == id);

    /// <summary>
    /// An id that isn't in the table comes back unchanged, so there is always something to show.
    /// </summary>
    public static string UnlockName(string id) => Array.Find(Unlocks, u => u.Id == id)?.Name ?? id;

    /// <summary>
    /// Asks ItemNames first, then the unlocks, and at last returns the id itself: "booster.xp"
    /// gives DOUBLE XP, "unit.titan.skin" gives TITAN - DESERT CAMO.
    /// </summary>
    public static string CosmeticName(string id) => ItemNames.GetValueOrDefault(id) ?? UnlockName(id);

    /// <summary>
    /// An unknown id still gives a readable name: "event" becomes EVENT CHEST.
    /// </summary>
    public static string ChestName(string id) => Chest(id)?.Name ?? id.ToUpperInvariant() + " CHEST";

    private static Reward Xp(int amount) => new(RewardKind.Xp, amount);
    private static Reward PassXp(int amount) => new(RewardKind.PassXp, amount);
    private static Reward Medals(int amount) => new(RewardKind.Medals, amount);
    private static Reward Stars(int amount) => new(RewardKind.Stars, amount);
    private static Reward ChestOf(string id) => new(RewardKind.Chest, 1, id);
    /// <summary>
    /// The amount is a number of matches here, not of boosters.
    /// </summary>
    private static Reward Booster(string id, int matches) => new(RewardKind.Booster, matches, id);
    private static Reward Cosmetic(string id) => new(RewardKind.Cosmetic, 1, id);

    /// <summary>
    /// Fixes the order of the two rewards: medals first, pass experience second.
    /// </summary>
    private static MissionDef Day(string id, MetaStat stat, int target, string title, int medals, int passXp) =>
        new(id, MissionPeriod.Daily, stat, target, title, [Medals(medals), PassXp(passXp)]);

    private static MissionDef Week(string id, MetaStat stat, int target, string title, Reward first, int passXp) =>
        new(id, MissionPeriod.Weekly, stat, target, title, [first, PassXp(passXp)]);

    /// <summary>
    /// Stars come first in each achievement, before the reward of its own.
    /// </summary>
    private static AchievementDef Award(string id, MetaStat stat, int target, string title, int stars, Reward second) =>
        new(id, stat, target, title, [Stars(stars), second]);
}

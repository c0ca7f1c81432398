/*
 * Turns rewards, items, missions, achievements and ranks into text for the player. The single
 * names hand a prefixed key and a text of their own to Exact or Lookup. Reward, RewardShort and
 * Rewards are built from those names and from the entries of Loc, and nothing here keeps any
 * state.
 */
using L = Drovnik.Loc;

namespace Drovnik;

// What is earned beside the matches.
public static partial class Names
{
    public static string Item(string id) => Exact("item." + id, MetaCatalog.CosmeticName(id));
    public static string Chest(string id) => Exact("chest." + id, MetaCatalog.ChestName(id));
    public static string Mission(MissionDef? mission) => mission == null ? "" : Exact("mission." + mission.Id, mission.Title);
    public static string Achievement(AchievementDef? award) => award == null ? "" : Exact("award." + award.Id, award.Title);
    /// <summary>
    /// Null stays null here, whereas a missing mission or achievement gives empty text.
    /// </summary>
    public static string? Rank(string? title) => title == null ? null : Lookup("rank.title." + title, title);
    public static string Rarity(Rarity rarity) => Lookup("rarity." + rarity, rarity.ToString().ToUpperInvariant());

    /// <summary>
    /// A chest shows its count only from two up: amount 3 puts "3x " before the name, amount 1
    /// leaves the name alone.
    /// </summary>
    public static string Reward(Reward reward) => reward.Kind switch
    {
        RewardKind.Xp => L.F("rw.xp", reward.Amount),
        RewardKind.PassXp => L.F("rw.passxp", reward.Amount),
        RewardKind.Medals => L.F("rw.medals", reward.Amount),
        RewardKind.Stars => L.F(reward.Amount == 1 ? "rw.star" : "rw.stars", reward.Amount),
        RewardKind.Chest => (reward.Amount >= 2 ? reward.Amount + "x " : "") + Chest(reward.Id),
        RewardKind.Booster => L.F("rw.booster", Item(reward.Id), reward.Amount),
        RewardKind.Cosmetic => Item(reward.Id),
        RewardKind.Unlock => L.F("rw.unlock", Item(reward.Id)),
        _ => reward.ToString(),
    };

    /// <summary>
    /// Leaves the amount out. A single star is caught before the last arm, which would make the
    /// plural key "reward.stars" from the kind.
    /// </summary>
    public static string RewardShort(Reward reward) => reward.Kind switch
    {
        RewardKind.Chest => Chest(reward.Id),
        RewardKind.Booster or RewardKind.Cosmetic or RewardKind.Unlock => Item(reward.Id),
        RewardKind.Stars when reward.Amount == 1 => L.Get("reward.star"),
        _ => L.Get("reward." + reward.Kind.ToString().ToLowerInvariant()),
    };

    public static string Rewards(IEnumerable<Reward>? rewards) => rewards == null ? "" : string.Join(" + ", rewards.Select(Reward));
}

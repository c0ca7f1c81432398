/*
 * Applies rewards to the profile. Grant is the entrance: it logs a reward and passes it by kind to
 * experience, currencies, item stacks, boosters or unlocks. Experience can bring levels, whose
 * rewards go through Grant again with the same log. Nothing here saves, so the caller has to
 * commit when all its steps are done.
 */
namespace Drovnik;

/// <summary>What a reward changes: experience and levels, things held, things unlocked.</summary>
public sealed partial class Progression
{
    /// <summary>Highest first.</summary>
    private static readonly (string Unlock, string Title)[] Ranks =
    [
        ("cosmetic.title.gen", "GENERAL"), ("cosmetic.title.col", "COLONEL"), ("cosmetic.title.cpt", "CAPTAIN"), ("cosmetic.title.sgt", "SERGEANT"),
    ];

    public int XpToNext => MetaCatalog.XpToNext(State.Level);

    /// <summary>The rank that the player has earned.</summary>
    public string Title => TitleWhere(IsUnlocked);

    /// <summary>The rank that a level brings.</summary>
    public static string TitleAt(int level) => TitleWhere(id => Array.Exists(MetaCatalog.Unlocks, u => u.Id == id && u.AtLevel <= level));

    /// <param name="log">Gets the reward, and after it those of the levels that it brings.</param>
    public void Grant(Reward reward, List<Reward>? log = null)
    {
        // Holds for unlocks and cosmetics too: their amount isn't used further on, but it must be
        // at least 1.
        if (reward.Amount <= 0)
            return;

        log?.Add(reward);
        switch (reward.Kind)
        {
            case RewardKind.Xp: AddXp(reward.Amount, log); break;
            case RewardKind.PassXp: State.PassXp += reward.Amount; break;
            case RewardKind.Medals: State.Medals += reward.Amount; break;
            case RewardKind.Stars: State.Stars += reward.Amount; break;
            // Stored under the prefixed id, the same one by which OpenChest and ChestCount look
            // for it.
            case RewardKind.Chest: AddItem(ChestItem(reward.Id), reward.Amount); break;
            case RewardKind.Booster: AddBooster(reward.Id, reward.Amount); break;
            case RewardKind.Cosmetic or RewardKind.Unlock: Unlock(reward.Id); break;
        }
    }

    /// <inheritdoc cref="Grant(Reward, List{Reward})"/>
    public void Grant(Reward[]? rewards, List<Reward>? log = null)
    {
        foreach (Reward reward in rewards ?? [])
            Grant(reward, log);
    }

    /// <summary>At the highest level experience no longer fills anything; it only counts.</summary>
    public void AddXp(int amount, List<Reward>? log = null)
    {
        // Counted before the check for the highest level, so the total goes on growing there.
        State.TotalXp += amount;
        if (State.Level >= MetaCatalog.MaxLevel)
            return;

        State.Xp += amount;
        // One grant can bring several levels. If level 1 needs 100 and level 2 needs 150, then 270
        // experience at level 1 leaves 170 at level 2 and then 20 at level 3.
        while (State.Level < MetaCatalog.MaxLevel && State.Xp >= XpToNext)
        {
            // Must come before the level is raised, since XpToNext depends on the level.
            State.Xp -= XpToNext;
            State.Level++;
            // Two counts with different starts: RecordMatch resets this one, BeginClaim the other.
            LastLevelsGained++;
            _claimLevels++;
            Notice?.Invoke(Loc.F("notice.level", State.Level));
            // A level's reward may itself be experience and so enter AddXp again. The loop reads
            // level and experience afresh each time, so it goes on from wherever that call ended.
            Grant(MetaCatalog.LevelRewards(State.Level), log);
            ApplyLevelUnlocks();
        }
    }

    public void AddItem(string id, int count) => Add(State.Inventory, id, count);

    public int CountOf(string id) => State.Inventory.Find(item => item.Id == id)?.Count ?? 0;

    /// <summary>
    /// Takes one, and returns false without a change when there is none.
    /// </summary>
    public bool TakeItem(string id)
    {
        if (State.Inventory.Find(item => item.Id == id && item.Count > 0) is not { } stack)
            return false;

        // An emptied stack is removed, so that the inventory keeps no entries of zero.
        if (--stack.Count == 0)
            State.Inventory.Remove(stack);
        return true;
    }

    /// <summary>
    /// Matches add up: 2 left and 3 more make 5.
    /// </summary>
    public void AddBooster(string id, int matches) => Add(State.Boosters, id, matches);

    public bool BoosterActive(string id) => State.Boosters.Exists(booster => booster.Id == id && booster.Count > 0);

    /// <summary>A match is over, whether or not it used them.</summary>
    public void BurnBoosters() => State.Boosters.RemoveAll(booster => --booster.Count <= 0);

    public void Unlock(string id)
    {
        // What is already held is passed over, so the list gets no duplicate and the player no
        // second notice.
        if (id.Length == 0 || IsUnlocked(id))
            return;

        State.Unlocked.Add(id);
        Notice?.Invoke(Loc.F("notice.unlocked", Names.Item(id)));
    }

    public bool IsUnlocked(string id) => State.Unlocked.Contains(id);

    /// <summary>Without a word: the level itself is the news.</summary>
    public void ApplyLevelUnlocks()
    {
        // Runs at start as well as at each new level, so a profile also gets unlocks of levels it
        // passed before. Those with AtLevel 0 are skipped.
        foreach (UnlockDef unlock in MetaCatalog.Unlocks)
        {
            if (unlock.AtLevel > 0 && unlock.AtLevel <= State.Level && !IsUnlocked(unlock.Id))
                State.Unlocked.Add(unlock.Id);
        }
    }

    private static void Add(List<ItemStack> list, string id, int count)
    {
        if (list.Find(item => item.Id == id) is { } stack)
            stack.Count += count;
        else
            list.Add(new ItemStack { Id = id, Count = count });
    }

    /// <summary>
    /// The first hit wins, so Ranks must stay in order from the highest down. Title asks what is
    /// unlocked, TitleAt what a level would unlock.
    /// </summary>
    private static string TitleWhere(Predicate<string> reached)
    {
        foreach ((string unlock, string title) in Ranks)
        {
            if (reached(unlock))
                return title;
        }

        return "RECRUIT";
    }
}

namespace Drovnik;

/// <summary>Chests wait among the player's things until they are opened.</summary>
public sealed partial class Progression
{
    /// <summary>What the last chest held.</summary>
    public List<Reward> LastOpened { get; } = [];

    public int ChestCount(string chestId) => CountOf(ChestItem(chestId));

    /// <summary>False when the player has none.</summary>
    public bool OpenChest(string chestId)
    {
        if (MetaCatalog.Chest(chestId) is not { } chest || !TakeItem(ChestItem(chestId)))
            return false;

        LastOpened.Clear();
        Random random = new(State.LootSeed);
        State.LootSeed = random.Next(1, int.MaxValue);
        Grant(chest.Guaranteed, LastOpened);
        for (int i = 0; i < chest.Rolls; i++)
            Grant(Draw(chest.Table, random), LastOpened);

        // Missions count only what happens in battle.
        State.Stats[(int)MetaStat.ChestsOpened]++;
        CheckAchievements();
        Commit();
        return true;
    }

    private static Reward Draw(LootEntry[] table, Random random)
    {
        int place = random.Next(table.Sum(entry => entry.Weight));
        return table.First(entry => (place -= entry.Weight) < 0).Reward;
    }

    private static string ChestItem(string chestId) => "chest." + chestId;
}

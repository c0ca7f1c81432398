namespace Drovnik;

/// <summary>
/// Everything that the game remembers about the player. Saved under the names of its members, in their order. Days and
/// weeks are numbers of <see cref="Progression.Today"/> and <see cref="Progression.ThisWeek"/>; -1 is never.
/// </summary>
public sealed class ProgressState
{
    public const int CurrentVersion = 1;

    public int Version { get; set; } = CurrentVersion;
    /// <summary>32 hexadecimal digits.</summary>
    public string ProfileId { get; set; } = "";
    public int Level { get; set; } = 1;
    /// <summary>Within the level.</summary>
    public int Xp { get; set; }
    public int TotalXp { get; set; }
    public int Medals { get; set; }
    public int Stars { get; set; }
    /// <summary>A chest's id is "chest." and the id that the catalogue gives it.</summary>
    public List<ItemStack> Inventory { get; set; } = [];
    public List<string> Unlocked { get; set; } = [];
    /// <summary>By <see cref="MetaStat"/>.</summary>
    public int[] Stats { get; set; } = new int[(int)MetaStat.Count];
    public List<AchievementState> Achievements { get; set; } = [];
    public List<MissionState> DailyMissions { get; set; } = [];
    public List<MissionState> WeeklyMissions { get; set; } = [];
    /// <summary>For which the missions were dealt.</summary>
    public int DailyDay { get; set; } = -1;
    public int WeeklyWeek { get; set; } = -1;
    public int PassSeason { get; set; } = MetaCatalog.PassSeason;
    public int PassXp { get; set; }
    /// <summary>Tiers from 1, in the order in which they were claimed.</summary>
    public List<int> PassClaimedFree { get; set; } = [];
    /// <summary>Nothing fills it; what a file holds is kept.</summary>
    public List<int> PassClaimedPremium { get; set; } = [];
    /// <summary>The last day whose reward for reporting in was claimed.</summary>
    public int StreakDay { get; set; } = -1;
    public int StreakCount { get; set; }
    public int LastPlayedDay { get; set; } = -1;
    public int WinStreak { get; set; }
    public int BestWinStreak { get; set; }
    public List<ItemStack> Boosters { get; set; } = [];
    /// <summary>Empty until the player chooses one; so is the emblem.</summary>
    public string Callsign { get; set; } = "";
    public string Emblem { get; set; } = "";
    /// <summary>Decides what the next chest holds.</summary>
    public int LootSeed { get; set; } = 12345;

    /// <summary>Fills the gaps that an old or damaged file leaves.</summary>
    public void Repair()
    {
        Stats ??= [];
        if (Stats.Length < (int)MetaStat.Count)
            Stats = [.. Stats, .. new int[(int)MetaStat.Count - Stats.Length]];

        Inventory = Whole(Inventory, item => item.Id);
        Unlocked = Whole(Unlocked, id => id);
        Achievements = Whole(Achievements, award => award.Id);
        DailyMissions = Whole(DailyMissions, mission => mission.Id);
        WeeklyMissions = Whole(WeeklyMissions, mission => mission.Id);
        Boosters = Whole(Boosters, item => item.Id);
        PassClaimedFree ??= [];
        PassClaimedPremium ??= [];

        Callsign ??= "";
        Emblem ??= "";
        Level = Math.Max(1, Level);
        if (string.IsNullOrEmpty(ProfileId))
            ProfileId = Guid.NewGuid().ToString("N");
        Version = CurrentVersion;
    }

    /// <summary>A file may hold null for the list, for an entry, and for its id.</summary>
    private static List<T> Whole<T>(List<T>? list, Func<T, string?> id) where T : class
    {
        list ??= [];
        list.RemoveAll(entry => entry == null || id(entry) == null);
        return list;
    }
}

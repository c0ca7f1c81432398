namespace Drovnik;

/// <summary>Daily and weekly missions and achievements: what counts towards them, and when they are reached.</summary>
public sealed partial class Progression
{
    private bool WeeklyOpen => IsUnlocked("feature.weekly");

    /// <summary>Deals new missions when the day or the week has turned. The next save keeps them.</summary>
    public void RefreshPeriods()
    {
        if (State.DailyDay != Today)
        {
            State.DailyDay = Today;
            Deal(State.DailyMissions, MetaCatalog.Daily, MetaCatalog.DailySlots, Today);
        }

        if (State.WeeklyWeek != ThisWeek)
        {
            State.WeeklyWeek = ThisWeek;
            Deal(State.WeeklyMissions, MetaCatalog.Weekly, MetaCatalog.WeeklySlots, ThisWeek * 7 + 3);
        }
    }

    /// <summary>To be called again and again: a day may turn while the game runs, and everybody is told then.</summary>
    public void FollowDay()
    {
        if (State.DailyDay == Today)
            return;

        RefreshPeriods();
        Commit();
    }

    /// <summary>The same seed deals the same missions everywhere.</summary>
    public static void Deal(List<MissionState> into, MissionDef[] pool, int slots, int seed)
    {
        into.Clear();
        Random random = new(seed * 7919 + 17);
        while (into.Count < Math.Min(slots, pool.Length))
        {
            string id = pool[random.Next(pool.Length)].Id;
            if (!into.Exists(mission => mission.Id == id))
                into.Add(new MissionState { Id = id });
        }
    }

    /// <summary>Adds to the player's career, and to every goal that counts the same.</summary>
    public void Record(MetaStat stat, int amount)
    {
        if (amount <= 0)
            return;

        State.Stats[(int)stat] += amount;
        RefreshPeriods();
        Advance(State.DailyMissions, stat, amount);
        if (WeeklyOpen)
            Advance(State.WeeklyMissions, stat, amount);
        CheckAchievements();
    }

    public static void Advance(List<MissionState> list, MetaStat stat, int amount)
    {
        foreach (MissionState mission in list)
        {
            if (!mission.Claimed && MetaCatalog.Mission(mission.Id) is { } goal && goal.Stat == stat)
                mission.Progress = Math.Min(goal.Target, mission.Progress + amount);
        }
    }

    public void CheckAchievements()
    {
        foreach (AchievementDef goal in MetaCatalog.Achievements)
        {
            AchievementState award = AchievementOf(goal.Id);
            if (award.Done || Stat(goal.Stat) < goal.Target)
                continue;

            award.Done = true;
            Notice?.Invoke(Loc.F("notice.achievement", Names.Achievement(goal)));
        }
    }

    /// <summary>Made when the profile has none yet.</summary>
    public AchievementState AchievementOf(string id)
    {
        if (State.Achievements.Find(award => award.Id == id) is { } known)
            return known;

        AchievementState made = new() { Id = id };
        State.Achievements.Add(made);
        return made;
    }

    public MissionState? FindMission(string id) =>
        State.DailyMissions.Find(mission => mission.Id == id) ?? State.WeeklyMissions.Find(mission => mission.Id == id);

    private static bool IsReady(MissionState mission) =>
        !mission.Claimed && MetaCatalog.Mission(mission.Id) is { } goal && mission.Progress >= goal.Target;
}

/*
 * Pays out missions, achievements, pass tiers and the daily streak, and counts what is ready. Each
 * public claim goes through Claim, which begins a claim, tries the wanted things one by one with a
 * ...Into method, and commits once if any succeeded. The ...Into methods check, mark and pay, but
 * save nothing. Whoever calls the public ones directly must call BeginClaim before them and Commit
 * after them. LastClaim and LastClaimLevels hold the outcome until the next claim begins.
 */
namespace Drovnik;

/// <summary>What the player claims, and what waits to be claimed.</summary>
public sealed partial class Progression
{
    /// <summary>Levels since the present claim began.</summary>
    private int _claimLevels;

    /// <summary>What the last claim paid.</summary>
    public List<Reward> LastClaim { get; } = [];
    public int LastClaimLevels { get; private set; }

    /// <summary>
    /// Weekly missions are dealt even while their feature is locked, so they are left out of the
    /// count until it is unlocked.
    /// </summary>
    public int MissionsClaimable => Ready(State.DailyMissions) + (WeeklyOpen ? Ready(State.WeeklyMissions) : 0);

    public int AchievementsClaimable
    {
        get
        {
            int count = 0;
            foreach (AchievementState award in State.Achievements)
                count += award is { Done: true, Claimed: false } ? 1 : 0;
            return count;
        }
    }

    public int PassClaimableCount
    {
        get
        {
            int count = 0;
            for (int tier = 1; tier <= PassTier; tier++)
                count += PassClaimed(tier) ? 0 : 1;
            return count;
        }
    }

    /// <summary>All of it together.</summary>
    public int Claimable => (StreakClaimable ? 1 : 0) + MissionsClaimable + AchievementsClaimable + PassClaimableCount;

    /// <summary>
    /// Whole tiers only, so 0 means that none is reached yet. With 100 experience to a tier, 250
    /// would give tier 2. The clamp holds damaged negative values and experience beyond the last
    /// tier in range.
    /// </summary>
    public int PassTier => Math.Clamp(State.PassXp / MetaCatalog.PassXpPerTier, 0, MetaCatalog.PassTiers);

    /// <summary>How much of the next tier is done, 0 to 1.</summary>
    public float PassTierProgress => PassTier == MetaCatalog.PassTiers
        ? 1f
        : Math.Max(0, State.PassXp) % MetaCatalog.PassXpPerTier / (float)MetaCatalog.PassXpPerTier;

    /// <summary>
    /// A profile that never claimed holds -1 and so can claim at once.
    /// </summary>
    public bool StreakClaimable => State.StreakDay != Today;

    /// <summary>The day in a row that the next claim pays; once today's is claimed, that one.</summary>
    public int StreakNext => (Today - State.StreakDay) switch
    {
        0 => State.StreakCount,
        1 => State.StreakCount + 1,
        _ => 1,
    };

    public bool PassClaimed(int tier) => State.PassClaimedFree.Contains(tier);

    public bool PassClaimable(int tier) => tier >= 1 && tier <= PassTier && !PassClaimed(tier);

    /// <summary>Several things can be claimed into one claim, which <see cref="Commit"/> then saves.</summary>
    public void BeginClaim()
    {
        LastClaim.Clear();
        LastClaimLevels = 0;
        _claimLevels = 0;
    }

    /// <summary>
    /// Saves nothing. The periods are refreshed first, so a mission of a day or week that has
    /// passed is gone before it is looked up.
    /// </summary>
    public bool ClaimMissionInto(string id)
    {
        RefreshPeriods();
        if (FindMission(id) is not { } mission || !IsReady(mission))
            return false;

        // Marked before it is paid, because a level gained in Pay raises a notice, and its
        // listeners should find the mission claimed.
        mission.Claimed = true;
        // Can't be null: IsReady has already found the mission in the catalogue.
        Pay(MetaCatalog.Mission(id)!.Rewards);
        return true;
    }

    public bool ClaimAchievementInto(string id)
    {
        // The catalogue is asked first, since AchievementOf would add an entry to the profile for
        // an unknown id.
        if (Array.Find(MetaCatalog.Achievements, goal => goal.Id == id) is not { } goal || AchievementOf(id) is not { Done: true, Claimed: false } award)
            return false;

        award.Claimed = true;
        Pay(goal.Rewards);
        return true;
    }

    public bool ClaimMission(string id) => Claim([id], ClaimMissionInto) > 0;

    public int ClaimAllMissions()
    {
        // Must come before the ids are gathered, or they would be those of the old deal.
        RefreshPeriods();
        return Claim([.. State.DailyMissions.Select(m => m.Id), .. WeeklyOpen ? State.WeeklyMissions.Select(m => m.Id) : []], ClaimMissionInto);
    }

    public bool ClaimAchievement(string id) => Claim([id], ClaimAchievementInto) > 0;

    public int ClaimAllAchievements() => Claim([.. MetaCatalog.Achievements.Select(goal => goal.Id)], ClaimAchievementInto);

    public bool ClaimPassTier(int tier) => Claim([tier], ClaimPassInto) > 0;

    /// <summary>
    /// With no tier reached the range is empty, and nothing is claimed or saved.
    /// </summary>
    public int ClaimAllPass() => Claim([.. Enumerable.Range(1, PassTier)], ClaimPassInto);

    /// <summary>The reward for reporting in today.</summary>
    public bool ClaimStreak() => Claim([Today], ClaimStreakInto) > 0;

    private bool ClaimPassInto(int tier)
    {
        if (!PassClaimable(tier))
            return false;

        State.PassClaimedFree.Add(tier);
        Pay([MetaCatalog.PassReward(tier)]);
        return true;
    }

    private bool ClaimStreakInto(int today)
    {
        if (!StreakClaimable)
            return false;

        // The count must be set before the day, because StreakNext reads the day. Last claimed on
        // day 99 with a count of 4, day 100 gives 5; with the day set first it would stay 4.
        State.StreakCount = StreakNext;
        State.StreakDay = today;
        Pay(MetaCatalog.StreakReward(State.StreakCount));
        return true;
    }

    /// <summary>Claims what can be claimed of these, as one claim; how many it was.</summary>
    private int Claim<T>(T[] wanted, Predicate<T> claim)
    {
        BeginClaim();
        // The counting does the claiming: the predicate runs once for each entry, in order.
        int claimed = wanted.Count(one => claim(one));
        if (claimed > 0)
            Commit();
        return claimed;
    }

    private void Pay(Reward[] rewards)
    {
        Grant(rewards, LastClaim);
        // Grant raises _claimLevels through AddXp. The total is copied after each payment, so it
        // covers the whole claim and not just its last part.
        LastClaimLevels = _claimLevels;
    }

    private static int Ready(List<MissionState> missions)
    {
        int count = 0;
        foreach (MissionState mission in missions)
            count += IsReady(mission) ? 1 : 0;
        return count;
    }
}

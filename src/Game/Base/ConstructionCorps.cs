using System.Diagnostics.CodeAnalysis;

namespace Drovnik;

/// <summary>The rules over all builders of a side: who works on which site, and when.</summary>
public static class ConstructionCorps
{
    /// <summary>Seconds by which the builder that the player named may be later than another and still gets the site.</summary>
    private const float NamedBonus = 3f;
    private const float TakeOverCurrentGain = 8f;
    private const float TakeOverQueuedGain = 3f;

    /// <summary>What a site counts as late that nobody has, or only a builder that waits for an order.</summary>
    private const float NobodySeconds = 1000f;

    /// <summary>Nobody goes by himself to where an enemy stands so near, or builders would die there one after the other.</summary>
    private const float DangerRadius = 45f;

    public static bool CanBuild([NotNullWhen(true)] UnitController? unit) => unit is { IsDead: false, Profile.CanBuild: true };

    /// <summary>Puts the builder to work on the site now, in place of whoever had it.</summary>
    public static bool Assign(UnitController? builder, BuildingController? site)
    {
        if (!CanBuild(builder) || site is not { State: BuildingState.UnderConstruction } || site.Team != builder.Team)
            return false;
        QueuedOn(builder.BuildQueue?.Units, site)?.BuildQueue!.Forget(site);
        site.SetBuilder(builder);
        builder.Combat.ClearTarget();
        builder.Orders?.Clear();
        builder.BuildQueue?.NoteAssigned(site);
        SendToStation(builder, site);
        return true;
    }

    /// <summary>Gives a new site to the builder that would begin it soonest, with a bonus for the one named.</summary>
    public static bool Order(UnitController? builder, BuildingController? site)
    {
        if (!CanBuild(builder) || site == null)
            return false;
        return ChooseBuilder(site, builder).BuildQueue!.Order(site);
    }

    /// <summary>Whether enemies that can shoot stand at the site.</summary>
    public static bool IsInDanger(BuildingController site, UnitRegistry units, BuildingRegistry? buildings) =>
        units.NearestHostileInRadius(site.Position, site.Team, DangerRadius, static unit => !unit.IsDead && unit.Profile.Armed) != null
        || Targeting.FindNearestBuilding(site.Team, site.Position, buildings, DangerRadius, defencesOnly: true) != null;

    /// <summary>The nearest builder without a site; one who would have to leave something else only when there is no other.</summary>
    public static UnitController? FindFree(UnitRegistry units, BuildingRegistry buildings, Team team, Vector3 near)
    {
        IReadOnlyList<UnitController> side = units.Of(team);
        UnitController? best = null;
        bool isWilling = false;
        float bestDistance = float.MaxValue;
        for (int i = 0; i < side.Count; i++)
        {
            if (!CanBuild(side[i]) || IsBusy(buildings, team, side[i]))
                continue;
            bool willing = side[i].BuildQueue!.IsWilling;
            float distance = Vector3.DistanceSquared(side[i].Position, near);
            if (willing == isWilling ? distance >= bestDistance : isWilling)
                continue;
            (best, isWilling, bestDistance) = (side[i], willing, distance);
        }
        return best;
    }

    /// <summary>A free builder, else the one with the least work ahead.</summary>
    public static UnitController? FindForQueue(UnitRegistry units, BuildingRegistry buildings, Team team, Vector3 near)
    {
        if (FindFree(units, buildings, team, near) is { } free)
            return free;
        IReadOnlyList<UnitController> side = units.Of(team);
        UnitController? best = null;
        int bestPending = int.MaxValue;
        float bestDistance = float.MaxValue;
        for (int i = 0; i < side.Count; i++)
        {
            if (!CanBuild(side[i]) || !HasRoom(side[i].BuildQueue))
                continue;
            int pending = side[i].BuildQueue!.Pending;
            float distance = Vector3.DistanceSquared(side[i].Position, near);
            if (pending > bestPending || (pending == bestPending && distance >= bestDistance))
                continue;
            (best, bestPending, bestDistance) = (side[i], pending, distance);
        }
        return best;
    }

    public static UnitController? QueuedOn(UnitRegistry? units, BuildingController? site)
    {
        if (units == null || site == null)
            return null;
        IReadOnlyList<UnitController> side = units.Of(site.Team);
        for (int i = 0; i < side.Count; i++)
            if (!side[i].IsDead && side[i].BuildQueue?.IsQueued(site) == true)
                return side[i];
        return null;
    }

    public static bool IsBusy(BuildingRegistry buildings, Team team, UnitController unit)
    {
        IReadOnlyList<BuildingController> side = buildings.Of(team);
        for (int i = 0; i < side.Count; i++)
            if (side[i].State == BuildingState.UnderConstruction && side[i].Builder == unit)
                return true;
        return false;
    }

    public static bool Resume(UnitRegistry units, BuildingRegistry buildings, BuildingController? site, UnitController? prefer)
    {
        if (site is not { State: BuildingState.UnderConstruction })
            return false;
        if (prefer == null && site.HasBuilder && site.Builder!.Movement.GetsNearer)
            return true;
        UnitController? builder = prefer;
        if (!CanBuild(builder) || IsBusy(buildings, site.Team, builder))
            builder = FindFree(units, buildings, site.Team, site.Position);
        if (builder == null && CanBuild(site.Builder))
            builder = site.Builder;
        return Assign(builder, site);
    }

    /// <summary>The player's wish to go on with a site. <paramref name="named"/> holds the units that he had selected.</summary>
    public static ResumeResult ResumeOrQueue(UnitRegistry units, BuildingRegistry buildings, BuildingController? site,
        IReadOnlyList<UnitController>? named)
    {
        if (site is not { State: BuildingState.UnderConstruction })
            return ResumeResult.Failed;
        if (site.HasBuilder && site.BuilderOnSite)
            return ResumeResult.Started;

        site.AwaitsOrder = false; // if nobody can take it on now, the next idle one does
        UnitController? leastBusy = null;
        for (int i = 0; i < (named?.Count ?? 0); i++)
        {
            UnitController unit = named![i];
            if (!CanBuild(unit) || unit.Team != site.Team)
                continue;
            if (unit.BuildQueue!.IsQueued(site))
                unit.BuildQueue.Resume(); // with all that waits there
            if (unit == site.Builder || !IsBusy(buildings, site.Team, unit))
                return Assign(SpareRepair(unit, site), site) ? ResumeResult.Started : ResumeResult.Failed;
            if (HasRoom(unit.BuildQueue) && (leastBusy == null || unit.BuildQueue!.Pending < leastBusy.BuildQueue!.Pending))
                leastBusy = unit;
        }
        if (leastBusy != null && !site.HasBuilder)
            return Queue(leastBusy, site);

        QueuedOn(units, site)?.BuildQueue!.Resume();
        if (Resume(units, buildings, site, null))
            return ResumeResult.Started;
        if (QueuedOn(units, site) != null)
            return ResumeResult.Queued;
        return Queue(FindForQueue(units, buildings, site.Team, site.Position), site);
    }

    public static BuildingController? FindPausedSite(BuildingRegistry buildings, Team team, Vector3 near) =>
        buildings.Nearest(team, near, site => site.ConstructionPaused);

    /// <summary>Sites of which no builder takes care.</summary>
    public static int PausedCount(BuildingRegistry buildings, Team team)
    {
        IReadOnlyList<BuildingController> side = buildings.Of(team);
        int count = 0;
        for (int i = 0; i < side.Count; i++)
            if (side[i] is { ConstructionPaused: true, HasCrew: false })
                count++;
        return count;
    }

    public static int CountAvailable(UnitRegistry units, Team team)
    {
        IReadOnlyList<UnitController> side = units.Of(team);
        int count = 0;
        for (int i = 0; i < side.Count; i++)
            if (CanBuild(side[i]))
                count++;
        return count;
    }

    /// <summary>
    /// Lets an idle builder take the site that gains most from it: one that nobody has, such as a dead builder's, or one that
    /// its builder has not begun.
    /// </summary>
    public static bool TakeOverWork(UnitController? idle)
    {
        if (!CanBuild(idle) || idle.BuildQueue is not { Buildings: { } registry } own)
            return false;
        IReadOnlyList<UnitController> side = own.Units.Of(idle.Team);
        UnitBuilder? bestHolder = null;
        BuildingController? bestSite = null;
        float bestGain = 0f;
        for (int i = 0; i < side.Count; i++)
        {
            if (side[i] == idle || !CanBuild(side[i]) || side[i].BuildQueue is not { } holder)
                continue;
            for (int j = 0; j < holder.Queue.Count; j++)
                Consider(holder, holder.Queue[j], TakeOverQueuedGain);
            if (holder.Current is { } current)
                Consider(holder, current, TakeOverCurrentGain);
        }
        IReadOnlyList<BuildingController> buildings = registry.Of(idle.Team);
        for (int i = 0; i < buildings.Count; i++)
            if (buildings[i] is { State: BuildingState.UnderConstruction, HasBuilder: false, AwaitsOrder: false } site
                && QueuedOn(own.Units, site) == null)
                Consider(null, site, 0f);
        return bestSite != null && bestHolder?.Release(bestSite) != false && own.Order(bestSite);

        void Consider(UnitBuilder? holder, BuildingController site, float least)
        {
            if (holder?.CanRelease(site) == false)
                return;
            float late = holder is null or { Suspended: true } ? NobodySeconds : holder.SecondsBeforeStarting(site);
            float gain = late - own.SecondsUntilStart(site);
            if (gain < least || gain <= bestGain || IsInDanger(site, own.Units, registry))
                return;
            if (holder != null && !site.HasStationFor(idle))
                return; // walled in, it would hold up the site
            (bestHolder, bestSite, bestGain) = (holder, site, gain);
        }
    }

    /// <summary>Sends the builder to where it can work on the building, to face it on arrival.</summary>
    public static void SendToStation(UnitController builder, BuildingController building)
    {
        Vector3 station = building.BuildStation(builder.Position);
        builder.Movement.SetRoute(station, Planar.Direction(station, building.Position));
    }

    private static UnitController ChooseBuilder(BuildingController site, UnitController preferred)
    {
        IReadOnlyList<UnitController> side = preferred.BuildQueue!.Units.Of(preferred.Team);
        bool anyWilling = FindWilling(preferred, site) != null;
        UnitController best = preferred;
        float bestSeconds = float.MaxValue;
        for (int i = 0; i < side.Count; i++)
        {
            if (!CanBuild(side[i]) || side[i].BuildQueue is not { } work)
                continue;
            if ((!HasRoom(work) && !work.Holds(site)) || (anyWilling && Repairs(side[i])))
                continue;
            float seconds = work.SecondsUntilStart(site) - (side[i] == preferred ? NamedBonus : 0f);
            if (seconds >= bestSeconds)
                continue;
            best = side[i];
            bestSeconds = seconds;
        }
        return best;
    }

    private static bool Repairs(UnitController builder) => builder.BuildQueue!.RepairTarget != null;

    /// <summary>The builder, or somebody idle when it would have to leave a repair.</summary>
    private static UnitController SpareRepair(UnitController builder, BuildingController site) =>
        Repairs(builder) ? FindWilling(builder, site) ?? builder : builder;

    /// <summary>The nearest on the builder's side who has nothing to do.</summary>
    private static UnitController? FindWilling(UnitController builder, BuildingController site) =>
        FindFree(builder.BuildQueue!.Units, builder.BuildQueue.Buildings!, builder.Team, site.Position) is { BuildQueue.IsWilling: true } free
            ? free : null;

    private static bool HasRoom(UnitBuilder? work) => work != null && work.Queue.Count < UnitBuilder.Capacity;

    private static ResumeResult Queue(UnitController? builder, BuildingController site)
    {
        if (builder?.BuildQueue is not { } work)
            return ResumeResult.Failed;
        if (!work.Holds(site))
            QueuedOn(work.Units, site)?.BuildQueue!.Release(site);
        return work.Order(site) ? ResumeResult.Queued : ResumeResult.Failed;
    }
}

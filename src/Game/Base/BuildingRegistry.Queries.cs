/*
 * Answers questions about each side's buildings, mostly by walking that side's list afresh on each
 * call, so a change of state counts at once. Rubble stays in those lists until its slot is
 * vacated, which is why the loops test a building's state before they count or choose it. Power
 * works differently: RecomputePower stores totals per side, and the power queries read only those.
 * Whatever changes a building's state or owner must therefore recompute before anyone asks about
 * power, as Tick, Transfer and the layout and change handlers do.
 */
namespace Drovnik;

public sealed partial class BuildingRegistry
{
    /// <summary>
    /// The cast turns a negative index into a huge number, so one comparison rejects both -1 and an
    /// index equal to the length. The slot returned may be idle or hold rubble.
    /// </summary>
    public BuildingController? SlotAt(int index) => (uint)index < (uint)_slots.Length ? _slots[index] : null;

    /// <summary>All that the side has, sites and rubble included, in the order in which it came by them.</summary>
    public IReadOnlyList<BuildingController> Of(Team side) => _byTeam[(int)side];

    public int CountOperational(BuildingKind kind, Team side)
    {
        int count = 0;
        foreach (BuildingController building in _byTeam[(int)side])
            if (building.IsOperational && building.Profile.Kind == kind)
                count++;
        return count;
    }

    /// <summary>
    /// Stops at the first match, so it suits yes-or-no questions better than a count does.
    /// </summary>
    public bool HasOperational(BuildingKind kind, Team side)
    {
        foreach (BuildingController building in _byTeam[(int)side])
            if (building.IsOperational && building.Profile.Kind == kind)
                return true;
        return false;
    }

    /// <summary>Sites and working buildings.</summary>
    public int CountAlive(BuildingKind kind, Team side)
    {
        int count = 0;
        foreach (BuildingController building in _byTeam[(int)side])
            if (building.IsAlive && building.Profile.Kind == kind)
                count++;
        return count;
    }

    /// <inheritdoc cref="CountAlive(BuildingKind, Team)"/>
    public int CountAlive(Team side)
    {
        int count = 0;
        foreach (BuildingController building in _byTeam[(int)side])
            if (building.IsAlive)
                count++;
        return count;
    }

    /// <summary>The nearest site or working building.</summary>
    public BuildingController? Nearest(Team side, Vector3 point) => Nearest(side, point, building => building.IsAlive);

    /// <summary>
    /// The predicate is offered rubble too, so a caller who wants standing buildings must test for
    /// that. Null when nothing matches.
    /// </summary>
    public BuildingController? Nearest(Team side, Vector3 point, Predicate<BuildingController> match)
    {
        BuildingController? best = null;
        float bestDistance = float.MaxValue;
        foreach (BuildingController building in _byTeam[(int)side])
        {
            if (!match(building))
                continue;
            // Squares keep the order of distances (3 and 5 compare as 9 and 25), which spares the
            // root. Height counts as well.
            float distance = Vector3.DistanceSquared(building.Position, point);
            // On a tie the building that the side came by first stays.
            if (distance >= bestDistance)
                continue;
            best = building;
            bestDistance = distance;
        }
        return best;
    }

    /// <summary>The working building with the widest reach, beside which a new one is first offered.</summary>
    public BuildingController? BuildAreaAnchor(Team side)
    {
        BuildingController? best = null;
        // The null test lets the first working building in whatever its radius; after that only a
        // strictly wider one replaces it. With none working the result is null, and
        // BuildingPlacement then starts from the zero point.
        foreach (BuildingController building in _byTeam[(int)side])
            if (building.IsOperational && (best == null || building.Profile.BuildRadius > best.Profile.BuildRadius))
                best = building;
        return best;
    }

    public int DepotCount(Team side)
    {
        int count = 0;
        foreach (BuildingController building in _byTeam[(int)side])
            if (building.IsOperational && building.Profile.AcceptsOre)
                count++;
        return count;
    }

    /// <summary>Units of a kind in all the side's production queues.</summary>
    public int CountQueued(Team side, UnitKind kind)
    {
        int count = 0;
        foreach (BuildingController building in _byTeam[(int)side])
            if (building.IsAlive)
                count += building.Production.CountOf(kind);
        return count;
    }

    public int StalledCount(Team side)
    {
        int count = 0;
        foreach (BuildingController building in _byTeam[(int)side])
            if (building.Stalled)
                count++;
        return count;
    }

    /// <summary>Drills of all sides that draw on the field.</summary>
    public int DrillsOn(ResourceField field, BuildingController? except)
    {
        // A drill can pass itself as the exception to count only those it shares with; null leaves
        // nobody out.
        int count = 0;
        foreach (List<BuildingController> side in _byTeam)
            foreach (BuildingController building in side)
                if (building != except && building.IsAlive && building.Extractor?.Seam == field)
                    count++;
        return count;
    }

    public int PowerProduced(Team side) => _powerProduced[(int)side];
    public int PowerUsed(Team side) => _powerUsed[(int)side];
    public int PowerSurplus(Team side) => PowerProduced(side) - PowerUsed(side);
    /// <summary>
    /// An exact balance is enough: 50 produced and 50 used leave 0, which is not short.
    /// </summary>
    public bool PowerShort(Team side) => PowerSurplus(side) < 0;
    public bool Online(Team side) => !PowerShort(side);

    /// <summary>It is short of power, and will be when its sites are done.</summary>
    public bool NeedsPowerPlant(Team side)
    {
        // With a surplus of -30, a site that will produce 50 lifts the sum to 20, so no further
        // plant is called for.
        int surplus = PowerSurplus(side);
        foreach (BuildingController building in _byTeam[(int)side])
            if (building.State == BuildingState.UnderConstruction)
                surplus += building.Profile.PowerProduced;
        return surplus < 0;
    }

    /// <summary>How fast the side's sites rise: 1, or less while it is short of power.</summary>
    public float ConstructionRate(Team side) =>
        Online(side) ? 1f : Numbers.Clamp01(_config.LowPowerRate);

    /// <summary>Sites and rubble neither supply nor draw.</summary>
    private void RecomputePower()
    {
        // Sums from scratch instead of adjusting by differences, so extra calls do no harm.
        for (int team = 0; team < Teams.Count; team++)
        {
            int produced = 0, used = 0;
            foreach (BuildingController building in _byTeam[team])
            {
                if (!building.IsOperational)
                    continue;
                produced += building.Profile.PowerProduced;
                used += building.Profile.PowerUsed;
            }
            // Stored outside the inner loop, so a side that has lost its last building drops to
            // zero.
            _powerProduced[team] = produced;
            _powerUsed[team] = used;
        }
    }
}

/*
 * Decides on each call of Build what the base puts up next. A lost building of the order comes
 * first, then the next step of the order, then free growth, but a shortage of power or depots
 * pushes its own building in front. Place brings together builder, money and spot. The counters
 * _step, Rebuilt and Grown carry the progress between calls; they move when a site was placed, or
 * when a step of the order proves already met.
 */
namespace Drovnik;

// What the base builds next.
public sealed partial class BaseAI
{
    /// <summary>Slots for buildings that growth leaves to the other sides.</summary>
    private const int SlotsForOthers = 24;

    /// <summary>The most sites at once.</summary>
    private int MostOpenSites => Math.Clamp(Numbers.Round(3f * _profile.Commitment), 1, 3);

    /// <summary>Places at most one site. Whatever is missing ends the attempt; the next beat tries again.</summary>
    private void Build()
    {
        bool follows = _step < Depth;
        bool needsPower = NeedsPower();
        BuildingKind lost = LostStructure();
        BuildingKind kind = lost != BuildingKind.None ? lost : follows ? Order[_step] : GrowthKind();
        // A power shortage goes on even with nothing else to build, as it sets the kind itself
        // below.
        if (kind == BuildingKind.None && !needsPower)
            return;

        bool needsDepot = NeedsDepot();
        bool isPowerShort = !needsPower && IsPowerShortFor(kind);
        if (needsPower || isPowerShort)
            kind = BuildingKind.PowerPlant;
        else if (needsDepot)
            kind = CountAlive(BuildingKind.PowerPlant) == 0 ? BuildingKind.PowerPlant : BuildingKind.SupplyDepot;
        if (!CanBuild(kind))
            return;

        bool isUrgent = needsPower || needsDepot || isPowerShort || lost != BuildingKind.None;
        // An extra building already meets the step. If the order asks for a second plant and an
        // urgent one was added earlier, 2 alive against 1 wanted so far moves the order on without
        // paying.
        if (follows && !isUrgent && CountAlive(kind) > WantedSoFar(kind))
        {
            _step++;
            return;
        }

        // Plants and depots for a present shortage may exceed the limit; rebuilding, and a plant
        // needed only for the coming building, may not.
        if (!needsPower && !needsDepot && OpenSites() >= MostOpenSites)
            return;

        Spending spending = kind is BuildingKind.PowerPlant or BuildingKind.SupplyDepot ? Spending.Essential
            : follows || isUrgent ? Spending.Investment
            : Spending.Growth;
        if (!Place(kind, spending))
            return;

        if (kind == lost)
            Rebuilt++;
        // An urgent building does not advance the order, even if it is of the kind the step asks
        // for; the count above settles that on a later call.
        if (isUrgent)
            return;

        if (follows)
            _step++;
        else
            Grown++;
    }

    private bool Place(BuildingKind kind, Spending spending)
    {
        int credits = BuildingProfile.For(kind).Credits;
        UnitController? builder = null;
        if (_config.RequireBuilders)
        {
            builder = ConstructionCorps.FindFree(_units, _buildings, CommandedTeam, _home);
            if (builder == null)
                return false;
        }

        // Money is asked before the spot, whose search may try hundreds of points; PlaceSite comes
        // last because it creates the site.
        if (!CanSpend(credits, spending) || !FindSpot(kind, out Vector3 at, out float yaw)
            || Purchases.PlaceSite(kind, CommandedTeam, at, yaw, _buildings, _economy, out _) is not { } site)
            return false;

        if (_staff?.Defence.Answer == kind)
            _staff.Defence.NotePlaced();
        Spent += credits;
        ConstructionCorps.Assign(builder, site);
        BuildingsStarted++;
        return true;
    }

    /// <summary>Power is short, and no plant under way.</summary>
    private bool NeedsPower() =>
        _buildings.PowerShort(CommandedTeam)
        && CountAlive(BuildingKind.PowerPlant) == _buildings.CountOperational(BuildingKind.PowerPlant, CommandedTeam);

    /// <summary>Trucks have nowhere to unload, or only far from the ore.</summary>
    private bool NeedsDepot()
    {
        if (_economy == null)
            return false;
        if (_buildings.DepotCount(CommandedTeam) == 0)
            return CountAlive(BuildingKind.SupplyDepot) == 0;
        // Only the field nearest home matters, and two living depots end the expansion. A profile
        // distance below 20 m counts as 20.
        if (!_profile.Expands || CountAlive(BuildingKind.SupplyDepot) > 1 || _resources?.Nearest(_home, withOreOnly: true) is not { } ore)
            return false;

        IReadOnlyList<BuildingController> buildings = _buildings.Of(CommandedTeam);
        for (int i = 0; i < buildings.Count; i++)
            if (buildings[i] is { IsAlive: true, Profile.AcceptsOre: true }
                && ore.DistanceTo(buildings[i].Position) <= MathF.Max(20f, _profile.ExpandDistance))
                return false;
        return true;
    }

    /// <summary>Whether the building would need more power than there will be once all sites are finished.</summary>
    private bool IsPowerShortFor(BuildingKind kind)
    {
        // False too when no plant can be built, since Build would swap the kind for a plant and
        // then give up.
        if (kind == BuildingKind.None || BuildingProfile.For(kind).PowerUsed <= 0 || !CanBuild(BuildingKind.PowerPlant))
            return false;

        int surplus = _buildings.PowerSurplus(CommandedTeam);
        IReadOnlyList<BuildingController> buildings = _buildings.Of(CommandedTeam);
        for (int i = 0; i < buildings.Count; i++)
            if (buildings[i].State == BuildingState.UnderConstruction)
                surplus += buildings[i].Profile.PowerProduced - buildings[i].Profile.PowerUsed;
        // A need equal to the surplus is met. With 1 spare, a site that will yield 5 and a need of
        // 4, the 6 to come are enough and no plant is put in front.
        return surplus < BuildingProfile.For(kind).PowerUsed;
    }

    /// <summary>How many of a kind the steps before the present one asked for.</summary>
    private int WantedSoFar(BuildingKind kind)
    {
        int count = 0;
        for (int i = 0; i < _step; i++)
            if (Order[i] == kind)
                count++;
        return count;
    }

    /// <summary>The first kind of the order of which there are fewer than there were.</summary>
    private BuildingKind LostStructure()
    {
        // Covers only the steps already passed. With two barracks passed and one alive, that kind
        // is lost; kinds that cannot be built now are skipped, so they do not hold up the rest.
        for (int i = 0; i < _step; i++)
            if (CountAlive(Order[i]) < WantedSoFar(Order[i]) && CanBuild(Order[i]))
                return Order[i];
        return BuildingKind.None;
    }

    private BuildingKind GrowthKind()
    {
        if (Grown >= _profile.GrowthBuildings || _buildings.FreeSlots <= SlotsForOthers)
            return BuildingKind.None;
        // A finished base arms before it grows, or it falls to a poorer one that did.
        if (CountArmed() < 2 * _profile.WaveSize)
            return BuildingKind.None;
        if (_staff != null && _profile.AdaptsArmy && _staff.Defence.Answer is not BuildingKind.None and var answer && CanBuild(answer))
            return answer;

        // Without an economy the comparison with null is false, so the base does not count as
        // rich.
        bool isRich = _economy?.Credits(CommandedTeam) >= _profile.SpendFloor + 1200;
        if (isRich && CountAlive(BuildingKind.WarFactory) < _profile.FactoriesWanted && CanBuild(BuildingKind.WarFactory))
            return BuildingKind.WarFactory;

        for (int i = 0; i < Growth.Length; i++)
        {
            // Grown shifts the start, so growth goes round the list: with 4 entries and Grown at 5
            // the order tried is 1, 2, 3, 0.
            BuildingKind kind = Growth[(Grown + i) % Growth.Length];
            if (CanBuild(kind))
                return kind;
        }

        return BuildingKind.None;
    }

    private int OpenSites()
    {
        int count = 0;
        IReadOnlyList<BuildingController> buildings = _buildings.Of(CommandedTeam);
        for (int i = 0; i < buildings.Count; i++)
            if (buildings[i].State == BuildingState.UnderConstruction)
                count++;
        return count;
    }
}

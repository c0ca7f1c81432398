namespace Drovnik;

// Which units the base produces.
public sealed partial class BaseAI
{
    /// <summary>Armed units for each anti-aircraft vehicle.</summary>
    private const int AntiAirEvery = 7;

    /// <summary>Metres around the middle of the base within which enemies besiege it.</summary>
    private const float SiegeRadius = 45f;

    /// <summary>What an engineer or a gun in the base counts for, which is about a rifle squad.</summary>
    private const float IntruderPower = 1500f;

    private readonly int[] _orderScratch = new int[16];

    /// <summary>Whoever comes out without a gun dies at the door: all money goes into soldiers.</summary>
    private bool _isBesieged;

    private void Produce()
    {
        if (_profile.QueueDepth < 1)
            return;

        _isBesieged = IsBesieged();
        if (!_isBesieged)
            ProduceWorkers();
        if (_staff != null && _staff.NextSpecial(out UnitKind special))
            QueueAnywhere(special, Spending.Investment, Math.Max(2, _profile.QueueDepth + 1));
        if (!HasArmedEnough())
            ProduceArmy();
    }

    private void ProduceWorkers()
    {
        if (_config.RequireBuilders && NeedsBuilder())
            QueueAnywhere(UnitKind.Constructor, Spending.Essential);

        int trucks = CountLiving(UnitKind.Collector);
        if (trucks + CountQueued(UnitKind.Collector) < Math.Min(_profile.WantedCollectors, _step + 1))
            QueueAnywhere(UnitKind.Collector, trucks == 0 ? Spending.Essential : Spending.Investment);
    }

    /// <summary>All that a lower level can pay for would crush a beginner in the first wave.</summary>
    private bool HasArmedEnough() => !_isBesieged && _army?.HasPlenty() == true;

    private void ProduceArmy()
    {
        bool wantsAntiAir = WantsAntiAir();
        IReadOnlyList<BuildingController> buildings = _buildings.Of(CommandedTeam);
        for (int i = 0; i < buildings.Count; i++)
        {
            BuildingController building = buildings[i];
            if (!building.IsOperational || !building.Profile.CanProduce || building.Production.Count >= _profile.QueueDepth)
                continue;

            if (wantsAntiAir && Queue(building, UnitKind.Skyguard, Spending.Army))
                wantsAntiAir = false;
            else if (FavouritesAt(building) is > 0 and int count)
                QueueFavourite(building, count);
            else
                QueueAny(building);
        }
    }

    /// <summary>
    /// Writes the building's options that the side's adviser wants, the best first; returns their number. As long as he wants
    /// any, nothing else is queued: repair vehicles, cheaper than a yard's guns, would fill the army.
    /// </summary>
    private int FavouritesAt(BuildingController building) =>
        _profile.AdaptsArmy && _staff?.Composition is { HasDecided: true } composition
            ? composition.Order(building.Profile.Produces, _orderScratch)
            : 0;

    private void QueueFavourite(BuildingController building, int count)
    {
        for (int i = 0; i < count; i++)
            if (QueueForArmy(building, building.Profile.Produces[_orderScratch[i]].Unit))
                return;
    }

    private void QueueAny(BuildingController building)
    {
        ProductionOption[] options = building.Profile.Produces;
        for (int i = options.Length - 1; i >= 0; i--)
            if (QueueForArmy(building, options[i].Unit))
                return;
    }

    private bool QueueForArmy(BuildingController building, UnitKind kind) =>
        kind is not (UnitKind.Collector or UnitKind.Constructor or UnitKind.Skyguard or UnitKind.Engineer)
        && Queue(building, kind, Spending.Army);

    /// <summary>At the first building that takes the order.</summary>
    private void QueueAnywhere(UnitKind kind, Spending spending, int mostQueued = int.MaxValue)
    {
        IReadOnlyList<BuildingController> buildings = _buildings.Of(CommandedTeam);
        for (int i = 0; i < buildings.Count; i++)
            if (buildings[i].IsOperational && buildings[i].Production.Count < mostQueued && Queue(buildings[i], kind, spending))
                return;
    }

    private bool Queue(BuildingController building, UnitKind kind, Spending spending)
    {
        int credits = UnitProfile.Template(kind).Cost;
        if (!CanSpend(credits, spending)
            || !Purchases.QueueUnit(kind, CommandedTeam, building, _buildings, _economy, _reserve, out _))
            return false;

        UnitsQueued++;
        Spent += credits;
        return true;
    }

    /// <summary>There is work, and too few hands for it.</summary>
    private bool NeedsBuilder()
    {
        if (_step >= Depth && Grown >= _profile.GrowthBuildings && LostStructure() == BuildingKind.None && OpenSites() == 0)
            return false;

        int queued = CountQueued(UnitKind.Constructor);
        int wanted = Math.Min(_profile.BuildersWanted, _step / 3 + 1);
        if (wanted > 1 && _step > 1 && ConstructionCorps.CountAvailable(_units, CommandedTeam) + queued < wanted)
            return true;
        return queued == 0 && ConstructionCorps.FindFree(_units, _buildings, CommandedTeam, _home) == null;
    }

    private bool WantsAntiAir()
    {
        int armed = CountArmed();
        return armed > 5
            && CountLiving(UnitKind.Skyguard) + CountQueued(UnitKind.Skyguard) < (armed + AntiAirEvery - 1) / AntiAirEvery;
    }

    /// <summary>Enemies at least half as strong as the whole army stand in the base, which can still arm itself.</summary>
    private bool IsBesieged()
    {
        float threat = 0f;
        foreach (Team side in Teams.All)
            if (Teams.AreHostile(CommandedTeam, side))
                threat += ThreatOf(side);
        return threat > 0f && threat >= 0.5f * ArmyPower() && CanArm();
    }

    /// <summary>The power of what a hostile side has in the base: soldiers, engineers, who take one building after the other, and guns.</summary>
    private float ThreatOf(Team side)
    {
        Vector3 centre = Centre;
        float threat = 0f;
        IReadOnlyList<UnitController> units = _units.Of(side);
        for (int i = 0; i < units.Count; i++)
            if (!units[i].IsDead && Targeting.PlanarDistance(units[i].Position, centre) <= SiegeRadius)
                threat += units[i].Profile.CanCapture ? IntruderPower : units[i].Power;

        // A beginner may build his guns where he likes.
        IReadOnlyList<BuildingController> buildings = _profile.Level == AIDifficulty.Easy ? [] : _buildings.Of(side);
        for (int i = 0; i < buildings.Count; i++)
            if (buildings[i] is { IsAlive: true, Profile.IsDefence: true } gun && Targeting.PlanarDistance(gun.Position, centre) <= SiegeRadius)
                threat += IntruderPower;
        return threat;
    }

    private float ArmyPower()
    {
        float power = 0f;
        IReadOnlyList<UnitController> units = _units.Of(CommandedTeam);
        for (int i = 0; i < units.Count; i++)
            power += units[i].Power;
        return power;
    }

    private bool CanArm()
    {
        IReadOnlyList<BuildingController> buildings = _buildings.Of(CommandedTeam);
        for (int i = 0; i < buildings.Count; i++)
            if (buildings[i] is { IsOperational: true, IsPowered: true, Profile.Kind: BuildingKind.Barracks or BuildingKind.WarFactory })
                return true;
        return false;
    }

    private int CountArmed()
    {
        int count = 0;
        IReadOnlyList<UnitController> units = _units.Of(CommandedTeam);
        for (int i = 0; i < units.Count; i++)
            if (units[i] is { IsDead: false, Profile.Armed: true })
                count++;
        return count;
    }

    private int CountLiving(UnitKind kind)
    {
        int count = 0;
        IReadOnlyList<UnitController> units = _units.Of(CommandedTeam);
        for (int i = 0; i < units.Count; i++)
            if (!units[i].IsDead && units[i].Profile.Kind == kind)
                count++;
        return count;
    }

    private int CountQueued(UnitKind kind) => _buildings.CountQueued(CommandedTeam, kind);
}

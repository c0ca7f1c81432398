namespace Drovnik;

/// <summary>
/// What each order does. A refusal changes nothing; the local player, and nobody else, reads why on the overlay.
/// A handler must be done with the gathered units before it gathers again.
/// </summary>
public sealed partial class MatchDirector
{
    /// <summary>Height above the sea that an ordered point must have.</summary>
    private const float LandMargin = 1.1f;

    /// <summary>Who is no more than this farther from the target than the first of his group has arrived with him.</summary>
    private const float CloseUpDistance = 20f;

    /// <summary>Units come to a target as one group when the cosine between their ways is at least this.</summary>
    private const float SameWay = 0.7f;

    /// <summary>Metres from the middle of a group; a larger one has to walk farther.</summary>
    private const float ShortestPatrol = 12f;

    private static readonly Color SiteRing = new(0.45f, 1f, 0.72f, 0.95f);

    private GameBootstrap Game => _game!;
    private HeightField Ground => Game.Map.Height;

    private void Dispatch(Team side, in MatchCommand command)
    {
        switch (command.Kind)
        {
            case MatchCommandKind.Move: DoMove(side, command); break;
            case MatchCommandKind.AttackUnit: DoAttackUnit(side, command); break;
            case MatchCommandKind.AttackBuilding: DoAttackBuilding(side, command); break;
            case MatchCommandKind.Stop: DoStop(side, command); break;
            case MatchCommandKind.HoldFire: DoHoldFire(side, command); break;
            case MatchCommandKind.Harvest: DoHarvest(side, command); break;
            case MatchCommandKind.AttackMove: DoAttackMove(side, command); break;
            case MatchCommandKind.Patrol: DoPatrol(side, command); break;
            case MatchCommandKind.Guard: DoGuard(side, command); break;
            case MatchCommandKind.RepairBuilding: DoRepair(side, command); break;
            case MatchCommandKind.EditBuildQueue: DoEditBuildQueue(side, command); break;
            case MatchCommandKind.PlaceBuilding: DoPlace(side, command); break;
            case MatchCommandKind.Produce: DoProduce(side, command); break;
            case MatchCommandKind.CancelQueueItem: DoCancelQueueItem(side, command); break;
            case MatchCommandKind.SetRally: DoRally(side, command); break;
            case MatchCommandKind.ResumeConstruction: DoResume(side, command); break;
            case MatchCommandKind.CancelConstruction: DoCancelConstruction(side, command); break;
            case MatchCommandKind.Barrage: Game.Powers.Order(side, command.Point); break;
            case MatchCommandKind.Capture: DoCapture(side, command); break;
            default:
                if (Enum.IsDefined(command.Kind)) // a number that is no kind changes nothing
                    throw new InvalidOperationException($"no handler for the order {command.Kind}");
                break;
        }
    }

    private void DoMove(Team side, in MatchCommand command)
    {
        List<UnitController> units = Gather(side, command);
        if (units.Count == 0)
            return;

        Vector3 to = SaneDestination(units, command.Point);
        StandDownOrders(units);
        foreach (UnitController unit in units)
            unit.Harvester?.NotePlayerOrder();
        MoveInFormation(units, to);
    }

    private void DoAttackUnit(Team side, in MatchCommand command)
    {
        UnitController? target = Game.Units.ById(command.Target);
        if (target == null)
            return;

        List<UnitController> units = GatherArmed(side, command);
        units.RemoveAll(unit => !Targeting.IsValidTarget(unit, target));
        StandDownOrders(units);
        foreach (UnitController unit in units)
            unit.Combat.OrderAttack(target);
        FormationManager.FanOut(units, target.Position);
    }

    private void DoAttackBuilding(Team side, in MatchCommand command)
    {
        BuildingController? target = Game.Buildings.SlotAt(command.Target);
        if (target == null || !Targeting.IsValidTarget(side, target))
            return;

        List<UnitController> armed = GatherArmed(side, command), units = armed.FindAll(unit => Targeting.IsValidTarget(unit, target));
        StandDownOrders(units);
        if (command.Flag) // what stands around it comes next; a sortie has one target
            Advance(armed.FindAll(static unit => !IsSortieJet(unit)), target.Position);
        foreach (UnitController unit in units)
            unit.Combat.OrderAttack(target);
        FormationManager.FanOut(units, target.Position, target.Profile.BoundingRadius);
    }

    /// <summary>
    /// What these were sent at is gone. Nobody drives on into the enemy without an order: they stop. But when one of them has
    /// got there, the others come as near as he, each group on its own side, or one click would leave an army along the road.
    /// </summary>
    private void EndAttack(List<UnitController> sent, Vector3 place, float radius)
    {
        if (Game.IsMachineSide(sent[0].Team)) // it has its own plans
            return;

        foreach (UnitController unit in sent)
            unit.Movement.Stop();

        // A jet only flies past, and where a helicopter has got a tank may not.
        bool allFly = sent.TrueForAll(static unit => unit.Profile.Flies);
        List<UnitController> there = sent.FindAll(unit => IsThere(unit) && !unit.Profile.FixedWing && (allFly || !unit.Profile.Flies));
        if (there.Count == 0)
            return;

        float first = there.Min(DistanceOf);
        sent.RemoveAll(unit => IsThere(unit) || DistanceOf(unit) <= first + CloseUpDistance);
        while (sent.Count > 0)
        {
            Vector3 way = WayTo(sent[0]);
            List<UnitController> group = sent.FindAll(unit => Vector3.Dot(way, WayTo(unit)) >= SameWay);
            sent.RemoveAll(group.Contains);
            MoveInFormation(group, SaneDestination(group, place + way * (first + 0.5f * CloseUpDistance)));
        }

        float DistanceOf(UnitController unit) => Targeting.PlanarDistance(unit.Position, place);
        Vector3 WayTo(UnitController unit) => Planar.Direction(place, unit.Position);
        bool IsThere(UnitController unit) => DistanceOf(unit) <= unit.Combat.Range + radius;
    }

    /// <summary>Those who can attack. The others go on with what they do.</summary>
    private List<UnitController> GatherArmed(Team side, in MatchCommand command)
    {
        List<UnitController> units = Gather(side, command);
        units.RemoveAll(static unit => !unit.Profile.Armed);
        return units;
    }

    private void DoStop(Team side, in MatchCommand command)
    {
        List<UnitController> units = Gather(side, command);
        bool onlyTrucks = units.TrueForAll(static unit => unit.Harvester != null); // with an army's, the income would end unnoticed
        StandDownOrders(units);
        foreach (UnitController unit in units)
        {
            unit.Movement.Stop();
            unit.BuildQueue?.Stop();
            if (onlyTrucks)
                unit.Harvester!.Stop();
        }
    }

    private void DoHoldFire(Team side, in MatchCommand command)
    {
        foreach (UnitController unit in Gather(side, command))
        {
            unit.Combat.AutoEngage = !command.Flag;
            if (command.Flag)
                unit.Combat.BreakOff();
        }
    }

    private void DoHarvest(Team side, in MatchCommand command)
    {
        List<UnitController> units = Gather(side, command);
        if (units.Count == 0)
            return;

        ResourceField? field = Game.Resources.At(command.Index);
        StandDownOrders(units);
        int accepted = 0;
        foreach (UnitController unit in units)
        {
            if (unit.Harvester is not { } harvester)
                continue;

            if (field != null && harvester.OrderTo(field))
                accepted++;
            else
                harvester.NotePlayerOrder();
        }

        if (accepted < units.Count)
            MoveInFormation(units, SaneDestination(units, command.Point));
    }

    private void DoAttackMove(Team side, in MatchCommand command) => Advance(GatherArmed(side, command), command.Point);

    /// <summary>Ends holding fire, or the units would drive into the enemy and be shot.</summary>
    private void Advance(List<UnitController> units, Vector3 point)
    {
        MoveUnderOrders(units, point, (unit, orders, goal) => orders.AttackMove(OnGround(SlotOf(unit, goal)), OnGround(goal)));
        foreach (UnitController unit in units)
            unit.Combat.AutoEngage = true;
    }

    /// <summary>A group that is to patrol to a place in its own midst guards it instead: it would mill about there for ever.</summary>
    private void DoPatrol(Team side, in MatchCommand command)
    {
        List<UnitController> units = GatherWatch(side, command);
        Vector3 middle = FormationManager.CentreOf(units);
        float midst = MidstOf(units, middle);
        MoveUnderOrders(units, command.Point, (unit, orders, goal) =>
        {
            Vector3 slot = OnGround(SlotOf(unit, goal));
            if (Targeting.PlanarDistance(middle, goal) < midst)
                orders.Guard(slot);
            else
                orders.Patrol(OnGround(unit.Position), slot);
        });

        List<UnitController> patrol = units.FindAll(static unit => unit.Orders is { Kind: StandingOrder.Patrol });
        foreach (UnitController unit in units)
            unit.Support?.Follow(patrol);
    }

    /// <summary>How far from its middle a place is still in the midst of a group; 0 when its units don't stand together.</summary>
    private float MidstOf(List<UnitController> units, Vector3 middle)
    {
        float midst = MathF.Max(ShortestPatrol, 0.5f * MathF.Sqrt(units.Count) * FormationManager.SpacingFor(units, Game.Config));
        return units.Sum(unit => Targeting.PlanarDistance(unit.Position, middle)) < 2f * midst * units.Count ? midst : 0f;
    }

    /// <summary>Sends the units off together, then gives a standing order to each that can have one.</summary>
    private void MoveUnderOrders(List<UnitController> units, Vector3 point, Action<UnitController, UnitOrders, Vector3> give)
    {
        if (units.Count == 0)
            return;

        StandDownOrders(units);
        Vector3 goal = MoveInFormation(units, SaneDestination(units, point));
        foreach (UnitController unit in units)
        {
            if (unit.Orders is { } orders && !IsSortieJet(unit))
                give(unit, orders, goal);
        }

        FormationManager.PaceTogether(units, Game.Config);
    }

    /// <summary>
    /// Those who can patrol or guard. A jet with an airfield would bomb the place; builders, trucks and engineers stay at their work.
    /// </summary>
    private List<UnitController> GatherWatch(Team side, in MatchCommand command)
    {
        List<UnitController> units = Gather(side, command);
        units.RemoveAll(static unit => IsSortieJet(unit) || unit.Profile.CanBuild || unit.Profile.CanHarvest || unit.Capturer?.Target != null);
        return units;
    }

    private void DoGuard(Team side, in MatchCommand command)
    {
        List<UnitController> units = GatherWatch(side, command);
        switch (command.Sub)
        {
            case GuardBuilding:
                if (Owned(side, command.Target) is { } building)
                    Post(units, building.Position, orders => orders.Guard(building));
                break;
            case GuardUnit:
                if (Game.Units.ById(command.Target) is { IsDead: false } friend && friend.Team == side)
                    PostAround(friend, units);
                break;
            default:
                MoveUnderOrders(units, command.Point, (unit, orders, goal) => orders.Guard(OnGround(SlotOf(unit, goal))));
                break;
        }
    }

    private void PostAround(UnitController friend, List<UnitController> units)
    {
        if (friend.Mission is { Active: true, Home: { } airfield }) // they would run after it on its sorties
        {
            Post(units, airfield.Position, orders => orders.Guard(airfield));
            return;
        }

        if (units.Exists(unit => unit != friend && unit.Orders != null))
        {
            units.Remove(friend);
            Post(units, friend.Position, orders => orders.Guard(friend));
        }
        else // he is the only one who can guard
        {
            Post(units, friend.Position, orders => orders.Guard(OnGround(friend.Position)));
        }

        foreach (UnitController unit in units)
            unit.Support?.Follow([friend]);
    }

    /// <summary>Repair vehicles drive there with the guards. Whoever can't guard goes on with what he does.</summary>
    private void Post(List<UnitController> units, Vector3 place, Action<UnitOrders> guard)
    {
        units.RemoveAll(static unit => unit.Orders == null && unit.Support == null);
        StandDownOrders(units);
        List<UnitController> unarmed = units.FindAll(static unit => unit.Orders == null);
        MoveInFormation(unarmed, SaneDestination(unarmed, place));
        foreach (UnitController unit in units)
        {
            if (unit.Orders is { } orders)
                guard(orders);
        }
    }

    private void DoRepair(Team side, in MatchCommand command)
    {
        BuildingController? target = Owned(side, command.Target);
        if (target == null)
            return;

        int accepted = 0;
        foreach (UnitController unit in Gather(side, command))
        {
            if (unit.BuildQueue?.OrderRepair(target) == true)
                accepted++;
        }

        if (accepted > 0)
            Tell(side, Loc.F("dozer.repairing", Names.Building(target.Profile.Kind)));
        else
            Tell(side, Loc.Get(target.Health?.IsFull == true ? "flash.norepair" : "flash.needdozer"));
    }

    private void DoEditBuildQueue(Team side, in MatchCommand command)
    {
        List<UnitController> units = Gather(side, command);
        if (units.Count == 0 || units[0].BuildQueue is not { } queue)
            return;

        if (command.Flag)
            queue.MoveUp(command.Index);
        else
            queue.RemoveAt(command.Index);
    }

    private void DoPlace(Team side, in MatchCommand command)
    {
        BuildingKind kind = (BuildingKind)command.Sub;
        if (!Game.Config.BaseBuilding || !Enum.IsDefined(kind))
            return;

        UnitController? builder = Game.Units.ById(command.Target);
        if (builder != null && builder.Team != side)
        {
            Rejected++;
            builder = null;
        }

        if (!ConstructionCorps.CanBuild(builder))
            builder = ConstructionCorps.FindForQueue(Game.Units, Game.Buildings, side, command.Point);

        BuildingController? site = BuildingPlacement.Commit(kind, side, builder, Game.Buildings, Game.Economy, Game.Config,
            Ground, OnGround(command.Point), command.Yaw, out _);
        if (site == null || side != Game.LocalTeam)
            return;

        float radius = site.Profile.BoundingRadius;
        Game.Markers.Spawn(site.Position, radius * 2.2f, 0.9f, SiteRing);
        Game.Effects.Construction(site.Position, radius * 0.8f);
    }

    private void DoProduce(Team side, in MatchCommand command)
    {
        BuildingController? building = Owned(side, command.Target);
        if (building != null)
            Game.RequestProduction(side, building, (UnitKind)command.Sub);
    }

    private void DoCancelQueueItem(Team side, in MatchCommand command)
    {
        BuildingController? building = Owned(side, command.Target);
        if (building == null)
            return;

        int before = Game.Economy.Credits(side);
        if (!building.CancelAt(command.Index))
            return;

        int refund = Game.Economy.Credits(side) - before;
        if (refund > 0)
            Tell(side, Loc.F("flash.cancelled", Economy.Format(refund)));
    }

    private void DoRally(Team side, in MatchCommand command)
    {
        BuildingController? building = Owned(side, command.Target);
        if (building == null || !building.Profile.CanProduce)
            return;

        switch (command.Sub)
        {
            case RallyAddWaypoint: building.AddRallyWaypoint(SaneRally(building, command.Point)); break;
            case RallyMoveMode: building.SetRallyMode(RallyMode.Move); break;
            case RallyAttackMode: building.SetRallyMode(RallyMode.AttackMove); break;
            default: building.SetRallyPoint(SaneRally(building, command.Point)); break;
        }
    }

    /// <summary>
    /// The host doesn't report rally paths, so a client keeps its own copy for the player's eyes; nothing is simulated
    /// from it.
    /// </summary>
    private void MirrorRally(in MatchCommand command)
    {
        if (Game.IsMirror && Game.Buildings.SlotAt(command.Target)?.Team == Game.LocalTeam)
            DoRally(Game.LocalTeam, command);
    }

    private void DoResume(Team side, in MatchCommand command)
    {
        BuildingController? site = Owned(side, command.Target);
        if (site is not { State: BuildingState.UnderConstruction })
            return;

        List<UnitController> named = Gather(side, command);
        if (site.BuilderOnSite && named.Count == 0)
            return;

        ResumeResult result = ConstructionCorps.ResumeOrQueue(Game.Units, Game.Buildings, site, named);
        Tell(side, Loc.Get(result switch
        {
            ResumeResult.Started => "flash.resumed",
            ResumeResult.Queued => "flash.resume.queued",
            _ => "place.nodozer",
        }));
    }

    private void DoCancelConstruction(Team side, in MatchCommand command)
    {
        BuildingController? site = Owned(side, command.Target);
        if (site is not { State: BuildingState.UnderConstruction })
            return;

        int paid = site.PaidCredits;
        if (site.CancelConstruction())
            Tell(side, Loc.F("flash.cleared", Economy.Format(paid)));
    }

    private void DoCapture(Team side, in MatchCommand command)
    {
        BuildingController? target = Game.Buildings.SlotAt(command.Target);
        if (target is not { IsCapturable: true } || !Teams.AreHostile(side, target.Team))
            return;

        List<UnitController> units = Gather(side, command);
        units.RemoveAll(static unit => unit.Capturer == null);
        StandDownOrders(units);
        foreach (UnitController unit in units)
            unit.Capturer!.Order(target);
    }

    /// <summary>The living building of the side in that slot; another side's counts as rejected.</summary>
    private BuildingController? Owned(Team side, int slot)
    {
        BuildingController? building = Game.Buildings.SlotAt(slot);
        if (building is not { IsAlive: true })
            return null;
        if (building.Team == side)
            return building;

        Rejected++;
        return null;
    }

    private Vector3 OnGround(Vector3 point) => Ground.OnGround(point);

    /// <summary>The wanted point, or land near it as seen from the group.</summary>
    private Vector3 SaneDestination(List<UnitController> units, Vector3 wanted)
    {
        FormationManager.SnapToLand(Ground, FormationManager.CentreOf(units), ref wanted, LandMargin);
        return wanted;
    }

    private Vector3 SaneRally(BuildingController building, Vector3 wanted)
    {
        FormationManager.SnapToLand(Ground, building.Position, ref wanted, LandMargin);
        return OnGround(wanted);
    }

    /// <summary>Gives each unit a slot and a route, and returns where the group as a whole goes.</summary>
    private Vector3 MoveInFormation(List<UnitController> units, Vector3 to)
    {
        Vector3 goal = FormationManager.IssueMoveOrder(units, to, Game.Config, Ground, _slots, SlotTest);
        foreach (UnitController unit in units)
            unit.BuildQueue?.NoteRoute();
        return goal;
    }

    private static Vector3 SlotOf(UnitController unit, Vector3 goal) =>
        unit.Movement.HasOrder ? unit.Movement.Destination : goal;

    private static bool IsSortieJet(UnitController unit) => unit.Mission is { Active: true };

    /// <summary>
    /// A direct order ends the attack, standing orders, captures and escorts that came before it. Builders put their queue aside
    /// only when it leads them away.
    /// </summary>
    private static void StandDownOrders(List<UnitController> units)
    {
        foreach (UnitController unit in units)
        {
            unit.Combat.CancelOrderedTarget();
            unit.Orders?.Clear();
            unit.BuildQueue?.NotePlayerOrder();
            unit.Capturer?.Cancel();
            unit.Support?.Follow([]);
        }
    }

    private void Tell(Team side, string text)
    {
        if (side == Game.LocalTeam)
            Game.UI.Flash(text);
    }
}

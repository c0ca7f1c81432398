/*
 * Checks MatchDirector, through which orders to units and buildings pass. The Issue methods build
 * a MatchCommand; with authority it is executed here and recorded or rejected, while a client
 * hands it to Sender and waits. Most tests start a round, deploy units with the helpers below,
 * issue orders, let the fixture run some seconds and then look at standing orders, targets or
 * positions. The distances and times belong together, so a change of unit speed or map can upset
 * them.
 */
namespace Drovnik.Tests;

public sealed class MatchDirectorTests : IDisposable
{
    private readonly GameFixture _fixture = new();
    private GameBootstrap Game => _fixture.Game;
    private MatchDirector Director => Game.Director;

    public void Dispose() => _fixture.Dispose();

    private List<UnitController> Deploy(Team side, int count, UnitKind kind = UnitKind.Vanguard)
    {
        List<UnitController> units = new();
        for (int i = 0; i < count; i++)
            units.Add(Game.ReserveOf(side)!.Deploy(kind, Game.HomeOf(side), 0f)!);
        return units;
    }

    private BuildingController Build(BuildingKind kind, Team side)
    {
        // Buildings go up in a line from home towards the middle, 14 apart, so they don't overlap:
        // with two alive, the next stands 28 out. The count covers living buildings only, so after
        // a loss a place could be used twice.
        Vector3 towardsMiddle = Planar.Direction(Game.HomeOf(side), Game.Map.RingCenter);
        int standing = Game.Buildings.CountAlive(side);
        return Game.Buildings.Place(kind, side, Game.HomeOf(side) + towardsMiddle * (14 * standing), 0f, instant: true)!;
    }

    [Fact]
    public void An_order_carries_the_first_192_living_units_that_have_an_id()
    {
        _fixture.Start();
        List<UnitController> units = Deploy(Team.Player, 250);
        // Ids follow the order of deployment from 1, so the unit at index i has id i + 1. The
        // expected ids below rest on this.
        Assert.Equal((1, 250), (units[0].NetId, units[^1].NetId));
        units[4].Health.Kill(null);
        units[8].SetNetId(0);

        ushort[] ids = Director.Ids(units);

        // Ids 5 and 9 drop out, the first by death and the second by losing its id. The 192nd that
        // remains is therefore 194 and not 192.
        Assert.Equal((192, 1, 194), (ids.Length, ids[0], ids[^1]));
    }

    [Fact]
    public void Orders_that_make_no_sense_are_dropped_and_counted()
    {
        _fixture.Start();
        UnitController unit = Deploy(Team.Player, 1)[0];
        // X, Z and Yaw keep their defaults, so each bad order below differs from a valid one in a
        // single value.
        MatchCommand move = MatchCommand.For(MatchCommandKind.Move) with { Units = [(ushort)unit.NetId] };

        foreach (float nowhere in new[] { float.NaN, float.PositiveInfinity, 1e9f })
        {
            Director.Execute(move with { X = nowhere });
            Director.Execute(move with { Z = nowhere });
        }

        Director.Execute(move with { Yaw = float.NaN });
        // Three bad numbers in X and in Z make 6, and the yaw makes 7. Rejected orders must not
        // reach the recorder.
        Assert.Equal((0, 7, 0), (Director.Executed, Director.Rejected, Director.Recorder.Count));
        Assert.False(unit.Movement.HasOrder);

        // A repeated id and an unknown one don't spoil the order: it runs once for the unit that
        // exists.
        Director.Execute(move with { X = 10, Units = [(ushort)unit.NetId, (ushort)unit.NetId, 999] });
        Assert.Equal((1, 7, 1), (Director.Executed, Director.Rejected, Director.Recorder.Count));
        Assert.True(unit.Movement.HasOrder);
    }

    [Fact]
    public void Every_kind_of_order_has_a_handler_and_a_number_that_is_no_kind_changes_nothing()
    {
        _fixture.Start();
        // 15 is cast in as a number without a kind. It counts as executed and recorded like the
        // others, so the expected counts include it.
        MatchCommandKind[] kinds = [.. Enum.GetValues<MatchCommandKind>().Where(kind => kind != MatchCommandKind.None), (MatchCommandKind)15];
        Assert.All(kinds, kind => Director.Execute(MatchCommand.For(kind)));
        Assert.Equal((kinds.Length, 0, kinds.Length), (Director.Executed, Director.Rejected, Director.Recorder.Count));
    }

    [Fact]
    public void A_side_commands_its_own_units_only()
    {
        _fixture.Start();
        UnitController own = Deploy(Team.Player, 1)[0], other = Deploy(Team.Enemy, 1)[0];

        // The order names a foreign unit. That raises Rejected by one, yet the player's own unit
        // still obeys, so the order is not dropped as a whole.
        Director.IssueMove([own, other], Vector3.Zero);

        Assert.Equal(1, Director.Rejected);
        Director.IssueAttackMove([own, other], Vector3.Zero);
        Assert.Equal(2, Director.Rejected);
        Assert.True(own.Movement.HasOrder);
        Assert.False(other.Movement.HasOrder);
    }

    [Fact]
    public void An_attacking_group_keeps_together()
    {
        _fixture.Start();
        UnitController fast = Deploy(Team.Player, 1, UnitKind.Ranger)[0], slow = Deploy(Team.Player, 1, UnitKind.RifleSquad)[0];
        Director.IssueAttackMove([fast, slow], Game.HomeOf(Team.Enemy));
        // The faster unit is held to the top speed of the slowest in the group.
        Assert.Equal(slow.Profile.MaxSpeed, fast.Movement.PaceCap);
    }

    /// <summary>They would bomb the place that the others watch.</summary>
    [Fact]
    public void Jets_stay_parked_when_an_army_is_to_guard_or_patrol()
    {
        _fixture.Start();
        Build(BuildingKind.Airfield, Team.Player);
        UnitController tank = Deploy(Team.Player, 1)[0], jet = Deploy(Team.Player, 1, UnitKind.Falcon)[0];
        Vector3 near = Game.HomeOf(Team.Player) + new Vector3(30f, 0f, 0f);

        // IsReady stays true while the jet is parked. The attack move at the end sends the same
        // jet up, which shows that it could have flown before.
        Director.IssueGuard([tank, jet], near);
        Assert.Equal((StandingOrder.Guard, true), (tank.Orders!.Kind, jet.Mission!.IsReady));
        Director.IssuePatrol([tank, jet], near);
        Assert.Equal((StandingOrder.Patrol, true), (tank.Orders.Kind, jet.Mission.IsReady));
        Director.IssueAttackMove([tank, jet], near);
        Assert.Equal(AirPhase.TakingOff, jet.Mission.Phase);
    }

    /// <summary>An order that somebody can't carry out leaves him at what he does.</summary>
    [Fact]
    public void Whoever_cannot_attack_or_guard_goes_on_with_his_own()
    {
        _fixture.Start();
        BuildingController plant = Build(BuildingKind.PowerPlant, Team.Enemy);
        UnitController tank = Deploy(Team.Player, 1)[0], flak = Deploy(Team.Player, 1, UnitKind.Skyguard)[0];
        UnitController engineer = Deploy(Team.Player, 1, UnitKind.Engineer)[0], helicopter = Deploy(Team.Enemy, 1, UnitKind.Hornet)[0];
        // Gives the tank a patrol and the engineer a capture, so that an order which wrongly
        // reaches them would visibly replace something.
        Director.IssuePatrol([tank, flak], Vector3.Zero);
        Director.IssueCapture([engineer], plant);

        Director.IssueAttack([tank, flak, engineer], helicopter);
        // Only the flak can take on the helicopter; the tank keeps its patrol.
        Assert.Equal((StandingOrder.Patrol, helicopter), (tank.Orders!.Kind, flak.Combat.Target));
        Director.IssueAttack([tank, flak, engineer], plant);
        // Now it is the other way round: the tank takes the building and the flak keeps the
        // helicopter as its target.
        Assert.Equal((plant, helicopter), (tank.Combat.TargetBuilding, flak.Combat.Target));
        Director.IssueGuard([tank, engineer], flak);
        Assert.Equal((flak, helicopter, plant), (tank.Orders.GuardedUnit, flak.Combat.Target, engineer.Capturer!.Target));
        Director.IssuePatrol([tank, engineer], Vector3.Zero);
        Assert.Equal((StandingOrder.Patrol, plant), (tank.Orders.Kind, engineer.Capturer.Target));

        Game.Buildings.Transfer(plant, Team.Player); // a guest's order may come a moment too late
        // The plant has just changed hands and is the player's own, so the attack is ignored and
        // the patrol goes on.
        Director.IssueAttack([tank], plant, andAround: true);
        Assert.Equal(StandingOrder.Patrol, tank.Orders.Kind);
    }

    [Fact]
    public void Repair_vehicles_keep_with_the_others_patrol_and_with_whoever_these_guard()
    {
        _fixture.Start();
        BuildingController plant = Build(BuildingKind.PowerPlant, Team.Player);
        Vector3 home = Game.HomeOf(Team.Player), way = Planar.Direction(home, Game.Map.RingCenter);
        List<UnitController> tanks = Deploy(Team.Player, 2);
        UnitController medic = Deploy(Team.Player, 1, UnitKind.Warden)[0];
        Director.IssueMove([tanks[0]], home + way * 40f);
        // The medic shares a guard order with tanks[1], and both are to follow tanks[0]. It must
        // still be near after the second move, which leads 40 further out.
        Director.IssueGuard([tanks[1], medic], tanks[0]);
        _fixture.Run(20);
        Director.IssueMove([tanks[0]], home + way * 80f);
        _fixture.Run(20);
        Assert.InRange(Targeting.PlanarDistance(tanks[0], medic), 0f, 15f);

        Director.IssueGuard([tanks[1], medic], plant);
        _fixture.Run(20);
        Assert.InRange(Targeting.PlanarDistance(plant.Position, medic.Position), 0f, 20f);

        // The guarded tank is itself in the group. The medic must still take it as the one to
        // follow.
        Director.IssueGuard([tanks[0], medic], tanks[0]);
        Director.IssueMove([tanks[0]], home + way * 40f);
        _fixture.Run(20);
        Assert.InRange(Targeting.PlanarDistance(tanks[0], medic), 0f, 15f);

        Director.IssuePatrol([medic, tanks[0]], home + way * 120f);
        _fixture.Run(24); // there and back
        Assert.Equal(1, tanks[0].Orders!.PatrolLegs);
        Assert.InRange(Targeting.PlanarDistance(tanks[0], medic), 0f, 25f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_repair_vehicle_stays_with_the_patrol_when_its_first_unit_falls_or_is_sent_elsewhere(bool falls)
    {
        _fixture.Start();
        Vector3 home = Game.HomeOf(Team.Player), way = Planar.Direction(home, Game.Map.RingCenter);
        List<UnitController> tanks = Deploy(Team.Player, 2);
        UnitController medic = Deploy(Team.Player, 1, UnitKind.Warden)[0];
        // tanks[0] comes first in the list, so it is the one whose loss could leave the medic
        // without anybody to follow.
        Director.IssuePatrol([.. tanks, medic], home + way * 120f);
        _fixture.Run(4);

        if (falls)
            tanks[0].Health.Kill(null);
        else
            Director.IssueMove([tanks[0]], home);
        _fixture.Run(10);

        // The second tank must be well along the 120 to the far end, so the medic cannot pass by
        // merely staying at home with it.
        Assert.InRange(Targeting.PlanarDistance(tanks[1].Position, home), 80f, 130f);
        Assert.InRange(Targeting.PlanarDistance(tanks[1], medic), 0f, 25f);
    }

    /// <summary>They don't drive on through the enemy, nor stay along the road when one of them has got there.</summary>
    [Theory]
    [InlineData(null, false)]
    [InlineData(UnitKind.Vanguard, true)]
    [InlineData(UnitKind.Hornet, false)]
    [InlineData(UnitKind.Falcon, false)]
    public void A_group_whose_target_is_gone_stops_or_closes_up_to_the_first(UnitKind? there, bool closesUp)
    {
        _fixture.Start();
        List<UnitController> tanks = Deploy(Team.Player, 3);
        Vector3 home = Game.HomeOf(Team.Player), way = Planar.Direction(home, Game.Map.RingCenter);
        // The tanks wait at 10, 20 and 30 along the way, far short of the target at 95.
        for (int i = 0; i < tanks.Count; i++)
            tanks[i].Position = Game.Map.Height.OnGround(home + way * (10 + 10 * i));
        List<UnitController> sent = [.. tanks];
        if (there is { } kind)
            sent.Add(Deploy(Team.Player, 1, kind)[0]);
        // Puts the extra unit at 75, only 20 from the target, as the one that has got there.
        // Without an extra unit, the last of sent is the third tank, which is put back at its 30.
        sent[^1].Position = Game.Map.Height.OnGround(home + way * (there == null ? 30 : 75));
        UnitController target = Deploy(Team.Enemy, 1, UnitKind.Collector)[0];
        target.Position = Game.Map.Height.OnGround(home + way * 95);
        Director.IssueAttack(sent, target);
        _fixture.Run(0.5f);
        Vector3 first = sent[^1].Position;
        // Places are taken after half a second under orders, just before the target dies, so the
        // short drive until then doesn't count.
        Vector3[] places = [.. tanks.Select(tank => tank.Position)];

        target.Health.Kill(null);
        _fixture.Run(15);

        // Closing up means ending within 25 of the forward unit, stopping means within 5 of the
        // own place. Only the Vanguard draws the tanks on; the flying Hornet and Falcon don't,
        // though they stand just as far forward.
        for (int i = 0; i < tanks.Count; i++)
            Assert.InRange(Targeting.PlanarDistance(tanks[i].Position, closesUp ? first : places[i]), 0, closesUp ? 25 : 5);
    }

    [Fact]
    public void When_a_building_falls_whoever_is_in_reach_stays_and_the_others_come_up_on_their_own_side()
    {
        _fixture.Start();
        Vector3 home = Game.HomeOf(Team.Player), way = Planar.Direction(home, Game.Map.RingCenter), aside = Planar.RightOf(way);
        BuildingController plant = Game.Buildings.Place(BuildingKind.PowerPlant, Team.Enemy, home + way * 20, 0f, instant: true)!;
        List<UnitController> tanks = Deploy(Team.Player, 6);
        // The first three stand within 20 of the plant, in front, behind and at a slant. The
        // others are 70 or 75 off, two on one side and one on the other.
        Vector3[] offsets = [way * 20, way * -20, way * 16 + aside * 4, aside * 70, aside * 75, aside * -70];
        for (int i = 0; i < tanks.Count; i++)
            tanks[i].Position = Game.Map.Height.OnGround(plant.Position + offsets[i]);
        Director.IssueAttack(tanks, plant);
        _fixture.Run(0.5f);
        Vector3[] places = [.. tanks.Select(tank => tank.Position)];

        plant.Health!.Kill(null);
        _fixture.Run(20);

        for (int i = 0; i < tanks.Count; i++)
        {
            bool wasThere = i < 3;
            // Those in reach may shift by 3 at most, while the far ones must come between 25 and
            // 60 closer or aside.
            Assert.InRange(Targeting.PlanarDistance(tanks[i].Position, places[i]), wasThere ? 0 : 25, wasThere ? 3 : 60);
            // A dot product of at least 0.8 keeps the tank within about 37 degrees of the side it
            // came from; 1.01 leaves room for rounding.
            Assert.InRange(Vector3.Dot(Planar.Direction(plant.Position, tanks[i].Position), Vector3.Normalize(offsets[i])), 0.8f, 1.01f);
        }
    }

    [Fact]
    public void A_patrol_to_where_the_group_stands_guards_the_place()
    {
        _fixture.Start();
        List<UnitController> tanks = Deploy(Team.Player, 4);
        // The far end lies only 5 from the group's centre, too near for a patrol, so a guard of
        // the place comes out of it.
        Director.IssuePatrol(tanks, FormationManager.CentreOf(tanks) + new Vector3(5f, 0f, 0f));
        _fixture.Run(15);
        Vector3[] places = [.. tanks.Select(tank => tank.Position)];
        _fixture.Run(5);
        // Positions are compared exactly: after 15 seconds of settling, nobody may move at all.
        for (int i = 0; i < tanks.Count; i++)
            Assert.Equal((StandingOrder.Guard, places[i]), (tanks[i].Orders!.Kind, tanks[i].Position));
    }

    [Fact]
    public void Two_groups_patrol_to_the_ground_between_them()
    {
        _fixture.Start();
        List<UnitController> tanks = Deploy(Team.Player, 4);
        Vector3 home = tanks[0].Position, way = Planar.Direction(home, Game.Map.RingCenter);
        // Moves two tanks 60 away, so the common centre lies about 30 from either pair. The patrol
        // leads exactly to that centre and must still be one, so the distance from the centre
        // alone can't decide.
        for (int i = 2; i < 4; i++)
            tanks[i].Position = Game.Map.Height.OnGround(tanks[i].Position + way * 60f);
        Director.IssuePatrol(tanks, FormationManager.CentreOf(tanks));
        Assert.All(tanks, tank => Assert.Equal(StandingOrder.Patrol, tank.Orders!.Kind));
    }

    /// <summary>Alone until the next order; after the stop of a whole army, the income would end unnoticed.</summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Ore_trucks_stay_stopped_unless_an_army_stops_with_them(bool withArmy, bool stays)
    {
        _fixture.Start();
        Build(BuildingKind.SupplyDepot, Team.Player);
        UnitController tank = Deploy(Team.Player, 1)[0], truck = Deploy(Team.Player, 1, UnitKind.Collector)[0];
        // Gives the truck time to begin work, so that there is something to stop.
        _fixture.Run(3);
        Director.IssueStop(withArmy ? [truck, tank] : [truck]);
        _fixture.Run(4);
        Assert.Equal(stays, truck is { Harvester.State: HarvestState.Idle, Movement.Speed: 0f });

        // A move to the place where it already stands is enough to end the stop and send it back
        // to work.
        Director.IssueMove([truck], truck.Position);
        _fixture.Run(4);
        Assert.NotEqual(HarvestState.Idle, truck.Harvester!.State);
    }

    /// <summary>A guard would run after a jet, and nobody can follow himself.</summary>
    [Fact]
    public void A_guard_given_on_a_jet_means_its_airfield_and_on_the_only_fighter_his_place()
    {
        _fixture.Start();
        BuildingController airfield = Build(BuildingKind.Airfield, Team.Player);
        UnitController tank = Deploy(Team.Player, 1)[0], jet = Deploy(Team.Player, 1, UnitKind.Falcon)[0];
        Director.IssueGuard([tank], jet);
        Assert.Same(airfield, tank.Orders!.GuardedBuilding);
        // Losing the airfield to the enemy must not end the guard: the tank lets go of the
        // building and guards on without one.
        Game.Buildings.Transfer(airfield, Team.Enemy);
        _fixture.Run(1);
        Assert.Equal((StandingOrder.Guard, null), (tank.Orders.Kind, tank.Orders.GuardedBuilding));

        Director.IssueStop([tank]);
        // The tank is the whole group and also the one to be guarded, so the guard is kept with no
        // unit to follow.
        Director.IssueGuard([tank], tank);
        Assert.Equal((StandingOrder.Guard, null), (tank.Orders.Kind, tank.Orders.GuardedUnit));
    }

    [Fact]
    public void A_builder_works_on_through_its_armys_orders_and_stands_still_after_a_stop()
    {
        _fixture.Start();
        UnitController tank = Deploy(Team.Player, 1)[0], builder = Deploy(Team.Player, 1, UnitKind.Constructor)[0];
        Vector3 home = Game.HomeOf(Team.Player);
        BuildingController[] sites = [.. new[] { 40f, 60f }.Select(x => Game.Buildings.Place(BuildingKind.PowerPlant, Team.Player, home + new Vector3(x, 0f, 0f), 0f, instant: false)!)];
        // The builder gets both sites in turn. The patrol and the guard that follow name him too,
        // but must not take him from this work.
        foreach (BuildingController site in sites)
            Director.IssueResumeConstruction(site, [builder]);
        Director.IssuePatrol([tank, builder], home);
        Director.IssueGuard([tank, builder], home);
        _fixture.Run(9);
        Assert.True(sites[0].BuilderOnSite);

        // Orders of a guest on a bad line come in one frame.
        Director.IssueMove([builder], home - new Vector3(40f, 0f, 0f));
        // No builder is named, so one has to be found. The one just sent away in the same frame
        // must be taken, although his move came first.
        Director.IssueResumeConstruction(sites[0]);
        _fixture.Run(1);
        Assert.Same(builder, sites[0].Builder);

        Director.IssueStop([builder]);
        _fixture.Run(0.5f);
        // Measured half a second after the stop, so that braking is not mistaken for driving on to
        // a site.
        Vector3 place = builder.Position;
        _fixture.Run(10);
        Assert.InRange(Targeting.PlanarDistance(place, builder.Position), 0f, 1f);

        // Only the first site is named, yet both must be finished a minute later.
        Director.IssueResumeConstruction(sites[0]);
        _fixture.Run(60);
        Assert.All(sites, site => Assert.True(site.IsOperational));
    }

    [Fact]
    public void Units_that_hold_their_fire_let_go_of_whoever_they_shoot_at()
    {
        _fixture.Start();
        UnitController tank = Deploy(Team.Player, 1)[0], enemy = Deploy(Team.Enemy, 1, UnitKind.Titan)[0];
        // The target neither shoots back nor ends the test early by destroying the tank.
        enemy.Combat.AutoEngage = false;
        enemy.Position = tank.Position + new Vector3(8f, 0f, 0f);
        _fixture.Run(5);
        int shots = tank.Combat.ShotsFired;
        // Without a shot before the order, equal counts after it would prove nothing.
        Assert.NotEqual(0, shots);

        Director.IssueHoldFire([tank], hold: true);
        _fixture.Run(5);

        // The enemy must still live, or the tank could be silent merely for want of a target.
        Assert.Equal((shots, false), (tank.Combat.ShotsFired, enemy.IsDead));
    }

    /// <summary>It would drive on into the enemy's guns.</summary>
    [Fact]
    public void A_unit_that_holds_its_fire_stops_on_its_way_to_a_target_but_goes_where_it_was_told()
    {
        _fixture.Start();
        List<UnitController> tanks = Deploy(Team.Player, 2);
        UnitController enemy = Deploy(Team.Enemy, 1)[0];
        // Two ways towards the same enemy: the first tank has a target to reach, the second a
        // place. Holding fire must cancel only the first.
        Director.IssueAttack([tanks[0]], enemy);
        Director.IssueAttackMove([tanks[1]], enemy.Position);
        _fixture.Run(1);
        Director.IssueHoldFire(tanks, hold: true);
        _fixture.Run(1);
        Assert.Equal((false, true), (tanks[0].Movement.HasOrder, tanks[1].Movement.HasOrder));
    }

    [Fact]
    public void A_barracks_trains_what_its_side_pays_for()
    {
        _fixture.Start();
        Build(BuildingKind.PowerPlant, Team.Player);
        BuildingController barracks = Build(BuildingKind.Barracks, Team.Player);
        int before = Game.Economy.Credits(Team.Player);

        // A barracks can't train a tank. The refusal comes back as a text, and the credits must
        // not change.
        Assert.NotEqual("", Game.RequestProduction(barracks, UnitKind.Vanguard));
        Assert.Equal(before, Game.Economy.Credits(Team.Player));

        Director.IssueProduce(barracks, UnitKind.RifleSquad);
        // The price is taken when the order is given, not when the squad is ready.
        Assert.Equal(before - UnitProfile.Template(UnitKind.RifleSquad).Cost, Game.Economy.Credits(Team.Player));

        _fixture.Run(60);
        UnitController squad = Assert.Single(Game.Units.Of(Team.Player));
        Assert.Equal(UnitKind.RifleSquad, squad.Profile.Kind);
    }

    [Fact]
    public void A_client_sends_its_orders_and_changes_nothing()
    {
        List<MatchCommand> sent = new();
        // Takes the place of the connection: what the client would send lands in the list.
        Director.Sender = sent.Add;
        MatchSettings room = Game.SkirmishRoom(Army.IronLegion, 1, AIDifficulty.Easy);
        Game.ApplyMatch(MatchMode.Client, Team.Enemy, room);
        Game.StartRound();
        _fixture.Run(1);
        UnitController unit = Deploy(Team.Enemy, 1)[0];

        Director.IssueMove([unit], Vector3.Zero);

        Assert.Equal((1, 0), (Director.Sent, Director.Executed));
        MatchCommand command = Assert.Single(sent);
        // The order carries its side as a byte, 1 for Enemy, and the tick at which it was given.
        Assert.Equal(((byte)1, Game.SimTick), (command.Team, command.Tick));
        // The unit stays without an order here, because a client doesn't run its own commands.
        Assert.False(unit.Movement.HasOrder);

        // Only the rally of an own building shows at once: the host never reports it.
        BuildingController barracks = Build(BuildingKind.Barracks, Team.Enemy);
        Director.IssueRallyMode(barracks, RallyMode.AttackMove);
        Assert.Equal((2, 0, RallyMode.AttackMove), (Director.Sent, Director.Executed, barracks.RallyMode));

        // Leaving the mirrored match ends the round and hands authority back, so later orders are
        // executed here again.
        Game.StopMirroring();
        Assert.Equal((GameBootstrap.RoundState.Over, MatchMode.Skirmish, true), (Game.Round, Game.Mode, Director.IsAuthority));
    }
}

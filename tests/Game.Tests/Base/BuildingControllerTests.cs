/*
 * Follows a building through its life: construction, production, capture, rally points,
 * destruction and the view-only state of a client. Each test builds its own Base, so no state
 * passes between them. Time moves either by Base.Run, which also drives the units, or by
 * Buildings.Tick alone where units play no part. Expected figures rest on the power plant's build
 * time of 7 s and on a rate of 0.45 when power is short.
 */
namespace Drovnik.Tests;

public sealed class BuildingControllerTests
{
    [Fact]
    public void A_site_advances_only_while_its_builder_stands_there()
    {
        Base game = new();
        game.Stand(BuildingKind.CommandCenter, 100f);
        BuildingController site = game.Site(BuildingKind.PowerPlant);
        int completed = 0;
        game.Buildings.BuildingCompleted += _ => completed++;
        // Without a builder the site must wait, however long the clock runs.
        game.Run(3f);
        Assert.True(site.ConstructionPaused);
        Assert.Equal(0f, site.ConstructionProgress);

        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 30f));
        Assert.True(ConstructionCorps.Assign(builder, site));
        // The builder starts 30 m away and spends part of these 6.5 s driving, hence the wide
        // range for the progress.
        game.Run(6.5f);
        Assert.InRange(site.ConstructionProgress, 0.2f, 0.9f);
        Assert.Equal(UnitWorkKind.Building, builder.Work);

        // A move order given straight to the movement must also release the site, without a call
        // to ConstructionCorps.
        builder.Movement.SetDestination(Base.At(0f, 120f), Vector3.UnitZ);
        float before = site.ConstructionProgress;
        game.Run(2f);
        Assert.Null(site.Builder);
        // One step of 0.05 s is worth 0.05 / 7 = 0.007 at full rate, so the tolerance forgives a
        // single step of work before the builder is gone.
        Assert.Equal(before, site.ConstructionProgress, 0.01f);

        // The second assignment continues from the progress reached before; nothing is lost by the
        // break.
        ConstructionCorps.Assign(builder, site);
        game.Run(20f);
        Assert.True(site.IsOperational);
        Assert.Equal(1, completed);
        Assert.Equal(UnitWorkKind.None, builder.Work);
    }

    [Fact]
    public void Sites_rise_slower_and_factories_stop_without_power()
    {
        // With RequireBuilders off, sites advance by themselves, which leaves power as the only
        // brake.
        Base game = new(config => config.RequireBuilders = false);
        BuildingController barracks = game.Stand(BuildingKind.Barracks);
        barracks.Enqueue(UnitKind.RifleSquad, 6f, 150);
        BuildingController site = game.Site(BuildingKind.PowerPlant, 40f);
        game.Run(7f);
        // The barracks draws power and nothing supplies it, so 7 s at 0.45 give 0.45 of a 7 s
        // site. Production does not slow down but stops: the 6 s order would otherwise be done by
        // now.
        Assert.Equal(0.45f, site.ConstructionProgress, 0.01f);
        Assert.Equal(ProductionState.WaitingForPower, barracks.Production.HeadState);
        Assert.True(barracks.Stalled);

        // The site needs 7 / 0.45 = 15.6 s in all, so it finishes within these 9 s and its own
        // power sets the barracks going again.
        game.Run(9f);
        Assert.True(site.IsOperational);
        Assert.True(game.Buildings.Online(Team.Player));
        Assert.Equal(ProductionState.Producing, barracks.Production.HeadState);
    }

    [Fact]
    public void A_unit_that_cannot_leave_is_given_up_and_paid_back()
    {
        Base game = new();
        game.Stand(BuildingKind.PowerPlant, 40f);
        BuildingController barracks = game.Stand(BuildingKind.Barracks);
        List<float> calls = new();
        float clock = 0f;
        // A null from the handler means that the unit found no place; the order then stays at the
        // head of the line and is tried again.
        game.Deploy = (_, _, _, _) =>
        {
            calls.Add(clock);
            return null;
        };
        using LogEar log = new();
        int credits = game.Economy.Credits(Team.Player);
        barracks.Enqueue(UnitKind.RifleSquad, 6f, 150);
        while (clock < 25f)
        {
            // The clock moves before the tick, so a call is noted with the time at the end of its
            // step. Steps of 0.25 are exact in binary, which allows the comparison without
            // tolerance.
            clock += 0.25f;
            game.Buildings.Tick(0.25f);
        }

        // The first try comes at 6 s and one follows every 0.5 s up to 6 + 24 * 0.5 = 18 s, which
        // is the 12 s named in the log line.
        Assert.Equal(Enumerable.Range(0, 25).Select(i => 6f + i * 0.5f), calls);
        Assert.True(barracks.Production.IsEmpty);
        // The balance was read before Enqueue and ends 150 higher: Enqueue only notes the price,
        // which its caller is expected to have taken already.
        Assert.Equal(credits + 150, game.Economy.Credits(Team.Player));
        Assert.Equal("[Drovnik] BARRACKS (Player) could not deploy a RifleSquad for 12s - the order was refunded and the line moved on.",
            Assert.Single(log.Lines));
    }

    [Fact]
    public void A_captured_building_keeps_its_wounds_and_pays_the_old_owner()
    {
        Base game = new();
        game.Buildings.SetArmy(Team.Player, Army.IronLegion);
        game.Buildings.SetArmy(Team.Enemy, Army.SiegeCorps);
        BuildingController nest = game.Stand(BuildingKind.MachineGunNest);
        Assert.Equal(625f, nest.Health!.Max);
        nest.ApplyDamage(375f, null);
        Assert.False(nest.AddCapture(Team.Player, 1f));
        Assert.True(nest.AddCapture(Team.Enemy, 1f));
        // Health is carried over as a share: 625 - 375 = 250 is 0.4 of the old maximum, and 0.4 of
        // the 650 under the new owner's army is 260.
        Assert.Equal((650f, 260f), (nest.Health.Max, nest.Health.Current));
        Assert.Same(nest, Assert.Single(game.Buildings.Of(Team.Enemy)));

        BuildingController barracks = game.Stand(BuildingKind.Barracks, 40f);
        barracks.Enqueue(UnitKind.RifleSquad, 8f, 150);
        barracks.Enqueue(UnitKind.Engineer, 8f, 450);
        barracks.SetRallyPoint(Base.At(60f, 60f));
        barracks.AddCapture(Team.Enemy, 1f);
        // Both queued orders, 150 + 450, go to the side that paid for them and not to the captor.
        Assert.Equal(600, game.Economy.Refunded(Team.Player));
        Assert.True(barracks.Production.IsEmpty);
        Assert.False(barracks.HasRallyPoint);
    }

    [Fact]
    public void The_owner_hears_of_each_capture_once()
    {
        Base game = new();
        BuildingController plant = game.Stand(BuildingKind.PowerPlant);
        List<Team> alarms = new();
        game.Buildings.CaptureStarted += (_, side) => alarms.Add(side);
        void Work(Team side, int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                // A frame of work is worth 0.004, so the two silent frames below make 0.008, while
                // five frames, 0.02, are enough for an alarm.
                plant.AddCapture(side, 0.004f);
                game.Buildings.Tick(0.05f);
            }
        }

        Work(Team.Enemy, 2);
        Assert.Empty(alarms);
        Work(Team.Enemy, 40);
        Assert.Equal([Team.Enemy], alarms);
        // Jade's 30 frames bring 0.12 against the enemy's 42 frames or 0.168, so the rival's work
        // is not yet outweighed and no alarm sounds. The next 30 frames tip it.
        Work(Team.Jade, 30);
        Assert.Equal([Team.Enemy], alarms);
        Work(Team.Jade, 30);
        Assert.Equal([Team.Enemy, Team.Jade], alarms);
        // Left alone, the progress drains to zero. That ends the attempt, so the same side raises
        // a new alarm when it comes back.
        game.Run(5f);
        Assert.Equal(0f, plant.CaptureProgress);
        Work(Team.Jade, 5);
        Assert.Equal([Team.Enemy, Team.Jade, Team.Jade], alarms);
    }

    [Fact]
    public void Cancelling_a_site_pays_all_back_and_frees_its_place()
    {
        Base game = new();
        BuildingController site = game.Site(BuildingKind.Barracks);
        // The refund follows the sum noted as paid, not the price in the profile.
        site.SetPaidCredits(400);
        int free = game.Buildings.FreeSlots;
        Assert.True(site.CancelConstruction());
        Assert.Equal(400, game.Economy.Refunded(Team.Player));
        Assert.Equal(free + 1, game.Buildings.FreeSlots);
        // Only a site can be cancelled; a finished building refuses.
        Assert.False(game.Stand(BuildingKind.PowerPlant).CancelConstruction());
    }

    [Fact]
    public void Rubble_keeps_its_ground_and_returns_the_queue()
    {
        Base game = new();
        BuildingController factory = game.Stand(BuildingKind.WarFactory);
        factory.Enqueue(UnitKind.Vanguard, 10f, 700);
        BuildingController? fallen = null;
        game.Buildings.BuildingDestroyed += building => fallen = building;
        UnitController killer = game.Spawn(Team.Enemy, UnitKind.Vanguard, Base.At(30f, 0f));
        factory.ApplyDamage(5000f, killer);
        Assert.Same(factory, fallen);
        Assert.Equal((int)Team.Enemy, factory.KilledByTeam);
        // The killer earns the price of the building as experience.
        Assert.Equal(factory.Profile.Credits, killer.Experience);
        Assert.Equal(700, game.Economy.Refunded(Team.Player));
        // Rubble still blocks new buildings on its ground but no longer pushes units out, so they
        // can drive across it.
        Assert.True(game.Buildings.OverlapsBuilding(Base.At(2f, 2f), 0f, BuildingProfile.PowerPlant(), 0f));
        Assert.False(game.Buildings.PushOut(0f, 0f, 1f, out _, out _));
        Assert.Equal(0f, factory.ApplyDamage(10f, null));
    }

    [Fact]
    public void A_site_rises_out_of_the_ground()
    {
        Base game = new(config => config.RequireBuilders = false);
        BuildingController site = game.Site(BuildingKind.PowerPlant);
        // A single tick of 1.75 s brings the 7 s site to a quarter, and the three scales below
        // belong to that progress.
        game.Buildings.Tick(7f * 0.25f);
        MeshRenderer body = site.Owner.Find("Body")!.Get<MeshRenderer>()!;
        Assert.Equal(0.22375f, body.Owner.LocalScale.Y, 1e-5f);
        Assert.Equal(2.925f, site.Owner.Find("Scaffold")!.LocalScale.Y, 1e-4f);
        Assert.Equal(0.42f, site.Owner.Find("Foundation")!.LocalScale.Y, 1e-5f);

        Color? tint = body.ColorOverride;
        site.ApplyDamage(10f, null);
        // A tick of zero length refreshes the look without adding progress, so a changed tint
        // could come only from the damage.
        game.Buildings.Tick(0f);
        Assert.Equal(tint, body.ColorOverride);
    }

    [Fact]
    public void The_ring_of_a_rally_point_lies_on_the_slope()
    {
        Base game = new();
        BuildingController barracks = game.Stand(BuildingKind.Barracks, -30f);
        // The slope is raised before the rally point is set, and no tick follows: SetRallyPoint
        // itself has to lay the marker on the ground as it is now, whatever height the given point
        // has.
        Hillside.Raise(game.Ground);
        barracks.SetRallyPoint(Vector3.Zero);
        Hillside.AssertLies(barracks.Owner.Find("RallyMarker")!, 2.25f, game.Ground);
    }

    [Fact]
    public void New_units_line_up_at_the_rally_point()
    {
        Base game = new();
        BuildingController factory = game.Stand(BuildingKind.WarFactory);
        factory.SetRallyPoint(Base.At(40f, 0f));
        Vector3[] places = [.. Enumerable.Range(0, 12).Select(i =>
        {
            UnitController unit = game.Spawn(Team.Player, UnitKind.Vanguard, Base.At(0f, 20f + 5f * i));
            factory.SendToRally(unit);
            // The destination is read right after SendToRally, before any unit has moved, so the
            // places must differ by the order of leaving and not by who stands there already.
            return unit.Movement.Destination;
        })];
        Assert.Equal((40f, 0f), (places[0].X, places[0].Z));
        // The first unit gets the point itself and has nobody to be compared with; each later one
        // is measured against those before it.
        for (int i = 0; i < places.Length; i++)
            Assert.All(places[..i], other => Assert.True(Vector3.Distance(other, places[i]) > 3.6f));
    }

    [Fact]
    public void A_unit_leaves_beside_what_was_built_against_the_door()
    {
        Base game = new();
        BuildingController barracks = game.Stand(BuildingKind.Barracks);
        // The plant is 8 m square and its centre lies 2 m beyond the exit, so the exit point is
        // inside its walls. It also supplies the power without which the barracks would not
        // produce.
        game.Stand(BuildingKind.PowerPlant, barracks.ExitPoint.X, barracks.ExitPoint.Z + 2f);
        Vector3 place = default;
        game.Deploy = (side, kind, position, yaw) => game.Spawn(side, kind, place = position, yaw);
        barracks.Enqueue(UnitKind.RifleSquad, 0.1f, 0);
        game.Run(1f);
        Assert.Single(game.Units.Of(Team.Player));
        // PushOut finds nothing to correct for a circle of 0.8 m, which means that the chosen
        // place is clear of both buildings.
        Assert.False(game.Buildings.PushOut(place.X, place.Z, 0.8f, out _, out _));
    }

    [Theory]
    [InlineData(RallyMode.Move)]
    [InlineData(RallyMode.AttackMove)]
    public void Squads_come_to_rest_though_a_plant_stands_where_they_gather(RallyMode mode)
    {
        Base game = new();
        BuildingController barracks = game.Stand(BuildingKind.Barracks);
        barracks.SetRallyPoint(barracks.RallyPoint);
        barracks.SetRallyMode(mode);
        // The plant covers the gathering place, so the squads cannot reach the very point. They
        // must still give up their order, or they would push against the wall for good.
        game.Stand(BuildingKind.PowerPlant, 0f, barracks.RallyPoint.Z);
        UnitController[] squads = [.. Enumerable.Range(0, 3).Select(_ =>
        {
            UnitController squad = game.Spawn(Team.Player, UnitKind.RifleSquad, barracks.ExitPoint);
            barracks.SendToRally(squad);
            game.Run(3f);
            return squad;
        })];
        game.Run(5f);
        Assert.All(squads, squad => Assert.False(squad.Movement.HasOrder));
    }

    [Fact]
    public void A_rally_path_has_four_legs_at_most()
    {
        BuildingController barracks = new Base().Stand(BuildingKind.Barracks);
        Assert.Equal(0, barracks.RallyLegCount);
        // The height of 50 is ignored; a leg takes its height from the ground, which is 3 here.
        for (int i = 1; i <= 5; i++)
            barracks.AddRallyWaypoint(new Vector3(i * 10f, 50f, 0f));
        Assert.Equal(4, barracks.RallyLegCount);
        // The fifth waypoint does not raise the count, yet it becomes the last leg at x = 50. An
        // index beyond the legs gives the rally point instead of failing.
        Assert.Equal(Base.At(50f, 0f), barracks.RallyLeg(3));
        Assert.Equal(barracks.RallyPoint, barracks.RallyLeg(9));
    }

    [Fact]
    public void A_client_follows_the_host_and_simulates_nothing()
    {
        Base game = new(config => config.RequireBuilders = false);
        // In this mode Tick advances no construction; state changes only through the NetApply
        // calls, which take the host's values as they are.
        game.Buildings.ViewOnly = true;
        int alarms = 0;
        game.Buildings.CaptureStarted += (_, _) => alarms++;
        BuildingController site = game.Buildings.PlaceInSlot(7, BuildingKind.SupplyDepot, Team.Enemy, Base.At(0f, 0f), 0f, false)!;
        game.Run(20f);
        Assert.Equal(0f, site.ConstructionProgress);
        site.NetApply(BuildingState.UnderConstruction, 0.5f, 900f, true, true, 0f);
        Assert.Equal(0.5f, site.ConstructionProgress);
        site.NetApply(BuildingState.Operational, 1f, 860f, true, false, 0f);
        Assert.True(site.IsOperational);
        // Becoming operational by message must not bring a unit into the field, since units too
        // are the host's affair.
        Assert.Empty(game.Units.All);
        Assert.Equal(860f, site.Health!.Current);
        site.NetApplyCapture(0.3f, Team.Player);
        site.NetApplyCapture(0.4f, Team.Player);
        // Two reports of one capture raise one alarm, as with a capture worked locally.
        Assert.Equal(1, alarms);
        site.NetApply(BuildingState.Destroyed, 0f, 0f, true, false, 0f);
        Assert.True(site.IsDestroyed);

        // The host decides on the slot, so the same controller object is used again with a new
        // kind and owner and leaves the old owner's list.
        Assert.Same(site, game.Buildings.PlaceInSlot(7, BuildingKind.PowerPlant, Team.Player, Base.At(0f, 0f), 0f, true));
        Assert.Empty(game.Buildings.Of(Team.Enemy));
        Assert.Null(game.Buildings.PlaceInSlot(200, BuildingKind.PowerPlant, Team.Player, default, 0f, true));
        // An unknown kind is refused before the slot is touched, so the plant standing in it
        // survives.
        Assert.Null(game.Buildings.PlaceInSlot(7, (BuildingKind)200, Team.Player, default, 0f, true));
        Assert.True(site.IsOperational);

        BuildingController nest = game.Buildings.PlaceInSlot(8, BuildingKind.MachineGunNest, Team.Enemy, Base.At(40f, 0f), 0f, false)!;
        nest.NetApply(BuildingState.Operational, 1f, 500f, true, false, 90f);
        // The last argument of NetApply is the direction of the weapon, which a client does not
        // aim itself.
        Assert.Equal(90f, nest.Weapon!.Yaw);
    }
}

/*
 * Checks the standing orders: attack-move, patrol, path and guard. An order sets Movement and
 * Combat, and its own tick decides whom to engage, when to let go and where to go next. Tests of a
 * single decision call Orders.Tick directly, so that nobody drives or shoots in between. Tests of
 * a whole course run the field and read the counters for engagements and legs, or the final
 * position.
 */
namespace Drovnik.Tests;

public sealed class UnitOrdersTests
{
    private static readonly Vector3 Far = new(0, 0, 200);

    /// <summary>A patrol measures its strength before it fights; an attack-move always fights.</summary>
    [Theory]
    [InlineData(StandingOrder.Patrol, UnitKind.Ranger, 1)]
    [InlineData(StandingOrder.Patrol, UnitKind.Vanguard, 0)]
    [InlineData(StandingOrder.AttackMove, UnitKind.Ranger, 1)]
    [InlineData(StandingOrder.AttackMove, UnitKind.Vanguard, 1)]
    public void A_unit_fights_whom_it_can_beat(StandingOrder order, UnitKind second, int engagements)
    {
        Battlefield field = new();
        UnitController unit = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        field.Add(UnitKind.Vanguard, Team.Enemy, 28, 0);
        // The first enemy is an equal match. A Ranger beside it still leaves a fight that the
        // patrol accepts, while a second Vanguard makes it decline.
        field.Add(second, Team.Enemy, 28, 1);
        if (order == StandingOrder.Patrol)
            unit.Orders!.Patrol(Vector3.Zero, Far);
        else
            unit.Orders!.AttackMove(Far);

        unit.Orders.Tick(0.25f);
        // One tick may start at most one engagement, and a target must be held exactly when one
        // was started.
        Assert.Equal(engagements, unit.Orders.Engagements);
        Assert.Equal(engagements == 1, unit.Combat.HasTarget);
    }

    [Fact]
    public void An_attack_razes_the_buildings_at_its_goal_but_turns_on_defenders_first()
    {
        Base site = new();
        BuildingController plant = site.Buildings.Place(BuildingKind.PowerPlant, Team.Enemy, new Vector3(0, 0, 50), 0, instant: true)!;
        UnitController tank = site.Spawn(Team.Player, UnitKind.Vanguard, Vector3.Zero);
        // The goal is 20 m short of the plant, so the tank has to look for buildings around its
        // goal.
        tank.Orders!.AttackMove(new Vector3(0, 0, 30));
        for (int step = 0; step < 30 * 20 && !tank.Combat.HasTarget; step++)
            site.Units.Tick(1 / 30f);
        Assert.Equal(plant, tank.Combat.TargetBuilding);

        UnitController defender = site.Spawn(Team.Enemy, UnitKind.Ranger, tank.Position + new Vector3(12, 0, 0));
        // Twenty steps are two thirds of a second, so the tank must turn from the plant to the
        // defender almost at once.
        for (int step = 0; step < 20; step++)
            site.Units.Tick(1 / 30f);
        Assert.Equal(defender, tank.Combat.Target);
    }

    /// <summary>Also those that are nearer to the last one than to the goal. Whoever was sent to a capture zone stays there.</summary>
    [Theory]
    [InlineData(0, 60f, 3)]
    [InlineData(0, 90f, 2)]
    [InlineData(1, 60f, 0)]
    public void An_attack_razes_one_building_around_its_goal_after_the_other(int zones, float last, int razed)
    {
        // With one capture zone the squad must leave the buildings alone, which is the case that
        // razes none.
        Base site = new(config => config.CapturePoints = zones);
        CaptureMap map = site.Context.Captures = new SceneObject("Zones").Add<CaptureMap>();
        map.Initialize(site.Config, null!, MaterialLibrary.Of(site.Config), site.Ground, site.Units);
        map.ResetForNewRound(null);
        site.Stand(BuildingKind.CommandCenter, 0, 30, Team.Enemy);
        site.Stand(BuildingKind.PowerPlant, 0, 44, Team.Enemy);
        // At 60 the last building is 16 m beyond the second and is razed in turn. At 90 it is 46 m
        // beyond and is left standing.
        site.Stand(BuildingKind.PowerPlant, 0, last, Team.Enemy);
        UnitController squad = site.Spawn(Team.Player, UnitKind.RifleSquad, Base.At(0, -20));
        squad.Orders!.AttackMove(Base.At(0, 0));
        // Stops when the order ends by itself, or after 60 s.
        for (int second = 0; second < 60 && squad.Orders.Kind != StandingOrder.None; second++)
        {
            site.Run(1);
            if (site.Buildings.CountAlive(Team.Enemy) == 2)
                Assert.InRange(squad.Position.Z, 8f, 30f); // without going back in between
            // Kills the building as soon as the squad has halted with it as target. This leaves
            // out the shooting time and tests the choice of the next target.
            if (squad.Combat.TargetBuilding is { } target && !squad.Movement.HasOrder)
                target.Health!.Kill(null);
        }

        Assert.Equal(3 - razed, site.Buildings.CountAlive(Team.Enemy));
        Assert.Equal(StandingOrder.None, squad.Orders.Kind);
        // When nothing is left to raze, the squad must have returned to the goal it was given.
        Assert.InRange(Targeting.PlanarDistance(squad.Position, Vector3.Zero), 0f, 4f);
    }

    /// <summary>No ground is free near the middle of a large building.</summary>
    [Theory]
    [InlineData(BuildingKind.CommandCenter)]
    [InlineData(BuildingKind.WarFactory)]
    [InlineData(BuildingKind.Airfield)]
    public void An_attack_razes_large_buildings_too(BuildingKind kind)
    {
        MapGenerator map = Base.FlatCrown();
        Base site = new(map: map);
        Vector3 home = map.StartPosition(0);
        BuildingController target = site.Stand(kind, home.X, home.Z, Team.Enemy);
        site.Units.Nav = new NavGrid(map, site.Buildings);
        UnitController tank = site.Spawn(Team.Player, UnitKind.Vanguard, home + new Vector3(0, 0, 20));
        // The goal is the place where the tank already stands, so the search around it begins
        // without a drive.
        tank.Orders!.AttackMove(tank.Position);
        site.Run(1);
        Assert.Same(target, tank.Combat.TargetBuilding);
    }

    [Fact]
    public void An_attack_does_not_drive_past_a_turret()
    {
        Base site = new();
        BuildingController turret = site.Stand(BuildingKind.GunTurret, 20, 60, Team.Enemy);
        UnitController tank = site.Spawn(Team.Player, UnitKind.Vanguard, Base.At(0, 0));
        tank.Orders!.AttackMove(Base.At(0, 150));
        // The turret stands 20 m beside the way. Waiting for an ordered target, not just any
        // target, shows that the order itself went after it.
        for (int second = 0; second < 30 && !tank.Combat.HasOrderedTarget; second++)
            site.Run(1);
        Assert.Same(turret, tank.Combat.TargetBuilding);

        turret.Health!.Kill(null);
        site.Run(1);
        // With the turret gone the tank must take up its old goal again. Heights are left out of
        // the comparison.
        Assert.Equal(Base.At(0, 150).Flat(), tank.Movement.Destination.Flat());
    }

    [Fact]
    public void An_attack_lets_go_who_flees_and_turns_on_who_is_near()
    {
        Battlefield field = new();
        UnitController tank = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        UnitController scout = field.Add(UnitKind.Harrier, Team.Enemy, 28, 0);
        tank.Orders!.AttackMove(Far);
        tank.Orders.Tick(0.25f);
        Assert.Same(scout, tank.Combat.Target);

        // The scout is moved by hand and only the order is ticked, so the tank stays at the
        // origin. A target engaged at 28 m is kept at 37 m and dropped at 38 m.
        scout.Position = new Vector3(37, 0, 0);
        tank.Orders.Tick(0.25f);
        Assert.Same(scout, tank.Combat.Target);

        scout.Position = new Vector3(38, 0, 0);
        tank.Orders.Tick(0.25f);
        Assert.False(tank.Combat.HasTarget);
        // Letting go must also bring back the original destination, or the tank would stand still.
        Assert.Equal(Far, tank.Movement.Destination);
    }

    /// <summary>It fires at them while they are in reach, and goes its way.</summary>
    [Fact]
    public void A_patrol_passes_by_who_is_too_strong()
    {
        // Shots expire almost at once, so that the firing does not change the strength of either
        // side.
        Battlefield field = new(config => config.ProjectileLifetime = 0.001f);
        // Has to follow the constructor of Battlefield, which switches this static flag off.
        PerfProbe.Immortal = true;
        UnitController unit = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        for (int i = 0; i < 3; i++)
            field.Add(UnitKind.Titan, Team.Enemy, 20, 40 + 6 * i).Combat.AutoEngage = false;
        unit.Orders!.Patrol(Vector3.Zero, new Vector3(0, 0, 100));
        field.Run(60);
        // Switched off before the checks, so that a failing one does not leave it on for other
        // tests.
        PerfProbe.Immortal = false;
        Assert.Equal(0, unit.Orders.Engagements);
        Assert.True(unit.Combat.ShotsFired > 0);
        // Two legs mean that it went past the three enemies and came back as well.
        Assert.True(unit.Orders.PatrolLegs >= 2, $"{unit.Orders.PatrolLegs} legs");
    }

    /// <summary>A jet without an airfield circles round each end, and never comes as near to it as others do.</summary>
    [Theory]
    [InlineData(UnitKind.Ranger, 30)]
    [InlineData(UnitKind.Falcon, 100)]
    public void A_patrol_goes_to_and_fro(UnitKind kind, float length)
    {
        Battlefield field = new();
        UnitController unit = field.Add(kind, Team.Player, 0, 0);
        unit.Orders!.Patrol(Vector3.Zero, new Vector3(length, 0, 0));
        field.Run(30);
        // The third leg shows that it turned round at both ends and did not just go out and home.
        Assert.True(unit.Orders.PatrolLegs >= 3, $"{unit.Orders.PatrolLegs} legs");
        Assert.Equal(StandingOrder.Patrol, unit.Orders.Kind);
    }

    /// <summary>In a wide group somebody may stand already where he is to go.</summary>
    [Fact]
    public void A_patrol_with_both_ends_in_one_place_stands_still()
    {
        Battlefield field = new();
        UnitController unit = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        // Ends 6 m apart count as one place. A patrol that kept turning between them would change
        // its pose.
        unit.Orders!.Patrol(Vector3.Zero, new Vector3(6, 0, 0));
        field.Run(10);
        (Vector3, float) pose = (unit.Position, unit.Movement.Yaw);
        field.Run(3);
        // The pose is compared exactly: after 10 s to settle, neither position nor yaw may change
        // at all.
        Assert.Equal(pose, (unit.Position, unit.Movement.Yaw));
    }

    [Fact]
    public void A_path_ends_after_its_fourth_leg()
    {
        Battlefield field = new();
        UnitController unit = field.Add(UnitKind.Ranger, Team.Player, 0, 0);
        // Five points are passed in, but the fifth is not used: the unit must end at (0, 0, 45)
        // and not go on to (90, 0, 90).
        Vector3[] path = [new(20, 0, 0), new(20, 0, 20), new(0, 0, 20), new(0, 0, 45), new(90, 0, 90)];
        unit.Orders!.FollowPath(path, path.Length, attack: false);
        field.Run(45);
        Assert.Equal(StandingOrder.None, unit.Orders.Kind);
        Assert.True(Targeting.PlanarDistance(unit.Position, path[3]) < 4f, $"it stands at {unit.Position}");
    }

    [Fact]
    public void A_guard_follows_and_breaks_off_a_long_chase()
    {
        Battlefield field = new();
        UnitController guard = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        UnitController guarded = field.Add(UnitKind.Collector, Team.Player, 5, 0);
        // A unit cannot guard itself; the order is refused and the kind stays None.
        guard.Orders!.Guard(guard);
        Assert.Equal(StandingOrder.None, guard.Orders.Kind);
        guard.Orders.Guard(guarded);
        guarded.Movement.SetDestination(new Vector3(60, 0, 0), Vector3.UnitX);
        field.Run(30);
        Assert.InRange(Targeting.PlanarDistance(guard.Position, guarded.Position), 0, 9.5f);

        UnitController enemy = field.Add(UnitKind.Vanguard, Team.Enemy, 150, 0);
        // Puts the guard 31 m ahead of its charge, which has stopped near X = 60. One tick must
        // then cancel even an attack that was ordered, and set a destination close to the charge.
        guard.Position = new Vector3(91, 0, 0);
        Assert.True(guard.Combat.OrderAttack(enemy));
        guard.Orders.Tick(0.25f);
        Assert.False(guard.Combat.HasOrderedTarget);
        Assert.InRange(Targeting.PlanarDistance(guard.Movement.Destination, guarded.Position), 0, 9.5f);
    }

    [Fact]
    public void Guards_stand_all_round_a_building_and_not_before_its_door()
    {
        Base site = new();
        BuildingController barracks = site.Stand(BuildingKind.Barracks);
        // Twelve tanks start in a block in front of the building, six of them in the strip before
        // the door, so they have to spread out to pass.
        UnitController[] guards =
            [.. Enumerable.Range(0, 12).Select(i => site.Spawn(Team.Player, UnitKind.Vanguard, Base.At(4 * (i % 4) - 6, 12 + 4 * (i / 4))))];
        foreach (UnitController guard in guards)
            guard.Orders!.Guard(barracks);
        site.Run(40);
        // The door is on the +Z side. The strip is 8 m wide, and at most two guards may end in it.
        Assert.InRange(guards.Count(guard => guard.Position.Z > 0 && MathF.Abs(guard.Position.X) < 4), 0, 2);
        Assert.All(guards, guard => Assert.False(guard.Movement.HasOrder));
    }
}

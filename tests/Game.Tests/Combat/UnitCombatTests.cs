/*
 * Checks how units aim, fire, chase and return. Most tests place units on a Battlefield, or on a
 * Base where buildings are needed, run the simulation for some seconds and then look at target,
 * position and shots. Setting a team on alert lets its idle units leave their place for an enemy.
 * Such a unit has a home to go back to, and an attack order replaces it. The time between steps
 * matters, because units need it to notice, turn and drive.
 */
namespace Drovnik.Tests;

public sealed class UnitCombatTests
{
    [Theory]
    [InlineData(UnitKind.Lancer, 2, UnitKind.Vanguard, 76.05f)]
    [InlineData(UnitKind.Javelin, 0, UnitKind.Titan, 114.7f)]
    [InlineData(UnitKind.Harrier, 0, UnitKind.Vanguard, 1.8f)]
    public void Damage_depends_on_armour_and_rank(UnitKind kind, int rank, UnitKind victim, float damage)
    {
        UnitController unit = new Battlefield().Add(kind, Team.Player, 0, 0);
        unit.SetRank(rank);
        // The expected value is the product of two factors: the damage of this weapon against the
        // victim's profile, and the bonus for rank.
        Assert.Equal(damage, unit.Profile.DamageAgainst(UnitProfile.Template(victim)) * unit.RankDamage, 0.01f);
    }

    [Fact]
    public void A_unit_turns_its_turret_before_it_fires()
    {
        Battlefield field = new();
        UnitController shooter = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        // Directly behind the shooter, so the turret has to swing round. After 1.5 seconds the
        // target is chosen but no shot has left yet.
        UnitController target = field.Add(UnitKind.Collector, Team.Enemy, 0, -15);
        field.Run(1.5f);
        Assert.Same(target, shooter.Combat.Target);
        Assert.Equal(0, shooter.Combat.ShotsFired);

        field.Run(3.5f);
        Assert.InRange(shooter.Combat.ShotsFired, 1, 2);
        Assert.InRange(target.Health.Current, 1, target.Health.Max - 42);
        // Within about 26 degrees of straight back.
        Assert.True(shooter.TurretForward.Z < -0.9f);
    }

    [Fact]
    public void An_ordered_attack_closes_in_and_stops()
    {
        // With automatic engagement off, the order alone can bring the unit to move and fire.
        Battlefield field = new(config => config.AutoEngageInRange = false);
        UnitController attacker = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        UnitController target = field.Add(UnitKind.Constructor, Team.Enemy, 0, 60);
        Assert.True(attacker.Combat.OrderAttack(target));
        // A unit cannot be ordered to attack itself, and the refusal leaves the order just given
        // in force.
        Assert.False(attacker.Combat.OrderAttack(attacker));
        // Keeps the target alive for the whole run so that the final distance can be measured. The
        // switch is static and must be turned off again, or later tests would run with it.
        PerfProbe.Immortal = true;
        field.Run(15);
        PerfProbe.Immortal = false;
        Assert.False(attacker.Movement.HasOrder);
        // It halts between 16.8 and 20.4 from the target, with some reserve to the full 24.
        Assert.InRange(Targeting.PlanarDistance(attacker, target), 0.7f * 24, 0.85f * 24);
        Assert.True(attacker.Combat.ShotsFired > 0);
    }

    [Fact]
    public void An_alert_unit_chases_its_attacker_and_goes_home()
    {
        Battlefield field = new();
        field.Registry.SetAlert(Team.Player, true);
        UnitController guard = field.Add(UnitKind.Ranger, Team.Player, 0, 0);
        field.Run(0.5f);
        UnitController attacker = field.Add(UnitKind.Tempest, Team.Enemy, 0, 44);
        // The attacker must not fight by itself; the single point of damage below is what names it
        // as the culprit.
        attacker.Combat.AutoEngage = false;
        guard.Health.ApplyDamage(1, attacker);
        field.Run(6);
        Assert.Same(attacker, guard.Combat.Target);
        Assert.True(guard.Position.Z > 20);

        attacker.Health.Kill(null);
        field.Run(8);
        Assert.InRange(guard.Position.Length(), 0, 3.6f);
    }

    /// <summary>However many come one after the other, each where the last one fell, and although a building stands there by then.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_unit_that_nobody_sent_away_keeps_its_place(bool isBuiltOn)
    {
        Base site = new();
        site.Units.SetAlert(Team.Player, true);
        UnitController tank = site.Spawn(Team.Player, UnitKind.Vanguard, Base.At(0, 0));
        site.Run(0.5f);
        for (int i = 0; i < 6; i++)
        {
            // Placed 27 ahead of where the tank is now, not of where it began. If each chase moved
            // its home, six rounds would carry it far away.
            UnitController enemy = site.Spawn(Team.Enemy, UnitKind.Collector, tank.Position + new Vector3(0, 0, 27));
            site.Run(2);
            Assert.Same(enemy, tank.Combat.Target);
            // Built while the tank is away on its first chase. It can then no longer stand on its
            // old spot, hence the wider bound of 10 at the end.
            if (isBuiltOn && i == 0)
                site.Stand(BuildingKind.PowerPlant);
            enemy.Health.Kill(null);
            // After the first three kills the next enemy comes while the tank is still on its way
            // back. The last three leave 12 seconds, enough to return.
            site.Run(i < 3 ? 0.1f : 12);
        }

        Assert.InRange(tank.Position.Length(), 0, isBuiltOn ? 10 : 5);
    }

    [Fact]
    public void An_order_to_attack_gives_a_unit_a_new_place()
    {
        Battlefield field = new();
        field.Registry.SetAlert(Team.Player, true);
        UnitController tank = field.Add(UnitKind.Vanguard, Team.Player, 0, 0), first = field.Add(UnitKind.Collector, Team.Enemy, 0, 27);
        field.Run(2);
        Assert.Same(first, tank.Combat.Target);
        UnitController second = field.Add(UnitKind.Collector, Team.Enemy, 0, 80);
        // Given in the middle of a chase, this order must also wipe out the place the tank would
        // have returned to.
        tank.Combat.OrderAttack(second);
        field.Run(12);
        second.Health.Kill(null);
        // The first enemy dies as well, so that it cannot draw the tank back and blur the result.
        first.Health.Kill(null);
        field.Run(10);
        Assert.InRange(tank.Position.Z, 55, 70);
    }

    [Fact]
    public void A_unit_that_breaks_off_its_chase_goes_home()
    {
        Battlefield field = new();
        field.Registry.SetAlert(Team.Player, true);
        UnitController guard = field.Add(UnitKind.Ranger, Team.Player, 0, 0);
        // Just inside the guard's sight, and then driving away, so that the guard has to follow.
        UnitController enemy = field.Add(UnitKind.Collector, Team.Enemy, 0, guard.Profile.VisionRange - 1);
        enemy.Movement.SetDestination(new Vector3(0, 0, 100), Vector3.UnitZ);
        field.Run(2);
        Assert.Same(enemy, guard.Combat.Target);
        Assert.True(guard.Position.Z > 5);

        // Switched off first, since the enemy is still near and the guard could pick it again
        // right after breaking off.
        guard.Combat.AutoEngage = false;
        guard.Combat.BreakOff();
        field.Run(8);
        Assert.InRange(guard.Position.Length(), 0, 3.6f);
    }

    [Fact]
    public void An_idle_tank_fires_at_a_turret_until_a_unit_comes()
    {
        Base site = new();
        // Gives the enemy turret its power.
        site.Stand(BuildingKind.PowerPlant, z: 12, side: Team.Enemy);
        BuildingController turret = site.Stand(BuildingKind.GunTurret, z: 22, side: Team.Enemy);
        UnitController tank = site.Spawn(Team.Player, UnitKind.Vanguard, Base.At(0, 0));
        site.Run(1);
        Assert.Same(turret, tank.Combat.TargetBuilding);

        // Off to the side and in range. A unit takes precedence over a building, and the building
        // target must be cleared, so the tank never holds both.
        UnitController truck = site.Spawn(Team.Enemy, UnitKind.Collector, Base.At(-20, 0));
        site.Run(1);
        Assert.Equal((truck, null), (tank.Combat.Target, tank.Combat.TargetBuilding));
        Assert.InRange(tank.Position.Length(), 0, 3.5f);
    }

    /// <summary>Anti-tank guns reach farther than tanks. Without power they fire at nobody.</summary>
    [Theory]
    [InlineData(UnitKind.Vanguard, true, true)]
    [InlineData(UnitKind.Vanguard, false, false)]
    [InlineData(UnitKind.Skyguard, true, false)]
    public void An_idle_unit_goes_up_to_a_gun_that_covers_its_place_then_home(UnitKind kind, bool hasPower, bool goes)
    {
        Base site = new();
        site.Units.SetAlert(Team.Player, true);
        if (hasPower)
            site.Stand(BuildingKind.PowerPlant, z: 60, side: Team.Enemy);
        BuildingController post = site.Stand(BuildingKind.AntiTankPost, z: 30, side: Team.Enemy);
        site.Stand(BuildingKind.AntiTankPost, z: 45, side: Team.Enemy); // covers the way, not the place
        // A moment for the buildings to take effect before the units arrive.
        site.Run(0.1f);
        // The second unit stands 34 from the post instead of 30, outside its reach, and so has no
        // reason to move.
        UnitController unit = site.Spawn(Team.Player, kind, Base.At(0, 0)), farther = site.Spawn(Team.Player, kind, Base.At(0, -4));

        site.Run(8);
        Assert.Equal(goes ? post : null, unit.Combat.TargetBuilding);
        // When the unit should not go, both bounds are 0 and it must not have moved forward or
        // back at all.
        Assert.InRange(unit.Position.Z, goes ? 4 : 0, goes ? 12 : 0);
        Assert.Equal(-4, farther.Position.Z);

        // With the post gone, the unit must head home and not go on to the second post at 45.
        post.Health!.Kill(null);
        site.Run(8);
        Assert.InRange(unit.Position.Z, -3.6f, 3.6f);
    }

    /// <summary>It sees farther than it may go.</summary>
    [Theory]
    [InlineData(50, false)]
    [InlineData(36, true)]
    public void An_idle_scout_sets_out_only_for_whom_it_can_hit(float distance, bool setsOut)
    {
        Battlefield field = new();
        field.Registry.SetAlert(Team.Player, true);
        UnitController scout = field.Add(UnitKind.Harrier, Team.Player, 0, 0), truck = field.Add(UnitKind.Collector, Team.Enemy, 0, distance);
        field.Run(2);
        // Two seconds are enough to get past z = 10. At 50 the truck may be seen, but the scout
        // neither targets it nor moves.
        Assert.Equal((setsOut ? truck : null, setsOut), (scout.Combat.Target, scout.Position.Z > 10));
        field.Run(3);
        Assert.Equal(setsOut, scout.Combat.ShotsFired > 0);
    }

    [Fact]
    public void A_unit_without_a_weapon_attacks_nothing()
    {
        Battlefield field = new();
        UnitController truck = field.Add(UnitKind.Collector, Team.Player, 0, 0);
        UnitController target = field.Add(UnitKind.Collector, Team.Enemy, 0, 5);
        Assert.False(truck.Combat.OrderAttack(target));
        // Beyond refusing the order, the truck must not pick up a target by itself with an enemy 5
        // away.
        field.Run(1);
        Assert.False(truck.Combat.HasTarget);
    }
}

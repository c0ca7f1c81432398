/*
 * Checks which units a weapon may aim at and which of them it picks. The first test covers
 * validity and the nearest target for units, the second the choice made for a defensive building,
 * which weighs more than distance. Both place units at known distances on a Battlefield and ask
 * Targeting directly, without running the simulation.
 */
namespace Drovnik.Tests;

public sealed class TargetingTests
{
    [Theory]
    [InlineData(UnitKind.Vanguard, UnitKind.Ranger, true)]
    [InlineData(UnitKind.Vanguard, UnitKind.Hornet, false)]
    [InlineData(UnitKind.Skyguard, UnitKind.Hornet, true)]
    [InlineData(UnitKind.Skyguard, UnitKind.Ranger, false)]
    public void Only_living_hostiles_in_the_weapons_layer_are_targets(UnitKind weapon, UnitKind kind, bool valid)
    {
        Battlefield field = new();
        UnitController attacker = field.Add(weapon, Team.Player, 0, 0);
        UnitController friend = field.Add(kind, Team.Player, 5, 0);
        UnitController target = field.Add(kind, Team.Rose, 9, 0);
        Assert.False(Targeting.IsValidTarget(attacker, friend));
        Assert.Equal(valid, Targeting.IsValidTarget(attacker, target));
        // The friend at 5 is nearer but is passed over. The hostile at 9 is found with a range of
        // 10 and not with 9, so the limit itself is outside.
        Assert.Same(valid ? target : null, Targeting.FindNearest(attacker, field.Registry, 10));
        Assert.Null(Targeting.FindNearest(attacker, field.Registry, 9));

        target.Health.Kill(null);
        Assert.False(Targeting.IsValidTarget(attacker, target));
    }

    [Fact]
    public void A_defence_prefers_the_worthier_target()
    {
        Battlefield field = new();
        UnitController near = field.Add(UnitKind.Ranger, Team.Enemy, 10, 0);
        UnitController far = field.Add(UnitKind.Ranger, Team.Enemy, 14, 0);
        UnitController engineer = field.Add(UnitKind.Engineer, Team.Enemy, 21, 0);
        // Same kind and same health, so the nearer one wins. The engineer at 21 is out of reach.
        Assert.Same(near, Best(20));

        // With a tenth of its health left, the farther Ranger outweighs the nearer one.
        far.Health.ApplyDamage(far.Health.Max * 0.9f, null);
        Assert.Same(far, Best(20));
        // Here a unit exactly at the limit counts. Once in range, the engineer is preferred
        // although it is the farthest.
        Assert.Same(engineer, Best(21));

        UnitController? Best(float range) => Targeting.FindBestForDefence(Team.Player, Vector3.Zero, field.Registry, range,
            BuildingProfile.For(BuildingKind.MachineGunNest), null, out _);
    }
}

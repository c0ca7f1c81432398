/*
 * Covers how unit profiles are looked up, what their weapons can hit and how an army changes them.
 * Template and For answer an unknown kind differently, and ArmyProfile.Apply writes into the
 * profile it is given. The Scaled helper joins the two steps, For and then Apply, for the test of
 * the army bonuses.
 */
namespace Drovnik.Tests;

public sealed class UnitProfileTests
{
    [Fact]
    public void Unknown_kinds_and_armies_fall_back()
    {
        // KindCount is the first number past the last kind. Template goes to the nearer end of the
        // table, so unknown + 5 gives the last kind and -1 the first, whereas For gives the
        // Vanguard for a number that is too high.
        UnitKind unknown = (UnitKind)UnitProfile.KindCount, last = unknown - 1;
        Assert.Equal(last, UnitProfile.Template(unknown + 5).Kind);
        Assert.Equal(UnitKind.Vanguard, UnitProfile.Template((UnitKind)(-1)).Kind);
        Assert.Equal(UnitKind.Vanguard, UnitProfile.For(unknown).Kind);
        Assert.Equal(Army.SiegeCorps, ArmyProfile.For((Army)9).Army);
        for (int kind = 0; kind < UnitProfile.KindCount; kind++)
            Assert.Equal((UnitKind)kind, UnitProfile.For((UnitKind)kind).Kind);
    }

    [Theory]
    [InlineData(UnitKind.Skyguard, false, true)]
    [InlineData(UnitKind.Condor, true, false)]
    [InlineData(UnitKind.Javelin, true, true)]
    [InlineData(UnitKind.Warden, false, false)]
    public void Weapons_reach_their_layers(UnitKind kind, bool ground, bool air)
    {
        UnitProfile weapon = UnitProfile.Template(kind);
        Assert.Equal(ground, weapon.CanReach(UnitProfile.Template(UnitKind.Vanguard)));
        Assert.Equal(air, weapon.CanReach(UnitProfile.Template(UnitKind.Hornet)));
    }

    [Fact]
    public void An_army_scales_its_own_units()
    {
        Assert.Equal(384, Scaled(Army.IronLegion, UnitKind.Vanguard).MaxHealth, 0.01f);
        Assert.Equal(95, Scaled(Army.IronLegion, UnitKind.RifleSquad).MaxHealth);
        Assert.Equal(27.6f, Scaled(Army.StormRaiders, UnitKind.Falcon).MaxSpeed, 0.01f);
        Assert.Equal(15.3f, Scaled(Army.StormRaiders, UnitKind.Falcon).BuildSeconds, 0.01f);
        // Scaling the Falcon to 27.6 (24 * 1.15) must leave the template at 24, or one army's
        // bonus would leak into later lookups.
        Assert.Equal(24, UnitProfile.Template(UnitKind.Falcon).MaxSpeed);
        Assert.False(ArmyProfile.Fields(Army.IronLegion, UnitKind.Viper));
        Assert.True(ArmyProfile.Fields(Army.StormRaiders, UnitKind.Viper));
        Assert.False(ArmyProfile.Fields((Army)7, UnitKind.Titan));
    }

    private static UnitProfile Scaled(Army army, UnitKind kind)
    {
        // Apply changes this profile in place and the result is read from the same object, so it
        // has to come from For and not from Template.
        UnitProfile profile = UnitProfile.For(kind);
        ArmyProfile.For(army).Apply(profile);
        return profile;
    }
}

/*
 * Checks the building table against the enums that number it: the order of the deck, the order of
 * the records, the answer to a number outside the table, and a producer for each UnitKind.
 * Expected values come from Enum.GetValues where they can, so a newly added kind or unit fails
 * here until the table knows it.
 */
namespace Drovnik.Tests;

public sealed class BuildingProfileTests
{
    /// <summary>
    /// The comparison minds order as well as content. Kinds numbered above SamSite are filtered out
    /// first, so adding one of those to the deck does not disturb this list.
    /// </summary>
    [Fact]
    public void The_deck_holds_what_a_side_may_build() => Assert.Equal(
        [
            BuildingKind.PowerPlant, BuildingKind.SupplyDepot, BuildingKind.OreDrill, BuildingKind.Barracks,
            BuildingKind.WarFactory, BuildingKind.Airfield, BuildingKind.RadarStation, BuildingKind.OrdnanceYard,
            BuildingKind.MachineGunNest, BuildingKind.AntiTankPost, BuildingKind.SamSite,
        ], BuildingProfile.DeckKinds.Where(kind => kind <= BuildingKind.SamSite));

    /// <summary>
    /// None has no record. The records must therefore run through the other kinds in ascending
    /// number, without a gap or a repeat.
    /// </summary>
    [Fact]
    public void Each_record_stands_at_the_number_of_its_kind() =>
        Assert.Equal(Enum.GetValues<BuildingKind>().Where(kind => kind != BuildingKind.None).Order(), BuildingProfile.All.Select(profile => profile.Kind));

    [Fact]
    public void An_unknown_kind_reads_as_the_command_center() =>
        Assert.All([-1, BuildingProfile.KindCount, 200], kind => Assert.Equal(BuildingKind.CommandCenter, BuildingProfile.For((BuildingKind)kind).Kind));

    [Fact]
    public void Every_unit_is_made_somewhere() =>
        Assert.Empty(Enum.GetValues<UnitKind>().Except(BuildingProfile.All.SelectMany(profile => profile.Produces).Select(option => option.Unit)));

    [Theory]
    [InlineData(BuildingKind.GunTurret, true, false)]
    [InlineData(BuildingKind.SamSite, false, true)]
    [InlineData(BuildingKind.MachineGunNest, true, true)]
    [InlineData(BuildingKind.Barracks, false, false)]
    public void Each_defence_has_its_own_prey(BuildingKind kind, bool ground, bool air)
    {
        BuildingProfile profile = BuildingProfile.For(kind);
        // The Vanguard serves as the ground target and the Hornet as the one in the air.
        Assert.Equal((ground, air), (profile.CanReach(UnitProfile.Template(UnitKind.Vanguard)), profile.CanReach(UnitProfile.Template(UnitKind.Hornet))));
    }
}

/*
 * Pins the static building profiles: what the build deck offers and in which order, how an unknown
 * kind is read, and which defence reaches which units.
 */
namespace Drovnik.Tests;

public class BuildingProfileTests
{
    /// <summary>
    /// The comparison includes the order. The command center and the gun turret have profiles but
    /// are not offered.
    /// </summary>
    [Fact]
    public void TheDeckHoldsWhatASideMayBuild() => Assert.Equal(
        [
            BuildingKind.PowerPlant, BuildingKind.SupplyDepot, BuildingKind.OreDrill, BuildingKind.Barracks,
            BuildingKind.WarFactory, BuildingKind.Airfield, BuildingKind.RadarStation, BuildingKind.OrdnanceYard,
            BuildingKind.MachineGunNest, BuildingKind.AntiTankPost, BuildingKind.SamSite,
        ], BuildingProfile.DeckKinds);

    /// <summary>
    /// The lookup falls back instead of throwing, so a caller that must refuse a bad kind has to
    /// check it before, as PlaceInSlot and Commit do.
    /// </summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(13)]
    [InlineData(200)]
    public void AnUnknownKindReadsAsTheCommandCenter(int kind) =>
        Assert.Equal(BuildingKind.CommandCenter, BuildingProfile.For((BuildingKind)kind).Kind);

    [Theory]
    [InlineData(BuildingKind.GunTurret, true, false)]
    [InlineData(BuildingKind.SamSite, false, true)]
    [InlineData(BuildingKind.MachineGunNest, true, true)]
    [InlineData(BuildingKind.Barracks, false, false)]
    public void EachDefenceHasItsOwnPrey(BuildingKind kind, bool ground, bool air)
    {
        // Vanguard stands for ground units and Hornet for aircraft.
        BuildingProfile profile = BuildingProfile.For(kind);
        Assert.Equal((ground, air), (profile.CanReach(UnitProfile.Template(UnitKind.Vanguard)), profile.CanReach(UnitProfile.Template(UnitKind.Hornet))));
    }
}

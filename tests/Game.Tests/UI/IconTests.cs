/*
 * Checks the painted icons and the thumbnails of buildings and units. Icons are compared by how
 * much their strokes cover, so a changed stroke shows up as a changed count. Thumbnails need a
 * ModelLibrary and are kept in a static store, which is why their test clears it at both ends.
 */
namespace Drovnik.Tests;

public sealed class IconTests
{
    [Fact]
    public void Icons_cover_what_their_strokes_do()
    {
        Assert.Equal(1579, UIIcons.Paint(BuildingKind.CommandCenter).Covered);
        Assert.Equal(636, UIIcons.Paint(BuildingKind.PowerPlant).Covered);
        Assert.Equal(748, UIIcons.Paint(BuildingKind.RadarStation).Covered);
        Assert.Equal(1490, UIIcons.Paint(UnitKind.RifleSquad).Covered);
        Assert.Equal("Dvk_Icon_SamSite", UIIcons.Building(BuildingKind.SamSite).Name);
        // A number beyond the known kinds falls back to the last building's sprite.
        Assert.Same(UIIcons.Building((BuildingKind)(BuildingProfile.KindCount - 1)), UIIcons.Building((BuildingKind)40));
        Assert.Equal("Dvk_Icon_Bulwark", UIIcons.Unit(UnitKind.Titan).Name);
    }

    [Fact]
    public void Every_kind_has_an_icon()
    {
        // Numbers are cast straight to kinds, so the kinds have to run from 0 without gaps.
        Assert.All(Enumerable.Range(0, BuildingProfile.KindCount), kind => Assert.NotEqual(0, UIIcons.Paint((BuildingKind)kind).Covered));
        Assert.All(Enumerable.Range(0, UnitProfile.KindCount), kind => Assert.NotEqual(0, UIIcons.Paint((UnitKind)kind).Covered));
    }

    [Fact]
    public void Thumbnails_are_kept_until_the_models_change()
    {
        UIThumbnails.Clear();
        Assert.Null(UIThumbnails.Unit(UnitKind.RifleSquad, Team.Player));
        ModelLibrary models = new();
        UIThumbnails.Initialize(models);
        Sprite squad = UIThumbnails.Unit(UnitKind.RifleSquad, Team.Player)!;
        Assert.Equal(("Dvk_Thumb_RifleSquad_Player", new Vector2(128)), (squad.Name, squad.Area.Size));
        // Handing over the same library again must not empty the store.
        UIThumbnails.Initialize(models);
        Assert.Same(squad, UIThumbnails.Unit(UnitKind.RifleSquad, Team.Player));
        int prepared = 0;
        while (UIThumbnails.PrepareNext(Team.Player))
            prepared++;
        // One fewer than all kinds, because the rifle squad was made above.
        Assert.Equal(BuildingProfile.KindCount + UnitProfile.KindCount - 1, prepared);
        UIThumbnails.Clear();
    }
}

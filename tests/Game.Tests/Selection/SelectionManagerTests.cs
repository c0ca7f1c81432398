/*
 * Checks that a selection does not outlive the building it was made for, whether its slot is
 * emptied or handed to the other side.
 */
namespace Drovnik.Tests;

public sealed class SelectionManagerTests
{
    /// <summary>On a client a cancelled site simply disappears, and the next one takes its slot.</summary>
    [Fact]
    public void A_site_that_is_gone_is_no_longer_selected()
    {
        using GameFixture fixture = new();
        fixture.Start();
        GameBootstrap game = fixture.Game;
        Vector3 home = game.HomeOf(Team.Player);
        BuildingController site = game.Buildings.Place(BuildingKind.PowerPlant, Team.Player, home, 0f, instant: false)!;
        game.Selection.SelectBuilding(site);

        game.Buildings.ClearSlot(site.SlotIndex);
        Assert.Null(game.Selection.SelectedBuilding);

        // The same site reference is selected again after its slot is refilled. When the slot then
        // passes to the enemy the object is still there, so the selection cannot go by the
        // reference alone.
        game.Buildings.PlaceInSlot(site.SlotIndex, BuildingKind.Barracks, Team.Player, home, 0f, instant: true);
        game.Selection.SelectBuilding(site);
        Assert.True(site.IsSelected);
        game.Buildings.PlaceInSlot(site.SlotIndex, BuildingKind.Barracks, Team.Enemy, home, 0f, instant: true);
        Assert.Null(game.Selection.SelectedBuilding);
    }
}

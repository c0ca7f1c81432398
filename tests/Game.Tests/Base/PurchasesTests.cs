/*
 * Checks that credits and orders stay in step: a refused unit or site costs nothing, a queued unit
 * costs its price, and a cancelled one brings it back.
 */
namespace Drovnik.Tests;

public sealed class PurchasesTests
{
    [Fact]
    public void A_unit_is_paid_for_only_when_it_is_queued()
    {
        Base game = new();
        game.Stand(BuildingKind.PowerPlant, 80f);
        BuildingController barracks = game.Stand(BuildingKind.Barracks);
        game.Buildings.Tick(0.1f);
        int price = UnitProfile.Template(UnitKind.RifleSquad).Cost;

        // What is wanted, with how many credits, and what is answered.
        (UnitKind Kind, int Credits, string Answer)[] wishes =
        [
            (UnitKind.Vanguard, 5000, "flash.notonline"), (UnitKind.RifleSquad, price - 1, "place.credits"),
            (UnitKind.RifleSquad, price, ""), (UnitKind.RifleSquad, 0, "place.credits"),
        ];
        // The credits are set anew for each wish, so each case stands alone. One credit short is
        // refused, while the exact price is accepted and leaves 0; a refusal leaves the sum as it
        // was.
        foreach ((UnitKind kind, int credits, string answer) in wishes)
        {
            game.Economy.Set(Team.Player, credits);
            bool queued = Purchases.QueueUnit(kind, Team.Player, barracks, game.Buildings, game.Economy, null, out string reason);
            Assert.Equal((answer.Length == 0, answer.Length == 0 ? "" : Loc.Get(answer)), (queued, reason));
            Assert.Equal(queued ? 0 : credits, game.Economy.Credits(Team.Player));
        }

        Assert.Equal(1, barracks.Production.Count);
        barracks.CancelAt(0);
        // The last wish left 0 credits, so the balance is now just the refund, which has to be the
        // whole price.
        Assert.Equal(price, game.Economy.Credits(Team.Player));
    }

    [Fact]
    public void A_site_that_finds_no_slot_is_paid_back()
    {
        Base game = new();
        // Fills up the building slots, so that the purchase fails for want of one and not for want
        // of credits.
        while (game.Buildings.FreeSlots > 0)
            game.Site(BuildingKind.PowerPlant);
        int before = game.Economy.Credits(Team.Player);
        // Credits are compared before and after: whatever the attempt takes has to be back when it
        // returns null.
        Assert.Null(Purchases.PlaceSite(BuildingKind.PowerPlant, Team.Player, Vector3.Zero, 0f, game.Buildings, game.Economy, out PlacementStatus status));
        Assert.Equal((PlacementStatus.NoSlot, before), (status, game.Economy.Credits(Team.Player)));
    }
}

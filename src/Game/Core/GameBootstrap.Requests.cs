/*
 * Turns an order for a unit into a paid entry in a building's queue, or into a text that says why
 * not. The checks come before the payment and the payment before the queue, and a full queue gives
 * the credits back.
 */
namespace Drovnik;

/// <summary>The rule of production, for players and machine sides alike.</summary>
public sealed partial class GameBootstrap
{
    public string RequestProduction(BuildingController? building, UnitKind kind) => RequestProduction(LocalTeam, building, kind);

    /// <summary>Pays for a unit and queues it. Returns why not, or an empty text.</summary>
    public string RequestProduction(Team side, BuildingController? building, UnitKind kind)
    {
        if (building is null)
            return Loc.Get("hud.nothing");
        if (Round != RoundState.Running)
            return Loc.Get("hud.round.over");

        // Gives -1 when this kind of building doesn't make the unit.
        int index = Array.FindIndex(building.Profile.Produces, option => option.Unit == kind);
        if (index < 0)
            return Refuse(side, Loc.Get("flash.notonline"));

        ProductionOption wanted = building.Profile.Produces[index];
        if (!TechTree.CanProduce(Buildings, side, building, wanted, out string reason))
            return Refuse(side, reason);
        if (!Economy.Spend(side, wanted.Credits))
            return Refuse(side, Loc.Get("place.credits"));

        // Covers the units of this kind already queued and the new one: with two waiting, the
        // stock is ensured for three.
        ReserveOf(side)?.EnsureStock(kind, building.Production.CountOf(kind) + 1);
        float seconds = wanted.BuildSeconds * ArmyProfile.For(Buildings.ArmyOf(side)).BuildTime;
        if (building.Enqueue(kind, seconds, wanted.Credits))
            return "";

        Economy.Refund(side, wanted.Credits);
        return Refuse(side, Loc.F("flash.queuefull", ProductionQueue.Capacity));
    }

    /// <summary>
    /// Flashes the reason only for the local side; a machine side just gets the text back.
    /// </summary>
    private string Refuse(Team side, string why)
    {
        if (side == LocalTeam)
            UI.Flash(why);
        return why;
    }
}

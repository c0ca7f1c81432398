namespace Drovnik;

/// <summary>How a side buys units and building sites, whoever plays it. A refusal costs nothing and leaves nothing behind.</summary>
public static class Purchases
{
    /// <summary>
    /// Pays for a unit, has it stocked and queues it. Without an economy it is free; without a reserve somebody else must
    /// have it ready.
    /// </summary>
    /// <param name="reason">Why not, for the player; else empty.</param>
    public static bool QueueUnit(UnitKind kind, Team side, BuildingController building, BuildingRegistry registry,
        Economy? economy, UnitReserve? reserve, out string reason)
    {
        int index = Array.FindIndex(building.Profile.Produces, option => option.Unit == kind);
        if (index < 0)
        {
            reason = Loc.Get("flash.notonline");
            return false;
        }

        ProductionOption wanted = building.Profile.Produces[index];
        if (!TechTree.CanProduce(registry, side, building, wanted, out reason))
            return false;

        if (economy?.Spend(side, wanted.Credits) == false)
        {
            reason = Loc.Get("place.credits");
            return false;
        }

        reserve?.EnsureStock(kind, building.Production.CountOf(kind) + 1);
        float seconds = wanted.BuildSeconds * ArmyProfile.For(registry.ArmyOf(side)).BuildTime;
        if (building.Enqueue(kind, seconds, wanted.Credits))
            return true;

        economy?.Refund(side, wanted.Credits);
        reason = Loc.F("flash.queuefull", ProductionQueue.Capacity);
        return false;
    }

    /// <summary>Pays for a site and places it; whether it may stand there, and who builds it, is the caller's business.</summary>
    public static BuildingController? PlaceSite(BuildingKind kind, Team side, Vector3 at, float yaw, BuildingRegistry registry,
        Economy? economy, out PlacementStatus status)
    {
        int credits = BuildingProfile.For(kind).Credits;
        if (economy?.Spend(side, credits) == false)
        {
            status = PlacementStatus.NotEnoughCredits;
            return null;
        }

        if (registry.Place(kind, side, at, yaw, instant: false) is not { } site)
        {
            economy?.Refund(side, credits);
            status = PlacementStatus.NoSlot;
            return null;
        }

        site.SetPaidCredits(credits);
        status = PlacementStatus.Ok;
        return site;
    }
}

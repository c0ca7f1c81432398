namespace Drovnik;

/// <summary>The zones and the barrage on a guest's screen. Older hosts tell nothing of them, and their guests go by what they see.</summary>
public sealed partial class NetSession
{
    private void InitializeHoldings()
    {
        _game.Captures.OwnerChanged += () => ShareHoldings();
        _game.Captures.PrizePaid += (zone, side, count) =>
        {
            if (zone.Prize == ZonePrize.Garrison)
                ShareHoldings(zone, side, count);
        };
    }

    /// <summary>Also to whoever comes back into a match.</summary>
    private void BeginHoldings(NetGuest guest)
    {
        if (guest.WantsHoldings)
            return;
        guest.WantsHoldings = true;
        ShareHoldings();
    }

    /// <param name="garrison">The zone that has just brought a side so many units.</param>
    private void ShareHoldings(CapturePoint? garrison = null, Team reinforced = default, int units = 0)
    {
        if (!IsServer || State != Phase.InMatch)
            return;

        byte[] owners = new byte[_game.Captures.Count];
        for (int zone = 0; zone < owners.Length; zone++)
            owners[zone] = _game.Captures.At(zone)!.Owner is >= 0 and var owner ? (byte)owner : NetHoldings.Nobody;
        foreach (MatchSlot slot in Room.Slots)
        {
            if (slot.ConnectionId < 0 || !GuestOf(slot.ConnectionId).WantsHoldings)
                continue;
            NetHoldings holdings = new() { ZoneOwners = owners, BarrageCharge = _game.Powers.Charge01(slot.AsTeam) };
            if (garrison != null && reinforced == slot.AsTeam)
                (holdings.GarrisonZone, holdings.GarrisonUnits) = ((byte)garrison.Index, (byte)units);
            Send(slot.ConnectionId, holdings);
        }
    }

    private void TakeHoldings(in NetHoldings holdings)
    {
        if (!_game.IsMirror || State != Phase.InMatch)
            return;

        _game.Captures.NetApply(holdings.ZoneOwners ?? []);
        if (holdings.GarrisonUnits > 0)
            _game.Captures.NetApplyGarrison(holdings.GarrisonZone, _matchSide, holdings.GarrisonUnits);
        if (float.IsFinite(holdings.BarrageCharge))
            _game.Powers.NetApplyCharge(_matchSide, holdings.BarrageCharge);
    }
}

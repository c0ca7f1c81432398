namespace Drovnik;

/// <summary>
/// What a guest can't work out from the part of the battle that he sees: who owns the zones, and how far his own barrage is charged.
/// </summary>
public struct NetHoldings : INetMessage
{
    public const byte Nobody = byte.MaxValue;

    /// <summary>The side that owns each zone, or <see cref="Nobody"/>.</summary>
    public byte[]? ZoneOwners;

    /// <summary>0 to 1.</summary>
    public float BarrageCharge;

    /// <summary>The zone whose prize has just brought the guest units, and how many; mostly none.</summary>
    public byte GarrisonZone;
    public byte GarrisonUnits;

    public static NetMessageKind Kind => NetMessageKind.Holdings;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref ZoneOwners, CaptureMap.MaxPoints);
        wire.Carry(ref BarrageCharge);
        wire.Carry(ref GarrisonZone);
        wire.Carry(ref GarrisonUnits);
    }
}

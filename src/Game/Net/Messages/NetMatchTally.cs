namespace Drovnik;

/// <summary>
/// What a guest's side did in the match that ends, and its rivals did to it. He sees too little of the battle to count himself.
/// </summary>
public struct NetMatchTally : INetMessage
{
    /// <summary>What counts goes into the guest's saved record, so no host may say just anything.</summary>
    private const int Most = 1_000_000;

    public MatchReport Mine;
    public MatchReport Rivals;

    public static NetMessageKind Kind => NetMessageKind.MatchTally;

    public void Exchange(ref NetWire wire)
    {
        Carry(ref wire, ref Mine);
        Carry(ref wire, ref Rivals);
    }

    private static void Carry(ref NetWire wire, ref MatchReport report)
    {
        wire.Carry(ref report.Won);
        wire.Carry(ref report.Counted);
        wire.Carry(ref report.LostCommandCenter);
        wire.Carry(ref report.HardOpponent);
        Carry(ref wire, ref report.UnitsDestroyed);
        Carry(ref wire, ref report.TanksDestroyed);
        Carry(ref wire, ref report.AircraftDestroyed);
        Carry(ref wire, ref report.BuildingsBuilt);
        Carry(ref wire, ref report.BuildingsDestroyed);
        Carry(ref wire, ref report.OreCollected);
        Carry(ref wire, ref report.PointsCaptured);
        wire.Carry(ref report.Seconds);
    }

    private static void Carry(ref NetWire wire, ref int count)
    {
        wire.Carry(ref count);
        count = Math.Clamp(count, 0, Most);
    }
}

namespace Drovnik;

/// <summary>The host's answer to a <see cref="NetJoinRequest"/>.</summary>
public struct NetJoinResult : INetMessage
{
    public bool Accepted;
    /// <summary>Why not, in English capitals.</summary>
    public string Reason;
    public byte Seat;

    public static NetMessageKind Kind => NetMessageKind.JoinResult;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Accepted);
        wire.Carry(ref Reason, NetProtocol.LongestReason);
        wire.Carry(ref Seat);
    }
}

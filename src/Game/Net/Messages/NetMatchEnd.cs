namespace Drovnik;

/// <summary>The host's round has ended with a result.</summary>
public struct NetMatchEnd : INetMessage
{
    public byte WinningTeam;
    /// <summary>Nobody won.</summary>
    public bool Draw;
    /// <summary>In English.</summary>
    public string Reason;

    public static NetMessageKind Kind => NetMessageKind.MatchEnd;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref WinningTeam);
        wire.Carry(ref Draw);
        wire.Carry(ref Reason, NetProtocol.LongestReason);
    }
}

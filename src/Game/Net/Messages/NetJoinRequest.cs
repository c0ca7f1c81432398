namespace Drovnik;

/// <summary>A guest's first words, also after a reconnection.</summary>
public struct NetJoinRequest : INetMessage
{
    public int Version;
    public string Name;
    /// <summary>The same for as long as the player keeps his settings; a held seat goes back to it.</summary>
    public string PlayerId;

    public static NetMessageKind Kind => NetMessageKind.JoinRequest;

    /// <summary>Every version of the game says it first. What follows may differ.</summary>
    public static int VersionOf(ReadOnlySpan<byte> body)
    {
        NetWire wire = new(body[1..]);
        int version = 0;
        wire.Carry(ref version);
        return version;
    }

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Version);
        wire.Carry(ref Name, NetProtocol.LongestName);
        wire.Carry(ref PlayerId, NetProtocol.LongestPlayerId);
    }
}

namespace Drovnik;

/// <summary>A guest's first words, also after a reconnection.</summary>
public struct NetJoinRequest : INetMessage
{
    public int Version;
    public string Name;
    /// <summary>The same for as long as the player keeps his settings; a held seat goes back to it.</summary>
    public string PlayerId;

    public static NetMessageKind Kind => NetMessageKind.JoinRequest;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Version);
        wire.Carry(ref Name, NetProtocol.LongestName);
        wire.Carry(ref PlayerId, NetProtocol.LongestPlayerId);
    }
}

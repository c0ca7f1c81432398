namespace Drovnik;

/// <summary>How many live on each side, so that a guest notices when his picture is wrong.</summary>
public struct NetStateDigest : INetMessage
{
    public uint Tick;
    public ushort[]? Units;
    public ushort[]? Buildings;

    public static NetMessageKind Kind => NetMessageKind.StateDigest;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Tick);
        wire.Carry(ref Units, Teams.Count);
        wire.Carry(ref Buildings, Teams.Count);
    }
}

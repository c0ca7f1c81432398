namespace Drovnik;

/// <summary>A guest has applied a snapshot, and names it by what it said of itself.</summary>
public struct NetAck : INetMessage
{
    public uint Sequence;
    public ushort Stamp;

    public static NetMessageKind Kind => NetMessageKind.Ack;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Sequence);
        wire.Carry(ref Stamp);
    }
}

namespace Drovnik;

/// <summary>A guest wants to change something about his own seat.</summary>
public struct NetRoomCommand : INetMessage
{
    public NetRoomAction Action;
    /// <summary>Means nothing to the host, who knows the sender's.</summary>
    public byte Seat;
    public byte Value;

    public static NetMessageKind Kind => NetMessageKind.RoomCommand;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Action);
        wire.Carry(ref Seat);
        wire.Carry(ref Value);
    }
}

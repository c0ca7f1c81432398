namespace Drovnik;

/// <summary>The whole room, after each change.</summary>
public struct NetRoomState : INetMessage
{
    /// <summary>Null or empty leaves the seats as they were; else there are 2 to 6.</summary>
    public MatchSlot[]? Slots;
    public int MapIndex;
    public int MapSizeIndex;
    public byte Difficulty;
    /// <summary>1 while the host's match runs, else 0.</summary>
    public byte Phase;
    /// <summary>A place in the list of starting credits.</summary>
    public byte StartCash;

    public static NetMessageKind Kind => NetMessageKind.RoomState;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Slots);
        wire.Carry(ref MapIndex);
        wire.Carry(ref MapSizeIndex);
        wire.Carry(ref Difficulty);
        wire.Carry(ref Phase);
        wire.Carry(ref StartCash);
    }
}

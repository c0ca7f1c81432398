namespace Drovnik;

/// <summary>The match begins, or a player is back in it.</summary>
public struct NetMatchStart : INetMessage
{
    /// <summary>Null or empty leaves the seats as they were; else there are 2 to 6.</summary>
    public MatchSlot[]? Slots;
    public int MapIndex;
    public int MapSizeIndex;
    public byte Difficulty;
    public int RoundNumber;
    /// <summary>A place in the list of starting credits.</summary>
    public byte StartCash;

    public static NetMessageKind Kind => NetMessageKind.MatchStart;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Slots);
        wire.Carry(ref MapIndex);
        wire.Carry(ref MapSizeIndex);
        wire.Carry(ref Difficulty);
        wire.Carry(ref RoundNumber);
        wire.Carry(ref StartCash);
    }
}

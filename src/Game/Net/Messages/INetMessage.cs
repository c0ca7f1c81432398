namespace Drovnik;

/// <summary>What each message is called on the wire: its first byte.</summary>
public enum NetMessageKind : byte
{
    None,
    JoinRequest, RoomCommand, Command, Ack,
    JoinResult, RoomState, MatchStart, MatchEnd, Snapshot, StateDigest, Barrage, MatchTally, Holdings,
}

/// <summary>A message between host and guest.</summary>
public interface INetMessage
{
    static abstract NetMessageKind Kind { get; }

    /// <summary>Names every field once, in the order of the wire.</summary>
    void Exchange(ref NetWire wire);
}

/// <summary>One of many alike within a message.</summary>
public interface INetRecord
{
    /// <summary>No record is shorter on the wire.</summary>
    static abstract int LeastBytes { get; }

    void Exchange(ref NetWire wire);
}

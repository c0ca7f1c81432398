namespace Drovnik;

/// <summary>One building slot as a guest sees it.</summary>
public struct NetBuildingState : INetRecord
{
    public ushort Slot;
    public byte Kind;
    public byte Team;
    public short X;
    public short Z;
    public byte Yaw;
    public byte State;
    /// <summary>Of the capture while <see cref="NetBuildingFlags.Capturing"/> is set, else of the construction.</summary>
    public byte Progress;
    public ushort Health;
    public NetBuildingFlags Flags;
    public byte WeaponYaw;
    public byte QueueCount;
    public byte QueueHeadState;
    public byte QueueProgress;
    /// <summary>The kinds of the queued units.</summary>
    public byte[]? Queue;

    public static int LeastBytes => 17;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Slot);
        wire.Carry(ref Kind);
        wire.Carry(ref Team);
        wire.Carry(ref X);
        wire.Carry(ref Z);
        wire.Carry(ref Yaw);
        wire.Carry(ref State);
        wire.Carry(ref Progress);
        wire.Carry(ref Health);
        wire.Carry(ref Flags);
        wire.Carry(ref WeaponYaw);
        wire.Carry(ref QueueCount);
        wire.Carry(ref QueueHeadState);
        wire.Carry(ref QueueProgress);
        wire.Carry(ref Queue, byte.MaxValue);
    }
}

/*
 * Packs one building slot into small fields for a snapshot, and unpacks the two kinds of progress
 * that share one of them. From makes the record out of the live building, and Exchange hands its
 * fields to the wire. ClientView compares a new record with the one last sent, so a difference
 * lost in packing is no change. It also gives the old queue array back to From, which may put it
 * into the new record; such an array must therefore not be written to.
 */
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

    /// <summary>
    /// Both ends must agree on this order, so moving, adding or dropping a field changes the layout
    /// for host and guest alike.
    /// </summary>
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

    /// <summary>A capture that has got no further isn't shown.</summary>
    private const float LeastCapture = 0.005f;

    /// <param name="queueBefore">Taken over where it still holds, so that only a changed queue needs a new array.</param>
    public static NetBuildingState From(BuildingController building, byte[]? queueBefore = null)
    {
        // Decides what Progress holds, and has to match the flag set below. An operational
        // building at capture 0.004 still sends its construction; at 0.4 it sends the capture.
        bool captured = building.IsOperational && building.CaptureProgress > LeastCapture;
        ProductionQueue production = building.Production;
        return new NetBuildingState
        {
            Slot = (ushort)building.SlotIndex,
            Kind = (byte)building.Profile.Kind,
            Team = (byte)building.Team,
            X = NetUnitState.Quantise(building.Position.X),
            Z = NetUnitState.Quantise(building.Position.Z),
            Yaw = NetUnitState.QuantiseAngle(building.Yaw),
            State = (byte)building.State,
            Progress = NetProtocol.PackFraction(captured ? building.CaptureProgress : building.ConstructionProgress),
            Health = NetProtocol.PackWhole(building.Health?.Current ?? 0f),
            Flags = (building.IsPowered ? NetBuildingFlags.Powered : 0)
                | (building.BuilderOnSite ? NetBuildingFlags.BuilderOnSite : 0)
                | (building.HasCrew ? NetBuildingFlags.HasCrew : 0)
                | (captured ? NetBuildingFlags.Capturing : 0),
            WeaponYaw = NetUnitState.QuantiseAngle(building.Weapon?.Yaw ?? 0f),
            QueueCount = (byte)production.Count,
            QueueHeadState = (byte)production.HeadState,
            QueueProgress = NetProtocol.PackFraction(production.Progress),
            Queue = Holds(queueBefore, production) ? queueBefore : KindsIn(production),
        };
    }

    /// <summary>
    /// Only an operational building can have the flag, so its construction is taken as complete
    /// while Progress is used for the capture.
    /// </summary>
    public readonly float ConstructionProgress => IsCapturing ? 1f : NetProtocol.Fraction(Progress);
    public readonly float CaptureProgress => IsCapturing ? NetProtocol.Fraction(Progress) : 0f;

    private readonly bool IsCapturing => (Flags & NetBuildingFlags.Capturing) != 0;

    private static bool Holds(byte[]? kinds, ProductionQueue production)
    {
        // Null has no length and so never matches. An empty array does match an empty queue and is
        // kept.
        if (kinds?.Length != production.Count)
            return false;
        for (int i = 0; i < kinds.Length; i++)
        {
            // Order counts too: the same kinds in another order need a new array.
            if (kinds[i] != (byte)production.At(i))
                return false;
        }

        return true;
    }

    private static byte[] KindsIn(ProductionQueue production)
    {
        if (production.IsEmpty)
            return [];
        byte[] kinds = new byte[production.Count];
        for (int i = 0; i < kinds.Length; i++)
            kinds[i] = (byte)production.At(i);
        return kinds;
    }
}

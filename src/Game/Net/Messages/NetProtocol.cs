using Drovnik.Engine;

namespace Drovnik;

/// <summary>What both ends of a networked match must agree on.</summary>
public static class NetProtocol
{
    /// <summary>
    /// The host refuses every other. Whoever adds a kind of unit, building or order raises it: copies that don't know the
    /// kind would play on without it.
    /// </summary>
    public const int Version = 5;

    // What the parts of a snapshot count for in its byte budget. They are estimates; the wire packs tighter or looser.
    public const int UnitBytes = 14;
    /// <summary>Without the queue, in which each item counts for one more.</summary>
    public const int BuildingBytes = 20;
    public const int FieldBytes = 15;
    public const int ShotBytes = 15;
    public const int GoneBytes = 2;
    public const int SnapshotHeaderBytes = 40;

    // In characters; peers may send more, and it is cut.
    public const int LongestName = 32;
    public const int LongestPlayerId = 64;
    public const int LongestReason = 200;

    public static NetChannel ChannelOf(NetMessageKind kind) =>
        kind is NetMessageKind.Snapshot or NetMessageKind.Ack ? NetChannel.Unreliable : NetChannel.Reliable;

    /// <summary>0 to 1 in a byte.</summary>
    public static byte PackFraction(float fraction) => (byte)Math.Clamp(MathF.Round(fraction * 255f), 0f, 255f);

    public static float Fraction(byte raw) => raw / 255f;

    /// <summary>Hit points or seconds.</summary>
    public static ushort PackWhole(float amount) => (ushort)Math.Clamp(MathF.Round(amount), 0f, 65535f);
}

namespace Drovnik;

/// <summary>One unit as a guest sees it.</summary>
public struct NetUnitState : INetRecord
{
    public ushort Id;
    public byte Kind;
    public byte Team;
    public short X;
    public short Z;
    public byte Yaw;
    public byte TurretYaw;
    public ushort Health;
    public NetUnitFlags Flags;
    /// <summary>The altitude of an aircraft on a sortie in quarter metres; of any other unit, how full it is.</summary>
    public byte Payload;

    public static int LeastBytes => 14;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Id);
        wire.Carry(ref Kind);
        wire.Carry(ref Team);
        wire.Carry(ref X);
        wire.Carry(ref Z);
        wire.Carry(ref Yaw);
        wire.Carry(ref TurretYaw);
        wire.Carry(ref Health);
        wire.Carry(ref Flags);
        wire.Carry(ref Payload);
    }

    public const float PositionScale = 16f;

    // The only way in which distances and headings are packed. The angles stay in single precision, as both ends round alike then.

    public static short Quantise(float metres) => (short)Math.Clamp(MathF.Round(metres * PositionScale), short.MinValue, short.MaxValue);

    public static float Metres(short raw) => raw / PositionScale;

    public static byte QuantiseAngle(float degrees)
    {
        float wrapped = Math.Clamp(degrees - MathF.Floor(degrees / 360f) * 360f, 0f, 360f);
        return (byte)MathF.Round(wrapped * (255f / 360f));
    }

    /// <summary>0 to 360, both of which are north.</summary>
    public static float Degrees(byte raw) => raw * (360f / 255f);
}

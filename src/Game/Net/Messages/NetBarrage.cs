namespace Drovnik;

/// <summary>An artillery barrage was launched.</summary>
public struct NetBarrage : INetMessage
{
    public byte Team;
    public float X;
    public float Z;
    /// <summary>The same seed gives the same pattern of shells.</summary>
    public int Seed;

    public static NetMessageKind Kind => NetMessageKind.Barrage;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Team);
        wire.Carry(ref X);
        wire.Carry(ref Z);
        wire.Carry(ref Seed);
    }
}

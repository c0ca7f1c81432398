/*
 * Packs an ore field for the wire: From rounds its values to integers, and Exchange carries them
 * in the same order for writing and reading.
 */
namespace Drovnik;

/// <summary>One ore field.</summary>
public record struct NetFieldState : INetRecord
{
    public byte Index;
    public short X;
    public short Z;
    public int Total;
    public int Remaining;
    /// <summary>Seconds.</summary>
    public ushort RegrowIn;

    /// <summary>
    /// One byte for Index, two each for X, Z and RegrowIn, and at least one for each packed int: 9.
    /// A higher figure could make the reader refuse valid lists.
    /// </summary>
    public static int LeastBytes => 9;

    public void Exchange(ref NetWire wire)
    {
        wire.Carry(ref Index);
        wire.Carry(ref X);
        wire.Carry(ref Z);
        wire.Carry(ref Total);
        wire.Carry(ref Remaining);
        wire.Carry(ref RegrowIn);
    }

    public static NetFieldState From(int index, ResourceField field) => new()
    {
        Index = (byte)index,
        X = NetUnitState.Quantise(field.Center.X),
        Z = NetUnitState.Quantise(field.Center.Z),
        Total = field.Total,
        Remaining = (int)MathF.Round(field.Remaining),
        RegrowIn = NetProtocol.PackWhole(field.RegrowIn),
    };
}

using System.Buffers;
using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Text;

namespace Drovnik;

/// <summary>
/// Writes the fields of a message, or reads them back: both ways run through the same list of fields, so they can't differ.
/// A field's type decides its form. After the first fault everything reads as zero, and <see cref="Malformed"/> stays set.
/// </summary>
public ref struct NetWire
{
    private readonly ArrayBufferWriter<byte>? _output;
    private ReadOnlySpan<byte> _left;

    public NetWire(ArrayBufferWriter<byte> output) => _output = output;
    public NetWire(ReadOnlySpan<byte> input) => _left = input;

    public bool Malformed { get; private set; }
    public readonly int BytesLeft => _left.Length;

    public void Carry(ref byte value)
    {
        if (_output != null)
            Grow(1)[0] = value;
        else
            value = Take(1) is [var read] ? read : (byte)0;
    }

    public void Carry(ref bool value)
    {
        byte bit = value ? (byte)1 : (byte)0;
        Carry(ref bit);
        value = bit != 0;
    }

    /// <summary>Only for kinds that fit a byte. What is read may be none that exists.</summary>
    public void Carry<TKind>(ref TKind value) where TKind : unmanaged, Enum
    {
        if (Unsafe.SizeOf<TKind>() != 1)
            throw new ArgumentException($"{typeof(TKind).Name} doesn't fit a byte.");
        Carry(ref Unsafe.As<TKind, byte>(ref value));
    }

    public void Carry(ref ushort value)
    {
        if (_output != null)
            BinaryPrimitives.WriteUInt16LittleEndian(Grow(2), value);
        else
            value = Take(2) is { Length: 2 } read ? BinaryPrimitives.ReadUInt16LittleEndian(read) : (ushort)0;
    }

    public void Carry(ref short value)
    {
        ushort bits = (ushort)value;
        Carry(ref bits);
        value = (short)bits;
    }

    public void Carry(ref float value)
    {
        if (_output != null)
            BinaryPrimitives.WriteSingleLittleEndian(Grow(4), value);
        else
            value = Take(4) is { Length: 4 } read ? BinaryPrimitives.ReadSingleLittleEndian(read) : 0f;
    }

    /// <summary>In groups of seven bits, the lowest first.</summary>
    public void Carry(ref uint value)
    {
        if (_output != null)
            Pack(value);
        else
            value = Unpack();
    }

    /// <summary>Small numbers stay short on either side of zero.</summary>
    public void Carry(ref int value)
    {
        uint folded = (uint)((value << 1) ^ (value >> 31));
        Carry(ref folded);
        value = (int)(folded >> 1) ^ -(int)(folded & 1);
    }

    /// <summary>One line: whoever sends more doesn't get to write lines of his own into the other's log.</summary>
    /// <param name="longest">What is longer is cut when it is read.</param>
    public void Carry(ref string value, int longest)
    {
        if (_output != null)
        {
            value ??= "";
            int bytes = Encoding.UTF8.GetByteCount(value);
            Carry(ref bytes);
            Encoding.UTF8.GetBytes(value, Grow(bytes));
            return;
        }
        string read = Encoding.UTF8.GetString(Take(Math.Max(0, ReadCount(1, int.MaxValue))));
        read = string.Concat(read.Where(static letter => !char.IsControl(letter)));
        if (read.Length > longest)
            read = read[..(char.IsHighSurrogate(read[longest - 1]) ? longest - 1 : longest)];
        value = read;
    }

    /// <param name="most">A longer array is a fault.</param>
    public void Carry(ref ushort[]? values, int most)
    {
        int count = values?.Length ?? -1;
        if (CarryCount(ref count, sizeof(ushort), most))
            values = count < 0 ? null : new ushort[count];
        for (int i = 0; i < count; i++)
            Carry(ref values![i]);
    }

    public void Carry(ref byte[]? values, int most)
    {
        int count = values?.Length ?? -1;
        if (CarryCount(ref count, 1, most))
            values = count < 0 ? null : new byte[count];
        for (int i = 0; i < count; i++)
            Carry(ref values![i]);
    }

    public void Carry(ref MatchSlot[]? seats)
    {
        int count = seats?.Length ?? -1;
        if (CarryCount(ref count, 1, MatchSettings.MaxSeats))
            seats = count < 0 ? null : new MatchSlot[count];
        if (count == 1)
            Fail();
        for (int i = 0; i < count; i++)
            Carry(ref seats![i]);
    }

    public void Carry(ref List<ushort>? values)
    {
        int count = values?.Count ?? -1;
        if (CarryCount(ref count, sizeof(ushort), int.MaxValue))
            values = count < 0 ? null : new List<ushort>(count);
        for (int i = 0; i < count; i++)
        {
            ushort value = _output != null ? values![i] : (ushort)0;
            Carry(ref value);
            if (_output == null)
                values!.Add(value);
        }
    }

    public void Carry<T>(ref List<T>? records) where T : struct, INetRecord
    {
        int count = records?.Count ?? -1;
        if (CarryCount(ref count, T.LeastBytes, int.MaxValue))
            records = count < 0 ? null : new List<T>(count);
        for (int i = 0; i < count && !Malformed; i++)
        {
            T record = _output != null ? records![i] : default;
            record.Exchange(ref this);
            if (_output == null)
                records!.Add(record);
        }
    }

    private void Carry(ref MatchSlot seat)
    {
        Carry(ref seat.Index);
        Carry(ref seat.Occupied);
        Carry(ref seat.IsHost);
        Carry(ref seat.IsAI);
        Carry(ref seat.Ready);
        Carry(ref seat.Team);
        Carry(ref seat.StartIndex);
        Carry(ref seat.Difficulty);
        Carry(ref seat.Army);
        Carry(ref seat.Name, NetProtocol.LongestName);
        Carry(ref seat.ConnectionId);
    }

    /// <returns>Whether it was read, so that the caller makes room for as many.</returns>
    private bool CarryCount(ref int count, int leastBytes, int most)
    {
        if (_output == null)
            count = ReadCount(leastBytes, most);
        else
            Carry(ref count);
        return _output == null;
    }

    /// <summary>-1 for an absent array. Nobody makes room for more than the bytes left can hold.</summary>
    private int ReadCount(int leastBytes, int most)
    {
        int count = 0;
        Carry(ref count);
        if (count >= -1 && count <= most && count <= _left.Length / leastBytes)
            return count;
        Fail();
        return 0;
    }

    private readonly void Pack(uint value)
    {
        for (; value > 0x7F; value >>= 7)
            Grow(1)[0] = (byte)(value | 0x80);
        Grow(1)[0] = (byte)value;
    }

    private uint Unpack()
    {
        ulong value = 0;
        byte group = 0x80;
        for (int shift = 0; group > 0x7F && shift < 35; shift += 7)
        {
            Carry(ref group);
            value |= (ulong)(group & 0x7F) << shift;
        }
        if (group <= 0x7F && value <= uint.MaxValue)
            return (uint)value;
        Fail();
        return 0;
    }

    private readonly Span<byte> Grow(int bytes)
    {
        Span<byte> room = _output!.GetSpan(Math.Max(1, bytes))[..bytes];
        _output.Advance(bytes);
        return room;
    }

    private ReadOnlySpan<byte> Take(int bytes)
    {
        if (bytes > _left.Length)
        {
            Fail();
            return [];
        }
        ReadOnlySpan<byte> taken = _left[..bytes];
        _left = _left[bytes..];
        return taken;
    }

    private void Fail()
    {
        Malformed = true;
        _left = [];
    }
}

using System.Buffers;

namespace Drovnik;

/// <summary>Messages to bytes and back.</summary>
public sealed class NetCodec
{
    private readonly ArrayBufferWriter<byte> _output = new(2048);

    /// <returns>Holds until the next call.</returns>
    public ReadOnlySpan<byte> Write<T>(T message) where T : struct, INetMessage
    {
        _output.ResetWrittenCount();
        NetWire wire = new(_output);
        byte kind = (byte)T.Kind;
        wire.Carry(ref kind);
        message.Exchange(ref wire);
        return _output.WrittenSpan;
    }

    /// <summary>What a peer says it sent; <see cref="NetMessageKind.None"/> for anything unknown.</summary>
    public static NetMessageKind KindOf(ReadOnlySpan<byte> body) =>
        body.Length > 0 && Enum.IsDefined((NetMessageKind)body[0]) ? (NetMessageKind)body[0] : NetMessageKind.None;

    /// <summary>False unless the bytes are exactly one such message; then its sender deserves no further hearing.</summary>
    public static bool TryRead<T>(ReadOnlySpan<byte> body, out T message) where T : struct, INetMessage
    {
        message = default;
        if (KindOf(body) != T.Kind)
            return false;
        NetWire wire = new(body[1..]);
        message.Exchange(ref wire);
        return !wire.Malformed && wire.BytesLeft == 0;
    }
}

using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using LiteNetLib.Layers;

namespace Drovnik.Engine;

/// <summary>
/// The library's socket tells everybody whom it isn't connected to that it doesn't know him, and answers the same words with the same words.
/// Two that once hear them in each other's names would never stop, so this one keeps silent.
/// </summary>
public sealed class UdpSocket : NetManager
{
    public UdpSocket(INetEventListener listener) : this(listener, new Ear()) { }

    private UdpSocket(INetEventListener listener, Ear ear) : base(listener, ear) => ear.Socket = this;

    /// <param name="port">0 for any that is free.</param>
    /// <returns>False also where the system gives out no such socket.</returns>
    public bool Open(int port = 0)
    {
        try
        {
            return Start(port);
        }
        catch (SocketException)
        {
            return false;
        }
    }

    private sealed class Ear() : PacketLayerBase(0)
    {
        private const int KindBits = 0x1F, UnknownSender = 15, Length = 2;

        public NetManager Socket = null!;

        /// <summary>From the other end of a connection the words are news: it was started anew.</summary>
        public override void ProcessInboundPacket(ref IPEndPoint sender, ref byte[] data, ref int length)
        {
            if (length == Length && (data[0] & KindBits) == UnknownSender && !IsConnectedTo(sender))
                length = 0;
        }

        public override void ProcessOutBoundPacket(ref IPEndPoint receiver, ref byte[] data, ref int offset, ref int length) { }

        private bool IsConnectedTo(IPEndPoint sender)
        {
            foreach (NetPeer peer in Socket)
                if (sender.Equals(peer))
                    return true;
            return false;
        }
    }
}

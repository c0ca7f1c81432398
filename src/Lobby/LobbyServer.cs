using System.Diagnostics;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Drovnik.Engine;
using LiteNetLib;

namespace Drovnik.Lobby;

/// <summary>
/// Lets players find each other's rooms, and brings the two ends together whose routers let no stranger in.
/// What they play goes straight from one to the other and never through here.
/// </summary>
public sealed class LobbyServer : IDisposable
{
    private const int LongestRequest = 512, MostUnreadAnswers = 24;
    private const int PacketBytes = 1200, LongestKey = 64;
    private const double TickSeconds = 1;

    /// <summary>Until an answer must have been confirmed. Over a poor line that can take eight, with a dozen others under way.</summary>
    private const double UnreadSeconds = 15;
    private const float ResendMilliseconds = 250;

    /// <summary>Who gives up an address can soon do nothing more to whoever has it next.</summary>
    private const double WordSeconds = 60;

    /// <summary>An address can be a whole school. Each game has two, and after a drop two more until the old ones are known to be dead.</summary>
    private const int MostConnectionsOfAddress = 150;

    private static readonly IPNetwork[] PrivateNetworks = [IPNetwork.Parse("10.0.0.0/8"), IPNetwork.Parse("172.16.0.0/12"), IPNetwork.Parse("192.168.0.0/16")];

    /// <param name="Home">The address behind the router, or null.</param>
    private sealed record Visitor(string Player, string Address, IPEndPoint? Home, LobbyHello Hello)
    {
        /// <summary>When each answer was sent that hasn't been confirmed, the oldest first.</summary>
        public readonly List<double> Unread = [];
    }

    private readonly UdpSocket _socket;
    private readonly Rooms _rooms = new();
    private readonly byte[] _wordKey = RandomNumberGenerator.GetBytes(32);

    /// <summary>The sockets on which hosts await their guests, by public id.</summary>
    private readonly Dictionary<string, NetPeer> _hosts = [];
    private readonly long _start = Stopwatch.GetTimestamp();

    public LobbyServer()
    {
        NetDebug.Logger = new Silence();
        EventBasedNetListener listener = new();
        listener.ConnectionRequestEvent += Admit;
        listener.NetworkReceiveEvent += (peer, reader, _, _) => Receive(peer, reader.GetRemainingBytesSpan());
        listener.DeliveryEvent += static (peer, sent) => ((Visitor)peer.Tag).Unread.Remove((double)sent);
        listener.PeerDisconnectedEvent += Dismiss;
        _socket = new UdpSocket(listener) { AutoRecycle = true, IPv6Enabled = false, MtuOverride = PacketBytes, MaxFragmentsCount = 1 };
    }

    public int Port => _socket.LocalPort;

    /// <summary>Of all addresses together, or thirty of them fill the memory of a small machine.</summary>
    public int MostConnections { get; set; } = 2000;

    /// <param name="port">0 for any that is free.</param>
    public bool Start(int port) => _socket.Open(port);

    public void Poll()
    {
        _socket.PollEvents();
        double now = Stopwatch.GetElapsedTime(_start).TotalSeconds;
        if (now - _rooms.Now < TickSeconds)
            return;
        foreach (NetPeer peer in _socket)
        {
            if (peer.Tag is not Visitor visitor)
                continue;
            if (visitor.Unread is [var oldest, ..] && now - oldest > UnreadSeconds)
                peer.Disconnect();
            if (visitor.Hello.Address.Length > 0) // a game that crashed and was started again has only the connection that asks
                _rooms.Hear(visitor.Player, now - peer.TimeSinceLastPacket / 1000);
        }
        _rooms.Advance(now);
    }

    public void Dispose() => _socket.Stop(true);

    /// <summary>
    /// Anybody can send under a stranger's address. What goes there before somebody has shown that he receives it is shorter than what came,
    /// and nothing is remembered. A game that hears its word once more gives up.
    /// </summary>
    private void Admit(ConnectionRequest request)
    {
        byte[] word = WordFor(request.RemoteEndPoint);
        if (LobbyWire.Read<LobbyHello>(request.Data.GetRemainingBytesSpan()) is not { Version: LobbyHello.Current, Secret.Length: > 0, Key.Length: <= LongestKey } hello
            || !CryptographicOperations.FixedTimeEquals(hello.Word, word)
            || _socket.ConnectedPeersCount >= MostConnections
            || ConnectionsFrom(request.RemoteEndPoint.Address) >= MostConnectionsOfAddress)
        {
            request.RejectForce(word);
            return;
        }
        string player = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(hello.Secret)), 0, 16);
        IPEndPoint? home = IPEndPoint.TryParse(hello.Address, out IPEndPoint? named) && PrivateNetworks.Any(network => network.Contains(named.Address)) ? named : null;
        NetPeer peer = request.Accept();
        peer.ResendFixedDelay = ResendMilliseconds;
        peer.Tag = new Visitor(player, peer.Address.ToString(), home, hello);
        if (hello.Key.Length > 0)
            _hosts[player] = peer;
    }

    private int ConnectionsFrom(IPAddress address) => ((IEnumerable<NetPeer>)_socket).Count(peer => peer.Address.Equals(address));

    private byte[] WordFor(IPEndPoint address) =>
        HMACSHA256.HashData(_wordKey, Encoding.UTF8.GetBytes($"{address} {(int)(_rooms.Now / WordSeconds)}"))[..LobbyHello.WordBytes];

    private void Dismiss(NetPeer peer, DisconnectInfo info)
    {
        if (peer.Tag is not Visitor visitor)
            return;
        if (_hosts.GetValueOrDefault(visitor.Player) == peer)
            _hosts.Remove(visitor.Player);
        if (visitor.Hello.Address.Length == 0 && info.Reason == DisconnectReason.RemoteConnectionClose)
            _rooms.Leave(visitor.Player); // the game was closed; whoever is only cut off keeps his place for a while
    }

    private void Receive(NetPeer peer, ReadOnlySpan<byte> body)
    {
        if (peer.Tag is Visitor visitor && body.Length <= LongestRequest && visitor.Unread.Count < MostUnreadAnswers
            && LobbyWire.Read<LobbyRequest>(body) is { } request && Answer(peer, visitor, request) is { } answer)
        {
            visitor.Unread.Add(_rooms.Now);
            peer.SendWithDeliveryEvent(LobbyWire.Write(answer), DeliveryMethod.ReliableOrdered, _rooms.Now);
        }
        else
        {
            peer.Disconnect();
        }
    }

    /// <returns>Null for what no game asks.</returns>
    private LobbyAnswer? Answer(NetPeer peer, Visitor visitor, LobbyRequest request)
    {
        switch (request.Topic)
        {
            case LobbyTopic.Login:
                return new LobbyAnswer(LobbyResult.Done, visitor.Player);
            case LobbyTopic.Open:
                return _rooms.Open(visitor.Player, visitor.Address, request.Bucket, request.Seats);
            case LobbyTopic.Label:
                return _rooms.Label(visitor.Player, request.Room, request.Code ?? "", request.Mode ?? "");
            case LobbyTopic.Find:
                return _rooms.Find(visitor.Address, request.Bucket, request.Code, request.Mode, request.Seats);
            case LobbyTopic.Join:
                return _rooms.Join(visitor.Player, visitor.Address, request.Room);
            case LobbyTopic.Leave:
                _rooms.Leave(visitor.Player, request.Room);
                return new LobbyAnswer(LobbyResult.Done);
            case LobbyTopic.Meet:
                return Introduce(peer, visitor, request.Host);
            default:
                return null;
        }
    }

    /// <summary>Each sends the other a packet, which opens his own router for the answer. Packets get lost, so guests ask until they have met.</summary>
    private LobbyAnswer Introduce(NetPeer guestPeer, Visitor guest, string host)
    {
        if (!_rooms.IsGuestOf(host, guest.Player) || !_hosts.TryGetValue(host, out NetPeer? hostPeer) || hostPeer.Tag is not Visitor { Hello.Key: var key } visitor)
            return new LobbyAnswer(LobbyResult.NotFound);
        IPEndPoint hostSeen = new(hostPeer.Address, hostPeer.Port), guestSeen = new(guestPeer.Address, guestPeer.Port);
        _socket.NatPunchModule.NatIntroduce(visitor.Home ?? hostSeen, hostSeen, guest.Home ?? guestSeen, guestSeen, key);
        return new LobbyAnswer(LobbyResult.Done, key);
    }

    /// <summary>The library has a line for each bad packet, and strangers send as many as they like.</summary>
    private sealed class Silence : INetLogger
    {
        public void WriteNet(NetLogLevel level, string str, params object[] args) { }
    }
}

using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace Drovnik.Engine;

/// <summary>The transport over UDP. One object can be a server and a client at once.</summary>
public class UdpTransport : INetTransport, INetEventListener
{
    private const int PacketBytes = 1200, HeaderBytes = 4, AttemptMilliseconds = 500;
    /// <summary>Longer messages are dropped: some 9 kB, where a stranger could otherwise send 20 MB.</summary>
    private const int MostFragments = 8;
    private const double GoodbyeSeconds = 2;
    private const float SilentMilliseconds = 3000f;
    /// <summary>Whoever is there is heard every second.</summary>
    private const float HeardMilliseconds = 1500f;
    /// <summary>Until a message has left, and within how many round trips it arrives, though it gets lost once.</summary>
    private const int SendMilliseconds = 100, ArrivalRoundTrips = 3;

    private readonly List<int> _clients = [];
    /// <summary>Whoever the server has let in. What else still comes, comes from a connection that is over.</summary>
    private readonly HashSet<NetPeer> _guests = [];
    private readonly Dictionary<int, double> _leaving = [];
    private UdpSocket? _server, _client;
    private NetPeer? _host;
    private INetEvents _events = null!;
    private bool _serverStarted, _clientLost;
    private float _timeout = 5f, _connect = 10f;
    private int _tickRate = 60;

    static UdpTransport() => NetDebug.Logger = new Silence();

    /// <summary>Connections that don't open with it are turned away.</summary>
    protected virtual string Greeting => "Drovnik";
    protected NetManager? ServerSocket => _server;
    protected NetManager? ClientSocket => _client;
    protected bool HasCalledHost => _host != null;

    public int MaxPacket(NetChannel channel) => PacketBytes - HeaderBytes;

    public float TimeoutSeconds
    {
        get => _timeout;
        set { _timeout = value; Tune(_server); Tune(_client); }
    }

    public int TickRate
    {
        get => _tickRate;
        set { _tickRate = value; Tune(_server); Tune(_client); }
    }

    public float ConnectSeconds
    {
        get => _connect;
        set { _connect = value; Tune(_client); }
    }

    public int MaxClients { get; set; } = 8;
    public bool ServerRunning => _server != null;
    public bool ClientRunning => _client != null;
    public int ClientId => _host is { ConnectionState: ConnectionState.Connected } ? _host.RemoteId : -1;
    public float RoundTrip => ClientId >= 0 ? Math.Max(1, _host!.RoundTripTime) / 1000f : 0f; // between neighbours it takes none
    public IReadOnlyList<int> Clients => _clients;

    public virtual bool StartServer(ushort port)
    {
        if (_server != null)
            return false;
        UdpSocket server = NewSocket();
        if (!server.Open(port))
            return false;
        _server = server;
        return _serverStarted = true;
    }

    public void StopServer()
    {
        if (_server == null)
            return;
        if (_clients.Count > 0)
            Thread.Sleep(SendMilliseconds + ArrivalRoundTrips * LongestRoundTrip());
        _server.Stop(true);
        _server = null;
        _clients.Clear();
        _guests.Clear();
        _leaving.Clear();
        _serverStarted = false;
    }

    /// <summary>Only of those who are there: it grows with every second of a silent guest.</summary>
    private int LongestRoundTrip() =>
        _guests.Where(static guest => guest.TimeSinceLastPacket < HeardMilliseconds).Select(static guest => guest.RoundTripTime).DefaultIfEmpty().Max();

    public bool StartClient(string address, ushort port)
    {
        if (_client != null)
            return false;
        UdpSocket client = NewSocket();
        if (!client.Open())
            return false;
        _client = client;
        if (FindHost(address, port))
            return true;
        StopClient();
        return false;
    }

    /// <summary>Calls the host, now or later; false when there is no such address.</summary>
    protected virtual bool FindHost(string address, ushort port)
    {
        try
        {
            if (!address.Any(char.IsLetter))
                _ = IPAddress.Parse(address); // a slip of the finger is no name to look up, which takes long without the internet
            _host = _client!.Connect(address, port, Greeting);
            return _host != null; // nobody knows that name
        }
        catch (Exception e) when (e is FormatException or ArgumentException or SocketException)
        {
            Log.Warning($"There is no address \"{address}\": {e.Message}");
            return false;
        }
    }

    protected void CallHost(IPEndPoint address, string greeting) => _host = _client!.Connect(address, greeting);

    public void StopClient()
    {
        if (_client == null)
            return;
        _client.Stop(true);
        _client = null;
        _host = null;
        _clientLost = false;
    }

    protected void LoseHost()
    {
        StopClient();
        _clientLost = true;
    }

    public void Send(int client, NetChannel channel, ReadOnlySpan<byte> body)
    {
        if (_server != null && _clients.Contains(client) && !_leaving.ContainsKey(client) && _server.TryGetPeerById(client, out LiteNetPeer peer))
            peer.Send(body, Method(channel));
    }

    public void SendToHost(NetChannel channel, ReadOnlySpan<byte> body)
    {
        if (ClientId >= 0)
            _host!.Send(body, Method(channel));
    }

    /// <summary>An empty reliable message is the goodbye: the client reads it after all others, and closes.</summary>
    public void Disconnect(int client)
    {
        if (!_clients.Contains(client) || _leaving.ContainsKey(client))
            return;
        Send(client, NetChannel.Reliable, []);
        _leaving[client] = Time.SinceStart + GoodbyeSeconds;
    }

    public virtual void Poll(INetEvents to)
    {
        _events = to;
        if (_serverStarted) { _serverStarted = false; to.ServerStarted(); }
        _server?.PollEvents();
        _client?.PollEvents();
        CloseSilentLeavers();
        if (_clientLost) { _clientLost = false; to.ClientStopped(); }
        if (_server is { IsRunning: false }) { StopServer(); to.ServerStopped(); }
    }

    private void CloseSilentLeavers()
    {
        if (_leaving.Count == 0)
            return;
        foreach ((int client, double until) in _leaving)
            if (Time.SinceStart >= until && _server != null && _server.TryGetPeerById(client, out LiteNetPeer peer))
                peer.Disconnect();
    }

    public void Dispose()
    {
        StopClient();
        StopServer();
    }

    /// <summary>From a connection on one of the sockets that is neither to a guest nor to the host.</summary>
    protected virtual void ReceiveOther(NetPeer peer, ReadOnlySpan<byte> body) { }

    /// <summary>Such a connection has ended, or was refused.</summary>
    protected virtual void LoseOther(NetPeer peer, DisconnectInfo info) { }

    private UdpSocket NewSocket()
    {
        UdpSocket socket = new(this) { AutoRecycle = true, IPv6Enabled = false, MtuOverride = PacketBytes, MaxFragmentsCount = MostFragments, ReconnectDelay = AttemptMilliseconds };
        Tune(socket);
        return socket;
    }

    private void Tune(NetManager? manager)
    {
        if (manager == null)
            return;
        manager.DisconnectTimeout = (int)(_timeout * 1000f);
        manager.UpdateTime = Math.Max(1, 1000 / Math.Max(1, _tickRate));
        manager.MaxConnectAttempts = Math.Max(1, (int)(_connect * 1000f / AttemptMilliseconds));
    }

    private static DeliveryMethod Method(NetChannel channel) =>
        channel == NetChannel.Reliable ? DeliveryMethod.ReliableOrdered : DeliveryMethod.Unreliable;

    void INetEventListener.OnConnectionRequest(ConnectionRequest request)
    {
        NetPeer? silent = _guests.Count < MaxClients ? null : SilentGuest();
        if (_server == null || (_guests.Count >= MaxClients && silent == null))
        {
            request.Reject();
        }
        else if (request.AcceptIfKey(Greeting) is { } guest)
        {
            _guests.Add(guest);
            silent?.Disconnect();
        }
    }

    /// <summary>Whose place another may have: often the newcomer's own, from an attempt that he has given up.</summary>
    private NetPeer? SilentGuest() =>
        _guests.Where(static guest => guest.ConnectionState == ConnectionState.Connected).MaxBy(static guest => guest.TimeSinceLastPacket)
            is { TimeSinceLastPacket: > SilentMilliseconds } silent ? silent : null;

    void INetEventListener.OnPeerConnected(NetPeer peer)
    {
        if (peer == _host)
            _events.ClientStarted();
        else if (_guests.Contains(peer))
            _clients.Add(peer.Id);
    }

    void INetEventListener.OnPeerDisconnected(NetPeer peer, DisconnectInfo info)
    {
        if (peer == _host)
        {
            LoseHost();
        }
        else if (!_guests.Remove(peer))
        {
            LoseOther(peer, info);
        }
        else if (_clients.Remove(peer.Id))
        {
            _leaving.Remove(peer.Id);
            _events.RemoteStopped(peer.Id);
        }
    }

    void INetEventListener.OnNetworkReceive(NetPeer peer, NetPacketReader reader, byte channelNumber, DeliveryMethod method)
    {
        NetChannel channel = method == DeliveryMethod.ReliableOrdered ? NetChannel.Reliable : NetChannel.Unreliable;
        ReadOnlySpan<byte> body = reader.GetRemainingBytesSpan();
        if (_guests.Contains(peer))
            _events.Received(peer.Id, channel, body);
        else if (peer != _host)
            ReceiveOther(peer, body);
        else if (body.Length > 0)
            _events.Received(-1, channel, body);
        else if (channel == NetChannel.Reliable)
            LoseHost();
    }

    void INetEventListener.OnNetworkError(IPEndPoint endPoint, SocketError error) { }
    void INetEventListener.OnNetworkReceiveUnconnected(IPEndPoint endPoint, NetPacketReader reader, UnconnectedMessageType type) { }
    void INetEventListener.OnNetworkLatencyUpdate(NetPeer peer, int latency) { }
    void INetEventListener.OnMessageDelivered(NetPeer peer, object userData) { }
    void INetEventListener.OnNtpResponse(LiteNetLib.Utils.NtpPacket packet) { }
    void INetEventListener.OnPeerAddressChanged(NetPeer peer, IPEndPoint previous) { }

    /// <summary>The library has a line for each bad packet, and strangers send as many as they like.</summary>
    private sealed class Silence : INetLogger
    {
        public void WriteNet(NetLogLevel level, string str, params object[] args) { }
    }
}

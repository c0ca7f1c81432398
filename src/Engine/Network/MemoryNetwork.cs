/*
 * Simulates a network inside one process, with a clock that moves only by hand. The network holds
 * the clock, the faults and the table of running servers; a transport puts its parcels straight
 * into the inbox of the other end, each stamped with its time of arrival. Advancing the clock
 * delivers nothing by itself: a parcel takes effect when its receiver is polled at or after that
 * time. Joining, leaving and stopping travel as parcels too, and wait their turn among the
 * messages. One transport may be server and client at once, both halves sharing one inbox.
 */
namespace Drovnik.Engine;

/// <summary>A network within the process, for tests: its clock is stepped by hand, and it can lose, delay and reorder.</summary>
public sealed class MemoryNetwork(int seed = 1)
{
    /// <summary>
    /// The same seed and the same calls lose and delay the same messages, so a test run can be
    /// repeated.
    /// </summary>
    private readonly Random _random = new(seed);
    internal readonly Dictionary<(string Address, ushort Port), MemoryTransport> Servers = [];

    /// <summary>Part of the unreliable messages that never arrives, 0 to 1.</summary>
    public float Loss { get; set; }
    public float DelaySeconds { get; set; }
    /// <summary>Up to this much more for each unreliable message, so that later ones overtake it.</summary>
    public float Jitter { get; set; }
    /// <summary>Whether the server at the first address lets in who comes from the second.</summary>
    public Func<string, string, bool> LetsIn { get; set; } = static (_, _) => true;
    public double Now { get; private set; }

    public void Advance(float seconds) => Now += seconds;

    /// <summary>Its server is found at any address that no other has.</summary>
    public MemoryTransport NewTransport() => new(this, "");

    public MemoryTransport NewTransport(string address) => new(this, address);

    internal MemoryTransport? ServerAt(string address, ushort port) =>
        Servers.GetValueOrDefault((address, port)) ?? Servers.GetValueOrDefault(("", port));

    /// <summary>When a message sent now arrives; null when it is lost.</summary>
    internal double? Arrival(NetChannel channel)
    {
        if (channel == NetChannel.Reliable)
            return Now + DelaySeconds;
        // At Now 2, with a delay of 0.1 and a jitter of 0.05, a message arrives between 2.1 and
        // 2.15. The draw stays below 1, so a Loss of 0 loses none and 1 loses all.
        return _random.NextSingle() < Loss ? null : Now + DelaySeconds + _random.NextSingle() * Jitter;
    }
}

/// <summary>One end on a <see cref="MemoryNetwork"/>.</summary>
public sealed class MemoryTransport(MemoryNetwork network, string ownAddress) : INetTransport
{
    /// <summary>
    /// The order counts: up to FromClient the news is for the server half, from ClientStarted on
    /// for the client half. StopServer and Disconnected compare by it to clear only their own part
    /// of the inbox.
    /// </summary>
    private enum News { ServerStarted, Joined, Left, FromClient, ClientStarted, ClientStopped, FromHost }
    /// <param name="Connection">As the server numbers it.</param>
    private readonly record struct Parcel(double Arrives, News News, int Connection, NetChannel Channel, byte[] Body);

    private readonly List<Parcel> _inbox = [];
    /// <summary>
    /// The client enters itself here when it calls, but is in _clients only once Joined has
    /// arrived. MaxClients is checked against this one, so callers still on their way count.
    /// </summary>
    private readonly Dictionary<int, MemoryTransport> _peers = [];
    private readonly List<int> _clients = [];
    private MemoryTransport? _host;
    private ushort _port;
    /// <summary>
    /// Counts on when the server starts again, so a late parcel of an old connection doesn't match
    /// a newer one to the same server.
    /// </summary>
    private int _nextClient;
    /// <summary>The client's own, from the first attempt on; what comes for an older one is dropped.</summary>
    private int _connection = -1;

    public int MaxPacket(NetChannel channel) => 1196;
    public float TimeoutSeconds { get; set; } = 5f;
    public int TickRate { get; set; } = 60;
    public float ConnectSeconds { get; set; } = 10f;
    public int MaxClients { get; set; } = 8;
    public bool ServerRunning { get; private set; }
    public bool ClientRunning { get; private set; }
    public int ClientId { get; private set; } = -1;
    public float RoundTrip => ClientId >= 0 ? 2f * network.DelaySeconds : 0f;
    public IReadOnlyList<int> Clients => _clients;

    public bool StartServer(ushort port)
    {
        if (ServerRunning || !network.Servers.TryAdd((ownAddress, port), this))
            return false;
        _port = port;
        Receive(network.Now, News.ServerStarted);
        return ServerRunning = true;
    }

    public void StopServer()
    {
        if (!ServerRunning)
            return;
        network.Servers.Remove((ownAddress, _port));
        foreach ((int id, MemoryTransport client) in _peers)
            client.Receive(Soon, News.ClientStopped, id);
        _peers.Clear();
        _clients.Clear();
        _inbox.RemoveAll(parcel => parcel.News <= News.FromClient);
        ServerRunning = false;
    }

    public bool StartClient(string address, ushort port)
    {
        if (ClientRunning)
            return false;
        ClientRunning = true;
        _host = network.LetsIn(address, ownAddress) ? network.ServerAt(address, port) : null;
        if (_host == null || _host._peers.Count >= _host.MaxClients)
        {
            // An unknown address, a refusal and a full server look alike: the start succeeds, and
            // ClientStopped follows after ConnectSeconds. The parcel's number is -1, as
            // _connection still is, so Deliver lets it through.
            Receive(network.Now + ConnectSeconds, News.ClientStopped);
            return true;
        }
        _connection = _host._nextClient++;
        _host._peers[_connection] = this;
        _host.Receive(Soon, News.Joined, _connection);
        Receive(Soon, News.ClientStarted, _connection);
        return true;
    }

    public void StopClient()
    {
        if (!ClientRunning)
            return;
        // Must come before Disconnected, which forgets host and number. The place at the host
        // stays taken until this arrives.
        _host?.Receive(Soon, News.Left, _connection);
        Disconnected();
    }

    private void Disconnected()
    {
        _inbox.RemoveAll(parcel => parcel.News >= News.ClientStarted);
        _host = null;
        ClientRunning = false;
        ClientId = _connection = -1;
    }

    public void Send(int client, NetChannel channel, ReadOnlySpan<byte> body)
    {
        if (_peers.TryGetValue(client, out MemoryTransport? peer))
            peer.Post(News.FromHost, client, channel, body);
    }

    public void SendToHost(NetChannel channel, ReadOnlySpan<byte> body)
    {
        if (ClientId >= 0)
            _host?.Post(News.FromClient, ClientId, channel, body);
    }

    public void Disconnect(int client)
    {
        if (!_peers.Remove(client, out MemoryTransport? peer))
            return;
        peer.Receive(Soon, News.ClientStopped, client);
        // Nothing more can be sent to the client, but _clients keeps it until this arrives, so its
        // messages are still received up to then.
        Receive(Soon, News.Left, client);
    }

    public void Poll(INetEvents to)
    {
        for (int i = 0; i < _inbox.Count;)
        {
            Parcel parcel = _inbox[i];
            if (parcel.Arrives > network.Now)
            {
                i++;
                continue;
            }
            // Taken out before delivery, because an event may send or stop and so change the
            // inbox. The index stays, as the next parcel moves up.
            _inbox.RemoveAt(i);
            Deliver(parcel, to);
        }
    }

    public void Dispose()
    {
        StopClient();
        StopServer();
    }

    private double Soon => network.Now + network.DelaySeconds;

    private void Post(News news, int connection, NetChannel channel, ReadOnlySpan<byte> body)
    {
        // The bytes are copied because the parcel outlives the caller's span.
        if (network.Arrival(channel) is { } arrives)
            Receive(arrives, news, connection, channel, body.ToArray());
    }

    /// <summary>Kept in the order of arrival; what arrives at one time stays in the order of sending.</summary>
    private void Receive(double arrives, News news, int connection = -1, NetChannel channel = NetChannel.Reliable, byte[]? body = null)
    {
        // Searched from the end: with arrivals 1.0, 1.2 and 1.2 waiting, a new 1.2 goes last and a
        // 1.1 goes to index 1.
        int at = _inbox.Count;
        while (at > 0 && _inbox[at - 1].Arrives > arrives)
            at--;
        _inbox.Insert(at, new Parcel(arrives, news, connection, channel, body ?? []));
    }

    /// <summary>
    /// A parcel whose guard fails matches no case and is dropped without a word.
    /// </summary>
    private void Deliver(in Parcel parcel, INetEvents to)
    {
        switch (parcel.News)
        {
            case News.ServerStarted: to.ServerStarted(); break;
            case News.Joined: _clients.Add(parcel.Connection); break;
            case News.Left:
                _peers.Remove(parcel.Connection);
                if (_clients.Remove(parcel.Connection))
                    to.RemoteStopped(parcel.Connection);
                break;
            case News.FromClient when _clients.Contains(parcel.Connection):
                to.Received(parcel.Connection, parcel.Channel, parcel.Body);
                break;
            case News.ClientStarted when parcel.Connection == _connection:
                // Set before the event, so that its handler can already send to the host.
                ClientId = _connection;
                to.ClientStarted();
                break;
            case News.ClientStopped when parcel.Connection == _connection:
                Disconnected();
                to.ClientStopped();
                break;
            case News.FromHost when parcel.Connection == _connection:
                to.Received(-1, parcel.Channel, parcel.Body);
                break;
        }
    }
}

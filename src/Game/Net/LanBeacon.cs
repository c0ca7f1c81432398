using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Drovnik;

/// <summary>Announces a room on the local network, and hears those of others. Never throws: what went wrong is told by <see cref="Fault"/>.</summary>
public sealed partial class LanBeacon : IDisposable
{
    private const string Magic = "DVK1";
    private const float AnnounceSeconds = 1f, StaleSeconds = 4f;
    /// <summary>Anybody on the network can send, as much as he likes.</summary>
    private const int MostRooms = 64, LongestDatagram = 512;

    /// <summary>Shared with the thread that listens; only under <see cref="_gate"/>.</summary>
    private readonly List<LanRoom> _rooms = new(8);
    private readonly Lock _gate = new();
    private volatile Socket? _listener;
    private Socket? _announcer;
    private byte[] _advert = [];
    private ushort _port;
    private float _nextAnnounce;

    /// <summary>The last failure, for the player; it stays.</summary>
    public string? Fault { get; private set; }
    public bool IsAnnouncing => _announcer != null;
    public bool IsListening => _listener != null;

    /// <summary>From now on <see cref="Tick"/> sends.</summary>
    public void Announce(ushort discoveryPort, ushort gamePort, string room, string map, int players, int capacity)
    {
        _port = discoveryPort;
        SetAdvert(gamePort, room, map, players, capacity);
        if (_announcer != null)
            return;
        try
        {
            _announcer = NewSocket();
            _announcer.EnableBroadcast = true;
        }
        catch (SocketException e)
        {
            StopAnnouncing();
            Fault = "COULD NOT OPEN THE BEACON  ·  " + e.Message;
        }
    }

    public void SetAdvert(ushort gamePort, string room, string map, int players, int capacity) =>
        _advert = Encoding.UTF8.GetBytes(string.Create(CultureInfo.InvariantCulture, $"{Magic}|{gamePort}|{Sanitise(room)}|{Sanitise(map)}|{players}|{capacity}"));

    public void Tick(float unscaledTime)
    {
        if (_announcer == null || unscaledTime < _nextAnnounce)
            return;
        _nextAnnounce = unscaledTime + AnnounceSeconds;
        try
        {
            _announcer.SendTo(_advert, new IPEndPoint(IPAddress.Broadcast, _port));
        }
        catch (SocketException e)
        {
            Fault = "BEACON STOPPED  ·  " + e.Message; // until the next time: a network can be away for a moment
        }
    }

    public void StopAnnouncing()
    {
        _announcer?.Dispose();
        _announcer = null;
    }

    public void Listen(ushort discoveryPort)
    {
        if (_listener != null)
            return;
        Socket? listener = null;
        try
        {
            listener = NewSocket();
            // Several copies of the game on one machine all hear.
            listener.ExclusiveAddressUse = false;
            listener.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
            listener.Bind(new IPEndPoint(IPAddress.Any, discoveryPort));
        }
        catch (SocketException e)
        {
            listener?.Dispose();
            Fault = "COULD NOT LISTEN FOR ROOMS  ·  " + e.Message;
            return;
        }
        _listener = listener;
        new Thread(() => Hear(listener)) { IsBackground = true, Name = "Dvk LAN beacon" }.Start();
    }

    /// <summary>Closing the socket wakes and ends the thread.</summary>
    public void StopListening()
    {
        Socket? listener = _listener;
        _listener = null;
        listener?.Dispose();
        lock (_gate)
            _rooms.Clear();
    }

    /// <summary>Fills the list with the rooms heard of late, by name.</summary>
    public void CollectRooms(List<LanRoom> into, float unscaledTime)
    {
        into.Clear();
        lock (_gate)
        {
            for (int i = _rooms.Count - 1; i >= 0; i--)
            {
                LanRoom room = _rooms[i];
                if (room.LastSeen <= 0f)
                    _rooms[i] = room = room with { LastSeen = unscaledTime };
                if (unscaledTime - room.LastSeen > StaleSeconds)
                    _rooms.RemoveAt(i);
                else
                    into.Add(room);
            }
        }
        into.Sort(static (a, b) => string.CompareOrdinal(a.Name, b.Name));
    }

    public void Dispose()
    {
        StopAnnouncing();
        StopListening();
    }

    private static Socket NewSocket() => new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);

    private static string Sanitise(string? text) => string.IsNullOrEmpty(text) ? "-" : text.Replace('|', ' ').Trim();

    private void Hear(Socket listener)
    {
        // Larger than any datagram: a longer one than the buffer is an error on some systems, and would end the loop.
        byte[] buffer = new byte[ushort.MaxValue + 1];
        EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
        try
        {
            while (_listener == listener)
            {
                int length = listener.ReceiveFrom(buffer, ref sender);
                if (length <= LongestDatagram)
                    Record(listener, Encoding.UTF8.GetString(buffer, 0, length), ((IPEndPoint)sender).Address.ToString());
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // The socket was closed.
        }
        catch (Exception e)
        {
            Fault = "BEACON READ FAILED  ·  " + e.Message;
        }
    }

    private void Record(Socket listener, string line, string address)
    {
        string[] fields = line.Split('|');
        if (fields.Length < 6 || fields[0] != Magic || !ushort.TryParse(fields[1], NumberStyles.None, CultureInfo.InvariantCulture, out ushort port))
            return;
        LanRoom room = new()
        {
            Address = address,
            Port = port,
            Name = fields[2],
            Map = fields[3],
            Players = NumberIn(fields[4]),
            Capacity = Math.Max(1, NumberIn(fields[5])),
        };
        lock (_gate)
        {
            int known = _rooms.FindIndex(other => other.Port == port && other.Address == address);
            if (_listener != listener)
                return;
            if (known >= 0)
                _rooms[known] = room;
            else if (_rooms.Count < MostRooms)
                _rooms.Add(room);
        }
    }

    private static int NumberIn(string field) => int.TryParse(field, CultureInfo.InvariantCulture, out int number) ? number : 0;
}

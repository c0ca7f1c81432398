namespace Drovnik;

/// <summary>
/// The game's one way to other players: the room, the match that is played with them, and every message about it.
/// Its clock is real time, so a paused match doesn't stop it.
/// </summary>
public sealed partial class NetSession : Component, INetSession
{
    public enum Link { Lan, Online }

    /// <summary>
    /// A host goes from Offline to Hosting, a guest through Connecting to InRoom once he has a seat. Both then go to InMatch,
    /// and when it is over back to InRoom. Who loses his host in a match is Reconnecting: until he is InMatch again, hears that
    /// the match is over (InRoom), or gives up (Offline). Leaving, or a room that closes, leads to Offline from anywhere;
    /// what can't be opened or joined leads to Failed, which is Offline with a reason in <see cref="Status"/>.
    /// </summary>
    public enum Phase { Offline, Hosting, Connecting, InRoom, InMatch, Failed, Reconnecting }

    private const string PlayerIdKey = "Dvk.PlayerId";
    private const int LongestDeviceName = 14;
    private const float ShortestTimeout = 3f;

    private readonly LanBeacon _beacon = new();
    private readonly List<LanRoom> _rooms = new(8);
    private GameBootstrap _game = null!;
    private INetTransport? _transport;

    /// <summary>Seats, phase or status changed.</summary>
    public event Action? RoomChanged;
    public event Action? MatchStarted;
    /// <summary>
    /// "VICTORY", "DEFEAT", "CONNECTION LOST", or "MATCH OVER" for one that the player knows to be over, and whether he won.
    /// </summary>
    public event Action<string, bool>? MatchEnded;
    /// <summary>A short line for the player, in English capitals.</summary>
    public event Action<string>? Notice;

    /// <summary>Makes the way to other machines. Tests join games in one process by another.</summary>
    public Func<INetTransport> NewTransport { get; set; } = static () => new UdpTransport();

    public Phase State { get; private set; }

    /// <summary>One line in English capitals; <see cref="Names.Status"/> translates it.</summary>
    public string Status { get; private set; } = "";

    /// <summary>-1 without a seat.</summary>
    public int LocalSeat { get; private set; } = -1;
    public MatchSettings Room { get; } = new();

    /// <summary>How guests find this host: an address, or "CODE " and the code of an online room.</summary>
    public string HostAddress { get; private set; } = "";
    public Link CurrentLink { get; private set; }
    public bool IsServer => _transport is { ServerRunning: true };
    public bool IsClient => _transport is { ClientRunning: true };
    public bool IsActive => State is not (Phase.Offline or Phase.Failed);
    public int PlayerCount => Room.HumanCount();
    public int SeatCount => Room.Capacity;
    public string PlayerName { get; private set; } = "COMMANDER";

    /// <summary>Tells a host who comes back. It lasts as long as the player's settings, and goes to nobody but hosts.</summary>
    public string PlayerId
    {
        get
        {
            string id = Preferences.GetText(PlayerIdKey);
            if (id.Length > 0)
                return id;

            id = Guid.NewGuid().ToString("N");
            Preferences.Set(PlayerIdKey, id);
            Preferences.Save();
            return id;
        }
    }

    /// <summary>Those heard on the local network; the same list each time.</summary>
    public IReadOnlyList<LanRoom> Rooms
    {
        get
        {
            _beacon.CollectRooms(_rooms, (float)Now);
            return _rooms;
        }
    }

    public string BrowserFault => _beacon.Fault ?? "";

    private static double Now => Time.UnscaledNow;

    public static string DeviceName()
    {
        string name = Device.Name;
        if (string.IsNullOrEmpty(name) || name == "<unknown>")
            return "COMMANDER";
        return name[..Math.Min(name.Length, LongestDeviceName)].ToUpperInvariant();
    }

    public void Initialize(GameBootstrap game)
    {
        _game = game;
        PlayerName = DeviceName();
        game.Powers.Launched += RelayBarrage;
        InitializeWorld();
    }

    /// <summary>A blank name changes nothing.</summary>
    public void SetPlayerName(string? name)
    {
        if (!string.IsNullOrWhiteSpace(name))
            PlayerName = name.Trim().ToUpperInvariant();
    }

    public void BeginBrowsing() => _beacon.Listen(_game.Config.DiscoveryPort);
    public void StopBrowsing() => _beacon.StopListening();

    /// <summary>Ends whatever goes on. The last status stays to be read.</summary>
    public void Leave()
    {
        NoteOwnLeaving();
        EndAttempt();
        CloseSession();
    }

    private void CloseSession()
    {
        ForfeitMatch();
        _beacon.StopAnnouncing();
        _online?.LeaveLobby();
        _transport?.StopClient();
        _transport?.StopServer();
        _guests.Clear();
        Array.Clear(_seatKeys);
        ResetWorld();
        ResetQuick();
        IsCutOff = false;
        LocalSeat = -1;
        State = Phase.Offline;
        StopMirroring();
        RoomChanged?.Invoke();
    }

    /// <summary>For developers: a guest loses his host, as if the line had been cut.</summary>
    public void DevDropConnection()
    {
        if (IsClient)
            CutOffHost();
    }

    protected override void Update()
    {
        long stamp = PerfProbe.Begin();
        UpdateSession();
        PerfProbe.End(PerfProbe.Sys.Net, stamp);
    }

    protected override void Destroyed()
    {
        ForfeitMatch();
        _beacon.Dispose();
        CloseOnlineService();
        _transport?.Dispose();
    }

    private void UpdateSession()
    {
        _onlineApi?.Poll();
        _transport?.Poll(this);
        _beacon.Tick((float)Now);
        _connectDeadline += Math.Max(0f, Time.UnscaledDelta - LongestWait); // nobody's answer could be read during a stall
        if (State == Phase.Connecting && Now > _connectDeadline)
        {
            _transport?.StopClient();
            Fail("NO ANSWER FROM THE ROOM");
        }
        else if (State == Phase.Reconnecting)
        {
            TickReconnection();
        }
        else if (IsServer)
        {
            FreeLapsedSeats();
            DismissSilentStrangers();
        }

        if (State == Phase.InMatch)
            TickMatch();
        else if (Quick)
            TickQuickMatch();
        if (State is Phase.Hosting or Phase.InRoom && IsServer && CurrentLink == Link.Online)
            TickOnlineRoom();
    }

    private void TickMatch()
    {
        if (IsServer)
        {
            TickSnapshots();
            TickDigest();
        }

        LogHealth();
    }

    /// <summary>Sees to a transport for that link.</summary>
    private void EnsureTransport(Link link)
    {
        if (_transport != null && CurrentLink == link)
            return;

        _transport?.Dispose();
        _transport = link == Link.Online ? _onlineApi!.NewTransport() : NewTransport();
        GameConfig config = _game.Config;
        _transport.TickRate = Math.Clamp(config.NetworkTickRate, 20, 90);
        SetPatience();
        CurrentLink = link;
        Log.Info($"[Drovnik] Network built on {link}: MTU {_transport.MaxPacket(NetChannel.Reliable)} bytes, "
            + $"snapshot budget {SnapshotBudget} bytes.");
    }

    /// <summary>Before a quick match, whoever falls silent must be gone before the countdown ends, or it leads into a battle with nobody.</summary>
    private void SetPatience()
    {
        if (_transport != null)
            _transport.TimeoutSeconds = Quick ? ShortestTimeout : Math.Clamp(_game.Config.NetworkTimeout, ShortestTimeout, 30f);
    }

    /// <returns>Always false, for the caller to pass on.</returns>
    private bool Fail(string why)
    {
        if (Quick && State == Phase.Connecting)
        {
            MetOtherVersion |= why == OtherVersion;
            PassOverHost(); // any other will do
            return false;
        }

        Action<bool>? asked = EndAttempt();
        _online?.LeaveLobby();
        (State, Status) = (Phase.Failed, why);
        Room.ClearSeats();
        Log.Warning("[Drovnik] " + why);
        Notice?.Invoke(why);
        RoomChanged?.Invoke();
        asked?.Invoke(false);
        return false;
    }

    private void StopMirroring()
    {
        if (_game.IsMirror)
            _game.StopMirroring();
    }
}

namespace Drovnik;

/// <summary>
/// Online rooms, and the search for any opponent. An attempt that the player leaves, or begins anew, gets no answer: what the
/// online service still says about it counts for nothing.
/// </summary>
public sealed partial class NetSession
{
    private const int OnlineSeats = 2;
    private const double SignInSeconds = 60, OnlineJoinSeconds = 25, CheckSeconds = 5;

    /// <summary>Among several hosts there may be more than one whom nobody reaches.</summary>
    private const double QuickJoinSeconds = 10;

    private IEosApi? _onlineApi;
    private EosOnline? _online;

    /// <summary>Counts the attempts.</summary>
    private int _attempt;

    /// <summary>Who waits to hear how the present attempt ends.</summary>
    private Action<bool>? _asked;

    private bool _paired;
    private double _nextCheck;

    public event Action? OpponentFound;
    public event Action? OpponentLost;

    /// <summary>Makes the way to the online service, null where none is set up. Tests join games in one process by another.</summary>
    public Func<IEosApi?> NewOnlineApi
    {
        get;
        set
        {
            field = value;
            CloseOnlineService();
        }
    } = OnlineAddress.NewApi;

    public IOnlineServices Online => _online ??= new EosOnline(_onlineApi = NewOnlineApi());

    /// <summary>On a host who waits alone: nobody can find his room at the moment.</summary>
    public bool IsCutOff { get; private set; }

    /// <summary>In this search for any opponent, a host has refused the player because his game is another version.</summary>
    public bool MetOtherVersion { get; private set; }

    /// <summary>From the search on until the match begins.</summary>
    public bool Quick
    {
        get;
        private set
        {
            field = value;
            SetPatience();
        }
    }

    /// <summary>In unscaled seconds.</summary>
    public float QuickStartedAt { get; private set; }

    public void HostOnline(Action<bool> done) => BeginOnline(done, () => OpenLobby(quick: false));

    /// <param name="done">True as soon as the connection to the host is being made.</param>
    public void JoinOnline(string code, Action<bool> done) => BeginOnline(done, () => EnterLobby(code, quick: false));

    /// <summary>Joins whoever waits for an opponent, or waits for one.</summary>
    public void QuickMatch(Action<bool> done)
    {
        QuickStartedAt = (float)Now;
        MetOtherVersion = false;
        BeginOnline(done, SeekOpponent);
    }

    private void SeekOpponent()
    {
        AwaitSeat("SEARCHING FOR AN OPPONENT", SignInSeconds);
        Online.FindQuick(InThisAttempt((found, code) =>
        {
            if (found)
                EnterLobby(code!, quick: true);
            else
                OpenLobby(quick: true);
        }));
    }

    /// <summary>The host whom the search has found can't be reached, or doesn't let this player in. Others may.</summary>
    private void PassOverHost()
    {
        Log.Info("[Drovnik] quick match: passing over " + Online.LobbyCode);
        Online.PassOver(_hostAddress);
        CloseSession();
        SeekOpponent();
    }

    public void ResetQuick() => Quick = _paired = false;

    /// <summary>The first seat of another human, or -1.</summary>
    public int OpponentSeat()
    {
        for (int seat = 0; seat < Room.Capacity; seat++)
        {
            if (seat != LocalSeat && Room.Slots[seat] is { Occupied: true, IsAI: false })
                return seat;
        }

        return -1;
    }

    private void BeginOnline(Action<bool> done, Action signedIn)
    {
        Leave();
        _asked = done;
        AwaitSeat("SIGNING IN", SignInSeconds);
        Action<bool, string?> answer = InThisAttempt((success, _) =>
        {
            if (success)
                signedIn();
            else
                Fail(Online.Status);
        });
        Online.Login(PlayerName, success => answer(success, null));
    }

    private Action<bool, string?> InThisAttempt(Action<bool, string?> take)
    {
        int attempt = _attempt;
        return (success, text) =>
        {
            if (attempt == _attempt)
                take(success, text);
        };
    }

    /// <returns>Who asked for it and has no answer yet.</returns>
    private Action<bool>? EndAttempt()
    {
        _attempt++;
        (Action<bool>? asked, _asked) = (_asked, null);
        return asked;
    }

    private void OpenLobby(bool quick) => Online.HostLobby(OnlineSeats, quick, InThisAttempt((open, _) =>
    {
        if (!open)
        {
            Fail(Online.Status);
            return;
        }

        EnsureTransport(Link.Online);
        if (OpenRoom(OnlineSeats, port: 0))
            Succeed(quick);
    }));

    /// <param name="quick">Any opponent will do: without this one, the player waits for the next.</param>
    private void EnterLobby(string code, bool quick) => Online.JoinLobby(code, InThisAttempt((joined, host) =>
    {
        if (joined)
        {
            EnsureTransport(Link.Online);
            (_hostAddress, _hostPort) = (host!, 0);
            joined = StartClient("CONNECTING TO ROOM " + code, quick ? QuickJoinSeconds : OnlineJoinSeconds);
        }

        if (joined)
            Succeed(quick);
        else if (quick)
            OpenLobby(quick);
        else
            Fail(host == null ? Online.Status : "COULD NOT REACH THE HOST");
    }));

    private void Succeed(bool quick)
    {
        _nextCheck = Now + CheckSeconds;
        if (quick)
        {
            ResetQuick();
            Quick = true;
            if (IsServer)
                WaitForOpponent();
        }

        (Action<bool>? asked, _asked) = (_asked, null);
        asked?.Invoke(true);
    }

    private void WaitForOpponent()
    {
        Status = "WAITING FOR AN OPPONENT";
        RoomChanged?.Invoke();
    }

    private void TickQuickMatch()
    {
        if (State is not (Phase.Hosting or Phase.InRoom))
            return;

        if (PlayerCount > 1)
        {
            if (_paired)
                return;
            _paired = true;
            OpponentFound?.Invoke();
        }
        else if (_paired && IsServer)
        {
            _paired = false;
            WaitForOpponent();
            OpponentLost?.Invoke();
        }
    }

    /// <summary>Only who is alone still needs the online service: it must know his room, so that others find it.</summary>
    private void TickOnlineRoom()
    {
        if (PlayerCount > 1 || Now < _nextCheck)
            return;

        _nextCheck = double.PositiveInfinity; // until the answer
        Online.KeepLobby(InThisAttempt((open, code) =>
        {
            _nextCheck = Now + CheckSeconds;
            if (State is not (Phase.Hosting or Phase.InRoom))
                return;
            if (IsCutOff == open || HostAddress != "CODE " + code)
                TellOfLobby(open);
            if (open && Quick)
                LookForLowerCode();
        }));
    }

    private void TellOfLobby(bool open)
    {
        IsCutOff = !open;
        ShowLobbyCode();
        if (!open)
            Status = "CONNECTION LOST  ·  RECONNECTING...";
        else if (Quick)
            Status = "WAITING FOR AN OPPONENT";
        Notice?.Invoke(Status);
        RoomChanged?.Invoke();
    }

    private void ShowLobbyCode() => (Status, HostAddress) = ("ONLINE ROOM OPEN  ·  CODE " + Online.LobbyCode, "CODE " + Online.LobbyCode);

    /// <summary>Of two who wait alone, the one with the higher code goes to the other.</summary>
    private void LookForLowerCode()
    {
        string own = Online.LobbyCode;
        Online.FindQuick(InThisAttempt((found, code) =>
        {
            if (!Quick || PlayerCount > 1 || !found || own != Online.LobbyCode || string.CompareOrdinal(code, own) >= 0)
                return;

            Log.Info($"[Drovnik] quick match: moving from {own} to {code}");
            CloseSession();
            AwaitSeat("SEARCHING FOR AN OPPONENT", SignInSeconds);
            EnterLobby(code!, quick: true);
        }));
    }

    private void CloseOnlineService()
    {
        if (CurrentLink == Link.Online)
        {
            _transport?.Dispose();
            _transport = null;
        }

        _online?.LeaveLobby();
        _onlineApi?.Dispose();
        (_online, _onlineApi) = (null, null);
    }
}

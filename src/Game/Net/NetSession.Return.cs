namespace Drovnik;

/// <summary>Lost connections: the host keeps the seat of a player who drops out of a match, and the guest tries to get back.</summary>
public sealed partial class NetSession
{
    private const double RetrySeconds = 4;

    /// <summary>In a match every guest is heard many times a second.</summary>
    private const double SilentSeconds = 0.5;

    private const string CameBack = " RECONNECTED", StayedAway = " DID NOT COME BACK", LeftMatch = " LEFT THE MATCH";

    private readonly SeatKey[] _seatKeys = new SeatKey[MatchSettings.MaxSeats];
    private double _returnDeadline, _nextAttempt;

    /// <inheritdoc cref="SelectedUnits.ToldToHold"/>
    private int[] _toldToHold = [];

    /// <summary>How long a lost player may take to come back.</summary>
    public float ReturnSeconds { get; set; } = 60f;

    /// <summary>On a guest who has lost his host: for how long he still tries to get back. 0 otherwise.</summary>
    public float ReturnSecondsLeft => State == Phase.Reconnecting ? (float)Math.Max(0, _returnDeadline - Now) : 0f;

    /// <summary>On the host: whose seat it is.</summary>
    private struct SeatKey
    {
        public string? PlayerId;

        /// <summary>While he is away, the one that he had.</summary>
        public NetGuest? Connection;

        /// <summary>0 while the player is here.</summary>
        public double HeldUntil;
    }

    /// <summary>The seconds for which a seat still waits for its player.</summary>
    public float SeatHeldFor(int seat) =>
        (uint)seat < (uint)_seatKeys.Length ? (float)Math.Max(0, _seatKeys[seat].HeldUntil - Now) : 0f;

    /// <summary>All whom the local player would still have to beat have dropped out: unless one of them comes back in time, he wins.</summary>
    public bool WinsByWaiting => State == Phase.InMatch && _game.StillStanding(_matchSide) && Array.TrueForAll(Room.Slots, slot =>
        slot.Index == LocalSeat || !slot.Occupied || slot.ConnectionId == MatchSlot.Disconnected || !Stands(slot.AsTeam));

    private string DroppedOut(string name) => $"{name} DISCONNECTED  ·  HOLDING THE SEAT {ReturnSeconds} S";

    private void LoseGuest(int client)
    {
        int seat = Room.SeatOf(client);
        if (seat < 0)
            return;

        ref MatchSlot slot = ref Room.Slots[seat];
        ref SeatKey key = ref _seatKeys[seat];
        if (State == Phase.InMatch && !string.IsNullOrEmpty(key.PlayerId))
        {
            slot.ConnectionId = MatchSlot.Disconnected;
            key.HeldUntil = Now + ReturnSeconds;
            key.Connection!.LeftBeaten = !_game.StillStanding(slot.AsTeam);
            Notice?.Invoke(DroppedOut(slot.Name));
            ShareRoom();
        }
        else
        {
            FreeSeat(seat, State == Phase.InMatch ? LeftMatch : " LEFT THE ROOM");
        }
    }

    private void FreeSeat(int seat, string why)
    {
        string name = Room.Slots[seat].Name;
        if (State == Phase.InMatch)
            _game.GiveUp(Room.Slots[seat].AsTeam);
        Room.VacateSeat(seat);
        _seatKeys[seat] = default;
        Notice?.Invoke(name + why);
        ShareRoom();
    }

    private void FreeLapsedSeats()
    {
        for (int seat = 0; seat < Room.Capacity; seat++)
        {
            if (_seatKeys[seat].HeldUntil > 0 && _seatKeys[seat].HeldUntil <= Now)
                FreeSeat(seat, StayedAway);
        }
    }

    /// <summary>The seat of a player who is away, or who comes anew before his old connection is known to be dead; else -1.</summary>
    private int SeatKeptFor(string playerId)
    {
        for (int seat = 0; seat < Room.Capacity && !string.IsNullOrEmpty(playerId); seat++)
        {
            if (_seatKeys[seat].PlayerId == playerId && (_seatKeys[seat].HeldUntil > 0 || IsSilent(Room.Slots[seat].ConnectionId)))
                return seat;
        }

        return -1;
    }

    private bool IsSilent(int client) =>
        (State == Phase.InMatch || HasJustEnded) && client >= 0 && Now - GuestOf(client).LastHeard > SilentSeconds;

    private void GiveBack(int client, int seat)
    {
        ref MatchSlot slot = ref Room.Slots[seat];
        int before = slot.ConnectionId;
        slot.ConnectionId = client;
        _seatKeys[seat].HeldUntil = 0;
        _seatKeys[seat].Connection = GuestOf(client);
        if (before >= 0)
            Dismiss(before);

        Accept(client, seat);
        GuestOf(client).View = null; // he starts with an empty battlefield
        if (State == Phase.InMatch)
        {
            Send(client, MatchStart());
            _nextDigest = 0; // by which he knows at once whether anything of his still stands
        }

        Notice?.Invoke(slot.Name + CameBack);
        Log.Info($"[Drovnik] {slot.Name} rejoined seat {seat}{(State == Phase.InMatch ? " mid-match" : "")}.");
        ShareRoom();
    }

    /// <summary>In a match, a guest hears of the other guests what the host hears.</summary>
    /// <param name="before">The seats as they were.</param>
    private void TellOfOthers(MatchSlot[] before)
    {
        for (int seat = 0; seat < Room.Capacity && seat < before.Length; seat++)
        {
            int was = before[seat].ConnectionId, now = Room.Slots[seat].ConnectionId;
            if (was == now || seat == LocalSeat)
                continue;

            string name = before[seat].Name;
            Notice?.Invoke(now switch
            {
                >= 0 => name + CameBack,
                MatchSlot.Disconnected => DroppedOut(name),
                _ => name + (was == MatchSlot.Disconnected ? StayedAway : LeftMatch),
            });
        }
    }

    private void CutOffHost()
    {
        _transport!.StopClient();
        LoseHost();
    }

    /// <summary>The connection to the host is gone, and this end didn't ask for it.</summary>
    private void LoseHost()
    {
        if (!IsActive || State == Phase.Reconnecting)
            return;

        if (State == Phase.InMatch)
        {
            (State, Status) = (Phase.Reconnecting, "CONNECTION LOST  ·  RECONNECTING...");
            _returnDeadline = Now + ReturnSeconds;
            _nextAttempt = Now + 1;
            _toldToHold = _game.UI.ToldToHold; // what he orders from now on reaches nobody
            _mirror.KeepBuildings();
        }
        else if (Quick)
        {
            Fail("DISCONNECTED");
            return;
        }
        else
        {
            (State, Status) = (Phase.Offline, "DISCONNECTED");
            StopMirroring();
            Room.ClearSeats(); // nobody waits there any longer
        }

        Notice?.Invoke(Status);
        RoomChanged?.Invoke();
    }

    /// <summary>
    /// What the game of a player who comes back still knows of his match, which begins afresh. The result gives it back to him then;
    /// what he had seen of the enemy's base, his rally paths and his groups return with the buildings and units.
    /// </summary>
    private Action KeepMatch()
    {
        float played = _game.Booking.Seconds;
        bool[] explored = _game.Fog.Of(_matchSide).Explored();
        int[][] groups = _game.Selection.GroupIds();
        (Vector3 focus, float yaw) = (_game.CameraRig.Focus, _game.CameraRig.Yaw);
        return () =>
        {
            _game.Booking.Tick(played); // a short match counts for nothing, and this one isn't
            _game.UI.ToldToHold = _toldToHold;
            _game.Fog.Of(_matchSide).Recall(explored);
            _game.Selection.AwaitGroups(groups);
            _game.CameraRig.SnapTo(focus, yaw);
        };
    }

    private void TickReconnection()
    {
        if (Now > _returnDeadline)
        {
            _transport!.StopClient();
            GiveUpMatch();
        }
        else if (Now >= _nextAttempt)
        {
            _nextAttempt = Now + RetrySeconds;
            if (IsClient)
                return;

            Status = $"RECONNECTING...  {Math.Ceiling(_returnDeadline - Now)} S";
            Log.Info($"[Drovnik] Reconnect attempt over {CurrentLink}");
            _transport!.ConnectSeconds = (float)RetrySeconds - 0.5f;
            _transport.StartClient(_hostAddress, _hostPort);
            RoomChanged?.Invoke();
        }
    }

    private void GiveUpMatch()
    {
        LoseMatch(Phase.Offline, "LOST CONNECTION TO THE HOST");
        Room.ClearSeats();
    }

    /// <summary>Who was beaten has lost it anyway; for the others it counts for nothing.</summary>
    private void LoseMatch(Phase next, string status)
    {
        _game.Booking.Leave();
        (State, Status) = (next, status);
        StopMirroring();
        Notice?.Invoke(Status);
        MatchEnded?.Invoke("CONNECTION LOST", false);
        RoomChanged?.Invoke();
    }
}

/*
 * Runs the room from both ends. On the host, OpenRoom prepares the seats and starts the server,
 * Welcome answers each request to join with a seat or a refusal, and ApplyRoomChange carries out
 * wishes; changes are then passed on by ShareRoom, which sends the whole room and not the
 * difference. On a guest, StartClient begins the wait in Phase.Connecting, TakeJoinResult brings
 * the seat and TakeRoomState overwrites his copy, so his own wish shows only when the host's
 * answer is back. Both ends need EnsureTransport to have been called before.
 */
namespace Drovnik;

/// <summary>The room before a match: the host keeps it, and every guest has a copy.</summary>
public sealed partial class NetSession
{
    /// <summary>
    /// Patience for a join by address; online joins hand StartClient their own.
    /// </summary>
    private const double JoinSeconds = 9;

    /// <summary>What one frame counts at most while a guest waits for his seat, seconds.</summary>
    private const float LongestWait = 1f;

    /// <summary>Silent connections would fill the room otherwise.</summary>
    private const double StrangerSeconds = 10;

    private const string OtherVersion = "DIFFERENT GAME VERSION";

    /// <summary>
    /// Outlives the connection, because TickReconnection dials the same address and port again.
    /// </summary>
    private string _hostAddress = "";
    private ushort _hostPort;
    private double _connectDeadline;

    private string RoomName => PlayerName + "'S ROOM";

    /// <summary>For the lists of others: a match lets in only those who dropped out of it, and between two matches machines make room.</summary>
    public int SeatsTaken => Room.Slots.Count(slot =>
        slot.ConnectionId != MatchSlot.Disconnected && (State == Phase.InMatch || slot is { Occupied: true, IsAI: false }));

    public bool HostRoom()
    {
        Leave();
        EnsureTransport(Link.Lan);
        // ChangeSeatCount writes StartAreas back, so the next room opens with the size chosen
        // last.
        return OpenRoom(_game.Config.StartAreas, _game.Config.NetworkPort);
    }

    public bool JoinRoom(LanRoom room) => JoinRoom(room.Address, room.Port);

    /// <param name="port">0: the game's own.</param>
    public bool JoinRoom(string address, int port)
    {
        Leave();
        EnsureTransport(Link.Lan);
        if (string.IsNullOrWhiteSpace(address))
            return Fail("NO ADDRESS");

        _hostAddress = address.Trim();
        // Checked before the cast, which would wrap: 70000 would become 4464 instead of falling
        // back to the configured port.
        _hostPort = port is > 0 and <= ushort.MaxValue ? (ushort)port : _game.Config.NetworkPort;
        // True means only that the attempt has begun. Whether there is a seat is known in
        // TakeJoinResult.
        return StartClient("CONNECTING TO " + _hostAddress, JoinSeconds) || Fail("COULD NOT REACH " + _hostAddress);
    }

    /// <summary>Applied at once by the host, who gets it from everybody else. A room doesn't change during its match.</summary>
    public void RequestRoomChange(NetRoomAction action, int targetSeat, int value)
    {
        // Clamped before the cast, which would wrap: 300 becomes 255, which a range check can turn
        // down, and not 44, which might pass for a real choice. Negative numbers become 0.
        byte seat = (byte)Math.Clamp(targetSeat, 0, byte.MaxValue), wish = (byte)Math.Clamp(value, 0, byte.MaxValue);
        if (State == Phase.InMatch)
            return;
        if (IsServer)
            ApplyRoomChange(LocalSeat, asHost: true, action, seat, wish);
        else if (IsClient)
            SendToHost(new NetRoomCommand { Action = action, Seat = seat, Value = wish });
    }

    private bool StartClient(string status, double patience)
    {
        // Set for each join, since an earlier TickReconnection leaves 3.5 seconds here.
        _transport!.ConnectSeconds = 30f; // the deadline comes first
        if (!_transport.StartClient(_hostAddress, _hostPort))
            return false;

        Room.ClearSeats(); // until the host says who is there
        AwaitSeat(status, patience);
        return true;
    }

    /// <summary>
    /// Serves the online sign-in and search too, when there is no host to connect to yet. Each call
    /// starts the patience afresh.
    /// </summary>
    private void AwaitSeat(string status, double patience)
    {
        (State, Status) = (Phase.Connecting, status);
        _connectDeadline = Now + patience;
        RoomChanged?.Invoke();
    }

    private bool OpenRoom(int seats, ushort port)
    {
        SetUpRoom(seats);
        // The host sits without being a client: with 4 seats, three clients can sit down and a
        // fourth can still connect and be refused with a reason.
        _transport!.MaxClients = Room.Capacity; // one more than there are seats for, who hears that the room is full
        if (!_transport.StartServer(port))
            return Fail($"COULD NOT OPEN A ROOM ON PORT {port}");

        State = Phase.Hosting;
        if (CurrentLink == Link.Online)
        {
            ShowLobbyCode();
        }
        else
        {
            Status = $"ROOM OPEN  ·  PORT {port}";
            HostAddress = LanBeacon.LocalAddress() ?? "";
            _beacon.Announce(_game.Config.DiscoveryPort, port, RoomName, Room.Map.DisplayName, SeatsTaken, SeatCount);
        }

        RoomChanged?.Invoke();
        return true;
    }

    /// <summary>
    /// Starts from the game's config, not from what the last room was set to. The host takes seat
    /// 0, hence his army in Slots[0] and LocalSeat 0.
    /// </summary>
    private void SetUpRoom(int seats)
    {
        GameConfig config = _game.Config;
        Room.SetSeatCount(seats);
        Room.Reset(PlayerName);
        Room.Slots[0].Army = (byte)GameBootstrap.ChosenArmy;
        Room.MapIndex = config.MapIndex;
        Room.MapSizeIndex = MapSizeOption.IndexOf(config.MapSize);
        Room.Difficulty = config.EnemyDifficulty;
        Room.StartingCredits = config.StartingCredits;
        Room.Normalise();
        LocalSeat = 0;
    }

    private void Welcome(int client, in NetJoinRequest request)
    {
        int seat = Room.SeatOf(client);
        // A client who asks again hears of the seat he has and doesn't get a second one.
        if (seat >= 0)
        {
            Accept(client, seat);
            return;
        }

        TellMissedEnd(client, request.PlayerId);
        // Looked up before the match is considered, or a player who dropped out would be turned
        // away like a stranger. GiveBack sends the acceptance and the room itself.
        if ((seat = SeatKeptFor(request.PlayerId)) >= 0)
            GiveBack(client, seat);
        else if (State == Phase.InMatch)
            Refuse(client, "THAT MATCH HAS ALREADY STARTED");
        else if ((seat = Seat(client, request.Name)) < 0)
            Refuse(client, "THE ROOM IS FULL");
        else
        {
            // Replaces the whole key, so HeldUntil is 0 again. Without a PlayerId the seat isn't
            // held when its player drops out: LoseGuest frees it.
            _seatKeys[seat] = new SeatKey { PlayerId = request.PlayerId, Connection = GuestOf(client) };
            Room.Normalise();
            // Must go out before ShareRoom: a room state ends the guest's Phase.Connecting, and
            // TakeJoinResult would then no longer ask for the army he has chosen.
            Accept(client, seat);
            Notice?.Invoke(Room.Slots[seat].Name + " JOINED");
            ShareRoom();
        }
    }

    /// <summary>-1 in a full room. Machines that have stayed from the last match make room.</summary>
    private int Seat(int client, string name)
    {
        if (Room.FirstOpen() < 0)
            Room.VacateSeat(Array.FindIndex(Room.Slots, slot => slot.IsAI));
        return Room.Seat(client, name);
    }

    private void Accept(int client, int seat) => Send(client, new NetJoinResult { Accepted = true, Reason = "", Seat = (byte)seat });

    private void Refuse(int client, string reason)
    {
        Send(client, new NetJoinResult { Reason = reason });
        Dismiss(client);
    }

    private void DismissSilentStrangers()
    {
        IReadOnlyList<int> clients = _transport!.Clients;
        for (int i = 0; i < clients.Count; i++)
        {
            NetGuest guest = GuestOf(clients[i]);
            // Counts from Since and not from LastHeard, so a client who keeps sending but never
            // takes a seat has to go as well.
            if (!guest.Dismissed && Now - guest.Since > StrangerSeconds && Room.SeatOf(clients[i]) < 0)
                Dismiss(clients[i]);
        }
    }

    private void RefreshAdvert()
    {
        if (_beacon.IsAnnouncing)
            _beacon.SetAdvert(_game.Config.NetworkPort, RoomName, Room.Map.DisplayName, SeatsTaken, SeatCount);
    }

    /// <summary>Tells everybody how the room stands now.</summary>
    private void ShareRoom()
    {
        // Call it after State has changed: SeatsTaken and the Phase sent below depend on it, and a
        // reconnecting guest who reads Phase 0 takes his match for over.
        RefreshAdvert();
        SendToGuests(new NetRoomState
        {
            Slots = Room.Snapshot(),
            MapIndex = Room.MapIndex,
            MapSizeIndex = Room.MapSizeIndex,
            Difficulty = (byte)Room.Difficulty,
            Phase = (byte)(State == Phase.InMatch ? 1 : 0),
            StartCash = (byte)Room.CashIndex,
        });
        RoomChanged?.Invoke();
    }

    /// <param name="asHost">Guests change their own seat only, whatever they name, and nothing that all share.</param>
    private void ApplyRoomChange(int sender, bool asHost, NetRoomAction action, int target, byte value)
    {
        if (sender < 0)
            return;

        // A reference, so that the cases write to the room and not to a copy. In a room of 4, a
        // host's target of 200 means seat 3; a guest's target isn't read at all.
        ref MatchSlot slot = ref Room.Slots[asHost ? Math.Min(target, Room.Capacity - 1) : sender];
        switch (action)
        {
            case NetRoomAction.Ready: slot.Ready = value != 0; break;
            case NetRoomAction.Team when value < MatchSettings.MaxSeats: Room.ChangeTeam(slot.Index, value); break;
            case NetRoomAction.Start when value < Room.Capacity: Room.ChangeStart(slot.Index, value); break;
            case NetRoomAction.Army when value < ArmyProfile.Count: slot.Army = value; break;
            case NetRoomAction.Map when asHost && value < MapProfile.Count:
                Room.MapIndex = value;
                ClearReadiness();
                break;
            case NetRoomAction.MapSize when asHost && value < MapSizeOption.Count:
                Room.MapSizeIndex = value;
                ClearReadiness();
                break;
            case NetRoomAction.Difficulty when asHost && value <= (byte)AIDifficulty.Professional:
                Room.Difficulty = (AIDifficulty)value;
                break;
            case NetRoomAction.Cash when asHost && value < MatchSettings.CashOptions.Length:
                Room.StartingCredits = MatchSettings.CashOptions[value];
                ClearReadiness();
                break;
            // The condition itself does the work; if the count is refused, the case falls through
            // to default.
            case NetRoomAction.Seats when asHost && ChangeSeatCount(value): break;
            // Values out of range and guests' wishes for shared settings end here, and nothing is
            // sent.
            default: return;
        }

        Room.Normalise();
        ShareRoom();
    }

    private void ClearReadiness()
    {
        // The and-assignment only takes readiness away: guests lose it, while the host and
        // machines keep what they had.
        foreach (ref MatchSlot slot in Room.Slots.AsSpan())
            slot.Ready &= slot.IsHost || slot.IsAI;
    }

    private bool ChangeSeatCount(int count)
    {
        MatchSlot[] before = Room.Slots;
        if (!Room.SetSeatCount(count))
            return false;

        _game.Config.StartAreas = Room.Capacity;
        _transport!.MaxClients = Room.Capacity;
        ClearReadiness();
        int unseated = 0;
        // Runs only when the room shrinks: from 6 seats to 4 it visits seats 4 and 5 of the old
        // array. Machines and absent players have no connection to refuse.
        for (int seat = Room.Capacity; seat < before.Length; seat++)
        {
            _seatKeys[seat] = default;
            if (before[seat].ConnectionId < 0)
                continue;
            Refuse(before[seat].ConnectionId, "THE HOST MADE THE ROOM SMALLER");
            unseated++;
        }

        if (unseated > 0)
            Notice?.Invoke($"{unseated} PLAYER(S) LOST THEIR SEAT");
        return true;
    }

    private void TakeJoinResult(in NetJoinResult result)
    {
        if (!result.Accepted)
        {
            _transport!.StopClient();
            if (State == Phase.Reconnecting)
                GiveUpMatch();
            else
                Fail(string.IsNullOrEmpty(result.Reason) ? "THE HOST REFUSED THE CONNECTION" : result.Reason);
            return;
        }

        // Read before LocalSeat changes: who reconnects keeps the army of his old seat.
        Army army = State == Phase.Connecting ? GameBootstrap.ChosenArmy : Room.At(LocalSeat).AsArmy;
        LocalSeat = Math.Min((int)result.Seat, MatchSettings.MaxSeats - 1);
        RequestRoomChange(NetRoomAction.Army, LocalSeat, (int)army); // who comes back may find another room there
        // The host sends tallies and holdings only to guests who have asked for them.
        SendToHost(new NetRoomCommand { Action = NetRoomAction.Tally });
        SendToHost(new NetRoomCommand { Action = NetRoomAction.Holdings });
        // State stays Reconnecting, by which TakeMatchStart knows to give back what KeepMatch
        // saved.
        if (State == Phase.Reconnecting)
        {
            Status = "RECONNECTED";
            Notice?.Invoke(Status);
        }
        else if (State == Phase.Connecting)
        {
            (State, Status) = (Phase.InRoom, "IN THE ROOM");
        }

        RoomChanged?.Invoke();
    }

    private void TakeRoomState(in NetRoomState room)
    {
        MatchSlot[] before = Room.Slots;
        CopyRoom(room.Slots, room.MapIndex, room.MapSizeIndex, room.Difficulty, room.StartCash);
        if (State == Phase.InMatch)
            TellOfOthers(before);
        if (State == Phase.Connecting)
            (State, Status) = (Phase.InRoom, "IN THE ROOM");
        // If the match still ran, GiveBack's match start would have come first and set InMatch.
        // LoseMatch raises RoomChanged itself.
        if (State == Phase.Reconnecting && room.Phase == 0)
            LoseMatch(Phase.InRoom, "MATCH OVER");
        else
            RoomChanged?.Invoke();
    }

    private void CopyRoom(MatchSlot[]? slots, int map, int mapSize, byte difficulty, byte cash)
    {
        Room.CopyFrom(slots, map, mapSize, (AIDifficulty)Math.Min(difficulty, (byte)AIDifficulty.Professional), MatchSettings.CashAt(cash));
        Room.Normalise();
        // Seats may have moved, so he looks for his connection. If it isn't listed, LocalSeat
        // stays as it was.
        int own = Room.SeatOf(_transport!.ClientId);
        if (own >= 0)
            LocalSeat = own;
    }
}

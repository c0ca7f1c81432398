namespace Drovnik;

/// <summary>Start and end of a match, and the orders in it. Only the host's simulation decides; guests show it.</summary>
public sealed partial class NetSession
{
    private Team _matchSide;

    /// <summary>On the host: what each seat's side does.</summary>
    private readonly MatchTracker?[] _tallies = new MatchTracker?[MatchSettings.MaxSeats];

    /// <summary>Orders of guests that came faster than anybody gives them.</summary>
    public int OrdersDropped { get; private set; }

    /// <summary>False unless this is the host, no match runs yet and everybody is ready.</summary>
    public bool StartMatch()
    {
        if (!IsServer || State == Phase.InMatch)
            return false;

        for (int seat = 0; seat < Room.Capacity; seat++)
        {
            if (_seatKeys[seat].HeldUntil > 0)
                FreeSeat(seat, StayedAway);
        }

        if (!Quick && !Room.AllReady())
        {
            Notice?.Invoke("SOMEBODY IS NOT READY");
            return false;
        }

        _lastPlayers.RemoveAll(player => Array.Exists(_seatKeys, key => key.PlayerId == player.Id)); // that end isn't this match's
        if (Quick)
            Online.CloseToQuick();
        Room.FillWithAI();
        Room.Normalise();
        (State, Status) = (Phase.InMatch, "MATCH RUNNING");
        RefreshAdvert();
        NetMatchStart start = MatchStart();
        SendToGuests(start);
        BeginLocalMatch(MatchMode.Host, start.RoundNumber);
        BeginTallies();
        ShareHoldings();
        return true;
    }

    /// <summary>The host's round has ended with a result.</summary>
    public void AnnounceMatchEnd(Team winner, bool draw, string reason)
    {
        if (!IsServer || State != Phase.InMatch)
            return;

        (State, Status) = (Phase.InRoom, "MATCH OVER");
        ClearReadiness(); // they read their results first
        NetMatchEnd end = new() { WinningTeam = (byte)winner, Draw = draw, Reason = reason ?? "" };
        TellEnd(_ => end);
        ShareRoom();
    }

    /// <summary>A host who leaves takes the battle with him: every guest of whom anything still stands has won.</summary>
    private void ForfeitMatch()
    {
        if (!IsServer || State != Phase.InMatch)
            return;

        TellEnd(slot => new() { WinningTeam = slot.Team, Draw = !_game.StillStanding(slot.AsTeam), Reason = "the host left the match" });
    }

    /// <param name="endFor">How the match has ended for the player of that seat.</param>
    private void TellEnd(Func<MatchSlot, NetMatchEnd> endFor)
    {
        KeepEnd(endFor);
        SendTallies();
        foreach (MatchSlot slot in Room.Slots)
        {
            if (slot.ConnectionId >= 0)
                Send(slot.ConnectionId, endFor(slot));
        }
    }

    private void BeginTallies()
    {
        for (int seat = 0; seat < Room.Capacity; seat++)
        {
            if (_tallies[seat] == null)
                (_tallies[seat] = new MatchTracker()).Bind(_game.Units, _game.Buildings, _game.Economy, _game.Captures);
            _tallies[seat]!.Begin(Room.Slots[seat].AsTeam, hardOpponent: false);
        }
    }

    private void SendTallies()
    {
        for (int seat = 0; seat < Room.Capacity; seat++)
            SendTally(seat);
    }

    private void SendTally(int seat)
    {
        int client = Room.Slots[seat].ConnectionId;
        if (client >= 0 && GuestOf(client).WantsTally)
            Send(client, TallyOf(seat));
    }

    /// <summary>The time is the whole match's, also for who has started his game anew during it.</summary>
    private NetMatchTally TallyOf(int seat)
    {
        MatchTracker tally = _tallies[seat]!;
        return new() { Mine = tally.Current with { Seconds = _game.Booking.Seconds }, Rivals = tally.Rivals };
    }

    private void TakeTallyRequest(int client, NetGuest guest)
    {
        guest.WantsTally = true;
        int seat = Room.SeatOf(client);
        if (State == Phase.InMatch && seat >= 0 && guest.RoomCommands.Allows(Now))
            SendTally(seat);
    }

    /// <summary>On a guest: has the host tell at once what his side has done, as he may leave before the end.</summary>
    public void AskForTally()
    {
        if (IsClient && State == Phase.InMatch)
            SendToHost(new NetRoomCommand { Action = NetRoomAction.Tally });
    }

    /// <summary>Takes an order of the local player to the host.</summary>
    public void SendCommand(MatchCommand command)
    {
        if (IsClient && State == Phase.InMatch)
            SendToHost(new NetCommandMessage { Order = command });
    }

    private NetMatchStart MatchStart() => new()
    {
        Slots = Room.Snapshot(),
        MapIndex = Room.MapIndex,
        MapSizeIndex = Room.MapSizeIndex,
        Difficulty = (byte)Room.Difficulty,
        RoundNumber = _game.RoundNumber,
        StartCash = (byte)Room.CashIndex,
    };

    private void BeginLocalMatch(MatchMode mode, int round)
    {
        ResetQuick(); // they have met, and play on as any room does
        _matchSide = LocalSeat < 0 ? Team.Player : Room.At(LocalSeat).AsTeam;
        _game.EndRound("a new match is starting", quiet: true);
        _game.RoundNumber = round;
        _game.ApplyMatch(mode, _matchSide, Room);
        _game.RestartRound();
        ResetWorld();
        MatchStarted?.Invoke();
        RoomChanged?.Invoke();
    }

    private void TakeMatchStart(in NetMatchStart start)
    {
        Action? giveBack = State == Phase.Reconnecting ? KeepMatch() : null;
        if (State != Phase.Connecting) // without a seat, he is only to hear of the last match's end
            _knowsEndUntil = double.NegativeInfinity;
        CopyRoom(start.Slots, start.MapIndex, start.MapSizeIndex, start.Difficulty, start.StartCash);
        (State, Status) = (Phase.InMatch, "MATCH RUNNING");
        BeginLocalMatch(MatchMode.Client, start.RoundNumber);
        if (giveBack != null)
        {
            giveBack();
            return;
        }

        _mirror.ForgetBuildings();
        _game.Selection.AwaitGroups(null);
    }

    private void TakeMatchEnd(in NetMatchEnd end)
    {
        if (State is not (Phase.InMatch or Phase.Reconnecting))
            return;

        AskForTally(); // by which the host hears that this one knows
        (State, Status) = (Phase.InRoom, "MATCH OVER");
        bool won = !end.Draw && end.WinningTeam == (byte)_matchSide;
        string reason = string.IsNullOrEmpty(end.Reason) ? "the match ended" : end.Reason;
        bool isKnown = KnowsThisEnd();
        if (isKnown)
            _game.EndRound(reason, quiet: true);
        else
            _game.NoteMatchEnded(won, reason);
        MatchEnded?.Invoke(isKnown ? Status : won ? "VICTORY" : "DEFEAT", won); // after the result is open: without one, the room opens at once
        RoomChanged?.Invoke();
    }

    /// <summary>The side is that of the sender's seat, whatever he believes.</summary>
    private void TakeOrder(int client, NetGuest guest, in NetCommandMessage message)
    {
        int seat = Room.SeatOf(client);
        if (State != Phase.InMatch || seat < 0)
            return;

        if (guest.Orders.Allows(Now))
            _game.Director.Execute(message.For(Room.Slots[seat].AsTeam));
        else
            OrdersDropped++;
    }

    private void RelayBarrage(Team side, Vector3 point, int seed)
    {
        if (IsServer && State == Phase.InMatch)
            SendToGuests(new NetBarrage { Team = (byte)side, X = point.X, Z = point.Z, Seed = seed });
    }

    private void ShowBarrage(in NetBarrage barrage)
    {
        if (_game.IsMirror && State == Phase.InMatch && float.IsFinite(barrage.X) && float.IsFinite(barrage.Z))
            _game.Powers.Show(Teams.Of(barrage.Team), new Vector3(barrage.X, 0f, barrage.Z), barrage.Seed);
    }
}

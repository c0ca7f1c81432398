/*
 * Turns the transport's callbacks into changes of the session, for host and guest alike, and
 * encodes what goes out. Received picks TakeFromHost or TakeFromGuest by the sign of the client
 * id; these choose a case by message kind, read the body and hand it to the session's other
 * methods. Their bool says whether the bytes made sense, not whether a request was granted. The
 * records in _guests are shared with the snapshots, which keep each guest's view there.
 */
namespace Drovnik;

/// <summary>What arrives, and who may send it. Bytes that make no sense end the connection that they came over.</summary>
public sealed partial class NetSession : INetEvents
{
    private readonly NetCodec _codec = new();
    /// <summary>
    /// By connection id. GuestOf adds a record on first use, RemoteStopped removes it and
    /// CloseSession clears them all. ResetWorld drops just the views, so a guest keeps his record
    /// from one match to the next.
    /// </summary>
    private readonly Dictionary<int, NetGuest> _guests = [];

    void INetEvents.ServerStarted() { }

    void INetEvents.ServerStopped()
    {
        _beacon.StopAnnouncing();
        (State, Status) = (Phase.Offline, "THE ROOM CLOSED");
        Notice?.Invoke(Status);
        RoomChanged?.Invoke();
    }

    void INetEvents.ClientStarted() => SendToHost(new NetJoinRequest { Version = NetProtocol.Version, Name = PlayerName, PlayerId = PlayerId });

    void INetEvents.ClientStopped() => LoseHost();

    void INetEvents.RemoteStopped(int client)
    {
        _guests.Remove(client);
        LoseGuest(client);
    }

    void INetEvents.Received(int client, NetChannel channel, ReadOnlySpan<byte> body)
    {
        if (client < 0 ? TakeFromHost(body) : TakeFromGuest(client, body))
            return;

        Log.Warning($"[Drovnik] A message of {body.Length} bytes made no sense; its sender is cut off.");
        if (client >= 0)
            Dismiss(client);
        else
            CutOffHost();
    }

    private bool TakeFromGuest(int client, ReadOnlySpan<byte> body)
    {
        NetGuest guest = GuestOf(client);
        // Messages can still come in after Dismiss. They count as understood, or the default case
        // would have him dismissed again.
        if (guest.Dismissed)
            return true;

        guest.LastHeard = Now;
        switch (NetCodec.KindOf(body))
        {
            // Stands before the full read, as another version may lay out the rest differently.
            // The guest is told the reason, where falling through to default would cut him off
            // without one.
            case NetMessageKind.JoinRequest when NetJoinRequest.VersionOf(body) != NetProtocol.Version:
                Refuse(client, OtherVersion);
                return true;
            case NetMessageKind.JoinRequest when NetCodec.TryRead(body, out NetJoinRequest request):
                if (guest.RoomCommands.Allows(Now))
                    Welcome(client, request);
                return true;
            case NetMessageKind.RoomCommand when NetCodec.TryRead(body, out NetRoomCommand command):
                // Tally and holdings pass by the limit and the phase, so they get through during a
                // match. Other actions are dropped in a match or over the limit, and still count
                // as understood. The acting seat comes from the connection; command.Seat is a mere
                // argument.
                if (command.Action == NetRoomAction.Tally)
                    TakeTallyRequest(client, guest);
                else if (command.Action == NetRoomAction.Holdings)
                    BeginHoldings(guest);
                else if (guest.RoomCommands.Allows(Now) && State != Phase.InMatch)
                    ApplyRoomChange(Room.SeatOf(client), asHost: false, command.Action, command.Seat, command.Value);
                return true;
            case NetMessageKind.Command when NetCodec.TryRead(body, out NetCommandMessage message):
                TakeOrder(client, guest, message);
                return true;
            case NetMessageKind.Ack when NetCodec.TryRead(body, out NetAck ack):
                // There is no view before the first snapshot to him, nor right after ResetWorld;
                // an answer that comes then is ignored.
                guest.View?.Acknowledge(ack, Stamp);
                return true;
            default:
                return false;
        }
    }

    private bool TakeFromHost(ReadOnlySpan<byte> body)
    {
        switch (NetCodec.KindOf(body))
        {
            case NetMessageKind.JoinResult when NetCodec.TryRead(body, out NetJoinResult result):
                TakeJoinResult(result);
                return true;
            case NetMessageKind.RoomState when NetCodec.TryRead(body, out NetRoomState room):
                TakeRoomState(room);
                return true;
            case NetMessageKind.MatchStart when NetCodec.TryRead(body, out NetMatchStart start):
                TakeMatchStart(start);
                return true;
            case NetMessageKind.MatchTally when NetCodec.TryRead(body, out NetMatchTally tally):
                if (State is Phase.InMatch or Phase.Reconnecting)
                    _game.Booking.TakeTally(tally.Mine, tally.Rivals);
                return true;
            case NetMessageKind.MatchEnd when NetCodec.TryRead(body, out NetMatchEnd end):
                TakeMatchEnd(end);
                return true;
            case NetMessageKind.Barrage when NetCodec.TryRead(body, out NetBarrage barrage):
                ShowBarrage(barrage);
                return true;
            case NetMessageKind.Holdings when NetCodec.TryRead(body, out NetHoldings holdings):
                TakeHoldings(holdings);
                return true;
            case NetMessageKind.Snapshot when NetCodec.TryRead(body, out NetSnapshot snapshot):
                // A snapshot that comes outside the match, such as a late one, is dropped without
                // cutting off the host. Unlike a tally, it isn't taken while Reconnecting either.
                if (State == Phase.InMatch)
                    TakeSnapshot(snapshot);
                return true;
            case NetMessageKind.StateDigest when NetCodec.TryRead(body, out NetStateDigest digest):
                CheckDigest(digest);
                return true;
            default:
                return false;
        }
    }

    private NetGuest GuestOf(int client)
    {
        if (!_guests.TryGetValue(client, out NetGuest? guest))
            _guests[client] = guest = new NetGuest(Now);
        return guest;
    }

    /// <summary>Whatever was sent before still arrives.</summary>
    private void Dismiss(int client)
    {
        // Set before disconnecting, so that TakeFromGuest drops whatever of his is still to be
        // read. The record stays until RemoteStopped.
        GuestOf(client).Dismissed = true;
        _transport!.Disconnect(client);
    }

    private void SendToHost<T>(T message) where T : struct, INetMessage =>
        _transport!.SendToHost(NetProtocol.ChannelOf(T.Kind), _codec.Write(message));

    private void Send<T>(int client, T message) where T : struct, INetMessage =>
        _transport!.Send(client, NetProtocol.ChannelOf(T.Kind), _codec.Write(message));

    /// <summary>To everybody with a seat.</summary>
    private void SendToGuests<T>(T message) where T : struct, INetMessage
    {
        // Encoded once for all. Slots with a negative connection id have nobody at the other end
        // and are skipped.
        ReadOnlySpan<byte> body = _codec.Write(message);
        foreach (MatchSlot slot in Room.Slots)
        {
            if (slot.ConnectionId >= 0)
                _transport!.Send(slot.ConnectionId, NetProtocol.ChannelOf(T.Kind), body);
        }
    }
}

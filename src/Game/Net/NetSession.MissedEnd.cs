namespace Drovnik;

/// <summary>
/// Whoever is cut off when his match ends hears of it when he comes back, also in a game that he has started anew: the host keeps
/// the end for as long as it would keep his seat.
/// </summary>
public sealed partial class NetSession
{
    // On the host: the last match and its guests.
    private readonly List<LastPlayer> _lastPlayers = new(MatchSettings.MaxSeats);
    private NetMatchStart _lastStart;
    private double _endedAt = double.NegativeInfinity;

    // On a guest: until when the end of his last match is no news for him.
    private double _knowsEndUntil = double.NegativeInfinity;

    private bool HasJustEnded => Now < _endedAt + ReturnSeconds;

    private sealed class LastPlayer
    {
        public required string Id { get; init; }
        public required int Seat { get; init; }
        public required NetMatchEnd End { get; init; }

        /// <summary>Null for games that don't know such a message.</summary>
        public required NetMatchTally? Tally { get; init; }

        /// <summary>Over which he was told of the end, if it still reached him.</summary>
        public required NetGuest Connection { get; set; }
    }

    private void KeepEnd(Func<MatchSlot, NetMatchEnd> endFor)
    {
        (_lastStart, _endedAt) = (MatchStart(), Now);
        _lastPlayers.Clear();
        for (int seat = 0; seat < Room.Capacity; seat++)
        {
            if (_seatKeys[seat] is not { PlayerId: { Length: > 0 } id, Connection: { } connection })
                continue;
            NetMatchTally? tally = connection.WantsTally ? TallyOf(seat) : null;
            _lastPlayers.Add(new() { Id = id, Seat = seat, Connection = connection, Tally = tally, End = endFor(Room.Slots[seat]) });
        }
    }

    /// <summary>Comes before any other news, or he takes the match for lost. Who knows already is in no match, and doesn't heed it.</summary>
    private void TellMissedEnd(int client, string playerId)
    {
        if (!HasJustEnded || _lastPlayers.Find(player => player.Id == playerId) is not { } player)
            return;

        if (CannotKnow(player))
            Send(client, StartFor(client, player.Seat));
        if (player.Tally is { } tally)
            Send(client, tally);
        Send(client, player.End);
        player.Connection = GuestOf(client);
    }

    /// <summary>A guest whose game was slow when the host left has heard him nevertheless, and is told again in the next room.</summary>
    private bool KnowsThisEnd()
    {
        bool knows = Now < _knowsEndUntil;
        _knowsEndUntil = Now + ReturnSeconds;
        return knows;
    }

    /// <summary>For a guest who leaves, the match ends here. The host keeps his seat for a while, and the end then as long again.</summary>
    private void NoteOwnLeaving()
    {
        if (IsClient && State == Phase.InMatch)
            _knowsEndUntil = Now + 2 * ReturnSeconds;
    }

    /// <summary>Then he is put back into the match first, for a game started anew isn't in it.</summary>
    private bool CannotKnow(LastPlayer player) =>
        player.Connection.LastHeard < _endedAt - SilentSeconds && !player.Connection.LeftBeaten;

    /// <summary>The last match as it was, whatever has changed in the room since. A guest knows his seat by his connection.</summary>
    private NetMatchStart StartFor(int client, int seat)
    {
        MatchSlot[] slots = [.. _lastStart.Slots!];
        for (int i = 0; i < slots.Length; i++)
            slots[i].ConnectionId = i == seat ? client : -1;
        return _lastStart with { Slots = slots };
    }
}

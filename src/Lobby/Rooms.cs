namespace Drovnik.Lobby;

/// <summary>The open rooms and the players in them. Nothing is stored: whoever isn't heard for a while is forgotten, and a host's room with him.</summary>
internal sealed class Rooms
{
    private const double SilentSeconds = 3, GuestLapseSeconds = 30;

    /// <summary>In a match, a guest misses his host after some ten seconds, and then seeks him here for sixty.</summary>
    private const double HostLapseSeconds = 75;

    private const int MostSeats = 16, MostFound = 10, CodeDigits = 6;

    /// <summary>An address can be a whole household or more, but not everybody.</summary>
    private const int MostRoomsOfAddress = 20, MostPlacesOfAddress = 40;
    private const double SecondsPerSearch = 1, SearchesAtOnce = 30;

    private sealed record Room(string Id, string Host, string Address, string Bucket, int Seats)
    {
        public string Code = "", Mode = "";

        /// <summary>When each was last heard, the host among them.</summary>
        public readonly Dictionary<string, double> Members = [];
    }

    private readonly Dictionary<string, Room> _rooms = [];

    /// <summary>Where each player is, and from which address he came.</summary>
    private readonly Dictionary<string, (Room Room, string Address)> _places = [];

    /// <summary>When an address has all its searches again.</summary>
    private readonly Dictionary<string, double> _searches = [];

    /// <summary>In seconds.</summary>
    public double Now { get; private set; }

    /// <summary>Sets the clock, and forgets who hasn't been heard for too long.</summary>
    public void Advance(double now)
    {
        Now = now;
        foreach ((string player, (Room room, _)) in _places)
            if (now - room.Members[player] >= (player == room.Host ? HostLapseSeconds : GuestLapseSeconds))
                Leave(player);
        foreach ((string address, double until) in _searches)
            if (until <= now)
                _searches.Remove(address);
    }

    /// <param name="time">When he was last heard, on the same clock.</param>
    public void Hear(string player, double time)
    {
        if (_places.TryGetValue(player, out var place))
            place.Room.Members[player] = Math.Max(place.Room.Members[player], time);
    }

    public LobbyAnswer Open(string player, string address, string bucket, int seats)
    {
        Leave(player);
        if (_rooms.Values.Count(room => room.Address == address) >= MostRoomsOfAddress)
            return new LobbyAnswer(LobbyResult.TooMuch);
        Room room = new(Guid.NewGuid().ToString("N"), player, address, bucket, Math.Clamp(seats, 2, MostSeats));
        _rooms.Add(room.Id, room);
        Enter(player, address, room);
        return new LobbyAnswer(LobbyResult.Done, room.Id);
    }

    /// <summary>Only a room with a code is found.</summary>
    public LobbyAnswer Label(string player, string id, string code, string mode)
    {
        if (!_rooms.TryGetValue(id, out Room? room) || room.Host != player || code.Length != CodeDigits || !code.All(char.IsAsciiDigit))
            return new LobbyAnswer(LobbyResult.NotFound);
        if (_rooms.Values.Any(other => other != room && other.Code == code && other.Bucket == room.Bucket))
            return new LobbyAnswer(LobbyResult.CodeTaken);
        (room.Code, room.Mode) = (code, mode);
        return new LobbyAnswer(LobbyResult.Done);
    }

    /// <summary>
    /// The lowest codes first, and one room of each address, or somebody who lets nobody in could be all that is found. Whoever followed
    /// a code to a host who has crashed would wait long for nothing.
    /// </summary>
    /// <param name="code">Null for any room of a quick match: the others are for those who were told their codes.</param>
    /// <param name="mode">Null for any.</param>
    public LobbyAnswer Find(string address, string bucket, string? code, string? mode, int freeSeats)
    {
        double full = Math.Max(Now, _searches.GetValueOrDefault(address)) + SecondsPerSearch;
        if (full - Now > SearchesAtOnce * SecondsPerSearch)
            return new LobbyAnswer(LobbyResult.TooMuch);
        _searches[address] = full;
        return new LobbyAnswer(LobbyResult.Done, Rooms:
        [
            .. _rooms.Values
                .Where(room => room.Bucket == bucket && room.Code.Length > 0 && (mode ?? room.Mode) == room.Mode)
                .Where(room => code == null ? room.Mode == LobbyWire.QuickMode : room.Code == code)
                .Where(room => FreeSeats(room) >= freeSeats && Now - room.Members[room.Host] < SilentSeconds)
                .OrderBy(room => room.Code, StringComparer.Ordinal)
                .DistinctBy(room => room.Address)
                .Take(MostFound)
                .Select(room => new FoundRoom(room.Id, room.Host, room.Code)),
        ]);
    }

    /// <summary>Who is in the room already keeps his place. Who was told its code gets a free one, however many his neighbours have.</summary>
    public LobbyAnswer Join(string player, string address, string id)
    {
        if (!_rooms.TryGetValue(id, out Room? room))
            return new LobbyAnswer(LobbyResult.NotFound);
        if (room.Members.ContainsKey(player))
            return new LobbyAnswer(LobbyResult.Done);
        if (FreeSeats(room) <= 0)
            return new LobbyAnswer(LobbyResult.Full);
        if (room.Mode == LobbyWire.QuickMode && _places.Values.Count(place => place.Address == address) >= MostPlacesOfAddress)
            return new LobbyAnswer(LobbyResult.TooMuch);
        Leave(player);
        Enter(player, address, room);
        return new LobbyAnswer(LobbyResult.Done);
    }

    /// <summary>A host closes his room.</summary>
    /// <param name="id">Only this room; null for any.</param>
    public void Leave(string player, string? id = null)
    {
        if (!_places.TryGetValue(player, out var place) || (id ?? place.Room.Id) != place.Room.Id)
            return;
        Room room = place.Room;
        foreach (string member in room.Host == player ? [.. room.Members.Keys] : new[] { player })
        {
            room.Members.Remove(member);
            _places.Remove(member);
        }
        if (room.Host == player)
            _rooms.Remove(room.Id);
    }

    public bool IsGuestOf(string host, string player) => host != player && _places.TryGetValue(player, out var place) && place.Room.Host == host;

    /// <summary>A player who falls silent before a quick match has missed it; in other rooms he may come back.</summary>
    private int FreeSeats(Room room) =>
        room.Seats - (room.Mode == LobbyWire.QuickMode ? room.Members.Values.Count(heard => Now - heard < SilentSeconds) : room.Members.Count);

    private void Enter(string player, string address, Room room)
    {
        room.Members[player] = Now;
        _places[player] = (room, address);
    }
}

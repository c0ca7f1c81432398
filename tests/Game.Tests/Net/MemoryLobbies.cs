/*
 * Keeps lobbies in one list that is shared by the players made with NewApi, so that they can meet
 * in it without a server. A call changes or reads the list at once, but its result waits in the
 * caller's own queue until his Poll finds it due by the clock of MemoryNetwork. Without Poll, or
 * while that clock stands still before the due time, no callback runs.
 */
namespace Drovnik.Tests;

/// <summary>An online service within the process. Its answers take as long as anything on the network, and players meet there.</summary>
public sealed class MemoryLobbies(MemoryNetwork network)
{
    private int _players;

    public List<Lobby> Open { get; } = [];

    /// <summary>What searches answer.</summary>
    public EosResult Search { get; set; }

    /// <summary>Nobody can reach the service.</summary>
    public bool Down { get; set; }

    public sealed record Lobby(string Id, string Owner, int Seats)
    {
        /// <summary>
        /// An empty code hides the lobby from searches until LabelLobby has given it one.
        /// </summary>
        public string Code = "", Mode = "";
        public readonly HashSet<string> Members = [Owner];
    }

    public IEosApi NewApi() => new Api(this, network, $"player{++_players}");

    private sealed class Api(MemoryLobbies service, MemoryNetwork network, string player) : IEosApi
    {
        private readonly Queue<(double Due, Action Tell)> _answers = [];

        public void Poll()
        {
            // Looking at the head is enough while the delay stays the same, as due times then
            // never fall. The answer is taken out before it is told, so its callback may ask the
            // next question.
            while (_answers.TryPeek(out var next) && next.Due <= network.Now)
                _answers.Dequeue().Tell();
        }

        public void DeleteDeviceId(Action<EosResult> done) => Answer(() => done(EosResult.Success));
        /// <summary>
        /// A newcomer is led the long way round: the device id exists, Login knows no user for it
        /// but gives a token, and CreateUser gives the player's id.
        /// </summary>
        public void CreateDeviceId(string model, Action<EosResult> done) => Answer(() => done(EosResult.DuplicateNotAllowed));
        public void Login(string displayName, Action<EosResult, string?> done) => Answer(() => done(EosResult.InvalidUser, "new here"));
        public void CreateUser(string token, Action<EosResult, string?> done) => Answer(() => done(EosResult.Success, player));

        public void CreateLobby(string bucket, int members, Action<EosResult, string?> done)
        {
            Lobby lobby = new(Guid.NewGuid().ToString(), player, members);
            service.Open.Add(lobby);
            Answer(() => done(EosResult.Success, lobby.Id));
        }

        public void LabelLobby(string lobby, string code, string mode, Action<EosResult> done)
        {
            EosResult result = service.Down ? EosResult.NoConnection : EosResult.NotFound;
            if (!service.Down && Find(lobby) is { } own)
                (own.Code, own.Mode, result) = (code, mode, EosResult.Success);
            Answer(() => done(result));
        }

        public void FindLobbies(EosSearch search, Action<EosResult, IReadOnlyList<EosLobby>> done)
        {
            // Worked out when asked, not when told, so a lobby opened in between is missing. A
            // null code or mode is replaced by the lobby's own and so matches.
            EosLobby[] found =
            [
                .. service.Open
                    .Where(lobby => lobby.Code.Length > 0 && (search.Code ?? lobby.Code) == lobby.Code && (search.Mode ?? lobby.Mode) == lobby.Mode)
                    .Where(lobby => lobby.Seats - lobby.Members.Count >= search.MinSlots)
                    .Select(lobby => new EosLobby(lobby.Id, lobby.Owner, lobby.Code)),
            ];
            EosResult result = service.Search;
            Answer(() => done(result, result == EosResult.Success ? found : []));
        }

        public void JoinLobby(string lobby, Action<EosResult> done)
        {
            EosResult result = EosResult.NotFound;
            // Add is false for a member, so joining twice is answered like a full lobby.
            if (Find(lobby) is { } found)
                result = found.Members.Count < found.Seats && found.Members.Add(player) ? EosResult.Success : EosResult.LobbyTooManyPlayers;
            Answer(() => done(result));
        }

        public void LeaveLobby(string lobby) => Find(lobby)?.Members.Remove(player);
        public void DestroyLobby(string lobby) => service.Open.RemoveAll(open => open.Id == lobby && open.Owner == player);
        public INetTransport NewTransport() => network.NewTransport(player);
        public void Dispose() { }

        private Lobby? Find(string id) => service.Open.Find(lobby => lobby.Id == id);
        /// <summary>
        /// There and back: asked at 3 with a delay of 0.05, the answer is due at 3.1.
        /// </summary>
        private void Answer(Action tell) => _answers.Enqueue((network.Now + 2 * network.DelaySeconds, tell));
    }
}

namespace Drovnik;

/// <summary>How an operation of the online service ended. Its name ends the status line of what failed.</summary>
public enum EosResult
{
    Success = 0,
    NoConnection = 1,
    InvalidUser = 3,
    TooManyRequests = 8,
    TimedOut = 9,
    NotFound = 18,
    DuplicateNotAllowed = 24,
    LobbyLobbyAlreadyExists = 9002,
    LobbyTooManyPlayers = 9004,
}

/// <summary>A lobby as a search finds it.</summary>
/// <param name="Owner">The host's public id; empty when there is none.</param>
public sealed record EosLobby(string Id, string Owner, string Code);

/// <param name="Code">Only the lobby with this code; null for any.</param>
/// <param name="Mode">Only lobbies of this kind; null for any.</param>
public sealed record EosSearch(string Bucket, int MaxResults, string? Code = null, string? Mode = null, int MinSlots = 0);

/// <summary>
/// What the game asks of an online service. Every answer arrives in <see cref="Poll"/>, once, also when the service is silent.
/// "Eos" in this and other names stands for that service, whoever runs it.
/// </summary>
public interface IEosApi : IDisposable
{
    void Poll();

    void DeleteDeviceId(Action<EosResult> done);
    void CreateDeviceId(string model, Action<EosResult> done);

    /// <param name="done">Gets the player's public id, or with <see cref="EosResult.InvalidUser"/> the token for <see cref="CreateUser"/>.</param>
    void Login(string displayName, Action<EosResult, string?> done);
    void CreateUser(string token, Action<EosResult, string?> done);

    /// <param name="done">Gets the new lobby's id.</param>
    void CreateLobby(string bucket, int members, Action<EosResult, string?> done);

    /// <param name="done">Gets <see cref="EosResult.DuplicateNotAllowed"/> when another lobby has the code: draw a new one.</param>
    void LabelLobby(string lobby, string code, string mode, Action<EosResult> done);
    void FindLobbies(EosSearch search, Action<EosResult, IReadOnlyList<EosLobby>> done);
    void JoinLobby(string lobby, Action<EosResult> done);
    void LeaveLobby(string lobby);
    void DestroyLobby(string lobby);

    /// <summary>A way to the members of the same lobby: a client starts with the host's public id in place of an address.</summary>
    INetTransport NewTransport();
}

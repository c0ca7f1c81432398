namespace Drovnik;

public enum OnlineState { NotConfigured, Idle, Starting, LoggingIn, Ready, CreatingLobby, Searching, Joining, InLobby, Failed }

/// <summary>Why the last join by code failed.</summary>
public enum JoinFailure { None, NotFound, Full, OwnRoom, Network }

/// <summary>Finds other players outside the local network. Every answer arrives on the main thread.</summary>
public interface IOnlineServices
{
    bool Configured { get; }
    OnlineState State { get; }

    /// <summary>One line in English capitals; after a failure, the reason.</summary>
    string Status { get; }

    /// <summary>Empty until signed in.</summary>
    string LocalUserId { get; }

    /// <summary>Of the lobby that this player is in, else empty.</summary>
    string LobbyCode { get; }

    void Login(string displayName, Action<bool> done);

    JoinFailure LastFailure { get; }

    /// <param name="done">Gets the code of the new lobby.</param>
    void HostLobby(int seats, bool quick, Action<bool, string?> done);

    /// <param name="done">Gets the lowest code of all open quick rooms.</param>
    void FindQuick(Action<bool, string?> done);

    /// <summary>The host of the lobby that the player is in can't be reached: <see cref="FindQuick"/> leaves him out for a while.</summary>
    void PassOver(string host);

    /// <param name="done">Gets the host's id, to which the connection is made.</param>
    void JoinLobby(string code, Action<bool, string?> done);

    void LeaveLobby();

    /// <summary>Opens the own lobby again if the service has lost it, with the same code where that is still free.</summary>
    /// <param name="done">False while the service can't be reached; and the code.</param>
    void KeepLobby(Action<bool, string?> done);

    /// <summary>The own quick room becomes an ordinary one, so that nobody finds it any longer.</summary>
    void CloseToQuick();
}

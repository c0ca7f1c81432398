namespace Drovnik;

/// <summary>What the screens see of a session. Pictures and tests have one of their own, in whatever state they need.</summary>
public interface INetSession
{
    NetSession.Phase State { get; }
    string Status { get; }
    NetSession.Link CurrentLink { get; }
    bool IsServer { get; }
    bool IsActive { get; }

    MatchSettings Room { get; }
    int LocalSeat { get; }
    int PlayerCount { get; }
    int PingMilliseconds { get; }
    string HostAddress { get; }

    IOnlineServices? Online { get; }
    IReadOnlyList<LanRoom> Rooms { get; }
    string BrowserFault { get; }
    void BeginBrowsing();
    void StopBrowsing();
}

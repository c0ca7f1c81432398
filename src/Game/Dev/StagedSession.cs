/*
 * Implements INetSession with plain properties that the caller sets and the game reads back, so a
 * screen can be shown in any state without a connection. Nothing here moves State along by itself.
 * Service does the same for Online, which is null until one is assigned.
 */
namespace Drovnik;

/// <summary>A session without a network, in whatever state a picture or a test needs.</summary>
public sealed class StagedSession : INetSession
{
    public NetSession.Phase State { get; set; } = NetSession.Phase.Hosting;
    public string Status { get; set; } = "";
    public NetSession.Link CurrentLink { get; set; }
    public bool IsServer { get; set; } = true;
    /// <summary>
    /// Follows State, so a new session, which starts as Hosting, is active at once.
    /// </summary>
    public bool IsActive => State is not (NetSession.Phase.Offline or NetSession.Phase.Failed);

    public MatchSettings Room { get; } = new();
    public int LocalSeat { get; set; }
    public int PlayerCount => Room.HumanCount();
    public int PingMilliseconds { get; set; }
    public string HostAddress { get; set; } = "192.168.178.204";

    public IOnlineServices? Online { get; set; }
    /// <summary>
    /// Rooms is this same list seen as read-only, so a room added here shows there; browsing only
    /// flips its flag.
    /// </summary>
    public List<LanRoom> Heard { get; } = [];
    public IReadOnlyList<LanRoom> Rooms => Heard;
    public string BrowserFault { get; set; } = "";
    public bool IsBrowsing { get; private set; }

    public void BeginBrowsing() => IsBrowsing = true;
    public void StopBrowsing() => IsBrowsing = false;

    /// <summary>An online service that knows its state and does nothing.</summary>
    public sealed class Service : IOnlineServices
    {
        public bool Configured { get; set; } = true;
        public OnlineState State { get; set; } = OnlineState.Ready;
        public string Status { get; set; } = "SIGNED IN";
        public string LocalUserId { get; set; } = "0002f1c4a98b7d61";
        public string LobbyCode { get; set; } = "";
        public JoinFailure LastFailure { get; set; }

        /// <summary>
        /// None of these methods calls its callback, so a caller that waits for done keeps waiting;
        /// an outcome is staged through the properties above.
        /// </summary>
        public void Login(string displayName, Action<bool> done) { }
        public void HostLobby(int seats, bool quick, Action<bool, string?> done) { }
        public void FindQuick(Action<bool, string?> done) { }
        public void PassOver(string host) { }
        public void JoinLobby(string code, Action<bool, string?> done) { }
        public void LeaveLobby() { }
        public void KeepLobby(Action<bool, string?> done) { }
        public void CloseToQuick() { }
    }
}

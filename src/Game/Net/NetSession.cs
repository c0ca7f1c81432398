#pragma warning disable CS0067 // The session raises its events once it is built.
namespace Drovnik;

/// <summary>
/// The game's one way to other players: the room, the match that is played with them, and every message about it.
/// </summary>
public sealed partial class NetSession : Component
{
    public enum Link { Lan, Online }

    public enum Phase { Offline, Hosting, Connecting, InRoom, InMatch, Failed, Reconnecting }

    /// <summary>Seats, phase or status changed.</summary>
    public event Action? RoomChanged;
    public event Action? MatchStarted;
    /// <summary>"VICTORY", "DEFEAT" or "CONNECTION LOST", and whether the local player won.</summary>
    public event Action<string, bool>? MatchEnded;
    /// <summary>A short line for the player, in English capitals.</summary>
    public event Action<string>? Notice;

    public Phase State { get; private set; }

    /// <summary>One line in English capitals; <see cref="Names.Status"/> translates it.</summary>
    public string Status { get; private set; } = "";

    /// <summary>-1 without a seat.</summary>
    public int LocalSeat { get; private set; } = -1;
    public MatchSettings Room { get; } = new();

    /// <summary>How guests find this host: an address, or "CODE " and the code of an online room.</summary>
    public string HostAddress { get; private set; } = "";
    public Link CurrentLink { get; private set; }
    public bool IsServer => false;
    public bool IsClient => false;
    public bool IsActive => State is not (Phase.Offline or Phase.Failed);
    public int PlayerCount => Room.HumanCount();
    public int SeatCount => Room.Capacity;
    public string PlayerName { get; private set; } = "COMMANDER";
    public string PlayerId => "";

    public IReadOnlyList<LanRoom> Rooms => [];
    public string BrowserFault => "";

    public static string DeviceName() => "COMMANDER";
    public void Initialize(GameBootstrap game) { }
    public void SetPlayerName(string? name) { }
    public void BeginBrowsing() { }
    public void StopBrowsing() { }

    /// <summary>Ends whatever goes on.</summary>
    public void Leave() { }

    public bool HostRoom() => Refuse();
    public bool JoinRoom(LanRoom room) => Refuse();
    /// <param name="port">0: the game's own.</param>
    public bool JoinRoom(string address, int port) => Refuse();

    /// <summary>Applied at once by the host, who gets it from everybody else.</summary>
    public void RequestRoomChange(NetRoomAction action, int targetSeat, int value) { }

    /// <summary>The seconds for which a seat still waits for its player.</summary>
    public float SeatHeldFor(int seat) => 0f;

    /// <summary>False unless this is the host and everybody is ready.</summary>
    public bool StartMatch() => false;

    /// <summary>The host's round has ended with a result.</summary>
    public void AnnounceMatchEnd(Team winner, bool draw, string reason) { }

    /// <summary>Takes an order of the local player to the host.</summary>
    public void SendCommand(MatchCommand command) { }

    public void DevDropConnection() { }

    private bool Refuse()
    {
        State = Phase.Failed;
        Status = "NETWORKING FAILED TO START";
        RoomChanged?.Invoke();
        return false;
    }
}

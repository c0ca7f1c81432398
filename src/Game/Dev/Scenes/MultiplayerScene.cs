/*
 * Plays the multiplayer screens from a staged session that this scene fills itself. Each entry of
 * a table of states calls Door, Room, Join or Search; these write the session where the screen
 * needs it, open the screen through Open, and then set what only an open screen is given. Build
 * creates and builds the four screens once, and every state uses them again. Update passes the
 * keys on to the table and the mouse to the open screen.
 */
namespace Drovnik;

/// <summary>
/// The screens of a match with others, in every state, without a network. "-dvkShow room-guest" begins with that state;
/// space shows the next, L changes the language, and the mouse presses what is there.
/// </summary>
public sealed class MultiplayerScene : StagedScene
{
    /// <summary>
    /// Shared by the door and the room and never made anew. What a state does not write keeps the
    /// value of the state before, so a new field has to be set in Door or Room for every state.
    /// </summary>
    private readonly StagedSession _session = new();
    private readonly StagedSession.Service _online = new();
    private readonly (string Name, Action Show)[] _states;
    private MultiplayerScreen _door = null!;
    private MultiplayerRoom _room = null!;
    private JoinScreen _join = null!;
    private MatchmakingScreen _search = null!;
    /// <summary>
    /// Null until the first state is shown, and afterwards the one screen that gets the mouse.
    /// </summary>
    private ModalScreen? _open;
    private int _shown;

    /// <summary>
    /// The entries are only stored here and run from Show. That is why they may use the screens,
    /// which are still null until Build.
    /// </summary>
    public MultiplayerScene() => _states =
    [
        ("lan", () => Door(online: false)),
        ("lan-rooms", () => Door(online: false, rooms: 6)),
        ("lan-fault", () => Door(online: false, fault: "ADDRESS ALREADY IN USE")),
        ("online", () => Door(online: true)),
        ("online-room", () => Door(online: true, code: "482913")),
        ("online-off", () => Door(online: true, configured: false)),
        ("room-host", () => Room(seats: 2, taken: 1)),
        ("room-guest", () => Room(seats: 2, taken: 2, local: 1)),
        ("room-online", () => Room(seats: 2, taken: 2, code: "482913")),
        ("room-six", () => Room(seats: 6, taken: 5)),
        ("room-six-guest", () => Room(seats: 6, taken: 5, local: 2)),
        ("room-lost", () => Room(seats: 3, taken: 2, phase: NetSession.Phase.Failed)),
        ("join", () => Join("482")),
        ("join-search", () => Join("482913", JoinScreen.State.Searching)),
        ("join-none", () => Join("482913", JoinScreen.State.NotFound)),
        ("join-fault", () => Join("482913", JoinScreen.State.NetworkError)),
        ("search", () => Search(() => _search.ShowSearching((float)Time.UnscaledNow - 75f))),
        ("found", () => Search(() => _search.ShowFound(Seat(0), Seat(1)))),
        ("failed", () => Search(() => _search.ShowFailed("NO ANSWER FROM THE ROOM"))),
    ];

    protected override void Build()
    {
        UIThumbnails.Initialize(new ModelLibrary());
        AddGround(new Color(0.46f, 0.5f, 0.36f));
        GameConfig config = new();
        _door = Owner.Add<MultiplayerScreen>();
        _room = Owner.Add<MultiplayerRoom>();
        _join = Owner.Add<JoinScreen>();
        _search = Owner.Add<MatchmakingScreen>();
        _door.Build(_session);
        _room.Build(config, _session);
        _join.Build();
        _search.Build();
        // Nobody carries out a change asked for in the room; the request is only written into the
        // notice, where it can be read.
        _room.ChangeRequested += (action, seat, value) => _room.SetNotice($"{action} {seat} {value}");
        // A missing or unknown name gives -1, which becomes 0, the first state.
        Show(Math.Max(0, Array.FindIndex(_states, state => state.Name == CommandLine.Value("-dvkShow"))));
    }

    private void Show(int index)
    {
        // The remainder leads from the last state back to the first: with 19 states, index 19 is
        // 0.
        _shown = index % _states.Length;
        _states[_shown].Show();
    }

    private void Open(ModalScreen screen)
    {
        // Closed even when the same screen comes again, so that it opens afresh on the changed
        // session.
        _open?.Close();
        _open = screen;
        screen.Open();
    }

    private void Door(bool online, int rooms = 0, string fault = "", string code = "", bool configured = true)
    {
        // The session is filled before the door opens on it; the tab is chosen after.
        _session.BrowserFault = fault;
        _session.Status = rooms > 0 ? "COULD NOT REACH 192.168.178.204" : "";
        _session.Heard.Clear();
        // Takes names from Players, so at most six rooms. Room 5 has 1 + 1 = 2 players of 2 + 2 =
        // 4.
        for (int i = 0; i < rooms; i++)
            _session.Heard.Add(new() { Address = "192.168.178.20" + i, Port = 7777, Name = Players[i] + "'S ROOM", Map = MapProfile.At(i).DisplayName, Players = 1 + i % 2, Capacity = 2 + i / 2 });
        _online.Configured = configured;
        _online.LobbyCode = code;
        _session.Online = _online;
        Open(_door);
        _door.SetTab(online);
    }

    private void Room(int seats, int taken, int local = 0, string code = "", NetSession.Phase phase = NetSession.Phase.InRoom)
    {
        _online.LobbyCode = code;
        _session.Online = _online;
        // Only a code makes the room an online one; without it the link is local.
        _session.CurrentLink = code.Length > 0 ? NetSession.Link.Online : NetSession.Link.Lan;
        (_session.State, _session.IsServer, _session.LocalSeat) = (phase, local == 0, local);
        // The first seats are taken and the rest empty. The taken ones may not exceed the six
        // names. Seat 0 is the host, which is why the local seat 0 also makes the session the
        // server.
        _session.Room.Slots = [.. Enumerable.Range(0, seats).Select(i => i < taken ? Seat(i) : MatchSettings.Empty(i))];
        Open(_room);
        if (seats == 6)
            _room.SetNotice("VORAN JOINED");
    }

    private void Join(string code, JoinScreen.State state = JoinScreen.State.Typing)
    {
        Open(_join);
        // The digits go in one by one on the open screen, as if typed, before another state is
        // laid over them.
        foreach (char digit in code)
            _join.TypeForCapture(digit);
        if (state != JoinScreen.State.Typing)
            _join.SetState(state, state == JoinScreen.State.NetworkError ? "NO ANSWER FROM THE ROOM" : null);
    }

    /// <summary>
    /// The action runs after opening, as it sets the state of the open screen. "search" hands over
    /// a time 75 seconds before now, so the screen does not begin at zero.
    /// </summary>
    private void Search(Action show)
    {
        Open(_search);
        show();
    }

    /// <summary>
    /// The index is the seat: Seat turns number 3 into the machine and number 4 into the one who
    /// dropped out, so moving a name changes its role.
    /// </summary>
    private static readonly string[] Players = ["COMMANDER SARAH", "VORAN", "أبو خالد", "MEDIUM AI", "THE EIGHTEEN LETTER", "MILA"];

    /// <summary>Host, ready, not ready, machine, dropped out: one of each.</summary>
    private static MatchSlot Seat(int index) => MatchSettings.Empty(index) with
    {
        Occupied = true,
        Name = Players[index],
        IsHost = index == 0,
        IsAI = index == 3,
        Ready = index < 2,
        Army = (byte)(index % 3),
        ConnectionId = index == 4 ? MatchSlot.Disconnected : index,
    };

    protected override void Update()
    {
        if (Input.WasPressed(Key.L))
            Loc.Toggle();
        if (Input.WasPressed(Key.Space))
            Show(_shown + 1);
        // One of the three in a frame: the frame of the press gives only PointerDown, and dragging
        // starts with the next.
        if (Input.WasPressed(MouseButton.Left))
            _open?.PointerDown(Input.MousePosition);
        else if (Input.WasReleased(MouseButton.Left))
            _open?.PointerUp(Input.MousePosition);
        else if (Input.IsHeld(MouseButton.Left))
            _open?.PointerDrag(Input.MousePosition);
    }
}

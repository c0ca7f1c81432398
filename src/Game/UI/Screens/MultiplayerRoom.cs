/*
 * Mirrors the session's room on screen and turns clicks into requests. While the screen is open,
 * Update calls Repaint, which reads the session and paints header, seats, terms and main buttons.
 * A click raises an event such as ChangeRequested and alters nothing here, so a new value appears
 * only when the session has it. What the class does keep is for the display: the pulse clock, the
 * start points of the map preview, and whether the last paint saw the session connecting. Build
 * must have supplied config and session first.
 */
namespace Drovnik;

/// <summary>
/// The seats of a match with others, before it starts and after it has ended. Shows the room as the session has it, in
/// every frame, and asks for changes; it keeps nothing of it.
/// </summary>
public sealed partial class MultiplayerRoom : ModalScreen
{
    /// <summary>Asks for the next value instead of a certain one.</summary>
    public const int Next = -1;

    /// <summary>
    /// Doubles as the number of large cards and as the capacity at which Repaint chooses the duel
    /// over the grid.
    /// </summary>
    private const int DuelSeats = 2;

    /// <summary>
    /// One array handed to the preview cache at each paint and used again, so that painting every
    /// frame needs no new one.
    /// </summary>
    private readonly Vector2[] _startsAt = new Vector2[MatchSettings.MaxSeats];
    private GameConfig? _config;
    private INetSession? _session;
    private float _time;
    /// <summary>
    /// What the previous paint saw. TellOfConnecting compares against it to act on the change only.
    /// </summary>
    private bool _connecting;

    public event Action? StartRequested;
    public event Action<bool>? ReadyChanged;
    /// <summary>What, in which seat, and the value or <see cref="Next"/>.</summary>
    public event Action<NetRoomAction, int, int>? ChangeRequested;
    public event Action? LeaveRequested;

    protected override bool UsesBackdrop => true;

    /// <summary>
    /// False before Build and for a player without a seat; the pattern rules out a negative seat
    /// before it is used as an index.
    /// </summary>
    private bool LocalReady => _session is { LocalSeat: >= 0 } session && session.Room.At(session.LocalSeat).Ready;

    /// <summary>What others need to find this room; empty where they can't join through this player.</summary>
    private string Code
    {
        get
        {
            // The order decides the answer: a dead session has nothing to share, online every
            // player can pass on the lobby code, and otherwise only the host has an address others
            // can join. A missing online lobby gives an empty text, not null.
            if (_session is not { IsActive: true } session)
                return "";
            if (session.CurrentLink == NetSession.Link.Online)
                return session.Online?.LobbyCode ?? "";
            return session.IsServer ? session.HostAddress : "";
        }
    }

    public override void Open() => Open(null, false);

    /// <param name="result">Of the match that has just ended here; null or empty before the first. In a room that is gone, that is the news.</param>
    public void Open(string? result, bool won)
    {
        base.Open();
        // Forgotten on opening, so that a connection still being made is announced again by the
        // Repaint below. When none is, false equals false there and the notice set next survives.
        _connecting = false;
        // Matches only a session that exists and is inactive. Its status takes precedence over the
        // result, which is then not shown.
        if (_session is { IsActive: false } gone)
            SetNotice(gone.Status);
        else
            SetNotice(string.IsNullOrEmpty(result) ? null : Loc.Get(won ? "result.victory" : "result.defeat"));
        AudioDirector.CueFlat(SoundId.UiTab);
        Repaint();
    }

    protected override void OnStepBack() => _leave.Click();

    protected override void OnConfirm()
    {
        _start.Click(); // only one of the two is shown
        _ready.Click();
    }

    /// <summary>Stays until the next notice; null takes it away.</summary>
    public void SetNotice(string? text)
    {
        // Null and an empty text both hide the stripe, silently. The old text stays in the hidden
        // label and is replaced with the next notice.
        bool any = !string.IsNullOrEmpty(text);
        _noticeStripe.Owner.Active = any;
        if (!any)
            return;
        Kit.SetRaw(_notice, Names.Status(text));
        AudioDirector.CueFlat(SoundId.UiNotify, 0.7f);
    }

    protected override void Update()
    {
        base.Update();
        if (!IsOpen)
            return;
        _time += Time.UnscaledDelta;
        Repaint();
    }

    // ---- requests

    private void Change(NetRoomAction action, int seat, int value) => ChangeRequested?.Invoke(action, seat, value);

    /// <summary>
    /// Sends the finished index, not the step. One step back from the first map asks for the last,
    /// and one step on from the last asks for the first.
    /// </summary>
    private void StepMap(int step) => Change(NetRoomAction.Map, 0, Wrap(Room.MapIndex + step, MapProfile.Count));
    private void StepSize(int step) => Change(NetRoomAction.MapSize, 0, Wrap(Room.MapSizeIndex + step, MapSizeOption.Count));

    /// <summary>Back is really back: whoever loses his seat has to leave, so the way from 4 seats to 3 must not lead over 2.</summary>
    private void StepSeats(int step) =>
        Change(NetRoomAction.Seats, 0, step > 0 ? Next : Room.Capacity > MatchSettings.MinSeats ? Room.Capacity - 1 : MatchSettings.MaxSeats);

    /// <summary>
    /// Unlike map and size, the credits stop at both ends; a step beyond asks for the value already
    /// set.
    /// </summary>
    private void StepCash(int step) =>
        Change(NetRoomAction.Cash, 0, Math.Clamp(Room.CashIndex + step, 0, MatchSettings.CashOptions.Length - 1));

    /// <summary>
    /// For the step methods only, which run from clicks after Build. Without a session it would
    /// throw.
    /// </summary>
    private MatchSettings Room => _session!.Room;

    /// <summary>
    /// The remainder of a negative number is negative in C#, hence the second round: -1 of 5 gives
    /// -1, then 4, then 4, while 5 of 5 gives 0. The count must be above zero.
    /// </summary>
    private static int Wrap(int value, int count) => (value % count + count) % count;

    private void Invite()
    {
        if (Code is not { Length: > 0 } code)
            return;
        // Copies the code as the session gives it, without the space that PaintHeader puts in for
        // reading.
        Device.Clipboard = code;
        SetNotice(Loc.F("lobby.copied", code));
    }

    // ---- painting

    public void Repaint()
    {
        // Does nothing until Build has run, so it can be called at any time.
        if (_session is not { } session || _config == null)
            return;
        PaintHeader(session);
        TellOfConnecting(session);
        // Taken from the capacity and not from the number of players, so a room for two shows the
        // duel even while one seat is empty.
        bool duel = session.Room.Capacity == DuelSeats;
        _duel.Owner.Active = session.IsActive && duel; // nobody waits in a room that is gone
        _grid.Owner.Active = session.IsActive && !duel;
        if (duel)
            PaintDuel(session);
        else
            PaintGrid(session);
        PaintTerms(session);
        PaintMainButtons(session);
    }

    private void PaintHeader(INetSession session)
    {
        bool online = session.CurrentLink == NetSession.Link.Online;
        Kit.SetKey(_title, session.IsServer ? "lobby.title.host" : "lobby.title");
        Kit.SetKey(_subtitle, !session.IsActive ? "lobby.sub.offline" : online ? "lobby.sub.online" : "lobby.sub.lan",
            session.Room.Capacity, session.PlayerCount);

        string code = Code;
        _codeChip.Owner.Active = code.Length > 0;
        _invite.SetVisible(code.Length > 0);
        Kit.SetKey(_codeLabel, online ? "lobby.code" : "lobby.address");
        // A six-character lobby code is split for reading, ABC123 into ABC 123. Addresses and
        // codes of other lengths stay whole.
        Kit.SetRaw(_code, online && code.Length == 6 ? $"{code[..3]} {code[3..]}" : code);
    }

    private void TellOfConnecting(INetSession session)
    {
        bool connecting = session.State == NetSession.Phase.Connecting;
        // Only the change sets or clears the notice. Doing it in every frame would wipe out
        // others, such as the one about the copied code, and play the sound again and again.
        if (connecting != _connecting)
            SetNotice(connecting ? session.Status : null);
        _connecting = connecting;
    }

    private void PaintDuel(INetSession session)
    {
        for (int seat = 0; seat < DuelSeats; seat++)
            _big[seat].Paint(session, seat, _time);
        _versus.Rect.Scale = new Vector2(1f + 0.04f * MathF.Sin(3f * _time));
        PaintMap(session.Room);
    }

    private void PaintGrid(INetSession session)
    {
        for (int seat = 0; seat < _small.Length; seat++)
        {
            // Cards beyond the capacity are hidden and not painted, so they keep old content until
            // the room grows again.
            _small[seat].Root.Owner.Active = seat < session.Room.Capacity;
            if (seat < session.Room.Capacity)
                _small[seat].Paint(session, seat, _time);
        }
    }

    private void PaintMap(MatchSettings room)
    {
        Kit.SetRaw(_mapTitle, Names.Map(room.MapIndex));
        Kit.SetRaw(_mapTag, $"{Names.Size(room.MapSizeIndex)}  ·  {Loc.F("sk.metres", MathF.Round(room.MapSize))}");
        // Along with the sprite this call deals with the start points for this map and capacity;
        // nothing else here writes to _startsAt, so it has to come before the pips are placed.
        _preview.Sprite = MapPreviewCache.Sprite(_config, room.MapIndex, room.Capacity, out _, out _, _startsAt);
        _preview.Enabled = _preview.Sprite != null;
        for (int seat = 0; seat < _pips.Length; seat++)
        {
            UiImage pip = _pips[seat];
            pip.Owner.Active = seat < room.Capacity && _preview.Enabled;
            if (seat >= room.Capacity)
                continue;
            MatchSlot slot = room.Slots[seat];
            pip.Color = UIFactory.TeamColour(slot.AsTeam);
            // The limit keeps a start index beyond the array from throwing; it uses the last point
            // instead.
            Vector2 at = _startsAt[Math.Min((int)slot.StartIndex, _startsAt.Length - 1)];
            // Points are fractions of the preview: 0.25, 0.5 is a quarter of the way across at mid
            // height, or 64 and 128 of its 256. A negative X means there is no point, and the pip
            // stays where it was.
            if (at.X >= 0f)
                pip.Rect.AnchorMin = pip.Rect.AnchorMax = at;
        }
    }

    private void PaintTerms(INetSession session)
    {
        MatchSettings room = session.Room;
        _terms.Owner.Active = _info.Owner.Active = session.IsActive;
        _map.Paint(Names.Map(room.MapIndex), session.IsServer);
        _size.Paint(Names.Size(room.MapSizeIndex), session.IsServer);
        // The number of seats can be changed by the host, but not in an online room, where the
        // arrows are disabled for him too.
        _seats.Paint(room.Capacity.ToString(), session.IsServer && session.CurrentLink != NetSession.Link.Online);
        _cash.Paint(Economy.Format(room.StartingCredits), session.IsServer);

        string level = Names.Difficulty(room.Difficulty), ping = session.PingMilliseconds > 0 ? session.PingMilliseconds + " ms" : "-";
        Kit.SetKey(_info, session.IsServer ? "lobby.info.host" : "lobby.info.guest", level, ping);
    }

    private void PaintMainButtons(INetSession session)
    {
        // Being the server or not separates the two, so at most one is visible. A guest without a
        // seat gets neither, as he has nothing to be ready for.
        _start.SetVisible(session.IsActive && session.IsServer);
        _ready.SetVisible(session.IsActive && !session.IsServer && session.LocalSeat >= 0);

        bool allReady = session.Room.AllReady(), ready = LocalReady;
        Kit.Caption(_start, allReady ? "lobby.start" : "lobby.waiting");
        // The host sees the button throughout, but can press it only when the room reports
        // everyone ready; until then its caption says what it is waiting for.
        Kit.Enable(_start, allReady, Kit.Tone.Primary);
        Kit.Caption(_ready, ready ? "lobby.unready" : "lobby.ready");
        _ready.SetFace(ready ? Theme.SurfaceRaised : Theme.Good, ready ? Theme.Ink : Theme.InkOnSignal);
    }
}

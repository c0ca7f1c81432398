/*
 * Draws two tabs over one shared set of widgets and turns presses into events; hosting and joining
 * are left to whoever listens. SetTab is the hub: it records the tab, starts or stops the search
 * for local rooms, then repaints the typed text and the network's state. While the screen is open,
 * Update feeds keys to Type and calls Repaint every 0.4 seconds, which reads everything afresh
 * from the session. A null session is allowed: the tabs and typing still work, and nothing of the
 * network is painted.
 */
namespace Drovnik;

/// <summary>The door to a match with others: rooms on the local network on one tab, rooms anywhere on the other.</summary>
public sealed partial class MultiplayerScreen : ModalScreen
{
    private const string AddressKey = "Dvk.LastAddress";
    /// <summary>
    /// PaintRooms walks _rows and _rowNotes up to MaxRows, so both need at least that many entries.
    /// </summary>
    private const int MaxRows = 5, LongestAddress = 21, CodeLength = 6, IdShown = 8;
    private const float RepaintSeconds = 0.4f;

    private static readonly Color RoomFace = new(0.13f, 0.2f, 0.26f), FullRoomFace = new(0.16f, 0.13f, 0.13f);
    private static readonly Color ButtonOff = new(0.15f, 0.18f, 0.22f), HostInk = new(0.05f, 0.09f, 0.07f);

    /// <summary>
    /// The rooms as last painted, copied from the session. JoinRow looks up its row here, so a tap
    /// joins the room the player saw on that row even if the session's list has changed since.
    /// </summary>
    private readonly List<LanRoom> _listed = new(MaxRows);
    private INetSession? _session;
    private string _typed = "", _code = "";
    private float _sinceRepaint;

    /// <summary>What the network said on the other tab, until it says something else.</summary>
    private string? _oldNews;

    public event Action? HostRequested;
    /// <summary>An address, and a port or 0 for the usual one.</summary>
    public event Action<string, ushort>? JoinRequested;
    public event Action? HostOnlineRequested;
    public event Action<string>? JoinCodeRequested;
    public event Action? BackRequested;
    public event Action? GuideRequested;

    /// <summary>Stays as it is between two openings.</summary>
    public bool OnlineTab { get; private set; }

    protected override bool UsesBackdrop => true;
    protected override bool ReskinsOldArt => true;

    /// <summary>
    /// A code must be complete, while an address only has to be non-empty; its form isn't checked
    /// here.
    /// </summary>
    private bool CanConnect => OnlineTab ? _code.Length == CodeLength : _typed.Length > 0;

    public override void Open()
    {
        base.Open();
        // Choosing the same tab again restarts the search that Close stopped and replaces what was
        // painted before.
        SetTab(OnlineTab);
    }

    public override void Close()
    {
        base.Close();
        _session?.StopBrowsing();
    }

    public void SetTab(bool online)
    {
        OnlineTab = online;
        _lanTab.SetOn(!online);
        _onlineTab.SetOn(online);
        NameTab(online);
        if (online)
            _session?.StopBrowsing();
        else
            _session?.BeginBrowsing();
        // Needs OnlineTab already set, since it decides whether the code or the address is shown.
        PaintTyped();
        Repaint();
    }

    private void TurnTo(bool online)
    {
        // Must come before SetTab, whose Repaint compares the status with it. A status left over
        // from one tab is thus hidden on the other until the text changes. Choosing the tab
        // already open hides nothing.
        if (online != OnlineTab)
            _oldNews = _session?.Status;
        SetTab(online);
    }

    /// <summary>A line of the network; its next news takes the place.</summary>
    public void SetNotice(string? text) => Kit.SetRaw(_status, Names.Status(text));

    protected override void Update()
    {
        base.Update();
        if (!IsOpen)
            return;
        KeypadKeys.Read(Type);
        // Unscaled time keeps the repaints coming when the game's time is slowed or stopped.
        _sinceRepaint += Time.UnscaledDelta;
        if (_sinceRepaint >= RepaintSeconds)
            Repaint();
    }

    // ---- what the network says

    public void Repaint()
    {
        if (_session is not { } session)
            return;
        _sinceRepaint = 0f;
        if (OnlineTab)
            PaintOnline(session.Online);
        else
            PaintRooms(session);
        // Once the status has differed, the old text is forgotten, so the same words arriving
        // later count as news and are shown.
        if (session.Status != _oldNews)
            _oldNews = null;
        SetNotice(_oldNews != null || session.State == NetSession.Phase.Offline ? null : session.Status);
    }

    private void PaintOnline(IOnlineServices? online)
    {
        // The host button serves both tabs. Here it needs configured online services; PaintRooms
        // turns it on again for the local network.
        LetHost(online is { Configured: true });
        Kit.SetRaw(_onlineStatus, online is { Configured: true } ? Describe(online) : Loc.Get("mp.notsetup"));
    }

    private void LetHost(bool can)
    {
        _host.Interactable = can;
        if (can)
            _host.SetFace(UIFactory.SelectionGreen, HostInk);
        else
            _host.SetFace(ButtonOff, UIFactory.TextSecondary);
    }

    private static string Describe(IOnlineServices online)
    {
        string id = online.LocalUserId, code = online.LobbyCode;
        // Min keeps the range inside a short id. An id of 12 characters shows its first 8 and the
        // dots; one of 3 shows all 3, also with dots.
        string signedIn = id.Length == 0 ? Loc.Get("mp.signedout") : Loc.F("mp.signedin", id[..Math.Min(id.Length, IdShown)] + "...");
        // An empty lobby code means there is no room to invite to, so the code and its
        // instructions are left out.
        string room = code.Length == 0 ? "" : $"\n\n{Loc.Get("lobby.code")}\n{code}\n\n{Loc.Get("mp.howto")}";
        return $"{signedIn}\n\n{Names.Status(online.Status)}{room}";
    }

    private void PaintRooms(INetSession session)
    {
        LetHost(true);
        _listed.Clear();
        _listed.AddRange(session.Rooms.Take(MaxRows));
        for (int i = 0; i < MaxRows; i++)
        {
            // Rows beyond the rooms found are hidden and not repainted: with two rooms, rows 2 to
            // 4 disappear and keep their old captions.
            _rows[i].SetVisible(i < _listed.Count);
            if (i < _listed.Count)
                PaintRow(_rows[i], _rowNotes[i], _listed[i]);
        }
        bool none = _listed.Count == 0;
        _searching.Owner.Active = none;
        // A search fault is shown only while no room is listed, together with a hint; otherwise an
        // empty text clears the last one.
        Kit.SetRaw(_fault, none && session.BrowserFault.Length > 0 ? $"{Names.Status(session.BrowserFault)}\n{Loc.Get("mp.fault.type")}" : "");
    }

    private static void PaintRow(TouchButton row, UiText note, in LanRoom room)
    {
        Kit.CaptionRaw(row, Names.Room(room.Name));
        // A full room stays in the list but can't be pressed.
        row.Interactable = !room.Full;
        if (room.Full)
            row.SetFace(FullRoomFace, UIFactory.TextSecondary);
        else
            row.SetFace(RoomFace, UIFactory.TextPrimary);
        string state = Loc.Get(room.Full ? "mp.room.full" : "mp.room.tap");
        Kit.SetRaw(note, $"{Names.Map(room.Map)}   ·   {room.Players}/{room.Capacity}   ·   {state}");
    }

    // ---- what the player types

    /// <param name="key">A digit, a period or <see cref="KeypadKeys.Delete"/>.</param>
    private void Type(string key)
    {
        // A period is dropped on the online tab, so it never becomes part of a code.
        if (OnlineTab)
            _code = key == KeypadKeys.Period ? _code : Typed(_code, key, CodeLength);
        else
            _typed = Typed(_typed, key, LongestAddress);
        PaintTyped();
    }

    /// <summary>
    /// Gives the text after one key. Delete on an empty text and a key on a full one change
    /// nothing: with a limit of 6, "123456" and "7" stay "123456", and Delete makes it "12345".
    /// </summary>
    private static string Typed(string text, string key, int longest)
    {
        if (key == KeypadKeys.Delete)
            return text.Length == 0 ? text : text[..^1];
        return text.Length < longest ? text + key : text;
    }

    private void PaintTyped()
    {
        // A code of "12" is shown as "12____". The zeros stand in for an empty address on screen
        // only; _typed stays empty, so connecting stays off.
        string shown = OnlineTab ? _code.PadRight(CodeLength, '_') : _typed.Length > 0 ? _typed : "0.0.0.0";
        Kit.SetRaw(_address, shown);
        _address.Text = shown; // typed from the left in Arabic too, where "192." would be drawn as ".192"
        _connect.Interactable = CanConnect;
        if (CanConnect)
            _connect.SetFace(UIFactory.TeamBlue, UIFactory.TextPrimary);
        else
            _connect.SetFace(ButtonOff, UIFactory.TextSecondary);
    }

    // ---- ways on

    protected override void OnStepBack() => _back.Click();
    /// <summary>
    /// Confirm joins once the typed text is enough and otherwise presses the host button.
    /// </summary>
    protected override void OnConfirm() => (CanConnect ? _connect : _host).Click();

    private void OpenRoom()
    {
        // Forgetting the old news lets the next Repaint show the status of this attempt even if
        // its text is the one that was hidden.
        _oldNews = null;
        if (OnlineTab)
            HostOnlineRequested?.Invoke();
        else
            HostRequested?.Invoke();
    }

    private void Connect()
    {
        if (!CanConnect)
            return;
        _oldNews = null;
        if (OnlineTab)
            JoinCodeRequested?.Invoke(_code);
        else
            Join(_typed, 0);
    }

    private void JoinRow(int row)
    {
        _oldNews = null;
        // The list may have shrunk since the row was drawn, so a row past its end does nothing.
        if (row < _listed.Count)
            Join(_listed[row].Address, _listed[row].Port);
    }

    /// <summary>
    /// Typed addresses and tapped rooms both pass through here, so either is remembered as the last
    /// address; codes are not. The address is stored before the event, whatever comes of the
    /// attempt.
    /// </summary>
    private void Join(string address, ushort port)
    {
        Preferences.Set(AddressKey, address);
        JoinRequested?.Invoke(address, port);
    }
}

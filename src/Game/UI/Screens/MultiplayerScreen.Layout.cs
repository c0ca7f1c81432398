/*
 * Lays out the screen on which a player opens a room, picks one from a list or types an address,
 * for a local and an online tab. Build makes the masthead, three panels side by side and the
 * footer, and only then mirrors the layout and paints the remembered address. Both tabs share the
 * same widgets, and NameTab gives them the other wording and visibility. Buttons come from Add,
 * which wires the click and enters them in Targets.
 */
namespace Drovnik;

public sealed partial class MultiplayerScreen
{
    /// <summary>
    /// Inner is the width between the margins, 452 - 2 * 24 = 404. It is written out by hand, so
    /// the three have to be changed together.
    /// </summary>
    private const float PanelWidth = 452f, Inner = 404f, Margin = 24f;

    /// <summary>
    /// In reading order, three to a row, which BuildDirectPanel turns into positions. The strings
    /// are also what Type receives, so they are more than captions.
    /// </summary>
    private static readonly string[] Keypad = ["1", "2", "3", "4", "5", "6", "7", "8", "9", KeypadKeys.Period, "0", KeypadKeys.Delete];

    private static readonly Color Masthead = new(0.09f, 0.12f, 0.16f, 0.94f), Plate = new(0.075f, 0.1f, 0.135f, 0.94f);
    private static readonly Color Field = new(0.04f, 0.055f, 0.075f), FootInk = new(0.5f, 0.57f, 0.65f);
    private static readonly Color Face = new(0.13f, 0.165f, 0.215f), Shade = new(0.05f, 0.065f, 0.085f);

    /// <summary>
    /// A fixed set of rows, built once and then filled or hidden. A room list longer than MaxRows
    /// has no rows for the rest.
    /// </summary>
    private readonly TouchButton[] _rows = new TouchButton[MaxRows];
    private readonly UiText[] _rowNotes = new UiText[MaxRows];
    private TouchButton _lanTab = null!, _onlineTab = null!, _host = null!, _connect = null!, _back = null!;
    private UiText _subtitle = null!, _status = null!, _footerHint = null!;
    private UiText _hostLabel = null!, _hostBody = null!, _roomsLabel = null!, _directLabel = null!;
    private UiText _onlineStatus = null!, _searching = null!, _fault = null!, _address = null!;

    public void Build(INetSession session)
    {
        _session = session;
        BuildShell("Multiplayer", 210, 0.82f);
        BuildMasthead();
        BuildHostPanel();
        BuildRoomPanel();
        BuildDirectPanel();
        BuildFooter();
        // Comes after the parts are built, so that the whole tree is there to be mirrored, and
        // after the address field and the keys have been marked with RtlKeep.
        RtlFlip.On(Safe);

        // The last address comes from the preferences, or an empty text if none is stored.
        // PaintTyped comes last because the label it writes to is made by BuildDirectPanel.
        _typed = Preferences.GetText(AddressKey, "");
        PaintTyped();
    }

    private void BuildMasthead()
    {
        UiRect head = Area("Masthead", Panel, Masthead, Safe, new(Anchors.Top, 0, -22, 1420, 92));
        Area("Accent", Button, UIFactory.TeamBlue, head, new(Anchors.Left, 26, 0, 9, 58));
        Kit.Label(head, "Title", "mp.title", 38, UIFactory.TextPrimary, TextAlign.UpperLeft, new(Anchors.TopLeft, 50, -12, 560, 44), heavy: true);
        _subtitle = Kit.Label(head, "Subtitle", "mp.sub.lan", 17, UIFactory.TeamBlue, TextAlign.UpperLeft, new(Anchors.TopLeft, 52, -56, 520, 24), heavy: true);
        _lanTab = Add(head, "LanTab", "mp.tab.lan", Card, 22, new(Anchors.Middle, -40, 2, 170, 54), () => TurnTo(false));
        _onlineTab = Add(head, "OnlineTab", "mp.tab.online", Card, 22, new(Anchors.Middle, 140, 2, 170, 54), () => TurnTo(true));
        _status = Kit.Label(head, "Status", "", 20, UIFactory.Accent, TextAlign.MiddleRight, new(Anchors.Right, -40, 0, 430, 64), heavy: true, wrap: true);
    }

    private void BuildHostPanel()
    {
        // The three panels are centred at -478, 0 and 478. At a width of 452 that leaves 26
        // between them.
        UiRect panel = AddPanel("HostPanel", -478);
        _hostLabel = Label(panel, "HostLabel", "mp.host", new(Margin, -18), 320);
        // Left empty here, since its text depends on the tab and comes from NameTab.
        _hostBody = Paragraph(panel, "HostBody", 17, UIFactory.TextSecondary, 1.24f, new(Anchors.TopLeft, Margin, -50, Inner, 250), heavy: false);
        _host = Add(panel, "Host", "mp.host", Button, 30, new(Anchors.Bottom, 0, 30, Inner, 86), OpenRoom,
            UIFactory.SelectionGreen, new(0.05f, 0.14f, 0.1f), HostInk);
    }

    private void BuildRoomPanel()
    {
        UiRect panel = AddPanel("RoomPanel", 0);
        _roomsLabel = Label(panel, "RoomsLabel", "mp.rooms", new(Margin, -18), 320);
        // Lies over the same place as the room rows and the searching line. That works because
        // NameTab shows it online only and hides the other two there.
        _onlineStatus = Paragraph(panel, "OnlineStatus", 20, UIFactory.TextPrimary, 1.3f, new(Anchors.TopLeft, 25, -56, Inner, 420), heavy: true);
        for (int i = 0; i < MaxRows; i++)
        {
            // The copy is needed: a for loop has a single i that all lambdas would share, and
            // every row would then join with i at MaxRows, past the end.
            int row = i;
            // Rows are 74 high and 82 apart, so 8 stays free between them; row 2 starts at -48 -
            // 164 = -212. The caption is empty until a room is put into the row.
            _rows[i] = Add(panel, $"Room{i}", "", Card, 21, new(Anchors.TopLeft, Margin, -48 - 82 * i, Inner, 74), () => JoinRow(row));
            _rowNotes[i] = Kit.Raw(_rows[i].Rect, "Note", "", 14, UIFactory.TextSecondary, TextAlign.LowerCenter, new(Anchors.Bottom, 0, 8, 380, 18), heavy: true);
        }
        _searching = Kit.Label(panel, "Searching", "mp.searching", 18, UIFactory.TextSecondary, TextAlign.UpperLeft, new(Anchors.TopLeft, 25, -60, Inner, 24), heavy: true);
        _fault = Kit.Label(panel, "Fault", "", 15, UIFactory.HostileRed, TextAlign.LowerLeft, new(Anchors.BottomLeft, 25, 18, Inner, 60), wrap: true, fit: false);
    }

    private void BuildDirectPanel()
    {
        UiRect panel = AddPanel("DirectPanel", 478);
        _directLabel = Label(panel, "DirectLabel", "mp.direct", new(Margin, -18), 320);
        UiRect field = Area("Field", Card, Field, panel, new(Anchors.TopLeft, Margin, -46, Inner, 58));
        // Exempts the field from the mirroring of Safe, as an address is read from left to right
        // in Arabic too. The keys get the same below, which keeps 1, 2, 3 in their usual order.
        RtlKeep.On(field);
        _address = Kit.Raw(field, "Address", "", 28, UIFactory.Accent, TextAlign.MiddleCenter, heavy: true);
        for (int i = 0; i < Keypad.Length; i++)
        {
            // Declared inside the loop, so each key's lambda has a string of its own.
            string key = Keypad[i];
            // Delete alone shows a translated caption, but still types KeypadKeys.Delete. Key 10,
            // the zero, is in column 1 of row 3 and stands at 24 + 138 = 162, -118 - 210 = -328.
            // Three keys of 128 with gaps of 10 fill Inner exactly.
            TouchButton button = Add(panel, "Key" + key, key == KeypadKeys.Delete ? "join.del" : key, Card, 26,
                new(Anchors.TopLeft, Margin + i % 3 * 138, -118 - i / 3 * 70, 128, 62), () => Type(key));
            RtlKeep.On(button.Rect);
        }
        _connect = Add(panel, "Connect", "mp.connect", Button, 28, new(Anchors.Bottom, 0, 30, Inner, 78), Connect,
            UIFactory.TeamBlue, UIFactory.TeamBlueDark, UIFactory.TextPrimary);
    }

    private void BuildFooter()
    {
        _back = Add(Safe, "Back", "ui.back", Button, 26, new(Anchors.BottomLeft, 80, 40, 220, 78), () => BackRequested?.Invoke());
        GuideButton guide = new(Safe, "Guide", "كيف نلعب مع بعض؟", "HOW WE PLAY TOGETHER", GuideArt.Person, Button, new(Anchors.BottomRight, -80, 40, 360, 78),
            UIFactory.Accent, UIFactory.AccentDark, new(0.11f, 0.09f, 0.05f), 24);
        guide.Clicked += () => GuideRequested?.Invoke();
        // This button has a type of its own and doesn't pass through Add, so it must be entered in
        // Targets by hand.
        Targets.Add(guide);
        _footerHint = Kit.Label(Safe, "Hint", "mp.foot.lan", 15, FootInk, TextAlign.LowerCenter, new(Anchors.Bottom, 0, 16, 1000, 22));
    }

    /// <summary>
    /// Swaps the wording of the shared widgets and what the room panel shows, but neither connects
    /// nor searches. Each text set here needs a key for both tabs, or it would keep the wording of
    /// the tab just left.
    /// </summary>
    private void NameTab(bool online)
    {
        Kit.SetKey(_subtitle, online ? "mp.sub.online" : "mp.sub.lan");
        Kit.SetKey(_hostLabel, online ? "mp.host.online" : "mp.host");
        Kit.SetKey(_hostBody, online ? "mp.host.body.online" : "mp.host.body.lan");
        Kit.Caption(_host, online ? "mp.host.online" : "mp.host");
        Kit.SetKey(_roomsLabel, online ? "mp.tab.online" : "mp.rooms");
        Kit.SetKey(_directLabel, online ? "mp.direct.online" : "mp.direct");
        Kit.Caption(_connect, online ? "join.join" : "mp.connect");
        Kit.SetKey(_footerHint, online ? "mp.foot.online" : "mp.foot.lan");

        _onlineStatus.Owner.Active = online;
        _searching.Owner.Active = !online;
        // A fault belongs to the tab on which it happened, so it goes with every switch.
        Kit.SetRaw(_fault, "");
        // Rows are only hidden here, never shown: back on the local tab they stay away until they
        // are made visible for rooms that were found.
        if (online)
            foreach (TouchButton row in _rows)
                row.SetVisible(false);
    }

    // ---- parts

    private UiRect AddPanel(string name, float x) => Area(name, Panel, Plate, Safe, new(Anchors.Top, x, -128, PanelWidth, 546));

    /// <summary>
    /// Creates an image and returns its rectangle, which serves as the parent for further parts. A
    /// caller that wants to recolour it later has to keep the image itself.
    /// </summary>
    private static UiRect Area(string name, Sprite sprite, Color colour, UiRect parent, Spot spot)
    {
        UiRect area = UIFactory.CreateImage(parent, name, sprite, colour).Rect;
        UIFactory.Anchor(area, spot);
        return area;
    }

    /// <summary>
    /// For longer texts: they wrap at the width of the spot and, with fit off, are not shrunk, so
    /// the spot must be high enough for the longest translation.
    /// </summary>
    private static UiText Paragraph(UiRect parent, string name, int size, Color colour, float lineSpacing, Spot spot, bool heavy)
    {
        UiText text = UIFactory.CreateText(parent, name, "", size, FontStyle.Normal, colour, TextAlign.UpperLeft);
        text.LineSpacing = lineSpacing;
        Kit.Place(text, spot);
        LocText.Attach(text, heavy, wrap: true, fit: false);
        return text;
    }

    /// <summary>
    /// The usual colours, for buttons that don't need to stand out. It hands on to the overload
    /// below, so both kinds are registered alike.
    /// </summary>
    private TouchButton Add(UiRect parent, string name, string caption, Sprite sprite, int fontSize, Spot spot, Action clicked) =>
        Add(parent, name, caption, sprite, fontSize, spot, clicked, Face, Shade, UIFactory.TextPrimary);

    /// <summary>
    /// The button is made with an empty caption and named through Kit.Caption afterwards, the same
    /// way NameTab renames it later.
    /// </summary>
    private TouchButton Add(UiRect parent, string name, string caption, Sprite sprite, int fontSize, Spot spot, Action clicked,
        Color face, Color shadow, Color ink)
    {
        TouchButton button = new(parent, name, "", sprite, fontSize, spot, face, shadow, ink);
        Kit.Caption(button, caption);
        button.Clicked += clicked;
        Targets.Add(button);
        return button;
    }
}

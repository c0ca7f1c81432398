/*
 * Builds the room's widgets once, with empty or provisional texts, for Repaint to fill from the
 * session. Build makes the shell first, because everything else hangs under Safe, then the header,
 * the notice, two alternative seat areas, the terms and the main buttons. The duel area and the
 * grid cover the same space, and painting decides which of them is active. Buttons raise events or
 * call the request methods; none of them changes the room itself.
 */
namespace Drovnik;

public sealed partial class MultiplayerRoom
{
    /// <summary>
    /// The first holds the two large cards of the duel, the second the small cards of the grid.
    /// Both sets exist from the start, so a change of capacity only switches areas and builds
    /// nothing.
    /// </summary>
    private readonly SeatView[] _big = new SeatView[DuelSeats], _small = new SeatView[MatchSettings.MaxSeats];
    private readonly UiImage[] _pips = new UiImage[MatchSettings.MaxSeats];

    private UiText _title = null!, _subtitle = null!, _codeLabel = null!, _code = null!, _notice = null!;
    private UiImage _codeChip = null!, _noticeStripe = null!, _preview = null!;
    private UiRect _duel = null!, _grid = null!, _terms = null!;
    private UiText _versus = null!, _mapTitle = null!, _mapTag = null!, _info = null!;
    private Stepper _map = null!, _size = null!, _seats = null!, _cash = null!;
    private TouchButton _invite = null!, _start = null!, _ready = null!, _leave = null!;

    /// <summary>
    /// Meant to run once, before the room is opened: Open and Repaint use the widgets made here.
    /// The session is kept by reference and read anew at every paint.
    /// </summary>
    public void Build(GameConfig config, INetSession session)
    {
        (_config, _session) = (config, session);
        BuildShell("Room", 220, 0.9f);
        BuildHeader();
        _noticeStripe = Kit.Card(Safe, "Notice", new(Anchors.Top, 0, -122, 900, 40), Theme.Signal.WithAlpha(0.16f));
        _notice = Kit.Raw(_noticeStripe.Rect, "Text", "", Theme.Body, Theme.Signal, TextAlign.MiddleCenter, heavy: true);
        Kit.Fill(_notice.Rect, left: 12, right: 12);
        _noticeStripe.Owner.Active = false;

        BuildDuel();
        BuildGrid();
        BuildTerms();
        // Stands in exactly the same spot as the ready button below. PaintMainButtons shows the
        // one to the host and the other to a seated guest, so the two never overlap on screen.
        _start = AddButton(Safe, "Start", "lobby.start", Kit.Tone.Primary, new(Anchors.BottomRight, -24, 36, 460, 96), Theme.H1,
            () => StartRequested?.Invoke());
        // The wish is worked out when the button is clicked, from the room as it is then, and is
        // the opposite of the present state.
        _ready = AddButton(Safe, "Ready", "lobby.ready", Kit.Tone.Good, new(Anchors.BottomRight, -24, 36, 460, 96), Theme.H1,
            () => ReadyChanged?.Invoke(!LocalReady));
    }

    private void BuildHeader()
    {
        UiRect head = Kit.Card(Safe, "Header", new(Anchors.Top, 0, -18, 1552, 96), Theme.Surface).Rect;
        Kit.Stripe(head, Theme.Ally, vertical: true, 6f);
        _title = Kit.Label(head, "Title", "lobby.title", Theme.H1, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 34, -8, 520, 50), heavy: true);
        _subtitle = Kit.Label(head, "Subtitle", "lobby.sub.lan", Theme.Small, Theme.Ally, TextAlign.MiddleLeft, new(Anchors.TopLeft, 36, -58, 560, 26));

        _codeChip = Kit.Card(head, "CodeChip", new(Anchors.Middle, -60, 0, 420, 72), Theme.SurfaceSunken);
        _codeLabel = Kit.Label(_codeChip.Rect, "CodeLabel", "lobby.code", Theme.Micro, Theme.InkDim, TextAlign.UpperLeft, new(Anchors.TopLeft, 18, -4, 380, 20));
        _code = Kit.Raw(_codeChip.Rect, "Code", "------", Theme.H1, Theme.Signal, TextAlign.MiddleLeft, new(Anchors.BottomLeft, 18, 2, 380, 50), heavy: true);

        // The pivot on the left makes 162 the button's left edge. The code chip, 420 wide around
        // -60, ends at 150, which leaves a gap of 12.
        _invite = AddButton(head, "Invite", "lobby.invite", Kit.Tone.Ally, new(Anchors.Middle, 162, 0, 170, 64) { Pivot = Anchors.Left }, Theme.H3, Invite);
        _leave = AddButton(head, "Leave", "lobby.leave", Kit.Tone.Danger, new(Anchors.Right, -18, 0, 190, 64), Theme.H3, () => LeaveRequested?.Invoke());
    }

    private void BuildDuel()
    {
        _duel = SeatArea("Duel");
        _big[0] = new SeatView(_duel, "Left", new(Anchors.Left, 0, 0, 470, 520), SeatView.Large, this);
        _big[1] = new SeatView(_duel, "Right", new(Anchors.Right, 0, 0, 470, 520), SeatView.Large, this);
        _versus = Kit.Raw(_duel, "VS", "VS", 88, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Top, 0, 6, 300, 100), heavy: true);
        _versus.ShadowColor = Color.Black.WithAlpha(0.6f);
        _versus.ShadowOffset = new Vector2(3, -4);

        UiRect card = Kit.Card(_duel, "MapCard", new(Anchors.Middle, 0, -46, 420, 400), Theme.Surface).Rect;
        UiRect frame = Kit.Card(card, "Frame", new(Anchors.Top, 0, -16, 388, 270), Theme.SurfaceSunken).Rect;
        _preview = Kit.Place(UISkin.IconImage(frame, "Preview", null), new(Anchors.Middle, 0, 0, 256, 256));
        for (int i = 0; i < _pips.Length; i++)
        {
            _pips[i] = UIFactory.CreateImage(_preview.Rect, $"Pip{i}", Kit.PillSprite, Theme.Ally);
            // With its pivot in the middle, a pip sits centred on whatever point of the preview
            // its anchors are given. PaintMap moves only the anchors and leaves the offset at
            // zero.
            UIFactory.Anchor(_pips[i].Rect, new(Anchors.BottomLeft, 0, 0, 18, 18) { Pivot = Anchors.Middle });
        }
        _mapTitle = Kit.Raw(card, "MapTitle", "", Theme.H2, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 64, 390, 38), heavy: true);
        _mapTag = Kit.Raw(card, "MapTag", "", Theme.Small, Theme.Signal, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 26, 390, 32));
    }

    private void BuildGrid()
    {
        _grid = SeatArea("Grid");
        UiRect rows = Kit.Rect(_grid, "Rows", new(Anchors.Middle, 0, 0, 1052, 528));
        // Three cards in a row, with 16 between them both ways. Seat 4 is in column 1 of row 1, so
        // it stands at 356, -272. Three columns take 2 * 356 + 340 = 1052 and two rows 272 + 256 =
        // 528, the size of the rows area.
        for (int i = 0; i < _small.Length; i++)
            _small[i] = new SeatView(rows, $"Seat{i}", new(Anchors.TopLeft, i % 3 * 356, -(i / 3) * 272, 340, 256), SeatView.Small, this);
        _grid.Owner.Active = false;
    }

    /// <summary>
    /// Gives the duel and the grid the same margins, which keep them clear of the header and notice
    /// above and of the terms and main buttons below.
    /// </summary>
    private UiRect SeatArea(string name)
    {
        UiRect area = Kit.Rect(Safe, name);
        Kit.Fill(area, left: 24, bottom: 170, right: 24, top: 170);
        return area;
    }

    private void BuildTerms()
    {
        // Has to exist before the steppers, whose constructor puts their cards into it. Their
        // widths and gaps of 16 add up to its own width: the last one starts at 824 and is 252
        // wide, which makes 1076.
        _terms = Kit.Rect(Safe, "HostStrip", new(Anchors.BottomLeft, 24, 40, 1076, 104));
        _map = new Stepper(this, "Map", "lobby.map", 0, 326, StepMap);
        _size = new Stepper(this, "Size", "lobby.size", 342, 262, StepSize);
        _seats = new Stepper(this, "Seats", "lobby.seats", 620, 188, StepSeats);
        _cash = new Stepper(this, "Cash", "sk.cash", 824, 252, StepCash);
        // Hangs under Safe and not in the strip, so hiding the strip doesn't hide it; PaintTerms
        // switches both.
        _info = Kit.Label(Safe, "Info", "", Theme.Small, Theme.InkDim, TextAlign.LowerLeft, new(Anchors.BottomLeft, 28, 10, 1040, 26));
    }

    /// <summary>
    /// The room's buttons, those of seats and steppers included, are made through here so that each
    /// also gets into Targets. One made directly with Kit.Button would be missing there.
    /// </summary>
    private TouchButton AddButton(UiRect parent, string name, string key, Kit.Tone tone, Spot spot, int fontSize, Action clicked)
    {
        TouchButton button = Kit.Button(parent, name, key, tone, spot, fontSize, clicked);
        Targets.Add(button);
        return button;
    }

    /// <summary>One of the match's terms, with an arrow on each side for the host.</summary>
    private sealed class Stepper
    {
        private readonly UiText _value;
        private readonly TouchButton _back, _on;

        /// <summary>
        /// The arrows pass -1 or 1 to step, which decides whether the value wraps, stops at its end
        /// or jumps. The stepper itself holds no value, only the text last painted.
        /// </summary>
        public Stepper(MultiplayerRoom room, string name, string label, float x, float width, Action<int> step)
        {
            UiRect card = Kit.Card(room._terms, name, new(Anchors.BottomLeft, x, 0, width, 104), Theme.Surface).Rect;
            Kit.Label(card, "Label", label, Theme.Micro, Theme.InkDim, TextAlign.UpperCenter, new(Anchors.Top, 0, -6, width - 20, 20));
            // The arrows take 74 from each side, margin included, so width - 160 leaves 6 free
            // beside each. The narrowest stepper, 188 wide, has 28 left for its value.
            _value = Kit.Raw(card, "Value", "", Theme.H3, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 16, width - 160, 52), heavy: true);
            _back = room.AddButton(card, "Prev", "ui.prev", Kit.Tone.Secondary, new(Anchors.BottomLeft, 10, 12, 64, 60), Theme.H2, () => step(-1));
            _on = room.AddButton(card, "Next", "ui.next", Kit.Tone.Secondary, new(Anchors.BottomRight, -10, 12, 64, 60), Theme.H2, () => step(1));
        }

        /// <summary>
        /// Guests see the same value with both arrows disabled. The arrows aren't disabled one by
        /// one at the ends of a range.
        /// </summary>
        public void Paint(string value, bool canStep)
        {
            Kit.SetRaw(_value, value);
            Kit.Enable(_back, canStep, Kit.Tone.Secondary);
            Kit.Enable(_on, canStep, Kit.Tone.Secondary);
        }
    }
}

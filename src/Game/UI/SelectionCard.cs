/*
 * Builds the widgets of the selection card once and holds the helpers that fill them for buildings
 * and units. A Show method asks IsNews whether its signature differs from the last one, and only
 * then passes words, colours and figures to Describe, SetPortrait, SetBar and Stat. Buildings and
 * units share that one remembered number, so a switch from one to the other is noticed as well. A
 * click on a queue chip leaves through ChipClicked with the place of the chip.
 */
using static Drovnik.HudWords;

namespace Drovnik;

/// <summary>The card at the lower left: who or what is selected, how it fares and what it is doing. Writes only what has changed.</summary>
public sealed partial class SelectionCard
{
    /// <summary>
    /// The chips follow the queue's capacity, so that each queued unit has one.
    /// </summary>
    private const int StatCount = 4, ChipCount = ProductionQueue.Capacity;
    private const float Width = 486f, Height = 238f, BarLength = 336f;

    private static readonly Color Caption = new(0.48f, 0.56f, 0.64f), Grey = new(0.35f, 0.4f, 0.46f);

    /// <summary>
    /// Needed after construction too, because SetPortrait places the pieces again.
    /// </summary>
    private readonly HudPieces _pieces;
    private readonly UiRect _panel, _queueRow;
    private readonly UiImage _portrait, _portraitFrame, _stripe;
    private readonly Bar _bar;
    private readonly UiText _title, _detail, _health, _hint, _queueLabel;
    private readonly StatCell[] _stats = new StatCell[StatCount];
    private readonly QueueChip[] _chips = new QueueChip[ChipCount];

    /// <summary>Of what is shown.</summary>
    private int _signature;

    public SelectionCard(HudPieces pieces)
    {
        _pieces = pieces;
        _panel = pieces.Panel(pieces.Root, "ContextPanel", pieces.PanelSprite, UIFactory.PanelFill, new(Anchors.BottomLeft, 112f, 22f, Width, Height)).Rect;
        _stripe = pieces.Panel(_panel, "Stripe", pieces.ButtonSprite, UIFactory.SelectionGreen, new(Anchors.Left, 11f, 0f, 7f, 212f));

        _portraitFrame = pieces.Panel(_panel, "PortraitFrame", pieces.CardSprite, new Color(0.07f, 0.09f, 0.12f, 0.95f), new(Anchors.TopLeft, 24f, -12f, 88f, 88f));
        _portrait = UIFactory.CreateImage(_portraitFrame.Rect, "Portrait", null, Color.White);
        _portrait.KeepAspect = true;
        UIFactory.Stretch(_portrait.Rect, 4f, 4f, 4f, 4f);

        // The lines share one left edge, 124, beside the portrait; SetPortrait moves them when
        // there is none.
        UiText Line(string name, string text, int size, FontStyle style, Color colour, TextAlign align, float y, float width, float height, bool fit = false) =>
            pieces.Text(_panel, name, text, size, style, colour, align, new(Anchors.TopLeft, 124f, y, width, height), fit);
        _title = Line("Title", L("hud.nothing"), 23, FontStyle.Bold, UIFactory.TextPrimary, TextAlign.UpperLeft, -12f, 340f, 28f);
        _detail = Line("Detail", "", 14, FontStyle.Normal, UIFactory.TextSecondary, TextAlign.UpperLeft, -40f, 340f, 20f, fit: true);
        _health = Line("Health", "", 13, FontStyle.Bold, UIFactory.TextSecondary, TextAlign.UpperRight, -60f, BarLength, 18f);

        _bar = pieces.Gauge(_panel, "BarTrack", new(Anchors.TopLeft, 124f, -80f, BarLength, 10f));

        for (int i = 0; i < StatCount; i++)
        {
            // Cells are 82 wide and start 87 apart, at 124, 211, 298 and 385, so the last ends at
            // 467, within the panel's 486. SetPortrait repeats the step of 87, so change both
            // together.
            UiImage cell = pieces.Panel(_panel, $"Stat{i}", pieces.CardSprite, new Color(0.1f, 0.13f, 0.17f, 0.95f), new(Anchors.TopLeft, 124f + 87f * i, -98f, 82f, 40f));
            _stats[i] = new StatCell(cell,
                pieces.Text(cell.Rect, "Value", "", 16, FontStyle.Bold, UIFactory.TextPrimary, TextAlign.UpperCenter, new(Anchors.Top, 0f, -3f, 76f, 20f)),
                pieces.Text(cell.Rect, "Label", "", 12, FontStyle.Bold, Caption, TextAlign.MiddleCenter, new(Anchors.Bottom, 0f, 1f, 76f, 18f)));
        }

        _queueLabel = pieces.Text(_panel, "QueueLabel", L("hud.queue.label"), 12, FontStyle.Bold, Caption, TextAlign.UpperLeft, new(Anchors.BottomLeft, 27f, 46f, 200f, 16f));
        _queueRow = UIFactory.CreateRect(_panel, "Queue");
        pieces.Place(_queueRow, _panel, new(Anchors.BottomLeft, 24f, 12f, 420f, 32f));
        for (int place = 0; place < ChipCount; place++)
        {
            // A copy for the handler: a for loop has one variable for all its turns, and without
            // the copy each chip would report ChipCount.
            int slot = place;
            QueueChip chip = new(_queueRow, place, pieces.CardSprite, pieces.ButtonSprite);
            // The event is read at the click, so listeners may subscribe after the card is built,
            // and a click without listeners does nothing.
            chip.Clicked += () => ChipClicked?.Invoke(slot);
            _chips[place] = chip;
        }
        _hint = pieces.Text(_panel, "Hint", L("hud.tap.select"), 14, FontStyle.Bold, UIFactory.Accent, TextAlign.LowerLeft, new(Anchors.BottomLeft, 26f, 62f, 440f, 20f));
        // Comes last, since it moves the title, detail, health, bar and cells, which must all
        // exist by then.
        SetPortrait(null);
        SetQueueVisible(false);
    }

    /// <summary>With the place in the building's queue.</summary>
    public event Action<int>? ChipClicked;

    public IReadOnlyList<ITouchTarget> Chips => _chips;

    // For checks of what the card says.
    public string Title => _title.Text;
    public string Detail => _detail.Text;
    public string Health => _health.Text;
    public string Hint => _hint.Text;
    public bool HasPortrait => _portrait is { Enabled: true, Sprite: not null };
    public IReadOnlyList<StatCell> Stats => _stats;

    /// <summary>
    /// Hides the whole panel but keeps its texts and the signature, so an unchanged selection needs
    /// no rewriting when it is shown again.
    /// </summary>
    public void SetVisible(bool visible) => _panel.Owner.Active = visible;

    /// <summary>What comes next is written anew, even when it is the same.</summary>
    public void Forget() => _signature = 0;

    /// <summary>
    /// Compares and remembers in one step, so the caller has to write the card whenever this
    /// returns true; the same number won't be news again.
    /// </summary>
    private bool IsNews(int signature)
    {
        bool news = signature != _signature;
        _signature = signature;
        return news;
    }

    /// <summary>In another language, what isn't written anew by itself.</summary>
    public void Translate() => Say(_queueLabel, L("hud.queue.label"));

    private void Describe(string title, Color colour, string detail, string health)
    {
        Say(_title, title);
        _title.Color = colour;
        Say(_detail, detail);
        Say(_health, health);
    }

    /// <summary>
    /// Rounded up, so that 0.3 points left read as 1 and not as 0. The cap is for a maximum that
    /// rounds down: 99.4 of 99.4 would otherwise read 100 / 99.
    /// </summary>
    private static string HealthLine(UnitHealth? health)
    {
        if (health == null)
            return "";
        int full = Numbers.Round(health.Max);
        return $"{Math.Min((int)MathF.Ceiling(health.Current), full)} / {full}";
    }

    /// <summary>
    /// The limits belong to the lower colour: exactly 0.55 gives the accent and exactly 0.25 gives
    /// red.
    /// </summary>
    private static Color HealthColour(float fraction) =>
        fraction > 0.55f ? UIFactory.SelectionGreen : fraction > 0.25f ? UIFactory.Accent : UIFactory.HostileRed;

    /// <summary>The words begin beside the portrait, or at the edge where there is none.</summary>
    private void SetPortrait(Sprite? sprite)
    {
        _portrait.Sprite = sprite;
        // The frame goes with the picture, or an empty box would stay beside the words.
        _portrait.Enabled = _portraitFrame.Owner.Active = sprite != null;
        float x = sprite != null ? 124f : 30f;
        // The heights here repeat those of the constructor, so a line moved there has to be moved
        // here as well.
        Move(_title.Rect, x, -12f);
        Move(_detail.Rect, x + 1f, -40f);
        Move(_health.Rect, x, -60f);
        Move(_bar.Owner.Get<UiRect>()!, x, -80f);
        for (int i = 0; i < StatCount; i++)
            Move(_stats[i].Rect, x + 87f * i, -98f);

        // Only the place changes; the size is read back from the piece itself.
        void Move(UiRect rect, float toX, float y) => _pieces.Place(rect, _panel, new(Anchors.TopLeft, toX, y, rect.SizeDelta.X, rect.SizeDelta.Y));
    }

    private void SetBar(float fraction, Color colour)
    {
        // ShowNothing switches the bar off, so it must be switched on here before it can be seen
        // again.
        _bar.Owner.Active = true;
        _bar.Set(fraction, instant: true);
        _bar.FillImage.Color = colour;
    }

    /// <param name="label">In English; its text is found by it.</param>
    private void Stat(int index, string value, string label) => _stats[index].Show(value, L("hud.stat." + Slug(label)));

    /// <summary>"NO POWER" as a part of a key: no_power.</summary>
    private static string Slug(string word) => word.ToLowerInvariant().Replace(' ', '_').Replace("-", "");
}

using static Drovnik.HudWords;

namespace Drovnik;

/// <summary>The twelve cards at the lower right and the heading above them. What they stand for is decided by who fills them.</summary>
public sealed class CommandDeck
{
    public const int Size = Columns * Rows;

    private const int Columns = 6, Rows = 2;

    private readonly CommandButton[] _cards = new CommandButton[Size];
    private readonly CardPress[] _presses = new CardPress[Size];
    private readonly UiRect _heading;
    private readonly UiText _title, _note;
    private int _filled;

    public CommandDeck(HudPieces pieces)
    {
        _heading = pieces.Panel(pieces.Root, "DeckHeader", pieces.PanelSprite, UIFactory.PanelFill, new(Anchors.BottomRight, -24f, 260f, 616f, 48f)).Rect;
        _title = pieces.Text(_heading, "Title", L("hud.build"), 18, FontStyle.Bold, UIFactory.TextPrimary, TextAlign.UpperLeft, new(Anchors.TopLeft, 14f, -5f, 588f, 22f));
        _note = pieces.Text(_heading, "Note", "", 13, FontStyle.Normal, UIFactory.TextSecondary, TextAlign.UpperLeft, new(Anchors.TopLeft, 15f, -26f, 588f, 18f));
        if (UISkin.Rendered)
            Kit.Display(_title);
        for (int i = 0; i < Size; i++)
        {
            int index = i;
            CommandButton card = new(pieces.Root, $"Command{i}", pieces.CardSprite, pieces.BadgeSprite, SpotOf(i));
            card.Clicked += () => Clicked?.Invoke(index);
            card.SetVisible(false);
            _cards[i] = card;
        }
    }

    /// <summary>The deck keeps its corner in both languages; its rows begin where a line of text does.</summary>
    private static Spot SpotOf(int card)
    {
        int column = Loc.Rtl ? card % Columns : Columns - 1 - card % Columns;
        return new(Anchors.BottomRight, -24f - 104f * column, 22f + 120f * (Rows - 1 - card / Columns), 96f, 112f);
    }

    public void Translate()
    {
        for (int i = 0; i < Size; i++)
            UIFactory.Anchor(_cards[i].Rect, SpotOf(i));
    }

    /// <summary>With the card's place, 0 to 11.</summary>
    public event Action<int>? Clicked;

    public IReadOnlyList<CommandButton> Cards => _cards;

    /// <summary>What the card was last filled with.</summary>
    public CardPress PressOf(int index) => _presses[index];

    /// <summary>To be called before the cards are filled anew; <see cref="End"/> hides those that were not.</summary>
    public void Begin()
    {
        _filled = 0;
        Array.Clear(_presses);
    }

    public void Head(string title, Color colour, string note, Color noteColour)
    {
        Say(_title, title);
        _title.Color = colour;
        Say(_note, note);
        _note.Color = noteColour;
    }

    /// <param name="progress">Negative for none.</param>
    /// <param name="badge">0 for none.</param>
    /// <param name="press">Nothing for a card that only tells.</param>
    public void Card(int index, Sprite? icon, string label, string? cost, bool enabled, bool active = false, float progress = -1f, int badge = 0,
        CardPress press = default)
    {
        if ((uint)index >= Size)
            return;
        CommandButton card = _cards[index];
        card.SetVisible(true);
        card.SetContent(icon, label, cost);
        card.SetEnabled(enabled);
        card.SetActive(active);
        card.SetProgress(progress);
        card.SetBadge(badge);
        _presses[index] = press;
        _filled = index + 1;
    }

    /// <param name="headed">Whether the heading is shown.</param>
    public void End(bool headed)
    {
        for (int i = _filled; i < Size; i++)
            _cards[i].SetVisible(false);
        _heading.Owner.Active = headed;
    }
}

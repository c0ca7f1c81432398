/*
 * Keeps the selected units and the one selected building, and shows them on the selection card.
 * The building takes precedence: while it is set, changes among the units reach neither the card
 * nor the deck until it is cleared. SetSelection and SetSelectedBuilding store the new state first
 * and redraw afterwards, because the deck picks its mode from these fields.
 */
namespace Drovnik;

/// <summary>What is selected: units, or one building, which comes first.</summary>
public sealed partial class RTSUIManager
{
    private readonly SelectedUnits _selected = new();
    private SelectionCard _card = null!;
    private BuildingController? _selectedBuilding;

    // For checks of what the card says.
    public string CardTitle => _card.Title;
    public string CardRole => _card.Detail;
    public string CardHealth => _card.Health;
    public string CardStatus => _card.Hint;
    public bool CardHasPortrait => _card.HasPortrait;
    public int CardStatCount => _card.Stats.Count(cell => cell.IsShown);
    /// <summary>
    /// The cast turns a negative index into a huge number, so one comparison rejects both ends: -1
    /// becomes 4294967295 and gives an empty text.
    /// </summary>
    public string CardStatLabel(int index) => (uint)index < _card.Stats.Count ? _card.Stats[index].Label : "";
    public string CardStatValue(int index) => (uint)index < _card.Stats.Count ? _card.Stats[index].Value : "";
    public void TapQueueChip(int index) => CancelQueueItemRequested?.Invoke(index);

    /// <summary>The selection has changed.</summary>
    public void SetSelection(IReadOnlyList<UnitController> selected, int alliedAlive, int hostileAlive)
    {
        bool others = _selected.Set(selected);
        RefreshGroups();
        // An empty selection keeps the pin; it goes only when the units have changed and none of
        // them can build.
        if (others && BuildDeckPinned && _selected.Count > 0 && !_selected.CanBuild)
            BuildDeckPinned = false;
        ShowCounts(alliedAlive, hostileAlive);
        if (_selectedBuilding == null)
            _card.Forget();
        RefreshUnitView();
        if (_selectedBuilding == null)
            RefreshDeck();
    }

    private void RequestHoldFire(bool hold)
    {
        // Noted before the event, so listeners already find the selection told.
        _selected.TellToHold(hold);
        HoldFireRequested?.Invoke(hold);
    }

    /// <inheritdoc cref="SelectedUnits.ToldToHold"/>
    public int[] ToldToHold
    {
        get => _selected.ToldToHold;
        set => _selected.ToldToHold = value;
    }

    /// <summary>Who is sent to attack no longer holds fire.</summary>
    public void NoteAttackMove() => _selected.TellToHold(false);

    /// <summary>Also called a few times a second, so that health and work stay true.</summary>
    private void RefreshUnitView()
    {
        // Must come before ShowUnits, which draws from the same selection.
        _selected.NoteFire(guest: _units is { ViewOnly: true });
        if (_selectedBuilding == null)
            _card.ShowUnits(_selected, _status.Allied, _team, NextClick);
    }

    public void SetSelectedBuilding(BuildingController? building)
    {
        _selectedBuilding = building;
        _card.Forget();
        if (building == null)
            RefreshUnitView();
        else
            RefreshSelectedBuilding();
        // Comes last, and for null too, so the deck drops the cards of the old building at once.
        RefreshDeck();
    }

    /// <summary>Called each frame.</summary>
    public void RefreshSelectedBuilding()
    {
        if (_selectedBuilding is { } building)
            _card.ShowBuilding(building, ArmyOf(building.Team), _team);
    }

    /// <summary>
    /// Before a registry is bound, each side counts as SiegeCorps.
    /// </summary>
    private Army ArmyOf(Team side) => _buildings?.ArmyOf(side) ?? Army.SiegeCorps;
}

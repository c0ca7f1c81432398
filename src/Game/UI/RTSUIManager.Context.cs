/*
 * Fills the selection card with either a group of units or one building; while _selectedBuilding
 * is set, the unit view leaves the card alone. SetSelection and SetSelectedBuilding take in a new
 * choice, while RefreshUnitView and RefreshSelectedBuilding are called repeatedly to keep it
 * current. Both refreshes compare a signature of the shown values with the last one and rewrite
 * the card only when it differs, so setting a signature to zero asks for a full rewrite.
 * BuildContextPanel creates the widgets, and has to run before anything writes to them.
 */
using System.Runtime.CompilerServices;
using System.Text;

namespace Drovnik;

/// <summary>The card at the lower left: who or what is selected, how it fares and what it is doing.</summary>
public sealed partial class RTSUIManager
{
    /// <summary>
    /// QueueChips follows the queue's capacity, so a full queue has a chip for each place.
    /// KindsListed limits how many kinds Breakdown names before it merely counts the rest.
    /// </summary>
    private const int StatCount = 4, QueueChips = ProductionQueue.Capacity, KindsListed = 3;
    private const float CardWidth = 486f, CardHeight = 238f, BarLength = 336f, FullBar = 300f;

    private UiRect _contextPanel = null!, _queueRow = null!;
    private UiImage _portrait = null!, _portraitFrame = null!, _selectionStripe = null!;
    private Bar _selectionBar = null!;
    private UiText _selectionTitle = null!, _selectionDetail = null!, _selectionHealthText = null!, _selectionHint = null!, _queueLabel = null!;
    private readonly StatCell[] _stats = new StatCell[StatCount];
    private readonly QueueChip[] _queueChips = new QueueChip[QueueChips];

    /// <summary>
    /// This is the caller's own list, not a copy. _selectedUnits keeps its length from the last
    /// SetSelection, so units that have gone since are still counted there; read them through
    /// Selected.
    /// </summary>
    private IReadOnlyList<UnitController> _selection = [];
    private int _selectedUnits, _selectionSignature, _buildingSignature, _unitSignature;
    private bool _holdingFire;
    private BuildingController? _selectedBuilding;

    /// <summary>On a guest, whose units never choose targets themselves: those that the player told to hold fire.</summary>
    private readonly HashSet<UnitController> _toldToHold = [];
    /// <summary>
    /// Indexed by the number of the UnitKind. CountKinds refills it and Breakdown empties it, so
    /// its contents hold only within one ShowUnits call.
    /// </summary>
    private readonly int[] _kindCounts = new int[UnitProfile.KindCount];

    // For checks of what the card says.
    public string CardTitle => _selectionTitle.Text;
    public string CardRole => _selectionDetail.Text;
    public string CardHealth => _selectionHealthText.Text;
    public string CardStatus => _selectionHint.Text;
    /// <summary>
    /// The pattern also gives false while _portrait is still null.
    /// </summary>
    public bool CardHasPortrait => _portrait is { Enabled: true, Sprite: not null };
    public int CardStatCount => _stats.Count(cell => cell.IsShown);
    /// <summary>
    /// The cast to uint turns a negative index into a huge number, so one comparison turns away
    /// both -1 and 4; the answer is then an empty string.
    /// </summary>
    public string CardStatLabel(int index) => (uint)index < StatCount ? _stats[index].Label : "";
    public string CardStatValue(int index) => (uint)index < StatCount ? _stats[index].Value : "";
    public void TapQueueChip(int index) => CancelQueueItemRequested?.Invoke(index);

    /// <summary>
    /// Creates the widgets at fixed offsets and adds the chips to the touch targets. SetPortrait
    /// later moves the text, bar and stat cells, so a changed offset here must be changed there
    /// too.
    /// </summary>
    private void BuildContextPanel()
    {
        UiImage panel = Panel(_hudRoot, "ContextPanel", _panelSprite, UIFactory.PanelFill, Anchors.BottomLeft, 112f, 22f, CardWidth, CardHeight);
        _contextPanel = panel.Rect;
        _selectionStripe = Panel(_contextPanel, "Stripe", _buttonSprite, UIFactory.SelectionGreen, Anchors.Left, 11f, 0f, 7f, 212f);

        _portraitFrame = Panel(_contextPanel, "PortraitFrame", _cardSprite, new Color(0.07f, 0.09f, 0.12f, 0.95f), Anchors.TopLeft, 24f, -12f, 88f, 88f);
        _portrait = UIFactory.CreateImage(_portraitFrame.Rect, "Portrait", null, Color.White);
        _portrait.KeepAspect = true;
        UIFactory.Stretch(_portrait.Rect, 4f, 4f, 4f, 4f);

        // The lines share the left edge 124: the portrait frame ends at 24 + 88 = 112, which
        // leaves a gap of 12.
        UiText Line(string name, string text, int size, FontStyle style, Color colour, TextAlign align, float y, float width, float height, bool fit = false) =>
            HudText(_contextPanel, name, text, size, style, colour, align, Anchors.TopLeft, 124f, y, width, height, fit);
        _selectionTitle = Line("Title", L("hud.nothing"), 23, FontStyle.Bold, UIFactory.TextPrimary, TextAlign.UpperLeft, -12f, 340f, 28f);
        _selectionDetail = Line("Detail", "", 14, FontStyle.Normal, UIFactory.TextSecondary, TextAlign.UpperLeft, -40f, 340f, 20f, fit: true);
        _selectionHealthText = Line("Health", "", 13, FontStyle.Bold, UIFactory.TextSecondary, TextAlign.UpperRight, -60f, BarLength, 18f);

        _selectionBar = Gauge(_contextPanel, "BarTrack", Anchors.TopLeft, 124f, -80f, BarLength, 10f);

        // Cells are 82 wide and start 87 apart, so the fourth ends at 124 + 3 × 87 + 82 = 467,
        // inside the card's 486.
        for (int i = 0; i < StatCount; i++)
        {
            UiImage cell = Panel(_contextPanel, $"Stat{i}", _cardSprite, new Color(0.1f, 0.13f, 0.17f, 0.95f), Anchors.TopLeft, 124f + 87f * i, -98f, 82f, 40f);
            _stats[i] = new StatCell(cell,
                HudText(cell.Rect, "Value", "", 16, FontStyle.Bold, UIFactory.TextPrimary, TextAlign.UpperCenter, Anchors.Top, 0f, -3f, 76f, 20f),
                HudText(cell.Rect, "Label", "", 10, FontStyle.Bold, Caption, TextAlign.LowerCenter, Anchors.Bottom, 0f, 4f, 76f, 14f));
        }

        _queueLabel = HudText(_contextPanel, "QueueLabel", L("hud.queue.label"), 12, FontStyle.Bold, Caption, TextAlign.UpperLeft, Anchors.BottomLeft, 27f, 46f, 200f, 16f);
        _queueRow = UIFactory.CreateRect(_contextPanel, "Queue");
        Place(_queueRow, _contextPanel, Anchors.BottomLeft, 24f, 12f, 420f, 32f);
        for (int place = 0; place < QueueChips; place++)
        {
            // A fresh copy for each pass. The lambda captures the variable and not its value, so
            // with the loop variable itself each chip would report the number at which the loop
            // ended.
            int slot = place;
            QueueChip chip = new(_queueRow, place, _cardSprite, _buttonSprite);
            chip.Clicked += () => CancelQueueItemRequested?.Invoke(slot);
            _targets.Add(_queueChips[place] = chip);
        }
        _selectionHint = HudText(_contextPanel, "Hint", L("hud.tap.select"), 14, FontStyle.Bold, UIFactory.Accent, TextAlign.LowerLeft, Anchors.BottomLeft, 26f, 62f, 440f, 20f);
        // These two calls put the new card in its empty state: no portrait, words at the left
        // edge, and no queue row.
        SetPortrait(null);
        SetQueueVisible(false);
    }

    // ---- selected units

    /// <summary>The selection has changed.</summary>
    public void SetSelection(IReadOnlyList<UnitController> selected, int alliedAlive, int hostileAlive)
    {
        (_selection, _selectedUnits) = (selected, selected.Count);
        RefreshGroups();
        int signature = SignatureOf(selected);
        // A pinned deck is let go only when the selection really differs and holds units, none of
        // which can build. A repeated call with the same units, or an empty selection, keeps the
        // pin.
        if (signature != _selectionSignature)
        {
            _selectionSignature = signature;
            if (BuildDeckPinned && _selectedUnits > 0 && !SelectionCanBuild)
                BuildDeckPinned = false;
        }
        ShowCounts(alliedAlive, hostileAlive);
        // Forces a rewrite even when health and units give the same signature as before.
        _unitSignature = 0;
        RefreshUnitView();
        // With a building selected the deck stays as it is; SetSelectedBuilding refreshes it when
        // that choice changes.
        if (_selectedBuilding == null)
            RefreshDeck();
    }

    /// <summary>
    /// Combines the count with the identity of each unit, in order. Two units with hashes 5 and 7
    /// give (2 × 31 + 5) × 31 + 7 = 2084, and in the other order 2144, so a reordered selection
    /// counts as changed. An empty list gives 0.
    /// </summary>
    private static int SignatureOf(IReadOnlyList<UnitController> selected)
    {
        int signature = selected.Count;
        for (int i = 0; i < selected.Count; i++)
            signature = signature * 31 + RuntimeHelpers.GetHashCode(selected[i]);
        return signature;
    }

    /// <summary>
    /// Null for a place past the end and for a unit that no longer exists, so callers test the
    /// result and skip it. The index must not be negative.
    /// </summary>
    private UnitController? Selected(int index) => index < _selection.Count && _selection[index].Exists() ? _selection[index] : null;

    private bool SelectionCanBuild => Any(ConstructionCorps.CanBuild);
    private bool SelectionCanFight => Any(static unit => unit.Orders != null);

    /// <summary>
    /// Null unless exactly one unit is selected and it is alive with a build queue; a second unit
    /// of whatever kind rules it out.
    /// </summary>
    private UnitController? SingleDozer =>
        _selectedUnits == 1 && Selected(0) is { IsDead: false, BuildQueue: not null } unit ? unit : null;

    /// <summary>
    /// Passes over units that are gone, and is false for an empty selection.
    /// </summary>
    private bool Any(Func<UnitController, bool> test)
    {
        for (int i = 0; i < _selectedUnits; i++)
            if (Selected(i) is { } unit && test(unit))
                return true;
        return false;
    }

    /// <summary>
    /// Records the order for each selected unit before raising the event, so a listener that asks
    /// HoldsFire on a view-only side already gets the new answer.
    /// </summary>
    private void RequestHoldFire(bool hold)
    {
        for (int i = 0; i < _selectedUnits; i++)
            if (hold)
                _toldToHold.Add(_selection[i]);
            else
                _toldToHold.Remove(_selection[i]);
        HoldFireRequested?.Invoke(hold);
    }

    /// <summary>
    /// One unit that may fire is enough for false. Units that are gone are passed over, and an
    /// empty selection does not count as holding.
    /// </summary>
    private bool AllHoldFire()
    {
        for (int i = 0; i < _selectedUnits; i++)
            if (Selected(i) is { } unit && !HoldsFire(unit))
                return false;
        return _selectedUnits > 0;
    }

    /// <summary>
    /// A view-only side goes by the remembered orders. Elsewhere the unit's own AutoEngage decides,
    /// and a unit without Combat counts as holding fire, so that an unarmed one in the group does
    /// not turn AllHoldFire false.
    /// </summary>
    private bool HoldsFire(UnitController unit) => _units is { ViewOnly: true } ? _toldToHold.Contains(unit) : unit.Combat is not { AutoEngage: true };

    /// <summary>Also called a few times a second, so that health and work stay true. Writes only what has changed.</summary>
    private void RefreshUnitView()
    {
        // Done before the early return, so that the flag stays current while a building has the
        // card.
        _holdingFire = AllHoldFire();
        if (_selectedBuilding != null)
            return;

        float health = AverageHealth();
        // Rounded up like the printed number: 0.3 shows as 1. Points matter to a lone unit only,
        // because a group's card shows a percentage.
        int points = _selectedUnits == 1 && Selected(0) is { } only ? (int)MathF.Ceiling(only.Health.Current) : 0;
        // The allied count goes in only when nothing is selected, as only that view prints it;
        // otherwise a change in the army would rewrite a card that does not mention it. The
        // language is included so that a switch renews the words.
        int signature = HashCode.Combine(_selectionSignature, Percent(health), points, Loc.Current, _selectedUnits == 0 ? _alliedShown : 0);
        if (signature != _unitSignature)
        {
            _unitSignature = signature;
            if (_selectedUnits == 0)
                ShowNothing(L("hud.allied", _alliedShown));
            else
                ShowUnits(health);
        }
        // Kept outside the signature, because a unit's work can change while its health stays the
        // same.
        if (_selectedUnits > 0)
            Say(_selectionHint, JobLine() ?? L("hud.tap.move"));
    }

    private void ShowNothing(string detail)
    {
        SetQueueVisible(false);
        SetPortrait(null);
        foreach (StatCell cell in _stats)
            cell.Hide();
        // The other views need not undo this, since each of them calls SetBar, which turns the bar
        // on again.
        _selectionBar.Owner.Active = false;
        _selectionStripe.Color = Grey;
        Describe(L("hud.nothing"), UIFactory.TextSecondary, detail, "");
        Say(_selectionHint, L("hud.tap.select"));
    }

    private void ShowUnits(float health)
    {
        // The order matters: Commonest needs fresh counts, and Breakdown below uses them up, so
        // the kind is fetched in between.
        CountKinds();
        UnitKind kind = Commonest();
        // Also null when the one selected unit is gone; the card then uses the wording for groups.
        UnitController? only = _selectedUnits == 1 ? Selected(0) : null;
        SetQueueVisible(false);
        SetPortrait(UnitArt(kind));
        _selectionStripe.Color = UIFactory.SelectionGreen;
        // Hint may have left the line red for a building, and the unit view writes only its text.
        _selectionHint.Color = UIFactory.Accent;
        SetBar(health, HealthColour(health));
        // A lone unit shows the figures of its own profile, a group those of the template for its
        // commonest kind.
        FillUnitStats(only?.Profile ?? UnitProfile.Template(kind));
        if (only != null)
            Describe(Names.Unit(kind), UIFactory.TextPrimary, Names.UnitRole(kind), HealthLine(only.Health));
        else
            Describe(L("hud.selected", _selectedUnits), UIFactory.TextPrimary, Breakdown(), L("hud.health.average", Percent(health)));
    }

    private void Describe(string title, Color colour, string detail, string health)
    {
        Say(_selectionTitle, title);
        _selectionTitle.Color = colour;
        Say(_selectionDetail, detail);
        Say(_selectionHealthText, health);
    }

    /// <summary>
    /// Current health is rounded up so that a unit with a little left does not read as zero: 0.4 of
    /// 100 gives "1 / 100".
    /// </summary>
    private static string HealthLine(UnitHealth? health) =>
        health == null ? "" : $"{(int)MathF.Ceiling(health.Current)} / {Numbers.Round(health.Max)}";

    /// <summary>
    /// The limits belong to the lower band: exactly 0.55 is already the accent colour, and exactly
    /// 0.25 is red.
    /// </summary>
    private static Color HealthColour(float fraction) =>
        fraction > 0.55f ? UIFactory.SelectionGreen : fraction > 0.25f ? UIFactory.Accent : UIFactory.HostileRed;

    /// <summary>The words begin beside the portrait, or at the edge where there is none.</summary>
    private void SetPortrait(Sprite? sprite)
    {
        _portrait.Sprite = sprite;
        _portrait.Enabled = _portraitFrame.Owner.Active = sprite != null;
        float x = sprite != null ? 124f : 30f;
        Move(_selectionTitle.Rect, x, -12f);
        Move(_selectionDetail.Rect, x + 1f, -40f);
        Move(_selectionHealthText.Rect, x, -60f);
        Move(_selectionBar.Owner.Get<UiRect>()!, x, -80f);
        for (int i = 0; i < StatCount; i++)
            Move(_stats[i].Rect, x + 87f * i, -98f);

        // Place sets a size as well, so the rectangle's present size is handed back and only its
        // position changes.
        void Move(UiRect rect, float toX, float y) => Place(rect, _contextPanel, Anchors.TopLeft, toX, y, rect.SizeDelta.X, rect.SizeDelta.Y);
    }

    private void SetBar(float fraction, Color colour)
    {
        _selectionBar.Owner.Active = true;
        // A full value fills 300 of the track's 336, so half health sets 0.5 × 300 / 336, about
        // 0.45 of the track. The clamp keeps values outside 0 to 1 from drawing past either end.
        _selectionBar.Set(Numbers.Clamp01(fraction) * FullBar / BarLength, instant: true);
        _selectionBar.FillImage.Color = colour;
    }

    /// <summary>
    /// The mean of the fractions, not of the points, so that big units do not outweigh small ones:
    /// 50 of 100 and 400 of 400 give 0.75, though 450 of 500 points are left. Zero when no unit
    /// remains.
    /// </summary>
    private float AverageHealth()
    {
        float sum = 0f;
        int count = 0;
        for (int i = 0; i < _selectedUnits; i++)
        {
            if (Selected(i) is not { } unit)
                continue;
            sum += unit.Health.Fraction;
            count++;
        }
        return count == 0 ? 0f : sum / count;
    }

    private void CountKinds()
    {
        // The array is shared between calls, so old counts have to go first.
        Array.Clear(_kindCounts);
        for (int i = 0; i < _selectedUnits; i++)
            if (Selected(i) is { } unit)
                _kindCounts[(int)unit.Profile.Kind]++;
    }

    /// <summary>The lower kind wins a tie.</summary>
    private UnitKind Commonest() => (UnitKind)Array.IndexOf(_kindCounts, _kindCounts.Max());

    /// <summary>"3 RANGER  ·  2 LANCER", the commonest first. Uses the counts up.</summary>
    private string Breakdown()
    {
        StringBuilder text = new();
        for (int listed = 0; listed < KindsListed; listed++)
        {
            UnitKind kind = Commonest();
            // When the counts are all zero, Commonest still returns the first kind, so the count
            // has to be checked before the kind is named.
            if (_kindCounts[(int)kind] == 0)
                break;
            if (listed > 0)
                text.Append(Dot);
            text.Append(_kindCounts[(int)kind]).Append(' ').Append(Names.Unit(kind));
            // Taking the kind out lets the next pass find the runner-up, and leaves only unnamed
            // kinds for the count below.
            _kindCounts[(int)kind] = 0;
        }
        // Counts kinds, not units: with counts of 4, 3, 2, 1 and 1, three kinds are named and more
        // is 2.
        int more = _kindCounts.Count(count => count > 0);
        if (more > 0)
            text.Append(Dot).Append(L("hud.more", more));
        return text.ToString();
    }

    private void FillUnitStats(UnitProfile unit)
    {
        Stat(0, unit.Armed ? Numbers.Round(unit.AttackDamage).ToString() : "--", "DAMAGE");
        Stat(1, unit.Armed ? Metres(unit.AttackRange) : "--", "RANGE");
        Stat(2, Names.Armour(unit.Armour), "ARMOUR");
        // The last cell shows the first ability that fits, so an armed unit that can also harvest
        // shows its cargo and not its reload time.
        if (unit.CanHarvest)
            Stat(3, unit.CargoCapacity.ToString(), "CARGO");
        else if (unit.CanRepair)
            Stat(3, L("unit.persecond", Numbers.Round(unit.RepairRate)), "REPAIR");
        else if (unit.CanBuild)
            Stat(3, L("hud.val.yes"), "BUILDS");
        else if (unit.Armed)
            Stat(3, L("unit.s", unit.AttackCooldown.ToString("0.0")), "RELOAD");
        else
            Stat(3, Metres(unit.VisionRange), "SIGHT");
    }

    private static string Metres(float distance) => L("unit.m", Numbers.Round(distance));

    /// <param name="label">In English; its text is found by it.</param>
    private void Stat(int index, string value, string label) => _stats[index].Show(value, L("hud.stat." + Slug(label)));

    // ---- what the units are doing

    /// <summary>The one unit's own words, or how many of them do what; null when nothing is worth telling.</summary>
    private string? JobLine()
    {
        int ready = 0, airborne = 0, gathering = 0, hauling = 0, mending = 0, onSite = 0;
        for (int i = 0; i < _selectedUnits; i++)
        {
            if (Selected(i) is not { } unit)
                continue;
            // The branches exclude each other, so a unit adds to one count at most. An active
            // mission hides other work, and one that is neither ready nor airborne adds nothing.
            if (unit.Mission is { Active: true } mission)
            {
                if (mission.IsReady)
                    ready++;
                else if (mission.Airborne)
                    airborne++;
            }
            else if (unit.Harvester is { } truck)
            {
                if (truck.State == HarvestState.Gathering)
                    gathering++;
                else if (truck.State is HarvestState.Returning or HarvestState.Depositing)
                    hauling++;
            }
            else if (unit.Support is { } support)
                mending += support.Mending > 0 ? 1 : 0;
            else if (unit.Profile.CanBuild && unit.IsWorking)
                onSite++;
        }
        // A lone unit's own words come before the counts, which serve only if it has none.
        if (_selectedUnits == 1 && Selected(0) is { } only && StatusOf(only) is { } status)
            return status;
        // Only the first sort of work found is told, in this fixed order: with one mission ready
        // and four units gathering, the line speaks of the mission alone.
        if (ready + airborne > 0)
            return L("hud.job.jets", ready, airborne);
        if (gathering + hauling > 0)
            return L("hud.job.mining", gathering, hauling);
        if (mending > 0)
            return L("hud.job.repairing", mending);
        return onSite > 0 ? L("hud.job.onsite", onSite) : null;
    }

    /// <summary>
    /// An active mission decides the text by itself. Otherwise the first part with a status that is
    /// not null wins, so the order of this chain is the order of importance.
    /// </summary>
    private static string? StatusOf(UnitController unit) =>
        unit.Mission is { Active: true } mission ? L(mission.StatusKey)
        : unit.Harvester?.StatusText ?? unit.Support?.StatusText ?? unit.Capturer?.StatusText ?? unit.BuildQueue?.StatusText ?? unit.Orders?.StatusText;

    // ---- a selected building

    public void SetSelectedBuilding(BuildingController? building)
    {
        _selectedBuilding = building;
        // Both are cleared, so whichever view comes next is written in full, even if the same
        // building or units were shown before.
        _buildingSignature = _unitSignature = 0;
        if (building == null)
            RefreshUnitView();
        else
            RefreshSelectedBuilding();
        RefreshDeck();
    }

    /// <summary>Called each frame; writes only when something that it shows has changed.</summary>
    public void RefreshSelectedBuilding()
    {
        if (_selectedBuilding is not { } building)
            return;
        // Has to come before the signature test: the signature does not contain the progress, so
        // the bar would otherwise move only when something else changed.
        if (building.IsOperational && !building.Production.IsEmpty)
            ShowHeadProgress(building.Production);
        int signature = BuildingSignature(building);
        if (signature == _buildingSignature)
            return;
        _buildingSignature = signature;

        BuildingKind kind = building.Profile.Kind;
        _selectionStripe.Color = UIFactory.Accent;
        SetPortrait(BuildingArt(kind));
        Describe(Names.Building(kind), UIFactory.TextPrimary, Names.BuildingRole(kind), HealthLine(building.Health));
        FillBuildingStats(building);
        if (building.State == BuildingState.UnderConstruction)
            ShowSite(building);
        else
            ShowWorking(building);
    }

    /// <summary>Everything that the card and the deck say about a building, in one number.</summary>
    private static int BuildingSignature(BuildingController building)
    {
        // A value newly shown on the card must be added here as well, or the card keeps the old
        // one until something else changes. Values are rounded first, so that tiny changes do not
        // cause a rewrite each frame.
        ProductionQueue queue = building.Production;
        HashCode hash = new();
        hash.Add(building.Profile);
        hash.Add((building.SlotIndex, building.Team, building.State, building.IsPowered, Loc.Current));
        // Rounded up as in HealthLine, so the signature moves along with the printed number.
        hash.Add((int)MathF.Ceiling(building.Health?.Current ?? 0f));
        hash.Add((Percent(building.ConstructionProgress), building.BuilderOnSite, building.HasBuilder, building.PaidCredits));
        hash.Add((building.RallyMode, building.RallyLegCount, building.Weapon?.Target != null));
        hash.Add((queue.Count, queue.HeadState, Numbers.Round(queue.Remaining)));
        // The kinds are added in order, so a queue of the same length with other units in it still
        // repaints its chips.
        for (int i = 0; i < queue.Count; i++)
            hash.Add(queue.At(i));
        // The -1 keeps a drill without a seam apart from one whose seam is down to 0 percent.
        if (building.Extractor is { } drill)
            hash.Add((drill.State, drill.Paid, Percent(drill.Output), Numbers.Round(drill.CurrentRate), drill.Seam == null ? -1 : Percent(drill.Seam.Fraction)));
        return hash.ToHashCode();
    }

    private void ShowSite(BuildingController site)
    {
        int percent = Percent(site.ConstructionProgress);
        SetQueueVisible(false);
        SetBar(site.ConstructionProgress, UIFactory.Accent);
        // Three cases: a builder at work shows the percentage, one assigned but not there yet
        // shows a wait, and none at all shows where the work stopped. Only the first gets the good
        // colour.
        Hint(site.BuilderOnSite ? L("hud.hint.building", percent) : site.HasBuilder ? L("hud.hint.waitdozer") : L("hud.hint.pausedat", percent),
            site.BuilderOnSite);
    }

    private void ShowWorking(BuildingController building)
    {
        // A building without a health part counts as whole.
        float health = building.Health?.Fraction ?? 1f;
        SetBar(health, HealthColour(health));
        RefreshQueueChips(building);
        // The first case that fits wins. Lost power hides all else, and a damaged building that
        // can produce tells of its queue and not of its damage. The limit of 0.999 lets a tiny
        // rounding error pass as whole.
        if (!building.IsPowered)
            Hint(L("hud.hint.offline"), false);
        else if (building.Extractor is { } drill)
            Hint(DrillHint(drill), drill.State != DrillState.Shaken);
        else if (building.Profile.CanProduce)
            Hint(ProductionHint(building.Production), true);
        else if (health < 0.999f)
            Hint(L("hud.hint.integrity", Percent(health)), true);
        else if (building.Profile.IsDefence)
            Hint(Names.DefenceTrait(_buildings?.ArmyOf(building.Team) ?? Army.SiegeCorps), true);
        else
            Hint(L("hud.operational"), true);
    }

    private void Hint(string text, bool good)
    {
        Say(_selectionHint, text);
        _selectionHint.Color = good ? UIFactory.Accent : UIFactory.HostileRed;
    }

    /// <summary>
    /// The state is looked at first; a drill neither spinning up nor shaken reports its rate, and
    /// on ore also what it has paid.
    /// </summary>
    private static string DrillHint(OreExtractor drill) => drill.State switch
    {
        DrillState.SpinningUp => L("hud.drill.spinning", Percent(drill.Output)),
        DrillState.Shaken => L("hud.drill.shaken"),
        _ when drill.Yield.OnOre => L("hud.drill.pumping.paid", OreExtractor.FormatRate(drill.Yield.Total), Economy.Format(drill.Paid)),
        _ => L("hud.drill.pumping.off", OreExtractor.FormatRate(drill.Yield.Total)),
    };

    /// <summary>
    /// An empty queue is dealt with first, since the other two lines name the unit at its head. A
    /// head that is not being produced shows the queue's own status instead of the time left.
    /// </summary>
    private static string ProductionHint(ProductionQueue queue) =>
        queue.IsEmpty ? L("hud.idle.card")
        : queue.HeadState == ProductionState.Producing ? L("hud.hint.producing", Names.Unit(queue.Current), Numbers.Round(queue.Remaining))
        : Names.Unit(queue.Current) + Dot + queue.StatusText;

    private void FillBuildingStats(BuildingController building)
    {
        BuildingProfile profile = building.Profile;
        // Supply goes before use: a building that produces 5 shows "+5" even if it uses power too.
        // One that does neither shows "--".
        if (profile.PowerProduced > 0)
            Stat(0, "+" + profile.PowerProduced, "SUPPLY");
        else if (profile.PowerUsed == 0)
            Stat(0, "--", "POWER");
        else
            Stat(0, "-" + profile.PowerUsed, building.IsPowered ? "POWER" : "NO POWER");

        // An unfinished building shows its progress here, whatever its kind.
        if (!building.IsOperational)
            Stat(1, Percent(building.ConstructionProgress) + "%", building.ConstructionPaused ? "PAUSED" : "BUILDING");
        else if (profile.IsDefence)
            Stat(1, Metres(building.Weapon?.Range ?? profile.AttackRange), "RANGE");
        else if (building.Extractor != null)
            Stat(1, OreExtractor.FormatRate(building.Extractor.CurrentRate), "INCOME");
        else if (profile.CanProduce)
            Stat(1, $"{building.Production.Count}/{ProductionQueue.Capacity}", "QUEUE");
        else
            Stat(1, Metres(profile.VisionRange), "SIGHT");

        // The figures of the actual weapon go before those of the profile, which stand in while
        // there is no weapon.
        if (profile.IsDefence)
            Stat(2, Numbers.Round(building.Weapon?.Damage ?? profile.AttackDamage).ToString(), "DAMAGE");
        else if (building.Extractor is { Seam: { } seam })
            Stat(2, Percent(seam.Fraction) + "%", "SEAM LEFT");
        else if (building.Extractor != null)
            Stat(2, L("hud.val.deep"), "VEIN ONLY");
        else if (profile.AcceptsOre)
            Stat(2, L("hud.val.yes"), "TAKES ORE");
        else if (profile.CanProduce)
            Stat(2, LineOptions(building).Count.ToString(), "TYPES");
        else
            Stat(2, Metres(profile.VisionRange), "SIGHT");

        // Being unfinished outranks power, so a site without power still reads as a site.
        Stat(3, L(!building.IsOperational ? "hud.val.site" : building.IsPowered ? "hud.val.online" : "hud.val.offline"), "STATE");
    }

    // ---- production chips

    private void RefreshQueueChips(BuildingController building)
    {
        ProductionQueue queue = building.Production;
        // An unfinished building shows no row, even if its queue holds units.
        bool shown = building.IsOperational && !queue.IsEmpty;
        SetQueueVisible(shown);
        if (!shown)
            return;
        // Runs over the chips and not the queue, so that places no longer filled are switched off:
        // with two units queued, chips 0 and 1 are live and the rest go dark.
        for (int i = 0; i < QueueChips; i++)
        {
            _queueChips[i].SetLive(i < queue.Count);
            if (i >= queue.Count)
                continue;
            _queueChips[i].Show(UnitArt(queue.At(i)));
            _queueChips[i].ShowProgress(0f, UIFactory.Accent);
        }
        // Comes after the loop, which has just set the first chip's bar to zero along with the
        // others.
        ShowHeadProgress(queue);
    }

    /// <summary>
    /// Place 0 is the head of the queue and the only one with progress. Red tells that the head is
    /// waiting and not being produced.
    /// </summary>
    private void ShowHeadProgress(ProductionQueue queue) =>
        _queueChips[0].ShowProgress(queue.Progress, queue.HeadState == ProductionState.Producing ? UIFactory.Accent : UIFactory.HostileRed);

    private void SetQueueVisible(bool visible)
    {
        // Each chip is switched off by itself, so that it also drops a press in progress. Showing
        // the row lights no chip; RefreshQueueChips does that for the filled places.
        if (!visible)
            foreach (QueueChip chip in _queueChips)
                chip.SetLive(false);
        _queueRow.Owner.Active = _queueLabel.Owner.Active = visible;
    }
}

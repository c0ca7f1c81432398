namespace Drovnik;

/// <summary>The twelve cards at the lower right: what can be built, produced or ordered now.</summary>
public sealed partial class RTSUIManager
{
    public enum DeckMode { Build, Produce, Placing, Units, Info, None }

    private const int DeckColumns = 6, DeckRows = 2, DeckSize = DeckColumns * DeckRows, MostOptions = 9;
    /// <summary>From here on the cards show what a constructor will build next.</summary>
    private const int QueueFirstCard = 8;
    private const string Dot = "  ·  ";

    private readonly CommandButton[] _deck = new CommandButton[DeckSize];
    private readonly List<ProductionOption> _lineOptions = new(8);
    private UiRect? _deckPanel;
    private UiText _deckHeader = null!, _deckNote = null!;
    private PendingVerb _pendingVerb;
    private int _cardsDrawn, _producingCard = -1;
    private int _deckSignature;

    public DeckMode Mode { get; private set; } = DeckMode.None;
    /// <summary>The buildings stay on offer whatever is selected, until a selection without a constructor.</summary>
    public bool BuildDeckPinned { get; private set; }

    public IReadOnlyList<CommandButton> Deck => _deck;

    private bool Placing => _placement is { IsActive: true };

    private void BuildDeck()
    {
        _deckPanel = Panel(_hudRoot, "DeckHeader", _panelSprite, UIFactory.PanelFill, Anchors.BottomRight, -24f, 260f, 616f, 48f).Rect;
        _deckHeader = HudText(_deckPanel, "Title", L("hud.build"), 18, FontStyle.Bold, UIFactory.TextPrimary, TextAlign.UpperLeft, Anchors.TopLeft, 14f, -5f, 588f, 22f);
        _deckNote = HudText(_deckPanel, "Note", "", 13, FontStyle.Normal, UIFactory.TextSecondary, TextAlign.UpperLeft, Anchors.TopLeft, 15f, -26f, 588f, 18f);
        for (int i = 0; i < DeckSize; i++)
        {
            int index = i;
            Vector2 offset = new(-24f - 104f * (DeckColumns - 1 - i % DeckColumns), 22f + 120f * (DeckRows - 1 - i / DeckColumns));
            CommandButton card = new(_hudRoot, $"Command{i}", _cardSprite, _badgeSprite, Anchors.BottomRight, Anchors.BottomRight, offset, new Vector2(96f, 112f));
            card.Clicked += () => OnDeckClicked(index);
            card.SetVisible(false);
            _targets.Add(_deck[i] = card);
        }
    }

    /// <summary>The order for which the player is about to choose a target.</summary>
    public void SetPendingVerb(PendingVerb verb)
    {
        if (verb == _pendingVerb)
            return;
        _pendingVerb = verb;
        RefreshDeck();
    }

    public void PinBuildDeck(bool pinned)
    {
        if (pinned == BuildDeckPinned)
            return;
        BuildDeckPinned = pinned;
        RefreshDeck();
    }

    /// <summary>Chooses what the cards are for, and fills them.</summary>
    public void RefreshDeck()
    {
        if (_deckPanel == null)
            return;
        _deckChanged = false;
        _cardsDrawn = 0;
        _producingCard = -1;
        Mode = ModeNow();
        switch (Mode)
        {
            case DeckMode.Placing: FillPlacement(_placement!); break;
            case DeckMode.Produce: FillProduction(_selectedBuilding!); break;
            case DeckMode.Info: FillInfo(_selectedBuilding!); break;
            case DeckMode.Build: FillBuildings(); break;
            case DeckMode.Units: FillOrders(); break;
        }
        for (int i = _cardsDrawn; i < DeckSize; i++)
            _deck[i].SetVisible(false);
        _deckSignature = DeckSignature();
        RefreshPanels();
    }

    private DeckMode ModeNow()
    {
        if (Placing)
            return DeckMode.Placing;
        if (_selectedBuilding is { } building)
            return building.Profile.CanProduce && building.State != BuildingState.UnderConstruction ? DeckMode.Produce : DeckMode.Info;
        if (BuildDeckPinned)
            return DeckMode.Build;
        return _selectedUnits > 0 ? DeckMode.Units : DeckMode.None;
    }

    private void RefreshPanels()
    {
        _contextPanel.Owner.Active = _selectedBuilding != null || _selectedUnits > 0;
        _deckPanel!.Owner.Active = Mode != DeckMode.None;
    }

    /// <summary>Each frame: the cards are filled again only when something that they show has changed.</summary>
    private void TickDeck()
    {
        if (_deckChanged || Mode != DeckMode.None && DeckSignature() != _deckSignature)
            RefreshDeck();
        else if (_producingCard >= 0)
            _deck[_producingCard].SetProgress(_selectedBuilding!.Production.Progress);
    }

    private int DeckSignature()
    {
        HashCode hash = new();
        hash.Add(ModeNow());
        hash.Add(_pendingVerb);
        switch (Mode)
        {
            case DeckMode.Placing:
                hash.Add((_placement!.Kind, _placement.Status, Numbers.Round(_placement.Yield.Total), _placement.Yield.OnOre, _placement.Yield.Sharing));
                break;
            case DeckMode.Produce or DeckMode.Info:
                hash.Add(BuildingSignature(_selectedBuilding!));
                hash.Add(_economy?.Credits(_team) ?? 0);
                break;
            case DeckMode.Units:
                hash.Add((_selectionSignature, _holdingFire, SelectionCanBuild, SelectionCanFight));
                if (SingleDozer?.BuildQueue is { } work)
                    AddWork(ref hash, work);
                break;
        }
        return hash.ToHashCode();
    }

    private static void AddWork(ref HashCode hash, UnitBuilder work)
    {
        hash.Add((work.Suspended, work.Queue.Count));
        AddSite(ref hash, work.Current);
        for (int i = 0; i < work.Queue.Count; i++)
            AddSite(ref hash, work.Queue[i]);
    }

    private static void AddSite(ref HashCode hash, BuildingController? site) =>
        hash.Add(site == null ? -1 : ((int)site.Profile.Kind, site.SlotIndex, Percent(site.ConstructionProgress)).GetHashCode());

    // ---- cards

    private void Head(string header, Color colour, string note, Color noteColour)
    {
        Say(_deckHeader, header);
        _deckHeader.Color = colour;
        Say(_deckNote, note);
        _deckNote.Color = noteColour;
    }

    /// <param name="progress">Negative for none.</param>
    /// <param name="badge">0 for none.</param>
    private void Card(int index, Sprite? icon, string label, string? cost, bool enabled, bool active = false, float progress = -1f, int badge = 0)
    {
        if ((uint)index >= DeckSize)
            return;
        CommandButton card = _deck[index];
        card.SetVisible(true);
        card.SetContent(icon, label, cost);
        card.SetEnabled(enabled);
        card.SetActive(active);
        card.SetProgress(progress);
        card.SetBadge(badge);
        _cardsDrawn = index + 1;
    }

    private Sprite? BuildingArt(BuildingKind kind) => UIThumbnails.Building(kind, _team) ?? UIIcons.Building(kind);
    private Sprite? UnitArt(UnitKind kind) => UIThumbnails.Unit(kind, _team) ?? UIIcons.Unit(kind);

    private bool CanAfford(int credits) => _economy == null || _economy.CanAfford(_team, credits);

    private void FillPlacement(BuildingPlacement placement)
    {
        string hint = placement.HintText;
        string note = hint.Length == 0 ? placement.StatusText : placement.IsValid ? hint : placement.StatusText + Dot + hint;
        Head(L("hud.placing", Names.Building(placement.Kind)), UIFactory.Accent, note, placement.IsValid ? UIFactory.SelectionGreen : UIFactory.HostileRed);
        Card(0, UIIcons.Confirm, L("hud.card.build"), null, placement.IsValid, placement.IsValid);
        Card(1, UIIcons.Rotate, L("hud.card.rotate"), null, true);
        Card(2, UIIcons.Cancel, L("hud.card.cancel"), null, true);
    }

    private void FillBuildings()
    {
        Head(L("hud.build"), UIFactory.TextPrimary, TechTree.NextStep(_buildings, _team, _units), UIFactory.Accent);
        BuildingKind[] kinds = BuildingProfile.DeckKinds;
        for (int i = 0; i < Math.Min(kinds.Length, DeckSize); i++)
        {
            BuildingProfile profile = BuildingProfile.For(kinds[i]);
            bool can = _buildings != null && TechTree.CanBuild(_buildings, _team, kinds[i]), affordable = CanAfford(profile.Credits);
            string label = !can ? ShortLock(profile) : affordable ? Names.BuildingShort(kinds[i]) : L("hud.nofunds");
            Card(i, BuildingArt(kinds[i]), label, can ? profile.Credits.ToString() : null, can && affordable,
                badge: _buildings?.CountAlive(kinds[i], _team) ?? 0);
        }
    }

    /// <summary>The first building that is still needed.</summary>
    private string ShortLock(BuildingProfile profile)
    {
        if (_buildings != null)
            foreach (BuildingKind required in profile.Requires)
                if (!_buildings.HasOperational(required, _team))
                    return L("hud.needs", Names.BuildingShort(required));
        return L("ui.locked");
    }

    // ---- production

    /// <summary>What the building offers to its side's army. The list is filled anew by each call.</summary>
    private List<ProductionOption> LineOptions(BuildingController building)
    {
        _lineOptions.Clear();
        Army army = _buildings?.ArmyOf(building.Team) ?? Army.SiegeCorps;
        foreach (ProductionOption option in building.Profile.Produces)
            if (ArmyProfile.Fields(army, option.Unit))
                _lineOptions.Add(option);
        return _lineOptions;
    }

    private void FillProduction(BuildingController building)
    {
        ProductionQueue queue = building.Production;
        bool picksRally = _pendingVerb == PendingVerb.RallyStop, flows = queue.IsEmpty || queue.HeadState == ProductionState.Producing;
        string note = picksRally ? L("hud.rally.pick")
            : queue.IsEmpty ? L("hud.idle.produce")
            : $"{queue.StatusText}{Dot}{queue.Count}/{ProductionQueue.Capacity}";
        Head(Names.Building(building.Profile.Kind), UIFactory.TextPrimary, note, flows ? UIFactory.TextSecondary : UIFactory.HostileRed);

        List<ProductionOption> options = LineOptions(building);
        int next = Math.Min(options.Count, MostOptions);
        for (int i = 0; i < next; i++)
            UnitCard(i, building, options[i]);

        bool attacks = building.RallyMode == RallyMode.AttackMove;
        Card(next, UIIcons.Cancel, L("hud.card.cancel"), null, !queue.IsEmpty);
        Card(next + 1, UIIcons.Army, L(attacks ? "hud.card.rally.attack" : "hud.card.rally.move"), null, true, attacks);
        Card(next + 2, UIIcons.Rally, L(picksRally ? "hud.card.waypoint.on" : "hud.card.waypoint"), null, true, picksRally,
            badge: building.RallyLegCount >= 2 ? building.RallyLegCount : 0);
    }

    private void UnitCard(int index, BuildingController building, ProductionOption option)
    {
        ProductionQueue queue = building.Production;
        bool possible = TechTree.CanProduce(_buildings, _team, building, option, out string reason), affordable = CanAfford(option.Credits);
        bool active = !queue.IsEmpty && queue.Current == option.Unit;
        if (active)
            _producingCard = index;
        string label = active || possible && affordable ? Names.Unit(option.Unit) : affordable ? reason : L("hud.nofunds");
        Card(index, UnitArt(option.Unit), label, option.Credits.ToString(), possible && affordable, active,
            active ? queue.Progress : -1f, queue.CountOf(option.Unit));
    }

    // ---- a building that produces nothing, or a site

    private void FillInfo(BuildingController building)
    {
        BuildingProfile profile = building.Profile;
        bool works = building.IsOperational, on = works && building.IsPowered;
        Head(Names.Building(profile.Kind), UIFactory.TextPrimary, InfoNote(building),
            on ? UIFactory.TextSecondary : building.BuilderOnSite && !works ? UIFactory.Accent : UIFactory.HostileRed);

        int next = 0;
        void Add(Sprite icon, string label, string? cost, bool enabled, bool active = false, float progress = -1f) =>
            Card(next++, icon, label, cost, enabled, active, progress);

        float built = building.ConstructionProgress;
        if (building.ConstructionPaused)
        {
            Add(UIIcons.Resume, L("hud.card.resume"), Percent(built) + "%", true, progress: built);
            Add(UIIcons.Cancel, L("hud.card.clear_site"), building.PaidCredits >= 1 ? "+" + building.PaidCredits : null, true);
        }
        else if (building.State == BuildingState.UnderConstruction)
            Add(UIIcons.Build, L("hud.card.building"), Percent(built) + "%", true, true, built);
        else if (works && profile.AcceptsOre)
            Add(UIIcons.Ore, L("hud.card.takes_ore"), L("hud.card.dropoff"), true);

        if (profile.PowerProduced >= 1)
            Add(UIIcons.Power, L("hud.card.power.plus", profile.PowerProduced), L("hud.card.supply"), works);
        else if (profile.PowerUsed >= 1)
            Add(UIIcons.Power, L("hud.card.power.minus", profile.PowerUsed), L(building.IsPowered ? "hud.card.draw" : "hud.card.offline"), building.IsPowered);

        if (profile.IsDefence)
        {
            bool engaged = building.Weapon?.Target != null;
            Add(UIIcons.Hostile, L("hud.card.range", Numbers.Round(profile.AttackRange)), L("hud.card.dmg", Numbers.Round(profile.AttackDamage)), on);
            Add(UIIcons.Confirm, L(engaged ? "hud.card.engaging" : on ? "hud.card.watching" : "hud.card.no_power"), null, on, engaged);
        }
        if (profile.Kind == BuildingKind.RadarStation)
            Add(UIIcons.Box, L("hud.card.sight", Numbers.Round(profile.VisionRange)), L(on ? "hud.card.active" : "hud.card.dark"), on, on);

        float hull = building.Health?.Fraction ?? 1f;
        Add(UIIcons.SelectAll, L("hud.card.hull", Percent(hull)), L("hud.card.hp", Numbers.Round(profile.MaxHealth)), true, progress: hull);
    }

    private string InfoNote(BuildingController building)
    {
        if (building.IsOperational)
            return L(building.IsPowered ? "hud.operational" : "hud.offline.nopower");
        string key = !building.ConstructionPaused ? "hud.site.building"
            : ConstructionCorps.QueuedOn(_units, building) != null ? "hud.site.queued" : "hud.site.paused";
        return L(key, Percent(building.ConstructionProgress));
    }

    // ---- orders for units

    private void FillOrders()
    {
        string header = _selectedUnits == 1 && Selected(0) is { } only ? Names.Unit(only.Profile.Kind) : L("hud.selected", _selectedUnits);
        bool armed = _pendingVerb != PendingVerb.None, build = SelectionCanBuild, fight = SelectionCanFight;
        Head(header, UIFactory.TextPrimary, L(VerbNote(_pendingVerb)), armed ? UIFactory.Accent : UIFactory.TextSecondary);

        Card(0, UIIcons.Clear, L("hud.card.stop"), null, true);
        Card(1, UIIcons.Hostile, L(_holdingFire ? "hud.card.open_fire" : "hud.card.hold_fire"), null, true, _holdingFire);
        Card(2, UIIcons.Build, L(build ? "hud.card.build" : "hud.card.no_dozer"), null, build);
        Card(3, UIIcons.Army, L("hud.card.attackmove"), null, fight, _pendingVerb == PendingVerb.AttackMove);
        Card(4, UIIcons.Rotate, L("hud.card.patrol"), null, fight, _pendingVerb == PendingVerb.Patrol);
        Card(5, UIIcons.Supply, L("hud.card.guard"), null, fight, _pendingVerb == PendingVerb.Guard);
        if (!build)
            return;
        Card(6, UIIcons.Power, L("hud.card.repair"), null, true, _pendingVerb == PendingVerb.Repair);
        if (SingleDozer?.BuildQueue is { } work)
            FillWork(work);
    }

    private static string VerbNote(PendingVerb verb) => verb switch
    {
        PendingVerb.AttackMove => "hud.verb.attackmove",
        PendingVerb.Patrol => "hud.verb.patrol",
        PendingVerb.Guard => "hud.verb.guard",
        PendingVerb.Repair => "hud.verb.repair",
        _ => "hud.verb.move",
    };

    /// <summary>What a constructor builds now and next.</summary>
    private void FillWork(UnitBuilder work)
    {
        const int now = QueueFirstCard - 1;
        if (work.Current is { } site)
            Card(now, BuildingArt(site.Profile.Kind), L("hud.card.now", Percent(site.ConstructionProgress)), Names.BuildingShort(site.Profile.Kind),
                true, true, site.ConstructionProgress);
        else if (work.Queue.Count > 0)
            Card(now, UIIcons.Resume, L(work.Suspended ? "hud.card.paused" : "hud.card.next"), null, true, work.Suspended);

        for (int i = 0; i < work.Queue.Count && QueueFirstCard + i < DeckSize; i++)
        {
            BuildingController queued = work.Queue[i];
            bool begun = queued.ConstructionProgress > 0.005f;
            Card(QueueFirstCard + i, BuildingArt(queued.Profile.Kind), begun ? Percent(queued.ConstructionProgress) + "%" : L("hud.card.queued"),
                Names.BuildingShort(queued.Profile.Kind), true, false, begun ? queued.ConstructionProgress : -1f, i + 1);
        }
    }

    // ---- presses

    /// <summary>Raises what the card stands for now; a card whose reason has gone does nothing.</summary>
    public void OnDeckClicked(int index)
    {
        switch (Mode)
        {
            case DeckMode.Placing: ClickPlacement(index); break;
            case DeckMode.Produce when _selectedBuilding is { } building: ClickProduction(index, LineOptions(building)); break;
            case DeckMode.Info when _selectedBuilding is { ConstructionPaused: true }: ClickPausedSite(index); break;
            case DeckMode.Build when index < BuildingProfile.DeckKinds.Length: BuildRequested?.Invoke(BuildingProfile.DeckKinds[index]); break;
            case DeckMode.Units: ClickOrder(index); break;
        }
    }

    /// <summary>As the card does it.</summary>
    public void ConfirmPlacement() => PlacementConfirmRequested?.Invoke();

    private void ClickPlacement(int index)
    {
        if (index == 0)
            ConfirmPlacement();
        else if (index == 1)
            PlacementRotateRequested?.Invoke();
        else if (index == 2)
            PlacementCancelRequested?.Invoke();
    }

    private void ClickProduction(int index, List<ProductionOption> options)
    {
        int shown = Math.Min(options.Count, MostOptions);
        if (index < shown)
            ProduceRequested?.Invoke(options[index].Unit);
        else if (index == shown)
            CancelProductionRequested?.Invoke();
        else if (index == shown + 1)
            RallyModeRequested?.Invoke();
        else if (index == shown + 2)
            VerbRequested?.Invoke(PendingVerb.RallyStop);
    }

    private void ClickPausedSite(int index)
    {
        if (index == 0)
            ResumeConstructionRequested?.Invoke();
        else if (index == 1)
            CancelConstructionRequested?.Invoke();
    }

    private void ClickOrder(int index)
    {
        switch (index)
        {
            case 0: StopRequested?.Invoke(); break;
            case 1: RequestHoldFire(!_holdingFire); break;
            case 2 when SelectionCanBuild: BuildDeckRequested?.Invoke(); break;
            case 3 when SelectionCanFight: VerbRequested?.Invoke(PendingVerb.AttackMove); break;
            case 4 when SelectionCanFight: VerbRequested?.Invoke(PendingVerb.Patrol); break;
            case 5 when SelectionCanFight: VerbRequested?.Invoke(PendingVerb.Guard); break;
            case 6 when SelectionCanBuild: VerbRequested?.Invoke(PendingVerb.Repair); break;
            case >= QueueFirstCard when SingleDozer != null: BuildQueueRemoveRequested?.Invoke(index - QueueFirstCard); break;
        }
    }
}

/*
 * Fills the command cards and answers presses on them. RefreshDeck picks a mode from placement,
 * selected building, pinned build deck and selected units, runs one Fill method between Begin and
 * End of the deck, and then stores a hash of the state shown. TickDeck compares that hash each
 * frame and refills when it differs or when _deckChanged is set. Each live card carries a
 * CardPress, a static lambda with an int argument, which OnDeckClicked runs after a fresh fill.
 * The presses raise request events, so the match itself is changed by whoever listens.
 */
using static Drovnik.HudWords;

namespace Drovnik;

/// <summary>The twelve cards at the lower right: what can be built, produced or ordered now.</summary>
public sealed partial class RTSUIManager
{
    public enum DeckMode { Build, Produce, Placing, Units, Info, None }

    /// <summary>
    /// Production puts three fixed cards after the options, so nine options use cards 0 to 8 and
    /// leave 9, 10 and 11 of the twelve.
    /// </summary>
    private const int MostOptions = 9;
    /// <summary>From here on the cards show what a constructor will build next.</summary>
    private const int QueueFirstCard = 8;

    /// <summary>
    /// One list is reused by LineOptions, so what it returns holds only until the next call.
    /// </summary>
    private readonly List<ProductionOption> _lineOptions = new(8);
    private CommandDeck _deck = null!;
    private PendingVerb _pendingVerb;
    /// <summary>
    /// The card whose progress TickDeck moves, or -1 for none; UnitCard sets it during a fill.
    /// </summary>
    private int _producingCard = -1, _deckSignature;

    public DeckMode Mode { get; private set; } = DeckMode.None;
    /// <summary>The buildings stay on offer whatever is selected, until a selection without a constructor.</summary>
    public bool BuildDeckPinned { get; private set; }

    public IReadOnlyList<CommandButton> Deck => _deck.Cards;

    /// <summary>
    /// The pattern also covers a null placement, so code reached only when this is true may use
    /// _placement without a check.
    /// </summary>
    private bool Placing => _placement is { IsActive: true };

    /// <summary>The order for which the player is about to choose a target.</summary>
    public void SetPendingVerb(PendingVerb verb)
    {
        if (verb == _pendingVerb)
            return;
        // Set before the refreshes, because the deck, the group strip and the unit card all read
        // it.
        _pendingVerb = verb;
        RefreshDeck();
        RefreshUnitView();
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
        // The field is null until the overlay is built, whatever its declaration says, and
        // refreshes may come earlier.
        if (_deck == null)
            return;
        // Cleared before the fill, so that a change marked while filling still brings another
        // refill.
        _deckChanged = false;
        // Without this reset TickDeck could write progress on a card that now shows something
        // else, or reach for a building that is no longer selected.
        _producingCard = -1;
        // Must precede the switch and DeckSignature, which both go by Mode; ModeNow also
        // guarantees the object that each Fill method is given with a null-forgiving mark.
        Mode = ModeNow();
        _deck.Begin();
        switch (Mode)
        {
            case DeckMode.Placing: FillPlacement(_placement!); break;
            case DeckMode.Produce: FillProduction(_selectedBuilding!); break;
            case DeckMode.Info: FillInfo(_selectedBuilding!); break;
            case DeckMode.Build: FillBuildings(); break;
            case DeckMode.Units: FillOrders(); break;
        }
        _deck.End(headed: Mode != DeckMode.None);
        // Taken last, so that it describes the state just shown; TickDeck measures later frames
        // against it.
        _deckSignature = DeckSignature();
        _card.SetVisible(_selectedBuilding != null || _selected.Count > 0);
        // The group strip depends on placement and on the pending order, which may be what brought
        // this refresh.
        RefreshGroups();
    }

    /// <summary>
    /// The order of the tests is the priority. With the build deck pinned and a barracks selected,
    /// the barracks wins; once it is deselected the pinned deck returns, even if units are
    /// selected.
    /// </summary>
    private DeckMode ModeNow()
    {
        if (Placing)
            return DeckMode.Placing;
        // A site gets the info cards even if the finished building will produce, since its
        // construction is what matters until then.
        if (_selectedBuilding is { } building)
            return building.Profile.CanProduce && building.State != BuildingState.UnderConstruction ? DeckMode.Produce : DeckMode.Info;
        if (BuildDeckPinned)
            return DeckMode.Build;
        return _selected.Count > 0 ? DeckMode.Units : DeckMode.None;
    }

    /// <summary>Each frame: the cards are filled again only when something that they show has changed.</summary>
    private void TickDeck()
    {
        // The && binds first: a set flag refills in any mode, while the hash is compared only when
        // there are cards. Leaving None therefore needs the flag or a direct call to RefreshDeck.
        if (_deckChanged || Mode != DeckMode.None && DeckSignature() != _deckSignature)
            RefreshDeck();
        else if (_producingCard >= 0)
            _deck.Cards[_producingCard].SetProgress(_selectedBuilding!.Production.Progress);
    }

    /// <summary>Does what the card showed. When the reason for it has gone since the cards were last filled, nothing.</summary>
    public void OnDeckClicked(int index)
    {
        // Kept before the refill, which replaces what the card holds. If the player taps a unit
        // just as its factory is lost, the card holds a different press afterwards and the tap
        // does nothing.
        CardPress press = _deck.PressOf(index);
        RefreshDeck();
        if (_deck.PressOf(index) == press && _deck.Cards[index].IsEnabled)
            press.Do?.Invoke(this, press.What);
    }

    /// <summary>
    /// The current mode goes into the hash, but the details follow Mode, for which the cards were
    /// filled, so a switch of mode shows as a difference. Build has no case here: its changes in
    /// credits and next step arrive through _deckChanged. HashCode is seeded anew in each process,
    /// so the value must not be saved or sent.
    /// </summary>
    private int DeckSignature()
    {
        HashCode hash = new();
        hash.Add(ModeNow());
        hash.Add(_pendingVerb);
        switch (Mode)
        {
            case DeckMode.Placing:
                // The total is rounded so that tiny shifts while the building is dragged do not
                // refill the cards.
                hash.Add((_placement!.Kind, _placement.Status, Numbers.Round(_placement.Yield.Total), _placement.Yield.OnOre, _placement.Yield.Sharing));
                break;
            case DeckMode.Produce or DeckMode.Info:
                hash.Add(SelectionCard.SignatureOf(_selectedBuilding!));
                // Credits decide which options can be afforded, so a change of balance must refill
                // the cards.
                hash.Add(_economy?.Credits(_team) ?? 0);
                break;
            case DeckMode.Units:
                // The three abilities switch cards on or off, so they belong in the hash beside
                // the selection itself.
                hash.Add((_selected.Signature, _selected.HoldingFire, _selected.CanBuild, _selected.CanFight, _selected.CanWatch));
                if (_selected.OnlyBuilder?.BuildQueue is { } work)
                    AddWork(ref hash, work);
                break;
        }
        return hash.ToHashCode();
    }

    /// <summary>
    /// HashCode is a mutable struct: passed without ref, the additions would go to a copy and be
    /// lost.
    /// </summary>
    private static void AddWork(ref HashCode hash, UnitBuilder work)
    {
        hash.Add((work.Suspended, work.Queue.Count));
        AddSite(ref hash, work.Current);
        for (int i = 0; i < work.Queue.Count; i++)
            AddSite(ref hash, work.Queue[i]);
    }

    /// <summary>
    /// Progress enters as a percentage, so the cards are refilled when the number changes and not
    /// with each small step of work. The slot tells apart two sites of one kind, and -1 stands for
    /// no site.
    /// </summary>
    private static void AddSite(ref HashCode hash, BuildingController? site) =>
        hash.Add(site == null ? -1 : ((int)site.Profile.Kind, site.SlotIndex, Percent(site.ConstructionProgress)).GetHashCode());

    // ---- a building to be placed

    private void FillPlacement(BuildingPlacement placement)
    {
        string hint = placement.HintText;
        // Without a hint the status stands alone; a valid place shows just the hint; an invalid
        // one shows the status first, then the hint.
        string note = hint.Length == 0 ? placement.StatusText : placement.IsValid ? hint : placement.StatusText + Dot + hint;
        _deck.Head(L("hud.placing", Names.Building(placement.Kind)), UIFactory.Accent, note, placement.IsValid ? UIFactory.SelectionGreen : UIFactory.HostileRed);
        // Validity is passed twice: it enables the card and also lights it, so the player sees
        // when the place will do.
        _deck.Card(0, UIIcons.Confirm, L("hud.card.build"), null, placement.IsValid, placement.IsValid,
            press: new(static (ui, _) => ui.PlacementConfirmRequested?.Invoke()));
        _deck.Card(1, UIIcons.Rotate, L("hud.card.rotate"), null, true, press: new(static (ui, _) => ui.PlacementRotateRequested?.Invoke()));
        _deck.Card(2, UIIcons.Cancel, L("hud.card.cancel"), null, true, press: new(static (ui, _) => ui.PlacementCancelRequested?.Invoke()));
    }

    // ---- buildings

    private void FillBuildings()
    {
        _deck.Head(L("hud.build"), UIFactory.TextPrimary, TechTree.NextStep(_buildings, _team, _units), UIFactory.Accent);
        BuildingKind[] kinds = BuildingProfile.DeckKinds;
        // The position in DeckKinds is the card's index, so reordering that array moves the cards.
        for (int i = 0; i < kinds.Length; i++)
        {
            BuildingProfile profile = BuildingProfile.For(kinds[i]);
            // With no registry nothing can be built, while with no economy everything counts as
            // affordable.
            bool can = _buildings != null && TechTree.CanBuild(_buildings, _team, kinds[i]), affordable = CanAfford(profile.Credits);
            // The place of the price tells why a card is locked: the first missing building, or a
            // general word when none is missing, as when there is no registry. Lack of credits
            // leaves the price and only disables the card.
            string cost = can ? profile.Credits.ToString() : StillNeeded(profile.Requires) ?? L("ui.locked");
            _deck.Card(i, UIIcons.Building(kinds[i], _team), Names.BuildingShort(kinds[i]), cost, can && affordable,
                badge: _buildings?.CountAlive(kinds[i], _team) ?? 0,
                press: new(static (ui, kind) => ui.BuildRequested?.Invoke((BuildingKind)kind), (int)kinds[i]));
        }
    }

    private bool CanAfford(int credits) => _economy == null || _economy.CanAfford(_team, credits);

    /// <summary>The first building that is missing, in words that fit a card; null when none is.</summary>
    private string? StillNeeded(params ReadOnlySpan<BuildingKind> required)
    {
        // BuildingKind.None means no requirement and is skipped. A building must be operational to
        // count, so a site does not satisfy the need.
        if (_buildings != null)
            foreach (BuildingKind kind in required)
                if (kind != BuildingKind.None && !_buildings.HasOperational(kind, _team))
                    return L("hud.needs", Names.BuildingShort(kind));
        return null;
    }

    // ---- production

    /// <summary>What the building offers to its side's army. The list is filled anew by each call.</summary>
    private List<ProductionOption> LineOptions(BuildingController building)
    {
        // The list is shared, so it must be emptied first, or the options of the last building
        // would stay.
        _lineOptions.Clear();
        Army army = ArmyOf(building.Team);
        foreach (ProductionOption option in building.Profile.Produces)
            if (ArmyProfile.Fields(army, option.Unit))
                _lineOptions.Add(option);
        return _lineOptions;
    }

    private void FillProduction(BuildingController building)
    {
        ProductionQueue queue = building.Production;
        // An empty queue counts as flowing, so that an idle building is not shown in the red meant
        // for a stalled head.
        bool picksRally = _pendingVerb == PendingVerb.RallyStop, flows = queue.IsEmpty || queue.HeadState == ProductionState.Producing;
        string note = picksRally ? L("hud.rally.pick")
            : queue.IsEmpty ? L("hud.idle.produce")
            : $"{queue.StatusText}{Dot}{queue.Count}/{ProductionQueue.Capacity}";
        _deck.Head(Names.Building(building.Profile.Kind), UIFactory.TextPrimary, note, flows ? UIFactory.TextSecondary : UIFactory.HostileRed);

        List<ProductionOption> options = LineOptions(building);
        // Options past the ninth get no card. The fixed cards follow straight after: four options
        // fill cards 0 to 3, and cancel, rally mode and waypoint take 4, 5 and 6.
        int next = Math.Min(options.Count, MostOptions);
        for (int i = 0; i < next; i++)
            UnitCard(i, building, options[i]);

        bool attacks = building.RallyMode == RallyMode.AttackMove;
        _deck.Card(next, UIIcons.Cancel, L("hud.card.cancel"), null, !queue.IsEmpty, press: new(static (ui, _) => ui.CancelProductionRequested?.Invoke()));
        _deck.Card(next + 1, UIIcons.Army, L(attacks ? "hud.card.rally.attack" : "hud.card.rally.move"), null, true, attacks,
            press: new(static (ui, _) => ui.RallyModeRequested?.Invoke()));
        // The badge counts the legs from two upward; a single leg gives 0, as none does.
        _deck.Card(next + 2, UIIcons.Rally, L(picksRally ? "hud.card.waypoint.on" : "hud.card.waypoint"), null, true, picksRally,
            badge: building.RallyLegCount >= 2 ? building.RallyLegCount : 0, press: Verb(PendingVerb.RallyStop));
    }

    private void UnitCard(int index, BuildingController building, ProductionOption option)
    {
        ProductionQueue queue = building.Production;
        bool possible = TechTree.CanProduce(_buildings, _team, building, option, out string reason), affordable = CanAfford(option.Credits);
        // Current means something only while the queue holds an item, so emptiness is tested
        // first.
        bool active = !queue.IsEmpty && queue.Current == option.Unit;
        if (active)
            _producingCard = index;
        // Shows the price when production is possible, else the missing building, else the reason
        // from TechTree, which covers refusals that no missing building explains.
        string cost = possible ? option.Credits.ToString() : StillNeeded(option.Requires) ?? reason;
        _deck.Card(index, UIIcons.Unit(option.Unit, _team), Names.Unit(option.Unit), cost, possible && affordable, active,
            active ? queue.Progress : -1f, queue.CountOf(option.Unit),
            new(static (ui, kind) => ui.ProduceRequested?.Invoke((UnitKind)kind), (int)option.Unit));
    }

    // ---- a building that produces nothing, or a site

    private void FillInfo(BuildingController building)
    {
        BuildingProfile profile = building.Profile;
        bool works = building.IsOperational, on = works && building.IsPowered;
        // Red is left for what stands still: a finished building without power, or a site without
        // a crew. An unfinished one with a crew gets the accent.
        _deck.Head(Names.Building(profile.Kind), UIFactory.TextPrimary, InfoNote(building),
            on ? UIFactory.TextSecondary : building.HasCrew && !works ? UIFactory.Accent : UIFactory.HostileRed);

        int next = 0;
        // Hands out the next free index, so cards that do not apply leave no gap; the order of the
        // calls below is the order on screen.
        void Add(Sprite icon, string label, string? cost, bool enabled, bool active = false, float progress = -1f, CardPress press = default) =>
            _deck.Card(next++, icon, label, cost, enabled, active, progress, press: press);

        float built = building.ConstructionProgress;
        // Tested before the state, because a paused site may still be under construction and would
        // then lose its resume and clear cards.
        if (building.ConstructionPaused)
        {
            Add(UIIcons.Resume, L("hud.card.resume"), Percent(built) + "%", true, progress: built,
                press: new(static (ui, _) => ui.ResumeConstructionRequested?.Invoke()));
            Add(UIIcons.Cancel, L("hud.card.clear_site"), building.PaidCredits >= 1 ? "+" + building.PaidCredits : null, true,
                press: new(static (ui, _) => ui.CancelConstructionRequested?.Invoke()));
        }
        else if (building.State == BuildingState.UnderConstruction)
            Add(UIIcons.Build, L("hud.card.building"), Percent(built) + "%", true, true, built);
        else if (works && profile.AcceptsOre)
            Add(UIIcons.Ore, L("hud.card.takes_ore"), L("hud.card.dropoff"), true);

        // One power card at most: a building that both produces and uses power shows what it
        // produces.
        if (profile.PowerProduced >= 1)
            Add(UIIcons.Power, L("hud.card.power.plus", profile.PowerProduced), L("hud.card.supply"), works);
        else if (profile.PowerUsed >= 1)
            Add(UIIcons.Power, L("hud.card.power.minus", profile.PowerUsed), L(building.IsPowered ? "hud.card.draw" : "hud.card.offline"), building.IsPowered);

        if (profile.IsDefence)
        {
            bool engaged = building.Weapon?.Target != null;
            Add(UIIcons.Hostile, L("hud.card.range", Numbers.Round(building.AttackRange)), L("hud.card.dmg", Numbers.Round(building.AttackDamage)), on);
            // A target outranks the other labels; without one, the label depends on whether the
            // building is finished and powered.
            Add(UIIcons.Confirm, L(engaged ? "hud.card.engaging" : on ? "hud.card.watching" : "hud.card.no_power"), null, on, engaged);
        }
        if (profile.Kind == BuildingKind.RadarStation)
            Add(UIIcons.Box, L("hud.card.sight", Numbers.Round(profile.VisionRange)), L(on ? "hud.card.active" : "hud.card.dark"), on, on);

        // A building without a health component shows a full hull, with the maximum from its
        // profile.
        float hull = building.Health?.Fraction ?? 1f;
        Add(UIIcons.SelectAll, L("hud.card.hull", Percent(hull)), L("hud.card.hp", Numbers.Round(building.Health?.Max ?? profile.MaxHealth)), true, progress: hull);
    }

    private string InfoNote(BuildingController building)
    {
        if (building.IsOperational)
            return L(building.IsPowered ? "hud.operational" : "hud.offline.nopower");
        // Only a paused site looks at its crew: with one it waits its turn, without one it is
        // paused.
        string key = !building.ConstructionPaused ? "hud.site.building"
            : building.HasCrew ? "hud.site.queued" : "hud.site.paused";
        return L(key, Percent(building.ConstructionProgress));
    }

    // ---- orders for units

    private void FillOrders()
    {
        string header = _selected.Only is { } only ? Names.Unit(only.Profile.Kind) : L("hud.selected", _selected.Count);
        bool armed = _pendingVerb != PendingVerb.None, build = _selected.CanBuild, fight = _selected.CanFight, watch = _selected.CanWatch;
        // With no order pending, VerbNote falls to its last arm, so the header shows the note for
        // moving.
        _deck.Head(header, UIFactory.TextPrimary, L(VerbNote(_pendingVerb)), armed ? UIFactory.Accent : UIFactory.TextSecondary);

        _deck.Card(0, UIIcons.Clear, L("hud.card.stop"), null, true, press: new(static (ui, _) => ui.StopRequested?.Invoke()));
        // The label names what a press will do, not the present state. The lambda reads
        // HoldingFire when pressed, as a static one can capture nothing.
        _deck.Card(1, UIIcons.Hostile, L(_selected.HoldingFire ? "hud.card.open_fire" : "hud.card.hold_fire"), null, true, _selected.HoldingFire,
            press: new(static (ui, _) => ui.RequestHoldFire(!ui._selected.HoldingFire)));
        _deck.Card(2, UIIcons.Build, L(build ? "hud.card.build" : "hud.card.no_dozer"), null, build, press: new(static (ui, _) => ui.BuildDeckRequested?.Invoke()));
        _deck.Card(3, UIIcons.Army, L("hud.card.attackmove"), null, fight, _pendingVerb == PendingVerb.AttackMove, press: Verb(PendingVerb.AttackMove));
        _deck.Card(4, UIIcons.Rotate, L("hud.card.patrol"), null, watch, _pendingVerb == PendingVerb.Patrol, press: Verb(PendingVerb.Patrol));
        _deck.Card(5, UIIcons.Supply, L("hud.card.guard"), null, watch, _pendingVerb == PendingVerb.Guard, press: Verb(PendingVerb.Guard));
        // Repair and the work list need a constructor; cards from 6 on stay unfilled for other
        // selections.
        if (!build)
            return;
        _deck.Card(6, UIIcons.Power, L("hud.card.repair"), null, true, _pendingVerb == PendingVerb.Repair, press: Verb(PendingVerb.Repair));
        if (_selected.OnlyBuilder?.BuildQueue is { } work)
            FillWork(work);
    }

    /// <summary>
    /// The order travels as an int in What, so one static lambda serves every verb.
    /// </summary>
    private static CardPress Verb(PendingVerb verb) => new(static (ui, armed) => ui.VerbRequested?.Invoke((PendingVerb)armed), (int)verb);

    /// <summary>What the next click does; null while neither a building waits for its place nor an order for its target.</summary>
    private string? NextClick => Placing ? L("hud.placing", Names.Building(_placement!.Kind))
        : _pendingVerb == PendingVerb.None ? null : L(VerbNote(_pendingVerb));

    private static string VerbNote(PendingVerb verb) => verb switch
    {
        PendingVerb.AttackMove => "hud.verb.attackmove",
        PendingVerb.Patrol => "hud.verb.patrol",
        PendingVerb.Guard => "hud.verb.guard",
        PendingVerb.Repair => "hud.verb.repair",
        PendingVerb.Barrage => "hud.barrage.pick",
        _ => "hud.verb.move",
    };

    /// <summary>What a constructor builds now and next.</summary>
    private void FillWork(UnitBuilder work)
    {
        // Card 7, just before the queue, which starts at card 8.
        const int now = QueueFirstCard - 1;
        // The site in work gets no press, so its card only informs. With no site but a waiting
        // queue, the card resumes suspended work; if the work is not suspended, the press is empty
        // and a tap does nothing.
        if (work.Current is { } site)
            _deck.Card(now, UIIcons.Building(site.Profile.Kind, _team), L("hud.card.now", Percent(site.ConstructionProgress)), Names.BuildingShort(site.Profile.Kind),
                true, true, site.ConstructionProgress);
        else if (work.Queue.Count > 0)
            _deck.Card(now, UIIcons.Resume, L(work.Suspended ? "hud.card.paused" : "hud.card.next"), null, true, work.Suspended,
                press: work.Suspended ? new(static (ui, _) => ui.ResumeConstructionRequested?.Invoke()) : default);

        // Cards 8 to 11 show the first four in the queue; later ones get a card as the queue moves
        // up.
        for (int i = 0; i < work.Queue.Count && QueueFirstCard + i < CommandDeck.Size; i++)
        {
            BuildingController queued = work.Queue[i];
            // Below half a percent a site counts as not begun: 0.004 shows the word for queued and
            // no progress, 0.02 shows its percentage.
            bool begun = queued.ConstructionProgress > 0.005f;
            // The badge counts from 1 for the player, while the removal request carries the index
            // from 0.
            _deck.Card(QueueFirstCard + i, UIIcons.Building(queued.Profile.Kind, _team), begun ? Percent(queued.ConstructionProgress) + "%" : L("hud.card.queued"),
                Names.BuildingShort(queued.Profile.Kind), true, false, begun ? queued.ConstructionProgress : -1f, i + 1,
                new(static (ui, place) => ui.BuildQueueRemoveRequested?.Invoke(place), i));
        }
    }
}

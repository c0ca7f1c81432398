namespace Drovnik;

/// <summary>
/// The overlay of a battle: what is selected, what can be ordered, map, groups, power, credits. It raises requests and
/// changes nothing of the match itself. Built once; every round is bound to it anew. Runs on real time, so it stays
/// alive while the game is paused.
/// </summary>
public sealed partial class RTSUIManager : Component
{
    private const float PollSeconds = 0.25f;
    /// <summary>Between two buttons side by side, in design units.</summary>
    private const float WidestGap = 9f;

    /// <summary>The first one that is hit is pressed.</summary>
    private readonly List<ITouchTarget> _targets = new(40);
    private TouchPress _press;
    private PressEcho _echo;
    /// <summary>The pointer is down, and means nothing until it is up.</summary>
    private bool _isEcho;
    private Vector2 _lastPress;
    /// <summary>A ceremony or a chest lay over the screen when it was last looked at.</summary>
    private bool _wasCovered;
    private IModalScreen? _modal;

    private UiRect _hudRoot = null!;
    private HudPieces _pieces = null!;
    private PointerMarks _marks = null!;

    private CommandRail _rail = null!;
    private readonly int[] _groupSizes = new int[GroupStrip.Count];

    private SelectionManager? _selectionSource;
    private BuildingRegistry? _buildings;
    private BuildingPlacement? _placement;
    private UnitReserve? _reserve;
    private UnitRegistry? _units;
    private FogOfWar? _fog;
    private RTSCameraController? _cameraRig;
    private SupportPowers? _powers;
    private Economy? _economy;
    private Team _team;

    // Many changes in one frame are shown once.
    private bool _baseChanged, _deckChanged, _creditsChanged;
    private float _untilPoll;
    private bool _hasAllPictures;

    public event Action? SelectAllRequested;
    public event Action? ClearRequested;
    /// <summary>With the new state; the button already shows it.</summary>
    public event Action<bool>? BoxModeChanged;
    public event Action? PauseRequested;
    public event Action? StrikeRequested;
    /// <summary>Always followed by <see cref="BuildDeckRequested"/>.</summary>
    public event Action? BuildModeRequested;
    public event Action? BuildDeckRequested;
    public event Action<BuildingKind>? BuildRequested;
    public event Action<UnitKind>? ProduceRequested;
    public event Action? CancelProductionRequested;
    public event Action<int>? CancelQueueItemRequested;
    public event Action? RallyModeRequested;
    public event Action<PendingVerb>? VerbRequested;
    public event Action? StopRequested;
    public event Action<bool>? HoldFireRequested;
    public event Action<int>? BuildQueueRemoveRequested;
    public event Action? ResumeConstructionRequested;
    public event Action? CancelConstructionRequested;
    public event Action? PlacementConfirmRequested;
    public event Action? PlacementRotateRequested;
    public event Action? PlacementCancelRequested;
    public event Action<Vector3>? CameraJumpRequested;
    /// <summary>With the group, 0 to 8, and whether the selection is to become that group.</summary>
    public event Action<int, bool>? GroupPressed;

    public AttackAlerts Alerts { get; } = new();
    public MinimapPanel Minimap { get; private set; } = null!;
    public GroupStrip Groups { get; private set; } = null!;
    public IReadOnlyList<ITouchTarget> Targets => _targets;

    /// <summary>The full screen that is open. It gets the pointer; what was held on the overlay is let go.</summary>
    public IModalScreen? Modal
    {
        get => _modal;
        set
        {
            _modal = value;
            _press.Cancel();
        }
    }

    private bool ModalIsOpen => _modal is { IsOpen: true };

    // ---- bindings

    public void BindSelection(SelectionManager selection)
    {
        _selectionSource = selection;
        RefreshGroups();
    }

    public void BindBase(BuildingRegistry buildings, BuildingPlacement placement, UnitReserve? reserve, HeightField ground,
        UnitRegistry units, RTSCameraController camera, Team team, FogOfWar fog)
    {
        Unbind();
        (_buildings, _placement, _reserve, _units, _cameraRig, _team, _fog) = (buildings, placement, reserve, units, camera, team, fog);
        Alerts.Bind(units, buildings, team);
        Minimap.Bind(ground, units, buildings, camera, team, fog);
        buildings.Changed += MarkBase;
        placement.Changed += MarkDeck;
        RefreshBase();
    }

    public void BindEconomy(Economy economy, ResourceMap resources)
    {
        UnbindEconomy();
        _economy = economy;
        Minimap.BindResources(resources);
        economy.Changed += OnCreditsChanged;
        economy.Delivered += OnDelivered;
        economy.Pumped += OnDelivered;
        economy.ZonePaid += OnDelivered;
        RefreshCredits();
    }

    public void BindPowers(SupportPowers powers) => _powers = powers;

    /// <summary>Another seat is the player's now.</summary>
    public void SetLocalTeam(Team team, UnitReserve? reserve)
    {
        _team = team;
        _hasAllPictures = false;
        _reserve = reserve ?? _reserve;
        Alerts.SetTeam(team);
        Minimap.SetTeam(team);
        RefreshBase();
        RefreshCredits();
    }

    public void SetMinimapGround(Func<float, float, Color32> colour)
    {
        Minimap.SetGroundColour(colour);
        Minimap.Rebake();
    }

    /// <summary>After the battlefield has changed.</summary>
    public void RebakeMinimap() => Minimap.Rebake();

    public void PingMinimap(Vector3 point, Color colour) => Minimap.Ping(point, colour);

    /// <summary>Units have died: the next frame shows it, once for all of them.</summary>
    public void MarkUnits() => _untilPoll = 0f;

    private void MarkBase() => _baseChanged = true;
    private void MarkDeck() => _deckChanged = true;

    private void Unbind()
    {
        if (_buildings != null)
            _buildings.Changed -= MarkBase;
        if (_placement != null)
            _placement.Changed -= MarkDeck;
    }

    private void UnbindEconomy()
    {
        if (_economy == null)
            return;
        _economy.Changed -= OnCreditsChanged;
        _economy.Delivered -= OnDelivered;
        _economy.Pumped -= OnDelivered;
        _economy.ZonePaid -= OnDelivered;
    }

    protected override void Destroyed()
    {
        Loc.Changed -= OnLanguageChanged;
        Unbind();
        UnbindEconomy();
    }

    // ---- pointer, in screen pixels

    /// <summary>Also over the panels and in the narrow gaps between buttons: who misses a button commands nothing.</summary>
    /// <param name="rightClick">An empty group has no use for it, and lies over ground that may be meant.</param>
    public bool IsPointerOverUI(Vector2 point, bool rightClick = false)
    {
        if (ModalIsOpen || _echo.Covers(point) || IsOverTarget(point, rightClick) || _pieces.IsOverPanel(point))
            return true;
        float gap = WidestGap * CanvasFit.Factor();
        Vector2 across = new(gap, 0f), up = new(0f, gap);
        return IsOverTarget(point - across, rightClick) && IsOverTarget(point + across, rightClick)
            || IsOverTarget(point - up, rightClick) && IsOverTarget(point + up, rightClick);
    }

    private bool IsOverTarget(Vector2 point, bool rightClick)
    {
        for (int i = 0; i < _targets.Count; i++)
            if (_targets[i].Contains(point))
                return !rightClick || !Groups.IsEmptyAt(point);
        return false;
    }

    public void PointerDown(Vector2 point)
    {
        _lastPress = point;
        _isEcho = _echo.Takes(point);
        if (_isEcho)
            return;
        if (ModalIsOpen)
        {
            _modal!.PointerDown(point);
            return;
        }
        if (Minimap.Contains(point))
            Minimap.NotePress(point);
        _press.BeginAt(point, _targets);
    }

    public void PointerDrag(Vector2 point)
    {
        if (_isEcho)
            return;
        if (ModalIsOpen)
            _modal!.PointerDrag(point);
        else
            _press.Drag(point);
    }

    public void PointerUp(Vector2 point)
    {
        if (_isEcho)
            return;
        (IModalScreen?, bool) before = (_modal, Placing);
        if (ModalIsOpen)
            _modal!.PointerUp(point);
        else
            _press.End(point);
        if ((_modal, Placing) != before)
            _echo.Begin(point);
    }

    /// <summary>What covers a screen may also go by itself, some time after the press that ended it.</summary>
    private void WatchCover()
    {
        bool covered = ModalScreen.IsCovered;
        if (_wasCovered && !covered)
            _echo.Begin(_lastPress);
        _wasCovered = covered;
    }

    // ---- showing

    private bool IsShown => _hudRoot.Owner.ActiveInHierarchy;

    public void SetHudVisible(bool visible)
    {
        if (!visible)
        {
            HideSelectionBox();
            _press.Cancel();
        }
        _hudRoot.Owner.Active = visible;
    }

    public void ShowSelectionBox(Vector2 screenA, Vector2 screenB) => _marks.ShowBox(screenA, screenB);
    public void HideSelectionBox() => _marks.HideBox();

    /// <param name="progress">0 to 1; negative hides the ring.</param>
    public void ShowLongPress(Vector2 screenPosition, float progress) => _marks.ShowLongPress(screenPosition, progress);

    /// <summary>Whether dragging selects; the button on the rail shows it.</summary>
    public bool BoxSelectMode => _rail.Box.IsActive;
    public void SetBoxSelectMode(bool on) => _rail.Box.SetActive(on);

    // ---- each frame

    protected override void Update()
    {
        if (_hudRoot == null)
            return;
        long stamp = PerfProbe.Begin();
        float dt = Time.UnscaledDelta;
        _echo.Tick(dt);
        WatchCover();
        _rail.ShowStrike(_powers, _team, aimed: _pendingVerb == PendingVerb.Barrage);
        _untilPoll -= dt;
        if (_untilPoll <= 0f)
        {
            _untilPoll = PollSeconds;
            RefreshGroups();
            if (_units != null)
            {
                ShowCounts(_units.AliveCount(_team), _units.HostileAliveCount(_team));
                if (IsShown && (ConstructionCorps.CountAvailable(_units, _team) > 0 || _buildings?.CountQueued(_team, UnitKind.Constructor) > 0))
                    _hint.EndAdvice(); // it tells how to get the first dozer
            }

            RefreshNextStep();
            RefreshUnitView();
        }
        Minimap.Tick(dt);
        if (IsShown && Alerts.Tick(dt, _cameraRig?.Camera))
            RaiseAttackAlert();

        if (_baseChanged)
            RefreshBase();
        if (_creditsChanged)
            RefreshCredits();
        TickDeck();
        if (_selectedBuilding != null)
            RefreshSelectedBuilding();
        _status.Tick(dt);
        if (IsShown)
            _hint.Tick(dt);
        if (!_hasAllPictures && Device.Draws && _modal is not TitleSplash { IsOpen: true }) // its slam must not jerk
            _hasAllPictures = !UIThumbnails.PrepareNext(_team);
        PerfProbe.End(PerfProbe.Sys.Hud, stamp);
    }

    /// <summary>The groups are out of the way while a building is placed: the ground lies under them.</summary>
    private void RefreshGroups()
    {
        if (Groups == null || _selectionSource == null)
            return;
        for (int group = 0; group < _groupSizes.Length; group++)
            _groupSizes[group] = _selectionSource.GroupSize(group);
        Groups.Refresh(_groupSizes, _selectionSource.MatchingGroup(), _selectionSource.Count > 0, IsShown && !Placing,
            orderWaits: _pendingVerb != PendingVerb.None);
    }

    private void OnLanguageChanged()
    {
        _rail.Translate();
        _card.Translate();
        _deck.Translate();
        RefreshRoundLine();
        if (_buildings != null)
            RefreshBase();
        else
            RefreshDeck();
        RefreshUnitView();
    }
}

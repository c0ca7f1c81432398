/*
 * Keeps the local player's selection and tells listeners when it changes. A new choice of units
 * runs through BeginAnew, then Add or AddAll, then Finish or RaiseChanged, so listeners to Changed
 * hear once, when the list is complete. Choosing a building empties the units, and choosing units
 * lets go of the building. Deaths and lost buildings come in through registry events, which
 * Initialize and SetBuildings subscribe to and Destroyed gives up.
 */
namespace Drovnik;

/// <summary>What the local player has selected: units, or one building, never both.</summary>
public sealed partial class SelectionManager : Component
{
    private readonly List<UnitController> _selected = new(32);
    private UnitRegistry? _registry;
    private BuildingRegistry? _buildings;
    private Camera? _camera;
    private GameConfig? _config;
    private FogOfWar? _fog;

    /// <summary>The selected units are others, or fewer.</summary>
    public event Action? Changed;
    public event Action<BuildingController?>? BuildingChanged;

    public Team LocalTeam { get; private set; }
    /// <summary>In the order in which they were selected.</summary>
    public IReadOnlyList<UnitController> Selected => _selected;
    public int Count => _selected.Count;
    public BuildingController? SelectedBuilding { get; private set; }

    /// <summary>
    /// Call it once: each call with a registry subscribes again, and Destroyed leaves only the
    /// registry held last.
    /// </summary>
    public void Initialize(UnitRegistry? registry, Camera? camera, GameConfig config)
    {
        (_registry, _camera, _config) = (registry, camera, config);
        if (registry != null)
            registry.UnitDied += OnUnitDied;
    }

    public void SetBuildings(BuildingRegistry? buildings)
    {
        _buildings = buildings;
        if (buildings != null)
            buildings.Changed += DropLostBuilding;
    }

    public void SetFog(FogOfWar? fog) => _fog = fog;

    /// <summary>Another seat knows nothing of the groups of the last.</summary>
    public void SetLocalTeam(Team team)
    {
        // Compared before the assignment, so that setting the same team again keeps the groups.
        // Ids still awaited stay either way.
        if (team != LocalTeam)
            ClearGroups();
        LocalTeam = team;
    }

    protected override void Destroyed()
    {
        if (_registry != null)
            _registry.UnitDied -= OnUnitDied;
        if (_buildings != null)
            _buildings.Changed -= DropLostBuilding;
    }

    private void OnUnitDied(UnitController unit)
    {
        // A unit that was not selected raises nothing. Groups need no care here, as they test for
        // life whenever they are read.
        if (!_selected.Remove(unit))
            return;
        unit.SetSelected(false);
        RaiseChanged();
    }

    /// <summary>A building that fell, disappeared or changed sides has put out its ring; another may stand in its slot by now.</summary>
    private void DropLostBuilding()
    {
        // Still held here but no longer marked as selected means that the building let go by
        // itself.
        if (SelectedBuilding is { IsSelected: false })
            SelectBuilding(null);
    }

    // ---- selecting

    public void SelectBuilding(BuildingController? building)
    {
        // A dead building counts as none, so asking for one drops the building held now.
        if (building is not { IsAlive: true })
            building = null;
        if (building == SelectedBuilding)
            return;
        SelectedBuilding?.SetSelected(false);
        // Changed goes out while SelectedBuilding still holds the former one; BuildingChanged
        // follows once both are up to date. ClearUnits has already set the bar count to zero, so
        // RaiseChanged is not needed. Null leaves selected units alone.
        if (building != null && _selected.Count > 0)
        {
            ClearUnits();
            Changed?.Invoke();
        }
        SelectedBuilding = building;
        if (building != null)
        {
            building.SetSelected(true);
            AudioDirector.CueFlat(SoundId.Select, 0.7f);
        }
        BuildingChanged?.Invoke(building);
    }

    /// <summary>
    /// Null empties the selection and still raises Changed. Life and side are not checked here,
    /// unlike in AddAll.
    /// </summary>
    public void SelectOnly(UnitController? unit)
    {
        BeginAnew();
        if (unit != null)
        {
            Add(unit);
            AudioDirector.CueFlat(SoundId.Select, 0.7f);
        }
        RaiseChanged();
    }

    public void SelectInScreenRect(Rect rect)
    {
        // Without a camera the old selection stays, since this comes before BeginAnew.
        if (_camera is not { } camera)
            return;
        BeginAnew();
        AddAll(unit => camera.WorldToScreen(unit.PickPoint) is { Z: > 0f } screen && rect.Contains(new Vector2(screen.X, screen.Y)));
        Finish();
    }

    public void SelectAll()
    {
        BeginAnew();
        AddAll(static _ => true);
        Finish();
    }

    /// <summary>All that can fight; if nobody can, everybody.</summary>
    public void SelectArmy()
    {
        BeginAnew();
        AddAll(static unit => unit.Profile.Armed);
        // Nothing has been raised yet, so listeners never see the empty first attempt.
        if (_selected.Count == 0)
            AddAll(static _ => true);
        Finish();
    }

    /// <summary>All of the unit's kind that are on the screen; how many.</summary>
    public int SelectKindOnScreen(UnitController? unit)
    {
        if (_registry == null || !Targeting.IsAlive(unit) || unit!.Team != LocalTeam)
            return 0;
        BeginAnew();
        // The unit itself counts even when its pick point lies off the screen.
        AddAll(other => other == unit || other.Profile.Kind == unit.Profile.Kind && OnScreen(other));
        Finish();
        return _selected.Count;
    }

    public void ClearSelection()
    {
        SelectBuilding(null);
        // With no units to drop, Changed stays silent.
        if (_selected.Count == 0)
        {
            UnitHealthBar.SelectionSize = 0;
            return;
        }
        ClearUnits();
        RaiseChanged();
    }

    /// <summary>The middle of the selected units; false when there are none.</summary>
    public bool SelectionCentre(out Vector3 centre)
    {
        // Set for an empty selection too, so use it only when the result is true.
        centre = FormationManager.CentreOf(_selected);
        return _selected.Count > 0;
    }

    private bool OnScreen(UnitController unit)
    {
        // Without a camera everything counts as on the screen.
        if (_camera == null)
            return true;
        Vector3 p = _camera.WorldToViewport(unit.PickPoint);
        return p.Z > 0f && p.X is >= 0f and <= 1f && p.Y is >= 0f and <= 1f;
    }

    /// <summary>
    /// Does not raise Changed, so each caller must end with Finish or RaiseChanged.
    /// SelectBuilding(null) keeps units, hence the second call.
    /// </summary>
    private void BeginAnew()
    {
        SelectBuilding(null);
        ClearUnits();
    }

    private void AddAll(Func<UnitController, bool> wanted)
    {
        if (_registry == null)
            return;
        foreach (UnitController unit in _registry.Of(LocalTeam))
            if (Targeting.IsAlive(unit) && wanted(unit))
                Add(unit);
    }

    /// <summary>
    /// Does not look for duplicates: callers empty the list first and add each unit once.
    /// </summary>
    private void Add(UnitController unit)
    {
        _selected.Add(unit);
        unit.SetSelected(true);
    }

    private void ClearUnits()
    {
        // The marks go out before the list is emptied, while it still knows whom to tell.
        foreach (UnitController unit in _selected)
            unit.SetSelected(false);
        _selected.Clear();
        UnitHealthBar.SelectionSize = 0;
    }

    /// <summary>
    /// An empty result makes no sound but is still announced.
    /// </summary>
    private void Finish()
    {
        if (_selected.Count > 0)
            AudioDirector.CueFlat(SoundId.Select, 0.75f);
        RaiseChanged();
    }

    private void RaiseChanged()
    {
        // The count is set before the bars refresh, and both before listeners run, so none of them
        // meets the old number.
        UnitHealthBar.SelectionSize = _selected.Count;
        foreach (UnitController unit in _selected)
            unit.RefreshBar();
        Changed?.Invoke();
    }
}

namespace Drovnik;

/// <summary>
/// Owns every building of the match: a fixed pool of slots, each side's buildings and its power. Once a frame it moves
/// them all on; on a client only their looks. Handlers of its events run inside the call that raised them.
/// </summary>
public sealed partial class BuildingRegistry : Component
{
    private const int LeastSlots = 4;

    private readonly List<BuildingController>[] _byTeam = new List<BuildingController>[Teams.Count];
    private readonly Army[] _armies = new Army[Teams.Count];
    private readonly int[] _powerProduced = new int[Teams.Count];
    private readonly int[] _powerUsed = new int[Teams.Count];
    private BuildingController[] _slots = [];
    private GameConfig _config = null!;
    private Camera? _camera;
    private UnitRegistry? _units;
    private MapGenerator? _scenery;

    public BuildingRegistry()
    {
        for (int team = 0; team < Teams.Count; team++)
            _byTeam[team] = new List<BuildingController>(16);
    }

    /// <summary>Anything about any building changed.</summary>
    public event Action? Changed;
    public event Action<BuildingController>? BuildingDestroyed;

    /// <summary>A building or a site has appeared.</summary>
    public event Action<BuildingController>? BuildingPlaced;

    /// <summary>Builders finished a site. Buildings placed finished, and a client's, don't raise it.</summary>
    public event Action<BuildingController>? BuildingCompleted;

    /// <summary>The building, its old side and its new one.</summary>
    public event Action<BuildingController, Team, Team>? BuildingCaptured;

    /// <summary>The building and the side that is taking it over.</summary>
    public event Action<BuildingController, Team>? CaptureStarted;

    /// <summary>Grows whenever a building appears or disappears, so that others know when to look again.</summary>
    public int Layout { get; private set; }

    /// <summary>True on a client, whose buildings change only through the host's reports.</summary>
    public bool ViewOnly { get; set; }
    public ResourceMap? Resources { get; private set; }
    public DamagePopupPool? Popups { get; private set; }
    public int Capacity => _slots.Length;

    /// <summary>Slots that a new building could take, those of rubble included.</summary>
    public int FreeSlots
    {
        get
        {
            int free = 0;
            foreach (BuildingController slot in _slots)
                if (!slot.IsAlive)
                    free++;
            return free;
        }
    }

    /// <summary>Builds the pool. Models and materials may be missing where nothing is drawn.</summary>
    public void Initialize(GameConfig config, ModelLibrary? models, MaterialLibrary? materials, HeightField ground,
        ObstacleField obstacles, EffectPool? effects, Camera? camera, DeployUnitHandler? deploy, UnitRegistry? units,
        ProjectilePool? projectiles, Economy? economy)
    {
        _config = config;
        _camera = camera;
        _units = units;
        BuildingServices services = new(this, config, models, materials, ground, obstacles, effects, deploy, units,
            projectiles, economy);
        _slots = new BuildingController[Math.Max(LeastSlots, config.BuildingPoolSize)];
        for (int i = 0; i < _slots.Length; i++)
        {
            BuildingController slot = BuildingController.CreateSlot($"BuildingSlot{i:00}", i, Owner, services);
            slot.Changed += OnBuildingChanged;
            slot.Abandoned += OnSiteAbandoned;
            slot.Completed += building => BuildingCompleted?.Invoke(building);
            slot.CaptureStarted += (building, side) => CaptureStarted?.Invoke(building, side);
            _slots[i] = slot;
        }
    }

    public void SetResources(ResourceMap? resources) => Resources = resources;
    public void SetPopups(DamagePopupPool? popups) => Popups = popups;

    /// <summary>The map whose props make room for buildings.</summary>
    public void SetScenery(MapGenerator? map) => _scenery = map;

    public void SetArmy(Team side, Army army) => _armies[(int)Teams.Clamp(side)] = army;
    public Army ArmyOf(Team side) => _armies[(int)Teams.Clamp(side)];

    public void Clear()
    {
        foreach (BuildingController slot in _slots)
            slot.Release();
        foreach (List<BuildingController> side in _byTeam)
            side.Clear();
        _scenery?.RestoreScenery();
        NoteLayout();
    }

    /// <summary>
    /// Null, with nothing changed, when no slot is free. An instant building stands finished, and isn't announced. Rubble
    /// keeps its slot as long as there are others; a long war would else use them all up, and nobody could build any more.
    /// </summary>
    public BuildingController? Place(BuildingKind kind, Team side, Vector3 position, float yaw, bool instant)
    {
        if (FindSlot(kind, side) is not { } slot)
            return null;
        if (slot.IsDestroyed)
            Vacate(slot);
        return Occupy(slot, kind, side, position, yaw, instant);
    }

    /// <summary>
    /// For a client: puts what the host reports into the slot, in place of anything there. Null, with nothing changed,
    /// for a slot or a kind that there isn't.
    /// </summary>
    public BuildingController? PlaceInSlot(int index, BuildingKind kind, Team side, Vector3 position, float yaw, bool instant)
    {
        if (SlotAt(index) is not { } slot || !Enum.IsDefined(kind) || kind == BuildingKind.None)
            return null;
        if (slot.State != BuildingState.Idle)
            Vacate(slot);
        return Occupy(slot, kind, side, position, yaw, instant);
    }

    public void ClearSlot(int index)
    {
        if (SlotAt(index) is not { } slot || slot.State == BuildingState.Idle)
            return;
        Vacate(slot);
        NoteLayout();
    }

    /// <summary>Hands a working building over to the side that captured it.</summary>
    public void Transfer(BuildingController? building, Team to)
    {
        if (building is not { IsOperational: true } || building.Team == to)
            return;
        Team from = building.Team;
        _byTeam[(int)from].Remove(building);
        building.ChangeOwner(to);
        _byTeam[(int)to].Add(building);
        _transfers++;
        _units?.ForgetTarget(building);
        RecomputePower();
        Changed?.Invoke();
        BuildingCaptured?.Invoke(building, from, to);
    }

    public void Tick(float dt)
    {
        RecomputePower();
        for (int team = 0; team < Teams.Count; team++)
        {
            List<BuildingController> side = _byTeam[team];
            if (ViewOnly)
            {
                for (int i = 0; i < side.Count; i++)
                    side[i].TickView(dt, _camera);
                continue;
            }
            float rate = ConstructionRate((Team)team);
            bool powered = Online((Team)team);
            for (int i = 0; i < side.Count; i++)
                side[i].Tick(dt, rate, powered, _camera);
        }
    }

    protected override void Update()
    {
        long start = PerfProbe.Begin();
        Tick(Time.Delta);
        PerfProbe.End(PerfProbe.Sys.Buildings, start);
    }

    /// <summary>An empty slot, else rubble: first that of another kind or side, by which a client notices the change.</summary>
    private BuildingController? FindSlot(BuildingKind kind, Team side) =>
        Array.Find(_slots, slot => slot.State == BuildingState.Idle)
        ?? Array.Find(_slots, slot => slot.IsDestroyed && (slot.Profile.Kind != kind || slot.Team != side))
        ?? Array.Find(_slots, slot => slot.IsDestroyed);

    private BuildingController Occupy(BuildingController slot, BuildingKind kind, Team side, Vector3 position, float yaw,
        bool instant)
    {
        BuildingProfile profile = BuildingProfile.For(kind);
        slot.Occupy(profile, side, position, yaw, instant);
        _byTeam[(int)side].Add(slot);
        _scenery?.ClearSceneryUnder(position, yaw, profile.HalfFootprint, _config.SceneryClearApron);
        BuildingPlaced?.Invoke(slot);
        NoteLayout();
        foreach (List<BuildingController> neighbours in _byTeam)
            foreach (BuildingController neighbour in neighbours)
                if (Vector3.Distance(neighbour.Position, slot.Position) < neighbour.Profile.BoundingRadius + profile.BoundingRadius + EarthBank.Widest)
                    neighbour.HeapEarth();
        return slot;
    }

    private void Vacate(BuildingController slot)
    {
        foreach (List<BuildingController> side in _byTeam)
            side.Remove(slot);
        slot.Release();
    }

    private void NoteLayout()
    {
        Layout++;
        RecomputePower();
        Changed?.Invoke();
    }

    private void OnBuildingChanged(BuildingController building)
    {
        RecomputePower();
        if (building.IsDestroyed)
        {
            Layout++;
            _units?.ForgetTarget(building);
            if (!building.WasFoundAsRubble)
                BuildingDestroyed?.Invoke(building);
        }
        Changed?.Invoke();
    }

    private void OnSiteAbandoned(BuildingController site)
    {
        Vacate(site);
        _units?.ForgetTarget(site);
        NoteLayout();
    }
}

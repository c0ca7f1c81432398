namespace Drovnik;

/// <summary>
/// Decides what each side sees. A few times a second it looks from every unit and building of every playing
/// side, hides from the viewer what he doesn't see, and shrouds the ground. Its answers are the one rule of
/// visibility for the whole game.
/// </summary>
public sealed class FogOfWar : Component
{
    private readonly VisionField[] _fields = new VisionField[Teams.Count];
    private readonly bool[] _playing = new bool[Teams.Count];
    private GameConfig? _config;
    private UnitRegistry? _units;
    private BuildingRegistry? _buildings;
    private HeightField? _ground;
    private FogShroud? _shroud;
    private float _timer;
    /// <summary>The viewer watches the whole battlefield.</summary>
    private bool _showsAll;

    public FogOfWar()
    {
        Array.Fill(_playing, true);
        MakeFields(1f, 16f);
    }

    /// <summary>Whether there is fog at all; taken from the tuning record at each new round.</summary>
    public bool Active { get; private set; } = true;

    /// <summary>Whether the match has fog whatever the tuning record says.</summary>
    public Func<bool> IsRule { get; set; } = static () => false;

    private bool IsWanted => _config?.FogOfWar != false || IsRule();

    /// <summary>The side whose view is shown.</summary>
    public Team Viewer { get; private set; }

    /// <summary>Sweeps since the round began.</summary>
    public int Sweeps { get; private set; }

    public int ShroudTriangles => _shroud?.Triangles ?? 0;

    public void Initialize(GameConfig config, UnitRegistry? units, BuildingRegistry? buildings, HeightField ground,
        MaterialLibrary materials, Team viewer)
    {
        _config = config;
        _units = units;
        _buildings = buildings;
        _ground = ground;
        Viewer = viewer;
        _shroud = new FogShroud(Owner, ground, materials.Shroud, config);
        if (units != null)
            units.UnitEntered += ShowIfSeen;
        if (buildings != null)
            buildings.BuildingPlaced += ShowIfSeen;
        Resize();
    }

    /// <summary>The map whose trees and landmarks lie in the dark like the ground under them, and other things that do so.</summary>
    public void SetScenery(MapGenerator? map, SceneObject? others = null)
    {
        if (_shroud == null)
            return;
        _shroud.Scenery = map;
        _shroud.Others = others;
        _shroud.Redraw();
    }

    /// <summary>Forgets everything, for a battlefield of another size.</summary>
    public void Resize()
    {
        if (_config == null || _ground == null)
            return;
        MakeFields(MathF.Max(_ground.PlayHalfSize + 12f, 0.46f * _ground.Size), _config.FogCellSize);
        ResetForNewRound();
    }

    public void ResetForNewRound()
    {
        Active = IsWanted;
        _showsAll = false;
        foreach (VisionField field in _fields)
        {
            field.Clear();
            if (!Active)
                field.RevealAll();
        }
        _shroud?.Reset(_fields[0], Active);
        if (!Active)
            ShowUnits();
        Sweeps = 0;
        _timer = 0f;
        Sweep();
        ForgetBuildings();
    }

    /// <summary>Shows the viewer the whole battlefield until the next round; the other sides see no more than before.</summary>
    public void ShowAll()
    {
        _showsAll = true;
        Of(Viewer).RevealAll();
        _shroud?.Redraw();
        Sweep();
    }

    /// <summary>When the player has switched the fog in a running round, all that was explored is forgotten.</summary>
    public void FollowSettings()
    {
        if (IsWanted == Active)
            return;
        bool showsAll = _showsAll;
        ResetForNewRound();
        if (showsAll)
            ShowAll();
    }

    /// <summary>Only playing sides are swept; the viewer always is.</summary>
    public void SetPlayingSides(Func<Team, bool>? playing)
    {
        if (playing == null)
            return;
        for (int team = 0; team < Teams.Count; team++)
            _playing[team] = playing((Team)team);
    }

    public void SetViewer(Team viewer)
    {
        if (viewer == Viewer)
            return;
        Viewer = viewer;
        _shroud?.Redraw();
        Sweep();
        ForgetBuildings();
    }

    protected override void Update()
    {
        long stamp = PerfProbe.Begin();
        Tick(Time.Delta);
        PerfProbe.End(PerfProbe.Sys.Fog, stamp);
    }

    public void Tick(float dt)
    {
        if (_config == null)
            return;
        _timer -= dt;
        if (_timer > 0f)
            return;
        _timer = MathF.Max(_config.FogUpdateInterval, 0.02f);
        Sweep();
    }

    /// <summary>Looks around for every playing side and shows the viewer the result.</summary>
    public void Sweep()
    {
        if (_units == null)
            return;
        if (Active)
        {
            for (int team = 0; team < Teams.Count; team++)
                if (team == (int)Viewer ? !_showsAll : _playing[team])
                    Look((Team)team);
            ApplyVisibility();
            _shroud?.Draw(Of(Viewer));
        }
        Sweeps++;
    }

    // ---- questions

    public VisionField Of(Team team) => _fields[(int)Teams.Clamp(team)];

    /// <summary>The side sees the point now.</summary>
    public bool CanSee(Team team, Vector3 point) => !Active || Of(team).IsVisible(point);

    /// <summary>The viewer sees the point now.</summary>
    public bool IsShown(Vector3 point) => CanSee(Viewer, point);

    /// <summary>The side has seen the point at least once.</summary>
    public bool HasExplored(Team team, Vector3 point) => !Active || Of(team).IsExplored(point);

    /// <summary>The unit is the side's own, or in its sight.</summary>
    public bool CanTouch(Team team, UnitController? unit) =>
        unit != null && (unit.Team == team || CanSee(team, unit.Position));

    // ---- looking

    private void Look(Team team)
    {
        VisionField field = Of(team);
        field.BeginPass();
        IReadOnlyList<UnitController> units = _units!.Of(team);
        for (int i = 0; i < units.Count; i++)
            if (units[i] is { IsDead: false } unit)
                field.Reveal(unit.Position, unit.Profile.VisionRange);

        if (_buildings == null)
            return;
        bool hasRadar = TechTree.HasRadar(_buildings, team);
        IReadOnlyList<BuildingController> buildings = _buildings.Of(team);
        for (int i = 0; i < buildings.Count; i++)
        {
            // A site sees nothing until a builder has begun it: it would be a scout that costs nothing.
            if (buildings[i] is not { IsAlive: true, ConstructionProgress: > 0f } building)
                continue;
            float radius = building.Profile.VisionRange;
            if (!building.IsOperational)
                radius *= 0.5f;
            if (!building.IsPowered)
                radius *= 0.6f;
            field.Reveal(building.Position, radius);
            if (hasRadar && building is { IsOperational: true, IsPowered: true, Profile.Kind: BuildingKind.RadarStation })
                field.Reveal(building.Position, _config!.RadarRevealRadius);
        }
    }

    /// <summary>Hostile units are shown while seen, hostile buildings from the first time on that they are seen themselves.</summary>
    private void ApplyVisibility()
    {
        VisionField seen = Of(Viewer);
        foreach (Team team in Teams.All)
        {
            if (!Teams.AreHostile(Viewer, team))
                continue;
            IReadOnlyList<UnitController> units = _units!.Of(team);
            for (int i = 0; i < units.Count; i++)
                units[i].SetVisible(seen.IsVisible(units[i].Position));
            if (_buildings == null)
                continue;
            IReadOnlyList<BuildingController> buildings = _buildings.Of(team);
            for (int i = 0; i < buildings.Count; i++)
                if (buildings[i].IsHidden && seen.IsVisible(buildings[i].Position))
                    buildings[i].SetVisible(true);
        }
    }

    private void ShowUnits()
    {
        foreach (Team team in Teams.All)
            foreach (UnitController unit in _units?.Of(team) ?? [])
                unit.SetVisible(true);
    }

    /// <summary>Leaves of the hostile buildings only those that are in sight.</summary>
    private void ForgetBuildings()
    {
        foreach (Team team in Teams.All)
            foreach (BuildingController building in _buildings?.Of(team) ?? [])
                ShowIfSeen(building);
    }

    private void ShowIfSeen(BuildingController building) =>
        building.SetVisible(!Teams.AreHostile(Viewer, building.Team) || IsShown(building.Position));

    /// <summary>A unit that leaves its factory in the dark would flash up there until the next sweep.</summary>
    private void ShowIfSeen(UnitController unit) =>
        unit.SetVisible(!Teams.AreHostile(Viewer, unit.Team) || IsShown(unit.Position));

    private void MakeFields(float half, float cell)
    {
        for (int team = 0; team < Teams.Count; team++)
            _fields[team] = new VisionField(half, cell);
    }

    protected override void Destroyed() => _shroud?.Dispose();
}

namespace Drovnik;

/// <summary>
/// Where a building may stand, and the ghost with which the local player picks the spot. The rules are the same for
/// players, machine sides and the authority that carries an order out.
/// </summary>
public sealed partial class BuildingPlacement : Component
{
    private const float RotationStep = 45f;

    private GameConfig _config = null!;
    private BuildingRegistry _registry = null!;
    private UnitRegistry _units = null!;
    private Economy _economy = null!;
    private HeightField _ground = null!;
    private Team _team;

    /// <summary>A quarter turn's multiple, with which new placements begin.</summary>
    private float _defaultYaw;

    /// <summary>The ghost moved or turned, began or ended, or its status may have changed.</summary>
    public event Action? Changed;

    public bool IsActive { get; private set; }
    public BuildingKind Kind { get; private set; } = BuildingKind.None;
    public BuildingProfile Profile => BuildingProfile.For(Kind);
    public PlacementStatus Status { get; private set; }

    /// <summary>The ghost hangs under the mouse, so a click there builds it.</summary>
    public bool FollowsMouse { get; private set; }

    /// <summary>On the ground.</summary>
    public Vector3 Position { get; private set; }
    public float Yaw { get; private set; }

    /// <summary>What a drill would earn here.</summary>
    public DrillYield Yield { get; private set; }

    /// <summary>Who gets the order to build; one who would begin sooner may go in his place.</summary>
    public UnitController? Builder { get; private set; }
    public bool IsValid => IsActive && Status == PlacementStatus.Ok;

    public string StatusText => Status switch
    {
        PlacementStatus.Ok => Loc.Get(FollowsMouse ? "place.ok.click" : "place.ok"),
        PlacementStatus.OutOfArea => Loc.Get("place.far"),
        PlacementStatus.NotEnoughCredits => Loc.Get("place.credits"),
        PlacementStatus.Water => Loc.Get("place.water"),
        PlacementStatus.Uneven => Loc.Get("place.steep"),
        PlacementStatus.Blocked => Loc.Get("place.blocked"),
        PlacementStatus.NoBuilder => Loc.Get("place.nodozer"),
        _ => TechTree.CanBuild(_registry, _team, Kind, out string reason) ? Loc.Get("place.noroom") : reason,
    };

    /// <summary>What the spot yields, for drills; else empty.</summary>
    public string HintText
    {
        get
        {
            if (!IsActive || !Profile.ExtractsOre)
                return "";
            string more = !Yield.OnOre ? Loc.Get("place.noore")
                : Yield.Sharing > Math.Max(1, Profile.DrillsPerSeam) ? Loc.F("place.shared", Yield.Sharing)
                : Loc.Get("place.onore");
            return Loc.F("place.here", OreExtractor.FormatRate(Yield.Total)) + "  ·  " + more;
        }
    }

    public void Initialize(GameConfig config, BuildingRegistry registry, ModelLibrary? models, MaterialLibrary? materials,
        HeightField ground, Team side, UnitRegistry units, Economy economy)
    {
        _config = config;
        _registry = registry;
        _ground = ground;
        _team = side;
        _units = units;
        _economy = economy;
        BuildGhost(models, materials);
    }

    /// <summary>Shows the ghost ahead of the builder, else beside the base; false when the side can't build the kind yet.</summary>
    public bool Begin(BuildingKind kind, UnitController? builder = null)
    {
        if (!TechTree.CanBuild(_registry, _team, kind))
            return false;
        Builder = ConstructionCorps.CanBuild(builder) ? builder : null;
        Kind = kind;
        IsActive = true;
        FollowsMouse = false;
        Yaw = _defaultYaw;
        DressGhost();
        MoveToRoomNear(StartingPoint());
        return true;
    }

    public void MoveTo(Vector3 point)
    {
        if (!IsActive)
            return;
        float half = _ground.PlayHalfSize, x = Math.Clamp(point.X, -half, half), z = Math.Clamp(point.Z, -half, half);
        Position = new Vector3(x, _ground.Height(x, z), z);
        Status = Evaluate(Position);
        Yield = Profile.ExtractsOre ? OreExtractor.Estimate(Profile, Position, _registry, null) : default;
        PoseGhost();
        Changed?.Invoke();
    }

    /// <summary>
    /// Moves the ghost to the point, or to the nearest ground where there is room and a lane around it, if there is any
    /// near. A drill goes to ore.
    /// </summary>
    public void MoveToRoomNear(Vector3 start)
    {
        if (!Profile.ExtractsOre || !FindRoom(start, onOre: true, out Vector3 place))
            FindRoom(start, onOre: false, out place);
        MoveTo(place);
    }

    public void Rotate()
    {
        if (!IsActive)
            return;
        Yaw = (Yaw + RotationStep) % 360f;
        MoveTo(Position);
    }

    public void FollowMouse(bool follows)
    {
        if (follows == FollowsMouse)
            return;
        FollowsMouse = follows;
        Changed?.Invoke();
    }

    public void SetTeam(Team side)
    {
        if (side == _team)
            return;
        Cancel();
        _team = side;
    }

    public void SetDefaultYaw(float yaw) => _defaultYaw = Numbers.Repeat(Numbers.Round(yaw / 90f) * 90f, 360f);

    public void Cancel()
    {
        if (!IsActive)
            return;
        Builder = null;
        IsActive = false;
        Kind = BuildingKind.None;
        HideGhost();
        Changed?.Invoke();
    }

    /// <summary>Ground, credits, builders and the buildings that this one needs may change while the ghost stands still.</summary>
    protected override void Update()
    {
        if (IsActive && Evaluate(Position) != Status)
            MoveTo(Position);
    }

    /// <summary>The rule for the ground, and then the side's means.</summary>
    private PlacementStatus Evaluate(Vector3 centre)
    {
        PlacementStatus status = EvaluateGround(centre, spacing: -1f);
        if (status != PlacementStatus.Ok)
            return status;
        if (!TechTree.CanBuild(_registry, _team, Kind))
            return PlacementStatus.NoSlot;
        if (_config.RequireBuilders && !FindBuilder())
            return PlacementStatus.NoBuilder;
        return _economy.CanAfford(_team, Profile.Credits) ? PlacementStatus.Ok : PlacementStatus.NotEnoughCredits;
    }

    /// <summary>Keeps the builder while it lives, else looks for another.</summary>
    private bool FindBuilder()
    {
        if (!ConstructionCorps.CanBuild(Builder))
            Builder = ConstructionCorps.FindForQueue(_units, _registry, _team, Position);
        return Builder != null;
    }

    private PlacementStatus EvaluateGround(Vector3 centre, float spacing) =>
        Evaluate(Profile, centre, Yaw, _registry, _ground, _config, spacing);

    private bool FindRoom(Vector3 start, bool onOre, out Vector3 point)
    {
        float lane = _config.AIBuildingLane;
        foreach (Vector3 place in new Rings(start, rings: 12, spokes: 12, spacing: 4f))
        {
            point = place;
            if ((!onOre || OreExtractor.Estimate(Profile, place, _registry, null).OnOre)
                && EvaluateGround(place, lane) == PlacementStatus.Ok)
                return true;
        }
        point = start;
        return false;
    }

    private Vector3 StartingPoint()
    {
        if (Builder != null)
            return Builder.Position + Builder.Movement.Heading * (Profile.BoundingRadius + 6f);
        Vector3 point = Vector3.Zero;
        if (_registry.BuildAreaAnchor(_team) is { } anchor)
        {
            Vector2 side = BuildingRegistry.Axis(anchor.Yaw) * (Profile.BoundingRadius + 12f);
            point = anchor.Position + new Vector3(side.X, 0f, side.Y);
        }
        return point;
    }
}

namespace Drovnik;

/// <summary>
/// Moves one unit: on the ground, in the air, or towards the pose that the host reports.
/// Points on the ground are (x, z) pairs. Orders and state are here, the ways of moving in the other files.
/// </summary>
public sealed partial class UnitMovement : Component
{
    /// <summary>The part of a unit's radius that stays out of buildings.</summary>
    private const float CollisionRadius = 0.62f;

    /// <summary>Metres that whoever hovers or flies keeps off the map's edge.</summary>
    private const float WorldMargin = 6f;

    private UnitProfile _profile = UnitProfile.Template(UnitKind.Vanguard);
    private GameConfig _config = null!;
    private HeightField _ground = null!;
    private ObstacleField? _obstacles;
    private UnitRegistry? _registry;
    private BuildingRegistry? _buildings;

    private Vector2 _destination;
    private Vector2 _formationFacing = Vector2.UnitY;
    private bool _hasOrder;
    private float _paceCap;

    private float _speed;
    private float _yaw;
    private Vector2 _heading = Vector2.UnitY;

    /// <summary>Metres a second, forwards.</summary>
    public float Speed => _speed;

    /// <summary>Degrees a second in the last tick, to the right.</summary>
    public float TurnRate { get; private set; }

    /// <summary>Degrees; 0 faces +z, 90 faces +x.</summary>
    public float Yaw => _yaw;

    public Vector3 Heading => new(_heading.X, 0f, _heading.Y);

    public float SpeedFraction => _profile.MaxSpeed > 0f ? Numbers.Clamp01(_speed / _profile.MaxSpeed) : 0f;

    public float PaceCap => _paceCap;

    /// <summary>How often the unit had to free itself.</summary>
    public int Unsticks { get; private set; }

    public bool Flies => _profile.Flies;

    /// <summary>Metres from its middle that the unit keeps free of buildings.</summary>
    public float Clearance => _profile.Radius * CollisionRadius;

    public Vector3 Destination => new(_destination.X, 0f, _destination.Y);

    /// <summary>Under way: to a destination, or in the air on a sortie.</summary>
    public bool HasOrder => _hasOrder || MissionControlled && _mission!.Airborne;

    /// <summary>The last order ended at its destination, or as near to it as whatever stands there let the unit come.</summary>
    public bool HasArrived { get; private set; }

    public NavGrid? Nav => _registry?.Nav;

    private bool Heavy => _profile.Armour != ArmourClass.Infantry && !_profile.Flies;

    private Vector2 Position => Owner.Position.Flat();

    /// <summary>Binds the services and stands the unit on the ground where its object is, without any order.</summary>
    public void Initialize(UnitProfile profile, GameConfig? config, HeightField? ground, ObstacleField? obstacles,
        UnitRegistry? registry, float yaw)
    {
        _profile = profile;
        _config = config ?? new GameConfig();
        _ground = ground ?? throw new ArgumentNullException(nameof(ground), "a unit needs ground to stand on");
        _obstacles = obstacles;
        _registry = registry;

        _speed = 0f;
        TurnRate = 0f;
        SetYaw(yaw);
        _formationFacing = _heading;
        ClearOrder();

        Vector2 position = Position;
        _smoothNormal = _ground.Normal(position.X, position.Y);
        _airHeight = float.NaN;
        _airVelocity = Vector2.Zero;
        _loitering = false;
        _missionAltitude = null;
        Place(position);
    }

    public void SetBuildings(BuildingRegistry? buildings) => _buildings = buildings;

    public void SetMission(AirMission? mission) => _mission = mission;

    /// <summary>Sends the unit straight to a point, to face a direction of whatever length on arrival. A jet with an airfield strikes there instead.</summary>
    public void SetDestination(Vector3 worldPoint, Vector3 formationFacing)
    {
        if (!float.IsFinite(worldPoint.X + worldPoint.Z))
            return;

        _destination = worldPoint.Flat();
        HasArrived = false;
        if (MissionControlled)
        {
            _mission!.Launch(worldPoint);
            return;
        }

        Vector2 facing = formationFacing.Flat();
        _formationFacing = facing.LengthSquared() > 1e-4f ? Vector2.Normalize(facing) : _heading;
        _hasOrder = true;
        _loitering = false;
        _paceCap = 0f;
        _unstick = 0f;
        _unstickTries = 0;
        EndRoute();
        _progress.Restart(Position, _yaw);
    }

    /// <summary>Sends the unit to a point around sea and buildings.</summary>
    public void SetRoute(Vector3 worldPoint, Vector3 formationFacing) => SetRoute(worldPoint, formationFacing, worldPoint);

    /// <summary>Sends the unit to its own point on the way that its whole group takes to <paramref name="goal"/>.</summary>
    public void SetRoute(Vector3 worldPoint, Vector3 formationFacing, Vector3 goal)
    {
        SetDestination(worldPoint, formationFacing);
        if (!_hasOrder || Nav == null || _profile.Flies || _profile.Hovers)
            return;

        _route.Follow(goal.Flat());
    }

    /// <summary>Metres a second that the unit doesn't exceed under its order; 0 for no limit.</summary>
    public void SetPace(float speedCap) => _paceCap = MathF.Max(speedCap, 0f);

    public void Stop()
    {
        if (MissionControlled)
            _mission!.Abort();

        ClearOrder();
    }

    /// <summary>Goes on straight to the destination.</summary>
    public void EndRoute() => _route.End();

    public void Tick(float dt)
    {
        if (!_profile.Flies)
            TickGround(dt);
        else if (!_profile.FixedWing)
            TickHelicopter(dt);
        else if (MissionControlled)
            TickMission(dt);
        else
        {
            _mission?.SeekAirfield(dt);
            ClimbFromSortie(dt);
            TickJet(dt);
        }
    }

    /// <summary>The ground, or the sea above it.</summary>
    public float FloorUnder(float x, float z) => MathF.Max(_ground.Height(x, z), _ground.WaterLevel);

    private void Arrive()
    {
        ClearOrder();
        HasArrived = true;
    }

    private void ClearOrder()
    {
        _hasOrder = false;
        _paceCap = 0f;
        EndRoute();
    }

    private void SetYaw(float yaw)
    {
        if (yaw == _yaw)
            return;

        _yaw = yaw;
        _heading = Planar.Facing(yaw);
    }

    /// <summary>Turns towards a direction by at most a number of degrees, the shorter way round.</summary>
    private void TurnTowards(Vector2 direction, float most, float dt)
    {
        float before = _yaw;
        SetYaw(Numbers.MoveTowardsAngle(before, Planar.YawOf(direction), most));
        TurnRate = dt > 0f ? Numbers.DeltaAngle(before, _yaw) / dt : 0f;
    }

    private bool InsideWorld(Vector2 point)
    {
        float half = _ground.HalfSize - WorldMargin;
        return MathF.Abs(point.X) < half && MathF.Abs(point.Y) < half;
    }
}

namespace Drovnik;

/// <summary>Driving and walking: the way to the destination, around what stands in it, and out of a jam.</summary>
public sealed partial class UnitMovement
{
    private const float ShoreMargin = 0.55f;
    private const int MostUnsticks = 6;

    /// <summary>Hulls are longer than wide: a fighting unit that stands leaves others this part of its radius more.</summary>
    private const float StandingRoom = 0.75f;

    /// <summary>And it keeps so many of its radii from buildings.</summary>
    private const float StandingCollisionRadius = 1.2f;

    /// <summary>Whoever follows a wall turns off as soon as so many metres of his way are free, or he would pass each gap in it.</summary>
    private const float WallLookAhead = 1.5f;

    /// <summary>Near the destination, in the unit's radii: at most, and while others or something else stand there.</summary>
    private const float NearRadii = 1.3f, HeldUpRadii = 2.6f;

    /// <summary>Whoever can't get into the building in which his destination lies gives up this near to it.</summary>
    private const float NearBuilding = 10f;

    /// <summary>Seconds without getting nearer after which a unit that something holds up near its destination has arrived.</summary>
    private const float HeldUpSeconds = 3f;

    /// <summary>Seconds between two looks of a standing unit at its neighbours; one under way looks at every tick.</summary>
    private const float FeelSeconds = 0.045f;

    /// <summary>Metres a second.</summary>
    private const float DriveOutSpeed = 6f, LeaveWallSpeed = 1.2f;

    private readonly GroundRoute _route = new();
    private readonly ProgressWatch _progress = new();

    private Vector3 _smoothNormal = Vector3.UnitY;

    // Contact with a building, and the side on which to pass it.
    private Vector2 _wallNormal;
    private float _wallTimer;
    private float _wallSide = 1f;

    /// <summary>Seconds for which a unit that something else held up beside a wall follows it whatever lies ahead.</summary>
    private float _wallDetour;

    // Contact with scenery.
    private float _sceneryTimer;
    private float _scenerySide = 1f;

    // Pushed by others; and how a unit that doesn't get nearer frees itself.
    private bool _crowded;
    private Vector2 _neighbourPush;
    private float _passingSide = 1f;
    private float _feelIn;
    private float _unstick;
    private int _unstickTries;
    private float _unstickSide = 1f;

    private void TickGround(float dt)
    {
        Vector2 position = Position;

        long start = PerfProbe.Begin();
        Vector2 steer = Steer(position, dt, out float targetSpeed);
        PerfProbe.End(PerfProbe.Sys.UnitSteer, start);

        float weight = Heavy ? _config.VehicleTurnScale : 1f;
        float nimble = 1f + (Numbers.Clamp01(_profile.TurnAtSpeed) - 1f) * SpeedFraction;
        float turnRate = _profile.TurnSpeed * weight * nimble;
        TurnTowards(steer, turnRate * (_hasOrder ? 1f : 0.55f) * dt, dt);
        float rate = targetSpeed > _speed
            ? _profile.Acceleration * (Heavy ? _config.VehicleAccelerationScale : 1f)
            : BrakingRate;
        _speed = Numbers.MoveTowards(_speed, targetSpeed, rate * dt);

        start = PerfProbe.Begin();
        Vector2 push = Separate(position, dt);
        PerfProbe.End(PerfProbe.Sys.UnitSeparate, start);

        start = PerfProbe.Begin();
        Vector2 next = ResolveGround(position, position + (_heading * _speed + push) * dt);
        _wallTimer -= dt;
        next = KeepOutOfBuildings(position, next, dt);
        PerfProbe.End(PerfProbe.Sys.UnitGround, start);

        if (dt > 0f)
        {
            // A heavy vehicle must slow down to turn to a place beside it, or it circles round it for ever.
            float least = _hasOrder
                ? MathF.Min(0.3f * _profile.MaxSpeed, 0.4f * turnRate * Numbers.DegToRad * Vector2.Distance(_destination, next))
                : 0f;
            _speed = MathF.Max(MathF.Min(_speed, Vector2.Distance(position, next) / dt), least);
        }

        if (_hasOrder)
            WatchProgress(next, dt);

        start = PerfProbe.Begin();
        Place(next);
        PerfProbe.End(PerfProbe.Sys.UnitApply, start);
    }

    private float BrakingRate => _profile.Braking * (Heavy ? _config.VehicleBrakingScale : 1f);

    /// <summary>The direction to turn to, and the speed to reach.</summary>
    private Vector2 Steer(Vector2 position, float dt, out float targetSpeed)
    {
        targetSpeed = 0f;
        if (!_hasOrder)
            return _formationFacing;

        Vector2 to = _destination - position;
        float distance = to.Length();
        if (distance <= 0.45f * _profile.Radius)
        {
            Arrive();
            return _formationFacing;
        }

        if (_route.IsFollowed)
        {
            long start = PerfProbe.Begin();
            _route.Refresh(Nav, position, Clearance, _destination, dt);
            PerfProbe.End(PerfProbe.Sys.UnitRoute, start);
        }

        Vector2 way = _route.Waypoint is { } waypoint ? waypoint - position : to;
        float length = way.Length();
        way = length > 0.001f ? way / length : to / MathF.Max(distance, 1e-4f);

        Vector2 steer = Numbers.Normalize(way + 0.16f * AroundScenery(position, way, dt));
        if (_unstick > 0f)
            steer = Numbers.Normalize(0.2f * way + 0.9f * _unstickSide * Left(way));

        _wallDetour -= dt;
        if (_wallTimer > 0f && _wallDetour <= 0f && !IsInBuilding(position + MathF.Min(WallLookAhead, length) * way))
            _wallTimer = 0f;

        if (_wallTimer > 0f)
        {
            Vector2 along = 0.34f * way + 0.92f * _wallSide * Left(_wallNormal);
            if (along.LengthSquared() > 1e-4f)
                steer = Vector2.Normalize(along);
        }

        float top = _profile.MaxSpeed;
        float slowDown = MathF.Max(MathF.Max(2.5f, 0.45f * top), 1.35f * top * top / (2f * MathF.Max(BrakingRate, 1f)));
        targetSpeed = MathF.Max(Numbers.Clamp01(distance / slowDown), 0.12f)
            * Numbers.Clamp01(1.2f * Vector2.Dot(_heading, steer)) * top;
        if (_paceCap > 0f)
            targetSpeed = MathF.Min(targetSpeed, _paceCap);

        return steer;
    }

    /// <summary>The push of trees and rocks, turned sideways where they stand in the way.</summary>
    private Vector2 AroundScenery(Vector2 position, Vector2 way, float dt)
    {
        _sceneryTimer -= dt;
        Vector2 push = _obstacles?.Repulsion(position, _profile.Radius, _config.ObstacleAvoidStrength) ?? Vector2.Zero;
        float against = Vector2.Dot(push, way);
        if (against >= 0f || push.LengthSquared() <= 1e-6f)
            return push;

        Vector2 across = push - way * against;
        if (_sceneryTimer <= 0f)
            _scenerySide = across.LengthSquared() <= 1e-4f ? 1f : SideOf(way, across);

        // The side holds for as long as the unit presses on.
        _sceneryTimer = 0.5f;
        return 0.25f * across + push.Length() * _scenerySide * Left(way);
    }

    /// <summary>It can move up a little for others; whoever works must stay close to what it works at.</summary>
    private bool StandsAtEase => !_hasOrder && _profile.Armed;

    private Vector2 Separate(Vector2 position, float dt)
    {
        _feelIn -= dt;
        if (_hasOrder || _feelIn <= 0f)
            FeelNeighbours();

        Vector2 push = _neighbourPush;
        if (_hasOrder)
            return StepAside(push);

        if (_obstacles != null)
            push += _obstacles.Repulsion(position, _profile.Radius, 0.6f * _config.ObstacleAvoidStrength);

        return push;
    }

    private void FeelNeighbours()
    {
        float room = StandsAtEase ? StandingRoom * _profile.Radius : 0f;
        _neighbourPush = _registry?.Separation(this, _profile.Radius, _config.SeparationStrength, room) ?? Vector2.Zero;
        _crowded = _neighbourPush.LengthSquared() > 0.04f;
        _feelIn = FeelSeconds;
    }

    /// <summary>Whoever is held up by others passes beside them. Pushed back alone, it would shove them along before it.</summary>
    private Vector2 StepAside(Vector2 push)
    {
        float against = Vector2.Dot(push, _heading);
        if (against >= 0f)
            return push;

        // Pushed from straight ahead it keeps to its side, or it would tremble.
        float across = Vector2.Dot(push, Left(_heading));
        if (MathF.Abs(across) > 0.3f * push.Length())
            _passingSide = MathF.Sign(across);
        return push - 2f * against * _passingSide * Left(_heading);
    }

    /// <summary>Takes the step, or slides along the shore, or stays.</summary>
    private Vector2 ResolveGround(Vector2 from, Vector2 to)
    {
        if (Walkable(to))
            return to;

        Vector2 alongX = new(to.X, from.Y);
        if (Walkable(alongX))
            return alongX;

        Vector2 alongZ = new(from.X, to.Y);
        if (Walkable(alongZ))
            return alongZ;

        _speed *= 0.4f;
        return from;
    }

    private bool Walkable(Vector2 point) =>
        _profile.Hovers ? InsideWorld(point) : _ground.IsWalkable(point.X, point.Y, ShoreMargin);

    private bool IsInBuilding(Vector2 point) =>
        _buildings != null && _buildings.PushOut(point.X, point.Y, Clearance, out _, out _);

    private Vector2 KeepOutOfBuildings(Vector2 from, Vector2 to, float dt)
    {
        float room = StandsAtEase ? StandingCollisionRadius * _profile.Radius : Clearance;
        if (_buildings == null || !_buildings.PushOut(to.X, to.Y, room, out Vector2 outside, out Vector2 normal))
            return to;

        if (StandsAtEase)
        {
            (Vector2 roomier, Vector2 wall) = (outside, normal);
            if (!_buildings.PushOut(to.X, to.Y, Clearance, out outside, out normal))
                return LeaveWall(from, to, roomier, wall, dt);
        }

        if (_wallTimer <= 0f)
        {
            Vector2 way = _hasOrder ? Numbers.Normalize((_route.Waypoint ?? _destination) - to) : Vector2.Zero;
            _wallSide = SideOf(normal, way);
        }

        _wallNormal = normal;
        _wallTimer = 0.6f;
        // Nobody gets in by himself; whom a new building has covered is driven out, not thrown.
        return Walkable(outside) ? MoveTowards(to, outside, Vector2.Distance(from, to) + DriveOutSpeed * dt) : from;
    }

    /// <summary>Makes room for the ends of a standing hull, unless another building or the sea takes it.</summary>
    private Vector2 LeaveWall(Vector2 from, Vector2 to, Vector2 roomier, Vector2 wall, float dt)
    {
        if (IsInBuilding(roomier) || !Walkable(roomier))
            return to;

        float left = Vector2.Dot(to - from, wall);
        return MoveTowards(to, roomier, MathF.Max(LeaveWallSpeed * dt - left, 0f));
    }

    /// <summary>On its way, and nothing has held it up under this order.</summary>
    public bool GetsNearer => _hasOrder && _unstickTries == 0 && _progress.Idle < HeldUpSeconds;

    /// <summary>Notices that the unit no longer gets nearer. It then tries another way, and at last gives up.</summary>
    private void WatchProgress(Vector2 position, float dt)
    {
        if (_unstick > 0f)
        {
            _progress.StartWindow(position, _yaw);
            _unstick -= dt;
            return;
        }

        float distance = Vector2.Distance(position, _destination);
        bool stalled = _progress.HasStalled(position, _yaw, _route.MetresLeft ?? distance, _route.MetresLeft != null, dt);
        bool near = IsNear(distance);
        bool heldUp = _crowded || _wallTimer > 0f || _sceneryTimer > 0f;
        if (stalled || _progress.Idle >= 15f || heldUp && near && _progress.Idle >= HeldUpSeconds)
            Free(near);
    }

    private bool IsNear(float distance) =>
        distance < MathF.Max(2f, (_crowded ? HeldUpRadii : NearRadii) * _profile.Radius)
        || distance < NearBuilding && _progress.Idle >= HeldUpSeconds && IsInBuilding(_destination);

    private void Free(bool near)
    {
        Unsticks++;
        _progress.Forgive();
        if (near)
        {
            Arrive();
            return;
        }

        if (_unstickTries >= MostUnsticks)
        {
            ClearOrder();
            return;
        }

        _unstickTries++;
        if (_wallTimer > 0f)
        {
            _wallSide = -_wallSide;
            _wallTimer = _wallDetour = 2.5f;
        }
        else
        {
            _unstickSide = -_unstickSide;
            _unstick = 1.1f;
        }
    }

    /// <summary>Puts the unit's object at a point: aircraft at their height, others on the ground and leaning with it.</summary>
    private void Place(Vector2 point, float dt = 0f)
    {
        if (_profile.Flies)
        {
            Owner.Place(new Vector3(point.X, AirHeight(point, dt), point.Y), Numbers.Yaw(_yaw));
            return;
        }

        float height = _ground.Height(point.X, point.Y);
        float afloat = _ground.WaterLevel + 0.15f;
        Vector3 normal;
        if (_profile.Hovers && height < afloat)
        {
            height = afloat;
            normal = Vector3.UnitY;
        }
        else
            normal = _ground.Normal(point.X, point.Y);

        _smoothNormal = Numbers.Normalize(Numbers.SlerpDirection(_smoothNormal, normal, 0.18f));
        Owner.Place(new Vector3(point.X, height, point.Y), Lean(_smoothNormal) * Numbers.Yaw(_yaw));
    }

    /// <summary>Seven tenths of the turn from upright to the ground's normal.</summary>
    private static Quaternion Lean(Vector3 normal)
    {
        float flat = normal.Flat().Length();
        if (flat < 1e-5f)
            return Quaternion.Identity;

        (float sin, float cos) = MathF.SinCos(0.35f * MathF.Atan2(flat, normal.Y));
        return new(normal.Z / flat * sin, 0f, -normal.X / flat * sin, cos);
    }

    private static Vector2 Left(Vector2 direction) => new(-direction.Y, direction.X);

    /// <summary>1 or -1: on which side of a direction another one points.</summary>
    private static float SideOf(Vector2 direction, Vector2 other) =>
        direction.X * other.Y - direction.Y * other.X < 0f ? -1f : 1f;
}

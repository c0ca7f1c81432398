namespace Drovnik;

/// <summary>Helicopters, which hover; jets, which can't; and the glide of a client's units after the host's.</summary>
public sealed partial class UnitMovement
{
    private const float Gravity = 9.81f;

    /// <summary>Metres from which a client's unit jumps to its pose instead of gliding there.</summary>
    private const float TeleportDistance = 7f;

    private AirMission? _mission;

    /// <summary>The height above ground that a sortie commands; null for a free jet at its usual height.</summary>
    private float? _missionAltitude;
    private Vector2 _airVelocity;

    /// <summary>The smoothed height above the world's origin; not a number before the first placement.</summary>
    private float _airHeight = float.NaN;

    /// <summary>Seconds in the air, for the gentle bob.</summary>
    private float _bob;
    private Vector2 _loiter;
    private bool _loitering;
    private float _netSmoothing = 16f;

    public bool MissionControlled => _mission is { Active: true };

    /// <summary>The height above ground that an aircraft flies at.</summary>
    public float MissionAltitude => _missionAltitude ?? _profile.CruiseAltitude;

    /// <summary>On a client: a jet's height as the host reports it; a free jet flies at its usual height.</summary>
    public void SetMirrorSortie(bool free, float altitude) => _missionAltitude = free ? null : altitude;

    public void SetNetworkSmoothing(float rate) => _netSmoothing = Math.Clamp(rate, 4f, 30f);

    /// <summary>On a client: glides towards the host's pose, or jumps there when it is far.</summary>
    public void NetworkDrive(float x, float z, float yaw, float dt)
    {
        Vector2 position = Position;
        Vector2 target = new(x, z);
        Vector2 next = target;
        float facing = yaw;
        if (dt > 0f && Vector2.Distance(position, target) <= MathF.Max(TeleportDistance, 0.6f * _profile.MaxSpeed))
        {
            float blend = Numbers.Clamp01(1f - MathF.Exp(-_netSmoothing * dt));
            next = position + (target - position) * blend;
            facing = _yaw + Numbers.DeltaAngle(_yaw, yaw) * blend;
        }

        float turned = Numbers.DeltaAngle(_yaw, facing);
        SetYaw(facing);
        _speed = dt > 0f ? MathF.Min(Vector2.Distance(position, next) / dt, 1.5f * _profile.MaxSpeed) : 0f;
        TurnRate = dt > 0f ? turned / dt : 0f;
        ClearOrder();
        Place(next, dt);
    }

    private void TickHelicopter(float dt)
    {
        Vector2 position = Position;
        Vector2 wanted = Vector2.Zero;
        if (_hasOrder)
        {
            Vector2 to = _destination - position;
            float distance = to.Length();
            if (distance <= MathF.Max(0.8f, 0.5f * _profile.Radius))
                Arrive();
            else
            {
                float top = _profile.MaxSpeed;
                float slowDown = 1.2f * top * top / (2f * MathF.Max(1f, _profile.Braking));
                wanted = to / distance * MathF.Max(top * Numbers.Clamp01(distance / MathF.Max(1f, slowDown)), 1.2f);
            }
        }

        Vector2 push = 2.5f * Crowd();
        if (_hasOrder && HoversAside(push, dt))
            Arrive();
        wanted += push;
        float rate = wanted.LengthSquared() > _airVelocity.LengthSquared() ? _profile.Acceleration : _profile.Braking;
        _airVelocity = MoveTowards(_airVelocity, wanted, rate * dt);
        _speed = _airVelocity.Length();

        Vector2 facing = _speed > 1.5f ? _airVelocity : _formationFacing;
        Vector2 next = position + _airVelocity * dt;
        if (!InsideWorld(next))
        {
            _airVelocity = Vector2.Zero;
            _speed = 0f;
            next = position;
            facing = _formationFacing;
        }

        TurnTowards(facing, _profile.TurnSpeed * dt, dt);
        _bob += dt;
        Place(next, dt);
    }

    /// <summary>Others hover at the destination: for three seconds they have kept the helicopter from getting nearer.</summary>
    private bool HoversAside(Vector2 push, float dt)
    {
        _progress.HasStalled(Position, _yaw, Vector2.Distance(Position, _destination), false, dt);
        return _progress.Idle >= 3f && push.LengthSquared() > 0.04f && _speed < 0.4f * _profile.MaxSpeed;
    }

    /// <summary>A jet without an airfield: it flies to its destination and circles there.</summary>
    private void TickJet(float dt)
    {
        if (dt <= 0f)
            return;

        Vector2 position = Position;
        float cruise = _profile.MaxSpeed * _config.JetCruiseFraction;
        float orbit = MathF.Max(_config.JetOrbitMin, cruise / MathF.Max(_profile.TurnSpeed * Numbers.DegToRad, 0.1f) * 1.6f);

        float targetSpeed = _hasOrder ? _profile.MaxSpeed : cruise;
        Vector2 way;
        if (_hasOrder && Vector2.Distance(position, _destination) > 1.1f * orbit)
            way = Numbers.Normalize(_destination - position);
        else
        {
            if (_hasOrder)
            {
                Arrive();
                (_loiter, _loitering) = (_destination, true);
            }
            else if (!_loitering)
                (_loiter, _loitering) = (position + _heading * orbit, true);

            way = AroundOrbit(position, orbit);
        }

        way = AwayFromCrowd(way);
        if (!InsideWorld(position + _heading * (1.5f * orbit)))
            way = Numbers.Normalize(-position);

        BankTowards(way, 1f, dt);
        float bleed = TurnShare * _config.JetTurnBleed;
        targetSpeed = MathF.Max(_profile.MaxSpeed * _config.JetMinSpeedFraction, targetSpeed * (1f - bleed));
        _speed = Numbers.MoveTowards(_speed, targetSpeed, (_speed < targetSpeed ? _profile.Acceleration : _profile.Braking) * dt);

        _airVelocity = _heading * _speed;
        Vector2 next = position + _airVelocity * dt;
        _bob += dt;
        Place(InsideWorld(next) ? next : position, dt);
    }

    /// <summary>Along the circle, pulled in from outside it and pushed out from inside.</summary>
    private Vector2 AroundOrbit(Vector2 position, float orbit)
    {
        Vector2 outward = position - _loiter;
        float distance = outward.Length();
        outward = distance < 0.01f ? -_heading : outward / distance;
        float pull = Math.Clamp((distance - orbit) / orbit, -1f, 1f);
        return Numbers.Normalize(Left(outward) - 1.4f * pull * outward);
    }

    private void TickMission(float dt)
    {
        if (dt <= 0f)
            return;

        Vector2 position = Position;
        AirMission.Command command = _mission!.Tick(dt, position.X, position.Y, _yaw, _speed);
        Place(command.Parked ? Taxi(command, position, dt) : FlySortie(command, position, dt), dt);
    }

    private Vector2 Taxi(in AirMission.Command command, Vector2 position, float dt)
    {
        Vector2 to = command.Pad - position;
        float distance = to.Length();
        Vector2 way = distance > 0.01f ? to / distance : Vector2.Zero;
        float targetSpeed = distance > 0.4f ? MathF.Min(_config.JetTaxiSpeed, MathF.Max(0.8f, 1.5f * distance)) : 0f;
        _speed = Numbers.MoveTowards(_speed, targetSpeed, 6f * dt);

        float heading = distance > 2f ? Planar.YawOf(way) : command.Heading;
        float before = _yaw;
        SetYaw(Numbers.MoveTowardsAngle(before, heading, MathF.Max(30f, 0.3f * _profile.TurnSpeed) * dt));
        TurnRate = Numbers.DeltaAngle(before, _yaw) / dt;

        _airVelocity = way * _speed;
        _missionAltitude = Numbers.MoveTowards(MissionAltitude, ParkedAltitude, 6f * dt);
        return _speed * dt >= distance ? command.Pad : position + _airVelocity * dt;
    }

    private Vector2 FlySortie(in AirMission.Command command, Vector2 position, float dt)
    {
        Vector2 to = command.SteerTo - position;
        Vector2 way = to.LengthSquared() < 0.01f * 0.01f ? _heading : Vector2.Normalize(to);
        if (!command.OnGround)
            way = AwayFromCrowd(way);

        BankTowards(way, Math.Clamp(command.TurnScale, 0.05f, 1f), dt);

        float targetSpeed, rate;
        if (command.OnGround)
        {
            targetSpeed = command.Speed;
            rate = _speed < targetSpeed ? _profile.Acceleration * _config.JetTakeoffAccel : 0.5f * _profile.Braking;
            _missionAltitude = Numbers.MoveTowards(MissionAltitude, ParkedAltitude, 6f * dt);
        }
        else
        {
            float bleed = TurnShare * _config.JetTurnBleed;
            float slowest = _profile.MaxSpeed * _config.JetMinSpeedFraction * 0.8f;
            targetSpeed = MathF.Max(command.Speed * (1f - bleed), slowest);
            rate = _speed < targetSpeed ? _profile.Acceleration : _profile.Braking;

            float altitude = MathF.Max(ParkedAltitude, command.Altitude);
            float climb = ClimbRate;
            if (altitude < MissionAltitude)
                climb = MathF.Max(climb, 3f);
            _missionAltitude = Numbers.MoveTowards(MissionAltitude, altitude, climb * dt);
        }

        _speed = Numbers.MoveTowards(_speed, MathF.Max(targetSpeed, 0f), rate * dt);
        _airVelocity = _heading * _speed;
        _bob += dt;

        // At the map's edge it slides along until it has turned: a jet can't stand still in the air.
        float edge = _ground.HalfSize - WorldMargin;
        return Vector2.Clamp(position + _airVelocity * dt, new Vector2(-edge), new Vector2(edge));
    }

    private float ParkedAltitude => 0.3f * _profile.Radius;

    /// <summary>Stands a jet that has just entered play on the ground of its airfield.</summary>
    public void StandOnWheels()
    {
        _missionAltitude = ParkedAltitude;
        _airHeight = float.NaN;
        Place(Position);
    }

    /// <summary>Metres a second; a slow jet has little lift.</summary>
    private float ClimbRate =>
        _config.JetClimbRate * Numbers.Clamp01(_speed / MathF.Max(_profile.MaxSpeed * _config.JetRotateFraction, 1f));

    /// <summary>A jet that has lost its airfield rises from where it is, be it the ground.</summary>
    private void ClimbFromSortie(float dt)
    {
        if (_missionAltitude is not { } altitude)
            return;
        altitude = Numbers.MoveTowards(altitude, _profile.CruiseAltitude, ClimbRate * dt);
        _missionAltitude = altitude == _profile.CruiseAltitude ? null : altitude;
    }

    private float TurnShare => Numbers.Clamp01(MathF.Abs(TurnRate) / MathF.Max(_profile.TurnSpeed, 1f));

    /// <summary>Turns no faster than the greatest bank allows at this speed.</summary>
    private void BankTowards(Vector2 way, float turnScale, float dt)
    {
        float bank = Math.Clamp(_config.JetMaxBank, 10f, 85f) * Numbers.DegToRad;
        float most = MathF.Min(_profile.TurnSpeed, MathF.Tan(bank) * Gravity * Numbers.RadToDeg / MathF.Max(_speed, 2f));
        TurnTowards(way, most * turnScale * dt, dt);
    }

    private Vector2 Crowd() => _registry?.Separation(this, _profile.Radius, _config.SeparationStrength) ?? Vector2.Zero;

    private Vector2 AwayFromCrowd(Vector2 way)
    {
        Vector2 push = Crowd();
        return push.LengthSquared() > 0.01f * 0.01f ? Numbers.Normalize(way + 0.35f * push) : way;
    }

    /// <summary>The height of an aircraft over a point, followed smoothly; it looks ahead for rising ground.</summary>
    private float AirHeight(Vector2 point, float dt)
    {
        float altitude = MissionAltitude;
        float floor = FloorUnder(point.X, point.Y);
        float target = altitude + floor;
        if (altitude > 3f)
        {
            // The higher it is, the more; or a jet that has just left the ground would leap.
            Vector2 ahead = point + _heading * 10f;
            target += MathF.Max(0f, FloorUnder(ahead.X, ahead.Y) - 1.5f - floor) * Numbers.Clamp01((altitude - 3f) / 5f);
        }

        if (float.IsNaN(_airHeight))
            _airHeight = target;

        // Near the ground a sortie keeps to the runway; higher up it glides over cliffs.
        float share = MissionControlled ? Numbers.Lerp(0.5f, 0.05f, altitude / 7f) : 0.08f;
        _airHeight += (target - _airHeight) * (1f - MathF.Pow(1f - share, 60f * dt));
        _airHeight = MathF.Max(_airHeight, floor + MathF.Min(altitude, 2f));
        return _airHeight + 0.22f * Numbers.Clamp01((altitude - 3f) / 3f) * MathF.Sin(0.05f * point.X + 1.7f * _bob);
    }

    private static Vector2 MoveTowards(Vector2 from, Vector2 to, float step)
    {
        Vector2 way = to - from;
        float length = way.Length();
        return length <= step || length == 0f ? to : from + way / length * step;
    }
}

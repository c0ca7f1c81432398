/*
 * Flies a jet's sortie as a chain of phases: parked, taking off, cruising, attack run, egress,
 * returning, landing, and parked again. Each frame Tick adds to the phase's clock and calls the
 * one method for the current phase, which returns a movement command and may call EnterPhase.
 * EnterPhase resets the clock and plans the points that the next phase flies to, so phases should
 * change only through it. Every phase off the pad also has a time limit, so a jet that misses its
 * point still moves on.
 */
namespace Drovnik;

// The phases of a sortie, and the points between which it is flown.
public sealed partial class AirMission
{
    /// <summary>How well a jet must be lined up: the cosine between its heading and the wanted direction.</summary>
    private const float LinedUpForAttack = 0.88f;
    /// <summary>
    /// Looser than for the attack: 0.75 allows about 41 degrees, 0.88 about 28.
    /// </summary>
    private const float LinedUpForLanding = 0.75f;

    /// <summary>A target within 60 degrees of the nose can still be turned at.</summary>
    private const float Ahead = 0.5f;

    /// <summary>Metres that a target may move before the way to it is planned anew.</summary>
    private const float ReplanDistance = 10f;

    /// <summary>Metres before the pad where the wheels touch the ground.</summary>
    private const float Touchdown = 7f;

    /// <summary>The attack begins at one point, leads over the aim, and ends at the other.</summary>
    private Vector2 _attackFrom;
    /// <summary>
    /// Planned with the strike and corrected during the run while the target lies ahead; its last
    /// value also sets where the egress leads.
    /// </summary>
    private Vector2 _attackDirection;
    private Vector2 _egress;

    // The way back: alongside the runway when the jet comes from the wrong side, through the gate, and in.
    private Vector2 _downwind;
    private Vector2 _gate;
    private Vector2 _final;
    /// <summary>
    /// These two record which legs of the way back are behind the jet. PlanReturn sets both anew,
    /// and a bad line-up clears the second for another round through the gate.
    /// </summary>
    private bool _downwindDone;
    private bool _gateDone;

    /// <summary>Jets land from the open side, into which they also take off: hangar and tower stand behind the pads.</summary>
    private Vector2 WayIn => -_runway;

    private float Cruise => _profile.MaxSpeed * _config.JetCruiseFraction;

    /// <summary>
    /// Speed divided by turn rate in radians, with half as much again in reserve: 30 metres a
    /// second at 60 degrees a second gives about 43. The floor of 0.2 prevents division by zero.
    /// Most distances below scale with this, so that a slow-turning jet is not sent to points it
    /// can only circle.
    /// </summary>
    private float TurnRadius =>
        MathF.Max(_config.JetOrbitMin, Cruise / MathF.Max(0.2f, _profile.TurnSpeed * Numbers.DegToRad) * 1.5f);

    private float ApproachLength => MathF.Max(45f, Cruise * _config.JetApproachSeconds);

    private float RotationSpeed => MathF.Max(3f, _profile.MaxSpeed * _config.JetRotateFraction);

    /// <summary>Moves the sortie on. <paramref name="x"/> and <paramref name="z"/> are the jet's place, <paramref name="speed"/> its speed now.</summary>
    public Command Tick(float dt, float x, float z, float yawDegrees, float speed)
    {
        PhaseTime += dt;
        Vector2 position = new(x, z);
        Vector2 heading = Planar.Facing(yawDegrees);
        // Without an active mission the jet simply holds its course, towards a point 40 metres
        // ahead of its nose.
        if (!Active)
            return Fly(position + heading * 40f, Cruise, 1f);

        return Phase switch
        {
            AirPhase.Parked => WaitOnPad(position, dt),
            AirPhase.TakingOff => TakeOff(position, speed),
            AirPhase.Cruising => FlyToAttack(position, heading),
            AirPhase.AttackRun => Attack(position, heading),
            AirPhase.Egress => Leave(position),
            AirPhase.Returning => Return(position, heading),
            _ => Land(position, speed, dt),
        };
    }

    /// <summary>
    /// Counts down the rearming and starts a waiting strike only when it has run out; an order
    /// given earlier stays pending. The command of the starting frame is still the parked one.
    /// </summary>
    private Command WaitOnPad(Vector2 position, float dt)
    {
        if (_rearm > 0f)
            _rearm -= dt;
        if (_pendingStrike is { } strike && _rearm <= 0f)
            BeginSortie(strike);

        return new Command
        {
            Parked = true,
            OnGround = true,
            SteerTo = position,
            TurnScale = 1f,
            Heading = Planar.YawOf(_runway),
            Pad = _pad,
        };
    }

    private Command TakeOff(Vector2 position, float speed)
    {
        bool rolling = speed < RotationSpeed;
        // After 20 seconds the phase ends in any case. Otherwise the jet must be fast enough to
        // leave the ground, more than a second into the phase and over 18 metres from the pad.
        if (PhaseTime > 20f || !rolling && PhaseTime > 1f && Vector2.Distance(position, _pad) > 18f)
            EnterPhase(AirPhase.Cruising);

        // The wanted speed stays a little ahead of the present one, up to cruise, and counts from
        // at least 0.5 so that the jet gets going from a standstill.
        return new Command
        {
            SteerTo = position + _runway * 100f,
            Speed = MathF.Min(Cruise, MathF.Max(speed, 0.5f) + _profile.Acceleration * _config.JetTakeoffAccel),
            Altitude = rolling ? 0f : 0.7f * _profile.CruiseAltitude,
            TurnScale = rolling ? 0.15f : 0.6f,
            OnGround = rolling,
        };
    }

    private Command FlyToAttack(Vector2 position, Vector2 heading)
    {
        if (!_hasTarget && _pendingStrike is { } strike) // called off on the runway, then sent again
            SetTarget(strike, position);
        if (!_hasTarget)
        {
            EnterPhase(AirPhase.Returning);
            // Entering the phase has just planned the way back, so this frame's command can
            // already follow it.
            return Return(position, heading);
        }

        // The stored point is where the target was at the last planning, so slow movement adds up
        // until it passes the limit.
        if (Vector2.Distance(_strike.Aim(), _strike.Point) > ReplanDistance)
            PlanStrike(position);

        float distance = Vector2.Distance(position, _attackFrom), radius = TurnRadius;
        // Close by, any heading will do; further out, the jet must already point along the attack.
        // With a radius of 40 the limits are 28 and 64 metres.
        if (distance < MathF.Max(24f, 0.7f * radius)
            || distance < 1.6f * radius && Vector2.Dot(heading, _attackDirection) > LinedUpForAttack
            || PhaseTime > 60f)
            EnterPhase(AirPhase.AttackRun);

        return Fly(_attackFrom, 0.9f * _profile.MaxSpeed, 1f);
    }

    private Command Attack(Vector2 position, Vector2 heading)
    {
        Vector2 aim = _strike.Aim();
        Vector2 way = Numbers.Normalize(aim - position);
        // The direction is frozen once the target leaves the cone ahead. If it kept pointing at
        // the target, the distance flown past it, measured below, could never become positive and
        // only the clock would end the run.
        if (Vector2.Dot(heading, way) > Ahead)
            _attackDirection = way;
        if (Vector2.Dot(position - aim, _attackDirection) > 12f || PhaseTime > 12f)
            EnterPhase(AirPhase.Egress);

        // Steering at a point 60 metres beyond the aim carries the jet over the target instead of
        // letting it circle there.
        Command command = Fly(aim + _attackDirection * 60f, _profile.MaxSpeed, 0.8f);
        // PassAltitude is a factor on the cruising altitude, not a height in metres.
        command.Altitude *= _profile.PassAltitude;
        return command;
    }

    private Command Leave(Vector2 position)
    {
        // The burst may run on for a quarter of a second after the pass.
        if (PhaseTime > 0.25f)
            _owner.Combat.EndBurst();
        if (Vector2.Distance(position, _egress) < MathF.Max(20f, 0.6f * TurnRadius) || PhaseTime > 14f)
            EnterPhase(AirPhase.Returning);

        return Fly(_egress, _profile.MaxSpeed, 1f);
    }

    /// <summary>
    /// Flies up to three legs, one a time: alongside the runway, the gate, then the final point,
    /// where landing begins only if the heading fits.
    /// </summary>
    private Command Return(Vector2 position, Vector2 heading)
    {
        float capture = MathF.Max(22f, 1.6f * TurnRadius);
        Vector2 leg;
        if (!_downwindDone)
        {
            leg = _downwind;
            _downwindDone = Vector2.Distance(position, leg) < capture;
        }
        else if (!_gateDone)
        {
            leg = _gate;
            _gateDone = Vector2.Distance(position, leg) < capture;
        }
        else
        {
            leg = _final;
            float distance = Vector2.Distance(position, leg);
            bool linedUp = Vector2.Dot(heading, WayIn) > LinedUpForLanding;
            // Between 0.8 and the full capture distance the jet may still line up; closer than
            // that and askew, it goes back to the gate. A radius of 20 makes these 25.6 and 32
            // metres.
            if (distance < capture && linedUp)
                EnterPhase(AirPhase.Landing);
            else if (distance < 0.8f * capture)
                _gateDone = false;
        }

        if (Phase == AirPhase.Returning && PhaseTime > 70f)
            EnterPhase(AirPhase.Landing);

        return Fly(leg, Cruise, 1f);
    }

    private Command Land(Vector2 position, float speed, float dt)
    {
        Vector2 offset = position - _pad;
        // Measured in the direction of landing: negative before the pad, zero at it, positive
        // beyond.
        float along = Vector2.Dot(offset, WayIn);
        float aside = Math.Clamp(Vector2.Dot(offset, RightOfRunway), -30f, 30f);
        // Aims 30 metres ahead and corrects nine tenths of the sideways error: 10 metres off
        // steers 9 back.
        Command command = new()
        { SteerTo = position + WayIn * 30f - RightOfRunway * (0.9f * aside) };
        if (along <= -Touchdown)
        {
            command.Speed = MathF.Max(0.7f * RotationSpeed, 0.55f * Cruise);
            // The height falls in a straight line to zero at touchdown; 50 metres before the pad,
            // the slope is applied to 43.
            command.Altitude = Math.Clamp(_config.JetGlideSlope * (-Touchdown - along), 0f, _profile.CruiseAltitude);
            command.TurnScale = 0.7f;
        }
        else
        {
            // Slows gradually on the ground, but asks for a full stop once 14 metres past the pad.
            command.Speed = along > 14f ? 0f : MathF.Max(0f, speed - 0.5f * _profile.Braking * dt);
            command.TurnScale = 0.15f;
            command.OnGround = true;
            if (speed < 1.2f && PhaseTime > 0.5f)
            {
                EnterPhase(AirPhase.Parked);
                return command;
            }
        }

        // A landing that takes too long is broken off, and the way back is planned afresh.
        if (PhaseTime > 30f)
            EnterPhase(AirPhase.Returning);
        return command;
    }

    private Command Fly(Vector2 to, float speed, float turnScale) =>
        new() { SteerTo = to, Speed = speed, Altitude = _profile.CruiseAltitude, TurnScale = turnScale };

    private void BeginSortie(in Strike strike)
    {
        SetTarget(strike, _pad);
        Sorties++;
        EnterPhase(AirPhase.TakingOff);
    }

    private void SetTarget(in Strike strike, Vector2 from)
    {
        _strike = strike;
        _hasTarget = true;
        // Cleared so that the same order does not start a second sortie after landing.
        _pendingStrike = null;
        PlanStrike(from);
    }

    private void EnterPhase(AirPhase phase)
    {
        Phase = phase;
        PhaseTime = 0f;
        // Taking off, cruising and landing need only the clock reset.
        switch (phase)
        {
            case AirPhase.Parked:
                Landings++;
                _rearm = _profile.RearmSeconds;
                break;
            case AirPhase.AttackRun:
                ArmWeapons();
                break;
            case AirPhase.Egress:
                Passes++;
                PlanEgress();
                break;
            case AirPhase.Returning:
                // Ended here as well, because a jet can turn back without passing through egress.
                _owner.Combat.EndBurst();
                PlanReturn();
                break;
        }
    }

    private void ArmWeapons()
    {
        Vector2 aim = _strike.Aim();
        // A strike on bare ground first looks for something at that spot. If nothing turns up, the
        // burst is armed without a target being set.
        if (_strike is { Unit: null, Building: null })
            FindTargetAt(aim);
        if (_strike.Unit != null)
            _owner.Combat.AimStrike(_strike.Unit);
        else if (_strike.Building != null)
            _owner.Combat.AimStrike(_strike.Building);

        _owner.Combat.ArmBurst(_profile.PassShots, _profile.PassInterval);
    }

    private void PlanStrike(Vector2 from)
    {
        Vector2 aim = _strike.Point = _strike.Aim();
        Vector2 way = aim - from;
        // Closer than a metre the direction would be unreliable, or undefined at zero, so the
        // runway's is used.
        _attackDirection = way.LengthSquared() < 1f ? _runway : Vector2.Normalize(way);
        _attackFrom = InsideWorld(aim - _attackDirection * MathF.Max(30f, Cruise * _config.JetLeadSeconds));
    }

    private void PlanEgress() =>
        _egress = InsideWorld(_strike.Aim() + _attackDirection * MathF.Max(40f, _profile.MaxSpeed * _config.JetEgressSeconds));

    private void PlanReturn()
    {
        float approach = ApproachLength, radius = TurnRadius;
        // With a radius of 10 and an approach of 45, the gate lies 80 metres out and the downwind
        // point 62.5 out and 45 aside.
        float lead = MathF.Max(35f, 3.5f * radius);
        _final = InsideWorld(_pad - WayIn * approach);
        _gate = InsideWorld(_pad - WayIn * (approach + lead));
        _gateDone = false;

        Vector2 offset = _owner.Position.Flat() - _pad;
        // A jet already at least half an approach out on the entry side skips the downwind leg.
        _downwindDone = Vector2.Dot(offset, WayIn) <= -0.5f * approach;
        // The detour stays on the side where the jet is, so it need not cross the runway; exactly
        // on the line counts as right.
        float side = Vector2.Dot(offset, RightOfRunway) >= 0f ? 1f : -1f;
        float aside = side * MathF.Max(45f, 4f * radius);
        _downwind = InsideWorld(_pad + RightOfRunway * aside - WayIn * (approach + 0.5f * lead));
    }

    /// <summary>
    /// Holds each axis separately within 14 metres of the edge, or within 400 of the centre without
    /// a ground. Near the edge, planned points can therefore move closer together.
    /// </summary>
    private Vector2 InsideWorld(Vector2 point)
    {
        float half = _ground == null ? 400f : _ground.HalfSize - 14f;
        return Vector2.Clamp(point, new Vector2(-half), new Vector2(half));
    }

    /// <summary>What the jet's movement has to fly this frame.</summary>
    public struct Command
    {
        /// <summary>Taxi to <see cref="Pad"/> and turn to <see cref="Heading"/>.</summary>
        public bool Parked;
        /// <summary>
        /// A place in the world to head for, not a direction.
        /// </summary>
        public Vector2 SteerTo;

        /// <summary>Metres a second.</summary>
        public float Speed;

        /// <summary>Metres above the ground.</summary>
        public float Altitude;

        /// <summary>A factor on the turn rate.</summary>
        public float TurnScale;

        /// <summary>Rolling on the runway.</summary>
        public bool OnGround;

        /// <summary>Degrees.</summary>
        public float Heading;
        /// <summary>
        /// Filled, like the heading, only while parked.
        /// </summary>
        public Vector2 Pad;
    }
}

/*
 * Works out each frame how a unit's hull and the parts on it tilt, shake and turn, from its speed,
 * turn rate, work and last jolt. TickLegs swings the legs, then TickChassis spins the rotor and
 * hands over to one of three steps, for jets, helicopters or ground units. The angles live in
 * fields between frames and are written as local poses, so the unit's own position and heading are
 * left alone. Shove stores a jolt in _hitKick, which the hull step plays out while _hitKickAge
 * runs down to zero.
 */
namespace Drovnik;

// The moving picture of the hull: suspension, legs, tools, rotors and banking, and the jolts that shake them.
// The smoke, dust and tracks that a unit leaves behind are in a file of their own, and so is the turret.
public sealed partial class UnitController
{
    private const float StridePerMetre = 3.4f;
    private const float SwingDegrees = 32f;
    private const float RotorDegreesPerSecond = 1500f;
    private const float Gravity = 9.81f;

    // Degrees, and degrees a second: the hull on its suspension.
    private float _bodyPitch;
    private float _bodyRoll;
    private float _pitchVel;
    private float _rollVel;
    private float _bumpPhase;
    /// <summary>
    /// The speed of the frame before, from which ground units and helicopters get their
    /// acceleration.
    /// </summary>
    private float _lastSpeed;

    // A jolt of the whole hull: its direction and strength, and what is left of it, from 1 down to 0.
    private Vector3 _hitKick;
    private float _hitKickAge;

    /// <summary>The phase of the motion of working units.</summary>
    private float _workPhase;
    private float _toolAngle;

    /// <summary>1 in flight; a falling wreck's rotor runs down.</summary>
    private float _rotorRate = 1f;
    private float _rotorSpin;

    private float _stride;
    private Vector2 _lastWalkPosition;

    /// <summary>Not a number before the first frame in the air.</summary>
    private float _lastAltitude = float.NaN;

    /// <summary>Rocks the unit away from a blast, strength 0 to 1.</summary>
    public void Shove(Vector3 from, float strength)
    {
        // Written as a negation so that a strength that is not a number is turned away too.
        if (!(strength > 0f) || IsDead || Profile.Flies)
            return;

        Vector3 way = Position - from;
        way.Y = 0f;
        strength = MathF.Min(strength, 1f);
        // A fresh jolt gives way only to one at least as strong: while 0.8 is at age 0.5, a
        // strength of 0.5 is ignored, as 0.64 is more than 0.25.
        if (_hitKickAge > 0.2f && _hitKick.LengthSquared() > strength * strength)
            return;

        // A blast within a centimetre of the unit's middle, seen from above, gives no direction,
        // so the unit rocks backwards.
        _hitKick = Numbers.Normalize(way.LengthSquared() < 0.01f * 0.01f ? -Owner.Forward : way) * strength;
        _hitKickAge = 1f;
        if (Profile.Armour == ArmourClass.Infantry)
            return;

        // Vehicles also get a push on the spring's speed, up to 40 degrees a second, which
        // TickSuspension swings out. Infantry eases towards its angles and has no use for it.
        Vector3 local = Owner.DirectionToLocal(_hitKick);
        _pitchVel += 40f * local.Z;
        _rollVel -= 40f * local.X;
    }

    /// <summary>Shows or hides the legs of an infantry model that has them.</summary>
    private void ShowLimbs(bool visible)
    {
        if (_limbs == null)
            return;

        foreach (MeshRenderer? leg in _limbs)
            if (leg != null)
                leg.Enabled = visible;
    }

    /// <summary>Each frame after the turret.</summary>
    private void TickLegs(float dt)
    {
        if (_limbs == null || dt <= 0f)
            return;

        Vector3 position = Position;
        Vector2 place = position.Flat();
        // The cap of 2 metres keeps a sudden jump in position from whirling the legs.
        float moved = MathF.Min(Vector2.Distance(place, _lastWalkPosition), 2f);
        _lastWalkPosition = place;
        _stride += moved * StridePerMetre;

        // The swing follows the ground really covered and is full from 1.2 m/s: 0.01 m in 1/60 s
        // is 0.6 m/s, so half of the 32 degrees. At rest it is 0, and the legs hang straight
        // wherever the stride stopped.
        float swing = Numbers.Clamp01(moved / dt / 1.2f) * MathF.Sin(_stride) * SwingDegrees;
        for (int i = 0; i < _limbs.Length; i++)
            if (_limbs[i] is { } leg)
                leg.Owner.LocalRotation = Pitch(i == 0 ? swing : -swing);
    }

    /// <summary>Each frame after the legs.</summary>
    private void TickChassis(float dt)
    {
        // The steps below divide by dt, so a frame without time must change nothing.
        if (dt <= 0f)
            return;

        SpinRotor(dt);
        if (Profile.FixedWing)
            TickJetAttitude(dt);
        else if (Profile.Flies)
            TickHelicopterAttitude(dt);
        else
            TickHull(dt);
    }

    private void SpinRotor(float dt)
    {
        if (_rotor == null)
            return;

        // Wrapped at 360 degrees, so that the angle keeps its precision however long the rotor
        // turns.
        _rotorSpin = Numbers.Repeat(_rotorSpin + RotorDegreesPerSecond * _rotorRate * dt, 360f);
        _rotor.Owner.LocalRotation = Numbers.Yaw(_rotorSpin);
    }

    private void TickHull(float dt)
    {
        float speed = Movement.Speed;
        float acceleration = (speed - _lastSpeed) / dt;
        _lastSpeed = speed;

        bool infantry = Profile.Armour == ArmourClass.Infantry;
        if (infantry)
            Ease(ref _bodyPitch, Math.Clamp(-0.1f * acceleration, -3.2f, 3.2f), 7f * dt);

        if (IsWorking)
        {
            _workPhase += (Work == UnitWorkKind.Gathering ? 6.5f : 9f) * dt;
            float shake = Work switch { UnitWorkKind.Gathering => 0.5f, UnitWorkKind.Unloading => 0.25f, _ => 0.8f };
            // Added to the angle itself, not to its target; the ease or the spring keeps pulling
            // it back, so the shake doesn't pile up.
            _bodyPitch += shake * MathF.Sin(_workPhase);
        }

        if (infantry)
        {
            // The lean is full from 50 degrees a second, as 0.02 × 50 = 1, and fades with the
            // speed, so a soldier turning on the spot stays upright.
            float lean = Math.Clamp(-0.02f * Movement.TurnRate, -1f, 1f) * Profile.BodyRoll * Movement.SpeedFraction;
            Ease(ref _bodyRoll, lean, 6f * dt);
        }
        else
            TickSuspension(acceleration, dt);

        Quaternion hull = MathF.Abs(_bodyPitch) > 0.01f || MathF.Abs(_bodyRoll) > 0.01f
            ? Numbers.Euler(_bodyPitch, 0f, _bodyRoll)
            : Quaternion.Identity;
        _bodyRenderer.Owner.LocalRotation = hull;
        TickTool(dt);
        // Must follow TickTool, which writes a level rotation that CarryParts then tilts.
        if (!infantry)
            CarryParts(hull);

        if (_hitKickAge > 0f)
        {
            // A full jolt lasts 1 / 5.5 = 0.18 s. The frame that reaches zero still writes its
            // zero offset, which puts the hull back at rest.
            _hitKickAge = MathF.Max(_hitKickAge - 5.5f * dt, 0f);
            // The jolt is kept in world space and converted each frame, so it holds its direction
            // while the unit turns.
            Vector3 offset = Owner.DirectionToLocal(_hitKick) * (0.42f * _hitKickAge * _hitKickAge);
            _bodyRenderer.Owner.LocalPosition = offset with { Y = 0.25f * MathF.Abs(offset.Z) };
        }

        LeaveTracks();
        SmokeFromDamage(dt, 0.9f, 0.55f, new Vector3(0f, Profile.CenterHeight + 0.3f, 0f));
        RaiseDust(dt);
    }

    /// <summary>The hull dives, squats, leans and bumps on a damped spring, as heavy as the vehicle.</summary>
    private void TickSuspension(float acceleration, float dt)
    {
        GameConfig config = _context.Config;
        float speed = Movement.Speed, share = Movement.SpeedFraction;
        // Speed times turn rate in radians is the sideways acceleration: 10 m/s at 57.3 degrees a
        // second give 10 m/s².
        float sideways = speed * Movement.TurnRate * Numbers.DegToRad;
        float pitch = Math.Clamp(-acceleration * config.SuspensionPitchPerAccel, -7f, 7f);
        float roll = Math.Clamp(-sideways * Profile.BodyRoll * config.SuspensionRollPerAccel / 4.5f, -7f, 7f);

        // Bumps under way, and the shiver of an idling engine.
        _bumpPhase += 1.9f * speed * dt;
        if (share > 0f)
        {
            float bumps = config.SuspensionBumps * share;
            // The uneven factors keep the waves from falling into step, so the bumps don't look
            // like a regular rocking.
            pitch += bumps * (0.6f * MathF.Sin(_bumpPhase) + 0.4f * MathF.Sin(2.37f * _bumpPhase + 1.3f));
            roll += bumps * 0.6f * MathF.Sin(1.61f * _bumpPhase + 0.7f);
        }

        Vector3 position = Position;
        // The place shifts the phase, so that neighbours don't shiver in unison. The shiver is
        // gone at full speed.
        pitch += 0.06f * (1f - share) * MathF.Sin(41f * Time.Now + 3.1f * position.X + 1.7f * position.Z);

        // Weight slows the spring by its square root: a hull of weight 4 swings at half the
        // frequency of one of weight 1.
        float omega = config.SuspensionFrequency * MathF.Tau / MathF.Sqrt(HullWeight);
        float stiffness = omega * omega, damping = 2f * config.SuspensionDamping * omega;
        // A long step could make the spring swing out of bounds, so 0.04 s is split into two steps
        // of 1/60 s and one of 0.0067 s. Time beyond 0.1 s is dropped.
        for (float left = MathF.Min(dt, 0.1f); left > 1e-5f; left -= 1f / 60f)
        {
            float step = MathF.Min(left, 1f / 60f);
            Spring(ref _bodyPitch, ref _pitchVel, pitch, stiffness, damping, step);
            Spring(ref _bodyRoll, ref _rollVel, roll, stiffness, damping, step);
        }

        _bodyPitch = Math.Clamp(_bodyPitch, -9f, 9f);
        _bodyRoll = Math.Clamp(_bodyRoll, -9f, 9f);
    }

    private void TickTool(float dt)
    {
        if (_tool == null)
            return;

        (float target, float rate) = Work switch
        {
            UnitWorkKind.Unloading => (-78f, 120f),
            UnitWorkKind.Gathering => (20f - 26f * MathF.Cos(1.6f * _workPhase), 200f),
            UnitWorkKind.Building => (6f + 4f * MathF.Sin(0.5f * _workPhase), 70f),
            _ => (-26f, 70f),
        };
        // The rate hides the jump between kinds of work: from -26 degrees to -78 for unloading
        // takes 52 / 120 = 0.43 s.
        _toolAngle = Numbers.MoveTowards(_toolAngle, target, rate * dt);
        _tool.Owner.LocalRotation = Pitch(_toolAngle);
    }

    /// <summary>What stands on the hull tilts with it. The turret's own step has just placed it on a level hull.</summary>
    private void CarryParts(Quaternion hull)
    {
        _turret.LocalPosition = Vector3.Transform(_turret.LocalPosition, hull);
        _turret.LocalRotation = hull * _turret.LocalRotation;
        if (_tool != null)
        {
            // The mount is read afresh from the models, since turning the tool's last position
            // again would add tilt to tilt, frame after frame.
            _tool.Owner.LocalPosition = Vector3.Transform(_context.Models!.ToolMount(Profile.Kind), hull);
            _tool.Owner.LocalRotation = hull * _tool.Owner.LocalRotation;
        }

        if (_payload is { Owner.Active: true })
        {
            _payload.Owner.LocalPosition = Vector3.Transform(_context.Models!.PayloadMount(Profile.Kind), hull);
            _payload.Owner.LocalRotation = hull;
        }
    }

    private void TickHelicopterAttitude(float dt)
    {
        float speed = Movement.Speed;
        float surge = Math.Clamp((speed - _lastSpeed) / dt * 0.9f, -6f, 6f);
        _lastSpeed = speed;
        // Nose down by 9 degrees at full speed, with up to 6 more when speeding up and up to 6
        // less when braking.
        Ease(ref _bodyPitch, 9f * Movement.SpeedFraction + surge, 3f * dt);
        Ease(ref _bodyRoll, Math.Clamp(-0.03f * Movement.TurnRate, -1f, 1f) * Profile.BodyRoll, 3f * dt);

        Quaternion hull = Numbers.Euler(_bodyPitch, 0f, _bodyRoll);
        _bodyRenderer.Owner.LocalRotation = hull;
        // The rotor's mount follows the tilt; its rotation was set by SpinRotor and stays level.
        if (_rotor != null)
            _rotor.Owner.LocalPosition = Vector3.Transform(_context.Models!.RotorMountOf(Profile.Kind), hull);

        KickInFlight(dt);
        SmokeFromDamage(dt, 0.6f, 0.35f, Vector3.Zero);
    }

    private void TickJetAttitude(float dt)
    {
        float speed = Movement.Speed, altitude = Position.Y;
        float most = _context.Config.JetMaxBank;
        // The bank of a balanced turn: 20 m/s at 30 degrees a second give atan(10.5 / 9.81), about
        // 47 degrees, before the limit.
        float bank = MathF.Atan(speed * Movement.TurnRate * Numbers.DegToRad / Gravity) * Numbers.RadToDeg;
        bank = Math.Clamp(bank, -most, most);

        float rise = float.IsNaN(_lastAltitude) ? 0f : (altitude - _lastAltitude) / dt;
        _lastAltitude = altitude;
        // Taking at least 4 m/s keeps a slow jet with a small rise from pointing steeply up.
        float climb = MathF.Atan2(rise, MathF.Max(speed, 4f)) * Numbers.RadToDeg;

        // A steady roll of at most 220 degrees a second comes first, then the ease closes a share
        // of what is left.
        _bodyRoll = Numbers.MoveTowards(_bodyRoll, -bank, 220f * dt);
        Ease(ref _bodyRoll, -bank, 3f * dt);
        // Negative pitch raises the nose, so climbing and banking both lift it: a bank of 50
        // degrees adds 3.
        Ease(ref _bodyPitch, Math.Clamp(-climb - 0.06f * MathF.Abs(bank), -25f, 25f), 2.5f * dt);

        Quaternion hull = Numbers.Euler(_bodyPitch, 0f, _bodyRoll);
        _bodyRenderer.Owner.LocalRotation = hull;
        CarryParts(hull);
        KickInFlight(dt);
        TrailVapour(bank, hull, dt);
        SmokeFromDamage(dt, 0.6f, 0.35f, -Owner.Forward * Profile.Radius);
    }

    private void KickInFlight(float dt)
    {
        if (_hitKickAge <= 0f)
            return;

        _hitKickAge = MathF.Max(_hitKickAge - 4f * dt, 0f);
        _bodyRenderer.Owner.LocalPosition = Owner.DirectionToLocal(_hitKick) * (0.6f * _hitKickAge * _hitKickAge);
    }

    /// <summary>
    /// With the share limited to 1, a long frame lands on the target and not beyond it: 7 × 0.2 s
    /// would be 1.4.
    /// </summary>
    private static void Ease(ref float value, float target, float share) => value += (target - value) * MathF.Min(1f, share);

    private static void Spring(ref float angle, ref float velocity, float target, float stiffness, float damping, float step)
    {
        // The angle moves with the new speed, which keeps the swing steadier than moving it with
        // the old one.
        velocity += ((target - angle) * stiffness - velocity * damping) * step;
        angle += velocity * step;
    }

    private static Quaternion Pitch(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitX, degrees * Numbers.DegToRad);
}

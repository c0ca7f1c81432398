namespace Drovnik;

// The turret is more than a picture: it says where the unit fires, and when it may.
public sealed partial class UnitController
{
    private const float NoAim = 180;

    /// <summary>Degrees in the world.</summary>
    private float _turretYaw;

    /// <summary>1 right after a shot, falling to 0.</summary>
    private float _recoil;

    /// <summary>Degrees between the turret and its aim; 180 while it aims at nothing.</summary>
    public float TurretAimError { get; private set; } = NoAim;

    /// <summary>Level, of length 1.</summary>
    public Vector3 TurretForward
    {
        get
        {
            (float sin, float cos) = MathF.SinCos(_turretYaw * Numbers.DegToRad);
            return new Vector3(sin, 0, cos);
        }
    }

    public Vector3 MuzzleWorldPosition => _turret.Position + TurretForward * Profile.MuzzleForward + new Vector3(0, 0.15f, 0);

    /// <summary>How heavily a vehicle sits on its suspension: the more it rolls in turns, the lighter it is.</summary>
    private float HullWeight => Math.Clamp(4.5f / MathF.Max(Profile.BodyRoll, 1), 0.75f, 1.8f);

    /// <summary>Kicks turret and hull back after a shot.</summary>
    public void ApplyRecoil()
    {
        _recoil = 1;
        if (Profile.Flies || Profile.Armour == ArmourClass.Infantry)
            return;

        float kick = _context.Config.RecoilHullKick * (ProjectilePool.IsHeavy(Profile.Kind) ? 1.7f : 1) / HullWeight;
        (float sin, float cos) = MathF.SinCos(Numbers.DeltaAngle(Movement.Yaw, _turretYaw) * Numbers.DegToRad);
        _pitchVel -= kick * cos;
        _rollVel += 0.8f * kick * sin;
    }

    private void TickTurret(float dt)
    {
        float desired = DesiredTurretYaw(out bool aiming);
        _turretYaw = Numbers.MoveTowardsAngle(_turretYaw, desired, Profile.TurretTurnSpeed * dt);
        TurretAimError = aiming ? MathF.Abs(Numbers.DeltaAngle(_turretYaw, desired)) : NoAim;

        Vector3 place = _turretRestLocal;
        (float sin, float cos) = MathF.SinCos((_turretYaw - Movement.Yaw) * Numbers.DegToRad * 0.5f);
        if (_recoil > 0)
        {
            _recoil = MathF.Max(_recoil - dt / MathF.Max(_context.Config.RecoilRecoverySeconds, 0.02f), 0);
            Vector3 backward = new(-2 * sin * cos, 0, sin * sin - cos * cos);
            place += backward * (_recoil * _context.Config.RecoilDistance);
        }

        // The hull, whose step follows, carries the turret along as it rocks.
        _turret.LocalPosition = place;
        _turret.LocalRotation = new Quaternion(0, sin, 0, cos);
    }

    private float DesiredTurretYaw(out bool aiming)
    {
        aiming = false;
        if (!float.IsNaN(_netTurretYaw))
            return _netTurretYaw;

        if (!Combat.HasTarget)
            return Movement.Yaw;

        aiming = true;
        Vector3 way = Combat.AimPoint - _turret.Position;
        return way.Flat().LengthSquared() <= 0.0001f ? Movement.Yaw : Planar.YawOf(way);
    }
}

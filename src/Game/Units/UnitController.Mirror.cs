namespace Drovnik;

// A unit on a client: it thinks nothing, glides towards the pose that the host reported last, and plays its own picture.
public sealed partial class UnitController
{
    /// <summary>The host reports only what changes: after so many seconds without a pose, the unit stands on its last one.</summary>
    private const float RestsAfter = 0.6f;

    private bool _isMirror;

    /// <summary>A pose was received: x, yaw in degrees, z.</summary>
    private bool _netPosed;
    private Vector3 _netPose;

    /// <summary>Not a number while the turret turns by its own rules.</summary>
    private float _netTurretYaw = float.NaN;

    /// <summary>Metres a second in x and z, estimated from the poses.</summary>
    private Vector2 _netVelocity;

    /// <summary>Seconds since the last pose was due, and the smoothed time between two of them.</summary>
    private float _netAge;
    private float _netGap = 0.1f;

    /// <summary>The longest time, in seconds, for which a mirror runs ahead of its last pose.</summary>
    private float _netExtrapolate = 0.22f;

    public void SetNetworkTuning(float smoothing, float extrapolateSeconds)
    {
        _netExtrapolate = Math.Clamp(extrapolateSeconds, 0, 0.5f);
        Movement.SetNetworkSmoothing(smoothing);
    }

    /// <summary>Angles in degrees. A pose that isn't finite is dropped; only the turret's yaw may be no number, for none.</summary>
    /// <param name="late">Seconds by which it came later than usual: the unit has gone on since, however uneven the line is.</param>
    public void SetNetworkPose(float x, float z, float yaw, float turretYaw, float late = 0f)
    {
        if (!float.IsFinite(x + z + yaw) || float.IsInfinity(turretYaw))
            return;

        float gap = _netAge - late;
        if (_netPosed && gap > 0.001f)
            EstimateVelocity(new Vector2(x - _netPose.X, z - _netPose.Z), gap);

        _netPose = new Vector3(x, yaw, z);
        _netAge = late;
        _netPosed = true;
        _netTurretYaw = turretYaw;
    }

    /// <summary>Moves the mirror; before <see cref="TickView"/>.</summary>
    public void DriveNetwork(float dt)
    {
        if (!_netPosed || IsDead)
            return;

        _netAge += dt;
        if (_netAge > RestsAfter)
            _netVelocity = Vector2.Zero;
        float lead = MathF.Min(_netAge, MathF.Min(_netExtrapolate, 2 * _netGap));
        Movement.NetworkDrive(_netPose.X + _netVelocity.X * lead, _netPose.Z + _netVelocity.Y * lead, _netPose.Y, dt);
    }

    /// <summary>One frame of a unit on a client.</summary>
    public void TickView(float dt)
    {
        if (IsDead)
        {
            TickWreck(dt);
            return;
        }

        TickBody(dt);
        Support?.Tick(dt, forShow: true);
        Mission?.TickView(dt);
        Harvester?.TickView();
        BuildQueue?.TickView(dt);
        Capturer?.TickView();
        TickFlash(dt);
        _isMirror = true;
        TickRank(dt);
        _healthBar.Tick(_context.Camera, dt);
    }

    /// <param name="phase">An <see cref="AirPhase"/>; <see cref="AirPhase.Free"/> for a jet without a sortie.</param>
    /// <param name="altitude">Metres above the ground.</param>
    public void SetNetworkSortie(AirPhase phase, float altitude)
    {
        Mission?.SetMirrorPhase(phase);
        Movement.SetMirrorSortie(phase == AirPhase.Free, altitude);
    }

    /// <summary>Gives a mirror that has just entered play the hit points that it has on the host.</summary>
    public void NetSettleHealth(float health)
    {
        if (!(health > 0) || IsDead)
            return;

        Health.SyncTo(health);
        _healthBar.SetFraction(Health.Fraction);
    }

    /// <param name="gap">Seconds between both poses on the host.</param>
    private void EstimateVelocity(Vector2 jump, float gap)
    {
        float allowance = gap * 2.5f * Profile.MaxSpeed + 1;
        if (!(jump.Length() <= allowance))
        {
            // It was moved, or a stretch of poses is lost: no reason to fling it ahead.
            _netVelocity = Vector2.Zero;
            return;
        }

        _netGap += (gap - _netGap) * 0.35f;
        _netVelocity += (jump / gap - _netVelocity) * 0.55f;
    }
}

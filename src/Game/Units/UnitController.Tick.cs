namespace Drovnik;

// One frame of a living unit, how it takes a hit, and the work that it shows.
public sealed partial class UnitController
{
    /// <summary>Seconds of hit flash left.</summary>
    private float _flash;

    /// <summary>The hull's own colours wait below the flash.</summary>
    private bool _flashApplied;

    public UnitWorkKind Work { get; private set; }

    public bool IsWorking { get; private set; }

    /// <summary>0 to 1.</summary>
    public float PayloadFill { get; private set; }

    /// <summary>One frame of a unit on the machine that simulates the match.</summary>
    public void Tick(float dt)
    {
        long stamp = PerfProbe.Begin();
        if (IsDead)
        {
            TickWreck(dt);
            PerfProbe.End(PerfProbe.Sys.UnitWreck, stamp);
            return;
        }

        Movement.Tick(dt);
        PerfProbe.End(PerfProbe.Sys.UnitMove, stamp);

        stamp = PerfProbe.Begin();
        TickBody(dt);
        PerfProbe.End(PerfProbe.Sys.UnitBody, stamp);

        stamp = PerfProbe.Begin();
        Combat.Tick(dt);
        PerfProbe.End(PerfProbe.Sys.UnitCombat, stamp);

        Harvester?.Tick(dt);
        Support?.Tick(dt);
        Orders?.Tick(dt);
        BuildQueue?.Tick(dt);
        Capturer?.Tick(dt);

        stamp = PerfProbe.Begin();
        TickFlash(dt);
        TickRank(dt);
        _healthBar.Tick(_context.Camera, dt);
        PerfProbe.End(PerfProbe.Sys.UnitBody, stamp);
    }

    /// <summary>Prepares a unit that comes from the reserve. Health, place and death stay as they are.</summary>
    public void ResetJobs()
    {
        _rotorRate = 1;
        if (_rotor != null)
            _rotor.Owner.Active = true;

        Experience = 0;
        Rank = 0;
        _rankRenderer.Owner.Active = false;
        Harvester?.Reset();
        Support?.Reset();
        Orders?.Reset();
        BuildQueue?.Reset();
        KilledByTeam = -1;
        Capturer?.Reset();
        Mission?.Reset();
        Duty = UnitDuty.None;
        Work = UnitWorkKind.None;
        SetWorking(false);
        SetPayload(0);
        _turretYaw = Movement.Yaw;
    }

    public void SetWork(UnitWorkKind kind)
    {
        if (kind == Work)
            return;

        Work = kind;
        SetWorking(kind != UnitWorkKind.None);
    }

    /// <summary>Starts or stops the motion of working; the kind of work stays.</summary>
    public void SetWorking(bool working)
    {
        IsWorking = working;
        if (!working)
            _workPhase = 0;
    }

    /// <summary>Shows the cargo, 0 to 1, on units that carry one.</summary>
    public void SetPayload(float fill)
    {
        if (!Profile.CanHarvest)
            return;

        fill = Math.Clamp(fill, 0, 1);
        if (fill == PayloadFill || (MathF.Abs(fill - PayloadFill) < 0.01f && fill is > 0f and < 1f))
            return;

        PayloadFill = fill;
        if (_payload == null)
            return;

        _payload.Owner.Active = fill > 0.02f;
        _payload.Owner.LocalScale = new Vector3(1, 0.18f + 0.82f * fill, 1);
    }

    private void TickBody(float dt)
    {
        Selection.Tick(dt);
        TickContact();
        TickTurret(dt);
        TickLegs(dt);
        TickChassis(dt);
        Health.Tick(dt);
    }

    /// <summary>The shadow under the unit lies flat, whatever the hull does; an aircraft's lies on the ground below.</summary>
    private void TickContact()
    {
        if (_contact == null)
            return;

        SceneObject shadow = _contact.Owner;
        shadow.LocalRotation = Quaternion.Inverse(Rotation);
        if (!Profile.Flies)
            return;

        Vector3 position = Position;
        shadow.Position = position with { Y = Movement.FloorUnder(position.X, position.Z) + 0.08f };
        shadow.LocalScale = new Vector3(0.7f * Profile.RingDiameter, 1, 0.7f * Profile.RingDiameter);
    }

    private void OnDamaged(UnitHealth health, float amount, UnitController? attacker)
    {
        _healthBar.SetFraction(health.Fraction);
        _healthBar.NoteCombat();
        _flash = _context.Config.HitFlashSeconds;
        _context.Popups?.Show(CenterPoint + new Vector3(0, 1.5f, 0), amount, Team);

        float strength = Math.Clamp(amount / MathF.Max(0.28f * Profile.MaxHealth, 1), 0, 1);
        Vector3 direction = HitDirection(attacker);
        _hitKick = direction * strength;
        _hitKickAge = 1;

        if (health.Fraction < SmokingBelow)
            _smokeUntil = 3.5f;

        _context.Effects?.Impact(CenterPoint + direction * (0.6f * Profile.Radius), -direction);
    }

    /// <summary>Away from the attacker, or backwards when there is none.</summary>
    private Vector3 HitDirection(UnitController? attacker)
    {
        Vector3 backward = -Owner.Forward;
        Vector3 direction = (attacker == null ? backward : Position - attacker.Position) with { Y = 0 };
        return Numbers.Normalize(direction.Length() < 0.01f ? backward : direction);
    }

    private void TickFlash(float dt)
    {
        if (_flash > 0)
            _flash -= dt;

        if (_flash <= 0)
        {
            ClearFlash();
            return;
        }

        float strength = Math.Clamp(_flash / MathF.Max(_context.Config.HitFlashSeconds, 0.02f), 0, 1);
        float glow = 1 + 1.9f * strength;
        Color colour = new(glow, 0.94f * glow, 0.84f * glow);
        _bodyRenderer.ColorOverride = colour;
        _turretRenderer.ColorOverride = colour;
        _flashApplied = true;
    }

    private void ClearFlash()
    {
        _flash = 0;
        if (!_flashApplied)
            return;

        _bodyRenderer.ColorOverride = null;
        _turretRenderer.ColorOverride = null;
        _flashApplied = false;
    }
}

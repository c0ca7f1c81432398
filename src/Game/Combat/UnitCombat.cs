namespace Drovnik;

/// <summary>
/// The weapon of a unit: it is given a target or looks for one, goes after it as far as its <see cref="Pursuit"/> says, and
/// fires. Only the machine that simulates the match ticks it.
/// </summary>
public sealed partial class UnitCombat
{
    /// <summary>The fraction of its reach at which a unit stops to fire.</summary>
    public const float DefaultStandoff = 0.82f;

    /// <summary>Metres beyond the reach at which a target that nobody ordered is dropped.</summary>
    public const float AcquireSlack = 2;

    private const float ScanSeconds = 0.1f;

    /// <summary>The smallest defence is this far from its middle to its walls, which is where a shot hits.</summary>
    private const float DefenceRadius = 2.5f;

    /// <summary>Seconds that a jet without an airfield pauses, beside those of rearming: about what a sortie takes to return and come again.</summary>
    private const float FreeJetPause = 45;

    /// <summary>How far the unit goes after its target.</summary>
    private enum Pursuit : byte
    {
        /// <summary>Not a step: it fires from where it stands, or in passing.</summary>
        None,

        /// <summary>As far from its own place as the leash allows, then home.</summary>
        Chase,

        /// <summary>Until one of them is dead.</summary>
        Ordered,
    }

    private UnitController _owner = null!;
    private UnitProfile _profile = null!;
    private GameConfig? _config;
    private UnitRegistry? _registry;
    private UnitSpawnContext _context = null!;
    private ProjectilePool? _projectiles;
    private EffectPool? _effects;

    private Pursuit _pursuit;

    /// <summary>Seconds.</summary>
    private float _cooldown;
    private float _scanIn;

    /// <summary>The latest hit on the unit that it has answered; -1 before the first look, which answers nothing.</summary>
    private int _seenHit = -1;

    /// <summary>Shots left in a jet's burst, and the seconds between them.</summary>
    private int _burstShots;
    private float _burstInterval = 0.3f;

    public UnitController? Target { get; private set; }

    /// <summary>Never set together with <see cref="Target"/>.</summary>
    public BuildingController? TargetBuilding { get; private set; }

    public int ShotsFired { get; private set; }

    /// <summary>The unit may pick targets by itself and answer attackers.</summary>
    public bool AutoEngage { get; set; } = true;

    public bool HasTarget => Target != null || TargetBuilding != null;

    public bool HasOrderedTarget => _pursuit == Pursuit.Ordered && HasTarget;

    public Vector3 AimPoint => TargetBuilding?.PickPoint ?? Target?.CenterPoint ?? Vector3.Zero;

    public float Standoff { get; private set; } = DefaultStandoff;

    public float Range => _profile.AttackRange;

    private Vector3 TargetPosition => TargetBuilding?.Position ?? Target!.Position;

    /// <summary>A jet on its sortie, which flies and aims for itself.</summary>
    private bool MissionJet => _owner.Mission is { Active: true };

    public void Initialize(UnitController owner, UnitProfile profile, UnitSpawnContext context)
    {
        _owner = owner;
        _profile = profile;
        _context = context;
        _config = context.Config;
        _registry = context.Registry;
        _projectiles = context.Projectiles;
        _effects = context.Effects;
        _burstShots = 0;
        _seenHit = -1;
        EndChase();

        // Units made together scan and fire out of step.
        _scanIn = Rand.Value * 0.2f;
        _cooldown = Rand.Value * profile.AttackCooldown;
    }

    /// <summary>
    /// Sends the unit against the target; false when it can't attack it. It stops at the fraction <paramref name="standoff"/>
    /// of its reach; with 1 or more it stays where it is. A jet starts its sortie instead.
    /// </summary>
    public bool OrderAttack(UnitController? target, float standoff = DefaultStandoff)
    {
        if (!_profile.Armed || !Targeting.IsValidTarget(_owner, target))
            return false;

        if (MissionJet)
            return _owner.Mission!.Launch(target!.Position, target);

        TakeOrder(target, null);
        Standoff = Math.Clamp(standoff, 0.35f, 1.2f);
        return true;
    }

    /// <inheritdoc cref="OrderAttack(UnitController?, float)"/>
    public bool OrderAttack(BuildingController? target, float standoff = DefaultStandoff)
    {
        if (!_profile.Armed || !Targeting.IsValidTarget(_owner, target))
            return false;

        if (MissionJet)
            return _owner.Mission!.Launch(target!.Position, null, target);

        TakeOrder(null, target);
        Standoff = Math.Clamp(standoff, 0.35f, 1.2f);
        return true;
    }

    /// <summary>Points a jet's weapon during its sortie; false when it can't attack the target.</summary>
    public bool AimStrike(UnitController? target)
    {
        if (!_profile.Armed || !Targeting.IsValidTarget(_owner, target))
            return false;

        TakeOrder(target, null);
        return true;
    }

    /// <inheritdoc cref="AimStrike(UnitController?)"/>
    public bool AimStrike(BuildingController? target)
    {
        if (!_profile.Armed || !Targeting.IsValidTarget(_owner, target))
            return false;

        TakeOrder(null, target);
        return true;
    }

    /// <summary>Frees a jet's weapon for so many shots, so many seconds apart.</summary>
    public void ArmBurst(int shots, float interval)
    {
        _cooldown = 0;
        _burstShots = Math.Max(shots, 0);
        _burstInterval = MathF.Max(interval, 0.08f);
    }

    public void EndBurst()
    {
        _burstShots = 0;
        if (MissionJet)
            ClearTarget();
    }

    /// <summary>Drops the target. A unit that was chasing still finds its way home.</summary>
    public void ClearTarget()
    {
        Target = null;
        TargetBuilding = null;
        _pursuit = Pursuit.None;
        _stoppedForTarget = false;
        _approachSide = Vector3.Zero;
        Standoff = DefaultStandoff;
    }

    /// <summary>Drops an ordered target and any chase. A target that the unit picked itself stays, and so does a sortie's, until its pass is over.</summary>
    public void CancelOrderedTarget()
    {
        EndChase();
        if (HasOrderedTarget && !MissionJet)
            ClearTarget();
    }

    /// <summary>Lets go of the target and ends the way to it: a jet turns back, and whoever chased somebody goes home.</summary>
    public void BreakOff()
    {
        if (MissionJet || HasOrderedTarget)
        {
            _owner.Movement.Stop();
            CancelOrderedTarget();
        }

        ClearTarget();
    }

    /// <summary>
    /// Lets go of a target that fell or changed sides. True when the unit was sent at it and has nothing else to do.
    /// </summary>
    public bool ForgetTarget(UnitController? unit, BuildingController? building)
    {
        if (!HasTarget || Target != unit || TargetBuilding != building
            || Targeting.IsValidTarget(_owner, unit) || Targeting.IsValidTarget(_owner, building))
            return false;

        bool wasSent = HasOrderedTarget && !MissionJet && _owner.Orders is null or { Kind: StandingOrder.None };
        ClearTarget();
        return wasSent;
    }

    public void Tick(float dt)
    {
        if (_owner.IsDead)
        {
            Target = null;
            return;
        }

        if (!_profile.Armed)
        {
            if (Target != null)
                ClearTarget();

            return;
        }

        if (_cooldown > 0)
            _cooldown -= dt;

        DropInvalidTarget();
        AnswerAttacker();
        if (Target == null && !HasOrderedTarget)
            Acquire(dt);

        if (!HasTarget)
        {
            ReturnToAnchor();
            return;
        }

        float distance = Targeting.PlanarDistance(_owner.Position, TargetPosition);
        float reach = _profile.AttackRange + (TargetBuilding?.Profile.BoundingRadius ?? 0);
        if (!(MissionJet && HasOrderedTarget) && !KeepInReach(distance, reach))
            return;

        if (HasTarget && distance <= reach && ReadyToFire())
            Fire();
    }

    /// <summary>False when the target got away and was dropped.</summary>
    private bool KeepInReach(float distance, float reach)
    {
        if (_pursuit == Pursuit.Ordered)
        {
            PursueOrdered(distance, reach);
        }
        else if (_pursuit == Pursuit.Chase)
        {
            Chase(distance, reach);
        }
        else if (distance > reach + AcquireSlack)
        {
            ClearTarget();
            return false;
        }

        return true;
    }

    private bool ReadyToFire() =>
        _cooldown <= 0 && (!MissionJet || _burstShots > 0) && _owner.TurretAimError <= (_config?.AimTolerance ?? 24);

    private void TakeOrder(UnitController? unit, BuildingController? building)
    {
        EndChase();
        Target = unit;
        TargetBuilding = building;
        _pursuit = Pursuit.Ordered;
        _stoppedForTarget = false;
        _approachSide = Vector3.Zero;
        _lastChasePoint = Nowhere;
    }

    private void DropInvalidTarget()
    {
        if (Target != null && !Targeting.IsValidTarget(_owner, Target))
            ClearTarget();

        if (TargetBuilding != null && !Targeting.IsValidTarget(_owner, TargetBuilding))
            ClearTarget();
    }

    private void AnswerAttacker()
    {
        int hit = _owner.Health.LastHitSerial;
        if (_seenHit == hit)
            return;

        bool firstLook = _seenHit < 0;
        _seenHit = hit;
        if (firstLook || HasOrderedTarget || _homeFirst || !IsAlert() || !IsFree())
            return;

        UnitController? attacker = _owner.Health.LastAttacker;
        if (attacker == Target || !Targeting.IsValidTarget(_owner, attacker))
            return;

        bool busy = HasTarget && Targeting.PlanarDistance(_owner.Position, TargetPosition) <= _profile.AttackRange;
        if (!busy)
            StartChase(attacker, null, _config!.RetaliateLeash);
    }

    /// <summary>
    /// Looks for a unit in reach, then for a building that shoots. Such a building is let go for any unit that comes. With neither,
    /// an alert unit goes after whom it sees, then up to a gun that would shoot it where it stands.
    /// </summary>
    private void Acquire(float dt)
    {
        if (!AutoEngage || _config is not { AutoEngageInRange: true })
            return;

        _scanIn -= dt;
        if (_scanIn > 0)
            return;

        _scanIn = ScanSeconds;
        UnitController? found = Scan(_profile.AttackRange);
        BuildingController? defence = found == null ? FindDefence() : null;
        if (found != null || defence != null)
        {
            Target = found;
            TargetBuilding = defence;
            _pursuit = Pursuit.None;
            return;
        }

        if (_homeFirst || !IsAlert() || !IsFree())
            return;

        found = _profile.VisionRange > _profile.AttackRange + 0.5f ? Scan(_profile.VisionRange) : null;
        if (found != null && IsWithinLeash(found.Position, _config.AlertLeash))
            StartChase(found, null, _config.AlertLeash);
        else if (TargetBuilding == null && FindGunOverPlace() is { } gun)
            StartChase(null, gun, _config.RetaliateLeash);
    }

    private UnitController? Scan(float range)
    {
        long stamp = PerfProbe.Begin();
        UnitController? found = Targeting.FindNearest(_owner, _registry, range);
        PerfProbe.End(PerfProbe.Sys.UnitScan, stamp);
        return found;
    }

    /// <summary>The one that the unit fires at already, or the nearest in reach.</summary>
    private BuildingController? FindDefence() => !_profile.HitsGround ? null
        : _pursuit == Pursuit.None && TargetBuilding != null ? TargetBuilding
        : Targeting.FindNearestBuilding(_owner.Team, _owner.Position, _context.Buildings, _profile.AttackRange + DefenceRadius, defencesOnly: true);

    /// <summary>Aircraft stay away from guns, and only the unit's own place counts: it would be drawn from one gun to the next.</summary>
    private BuildingController? FindGunOverPlace() => !_profile.HitsGround || _profile.Flies ? null
        : Targeting.FindNearestBuilding(_owner.Team, Place, _context.Buildings, float.MaxValue, coveredUnit: _profile);

    private void Fire()
    {
        Vector3 origin = _owner.MuzzleWorldPosition;
        float damage = _owner.RankDamage
            * (TargetBuilding != null ? _profile.AttackDamage * _profile.VsStructure : _profile.DamageAgainst(Target!.Profile));

        bool launched = _projectiles != null && (TargetBuilding != null
            ? _projectiles.FireAt(_owner, TargetBuilding, origin, damage)
            : _projectiles.Fire(_owner, Target, origin, damage));
        if (launched)
            NoteShot(origin);

        _cooldown = _profile.AttackCooldown * Rand.Range(0.92f, 1.08f);
        if (_profile.FixedWing)
            CountPassShot();
    }

    /// <summary>A sortie ends its burst by itself. A free jet begins the next one after a pause.</summary>
    private void CountPassShot()
    {
        if (_burstShots <= 0)
            _burstShots = _profile.PassShots;

        _burstShots--;
        if (MissionJet)
            _cooldown = _burstInterval;
        else if (_burstShots <= 0)
            _cooldown = FreeJetPause + _profile.RearmSeconds;
    }

    private void NoteShot(Vector3 origin)
    {
        Target?.NoteEngaged();
        TargetBuilding?.NoteEngaged();
        _effects?.MuzzleFlash(origin, _owner.TurretForward);
        _owner.ApplyRecoil();
        AudioDirector.Cue(AudioDirector.WeaponOf(_profile.Kind), origin, 1, Rand.Range(0.94f, 1.07f));
        ShotsFired++;
    }
}

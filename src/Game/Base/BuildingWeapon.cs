namespace Drovnik;

/// <summary>
/// The gun of a defence. It looks for the best hostile unit in reach, turns towards it and fires through the shared
/// projectile pool. It runs on the authority only; a client copies the yaw.
/// </summary>
public sealed class BuildingWeapon
{
    /// <summary>How much better another target must score before the gun turns away from its present one.</summary>
    private const float SwitchMargin = 0.35f;

    private readonly BuildingController _owner;
    private readonly BuildingProfile _profile;
    private readonly GameConfig _config;
    private readonly UnitRegistry? _units;
    private readonly ProjectilePool? _projectiles;
    private readonly EffectPool? _effects;
    private float _cooldown;
    private float _scanTimer;
    private float _rangeScale = 1f;
    private float _damageScale = 1f;
    private float _cooldownScale = 1f;
    private float _turnScale = 1f;

    public BuildingWeapon(BuildingController owner, GameConfig config, UnitRegistry? units, ProjectilePool? projectiles, EffectPool? effects)
    {
        _owner = owner;
        _profile = owner.Profile;
        _config = config;
        _units = units;
        _projectiles = projectiles;
        _effects = effects;
        // So that defences built together don't look and fire in step.
        _scanTimer = Rand.Value * 0.25f;
        _cooldown = Rand.Value * MathF.Max(0.1f, _profile.AttackCooldown);
    }

    public UnitController? Target { get; private set; }

    /// <summary>Shots that really left the barrel.</summary>
    public int ShotsFired { get; private set; }

    /// <summary>Degrees from the building's own yaw.</summary>
    public float Yaw { get; private set; }
    public float Range => _profile.AttackRange * _rangeScale;
    public float Damage => _profile.AttackDamage * _damageScale;

    public void SetArmyScale(float range, float damage, float cooldown = 1f, float turn = 1f)
    {
        _rangeScale = MathF.Max(0.1f, range);
        _damageScale = MathF.Max(0.1f, damage);
        _cooldownScale = MathF.Max(0.2f, cooldown);
        _turnScale = MathF.Max(0.2f, turn);
    }

    public void SetNetworkYaw(float yaw) => Yaw = yaw;

    /// <param name="origin">The pivot of the gun in the world.</param>
    public void Tick(float dt, bool powered, Vector3 origin, Quaternion buildingRotation)
    {
        if (_cooldown > 0f)
            _cooldown -= dt;
        if (Target != null && !CanKeep(Target, origin))
            Target = null;
        _scanTimer -= dt;
        if (_scanTimer <= 0f)
            Scan(origin);

        float desired = DesiredYaw(origin);
        float step = MathF.Max(10f, _profile.TurretTurnSpeed * _turnScale) * dt;
        float way = Numbers.DeltaAngle(Yaw, desired);
        Yaw = MathF.Abs(way) < step ? desired : Yaw + MathF.Sign(way) * step;

        if (Target == null || !powered || _cooldown > 0f)
            return;
        if (MathF.Abs(Numbers.DeltaAngle(Yaw, desired)) <= _config.AimTolerance)
            Fire(Target, origin, buildingRotation);
    }

    private void Fire(UnitController target, Vector3 origin, Quaternion buildingRotation)
    {
        Vector3 direction = Vector3.Transform(Vector3.UnitZ, buildingRotation * Numbers.Yaw(Yaw));
        Vector3 muzzle = origin + direction * _profile.MuzzleForward;
        float damage = Damage * _profile.Effectiveness(target.Profile.Armour);
        if (_projectiles?.Fire(_owner, target, muzzle, damage) == true)
        {
            _effects?.EmplacementFlash(muzzle, direction, Math.Clamp(_profile.AttackDamage / 46f, 0.6f, 1.8f));
            AudioDirector.Cue(AudioDirector.WeaponOf(_profile.Kind), muzzle, 1f, Rand.Range(0.95f, 1.06f));
            ShotsFired++;
        }
        // A refused shot costs its time too, or a full pool would be asked again every frame.
        _cooldown = _profile.AttackCooldown * _cooldownScale * Rand.Range(0.94f, 1.06f);
    }

    private bool CanKeep(UnitController target, Vector3 origin) =>
        Targeting.IsValidTarget(_owner.Team, target)
        && Targeting.PlanarDistance(origin, target.Position) <= Range * 1.08f;

    private void Scan(Vector3 origin)
    {
        _scanTimer = Target == null ? 0.2f : 1f;
        UnitController? best = Targeting.FindBestForDefence(_owner.Team, origin, _units, Range, _profile, _owner, out float score);
        if (best == null || best == Target)
            return;
        float current = Target == null
            ? float.NegativeInfinity
            : Targeting.DefenceScore(_profile, _owner, Target,
                Targeting.PlanarDistance(origin, Target.Position) / MathF.Max(1f, Range));
        if (score > current + SwitchMargin)
            Target = best;
    }

    private float DesiredYaw(Vector3 origin)
    {
        if (Target == null)
            return 0f;
        Vector3 way = Target.CenterPoint - origin;
        if (way.Flat().LengthSquared() <= 0.0001f)
            return 0f;
        return Numbers.DeltaAngle(_owner.Yaw, Planar.YawOf(way));
    }
}

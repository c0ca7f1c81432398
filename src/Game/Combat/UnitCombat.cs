namespace Drovnik;

/// <summary>The weapon of a unit: it keeps a target, closes in on it and fires.</summary>
public sealed partial class UnitCombat
{
    public const float DefaultStandoff = 0.82f;

    /// <summary>Metres beyond the reach at which a target that nobody ordered is dropped.</summary>
    public const float AcquireSlack = 2;

    public UnitController? Target { get; private set; }

    public BuildingController? TargetBuilding { get; private set; }

    public int ShotsFired { get; private set; }

    /// <summary>The unit may pick targets by itself and answer attackers.</summary>
    public bool AutoEngage { get; set; } = true;

    public bool HasTarget => Target != null || TargetBuilding != null;

    public bool HasOrderedTarget => false;

    public Vector3 AimPoint => default;

    public float Standoff => DefaultStandoff;

    public int BurstRemaining => 0;

    public float CooldownRemaining => 0;

    public float Range => 0;

    public void Initialize(UnitController owner, UnitProfile profile, GameConfig? config, UnitRegistry? registry,
        ProjectilePool? projectiles, EffectPool? effects) { }

    /// <summary>False when the unit can't attack the target. The unit closes in to the fraction <paramref name="standoff"/> of its reach.</summary>
    public bool OrderAttack(UnitController? target, float standoff = DefaultStandoff) => false;

    public bool OrderAttack(BuildingController? target, float standoff = DefaultStandoff) => false;

    /// <summary>Points a jet's weapon during its sortie.</summary>
    public bool AimStrike(UnitController? target) => false;

    public bool AimStrike(BuildingController? target) => false;

    public void ArmBurst(int shots, float interval) { }

    public void EndBurst() { }

    public void ClearTarget() { }

    /// <summary>Drops an ordered target and any chase. A target that the unit picked itself stays.</summary>
    public void CancelOrderedTarget() { }

    public void ForgetTarget(UnitController target) { }

    public void ForgetTarget(BuildingController target) { }

    public void Tick(float dt) { }
}

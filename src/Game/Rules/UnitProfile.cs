namespace Drovnik;

/// <summary>
/// Everything that the game knows about a kind of unit. Metres, seconds, degrees.
/// Each unit owns a record of its own, scaled by its side's army (<see cref="ArmyProfile.Apply"/>).
/// </summary>
public sealed partial class UnitProfile
{
    public static readonly int KindCount = (int)Enum.GetValues<UnitKind>().Max() + 1;

    private static UnitProfile[]? _templates;

    public UnitKind Kind;
    public string DisplayName = "";
    public string Role = "";

    /// <summary>The price in credits, and the experience that a killer earns.</summary>
    public int Cost;
    public float BuildSeconds;

    public float MaxSpeed;
    public float Acceleration;
    public float Braking;

    /// <summary>Turn rate of the hull at standstill.</summary>
    public float TurnSpeed;

    /// <summary>The fraction of <see cref="TurnSpeed"/> that is left at <see cref="MaxSpeed"/>.</summary>
    public float TurnAtSpeed;

    /// <summary>Greatest roll in turns; it also sets how heavily a ground vehicle sits on its suspension.</summary>
    public float BodyRoll;
    public float TurretTurnSpeed;

    public float Radius;
    public float PickHeight;
    public float RingDiameter;
    public float TurretHeight;

    /// <summary>Negative: behind the centre.</summary>
    public float TurretOffsetZ;

    /// <summary>Height of the point that others aim at.</summary>
    public float CenterHeight;

    public bool Armed;
    public float MaxHealth;
    public float AttackRange;
    public float AttackDamage;
    public float AttackCooldown = 1;

    /// <summary>From the turret's mount, along its facing.</summary>
    public float MuzzleForward;

    /// <summary>Used where a model has no turret.</summary>
    public float MuzzleHeight;
    public SoundId ShotSound = SoundId.CannonHeavy;

    /// <summary>Its shots fly in a high arc, kick its hull harder and shove what stands around their target.</summary>
    public bool HeavyShot;

    public ArmourClass Armour;
    public float VsInfantry = 1;
    public float VsLight = 1;
    public float VsHeavy = 1;
    public float VsStructure = 1;
    public float VsAir = 1;
    public bool HitsGround = true;
    public bool HitsAir;

    public bool Flies;
    public float CruiseAltitude;

    /// <summary>May move over water.</summary>
    public bool Hovers;

    /// <summary>A jet, which flies sorties from an airfield.</summary>
    public bool FixedWing;
    public int PassShots = 4;
    public float PassInterval = 0.32f;

    /// <summary>Height of an attack pass as a fraction of <see cref="CruiseAltitude"/>.</summary>
    public float PassAltitude = 0.55f;
    public float RearmSeconds = 8;

    public float VisionRange;
    public bool CanBuild;
    public bool CanCapture;
    public float CaptureRate;
    public bool CanHarvest;
    public int CargoCapacity;
    public float HarvestRate;
    public float UnloadSeconds = 2.2f;
    public float RepairRate;
    public float RepairRange;

    /// <summary>From the middle of one track to that of the other.</summary>
    public float TrackGauge;

    /// <summary>Of one track; 0 for kinds that leave no prints.</summary>
    public float TrackWidth;

    public float BarWidth;
    public float BarHeight;

    public float DamagePerSecond => AttackCooldown <= 0 ? 0 : AttackDamage / AttackCooldown;

    public bool CanRepair => RepairRate > 0 && RepairRange > 0;

    /// <summary>A new record of the kind, the caller's to change. An unknown kind gives a <see cref="Vanguard"/>.</summary>
    public static UnitProfile For(UnitKind kind) => kind switch
    {
        UnitKind.Ranger => Ranger(),
        UnitKind.Lancer => Lancer(),
        UnitKind.RifleSquad => RifleSquad(),
        UnitKind.Collector => Collector(),
        UnitKind.Constructor => Constructor(),
        UnitKind.Bulwark => Bulwark(),
        UnitKind.Harrier => Harrier(),
        UnitKind.Javelin => Javelin(),
        UnitKind.RocketSquad => RocketSquad(),
        UnitKind.Warden => Warden(),
        UnitKind.Skyguard => Skyguard(),
        UnitKind.Hornet => Hornet(),
        UnitKind.Titan => Titan(),
        UnitKind.Thunderbolt => Thunderbolt(),
        UnitKind.Viper => Viper(),
        UnitKind.Falcon => Falcon(),
        UnitKind.Tempest => Tempest(),
        UnitKind.Condor => Condor(),
        UnitKind.Engineer => Engineer(),
        _ => Vanguard(),
    };

    /// <summary>The shared record of the kind, without any army's factors. Read only.</summary>
    public static UnitProfile Template(UnitKind kind)
    {
        _templates ??= [.. Enumerable.Range(0, KindCount).Select(index => Listed((UnitKind)index))];
        return _templates[Math.Clamp((int)kind, 0, KindCount - 1)];
    }

    private static UnitProfile Listed(UnitKind kind)
    {
        UnitProfile profile = For(kind);
        return profile.Kind == kind ? profile : throw new InvalidOperationException($"no profile for {kind}: {nameof(UnitProfile)}.{nameof(For)} doesn't list it");
    }

    public float Effectiveness(ArmourClass armour) => armour switch
    {
        ArmourClass.Infantry => VsInfantry,
        ArmourClass.Heavy => VsHeavy,
        ArmourClass.Structure => VsStructure,
        ArmourClass.Aircraft => VsAir,
        _ => VsLight,
    };

    /// <summary>Damage of one shot, before the factor of the shooter's rank.</summary>
    public float DamageAgainst(UnitProfile? target) =>
        target == null ? AttackDamage : AttackDamage * Effectiveness(target.Armour);

    public bool CanReach(UnitProfile? target) =>
        target != null && Armed && (target.Flies ? HitsAir : HitsGround);
}

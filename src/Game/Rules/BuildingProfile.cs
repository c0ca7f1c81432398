namespace Drovnik;

/// <summary>
/// Everything that sets one kind of building apart. One record a kind, shared by all buildings of that kind:
/// no kind has code of its own, a building switches its parts on from these fields.
/// </summary>
public sealed partial class BuildingProfile
{
    public static readonly int KindCount = (int)Enum.GetValues<BuildingKind>().Max() + 1;

    public BuildingKind Kind;
    public string DisplayName = "COMMAND CENTER";
    public string ShortName = "HQ";
    public string Role = "THE BASE";
    public BuildCategory Category = BuildCategory.Command;

    /// <summary>Place in the build deck, ascending.</summary>
    public int DeckOrder;

    /// <summary>Metres along the building's own x axis. It faces its own +z.</summary>
    public float FootprintX = 10f;
    public float FootprintZ = 10f;

    /// <summary>New buildings are first offered beside the one with the widest. It limits nothing: a side may build anywhere.</summary>
    public float BuildRadius = 26f;

    /// <summary>How high its fires burn when it is damaged.</summary>
    public float RoofHeight = 2.5f;
    public float MaxHealth = 1200f;
    public float BuildSeconds = 12f;
    public int Credits = 500;

    /// <summary>False for kinds that no side may order.</summary>
    public bool Buildable = true;
    public int PowerProduced;
    public int PowerUsed;

    /// <summary>What its loss costs a side, as a rough figure: machine sides choose their targets by it.</summary>
    public int RaidValue = 1;

    /// <summary>Seconds that one engineer needs; 0 where the building can't be captured.</summary>
    public float CaptureSeconds = 12f;
    public bool AcceptsOre;

    /// <summary>Released when construction ends, if <see cref="HasFreeUnit"/>.</summary>
    public UnitKind FreeUnit = UnitKind.Constructor;
    public bool HasFreeUnit;

    /// <summary>Credits a second from the deep vein, which never runs dry.</summary>
    public float DeepVeinRate;

    /// <summary>Credits a second from the seam of an ore field in reach.</summary>
    public float SeamRate;
    public float DrillReach;

    /// <summary>Drills that share one seam at the full rate.</summary>
    public int DrillsPerSeam = 2;

    public float AttackRange;
    public float AttackDamage;
    public float AttackCooldown = 2f;

    /// <summary>Degrees a second.</summary>
    public float TurretTurnSpeed = 70f;
    public float MuzzleHeight = 2.2f;
    public float MuzzleForward = 3f;
    public SoundId ShotSound = SoundId.CannonHeavy;

    /// <summary>Its shots fly in a high arc and shove what stands around their target.</summary>
    public bool HeavyShot;
    public float VsInfantry = 1f;
    public float VsLight = 1f;
    public float VsHeavy = 1f;
    public float VsAir = 1f;
    public bool HitsGround = true;
    public bool HitsAir;
    public float VisionRange = 24f;

    /// <summary>Kinds of which the side must own a working building first.</summary>
    public BuildingKind[] Requires = [];
    public ProductionOption[] Produces = [];

    /// <summary>Where units leave the building, in its own space.</summary>
    public Vector3 ExitOffset = new(0f, 0f, 7f);

    /// <summary>Where ore is unloaded, in the building's own space.</summary>
    public Vector3 DepositOffset = new(0f, 0f, -7f);

    private static BuildingProfile[]? _all;
    private static BuildingKind[]? _deck;

    /// <summary>The records, indexed by kind.</summary>
    public static BuildingProfile[] All => _all ??= Complete(
    [
        CommandCenter(), PowerPlant(), Barracks(), SupplyDepot(), WarFactory(), RadarStation(), MachineGunNest(),
        GunTurret(), AntiTankPost(), OrdnanceYard(), OreDrill(), Airfield(), SamSite(),
    ]);

    /// <summary>What a side may order, in the order of the build deck.</summary>
    public static BuildingKind[] DeckKinds => _deck ??=
        [.. All.Where(profile => profile.Buildable).OrderBy(profile => profile.DeckOrder).Select(profile => profile.Kind)];

    public Vector2 HalfFootprint => new(FootprintX * 0.5f, FootprintZ * 0.5f);

    /// <summary>Half the diagonal of the footprint.</summary>
    public float BoundingRadius => MathF.Sqrt(FootprintX * FootprintX + FootprintZ * FootprintZ) * 0.5f;
    public bool CanProduce => Produces.Length > 0;
    public bool IsDefence => AttackRange > 0f && AttackDamage > 0f;
    public bool ExtractsOre => DeepVeinRate > 0f || SeamRate > 0f;
    public bool Capturable => CaptureSeconds > 0f;

    /// <summary>The record of a kind; a number that is no kind gives the Command Center's.</summary>
    public static BuildingProfile For(BuildingKind kind) => All[(uint)kind < KindCount ? (int)kind : 0];

    private static BuildingProfile[] Complete(BuildingProfile[] listed)
    {
        for (int kind = 0; kind < KindCount; kind++)
            if (kind >= listed.Length || listed[kind].Kind != (BuildingKind)kind)
                throw new InvalidOperationException($"no profile for {(BuildingKind)kind}: {nameof(BuildingProfile)}.{nameof(All)} doesn't list it at its number");
        return listed;
    }

    public float Effectiveness(ArmourClass armour) => armour switch
    {
        ArmourClass.Aircraft => VsAir,
        ArmourClass.Heavy => VsHeavy,
        ArmourClass.Infantry => VsInfantry,
        _ => VsLight,
    };

    /// <summary>Whether the weapon can engage such a unit at all, at whatever distance.</summary>
    public bool CanReach(UnitProfile? target) =>
        IsDefence && target != null && (target.Flies ? HitsAir : HitsGround);
}

using System.Diagnostics.CodeAnalysis;

namespace Drovnik;

/// <summary>
/// Every model of the game, built once and shared: nobody changes or copies these meshes. A model stands on its own
/// origin (y = 0 on the ground) and faces +z. Parts that move (turrets, tools, rotors, dishes) are meshes of their own,
/// made round their pivot. One file holds each family of builders; an imported model of the same name takes the place
/// of a built one.
/// </summary>
public sealed partial class ModelLibrary
{
    public const int OreMoundCount = 4;
    public const int OreRubbleCount = 3;

    /// <summary>Where the two legs of an infantry model hang; only imported infantry has legs of its own.</summary>
    public static readonly Vector3[] HipMounts = [new(-0.1125f, 0.5375f, 0), new(0.1125f, 0.5375f, 0)];

    /// <summary>The mouth of the ore drill's well, where its drill head turns.</summary>
    public static readonly Vector3 DrillWell = new(-1.1f, 1.42f, -0.9f);

    /// <summary>Mirrored pairs: left, then right (or back, then front).</summary>
    private static readonly int[] Pair = [-1, 1];

    /// <summary>How a cylinder is turned to lie along z, as a barrel, or along x, as an axle.</summary>
    private static readonly Triple LengthWise = (90, 0, 0), OnAxle = (0, 0, 90);

    private readonly Mesh[,] _body = new Mesh[Teams.Count, UnitProfile.KindCount];
    private readonly Mesh[,] _turret = new Mesh[Teams.Count, UnitProfile.KindCount];
    private readonly float[] _turretDrop = new float[UnitProfile.KindCount];
    private readonly Mesh?[,] _tool = new Mesh?[Teams.Count, UnitProfile.KindCount];
    private readonly Vector3[] _toolMount = new Vector3[UnitProfile.KindCount];
    private readonly Mesh?[] _payload = new Mesh?[UnitProfile.KindCount];
    private readonly Vector3[] _payloadMount = new Vector3[UnitProfile.KindCount];
    private readonly Mesh?[,] _rotors = new Mesh?[Teams.Count, UnitProfile.KindCount];
    private readonly Vector3[] _rotorMountsUnit = new Vector3[UnitProfile.KindCount];
    private readonly Mesh?[,,] _limbs = new Mesh?[Teams.Count, UnitProfile.KindCount, 2];
    private readonly Mesh[] _wreck = new Mesh[UnitProfile.KindCount];

    private readonly Mesh[] _bolt = new Mesh[Teams.Count];
    private readonly Mesh[] _tracer = new Mesh[Teams.Count];
    private readonly Mesh[] _healthFill = new Mesh[Teams.Count];
    private readonly Mesh[] _healthState;
    private readonly Mesh[,] _digits = new Mesh[2, 10];
    private readonly Mesh[] _creditDigits = new Mesh[10];
    private readonly Mesh?[] _ranks = new Mesh?[4];

    private readonly Mesh[,] _structures = new Mesh[Teams.Count, BuildingProfile.KindCount];
    private readonly Mesh?[,] _structureRotors = new Mesh?[Teams.Count, BuildingProfile.KindCount];
    private readonly Vector3[] _rotorMounts = new Vector3[BuildingProfile.KindCount];

    private readonly Mesh[] _oreMounds = new Mesh[OreMoundCount];
    private readonly Mesh[] _oreRubble = new Mesh[OreRubbleCount];

    public ModelLibrary()
    {
        BuildScenery();

        _healthState =
        [
            BuildHealthBar(Pal.HealthGood, "Dvk_HealthGood"),
            BuildHealthBar(Pal.HealthAmber, "Dvk_HealthHurt"),
            BuildHealthBar(Pal.HealthFoe, "Dvk_HealthCritical"),
        ];
        for (int digit = 0; digit < 10; digit++)
        {
            _digits[0, digit] = BuildDigit(digit, Pal.DamageFoe);
            _digits[1, digit] = BuildDigit(digit, Pal.DamageAlly);
            _creditDigits[digit] = BuildDigit(digit, Pal.Credit);
        }

        // The sides share nothing, so they are built side by side.
        Parallel.For(0, Teams.Count, side =>
        {
            TeamPalette palette = Teams.Palette((Team)side);
            string name = Teams.DisplayName((Team)side);
            BuildUnits(side, palette, name);
            BuildStructures(side, palette, name);
        });
        BuildWrecks();
        BuildWarPassShared();
        SetUnitMounts();

        ExplosionBurst = BuildExplosion();
        ShockRing = BuildShockRing();
        MuzzleFlash = BuildBurst(0.5f, 5, Pal.Flash, Pal.Ember, "Dvk_MuzzleFlash");
        MuzzleCone = BuildMuzzleCone();
        ImpactBurst = BuildBurst(0.4f, 7, Pal.Flash, Pal.Ember, "Dvk_ImpactBurst");
        HealthBarBack = BuildHealthBar(Pal.HealthBack, "Dvk_HealthBack");
        HealthBarChip = BuildHealthBar(Pal.HealthChip, "Dvk_HealthChip");
        SparkFan = BuildSparkFan();
        EmberPuff = BuildEmberPuff();
        DebrisShard = BuildDebrisShard();
        SmokePuff = BuildSmokePuff();
        ScorchDecal = BuildScorchDecal();
        FlameLick = BuildFlameLick();

        Headquarters = BuildHeadquarters();
        Barracks = BuildBarracks();
        Watchtower = BuildWatchtower();
        SupplyCrates = BuildSupplyCrates();
        ChestBody = BuildChestBody();
        ChestLid = BuildChestLid();

        SetStructureMounts();
        Foundation = BuildFoundation();
        Scaffold = BuildScaffold();
        StructureRubble = BuildStructureRubble();
        FootprintPad = BuildFootprintPad();
        FootprintEdge = BuildFootprintEdge();
        RadiusRing = BuildRadiusRing();

        BuildEnvironmentProps();
        BuildResources();
        SelectionRing = BuildSelectionRing();
        BuildingRing = BuildBuildingRing();
        OrderMarker = BuildOrderMarker();
        SkyDome = BuildSkyDome(24, 10);
        WaterPlane = BuildWaterPlane(1600);
        SeaFloorPlane = BuildSeaFloorPlane(1600);

        if (UseImportedModels)
            ApplyImportedModels();
        RequireEveryKind();
    }

    // The effects of a battle.
    public Mesh ExplosionBurst { get; set; }
    public Mesh ShockRing { get; set; }
    public Mesh MuzzleFlash { get; set; }
    public Mesh MuzzleCone { get; set; }
    public Mesh ImpactBurst { get; set; }
    public Mesh SparkFan { get; set; }
    public Mesh EmberPuff { get; set; }
    public Mesh DebrisShard { get; set; }
    public Mesh SmokePuff { get; set; }
    public Mesh ScorchDecal { get; set; }
    public Mesh FlameLick { get; set; }

    // Marks on units, buildings and the ground.
    public Mesh HealthBarBack { get; set; }
    public Mesh HealthBarChip { get; set; }
    public Mesh SelectionRing { get; set; }
    public Mesh BuildingRing { get; set; }
    public Mesh OrderMarker { get; set; }
    public Mesh ContactShadow { get; set; }

    // Landmarks of the maps.
    public Mesh Headquarters { get; set; }
    public Mesh Barracks { get; set; }
    public Mesh Watchtower { get; set; }
    public Mesh SupplyCrates { get; set; }
    public Mesh Hulk { get; set; }
    public Mesh Pylon { get; set; }

    // These exist only as imported models.
    public Mesh? Crater { get; set; }
    public Mesh? CraterLarge { get; set; }
    public Mesh? Trench { get; set; }
    public Mesh? Stump { get; set; }

    // The chest that opens over the menu; its lid is made round its hinge, the body's upper back edge.
    public Mesh? ChestBody { get; set; }
    public Mesh? ChestLid { get; set; }

    // Scenery in several forms; a radius is that of the obstacle at scale 1, 0 for none.
    public Mesh[] Trees { get; set; }
    public float[] TreeRadius { get; set; }
    public Mesh[] Rocks { get; set; }
    public float[] RockRadius { get; set; }
    public Mesh[] Bushes { get; set; }
    public Mesh[] Cliffs { get; set; }
    public float[] CliffRadius { get; set; }
    public Mesh[] Debris { get; set; }
    public float[] DebrisRadius { get; set; }
    public Mesh[] GroundDecals { get; set; }

    /// <summary>Radius 1; whoever shows it scales it.</summary>
    public Mesh SkyDome { get; set; }
    public Mesh WaterPlane { get; set; }
    public Mesh SeaFloorPlane { get; set; }

    // Building sites and the placement ghost, of size 1: stretched over a footprint or a radius.
    public Mesh Foundation { get; set; }
    public Mesh Scaffold { get; set; }
    public Mesh StructureRubble { get; set; }
    public Mesh FootprintPad { get; set; }
    public Mesh FootprintEdge { get; set; }
    public Mesh RadiusRing { get; set; }

    public Mesh Body(Team team, UnitKind kind) => _body[(int)team, (int)kind];

    public Mesh Turret(Team team, UnitKind kind) => _turret[(int)team, (int)kind];

    /// <summary>
    /// How far below its mount the turret is drawn. The upper bodies of built infantry are made from the ground up,
    /// while mount and muzzle stand at the height of the weapon.
    /// </summary>
    public float TurretDrop(UnitKind kind) => _turretDrop[(int)kind];

    public Mesh? Tool(Team team, UnitKind kind) => _tool[(int)team, (int)kind];

    public Vector3 ToolMount(UnitKind kind) => _toolMount[(int)kind];

    public Mesh? Payload(UnitKind kind) => _payload[(int)kind];

    public Vector3 PayloadMount(UnitKind kind) => _payloadMount[(int)kind];

    public Mesh? Rotor(Team team, UnitKind kind) => _rotors[(int)Teams.Clamp(team), Clamp(kind)];

    public Vector3 RotorMountOf(UnitKind kind) => _rotorMountsUnit[Clamp(kind)];

    /// <summary>Null unless an imported infantry model brought legs; odd numbers are the second leg.</summary>
    public Mesh? Limb(Team team, UnitKind kind, int index) => _limbs[(int)Teams.Clamp(team), Clamp(kind), index & 1];

    public Mesh Wreck(UnitKind kind) => _wreck[(int)kind];

    public Mesh Bolt(Team team) => _bolt[(int)team];

    public Mesh Tracer(Team team) => _tracer[(int)team];

    public Mesh HealthBarFill(Team team) => _healthFill[(int)team];

    /// <summary>0 good, 1 hurt, 2 critical.</summary>
    public Mesh HealthBarState(int state) => _healthState[Math.Clamp(state, 0, 2)];

    /// <summary>Odd <paramref name="hostileToViewer"/>: damage done to others; even: damage taken.</summary>
    public Mesh Digit(int hostileToViewer, int digit) => _digits[hostileToViewer & 1, Math.Clamp(digit, 0, 9)];

    public Mesh CreditDigit(int digit) => _creditDigits[Math.Clamp(digit, 0, 9)];

    /// <summary>Null below rank 1.</summary>
    public Mesh? RankBadge(int rank)
    {
        if (rank < 1)
            return null;
        for (int i = 1; _ranks[3] == null; i++)
            _ranks[i] = BuildRankBadge(i);
        return _ranks[Math.Min(rank, 3)];
    }

    public Mesh OreMound(int index) => _oreMounds[Math.Clamp(index, 0, OreMoundCount - 1)];

    public Mesh OreRubble(int index) => _oreRubble[Math.Clamp(index, 0, OreRubbleCount - 1)];

    public Mesh Structure(Team team, BuildingKind kind) => _structures[(int)team, Clamp(kind)];

    public Mesh Structure(BuildingKind kind) => Structure(Team.Player, kind);

    /// <summary>The part that moves: fan, dish, crane, drill head or weapon. Null where a building has none.</summary>
    public Mesh? StructureRotor(Team team, BuildingKind kind) => _structureRotors[(int)team, Clamp(kind)];

    public Mesh? StructureRotor(BuildingKind kind) => StructureRotor(Team.Player, kind);

    public Vector3 RotorMount(BuildingKind kind) => _rotorMounts[Clamp(kind)];

    private static int Clamp(UnitKind kind) => Math.Clamp((int)kind, 0, UnitProfile.KindCount - 1);

    private static int Clamp(BuildingKind kind) => Math.Clamp((int)kind, 0, BuildingProfile.KindCount - 1);

    [MemberNotNull(nameof(Trees), nameof(TreeRadius), nameof(Rocks), nameof(RockRadius), nameof(Bushes))]
    private void BuildScenery()
    {
        Trees =
        [
            BuildPine(0), BuildPine(1), BuildPine(6), BuildTallPine(8),
            BuildBroadleaf(Pal.CanopyShade, Pal.CanopySun, 2), BuildBroadleaf(Pal.LeafDark, Pal.LeafMid, 3),
            BuildBroadleaf(Pal.LeafAutumn, Pal.Brass, 4), BuildBroadleaf(Pal.LeafDeep, Pal.CanopyShade, 9),
            BuildDeadTree(12),
        ];
        TreeRadius = [0.55f, 0.5f, 0.52f, 0.6f, 0.7f, 0.7f, 0.65f, 0.72f, 0.4f];
        Rocks = [BuildBoulder(11), BuildBoulder(29), BuildRockCluster(41), BuildRockSlab(53)];
        RockRadius = [0.85f, 0.7f, 1.1f, 1.0f];
        Bushes = [BuildBush(7), BuildBush(19), BuildGrassTuft(23)];
    }

    private void BuildUnits(int side, TeamPalette p, string suffix)
    {
        void Add(UnitKind kind, Mesh body, Mesh turret) =>
            (_body[side, (int)kind], _turret[side, (int)kind]) = (body, turret);

        Add(UnitKind.Vanguard, BuildTankBody(p, suffix), BuildTankTurret(p, suffix));
        Add(UnitKind.Ranger, BuildScoutBody(p, suffix), BuildScoutTurret(p, suffix));
        Add(UnitKind.Lancer, BuildLancerBody(p, suffix), BuildLancerTurret(p, suffix));
        Add(UnitKind.RifleSquad, BuildRifleSquadBase(suffix), BuildRifleSquadTop(p, suffix));
        Add(UnitKind.Collector, BuildCollectorBody(p, suffix), BuildCollectorTop(suffix));
        Add(UnitKind.Constructor, BuildConstructorBody(p, suffix), BuildConstructorTop(suffix));
        _tool[side, (int)UnitKind.Constructor] = BuildDozerBlade(p, suffix);
        _tool[side, (int)UnitKind.Collector] = BuildCollectorArm(p, suffix);
        Add(UnitKind.Bulwark, BuildBulwarkBody(p, suffix), BuildBulwarkTurret(p, suffix));
        Add(UnitKind.Harrier, BuildHarrierBody(p, suffix), BuildHarrierTurret(p, suffix));
        Add(UnitKind.Javelin, BuildJavelinBody(p, suffix), BuildJavelinTurret(p, suffix));
        Add(UnitKind.RocketSquad, BuildRocketSquadBase(suffix), BuildRocketSquadTop(p, suffix));
        Add(UnitKind.Warden, BuildWardenBody(p, suffix), BuildWardenTurret(p, suffix));
        BuildWarPassVehicles(side, p, suffix);
        Add(UnitKind.Engineer, BuildEngineerBase(suffix), BuildEngineerTop(p, suffix));

        _bolt[side] = BuildBolt(p, suffix);
        _tracer[side] = BuildTracer(p, suffix);
        _healthFill[side] = BuildHealthBar(p.HealthFill, "Dvk_HealthFill" + suffix);
    }

    private void BuildWrecks()
    {
        _wreck[(int)UnitKind.Vanguard] = BuildTankWreck();
        _wreck[(int)UnitKind.Ranger] = BuildScoutWreck();
        _wreck[(int)UnitKind.Lancer] = BuildLancerWreck();
        _wreck[(int)UnitKind.RifleSquad] = BuildInfantryWreck();
        _wreck[(int)UnitKind.Collector] = BuildTruckWreck();
        _wreck[(int)UnitKind.Constructor] = BuildConstructorWreck();
        _wreck[(int)UnitKind.Bulwark] = BuildBulwarkWreck();
        _wreck[(int)UnitKind.Harrier] = BuildHarrierWreck();
        _wreck[(int)UnitKind.Javelin] = BuildJavelinWreck();
        _wreck[(int)UnitKind.RocketSquad] = _wreck[(int)UnitKind.Engineer] = _wreck[(int)UnitKind.RifleSquad];
        _wreck[(int)UnitKind.Warden] = _wreck[(int)UnitKind.Collector];
    }

    private void SetUnitMounts()
    {
        _toolMount[(int)UnitKind.Constructor] = new(0, 1.28f, 1.62f);
        _toolMount[(int)UnitKind.Collector] = new(0, 0.74f, 1.55f);
        _payload[(int)UnitKind.Collector] = BuildOreLoad();
        _payloadMount[(int)UnitKind.Collector] = new(0, 0.88f, -0.95f);
        for (int kind = 0; kind < UnitProfile.KindCount; kind++)
            if (UnitProfile.Template((UnitKind)kind) is { Armour: ArmourClass.Infantry } infantry)
                _turretDrop[kind] = infantry.TurretHeight;
    }

    /// <summary>A model that is missing would show in a match only: a bare shadow that drives over the ground.</summary>
    private void RequireEveryKind()
    {
        // All sides are built alike: the first stands for them.
        for (int kind = 0; kind < UnitProfile.KindCount; kind++)
        {
            Require((UnitKind)kind, "body", _body[0, kind]);
            // A soldier's is all that he has above the hips.
            Require((UnitKind)kind, "turret", _turret[0, kind]);
            Require((UnitKind)kind, "wreck", _wreck[kind]);
        }

        for (int kind = 0; kind < BuildingProfile.KindCount; kind++)
        {
            Require((BuildingKind)kind, "body", _structures[0, kind]);
            if (BuildingProfile.For((BuildingKind)kind).IsDefence)
                Require((BuildingKind)kind, "weapon", _structureRotors[0, kind]);
        }

        static void Require(Enum kind, string piece, Mesh? mesh)
        {
            if (mesh == null)
                throw new InvalidOperationException($"no model for {kind}: its {piece} is missing");
        }
    }
}

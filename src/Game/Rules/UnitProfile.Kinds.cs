/*
 * Supplies the starting numbers of each unit kind through builders that return a new record per
 * call. For picks the builder by kind, and Template keeps one record of each in a shared table
 * that Listed fills. Listed throws if the Kind set here isn't the one asked for, so a new builder
 * needs its own Kind and a line in For. What a builder leaves out keeps the field's initial value:
 * factors of 1, HitsGround true, Armed and HitsAir false, the heavy cannon sound. DamageAgainst
 * multiplies AttackDamage by the factor for the target's armour, and the worked numbers below
 * leave out army and rank.
 */
namespace Drovnik;

/// <summary>The balance data: one builder for each kind, in the order of <see cref="UnitKind"/>.</summary>
public sealed partial class UnitProfile
{
    /// <summary>
    /// For falls back to this builder for a kind it doesn't list, and Listed notices by the Kind
    /// set here. Only infantry has a factor of its own: 42 × 0.8 = 33.6 a shot, against 42 for the
    /// rest. HitsAir stays false, so CanReach refuses aircraft.
    /// </summary>
    public static UnitProfile Vanguard() => new()
    {
        Kind = UnitKind.Vanguard,
        DisplayName = "Vanguard",
        Role = "MAIN BATTLE TANK",
        Cost = 700, BuildSeconds = 14, MaxHealth = 320, Armour = ArmourClass.Heavy, VisionRange = 30,
        MaxSpeed = 7.4f, Acceleration = 13, Braking = 18, TurnSpeed = 145, TurnAtSpeed = 0.38f, BodyRoll = 4.5f, TurretTurnSpeed = 85,
        Armed = true, AttackDamage = 42, AttackRange = 24, AttackCooldown = 1.9f,
        VsInfantry = 0.8f,
        Radius = 1.35f, PickHeight = 1, CenterHeight = 1.05f, RingDiameter = 3.6f, BarWidth = 2.6f, BarHeight = 2.9f,
        TurretHeight = 1.05f, TurretOffsetZ = -0.1f, MuzzleForward = 2.3f, MuzzleHeight = 1.35f,
        TrackGauge = 1.64f, TrackWidth = 0.46f,
    };

    /// <summary>
    /// The factors turn one gun into an infantry killer: 18 × 1.3 = 23.4 a shot fells a Rifle Squad
    /// of 95 in five, while heavy armour takes 9.9. VsLight is left at 1, and HitsAir must be set
    /// for VsAir to matter.
    /// </summary>
    public static UnitProfile Ranger() => new()
    {
        Kind = UnitKind.Ranger,
        DisplayName = "Ranger",
        Role = "FAST RAIDER  ·  SHREDS INFANTRY",
        Cost = 450, BuildSeconds = 9, MaxHealth = 170, Armour = ArmourClass.Light, VisionRange = 42,
        MaxSpeed = 11.5f, Acceleration = 22, Braking = 26, TurnSpeed = 280, TurnAtSpeed = 0.78f, BodyRoll = 6.5f, TurretTurnSpeed = 160,
        Armed = true, AttackDamage = 18, AttackRange = 18, AttackCooldown = 0.8f, HitsAir = true, ShotSound = SoundId.CannonLight,
        VsInfantry = 1.3f, VsHeavy = 0.55f, VsStructure = 0.5f, VsAir = 0.45f,
        Radius = 1.05f, PickHeight = 0.9f, CenterHeight = 0.95f, RingDiameter = 2.9f, BarWidth = 2.1f, BarHeight = 2.5f,
        TurretHeight = 1.2f, TurretOffsetZ = -0.25f, MuzzleForward = 1.35f, MuzzleHeight = 1.45f,
        TrackGauge = 1.52f, TrackWidth = 0.32f,
    };

    /// <summary>
    /// AttackRange 34 is 10 m more than a Vanguard's, and 2 m more than this unit's own
    /// VisionRange. Half a turn of the turret takes 180 / 42 = 4.3 seconds, just inside the
    /// cooldown of 4.6, so a faster cooldown would leave it waiting on the turret.
    /// </summary>
    public static UnitProfile Lancer() => new()
    {
        Kind = UnitKind.Lancer,
        DisplayName = "Lancer",
        Role = "LONG-RANGE GUN  ·  OUTRANGES TANKS",
        Cost = 1000, BuildSeconds = 20, MaxHealth = 200, Armour = ArmourClass.Light, VisionRange = 32,
        MaxSpeed = 5.8f, Acceleration = 9, Braking = 13, TurnSpeed = 105, TurnAtSpeed = 0.3f, BodyRoll = 3.5f, TurretTurnSpeed = 42,
        Armed = true, AttackDamage = 78, AttackRange = 34, AttackCooldown = 4.6f, ShotSound = SoundId.Artillery, HeavyShot = true,
        VsInfantry = 1.2f, VsHeavy = 0.75f, VsStructure = 1.4f,
        Radius = 1.4f, PickHeight = 1.05f, CenterHeight = 1.05f, RingDiameter = 3.8f, BarWidth = 2.7f, BarHeight = 3,
        TurretHeight = 1, TurretOffsetZ = -0.45f, MuzzleForward = 3.1f, MuzzleHeight = 1.5f,
        TrackGauge = 1.6f, TrackWidth = 0.44f,
    };

    /// <summary>
    /// TurnAtSpeed 1 keeps the full turn rate on the run, and BodyRoll and TrackWidth stay 0, so it
    /// neither leans nor leaves prints. Against a Vanguard a shot does 11 × 0.35 = 3.85, which
    /// means 84 shots for 320 health.
    /// </summary>
    public static UnitProfile RifleSquad() => new()
    {
        Kind = UnitKind.RifleSquad,
        DisplayName = "Rifle Squad",
        Role = "INFANTRY",
        Cost = 150, BuildSeconds = 8, MaxHealth = 95, Armour = ArmourClass.Infantry, VisionRange = 26,
        MaxSpeed = 5.2f, Acceleration = 17, Braking = 30, TurnSpeed = 320, TurnAtSpeed = 1, TurretTurnSpeed = 230,
        Armed = true, AttackDamage = 11, AttackRange = 14, AttackCooldown = 0.65f, HitsAir = true, ShotSound = SoundId.Rifle,
        VsInfantry = 1.2f, VsLight = 0.75f, VsHeavy = 0.35f, VsStructure = 0.5f, VsAir = 0.5f,
        Radius = 0.8f, PickHeight = 0.85f, CenterHeight = 0.8f, RingDiameter = 2.3f, BarWidth = 1.7f, BarHeight = 2,
        TurretHeight = 0.52f, MuzzleForward = 0.72f, MuzzleHeight = 0.95f,
    };

    /// <summary>
    /// Armed stays false, so CanReach answers false for every target and DamagePerSecond is 0.
    /// Filling the hold takes about 500 / 76 = 6.6 seconds at the full rate, and UnloadSeconds
    /// keeps its initial 2.2; the two together bound the income of a trip.
    /// </summary>
    public static UnitProfile Collector() => new()
    {
        Kind = UnitKind.Collector,
        DisplayName = "Collector",
        Role = "MINES ORE  ·  UNARMED",
        Cost = 600, BuildSeconds = 12, MaxHealth = 260, Armour = ArmourClass.Light, VisionRange = 22,
        MaxSpeed = 9.8f, Acceleration = 16, Braking = 20, TurnSpeed = 190, TurnAtSpeed = 0.6f, BodyRoll = 5, TurretTurnSpeed = 70,
        CanHarvest = true, CargoCapacity = 500, HarvestRate = 76,
        Radius = 1.2f, PickHeight = 1, CenterHeight = 1, RingDiameter = 3.2f, BarWidth = 2.3f, BarHeight = 2.7f,
        TurretHeight = 1.42f, TurretOffsetZ = 0.55f, MuzzleHeight = 1.2f,
        TrackGauge = 1.6f, TrackWidth = 0.4f,
    };

    /// <summary>
    /// CanBuild is the ability that sets this kind apart, and Armed stays false. At top speed the
    /// hull turns at 165 × 0.45 = 74 degrees a second, which at 7 m a second makes a circle of
    /// about 5.4 m radius.
    /// </summary>
    public static UnitProfile Constructor() => new()
    {
        Kind = UnitKind.Constructor,
        DisplayName = "Construction Vehicle",
        Role = "BUILDS STRUCTURES  ·  UNARMED",
        Cost = 400, BuildSeconds = 15, MaxHealth = 260, Armour = ArmourClass.Light, VisionRange = 20,
        MaxSpeed = 7, Acceleration = 12, Braking = 17, TurnSpeed = 165, TurnAtSpeed = 0.45f, BodyRoll = 4, TurretTurnSpeed = 55,
        CanBuild = true,
        Radius = 1.45f, PickHeight = 1.1f, CenterHeight = 1.05f, RingDiameter = 3.7f, BarWidth = 2.5f, BarHeight = 2.9f,
        TurretHeight = 1.34f, TurretOffsetZ = -0.55f, MuzzleHeight = 1.3f,
        TrackGauge = 1.7f, TrackWidth = 0.5f,
    };

    /// <summary>
    /// Its reach of 19 is 5 m short of a Vanguard's, so it has to close in under fire, and the
    /// health pays for that: 780 / 42 means 19 Vanguard shots. A building takes 76 × 1.5 = 114 a
    /// shot.
    /// </summary>
    public static UnitProfile Bulwark() => new()
    {
        Kind = UnitKind.Bulwark,
        DisplayName = "Bulwark",
        Role = "ASSAULT TANK  ·  BREAKS A LINE",
        Cost = 1400, BuildSeconds = 26, MaxHealth = 780, Armour = ArmourClass.Heavy, VisionRange = 26,
        MaxSpeed = 5.2f, Acceleration = 8, Braking = 11, TurnSpeed = 88, TurnAtSpeed = 0.26f, BodyRoll = 3, TurretTurnSpeed = 52,
        Armed = true, AttackDamage = 76, AttackRange = 19, AttackCooldown = 2.6f,
        VsLight = 1.15f, VsHeavy = 0.95f, VsStructure = 1.5f,
        Radius = 1.7f, PickHeight = 1.2f, CenterHeight = 1.2f, RingDiameter = 4.4f, BarWidth = 3, BarHeight = 3.2f,
        TurretHeight = 1.22f, TurretOffsetZ = -0.2f, MuzzleForward = 2.9f, MuzzleHeight = 1.6f,
        TrackGauge = 2, TrackWidth = 0.6f,
    };

    /// <summary>
    /// The 58m in Role is plain text, so a change of VisionRange has to be made there too. It sees
    /// far beyond its own reach of 13, and a shot at heavy armour does just 9 × 0.2 = 1.8.
    /// </summary>
    public static UnitProfile Harrier() => new()
    {
        Kind = UnitKind.Harrier,
        DisplayName = "Harrier",
        Role = "RECON  ·  SEES 58m",
        Cost = 300, BuildSeconds = 6, MaxHealth = 110, Armour = ArmourClass.Light, VisionRange = 58,
        MaxSpeed = 15.5f, Acceleration = 30, Braking = 34, TurnSpeed = 340, TurnAtSpeed = 0.88f, BodyRoll = 8, TurretTurnSpeed = 210,
        Armed = true, AttackDamage = 9, AttackRange = 13, AttackCooldown = 0.42f, HitsAir = true, ShotSound = SoundId.MachineGun,
        VsInfantry = 1.45f, VsLight = 0.7f, VsHeavy = 0.2f, VsStructure = 0.25f, VsAir = 0.6f,
        Radius = 0.9f, PickHeight = 0.8f, CenterHeight = 0.82f, RingDiameter = 2.5f, BarWidth = 1.9f, BarHeight = 2.2f,
        TurretHeight = 0.92f, TurretOffsetZ = -0.1f, MuzzleForward = 1, MuzzleHeight = 1.05f,
        TrackGauge = 1.2f, TrackWidth = 0.3f,
    };

    /// <summary>
    /// A shot at heavy armour does 62 × 1.85 = 114.7, so three finish a Vanguard of 320 in two
    /// cooldowns, 6.8 seconds. Infantry takes 21.7. AttackRange is 4 m more than VisionRange, so
    /// its own sight doesn't cover its full reach.
    /// </summary>
    public static UnitProfile Javelin() => new()
    {
        Kind = UnitKind.Javelin,
        DisplayName = "Javelin",
        Role = "ANTI-ARMOUR MISSILES  ·  HITS AIR TOO",
        Cost = 950, BuildSeconds = 17, MaxHealth = 165, Armour = ArmourClass.Light, VisionRange = 26,
        MaxSpeed = 8.2f, Acceleration = 15, Braking = 19, TurnSpeed = 175, TurnAtSpeed = 0.52f, BodyRoll = 5, TurretTurnSpeed = 62,
        Armed = true, AttackDamage = 62, AttackRange = 30, AttackCooldown = 3.4f, HitsAir = true, ShotSound = SoundId.Missile,
        VsInfantry = 0.35f, VsLight = 0.9f, VsHeavy = 1.85f, VsStructure = 0.85f, VsAir = 1.3f,
        Radius = 1.15f, PickHeight = 1, CenterHeight = 1, RingDiameter = 3.1f, BarWidth = 2.3f, BarHeight = 2.7f,
        TurretHeight = 1.16f, TurretOffsetZ = -0.4f, MuzzleForward = 1.5f, MuzzleHeight = 1.55f,
        TrackGauge = 1.4f, TrackWidth = 0.4f,
    };

    /// <summary>
    /// The counterpart of the Rifle Squad by its factors: 34 × 1.6 = 54.4 against heavy armour, six
    /// shots for a Vanguard, but 13.6 against infantry. HitsAir is set because VsAir alone wouldn't
    /// let CanReach accept an aircraft.
    /// </summary>
    public static UnitProfile RocketSquad() => new()
    {
        Kind = UnitKind.RocketSquad,
        DisplayName = "Rocket Squad",
        Role = "ANTI-TANK INFANTRY",
        Cost = 300, BuildSeconds = 11, MaxHealth = 90, Armour = ArmourClass.Infantry, VisionRange = 24,
        MaxSpeed = 4.8f, Acceleration = 15, Braking = 30, TurnSpeed = 300, TurnAtSpeed = 1, TurretTurnSpeed = 210,
        Armed = true, AttackDamage = 34, AttackRange = 16, AttackCooldown = 2.3f, HitsAir = true, ShotSound = SoundId.Missile,
        VsInfantry = 0.4f, VsLight = 1.2f, VsHeavy = 1.6f, VsStructure = 1.1f, VsAir = 1.05f,
        Radius = 0.85f, PickHeight = 0.9f, CenterHeight = 0.85f, RingDiameter = 2.4f, BarWidth = 1.8f, BarHeight = 2.1f,
        TurretHeight = 0.55f, MuzzleForward = 0.8f, MuzzleHeight = 1.05f,
    };

    /// <summary>
    /// CanRepair needs both RepairRate and RepairRange above 0, so a zero in either switches the
    /// ability off. No other builder here sets them. Armed stays false, which makes CanReach refuse
    /// every target.
    /// </summary>
    public static UnitProfile Warden() => new()
    {
        Kind = UnitKind.Warden,
        DisplayName = "Warden",
        Role = "REPAIRS NEARBY VEHICLES",
        Cost = 800, BuildSeconds = 16, MaxHealth = 300, Armour = ArmourClass.Light, VisionRange = 28,
        MaxSpeed = 8.6f, Acceleration = 14, Braking = 21, TurnSpeed = 180, TurnAtSpeed = 0.58f, BodyRoll = 5, TurretTurnSpeed = 90,
        RepairRate = 11, RepairRange = 14,
        Radius = 1.25f, PickHeight = 1.05f, CenterHeight = 1.05f, RingDiameter = 3.3f, BarWidth = 2.4f, BarHeight = 2.8f,
        TurretHeight = 1.3f, TurretOffsetZ = -0.3f, MuzzleHeight = 1.3f,
        TrackGauge = 1.6f, TrackWidth = 0.4f,
    };

    /// <summary>
    /// HitsGround has to be cleared here, because it starts true. CanReach is what keeps the gun
    /// off ground targets: DamageAgainst doesn't ask, and would still give 26 for a tank. VsAir
    /// stays 1, so a Hornet of 240 health takes ten shots, about 6.3 seconds.
    /// </summary>
    public static UnitProfile Skyguard() => new()
    {
        Kind = UnitKind.Skyguard,
        DisplayName = "Skyguard",
        Role = "ANTI-AIR  ·  CANNOT HIT GROUND",
        Cost = 800, BuildSeconds = 14, MaxHealth = 260, Armour = ArmourClass.Light, VisionRange = 36,
        MaxSpeed = 8.8f, Acceleration = 15, Braking = 22, TurnSpeed = 180, TurnAtSpeed = 0.55f, BodyRoll = 5, TurretTurnSpeed = 190,
        Armed = true, AttackDamage = 26, AttackRange = 32, AttackCooldown = 0.7f, HitsGround = false, HitsAir = true, ShotSound = SoundId.Flak,
        Radius = 1.2f, PickHeight = 1, CenterHeight = 1, RingDiameter = 3.2f, BarWidth = 2.3f, BarHeight = 2.8f,
        TurretHeight = 1.15f, TurretOffsetZ = -0.35f, MuzzleForward = 1.4f, MuzzleHeight = 1.9f,
        TrackGauge = 1.84f, TrackWidth = 0.44f,
    };

    /// <summary>
    /// Flies makes CanReach ask the shooter for HitsAir, and as this kind leaves its own HitsAir
    /// false, two Hornets can't shoot at each other. FixedWing stays false, so it isn't a jet and
    /// its Pass values are just the initial ones. The negative heights put the gun below the unit's
    /// origin.
    /// </summary>
    public static UnitProfile Hornet() => new()
    {
        Kind = UnitKind.Hornet,
        DisplayName = "Hornet",
        Role = "ATTACK HELICOPTER",
        Cost = 900, BuildSeconds = 16, MaxHealth = 240, Armour = ArmourClass.Aircraft, VisionRange = 40,
        MaxSpeed = 15, Acceleration = 11, Braking = 16, TurnSpeed = 140, TurnAtSpeed = 0.7f, BodyRoll = 18, TurretTurnSpeed = 170,
        Flies = true, CruiseAltitude = 9,
        Armed = true, AttackDamage = 20, AttackRange = 20, AttackCooldown = 0.6f, ShotSound = SoundId.MachineGun,
        VsInfantry = 1.35f, VsLight = 1.1f, VsHeavy = 0.5f, VsStructure = 0.55f,
        Radius = 1.6f, PickHeight = 0, CenterHeight = 0, RingDiameter = 4.2f, BarWidth = 2.4f, BarHeight = 2.2f,
        TurretHeight = -0.45f, TurretOffsetZ = 0.95f, MuzzleForward = 0.7f, MuzzleHeight = -0.4f,
    };

    /// <summary>
    /// The army named in Role is only text; ProductionOption takes the owner from
    /// ArmyProfile.OwnerOf, and the two must agree. In a duel it needs four shots of 74 × 1.15 =
    /// 85.1 for a Vanguard, which needs 36 of its own for 1500 health.
    /// </summary>
    public static UnitProfile Titan() => new()
    {
        Kind = UnitKind.Titan,
        DisplayName = "Titan",
        Role = "SUPER-HEAVY TANK  ·  IRON LEGION",
        Cost = 2400, BuildSeconds = 36, MaxHealth = 1500, Armour = ArmourClass.Heavy, VisionRange = 28,
        MaxSpeed = 4.3f, Acceleration = 6, Braking = 9, TurnSpeed = 70, TurnAtSpeed = 0.22f, BodyRoll = 2.5f, TurretTurnSpeed = 40,
        Armed = true, AttackDamage = 74, AttackRange = 24, AttackCooldown = 1.9f,
        VsInfantry = 0.85f, VsLight = 1.1f, VsHeavy = 1.15f, VsStructure = 1.4f,
        Radius = 2.1f, PickHeight = 1.5f, CenterHeight = 1.4f, RingDiameter = 5.4f, BarWidth = 3.4f, BarHeight = 3.8f,
        TurretHeight = 1.55f, TurretOffsetZ = -0.3f, MuzzleForward = 3.9f, MuzzleHeight = 2,
        TrackGauge = 2.7f, TrackWidth = 1.1f,
    };

    /// <summary>
    /// VsStructure is left at 1, so a building takes the plain 66, while heavy armour takes 66 ×
    /// 1.8 = 118.8 and a Vanguard falls to three shots. Without HitsAir it can't answer an
    /// interceptor.
    /// </summary>
    public static UnitProfile Thunderbolt() => new()
    {
        Kind = UnitKind.Thunderbolt,
        DisplayName = "Thunderbolt",
        Role = "HEAVY GUNSHIP  ·  IRON LEGION",
        Cost = 1800, BuildSeconds = 26, MaxHealth = 540, Armour = ArmourClass.Aircraft, VisionRange = 38,
        MaxSpeed = 11.5f, Acceleration = 8, Braking = 12, TurnSpeed = 100, TurnAtSpeed = 0.6f, BodyRoll = 14, TurretTurnSpeed = 110,
        Flies = true, CruiseAltitude = 11,
        Armed = true, AttackDamage = 66, AttackRange = 26, AttackCooldown = 2.3f, ShotSound = SoundId.Missile, HeavyShot = true,
        VsInfantry = 0.5f, VsLight = 1.1f, VsHeavy = 1.8f,
        Radius = 2.1f, PickHeight = 0, CenterHeight = 0, RingDiameter = 5.2f, BarWidth = 3, BarHeight = 2.6f,
        TurretHeight = -0.55f, TurretOffsetZ = 1.3f, MuzzleForward = 1.2f, MuzzleHeight = -0.5f,
    };

    /// <summary>
    /// Hovers without Flies: it may cross water, yet CanReach still counts it as a ground target,
    /// so tanks can hit it and a Skyguard can't. TrackWidth stays 0, as it leaves no prints. Light
    /// armour takes 34 × 1.25 = 42.5 a shot.
    /// </summary>
    public static UnitProfile Viper() => new()
    {
        Kind = UnitKind.Viper,
        DisplayName = "Viper",
        Role = "HOVER TANK  ·  CROSSES WATER  ·  STORM",
        Cost = 950, BuildSeconds = 15, MaxHealth = 290, Armour = ArmourClass.Light, VisionRange = 34,
        MaxSpeed = 13.5f, Acceleration = 16, Braking = 14, TurnSpeed = 200, TurnAtSpeed = 0.7f, BodyRoll = 9, TurretTurnSpeed = 130,
        Hovers = true,
        Armed = true, AttackDamage = 34, AttackRange = 22, AttackCooldown = 1.4f, ShotSound = SoundId.CannonLight,
        VsInfantry = 0.9f, VsLight = 1.25f, VsHeavy = 0.9f, VsStructure = 0.8f,
        Radius = 1.35f, PickHeight = 1, CenterHeight = 0.9f, RingDiameter = 3.6f, BarWidth = 2.5f, BarHeight = 2.7f,
        TurretHeight = 1.05f, TurretOffsetZ = -0.2f, MuzzleForward = 2, MuzzleHeight = 1.3f,
    };

    /// <summary>
    /// Four shots 0.3 seconds apart span 0.9 seconds, in which it covers 21.6 m at top speed, less
    /// than its reach of 28; keep these in step when tuning. The pass is flown at 14 × 0.6 = 8.4 m.
    /// Against aircraft a pass does up to 4 × 64 = 256, enough for a Hornet.
    /// </summary>
    public static UnitProfile Falcon() => new()
    {
        Kind = UnitKind.Falcon,
        DisplayName = "Falcon",
        Role = "INTERCEPTOR  ·  HUNTS AIRCRAFT  ·  STORM",
        Cost = 1300, BuildSeconds = 18, MaxHealth = 310, Armour = ArmourClass.Aircraft, VisionRange = 44,
        MaxSpeed = 24, Acceleration = 18, Braking = 20, TurnSpeed = 150, TurnAtSpeed = 0.55f, BodyRoll = 26, TurretTurnSpeed = 260,
        Flies = true, FixedWing = true, CruiseAltitude = 14, PassShots = 4, PassInterval = 0.3f, PassAltitude = 0.6f, RearmSeconds = 7,
        Armed = true, AttackDamage = 40, AttackRange = 28, AttackCooldown = 1.3f, HitsAir = true, ShotSound = SoundId.Missile,
        VsInfantry = 0.5f, VsLight = 0.6f, VsHeavy = 0.35f, VsStructure = 0.3f, VsAir = 1.6f,
        Radius = 1.8f, PickHeight = 0, CenterHeight = 0, RingDiameter = 4.6f, BarWidth = 2.6f, BarHeight = 2.2f,
        TurretHeight = -0.35f, TurretOffsetZ = 0.6f, MuzzleForward = 1.6f, MuzzleHeight = -0.3f,
    };

    /// <summary>
    /// AttackRange is 16 m beyond its own VisionRange, and the 46m in Role is text to change along
    /// with it. A building takes 112 × 1.8 = 201.6 a shot, but the cooldown of 6 brings the plain
    /// rate down to 18.7 a second.
    /// </summary>
    public static UnitProfile Tempest() => new()
    {
        Kind = UnitKind.Tempest,
        DisplayName = "Tempest",
        Role = "HOWITZER  ·  46m REACH  ·  SIEGE",
        Cost = 1600, BuildSeconds = 26, MaxHealth = 250, Armour = ArmourClass.Light, VisionRange = 30,
        MaxSpeed = 5, Acceleration = 7, Braking = 12, TurnSpeed = 90, TurnAtSpeed = 0.28f, BodyRoll = 3, TurretTurnSpeed = 34,
        Armed = true, AttackDamage = 112, AttackRange = 46, AttackCooldown = 6, ShotSound = SoundId.Artillery, HeavyShot = true,
        VsInfantry = 1.3f, VsHeavy = 0.7f, VsStructure = 1.8f,
        Radius = 1.6f, PickHeight = 1.2f, CenterHeight = 1.1f, RingDiameter = 4.2f, BarWidth = 2.8f, BarHeight = 3.1f,
        TurretHeight = 1.15f, TurretOffsetZ = -0.5f, MuzzleForward = 4.2f, MuzzleHeight = 2,
        TrackGauge = 2.24f, TrackWidth = 0.46f,
    };

    /// <summary>
    /// Three bombs 0.65 seconds apart span 1.3 seconds, or 14.3 m of flight at top speed, from a
    /// height of 16 × 0.45 = 7.2 m. On a building each does 170 × 2.4 = 408, so a full pass does up
    /// to 1224. TurretOffsetZ and MuzzleForward stay 0, which centres the drop under the hull.
    /// </summary>
    public static UnitProfile Condor() => new()
    {
        Kind = UnitKind.Condor,
        DisplayName = "Condor",
        Role = "BOMBER  ·  LEVELS BUILDINGS  ·  SIEGE",
        Cost = 2000, BuildSeconds = 28, MaxHealth = 620, Armour = ArmourClass.Aircraft, VisionRange = 36,
        MaxSpeed = 11, Acceleration = 7, Braking = 10, TurnSpeed = 85, TurnAtSpeed = 0.6f, BodyRoll = 16, TurretTurnSpeed = 400,
        Flies = true, FixedWing = true, CruiseAltitude = 16, PassShots = 3, PassInterval = 0.65f, PassAltitude = 0.45f, RearmSeconds = 12,
        Armed = true, AttackDamage = 170, AttackRange = 10, AttackCooldown = 4.2f, ShotSound = SoundId.Artillery, HeavyShot = true,
        VsInfantry = 0.8f, VsStructure = 2.4f,
        Radius = 2.6f, PickHeight = 0, CenterHeight = 0, RingDiameter = 6.2f, BarWidth = 3.4f, BarHeight = 2.4f,
        TurretHeight = -0.6f, MuzzleHeight = -0.8f,
    };

    /// <summary>
    /// CanCapture comes with a CaptureRate, which otherwise starts at 0. Armed stays false, and its
    /// 80 health is the lowest of these builders: four Ranger shots of 23.4 are enough, so it
    /// depends on an escort.
    /// </summary>
    public static UnitProfile Engineer() => new()
    {
        Kind = UnitKind.Engineer,
        DisplayName = "Engineer",
        Role = "CAPTURES ENEMY BUILDINGS  ·  UNARMED",
        Cost = 450, BuildSeconds = 12, MaxHealth = 80, Armour = ArmourClass.Infantry, VisionRange = 24,
        MaxSpeed = 5.6f, Acceleration = 18, Braking = 30, TurnSpeed = 320, TurnAtSpeed = 1, TurretTurnSpeed = 230,
        CanCapture = true, CaptureRate = 1,
        Radius = 0.7f, PickHeight = 0.85f, CenterHeight = 0.8f, RingDiameter = 2, BarWidth = 1.5f, BarHeight = 2,
        TurretHeight = 0.52f, MuzzleHeight = 0.95f,
    };
}

namespace Drovnik;

/// <summary>
/// The tuning record. The root makes one and hands it to every subsystem, so a change is seen everywhere at once.
/// It stores what it is given; lower bounds are the readers' business. Lengths are metres, times seconds and
/// angles degrees unless a line says otherwise. A value that nothing reads says so.
/// </summary>
public sealed class GameConfig
{
    // Map
    public int MapSeed = 20260828;              // unread: each map has its own
    public float MapSize = 600f;                // side of the square battlefield
    public int TerrainResolution = 200;         // height cells a side
    public float MapEdgeMargin = 30f;           // unread: each map has its own
    public float PropSpacing = 4f;              // unread: each map has its own
    public float WaterLevel = -2.5f;
    public float SkyDomeRadius = 88f;
    public int MapIndex;                        // of the battlefield that stands; the wish is the match's
    public float BaseFieldRadius = 52f;         // start position to its two home ore fields
    public float EnemyFieldRadius = 48f;
    public bool Roads = true;                   // a map must ask for them too
    public float RoadWidth = 7.5f;              // unread: each map has its own

    // Starting forces
    public bool StartWithForces = StartWithForcesDefault;
    public static bool StartWithForcesDefault = false;
    public int TankCount = 10;
    public int ScoutCount = 8;
    public float SpawnSpacing = 4.3f;
    public int EnemyTankCount = 9;
    public int EnemyScoutCount = 7;
    public float EnemySpawnSpacing = 4.6f;
    public bool EnemyReturnsFire = true;

    // Shots, pools and effects
    public float ProjectileSpeed = 52f;
    public float ProjectileHitRadius = 1.2f;
    public float ProjectileLifetime = 4f;
    public int ProjectilePoolSize = 256;
    public int EffectPoolSize = 800;
    public int DamagePopupPoolSize = 32;
    public int EffectLimit;                     // 0: no limit
    public int PopupLimit;                      // 0: no limit
    public float AimTolerance = 24f;
    public bool AutoEngageInRange = true;
    public float ProjectileScale = 1.7f;
    public float TracerLength = 6.5f;
    public float TracerWidth = 0.7f;
    public float MuzzleFlashScale = 1f;
    public float ImpactScale = 1f;
    public float ExplosionScale = 1f;

    // Vehicle motion, recoil and blasts
    public float RecoilDistance = 0.34f;
    public float RecoilRecoverySeconds = 0.16f;
    public float VehicleAccelerationScale = 0.38f;  // these three: armoured ground units only
    public float VehicleBrakingScale = 0.6f;
    public float VehicleTurnScale = 0.62f;
    public float SuspensionFrequency = 1.35f;       // cycles a second
    public float SuspensionDamping = 0.3f;
    public float SuspensionPitchPerAccel = 1.15f;
    public float SuspensionRollPerAccel = 0.85f;
    public float SuspensionBumps = 0.55f;
    public float RecoilHullKick = 26f;
    public float DeathHopSpeed = 4.6f;
    public float BlastShoveRadius = 7f;
    public float BlastShove = 0.85f;
    public float ShellArcHeavy = 0.3f;
    public float ShellArcLight = 0.02f;

    // Artillery barrage
    public float BarrageChargeSeconds = 180f;
    public int BarrageShells = 14;
    public float BarrageRadius = 13f;
    public float BarrageBlastRadius = 4.5f;         // of one shell
    public float BarrageDamage = 150f;
    public float BarrageVsStructure = 0.8f;
    public float BarrageWarningSeconds = 2.6f;
    public float BarrageSeconds = 5f;               // first shell to last

    // Jets; speeds are shares of the top speed
    public float JetCruiseFraction = 0.72f;
    public float JetMinSpeedFraction = 0.5f;
    public float JetMaxBank = 75f;
    public float JetTurnBleed = 0.28f;
    public float JetOrbitMin = 9f;
    public float JetLeadSeconds = 4.5f;
    public float JetEgressSeconds = 3.2f;
    public float JetApproachSeconds = 5.5f;
    public float JetGlideSlope = 0.2f;
    public float JetTaxiSpeed = 4f;
    public float JetTakeoffAccel = 0.45f;
    public float JetRotateFraction = 0.55f;
    public float JetClimbRate = 8f;

    // Damage feedback
    public float HitFlashSeconds = 0.16f;
    public bool ShowDamageNumbers = true;
    public float DamageNumberSeconds = 0.85f;
    public float DamageNumberSize = 0.72f;

    // Machine sides and base building
    public bool EnemyAI = true;
    public AIDifficulty EnemyDifficulty = AIDifficulty.Medium;
    public bool BaseBuilding = true;
    public int BuildingPoolSize = 192;
    public float LowPowerRate = 0.45f;
    public bool RequireBuilders = true;
    public int StartingConstructors = 1;
    public float MaxBuildUnevenness = 4.5f;
    public float BuildingSpacing = 0f;
    public float AIBuildingLane = 3.4f;
    public float SceneryClearApron = 1.8f;
    public float CommandCenterSetback = 9f;
    public bool EnemyBase = true;
    public int ReserveBlock = 8;

    // Credits and ore
    public int StartingCredits = 4000;
    public bool ResourceFields = true;
    public int HomeFieldOre = 30000;
    public int ForwardFieldOre = 52000;
    public int ContestedFieldOre = 80000;
    public float HomeFieldRadius = 12f;
    public float ForwardFieldRadius = 15f;
    public float ContestedFieldRadius = 18f;
    public bool RefundOnCancel = true;
    public bool RenewableOre = true;
    public float OreRegrowSeconds = 80f;
    public float OreRegrowFraction = 0.82f;         // of the field's first ore
    public float OreRegrowFloor = 0.45f;
    public float DrillSpinUpSeconds = 10f;
    public float DrillPayoutSeconds = 4f;
    public float DrillShakeSeconds = 2.5f;

    // Fog of war
    public bool FogOfWar = true;
    public float FogCellSize = 7f;
    public float FogUpdateInterval = 0.12f;
    public float FogUnexploredAlpha = 0.95f;
    public float FogExploredAlpha = 0.62f;
    public float RadarRevealRadius = 88f;

    // Rounds and seats
    public bool AutoStartRound = true;
    public bool ShowLobby = true;
    public string MapName = "CROWN ISLAND";     // unread: each map has its own
    public int StartAreas = 2;
    public int LocalStartIndex;                 // unread: the seat has its own

    // Network
    public ushort NetworkPort = 7777;
    public ushort DiscoveryPort = 7778;
    public float SnapshotRate = 20f;                // a second
    public float SnapshotRateFloor = 12f;
    public int SnapshotBudgetBytes = 1024;
    public int SnapshotRetryGap = 3;                // snapshots
    public int NetworkTickRate = 60;
    public float NetworkTimeout = 10f;
    public float NetSmoothing = 16f;
    public float NetExtrapolateSeconds = 0.22f;

    // The battle that may open a round
    public bool AutoStartShowcase = true;
    public float ShowcaseHoldSeconds = 2.2f;
    public float ShowcaseRetargetInterval = 0.55f;
    public bool ShowcaseCameraFollow = true;
    public float ShowcaseZoom = 0.36f;

    // Camera and touch
    public float CameraYaw = 38f;                   // for start position 0; the others turn from it
    public float FieldOfView = 33f;
    public float MinZoomDistance = 19f;
    public float MaxZoomDistance = 118f;
    public float MinPitch = 33f;                    // closest
    public float MaxPitch = 51f;                    // farthest
    public float StartZoom = 0.42f;                 // 0 closest, 1 farthest
    public float FocusPlaneHeight = 1.1f;
    public float CameraSmoothTime = 0.07f;
    public float PanInertiaDamping = 5.5f;
    public float KeyboardPanSpeed = 26f;
    public float DragThresholdInches = 0.055f;
    public float LongPressSeconds = 0.28f;
    public float TapMaxSeconds = 0.6f;
    public float TapRadiusInches = 0.16f;

    // Formations and steering
    public float FormationSpacing = 3.3f;
    public float FormationWidthBias = 1.7f;
    public float SeparationStrength = 5.5f;
    public float ObstacleAvoidStrength = 7f;

    // Light and sky
    public Color SunColor = new(1f, 0.955f, 0.855f);
    public float SunIntensity = 1.28f;
    public Vector3 SunAngles = new(40f, 113f, 0f);
    public Color SkyTop = new(0.29f, 0.6f, 0.88f);
    public Color SkyMiddle = new(0.56f, 0.8f, 0.95f);
    public Color SkyHorizon = new(0.86f, 0.93f, 0.97f);
    public Color AmbientSky = new(0.5f, 0.61f, 0.74f);
    public Color AmbientEquator = new(0.42f, 0.44f, 0.41f);
    public Color AmbientGround = new(0.26f, 0.25f, 0.21f);
    public Color WaterColor = new(0.05f, 0.21f, 0.27f);
    public float FogStart = 150f;
    public float FogEnd = 660f;

    // Sound
    public bool Sound = true;
    public float SoundVolume = 0.8f;
    public int SoundPoolSize = 24;

    // Graphics budgets
    public int GroundTextureSize = 2048;
    public int GroundTextureSizeMobile = 1024;
    public bool PostProcessing = true;
    public bool HighQualityGraphics = true;
    public bool CloudShadows = true;
    public bool RichGraphics = true;                // the meadow, and the lights of battle
    public float CameraShake = 0.55f;
    public int BattleLights = 12;
    public int BattleLightsMobile = 4;
    public float GrassDensity = 8.5f;
    public float GrassDensityMobile = 3.4f;
    public float EmissionGlow = 2.4f;
    public int TrackMarkCapacity = 1800;
    public float TrackMarkSeconds = 22f;
    public float WreckSeconds = 40f;
    public float WreckSinkSeconds = 6f;
    public float SeaOpacity = 0.6f;

    // Repair and standing orders
    public float BuildingRepairRate = 0.05f;        // share of full health a second
    public float BuildingRepairCostShare = 0.35f;   // price of a full repair, as a share of the building's
    public float StandingOrderScan = 1.6f;
    public float GuardLeash = 30f;
    public bool AlertVehicles = AlertVehiclesDefault;
    public static bool AlertVehiclesDefault = true;
    public bool GroupPace = true;
    public float AlertLeash = 28f;
    public float RetaliateLeash = 45f;
    public float GuardFollow = 9f;
    public float StandingOrderNerve = 0.6f;

    // Capture zones and their prizes
    public int CapturePoints = 3;
    public float CaptureRadius = 14f;
    public float CaptureSeconds = 12f;
    public float CaptureCrowdBonus = 0.35f;         // for each further unit in the zone
    public bool AICapturesPoints = true;
    public bool ZonePrizes = true;
    public float ZoneGarrisonSeconds = 60f;
    public int ZoneGarrisonCount = 2;
    public int ZoneGarrisonCap = 8;
    public UnitKind ZoneGarrisonKind = UnitKind.Vanguard;
    public int ZoneCacheCredits = 200;
    public float ZoneCacheSeconds = 20f;
    public float ZoneHospitalRate = 0.03f;

    // Frame rate and render scale
    public int TargetFrameRate = 60;
    public float MobileMaxRenderPixels = 2400000f;
    public float MobileMinRenderScale = 0.7f;
    public float ShadowDistance = 86f;

    /// <summary>A record of its own with the same values.</summary>
    public GameConfig Copy() => (GameConfig)MemberwiseClone();
}

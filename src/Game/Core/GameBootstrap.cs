namespace Drovnik;

/// <summary>
/// The root of the game. It builds every object of the match when it is created, owns them for the life of the process,
/// and runs the rounds. All of them exist once the game has started; after a failed start only those of the phases
/// before the failure do, and no round ever runs.
/// </summary>
public sealed partial class GameBootstrap : Component
{
    public const float TicksPerSecond = 20f;

    public enum RoundState : byte
    {
        /// <summary>Before the first round.</summary>
        Ready,
        Running,
        Over,
    }

    private readonly MachineSide[] _machines = new MachineSide[Teams.Count];
    private readonly UnitReserve?[] _reserves = new UnitReserve?[Teams.Count];
    private readonly bool[] _playing = new bool[Teams.Count];

    private ModelLibrary _models = null!;
    private MaterialLibrary _materials = null!;
    private UnitSpawnContext _spawn = null!;
    private StartingArmies _startingArmies = null!;
    private FrameRateWatch _frameRate = null!;
    private Camera _camera = null!;

    private PlayerProfile? _profile;
    private float _roundTime;

    public GameBootstrap()
    {
        foreach (Team side in Teams.All)
            _machines[(int)side] = new MachineSide(this, side);
    }

    /// <summary>Raised when a round starts and when it ends.</summary>
    public event Action<RoundState>? RoundChanged;

    public GameConfig Config { get; } = new();

    /// <summary>The match being played. Its map is the wish; <see cref="Map"/> is the battlefield that stands.</summary>
    public MatchSettings Match { get; } = new();

    public MapGenerator Map { get; private set; } = null!;
    public NavGrid Nav { get; private set; } = null!;
    public UnitRegistry Units { get; private set; } = null!;
    public BuildingRegistry Buildings { get; private set; } = null!;
    public Economy Economy { get; private set; } = null!;
    public ResourceMap Resources { get; private set; } = null!;
    public CaptureMap Captures { get; private set; } = null!;
    public FogOfWar Fog { get; private set; } = null!;
    public SupportPowers Powers { get; private set; } = null!;
    public MatchDirector Director { get; private set; } = null!;

    public ProjectilePool Projectiles { get; private set; } = null!;
    public EffectPool Effects { get; private set; } = null!;
    public LightPool Lights { get; private set; } = null!;
    public TrackMarks Tracks { get; private set; } = null!;
    public DamagePopupPool Popups { get; private set; } = null!;
    public OrderMarkerPool Markers { get; private set; } = null!;
    public RallyPathView RallyPaths { get; private set; } = null!;

    public Atmosphere Atmosphere { get; private set; } = null!;
    public RTSCameraController CameraRig { get; private set; } = null!;
    public SelectionManager Selection { get; private set; } = null!;
    public BuildingPlacement Placement { get; private set; } = null!;
    public RTSUIManager UI { get; private set; } = null!;
    public RTSInputRouter Input { get; private set; } = null!;
    public AudioDirector Audio { get; private set; } = null!;

    /// <summary>The way to other players.</summary>
    public NetSession Net { get; private set; } = null!;

    /// <summary>The player's profile and what is earned.</summary>
    public Progression Progress { get; private set; } = new(null, null);

    /// <summary>What the match comes to.</summary>
    public MatchBooking Booking { get; private set; } = null!;

    /// <summary>Null in a game without menus.</summary>
    public ScreenFlow? Screens { get; private set; }

    /// <summary>The battle that opens a round, while it runs.</summary>
    public BattleShowcase? Showcase { get; private set; }

    public GraphicsTier Tier { get; private set; } = GraphicsTier.High;
    public MatchMode Mode { get; private set; } = MatchMode.Skirmish;
    public RoundState Round { get; private set; } = RoundState.Ready;

    /// <summary>Of the current round; once it is over, of the next. In a match with others it is the host's.</summary>
    public int RoundNumber { get; set; } = 1;

    /// <summary>32 hexadecimal digits, new for each round; empty before the first.</summary>
    public string MatchId { get; private set; } = "";

    /// <summary>The side played on this machine.</summary>
    public Team LocalTeam { get; private set; } = Team.Player;

    /// <summary>Never below 2.</summary>
    public int PlayingCount { get; private set; } = 2;

    /// <summary>The round stands still.</summary>
    public bool IsPaused { get; private set; }

    /// <summary>Whether this process shows a host's match.</summary>
    public bool IsMirror => Mode == MatchMode.Client;

    /// <summary>The round's time in ticks of 1/20 s.</summary>
    public uint SimTick => (uint)(_roundTime * TicksPerSecond);

    public ModelLibrary Models => _models;
    public MaterialLibrary Materials => _materials;
    public Material? TerrainMaterial => _materials?.Terrain;

    public ArmyAI? EnemyAI => ArmyBrain(Team.Enemy);
    public BaseAI? EnemyBase => BaseBrain(Team.Enemy);
    public UnitReserve? Reserve => ReserveOf(Team.Player);
    public UnitReserve? EnemyReserve => ReserveOf(Team.Enemy);

    /// <summary>The first playing side that is hostile to the local one.</summary>
    public Team RemoteTeam
    {
        get
        {
            foreach (Team side in Teams.All)
            {
                if (IsPlaying(side) && Teams.AreHostile(side, LocalTeam))
                    return side;
            }

            return Teams.Opposite(LocalTeam);
        }
    }

    public UnitReserve? ReserveOf(Team side) => _reserves[(int)Teams.Clamp(side)];

    /// <summary>Every side has one; it is empty until the side needs to think for itself.</summary>
    public MachineSide MachineOf(Team side) => _machines[(int)Teams.Clamp(side)];
    public ArmyAI? ArmyBrain(Team side) => MachineOf(side).ArmyBrain;
    public BaseAI? BaseBrain(Team side) => MachineOf(side).BaseBrain;
    public AICommander? CommanderOf(Team side) => MachineOf(side).Commander;
    public AIStaff? StaffOf(Team side) => MachineOf(side).Staff;

    public bool IsPlaying(Team side) => _playing[(int)Teams.Clamp(side)];

    /// <summary>Whether brains drive the side: it plays, and no human does it here or elsewhere.</summary>
    public bool IsMachineSide(Team side)
    {
        side = Teams.Clamp(side);
        return IsPlaying(side) && side != LocalTeam && !Match.IsHuman(side);
    }

    /// <summary>The side's start position; the origin while there is no map.</summary>
    public Vector3 HomeOf(Team side)
    {
        if (Map == null)
            return Vector3.Zero;

        side = Teams.Clamp(side);
        int seat = Match.SeatWithTeam(side);
        return Map.StartPosition(seat < 0 ? (int)side : Match.Slots[seat].StartIndex);
    }

    public Army ArmyOf(Team side)
    {
        int seat = Match.SeatWithTeam(side);
        return seat < 0 ? Army.SiegeCorps : Match.Slots[seat].AsArmy;
    }

    /// <summary>Whether no unit may be sent to stand there.</summary>
    public bool SlotBlocked(Vector3 point) =>
        Buildings.PushOut(point.X, point.Z, 1.6f, out _, out _)
        || Map.Obstacles.Overlaps(point.Flat(), 1.2f, sceneryOnly: true);

    protected override void Created()
    {
        FileLog.Start();
        try
        {
            Build();
        }
        catch (Exception failure)
        {
            BootDiagnostics.ReportFailure(failure);
            StandStill();
            if (CommandLine.Has("-dvkQuit") && !DevCapture.Requested) // whose picture shows what failed
                Host.Quit(1);
        }
    }

    /// <summary>What was built by halves would fail again in every frame, and bury the cause.</summary>
    private void StandStill()
    {
        Round = RoundState.Ready;
        foreach (SceneObject child in Owner.Children)
            child.Active = false;
    }

    protected override void Destroyed()
    {
        Booking?.Leave();
        _profile?.Dispose();
    }

    public T CreateChild<T>(string name) where T : Component, new() => new SceneObject(name, Owner).Add<T>();
}

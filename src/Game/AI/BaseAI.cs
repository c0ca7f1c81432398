namespace Drovnik;

/// <summary>
/// Builds a machine side's base and keeps its factories busy: a fixed order of buildings first, then growth, with lost
/// buildings, power and income always before them. It pays for everything like a player.
/// </summary>
public sealed partial class BaseAI : Component
{
    private static readonly BuildingKind[] Order =
    [
        BuildingKind.PowerPlant, BuildingKind.SupplyDepot, BuildingKind.Barracks, BuildingKind.WarFactory, BuildingKind.OreDrill,
        BuildingKind.MachineGunNest, BuildingKind.PowerPlant, BuildingKind.RadarStation, BuildingKind.Airfield,
        BuildingKind.AntiTankPost, BuildingKind.OreDrill, BuildingKind.OrdnanceYard, BuildingKind.SamSite, BuildingKind.MachineGunNest,
    ];

    private static readonly BuildingKind[] Growth =
    [
        BuildingKind.OreDrill, BuildingKind.PowerPlant, BuildingKind.WarFactory, BuildingKind.MachineGunNest, BuildingKind.OreDrill,
        BuildingKind.Barracks, BuildingKind.PowerPlant, BuildingKind.AntiTankPost, BuildingKind.OreDrill, BuildingKind.OrdnanceYard,
        BuildingKind.AntiTankPost, BuildingKind.PowerPlant, BuildingKind.Airfield, BuildingKind.SamSite, BuildingKind.PowerPlant,
    ];

    private GameConfig _config = null!;
    private BuildingRegistry _buildings = null!;
    private UnitRegistry _units = null!;
    private UnitReserve? _reserve;
    private HeightField _ground = null!;
    private ArmyAI? _army;
    private AIStaff? _staff;
    private AIProfile _profile = null!;
    private Economy? _economy;
    private ResourceMap? _resources;
    private Vector3 _home;

    /// <summary>Seconds since the latest beat, and until the first.</summary>
    private float _beat;
    private float _startDelay;

    /// <summary>The next place in the fixed order.</summary>
    private int _step;

    /// <summary>How urgent an expense is: the less, the more credits it must leave.</summary>
    public enum Spending
    {
        Essential = 0,
        Investment = 1,
        Army = 2,
        Growth = 3,
    }

    public Team CommandedTeam { get; private set; }

    /// <summary>False while it is stood down.</summary>
    public new bool IsRunning { get; private set; }

    /// <summary>Steps followed of the fixed order.</summary>
    public int Depth => Math.Clamp(_profile.BuildDepth, 0, Order.Length);
    public BuildingKind NextWanted => _step < Depth ? Order[_step] : BuildingKind.None;

    /// <summary>Buildings placed after the fixed order.</summary>
    public int Grown { get; private set; }

    /// <summary>Lost buildings that were placed again.</summary>
    public int Rebuilt { get; private set; }
    public int BuildingsStarted { get; private set; }
    public int UnitsQueued { get; private set; }

    /// <summary>Credits spent on sites and units.</summary>
    public int Spent { get; private set; }

    public void Initialize(GameConfig config, BuildingRegistry buildings, UnitRegistry units, UnitReserve? reserve,
        HeightField ground, ArmyAI? army, Vector3 home, Team team)
    {
        _config = config;
        _buildings = buildings;
        _units = units;
        _reserve = reserve;
        _ground = ground;
        _army = army;
        CommandedTeam = team;
        SetHome(home);
        SetDifficulty(config.EnemyDifficulty);
        ResetForNewRound();
    }

    public void SetEconomy(Economy? economy, ResourceMap? resources)
    {
        _economy = economy;
        _resources = resources;
    }

    public void SetStaff(AIStaff? staff) => _staff = staff;

    public void SetHome(Vector3 home) => _home = home;

    /// <summary>The base goes on from where it is.</summary>
    public void SetDifficulty(AIDifficulty level) => _profile = AIProfile.For(level);

    public void ResetForNewRound()
    {
        _step = Grown = Rebuilt = UnitsQueued = Spent = BuildingsStarted = 0;
        _beat = 0f;
        _isBesieged = false;
        _startDelay = MathF.Max(0f, _profile.FirstBuildDelay);
        IsRunning = true;
    }

    /// <summary>Rests until the next round.</summary>
    public void StandDown() => IsRunning = false;

    /// <summary>Brings a produced unit into play and gives it a commander; null while the brain rests.</summary>
    public UnitController? Deploy(UnitKind kind, Vector3 position, float yaw)
    {
        if (!IsRunning || _reserve?.Deploy(kind, position, yaw) is not { } unit)
            return null;

        unit.Combat.AutoEngage = _config.EnemyReturnsFire;
        if (_staff?.Claim(unit) != true)
            _army?.Reinforce(unit);
        return unit;
    }

    /// <summary>For developers.</summary>
    public string Describe()
    {
        if (_buildings == null)
            return "no base";

        bool hasFree = ConstructionCorps.FindFree(_units, _buildings, CommandedTeam, _home) != null;
        return $"step {_step}/{Depth}, grown {Grown}, lost {LostStructure()}, "
            + $"credits {_economy?.Credits(CommandedTeam) ?? -1}, free dozers {(hasFree ? "yes" : "no")} "
            + $"of {ConstructionCorps.CountAvailable(_units, CommandedTeam)}, open sites {OpenSites()}/{MostOpenSites}, "
            + $"power {_buildings.PowerProduced(CommandedTeam)}/{_buildings.PowerUsed(CommandedTeam)}, "
            + $"HQ {(HasCommandCenter ? "up" : "DOWN")}";
    }

    protected override void Update()
    {
        long stamp = PerfProbe.Begin();
        Tick(Time.Delta);
        PerfProbe.End(PerfProbe.Sys.BaseAI, stamp);
    }

    public void Tick(float dt)
    {
        if (!IsRunning)
            return;

        if (_startDelay > 0f)
        {
            _startDelay -= dt;
            return;
        }

        _beat += dt;
        if (_beat < MathF.Max(0.4f, _profile.BuildInterval))
            return;

        _beat = 0f;
        bool hasBase = HasCommandCenter;
        if (_army != null)
            _staff?.ReleaseTo(_army, everybody: !hasBase);
        if (!hasBase)
            return;

        if (ConstructionCorps.FindPausedSite(_buildings, CommandedTeam, _home) is { } paused)
            ConstructionCorps.Resume(_units, _buildings, paused, null);
        Build();
        Produce();
    }

    private bool HasCommandCenter => _buildings.HasOperational(BuildingKind.CommandCenter, CommandedTeam);

    /// <summary>Whether an expense leaves what its class must leave.</summary>
    private bool CanSpend(int amount, Spending spending)
    {
        if (_economy == null)
            return true;
        if (spending == Spending.Essential || (spending == Spending.Army && _isBesieged))
            return _economy.CanAfford(CommandedTeam, amount);

        int reserve = Math.Max(0, _profile.SpendFloor) + spending switch
        {
            Spending.Growth => 700,
            Spending.Army => SavingTarget(),
            _ => 0,
        };
        return _economy.Credits(CommandedTeam) - amount >= reserve;
    }

    /// <summary>The price of the next building, which the army must leave.</summary>
    private int SavingTarget()
    {
        BuildingKind next = NeedsPower() ? BuildingKind.PowerPlant : NeedsDepot() ? BuildingKind.SupplyDepot : NextWanted;
        return next != BuildingKind.None && CanBuild(next) ? BuildingProfile.For(next).Credits : 0;
    }

    private bool CanBuild(BuildingKind kind) => TechTree.CanBuild(_buildings, CommandedTeam, kind);

    private int CountAlive(BuildingKind kind) => _buildings.CountAlive(kind, CommandedTeam);
}

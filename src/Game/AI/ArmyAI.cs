namespace Drovnik;

/// <summary>
/// Commands the armed units of a machine side that no adviser has taken. It fights what its side sees; with nothing to
/// fight it gathers the army and sends it out in waves. It gives its orders straight to the units.
/// </summary>
public sealed partial class ArmyAI : Component
{
    /// <summary>Contact is lost beyond so many times the range in which enemies are noticed.</summary>
    private const float LostRange = 1.6f;
    private const float CalmSeconds = 4f;
    private const float CampaignSeconds = 1f;

    private readonly List<UnitController> _moveBuffer = new(32);
    private readonly List<Vector3> _slotBuffer = new(32);
    private readonly ArmyPlanner _planner = new();

    private GameConfig? _config;
    private UnitRegistry _registry = null!;
    private BuildingRegistry? _buildings;
    private HeightField _ground = null!;
    private FogOfWar? _fog;
    private ArmyTargeting _targeting = null!;
    private Func<Vector3, bool>? _slotTest;

    /// <summary>The commanded units, the dead included; only the first <see cref="_brainCount"/> are in use.</summary>
    private Brain[] _brains = [];
    private int _brainCount;

    private BattleAssessment _assessment;

    /// <summary>Seconds towards the next step.</summary>
    private float _beat;

    /// <summary>Seconds until an alerted army reacts.</summary>
    private float _engageTimer;

    /// <summary>Seconds without an enemy in sight, while engaged.</summary>
    private float _calm;

    /// <summary>One commanded unit.</summary>
    private struct Brain
    {
        public UnitController Unit;

        /// <summary>Seconds until it may get another attack order.</summary>
        public float RetargetCooldown;
        public ArmyUnitState State;

        /// <summary>Sent back, badly hurt, to its own place behind the others.</summary>
        public bool Withdrawing;
        public int Refuge;

        /// <summary>Seconds without target or move.</summary>
        public float IdleFor;

        /// <summary>Belongs to the present attack wave.</summary>
        public bool InWave;

        public readonly bool IsLive => Targeting.IsAlive(Unit);
        public readonly bool IsFree => !Unit.Combat.HasTarget;
    }

    public ArmyAIState State { get; private set; } = ArmyAIState.Dormant;
    public Team CommandedTeam { get; private set; }
    public bool IsEngaged => State == ArmyAIState.Engaging;
    public AIProfile? Profile { get; private set; }
    public AIDifficulty Difficulty => Profile?.Level ?? AIDifficulty.Easy;
    public ArmyPlanner Planner => _planner;
    public ArmyPosture Posture => _planner.Posture;
    public string PlanReason => _planner.Reason;
    public int PlanChanges => _planner.PlanChanges;
    public BattleAssessment Assessment => _assessment;

    /// <summary>Attack orders that units have accepted.</summary>
    public int OrdersIssued { get; private set; }

    /// <summary>The building that the whole army attacks while no armed enemy is left.</summary>
    public BuildingController? Objective { get; set; }

    public void Initialize(GameConfig config, UnitRegistry registry, Team team, HeightField ground)
    {
        _config = config;
        _registry = registry;
        CommandedTeam = team;
        _ground = ground;
        Profile = AIProfile.For(config.EnemyDifficulty);
        _targeting = new ArmyTargeting(registry, team, Profile, ground);
        TakeRoster();
    }

    public void SetVision(FogOfWar? fog)
    {
        _fog = fog;
        _targeting.SetVision(fog);
    }

    public void SetBuildings(BuildingRegistry? buildings) => _buildings = buildings;

    /// <summary>Takes the test for places where no unit may stand.</summary>
    public void SetSlotTest(Func<Vector3, bool>? blocked) => _slotTest = blocked;

    public void SetDifficulty(AIDifficulty level)
    {
        Profile = AIProfile.For(level);
        _targeting.SetProfile(Profile);
    }

    public void ResetForNewRound()
    {
        if (_config == null)
            return;

        _targeting = new ArmyTargeting(_registry, CommandedTeam, Profile!, _ground);
        _targeting.SetVision(_fog);
        ResetBattle();
        ResetWar();
        TakeRoster();

        // Armies of one level would else all think in the same frame.
        _beat = -0.02f * (int)CommandedTeam;
    }

    /// <summary>A new unit joins the army. Those of others, the unarmed and those with a duty are no business of it.</summary>
    public void Reinforce(UnitController? unit)
    {
        if (unit is not { Profile.Armed: true, Duty: UnitDuty.None } || unit.Team != CommandedTeam || Commands(unit))
            return;

        if (_brainCount == _brains.Length)
            MakeRoom();
        _brains[_brainCount++] = new Brain { Unit = unit };
        if (State == ArmyAIState.Finished)
            Rouse();
        else if (State == ArmyAIState.Dormant)
            State = ArmyAIState.Holding;
    }

    /// <summary>Takes an army that had finished back to war, if it has anybody to fight with.</summary>
    public void Rouse()
    {
        if (State != ArmyAIState.Finished || _config == null || !HasArmed(CommandedTeam))
            return;

        ResetBattle();
        TakeRoster();
        Log.Info($"[Drovnik] Enemy AI ({Profile!.DisplayName}): roused - the other side has "
            + $"{_registry.HostileAliveCount(CommandedTeam)} units again.");
    }

    /// <summary>Rests until it is roused or a new round begins.</summary>
    public void StandDown()
    {
        State = ArmyAIState.Finished;
        for (int i = 0; i < _brainCount; i++)
            _brains[i].State = ArmyUnitState.Idle;
    }

    public bool Commands(UnitController? unit) => unit != null && FindBrain(unit) >= 0;

    /// <summary><see cref="ArmyUnitState.Idle"/> for a unit that it doesn't command.</summary>
    public ArmyUnitState StateOf(UnitController unit) => FindBrain(unit) is >= 0 and int at ? _brains[at].State : ArmyUnitState.Idle;

    protected override void Update()
    {
        long stamp = PerfProbe.Begin();
        Tick(Time.Delta);
        PerfProbe.End(PerfProbe.Sys.ArmyAI, stamp);
    }

    public void Tick(float dt)
    {
        if (_config == null || State is ArmyAIState.Dormant or ArmyAIState.Finished)
            return;

        _beat += dt;
        if (_beat < MathF.Max(0.02f, Profile!.TickInterval))
            return;

        float step = _beat;
        _beat = 0f;
        _roundTime += step;
        if (!HasArmed(CommandedTeam) || (!HasArmedEnemy() && !WarHasWork() && NearestVisibleStructure() == null))
        {
            Finish();
            return;
        }

        if (RunsCampaign)
        {
            _campaignBeat += step;
            LetTheEscapedGo();
            TickIdle(step);
        }

        bool isCampaignDue = RunsCampaign && _campaignBeat >= CampaignSeconds;
        Think(step, isCampaignDue);
        if (isCampaignDue)
            _campaignBeat = 0f;
    }

    private void Think(float step, bool isCampaignDue)
    {
        switch (State)
        {
            case ArmyAIState.Engaging when RunsCampaign && HasLostContact(step):
                State = ArmyAIState.Holding;
                _manoeuvring = false;
                EndWithdrawal();
                Log.Info($"[Drovnik] Enemy AI ({Profile!.DisplayName}): {Teams.DisplayName(CommandedTeam)} - "
                    + $"no contact, back to the war ({_war.Campaign}).");
                if (isCampaignDue)
                    RunCampaign();
                break;
            case ArmyAIState.Engaging:
                if (isCampaignDue && _manoeuvring)
                    KeepWarGoing();
                else if (isCampaignDue)
                    RunCampaign();
                CommandArmy(step);
                break;
            case ArmyAIState.Alerted:
                _engageTimer -= step;
                if (_engageTimer <= 0f)
                    Engage(step);
                break;
            case ArmyAIState.Holding when SeesEnemy(MathF.Max(0f, Profile!.DetectionRange)):
                State = ArmyAIState.Alerted;
                _engageTimer = MathF.Max(0f, Profile.EngageDelay);
                break;
            case ArmyAIState.Holding:
                if (isCampaignDue)
                    RunCampaign();
                break;
        }
    }

    private void Engage(float step)
    {
        State = ArmyAIState.Engaging;
        _previousGap = 0f;
        CommandArmy(step);
        Log.Info($"[Drovnik] Enemy AI ({Profile!.DisplayName}): {Teams.DisplayName(CommandedTeam)} army engaging - "
            + $"{_registry.AliveCount(CommandedTeam)} vehicles. Plan: {Posture} - {PlanReason}");
    }

    private void Finish()
    {
        StandDown();
        Objective = null;
        Log.Info($"[Drovnik] Enemy AI ({Profile!.DisplayName}): stood down - {_registry.AliveCount(CommandedTeam)} of its own left, "
            + $"{_registry.HostileAliveCount(CommandedTeam)} of theirs. {PlanChanges} changes of plan.");
    }

    private void ResetBattle()
    {
        _planner.Reset();
        _assessment = default;
        _manoeuvring = false;
        _engageTimer = 0f;
        _previousGap = 0f;
    }

    private void TakeRoster()
    {
        IReadOnlyList<UnitController> units = _registry.Of(CommandedTeam);
        _brains = new Brain[Math.Max(16, units.Count)];
        _brainCount = 0;
        for (int i = 0; i < units.Count; i++)
            if (units[i] is { Profile.Armed: true, Duty: UnitDuty.None })
                _brains[_brainCount++] = new Brain { Unit = units[i] };
        State = _brainCount > 0 ? ArmyAIState.Holding : ArmyAIState.Dormant;
    }

    /// <summary>Drops the dead, and grows the array when there are few of them.</summary>
    private void MakeRoom()
    {
        int kept = 0;
        for (int i = 0; i < _brainCount; i++)
            if (_brains[i].IsLive)
                _brains[kept++] = _brains[i];

        _brainCount = kept;
        if (2 * kept >= _brains.Length)
            Array.Resize(ref _brains, Math.Max(16, 2 * _brains.Length));
    }

    private int FindBrain(UnitController unit)
    {
        for (int i = 0; i < _brainCount; i++)
            if (_brains[i].Unit == unit)
                return i;
        return -1;
    }

    private bool HasArmed(Team side)
    {
        IReadOnlyList<UnitController> units = _registry.Of(side);
        for (int i = 0; i < units.Count; i++)
            if (units[i] is { IsDead: false, Profile.Armed: true })
                return true;
        return false;
    }

    private bool HasArmedEnemy()
    {
        foreach (Team side in Teams.All)
            if (Teams.AreHostile(CommandedTeam, side) && HasArmed(side))
                return true;
        return false;
    }

    private bool IsVisible(Vector3 point) => _fog == null || _fog.CanSee(CommandedTeam, point);

    /// <summary>Whether a unit of the side could shoot at somebody that it sees, were he in reach.</summary>
    private bool SeesEnemy(float range)
    {
        foreach (Team side in Teams.All)
        {
            if (!Teams.AreHostile(CommandedTeam, side))
                continue;

            IReadOnlyList<UnitController> enemies = _registry.Of(side);
            for (int i = 0; i < enemies.Count; i++)
                if (!enemies[i].IsDead && IsVisible(enemies[i].Position) && IsNear(enemies[i], range * range))
                    return true;
        }

        return false;
    }

    private bool IsNear(UnitController enemy, float squaredRange)
    {
        Vector3 at = enemy.Position;
        IReadOnlyList<UnitController> units = _registry.Of(CommandedTeam);
        for (int i = 0; i < units.Count; i++)
        {
            Vector3 way = units[i].Position - at;
            if (way.Flat().LengthSquared() <= squaredRange && Targeting.IsValidTarget(units[i], enemy) && _targeting.IsInReach(units[i], enemy))
                return true;
        }

        return false;
    }

    /// <summary>Whether anybody of the army can come near enough to an enemy to hit him.</summary>
    private bool IsInReach(UnitController enemy)
    {
        for (int i = 0; i < _brainCount; i++)
            if (_brains[i].IsLive && _targeting.IsInReach(_brains[i].Unit, enemy))
                return true;
        return false;
    }

    /// <summary>Beyond it an enemy is out of contact.</summary>
    private float ContactRange => LostRange * MathF.Max(0f, Profile!.DetectionRange);

    private bool HasLostContact(float step)
    {
        bool sees = SeesEnemy(ContactRange);
        _calm = sees ? 0f : _calm + step;
        if (_calm < CalmSeconds)
            return false;

        _calm = 0f;
        return true;
    }

    /// <summary>
    /// Sends the gathered units together to a point, whatever they were about; but no jet from its airfield, which would
    /// bomb the place.
    /// </summary>
    private void MoveTogether(List<UnitController> units, Vector3 to)
    {
        units.RemoveAll(static unit => unit.Movement.MissionControlled);
        foreach (UnitController unit in units)
            unit.Orders?.Clear();
        if (units.Count > 0)
            FormationManager.IssueMoveOrder(units, to, _config!, _ground, _slotBuffer, _slotTest);
    }
}

namespace Drovnik;

// Repairs of finished buildings, for credits. A site that the player orders meanwhile comes first, then the repair goes on.
public sealed partial class UnitBuilder
{
    private Economy? _economy;
    private EffectPool? _effects;
    private float _sparkTimer;
    private float _stationTimer;

    /// <summary>A repair that a site has interrupted.</summary>
    private BuildingController? _nextRepair;

    /// <summary>The side couldn't pay for the repair: sites, which are paid, come first.</summary>
    private bool _isUnpaid;

    /// <summary>Credits owed for repairs, until they make a whole one.</summary>
    private float _repairCarry;

    public BuildingController? RepairTarget { get; private set; }

    /// <summary>Hit points that this builder has restored.</summary>
    public float Repaired { get; private set; }
    public int RepairSpent { get; private set; }

    /// <summary>The sites that the builder has come afterwards.</summary>
    public bool OrderRepair(BuildingController? target)
    {
        if (_owner.IsDead || !NeedsRepair(target))
            return false;
        PutBack();
        _calledFrom.Clear();
        _calledFrom.AddRange(_queue);
        _isPaused = _isUnpaid = false;
        _nextRepair = null;
        BeginRepair(target!);
        return true;
    }

    private bool NeedsRepair(BuildingController? target) =>
        target is { IsOperational: true, Health.IsFull: false } && target.Team == _owner.Team;

    private bool ReturnToRepair()
    {
        BuildingController? target = _nextRepair;
        _nextRepair = null;
        if (!NeedsRepair(target))
            return false;
        BeginRepair(target!);
        return true;
    }

    private void BeginRepair(BuildingController target)
    {
        EndRepair();
        RepairTarget = target;
        _owner.Combat.ClearTarget();
        ConstructionCorps.SendToStation(_owner, target);
    }

    private void EndRepair()
    {
        if (RepairTarget == null)
            return;
        RepairTarget = null;
        _owner.SetWork(UnitWorkKind.None);
    }

    private void TickRepair(BuildingController target, float dt)
    {
        if (target.IsSentAway(_owner))
        {
            NoteSentAway();
            return;
        }
        if (!NeedsRepair(target))
        {
            EndRepair();
            return;
        }
        bool inReach = target.IsInReachOf(_owner);
        _owner.SetWork(inReach ? UnitWorkKind.Building : UnitWorkKind.None);
        _stationTimer -= dt;
        if (!inReach)
        {
            if (!_owner.Movement.HasOrder && _stationTimer <= 0f)
            {
                _stationTimer = BuildingController.StationOrderSeconds;
                ConstructionCorps.SendToStation(_owner, target);
            }
            return;
        }

        float amount = _config.BuildingRepairRate * target.Health!.Max * dt;
        _isUnpaid = !PayRepair(target, amount);
        if (_isUnpaid)
            return;
        Repaired += target.RepairHull(amount);
        _sparkTimer -= dt;
        if (_sparkTimer > 0f || _effects == null)
            return;
        _sparkTimer = 0.6f;
        _effects.WorkDust(target.Position + new Vector3(0f, 0.8f, 0f));
    }

    /// <summary>False when a whole credit was due and the side can't pay it. No debt builds up.</summary>
    private bool PayRepair(BuildingController target, float amount)
    {
        if (_economy == null)
            return true;
        float price = _config.BuildingRepairCostShare * target.Profile.Credits / target.Health!.Max;
        if (price <= 0f)
            return true;
        _repairCarry += amount * price;
        int whole = (int)_repairCarry;
        if (whole < 1)
            return true;
        if (!_economy.Spend(_owner.Team, whole))
        {
            _repairCarry = MathF.Min(_repairCarry, 1f);
            return false;
        }
        RepairSpent += whole;
        _repairCarry -= whole;
        return true;
    }
}

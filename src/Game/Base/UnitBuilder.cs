namespace Drovnik;

/// <summary>
/// The working part of a builder unit: the sites that it will raise one after the other, and its repairs.
/// The site it works on now is not in the queue; that site holds the builder.
/// </summary>
public sealed class UnitBuilder
{
    public const int Capacity = 9;

    private const float Interval = 0.2f;
    private const float TakeOverInterval = 0.6f;

    /// <summary>What a builder with a suspended queue counts as late in every comparison.</summary>
    private const float SuspendedSeconds = 10f;
    private const float RepairedFraction = 0.999f;

    private readonly List<BuildingController> _queue = new(Capacity);
    private UnitController _owner = null!;
    private Economy? _economy;
    private GameConfig _config = null!;
    private EffectPool? _effects;
    private float _timer;
    private float _takeOverTimer;
    private float _sparkTimer;

    /// <summary>The player sent the builder somewhere: until it is there it helps nobody.</summary>
    private bool _onErrand;

    /// <summary>Credits owed for repairs, until they make a whole one.</summary>
    private float _repairCarry;

    /// <summary>Only on a client.</summary>
    private BuildingController? _shownSite;

    public UnitRegistry Units { get; private set; } = null!;
    public BuildingRegistry? Buildings { get; private set; }

    /// <summary>The player gave another order while sites were queued: they wait until the builder is assigned again.</summary>
    public bool Suspended { get; private set; }
    public BuildingController? RepairTarget { get; private set; }

    /// <summary>Hit points that this builder has restored.</summary>
    public float Repaired { get; private set; }
    public int RepairSpent { get; private set; }
    public IReadOnlyList<BuildingController> Queue => _queue;
    public bool IsBusy => Current != null;
    public int Pending => _queue.Count + (IsBusy ? 1 : 0);

    /// <summary>The site that this builder is assigned to.</summary>
    public BuildingController? Current
    {
        get
        {
            if (Buildings == null || _shownSite != null)
                return _shownSite;
            IReadOnlyList<BuildingController> buildings = Buildings.Of(_owner.Team);
            for (int i = 0; i < buildings.Count; i++)
                if (buildings[i].State == BuildingState.UnderConstruction && buildings[i].Builder == _owner)
                    return buildings[i];
            return null;
        }
    }

    public string StatusText
    {
        get
        {
            if (RepairTarget != null)
                return Loc.F("dozer.repairing", Names.Building(RepairTarget.Profile.Kind));
            BuildingController? current = Current;
            if (current == null)
            {
                if (_queue.Count == 0)
                    return Loc.Get("dozer.ready");
                return Suspended
                    ? Loc.F("dozer.paused", _queue.Count)
                    : Loc.F("dozer.next", Names.Building(_queue[0].Profile.Kind));
            }
            string text = Loc.F("dozer.building", Names.Building(current.Profile.Kind),
                Numbers.Round(current.ConstructionProgress * 100f));
            return _queue.Count == 0 ? text : text + "  ·  " + Loc.F("dozer.queued", _queue.Count);
        }
    }

    public void Initialize(UnitController owner, UnitSpawnContext context)
    {
        _owner = owner;
        Units = context.Registry;
        Buildings = context.Buildings;
        _economy = context.Economy;
        _config = context.Config;
        _effects = context.Effects;
    }

    public void Reset()
    {
        _queue.Clear();
        RepairTarget = _shownSite = null;
        Suspended = _onErrand = false;
        Repaired = 0f;
        RepairSpent = 0;
        _repairCarry = 0f;
        _timer = 0f;
    }

    /// <summary>Takes the site on, at once when free, else at the end of the queue.</summary>
    public bool Order(BuildingController? site)
    {
        if (site == null || !Valid(site))
            return false;
        if (Holds(site))
            return true;
        if (!IsBusy)
        {
            Suspended = false;
            return ConstructionCorps.Assign(_owner, site);
        }
        if (_queue.Count >= Capacity)
            return false;
        _queue.Add(site);
        return true;
    }

    public bool IsQueued(BuildingController? site) => site != null && _queue.Contains(site);

    public bool Holds(BuildingController? site) => site != null && (IsQueued(site) || IsCurrent(site));

    /// <summary>Whether another builder may take the site over: it is queued, or nothing has been done on it yet.</summary>
    public bool CanRelease(BuildingController site) =>
        IsQueued(site) || (IsCurrent(site) && !site.BuilderOnSite && site.ConstructionProgress <= 0.001f);

    public bool Release(BuildingController site)
    {
        if (!CanRelease(site))
            return false;
        if (_queue.Remove(site))
            return true;
        site.ReleaseBuilder();
        if (!_owner.IsDead && IsDrivingTo(site, 6f))
            _owner.Movement.Stop();
        return true;
    }

    public bool RemoveAt(int index)
    {
        if ((uint)index >= (uint)_queue.Count)
            return false;
        _queue.RemoveAt(index);
        return true;
    }

    public bool MoveUp(int index)
    {
        if (index <= 0 || index >= _queue.Count)
            return false;
        (_queue[index - 1], _queue[index]) = (_queue[index], _queue[index - 1]);
        return true;
    }

    public void NotePlayerOrder()
    {
        if (_queue.Count > 0)
            Suspended = true;
        _onErrand = true;
        EndRepair();
    }

    /// <summary>Called by the crews when a site has taken this builder.</summary>
    public void NoteAssigned(BuildingController site)
    {
        _queue.Remove(site);
        EndRepair();
        Suspended = false;
    }

    public bool OrderRepair(BuildingController? target)
    {
        if (_owner.IsDead || !NeedsRepair(target))
            return false;
        RepairTarget = target;
        _owner.Combat.ClearTarget();
        ConstructionCorps.SendToStation(_owner, target!);
        return true;
    }

    /// <summary>How long until this builder would begin the site if it came last; the largest float if never.</summary>
    public float SecondsUntilStart(BuildingController? site) =>
        site == null ? float.MaxValue : SecondsUntil(site, asLast: true);

    /// <summary>How long until this builder begins a site that it holds; the largest float if it doesn't.</summary>
    public float SecondsBeforeStarting(BuildingController? site) =>
        Holds(site) ? SecondsUntil(site!, asLast: false) : float.MaxValue;

    public void Tick(float dt)
    {
        if (_owner.IsDead)
            return;
        if (RepairTarget != null)
            TickRepair(RepairTarget, dt);
        _timer -= dt;
        if (_timer > 0f)
            return;
        _timer = Interval;
        for (int i = _queue.Count - 1; i >= 0; i--)
            if (!Valid(_queue[i]))
                _queue.RemoveAt(i);
        if (Suspended || RepairTarget != null || IsBusy)
            return;
        if (_queue.Count > 0)
        {
            BuildingController next = _queue[0];
            _queue.RemoveAt(0);
            ConstructionCorps.Assign(_owner, next);
            return;
        }
        _onErrand &= _owner.Movement.HasOrder;
        if (_onErrand)
            return;
        _takeOverTimer -= Interval;
        if (_takeOverTimer > 0f)
            return;
        _takeOverTimer = TakeOverInterval;
        ConstructionCorps.TakeOverWork(_owner);
    }

    /// <summary>One frame on a client, who hears only that the builder works: it must be on the site or damaged building beside it.</summary>
    public void TickView(float dt)
    {
        _timer -= dt;
        if (_timer > 0f)
            return;
        _timer = Interval;
        _shownSite = RepairTarget = null;
        if (_owner.Work == UnitWorkKind.Building && !ShowWork(inHole: false))
            ShowWork(inHole: true);
    }

    private bool ShowWork(bool inHole)
    {
        _shownSite = Beside(static site => site is { State: BuildingState.UnderConstruction, BuilderOnSite: true }, inHole);
        RepairTarget = _shownSite == null
            ? Beside(static target => target is { IsOperational: true, Health.Fraction: < RepairedFraction }, inHole) : null;
        return _shownSite != null || RepairTarget != null;
    }

    private BuildingController? Beside(Predicate<BuildingController> match, bool inHole) =>
        Buildings?.Nearest(_owner.Team, _owner.Position, match) is { } building
        && Targeting.PlanarDistance(_owner.Position, building.Position) <= (inHole ? building.FarthestReach : building.BuildReach) + 1f ? building : null;

    /// <summary>A site of this side that no other living builder has.</summary>
    private bool Valid(BuildingController site) =>
        site.State == BuildingState.UnderConstruction && site.Team == _owner.Team
        && (!site.HasBuilder || site.Builder == _owner);

    private bool IsCurrent(BuildingController site) =>
        site.State == BuildingState.UnderConstruction && site.Builder == _owner && site.Team == _owner.Team;

    private bool NeedsRepair(BuildingController? target) =>
        target is { IsOperational: true, Health: not null } && target.Team == _owner.Team
        && target.Health.Fraction < RepairedFraction;

    private bool IsDrivingTo(BuildingController site, float slack) =>
        _owner.Movement.HasOrder
        && Targeting.PlanarDistance(_owner.Movement.Destination, site.Position) < site.BuildReach + slack;

    /// <summary>Goes through the work ahead, up to the site or, when that comes last, past it.</summary>
    private float SecondsUntil(BuildingController site, bool asLast)
    {
        float seconds = Suspended ? SuspendedSeconds : 0f;
        Vector3 at = _owner.Position;
        if (Current is { } current)
        {
            if (!current.BuilderOnSite)
                seconds += DriveSeconds(at, current.Position);
            if (current == site && !asLast)
                return seconds;
            seconds += RemainingSeconds(current);
            at = current.Position;
        }
        foreach (BuildingController queued in _queue)
        {
            if (queued == site && asLast)
                continue;
            if (queued == site)
                break;
            seconds += DriveSeconds(at, queued.Position) + RemainingSeconds(queued);
            at = queued.Position;
        }
        return seconds + DriveSeconds(at, site.Position);
    }

    private float DriveSeconds(Vector3 from, Vector3 to) =>
        Targeting.PlanarDistance(from, to) / MathF.Max(2f, 0.75f * _owner.Profile.MaxSpeed);

    private float RemainingSeconds(BuildingController site) =>
        MathF.Max(0f, site.Profile.BuildSeconds * (1f - site.ConstructionProgress))
        / MathF.Max(0.1f, Buildings?.ConstructionRate(_owner.Team) ?? 1f);

    private void EndRepair()
    {
        if (RepairTarget == null)
            return;
        RepairTarget = null;
        _owner.SetWork(UnitWorkKind.None);
    }

    private void TickRepair(BuildingController target, float dt)
    {
        bool sentAway = _owner.Movement.HasOrder
            && Targeting.PlanarDistance(_owner.Movement.Destination, target.Position) > target.BuildReach + 4f;
        if (!NeedsRepair(target) || sentAway)
        {
            EndRepair();
            return;
        }
        bool inReach = target.IsInReachOf(_owner);
        _owner.SetWork(inReach ? UnitWorkKind.Building : UnitWorkKind.None);
        if (!inReach)
            return;

        float amount = _config.BuildingRepairRate * target.Health!.Max * dt;
        if (!PayRepair(target, amount))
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

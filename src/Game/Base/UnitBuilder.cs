namespace Drovnik;

/// <summary>
/// The working part of a builder unit: the sites that it will raise one after the other, and its repairs.
/// The site it works on now is not in the queue; that site holds the builder.
/// </summary>
public sealed partial class UnitBuilder
{
    public const int Capacity = 9;

    private const float Interval = 0.2f;
    private const float TakeOverInterval = 0.6f;

    /// <summary>What a builder with a suspended queue counts as late for one more site.</summary>
    private const float SuspendedSeconds = 10f;

    private readonly List<BuildingController> _queue = new(Capacity);
    private UnitController _owner = null!;
    private GameConfig _config = null!;
    private float _timer;
    private float _takeOverTimer;

    /// <summary>The player sent the builder somewhere: until it is there it helps nobody.</summary>
    private bool _onErrand;

    /// <summary>The player sent the builder away or stopped it: it waits until it is assigned again.</summary>
    private bool _isPaused;

    /// <summary>Enemies stand at all sites that are left in the queue.</summary>
    private bool _isKeptAway;

    /// <summary>Sites from which a repair has called the builder. It goes back only where no enemy stands.</summary>
    private readonly List<BuildingController> _calledFrom = new(Capacity);

    /// <summary>Only on a client.</summary>
    private BuildingController? _shownSite;

    public UnitRegistry Units { get; private set; } = null!;
    public BuildingRegistry? Buildings { get; private set; }

    /// <summary>What is queued waits, and nobody knows for how long.</summary>
    public bool Suspended => _isPaused || _isKeptAway;

    /// <summary>Whether a builder without a site has nothing else to do either.</summary>
    public bool IsWilling => !Suspended && RepairTarget == null && !(_onErrand && _owner.Movement.HasOrder);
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
        _calledFrom.Clear();
        RepairTarget = _nextRepair = _shownSite = null;
        _isPaused = _isKeptAway = _isUnpaid = _onErrand = false;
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
        if (!IsBusy)
            return ConstructionCorps.Assign(_owner, site);
        if (Holds(site))
            return true;
        if (_queue.Count >= Capacity)
            return false;
        _queue.Add(site);
        site.AwaitsOrder = false;
        return true;
    }

    public bool IsQueued(BuildingController? site) => site != null && _queue.Contains(site);

    public bool Holds(BuildingController? site) => site != null && (IsQueued(site) || IsCurrent(site));

    /// <summary>Whether another builder may take the site over: it is queued, or nothing has been done on it yet.</summary>
    public bool CanRelease(BuildingController site) =>
        IsQueued(site) ? !(_isPaused && site.AwaitsOrder)
            : IsCurrent(site) && !site.BuilderOnSite && site.ConstructionProgress <= 0.001f;

    public bool Release(BuildingController site)
    {
        if (!CanRelease(site))
            return false;
        if (_queue.Remove(site))
            return true;
        site.ReleaseBuilder();
        return true;
    }

    public bool RemoveAt(int index)
    {
        if ((uint)index >= (uint)_queue.Count)
            return false;
        _queue[index].AwaitsOrder = true;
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

    /// <summary>
    /// Before the player's order. One that leaves the builder at its work changes nothing; whoever it leads away hears of it
    /// by <see cref="NoteSentAway"/>.
    /// </summary>
    public void NotePlayerOrder()
    {
        _onErrand = true;
        if (!IsBusy && RepairTarget == null)
            NoteSentAway();
    }

    /// <summary>After the player's order to move: the next one, perhaps in the same frame, must find the builder free.</summary>
    public void NoteRoute()
    {
        if ((Current ?? RepairTarget)?.IsSentAway(_owner) == true)
            NoteSentAway();
    }

    /// <summary>
    /// The player took the builder from its work, and it doesn't go back by itself. A site that it hadn't reached yet stays in
    /// its queue.
    /// </summary>
    public void NoteSentAway()
    {
        if (Current is { BuilderOnSite: true } site)
        {
            site.ReleaseBuilder();
            site.AwaitsOrder = true;
        }
        PutBack();
        EndRepair();
        _nextRepair = null;
        _isPaused = _queue.Count > 0;
    }

    /// <summary>Stands still and helps nobody before the next order.</summary>
    public void Stop()
    {
        if (PutBack() is { } site)
            site.AwaitsOrder = true;
        EndRepair();
        _nextRepair = null;
        _isPaused = true;
    }

    /// <summary>Goes on with the queue, wherever it leads.</summary>
    public void Resume()
    {
        _isPaused = false;
        _calledFrom.Clear();
    }

    /// <summary>Called by the crews when a site has taken this builder.</summary>
    public void NoteAssigned(BuildingController site)
    {
        Forget(site);
        _nextRepair = RepairTarget ?? _nextRepair;
        EndRepair();
        _isPaused = _onErrand = false;
    }

    /// <summary>Called by a site that this builder hadn't reached: only the player's own order still leads it there.</summary>
    public void NoteReleased(BuildingController site)
    {
        if (!_owner.IsDead && !_onErrand && !site.IsSentAway(_owner))
            _owner.Movement.Stop();
    }

    /// <summary>The site is gone, or somebody else's. It is forgotten at once: before the next tick another may stand in its slot.</summary>
    public void Forget(BuildingController site)
    {
        _queue.Remove(site);
        _calledFrom.Remove(site);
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
        _isKeptAway = false;
        if (_isPaused || IsBusy || (RepairTarget != null && !_isUnpaid))
            return;
        if ((!_isUnpaid && ReturnToRepair()) || GoOnWithQueue() || ReturnToRepair())
            return;
        _onErrand &= _owner.Movement.HasOrder;
        if (_onErrand)
            return;
        _takeOverTimer -= Interval;
        if (_takeOverTimer > 0f)
            return;
        _takeOverTimer = TakeOverInterval;
        ConstructionCorps.TakeOverWork(_owner);
    }

    /// <summary>Puts the site that the builder has now at the head of its queue, which may grow past its capacity by that.</summary>
    private BuildingController? PutBack()
    {
        if (Current is not { } site)
            return null;
        site.ReleaseBuilder();
        _queue.Insert(0, site);
        return site;
    }

    private bool GoOnWithQueue()
    {
        foreach (BuildingController site in _queue)
        {
            if (_calledFrom.Contains(site) && ConstructionCorps.IsInDanger(site, Units, Buildings))
                continue;
            return ConstructionCorps.Assign(_owner, site);
        }
        _isKeptAway = _queue.Count > 0;
        return false;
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
            ? Beside(static target => target is { IsOperational: true, Health.IsFull: false }, inHole) : null;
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

    /// <summary>Goes through the work ahead, up to the site or, when that comes last, past it.</summary>
    private float SecondsUntil(BuildingController site, bool asLast)
    {
        float seconds = Suspended ? SuspendedSeconds : 0f;
        if ((RepairTarget ?? _nextRepair)?.Health is { } health)
            seconds += (1f - health.Fraction) / MathF.Max(0.01f, _config.BuildingRepairRate);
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
}

namespace Drovnik;

/// <summary>Knows every unit of the match, drives them once a frame, and answers who is near.</summary>
public sealed partial class UnitRegistry : Component
{
    private readonly List<UnitController> _units = new(48);
    private readonly List<UnitController>[] _byTeam = new List<UnitController>[Teams.Count];
    private readonly Dictionary<int, UnitController> _byId = new(64);
    private readonly List<UnitController> _buriedQueue = new(16);
    private readonly List<UnitController> _sent = new(32);
    private readonly int[] _alive = new int[Teams.Count];
    private readonly int[] _retired = new int[Teams.Count];
    private readonly bool[] _alert = new bool[Teams.Count];

    /// <summary>The last id handed out.</summary>
    private int _nextNetId;

    public UnitRegistry()
    {
        for (int team = 0; team < Teams.Count; team++)
            _byTeam[team] = new List<UnitController>(24);
    }

    /// <summary>Raised when a unit enters play, at its place already.</summary>
    public event Action<UnitController>? UnitEntered;

    /// <summary>Raised when a unit dies, after its <see cref="UnitController.KilledByTeam"/> is set.</summary>
    public event Action<UnitController>? UnitDied;

    /// <summary>
    /// Raised for each side whose units were sent at something that is gone: those units, in a list that is used again, and
    /// the place and radius of what they were to attack.
    /// </summary>
    public event Action<List<UnitController>, Vector3, float>? AttackEnded;

    /// <summary>Ticked before the units.</summary>
    public NavGrid? Nav { get; set; }

    /// <summary>True on a client, whose units mirror the host's.</summary>
    public bool ViewOnly { get; set; }

    /// <summary>Every unit in the order of registration, wrecks included until they are buried. Always the same list.</summary>
    public IReadOnlyList<UnitController> All => _units;

    public int Count => _units.Count;

    /// <summary>Units buried since the last <see cref="Clear"/>.</summary>
    public int RetiredCount { get; private set; }

    /// <summary>A side's units, wrecks included until they are buried.</summary>
    public IReadOnlyList<UnitController> Of(Team team) => _byTeam[(int)team];

    public int TotalCount(Team team) => _byTeam[(int)team].Count;

    public int AliveCount(Team team) => _alive[(int)team];

    public int HostileAliveCount(Team team)
    {
        int count = 0;
        for (int other = 0; other < Teams.Count; other++)
        {
            if (Teams.AreHostile(team, (Team)other))
                count += _alive[other];
        }

        return count;
    }

    public int HostileTotalCount(Team team)
    {
        int count = 0;
        for (int other = 0; other < Teams.Count; other++)
        {
            if (Teams.AreHostile(team, (Team)other))
                count += _byTeam[other].Count;
        }

        return count;
    }

    public int RetiredOf(Team team) => _retired[(int)Teams.Clamp(team)];

    /// <summary>Replaces the content of <paramref name="into"/> by all units of all hostile sides, wrecks included.</summary>
    public void CollectHostiles(Team team, List<UnitController> into)
    {
        into.Clear();
        for (int other = 0; other < Teams.Count; other++)
        {
            if (Teams.AreHostile(team, (Team)other))
                into.AddRange(_byTeam[other]);
        }
    }

    /// <summary>While a side is alert, its units chase what they see.</summary>
    public void SetAlert(Team team, bool alert) => _alert[(int)Teams.Clamp(team)] = alert;

    public bool IsAlert(Team team) => _alert[(int)Teams.Clamp(team)];

    public void Register(UnitController? unit)
    {
        if (unit == null || _units.Contains(unit))
            return;

        if (unit.NetId == 0)
            unit.SetNetId(++_nextNetId);

        _byId[unit.NetId] = unit;
        _units.Add(unit);
        _byTeam[(int)unit.Team].Add(unit);
        _alive[(int)unit.Team]++;
        AddToGrid();
        UnitEntered?.Invoke(unit);
    }

    /// <summary>Gives a client's unit the id that it has on the host.</summary>
    public void Reassign(UnitController? unit, int netId)
    {
        if (unit == null || netId == 0)
            return;

        if (unit.NetId != 0)
            _byId.Remove(unit.NetId);

        unit.SetNetId(netId);
        _byId[netId] = unit;
        _nextNetId = Math.Max(_nextNetId, netId);
    }

    public UnitController? ById(int netId) => netId == 0 ? null : _byId.GetValueOrDefault(netId);

    /// <summary>Forgets every unit. Their owners destroy them.</summary>
    public void Clear()
    {
        _units.Clear();
        _byId.Clear();
        _buriedQueue.Clear();
        foreach (List<UnitController> side in _byTeam)
            side.Clear();

        Array.Clear(_alive);
        Array.Clear(_retired);
        Array.Clear(_filed);
        RetiredCount = 0;
        _nextNetId = 0;
        _gridBuilt = false;
    }

    protected override void Update()
    {
        long stamp = PerfProbe.Begin();
        Tick(Time.Delta);
        PerfProbe.End(PerfProbe.Sys.Units, stamp);
    }

    public void Tick(float dt)
    {
        long stamp = PerfProbe.Begin();
        _slack = TopSpeed * dt;
        RebuildGrid();
        PerfProbe.End(PerfProbe.Sys.UnitGrid, stamp);

        if (!ViewOnly)
            Nav?.Tick(dt);

        // A unit may register another one meanwhile; that one still has its turn in this frame.
        for (int index = 0; index < _units.Count; index++)
        {
            UnitController unit = _units[index];
            if (ViewOnly)
            {
                unit.DriveNetwork(dt);
                unit.TickView(dt);
            }
            else
            {
                unit.Tick(dt);
            }

            NotePosition(index, unit);
        }

        RetireBuried();
    }

    /// <summary>A unit calls this once, when it dies.</summary>
    public void NotifyDeath(UnitController unit)
    {
        int team = (int)unit.Team;
        _alive[team] = Math.Max(_alive[team] - 1, 0);
        ForgetTarget(unit, null, unit.Position);
        UnitDied?.Invoke(unit);
    }

    /// <summary>Called when a building has fallen, when its site was cancelled, or when another side has taken it.</summary>
    public void ForgetTarget(BuildingController building) => ForgetTarget(null, building, building.Position);

    /// <summary>A wreck calls this when it has sunk; it leaves all lists at the end of the tick.</summary>
    public void NoteBuried(UnitController unit)
    {
        if (!_buriedQueue.Contains(unit))
            _buriedQueue.Add(unit);
    }

    /// <summary>Rocks every living unit around a blast, less with the distance.</summary>
    public void ShoveAround(Vector3 at, float radius, float strength, UnitController? except)
    {
        if (!(radius > 0) || !(strength > 0))
            return;

        for (int index = 0; index < _units.Count; index++)
        {
            UnitController unit = _units[index];
            if (unit == except || unit.IsDead)
                continue;

            float distance = Targeting.PlanarDistance(at, unit.Position);
            if (distance <= radius)
                unit.Shove(at, (1 - distance / radius) * strength);
        }
    }

    private void ForgetTarget(UnitController? unit, BuildingController? building, Vector3 place)
    {
        foreach (List<UnitController> side in _byTeam)
        {
            _sent.Clear();
            for (int index = 0; index < side.Count; index++)
            {
                if (building != null)
                    side[index].BuildQueue?.Forget(building);
                if (side[index].Combat.ForgetTarget(unit, building))
                    _sent.Add(side[index]);
            }

            if (_sent.Count > 0)
                AttackEnded?.Invoke(_sent, place, building?.Profile.BoundingRadius ?? 0f);
        }
    }

    private void RetireBuried()
    {
        if (_buriedQueue.Count == 0)
            return;

        foreach (UnitController unit in _buriedQueue)
        {
            if (!_units.Remove(unit))
                continue;

            _byTeam[(int)unit.Team].Remove(unit);
            if (ById(unit.NetId) == unit)
                _byId.Remove(unit.NetId);

            _retired[(int)unit.Team]++;
            RetiredCount++;
            unit.Owner.Active = false;
        }

        _buriedQueue.Clear();
        RebuildGrid();
    }
}

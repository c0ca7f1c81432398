namespace Drovnik;

/// <summary>Keeps a few fast scouts of a machine side moving between the places that were not looked at for longest.</summary>
public sealed class AIScouting(Team team, HeightField ground)
{
    /// <summary>Metres from which a place counts as looked at.</summary>
    private const float Arrive = 24f;
    private const float HurtFraction = 0.45f;
    private const float RecoveredFraction = 0.8f;
    private const float ThinkSeconds = 1.2f;
    private const float Never = -9999f;

    /// <summary>Seconds for which a lost scout isn't replaced, or one after another would die on the same way.</summary>
    private const float LossSeconds = 90f;

    private readonly List<UnitController> _scouts = new(4);
    private readonly List<Vector3> _waypoints = new(24);
    private readonly List<float> _visitedAt = new(24);

    /// <summary>By a scout's network id: the waypoint it heads for, and when it was sent there.</summary>
    private readonly Dictionary<int, int> _going = [];
    private readonly Dictionary<int, float> _since = [];
    private float _beat;

    /// <summary>When a lost scout may be replaced, on the memory's clock.</summary>
    private float _nextScout;
    private bool _built;

    /// <summary>Places reached.</summary>
    public int Visits { get; private set; }
    public IReadOnlyList<UnitController> Scouts => _scouts;
    public int Living => AIOrders.CountLive(_scouts);

    public void Reset()
    {
        AIOrders.Release(_scouts);
        _waypoints.Clear();
        _visitedAt.Clear();
        _going.Clear();
        _since.Clear();
        _beat = _nextScout = 0f;
        _built = false;
        Visits = 0;
    }

    public bool Wants(AIProfile? profile, int queued) => profile != null && queued + Living < profile.ScoutsWanted;

    /// <summary>Whether a scout was lost a short while ago.</summary>
    public bool HasJustLostOne(float now) => now < _nextScout;

    public bool Claim(UnitController unit, AIProfile? profile)
    {
        if (unit.Profile.Kind != UnitKind.Harrier || !Wants(profile, 0))
            return false;

        unit.Duty = UnitDuty.Scout;
        _scouts.Add(unit);
        return true;
    }

    /// <summary>Gives up the scouts that are hurt and rest, or all.</summary>
    public void ReleaseTo(ArmyAI army, bool everybody)
    {
        for (int i = _scouts.Count - 1; i >= 0; i--)
        {
            UnitController scout = _scouts[i];
            bool rests = scout.Health.Fraction < RecoveredFraction && !_going.ContainsKey(scout.NetId) && !scout.Movement.HasOrder;
            if (!Targeting.IsAlive(scout) || !(everybody || rests))
                continue;

            _going.Remove(scout.NetId);
            AIOrders.HandOver(_scouts, i, army);
        }
    }

    public void Tick(float dt, float now, AIProfile? profile, AIIntel? intel, Vector3 home, Func<Team, Vector3>? homeOf,
        Func<Team, bool>? inMatch, ResourceMap? resources, Action<MatchCommand>? execute)
    {
        if (profile is not { ScoutsWanted: > 0 } || execute == null)
            return;

        _beat += dt;
        if (_beat < ThinkSeconds)
            return;

        _beat = 0f;
        if (!_built)
            BuildWaypoints(homeOf, inMatch, resources);
        if (ForgetDead())
            _nextScout = now + LossSeconds;
        for (int i = _scouts.Count - 1; i >= 0; i--)
            Drive(_scouts[i], now, intel, home, execute);
    }

    public string Describe() => $"{Living} scouts, {Visits} places looked at, {_going.Count} on the way";

    /// <summary>The enemies' starts, the middle, the corners and all ore.</summary>
    private void BuildWaypoints(Func<Team, Vector3>? homeOf, Func<Team, bool>? inMatch, ResourceMap? resources)
    {
        _built = true;
        _waypoints.Clear();
        foreach (Team side in Teams.All)
            if (homeOf != null && Teams.AreHostile(team, side) && inMatch?.Invoke(side) != false)
                _waypoints.Add(homeOf(side) with { Y = 0f });

        _waypoints.Add(Vector3.Zero);
        float corner = 0.7f * ground.PlayHalfSize;
        _waypoints.AddRange([new(corner, 0f, corner), new(-corner, 0f, corner), new(corner, 0f, -corner), new(-corner, 0f, -corner)]);
        for (int i = 0; i < (resources?.Count ?? 0); i++)
            _waypoints.Add(resources!.Fields[i].Center with { Y = 0f });

        _visitedAt.Clear();
        foreach (Vector3 _ in _waypoints)
            _visitedAt.Add(Never);
        _going.Clear();
    }

    /// <summary>A dead scout's waypoint is free for the others. True when there was one.</summary>
    private bool ForgetDead()
    {
        foreach (UnitController scout in _scouts)
            if (!Targeting.IsAlive(scout))
                _going.Remove(scout.NetId);
        return AIOrders.DropDead(_scouts);
    }

    private void Drive(UnitController scout, float now, AIIntel? intel, Vector3 home, Action<MatchCommand> execute)
    {
        int key = scout.NetId;
        float fromHome = Targeting.PlanarDistance(scout.Position, home);
        if (scout.Health.Fraction < HurtFraction)
        {
            _going.Remove(key);
            if (fromHome > 14f && !scout.Movement.HasOrder)
                execute(AIOrders.Move(team, scout, home));
            return;
        }

        if (scout.Health.Fraction < RecoveredFraction && _going.Count == 0 && fromHome <= 30f)
            return;

        if (_going.TryGetValue(key, out int heading) && !HasEnded(scout, heading, now))
            return;

        _going.Remove(key);
        int next = PickWaypoint(scout.Position, now, intel);
        if (next < 0)
            return;

        _going[key] = next;
        _since[key] = now;
        execute(AIOrders.Move(team, scout, _waypoints[next]));
    }

    /// <summary>The scout has looked at its waypoint, or was stopped on the way.</summary>
    private bool HasEnded(UnitController scout, int waypoint, float now)
    {
        if (Targeting.PlanarDistance(scout.Position, _waypoints[waypoint]) > Arrive)
            return !scout.Movement.HasOrder && now - _since.GetValueOrDefault(scout.NetId) > 3f;

        _visitedAt[waypoint] = now;
        Visits++;
        return true;
    }

    /// <summary>Goes into danger only when every place is dangerous; -1 when all were seen a moment ago.</summary>
    private int PickWaypoint(Vector3 from, float now, AIIntel? intel)
    {
        int safe = PickWaypoint(from, now, intel, avoidThreat: true);
        return safe >= 0 ? safe : PickWaypoint(from, now, intel, avoidThreat: false);
    }

    private int PickWaypoint(Vector3 from, float now, AIIntel? intel, bool avoidThreat)
    {
        int best = -1;
        float bestScore = 0f;
        for (int i = 0; i < _waypoints.Count; i++)
        {
            float age = MathF.Min(300f, now - _visitedAt[i]);
            float score = age / (Targeting.PlanarDistance(from, _waypoints[i]) / 220f + 1f);
            if (age < 20f || score <= bestScore || _going.ContainsValue(i))
                continue;
            if (avoidThreat && intel?.ThreatNear(_waypoints[i], 40f, 12f) > 900f)
                continue;

            (best, bestScore) = (i, score);
        }

        return best;
    }
}

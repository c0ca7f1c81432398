/*
 * Decides in steps when the army gathers, attacks, defends or falls back, and moves its units
 * accordingly. RunCampaign refreshes what is known of the enemy, measures both sides, lets the
 * WarPlanner choose the campaign and then gives that campaign's orders. The InWave mark on each
 * brain divides the army into those who are out and those at home, whom GatherReinforcements calls
 * to the muster point. All of this needs the homes given to SetWar; ResetWar clears the state of a
 * match but keeps those.
 */
namespace Drovnik;

// The war between the battles: the army gathers, goes out in waves, comes home to defend or beaten.
public sealed partial class ArmyAI
{
    private const int MostSightings = 64;
    /// <summary>
    /// So far back that no cooldown holds up the first wave: at 100 seconds into the round the last
    /// one seems 10099 seconds ago.
    /// </summary>
    private const float Never = -9999f;

    private readonly WarPlanner _war = new();
    private readonly List<Sighting> _sightings = new(MostSightings);
    private readonly List<UnitController> _warBuffer = new(64);

    private Func<Team, Vector3>? _homeOf;
    private Func<Team, bool>? _inMatch;

    /// <summary>Seconds towards the next step of the campaign.</summary>
    private float _campaignBeat;
    private float _roundTime;
    private float _lastWaveAt = Never;
    private float _waveAtLaunch;
    /// <summary>
    /// The most enemy power seen at once, fading slowly while less is in sight.
    /// </summary>
    private float _seenEnemyPower;

    /// <summary>
    /// Seconds until DefendBase or Regroup may give move orders again; a change of campaign sets it
    /// to zero.
    /// </summary>
    private float _moveTimer;
    private Vector3 _defendPoint;
    /// <summary>
    /// How long armed enemies have been at the base without a break.
    /// </summary>
    private float _threatAge;
    /// <summary>
    /// Any value of 12 or more makes the next MusterPointNow look for a place.
    /// </summary>
    private float _musterAge = 999f;

    /// <summary>An enemy building, as it was when seen.</summary>
    private readonly record struct Sighting(BuildingController Building, Vector3 At, Team Team);

    /// <summary>Whether the side sends attack waves.</summary>
    public bool RunsCampaign => _homeOf != null;
    public WarPlanner War => _war;
    public ArmyCampaign Campaign => RunsCampaign ? _war.Campaign : ArmyCampaign.None;
    public string CampaignReason => _war.Reason;

    /// <summary>Where the army gathers; no building should stand there.</summary>
    public Vector3 MusterPoint { get; private set; }

    /// <summary>Whether the unit has been sent out by somebody else; the army then doesn't call it to the muster point.</summary>
    public Predicate<UnitController>? IsSentElsewhere { get; set; }

    public Vector3 Home => _homeOf?.Invoke(CommandedTeam) ?? Vector3.Zero;

    /// <summary>The army is as large as its level wants it before the next wave. It never has enough to comb the whole map.</summary>
    public bool HasPlenty()
    {
        int fighters = 0;
        for (int i = 0; i < _brainCount; i++)
            if (_brains[i].IsLive)
                fighters++;
        // With two waves in stock and eight units needed for the next, 16 live ones are plenty.
        // The bar rises with each wave launched, as WaveNeeded does.
        return Profile!.WavesInStock > 0 && !_searches && fighters >= Profile.WavesInStock * WaveNeeded;
    }

    /// <summary>Turns the campaign on.</summary>
    public void SetWar(Func<Team, Vector3>? homeOf, Func<Team, bool>? inMatch)
    {
        // A null homeOf turns the campaign off again, as RunsCampaign looks at nothing else. A
        // null inMatch counts all sides as taking part.
        _homeOf = homeOf;
        _inMatch = inMatch;
    }

    /// <summary>For developers.</summary>
    public string DescribeWar()
    {
        int inWave = 0, atHome = 0, ready = 0, fighting = 0;
        for (int i = 0; i < _brainCount; i++)
        {
            ref Brain brain = ref _brains[i];
            if (!brain.IsLive)
                continue;

            // Counted besides the split into wave and home, so the fighting are also among one of
            // those two.
            if (!brain.IsFree)
                fighting++;
            if (brain.InWave)
                inWave++;
            else
                atHome++;
            if (!brain.InWave && brain.IsFree && Targeting.PlanarDistance(brain.Unit.Position, MusterPoint) <= 45f)
                ready++;
        }

        Vector3 goal = CampaignObjective;
        return $"t {_roundTime:0}s, {State}/{Posture}{(_manoeuvring ? " (flanking)" : "")}, war {Campaign} "
            + $"({CampaignReason}), waves {WavesLaunched}, in wave {inWave}, at home {atHome} ({ready} ready at muster), "
            + $"fighting {fighting}, objective {(HasCampaignObjective ? $"({goal.X:F0}, {goal.Y:F0}, {goal.Z:F0})" : "none")}";
    }

    private void ResetWar()
    {
        _war.Reset();
        _sightings.Clear();
        Array.Clear(_yardCleared);
        Array.Clear(_fieldVisited);
        // _campaignBeat goes to zero as well, or the first step would count time from before the
        // reset.
        _campaignBeat = _roundTime = _waveAtLaunch = _seenEnemyPower = _calm = _legTimer = _moveTimer = _threatAge = 0f;
        _lastWaveAt = Never;
        _musterAge = 999f;
        MusterPoint = default;
        WavesLaunched = _partiesSent = 0;
        DropObjective();
        _hasLeg = false;
    }

    /// <summary>Without a Command Center nobody comes any more for whom a wave could wait.</summary>
    private bool HasBase => _buildings?.HasOperational(BuildingKind.CommandCenter, CommandedTeam) != false;

    /// <summary>Units that the next wave should have.</summary>
    private int WaveNeeded => HasBase ? Math.Clamp(Profile!.WaveSize + Profile.WaveGrowth * WavesLaunched, 1, 40) : 1;

    private bool WarHasWork()
    {
        foreach (Team side in Teams.All)
            if (RunsCampaign && IsLiveOpponent(side))
                return true;
        return false;
    }

    /// <summary>
    /// A hostile side stays an opponent while it has a live unit or a live building; with neither,
    /// it no longer draws waves or the muster point.
    /// </summary>
    private bool IsLiveOpponent(Team side) =>
        Teams.AreHostile(CommandedTeam, side) && _inMatch?.Invoke(side) != false
        && (_registry.AliveCount(side) > 0 || _buildings?.CountAlive(side) > 0);

    private void TickIdle(float step)
    {
        for (int i = 0; i < _brainCount; i++)
        {
            ref Brain brain = ref _brains[i];
            bool isLive = brain.IsLive;
            // The dead lose their place in the wave, so a brain that is live again later starts at
            // home.
            brain.InWave &= isLive;
            // A fight or a move order sets the count back to zero, so only unbroken idleness adds
            // up to the six seconds that GatherReinforcements asks for.
            brain.IdleFor = isLive && brain.IsFree && !brain.Unit.Movement.HasOrder ? brain.IdleFor + step : 0f;
        }
    }

    private void RunCampaign()
    {
        float elapsed = _campaignBeat;
        // Must come before MeasureWar, which passes on the enemy power that is updated here.
        Remember();
        WarAssessment war = MeasureWar(elapsed);
        ArmyCampaign before = _war.Campaign;
        _war.Reconsider(war, Profile, elapsed);
        if (_war.Campaign != before)
            OnCampaignChanged(before);

        _musterAge += elapsed;
        _legTimer -= elapsed;
        _moveTimer -= elapsed;
        switch (_war.Campaign)
        {
            case ArmyCampaign.Defend:
                DefendBase();
                // Leaves before GatherReinforcements, which would call idle defenders away to the
                // muster point.
                return;
            case ArmyCampaign.Regroup:
                Regroup();
                break;
            case ArmyCampaign.Attack:
                SendReinforcements();
                March();
                break;
        }

        GatherReinforcements();
    }

    /// <summary>What the campaign still does while the army goes round a flank.</summary>
    private void KeepWarGoing()
    {
        // The planner isn't asked and the campaign's timers stand still here; the flanking units
        // get no marching orders that would cross those of Manoeuvre.
        Remember();
        if (_war.Campaign == ArmyCampaign.Attack)
            SendReinforcements();
        GatherReinforcements();
    }

    /// <summary>Keeps the list of enemy buildings and the strength of their army up to date with what is in sight.</summary>
    private void Remember()
    {
        // Drops what is destroyed, has changed sides or stands a metre or more from where it was
        // seen. This runs before the adding, so a building taken by another hostile side can be
        // noted again under its new owner in the same pass.
        _sightings.RemoveAll(seen => !seen.Building.IsAlive || seen.Building.Team != seen.Team
            || Vector3.Distance(seen.Building.Position, seen.At) >= 1f);
        float power = 0f;
        foreach (Team side in Teams.All)
        {
            if (!Teams.AreHostile(CommandedTeam, side))
                continue;

            RememberBuildings(side);
            IReadOnlyList<UnitController> units = _registry.Of(side);
            for (int i = 0; i < units.Count; i++)
                if (units[i] is { IsDead: false, Profile.Armed: true } unit && IsVisible(unit.Position))
                    power += unit.Power;
        }

        // A stronger sight counts at once, a weaker one only lets the memory fade by 0.8% a call:
        // 100 becomes 99.2, and about half after 87 calls. An army that slips out of sight is thus
        // not forgotten at once.
        _seenEnemyPower = MathF.Max(power, 0.992f * _seenEnemyPower);
    }

    /// <param name="foundWithin">Metres from the objective within which a building needn't be in sight.</param>
    private void RememberBuildings(Team side, float foundWithin = 0f)
    {
        IReadOnlyList<BuildingController> buildings = _buildings?.Of(side) ?? [];
        // Stops when the list is full. With foundWithin at 0 no distance is small enough, so only
        // buildings in sight are added.
        for (int i = 0; i < buildings.Count && _sightings.Count < MostSightings; i++)
            if (buildings[i].IsAlive && !IsRemembered(buildings[i])
                && (IsVisible(buildings[i].Position) || Targeting.PlanarDistance(buildings[i].Position, CampaignObjective) < foundWithin))
                _sightings.Add(new Sighting(buildings[i], buildings[i].Position, side));
    }

    private bool IsRemembered(BuildingController building)
    {
        foreach (Sighting seen in _sightings)
            if (seen.Building == building)
                return true;
        return false;
    }

    private WarAssessment MeasureWar(float elapsed)
    {
        WarAssessment war = new()
        {
            WaveNeeded = WaveNeeded,
            RoundTime = _roundTime,
            SinceLastWave = _roundTime - _lastWaveAt,
            KnownEnemyPower = _seenEnemyPower,
            WaveAtLaunch = _waveAtLaunch,
            HasTarget = WarHasWork(),
        };
        for (int i = 0; i < _brainCount; i++)
        {
            if (!_brains[i].IsLive)
                continue;

            float power = _brains[i].Unit.Power;
            war.Fighters++;
            war.Power += power;
            if (_brains[i].InWave)
                war.WaveNow += power;
        }

        float threat = MeasureThreat(out Vector3 centre);
        // One measurement without a threat starts the count anew. With a reaction of 3 seconds and
        // steps of 1, the third threatened step in a row is the first to be reported.
        _threatAge = threat > 0f ? _threatAge + elapsed : 0f;
        if (threat > 0f && _threatAge >= Profile!.DefenceReaction)
        {
            // Moves with the enemy at each reported step, so the next call of DefendBase sends
            // units to where he is now.
            _defendPoint = centre;
            war.Threat = threat;
        }

        return war;
    }

    /// <summary>The power of the armed enemies in sight around the side's buildings, and their middle.</summary>
    private float MeasureThreat(out Vector3 centre)
    {
        centre = default;
        float threat = 0f;
        int count = 0;
        foreach (Team side in Teams.All)
        {
            // Without buildings there is no base to threaten; the check also lets IsAtBase rely on
            // _buildings.
            if (_buildings == null || !Teams.AreHostile(CommandedTeam, side))
                continue;

            IReadOnlyList<UnitController> units = _registry.Of(side);
            for (int i = 0; i < units.Count; i++)
            {
                if (units[i] is not { IsDead: false, Profile.Armed: true } unit || !IsVisible(unit.Position) || !IsAtBase(unit.Position)
                    || !IsInReach(unit))
                    continue;

                threat += unit.Power;
                centre += unit.Position;
                count++;
            }
        }

        // The middle of the positions, not weighted by power: enemies at X 10 and 20 give 15
        // however strong either is. The Max avoids a division by zero when nobody came.
        centre /= Math.Max(1, count);
        return threat;
    }

    private bool IsAtBase(Vector3 point)
    {
        float radius = MathF.Max(10f, Profile!.DefendRadius);
        IReadOnlyList<BuildingController> buildings = _buildings!.Of(CommandedTeam);
        for (int i = 0; i < buildings.Count; i++)
            if (buildings[i].IsAlive && Targeting.PlanarDistance(buildings[i].Position, point) <= radius && !IsAmongEnemies(buildings[i]))
                return true;
        return false;
    }

    /// <summary>For a building that an engineer took in another base, the whole army would cross the map again and again.</summary>
    private bool IsAmongEnemies(BuildingController building)
    {
        // A building 80 metres from home but 50 from a live opponent's home counts as among
        // enemies, and IsAtBase ignores it.
        float toHome = Targeting.PlanarDistance(building.Position, Home);
        foreach (Team side in Teams.All)
            if (IsLiveOpponent(side) && Targeting.PlanarDistance(building.Position, _homeOf!(side)) < toHome)
                return true;
        return false;
    }

    private void OnCampaignChanged(ArmyCampaign before)
    {
        ArmyCampaign now = _war.Campaign;
        // A regrouping wave keeps its marks, because Regroup finds the units to bring home by
        // them. For an attack the old wave must be gone before LaunchWave forms the new one.
        if (now != ArmyCampaign.Regroup)
        {
            DisbandWave();
            DropObjective();
            _hasLeg = false;
        }

        if (now == ArmyCampaign.Attack)
            LaunchWave();
        // Lets the new campaign give its first orders in this very step instead of waiting out the
        // old one's pause.
        _moveTimer = 0f;
        string wave = now == ArmyCampaign.Attack ? $" (wave {WavesLaunched})" : "";
        string heading = now == ArmyCampaign.Attack && HasCampaignObjective ? ", heading for " + DescribeObjective() : "";
        Log.Info($"[Drovnik] Enemy AI ({Profile!.DisplayName}): {Teams.DisplayName(CommandedTeam)} war {before} -> {now}{wave}"
            + $" - {_war.Reason}{heading}");
    }

    /// <summary>In front of the base, towards the nearest enemy's; looked for anew every twelve seconds.</summary>
    private Vector3 MusterPointNow()
    {
        if (_musterAge < 12f)
            return MusterPoint;

        _musterAge = 0f;
        Vector3 home = Home, way = Vector3.UnitZ;
        float nearest = float.MaxValue;
        foreach (Team side in Teams.All)
        {
            if (_homeOf == null || !IsLiveOpponent(side))
                continue;

            Vector3 there = _homeOf(side);
            float distance = Targeting.PlanarDistance(home, there);
            // A home less than a metre away gives no usable direction. If no opponent is left, the
            // way stays along Z.
            if (distance >= 1f && distance < nearest)
                (way, nearest) = (Numbers.Normalize((there - home) with { Y = 0f }), distance);
        }

        Vector3 wish = home + way * MathF.Max(20f, Profile!.MusterDistance);
        // Steps 8 metres farther out while PushOut reports an obstacle, ten times at most: a wish
        // 30 metres from home ends no farther than 110.
        for (int i = 0; i < 10 && _buildings?.PushOut(wish.X, wish.Z, 16f, out _, out _) == true; i++)
            wish += 8f * way;
        return MusterPoint = Walkable(wish);
    }

    /// <summary>Dry ground near a wish, inside the play area.</summary>
    private Vector3 Walkable(Vector3 wish)
    {
        // Never below zero, since Math.Clamp throws when its lower limit is above the upper one.
        float limit = MathF.Max(0f, _ground.PlayHalfSize - 6f);
        wish.X = Math.Clamp(wish.X, -limit, limit);
        wish.Z = Math.Clamp(wish.Z, -limit, limit);
        foreach (Vector3 point in new Rings(wish, rings: 6, spokes: 8, spacing: 5f, twist: 0.4f))
            if (_ground.IsWalkable(point.X, point.Z, 0.9f))
                return _ground.OnGround(point);

        // No point on the rings was walkable, so callers get the wish itself, merely kept inside
        // the limits.
        return _ground.OnGround(wish);
    }

    /// <summary>Calls those who stand about elsewhere to the muster point.</summary>
    private void GatherReinforcements()
    {
        Vector3 muster = MusterPointNow();
        int atHome = 0;
        for (int i = 0; i < _brainCount; i++)
            if (_brains[i] is { IsLive: true, InWave: false })
                atHome++;

        // The circle in which units are left alone grows with the root of their number, as the
        // ground they cover does: 15.4 metres for one, 25.6 for sixteen. A fixed circle would keep
        // calling back those for whom there is no room.
        float room = 12f + 3.4f * MathF.Sqrt(MathF.Max(1f, atHome));
        _warBuffer.Clear();
        for (int i = 0; i < _brainCount; i++)
            if (_brains[i] is { IsLive: true, InWave: false, Withdrawing: false, IdleFor: >= 6f } brain
                && Targeting.PlanarDistance(brain.Unit.Position, muster) > room && IsSentElsewhere?.Invoke(brain.Unit) != true)
                _warBuffer.Add(brain.Unit);
        MoveTogether(_warBuffer, muster);
    }

    /// <summary>Sends after the wave what has gathered since, once it is a group.</summary>
    private void SendReinforcements()
    {
        // Reinforcements set _lastWaveAt too, so each group waits out the cooldown after the one
        // before, at least 10 seconds.
        if (_roundTime < _lastWaveAt + MathF.Max(10f, Profile!.WaveCooldown))
            return;

        Vector3 muster = MusterPointNow();
        int ready = 0;
        for (int i = 0; i < _brainCount; i++)
            if (IsReady(_brains[i], muster))
                ready++;
        // Half a wave, but at least four: size 8, growth 2 and three waves launched give 14 / 2 =
        // 7. Without a base each unit that is ready goes.
        int group = HasBase ? Math.Max(4, (Profile.WaveSize + Profile.WaveGrowth * WavesLaunched) / 2) : 1;
        if (ready < group)
            return;

        for (int i = 0; i < _brainCount; i++)
            if (IsReady(_brains[i], muster))
                JoinWave(ref _brains[i]);
        _hasLeg = false;
        _lastWaveAt = _roundTime;
        // Reinforcements count as a wave, so they too raise what WaveNeeded asks for next.
        WavesLaunched++;
        Log.Info($"[Drovnik] Enemy AI ({Profile.DisplayName}): {Teams.DisplayName(CommandedTeam)} wave {WavesLaunched} - "
            + $"{ready} more vehicles sent after the first.");
    }

    /// <summary>
    /// With up to 94 units at home the circle in GatherReinforcements stays under these 45 metres,
    /// so whoever it leaves standing is near enough to be ready.
    /// </summary>
    private static bool IsReady(in Brain brain, Vector3 muster) =>
        brain is { IsLive: true, InWave: false, Withdrawing: false, IsFree: true }
        && Targeting.PlanarDistance(brain.Unit.Position, muster) <= 45f;

    private void DefendBase()
    {
        if (_moveTimer > 0f)
            return;

        DisbandWave();
        CallEverybody(_defendPoint);
    }

    /// <summary>Sends all who have no enemy before them to a place.</summary>
    private void CallEverybody(Vector3 to)
    {
        // Set even if nobody has to move, so the army is looked through every 5 seconds at most.
        _moveTimer = 5f;
        Vector3 point = Walkable(to);
        _warBuffer.Clear();
        for (int i = 0; i < _brainCount; i++)
        {
            if (_brains[i] is not { IsLive: true, Withdrawing: false, Unit: var unit } || unit.Combat.Target != null)
                continue;

            // The tolerances of 15 and 12 metres spare units a new order each time the point
            // shifts a little with the enemy.
            bool isOnTheWay = unit.Movement.HasOrder && Targeting.PlanarDistance(unit.Movement.Destination, point) < 15f;
            if (isOnTheWay || Targeting.PlanarDistance(unit.Position, point) < 12f)
                continue;

            unit.Combat.CancelOrderedTarget();
            _warBuffer.Add(unit);
        }

        MoveTogether(_warBuffer, point);
    }

    private void Regroup()
    {
        Vector3 muster = MusterPointNow(), centre = WaveCentre(out int members);
        // The middle of the wave decides, so stragglers may still be farther out; once disbanded
        // they count as at home, and GatherReinforcements calls them when they stand idle.
        if (members == 0 || Targeting.PlanarDistance(centre, muster) < 30f)
        {
            DisbandWave();
            // RunCampaign has already compared the campaigns, so OnCampaignChanged doesn't run for
            // this change; hence the wave is disbanded here.
            _war.Force(ArmyCampaign.Muster, members == 0 ? "nothing came back" : "regrouped at home");
            return;
        }

        if (_moveTimer > 0f)
            return;

        _moveTimer = 10f;
        _warBuffer.Clear();
        for (int i = 0; i < _brainCount; i++)
        {
            if (_brains[i] is not { IsLive: true, InWave: true, Unit: var unit })
                continue;

            // Without this a unit could go on after its target. FallsBack keeps Command from
            // giving it a new one while the campaign is Regroup.
            unit.Combat.CancelOrderedTarget();
            _warBuffer.Add(unit);
        }

        MoveTogether(_warBuffer, muster);
    }
}

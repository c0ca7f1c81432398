/*
 * Runs two small groups that are kept apart from the army: raiders, who strike together, and
 * engineers, who each go their own way to capture a building. Claim takes in new units and marks
 * their duty; Tick then thinks every 1.5 seconds, dropping the dead, driving each engineer,
 * calling back raiders and launching a raid when one is free. Targets come from the side's memory,
 * and captures are also checked against the building registry. Both groups share _sent, which
 * holds the time of a unit's last order on the same clock as the now that is passed in. Orders
 * leave only through the execute callback.
 */
namespace Drovnik;

/// <summary>Harasses the enemies' economy: fast raiders hunt trucks and drills, engineers take unguarded buildings.</summary>
public sealed class AIRaids(Team team)
{
    /// <summary>Seconds for which a raid counts as under way.</summary>
    private const float RaidSeconds = 40f;

    /// <summary>The most enemy power at a place that still counts as quiet.</summary>
    private const float QuietThreat = 220f;
    private const float ThinkSeconds = 1.5f;

    /// <summary>Seconds for which engineers stay at home after one was lost: the way is not as quiet as it looked.</summary>
    private const float LossSeconds = 120f;

    /// <summary>The part of its health that a raider needs to set out.</summary>
    private const float FitFraction = 0.6f;

    private readonly List<UnitController> _raiders = new(4);
    private readonly List<UnitController> _engineers = new(2);
    /// <summary>
    /// Refilled for each raid, to save a new list; it means nothing between raids.
    /// </summary>
    private readonly List<UnitController> _party = new(4);

    /// <summary>When a unit was last sent, by its network id.</summary>
    private readonly Dictionary<int, float> _sent = new(8);
    /// <summary>
    /// Time gathered since the last thinking step. It stands still while the profile doesn't harass
    /// or there is no memory or callback.
    /// </summary>
    private float _beat;

    /// <summary>When engineers may set out again, on the memory's clock.</summary>
    private float _nextCapture;

    public int RaidsLaunched { get; private set; }
    public int CapturesOrdered { get; private set; }
    public int CapturesCompleted { get; private set; }
    public int LivingRaiders => AIOrders.CountLive(_raiders);
    public int LivingEngineers => AIOrders.CountLive(_engineers);

    /// <summary>
    /// The starting worth in PickCaptureTarget, where a kind worth zero or less is never picked.
    /// </summary>
    public static int ValueOf(BuildingKind kind) => BuildingProfile.For(kind).RaidValue;
    public static int RaidersWanted(AIProfile? profile) => Wanted(profile, 2);
    public static int EngineersWanted(AIProfile? profile) => Wanted(profile, 1);
    public static bool IsRaiderKind(UnitKind kind) => kind is UnitKind.Ranger or UnitKind.Viper;

    /// <summary>
    /// Units still in production count as well, so the same gap isn't filled twice.
    /// </summary>
    public bool WantsRaider(AIProfile? profile, int queued) => queued + LivingRaiders < RaidersWanted(profile);
    public bool WantsEngineer(AIProfile? profile, int queued) => queued + LivingEngineers < EngineersWanted(profile);

    public void Reset()
    {
        AIOrders.Release(_raiders);
        AIOrders.Release(_engineers);
        _sent.Clear();
        // The clock also returns to zero in a new round, so an old _nextCapture would keep
        // engineers at home until the clock had caught up.
        _beat = _nextCapture = 0f;
        RaidsLaunched = CapturesOrdered = CapturesCompleted = 0;
    }

    public bool Claim(UnitController unit, AIProfile? profile)
    {
        // The unit already exists, so nothing is passed as queued. One that can capture but isn't
        // wanted as an engineer may still pass the raider test below.
        if (unit.Profile.CanCapture && WantsEngineer(profile, 0))
        {
            unit.Duty = UnitDuty.Engineer;
            _engineers.Add(unit);
            return true;
        }

        if (!IsRaiderKind(unit.Profile.Kind) || !WantsRaider(profile, 0))
            return false;

        unit.Duty = UnitDuty.Raider;
        _raiders.Add(unit);
        return true;
    }

    /// <summary>Gives up the raiders that are hurt and rest, or all.</summary>
    public void ReleaseTo(ArmyAI army, bool everybody)
    {
        // Runs backwards because HandOver removes the entry at i. Dead raiders are passed over
        // here and left to DropDead; engineers stay with this adviser.
        for (int i = _raiders.Count - 1; i >= 0; i--)
        {
            UnitController raider = _raiders[i];
            if (Targeting.IsAlive(raider) && (everybody || (raider.Health.Fraction < FitFraction && IsIdle(raider))))
                AIOrders.HandOver(_raiders, i, army);
        }
    }

    public void Tick(float dt, float now, AIProfile? profile, AIIntel? intel, Vector3 home, BuildingRegistry? buildings,
        Action<MatchCommand>? execute)
    {
        if (profile is not { HarassesEconomy: true } || intel == null || execute == null)
            return;

        _beat += dt;
        if (_beat < ThinkSeconds)
            return;

        _beat = 0f;
        // The dead must go before the loop, which gives orders to everyone left in the list. Each
        // loss starts the full wait again.
        if (AIOrders.DropDead(_engineers))
            _nextCapture = now + LossSeconds;
        for (int i = _engineers.Count - 1; i >= 0; i--)
            Drive(_engineers[i], now, intel, home, buildings, execute);

        AIOrders.DropDead(_raiders);
        if (BringHome(now, intel, home, execute))
            Raid(now, intel, execute);
    }

    public string Describe() =>
        $"{LivingRaiders} raiders ({RaidsLaunched} raids), {LivingEngineers} engineers ({CapturesOrdered} sent, {CapturesCompleted} taken)";

    /// <summary>
    /// Professional gets one more than usual: 3 raiders and 2 engineers in place of 2 and 1. A
    /// profile that doesn't harass, or none at all, wants 0.
    /// </summary>
    private static int Wanted(AIProfile? profile, int usual) =>
        profile is not { HarassesEconomy: true } ? 0 : profile.Level == AIDifficulty.Professional ? usual + 1 : usual;

    private void Drive(UnitController engineer, float now, AIIntel intel, Vector3 home, BuildingRegistry? buildings,
        Action<MatchCommand> execute)
    {
        if (engineer.Capturer is not { } work)
            return;

        int key = engineer.NetId;
        // Books finished captures once: the entry in _sent is removed, so later beats don't add
        // the same Taken again. With it goes the wait below, so an idle engineer can get its next
        // target in this same beat.
        if (_sent.TryGetValue(key, out float since) && work.Taken > 0 && now - since > 1f)
        {
            CapturesCompleted += work.Taken;
            _sent.Remove(key);
            work.Reset();
        }

        // An engineer that still reads as idle within 4 seconds of its order is left alone, or
        // each beat of 1.5 seconds would repeat the order and count it again.
        if (work.State != UnitCapturer.CaptureState.Idle || (_sent.TryGetValue(key, out since) && now - since < 4f))
            return;
        // While the wait after a loss lasts, or when no target is good enough, the engineer goes
        // home, but only if it has no order yet and is more than 25 away.
        if (now < _nextCapture || !PickCaptureTarget(engineer.Position, intel, buildings, out BuildingSighting target))
        {
            if (!engineer.Movement.HasOrder && IsAway(engineer, home))
                execute(AIOrders.Move(team, engineer, home));
            return;
        }

        execute(AIOrders.For(MatchCommandKind.Capture, team, engineer) with { Target = (ushort)target.Slot });
        _sent[key] = now;
        CapturesOrdered++;
    }

    private bool PickCaptureTarget(Vector3 from, AIIntel intel, BuildingRegistry? buildings, out BuildingSighting best)
    {
        best = default;
        float bestValue = 0f;
        for (int i = 0; i < intel.Buildings.Count; i++)
        {
            BuildingSighting building = intel.Buildings[i];
            // Worth falls with distance and is halved at 180: a value of 100 counts as 75 at 60
            // and as 50 at 180. A rich building far away can thus beat a poor one close by.
            float value = ValueOf(building.Kind) / (Targeting.PlanarDistance(building.At, from) / 180f + 1f);
            if (!building.Capturable || building.IsDefence || value <= bestValue)
                continue;
            // The memory may be out of date, so the slot must at present hold a capturable
            // building of a hostile team.
            if (buildings?.SlotAt(building.Slot) is not { IsCapturable: true } now || !Teams.AreHostile(team, now.Team))
                continue;
            // These two walk the whole memory and so come last. Units count if seen within 40 of
            // the place in the last 25 seconds.
            if (intel.ThreatNear(building.At, 40f, 25f) > QuietThreat || GunCovers(intel, building.At))
                continue;

            (best, bestValue) = (building, value);
        }

        return bestValue > 0f;
    }

    /// <summary>
    /// The extra 12 keeps targets at the rim of a gun's range off the list as well.
    /// </summary>
    private static bool GunCovers(AIIntel intel, Vector3 at)
    {
        for (int i = 0; i < intel.Buildings.Count; i++)
        {
            BuildingSighting gun = intel.Buildings[i];
            if (gun.IsDefence && Targeting.PlanarDistance(gun.At, at) <= gun.Range + 12f)
                return true;
        }

        return false;
    }

    private static bool IsIdle(UnitController unit) => !unit.Combat.HasTarget && !unit.Movement.HasOrder;

    private static bool IsAway(UnitController unit, Vector3 home) => Targeting.PlanarDistance(unit.Position, home) > 25f;

    /// <summary>
    /// An entry in _sent may outlive its raid; after 40 seconds it simply no longer counts.
    /// </summary>
    private bool OnRaid(UnitController raider, float now) =>
        _sent.TryGetValue(raider.NetId, out float since) && now - since < RaidSeconds;

    /// <summary>Ends raids that are over or go badly. True when somebody is free for a new one.</summary>
    private bool BringHome(float now, AIIntel intel, Vector3 home, Action<MatchCommand> execute)
    {
        bool anyFree = false;
        for (int i = _raiders.Count - 1; i >= 0; i--)
        {
            UnitController raider = _raiders[i];
            bool onRaid = OnRaid(raider, now);
            bool isIdle = IsIdle(raider);
            // A raider turns back below 40% health, when its raid has left it with neither target
            // nor order, or when over 420 power was seen within 32 of it in the last 4 seconds.
            // That limit lies well above QuietThreat, so a raid that set out isn't broken off by
            // slightly more resistance.
            bool retreats = raider.Health.Fraction < 0.4f || (onRaid && isIdle) || intel.ThreatNear(raider.Position, 32f, 4f) > 420f;
            if (retreats && IsAway(raider, home))
            {
                execute(AIOrders.Move(team, raider, home));
                // Ends the raid at once. Otherwise the raider would count as busy for the rest of
                // its 40 seconds.
                _sent.Remove(raider.NetId);
                continue;
            }

            // One that is driving home without a target counts as free too, so it can be sent out
            // again before it arrives. Health isn't tested here but in Raid.
            anyFree |= isIdle || (!raider.Combat.HasTarget && !onRaid);
        }

        return anyFree;
    }

    private void Raid(float now, AIIntel intel, Action<MatchCommand> execute)
    {
        // The first raider that is fit and neither fighting nor raiding leads, and targets are
        // measured from its position.
        UnitController? leader = _raiders.Find(raider =>
            raider.Health.Fraction >= FitFraction && !raider.Combat.HasTarget && !OnRaid(raider, now));
        if (leader == null || !PickRaidTarget(leader.Position, intel, out int target, out bool isUnit))
            return;

        _party.Clear();
        // Everyone fit joins, even those who are fighting or on an older raid, and their 40
        // seconds start anew. The leader passes the same health test, so the party is never empty.
        foreach (UnitController raider in _raiders)
        {
            if (raider.Health.Fraction < FitFraction)
                continue;

            _party.Add(raider);
            _sent[raider.NetId] = now;
        }

        // The kind of order decides how the target number is read: as a network id for a unit, as
        // a slot for a building.
        MatchCommandKind kind = isUnit ? MatchCommandKind.AttackUnit : MatchCommandKind.AttackBuilding;
        execute(AIOrders.For(kind, team, [.. _party]) with { Target = (ushort)target });
        RaidsLaunched++;
    }

    /// <summary>
    /// The nearest quiet truck, or a quiet drill that is clearly nearer; never under a gun, where raids cost more than they
    /// harm. The target is a network id or a slot.
    /// </summary>
    private static bool PickRaidTarget(Vector3 from, AIIntel intel, out int target, out bool isUnit)
    {
        float best = float.MaxValue;
        target = 0;
        isUnit = false;
        for (int i = 0; i < intel.Units.Count; i++)
        {
            UnitSighting truck = intel.Units[i];
            float distance = Targeting.PlanarDistance(truck.At, from);
            // Only harvesters seen within the last 20 seconds qualify, as they keep moving. The
            // nearest so far is tested first, which spares the costly threat checks for the rest.
            if (distance >= best || !UnitProfile.Template(truck.Kind).CanHarvest || intel.AgeOf(truck.Seen) > 20f
                || intel.ThreatNear(truck.At, 30f, 10f) > QuietThreat || GunCovers(intel, truck.At))
                continue;

            (best, target, isUnit) = (distance, truck.NetId, true);
        }

        for (int i = 0; i < intel.Buildings.Count; i++)
        {
            BuildingSighting drill = intel.Buildings[i];
            // The handicap of 30 favours trucks: a drill at 50 counts as 80, so it loses to a
            // truck at 70 but beats one at 90.
            float distance = Targeting.PlanarDistance(drill.At, from) + 30f;
            if (distance >= best || drill.Kind != BuildingKind.OreDrill
                || intel.ThreatNear(drill.At, 32f, 15f) > QuietThreat || GunCovers(intel, drill.At))
                continue;

            (best, target, isUnit) = (distance, drill.Slot, false);
        }

        return best < float.MaxValue;
    }
}

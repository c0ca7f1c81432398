/*
 * Holds the jets a side has claimed and, every two seconds of Tick, orders each one that is ready
 * to attack something. A Condor gets the building with the best value for its distance; other jets
 * get the nearest armed aircraft or, failing that, the strongest crowd on the ground. Targets come
 * from the side's sightings in AIIntel, and orders leave as match commands through the execute
 * callback. Claim brings jets in, while ReleaseTo and Reset let them go.
 */
namespace Drovnik;

/// <summary>Flies a machine side's jets: bombers against buildings, the others against aircraft and crowds on the ground.</summary>
public sealed class AIAirSupport(Team team)
{
    private const float ThinkSeconds = 2f;

    /// <summary>Seconds for which a sighting is good enough to fly to.</summary>
    private const float Recency = 6f;

    /// <summary>Metres kept from what shoots at aircraft.</summary>
    private const float AntiAirMargin = 14f;
    /// <summary>
    /// A crowd is measured within this many metres of a seen unit, and must reach ClusterPower to
    /// be worth a sortie.
    /// </summary>
    private const float ClusterRadius = 22f;
    private const float ClusterPower = 600f;

    /// <summary>
    /// May hold dead jets until the next beat drops them, so the strength is read through Living.
    /// </summary>
    private readonly List<UnitController> _jets = new(4);
    private float _beat;

    /// <summary>Sorties ordered.</summary>
    public int Strikes { get; private set; }
    public string LastTarget { get; private set; } = "none";
    public int Living => AIOrders.CountLive(_jets);

    /// <summary>
    /// One jet, and one more for every 8 armed vehicles, up to the level's limit. With 20 vehicles
    /// that is 20 / 8 + 1 = 3: a Professional side wants 3, others stop at 2.
    /// </summary>
    public static int JetsWanted(AIProfile? profile, int armedVehicles) =>
        profile is not { UsesAirStrikes: true } ? 0
        : Math.Min(profile.Level == AIDifficulty.Professional ? 4 : 2, armedVehicles / 8 + 1);

    /// <summary>
    /// Queued jets count as present, or the same gap would be filled again while the first is being
    /// built.
    /// </summary>
    public bool Wants(AIProfile? profile, int armedVehicles, int queued) => queued + Living < JetsWanted(profile, armedVehicles);

    public void Reset()
    {
        AIOrders.Release(_jets);
        LastTarget = "none";
        _beat = 0f;
        Strikes = 0;
    }

    /// <summary>
    /// True means that the unit flies for this class from now on. Units without a mission are
    /// refused, since Tick and ReleaseTo both steer by it.
    /// </summary>
    public bool Claim(UnitController unit, AIProfile? profile)
    {
        if (unit.Mission == null || profile is not { UsesAirStrikes: true })
            return false;

        unit.Duty = UnitDuty.Strike;
        _jets.Add(unit);
        return true;
    }

    /// <summary>Gives up the jets that have no airfield to start from; the others go on.</summary>
    public void ReleaseTo(ArmyAI army)
    {
        // Runs backwards so that taking out entry i doesn't move those still to be visited. Dead
        // jets are passed over and left to the next beat.
        for (int i = _jets.Count - 1; i >= 0; i--)
            if (Targeting.IsAlive(_jets[i]) && _jets[i].Mission is not { Active: true })
                AIOrders.HandOver(_jets, i, army);
    }

    public void Tick(float dt, AIProfile? profile, AIIntel? intel, BuildingRegistry? buildings, Action<MatchCommand>? execute)
    {
        if (profile is not { UsesAirStrikes: true } || intel == null || execute == null)
            return;

        // Time counts only while the side may strike, because the checks above return first.
        _beat += dt;
        if (_beat < ThinkSeconds)
            return;

        // Starts again from zero rather than carrying the rest over, so a long frame brings one
        // round of orders and not several.
        _beat = 0f;
        AIOrders.DropDead(_jets);
        for (int i = _jets.Count - 1; i >= 0; i--)
        {
            UnitController jet = _jets[i];
            // Jets that aren't ready get no new order and keep the one they have.
            if (jet.Mission is not { IsReady: true })
                continue;

            if (jet.Profile.Kind == UnitKind.Condor)
                StrikeBuilding(jet, intel, buildings, execute);
            else
                StrikeUnits(jet, intel, execute);
        }
    }

    public string Describe() => $"{Living} jets, {Strikes} strikes, last: {LastTarget}";

    private void StrikeBuilding(UnitController jet, AIIntel intel, BuildingRegistry? buildings, Action<MatchCommand> execute)
    {
        BuildingSighting best = default;
        float bestValue = 0f;
        for (int i = 0; i < intel.Buildings.Count; i++)
        {
            BuildingSighting building = intel.Buildings[i];
            // Distance halves the value at 500 m, and defences count for 0.4. A building worth 10
            // scores 10 / 2 = 5 at 500 m, a defence of the same worth only 2.
            float value = AIRaids.ValueOf(building.Kind) * (building.IsDefence ? 0.4f : 1f)
                / (Targeting.PlanarDistance(building.At, jet.Position) / 500f + 1f);
            // A sighting is only a memory, so the registry must confirm that the slot still holds
            // a living, hostile building; without a registry nothing qualifies. Buildings under
            // anti-air cover are left out however valuable they are.
            if (value <= bestValue || buildings?.SlotAt(building.Slot) is not { IsAlive: true } now
                || !Teams.AreHostile(team, now.Team) || intel.AntiAirNear(building.At, AntiAirMargin))
                continue;

            (best, bestValue) = (building, value);
        }

        // Nothing passed, so the jet waits for a later beat.
        if (bestValue <= 0f)
            return;

        execute(AIOrders.For(MatchCommandKind.AttackBuilding, team, jet) with { Target = (ushort)best.Slot });
        Strikes++;
        LastTarget = best.Kind + " (bomber)";
    }

    private void StrikeUnits(UnitController jet, AIIntel intel, Action<MatchCommand> execute)
    {
        // Aircraft come first: the crowd is looked for only when no armed aircraft was seen
        // lately, and it then overwrites target.
        if (!NearestAircraft(jet.Position, intel, out UnitSighting target) && !DensestCrowd(intel, out target))
            return;

        execute(AIOrders.For(MatchCommandKind.AttackUnit, team, jet) with { Target = (ushort)target.NetId });
        Strikes++;
        LastTarget = target.Kind + (target.Flies ? " (intercept)" : " (cluster)");
    }

    private static bool NearestAircraft(Vector3 from, AIIntel intel, out UnitSighting best)
    {
        best = default;
        // The starting value also marks that nothing was found, which the return tests.
        float bestDistance = float.MaxValue;
        for (int i = 0; i < intel.Units.Count; i++)
        {
            UnitSighting unit = intel.Units[i];
            if (unit is not { Flies: true, Armed: true } || intel.AgeOf(unit.Seen) > Recency)
                continue;

            float distance = Targeting.PlanarDistance(unit.At, from);
            if (distance < bestDistance)
                (best, bestDistance) = (unit, distance);
        }

        return bestDistance < float.MaxValue;
    }

    /// <summary>
    /// Tries each recently seen armed ground unit as the middle of a crowd, so the target is the
    /// one with the most threat around it.
    /// </summary>
    private static bool DensestCrowd(AIIntel intel, out UnitSighting best)
    {
        best = default;
        float bestPower = 0f;
        for (int i = 0; i < intel.Units.Count; i++)
        {
            UnitSighting unit = intel.Units[i];
            if (unit is not { Flies: false, Armed: true } || intel.AgeOf(unit.Seen) > Recency)
                continue;

            float power = intel.ThreatNear(unit.At, ClusterRadius, Recency);
            // With crowds of 590, 650 beside anti-air and 620 in the open, the last is chosen: the
            // first is under 600 and the second is covered.
            if (power >= ClusterPower && power > bestPower && !intel.AntiAirNear(unit.At, AntiAirMargin))
                (best, bestPower) = (unit, power);
        }

        return bestPower > 0f;
    }
}

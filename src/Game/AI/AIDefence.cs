/*
 * Decides which gun a base should build next and which way its guns should face. When an
 * assessment is due, Tick first lets Face turn Bearing towards the likeliest danger, then lets
 * Choose weigh the gun kinds against the enemy mix in AIIntel. The results stay in Answer, Bearing
 * and Reason until the next assessment or a Reset. This class builds nothing itself; its caller
 * reports a finished answer through NotePlaced.
 */
namespace Drovnik;

/// <summary>Chooses the gun that a machine side's base needs next, and where its guns face.</summary>
public sealed class AIDefence(Team team)
{
    /// <summary>
    /// Metres around the base within which armed units count for the bearing.
    /// </summary>
    private const float LookRadius = 230f;

    /// <summary>Seconds for which a sighting near the base counts.</summary>
    private const float Recency = 30f;
    /// <summary>
    /// With fewer armed units seen, the mix says too little and no gun is chosen.
    /// </summary>
    private const int MinSeen = 3;
    /// <summary>
    /// The least a gun must achieve against the seen mix, before those already standing are allowed
    /// for.
    /// </summary>
    private const float MinFit = 0.3f;
    private const string Nothing = "nothing to defend against yet";

    /// <summary>
    /// Worked out once for all sides from the kinds in the deck.
    /// </summary>
    private static readonly BuildingKind[] Guns = Array.FindAll(BuildingProfile.DeckKinds, kind => BuildingProfile.For(kind).IsDefence);

    private float _next;

    /// <summary>The kind to build next, or <see cref="BuildingKind.None"/>.</summary>
    public BuildingKind Answer { get; private set; } = BuildingKind.None;

    /// <summary>Level, length 1.</summary>
    public Vector3 Bearing { get; private set; } = Vector3.UnitZ;
    /// <summary>
    /// While false, Bearing is just its starting value and points at nothing in particular.
    /// </summary>
    public bool HasBearing { get; private set; }
    public string Reason { get; private set; } = Nothing;
    public int Assessments { get; private set; }

    /// <summary>Answers that were built.</summary>
    public int Placed { get; private set; }

    public void Reset()
    {
        Answer = BuildingKind.None;
        Bearing = Vector3.UnitZ;
        HasBearing = false;
        Reason = Nothing;
        Assessments = Placed = 0;
        _next = 0f;
    }

    /// <param name="towardYard">The way to the nearest enemy's start position.</param>
    /// <returns>True when it looked at the base anew.</returns>
    public bool Tick(float now, AIProfile? profile, AIIntel? intel, BuildingRegistry? buildings, Vector3 home, Vector3 towardYard)
    {
        if (profile is not { AdaptsArmy: true } || intel == null || buildings == null || now < _next)
            return false;

        // At least 3 seconds pass between assessments, however small AdaptEvery is.
        _next = now + MathF.Max(3f, profile.AdaptEvery);
        Assessments++;
        // Comes first because Choose puts the facing into Reason. The bearing is also renewed when
        // no gun is wanted.
        string facing = Face(intel, home, towardYard);
        Choose(profile, intel, buildings, facing);
        return true;
    }

    /// <summary>
    /// Only a tally; how many guns stand is read from the registry.
    /// </summary>
    public void NotePlaced() => Placed++;

    public string Describe() => Reason;

    /// <summary>
    /// Two guns at level value 0 and two more for each step above it.
    /// </summary>
    private static int MostGuns(AIProfile profile) => 2 + 2 * (int)profile.Level;

    private void Choose(AIProfile profile, AIIntel intel, BuildingRegistry buildings, string facing)
    {
        // Cleared first, so that the early returns below leave no stale answer.
        Answer = BuildingKind.None;
        int guns = 0, most = MostGuns(profile);
        foreach (BuildingKind kind in Guns)
            guns += buildings.CountAlive(kind, team);

        if (intel.ArmedCount < MinSeen)
        {
            Reason = $"it has seen {intel.ArmedCount} armed vehicles, too few to read; the guns face {facing}";
            return;
        }

        // The limit covers guns of all kinds together, and one that is lost makes room again.
        if (guns >= most)
        {
            Reason = $"{guns} guns stand and a {profile.DisplayName} base keeps {most}; they face {facing}";
            return;
        }

        float best = 0f, bestFit = 0f;
        foreach (BuildingKind kind in Guns)
        {
            float fit = Fit(BuildingProfile.For(kind), intel);
            // Each gun of the kind that stands adds 0.8 to the divisor, which spreads the choice:
            // a fit of 0.9 with one standing is worth 0.9 / 1.8 = 0.5 and loses to a fit of 0.6
            // with none.
            float value = fit / (1f + 0.8f * buildings.CountAlive(kind, team));
            // The limit applies to the fit and not to the reduced value, so numbers alone never
            // disqualify a kind.
            if (fit >= MinFit && value > best)
                (Answer, best, bestFit) = (kind, value, fit);
        }

        Reason = Answer == BuildingKind.None
            ? "nothing it can build answers what it has seen; the guns face " + facing
            : Explain(intel, bestFit, buildings.CountAlive(Answer, team), facing);
    }

    private string Explain(AIIntel intel, float fit, int standing, string facing)
    {
        ArmourClass commonest = intel.Commonest();
        return $"{AIText.Percent(intel.Share(commonest))} of what it has seen is {AIText.WordFor(commonest)}: "
            + $"a {BuildingProfile.For(Answer).DisplayName} (x{fit:F2} against that mix, {standing} already stand), facing {facing}";
    }

    private static float Fit(BuildingProfile gun, AIIntel intel)
    {
        // Each class's share of the sightings times the gun's effect on it. For 0.75 light at 0.8
        // and 0.25 aircraft at 2, a gun that hits both gets 0.6 + 0.5 = 1.1, one that hits only
        // the ground 0.6.
        float fit = 0f;
        if (gun.HitsGround)
            fit += intel.Share(ArmourClass.Infantry) * gun.VsInfantry + intel.Share(ArmourClass.Light) * gun.VsLight
                + intel.Share(ArmourClass.Heavy) * gun.VsHeavy;
        if (gun.HitsAir)
            fit += intel.Share(ArmourClass.Aircraft) * gun.VsAir;
        return fit;
    }

    /// <summary>Turns the bearing to where danger comes from, and returns what that is.</summary>
    private string Face(AIIntel intel, Vector3 home, Vector3 towardYard)
    {
        // The sources go from the most immediate to the most general, and the first that yields a
        // direction wins. If none does, Bearing stays as it was.
        if (EnemyNear(intel, home) is { } enemy)
            return Turn(enemy, "the enemy seen near it");
        if (NearestStructure(intel, home) is { } structure)
            return Turn(structure, "the nearest enemy structure");
        // A way of 1 m or less is too short to give a direction.
        if (towardYard.Flat().Length() > 1f)
            return Turn(towardYard, "the nearest enemy yard");
        return HasBearing ? "where it did" : "the map";
    }

    private string Turn(Vector3 way, string what)
    {
        // Height is dropped before normalising, to keep the bearing level at length 1. Callers
        // pass only ways with a real horizontal length, since a zero vector has no direction.
        Bearing = Numbers.Normalize(way with { Y = 0f });
        HasBearing = true;
        return what;
    }

    /// <summary>The way to the middle of the armed units seen lately around the base; null when they stand all about it.</summary>
    private static Vector3? EnemyNear(AIIntel intel, Vector3 home)
    {
        Vector3 sum = default;
        float weights = 0f;
        for (int i = 0; i < intel.Units.Count; i++)
        {
            UnitSighting unit = intel.Units[i];
            if (!unit.Armed || intel.AgeOf(unit.Seen) > Recency || Targeting.PlanarDistance(unit.At, home) > LookRadius)
                continue;

            // Stronger units pull harder. One of power 300 standing 100 m east and one of 100
            // standing 100 m west give (30000 - 10000) / 400 = 50 m east. Units without power
            // still count as 1.
            float weight = MathF.Max(1f, unit.Power);
            sum += weight * (unit.At - home);
            weights += weight;
        }

        if (weights <= 0f)
            return null;
        Vector3 mean = (sum / weights) with { Y = 0f };
        // Units on opposite sides cancel out; a middle within 8 m of the base shows no clear side,
        // and Face moves on to structures.
        return mean.Length() > 8f ? mean : null;
    }

    private static Vector3? NearestStructure(AIIntel intel, Vector3 home)
    {
        Vector3? best = null;
        float bestDistance = float.MaxValue;
        for (int i = 0; i < intel.Buildings.Count; i++)
        {
            Vector3 at = intel.Buildings[i].At;
            float distance = Targeting.PlanarDistance(at, home);
            // A structure less than 1 m from home gives no usable direction, so it is skipped; at
            // equal distance the earlier one stays.
            if (distance < 1f || distance >= bestDistance)
                continue;

            (best, bestDistance) = (at - home, distance);
        }

        return best;
    }
}

/*
 * Keeps one side's memory of enemy units and buildings in two lists, each paired with a dictionary
 * from a unit's id or a building's slot to its place in the list. Tick moves the clock and, when a
 * scan is due, records what is in sight, drops what is outdated, and rebuilds both the
 * dictionaries and the totals by armour class. The queries only read these results, so between two
 * scans they answer from the last one, while ages go on growing with the clock. Other advisers get
 * this clock as their own time, so it has to be ticked before them.
 */
using System.Runtime.InteropServices;

namespace Drovnik;

/// <summary>
/// What a machine side has seen of its enemies, and when. Advisers ask only here, so they know no more than their side
/// saw. Units are forgotten after a while, buildings when their place is seen empty. Sightings stay in the order of the
/// first sight and change only when the side looks around.
/// </summary>
public sealed class AIIntel(Team team, UnitRegistry units, BuildingRegistry? buildings, FogOfWar? fog)
{
    /// <summary>
    /// Length of the tables that are indexed by ArmourClass; Assumed needs the same number of
    /// entries, and a remembered armed unit needs an armour value from 0 to 4, or the sum in
    /// ForgetUnits would index out of range.
    /// </summary>
    public const int ArmourClasses = 5;

    /// <summary>Shares of an enemy army that nobody has seen yet, by armour class.</summary>
    private static readonly float[] Assumed = [0.2f, 0.4f, 0.3f, 0f, 0.1f];

    /// <summary>
    /// Seconds. AntiAirNear ignores units seen longer ago than this, since they may have driven on;
    /// buildings have no such limit.
    /// </summary>
    private const float AntiAirAge = 10f;

    private readonly List<UnitSighting> _units = new(128);
    /// <summary>
    /// Index into _units by network id. It holds only while the list's order stands, so whatever
    /// moves entries must rebuild it, as ForgetUnits does.
    /// </summary>
    private readonly Dictionary<int, int> _unitAt = new(128);
    private readonly List<BuildingSighting> _buildings = new(64);
    private readonly Dictionary<int, int> _buildingAt = new(64);
    /// <summary>
    /// Price of the remembered armed units by armour class. It is summed anew at each scan together
    /// with ArmedValue, which is the total of its entries.
    /// </summary>
    private readonly float[] _value = new float[ArmourClasses];
    private FogOfWar? _fog = fog;
    /// <summary>
    /// Seconds left until the next scan. It starts at zero, so the first Tick of a round scans at
    /// once.
    /// </summary>
    private float _scan;

    public IReadOnlyList<UnitSighting> Units => _units;
    public IReadOnlyList<BuildingSighting> Buildings => _buildings;

    /// <summary>Seconds since the round began.</summary>
    public float Clock { get; private set; }

    /// <summary>The price of all armed units remembered.</summary>
    public float ArmedValue { get; private set; }
    public int ArmedCount { get; private set; }
    public int Scans { get; private set; }
    public bool HasSeenEnemy => _units.Count > 0 || _buildings.Count > 0;

    /// <summary>
    /// Null lifts the fog: IsVisible then accepts every point.
    /// </summary>
    public void SetVision(FogOfWar? vision) => _fog = vision;

    /// <summary>
    /// Vision is left as it is; only what was learned during the round is dropped.
    /// </summary>
    public void Reset()
    {
        _units.Clear();
        _unitAt.Clear();
        _buildings.Clear();
        _buildingAt.Clear();
        Array.Clear(_value);
        _scan = Clock = ArmedValue = 0f;
        ArmedCount = Scans = 0;
    }

    /// <param name="memory">Seconds after which a unit out of sight is forgotten.</param>
    /// <param name="scanEvery">Seconds between two looks around.</param>
    public void Tick(float dt, float memory, float scanEvery)
    {
        Clock += dt;
        _scan -= dt;
        if (_scan > 0f)
            return;

        Scans++;
        // The wait starts afresh and overshoot isn't carried over: with scanEvery 0.5 and steps of
        // 0.3 a scan comes every 0.6 seconds. The floor of 0.1 keeps a zero or negative setting
        // from scanning on every short step.
        _scan = MathF.Max(0.1f, scanEvery);
        LookForUnits();
        // Has to follow LookForUnits: units in sight have a fresh time by now and pass the age
        // test, and the totals take in the newest sightings.
        ForgetUnits(memory);
        LookForBuildings();
        ForgetBuildings();
    }

    /// <summary>The share of a class in the armed units remembered, by price; a guess until one has been seen.</summary>
    public float Share(ArmourClass armour)
    {
        // The cast turns a negative value into a huge one, so one comparison guards both ends of
        // the tables.
        if ((uint)armour >= ArmourClasses)
            return 0f;
        // With 500 of 2000 in a class the share is 0.25. Below a total of 1 the assumed shares
        // stand in, which also avoids a division by zero.
        return ArmedValue >= 1f ? _value[(int)armour] / ArmedValue : Assumed[(int)armour];
    }

    /// <summary>The class that has the greatest share.</summary>
    public ArmourClass Commonest()
    {
        ArmourClass best = ArmourClass.Infantry;
        // The comparison is strict, so on a tie the class tested earlier stays, infantry first of
        // all.
        foreach (ArmourClass armour in (ReadOnlySpan<ArmourClass>)[ArmourClass.Light, ArmourClass.Heavy, ArmourClass.Aircraft])
            if (Share(armour) > Share(best))
                best = armour;
        return best;
    }

    public int AirCount()
    {
        int count = 0;
        foreach (ref readonly UnitSighting unit in CollectionsMarshal.AsSpan(_units))
            if (unit is { Armed: true, Flies: true })
                count++;
        return count;
    }

    /// <summary>
    /// When no building of the kind is remembered, found is false and the result is an empty
    /// default that must not be used. Height counts in this distance, unlike in IsWithin.
    /// </summary>
    public BuildingSighting NearestBuilding(Vector3 from, BuildingKind kind, out bool found)
    {
        BuildingSighting best = default;
        float bestDistance = float.MaxValue;
        found = false;
        foreach (ref readonly BuildingSighting building in CollectionsMarshal.AsSpan(_buildings))
        {
            float distance = Vector3.DistanceSquared(building.At, from);
            if (building.Kind != kind || distance >= bestDistance)
                continue;

            (best, bestDistance, found) = (building, distance, true);
        }

        return best;
    }

    public int CountKnown(BuildingKind kind)
    {
        int count = 0;
        foreach (ref readonly BuildingSighting building in CollectionsMarshal.AsSpan(_buildings))
            if (building.Kind == kind)
                count++;
        return count;
    }

    /// <summary>
    /// A unit marked with float.MinValue gets an enormous age here, which is how ForgetUnits comes
    /// to drop it.
    /// </summary>
    public float AgeOf(float seen) => Clock - seen;

    /// <summary>The power of the armed units last seen near a point, not longer ago than so many seconds.</summary>
    public float ThreatNear(Vector3 point, float radius, float maxAge)
    {
        float sum = 0f, reach = radius * radius;
        foreach (ref readonly UnitSighting unit in CollectionsMarshal.AsSpan(_units))
            if (unit.Armed && AgeOf(unit.Seen) <= maxAge && IsWithin(unit.At, point, reach))
                sum += unit.Power;
        return sum;
    }

    /// <summary>Whether something remembered could shoot at an aircraft there.</summary>
    public bool AntiAirNear(Vector3 point, float margin)
    {
        foreach (ref readonly BuildingSighting building in CollectionsMarshal.AsSpan(_buildings))
        {
            // Reach is the gun's range plus the caller's margin: 30 and 10 give 40, compared as
            // 1600 with the squared distance on the ground.
            float reach = building.Range + margin;
            if (building is { IsDefence: true, HitsAir: true } && IsWithin(building.At, point, reach * reach))
                return true;
        }

        foreach (ref readonly UnitSighting unit in CollectionsMarshal.AsSpan(_units))
        {
            if (!unit.Armed || AgeOf(unit.Seen) > AntiAirAge)
                continue;

            // A sighting holds neither range nor HitsAir for units, so both come from the template
            // of its kind.
            UnitProfile profile = UnitProfile.Template(unit.Kind);
            float reach = profile.AttackRange + margin;
            if (profile.HitsAir && IsWithin(unit.At, point, reach * reach))
                return true;
        }

        return false;
    }

    public string Describe() =>
        $"seen {_units.Count} vehicles ({ArmedCount} armed, {Numbers.Round(ArmedValue)} cr: "
        + $"inf {AIText.Percent(Share(ArmourClass.Infantry))} light {AIText.Percent(Share(ArmourClass.Light))} "
        + $"heavy {AIText.Percent(Share(ArmourClass.Heavy))} "
        + $"air {AIText.Percent(Share(ArmourClass.Aircraft))}), {_buildings.Count} structures";

    private void LookForUnits()
    {
        foreach (Team side in Teams.All)
        {
            if (!Teams.AreHostile(team, side))
                continue;

            IReadOnlyList<UnitController> seen = units.Of(side);
            for (int i = 0; i < seen.Count; i++)
            {
                UnitController unit = seen[i];
                // Sightings are keyed by network id, so units that have the id 0 would overwrite
                // one another.
                if (unit.NetId == 0 || !IsVisible(unit.Position))
                    continue;

                // A death that is seen only marks the sighting, because removing it here would
                // shift the places held in _unitAt; ForgetUnits drops it in the same scan. A unit
                // that dies out of sight stays remembered until its time runs out.
                if (!unit.IsDead)
                    Remember(_units, _unitAt, unit.NetId, Sight(unit));
                else if (_unitAt.TryGetValue(unit.NetId, out int at))
                    _units[at] = _units[at] with { Seen = float.MinValue };
            }
        }
    }

    /// <summary>
    /// Compacts the list in place: of A, B, C with B too old, A stays at 0, C moves to 1 and the
    /// tail is cut. This keeps the order of first sight, and index and totals are rebuilt from the
    /// survivors on the way.
    /// </summary>
    private void ForgetUnits(float memory)
    {
        Array.Clear(_value);
        ArmedValue = 0f;
        ArmedCount = 0;
        _unitAt.Clear();
        int kept = 0;
        for (int i = 0; i < _units.Count; i++)
        {
            UnitSighting unit = _units[i];
            if (AgeOf(unit.Seen) > memory)
                continue;

            _unitAt[unit.NetId] = kept;
            _units[kept++] = unit;
            if (!unit.Armed)
                continue;

            _value[(int)unit.Armour] += unit.Cost;
            ArmedValue += unit.Cost;
            ArmedCount++;
        }

        _units.RemoveRange(kept, _units.Count - kept);
    }

    private void LookForBuildings()
    {
        foreach (Team side in Teams.All)
        {
            if (buildings == null || !Teams.AreHostile(team, side))
                continue;

            IReadOnlyList<BuildingController> seen = buildings.Of(side);
            for (int i = 0; i < seen.Count; i++)
                if (seen[i].IsAlive && IsVisible(seen[i].Position))
                    Remember(_buildings, _buildingAt, seen[i].SlotIndex, Sight(seen[i]));
        }
    }

    private void ForgetBuildings()
    {
        _buildingAt.Clear();
        int kept = 0;
        for (int i = 0; i < _buildings.Count; i++)
        {
            BuildingSighting building = _buildings[i];
            // Both conditions are needed: a building destroyed out of sight stays remembered until
            // its place comes into view.
            if (!StillStands(building) && IsVisible(building.At))
                continue;

            _buildingAt[building.Slot] = kept;
            _buildings[kept++] = building;
        }

        _buildings.RemoveRange(kept, _buildings.Count - kept);
    }

    /// <summary>
    /// A slot alone proves nothing, as another building may stand in it, so kind and team are
    /// compared too. A building that the own side has captured therefore fails here and is dropped.
    /// </summary>
    private bool StillStands(in BuildingSighting building) =>
        buildings?.SlotAt(building.Slot) is { IsAlive: true } now && now.Profile.Kind == building.Kind && now.Team == building.Team;

    /// <summary>
    /// A known key is overwritten in place, so its position in the list and its index stay valid; a
    /// new one goes to the end.
    /// </summary>
    private static void Remember<T>(List<T> list, Dictionary<int, int> index, int key, in T sighting)
    {
        if (index.TryGetValue(key, out int at))
        {
            list[at] = sighting;
            return;
        }

        index[key] = list.Count;
        list.Add(sighting);
    }

    /// <summary>
    /// Takes down the state at this moment: position, health and power stay as last seen until the
    /// unit is sighted again.
    /// </summary>
    private UnitSighting Sight(UnitController unit)
    {
        UnitProfile profile = unit.Profile;
        float health = unit.Health.Fraction;
        return new UnitSighting(unit.NetId, profile.Kind, unit.Team, unit.Position, Clock, health, profile.Flies, profile.Armed,
            profile.Armour, profile.Cost, unit.Power);
    }

    private BuildingSighting Sight(BuildingController building)
    {
        BuildingProfile profile = building.Profile;
        return new BuildingSighting(building.SlotIndex, profile.Kind, building.Team, building.Position, Clock, profile.BoundingRadius,
            profile.Capturable, profile.IsDefence, profile.HitsAir, profile.AttackRange);
    }

    private bool IsVisible(Vector3 point) => _fog == null || _fog.CanSee(team, point);

    /// <summary>
    /// Measures on the ground plane, leaving out height, so aircraft and hills don't change the
    /// result. The edge counts as inside, and the reach must already be squared.
    /// </summary>
    private static bool IsWithin(Vector3 a, Vector3 b, float squaredReach)
    {
        float x = a.X - b.X, z = a.Z - b.Z;
        return x * x + z * z <= squaredReach;
    }
}

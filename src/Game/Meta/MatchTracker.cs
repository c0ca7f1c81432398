/*
 * Turns the events of a match into two reports, one for the local side and one for its rivals
 * taken together. Bind hooks the handlers to the event sources once; Begin then clears both
 * reports and opens the count, Tick adds playing time, and End closes it. Outside that span the
 * handlers drop what they hear, so Running is the gate they share. TakeCounts may replace the
 * running counts before End.
 */
namespace Drovnik;

/// <summary>Counts what the local side does in a match, and what all its rivals do together.</summary>
public sealed class MatchTracker
{
    /// <summary>A shorter match counts for nothing.</summary>
    private const float ShortestMatch = 20f;

    private Team _me;
    private MatchReport _mine, _rivals;

    /// <summary>Whether anything is counted.</summary>
    public bool Running { get; private set; }

    /// <summary>So far; after the end, of the last match.</summary>
    public MatchReport Current => _mine;
    public MatchReport Rivals => _rivals;

    /// <summary>
    /// A null source is skipped. Nothing here unsubscribes, so binding the same sources twice would
    /// count each event twice.
    /// </summary>
    public void Bind(UnitRegistry? units, BuildingRegistry? buildings, Economy? economy, CaptureMap? captures)
    {
        if (units != null)
            units.UnitDied += OnUnitDied;
        if (buildings != null)
        {
            buildings.BuildingCompleted += OnBuildingCompleted;
            buildings.BuildingDestroyed += OnBuildingDestroyed;
        }

        if (economy != null)
        {
            economy.Delivered += OnOre;
            economy.Pumped += OnOre;
        }

        if (captures != null)
            captures.Captured += OnCaptured;
    }

    public void Begin(Team me, bool hardOpponent)
    {
        _me = me;
        _mine = new MatchReport { HardOpponent = hardOpponent };
        _rivals = default;
        Running = true;
    }

    public void Tick(float dt)
    {
        if (Running)
            _mine.Seconds += dt;
    }

    /// <summary>Somebody who saw more of the match has counted too; the opponents stay as they were seen here.</summary>
    public void TakeCounts(in MatchReport mine, in MatchReport rivals)
    {
        // Counts that arrive after End must not alter the report it has already returned.
        if (!Running)
            return;

        float seconds = float.IsFinite(mine.Seconds) && mine.Seconds > 0f ? mine.Seconds : _mine.Seconds; // older hosts don't tell it
        // Won and Counted also come in with the copy, but End sets both anew.
        _mine = mine with { Seconds = seconds, HardOpponent = _mine.HardOpponent };
        _rivals = rivals;
    }

    /// <param name="counted">Whether it may count for the profile at all.</param>
    public MatchReport End(bool won, bool counted)
    {
        Running = false;
        _mine.Won = won;
        // Exactly 20 seconds is enough. The time may be the one that TakeCounts brought.
        _mine.Counted = counted && _mine.Seconds >= ShortestMatch;
        return _mine;
    }

    private void OnUnitDied(UnitController unit)
    {
        if (!Running)
            return;

        if (unit.Team == _me)
        {
            // A loss with no killing side (negative) or by own fire is credited to nobody.
            if (IsRival(unit.KilledByTeam))
                _rivals.UnitsDestroyed++;
        }
        else if (unit.KilledByTeam == (int)_me)
        {
            _mine.UnitsDestroyed++;
            // A heavily armoured flyer counts as an aircraft, not as a tank.
            if (unit.Profile.Flies)
                _mine.AircraftDestroyed++;
            else if (unit.Profile.Armour == ArmourClass.Heavy)
                _mine.TanksDestroyed++;
        }
    }

    private void OnBuildingCompleted(BuildingController building)
    {
        if (Running)
            Of(building.Team).BuildingsBuilt++;
    }

    private void OnBuildingDestroyed(BuildingController building)
    {
        if (!Running)
            return;

        if (building.Team == _me)
        {
            // Set whoever razed it, and it stays set even if another one is built.
            _mine.LostCommandCenter |= building.Profile.Kind == BuildingKind.CommandCenter;
            if (IsRival(building.KilledByTeam))
                _rivals.BuildingsDestroyed++;
        }
        else if (building.KilledByTeam == (int)_me)
        {
            _mine.BuildingsDestroyed++;
        }
    }

    private void OnOre(Team side, int credits, Vector3 place)
    {
        if (Running && credits > 0)
            Of(side).OreCollected += credits;
    }

    private void OnCaptured(CapturePoint zone, Team owner, int before)
    {
        if (Running)
            Of(owner).PointsCaptured++;
    }

    private bool IsRival(int side) => side >= 0 && side != (int)_me;

    /// <summary>
    /// Returns a reference, so that callers increment the field itself and not a copy of the
    /// struct.
    /// </summary>
    private ref MatchReport Of(Team side)
    {
        if (side == _me)
            return ref _mine;
        return ref _rivals;
    }
}

/*
 * Holds two separate scenarios that Play picks by name. Zones visits the first few flags and
 * pictures each; StaffRound lets machine sides play against each other for a set time while Census
 * logs their strength at even intervals.
 */
using System.Collections;

namespace Drovnik;

/// <summary>The capture zones, and a round among machine sides.</summary>
public sealed partial class DevAudit
{
    private const float CensusEvery = 20f;

    private IEnumerator Zones()
    {
        yield return Begin(Army.IronLegion, Army.StormRaiders);
        LiftFog();
        if (_game.Captures.Count == 0)
            Say("zones: the map has no flags");
        // Stops after three flags, or earlier when there is no zone at the index. Index 1 becomes
        // the letter B.
        for (int i = 0; i < 3 && _game.Captures.At(i) is { } zone; i++)
        {
            char letter = (char)('A' + i);
            Say($"zones: flag {letter} pays {zone.Describe(_game.Config)}");
            LookAt(zone.Center, 0.55f);
            yield return Wait.Seconds(1.2f);
            yield return Hold($"zone_{letter}", 2f);
        }
    }

    private IEnumerator StaffRound()
    {
        // The configuration is made only to set the default: without a level on the command line,
        // the one given here comes back.
        AIDifficulty level = SkirmishOptions.FromCommandLine(new GameConfig { EnemyDifficulty = AIDifficulty.Professional }).Level;
        // No option means the most seats, and numbers outside the range are moved to its nearest
        // end. The cast drops a fraction, so 3.7 becomes 3.
        int seats = (int)Math.Clamp(CommandLine.Number("-dvkSeats") ?? MatchSettings.MaxSeats, MatchSettings.MinSeats, MatchSettings.MaxSeats);
        float seconds = Math.Clamp(CommandLine.Number("-dvkAuditSeconds") ?? 240f, 20f, 1800f);
        yield return _stage.Begin(_stage.Room("AUDIT", seats, level: level, credits: AmpleCredits), "an audit is being staged", machinesPlay: true);

        LookAt(_game.Map.RingCenter, 0.7f);
        Say($"staff: {seats} sides, machines at {level}, {seconds:0} s");
        StartClock();
        // The condition is never true, so each wait ends by the clock alone. The marks count from
        // the start and delays don't add up: with 50 seconds the censuses come at 20 and 40, and
        // the wait after the loop fills the rest.
        for (float next = CensusEvery; next <= seconds; next += CensusEvery)
        {
            yield return Until(static () => false, next);
            Census();
        }
        yield return Until(static () => false, seconds);

        LiftFog(); // not before: the machine sides would see through it too
        // Shows the first living unit that has a target, or the enemy's home if nobody is
        // fighting.
        LookAt(_game.Units.All.FirstOrDefault(unit => !unit.IsDead && unit.Combat.HasTarget)?.Position ?? _game.HomeOf(Team.Enemy), 0.6f);
        yield return Wait.Seconds(0.5f);
        yield return Hold("staff_end", 2f);
    }

    private void Census()
    {
        int vehicles = 0, structures = 0;
        foreach (Team side in Teams.All)
        {
            vehicles += _game.Units.AliveCount(side);
            structures += _game.Buildings.CountAlive(side);
        }
        Say($"staff {Clock:0} s: {vehicles} vehicles, {structures} structures, rss {PerfSampler.ReadResidentMB()}MB");
        // Sides without a staff get no line, though their vehicles and structures are in the
        // totals above.
        foreach (Team side in Teams.All)
            if (_game.StaffOf(side) is { } staff)
                Say($"  {side}: {staff.Describe()}");
    }
}

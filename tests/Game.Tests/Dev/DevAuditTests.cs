/*
 * Plays audit scenarios chosen on the command line against a full game and reads what they log. A
 * scenario passes when the program quits with the expected code and its "[AUDIT] " lines hold the
 * expected texts in order, the last text on the last line. A separate test drives the routine from
 * DevStage.Hold on a bare host and watches the time scale.
 */
using System.Text.RegularExpressions;

namespace Drovnik.Tests;

public sealed class DevAuditTests
{
    /// <summary>Whole scenarios: what they log, in this order, among other lines. "#" stands for any number.</summary>
    public static TheoryData<string, int, string[]> Scenarios => new()
    {
        { "economy", 0, [
            "the round opens with 1 building and 0 vehicles, 2000 credits; the Command Center makes [Constructor], takes ore False",
            "a dozer ordered, credits 1600",
            "the Power Plant stands # s later (# s in), credits 1300",
            "the Supply Depot stands # s later (# s in); trucks 2, credits 500",
            "SHOT NOW economy_delivery",
            "earned 500, credits 1000, the truck delivered to SUPPLY DEPOT, depots 1",
            "DONE errors 0"] },
        { "capture", 0, [
            "SHOT NOW capture_half",
            "owner is now Player after # s; its queue 0 (was refunded: enemy credits 20000 -> 20700, ours 100000 -> 100000)",
            "the captured factory produces for its new owner: queue 1",
            "DONE errors 0"] },
        { "rally", 0, [
            "2 stops, drawn True, mode Move",
            "plain move reached stop 1 at # s and the end at # s; the enemy 28 m off the road: 780/780",
            "enemy destroyed, engagements 1",
            "chip 1 holds 2, lit False, strip visible True",
            "DONE errors 0"] },
        { "sortie", 0, [
            "ordered, phase TakingOff",
            "TakingOff -> Cruising", "Cruising -> AttackRun", "AttackRun -> Egress", "Egress -> Returning", "Returning -> Landing", "Landing -> Parked",
            "sorties 1, passes 1, landings 1",
            "DONE errors 0"] },
        { "staff -dvkSeats 3 -dvkLevel easy -dvkAuditSeconds 45", 0, [
            "3 sides, machines at Easy, 45 s",
            "staff 20 s: # vehicles, # structures",
            "  Enemy: staff[EASY]",
            "  Jade: staff[EASY]",
            "staff 40 s: # vehicles, # structures",
            "SHOT NOW staff_end",
            "DONE errors 0"] },
        { "Zones", 0, ["unknown mode Zones", "DONE errors 0"] },
        { "zones -dvkShots nowhere", 1, ["flag A pays", "flag B pays", "flag C pays", "DONE errors 3"] }, // nothing can be drawn here
    };

    /// <summary>
    /// The exit code goes with the error count: 0 for "DONE errors 0", 1 for "DONE errors 3". Mode
    /// names are matched by case, so "Zones" is unknown while "zones" plays, and an unknown mode
    /// does not count as an error.
    /// </summary>
    [Theory]
    [MemberData(nameof(Scenarios))]
    public void A_scenario_plays_to_its_last_line_and_quits(string options, int exitCode, string[] expected)
    {
        using StartOptions start = new($"-dvkAudit {options} -dvkQuit");
        using LogEar log = new();
        using GameFixture game = new();
        // The limit of 400 rounds is for a scenario that never quits: QuitCode is then still null
        // and the next check fails instead of the test hanging.
        for (int second = 0; second < 400 && Host.QuitCode == null; second++)
            game.Run(1f);
        Assert.Equal(exitCode, Host.QuitCode);

        string[] report = [.. log.Lines.Where(line => line.StartsWith("[AUDIT] "))];
        int next = 0;
        foreach (string wanted in expected)
        {
            // Escape turns "#" into "\#", which is then swapped for digits: "credits #" finds
            // "credits 1600". A wanted text may be just a part of its line, as the pattern is not
            // tied to either end.
            Regex pattern = new(Regex.Escape(wanted).Replace("\\#", "[0-9]+"));
            int found = Array.FindIndex(report, next, pattern.IsMatch);
            Assert.True(found >= 0, $"\"{wanted}\" is missing after line {next} of\n{string.Join('\n', report)}");
            // The next search begins behind the line just found, so one line cannot serve two
            // wanted texts, and texts in the wrong order are reported missing.
            next = found + 1;
        }
        // With 40 lines reported, the last wanted text must be found at index 39. Anything logged
        // after it fails the test.
        Assert.Equal(report.Length, next);
    }

    [Fact]
    public void The_game_stands_still_for_a_picture_and_goes_on_as_fast_as_before()
    {
        using HeadlessHost host = new();
        // Half speed rather than 1, so that a hold which simply sets the scale to 1 at its end
        // would be noticed.
        Time.Scale = 0.5f;
        Routine hold = host.Scene.Routines.Start(null, DevStage.Hold("moment", 2f, static _ => { }));
        // 15 steps of 0.1 s make 1.5 s of a 2 s hold, so the scale is still 0. Ten more make 2.5 s
        // and the hold is over, which shows that its wait does not depend on the scaled time it
        // has stopped.
        host.Step(0.1f, times: 15);
        Assert.Equal((false, 0f), (hold.IsOver, Time.Scale));
        host.Step(0.1f, times: 10);
        Assert.Equal((true, 0.5f), (hold.IsOver, Time.Scale));
    }
}

/*
 * Stages a moment for a picture in a started round, once for each set of options, and checks what
 * was logged on the way. The test adds a DevCapture to the scene itself and runs the game until
 * the program quits. Unlike a match line by line, the whole log is searched as one text for the
 * expected pieces in their order.
 */
using System.Text.RegularExpressions;

namespace Drovnik.Tests;

public sealed class StagedMomentTests
{
    /// <summary>What each of them logs, in this order, among other lines. "#" stands for any number.</summary>
    public static TheoryData<string, string[]> Moments => new()
    {
        { "-dvkDemo", ["Demo attack order issued: 2# units -> "] },
        { "-dvkZoom 0.3", ["Demo attack order issued: 2# units -> "] },
        { "-dvkPlayers 2 -dvkOre -dvkShotDelay 8", [
            "Capture: 2 commanders, 2 yards, 1 vehicles, 3 of mine standing.",
            "Ore: # fields, # left in the ground, nearest holds # of #; 1 Collectors, "] },
        { "-dvkDrill", ["Drill: standing at <#", "+#/s on ore"] },
        { "-dvkWarPass -dvkQuit", ["War pass: army IRON LEGION, mode -dvkQuit, factory True, airfield True"] },
        { "-dvkWarPass strike", ["Strike: Ordnance Yard placed", "Strike: barrage at <#"] },
        { "-dvkSystems queue", ["Queue: ", "; 2 waiting."] },
        { "-dvkSystems capture -dvkFog", ["Capture: # points; ", "Fog: shroud is # triangles, active True, state at the camera Visible, alphas 0.95/0.62, cell 7.0"] },
        { "-dvkBase -dvkShotDelay 240", [
            "Base demo: the Command Center makes [Constructor], takes ore False, role \"",
            "Base demo: placing POWER PLANT", "Base demo: placing SUPPLY DEPOT", "Base demo: Collector ordered. Credits #",
            "Base demo: placing WAR FACTORY", "Base demo: # buildings, # on the factory line, power #/#, credits # (earned # from 2 Collectors).",
            "Base demo: placing ORDNANCE YARD", "Base demo: economy - depots 1, Collectors 2, earned #", "Base demo: the Command Center makes"] },
    };

    /// <summary>
    /// Extra options change what is staged before the picture, and -dvkQuit ends the program after
    /// it. A larger -dvkShotDelay gives a long moment such as -dvkBase the time to build.
    /// </summary>
    [Theory]
    [MemberData(nameof(Moments))]
    public void A_moment_is_staged_and_the_program_ends(string options, string[] expected)
    {
        using StartOptions start = new($"-dvkShot picture.png {options} -dvkQuit");
        using LogEar ear = new();
        using GameFixture game = new(startRound: true);
        using ErrorCount errors = new();
        new SceneObject("Capture").Add(new DevCapture(game.Game, errors));
        // Up to 300 rounds of Run(1f), which leaves room for the longest delay in the table, 240.
        // If the program has not quit by then, QuitCode is null and the check below fails.
        for (int second = 0; second < 300 && Host.QuitCode == null; second++)
            game.Run(1f);
        Assert.Equal(1, Host.QuitCode); // nothing can be drawn here
        // The one error is the picture that cannot be drawn. A second one would come from the
        // staging itself.
        Assert.Equal(1, errors.Value);

        string log = string.Join('\n', ear.Lines);
        // The gap between two pieces may span line breaks or nothing at all, so "Queue: " and "; 2
        // waiting." may stand on one line. Here "#" also takes commas, points and minus signs, and
        // "2# units" finds "24 units".
        string pattern = string.Join("(?s:.*)", expected.Select(line => Regex.Escape(line).Replace("\\#", "[0-9,.-]+")));
        Assert.True(Regex.IsMatch(log, pattern), $"{pattern}\nis missing in\n{log}");
    }
}

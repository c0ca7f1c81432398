/*
 * Composes the lobby's longer texts from names, numbers and translated phrases. ShowNames writes
 * them all anew and is what the language watch calls; the setters call the same helpers for just
 * the text their choice affects. The helpers read the current choices and the config, so a setter
 * has to store its value before it asks for the text.
 */
namespace Drovnik;

public sealed partial class MatchLobby
{
    private const string Dot = "  ·  ";

    /// <summary>All that is made of names, which follow the language only when asked for again.</summary>
    private void ShowNames()
    {
        // Opponents and credits are left out, as their captions are a plain number and a formatted
        // amount, not looked up through Names.
        foreach (OptionRow row in (ReadOnlySpan<OptionRow>)[_maps, _sizes, _armies, _levels])
            row.Caption();
        ShowMapTexts();
        Kit.SetRaw(_army, ArmyLine(PlayerArmy));
        Kit.SetRaw(_forces, ForceSummary());
        Kit.SetRaw(_briefing, Brief(Difficulty));
    }

    /// <summary>
    /// Covers map and size together, since the last label takes one line from each. While Build
    /// runs, SetMap gets here before SetMapSize, so the size shown is that of index 0 for a moment.
    /// </summary>
    private void ShowMapTexts()
    {
        int metres = Numbers.Round(MapSizeOption.MetresAt(MapSizeIndex));
        Kit.SetRaw(_mapName, Names.Map(MapIndex));
        Kit.SetRaw(_mapSize, Names.Size(MapSizeIndex) + Dot + Loc.F("sk.metres", metres));
        Kit.SetRaw(_mapTag, Names.MapTagline(MapIndex) + "\n" + Names.SizeNote(MapSizeIndex));
    }

    private static string ArmyLine(Army army)
    {
        ArmyProfile profile = ArmyProfile.For(army);
        return Names.Army(army) + Dot + Names.ArmyBonus(army) + "\n"
            + Names.Unit(profile.GroundSpecial) + " + " + Names.Unit(profile.AirSpecial) + Dot + Loc.Get("sk.onlyarmy");
    }

    /// <summary>
    /// Gives three lines. The config is read at the time of the call, so a later change to it shows
    /// only after the next SetCredits or change of language.
    /// </summary>
    private string ForceSummary()
    {
        // Tanks and scouts are counted together: 2 and 1 read as 3 vehicles.
        string forces = _config.StartWithForces
            ? Loc.F("sk.force.vehicles", _config.TankCount + _config.ScoutCount) + Dot + Loc.F("sk.force.dozers", _config.StartingConstructors)
            : Loc.Get("sk.force.opening");
        string credits = Loc.F("sk.force.credits", Economy.Format(StartingCredits));
        if (_config.ResourceFields)
            credits += Dot + Loc.Get("sk.force.ore");
        return string.Join('\n', forces, credits, Loc.F("sk.force.limit", ProductionQueue.Capacity));
    }

    /// <summary>How machine sides of a level fight.</summary>
    private static string Brief(AIDifficulty level)
    {
        AIProfile profile = AIProfile.For(level);
        // The order matters: the second case would also match a profile that flanks. One that can
        // flank but doesn't choose plans gets the last text.
        string plan = profile switch
        {
            { ChoosesPlans: true, CanFlank: true } => "brief.plan.flank",
            { ChoosesPlans: true } => "brief.plan.choose",
            _ => "brief.plan.one",
        };
        // Each text covers the depths up to its number: 3 gives "brief.base.4", 7 gives
        // "brief.base.all", and 0 or less gives "brief.base.none".
        string depth = profile.BuildDepth switch
        {
            <= 0 => "brief.base.none",
            <= 2 => "brief.base.2",
            <= 4 => "brief.base.4",
            <= 6 => "brief.base.6",
            _ => "brief.base.all",
        };
        // The empty entry makes a blank line before the closing remark. A focus of 1 or less
        // counts as spread fire.
        return string.Join('\n',
            Loc.F("brief.sight", Numbers.Round(profile.DetectionRange)),
            Loc.F("brief.nerve", profile.EngageDelay.ToString("0.0")),
            profile.FocusPerTarget > 1 ? Loc.F("brief.fire.focus", profile.FocusPerTarget) : Loc.Get("brief.fire.spread"),
            Loc.Get(plan),
            Loc.Get(profile.WithdrawWounded ? "brief.care.withdraw" : "brief.care.fight"),
            Loc.F("brief.base", Loc.Get(depth)),
            Loc.Get("brief.steel"),
            "",
            Loc.Get("brief.eyes"));
    }
}

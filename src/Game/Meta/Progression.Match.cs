/*
 * Books a finished match. RecordMatch updates the win streak and the day, feeds the statistics to
 * missions and achievements, grants experience, medals and pass experience, uses up a match of
 * each booster, and commits. The Last... members keep the outcome until the next match is booked.
 */
namespace Drovnik;

/// <summary>What a match pays.</summary>
public sealed partial class Progression
{
    /// <summary>What the last match paid, with the rewards of new levels.</summary>
    public List<Reward> LastMatchRewards { get; } = [];
    /// <summary>Since the last match was booked.</summary>
    public int LastLevelsGained { get; private set; }
    /// <summary>Just before the last match was booked; so is the experience.</summary>
    public int LastLevelBefore { get; private set; } = 1;
    public int LastXpBefore { get; private set; }

    /// <summary>A match that doesn't count pays nothing and leaves no trace.</summary>
    public void RecordMatch(in MatchReport report)
    {
        // Reset even for a match that doesn't count, so the results of the one before don't
        // linger.
        LastMatchRewards.Clear();
        LastLevelsGained = 0;
        LastLevelBefore = State.Level;
        LastXpBefore = State.Xp;
        if (!report.Counted)
            return;

        State.WinStreak = report.Won ? State.WinStreak + 1 : 0;
        State.BestWinStreak = Math.Max(State.BestWinStreak, State.WinStreak);
        NoteDayPlayed();
        RecordStatistics(report);

        // The booster doubles what XpFor has already capped, so a boosted match can pay up to
        // twice the cap. The pass share is taken from the doubled figure.
        int xp = XpFor(report) * (BoosterActive("booster.xp") ? 2 : 1);
        int medals = (MetaCatalog.MedalsPerMatch + (report.Won ? MetaCatalog.MedalsPerWin : 0)) * (BoosterActive("booster.medals") ? 2 : 1);
        Grant(
        [
            new Reward(RewardKind.Xp, xp),
            new Reward(RewardKind.Medals, medals),
            new Reward(RewardKind.PassXp, (int)MathF.Round(xp * MetaCatalog.PassShare)),
        ], LastMatchRewards);
        // Only after the boosters were read above: one with a single match left still doubles this
        // match and is then removed.
        BurnBoosters();
        Commit();
    }

    private void RecordStatistics(in MatchReport report)
    {
        Record(MetaStat.MatchesPlayed, 1);
        if (report.Won)
        {
            Record(MetaStat.MatchesWon, 1);
            // Record ignores an amount of 0, so a win that doesn't qualify changes nothing.
            Record(MetaStat.FlawlessWins, report.LostCommandCenter ? 0 : 1);
            Record(MetaStat.HardWins, report.HardOpponent ? 1 : 0);
        }

        Record(MetaStat.UnitsDestroyed, report.UnitsDestroyed);
        Record(MetaStat.TanksDestroyed, report.TanksDestroyed);
        Record(MetaStat.AircraftDestroyed, report.AircraftDestroyed);
        Record(MetaStat.BuildingsBuilt, report.BuildingsBuilt);
        Record(MetaStat.BuildingsDestroyed, report.BuildingsDestroyed);
        Record(MetaStat.OreCollected, report.OreCollected);
        Record(MetaStat.PointsCaptured, report.PointsCaptured);
    }

    private static int XpFor(in MatchReport report)
    {
        // Ore pays by full hundreds, as the division drops the rest: 250 ore counts as 2.
        int xp = MetaCatalog.XpPerMatch + (report.Won ? MetaCatalog.XpPerWin : 0)
            + report.UnitsDestroyed * MetaCatalog.XpPerKill
            + report.BuildingsBuilt * MetaCatalog.XpPerBuilding
            + report.PointsCaptured * MetaCatalog.XpPerCapture
            + report.OreCollected / 100 * MetaCatalog.XpPerHundredOre;
        return Math.Min(xp, MetaCatalog.XpCapPerMatch);
    }
}

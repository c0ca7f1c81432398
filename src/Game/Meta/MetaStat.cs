namespace Drovnik;

/// <summary>What is counted over a player's whole career. The values are places in the saved profile.</summary>
public enum MetaStat
{
    MatchesPlayed, MatchesWon, UnitsDestroyed,
    /// <summary>Ground units of heavy armour.</summary>
    TanksDestroyed,
    AircraftDestroyed, BuildingsBuilt, BuildingsDestroyed,
    /// <summary>In credits.</summary>
    OreCollected,
    PointsCaptured,
    /// <summary>Without the loss of a command center.</summary>
    FlawlessWins,
    DaysPlayed, ChestsOpened,
    /// <summary>Against Hard or Professional opponents.</summary>
    HardWins,
    Count,
}

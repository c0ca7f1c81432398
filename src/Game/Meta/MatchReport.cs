namespace Drovnik;

/// <summary>What one side, or all its rivals together, did in a match.</summary>
public struct MatchReport
{
    public bool Won;

    /// <summary>Only then is it booked.</summary>
    public bool Counted;
    public bool LostCommandCenter;

    /// <summary>A machine side of level Hard or Professional played against it.</summary>
    public bool HardOpponent;

    public int UnitsDestroyed;
    /// <summary>Of the destroyed units, those on the ground with heavy armour.</summary>
    public int TanksDestroyed;
    public int AircraftDestroyed;
    public int BuildingsBuilt;
    public int BuildingsDestroyed;
    public int OreCollected;
    public int PointsCaptured;
    public float Seconds;
}

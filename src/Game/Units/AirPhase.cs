namespace Drovnik;

/// <summary>Where a jet is in its sortie; the numbers travel in the network's unit state.</summary>
public enum AirPhase : byte
{
    Parked = 0,
    TakingOff = 1,
    Cruising = 2,
    AttackRun = 3,
    Egress = 4,
    Returning = 5,
    Landing = 6,
    /// <summary>A jet without an airfield.</summary>
    Free = 7,
}

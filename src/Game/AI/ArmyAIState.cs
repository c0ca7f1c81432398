namespace Drovnik;

public enum ArmyAIState
{
    /// <summary>No unit to command.</summary>
    Dormant = 0,

    /// <summary>No enemy in sight: the campaign goes on.</summary>
    Holding = 1,

    /// <summary>Enemies are in sight, and the side is about to react.</summary>
    Alerted = 2,

    Engaging = 3,

    /// <summary>Stood down.</summary>
    Finished = 4,
}

namespace Drovnik;

/// <summary>How an army fights a battle.</summary>
public enum ArmyPosture
{
    /// <summary>Stand and shoot at what comes.</summary>
    Hold = 0,

    /// <summary>Trade fire at the longest range.</summary>
    Skirmish = 1,
    Assault = 2,

    /// <summary>Go round the enemy's thinner side.</summary>
    Flank = 3,

    /// <summary>Close in on a beaten enemy.</summary>
    Press = 4,
}

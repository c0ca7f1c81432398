namespace Drovnik;

/// <summary>What one step of a production queue came to.</summary>
public enum ProductionStep
{
    Idle = 0,
    Working = 1,
    Blocked = 2,

    /// <summary>The head is built: release its unit now.</summary>
    Ready = 3,
}

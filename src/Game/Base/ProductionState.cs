namespace Drovnik;

/// <summary>The state of a production order. The numbers travel between peers; the queue itself sets only the first four.</summary>
public enum ProductionState
{
    Queued = 0,
    Producing = 1,
    WaitingForPower = 2,

    /// <summary>Built, but its unit could not leave the building yet.</summary>
    WaitingForSpawn = 3,
    Completed = 4,
    Cancelled = 5,
    Failed = 6,
}

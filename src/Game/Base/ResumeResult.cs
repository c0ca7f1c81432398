namespace Drovnik;

/// <summary>What became of the wish to go on with a paused site.</summary>
public enum ResumeResult
{
    Failed = 0,
    Started = 1,

    /// <summary>A busy builder will come to it later.</summary>
    Queued = 2,
}

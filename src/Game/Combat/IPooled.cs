namespace Drovnik;

/// <summary>A slot of a pool that keeps its short-lived things in one array.</summary>
internal interface IPooled
{
    /// <summary>Something lives in the slot.</summary>
    bool Active { get; }
}

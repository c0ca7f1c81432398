namespace Drovnik;

public enum BuildingState
{
    /// <summary>The slot is free: nothing stands there.</summary>
    Idle = 0,

    /// <summary>A site, with or without a builder at work.</summary>
    UnderConstruction = 1,
    Operational = 2,

    /// <summary>Rubble. It keeps its slot and its ground until the round ends.</summary>
    Destroyed = 3,
}

namespace Drovnik;

public enum DrillState
{
    Idle = 0,
    SpinningUp = 1,
    Pumping = 2,
    NoPower = 3,

    /// <summary>Stopped for a moment by a hit.</summary>
    Shaken = 4,
}

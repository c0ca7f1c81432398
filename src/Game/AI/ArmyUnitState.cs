namespace Drovnik;

/// <summary>What one unit of a machine side's army is doing.</summary>
public enum ArmyUnitState
{
    Idle = 0,
    Advancing = 1,
    Attacking = 2,

    /// <summary>On its way back, badly hurt.</summary>
    Withdrawing = 3,
}

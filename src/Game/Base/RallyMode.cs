namespace Drovnik;

/// <summary>How a unit that leaves a factory travels to the rally point.</summary>
public enum RallyMode : byte
{
    Move = 0,
    AttackMove = 1,
}

namespace Drovnik;

/// <summary>What a side remembers of an enemy unit, as it was when last seen.</summary>
/// <param name="Seen">On the clock of the side's memory.</param>
/// <param name="Health">0 to 1.</param>
/// <param name="Power">Damage a second times the health left; 0 for the unarmed.</param>
public readonly record struct UnitSighting(int NetId, UnitKind Kind, Team Team, Vector3 At, float Seen, float Health,
    bool Flies, bool Armed, ArmourClass Armour, int Cost, float Power);

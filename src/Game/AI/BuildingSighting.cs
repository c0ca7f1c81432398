namespace Drovnik;

/// <summary>What a side remembers of an enemy building.</summary>
/// <param name="Seen">On the clock of the side's memory.</param>
/// <param name="Range">How far its gun reaches.</param>
public readonly record struct BuildingSighting(int Slot, BuildingKind Kind, Team Team, Vector3 At, float Seen, float Radius,
    bool Capturable, bool IsDefence, bool HitsAir, float Range);

namespace Drovnik;

/// <summary>An order that was chosen and still lacks its target.</summary>
public enum PendingVerb : byte
{
    None,
    AttackMove,
    Patrol,
    Guard,
    Repair,
    Barrage,
    RallyStop,
}

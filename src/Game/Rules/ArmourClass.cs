namespace Drovnik;

/// <summary>Selects which effectiveness of an attacker applies. No unit is a <see cref="Structure"/>.</summary>
public enum ArmourClass
{
    Infantry = 0,
    Light = 1,
    Heavy = 2,
    Structure = 3,
    Aircraft = 4,
}

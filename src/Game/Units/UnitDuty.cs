namespace Drovnik;

/// <summary>The role that an adviser of the computer opponent gave a unit. Any but <see cref="None"/> keeps it out of the army's roster.</summary>
public enum UnitDuty : byte
{
    None = 0,
    Scout = 1,
    Raider = 2,
    Engineer = 3,
    Strike = 4,
}

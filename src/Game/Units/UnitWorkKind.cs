namespace Drovnik;

/// <summary>The visible job a unit is doing. It drives the look of its work only.</summary>
public enum UnitWorkKind
{
    None = 0,
    Building = 1,
    Gathering = 2,
    Unloading = 3,
}

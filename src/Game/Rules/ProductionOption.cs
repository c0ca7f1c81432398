namespace Drovnik;

/// <summary>One unit that a building can produce, and the further building that its side must own for it.</summary>
public readonly struct ProductionOption(UnitKind unit, BuildingKind requires)
{
    public readonly UnitKind Unit = unit;

    /// <summary><see cref="BuildingKind.None"/> where the producing building is enough.</summary>
    public readonly BuildingKind Requires = requires;

    public float BuildSeconds => UnitProfile.Template(Unit).BuildSeconds;
    public int Credits => UnitProfile.Template(Unit).Cost;

    /// <summary>The one army that fields this unit, or null when every army does.</summary>
    public Army? Army => ArmyProfile.OwnerOf(Unit);
}

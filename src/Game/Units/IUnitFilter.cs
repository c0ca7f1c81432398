namespace Drovnik;

/// <summary>
/// Which units a search may return. Filters are structs, so that a search is compiled for each of them
/// and neither allocates nor calls through a delegate.
/// </summary>
public interface IUnitFilter
{
    bool Allows(UnitController unit);
}

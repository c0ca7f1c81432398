namespace Drovnik;

public partial class UnitRegistry
{
}

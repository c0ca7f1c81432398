namespace Drovnik;

public partial class UnitHealth
{
}

namespace Drovnik;

public partial class UnitBuilder
{
}

namespace Drovnik;

public partial class UnitController
{
}

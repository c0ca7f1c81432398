namespace Drovnik;

public partial class UnitSelection
{
}

namespace Drovnik;

public partial class UnitHealthBar
{
}

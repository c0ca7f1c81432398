namespace Drovnik;

public partial class UnitCombat
{
}

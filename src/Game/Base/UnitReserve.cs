namespace Drovnik;

public partial class UnitReserve
{
}

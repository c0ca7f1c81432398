namespace Drovnik;

public partial class UnitOrders
{
}

namespace Drovnik;

public partial class ProductionQueue
{
}

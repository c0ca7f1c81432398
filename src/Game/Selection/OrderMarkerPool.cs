namespace Drovnik;

public partial class OrderMarkerPool
{
}

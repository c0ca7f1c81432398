namespace Drovnik;

public partial class RallyPathView
{
}

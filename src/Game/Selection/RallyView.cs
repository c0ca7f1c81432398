namespace Drovnik;

public partial class RallyView
{
}

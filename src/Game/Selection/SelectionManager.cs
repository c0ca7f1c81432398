namespace Drovnik;

public partial class SelectionManager
{
}

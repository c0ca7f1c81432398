namespace Drovnik;

public partial class NavGrid
{
}

namespace Drovnik;

public partial class NavField
{
}

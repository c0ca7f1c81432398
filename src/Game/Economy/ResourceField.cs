namespace Drovnik;

public partial class ResourceField
{
}

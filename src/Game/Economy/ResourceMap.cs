namespace Drovnik;

public partial class ResourceMap
{
}

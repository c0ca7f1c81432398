namespace Drovnik.Engine;

public partial class Host
{
}

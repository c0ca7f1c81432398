namespace Drovnik;

public partial class LightPool
{
}

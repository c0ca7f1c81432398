namespace Drovnik;

public partial class HeightField
{
}

namespace Drovnik;

public partial class OreExtractor
{
}

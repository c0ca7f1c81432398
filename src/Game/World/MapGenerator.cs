namespace Drovnik;

public partial class MapGenerator
{
}

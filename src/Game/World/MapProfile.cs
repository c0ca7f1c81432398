namespace Drovnik;

public partial class MapProfile
{
}

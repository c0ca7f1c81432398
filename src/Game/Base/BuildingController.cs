namespace Drovnik;

public partial class BuildingController
{
}

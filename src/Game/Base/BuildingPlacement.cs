namespace Drovnik;

public partial class BuildingPlacement
{
}

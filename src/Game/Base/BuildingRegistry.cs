namespace Drovnik;

public partial class BuildingRegistry
{
}

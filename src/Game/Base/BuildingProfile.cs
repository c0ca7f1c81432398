namespace Drovnik;

public partial class BuildingProfile
{
}

namespace Drovnik;

public partial class BuildingWeapon
{
}

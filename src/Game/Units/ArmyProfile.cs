namespace Drovnik;

public partial class ArmyProfile
{
}

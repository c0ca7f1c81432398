namespace Drovnik;

public partial class UnitProfile
{
}

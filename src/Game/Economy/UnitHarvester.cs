namespace Drovnik;

public partial class UnitHarvester
{
}

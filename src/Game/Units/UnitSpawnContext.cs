namespace Drovnik;

public partial class UnitSpawnContext
{
}

namespace Drovnik;

public partial class UnitSupport
{
}

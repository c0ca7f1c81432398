namespace Drovnik;

public partial class UnitMovement
{
}

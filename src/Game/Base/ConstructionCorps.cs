namespace Drovnik;

public partial class ConstructionCorps
{
}

namespace Drovnik;

public partial class Economy
{
}

namespace Drovnik;

public partial class Atmosphere
{
}

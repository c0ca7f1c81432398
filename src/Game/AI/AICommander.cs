namespace Drovnik;

public partial class AICommander
{
}

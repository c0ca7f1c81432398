namespace Drovnik;

public partial class AIProfile
{
}

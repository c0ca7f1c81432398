namespace Drovnik;

public partial class AIIntel
{
}

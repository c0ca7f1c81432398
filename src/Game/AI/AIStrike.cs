namespace Drovnik;

public partial class AIStrike
{
}

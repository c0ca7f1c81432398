namespace Drovnik;

public partial class ArmyAI
{
}

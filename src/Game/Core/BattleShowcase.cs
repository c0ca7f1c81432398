namespace Drovnik;

public partial class BattleShowcase
{
}

namespace Drovnik;

public partial class GameConfig
{
}

namespace Drovnik;

public partial class ObstacleField
{
}

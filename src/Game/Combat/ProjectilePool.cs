namespace Drovnik;

public partial class ProjectilePool
{
}

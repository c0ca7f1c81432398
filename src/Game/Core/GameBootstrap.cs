namespace Drovnik;

public partial class GameBootstrap
{
}

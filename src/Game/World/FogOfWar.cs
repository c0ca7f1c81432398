namespace Drovnik;

public partial class FogOfWar
{
}

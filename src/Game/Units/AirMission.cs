namespace Drovnik;

public partial class AirMission
{
}

namespace Drovnik;

public partial class SkyDomeFollow
{
}

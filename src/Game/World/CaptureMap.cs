namespace Drovnik;

public partial class CaptureMap
{
}

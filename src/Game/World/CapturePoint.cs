namespace Drovnik;

public partial class CapturePoint
{
}

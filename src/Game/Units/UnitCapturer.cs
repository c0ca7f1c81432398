namespace Drovnik;

public partial class UnitCapturer
{
}

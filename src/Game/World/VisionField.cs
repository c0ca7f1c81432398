namespace Drovnik;

public partial class VisionField
{
}

namespace Drovnik;

public partial class RTSInputRouter
{
}

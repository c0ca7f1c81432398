namespace Drovnik;

public partial class RTSUIManager
{
}

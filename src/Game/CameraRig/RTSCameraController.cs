namespace Drovnik;

public partial class RTSCameraController
{
}

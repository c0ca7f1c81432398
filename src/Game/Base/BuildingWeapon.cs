namespace Drovnik;

public sealed partial class BuildingWeapon
{
    public UnitController? Target { get; set; }
    public int ShotsFired { get; private set; }
    public bool Powered { get; private set; } = true;
    public float Range => 0f;
    public float Damage => 0f;
    public float Yaw { get; private set; }
    public void SetNetworkYaw(float yaw) => Yaw = yaw;
}

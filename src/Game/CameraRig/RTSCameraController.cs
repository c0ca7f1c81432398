namespace Drovnik;

/// <summary>The player's camera: it pans, turns and zooms over the battlefield.</summary>
public sealed partial class RTSCameraController : Component
{
    public void Initialize(GameConfig config, float playHalfSize, Camera camera) { }
    public void SetGround(HeightField? ground) { }
    public void SetBounds(float playHalfSize) { }
    public void SetYaw(float yaw) { }
    public void EaseTo(Vector3 point) { }
    public void SnapTo(Vector3 point) { }
    public void Shake(Vector3 source, float strength) { }

    /// <summary>Circles around a point; radius in metres, speed in degrees a second.</summary>
    public void SetCinematic(bool on, Vector3 centre, float radius, float speed) { }
}

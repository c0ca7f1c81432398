namespace Drovnik;

/// <summary>The player's camera: it looks down on a point of the battlefield, the steeper the farther away it is.</summary>
public sealed partial class RTSCameraController : Component
{
    /// <summary>Metres that the camera, and the middle of its line of sight, keep from the ground below them.</summary>
    private const float Clearance = 5f, SightClearance = 3f;

    private GameConfig _config = null!;
    private Camera? _camera;
    private HeightField? _ground;
    private float _playHalfSize;
    private float _zoom;
    private float _yaw;
    private Vector3 _focus;

    public void Initialize(GameConfig config, float playHalfSize, Camera camera)
    {
        (_config, _camera, _yaw, _zoom) = (config, camera, config.CameraYaw, config.StartZoom);
        SetBounds(playHalfSize);
    }

    public void SetGround(HeightField? ground) => _ground = ground;

    public void SetBounds(float playHalfSize)
    {
        _playHalfSize = MathF.Max(playHalfSize, 8f);
        SnapTo(_focus);
    }

    public void SetYaw(float yaw)
    {
        _yaw = yaw;
        ApplyTransform();
    }

    public void EaseTo(Vector3 point) => SnapTo(point);

    public void SnapTo(Vector3 point)
    {
        _focus = ClampFocus(point);
        ApplyTransform();
    }

    public Vector3 ClampFocus(Vector3 point) => new(
        Math.Clamp(point.X, -_playHalfSize, _playHalfSize), _config.FocusPlaneHeight,
        Math.Clamp(point.Z, -_playHalfSize, _playHalfSize));

    public void Shake(Vector3 source, float strength) { }

    /// <summary>Circles around a point; radius in metres, speed in degrees a second.</summary>
    public void SetCinematic(bool on, Vector3 centre, float radius, float speed) { }

    private void ApplyTransform()
    {
        if (_camera is null)
            return;

        float pitch = Numbers.Lerp(_config.MinPitch, _config.MaxPitch, _zoom);
        float distance = Numbers.Lerp(_config.MinZoomDistance, _config.MaxZoomDistance, _zoom);
        Quaternion rotation = Numbers.Euler(pitch, _yaw, 0f);
        Vector3 position = _focus - Vector3.Transform(Vector3.UnitZ, rotation) * distance;
        if (_ground is not null)
        {
            Vector3 middle = (_focus + position) * 0.5f;
            float lift = MathF.Max(_ground.Height(position) + Clearance - position.Y,
                2f * (_ground.Height(middle) + SightClearance - middle.Y));
            position.Y += MathF.Max(lift, 0f);
        }

        Owner.Place(position, rotation);
    }
}

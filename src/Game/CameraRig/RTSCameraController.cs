namespace Drovnik;

/// <summary>
/// The player's camera: it looks down on a point of the battlefield, the steeper the farther away it is. Gestures move
/// where it is heading; it glides there at the end of each frame.
/// </summary>
public sealed partial class RTSCameraController : Component
{
    /// <summary>Metres that the camera, and the middle of its line of sight, keep from the ground below them.</summary>
    private const float Clearance = 5f, SightClearance = 3f;
    /// <summary>It rises over hills without a jolt: slowly, and for what lies so many seconds ahead, or so many metres.</summary>
    private const float LiftSmoothTime = 0.25f, AheadSeconds = 0.4f, FarthestAhead = 40f;
    private const int StepsAhead = 4;
    private const float FastestDrift = 45f;

    private GameConfig? _config;
    private HeightField? _ground;

    private Vector3 _focus, _focusTarget, _focusVelocity;
    private float _zoom, _zoomTarget, _zoomVelocity;
    private float _yaw, _yawTarget, _yawVelocity, _homeYaw;
    private float _lift, _liftVelocity;

    /// <summary>Where it would have been over a plain, a frame ago.</summary>
    private Vector3 _lastEye;

    /// <summary>
    /// Where the pointer or the fingers of the last <see cref="ZoomAt"/> look, as the camera sees it; zero when the view
    /// zooms and turns about its middle.
    /// </summary>
    private Vector3 _heldSight;

    private bool _panning;
    private Vector3 _panAnchor, _panDrift;

    public Camera? Camera { get; private set; }

    /// <summary>0 is closest and flattest, 1 farthest and steepest.</summary>
    public float Zoom01 => _zoom;
    public Vector3 Focus => _focus;
    public Vector3 FocusTarget => _focusTarget;
    public float Yaw => _yaw;
    /// <summary>The heading to which <see cref="ResetYaw"/> returns.</summary>
    public float HomeYaw => _homeYaw;

    public void Initialize(GameConfig config, Camera? camera)
    {
        (_config, Camera) = (config, camera);
        _yaw = _yawTarget = _homeYaw = config.CameraYaw;
        _zoom = _zoomTarget = Numbers.Clamp01(config.StartZoom);
        _focus = _focusTarget = ClampFocus(Vector3.Zero);
        ApplyTransform();
    }

    /// <summary>Takes the ground whose playable square the focus never leaves; again when its size has changed.</summary>
    public void SetGround(HeightField ground)
    {
        _ground = ground;
        _focusTarget = ClampFocus(_focusTarget);
        _focus = ClampFocus(_focus);
    }

    // ---- heading

    public void SetYaw(float yaw)
    {
        _yaw = _yawTarget = _homeYaw = Numbers.Repeat(yaw, 360f);
        _yawVelocity = 0f;
        CancelPan();
        ApplyTransform();
    }

    public void RotateBy(float degrees)
    {
        if (MathF.Abs(degrees) < 1e-4f)
            return;
        _yawTarget += degrees;
        _heldSight = Vector3.Zero;
        CancelPan();
    }

    /// <summary>Back to the home heading, the shorter way round.</summary>
    public void ResetYaw() => (_yawTarget, _heldSight) = (_yaw + Numbers.DeltaAngle(_yaw, _homeYaw), Vector3.Zero);

    // ---- focus

    public Vector3 ClampFocus(Vector3 point)
    {
        float half = MathF.Max(_ground?.PlayHalfSize ?? 0f, 8f);
        return new(Math.Clamp(point.X, -half, half), _config?.FocusPlaneHeight ?? 0f, Math.Clamp(point.Z, -half, half));
    }

    public void EaseTo(Vector3 point) => (_focusTarget, _panDrift, _heldSight) = (ClampFocus(point), Vector3.Zero, Vector3.Zero);

    /// <param name="yaw">Leaves the home heading as it is; null the view's, too.</param>
    public void SnapTo(Vector3 point, float? yaw = null)
    {
        if (yaw is { } turn)
            (_yaw, _yawTarget, _yawVelocity) = (turn, turn, 0f);
        _focus = _focusTarget = ClampFocus(point);
        _focusVelocity = _panDrift = _heldSight = Vector3.Zero;
        ApplyTransform();
    }

    public void BeginPan(Vector2 screenPosition)
    {
        _panDrift = Vector3.Zero;
        if (GroundPlanePoint(screenPosition, out Vector3 point))
            (_panAnchor, _panning) = (point, true);
    }

    /// <summary>Keeps the ground under the pointer, and notes how fast that goes; while the game is paused, the view rests.</summary>
    public void PanTo(Vector2 screenPosition)
    {
        if (!_panning)
        {
            BeginPan(screenPosition);
            return;
        }
        if (Time.Delta <= 0f || !GroundPlanePoint(screenPosition, out Vector3 point))
            return;
        Vector3 target = ClampFocus(_panAnchor - (point - _focus));
        _panDrift += ((target - _focusTarget) / Time.Delta - _panDrift) * 0.35f;
        _focusTarget = target;
    }

    /// <summary>Lets go: the view glides on with the speed that it had.</summary>
    public void EndPan()
    {
        _panning = false;
        if (_panDrift.LengthSquared() > FastestDrift * FastestDrift)
            _panDrift = Vector3.Normalize(_panDrift) * FastestDrift;
    }

    public void CancelPan() => (_panning, _panDrift) = (false, Vector3.Zero);

    /// <summary>x to the right, y forward.</summary>
    public void KeyboardPan(Vector2 direction, float deltaTime)
    {
        if (_config == null || direction.LengthSquared() < 1e-4f)
            return;
        Vector3 way = Vector3.Transform(new Vector3(direction.X, 0f, direction.Y), Numbers.Yaw(_yaw));
        float speed = _config.KeyboardPanSpeed * (0.6f + 1.2f * Numbers.Clamp01(_zoom));
        (_focusTarget, _panDrift) = (ClampFocus(_focusTarget + way * speed * deltaTime), Vector3.Zero);
    }

    // ---- zoom

    public void ZoomBy(float delta) => (_zoomTarget, _heldSight) = (Numbers.Clamp01(_zoomTarget + delta), Vector3.Zero);

    public void SnapZoom(float zoom01)
    {
        _zoom = _zoomTarget = Numbers.Clamp01(zoom01);
        _zoomVelocity = 0f;
        ApplyTransform();
    }

    public void EaseZoom(float zoom01, float step) =>
        (_zoomTarget, _heldSight) = (Numbers.MoveTowards(_zoomTarget, Numbers.Clamp01(zoom01), MathF.Max(step, 0f)), Vector3.Zero);

    /// <summary>Until the zoom has come to rest, the ground under the pointer stays there.</summary>
    public void ZoomAt(float delta, Vector2 screenPosition)
    {
        ZoomBy(delta);
        _panDrift = Vector3.Zero;
        if (Camera != null)
            _heldSight = Vector3.Transform(ScreenRay(screenPosition).Direction, Quaternion.Inverse(Owner.Rotation));
    }

    /// <summary>The ground follows the fingers; to be called after <see cref="RotateBy"/> when they also turn.</summary>
    public void Pinch(Vector2 previousA, Vector2 previousB, Vector2 currentA, Vector2 currentB)
    {
        Vector2 middle = (currentA + currentB) / 2f;
        if (GroundPlanePoint((previousA + previousB) / 2f, out Vector3 from) && GroundPlanePoint(middle, out Vector3 to))
            _focusTarget = ClampFocus(_focusTarget + from - to);
        float spread = Vector2.Distance(previousA, previousB) - Vector2.Distance(currentA, currentB);
        ZoomAt(spread / MathF.Max(1f, 0.6f * Device.ScreenSize.Y), middle);
    }

    // ---- what it sees

    public Ray ScreenRay(Vector2 screenPosition) => Camera?.ScreenRay(screenPosition) ?? default;

    /// <summary>Where the line through a point of the screen meets the plane on which the focus moves.</summary>
    public bool GroundPlanePoint(Vector2 screenPosition, out Vector3 world)
    {
        world = Vector3.Zero;
        return Camera != null && HeightField.RaycastPlane(ScreenRay(screenPosition), _config?.FocusPlaneHeight ?? 0f, out world);
    }

    /// <summary>The ground under the four corners of the screen, from the lower left against the clock; false when one shows the sky.</summary>
    public bool GroundFootprint(Vector3[]? corners)
    {
        if (corners is not { Length: >= 4 } || Camera == null)
            return false;
        Vector2 size = Vector2.Max(Camera.PixelSize, Vector2.One);
        return GroundPlanePoint(Vector2.Zero, out corners[0]) & GroundPlanePoint(new(size.X, 0f), out corners[1])
            & GroundPlanePoint(size, out corners[2]) & GroundPlanePoint(new(0f, size.Y), out corners[3]);
    }

    // ---- each frame

    protected override void LateUpdate()
    {
        long start = PerfProbe.Begin();
        UpdateRig();
        PerfProbe.End(PerfProbe.Sys.Camera, start);
    }

    private void UpdateRig()
    {
        if (_config == null)
            return;
        if (IsCinematic)
        {
            Circle();
            return;
        }
        Vector3? held = HeldGround();
        TurnTowardsTarget(_config.CameraSmoothTime * 2.2f);
        if (!_panning && _panDrift.LengthSquared() > 0.01f)
        {
            _focusTarget = ClampFocus(_focusTarget + _panDrift * Time.Delta);
            _panDrift *= MathF.Exp(-_config.PanInertiaDamping * Time.Delta);
        }
        Glide(_config.CameraSmoothTime, _config.CameraSmoothTime * 1.6f, Time.Delta);
        if (held is { } before && HeldGround() is { } now)
        {
            _focus = ClampFocus(_focus + before - now);
            _focusTarget = ClampFocus(_focusTarget + before - now);
        }
        Settle(Time.Delta);
    }

    private void TurnTowardsTarget(float smoothTime)
    {
        if (MathF.Abs(_yawTarget - _yaw) > 0.01f)
        {
            _yaw = Numbers.SmoothDamp(_yaw, _yawTarget, ref _yawVelocity, smoothTime, Time.UnscaledDelta);
            if (MathF.Abs(_yawTarget - _yaw) <= 0.01f)
                _yaw = _yawTarget;
        }
        if (MathF.Abs(_yaw) <= 720f)
            return;
        float turns = MathF.Floor(_yaw / 360f) * 360f;
        _yaw -= turns;
        _yawTarget -= turns;
    }

    private void Glide(float focusTime, float zoomTime, float dt)
    {
        _focus = Numbers.SmoothDamp(_focus, _focusTarget, ref _focusVelocity, focusTime, dt);
        _zoom = Numbers.SmoothDamp(_zoom, _zoomTarget, ref _zoomVelocity, zoomTime, dt);
    }

    /// <summary>From the focus to the ground that zoom and turn leave where it is on the screen; null when there is none.</summary>
    private Vector3? HeldGround()
    {
        if (_heldSight == Vector3.Zero)
            return null;
        Vector3 eye = Eye(out Quaternion rotation);
        Ray sight = new(eye, Vector3.Transform(_heldSight, rotation));
        return HeightField.RaycastPlane(sight, _focus.Y, out Vector3 ground) ? ground - _focus : null;
    }

    private void Settle(float dt)
    {
        _lift = Numbers.SmoothDamp(_lift, LiftAhead(dt), ref _liftVelocity, LiftSmoothTime, dt);
        Place();
    }

    /// <summary>Shows at once where everything stands now.</summary>
    private void ApplyTransform()
    {
        if (Camera == null || _config == null)
            return;
        _lastEye = EyeOverPlain(out _);
        (_lift, _liftVelocity) = (WantedLift(Vector3.Zero), 0f);
        Place();
    }

    private void Place()
    {
        if (Camera == null)
            return;
        Vector3 eye = Eye(out Quaternion rotation);
        if (_ground != null)
            eye.Y = MathF.Max(eye.Y, _ground.Height(eye) + Clearance);
        Owner.Place(eye, rotation);
        ApplyShake();
    }

    private Vector3 Eye(out Quaternion rotation)
    {
        Vector3 eye = EyeOverPlain(out rotation);
        return eye with { Y = eye.Y + _lift };
    }

    private Vector3 EyeOverPlain(out Quaternion rotation)
    {
        rotation = Numbers.Euler(Numbers.Lerp(_config!.MinPitch, _config.MaxPitch, _zoom), _yaw, 0f);
        return _focus - Vector3.Transform(Vector3.UnitZ, rotation) * Numbers.Lerp(_config.MinZoomDistance, _config.MaxZoomDistance, _zoom);
    }

    /// <summary>The most that it will need on the way that it is going, so that it rises before a hill and not on it.</summary>
    private float LiftAhead(float dt)
    {
        Vector3 eye = EyeOverPlain(out _), way = dt > 0f ? (eye - _lastEye) with { Y = 0f } * (AheadSeconds / dt) : Vector3.Zero;
        _lastEye = eye;
        if (way.Length() > FarthestAhead)
            way *= FarthestAhead / way.Length();
        float lift = 0f;
        for (int step = 0; step <= StepsAhead; step++)
            lift = MathF.Max(lift, WantedLift(way * step / StepsAhead));
        return lift;
    }

    /// <summary>How much higher than over a plain the camera belongs, since hills are below it or in its sight.</summary>
    /// <param name="shift">From where it is now.</param>
    private float WantedLift(Vector3 shift)
    {
        if (_ground == null)
            return 0f;
        Vector3 eye = EyeOverPlain(out _) + shift, middle = (_focus + shift + eye) * 0.5f;
        return MathF.Max(0f, MathF.Max(_ground.Height(eye) + Clearance - eye.Y, 2f * (_ground.Height(middle) + SightClearance - middle.Y)));
    }
}

namespace Drovnik;

// Two things that the player doesn't steer: the tremor of explosions, and the slow circling behind the menus.
public sealed partial class RTSCameraController
{
    private const float CinematicSmoothTime = 0.9f;

    private Vector3 _cinematicCentre;
    private float _cinematicRadius = 34f, _cinematicSpeed = 3.4f, _cinematicAngle;
    private float _trauma, _shakeTime;

    public bool IsCinematic { get; private set; }

    /// <summary>Circles around a point; radius in metres, speed in degrees a second.</summary>
    public void SetCinematic(bool on, Vector3 centre, float radius, float speed)
    {
        IsCinematic = on;
        (_cinematicCentre, _cinematicRadius, _cinematicSpeed) = (centre, MathF.Max(radius, 4f), speed);
        if (!on)
            _panDrift = Vector3.Zero;
    }

    private void Circle()
    {
        _cinematicAngle += Time.UnscaledDelta * _cinematicSpeed * Numbers.DegToRad;
        _focusTarget = ClampFocus(_cinematicCentre + Planar.Polar(_cinematicAngle, _cinematicRadius));
        Glide(CinematicSmoothTime, CinematicSmoothTime, Time.UnscaledDelta);
        Settle(Time.UnscaledDelta);
    }

    /// <summary>A blow to the ground; felt the less, the farther it is from what the player looks at.</summary>
    public void Shake(Vector3 source, float strength)
    {
        if (_config is not { CameraShake: > 0f })
            return;
        float falloff = Numbers.Clamp01(1f - Targeting.PlanarDistance(source, _focus) / (45f + 65f * Numbers.Clamp01(_zoom)));
        _trauma = MathF.Min(1f, _trauma + falloff * falloff * strength);
    }

    private void ApplyShake()
    {
        SceneObject eye = Camera!.Owner;
        if (eye == Owner)
            return;
        if (_trauma <= 0.001f)
        {
            _trauma = 0f;
            if (eye.LocalPosition.LengthSquared() > 1e-10f)
                eye.LocalPosition = Vector3.Zero;
            return;
        }
        _trauma = MathF.Max(0f, _trauma - 1.6f * Time.Delta);
        _shakeTime += 24f * Time.Delta;
        float amplitude = _trauma * _trauma * _config!.CameraShake * (0.35f + 0.85f * Numbers.Clamp01(_zoom));
        eye.LocalPosition = new Vector3(Numbers.Perlin(_shakeTime, 0.3f) - 0.5f, Numbers.Perlin(0.7f, _shakeTime) - 0.5f, 0f) * 2f * amplitude;
    }
}

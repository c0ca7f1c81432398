namespace Drovnik;

/// <summary>Notices that a unit under way no longer gets nearer to its destination.</summary>
internal sealed class ProgressWatch
{
    private const float WindowSeconds = 3f;

    private float _leastLeft;
    private bool _alongRoute;

    // The last few seconds, in which the unit must have moved or turned.
    private float _window;
    private Vector2 _windowStart;
    private float _windowYaw;

    /// <summary>Seconds since the unit last got nearer.</summary>
    public float Idle { get; private set; }

    public void Restart(Vector2 position, float yaw)
    {
        _alongRoute = false;
        Forgive();
        StartWindow(position, yaw);
    }

    /// <summary>Lets the unit begin anew from where it is.</summary>
    public void Forgive() => (_leastLeft, Idle) = (float.MaxValue, 0f);

    public void StartWindow(Vector2 position, float yaw) => (_window, _windowStart, _windowYaw) = (0f, position, yaw);

    /// <summary>Takes note of the metres left, along a route or straight on. True when the unit has stood still for too long.</summary>
    public bool HasStalled(Vector2 position, float yaw, float left, bool alongRoute, float dt)
    {
        if (alongRoute != _alongRoute)
        {
            _alongRoute = alongRoute;
            _leastLeft = left;
            Idle = 0f;
        }

        if (left < _leastLeft - 0.75f)
        {
            _leastLeft = left;
            Idle = 0f;
        }
        else
            Idle += dt;

        _window += dt;
        if (_window < WindowSeconds)
            return false;

        // A heavy vehicle beside a wall takes longer than this to turn away from it.
        bool turned = MathF.Abs(Numbers.DeltaAngle(_windowYaw, yaw)) > 45f;
        bool stalled = !turned && Vector2.DistanceSquared(position, _windowStart) < 1f;
        StartWindow(position, yaw);
        return stalled;
    }
}

namespace Drovnik;

/// <summary>Notices that a unit under way no longer gets nearer to its destination.</summary>
internal sealed class ProgressWatch
{
    private const float WindowSeconds = 3f;

    // Kept apart: a unit that by turns follows a route and heads straight on would else never be seen to stand still.
    private float _leastStraight, _leastAlongRoute;

    // The last few seconds, in which the unit must have moved or turned.
    private float _window;
    private Vector2 _windowStart;
    private float _windowYaw;

    /// <summary>Seconds since the unit last got nearer.</summary>
    public float Idle { get; private set; }

    public void Restart(Vector2 position, float yaw)
    {
        Forgive();
        StartWindow(position, yaw);
    }

    /// <summary>Lets the unit begin anew from where it is.</summary>
    public void Forgive() => (_leastStraight, _leastAlongRoute, Idle) = (float.MaxValue, float.MaxValue, 0f);

    public void StartWindow(Vector2 position, float yaw) => (_window, _windowStart, _windowYaw) = (0f, position, yaw);

    /// <summary>Takes note of the metres left, along a route or straight on. True when the unit has stood still for too long.</summary>
    public bool HasStalled(Vector2 position, float yaw, float left, bool alongRoute, float dt)
    {
        ref float least = ref alongRoute ? ref _leastAlongRoute : ref _leastStraight;
        if (left < least - 0.75f)
        {
            least = left;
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

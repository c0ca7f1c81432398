namespace Drovnik;

/// <summary>
/// A unit's way around sea and buildings. A whole group follows one field, which leads to the group's goal; in sight of
/// its own place each unit heads straight for it.
/// </summary>
internal sealed class GroundRoute
{
    /// <summary>Seconds between two looks at the field; units at different places look at different moments.</summary>
    private const float Beat = 0.35f;

    /// <summary>Metres to a unit of path cost.</summary>
    private const float PathMetres = 0.25f;

    private NavField? _field;
    private int _fieldStamp;
    private Vector2 _goal;
    private float _timer;

    public bool IsFollowed { get; private set; }

    /// <summary>The point to head for now; null while the way is clear.</summary>
    public Vector2? Waypoint { get; private set; }

    /// <summary>Along the field; null while there is no waypoint or no way is known.</summary>
    public float? MetresLeft { get; private set; }

    public void Follow(Vector2 goal)
    {
        IsFollowed = true;
        _goal = goal;
        _timer = 0f;
    }

    public void End()
    {
        IsFollowed = false;
        _field = null;
        GoStraight();
    }

    /// <param name="radius">What the unit keeps free of buildings.</param>
    public void Refresh(NavGrid? nav, Vector2 position, float radius, Vector2 destination, float dt)
    {
        _timer -= dt;
        bool reached = Waypoint is { } waypoint && Vector2.DistanceSquared(waypoint, position) < 1.5f * 1.5f;
        if (_timer > 0f && !reached)
            return;

        _timer = Beat + 0.02f * (Math.Abs((int)(7.13f * position.X + 3.71f * position.Y)) % 8);
        if (nav == null)
        {
            End();
            return;
        }

        GoStraight();
        if (nav.LineClear(position, destination))
            return;

        Vector3 from = new(position.X, 0f, position.Y);
        if (_field == null || _field.Stamp != _fieldStamp || _field.Epoch != nav.Epoch || !nav.Covers(_field, from))
        {
            _field = nav.RouteForVehicle(new Vector3(_goal.X, 0f, _goal.Y), from);
            _fieldStamp = _field?.Stamp ?? 0;
        }

        if (_field == null || !nav.Waypoint(_field, from, out Vector2 aim, out int cost)
            && !nav.WayOut(_field, position, radius, out aim, out cost))
            return;

        if (Vector2.DistanceSquared(aim, _field.GoalWorld) > 0.1f * 0.1f)
        {
            Waypoint = aim;
            MetresLeft = cost == NavGrid.Unreached ? null : cost * PathMetres;
        }
        else if (_goal != destination)
        {
            // The group's goal is in sight, but the unit's own place lies behind a building: from here it needs its own way.
            _goal = destination;
            _field = null;
            _timer = 0f;
        }
    }

    private void GoStraight() => (Waypoint, MetresLeft) = (null, null);
}

namespace Drovnik;

/// <summary>Where units leave the building, and where they go from there.</summary>
public sealed partial class BuildingController
{
    public const int MaxRallyLegs = 4;

    private readonly Vector3[] _rallyPath = new Vector3[MaxRallyLegs];

    /// <summary>The end of the rally path.</summary>
    public Vector3 RallyPoint { get; private set; }

    /// <summary>False while units go to the default point in front of the building.</summary>
    public bool HasRallyPoint { get; private set; }
    public RallyMode RallyMode { get; private set; }

    /// <summary>0 until a rally point is set.</summary>
    public int RallyLegCount { get; private set; }

    public Vector3 RallyLeg(int index) => _rallyPath[Math.Clamp(index, 0, MaxRallyLegs - 1)];

    public void SetRallyPoint(Vector3 point)
    {
        RallyLegCount = 0;
        AddRallyWaypoint(point);
    }

    /// <summary>Appends a leg; the fourth is replaced when there are four.</summary>
    public void AddRallyWaypoint(Vector3 point)
    {
        RallyLegCount = Math.Min(RallyLegCount + 1, MaxRallyLegs);
        RallyPoint = _rallyPath[RallyLegCount - 1] = OnGround(point);
        HasRallyPoint = true;
        _rally.Owner.Position = RallyPoint + new Vector3(0f, 0.12f, 0f);
        ShowRallyMarker();
    }

    public void SetRallyMode(RallyMode mode) => RallyMode = mode;

    public Vector3 DefaultRally() => OnGround(ToWorld(new Vector3(0f, 0f, Profile.BoundingRadius + 9f)));

    /// <summary>Sends a unit that has just left on its way. Jets stay at their airfield.</summary>
    public void SendToRally(UnitController? unit)
    {
        if (unit == null || unit.Mission is { Active: true }) return;
        if (unit.Orders != null && HasRallyPoint && (RallyLegCount > 1 || RallyMode == RallyMode.AttackMove))
        {
            unit.Orders.FollowPath(_rallyPath, RallyLegCount, RallyMode == RallyMode.AttackMove);
            return;
        }
        Vector3 target = HasRallyPoint ? RallyPoint : DefaultRally();
        unit.Movement.SetRoute(target, Numbers.Normalize(target - ExitPoint));
    }

    private void ResetRally()
    {
        RallyPoint = DefaultRally();
        HasRallyPoint = false;
        RallyLegCount = 0;
        RallyMode = RallyMode.Move;
    }

    private Vector3 FindExit() => FindOpen(ToWorld(Profile.ExitOffset));

    /// <summary>The nearest dry ground outside all buildings; if there is none, the nearest dry ground.</summary>
    private Vector3 FindOpen(Vector3 wish)
    {
        if (Search(wish, true, out Vector3 found) || Search(wish, false, out found)) return OnGround(found);
        return OnGround(wish);
    }

    private bool Search(Vector3 wish, bool outsideBuildings, out Vector3 found)
    {
        for (int ring = 0; ring <= 8; ring++)
        {
            for (int i = 0; i < (ring == 0 ? 1 : 8); i++)
            {
                (float sin, float cos) = MathF.SinCos(0.5f * ring + i * MathF.PI / 4f);
                found = wish + new Vector3(cos, 0f, sin) * (2.2f * ring);
                if (IsDry(found) && (!outsideBuildings || IsClear(found))) return true;
            }
        }
        found = wish;
        return false;
    }

    private bool IsDry(Vector3 point) => _services.Ground.IsWalkable(point.X, point.Z, 0.8f);

    private bool IsClear(Vector3 point) => !_services.Registry.PushOut(point.X, point.Z, 1.5f, out _, out _);
}

namespace Drovnik;

/// <summary>Where units leave the building, and where they go from there.</summary>
public sealed partial class BuildingController
{
    public const int MaxRallyLegs = UnitOrders.MostLegs;

    /// <summary>How new units line up where they gather.</summary>
    private const int PlacesInLine = 5, RowsAtRally = 6;

    private readonly Vector3[] _rallyPath = new Vector3[MaxRallyLegs];

    /// <summary>The end of the rally path.</summary>
    public Vector3 RallyPoint { get; private set; }

    /// <summary>False while units go to the default point in front of the building.</summary>
    public bool HasRallyPoint => RallyLegCount > 0;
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
        (Vector3 middle, Vector3 up) = _services.Ground.Lay(RallyPoint, 0.5f * RallyRing);
        _rally.Owner.Place(middle + new Vector3(0f, 0.12f, 0f), Numbers.FromTo(Vector3.UnitY, up));
        ShowRallyMarker();
    }

    public void SetRallyMode(RallyMode mode) => RallyMode = mode;

    private Vector3 DefaultRally() => OnGround(ToWorld(new Vector3(0f, 0f, Profile.BoundingRadius + 9f)));

    /// <summary>Sends a unit that has just left on its way. Jets stay at their airfield.</summary>
    public void SendToRally(UnitController? unit)
    {
        if (unit == null || unit.Mission is { Active: true })
            return;
        if (unit.Orders != null && HasRallyPoint && (RallyLegCount > 1 || RallyMode == RallyMode.AttackMove))
        {
            unit.Orders.FollowPath(_rallyPath, RallyLegCount, RallyMode == RallyMode.AttackMove);
            return;
        }
        if (HasRallyPoint && unit.Harvester?.SendTo(RallyPoint) == true)
            return;
        Vector3 target = HasRallyPoint ? RallyPoint : DefaultRally();
        Vector3 facing = Numbers.Normalize(target - ExitPoint);
        unit.Movement.SetRoute(PlaceInLine(unit, target, facing), facing);
    }

    /// <summary>
    /// The rally point, or when the unit can't stand there the next good place beside it or in the rows beyond. One to which
    /// no open way leads from the exit counts only where there is no other.
    /// </summary>
    private Vector3 PlaceInLine(UnitController unit, Vector3 target, Vector3 facing) =>
        FindPlace(unit, target, facing, RegionOf(ExitPoint))
        ?? FindPlace(unit, target, facing, 0)
        ?? target;

    /// <param name="region">The part of the battlefield in which the place must lie; 0 for any.</param>
    private Vector3? FindPlace(UnitController unit, Vector3 target, Vector3 facing, int region)
    {
        float gap = unit.Profile.RingDiameter + 0.8f;
        Vector3 aside = Planar.RightOf(facing);
        for (int i = 0; i < PlacesInLine * RowsAtRally; i++)
        {
            int place = i % PlacesInLine, row = i / PlacesInLine;
            // The middle first, then by turns to the right and to the left.
            int column = (place + 1) / 2 * (place % 2 == 0 ? -1 : 1);
            Vector3 spot = target + aside * (gap * column) + facing * (gap * row);
            if (IsClear(spot) && !IsTaken(spot, unit) && (unit.Profile.Flies || IsOpenGround(spot, unit.Profile.Radius) && LiesIn(region, spot)))
                return OnGround(spot);
        }
        return null;
    }

    /// <summary>Dry, and no tree or rock stands so near.</summary>
    private bool IsOpenGround(Vector3 spot, float radius) =>
        IsDry(spot) && !_services.Obstacles.Overlaps(spot.Flat(), radius, sceneryOnly: true);

    /// <summary>Whether another unit of the side stands there or is on its way there.</summary>
    private bool IsTaken(Vector3 spot, UnitController newcomer)
    {
        if (_services.Units is not { } units)
            return false;
        IReadOnlyList<UnitController> side = units.Of(Team);
        for (int i = 0; i < side.Count; i++)
        {
            UnitController other = side[i];
            if (other == newcomer || other.IsDead || other.Profile.Flies != newcomer.Profile.Flies)
                continue;
            Vector3 at = other.Movement.HasOrder ? other.Movement.Destination : other.Position;
            float apart = 0.5f * (other.Profile.RingDiameter + newcomer.Profile.RingDiameter);
            Vector3 way = at - spot;
            if (way.Flat().LengthSquared() < apart * apart)
                return true;
        }
        return false;
    }

    /// <summary>Where a truck that comes from a point should unload: behind the building, or wherever there is room when something stands there.</summary>
    public Vector3 UnloadPoint(Vector3 from) =>
        IsClear(DepositPoint) && LiesIn(RegionOf(from), DepositPoint) ? DepositPoint : BuildStation(from);

    private void ResetRally()
    {
        RallyPoint = DefaultRally();
        RallyLegCount = 0;
        RallyMode = RallyMode.Move;
    }

    /// <summary>In front of the door, or beside whatever was built there since; null while there is none to be had.</summary>
    private UnitController? LetOut(UnitKind kind)
    {
        ExitPoint = FindExit();
        return _services.Deploy?.Invoke(Team, kind, ExitPoint, Yaw);
    }

    private Vector3 FindExit() => FindOpen(ToWorld(Profile.ExitOffset));

    /// <summary>The nearest dry ground outside all buildings; if there is none, the nearest dry ground.</summary>
    private Vector3 FindOpen(Vector3 wish)
    {
        foreach (Vector3 point in new Rings(wish, rings: 8, spokes: 8, spacing: 2.2f, twist: 0.5f))
            if (IsDry(point) && IsClear(point))
                return OnGround(point);
        return _services.Ground.FindDry(wish);
    }

    /// <summary>0 where the battlefield isn't mapped.</summary>
    private int RegionOf(Vector3 point) => _services.Units?.Nav?.RegionAt(point) ?? 0;

    private bool LiesIn(int region, Vector3 point) => region == 0 || RegionOf(point) == region;

    private bool IsDry(Vector3 point) => _services.Ground.IsWalkable(point.X, point.Z, 0.8f);

    private bool IsClear(Vector3 point) => !_services.Registry.PushOut(point.X, point.Z, 1.5f, out _, out _);
}

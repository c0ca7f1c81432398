namespace Drovnik;

/// <summary>Turns an order to a group into a place, a route and a pace for each of its units. Main thread only.</summary>
public static class FormationManager
{
    private const float LandStep = 1.5f;
    private const float SlotMargin = 0.6f;

    /// <summary>Radians to either side, from where the group comes, within which its units fan out round a target.</summary>
    private const float WidestFan = 1.6f;

    // Every unit with every slot, kept between orders: the squared distances to sort by, and unit and slot in one number.
    private static float[] _pairDistance = new float[512];
    private static int[] _pair = new int[512];
    private static bool[] _unitTaken = new bool[64];
    private static bool[] _slotTaken = new bool[64];
    private static float[] _distances = new float[64];

    /// <summary>Sends the group to a block of slots around the destination. <paramref name="slotBuffer"/> is cleared and
    /// filled with them; <paramref name="blocked"/> answers true where nobody may stand. Returns the destination as used:
    /// a group that is ordered across the sea goes to its own shore.</summary>
    public static Vector3 IssueMoveOrder(IReadOnlyList<UnitController> units, Vector3 destination, GameConfig config,
        HeightField ground, List<Vector3> slotBuffer, Func<Vector3, bool>? blocked = null)
    {
        if (units.Count == 0)
            return destination;

        NavGrid? nav = FindNav(units);
        int region = nav?.MajorityRegion(units, destination) ?? 0;
        if (region > 0 && nav!.RegionAt(destination) != region)
            nav.SnapToRegion(region, ref destination);

        Vector3 approach = destination - CentreOf(units);
        approach.Y = 0f;
        if (approach.LengthSquared() < 0.5f * 0.5f)
            approach = units[0].Movement.Heading;

        BuildSlots(units.Count, destination, approach, config, ground, slotBuffer, blocked,
            SpacingFor(units, config), nav, region);
        AssignSlots(units, slotBuffer, Numbers.Normalize(approach), destination);
        PaceTogether(units, config);
        return destination;
    }

    /// <summary>
    /// Lets the units of a group, all just ordered to attack one target, come up to it side by side as they stand. Each on
    /// the shortest way, they would meet in one place.
    /// </summary>
    public static void FanOut(IReadOnlyList<UnitController> units, Vector3 target, float targetRadius = 0f)
    {
        Vector3 back = Planar.Direction(target, CentreOf(units));
        Vector3 right = Planar.RightOf(back);
        for (int i = 0; i < units.Count; i++)
        {
            Vector3 way = units[i].Position - target;
            float aside = Vector3.Dot(way, right);
            float ring = UnitCombat.DefaultStandoff * (units[i].Combat.Range + targetRadius);
            float angle = WidestFan * aside / (MathF.Abs(aside) + ring);
            if (MathF.Abs(angle) > MathF.Abs(MathF.Atan2(aside, Vector3.Dot(way, back))))
                units[i].Combat.ApproachFrom(back * MathF.Cos(angle) + right * MathF.Sin(angle));
        }
    }

    /// <summary>Fills <paramref name="slots"/> with places for <paramref name="count"/> units, the first row farthest along the
    /// approach. A spacing of 0 or less means the usual one; with a grid and a region every slot lies in that region.</summary>
    public static void BuildSlots(int count, Vector3 destination, Vector3 approach, GameConfig config, HeightField ground,
        List<Vector3> slots, Func<Vector3, bool>? blocked = null, float spacing = -1f,
        NavGrid? nav = null, int region = 0)
    {
        slots.Clear();
        if (count <= 0)
            return;

        if (spacing <= 0f)
            spacing = config.FormationSpacing;
        approach.Y = 0f;
        Vector3 forward = approach.LengthSquared() < 0.01f * 0.01f ? Vector3.UnitZ : Vector3.Normalize(approach);
        Vector3 right = Planar.RightOf(forward);

        int columns = Math.Max(1, (int)MathF.Ceiling(MathF.Sqrt(config.FormationWidthBias * count)));
        int rows = (count + columns - 1) / columns;
        for (int i = 0; i < count; i++)
        {
            int row = i / columns;
            int inRow = Math.Min(columns, count - columns * row);
            float ahead = (0.5f * (rows - 1) - row) * spacing;
            float aside = (i % columns - 0.5f * (inRow - 1)) * spacing;
            Vector3 slot = destination + forward * ahead + right * aside;
            slot.X = Math.Clamp(slot.X, -ground.PlayHalfSize, ground.PlayHalfSize);
            slot.Z = Math.Clamp(slot.Z, -ground.PlayHalfSize, ground.PlayHalfSize);

            slot = NearestOpen(ground, slot, spacing, slots, blocked, nav, region);
            slot.Y = ground.Height(slot);
            slots.Add(slot);
        }
    }

    /// <summary>The middle of the units; the origin when there are none.</summary>
    public static Vector3 CentreOf(IReadOnlyList<UnitController> units)
    {
        Vector3 sum = Vector3.Zero;
        for (int i = 0; i < units.Count; i++)
            sum += units[i].Position;
        return sum / Math.Max(units.Count, 1);
    }

    /// <summary>Moves a point that lies in the sea or off the map onto land near it, first towards <paramref name="from"/>.
    /// False when there is no land near, and the point is left as it was.</summary>
    public static bool SnapToLand(HeightField? ground, Vector3 from, ref Vector3 point, float margin = 1.1f)
    {
        if (ground == null || !float.IsFinite(point.X + point.Z))
            return false;

        if (ground.IsWalkable(point.X, point.Z, 0.4f) || StepBackToLand(ground, from, ref point, margin))
            return true;

        foreach (Vector3 near in new Rings(point, rings: 16, spokes: 12, spacing: 4f, twist: 0.3f))
        {
            if (!ground.IsWalkable(near.X, near.Z, margin))
                continue;

            point = ground.OnGround(near);
            return true;
        }

        return false;
    }

    /// <summary>Walks from the point towards <paramref name="from"/>. Only steps inside the map are looked at, however far off the point is.</summary>
    private static bool StepBackToLand(HeightField ground, Vector3 from, ref Vector3 point, float margin)
    {
        double wayX = (double)from.X - point.X, wayZ = (double)from.Z - point.Z;
        double distance = Math.Sqrt(wayX * wayX + wayZ * wayZ);
        if (!(distance > 1d) || !double.IsFinite(distance))
            return false;

        wayX /= distance;
        wayZ /= distance;
        double enter = 0d, leave = distance;
        if (!Clip(point.X, wayX, ground.HalfSize, ref enter, ref leave) || !Clip(point.Z, wayZ, ground.HalfSize, ref enter, ref leave))
            return false;

        int steps = (int)((leave - enter) / LandStep) + 2;
        double first = Math.Max(Math.Floor(enter / LandStep), 1d);
        for (int i = 0; i < steps; i++)
        {
            double step = (first + i) * LandStep;
            if (step > distance)
                return false;

            if (!ground.IsWalkable((float)(point.X + wayX * step), (float)(point.Z + wayZ * step), margin))
                continue;

            step += Math.Min(distance - step, 3d);
            float x = (float)(point.X + wayX * step), z = (float)(point.Z + wayZ * step);
            point = new Vector3(x, ground.Height(x, z), z);
            return true;
        }

        return false;
    }

    /// <summary>Narrows a stretch of a line to where one coordinate lies inside the map; false when none is left.</summary>
    private static bool Clip(double start, double way, double half, ref double enter, ref double leave)
    {
        if (Math.Abs(way) < 1e-9)
            return Math.Abs(start) < half;

        double a = (-half - start) / way, b = (half - start) / way;
        enter = Math.Max(enter, Math.Min(a, b));
        leave = Math.Min(leave, Math.Max(a, b));
        return enter <= leave;
    }

    /// <summary>Metres between two places, so that the widest of the group's ground units stand clear of each other: hulls are longer than wide.</summary>
    public static float SpacingFor(IReadOnlyList<UnitController> units, GameConfig config)
    {
        float widest = 0f;
        for (int i = 0; i < units.Count; i++)
            if (!units[i].Profile.Flies)
                widest = MathF.Max(widest, units[i].Profile.Radius);

        return MathF.Max(config.FormationSpacing, 3.5f * widest);
    }

    /// <summary>The place itself or the first around it that is open and not given away; the place itself when there is none.</summary>
    private static Vector3 NearestOpen(HeightField ground, Vector3 place, float spacing, List<Vector3> given, Func<Vector3, bool>? blocked,
        NavGrid? nav, int region)
    {
        if (!IsGiven(given, place, spacing) && IsOpen(ground, place, blocked, nav, region))
            return place;

        for (int ring = 1; ring <= 12; ring++)
            for (int i = 0; i < ring + 10; i++)
            {
                Vector3 near = place + Planar.Polar(0.4f * ring + MathF.Tau * i / (ring + 10), 0.75f * ring * spacing);
                if (!IsGiven(given, near, spacing) && IsOpen(ground, near, blocked, nav, region))
                    return near;
            }

        return place;
    }

    private static bool IsGiven(List<Vector3> slots, Vector3 place, float spacing)
    {
        foreach (Vector3 slot in slots)
            if (Targeting.PlanarDistance(slot, place) < 0.5f * spacing)
                return true;

        return false;
    }

    private static bool IsOpen(HeightField ground, Vector3 point, Func<Vector3, bool>? blocked, NavGrid? nav, int region) =>
        ground.IsWalkable(point.X, point.Z, SlotMargin)
        && (blocked == null || !blocked(point))
        && (nav == null || region <= 0 || nav.RegionAt(point) == region);

    /// <summary>Gives each unit the nearest free slot, all on the route that leads to <paramref name="goal"/>.</summary>
    private static void AssignSlots(IReadOnlyList<UnitController> units, List<Vector3> slots, Vector3 facing, Vector3 goal)
    {
        int count = Math.Min(units.Count, slots.Count);
        if (count == 0)
            return;

        SortPairs(units, slots, count);
        Clear(ref _unitTaken, count);
        Clear(ref _slotTaken, count);

        // The closest pairs first, so that units don't cross each other's paths.
        for (int i = 0, left = count; left > 0; i++)
        {
            (int unit, int slot) = Math.DivRem(_pair[i], count);
            if (_unitTaken[unit] || _slotTaken[slot])
                continue;

            _unitTaken[unit] = _slotTaken[slot] = true;
            left--;
            units[unit].Movement.SetRoute(slots[slot], facing, goal);
        }
    }

    private static void SortPairs(IReadOnlyList<UnitController> units, List<Vector3> slots, int count)
    {
        int pairs = count * count;
        if (_pair.Length < pairs)
        {
            _pair = new int[pairs];
            _pairDistance = new float[pairs];
        }

        for (int unit = 0, pair = 0; unit < count; unit++)
        {
            Vector3 position = units[unit].Position;
            for (int slot = 0; slot < count; slot++, pair++)
            {
                float dx = slots[slot].X - position.X, dz = slots[slot].Z - position.Z;
                _pair[pair] = pair;
                _pairDistance[pair] = dx * dx + dz * dz;
            }
        }

        Array.Sort(_pairDistance, _pair, 0, pairs);
    }

    private static void Clear<T>(ref T[] list, int count)
    {
        if (list.Length < count)
            list = new T[Math.Max(count, list.Length * 2)];
        Array.Clear(list, 0, count);
    }

    /// <summary>Holds the fast back to the slowest of the group; those who are far behind may hurry.</summary>
    public static void PaceTogether(IReadOnlyList<UnitController> units, GameConfig config)
    {
        if (!config.GroupPace)
            return;

        int count = 0;
        float fastest = 0f, slowest = float.MaxValue;
        Clear(ref _distances, units.Count);
        for (int i = 0; i < units.Count; i++)
        {
            if (!KeepsPace(units[i]))
                continue;

            _distances[count++] = WayLeft(units[i]);
            fastest = MathF.Max(fastest, units[i].Profile.MaxSpeed);
            slowest = MathF.Min(slowest, units[i].Profile.MaxSpeed);
        }

        if (count < 2 || fastest <= 1.1f * slowest)
            return;

        Array.Sort(_distances, 0, count);
        float median = _distances[count / 2];
        for (int i = 0; i < units.Count; i++)
        {
            if (!KeepsPace(units[i]))
                continue;

            float behind = WayLeft(units[i]) - median - 12f;
            float hurry = behind <= 0f ? 1f : MathF.Min(1f + behind / 30f, 1.6f);
            units[i].Movement.SetPace(MathF.Min(units[i].Profile.MaxSpeed, slowest * hurry));
        }
    }

    private static bool KeepsPace(UnitController unit) => !unit.IsDead && !unit.Profile.Flies && unit.Movement.HasOrder;

    private static float WayLeft(UnitController unit) => Targeting.PlanarDistance(unit.Position, unit.Movement.Destination);

    private static NavGrid? FindNav(IReadOnlyList<UnitController> units)
    {
        for (int i = 0; i < units.Count; i++)
            if (units[i].Movement.Nav is { } nav)
                return nav;

        return null;
    }
}

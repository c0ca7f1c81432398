namespace Drovnik;

/// <summary>Where buildings stand on the ground. Points are (x, z); a footprint is a rectangle turned by the building's yaw.</summary>
public sealed partial class BuildingRegistry
{
    private Footprint[] _feet = new Footprint[96];
    private int _footCount;
    private int _footLayout = -1;
    private int _footTransfers = -1;
    private int _transfers;

    /// <param name="AxisX">The building's own x axis on the ground; z likewise.</param>
    /// <param name="Reach">Half the diagonal.</param>
    private readonly record struct Footprint(Vector2 Centre, Vector2 Half, float Reach, Vector2 AxisX, Vector2 AxisZ);

    /// <summary>The direction of a building's own x axis.</summary>
    public static Vector2 Axis(float yaw)
    {
        (float sin, float cos) = MathF.SinCos(yaw * Numbers.DegToRad);
        return new Vector2(cos, -sin);
    }

    /// <summary>Moves a circle out of all footprints. The normal is that of the last push. Called for every moving unit.</summary>
    public bool PushOut(float x, float z, float radius, out Vector2 corrected, out Vector2 normal)
    {
        RefreshFootprints();
        corrected = new Vector2(x, z);
        normal = Vector2.Zero;
        bool pushed = false;
        for (int i = 0; i < _footCount; i++)
        {
            ref readonly Footprint foot = ref _feet[i];
            float reach = foot.Reach + radius;
            if (Vector2.DistanceSquared(foot.Centre, corrected) > reach * reach)
                continue;
            if (!PushOutOf(ref corrected, radius, foot, out Vector2 way))
                continue;
            normal = way;
            pushed = true;
        }
        return pushed;
    }

    /// <summary>Whether a building there would overlap another, rubble included. A negative margin asks for the game's own spacing.</summary>
    public bool OverlapsBuilding(Vector3 position, float yaw, BuildingProfile profile, float margin)
    {
        if (margin < 0f)
            margin = MathF.Max(0f, _config.BuildingSpacing);
        Vector2 grow = new(margin * 0.5f);
        Vector2 centre = position.Flat();
        Vector2 half = profile.HalfFootprint + grow;
        foreach (List<BuildingController> side in _byTeam)
        {
            foreach (BuildingController building in side)
            {
                Vector2 other = building.Position.Flat();
                Vector2 otherHalf = building.Profile.HalfFootprint + grow;
                if (Vector2.Distance(centre, other) > half.Length() + otherHalf.Length())
                    continue;
                if (RectanglesOverlap(centre, half, yaw, other, otherHalf, building.Yaw))
                    return true;
            }
        }
        return false;
    }

    /// <summary>Rectangles that only touch overlap.</summary>
    private static bool RectanglesOverlap(Vector2 centreA, Vector2 halfA, float yawA, Vector2 centreB, Vector2 halfB, float yawB)
    {
        Footprint a = Foot(centreA, halfA, yawA), b = Foot(centreB, halfB, yawB);
        return !Separated(a, b, a.AxisX) && !Separated(a, b, a.AxisZ) && !Separated(a, b, b.AxisX) && !Separated(a, b, b.AxisZ);
    }

    private static bool Separated(in Footprint a, in Footprint b, Vector2 axis) =>
        MathF.Abs(Vector2.Dot(b.Centre - a.Centre, axis)) > Extent(a, axis) + Extent(b, axis);

    private static float Extent(in Footprint foot, Vector2 axis) =>
        foot.Half.X * MathF.Abs(Vector2.Dot(foot.AxisX, axis)) + foot.Half.Y * MathF.Abs(Vector2.Dot(foot.AxisZ, axis));

    private static Footprint Foot(Vector2 centre, Vector2 half, float yaw)
    {
        Vector2 axis = Axis(yaw);
        return new Footprint(centre, half, half.Length(), axis, new Vector2(-axis.Y, axis.X));
    }

    /// <summary>The circle counts as a square: it leaves the rectangle grown by its radius, on the side with the least overlap.</summary>
    private static bool PushOutOf(ref Vector2 point, float radius, in Footprint foot, out Vector2 normal)
    {
        Vector2 way = point - foot.Centre;
        float alongX = Vector2.Dot(way, foot.AxisX), alongZ = Vector2.Dot(way, foot.AxisZ);
        float reachX = foot.Half.X + radius, reachZ = foot.Half.Y + radius;
        normal = Vector2.Zero;
        if (MathF.Abs(alongX) >= reachX || MathF.Abs(alongZ) >= reachZ)
            return false;
        if (reachX - MathF.Abs(alongX) < reachZ - MathF.Abs(alongZ))
        {
            float sign = alongX < 0f ? -1f : 1f;
            alongX = reachX * sign;
            normal = foot.AxisX * sign;
        }
        else
        {
            float sign = alongZ < 0f ? -1f : 1f;
            alongZ = reachZ * sign;
            normal = foot.AxisZ * sign;
        }
        point = foot.Centre + foot.AxisX * alongX + foot.AxisZ * alongZ;
        return true;
    }

    private void RefreshFootprints()
    {
        if (_footLayout == Layout && _footTransfers == _transfers)
            return;
        _footLayout = Layout;
        _footTransfers = _transfers;
        _footCount = 0;
        foreach (List<BuildingController> side in _byTeam)
        {
            foreach (BuildingController building in side)
            {
                if (!building.IsAlive)
                    continue;
                if (_footCount == _feet.Length)
                    Array.Resize(ref _feet, _feet.Length * 2);
                Vector2 centre = building.Position.Flat();
                _feet[_footCount++] = Foot(centre, building.Profile.HalfFootprint, building.Yaw);
            }
        }
    }
}

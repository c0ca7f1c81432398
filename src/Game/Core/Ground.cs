namespace Drovnik;

/// <summary>Directions and places on the ground, for laying out bases and armies.</summary>
public static class Ground
{
    /// <summary>Height above the sea that a place needs to be built on.</summary>
    private const float DryMargin = 0.8f;

    /// <summary>The level direction from one point to another; straight ahead (+z) when they are the same place.</summary>
    public static Vector3 Direction(Vector3 from, Vector3 to)
    {
        Vector3 way = new(to.X - from.X, 0f, to.Z - from.Z);
        return way.LengthSquared() < 1f ? Vector3.UnitZ : Numbers.Normalize(way);
    }

    /// <summary>The wished place, or dry land near it, on the ground either way.</summary>
    public static Vector3 FindOpen(HeightField field, Vector3 wish)
    {
        foreach (Vector3 point in new Rings(wish, rings: 10, spokes: 10, spacing: 2.4f, twist: 0.41f))
            if (field.IsWalkable(point.X, point.Z, DryMargin))
                return On(field, point);

        return On(field, wish);
    }

    private static Vector3 On(HeightField field, Vector3 point) => point with { Y = field.Height(point.X, point.Z) };
}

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

    /// <summary>Degrees.</summary>
    public static float Yaw(Vector3 direction) => MathF.Atan2(direction.X, direction.Z) * Numbers.RadToDeg;

    /// <summary>The wished place, or dry land near it, on the ground either way.</summary>
    public static Vector3 FindOpen(HeightField field, Vector3 wish)
    {
        if (field.IsWalkable(wish.X, wish.Z, DryMargin))
            return On(field, wish);

        for (int ring = 1; ring <= 10; ring++)
        {
            for (int step = 0; step < 10; step++)
            {
                (float sin, float cos) = MathF.SinCos(0.41f * ring + 0.6283185f * step);
                Vector3 point = wish + new Vector3(cos, 0f, sin) * (2.4f * ring);
                if (field.IsWalkable(point.X, point.Z, DryMargin))
                    return On(field, point);
            }
        }

        return On(field, wish);
    }

    private static Vector3 On(HeightField field, Vector3 point) => point with { Y = field.Height(point.X, point.Z) };
}

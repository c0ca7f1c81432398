namespace Drovnik.Engine;

/// <summary>The ground seen from above: places and ways as (x, z), and directions by their yaw in degrees.</summary>
public static class Planar
{
    /// <summary>Without the height.</summary>
    public static Vector2 Flat(this Vector3 v) => new(v.X, v.Z);

    public static float YawOf(Vector3 direction) => MathF.Atan2(direction.X, direction.Z) * Numbers.RadToDeg;

    public static float YawOf(Vector2 direction) => MathF.Atan2(direction.X, direction.Y) * Numbers.RadToDeg;

    /// <summary>The direction, of length 1, that a yaw faces.</summary>
    public static Vector2 Facing(float yaw)
    {
        (float sin, float cos) = MathF.SinCos(yaw * Numbers.DegToRad);
        return new Vector2(sin, cos);
    }

    /// <summary>The level direction from one place to another; +z when they are less than a metre apart.</summary>
    public static Vector3 Direction(Vector3 from, Vector3 to)
    {
        Vector3 way = new(to.X - from.X, 0f, to.Z - from.Z);
        return way.LengthSquared() < 1f ? Vector3.UnitZ : Numbers.Normalize(way);
    }

    /// <summary>A level direction turned by a quarter to the right.</summary>
    public static Vector3 RightOf(Vector3 direction) => new(direction.Z, 0f, -direction.X);

    /// <summary>A level way of some length. The angle is in radians, from +x towards +z.</summary>
    public static Vector3 Polar(float angle, float distance = 1f)
    {
        (float sin, float cos) = MathF.SinCos(angle);
        return new Vector3(cos, 0f, sin) * distance;
    }
}

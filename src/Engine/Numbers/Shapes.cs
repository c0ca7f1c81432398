/*
 * Small immutable value types for geometry: a ray, a flat rectangle and a box along the axes. Rect
 * keeps a corner and a size, Bounds a centre and half sizes; corners and full sizes are worked out
 * from these on each read. The constructors take their values as they come, while FromCorners,
 * FromMinMax and Of turn corners or points into the stored form.
 */
namespace Drovnik.Engine;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    /// <summary>
    /// The direction isn't normalised, so distance counts in its lengths: with (0, 0, 2), At(3)
    /// lies 6 from the origin.
    /// </summary>
    public Vector3 At(float distance) => Origin + Direction * distance;
}

/// <summary>A rectangle from its lower left corner; y grows upwards.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float MaxX => X + Width;
    public float MaxY => Y + Height;
    public Vector2 Min => new(X, Y);
    public Vector2 Max => new(MaxX, MaxY);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2f, Y + Height / 2f);

    /// <summary>
    /// The left and lower edges belong to it, the right and upper ones don't, so a point on an edge
    /// shared by two neighbours counts for one of them.
    /// </summary>
    public bool Contains(Vector2 p) => p.X >= X && p.Y >= Y && p.X < MaxX && p.Y < MaxY;

    public static Rect FromCorners(Vector2 a, Vector2 b)
    {
        // Any two opposite corners do, in either order: (5, 1) and (2, 3) give X 2, Y 1 and a size
        // of 3 by 2.
        Vector2 min = Vector2.Min(a, b), size = Vector2.Abs(a - b);
        return new(min.X, min.Y, size.X, size.Y);
    }
}

/// <summary>A box along the axes.</summary>
public readonly record struct Bounds(Vector3 Center, Vector3 Extents)
{
    public Vector3 Min => Center - Extents;
    public Vector3 Max => Center + Extents;
    public Vector3 Size => Extents * 2f;

    public static Bounds FromMinMax(Vector3 min, Vector3 max) => new((min + max) * 0.5f, (max - min) * 0.5f);

    public static Bounds Of(ReadOnlySpan<Vector3> points)
    {
        // No points give a box of no size at the origin.
        if (points.Length == 0)
            return default;
        Vector3 min = points[0], max = points[0];
        foreach (Vector3 p in points)
        {
            min = Vector3.Min(min, p);
            max = Vector3.Max(max, p);
        }
        return FromMinMax(min, max);
    }

    /// <summary>The box around this one after a placement.</summary>
    public Bounds Transformed(in Matrix4x4 m)
    {
        Vector3 center = Vector3.Transform(Center, m);
        // The absolute values keep a turn from cancelling or negating an extent: extents of 1
        // turned by 45 degrees about y become about 1.41 along x and z. The translation is in the
        // centre alone.
        Vector3 extents = new(
            MathF.Abs(m.M11) * Extents.X + MathF.Abs(m.M21) * Extents.Y + MathF.Abs(m.M31) * Extents.Z,
            MathF.Abs(m.M12) * Extents.X + MathF.Abs(m.M22) * Extents.Y + MathF.Abs(m.M32) * Extents.Z,
            MathF.Abs(m.M13) * Extents.X + MathF.Abs(m.M23) * Extents.Y + MathF.Abs(m.M33) * Extents.Z);
        return new(center, extents);
    }

    /// <summary>
    /// Unlike Rect, points on every face count as inside.
    /// </summary>
    public bool Contains(Vector3 p) =>
        MathF.Abs(p.X - Center.X) <= Extents.X && MathF.Abs(p.Y - Center.Y) <= Extents.Y && MathF.Abs(p.Z - Center.Z) <= Extents.Z;
}

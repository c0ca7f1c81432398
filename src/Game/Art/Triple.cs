namespace Drovnik;

/// <summary>
/// A size, a place or a turn in a model. It is written as plain numbers, <c>(1.2, 0, -3)</c>, so that the model files
/// read like a list of measures.
/// </summary>
public readonly struct Triple(double x, double y, double z)
{
    public readonly double X = x, Y = y, Z = z;

    public static implicit operator Triple((double X, double Y, double Z) v) => new(v.X, v.Y, v.Z);

    public static implicit operator Triple(Vector3 v) => new(v.X, v.Y, v.Z);

    public static implicit operator Vector3(Triple v) => new((float)v.X, (float)v.Y, (float)v.Z);

    public static Triple operator +(Triple a, Triple b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);

    /// <summary>The offset turned by <paramref name="yaw"/> degrees about the vertical: 90 takes forward to the right.</summary>
    public Triple Turned(double yaw)
    {
        (double sin, double cos) = Math.SinCos(yaw * Math.PI / 180);
        return new(X * cos + Z * sin, Y, Z * cos - X * sin);
    }
}

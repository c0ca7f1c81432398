namespace Drovnik;

/// <summary>
/// The same shapes placed by their measures, as the models use them: size (a round shape also as diameter and height),
/// then the middle, then colours; <c>turn</c> is in degrees, in the order of <see cref="TRS"/>.
/// </summary>
public sealed partial class MeshBuilder
{
    /// <summary>A placement whose upward axis is turned onto <paramref name="direction"/> (of any length) the shortest way.</summary>
    public static Matrix4x4 Along(Vector3 at, Vector3 direction, Vector3 scale)
    {
        Matrix4x4 m = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(Numbers.FromTo(Vector3.UnitY, direction));
        m.Translation = at;
        return m;
    }

    public void Box(Triple size, Triple at, int colour, Triple turn = default) =>
        Box(TRS(at, turn, size), colour);

    /// <summary><paramref name="top"/> scales the top face along x and z.</summary>
    public void Taper(Triple size, Triple at, (double X, double Z) top, int side, int topColor, Triple turn = default) =>
        BoxTapered(TRS(at, turn, size), (float)top.X, (float)top.Z, side, topColor);

    public void Cylinder(Triple size, Triple at, int segments, int side, int cap, Triple turn = default) =>
        Cylinder(TRS(at, turn, size), segments, side, cap);

    public void Cylinder(double diameter, double height, Triple at, int segments, int side, int cap, Triple turn = default) =>
        Cylinder((diameter, height, diameter), at, segments, side, cap, turn);

    public void Cone(Triple size, Triple at, int segments, int colour, Triple turn = default, bool capped = true) =>
        Cone(TRS(at, turn, size), segments, colour, capped);

    public void Cone(double diameter, double height, Triple at, int segments, int colour, Triple turn = default, bool capped = true) =>
        Cone((diameter, height, diameter), at, segments, colour, turn, capped);

    public void Disc(Triple size, Triple at, int segments, int colour, Triple turn = default) =>
        Disc(TRS(at, turn, size), segments, colour);

    public void Disc(double diameter, Triple at, int segments, int colour, Triple turn = default) =>
        Disc((diameter, 1, diameter), at, segments, colour, turn);

    /// <summary><paramref name="inner"/> is the hole's part of the diameter.</summary>
    public void Ring(double diameter, double inner, Triple at, int segments, int colour, Triple turn = default) =>
        Ring(TRS(at, turn, new((float)diameter, 1, (float)diameter)), (float)inner, segments, colour);

    public void Blob(Triple size, Triple at, int colour, double jitter, int seed, Triple turn = default) =>
        Blob(TRS(at, turn, size), colour, (float)jitter, seed);
}

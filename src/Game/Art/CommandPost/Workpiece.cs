namespace Drovnik;

/// <summary>
/// Something made of the builder's shapes that stands turned or tilted as a whole: its parts are given as if it stood
/// upright at the origin.
/// </summary>
internal readonly struct Workpiece(MeshBuilder builder, Matrix4x4 frame)
{
    public Workpiece(MeshBuilder builder, Triple at, Triple turn = default) : this(builder, MeshBuilder.TRS(at, turn, Vector3.One)) { }

    public void Box(Triple size, Triple at, int colour, Triple turn = default) =>
        builder.Box(MeshBuilder.TRS(at, turn, size) * frame, colour);

    public void Taper(Triple size, Triple at, (double X, double Z) top, int side, int topColor, Triple turn = default) =>
        builder.BoxTapered(MeshBuilder.TRS(at, turn, size) * frame, (float)top.X, (float)top.Z, side, topColor);

    public void Cylinder(double diameter, double height, Triple at, int segments, int side, int cap, Triple turn = default) =>
        builder.Cylinder(MeshBuilder.TRS(at, turn, new((float)diameter, (float)height, (float)diameter)) * frame, segments, side, cap);

    public void Cone(double diameter, double height, Triple at, int segments, int colour, Triple turn = default) =>
        builder.Cone(MeshBuilder.TRS(at, turn, new((float)diameter, (float)height, (float)diameter)) * frame, segments, colour);

    public void Ball(Triple size, Triple at, int colour) =>
        builder.Blob(MeshBuilder.TRS(at, default, size) * frame, colour, 0f, 1);

    /// <summary>A part of this piece that is turned again.</summary>
    public Workpiece Part(Triple at, Triple turn) => new(builder, MeshBuilder.TRS(at, turn, Vector3.One) * frame);
}

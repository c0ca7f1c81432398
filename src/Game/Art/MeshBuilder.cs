namespace Drovnik;

/// <summary>
/// Collects flat-shaded triangles, each in one colour of the <see cref="Pal"/>, and makes a mesh of them. No vertex is
/// shared: every triangle brings its own three. A triangle faces the side from which its corners run clockwise.
/// </summary>
public sealed partial class MeshBuilder
{
    private static readonly Vector3[] IcoVerts = BuildIcoVerts();

    private static readonly byte[] IcoTris =
    [
        0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11,
        1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6, 7, 1, 8,
        3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9,
        4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1,
    ];

    private Vector3[] _verts = new Vector3[512];
    private Vector3[] _normals = new Vector3[512];
    private Vector2[] _uvs = new Vector2[512];
    private int _count;

    public int TriangleCount => _count / 3;

    /// <summary>Scales, then turns about z, x and y in this order (degrees), then moves.</summary>
    public static Matrix4x4 TRS(Vector3 pos, Vector3 eulerDegrees, Vector3 scale)
    {
        Matrix4x4 m = Matrix4x4.CreateScale(scale);
        if (eulerDegrees != Vector3.Zero)
        {
            const float Radians = MathF.PI / 180f;
            m *= Matrix4x4.CreateFromYawPitchRoll(eulerDegrees.Y * Radians, eulerDegrees.X * Radians, eulerDegrees.Z * Radians);
        }
        m.Translation = pos;
        return m;
    }

    /// <summary>A triangle without an area is left out.</summary>
    public void Tri(Vector3 a, Vector3 b, Vector3 c, int colour)
    {
        Vector3 normal = Vector3.Cross(b - a, c - a);
        float lengthSquared = normal.LengthSquared();
        if (!(lengthSquared >= 1e-12f))
            return;
        normal /= MathF.Sqrt(lengthSquared);

        int k = _count;
        if (k + 3 > _verts.Length)
            Grow();
        Vector2 uv = PaletteAtlas.UV(colour);
        _verts[k] = a;
        _verts[k + 1] = b;
        _verts[k + 2] = c;
        _normals[k] = _normals[k + 1] = _normals[k + 2] = normal;
        _uvs[k] = _uvs[k + 1] = _uvs[k + 2] = uv;
        _count = k + 3;
    }

    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, int colour)
    {
        Tri(a, b, c, colour);
        Tri(a, c, d, colour);
    }

    /// <summary>The cube from -0.5 to 0.5.</summary>
    public void Box(in Matrix4x4 m, int colour) => BoxTapered(m, 1, 1, colour, colour);

    /// <summary>A cube of size 1 whose top face is scaled; below 1 it narrows, above 1 it flares.</summary>
    public void BoxTapered(in Matrix4x4 m, float topScaleX, float topScaleZ, int sideColor, int topColor)
    {
        float tx = topScaleX / 2, tz = topScaleZ / 2;
        Vector3 topLeftBack = Vector3.Transform(new(-tx, 0.5f, -tz), m);
        Vector3 topRightBack = Vector3.Transform(new(tx, 0.5f, -tz), m);
        Vector3 topRightFront = Vector3.Transform(new(tx, 0.5f, tz), m);
        Vector3 topLeftFront = Vector3.Transform(new(-tx, 0.5f, tz), m);
        Vector3 leftBack = Vector3.Transform(new(-0.5f, -0.5f, -0.5f), m);
        Vector3 rightBack = Vector3.Transform(new(0.5f, -0.5f, -0.5f), m);
        Vector3 rightFront = Vector3.Transform(new(0.5f, -0.5f, 0.5f), m);
        Vector3 leftFront = Vector3.Transform(new(-0.5f, -0.5f, 0.5f), m);

        Quad(topLeftFront, topRightFront, topRightBack, topLeftBack, topColor);
        Quad(leftBack, rightBack, rightFront, leftFront, sideColor);
        Quad(topLeftBack, topRightBack, rightBack, leftBack, sideColor);
        Quad(topRightBack, topRightFront, rightFront, rightBack, sideColor);
        Quad(topRightFront, topLeftFront, leftFront, rightFront, sideColor);
        Quad(topLeftFront, topLeftBack, leftBack, leftFront, sideColor);
    }

    /// <summary>Radius 0.5, along y from -0.5 to 0.5.</summary>
    public void Cylinder(in Matrix4x4 m, int segments, int sideColor, int capColor)
    {
        segments = Math.Max(segments, 3);
        Vector3 topCentre = Vector3.Transform(new(0, 0.5f, 0), m);
        Vector3 bottomCentre = Vector3.Transform(new(0, -0.5f, 0), m);
        Vector3 top = Vector3.Transform(Rim(0, 0.5f), m);
        Vector3 bottom = Vector3.Transform(Rim(0, -0.5f), m);
        for (int i = 1; i <= segments; i++)
        {
            float turn = (float)i / segments;
            Vector3 nextTop = Vector3.Transform(Rim(turn, 0.5f), m);
            Vector3 nextBottom = Vector3.Transform(Rim(turn, -0.5f), m);
            Tri(top, nextTop, nextBottom, sideColor);
            Tri(top, nextBottom, bottom, sideColor);
            Tri(topCentre, nextTop, top, capColor);
            Tri(bottomCentre, bottom, nextBottom, capColor);
            (top, bottom) = (nextTop, nextBottom);
        }
    }

    /// <summary>Apex at y = 0.5, base of radius 0.5 at y = -0.5.</summary>
    public void Cone(in Matrix4x4 m, int segments, int colour, bool cap = true)
    {
        segments = Math.Max(segments, 3);
        Vector3 apex = Vector3.Transform(new(0, 0.5f, 0), m);
        Vector3 centre = Vector3.Transform(new(0, -0.5f, 0), m);
        Vector3 rim = Vector3.Transform(Rim(0, -0.5f), m);
        for (int i = 1; i <= segments; i++)
        {
            Vector3 next = Vector3.Transform(Rim((float)i / segments, -0.5f), m);
            Tri(next, rim, apex, colour);
            if (cap)
                Tri(centre, rim, next, colour);
            rim = next;
        }
    }

    /// <summary>Flat, of radius 0.5, facing up.</summary>
    public void Disc(in Matrix4x4 m, int segments, int colour)
    {
        segments = Math.Max(segments, 3);
        Vector3 centre = Vector3.Transform(Vector3.Zero, m);
        Vector3 rim = Vector3.Transform(Rim(0, 0), m);
        for (int i = 1; i <= segments; i++)
        {
            Vector3 next = Vector3.Transform(Rim((float)i / segments, 0), m);
            Tri(centre, next, rim, colour);
            rim = next;
        }
    }

    /// <summary>
    /// Flat, of outer radius 0.5, facing up. <paramref name="innerRadius01"/> is a part of the outer radius;
    /// the arc's length and start are parts of a full turn.
    /// </summary>
    public void Ring(in Matrix4x4 m, float innerRadius01, int segments, int colour, float arcFraction = 1, float arcOffset = 0)
    {
        segments = Math.Max(segments, 3);
        float inner = Math.Clamp(innerRadius01, 0f, 1f);
        for (int i = 0; i < segments && (float)i / segments < arcFraction; i++)
        {
            Vector3 from = Rim((float)i / segments + arcOffset, 0);
            Vector3 to = Rim(Math.Min((i + 1f) / segments, arcFraction) + arcOffset, 0);
            Vector3 outerFrom = Vector3.Transform(from, m);
            Vector3 innerTo = Vector3.Transform(to * inner, m);
            Tri(innerTo, Vector3.Transform(to, m), outerFrom, colour);
            Tri(innerTo, outerFrom, Vector3.Transform(from * inner, m), colour);
        }
    }

    /// <summary>A lump of radius about 0.5. The same seed and jitter give the same shape.</summary>
    public void Blob(in Matrix4x4 m, int colour, float jitter, int seed)
    {
        Span<Vector3> points = stackalloc Vector3[IcoVerts.Length];
        for (int i = 0; i < points.Length; i++)
        {
            float stretch = 1 + (2 * Noise.Hash01(seed, i) - 1) * jitter;
            float sideways = (2 * Noise.Hash01(unchecked(seed + 977), i) - 1) * jitter * 0.25f;
            points[i] = Vector3.Transform(IcoVerts[i] * stretch + new Vector3(sideways, 0, 0), m);
        }
        for (int i = 0; i < IcoTris.Length; i += 3)
            Tri(points[IcoTris[i]], points[IcoTris[i + 1]], points[IcoTris[i + 2]], colour);
    }

    /// <summary>
    /// The builder keeps its triangles. With <paramref name="freeMemory"/> the mesh gives up its own copy once it is
    /// on the graphics card.
    /// </summary>
    public Mesh ToMesh(string name, bool freeMemory = false)
    {
        int[] indices = new int[_count];
        for (int i = 0; i < indices.Length; i++)
            indices[i] = i;
        Mesh mesh = new(name) { ReleaseAfterUpload = freeMemory };
        mesh.Set(_verts[.._count], _normals[.._count], _uvs[.._count], indices);
        return mesh;
    }

    /// <summary>As <see cref="ToMesh"/>, but round: triangles that meet at a corner share their normal there.</summary>
    public Mesh ToRoundMesh(string name)
    {
        Dictionary<Vector3, Vector3> sums = new(_count);
        for (int i = 0; i < _count; i++)
            sums[_verts[i]] = sums.GetValueOrDefault(_verts[i]) + _normals[i];
        for (int i = 0; i < _count; i++)
            _normals[i] = Numbers.Normalize(sums[_verts[i]]);
        return ToMesh(name);
    }

    private static Vector3 Rim(float turn, float y)
    {
        (float sin, float cos) = MathF.SinCos(turn * MathF.Tau);
        return new(0.5f * cos, y, 0.5f * sin);
    }

    private void Grow()
    {
        int room = _verts.Length * 2;
        Array.Resize(ref _verts, room);
        Array.Resize(ref _normals, room);
        Array.Resize(ref _uvs, room);
    }

    private static Vector3[] BuildIcoVerts()
    {
        const float Phi = 1.618034f;
        Vector3[] verts =
        [
            new(-1, Phi, 0), new(1, Phi, 0), new(-1, -Phi, 0), new(1, -Phi, 0),
            new(0, -1, Phi), new(0, 1, Phi), new(0, -1, -Phi), new(0, 1, -Phi),
            new(Phi, 0, -1), new(Phi, 0, 1), new(-Phi, 0, -1), new(-Phi, 0, 1),
        ];
        for (int i = 0; i < verts.Length; i++)
            verts[i] = Vector3.Normalize(verts[i]) * 0.5f;
        return verts;
    }
}

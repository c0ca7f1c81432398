namespace Drovnik.Engine;

/// <summary>
/// Triangles as plain data, uploaded when first drawn. A triangle is seen from the side from which its corners run clockwise.
/// </summary>
public sealed class Mesh(string name) : Asset(name)
{
    public Vector3[] Positions { get; private set; } = [];
    public Vector3[] Normals { get; private set; } = [];
    public Vector2[] Uv { get; private set; } = [];
    /// <summary>A second set of texture coordinates, or empty.</summary>
    public Vector2[] Uv2 { get; private set; } = [];
    /// <summary>Direction along the texture's u axis and its handedness, or empty.</summary>
    public Vector4[] Tangents { get; set; } = [];
    public int[] Indices { get; private set; } = [];

    /// <summary>Vertices and indices in use: a refilled mesh may keep longer arrays.</summary>
    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }
    public int TriangleCount => IndexCount / 3;
    public Bounds Bounds { get; set; }

    /// <summary>Refilled often: uploaded into a buffer made for that.</summary>
    public bool IsDynamic { get; set; }

    /// <summary>The processor's copy may go once the graphics card has its own; bounds and counts stay.</summary>
    public bool ReleaseAfterUpload { get; set; }

    /// <summary>Grows with each change; the back end compares.</summary>
    internal int Version { get; private set; }
    /// <summary>The vertices changed since the last upload, as long as only ranges were written.</summary>
    internal int DirtyFrom { get; private set; } = int.MaxValue;
    internal int DirtyTo { get; private set; }
    internal int LayoutVersion { get; private set; }

    /// <summary>Takes the arrays over as they are and computes the bounds. Missing normals point up, missing coordinates are zero.</summary>
    public void Set(Vector3[] positions, Vector3[]? normals, Vector2[]? uv, int[] indices, Vector2[]? uv2 = null) =>
        Set(positions, normals, uv, indices, positions.Length, indices.Length, uv2);

    /// <summary>The same with arrays of which only the first part counts.</summary>
    public void Set(Vector3[] positions, Vector3[]? normals, Vector2[]? uv, int[] indices, int vertexCount, int indexCount, Vector2[]? uv2 = null)
    {
        Positions = positions;
        Normals = normals ?? [];
        Uv = uv ?? [];
        Uv2 = uv2 ?? [];
        Indices = indices;
        VertexCount = vertexCount;
        IndexCount = indexCount;
        Bounds = Bounds.Of(positions.AsSpan(0, vertexCount));
        Changed();
    }

    /// <summary>Only this range of vertices was rewritten in place; bounds and indices stay.</summary>
    public void MarkVertices(int from, int count)
    {
        DirtyFrom = Math.Min(DirtyFrom, from);
        DirtyTo = Math.Max(DirtyTo, from + count);
        Version++;
    }

    /// <summary>Everything was rewritten in place.</summary>
    public void Changed()
    {
        LayoutVersion++;
        Version++;
    }

    internal void Uploaded()
    {
        (DirtyFrom, DirtyTo) = (int.MaxValue, 0);
        if (ReleaseAfterUpload)
            (Positions, Normals, Uv, Uv2, Tangents, Indices) = ([], [], [], [], [], []);
    }

    /// <summary>Normals from the triangles, shared corners smoothed.</summary>
    public void RecalculateNormals()
    {
        Vector3[] normals = Normals.Length == Positions.Length ? Normals : new Vector3[Positions.Length];
        Array.Clear(normals);
        for (int i = 0; i < IndexCount; i += 3)
        {
            int a = Indices[i], b = Indices[i + 1], c = Indices[i + 2];
            Vector3 face = Vector3.Cross(Positions[b] - Positions[a], Positions[c] - Positions[a]);
            normals[a] += face;
            normals[b] += face;
            normals[c] += face;
        }
        for (int i = 0; i < VertexCount; i++)
            normals[i] = Numbers.Normalize(normals[i]);
        Normals = normals;
        Changed();
    }

    /// <summary>Tangents from the first texture coordinates; needed by normal maps.</summary>
    public void RecalculateTangents()
    {
        Vector4[] tangents = new Vector4[Positions.Length];
        Vector3[] along = new Vector3[Positions.Length], across = new Vector3[Positions.Length];
        for (int i = 0; i < IndexCount; i += 3)
        {
            int a = Indices[i], b = Indices[i + 1], c = Indices[i + 2];
            Vector3 e1 = Positions[b] - Positions[a], e2 = Positions[c] - Positions[a];
            Vector2 d1 = Uv[b] - Uv[a], d2 = Uv[c] - Uv[a];
            float area = d1.X * d2.Y - d2.X * d1.Y;
            if (MathF.Abs(area) < 1e-12f)
                continue;
            Vector3 u = (e1 * d2.Y - e2 * d1.Y) / area, v = (e2 * d1.X - e1 * d2.X) / area;
            along[a] += u; along[b] += u; along[c] += u;
            across[a] += v; across[b] += v; across[c] += v;
        }
        for (int i = 0; i < VertexCount; i++)
        {
            Vector3 n = Normals[i], t = Numbers.Normalize(along[i] - n * Vector3.Dot(n, along[i]));
            if (t == Vector3.Zero)
                t = Numbers.Normalize(Vector3.Cross(n, MathF.Abs(n.Z) < 0.9f ? Vector3.UnitZ : Vector3.UnitX));
            tangents[i] = new Vector4(t, Vector3.Dot(Vector3.Cross(n, t), across[i]) < 0f ? -1f : 1f);
        }
        Tangents = tangents;
        Changed();
    }

    public Mesh Copy(string name)
    {
        Mesh copy = new(name) { IsDynamic = IsDynamic };
        copy.Set((Vector3[])Positions.Clone(), (Vector3[])Normals.Clone(), (Vector2[])Uv.Clone(), (int[])Indices.Clone(),
            VertexCount, IndexCount, Uv2.Length == 0 ? null : (Vector2[])Uv2.Clone());
        copy.Tangents = (Vector4[])Tangents.Clone();
        return copy;
    }
}

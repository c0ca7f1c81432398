/*
 * Keeps a mesh on the card in a packed form. `Of` finds or makes the copy in the mesh's Backing
 * and uploads when the version differs. A changed layout version sends all vertices and the
 * indices; otherwise only the dirty vertices go out. Upload packs into static arrays shared by all
 * meshes, so uploads must run one after another. InstanceBuffer.Draw later binds the vertex array
 * and adds the instance attributes.
 */
using System.Runtime.InteropServices;

namespace Drovnik.Engine;

/// <summary>What the graphics card keeps of a <see cref="Mesh"/>: one buffer of vertices, one of indices.</summary>
internal sealed class GpuMesh(Graphics graphics)
{
    /// <summary>
    /// A 16-bit index reaches 0 to 65535, which is 65536 vertices.
    /// </summary>
    private const int MostForShortIndices = 65536;

    /// <summary>
    /// 12 + 4 + 8 + 4 = 28 bytes without gaps. The offsets 0, 12, 16 and 24 in Create must follow
    /// any change here.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Vertex
    {
        public Vector3 Position;
        public uint Normal;
        public Vector2 Uv;
        public uint Tangent;
        public const int Size = 28;
    }

    /// <summary>
    /// Scratch space that only grows; its content holds until the next call of Pack.
    /// </summary>
    private static Vertex[] _vertices = [];
    private static ushort[] _shortIndices = [];

    private readonly GlDevice _gl = graphics.Gl;
    private uint _vertexBuffer, _indexBuffer;
    private int _version = -1, _layoutVersion = -1;

    public Graphics Graphics => graphics;
    public uint VertexArray { get; private set; }
    public int IndexCount { get; private set; }
    public int VertexCount { get; private set; }
    public bool WideIndices { get; private set; }

    /// <summary>The mesh as the card needs it now; sends what has changed.</summary>
    public static GpuMesh Of(Mesh mesh, Graphics graphics)
    {
        if (mesh.Backing is not GpuMesh own || own.Graphics != graphics)
            mesh.Backing = own = new GpuMesh(graphics);
        if (own._version != mesh.Version)
            own.Upload(mesh);
        return own;
    }

    private void Upload(Mesh mesh)
    {
        // The indices are sent only in this case, so a change of triangles must also raise the
        // layout version.
        bool all = _layoutVersion != mesh.LayoutVersion;
        // The dirty range is cut to the vertices that exist: 10 to 20 sends ten vertices from byte
        // 280 on. An empty range gives a count of 0.
        int from = all ? 0 : Math.Max(0, mesh.DirtyFrom), to = all ? mesh.VertexCount : Math.Min(mesh.VertexCount, mesh.DirtyTo);
        BufferUse use = mesh.IsDynamic ? BufferUse.Dynamic : BufferUse.Static;
        if (VertexArray == 0)
            Create();
        ReadOnlySpan<Vertex> vertices = Pack(mesh, from, Math.Max(0, to - from));
        if (all)
            _gl.FillVertices(_vertexBuffer, vertices, use);
        else
            _gl.RefillVertices(_vertexBuffer, from * Vertex.Size, vertices);
        if (all)
            UploadIndices(mesh, use);
        (_version, _layoutVersion) = (mesh.Version, mesh.LayoutVersion);
        mesh.Uploaded();
    }

    private void Create()
    {
        // The vertex array is bound first because it records the index buffer and, for each
        // attribute, the vertex buffer bound at that moment.
        VertexArray = _gl.CreateVertexArray();
        _vertexBuffer = _gl.CreateBuffer();
        _indexBuffer = _gl.CreateBuffer();
        graphics.State.BindVertexArray(VertexArray);
        _gl.BindIndexBuffer(_indexBuffer);
        _gl.BindVertexBuffer(_vertexBuffer);
        _gl.Attribute(0, 3, AttributeType.Float, Vertex.Size, 0);
        _gl.Attribute(1, 4, AttributeType.PackedNormal, Vertex.Size, 12);
        _gl.Attribute(2, 2, AttributeType.Float, Vertex.Size, 16);
        _gl.Attribute(3, 4, AttributeType.PackedNormal, Vertex.Size, 24);
        InstanceBuffer.EnableAttributes(_gl);
    }

    private void UploadIndices(Mesh mesh, BufferUse use)
    {
        // An index buffer binding belongs to the bound vertex array; without this line the upload
        // could change that of another mesh.
        graphics.State.BindVertexArray(VertexArray);
        IndexCount = mesh.IndexCount;
        VertexCount = mesh.VertexCount;
        WideIndices = mesh.VertexCount > MostForShortIndices;
        if (WideIndices)
        {
            _gl.FillIndices<int>(_indexBuffer, mesh.Indices.AsSpan(0, IndexCount), use);
            return;
        }
        if (_shortIndices.Length < IndexCount)
            _shortIndices = new ushort[Math.Max(IndexCount, _shortIndices.Length * 2)];
        // The cast loses nothing as long as the indices point at existing vertices, since there
        // are at most 65536 of them here.
        for (int i = 0; i < IndexCount; i++)
            _shortIndices[i] = (ushort)mesh.Indices[i];
        _gl.FillIndices<ushort>(_indexBuffer, _shortIndices.AsSpan(0, IndexCount), use);
    }

    private static ReadOnlySpan<Vertex> Pack(Mesh mesh, int from, int count)
    {
        if (_vertices.Length < count)
            _vertices = new Vertex[Math.Max(count, _vertices.Length * 2)];
        // Missing normals point up, missing texture coordinates are zero and missing tangents run
        // along X with W = 1.
        bool normals = mesh.Normals.Length > 0, uv = mesh.Uv.Length > 0, tangents = mesh.Tangents.Length > 0;
        for (int i = 0; i < count; i++)
        {
            int v = from + i;
            ref Vertex vertex = ref _vertices[i];
            vertex.Position = mesh.Positions[v];
            vertex.Normal = Pack(normals ? new Vector4(mesh.Normals[v], 0f) : new Vector4(0f, 1f, 0f, 0f));
            vertex.Uv = uv ? mesh.Uv[v] : default;
            vertex.Tangent = Pack(tangents ? mesh.Tangents[v] : new Vector4(1f, 0f, 0f, 1f));
        }
        return _vertices.AsSpan(0, count);
    }

    /// <summary>Ten bits for x, y and z, two for w, all signed.</summary>
    private static uint Pack(Vector4 v)
    {
        // Clamping keeps each part within its bits. X = 1 becomes 511, and X = -1 becomes -511,
        // whose low ten bits are 513; W = -1 becomes 3.
        v = Vector4.Clamp(v, -Vector4.One, Vector4.One);
        uint x = (uint)(int)MathF.Round(v.X * 511f) & 1023u, y = (uint)(int)MathF.Round(v.Y * 511f) & 1023u;
        return x | y << 10 | ((uint)(int)MathF.Round(v.Z * 511f) & 1023u) << 20 | ((uint)(int)MathF.Round(v.W) & 3u) << 30;
    }

    public void Delete()
    {
        _gl.DeleteVertexArray(VertexArray);
        _gl.DeleteBuffer(_vertexBuffer);
        _gl.DeleteBuffer(_indexBuffer);
    }
}

/*
 * Keeps a copy of an interface mesh on the card for one `Graphics`. Bind finds or makes the copy
 * through the mesh's Backing, binds its vertex array, then sends everything if the vertex count
 * differs, only the changed quads otherwise, and clears the mesh's record of changes. Delete frees
 * the three card objects.
 */
namespace Drovnik.Engine;

/// <summary>What the graphics card keeps of a canvas's <see cref="UiMesh"/>: one buffer, of which only what has changed is sent again.</summary>
internal sealed class GpuCanvas(Graphics graphics)
{
    private readonly uint _vertices = graphics.Gl.CreateBuffer(), _indices = graphics.Gl.CreateBuffer(), _vertexArray = graphics.Gl.CreateVertexArray();
    private int _capacity;

    public Graphics Graphics => graphics;

    /// <summary>Binds the mesh as it is now.</summary>
    public static void Bind(UiMesh mesh, Graphics graphics)
    {
        if (mesh.Backing is not GpuCanvas own || own.Graphics != graphics)
            mesh.Backing = own = new GpuCanvas(graphics);
        graphics.State.BindVertexArray(own._vertexArray);
        // Changes are counted in quads of four vertices: from 3 to 5 sends vertices 12 to 19.
        if (own._capacity != mesh.Vertices.Length)
            own.SendAll(mesh);
        else if (mesh.ChangedTo > mesh.ChangedFrom)
            graphics.Gl.RefillVertices(own._vertices, mesh.ChangedFrom * 4 * UiVertex.Size,
                (ReadOnlySpan<UiVertex>)mesh.Vertices.AsSpan(mesh.ChangedFrom * 4, (mesh.ChangedTo - mesh.ChangedFrom) * 4));
        mesh.ForgetChanges();
    }

    /// <summary>
    /// Needs the vertex array bound, as Bind does, because attributes and index buffer are recorded
    /// in it.
    /// </summary>
    private void SendAll(UiMesh mesh)
    {
        GlDevice gl = graphics.Gl;
        _capacity = mesh.Vertices.Length;
        gl.FillVertices<UiVertex>(_vertices, mesh.Vertices, BufferUse.Dynamic);
        gl.Attribute(0, 2, AttributeType.Float, UiVertex.Size, 0);
        gl.Attribute(1, 2, AttributeType.Float, UiVertex.Size, 8);
        gl.Attribute(2, 4, AttributeType.Bytes, UiVertex.Size, 16);
        gl.Attribute(3, 1, AttributeType.UInt, UiVertex.Size, 20);
        // Six indices per quad: 8 vertices give 0,1,2,0,2,3,4,5,6,4,6,7. They depend on the count
        // alone, so a refill of vertices leaves them valid.
        int[] corners = new int[_capacity / 4 * 6];
        for (int quad = 0, i = 0; i < corners.Length; quad += 4)
            foreach (int corner in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3])
                corners[i++] = quad + corner;
        gl.FillIndices<int>(_indices, corners, BufferUse.Static);
    }

    public void Delete()
    {
        graphics.Gl.DeleteVertexArray(_vertexArray);
        graphics.Gl.DeleteBuffer(_vertices);
        graphics.Gl.DeleteBuffer(_indices);
    }
}

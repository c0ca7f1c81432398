/*
 * Collects the instances of a pass and draws runs of them with one call each. The order is Clear,
 * Add for each thing, Send once, then Draw for each run. Draw needs a mesh whose vertex array was
 * prepared by EnableAttributes.
 */
using System.Runtime.InteropServices;

namespace Drovnik.Engine;

/// <summary>One thing to draw, as the shaders read it.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Instance
{
    public Vector4 Row0, Row1, Row2;
    public Vector4 Color;
    public uint Lamps, Flags;

    /// <summary>
    /// Four vectors of 16 bytes and two uints of 4; Draw relies on Color at 48 and Lamps at 64.
    /// </summary>
    public const int Size = 72;
    public const uint SunReaches = 1, ReceivesShadows = 2;
}

/// <summary>All instances of a pass one after another, sent at once.</summary>
internal sealed class InstanceBuffer(Graphics graphics)
{
    /// <summary>
    /// Leaves room below for the mesh's own attributes, 0 to 3.
    /// </summary>
    private const uint FirstLocation = 8;

    private readonly uint _buffer = graphics.Gl.CreateBuffer();
    private Instance[] _instances = new Instance[1024];

    public int Count { get; private set; }

    public void Clear() => Count = 0;

    /// <summary>
    /// The slot may hold values of an earlier pass, so set every field, and do so before the next
    /// Add, which may move the array.
    /// </summary>
    public ref Instance Add()
    {
        if (Count == _instances.Length)
            Array.Resize(ref _instances, Count * 2);
        return ref _instances[Count++];
    }

    public void Send() => graphics.Gl.FillVertices<Instance>(_buffer, _instances.AsSpan(0, Count), BufferUse.Dynamic);

    public static void EnableAttributes(GlDevice gl)
    {
        for (uint i = 0; i < 5; i++)
            gl.EnableAttribute(FirstLocation + i, perInstance: true);
    }

    public void Draw(GpuMesh mesh, int first, int count)
    {
        GlDevice gl = graphics.Gl;
        graphics.State.BindVertexArray(mesh.VertexArray);
        gl.BindVertexBuffer(_buffer);
        // The run is chosen by moving the attribute pointers: first = 10 starts at byte 720, its
        // Color at 768.
        int offset = first * Instance.Size;
        for (uint i = 0; i < 4; i++)
            gl.PointAttribute(FirstLocation + i, 4, AttributeType.Float, Instance.Size, offset + (int)i * 16);
        gl.PointAttribute(FirstLocation + 4, 2, AttributeType.UInt, Instance.Size, offset + 64);
        gl.DrawInstanced(mesh.IndexCount, mesh.WideIndices, count);
        graphics.Counted.DrawCalls++;
        graphics.Counted.Triangles += mesh.IndexCount / 3 * count;
        graphics.Counted.Vertices += mesh.VertexCount * count;
    }
}

using System.Runtime.InteropServices;

namespace Drovnik.Engine;

/// <summary>A corner of the interface: pixels of the screen with y up, and a colour as it is shown.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct FlatVertex(Vector2 position, Vector2 uv, Color32 color)
{
    public Vector2 Position = position;
    public Vector2 Uv = uv;
    public Color32 Color = color;

    public const int Size = 20;
}

/// <summary>Triangles of one canvas, refilled when something in it has changed.</summary>
internal sealed class FlatMesh(Graphics graphics) : IDisposable
{
    private readonly uint _vertices = graphics.Gl.CreateBuffer(), _indices = graphics.Gl.CreateBuffer();

    public uint VertexArray { get; private set; }

    /// <summary>Three indices a triangle, whichever way round.</summary>
    public void Fill(ReadOnlySpan<FlatVertex> vertices, ReadOnlySpan<int> indices)
    {
        GlDevice gl = graphics.Gl;
        if (VertexArray == 0)
        {
            VertexArray = gl.CreateVertexArray();
            graphics.State.BindVertexArray(VertexArray);
            gl.BindVertexBuffer(_vertices);
            gl.Attribute(0, 2, AttributeType.Float, FlatVertex.Size, 0);
            gl.Attribute(1, 2, AttributeType.Float, FlatVertex.Size, 8);
            gl.Attribute(2, 4, AttributeType.Bytes, FlatVertex.Size, 16);
        }
        graphics.State.BindVertexArray(VertexArray);
        gl.FillVertices(_vertices, vertices, BufferUse.Dynamic);
        gl.FillIndices(_indices, indices, BufferUse.Dynamic);
    }

    public void Dispose()
    {
        if (VertexArray != 0) graphics.Gl.DeleteVertexArray(VertexArray);
        graphics.Gl.DeleteBuffer(_vertices);
        graphics.Gl.DeleteBuffer(_indices);
        graphics.State.Forget();
    }
}

/// <summary>
/// Draws flat triangles over the finished picture, in the order of the calls. Colours are blended as they are stored (sRGB).
/// Textures made with <c>srgb: false</c> are the cheaper ones here; both look the same.
/// </summary>
internal sealed class FlatDrawing(Graphics graphics)
{
    private readonly uint _block = graphics.Gl.CreateBuffer();
    private int _width, _height;
    private Rect? _clip;

    public FlatMesh CreateMesh() => new(graphics);

    internal void Begin(int width, int height)
    {
        (_width, _height, _clip) = (width, height, null);
        graphics.Gl.BindFramebuffer(0);
        graphics.Gl.Viewport(0, 0, width, height);
        ReadOnlySpan<Vector4> screen = [new Vector4(2f / Math.Max(1, width), 2f / Math.Max(1, height), 0f, 0f)];
        graphics.Gl.FillUniforms(_block, screen);
    }

    /// <summary>A part of the mesh's indices, with one texture (null: plain colour), within a rectangle of the screen (null: everywhere).</summary>
    public void Draw(FlatMesh mesh, int firstIndex, int indexCount, Texture? texture, Rect? clip = null)
    {
        texture ??= Texture.White;
        Clip(clip);
        graphics.State.Apply(DrawRules.Interface);
        graphics.State.BindUniforms(UniformSlots.Pass, _block);
        graphics.State.Use(graphics.Programs.Get("flat", texture.IsSrgb ? Features.Decoded : Features.None));
        GpuTexture.Bind(texture, 0, graphics);
        graphics.State.BindVertexArray(mesh.VertexArray);
        graphics.Gl.DrawIndexed(firstIndex, indexCount, wideIndices: true);
        graphics.Counted.DrawCalls++;
        graphics.Counted.Triangles += indexCount / 3;
    }

    internal void End() => Clip(null);

    private void Clip(Rect? clip)
    {
        if (clip == _clip) return;
        _clip = clip;
        if (clip is not { } r)
        {
            graphics.Gl.Scissor(false, 0, 0, 0, 0);
            return;
        }
        int x = Math.Clamp(Numbers.Round(r.X), 0, _width), y = Math.Clamp(Numbers.Round(r.Y), 0, _height);
        graphics.Gl.Scissor(true, x, y, Math.Clamp(Numbers.Round(r.MaxX), 0, _width) - x, Math.Clamp(Numbers.Round(r.MaxY), 0, _height) - y);
    }
}

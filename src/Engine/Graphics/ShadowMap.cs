/*
 * Owns a depth texture with several square layers and the one frame buffer through which they are
 * drawn. Begin is called for a layer before its drawing, Bind once the layers are to be read, and
 * Delete when the map is replaced.
 */
namespace Drovnik.Engine;

/// <summary>Layers of depth as seen from lights.</summary>
internal sealed class ShadowMap : DrawnSurface
{
    private readonly Graphics _graphics;
    private readonly int _unit;
    private readonly uint _texture, _framebuffer;

    /// <summary>
    /// Counted at two bytes a texel: 2048 with 4 layers comes to 32 MiB. The cast to long makes the
    /// whole product 64-bit.
    /// </summary>
    public ShadowMap(Graphics graphics, int size, int layers, int unit)
        : base("ShadowMap", size, size * layers, (long)size * size * layers * sizeof(ushort))
    {
        (_graphics, Size, Layers, _unit) = (graphics, size, layers, unit);
        GlDevice gl = graphics.Gl;
        _texture = gl.CreateTexture();
        _framebuffer = gl.CreateFramebuffer();
        gl.BindTexture(unit, _texture, TextureShape.Layers);
        gl.TextureStorage<byte>(TextureShape.Layers, PixelLayout.DepthShadow, size, size, layers, default);
        gl.TextureRules(TextureShape.Layers, smooth: true, mipmaps: false, trilinear: false, repeatX: false, repeatY: false, anisotropy: 1);
        gl.CompareDepth(TextureShape.Layers);
        // The texture was bound past State, whose memory of the bindings no longer holds.
        graphics.State.Forget();
    }

    public int Size { get; }
    public int Layers { get; }

    /// <summary>Everything drawn until another frame buffer is bound goes into this layer.</summary>
    public void Begin(int layer)
    {
        _graphics.Gl.BindFramebuffer(_framebuffer);
        _graphics.Gl.AttachDepthLayer(_texture, layer);
        _graphics.Gl.Viewport(0, 0, Size, Size);
        _graphics.State.Apply(DrawRules.Solid);
        _graphics.Gl.Clear(default, withColor: false);
    }

    public void Bind() => _graphics.State.BindTexture(_unit, _texture, TextureShape.Layers);

    public void Delete()
    {
        _graphics.Gl.DeleteTexture(_texture);
        _graphics.Gl.DeleteFramebuffer(_framebuffer);
        // OpenGL may hand out the deleted names again, so State must not take a new texture for
        // one already bound.
        _graphics.State.Forget();
        Dispose();
    }
}

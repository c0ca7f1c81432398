/*
 * Owns a colour texture with its framebuffer and, for several samples, a second framebuffer whose
 * renderbuffer takes the drawing. Bind picks the sampled one when it exists, so Texture shows the
 * new picture only after Resolve. With one sample, drawing lands in the texture directly and
 * Resolve does nothing. The constructor leaves its framebuffer bound, so callers have to bind
 * their own target afterwards.
 */
namespace Drovnik.Engine;

/// <summary>Somewhere to draw: a colour texture, on request with depth and with several samples a pixel.</summary>
internal sealed class Framebuffer : DrawnSurface
{
    private readonly Graphics _graphics;
    private readonly GlDevice _gl;
    private readonly uint _id, _depth, _sampledId, _sampledColor;

    public Framebuffer(Graphics graphics, int width, int height, PixelLayout layout, bool depth = false, int samples = 1)
        : base($"Framebuffer_{layout}", width, height, (long)width * height * BytesPerPixel(layout, depth, Math.Clamp(samples, 1, graphics.Gl.MaxSamples)))
    {
        (_graphics, _gl) = (graphics, graphics.Gl);
        Samples = Math.Clamp(samples, 1, _gl.MaxSamples);
        Texture = _gl.CreateTexture();
        graphics.State.BindTexture(0, Texture);
        // This call also makes unit 0 the active one, and the storage and rules below go to the
        // active unit.
        _gl.BindTexture(0, Texture);
        _gl.TextureStorage<byte>(layout, width, height, default);
        _gl.TextureRules(TextureShape.Flat, smooth: true, mipmaps: false, trilinear: false, repeatX: false, repeatY: false, anisotropy: 1);
        _id = _gl.CreateFramebuffer();
        _gl.BindFramebuffer(_id);
        _gl.AttachTexture(Texture);
        if (Samples > 1)
        {
            _sampledId = _gl.CreateFramebuffer();
            _gl.BindFramebuffer(_sampledId);
            _sampledColor = _gl.CreateRenderbuffer();
            _gl.RenderbufferStorage(_sampledColor, layout, width, height, Samples);
            _gl.AttachRenderbuffer(_sampledColor, depth: false);
        }
        // Depth goes to the framebuffer bound last, the one Bind will choose. Its sample count
        // must equal that of the colour beside it.
        if (depth)
        {
            _depth = _gl.CreateRenderbuffer();
            _gl.RenderbufferStorage(_depth, PixelLayout.Depth24, width, height, Samples);
            _gl.AttachRenderbuffer(_depth, depth: true);
        }
        if (!_gl.IsFramebufferComplete)
            throw new InvalidOperationException($"The driver can't draw into {width} x {height} pixels of {layout} with {Samples} samples");
    }

    public int Samples { get; }
    public uint Texture { get; }

    public void Bind()
    {
        _gl.BindFramebuffer(_sampledId != 0 ? _sampledId : _id);
        _gl.Viewport(0, 0, Width, Height);
    }

    /// <summary>Brings what was drawn into <see cref="Texture"/>.</summary>
    public void Resolve()
    {
        if (_sampledId != 0)
            _gl.Resolve(_sampledId, _id, Width, Height);
    }

    /// <summary>
    /// Pixels can't be read from a sampled framebuffer, so this binds the one with the texture;
    /// call Resolve first.
    /// </summary>
    public void BindForReading() => _gl.BindFramebuffer(_id);

    /// <summary>
    /// Zero marks an object that was not created. The driver may hand out deleted names again, so
    /// bindings remembered in State must not outlive them.
    /// </summary>
    public void Delete()
    {
        _gl.DeleteFramebuffer(_id);
        _gl.DeleteTexture(Texture);
        if (_sampledId != 0)
            _gl.DeleteFramebuffer(_sampledId);
        if (_sampledColor != 0)
            _gl.DeleteRenderbuffer(_sampledColor);
        if (_depth != 0)
            _gl.DeleteRenderbuffer(_depth);
        _graphics.State.Forget();
        Dispose();
    }

    /// <summary>The finished pixel, and with several samples all of them before they are one.</summary>
    private static int BytesPerPixel(PixelLayout layout, bool depth, int samples)
    {
        // Half4 with depth and 4 samples: 8 for the texture, 4 * 8 for the samples and 4 * 4 for
        // depth make 56 bytes.
        int colour = layout == PixelLayout.Half4 ? 8 : 4;
        return colour + (samples > 1 ? samples * colour : 0) + (depth ? samples * 4 : 0);
    }
}

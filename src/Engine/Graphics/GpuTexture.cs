/*
 * Keeps a texture on the card and binds it. Bind replaces a disposed texture with white and a
 * render target with its camera's finished picture; any other gets its copy from Backing. Once
 * bound, it is updated if its pixels' version or its sampling rules differ from what was sent
 * last.
 */
namespace Drovnik.Engine;

/// <summary>What the graphics card keeps of a <see cref="Texture"/>.</summary>
internal sealed class GpuTexture(Graphics graphics)
{
    private readonly GlDevice _gl = graphics.Gl;
    private readonly uint _id = graphics.Gl.CreateTexture();
    /// <summary>
    /// 0 means that no storage has been made yet.
    /// </summary>
    private int _version;
    /// <summary>
    /// Starts with a filter value meant to match no texture, so that the first Bind sets the rules.
    /// </summary>
    private (TextureFilter, TextureWrap, TextureWrap, int) _rules = ((TextureFilter)255, 0, 0, 0);

    public Graphics Graphics => graphics;

    /// <summary>The texture as the card needs it now; sends what has changed. <paramref name="unit"/> is bound to it.</summary>
    public static void Bind(Texture texture, int unit, Graphics graphics)
    {
        if (texture.IsGone)
            texture = Texture.White;
        if (texture.Target is { } target)
        {
            graphics.State.BindTexture(unit, GpuTarget.Of(target, graphics).Picture);
            return;
        }
        if (texture.Backing is not GpuTexture own || own.Graphics != graphics)
            texture.Backing = own = new GpuTexture(graphics);
        graphics.State.BindTexture(unit, own._id);
        if (own._version != texture.Version || own._rules != Rules(texture))
            own.Update(texture, unit);
    }

    private static (TextureFilter, TextureWrap, TextureWrap, int) Rules(Texture t) => (t.Filter, t.WrapX, t.WrapY, t.Anisotropy);

    private void Update(Texture texture, int unit)
    {
        _gl.BindTexture(unit, _id); // the state may have skipped it while another unit was the active one
        if (_version != texture.Version)
            Upload(texture);
        _rules = Rules(texture);
        _gl.TextureRules(TextureShape.Flat, texture.Filter != TextureFilter.Point, texture.HasMipmaps, texture.Filter == TextureFilter.Trilinear,
            texture.WrapX == TextureWrap.Repeat, texture.WrapY == TextureWrap.Repeat, texture.Anisotropy);
    }

    private void Upload(Texture texture)
    {
        // With too few pixels nothing is sent and the version stays behind, so the next Bind tries
        // again.
        if (texture.Pixels.Length < texture.Width * texture.Height)
            return;
        // The first upload fixes size and layout; later ones send only changed rows into that
        // storage.
        if (_version == 0)
            _gl.TextureStorage<Color32>(texture.IsSrgb ? PixelLayout.Srgb8 : PixelLayout.Rgba8, texture.Width, texture.Height, texture.Pixels);
        else if (texture.ChangedTo > texture.ChangedFrom)
            SendRows(texture, texture.ChangedFrom, texture.ChangedTo - texture.ChangedFrom);
        texture.ForgetChanges();
        // The smaller levels are derived from the pixels, so they are remade after every upload.
        if (texture.HasMipmaps)
            _gl.MakeMipmaps();
        _version = texture.Version;
        if (texture.ReleaseAfterUpload)
            texture.ReleasePixels();
    }

    /// <summary>
    /// Pixels lie row by row: at width 64, two rows from row 8 on are 128 pixels starting at 512.
    /// </summary>
    private void SendRows(Texture texture, int first, int count) =>
        _gl.TextureRows(texture.Width, first, count, texture.Pixels.AsSpan(first * texture.Width, count * texture.Width));

    public void Delete() => _gl.DeleteTexture(_id);
}

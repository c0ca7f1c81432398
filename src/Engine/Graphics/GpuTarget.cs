namespace Drovnik.Engine;

/// <summary>What the graphics card keeps of a <see cref="RenderTarget"/>: the finished picture of its camera.</summary>
internal sealed class GpuTarget(Graphics graphics, RenderTarget target)
{
    public Graphics Graphics => graphics;
    public Framebuffer Finished { get; } = new(graphics, target.Width, target.Height, PixelLayout.Rgba8);
    public uint Picture => Finished.Texture;

    public static GpuTarget Of(RenderTarget target, Graphics graphics)
    {
        if (target.Texture.Backing is not GpuTarget own || own.Graphics != graphics)
            target.Texture.Backing = own = new GpuTarget(graphics, target);
        return own;
    }

    public void Delete() => Finished.Delete();
}

namespace Drovnik.Engine;

/// <summary>A texture (with depth) that a camera draws into.</summary>
public sealed class RenderTarget : IDisposable
{
    public RenderTarget(string name, int width, int height, int samples = 1)
    {
        Samples = samples;
        Texture = new Texture(name, width, height, this) { Wrap = TextureWrap.Clamp };
    }

    /// <summary>Shown by a material or by the canvas like any other.</summary>
    public Texture Texture { get; }
    public int Width => Texture.Width;
    public int Height => Texture.Height;
    public int Samples { get; }

    public void Dispose() => Texture.Dispose();
}

namespace Drovnik.Engine;

/// <summary>The device with its remembered state and all programs; what every part of the renderer shares.</summary>
internal sealed class Graphics
{
    public Graphics(GlDevice gl)
    {
        Gl = gl;
        State = new GraphicsState(gl);
        Programs = new ShaderPrograms(this);
    }

    public GlDevice Gl { get; }
    public GraphicsState State { get; }
    public ShaderPrograms Programs { get; }

    /// <summary>Counted while the frame is drawn.</summary>
    public FrameStatistics Counted;

    /// <summary>Frees what disposed assets have left on the card.</summary>
    public void DeleteOrphans()
    {
        bool any = false;
        while (AssetRegistry.TryTakeOrphan(out object? orphan))
        {
            any = true;
            switch (orphan)
            {
                case GpuMesh mesh when mesh.Graphics == this: mesh.Delete(); break;
                case GpuTexture texture when texture.Graphics == this: texture.Delete(); break;
                case GpuTarget target when target.Graphics == this: target.Delete(); break;
                case GpuCanvas canvas when canvas.Graphics == this: canvas.Delete(); break;
                case GpuMaterial material when material.Graphics == this: material.Delete(); break;
            }
        }
        if (any)
            State.Forget();
    }
}

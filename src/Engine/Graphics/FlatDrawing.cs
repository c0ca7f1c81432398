/*
 * Draws interface meshes straight into framebuffer 0. Begin sets target, viewport and the pixel
 * scale, each Draw issues one indexed call per batch with that batch's textures, shader features
 * and clip, and End lifts the clip. The clip in force is remembered between calls, so the scissor
 * changes only when a batch asks for another one.
 */
namespace Drovnik.Engine;

/// <summary>Draws canvases over the finished picture, in the order of the calls. Colours are blended as they are stored (sRGB).</summary>
internal sealed class FlatDrawing(Graphics graphics)
{
    private readonly uint _block = graphics.Gl.CreateBuffer();
    private int _width, _height;
    private ClipBox _clip = ClipBox.Everything;

    internal void Begin(int width, int height)
    {
        (_width, _height) = (width, height);
        graphics.Gl.BindFramebuffer(0);
        graphics.Gl.Viewport(0, 0, width, height);
        // Clip space is 2 wide, so at 1920 pixels one pixel is 2 / 1920. Max keeps a window of
        // size zero from dividing by zero.
        ReadOnlySpan<Vector4> screen = [new Vector4(2f / Math.Max(1, width), 2f / Math.Max(1, height), 0f, 0f)];
        graphics.Gl.FillUniforms(_block, screen);
    }

    public void Draw(UiMesh mesh)
    {
        GpuCanvas.Bind(mesh, graphics);
        graphics.State.Apply(DrawRules.Interface);
        graphics.State.BindUniforms(UniformSlots.Pass, _block);
        foreach (UiBatch batch in mesh.Batches)
            Draw(batch);
    }

    private void Draw(in UiBatch batch)
    {
        Clip(batch.Clip);
        // The page number is at once the bit in Units and the texture unit.
        for (int page = 0; page < SpriteAtlas.MaxPages; page++)
            if ((batch.Units & 1 << page) != 0)
                GpuTexture.Bind(SpriteAtlas.Page(page), page, graphics);
        if (batch.Decoded != null)
            GpuTexture.Bind(batch.Decoded, UiMesh.DecodedUnit, graphics);
        if (batch.Plain != null)
            GpuTexture.Bind(batch.Plain, UiMesh.PlainUnit, graphics);

        Features reads = Features.None;
        // Subtracting 2 leaves the bits of all pages but page 0: with four pages, 16 - 2 = 14,
        // binary 1110.
        if ((batch.Units & (1 << SpriteAtlas.MaxPages) - 2) != 0)
            reads |= Features.MorePages;
        if (batch.Units >> SpriteAtlas.MaxPages != 0)
            reads |= Features.OwnPictures;
        graphics.State.Use(graphics.Programs.Get("flat", reads));
        graphics.Gl.DrawIndexed(batch.FirstQuad * 6, batch.QuadCount * 6, wideIndices: true);
        graphics.Counted.DrawCalls++;
        graphics.Counted.Triangles += batch.QuadCount * 2;
        graphics.Counted.Vertices += batch.QuadCount * 4;
    }

    internal void End() => Clip(ClipBox.Everything);

    private void Clip(ClipBox clip)
    {
        if (clip == _clip)
            return;
        _clip = clip;
        // Both edges are clamped, so a clip wholly outside shrinks to size zero and shows nothing.
        int x = Math.Clamp(clip.MinX, 0, _width), y = Math.Clamp(clip.MinY, 0, _height);
        graphics.Gl.Scissor(!clip.IsEverything, x, y, Math.Clamp(clip.MaxX, 0, _width) - x, Math.Clamp(clip.MaxY, 0, _height) - y);
    }
}

namespace Drovnik.Engine;

/// <summary>Draws the running canvases of a scene over the finished picture, the lowest order first.</summary>
internal static class CanvasPainter
{
    public static void Draw(Scene scene, FlatDrawing drawing)
    {
        SpriteAtlas.TakePainted();
        foreach (UiCanvas canvas in scene.Rendering.Canvases)
        {
            UiMesh mesh = canvas.Build();
            if (mesh.QuadCount > 0)
                drawing.Draw(mesh);
        }
        drawing.End();
    }
}

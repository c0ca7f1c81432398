namespace Drovnik.Engine;

/// <summary>Draws the running canvases of a scene over the finished picture, the lowest order first.</summary>
internal static class CanvasPainter
{
    public static void Draw(Scene scene, FlatDrawing drawing)
    {
    }
}

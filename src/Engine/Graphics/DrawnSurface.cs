namespace Drovnik.Engine;

/// <summary>Memory of the graphics card that the renderer draws into: a picture on its way to the screen, or a shadow map.</summary>
public abstract class DrawnSurface(string name, int width, int height, long bytes) : Asset(name)
{
    public int Width => width;
    public int Height => height;
    public long Bytes => bytes;
}

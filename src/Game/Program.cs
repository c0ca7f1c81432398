using System.Globalization;

namespace Drovnik;

public static class Program
{
    public static int Main(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        try
        {
            (int width, int height) = WindowSize();
            using WindowHost host = new("Drovnik", width, height);
            if (StagedScene.Requested() is { } scene) new SceneObject("Staged scene").Add(scene);
            else new SceneObject("Game").Add<GameBootstrap>();
            if (DevCapture.Requested) new SceneObject("Capture").Add<DevCapture>();
            return host.Run();
        }
        catch (NoGraphicsException e)
        {
            Console.Error.WriteLine($"Drovnik needs a graphics driver with OpenGL 3.3 or newer: {e.Message}");
            return 1;
        }
        catch (ArgumentException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    /// <summary>As "-dvkWindow 1920x1080" asks.</summary>
    private static (int Width, int Height) WindowSize()
    {
        string[] sides = (CommandLine.Value("-dvkWindow") ?? "").Split('x');
        return sides.Length == 2 && int.TryParse(sides[0], out int width) && int.TryParse(sides[1], out int height) && width > 0 && height > 0
            ? (width, height)
            : (1280, 720);
    }
}

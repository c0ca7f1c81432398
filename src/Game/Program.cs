using System.Globalization;

namespace Drovnik;

public static class Program
{
    public static int Main(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        try
        {
            using WindowHost host = new("Drovnik");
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
}

/*
 * Starts the game and turns its outcome into an exit code: the host's own result, or 1 after a bad
 * option or an exception. Main checks the options, makes a headless or windowed host, fills it
 * with either a staged scene or the game, adds the capture if asked, and then runs the host until
 * it returns.
 */
namespace Drovnik;

public static class Program
{
    /// <summary>What the game understands. Staged scenes have options of their own, which nobody lists.</summary>
    private static readonly string[] Options =
    [
        "-dvkMap", "-dvkSize", "-dvkPlayers", "-dvkLevel", "-dvkForces", "-dvkTier", "-dvkWindow", "-dvkLang", "-dvkPerf",
        "-dvkShot", "-dvkShotDelay", "-dvkOffscreen", "-dvkQuit", "-dvkPort", "-dvkHeadless", DevStage.PicturesOption, StagedScene.Option,
        OnlineAddress.Option, EosOnline.FreshIdOption,
        .. DevAudit.Options, .. DevBench.Options, .. DevNetTest.Options, .. DevOnlineTest.Options, .. StagedScreen.Options, .. StagedMoment.Options,
    ];

    public static int Main(string[] args)
    {
        // These checks come before the host is made, so a faulty command line opens no window.
        if (CommandLine.Has("-dvkShot") && !DevCapture.Requested)
        {
            Console.Error.WriteLine("Option -dvkShot needs the name of the picture to write, such as picture.png");
            return 1;
        }
        if (CommandLine.Has(DevAudit.Option) && !DevAudit.Requested)
        {
            Console.Error.WriteLine($"Option {DevAudit.Option} needs the name of a scenario, such as economy");
            return 1;
        }

        using ErrorCount errors = new();
        try
        {
            using Host host = CommandLine.Has("-dvkHeadless") ? new HeadlessHost { FrameRate = new GameConfig().NetworkTickRate } : OpenWindow();
            // Stays null for a staged scene; the capture then gets no bootstrap and there is no
            // game to destroy at the end.
            SceneObject? game = null;
            if (StagedScene.Requested() is { } scene)
            {
                new SceneObject("Staged scene").Add(scene);
            }
            else
            {
                game = new SceneObject("Game");
                game.Add<GameBootstrap>();
                // Unknown options only cause a warning, and only in the normal game, since staged
                // scenes take unlisted ones.
                if (UnknownOptions(args) is { Length: > 0 } unknown)
                    Log.Warning("[Drovnik] Unknown options: " + unknown);
            }

            if (DevCapture.Requested)
                new SceneObject("Capture").Add(new DevCapture(game?.Get<GameBootstrap>(), errors));
            try
            {
                return host.Run();
            }
            finally
            {
                // Runs even if the host throws, and before the host is disposed at the end of the
                // outer block.
                game?.DestroyNow(); // it keeps what it could not save before
            }
        }
        catch (NoGraphicsException e)
        {
            Console.Error.WriteLine($"Drovnik needs a graphics driver with OpenGL 3.3 or newer: {e.Message}");
            return 1;
        }
        catch (UnknownSceneException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
        catch (Exception e)
        {
            // The two expected failures above print a short message; anything else is logged with
            // its exception.
            Log.Exception(e, "[Drovnik] The game had to close"); // into the player's log file too
            return 1;
        }
    }

    /// <summary>
    /// Case is ignored, so "-dvkmap" is known. "-5" and a lone "-" are no options, as no letter
    /// follows the dash. Except also drops repeats: an unknown word given twice is listed once.
    /// </summary>
    public static string UnknownOptions(IEnumerable<string> words) => string.Join(", ", words
        .Where(word => word.StartsWith('-') && char.IsLetter(word.TrimStart('-').FirstOrDefault()))
        .Except(Options, StringComparer.OrdinalIgnoreCase));

    private static WindowHost OpenWindow()
    {
        (int width, int height) = WindowSize();
        WindowHost host = new("Drovnik", width, height);
        host.KeepAtLeast(960, 540); // below that, no letter can be read
        return host;
    }

    /// <summary>As "-dvkWindow 1920x1080" asks.</summary>
    private static (int Width, int Height) WindowSize()
    {
        (int, int) usual = (1280, 720);
        // Without the option the usual size applies silently; only a malformed wish is warned
        // about.
        if (CommandLine.Value("-dvkWindow") is not { } wish)
            return usual;
        // Only a small x separates the sides: "1920X1080" stays one part and gives 1280 by 720, as
        // does "0x600".
        string[] sides = wish.Split('x');
        if (sides.Length == 2 && int.TryParse(sides[0], out int width) && int.TryParse(sides[1], out int height) && width > 0 && height > 0)
            return (width, height);
        Log.Warning($"[Drovnik] Option -dvkWindow takes a size such as 1920x1080, not '{wish}'");
        return usual;
    }
}

using System.Diagnostics;

namespace Drovnik.Bench;

/// <summary>
/// What the game itself does in the frames in which the guide opens and turns each page for the first time, beside those in
/// which the same page just plays. Whatever is painted in the frame that needs it shows up here: pictures, letters, texts.
/// </summary>
internal static class GuideMeter
{
    private const int FirstFrames = 2, TurnFrames = 12, SteadyFrames = 15;

    /// <param name="menuSeconds">For which the player stays in the menu before.</param>
    public static void Run(float menuSeconds)
    {
        using HeadlessHost host = new();
        Device.ScreenSize = new Vector2(1280f, 720f);
        GameBootstrap game = new SceneObject("Game").Add<GameBootstrap>();
        Frame(host);
        Console.WriteLine("Start: " + BootDiagnostics.Summary());
        for (int i = 0; i < 4; i++)
            Frame(host); // the curtain
        game.Screens!.OpenMainMenu();
        for (long start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < menuSeconds;)
            Frame(host);

        GuideScreen guide = game.Screens.Guide;
        List<double> turns = [];
        Console.WriteLine($"After {menuSeconds} s in the menu, milliseconds of the first {FirstFrames} frames, the longest of the turn, and a usual one:");
        game.Screens.OpenGuide(game.Screens.Menu);
        Measure("opening");
        while (guide.Page + 1 < guide.PageCount)
        {
            guide.Next();
            Measure($"page {guide.Page + 1,2}");
        }
        turns.Sort();
        Console.WriteLine($"Beyond a usual frame: median {turns[turns.Count / 2]:0.0} ms, worst {turns[^1]:0.0} ms");

        void Measure(string what)
        {
            double[] turn = [.. Enumerable.Range(0, TurnFrames).Select(_ => Frame(host))];
            while (guide.Turning)
                Frame(host);
            double usual = Enumerable.Range(0, SteadyFrames).Select(_ => Frame(host)).Order().ElementAt(SteadyFrames / 2);
            turns.Add(turn.Max() - usual);
            Console.WriteLine($"{what}: {string.Join(" ", turn.Take(FirstFrames).Select(time => $"{time,6:0.00}"))}  longest {turn.Max(),6:0.00}  usual {usual,6:0.00}");
        }
    }

    /// <summary>Milliseconds of one frame up to where the graphics card takes over.</summary>
    private static double Frame(HeadlessHost host)
    {
        long start = Stopwatch.GetTimestamp();
        host.Step(1f / 60f);
        SpriteAtlas.TakePainted();
        foreach (UiCanvas canvas in host.Scene.Rendering.Canvases)
            canvas.Build();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}

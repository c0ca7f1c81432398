using System.Collections;

namespace Drovnik;

/// <summary>
/// Turns the running game into a picture: "-dvkShot file.png", after "-dvkShotDelay" seconds, then with "-dvkQuit" the end.
/// <see cref="StagedMoment"/> sets up what is to be seen. "-dvkOffscreen" draws the main camera alone and says whether there is
/// anything in the picture. The seconds are the game's: they pass as fast as the machine allows, or in real time where another
/// game takes part.
/// </summary>
/// <param name="game">Null for a staged scene.</param>
/// <param name="errors">With any, the program ends with code 1.</param>
public sealed class DevCapture(GameBootstrap? game, ErrorCount errors) : Component
{
    private const float UsualDelay = 4f;
    private const float FrameSeconds = 1f / 30f;
    /// <summary>Some things on the screen take their final form only while they are being drawn.</summary>
    private const int FramesBefore = 2;
    private const int LeastWidth = 640, LeastHeight = 360;
    private const int BlankSpread = 12;

    /// <summary>The option is there and names a file.</summary>
    public static bool Requested => !string.IsNullOrEmpty(CommandLine.Value("-dvkShot"));

    /// <summary>Takes several pictures in place of the one, named after it, and tells whether all went well.</summary>
    public static Func<string, Action<bool>, IEnumerator>? Series { get; set; }

    protected override void Created()
    {
        if (!DevBench.Requested) // which measures frames as a player has them
            RunAhead(true);
        Run(Take(), onError: _ => Finish(written: false));
    }

    private static float Delay => CommandLine.Number("-dvkShotDelay") ?? UsualDelay;

    private IEnumerator Take()
    {
        bool written = false;
        if (Series is { } series)
        {
            yield return Wait.Seconds(Delay);
            yield return series(CommandLine.Value("-dvkShot")!, success => written = success);
        }
        else
        {
            yield return ShootMoment(game, success => written = success);
        }

        Finish(written);
    }

    private void Finish(bool written)
    {
        if (!CommandLine.Has("-dvkQuit"))
        {
            RunAhead(false);
            return;
        }

        if (written)
            Log.Info("[Drovnik] Capture complete, quitting.");
        Host.Quit(written ? errors.ExitCode : 1);
    }

    /// <summary>Waits for the moment that the command line asks for, and writes the picture that it names.</summary>
    public static IEnumerator ShootMoment(GameBootstrap? game, Action<bool> done)
    {
        StagedMoment? moment = game == null ? null : new StagedMoment(game);
        float seconds = Delay - FramesBefore * FrameSeconds;
        yield return moment?.LeadUp(seconds) ?? (object)Wait.Seconds(seconds);
        yield return moment?.Arrive();
        yield return Shoot(CommandLine.Value("-dvkShot")!, done);
        if (game?.Projectiles != null) // else the start has failed before there was any battle
            LogBattleState(game);
    }

    /// <summary>Lets the game run undrawn by a clock of its own, as fast as the machine allows; or as ever again.</summary>
    public static void RunAhead(bool ahead)
    {
        Host host = Host.Current!;
        host.FixedStep = ahead && !DevNetTest.Requested ? FrameSeconds : null;
        host.IsDrawing = !ahead;
    }

    /// <summary>Writes one picture of the running game, which may run undrawn before and after. Tells whether that went well.</summary>
    public static IEnumerator Shoot(string path, Action<bool> done)
    {
        Host host = Host.Current!;
        bool wasDrawing = host.IsDrawing;
        host.IsDrawing = true;
        SpriteAtlas.FinishPainting();
        for (int i = 0; i < FramesBefore; i++)
            yield return Wait.EndOfFrame;

        LogRenderState();
        if (CommandLine.Has("-dvkOffscreen"))
            done(CaptureOffscreen(path));
        else
        {
            host.Capture((pixels, width, height) => done(Write(path, pixels, width, height)));
            Log.Info($"[Drovnik] Screenshot requested at {path}");
            yield return Wait.EndOfFrame;
        }

        host.IsDrawing = wasDrawing;
    }

    /// <summary>Draws the main camera without the interface, tells whether the picture is blank, and writes it.</summary>
    /// <returns>Whether the file was written.</returns>
    public static bool CaptureOffscreen(string path)
    {
        if (Camera.Main is not { } camera)
        {
            Log.Error("[Drovnik] Offscreen capture failed: no main camera.");
            return false;
        }
        int width = Math.Max(LeastWidth, (int)Device.ScreenSize.X), height = Math.Max(LeastHeight, (int)Device.ScreenSize.Y);
        using RenderTarget target = new("Offscreen capture", width, height);
        RenderTarget? before = camera.Target;
        camera.Target = target;
        Color32[]? pixels = Host.Current?.Picture(camera);
        camera.Target = before;
        if (pixels == null)
            return false;
        Log.Info(Describe(pixels, width, height));
        if (!Write(path, pixels, width, height))
            return false;
        Log.Info($"[Drovnik] Offscreen capture written to {path}");
        return true;
    }

    /// <summary>Mean and range of every seventh pixel, and whether they differ enough to show something.</summary>
    public static string Describe(ReadOnlySpan<Color32> pixels, int width, int height)
    {
        long red = 0, green = 0, blue = 0;
        Color32 low = new(255, 255, 255), high = new(0, 0, 0);
        for (int i = 0; i < pixels.Length; i += 7)
        {
            Color32 c = pixels[i];
            red += c.R;
            green += c.G;
            blue += c.B;
            low = new(Math.Min(low.R, c.R), Math.Min(low.G, c.G), Math.Min(low.B, c.B));
            high = new(Math.Max(high.R, c.R), Math.Max(high.G, c.G), Math.Max(high.B, c.B));
        }
        int n = Math.Max(1, pixels.Length / 7);
        int spread = Math.Max(high.R - low.R, Math.Max(high.G - low.G, high.B - low.B));
        return $"[Drovnik] Offscreen render: {width}x{height} | mean=({red / n},{green / n},{blue / n})"
            + $" | range r[{low.R}-{high.R}] g[{low.G}-{high.G}] b[{low.B}-{high.B}]"
            + $" | spread={spread} => {(spread > BlankSpread ? "GEOMETRY RENDERED" : "BLANK IMAGE")}";
    }

    public static void LogRenderState()
    {
        RenderWorld world = Scene.Current.Rendering;
        GraphicsTier tier = GraphicsTiers.Detect();
        Log.Info($"[Drovnik] Render state | device={Device.GraphicsApi} | gpu={Device.GpuName} | quality={(int)tier} '{tier}' | cameras={world.CameraCount}"
            + $" | mainCamera={Camera.Main?.Owner.Name ?? "NULL"} | screen={Device.ScreenSize.X}x{Device.ScreenSize.Y} | renderers={world.RendererCount}");
    }

    private static void LogBattleState(GameBootstrap game)
    {
        string brain = game.EnemyAI is { } ai ? $"{ai.Difficulty} {ai.State} plan={ai.Posture} ({ai.PlanReason}) changes={ai.PlanChanges}" : "off";
        Log.Info($"[Drovnik] Battle state | allied={game.Units.AliveCount(Team.Player)}/{game.Units.TotalCount(Team.Player)}"
            + $" | hostile={game.Units.AliveCount(Team.Enemy)}/{game.Units.TotalCount(Team.Enemy)}"
            + $" | boltsInAir={game.Projectiles.ActiveCount} | hits={game.Projectiles.HitCount} | enemyAI={brain}");
    }

    private static bool Write(string path, Color32[]? pixels, int width, int height)
    {
        if (pixels == null)
        {
            Log.Error($"[Drovnik] No picture for {path}: nothing is drawn here.");
            return false;
        }
        try
        {
            new FileInfo(path).Directory?.Create();
            File.WriteAllBytes(path, Png.Encode(pixels, width, height));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[Drovnik] The picture can't be written: {e.Message}");
            return false;
        }
    }
}

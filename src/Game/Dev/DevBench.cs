/*
 * Runs the benchmark from start to end as one coroutine and logs its figures. Measure reads the
 * options, starts the sampler, stages the battle and runs TopUp beside itself, then measures the
 * steps one at a time, followed by the mortal windows and, if asked for, the maps. Stage must come
 * before BuildSteps, which copies the settings it finds. The static flags FreezeRenderScale and
 * PerfProbe.Immortal reach beyond this component, so Finish resets them both at the normal end and
 * after an exception.
 */
using System.Collections;

namespace Drovnik;

/// <summary>
/// "-dvkBench": stages a battle in the middle of the map and measures the running game while it switches off one cost of
/// the picture after the other. Each measurement is a line that begins with "[BENCH]"; the last one says "DONE".
/// </summary>
public sealed partial class DevBench : Component
{
    public static readonly string[] Options =
    [
        "-dvkBench", "-dvkBenchMaps", "-dvkBenchMortal", "-dvkBenchOnly", "-dvkBenchSeconds", "-dvkBenchSkip", "-dvkBenchUnits", "-dvkProfile",
    ];

    /// <summary>
    /// With the usual 10 seconds of measuring, a step takes about 13 in all.
    /// </summary>
    private const float SettleSeconds = 3f, MortalSeconds = 10f;
    private const int MortalWindows = 6, ProfiledWindow = 4;

    private readonly ErrorCount _errors = new();
    private DevStage _stage = null!;
    private PerfSampler _sampler = null!;
    private int _perSide = 70;
    private bool _topUp;

    public static bool Requested => CommandLine.Has("-dvkBench");

    /// <summary>Nothing else may change the render scale while it is being measured.</summary>
    public static bool FreezeRenderScale { get; private set; }

    protected override void Created()
    {
        if (Owner.Get<GameBootstrap>() is not { } game)
            return;
        _stage = new DevStage(game);
        Run(Measure(game), onError: _ => Finish());
    }

    protected override void Destroyed() => _errors.Dispose();

    private IEnumerator Measure(GameBootstrap game)
    {
        FreezeRenderScale = true;
        // The cast drops any fraction. Set before staging, because both the first wave and the
        // replacements go by it.
        _perSide = (int)Number("-dvkBenchUnits", 70, 4, 400);
        float seconds = Number("-dvkBenchSeconds", 10f, 3f, 60f);
        _sampler = Owner.Add<PerfSampler>();
        _sampler.LogEvery = 0f;
        _sampler.Begin();
        yield return Wait.Seconds(2.5f);

        Say($"device {Device.Model} | gpu {Device.GpuName} | api {Device.GraphicsApi} | {Device.ScreenSize.X:0}x{Device.ScreenSize.Y:0} | ram {Device.MemoryMegabytes}MB"
            + $" | cpu {Device.Processors}x{ProcessorMegahertz()}MHz | scale {Quality.RenderScale:0.00} | msaa {Quality.Samples} | version {Device.AppVersion}");
        MemoryReport("boot");
        // Held through the steps to keep the armies alike from one measurement to the next, unless
        // the option asks for losses there too.
        PerfProbe.Immortal = !CommandLine.Has("-dvkBenchMortal");
        yield return Stage(game);
        // Must be true before TopUp starts, or its loop ends at once. TopUp is started with Run
        // and not yielded, since yielding would wait for a loop that ends only when this flag is
        // cleared.
        _topUp = true;
        Run(TopUp(game));
        List<Step> steps = BuildSteps(game);
        yield return Wait.Seconds(6f);
        if (ProfileSeconds is { } profile)
            yield return CaptureProfile("base", Math.Clamp(profile, 2f, 30f));

        string[]? only = Names("-dvkBenchOnly"), skip = Names("-dvkBenchSkip");
        // "base" passes the only-list unasked, as the others are compared with it: "noFog,noHud"
        // runs base, noFog and noHud. The skip list can still take it out.
        foreach (Step step in steps)
            if ((only == null || step.Name == "base" || Lists(only, step.Name)) && !Lists(skip, step.Name))
                yield return MeasureStep(game, step, seconds);

        MemoryReport("battle");
        PerfProbe.Immortal = false;
        for (int window = 1; window <= MortalWindows; window++)
            yield return MeasureMortal(game, window);
        // Cleared before the tour, so that no new waves are sent onto the other maps.
        _topUp = false;
        if (CommandLine.Has("-dvkBenchMaps"))
            yield return MapCycle(game);
        Finish();
    }

    /// <summary>Also after an exception: whoever started the game waits for the closing line.</summary>
    private void Finish()
    {
        _topUp = PerfProbe.Immortal = FreezeRenderScale = false;
        Time.Scale = 1f;
        // Written before quitting, with the same counter that supplies the exit code.
        Say($"DONE errors {_errors.Value}");
        if (CommandLine.Has("-dvkQuit"))
            Host.Quit(_errors.ExitCode);
    }

    private IEnumerator MeasureStep(GameBootstrap game, Step step, float seconds)
    {
        step.On?.Invoke();
        yield return Wait.Seconds(SettleSeconds);
        // Resetting after the settling time keeps the jolt of the switch out of the figures.
        _sampler.ResetWindow();
        yield return Wait.Seconds(seconds);
        Say(step.Name.PadRight(14) + PerfSampler.Format(_sampler.Snapshot(reset: true)) + Armies(game));
        // Taken before anything is switched off, so it describes the full picture.
        if (step.Name == "base")
            Census(game, "base");
        step.Off?.Invoke();
        yield return null;
    }

    private IEnumerator MeasureMortal(GameBootstrap game, int window)
    {
        _sampler.ResetWindow();
        float left = MortalSeconds;
        if (window == ProfiledWindow && ProfileSeconds is { } profile)
        {
            // The capture's seconds come off the window's ten: 6 leaves 4, and the upper limit of
            // 8 leaves 2.
            profile = Math.Clamp(profile, 2f, 8f);
            yield return CaptureProfile("mortal", profile);
            left = MathF.Max(1f, left - profile);
        }
        yield return Wait.Seconds(left);
        Say($"mortal {window}".PadRight(14) + PerfSampler.Format(_sampler.Snapshot(reset: true)) + Armies(game) + $" retired {game.Units.RetiredCount}");
        // The label in the call names the window by hand and has to follow ProfiledWindow if that
        // changes.
        if (window == ProfiledWindow)
            Census(game, "mortal 4");
    }

    private static string Armies(GameBootstrap game) =>
        $" | alive {game.Units.AliveCount(Team.Player)}v{game.Units.AliveCount(Team.Enemy)} registry {game.Units.Count}";

    private static void Say(string line) => Log.Info("[BENCH] " + line);

    // ---- options

    private static float Number(string option, float usual, float least, float most) =>
        Math.Clamp(CommandLine.Number(option) ?? usual, least, most);

    /// <summary>
    /// Null without the option, which skips both captures; each caller sets its own limits.
    /// </summary>
    private static float? ProfileSeconds => CommandLine.Number("-dvkProfile");

    /// <summary>
    /// "noFog, ,noHud" gives two names. Null means that the option is absent: no restriction for
    /// the only-list, nothing left out for the skip list.
    /// </summary>
    private static string[]? Names(string option) =>
        CommandLine.Value(option)?.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    private static bool Lists(string[]? names, string step) => names?.Contains(step, StringComparer.OrdinalIgnoreCase) == true;

    /// <summary>0 where the system doesn't tell.</summary>
    private static int ProcessorMegahertz()
    {
        try
        {
            // Reads the first processor's line only: "cpu MHz : 2400.000" gives 2400. Where the
            // file doesn't exist, the IOException caught below leads to 0.
            string? line = File.ReadLines("/proc/cpuinfo").FirstOrDefault(l => l.StartsWith("cpu MHz", StringComparison.Ordinal));
            return line == null ? 0 : (int)float.Parse(line[(line.IndexOf(':') + 1)..]);
        }
        catch (Exception e) when (e is IOException or FormatException or UnauthorizedAccessException)
        {
            return 0;
        }
    }
}

using System.Text;

namespace Drovnik;

/// <summary>Times the phases in which the game starts, and shows the player which one failed.</summary>
public static class BootDiagnostics
{
    /// <summary>The phase that begins a new start.</summary>
    public const string FirstPhase = "player settings";

    /// <summary>Shorter phases count in the total only.</summary>
    private const double ReportedMs = 40;

    private static readonly List<(string Name, double Ms)> Phases = new(24);
    private static double _phaseStart;
    private static double _bootStart = -1;
    private static BootFailurePage? _page;

    public static string CurrentPhase { get; private set; } = "not started";

    /// <summary>Ends the current phase and begins the next.</summary>
    public static void SetPhase(string phase)
    {
        double now = Time.SinceStart;
        if (_bootStart < 0 || phase == FirstPhase)
        {
            Phases.Clear();
            _bootStart = now;
        }
        else
        {
            Phases.Add((CurrentPhase, (now - _phaseStart) * 1000));
        }

        _phaseStart = now;
        CurrentPhase = phase;
    }

    /// <summary>Ends the last phase and tells how long the start took.</summary>
    public static string Summary()
    {
        SetPhase("done");
        StringBuilder text = new();
        double total = 0;
        foreach ((string name, double ms) in Phases)
        {
            total += ms;
            if (ms >= ReportedMs)
                text.Append($"{name} {ms:0} ms, ");
        }

        text.Append($"build {total:0} ms, engine up {_bootStart * 1000:0} ms before it");
        return text.ToString();
    }

    /// <summary>Logs the failure of the current phase and shows it. Only the first failure gets a page.</summary>
    public static void ReportFailure(Exception failure)
    {
        Log.Error($"[Drovnik] Boot failed during phase '{CurrentPhase}': {failure}");
        if (_page.Exists())
            return;

        _page = new SceneObject("BootDiagnostics").Add<BootFailurePage>(page =>
        {
            page.Phase = CurrentPhase;
            page.Message = failure.GetType().Name + ": " + failure.Message;
            page.Stack = failure.StackTrace ?? "";
        });
    }
}

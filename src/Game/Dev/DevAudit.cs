using System.Collections;

namespace Drovnik;

/// <summary>
/// "-dvkAudit NAME" plays one scripted scenario in a skirmish of its own and reports what it measures, in lines that begin
/// with "[AUDIT]"; the last one says "DONE". At chosen moments it stands still for a picture, see <see cref="DevStage.Hold"/>.
/// </summary>
public sealed partial class DevAudit : Component
{
    public const string Option = "-dvkAudit";

    /// <summary>What only single scenarios read.</summary>
    public static readonly string[] Options = [Option, "-dvkSeats", "-dvkAuditSeconds"];

    private const int AmpleCredits = 100_000;

    private readonly ErrorCount _errors = new();
    private GameBootstrap _game = null!;
    private DevStage _stage = null!;
    private double _clockStart;

    /// <summary>The option is there and names something.</summary>
    public static bool Requested => !string.IsNullOrEmpty(CommandLine.Value(Option));

    protected override void Created()
    {
        if (Owner.Get<GameBootstrap>() is not { } game)
            return;
        (_game, _stage) = (game, new DevStage(game));
        Run(Play(CommandLine.Value(Option)!), onError: _ => Finish());
    }

    protected override void Destroyed() => _errors.Dispose();

    private IEnumerator Play(string name)
    {
        if (CommandLine.Has(DevStage.PicturesOption) || !Device.Draws)
            DevCapture.RunAhead(true); // nobody looks between the pictures
        PerfSampler sampler = Owner.Add<PerfSampler>();
        sampler.LogEvery = 10f;
        sampler.Begin();
        yield return Wait.Seconds(2.5f);

        Say($"device {Device.Model} | gpu {Device.GpuName} | {Device.ScreenSize.X:0}x{Device.ScreenSize.Y:0} | ram {Device.MemoryMegabytes}MB"
            + $" | version {Device.AppVersion} | rss {PerfSampler.ReadResidentMB()}MB");
        if (Scenario(name) is { } scenario)
            yield return scenario;
        else
            Say($"unknown mode {name}");
        Finish();
    }

    private IEnumerator? Scenario(string name) => name switch
    {
        "bars" => Bars(),
        "rally" => Rally(),
        "sortie" => Sortie(),
        "capture" => Capture(),
        "economy" => OpeningEconomy(),
        "zones" => Zones(),
        "staff" => StaffRound(),
        _ => null,
    };

    /// <summary>Also after an exception: whoever started the game waits for the closing line.</summary>
    private void Finish()
    {
        Say($"DONE errors {_errors.Value}, rss {PerfSampler.ReadResidentMB()}MB");
        if (CommandLine.Has("-dvkQuit"))
            Host.Quit(_errors.ExitCode);
        else
            DevCapture.RunAhead(false);
    }

    // ---- what the scenarios are told with

    private static void Say(string line) => Log.Info("[AUDIT] " + line);

    private static IEnumerator Hold(string name, float seconds) => DevStage.Hold(name, seconds, Say);

    /// <summary>The player against one machine side that does nothing by itself.</summary>
    private IEnumerator Begin(Army mine, Army theirs, int credits = AmpleCredits) =>
        _stage.Begin(_stage.Room("AUDIT", seats: 2, mine, theirs, AIDifficulty.Medium, credits), "an audit is being staged");

    private void LiftFog()
    {
        _game.Config.FogOfWar = false;
        _game.Fog.ResetForNewRound();
    }

    private void LookAt(Vector3 place, float zoom)
    {
        _game.CameraRig.SnapTo(place);
        _game.CameraRig.SnapZoom(zoom);
    }

    /// <summary>Seconds of game time since <see cref="StartClock"/>; it stands still during a hold.</summary>
    private float Clock => (float)(Time.NowExact - _clockStart);

    private void StartClock() => _clockStart = Time.NowExact;

    /// <summary>Until something has happened, or the clock shows that many seconds.</summary>
    private Wait Until(Func<bool> happened, float limit) => Wait.For(() => Clock >= limit || happened());

    private void PlacePower()
    {
        _stage.PlaceNear(BuildingKind.PowerPlant, Team.Player, _stage.At(0f, -26f));
        _stage.PlaceNear(BuildingKind.PowerPlant, Team.Player, _stage.At(14f, -26f));
    }

    /// <summary>Orders a unit from one of the player's factories and hands it over when it drives out; null after 90 seconds.</summary>
    private IEnumerator BuildOne(BuildingController factory, UnitKind kind, Action<UnitController?> done)
    {
        HashSet<int> known = [.. _game.Units.Of(factory.Team).Select(unit => unit.NetId)];
        UnitController? built = null;
        _game.Director.IssueProduce(factory, kind);
        StartClock();
        yield return Until(() =>
        {
            built = _game.Units.Of(factory.Team).FirstOrDefault(unit => !unit.IsDead && unit.Profile.Kind == kind && !known.Contains(unit.NetId));
            return built != null;
        }, 90f);

        _stage.StandDown(); // a new rival has roused the other side's army
        done(built);
    }

    private static string HealthOf(UnitController? unit) => Targeting.IsAlive(unit) ? $"{unit!.Health.Current:0}" : "destroyed";
}

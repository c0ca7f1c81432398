/*
 * Turns events of the match into flashes, sounds, minimap pings and ground markers for the local
 * player. The constructor subscribes the handlers, and from then on everything runs from those
 * events; nothing here is polled. Handlers for zones, buildings and progress stay silent unless
 * the round is running, while the barrage handler has its own conditions. The only state that
 * changes is the time of the last capture warning.
 */
namespace Drovnik;

/// <summary>Tells the player what happens to zones and buildings, and which barrages are under way.</summary>
public sealed class BattleNews
{
    /// <summary>Seconds between two warnings that a building is being captured.</summary>
    private const float CaptureAlertGap = 6f;

    private static readonly Color BarrageRing = new(1f, 0.2f, 0.15f, 0.9f);

    private readonly GameBootstrap _game;

    /// <summary>
    /// Starts at minus infinity so that the first warning passes: the time since then is infinite
    /// and never below the gap.
    /// </summary>
    private double _captureAlertAt = double.NegativeInfinity;

    /// <summary>
    /// Captures, Buildings, Powers and Progress must exist by now, as they are read at once. UI,
    /// Selection, Fog and Markers are read only when an event comes.
    /// </summary>
    public BattleNews(GameBootstrap game)
    {
        _game = game;
        game.Captures.Captured += OnZoneCaptured;
        game.Captures.PrizePaid += OnPrizePaid;
        game.Buildings.BuildingCaptured += OnBuildingCaptured;
        game.Buildings.BuildingDestroyed += OnBuildingDestroyed;
        game.Buildings.CaptureStarted += OnCaptureStarted;
        game.Powers.Started += OnBarrageStarted;
        game.Progress.Notice += OnProgress;
    }

    private bool Fighting => _game.Round == GameBootstrap.RoundState.Running;

    /// <summary>
    /// Index 0 gives A and 2 gives C. The cast matters, since the sum is an int and would be
    /// printed as 67.
    /// </summary>
    private static string ZoneLabel(CapturePoint zone) => Loc.F("point", (char)('A' + zone.Index));

    private void OnProgress(string line)
    {
        if (Fighting)
            _game.UI.Flash(line);
    }

    private void OnZoneCaptured(CapturePoint zone, Team side, int _)
    {
        if (!Fighting)
            return;

        string label = ZoneLabel(zone);
        // Two cases are told: the local side gains a zone, or loses one it held. A zone that
        // passes between others brings no news.
        if (side == _game.LocalTeam)
        {
            _game.UI.Flash(_game.Config.ZonePrizes
                ? Loc.F("flash.captured.prize", label, ZonePrizes.Describe(zone.Prize, _game.Config))
                : Loc.F("flash.captured", label), UIFactory.SelectionGreen);
        }
        else if (zone.FormerOwner == (int)_game.LocalTeam)
        {
            _game.UI.Flash(Loc.F("flash.lost", label, Names.Team(side)), UIFactory.HostileRed);
        }
    }

    private void OnPrizePaid(CapturePoint zone, Team side, int count)
    {
        // Only the garrison prize is told here, as its count is known once it is paid;
        // OnZoneCaptured has already described the prize.
        if (Fighting && side == _game.LocalTeam && zone.Prize == ZonePrize.Garrison)
            _game.UI.Flash(Loc.F("flash.zone.garrison", ZoneLabel(zone), count), UIFactory.SelectionGreen);
    }

    private void OnBuildingCaptured(BuildingController building, Team from, Team to)
    {
        if (!Fighting)
            return;

        string name = Names.Building(building.Profile.Kind);
        if (to == _game.LocalTeam)
        {
            _game.UI.Flash(Loc.F("hud.capture.taken", name), UIFactory.SelectionGreen);
            AudioDirector.CueFlat(SoundId.Complete, 0.9f);
        }
        else if (from == _game.LocalTeam)
        {
            TellOfLoss(building);
            // Done after the loss is told, so that the player doesn't keep a building selected
            // that now belongs to another side.
            if (_game.Selection.SelectedBuilding == building)
                _game.Selection.SelectBuilding(null);
        }
    }

    private void OnBuildingDestroyed(BuildingController building)
    {
        // Of the destroyed buildings only the player's own command centre is reported, with the
        // same text and ping as a captured one.
        if (Fighting && building.Team == _game.LocalTeam && building.Profile.Kind == BuildingKind.CommandCenter)
            TellOfLoss(building);
    }

    private void TellOfLoss(BuildingController building)
    {
        _game.UI.Flash(Loc.F("hud.capture.lost", Names.Building(building.Profile.Kind)), UIFactory.HostileRed);
        AudioDirector.CueFlat(SoundId.Alert, 0.9f);
        _game.UI.PingMinimap(building.Position, RTSUIManager.AlertPing);
    }

    private void OnCaptureStarted(BuildingController building, Team by)
    {
        // The gap is shared by all buildings: after a warning at 100 s, one at 104 s is dropped
        // and one at 106 s passes. Dropped ones don't move the time, so steady attacks can't put
        // off the next warning.
        if (!Fighting || building.Team != _game.LocalTeam || Time.UnscaledNow - _captureAlertAt < CaptureAlertGap)
            return;

        _captureAlertAt = Time.UnscaledNow;
        _game.UI.Flash(Loc.F("hud.capture.begun", Names.Building(building.Profile.Kind)), UIFactory.HostileRed);
        AudioDirector.CueFlat(SoundId.Alert, 0.8f);
        _game.UI.PingMinimap(building.Position, RTSUIManager.AlertPing);
    }

    private void OnBarrageStarted(Team side, Vector3 point)
    {
        if (side == _game.LocalTeam)
        {
            _game.UI.Flash(Loc.Get("hud.barrage.away"), UIFactory.Accent);
            return;
        }

        // A strike the player can't see stays secret. Without fog for his side there is nothing to
        // hide, and the code goes on.
        if (_game.Fog.Of(_game.LocalTeam) is { } sight && !sight.IsVisible(point))
            return;

        // A side that is already out gets no flash or alarm, but still the ring on the ground.
        if (_game.StillStanding(_game.LocalTeam))
        {
            _game.UI.Flash(Loc.Get("hud.barrage.incoming"), UIFactory.HostileRed);
            AudioDirector.CueFlat(SoundId.Alert);
        }

        // Takes twice the radius as its size, and stays one second longer than the warning time.
        _game.Markers.Spawn(point, _game.Config.BarrageRadius * 2f, _game.Config.BarrageWarningSeconds + 1f, BarrageRing);
    }
}

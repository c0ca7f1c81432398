namespace Drovnik;

/// <summary>Connects the overlay, the controls and the match, and tells the player what happens in it.</summary>
public sealed partial class GameBootstrap
{
    private static readonly Color BarrageRing = new(1f, 0.2f, 0.15f, 0.9f);

    private void WireInput()
    {
        Input = CreateChild<RTSInputRouter>("Input");
        Input.Initialize(Config, CameraRig, Selection, UI, Markers, Map.Height);
        Input.SetDirector(Director);
        Input.SetLocalTeam(LocalTeam);
        RTSTouchInput touch = Input.Owner.Add<RTSTouchInput>();
        touch.Handler = Input;
        touch.Config = Config;

        Units.UnitDied += _ => UI.MarkUnits();
        UI.SelectAllRequested += Selection.SelectArmy;
        UI.ClearRequested += Input.LetGoOfEverything;
        UI.BindSelection(Selection);
        UI.GroupPressed += Input.OnControlGroup;
        UI.BoxModeChanged += on => touch.BoxSelectMode = on;
        Selection.Changed += RefreshSelectionReadout;
        Selection.SetBuildings(Buildings);
        Selection.SetFog(Fog);
        Selection.BuildingChanged += UI.SetSelectedBuilding;
        Selection.BuildingChanged += RallyPaths.Show;
        Input.SetPlacement(Placement);
        Input.SetResources(Resources);

        UI.BindBase(Buildings, Placement, ReserveOf(LocalTeam), Map.Height, Units, CameraRig, LocalTeam, Fog);
        UI.SetMinimapGround(Map.GroundColourAt);
        UI.BindEconomy(Economy, Resources);
        UI.ResumeConstructionRequested += OnResumeConstruction;
        UI.CancelConstructionRequested += OnCancelConstruction;
        UI.BuildRequested += OnBuildRequested;
        UI.PlacementConfirmRequested += OnPlacementConfirmed;
        UI.PlacementRotateRequested += Placement.Rotate;
        UI.PlacementCancelRequested += Placement.Cancel;
        UI.ProduceRequested += OnProduceRequested;
        UI.CancelProductionRequested += OnCancelProduction;
        UI.CancelQueueItemRequested += OnCancelQueueItem;
        UI.CameraJumpRequested += CameraRig.EaseTo;
        UI.BuildDeckRequested += OnBuildDeckRequested;
        UI.StopRequested += OnStopRequested;
        UI.HoldFireRequested += OnHoldFireRequested;
        UI.RallyModeRequested += OnRallyModeRequested;
        UI.VerbRequested += OnVerbRequested;
        UI.BuildQueueRemoveRequested += OnBuildQueueRemoveRequested;

        Captures.Captured += OnZoneCaptured;
        Captures.BindPrizes(Economy, Popups, Effects, ZoneDeploy, HomeOf);
        Captures.PrizePaid += OnPrizePaid;
        Buildings.BuildingCaptured += OnBuildingCaptured;
        Buildings.CaptureStarted += OnCaptureStarted;
        RefreshSelectionReadout();
    }

    private void OnZoneCaptured(CapturePoint zone, Team side, int previous)
    {
        if (Round != RoundState.Running)
            return;

        string label = ZoneLabel(zone);
        if (side == LocalTeam)
        {
            UI.Flash(Config.ZonePrizes
                ? Loc.F("flash.captured.prize", label, ZonePrizes.Describe(zone.Prize, Config))
                : Loc.F("flash.captured", label), UIFactory.SelectionGreen);
        }
        else if (previous == (int)LocalTeam)
        {
            UI.Flash(Loc.F("flash.lost", label, Names.Team(side)), UIFactory.HostileRed);
        }
    }

    private void OnPrizePaid(CapturePoint zone, Team side, int count)
    {
        if (Round == RoundState.Running && side == LocalTeam && zone.Prize == ZonePrize.Garrison)
            UI.Flash(Loc.F("flash.zone.garrison", ZoneLabel(zone), count), UIFactory.SelectionGreen);
    }

    private void OnStrikeRequested()
    {
        if (!Powers.Ready(LocalTeam))
        {
            AudioDirector.CueFlat(SoundId.Deny);
            return;
        }

        Input.SetVerb(PendingVerb.Barrage);
        if (Input.Verb == PendingVerb.Barrage)
            UI.Flash(Loc.Get("hud.barrage.pick"), UIFactory.Accent);
    }

    private void OnBarrageStarted(Team side, Vector3 point)
    {
        if (side == LocalTeam)
        {
            UI.Flash(Loc.Get("hud.barrage.away"), UIFactory.Accent);
            return;
        }

        if (Fog.Of(LocalTeam) is { } sight && !sight.IsVisible(point))
            return;

        UI.Flash(Loc.Get("hud.barrage.incoming"), UIFactory.HostileRed);
        AudioDirector.CueFlat(SoundId.Alert);
        Markers.Spawn(point, Config.BarrageRadius * 2f, Config.BarrageWarningSeconds + 1f, BarrageRing);
    }

    private static string ZoneLabel(CapturePoint zone) => Loc.F("point", (char)('A' + zone.Index));
}

namespace Drovnik;

/// <summary>Turns what the player asks for on the overlay into orders, and holds the rule of production.</summary>
public sealed partial class GameBootstrap
{
    private const float CaptureAlertGap = 6f;

    private double _captureAlertAt = -99;

    private void OnBuildRequested(BuildingKind kind)
    {
        if (!Config.BaseBuilding || Round != RoundState.Running)
            return;

        Input.NotePlayerAction();
        if (Placement.IsActive && Placement.Kind == kind)
        {
            Placement.Cancel();
            return;
        }

        UnitController? builder = SelectedBuilder()
            ?? ConstructionCorps.FindFree(Units, Buildings, LocalTeam, HomeOf(LocalTeam));
        Selection.SelectBuilding(null);
        if (!Placement.Begin(kind, builder) || InSight(Placement.Position))
            return;

        Placement.MoveToRoomNear(CameraRig.Focus);
        if (!InSight(Placement.Position))
            Placement.MoveTo(CameraRig.Focus);
    }

    /// <summary>Whether the player sees the point: on the screen, and not under the interface.</summary>
    private bool InSight(Vector3 point)
    {
        if (CameraRig.Camera is not { } camera)
            return true;

        Vector3 place = camera.WorldToScreen(point);
        Vector2 onScreen = new(place.X, place.Y);
        return place.Z > 0f && new Rect(0f, 0f, camera.PixelSize.X, camera.PixelSize.Y).Contains(onScreen) && !Input.IsPointerOverUI(onScreen);
    }

    private void OnBuildDeckRequested()
    {
        if (!Config.BaseBuilding)
            return;

        Input.NotePlayerAction();
        UI.PinBuildDeck(true);
    }

    private void OnStopRequested()
    {
        if (!Input.OrdersEnabled)
            return;

        Input.NotePlayerAction();
        Director.IssueStop(Selection.Selected);
        RefreshSelectionReadout();
    }

    private void OnHoldFireRequested(bool hold)
    {
        if (!Input.OrdersEnabled)
            return;

        Input.NotePlayerAction();
        Director.IssueHoldFire(Selection.Selected, hold);
        RefreshSelectionReadout();
    }

    private void OnVerbRequested(PendingVerb verb)
    {
        if (!Input.OrdersEnabled)
            return;

        Input.NotePlayerAction();
        Input.SetVerb(verb);
    }

    private void OnBuildQueueRemoveRequested(int index)
    {
        if (!Input.OrdersEnabled || Selection.Count != 1)
            return;

        Input.NotePlayerAction();
        Director.IssueEditBuildQueue(Selection.Selected[0], index, moveUp: false);
    }

    private void OnRallyModeRequested()
    {
        if (Selection.SelectedBuilding is not { IsAlive: true } building || !Input.OrdersEnabled)
            return;

        Input.NotePlayerAction();
        bool attack = building.RallyMode == RallyMode.Move;
        Director.IssueRallyMode(building, attack ? RallyMode.AttackMove : RallyMode.Move);
        UI.Flash(Loc.Get(attack ? "hud.rally.mode.attack" : "hud.rally.mode.move"));
        UI.RefreshDeck();
    }

    private void OnPlacementConfirmed()
    {
        if (!Placement.IsActive)
            return;

        if (Placement.Status != PlacementStatus.Ok)
        {
            UI.Flash(Placement.StatusText);
            return;
        }

        Director.IssuePlaceBuilding(Placement.Kind, Placement.Position, Placement.Yaw, Placement.Builder);
        Placement.Cancel();
    }

    private void OnProduceRequested(UnitKind kind)
    {
        Input.NotePlayerAction();
        Director.IssueProduce(Selection.SelectedBuilding, kind);
    }

    private void OnCancelProduction()
    {
        if (Selection.SelectedBuilding is { } building)
            Director.IssueCancelQueueItem(building, building.Production.Count - 1);
    }

    private void OnCancelQueueItem(int index)
    {
        if (Selection.SelectedBuilding is not { } building)
            return;

        Input.NotePlayerAction();
        Director.IssueCancelQueueItem(building, index);
    }

    private void OnResumeConstruction()
    {
        if (Selection.SelectedBuilding is not { ConstructionPaused: true } site)
            return;

        Input.NotePlayerAction();
        Director.IssueResumeConstruction(site);
    }

    private void OnCancelConstruction()
    {
        if (Selection.SelectedBuilding is not { State: BuildingState.UnderConstruction } site)
            return;

        Input.NotePlayerAction();
        Director.IssueCancelConstruction(site);
    }

    private UnitController? SelectedBuilder()
    {
        foreach (UnitController unit in Selection.Selected)
        {
            if (ConstructionCorps.CanBuild(unit))
                return unit;
        }

        return null;
    }

    public string RequestProduction(BuildingController? building, UnitKind kind) => RequestProduction(LocalTeam, building, kind);

    /// <summary>Pays for a unit and queues it. Returns why not, or an empty text.</summary>
    public string RequestProduction(Team side, BuildingController? building, UnitKind kind)
    {
        if (building is null)
            return Loc.Get("hud.nothing");
        if (Round != RoundState.Running)
            return Loc.Get("hud.round.over");

        if (!Purchases.QueueUnit(kind, side, building, Buildings, Economy, ReserveOf(side), out string reason) && side == LocalTeam)
            UI.Flash(reason);
        return reason;
    }

    private void OnBuildingCaptured(BuildingController building, Team from, Team to)
    {
        if (Round != RoundState.Running)
            return;

        string name = Names.Building(building.Profile.Kind);
        if (to == LocalTeam)
        {
            UI.Flash(Loc.F("hud.capture.taken", name), UIFactory.SelectionGreen);
            AudioDirector.CueFlat(SoundId.Complete, 0.9f);
        }
        else if (from == LocalTeam)
        {
            UI.Flash(Loc.F("hud.capture.lost", name), UIFactory.HostileRed);
            AudioDirector.CueFlat(SoundId.Alert, 0.9f);
            UI.PingMinimap(building.Position, RTSUIManager.AlertPing);
            if (Selection.SelectedBuilding == building)
                Selection.SelectBuilding(null);
        }
    }

    private void OnCaptureStarted(BuildingController building, Team by)
    {
        if (Round != RoundState.Running || building.Team != LocalTeam || Time.UnscaledNow - _captureAlertAt < CaptureAlertGap)
            return;

        _captureAlertAt = Time.UnscaledNow;
        UI.Flash(Loc.F("hud.capture.begun", Names.Building(building.Profile.Kind)), UIFactory.HostileRed);
        AudioDirector.CueFlat(SoundId.Alert, 0.8f);
        UI.PingMinimap(building.Position, RTSUIManager.AlertPing);
    }
}

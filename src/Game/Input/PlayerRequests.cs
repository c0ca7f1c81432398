/*
 * Binds the overlay's request events to handlers that pass each wish on to the selection, the
 * placement, the input router or the director. A typical handler checks that the request applies
 * now, calls NotePlayerAction, then issues through the director. Only the game is kept here:
 * selection, placement and verb are looked up at each call, so a handler acts on what holds when
 * the button is pressed. A new building takes two requests, BeginPlacement to start and
 * ConfirmPlacement to give the order.
 */
namespace Drovnik;

/// <summary>
/// Answers the overlay's buttons: turns what the player asks for into orders, as far as it makes sense right now.
/// </summary>
public sealed class PlayerRequests
{
    private readonly GameBootstrap _game;

    public PlayerRequests(GameBootstrap game)
    {
        _game = game;
        RTSUIManager ui = game.UI;

        // A method group keeps the object it was taken from, so the router, the placement and the
        // camera rig must exist by now, and replacing one later would leave its events with the
        // old one.
        ui.SelectAllRequested += CallArmy;
        ui.ClearRequested += Input.LetGoOfEverything;
        ui.GroupPressed += Input.OnControlGroup;
        ui.CameraJumpRequested += game.CameraRig.EaseTo;
        ui.StopRequested += Stop;
        ui.HoldFireRequested += HoldFire;
        ui.VerbRequested += Arm;
        ui.StrikeRequested += AimBarrage;
        ui.PauseRequested += Pause;

        ui.BuildModeRequested += () => Selection.SelectBuilding(null);
        ui.BuildDeckRequested += ShowBuildDeck;
        ui.BuildRequested += BeginPlacement;
        ui.PlacementConfirmRequested += ConfirmPlacement;
        ui.PlacementRotateRequested += Placement.Rotate;
        ui.PlacementCancelRequested += Placement.Cancel;
        ui.ResumeConstructionRequested += ResumeConstruction;
        ui.CancelConstructionRequested += CancelConstruction;
        ui.BuildQueueRemoveRequested += RemoveFromBuildQueue;

        ui.ProduceRequested += Produce;
        ui.CancelProductionRequested += CancelNewestItem;
        ui.CancelQueueItemRequested += CancelQueueItem;
        ui.RallyModeRequested += SwitchRallyMode;
    }

    private SelectionManager Selection => _game.Selection;
    private BuildingPlacement Placement => _game.Placement;
    private MatchDirector Director => _game.Director;
    private RTSInputRouter Input => _game.Input;

    public void Pause() => _game.Screens?.OpenPause();

    // ---- units

    private void CallArmy()
    {
        Placement.Cancel();
        Selection.SelectArmy();
    }

    private void Stop()
    {
        if (!Input.OrdersEnabled)
            return;

        Input.NotePlayerAction();
        Director.IssueStop(Selection.Selected);
        _game.RefreshSelectionReadout();
    }

    private void HoldFire(bool hold)
    {
        if (!Input.OrdersEnabled)
            return;

        Input.NotePlayerAction();
        Director.IssueHoldFire(Selection.Selected, hold);
        _game.RefreshSelectionReadout();
    }

    private void Arm(PendingVerb verb)
    {
        if (!Input.OrdersEnabled)
            return;

        Input.NotePlayerAction();
        Input.SetVerb(verb);
    }

    private void AimBarrage()
    {
        // This verb depends on the team's powers, not on the selection. Until they are ready the
        // press gets only the refusing sound, and a placement or armed verb stays as it is.
        if (!_game.Powers.Ready(_game.LocalTeam))
        {
            AudioDirector.CueFlat(SoundId.Deny);
            return;
        }

        Placement.Cancel();
        Input.SetVerb(PendingVerb.Barrage);
        // The verb is read back, so the hint to pick a target shows only when the barrage is
        // really armed.
        if (Input.Verb == PendingVerb.Barrage)
            _game.UI.Flash(Loc.Get("hud.barrage.pick"), UIFactory.Accent);
    }

    // ---- building

    private void ShowBuildDeck()
    {
        if (!_game.Config.BaseBuilding)
            return;

        Input.NotePlayerAction();
        Placement.Cancel();
        _game.UI.PinBuildDeck(true);
    }

    /// <summary>A second press on the card of the building that is being placed puts it away.</summary>
    private void BeginPlacement(BuildingKind kind)
    {
        if (!_game.Config.BaseBuilding || _game.Round != GameBootstrap.RoundState.Running)
            return;

        Input.NotePlayerAction();
        if (Placement.IsActive && Placement.Kind == kind)
        {
            Placement.Cancel();
            return;
        }

        // The first selected unit that can build goes before a free one that the corps finds. The
        // search reads the selection, so it runs before SelectBuilding touches it.
        UnitController? builder = SelectedBuilder()
            ?? ConstructionCorps.FindFree(_game.Units, _game.Buildings, _game.LocalTeam, _game.HomeOf(_game.LocalTeam));
        Selection.SelectBuilding(null);
        if (!Placement.Begin(kind, builder) || InSight(Placement.Position))
            return;

        Placement.MoveToRoomNear(_game.CameraRig.Focus);
        // Room near the focus may still lie off screen or under a panel. Then being visible counts
        // for more than having room, and ConfirmPlacement checks the status later.
        if (!InSight(Placement.Position))
            Placement.MoveTo(_game.CameraRig.Focus);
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

    /// <summary>Whether the player sees the point: on the screen, and not under the interface.</summary>
    private bool InSight(Vector3 point)
    {
        if (_game.CameraRig.Camera is not { } camera)
            return true;

        Vector3 place = camera.WorldToScreen(point);
        Vector2 onScreen = new(place.X, place.Y);
        // A point behind the camera can still project to pixels inside the screen, hence the test
        // of Z as well.
        return place.Z > 0f && new Rect(0f, 0f, camera.PixelSize.X, camera.PixelSize.Y).Contains(onScreen)
            && !Input.IsPointerOverUI(onScreen);
    }

    /// <summary>Orders the building where it is being placed, or says why it can't stand there.</summary>
    public void ConfirmPlacement()
    {
        if (!Placement.IsActive)
            return;

        // A refused spot only shows its reason; the placement stays active, so the player can move
        // it and confirm again.
        if (Placement.Status != PlacementStatus.Ok)
        {
            _game.UI.Flash(Placement.StatusText);
            return;
        }

        // To a guest every builder looks free; the host knows who is.
        UnitController? builder = _game.IsMirror ? SelectedBuilder() : Placement.Builder;
        Director.IssuePlaceBuilding(Placement.Kind, Placement.Position, Placement.Yaw, builder);
        // Comes last, because the order above reads kind, position and yaw from the placement.
        Placement.Cancel();
    }

    /// <summary>The selected site, or the next one of the selected builder, who then goes on with all that he has queued.</summary>
    private void ResumeConstruction()
    {
        // A selected building goes before the queue, which is read only when exactly one unit is
        // selected. The pattern below also drops null, so an empty queue ends here, as does a site
        // that isn't paused.
        BuildingController? next = Selection.Count == 1 ? Selection.Selected[0].BuildQueue?.Queue.FirstOrDefault() : null;
        if ((Selection.SelectedBuilding ?? next) is not { ConstructionPaused: true } site)
            return;

        Input.NotePlayerAction();
        Director.IssueResumeConstruction(site, Selection.Selected);
    }

    private void CancelConstruction()
    {
        if (Selection.SelectedBuilding is not { State: BuildingState.UnderConstruction } site)
            return;

        Input.NotePlayerAction();
        Director.IssueCancelConstruction(site);
    }

    private void RemoveFromBuildQueue(int index)
    {
        // The index points into one unit's queue, so with none or several selected it would have
        // no clear meaning.
        if (!Input.OrdersEnabled || Selection.Count != 1)
            return;

        Input.NotePlayerAction();
        Director.IssueEditBuildQueue(Selection.Selected[0], index, moveUp: false);
    }

    // ---- production

    private void Produce(UnitKind kind)
    {
        Input.NotePlayerAction();
        Director.IssueProduce(Selection.SelectedBuilding, kind);
    }

    private void CancelNewestItem()
    {
        if (Selection.SelectedBuilding is { } building)
            Director.IssueCancelQueueItem(building, building.Production.Count - 1);
    }

    private void CancelQueueItem(int index)
    {
        if (Selection.SelectedBuilding is not { } building)
            return;

        Input.NotePlayerAction();
        Director.IssueCancelQueueItem(building, index);
    }

    private void SwitchRallyMode()
    {
        if (Selection.SelectedBuilding is not { IsAlive: true } building || !Input.OrdersEnabled)
            return;

        Input.NotePlayerAction();
        // The mode to switch to, not the present one: Move gives AttackMove, and anything else
        // gives Move.
        bool attack = building.RallyMode == RallyMode.Move;
        Director.IssueRallyMode(building, attack ? RallyMode.AttackMove : RallyMode.Move);
        _game.UI.Flash(Loc.Get(attack ? "hud.rally.mode.attack" : "hud.rally.mode.move"));
        _game.UI.RefreshDeck();
    }
}

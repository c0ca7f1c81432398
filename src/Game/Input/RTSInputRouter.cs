/*
 * Turns the gestures reported to it into selections, camera moves, moves of the ghost and orders.
 * A tap goes to the first that wants it: a running placement, then an armed verb, then the unit or
 * building under it, then the ground. A drag is assigned when it begins: _drag holds the choice,
 * and the updates and the end follow it, even if the placement ends in between. Initialize must
 * come before the first gesture, because camera and selection are used without a null check, while
 * the interface, the ground and what the setters bring may be null.
 */
namespace Drovnik;

/// <summary>
/// Gives gestures their meaning: selection, camera, the ghost of a building, or an order. It executes no order itself;
/// the match director does, or sends it to the host.
/// </summary>
public sealed partial class RTSInputRouter : Component, IRTSGestureHandler
{
    private enum Drag { None, Box, Ghost }

    private GameConfig? _config;
    private RTSCameraController _camera = null!;
    private SelectionManager _selection = null!;
    private RTSUIManager? _ui;
    private OrderMarkerPool? _markers;
    private BuildingPlacement? _placement;
    private HeightField? _ground;
    private MatchDirector? _director;
    private ResourceMap? _resources;
    private PlayerRequests? _requests;
    private Team _localTeam;

    /// <summary>
    /// Own unit whose next tap may count as the second. A second tap sets it back to null, and so
    /// does a tap that gets past the own units to a building, a foreign unit or the ground.
    /// </summary>
    private UnitController? _lastTapped;
    /// <summary>
    /// Negative infinity makes the time since then infinite, so the first tap or key can't pass for
    /// a second one.
    /// </summary>
    private double _lastTapTime = double.NegativeInfinity, _lastGroupTime = double.NegativeInfinity;
    private int _lastGroup = -1;

    /// <summary>What a drag draws or moves; none while it moves the view.</summary>
    private Drag _drag;

    /// <summary>Whether the player did anything in this round.</summary>
    public bool PlayerActed { get; private set; }

    /// <summary>Off while a screen is open or no round runs: one can look and select, but not command.</summary>
    public bool OrdersEnabled { get; set; } = true;

    /// <summary>The order that waits for its target.</summary>
    public PendingVerb Verb { get; private set; }

    /// <summary>
    /// Without a ground the points come from the camera's flat plane, and without an interface no
    /// press counts as being over it.
    /// </summary>
    public void Initialize(GameConfig config, RTSCameraController camera, SelectionManager selection, RTSUIManager? ui,
        OrderMarkerPool? markers, HeightField? ground)
    {
        (_config, _camera, _selection, _ui, _markers, _ground) = (config, camera, selection, ui, markers, ground);
    }

    public void SetDirector(MatchDirector? director) => _director = director;
    public void SetLocalTeam(Team team) => _localTeam = team;
    /// <summary>
    /// Null makes Placing false, so taps select and command again.
    /// </summary>
    public void SetPlacement(BuildingPlacement? placement) => _placement = placement;
    public void SetResources(ResourceMap? resources) => _resources = resources;
    public void SetRequests(PlayerRequests? requests) => _requests = requests;

    public void NotePlayerAction() => PlayerActed = true;
    public void ResetPlayerActed() => PlayerActed = false;

    /// <summary>Arms the verb, or disarms it when it is armed already.</summary>
    public void SetVerb(PendingVerb verb)
    {
        // SetVerb(None) disarms in either case: an armed verb is replaced by None, and None stays
        // None.
        Verb = Verb == verb ? PendingVerb.None : verb;
        _ui?.SetPendingVerb(Verb);
    }

    public void ClearVerb()
    {
        // Handing the armed verb to SetVerb a second time turns it to None and tells the
        // interface; with none armed, the interface isn't called.
        if (Verb != PendingVerb.None)
            SetVerb(Verb);
    }

    // ---- taps

    public void OnTap(Vector2 screenPosition)
    {
        PlayerActed = true;
        // Must come first: while a ghost is out, a tap builds or moves it and selects nothing.
        if (Placing)
        {
            TapWhilePlacing(screenPosition);
            return;
        }
        // Picked before the verb is tried, because the verb may want the unit as its target. An
        // own unit under an armed verb is therefore offered to it before it can be selected.
        UnitController? unit = _selection.PickAny(screenPosition);
        if (TryFinishVerb(screenPosition, unit))
            return;
        // Asks again with a reach of 0.07 inch, but at least 14 pixels. A unit that is still found
        // is treated as tapped; with null the tap goes on to the building.
        if (unit != null && IsMeantForBuilding(screenPosition, unit))
            unit = _selection.PickAny(screenPosition, Device.Pixels(0.07f, atLeast: 14f));
        if (unit != null && unit.Team == _localTeam)
        {
            TapOwnUnit(unit);
            return;
        }
        // From here on the unit is null or foreign. A tap elsewhere breaks the pair, so the next
        // tap on the same unit selects it alone.
        _lastTapped = null;
        // With units selected, a foreign unit goes before a building behind it. With none selected
        // it is no target, and the building under the tap is tried.
        bool meansEnemy = unit != null && _selection.Count > 0;
        if (!meansEnemy && TapBuilding(screenPosition))
            return;
        // With no unit selected, the tap may still set a rally point; only when that fails is
        // everything let go.
        if (_selection.Count > 0)
            TapWithUnits(screenPosition, unit);
        else if (!TrySetRallyPoint(screenPosition))
            LetGoOfEverything();
    }

    /// <summary>A mouse points better than a finger: who commands units and clicks on a building doesn't mean the unit beside it.</summary>
    private bool IsMeantForBuilding(Vector2 screenPosition, UnitController unit) =>
        unit.Team == _localTeam && !IsSecondTap(unit) && _selection.Count > 0 && Input.Touches.Count == 0
        && (_selection.PickBuilding(screenPosition) ?? _selection.PickHostileBuilding(screenPosition)) != null;

    /// <summary>
    /// Changes nothing, because one tap may ask twice, here and in TapOwnUnit. After 0.39 seconds a
    /// tap still counts as the second, after 0.4 no more.
    /// </summary>
    private bool IsSecondTap(UnitController unit) => unit == _lastTapped && Time.UnscaledNow - _lastTapTime < RTSTouchInput.DoubleTapSeconds;

    /// <summary>Once selects it alone, twice all of its kind on the screen.</summary>
    private void TapOwnUnit(UnitController unit)
    {
        if (IsSecondTap(unit))
        {
            _selection.SelectKindOnScreen(unit);
            // Forgotten, so that a third quick tap selects this unit alone again.
            _lastTapped = null;
            return;
        }
        _selection.SelectOnly(unit);
        (_lastTapped, _lastTapTime) = (unit, Time.UnscaledNow);
    }

    /// <summary>
    /// True means that the tap is used up. An own building uses it up in either case; a hostile one
    /// only when AttackOrCapture takes it.
    /// </summary>
    private bool TapBuilding(Vector2 screenPosition)
    {
        if (_selection.PickBuilding(screenPosition) is { } own)
        {
            // The building is selected only when no dozers were sent to it.
            if (!TrySendDozers(own))
                _selection.SelectBuilding(own);
            return true;
        }
        // Without selected units, false lets OnTap go on to the rally point.
        return _selection.Count > 0 && AttackOrCapture(_selection.PickHostileBuilding(screenPosition));
    }

    private void TapWithUnits(Vector2 screenPosition, UnitController? foreign)
    {
        // A foreign unit that can't be given as a target doesn't swallow the tap: the units go to
        // the place instead.
        if (foreign == null || !IssueAttackOrder(foreign))
            SendTo(screenPosition);
    }

    /// <summary>Nothing is placed, selected, armed or on offer any more.</summary>
    public void LetGoOfEverything()
    {
        _placement?.Cancel();
        _selection.ClearSelection();
        ClearVerb();
        _ui?.PinBuildDeck(false);
    }

    /// <summary>
    /// Unlike OnTap it selects nothing: with units selected every tap is tried as an order, and the
    /// ground comes last.
    /// </summary>
    public void OnSecondaryTap(Vector2 screenPosition)
    {
        PlayerActed = true;
        if (Placing)
        {
            SecondaryTapWhilePlacing(screenPosition);
            return;
        }
        if (Verb != PendingVerb.None)
        {
            ClearVerb(); // and nothing else: the army stays, and so does a rally path as far as it is laid
            return;
        }
        if (_selection.Count == 0)
        {
            // The result doesn't matter here: a tap that sets no rally point leaves the selection
            // as it is.
            TrySetRallyPoint(screenPosition);
            return;
        }
        // Asks for hostile units only, so an own unit in the way doesn't catch the order.
        UnitController? hostile = _selection.PickHostile(screenPosition);
        if (hostile != null && IssueAttackOrder(hostile))
            return;
        // An own building is tried only where no hostile unit was found. If the attack on one was
        // refused, the tap goes on to a hostile building or the ground.
        if (hostile == null && _selection.PickBuilding(screenPosition) is { } own && (TrySendDozers(own) || TryRepair(own)))
            return;
        if (!AttackOrCapture(_selection.PickHostileBuilding(screenPosition)))
            SendTo(screenPosition);
    }

    // ---- ground

    /// <summary>A point on which units can stand: one in the sea is moved to the nearest land on their way.</summary>
    private bool TryGroundPoint(Vector2 screenPosition, out Vector3 point)
    {
        if (!TryAnyGroundPoint(screenPosition, out point))
            return false;
        // Without a height field nothing is known of the sea, and the point is taken as it is.
        if (_ground == null || _ground.IsWalkable(point.X, point.Z, 0.4f))
            return true;
        // The way to land starts at the middle of the selected units. With none selected, or a
        // middle less than 1 from the world's origin, it starts where the camera looks: (0.5, 0,
        // 0.5) has a squared length of 0.5 and is passed over. CentreOf runs before the count is
        // checked, so it must bear an empty selection.
        Vector3 from = FormationManager.CentreOf(_selection.Selected);
        if (_selection.Count == 0 || from.LengthSquared() < 1f)
            from = _camera.Focus;
        return FormationManager.SnapToLand(_ground, from, ref point);
    }

    /// <summary>
    /// Tries the real ground up to 600 away, then the camera's plane if there is no ground or the
    /// ray misses it. MoveGhost uses this directly, so a ghost isn't moved to land.
    /// </summary>
    private bool TryAnyGroundPoint(Vector2 screenPosition, out Vector3 point) =>
        _ground != null && _ground.Raycast(_camera.ScreenRay(screenPosition), out point, 600f) || _camera.GroundPlanePoint(screenPosition, out point);

    // ---- the interface keeps what begins over it

    public bool ScreenIsOpen => _ui is { Modal.IsOpen: true };
    public bool IsPointerOverUI(Vector2 screenPosition, bool rightClick = false) => _ui != null && _ui.IsPointerOverUI(screenPosition, rightClick);
    public void OnUIPointerDown(Vector2 screenPosition) => _ui?.PointerDown(screenPosition);
    public void OnUIPointerDrag(Vector2 screenPosition) => _ui?.PointerDrag(screenPosition);
    public void OnUIPointerUp(Vector2 screenPosition) => _ui?.PointerUp(screenPosition);

    // ---- camera

    public void OnPanBegin(Vector2 screenPosition)
    {
        PlayerActed = true;
        // A ghost under the mouse follows the pointer anyway, so the drag is free for the view.
        // Otherwise the drag carries the ghost.
        if (!Placing || GhostIsUnderMouse)
        {
            _camera.BeginPan(screenPosition);
            return;
        }
        _drag = Drag.Ghost;
        MoveGhost(screenPosition);
    }

    public void OnPanUpdate(Vector2 screenPosition)
    {
        // Asks _drag and not Placing: if the placement ends during the drag, MoveGhost does
        // nothing, and the camera gets no PanTo without a BeginPan.
        if (_drag == Drag.Ghost)
            MoveGhost(screenPosition);
        else
            _camera.PanTo(screenPosition);
    }

    public void OnPanEnd()
    {
        // EndPan goes only to a camera that was given the drag at its beginning.
        if (_drag == Drag.Ghost)
            _drag = Drag.None;
        else
            _camera.EndPan();
    }

    public void OnPinch(Vector2 previousA, Vector2 previousB, Vector2 currentA, Vector2 currentB)
    {
        PlayerActed = true;
        _camera.Pinch(previousA, previousB, currentA, currentB);
    }

    public void OnZoomDelta(float delta)
    {
        PlayerActed = true;
        _camera.ZoomBy(delta);
    }

    public void OnZoomAt(float delta, Vector2 screenPosition)
    {
        PlayerActed = true;
        _camera.ZoomAt(delta, screenPosition);
    }

    public void OnRotate(float degrees)
    {
        PlayerActed = true;
        _camera.RotateBy(degrees);
    }

    public void OnResetView()
    {
        PlayerActed = true;
        _camera.ResetYaw();
    }

    public void OnKeyboardPan(Vector2 direction)
    {
        PlayerActed = true;
        _camera.KeyboardPan(direction, Time.Delta);
    }

    // ---- box

    /// <summary>While a building is being placed, every drag moves it.</summary>
    public void OnBoxBegin(Vector2 screenPosition)
    {
        PlayerActed = true;
        _drag = Placing ? Drag.Ghost : Drag.Box;
        if (_drag == Drag.Ghost)
            MoveGhost(screenPosition);
        else
            _ui?.ShowSelectionBox(screenPosition, screenPosition);
    }

    public void OnBoxUpdate(Vector2 start, Vector2 current)
    {
        // After OnBoxCancel _drag is None, and a late update neither draws nor moves anything.
        if (_drag == Drag.Ghost)
            MoveGhost(current);
        else if (_drag == Drag.Box)
            _ui?.ShowSelectionBox(start, current);
    }

    /// <summary>A very small box was meant as a tap.</summary>
    public void OnBoxEnd(Vector2 start, Vector2 current)
    {
        // Read first, because OnBoxCancel sets _drag to None.
        bool placing = _drag == Drag.Ghost;
        OnBoxCancel();
        float small = Device.Pixels(0.07f, atLeast: 14f);
        Vector2 size = Vector2.Abs(current - start);
        // Both sides must be small: with a limit of 14 pixels, 10 by 10 is a tap and 10 by 40 a
        // box. While placing, the tap at the start builds under a mouse; a longer drag leaves the
        // ghost where it is and selects nothing.
        if (size.X < small && size.Y < small)
            OnTap(start);
        else if (!placing)
            _selection.SelectInScreenRect(Rect.FromCorners(start, current));
    }

    public void OnBoxCancel()
    {
        _drag = Drag.None;
        _ui?.HideSelectionBox();
    }

    public void OnLongPressArming(Vector2 screenPosition, float progress) => _ui?.ShowLongPress(screenPosition, progress);

    // ---- keys

    public void OnControlGroup(int group, bool assign)
    {
        PlayerActed = true;
        if (assign)
        {
            _selection.AssignGroup(group);
            int size = _selection.GroupSize(group);
            // Groups count from 0, but the message from 1: group 0 is shown as 1. An empty group
            // gives no message.
            if (size > 0)
                _ui?.Flash(Loc.F("hud.group.set", group + 1, size));
            return;
        }
        // Worked out before the group and time are stored, or each key would look like a second
        // one. Unlike a tapped unit the group isn't forgotten, so a third quick key moves the
        // camera again.
        bool again = group == _lastGroup && Time.UnscaledNow - _lastGroupTime < RTSTouchInput.DoubleTapSeconds;
        (_lastGroup, _lastGroupTime) = (group, Time.UnscaledNow);
        // An empty group leaves a running placement alone.
        if (_selection.RecallGroup(group) == 0)
            return;
        _placement?.Cancel();
        if (again && _selection.SelectionCentre(out Vector3 centre))
            _camera.EaseTo(centre);
    }

    public void OnJumpToAlert()
    {
        PlayerActed = true;
        _ui?.JumpToLastAlert();
    }

    /// <summary>In a battle it pauses once nothing is left to let go of.</summary>
    public void OnStepBack()
    {
        // An open screen takes the step alone and the battle stays as it is. ScreenIsOpen is true
        // only if the interface and its Modal exist, hence the two exclamation marks.
        if (ScreenIsOpen)
        {
            _ui!.Modal!.StepBack();
            return;
        }
        PlayerActed = true;
        // Each call lets go of one layer. With units selected and the build deck pinned, the first
        // unpins the deck, the second clears the selection and the third asks for a pause.
        if (Placing)
            _placement!.Cancel();
        else if (Verb != PendingVerb.None)
            ClearVerb();
        else if (_selection.Count > 0 && _ui is { BuildDeckPinned: true })
            _ui.PinBuildDeck(false); // back to the orders of the selected
        else if (_selection.Count > 0 || _selection.SelectedBuilding != null || _ui is { BuildDeckPinned: true })
            LetGoOfEverything();
        else
            _requests?.Pause();
    }

    public void OnConfirm()
    {
        // In the battle itself confirming does nothing.
        if (ScreenIsOpen)
            _ui!.Modal!.Confirm();
    }
}

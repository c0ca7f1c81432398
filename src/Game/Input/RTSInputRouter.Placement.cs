namespace Drovnik;

/// <summary>
/// A building on its way to its place. Under a mouse it follows the pointer and a click builds it; a finger moves it by
/// taps and drags, and the card builds it. While the mouse is over the cards, too, the building stands where it was put last.
/// </summary>
public sealed partial class RTSInputRouter
{
    /// <summary>How long a mouse that stays within so many pixels has chosen a place; a hand trembles.</summary>
    private const double RestSeconds = 0.3;
    private const float RestPixels = 6f;

    private Vector2 _lastPointer, _restPoint;
    private double _restBegan;
    private bool _hasRested;

    /// <summary>Where the mouse last rested with the ghost or dragged it to, or where the ghost stood before the mouse took it.</summary>
    private Vector3 _chosenPlace;

    private bool Placing => _placement is { IsActive: true };
    private bool GhostIsUnderMouse => _placement is { FollowsMouse: true };

    protected override void Update()
    {
        Vector2 pointer = Input.MousePosition;
        bool moved = pointer != _lastPointer;
        _lastPointer = pointer;
        if (!Placing)
            return;
        if (Input.Touches.Count > 0)
            _placement!.FollowMouse(false);
        else if (IsPointerOverUI(pointer))
            PutGhostBack();
        else if (_drag == Drag.Ghost)
            _chosenPlace = _placement!.Position;
        else if (moved || GhostIsUnderMouse)
            TakeGhostAlong(pointer, moved);
    }

    private void TakeGhostAlong(Vector2 pointer, bool moved)
    {
        if (!GhostIsUnderMouse)
            _chosenPlace = _placement!.Position;
        if (!GhostIsUnderMouse || Vector2.Distance(pointer, _restPoint) > RestPixels)
            (_restPoint, _restBegan, _hasRested) = (pointer, Time.UnscaledNow, false);
        _placement!.FollowMouse(MoveGhost(pointer));
        if (Time.UnscaledNow - _restBegan >= RestSeconds && !(moved && _hasRested)) // the first pixels of the way on don't count
            (_chosenPlace, _hasRested) = (_placement.Position, true);
    }

    private void PutGhostBack()
    {
        if (GhostIsUnderMouse && _drag != Drag.Ghost && _placement!.Position != _chosenPlace)
            _placement.MoveTo(_chosenPlace);
    }

    private void TapWhilePlacing(Vector2 screenPosition)
    {
        if (GhostIsUnderMouse)
            _requests?.ConfirmPlacement();
        else
            MoveGhost(screenPosition);
    }

    private void SecondaryTapWhilePlacing(Vector2 screenPosition)
    {
        if (GhostIsUnderMouse)
            _placement!.Cancel();
        else
            MoveGhost(screenPosition);
    }

    private bool MoveGhost(Vector2 screenPosition)
    {
        if (!Placing || !TryAnyGroundPoint(screenPosition, out Vector3 point))
            return false;
        _placement!.MoveTo(point);
        return true;
    }
}

namespace Drovnik;

/// <summary>
/// A building on its way to its place. Under a mouse it follows the pointer and a click builds it; a finger moves it by
/// taps and drags, and the card builds it.
/// </summary>
public sealed partial class RTSInputRouter
{
    private Vector2 _lastPointer;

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
        else if ((moved || GhostIsUnderMouse) && _drag != Drag.Ghost && !IsPointerOverUI(pointer))
            _placement!.FollowMouse(MoveGhost(pointer));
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

namespace Drovnik;

/// <summary>
/// A building on its way to its place. Under a mouse it follows the pointer and a click builds it; a finger moves it by
/// taps and drags, and the card builds it.
/// </summary>
public sealed partial class RTSInputRouter
{
    private bool _draggingGhost, _ghostIsUnderPointer;
    private Vector2 _lastPointer;

    private bool Placing => _placement is { IsActive: true };

    protected override void Update()
    {
        Vector2 pointer = Input.MousePosition;
        bool moved = pointer != _lastPointer;
        _lastPointer = pointer;
        if (!Placing)
            _ghostIsUnderPointer = false;
        else if ((moved || _ghostIsUnderPointer) && !_draggingGhost && Input.Touches.Count == 0 && !IsPointerOverUI(pointer))
            _ghostIsUnderPointer = MoveGhost(pointer);
    }

    private void TapWhilePlacing(Vector2 screenPosition)
    {
        if (_ghostIsUnderPointer)
            _requests?.ConfirmPlacement();
        else
            MoveGhost(screenPosition);
    }

    private void SecondaryTapWhilePlacing(Vector2 screenPosition)
    {
        if (_ghostIsUnderPointer)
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

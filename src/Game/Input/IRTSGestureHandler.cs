namespace Drovnik;

/// <summary>Hears what the player does with fingers, mouse and keys. Points are pixels from the lower left.</summary>
public interface IRTSGestureHandler
{
    /// <summary>True hands the gesture that begins here to the interface, to its end.</summary>
    /// <param name="rightClick">Such a click reaches the ground through some of what a left one presses.</param>
    bool IsPointerOverUI(Vector2 screenPosition, bool rightClick = false);
    /// <summary>A full screen covers the battle: it hears of one finger or the left button, of Escape and of Enter.</summary>
    bool ScreenIsOpen { get; }
    void OnUIPointerDown(Vector2 screenPosition);
    void OnUIPointerDrag(Vector2 screenPosition);
    void OnUIPointerUp(Vector2 screenPosition);

    void OnTap(Vector2 screenPosition);
    /// <summary>A right click that didn't drag.</summary>
    void OnSecondaryTap(Vector2 screenPosition);

    void OnPanBegin(Vector2 screenPosition);
    void OnPanUpdate(Vector2 screenPosition);
    void OnPanEnd();

    /// <summary>Two fingers, or both times the one that has stayed of them.</summary>
    void OnPinch(Vector2 previousA, Vector2 previousB, Vector2 currentA, Vector2 currentB);
    /// <summary>Parts of the whole range; negative is closer.</summary>
    void OnZoomDelta(float delta);
    void OnZoomAt(float delta, Vector2 screenPosition);
    void OnRotate(float degrees);
    void OnResetView();
    /// <summary>Length 1: x to the right, y forward.</summary>
    void OnKeyboardPan(Vector2 direction);

    void OnBoxBegin(Vector2 screenPosition);
    void OnBoxUpdate(Vector2 start, Vector2 current);
    void OnBoxEnd(Vector2 start, Vector2 current);
    void OnBoxCancel();
    /// <summary>How far a still press is on its way to a box, 0 to 1; -1 hides the sign.</summary>
    void OnLongPressArming(Vector2 screenPosition, float progress);

    /// <summary>Groups 0 to 8.</summary>
    void OnControlGroup(int group, bool assign);
    void OnJumpToAlert();
    /// <summary>One step back: from an open screen, or from what is being placed, armed or selected.</summary>
    void OnStepBack();
    void OnConfirm();
}

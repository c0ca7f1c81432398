namespace Drovnik.Engine;

public enum TouchPhase : byte { Began, Moved, Stationary, Ended, Canceled }

/// <summary>A finger on the screen; pixels, y up.</summary>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, TouchPhase Phase);

public enum MouseButton : byte { Left, Right, Middle }

public enum Key : byte
{
    None, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Left, Right, Up, Down, Home, End, PageUp, PageDown, Insert, Delete,
    Escape, Enter, KeypadEnter, Space, Tab, Backspace,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,
    Minus, Equals, Comma, Period, Slash, Backquote, KeypadPlus, KeypadMinus,
    Keypad0, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9, KeypadPeriod, Count,
}

/// <summary>
/// What the player does, as it stands in this frame. The window host feeds it; tests and stagings feed it through the same calls.
/// A button or key that goes down and up within one frame is both pressed and released in it.
/// </summary>
public static class Input
{
    private static readonly List<Touch> CurrentTouches = [], TouchesOfNextFrame = [];
    private static readonly bool[] ButtonHeld = new bool[3], ButtonPressed = new bool[3], ButtonReleased = new bool[3];
    private static readonly bool[] KeyHeld = new bool[(int)Key.Count], KeyPressed = new bool[(int)Key.Count], KeyReleased = new bool[(int)Key.Count];
    private static readonly List<Key> KeysDown = new(8);
    private static readonly System.Text.StringBuilder Typed = new();
    private static string _text = "";

    public static IReadOnlyList<Touch> Touches => CurrentTouches;
    /// <summary>Pixels from the lower left corner.</summary>
    public static Vector2 MousePosition { get; private set; }
    /// <summary>Turned in this frame: 120 a notch, positive away from the player.</summary>
    public static float Wheel { get; private set; }
    /// <summary>The window takes part in keyboard and mouse.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>Typed in this frame, with '\b' for backspace, '\n' for enter (also the keypad's) and '\x1b' for escape.</summary>
    public static string Text => _text;

    public static bool IsHeld(MouseButton button) => ButtonHeld[(int)button];
    public static bool WasPressed(MouseButton button) => ButtonPressed[(int)button];
    public static bool WasReleased(MouseButton button) => ButtonReleased[(int)button];
    /// <summary>Whether a mouse button went down or up in this frame.</summary>
    public static bool AnyButtonChanged => ButtonPressed.AsSpan().Contains(true) || ButtonReleased.AsSpan().Contains(true);
    public static bool AnyKeyPressed => KeyPressed.AsSpan().Contains(true);
    /// <summary>The keys that went down in this frame, one after the other: in a long frame the same may come twice.</summary>
    public static IReadOnlyList<Key> KeysInOrder => KeysDown;
    public static bool IsHeld(Key key) => KeyHeld[(int)key];
    public static bool WasPressed(Key key) => KeyPressed[(int)key];
    public static bool WasReleased(Key key) => KeyReleased[(int)key];

    public static bool IsControlHeld => IsHeld(Key.LeftControl) || IsHeld(Key.RightControl);

    /// <summary>Asks for (or dismisses) the system's text input: an on-screen keyboard where there is one.</summary>
    public static bool WantsText { get; set; }

    // ---- feeding, before the updates of the frame that shall see it

    /// <summary>Forgets what belonged to the last frame only. The host calls it once, before it feeds the new frame.</summary>
    public static void BeginFrame()
    {
        Array.Clear(ButtonPressed);
        Array.Clear(ButtonReleased);
        Array.Clear(KeyPressed);
        Array.Clear(KeyReleased);
        KeysDown.Clear();
        Wheel = 0f;
        if (_text.Length > 0)
            _text = "";
        Typed.Clear();
        for (int i = CurrentTouches.Count - 1; i >= 0; i--)
        {
            Touch touch = CurrentTouches[i];
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
                CurrentTouches.RemoveAt(i);
            else
                CurrentTouches[i] = touch with { Phase = TouchPhase.Stationary, Delta = Vector2.Zero };
        }
        if (TouchesOfNextFrame.Count == 0)
            return;
        Touch[] waiting = [.. TouchesOfNextFrame];
        TouchesOfNextFrame.Clear();
        foreach (Touch touch in waiting)
            FeedTouch(touch.Id, touch.Position, touch.Phase);
    }

    public static void FeedMouse(Vector2 position) => MousePosition = position;

    public static void FeedWheel(float amount) => Wheel += amount;

    public static void FeedButton(MouseButton button, bool down) =>
        Feed(ButtonHeld, ButtonPressed, ButtonReleased, (int)button, down);

    public static void FeedKey(Key key, bool down)
    {
        if (key == Key.None)
            return;
        if (down && !IsHeld(key))
            KeysDown.Add(key);
        Feed(KeyHeld, KeyPressed, KeyReleased, (int)key, down);
    }

    public static void FeedText(string text)
    {
        Typed.Append(text);
        _text = Typed.ToString();
    }

    /// <summary>One finger's news. However long the frame, no tap is lost: a finger that lands and lifts in one lifts in the next.</summary>
    public static void FeedTouch(int id, Vector2 position, TouchPhase phase)
    {
        int index = CurrentTouches.FindIndex(t => t.Id == id);
        if (index < 0)
        {
            if (phase is TouchPhase.Began or TouchPhase.Moved)
                CurrentTouches.Add(new Touch(id, position, Vector2.Zero, TouchPhase.Began));
            return;
        }
        Touch old = CurrentTouches[index];
        bool lifts = phase is TouchPhase.Ended or TouchPhase.Canceled, hasLifted = old.Phase is TouchPhase.Ended or TouchPhase.Canceled;
        if (hasLifted || lifts && old.Phase == TouchPhase.Began || TouchesOfNextFrame.Exists(t => t.Id == id))
        {
            TouchesOfNextFrame.Add(new Touch(id, position, Vector2.Zero, phase));
            return;
        }
        TouchPhase kept = old.Phase == TouchPhase.Began && phase == TouchPhase.Moved ? TouchPhase.Began : phase;
        CurrentTouches[index] = new Touch(id, position, old.Delta + position - old.Position, kept);
    }

    /// <summary>Losing the focus lets go of all keys; buttons are as the system reports them when it is back.</summary>
    public static void FeedFocus(bool focused)
    {
        HasFocus = focused;
        if (focused)
            return;
        for (int i = 0; i < KeyHeld.Length; i++)
            if (KeyHeld[i])
                FeedKey((Key)i, false);
    }

    /// <summary>Sets a button without an edge, as after the window has got its focus back.</summary>
    public static void SyncButton(MouseButton button, bool down) => ButtonHeld[(int)button] = down;

    /// <summary>Nothing held, nothing typed, no finger.</summary>
    public static void Reset()
    {
        Array.Clear(ButtonHeld);
        Array.Clear(KeyHeld);
        CurrentTouches.Clear();
        TouchesOfNextFrame.Clear();
        HasFocus = true;
        BeginFrame();
    }

    private static void Feed(bool[] held, bool[] pressed, bool[] released, int index, bool down)
    {
        if (held[index] == down)
            return;
        held[index] = down;
        (down ? pressed : released)[index] = true;
    }
}

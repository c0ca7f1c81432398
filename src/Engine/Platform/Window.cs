/*
 * Opens an SDL window with an OpenGL 3.3 core context and translates what SDL reports into calls
 * on Input and Device. PollEvents drains SDL's queue: each event is first checked by
 * BelongsToNextFrame, then handed to Take, which sends it to the method for its kind. An event
 * that would hide something the game hasn't seen yet is kept in _postponed, ends the poll and
 * opens the next one. Measure stores the window's pixel size in Device, and Pixel relies on that
 * size to turn positions over, so it runs in the constructor and again whenever size, scale or
 * safe area change.
 */
using SDL;
using static SDL.SDL3;

namespace Drovnik.Engine;

/// <summary>The one place that knows SDL: a window with an OpenGL context, and what the player does in it.</summary>
internal sealed unsafe class Window : IDisposable
{
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    /// <summary>
    /// What SDL was last told, so that text input is started or stopped only when the wish changes.
    /// </summary>
    private bool _textStarted;
    /// <summary>
    /// At most one event. It has already left SDL's queue, so it must be taken before any other, or
    /// the order is lost.
    /// </summary>
    private SDL_Event? _postponed;

    public Window(string title, int width, int height, bool visible)
    {
        StartVideo();
        // SDL reads these attributes when it makes the window and the context, so they must be set
        // after video has started and before either is created.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        // Asks for no depth buffer in the window itself; drawing with a depth test needs a target
        // that brings its own.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        // With high pixel density the window can have more pixels than the width and height asked
        // for, which is why positions go through Density.
        SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (!visible)
            flags |= SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        _window = SDL_CreateWindow(title, width, height, flags);
        if (_window == null)
            throw new NoGraphicsException(SDL_GetError() ?? "no window");
        _context = SDL_GL_CreateContext(_window);
        if (_context == null)
            throw new NoGraphicsException(SDL_GetError() ?? "no context");
        SDL_GL_SetSwapInterval(0); // the host paces the frames
        SDL_DisableScreenSaver();
        DescribeMachine();
        // Needs the window, and must come before the first event, since Pixel uses the height
        // stored here.
        Measure();
    }

    /// <summary>
    /// Only a request: the window stays until Dispose, and nothing here sets this back to false.
    /// </summary>
    public bool CloseRequested { get; private set; }

    /// <summary>
    /// Ask only once a Window exists, because on some systems SDL finds these functions only with a
    /// current context.
    /// </summary>
    public static nint FindGlFunction(string name) => SDL_GL_GetProcAddress(name);

    /// <summary>Returns no earlier than after so many seconds, and hardly later.</summary>
    public static void Sleep(double seconds) => SDL_DelayPrecise((ulong)(seconds * 1e9));

    /// <summary>The player can't make it smaller than this, in the system's own coordinates.</summary>
    public void KeepAtLeast(int width, int height) => SDL_SetWindowMinimumSize(_window, width, height);

    /// <summary>Puts the drawn frame on the screen.</summary>
    public void Show() => SDL_GL_SwapWindow(_window);

    /// <summary>
    /// Tries the system's own video driver first and SDL's offscreen one second, so the game can
    /// also run where there is no screen. It throws only if both fail.
    /// </summary>
    private static void StartVideo()
    {
        SDL_SetHint("SDL_TOUCH_MOUSE_EVENTS", "0"); // a finger is no mouse
        if (SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            return;
        // Read before the second attempt, which may replace it: the exception then tells why the
        // real screen failed, not the substitute.
        string reason = SDL_GetError() ?? "";
        SDL_SetHint("SDL_VIDEO_DRIVER", "offscreen");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoGraphicsException(reason);
        Log.Info("No screen here: the game draws into memory");
    }

    private void DescribeMachine()
    {
        // Handed over as delegates, so that users of Device reach the clipboard without touching
        // SDL.
        Device.ClipboardRead = () => SDL_GetClipboardText() ?? "";
        Device.ClipboardWrite = text => SDL_SetClipboardText(text);
        int count;
        SDL_Locale** locales = SDL_GetPreferredLocales(&count);
        if (locales == null)
            return;
        // The list is ordered by preference, so the first entry counts. With an empty or missing
        // list Device.Language keeps its value.
        if (count > 0)
            Device.Language = System.Runtime.InteropServices.Marshal.PtrToStringUTF8((nint)locales[0]->language) ?? Device.Language;
        // The list is one block that the caller owns, so a single call frees it; the language must
        // have been copied into a string by then.
        SDL_free((nint)locales);
    }

    /// <summary>The size in pixels and what belongs to it.</summary>
    private void Measure()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        Device.ScreenSize = new Vector2(width, height);
        float scale = SDL_GetWindowDisplayScale(_window);
        // A scale of 1 stands for 96 dots per inch, so 1.5 gives 144. SDL answers 0 when it can't
        // tell, which counts as 1.
        Device.Dpi = 96f * (scale > 0f ? scale : 1f);
        SDL_Rect safe;
        float density = Density;
        // The safe area comes in the system's coordinates from the top, and Rect wants pixels from
        // the bottom. With a height of 1000, density 2, y 20 and h 460, the lower edge lies at
        // 1000 - 480 * 2 = 40.
        if (SDL_GetWindowSafeArea(_window, &safe) && safe.w > 0)
            Device.SafeArea = new Rect(safe.x * density, height - (safe.y + safe.h) * density, safe.w * density, safe.h * density);
        else
            Device.ClearSafeArea();
    }

    /// <summary>Pixels a unit of the system's own coordinates.</summary>
    private float Density => Math.Max(0.1f, SDL_GetWindowPixelDensity(_window));

    /// <summary>
    /// Gives Input all that SDL has queued, up to the first event that must wait. Whatever came
    /// after that one stays in SDL's queue, so the order is kept across calls.
    /// </summary>
    public void PollEvents()
    {
        if (Input.WantsText != _textStarted)
        {
            _textStarted = Input.WantsText;
            if (_textStarted)
                SDL_StartTextInput(_window);
            else
                SDL_StopTextInput(_window);
        }
        // Taken without asking BelongsToNextFrame again, so no event waits for longer than one
        // call.
        if (_postponed is { } first)
            Take(first);
        // Must be cleared before the loop, which runs only while nothing is postponed.
        _postponed = null;
        SDL_Event e;
        // The test for a postponed event stands first: polled the other way round, one more event
        // would be pulled from the queue and lost.
        while (_postponed == null && SDL_PollEvent(&e))
        {
            if (BelongsToNextFrame(e))
                _postponed = e;
            else
                Take(e);
        }
    }

    /// <summary>
    /// However long the frame, a click counts where it was made, a key with the modifier that was held, and each press of
    /// a key for itself: none of it changes before the game has seen it.
    /// </summary>
    private bool BelongsToNextFrame(in SDL_Event e)
    {
        // In pixels: a hand that trembles while clicking shouldn't cost a frame.
        const float slack = 4f;
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                // Once a button has changed, a larger move waits, so that the click keeps its
                // place. With the mouse at (100, 100), a move to (103, 100) is taken at once and
                // one to (110, 100) waits.
                return Input.AnyButtonChanged && Vector2.Distance(Pixel(e.motion.x, e.motion.y), Input.MousePosition) > slack;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                // A press waits if the same button was released in this frame. A release after a
                // press doesn't, so a quick click fits into one frame. Buttons the game doesn't
                // know never wait.
                return ButtonOf(e.button) is { } button && Input.WasReleased(button);
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                // Repeats needn't wait, as TakeKey doesn't pass them on as presses.
                return !e.key.repeat && Input.WasPressed(KeyOf(e.key.scancode));
            case SDL_EventType.SDL_EVENT_KEY_UP:
                // If Shift and A go down and Shift is let go within one frame, its release waits,
                // so the game still sees A with Shift held. The range needs the modifiers to lie
                // together in Key, from LeftShift to RightAlt.
                return KeyOf(e.key.scancode) is >= Key.LeftShift and <= Key.RightAlt && Input.AnyKeyPressed;
            default: return false;
        }
    }

    /// <summary>
    /// Kinds of event without a case are dropped.
    /// </summary>
    private void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED: CloseRequested = true; break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED: Measure(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: TakeFocus(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: Input.FeedFocus(false); break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION: Input.FeedMouse(Pixel(e.motion.x, e.motion.y)); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP: TakeButton(e.button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: TakeWheel(e.wheel); break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
            case SDL_EventType.SDL_EVENT_KEY_UP: TakeKey(e.key); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: Input.FeedText(e.text.GetText() ?? ""); break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN: TakeFinger(e.tfinger, TouchPhase.Began); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: TakeFinger(e.tfinger, TouchPhase.Moved); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP: TakeFinger(e.tfinger, TouchPhase.Ended); break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: TakeFinger(e.tfinger, TouchPhase.Canceled); break;
        }
    }

    /// <summary>The system counts from the upper left corner, the game from the lower left one.</summary>
    private Vector2 Pixel(float x, float y) => new(x * Density, Device.ScreenSize.Y - y * Density);

    /// <summary>
    /// Moves and button changes may go unreported while another window has the focus, so the
    /// present state is asked of SDL here. The position goes in before the buttons, so that a
    /// change in them is met at the right place.
    /// </summary>
    private void TakeFocus()
    {
        Input.FeedFocus(true);
        float x, y;
        SDL_MouseButtonFlags held = SDL_GetMouseState(&x, &y);
        Input.FeedMouse(Pixel(x, y));
        Input.SyncButton(MouseButton.Left, (held & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0);
        Input.SyncButton(MouseButton.Right, (held & SDL_MouseButtonFlags.SDL_BUTTON_RMASK) != 0);
        Input.SyncButton(MouseButton.Middle, (held & SDL_MouseButtonFlags.SDL_BUTTON_MMASK) != 0);
    }

    private void TakeButton(in SDL_MouseButtonEvent e)
    {
        // The event carries its own position, which goes in before the button, so a click lands
        // there even if no move was reported first.
        Input.FeedMouse(Pixel(e.x, e.y));
        if (ButtonOf(e) is { } button)
            Input.FeedButton(button, e.down);
    }

    /// <summary>
    /// Null for further buttons, such as those on the side; callers then leave the button out.
    /// </summary>
    private static MouseButton? ButtonOf(in SDL_MouseButtonEvent e) => e.Button switch
    {
        SDLButton.SDL_BUTTON_LEFT => MouseButton.Left,
        SDLButton.SDL_BUTTON_RIGHT => MouseButton.Right,
        SDLButton.SDL_BUTTON_MIDDLE => MouseButton.Middle,
        _ => null,
    };

    private static void TakeWheel(in SDL_MouseWheelEvent e)
    {
        // Input gets 120 for a full step of the wheel, and a fraction of a step in proportion:
        // 0.25 gives 30. When SDL marks the direction as flipped, the sign is turned back.
        const float notch = 120f;
        Input.FeedWheel(e.y * notch * (e.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? -1f : 1f));
    }

    private static void TakeFinger(in SDL_TouchFingerEvent e, TouchPhase phase)
    {
        Vector2 size = Device.ScreenSize;
        // Fingers come as fractions of the window from its upper left corner, so Density plays no
        // part. In 800 by 600 pixels, (0.25, 0.25) becomes (200, 450).
        Input.FeedTouch((int)(ulong)e.fingerID, new Vector2(e.x * size.X, (1f - e.y) * size.Y), phase);
    }

    /// <summary>
    /// A key can have two effects: its state goes to FeedKey, and a few keys also give a character
    /// to FeedText.
    /// </summary>
    private void TakeKey(in SDL_KeyboardEvent e)
    {
        bool alt = (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;
        // F11 alone, or Return with Alt. Repeats are left out, or a held key would switch back and
        // forth; the return keeps this press from Input.
        if (e.down && !e.repeat && (e.scancode == SDL_Scancode.SDL_SCANCODE_F11 || alt && e.scancode == SDL_Scancode.SDL_SCANCODE_RETURN))
        {
            ToggleFullScreen();
            return;
        }
        // A repeat is no new press, but it still goes on to the characters below, so that holding
        // Backspace sends one "\b" after another.
        if (!e.repeat)
            Input.FeedKey(KeyOf(e.scancode), e.down);
        if (!e.down)
            return;
        // SDL's text events bring printable text, not these keys, so they are sent as control
        // characters in the same stream.
        switch (e.scancode)
        {
            case SDL_Scancode.SDL_SCANCODE_BACKSPACE: Input.FeedText("\b"); break;
            case SDL_Scancode.SDL_SCANCODE_RETURN:
            case SDL_Scancode.SDL_SCANCODE_KP_ENTER: Input.FeedText("\n"); break;
            case SDL_Scancode.SDL_SCANCODE_ESCAPE: Input.FeedText("\x1b"); break;
        }
    }

    private void ToggleFullScreen()
    {
        // Asked of SDL each time instead of being remembered, so it holds even if the system has
        // changed the mode. The new size arrives later as an event and leads to Measure.
        bool full = (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        SDL_SetWindowFullscreen(_window, !full);
    }

    /// <summary>By the key's place on the board, so that the game's keys lie alike on every layout.</summary>
    private static Key KeyOf(SDL_Scancode code) => code switch
    {
        >= SDL_Scancode.SDL_SCANCODE_A and <= SDL_Scancode.SDL_SCANCODE_Z => After(Key.A, code - SDL_Scancode.SDL_SCANCODE_A),
        >= SDL_Scancode.SDL_SCANCODE_1 and <= SDL_Scancode.SDL_SCANCODE_9 => After(Key.Digit1, code - SDL_Scancode.SDL_SCANCODE_1),
        >= SDL_Scancode.SDL_SCANCODE_F1 and <= SDL_Scancode.SDL_SCANCODE_F12 => After(Key.F1, code - SDL_Scancode.SDL_SCANCODE_F1),
        SDL_Scancode.SDL_SCANCODE_0 => Key.Digit0,
        >= SDL_Scancode.SDL_SCANCODE_KP_1 and <= SDL_Scancode.SDL_SCANCODE_KP_9 => After(Key.Keypad1, code - SDL_Scancode.SDL_SCANCODE_KP_1),
        SDL_Scancode.SDL_SCANCODE_KP_0 => Key.Keypad0,
        SDL_Scancode.SDL_SCANCODE_KP_PERIOD => Key.KeypadPeriod,
        SDL_Scancode.SDL_SCANCODE_LEFT => Key.Left,
        SDL_Scancode.SDL_SCANCODE_RIGHT => Key.Right,
        SDL_Scancode.SDL_SCANCODE_UP => Key.Up,
        SDL_Scancode.SDL_SCANCODE_DOWN => Key.Down,
        SDL_Scancode.SDL_SCANCODE_HOME => Key.Home,
        SDL_Scancode.SDL_SCANCODE_END => Key.End,
        SDL_Scancode.SDL_SCANCODE_PAGEUP => Key.PageUp,
        SDL_Scancode.SDL_SCANCODE_PAGEDOWN => Key.PageDown,
        SDL_Scancode.SDL_SCANCODE_INSERT => Key.Insert,
        SDL_Scancode.SDL_SCANCODE_DELETE => Key.Delete,
        SDL_Scancode.SDL_SCANCODE_ESCAPE => Key.Escape,
        SDL_Scancode.SDL_SCANCODE_RETURN => Key.Enter,
        SDL_Scancode.SDL_SCANCODE_KP_ENTER => Key.KeypadEnter,
        SDL_Scancode.SDL_SCANCODE_SPACE => Key.Space,
        SDL_Scancode.SDL_SCANCODE_TAB => Key.Tab,
        SDL_Scancode.SDL_SCANCODE_BACKSPACE => Key.Backspace,
        SDL_Scancode.SDL_SCANCODE_LSHIFT => Key.LeftShift,
        SDL_Scancode.SDL_SCANCODE_RSHIFT => Key.RightShift,
        SDL_Scancode.SDL_SCANCODE_LCTRL => Key.LeftControl,
        SDL_Scancode.SDL_SCANCODE_RCTRL => Key.RightControl,
        SDL_Scancode.SDL_SCANCODE_LALT => Key.LeftAlt,
        SDL_Scancode.SDL_SCANCODE_RALT => Key.RightAlt,
        SDL_Scancode.SDL_SCANCODE_MINUS => Key.Minus,
        SDL_Scancode.SDL_SCANCODE_EQUALS => Key.Equals,
        SDL_Scancode.SDL_SCANCODE_COMMA => Key.Comma,
        SDL_Scancode.SDL_SCANCODE_PERIOD => Key.Period,
        SDL_Scancode.SDL_SCANCODE_SLASH => Key.Slash,
        SDL_Scancode.SDL_SCANCODE_GRAVE => Key.Backquote,
        SDL_Scancode.SDL_SCANCODE_KP_PLUS => Key.KeypadPlus,
        SDL_Scancode.SDL_SCANCODE_KP_MINUS => Key.KeypadMinus,
        _ => Key.None,
    };

    /// <summary>
    /// Holds only where Key and SDL's codes run in the same order without gaps: C is two steps
    /// after A in both. SDL puts 0 behind 9, so KeyOf maps the zeros by themselves.
    /// </summary>
    private static Key After(Key first, int steps) => (Key)((int)first + steps);

    /// <summary>
    /// The context goes before its window, and SDL last. SDL_Quit shuts down all of SDL, sound
    /// included, so a Speaker has to be disposed before this.
    /// </summary>
    public void Dispose()
    {
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }
}

/*
 * Reads touches, mouse and keys once per frame and reports them to Handler as taps, drags, zooms
 * and turns. A press begins as Pending on the battlefield or as UI over the interface; from
 * Pending it becomes a tap, a pan or a box, with a begin, updates and an end. Fingers and the left
 * button share _mode and the press fields, so they never run together: fingers go first, and
 * _usingTouch remembers them until the last is up. The right and middle buttons keep flags of
 * their own. Until Handler and Config are set, nothing is read.
 */
namespace Drovnik;

/// <summary>
/// Recognises gestures of fingers, mouse and keys, and reports them. It knows nothing of the game; it only asks whether
/// a press begins over the interface, which then keeps it to its end.
/// </summary>
public sealed class RTSTouchInput : Component
{
    private enum Mode
    {
        /// <summary>
        /// Pending is a press on the battlefield that may still become a tap, a pan or a box. UI
        /// belongs to the interface until it is released.
        /// </summary>
        None, Pending, Pan, Box, UI,
        /// <summary>Means nothing any more, until every finger and the button are up.</summary>
        Spent,
    }

    /// <summary>Within which a second click or key belongs to the first.</summary>
    public const double DoubleTapSeconds = 0.4;

    /// <summary>
    /// The pixels are the lower limit for the drag threshold and for the distance of a second
    /// press. The degrees are what two fingers must turn in all before the view turns with them.
    /// </summary>
    private const float LeastDragPixels = 8f, TwistThresholdDegrees = 14f;
    private static readonly Vector2 FarOutside = new(-100000f);

    private static readonly Key[] GroupKeys =
        [Key.Digit1, Key.Digit2, Key.Digit3, Key.Digit4, Key.Digit5, Key.Digit6, Key.Digit7, Key.Digit8, Key.Digit9];

    /// <summary>
    /// Fingers that are down in this frame, lowest Id first, so that places 0 and 1 hold the same
    /// two fingers for as long as both stay.
    /// </summary>
    private readonly List<Touch> _live = new(4);
    private Mode _mode;
    /// <summary>Whose gesture <see cref="_mode"/> is, while fingers make it.</summary>
    private int _finger;
    /// <summary>
    /// The start stays for the whole press. The last position is kept because a finger that has
    /// gone is no longer in _live when its release is reported.
    /// </summary>
    private Vector2 _startPosition, _lastPosition;
    private double _startTime;
    /// <summary>Of the last press on the battlefield.</summary>
    private Vector2 _battlePosition;
    private double _battleTime = double.NegativeInfinity;
    private bool _usingTouch, _pinching, _twisting;
    /// <summary>
    /// Degrees turned since the second finger came, with their sign, so that trembling to and fro
    /// cancels out.
    /// </summary>
    private float _twist;
    private bool _mouseLeftDown, _mouseRightDown, _mouseRightPanning, _mouseMiddleDown;
    private Vector2 _mouseRightStart;
    private float _mouseMiddleLastX;

    public IRTSGestureHandler? Handler { get; set; }
    public GameConfig? Config { get; set; }

    /// <summary>A finger draws a box at once instead of moving the view.</summary>
    public bool BoxSelectMode { get; set; }

    private float DragThresholdPixels => Device.Pixels(Config!.DragThresholdInches, LeastDragPixels);

    protected override void Update()
    {
        if (Handler == null || Config == null)
            return;
        if (!Input.HasFocus)
        {
            // Fingers are given up at once, and only once, since the mode is then Spent. A mouse
            // press stays open and is judged on return by whether its button is still held.
            if (_usingTouch && _mode != Mode.Spent)
                Spend(Handler);
            return;
        }
        // Before any input is read, so that the battle's gesture is closed before the screen gets
        // a press.
        if (Handler.ScreenIsOpen)
            LeaveBattle(Handler);
        CollectLiveTouches();
        if (_live.Count > 0)
            ProcessTouches(Handler);
        else if (_usingTouch)
        {
            // Needs _mode and _finger, so it comes before the reset. The mouse isn't read in this
            // frame, only from the next one on.
            EndFinger(Handler);
            (_usingTouch, _pinching, _mode) = (false, false, Mode.None);
        }
        else
            ProcessMouse(Handler);
        // While text is being typed, no key is read, not even Escape or Enter.
        if (!Input.WantsText)
            ProcessKeyboard(Handler);
    }

    /// <summary>What began in the battle ends where a screen covers it.</summary>
    private void LeaveBattle(IRTSGestureHandler handler)
    {
        // A press in UI mode goes on, since it belongs to the interface. Spent keeps the fingers
        // or the button still down from beginning anything on the screen.
        if (_mode is Mode.Pending or Mode.Pan or Mode.Box || _pinching)
        {
            CancelSingle(handler);
            (_mode, _pinching) = (Mode.Spent, false);
        }
        if (_mouseRightPanning)
            handler.OnPanEnd();
        // A button still held does nothing until it is pressed anew.
        _mouseRightDown = _mouseRightPanning = _mouseMiddleDown = false;
    }

    private void CollectLiveTouches()
    {
        _live.Clear();
        foreach (Touch touch in Input.Touches)
        {
            // Lifted fingers are left out here, but EndFinger still finds them in Input.Touches
            // and learns how they ended.
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
                continue;
            // Finds the place by Id from the back: 7, 3, 5 gives 7, then 3 7, then 3 5 7.
            int at = _live.Count;
            while (at > 0 && _live[at - 1].Id > touch.Id)
                at--;
            _live.Insert(at, touch);
        }
    }

    // ---- fingers

    private void ProcessTouches(IRTSGestureHandler handler)
    {
        // A finger takes over from a held left button. The flag must go as well, or the mouse
        // would later act on a mode that it no longer owns.
        if (!_usingTouch && _mouseLeftDown)
        {
            Abandon(handler);
            _mouseLeftDown = false;
        }
        _usingTouch = true;
        if (_mode == Mode.Spent)
            return;
        // Closes the old finger's gesture first, so that _mode is None and the new finger can
        // begin its own below. In a pinch _mode is None already and nothing is reported.
        if (!IsLive(_finger))
            EndFinger(handler); // and another has come in the same frame
        // Over an open screen two fingers neither zoom nor click, and the one that stays doesn't
        // either.
        if (_live.Count >= 2 && handler.ScreenIsOpen)
            Spend(handler);
        else if (_live.Count >= 2)
            ProcessTwoFingers(handler, _live[0], _live[1]);
        else if (_pinching)
            MoveOn(handler, _live[0]);
        else if (_mode == Mode.None)
            BeginSingle(handler, _live[0]);
        else
            UpdateSingle(handler, _live[0].Position);
    }

    private bool IsLive(int finger)
    {
        foreach (Touch touch in _live)
            if (touch.Id == finger)
                return true;
        return false;
    }

    /// <summary>A touch that the system takes away is no tap.</summary>
    private void EndFinger(IRTSGestureHandler handler)
    {
        if (_mode is Mode.None or Mode.Spent)
            return;
        // Only a cancelled finger is abandoned. One that ended, or is no longer listed, is
        // released as usual and may be a tap.
        foreach (Touch touch in Input.Touches)
        {
            if (touch.Id != _finger || touch.Phase != TouchPhase.Canceled)
                continue;
            Abandon(handler);
            return;
        }
        ReleaseSingle(handler);
    }

    private void ProcessTwoFingers(IRTSGestureHandler handler, Touch a, Touch b)
    {
        if (!_pinching)
        {
            // The first frame with two fingers only closes the single gesture; zooming begins with
            // the next one.
            Abandon(handler);
            (_pinching, _twisting, _twist) = (true, false, 0f);
            return;
        }
        Vector2 previousA = a.Position - a.Delta, previousB = b.Position - b.Delta;
        float turn = SignedAngle(previousB - previousA, b.Position - a.Position);
        if (_twisting)
            handler.OnRotate(turn);
        else
        {
            // Small turns are summed until they pass the threshold, and the sum is then reported
            // at once, so none is lost. Turns of 5, 6 and 4 degrees make 15, which is over 14: the
            // view turns by 15, and from then on by each turn as it comes.
            _twist += turn;
            if (MathF.Abs(_twist) > TwistThresholdDegrees)
            {
                _twisting = true;
                handler.OnRotate(_twist);
            }
        }
        // Sent whether or not the view turns, so both can happen in one movement.
        handler.OnPinch(previousA, previousB, a.Position, b.Position);
    }

    /// <summary>The finger that stays after a zoom moves the view, but taps nothing.</summary>
    private void MoveOn(IRTSGestureHandler handler, Touch last)
    {
        (_twisting, _twist) = (false, 0f);
        // Both fingers are given as one point, so their distance is 0 before and after and only
        // the shift is left. _pinching stays true until all fingers are up, which keeps this one
        // from beginning a press.
        Vector2 previous = last.Position - last.Delta;
        handler.OnPinch(previous, previous, last.Position, last.Position);
    }

    /// <summary>Positive against the clock, as seen on the screen.</summary>
    private static float SignedAngle(Vector2 from, Vector2 to)
    {
        float scale = from.LengthSquared() * to.LengthSquared();
        // Two fingers on the same point have no direction, and the division below would fail.
        if (scale < 1e-30f)
            return 0f;
        // Rounding can push the quotient just past 1, where Acos gives no number; hence the clamp.
        float angle = MathF.Acos(Math.Clamp(Vector2.Dot(from, to) / MathF.Sqrt(scale), -1f, 1f)) * Numbers.RadToDeg;
        // Acos knows no side, so the cross product gives the sign: from (1, 0) to (0, 1) it is 1,
        // and the angle is 90.
        return from.X * to.Y - from.Y * to.X >= 0f ? angle : -angle;
    }

    private void BeginSingle(IRTSGestureHandler handler, Touch touch)
    {
        _finger = touch.Id;
        BeginPress(handler, touch.Position);
        // A press that the interface has taken never becomes a box. A tap still works in this
        // mode, because the router takes a very small box for one.
        if (_mode != Mode.Pending || !BoxSelectMode)
            return;
        _mode = Mode.Box;
        handler.OnBoxBegin(touch.Position);
    }

    private void BeginPress(IRTSGestureHandler handler, Vector2 position)
    {
        _startPosition = _lastPosition = position;
        _startTime = Time.UnscaledNow;
        // Needs _startTime, set just above, and the time of the press before, which is overwritten
        // only below. With presses at 10.0 and 10.3 seconds in one place, the second goes to the
        // battlefield even if a button now lies there.
        if (IsSecondPress(handler, position) || !handler.IsPointerOverUI(position))
        {
            _mode = Mode.Pending;
            (_battlePosition, _battleTime) = (position, _startTime);
            return;
        }
        _mode = Mode.UI;
        handler.OnUIPointerDown(position);
    }

    /// <summary>Such a press is meant for the battlefield, also where the first one has brought up a button.</summary>
    private bool IsSecondPress(IRTSGestureHandler handler, Vector2 position) =>
        !handler.ScreenIsOpen && _startTime - _battleTime < DoubleTapSeconds
        && Vector2.Distance(position, _battlePosition) <= Device.Pixels(Config!.TapRadiusInches, LeastDragPixels);

    private void UpdateSingle(IRTSGestureHandler handler, Vector2 position)
    {
        _lastPosition = position;
        switch (_mode)
        {
            case Mode.Pending: UpdatePending(handler, position); break;
            case Mode.Pan: handler.OnPanUpdate(position); break;
            case Mode.Box: handler.OnBoxUpdate(_startPosition, position); break;
            case Mode.UI: handler.OnUIPointerDrag(position); break;
        }
    }

    private void UpdatePending(IRTSGestureHandler handler, Vector2 position)
    {
        float held = (float)(Time.UnscaledNow - _startTime);
        // Distance is checked before time, so a finger that has moved away pans even when it was
        // held long enough for a box.
        if (Vector2.Distance(position, _startPosition) > DragThresholdPixels)
        {
            handler.OnLongPressArming(position, -1f);
            _mode = Mode.Pan;
            // Begins where the finger came down and then catches up, so the way to the threshold
            // isn't lost.
            handler.OnPanBegin(_startPosition);
            handler.OnPanUpdate(position);
        }
        else if (held < Config!.LongPressSeconds)
            handler.OnLongPressArming(_startPosition, held / MathF.Max(Config.LongPressSeconds, 0.01f));
        else
        {
            // Held long enough without moving: a box begins. Until then the progress is reported;
            // with LongPressSeconds at 0.5, a hold of 0.2 seconds gives 0.4.
            handler.OnLongPressArming(position, -1f);
            _mode = Mode.Box;
            handler.OnBoxBegin(_startPosition);
            handler.OnBoxUpdate(_startPosition, position);
        }
    }

    private void ReleaseSingle(IRTSGestureHandler handler)
    {
        switch (_mode)
        {
            // The tap counts where the press began, not where it was let go. A press held longer
            // than TapMaxSeconds that never became a drag reports nothing but its end.
            case Mode.Pending when Time.UnscaledNow - _startTime <= Config!.TapMaxSeconds: handler.OnTap(_startPosition); break;
            case Mode.Pan: handler.OnPanEnd(); break;
            case Mode.Box: handler.OnBoxEnd(_startPosition, _lastPosition); break;
            case Mode.UI: handler.OnUIPointerUp(_lastPosition); break;
        }
        EndSingle(handler);
    }

    /// <summary>Ends the gesture without a click or an order: a second finger has come, or the window has gone.</summary>
    private void Abandon(IRTSGestureHandler handler)
    {
        // The interface sees the pointer leave for a place far outside and gets no OnUIPointerUp,
        // so the press is not finished as a click.
        if (_mode == Mode.UI)
            handler.OnUIPointerDrag(FarOutside);
        CancelSingle(handler);
    }

    /// <summary>Nothing that these fingers still do means anything.</summary>
    private void Spend(IRTSGestureHandler handler)
    {
        // Spent has to be set afterwards, because Abandon leaves _mode at None.
        Abandon(handler);
        (_mode, _pinching) = (Mode.Spent, false);
    }

    private void CancelSingle(IRTSGestureHandler handler)
    {
        // A pan ends as usual, since the view has moved already, but a box is dropped without
        // selecting anything.
        if (_mode == Mode.Pan)
            handler.OnPanEnd();
        else if (_mode == Mode.Box)
            handler.OnBoxCancel();
        EndSingle(handler);
    }

    private void EndSingle(IRTSGestureHandler handler)
    {
        // A progress of -1 says that no long press is under way. It is sent after each kind of
        // press, whether or not one was being shown.
        handler.OnLongPressArming(_lastPosition, -1f);
        _mode = Mode.None;
    }

    // ---- mouse

    private void ProcessMouse(IRTSGestureHandler handler)
    {
        Vector2 pointer = Input.MousePosition;
        // Over the interface the wheel doesn't zoom. The factor turns the sign round: a wheel
        // value of 100 becomes -0.15.
        if (MathF.Abs(Input.Wheel) > 0.01f && !handler.IsPointerOverUI(pointer))
            handler.OnZoomAt(Input.Wheel * -0.0015f, pointer);
        ProcessLeftButton(handler, pointer);
        // The left button is handled before this, because an open screen needs its clicks; the
        // other two serve only the battle.
        if (handler.ScreenIsOpen)
            return;
        ProcessMiddleButton(handler, pointer);
        ProcessRightButton(handler, pointer);
    }

    private void ProcessMiddleButton(IRTSGestureHandler handler, Vector2 pointer)
    {
        if (Input.WasPressed(MouseButton.Middle))
            (_mouseMiddleDown, _mouseMiddleLastX) = (true, pointer.X);
        // Ends the turning when the button is up, even if its release was never seen.
        _mouseMiddleDown &= Input.IsHeld(MouseButton.Middle);
        // 0.3 degrees for each pixel, so 10 pixels to the right turn by 3. In the frame of the
        // press the last X is the pointer's own, so the view doesn't jump.
        if (_mouseMiddleDown && MathF.Abs(pointer.X - _mouseMiddleLastX) > 0.01f)
            handler.OnRotate((pointer.X - _mouseMiddleLastX) * 0.3f);
        _mouseMiddleLastX = pointer.X;
    }

    private void ProcessLeftButton(IRTSGestureHandler handler, Vector2 pointer)
    {
        if (Input.WasPressed(MouseButton.Left))
        {
            _mouseLeftDown = true;
            BeginPress(handler, pointer);
        }
        // A button whose press wasn't seen, or that a finger has taken over from, means nothing.
        if (!_mouseLeftDown)
            return;
        // Asked in the same frame as the press, so a click that begins and ends within one frame
        // is still a tap.
        if (Input.WasReleased(MouseButton.Left))
        {
            _lastPosition = pointer;
            _mouseLeftDown = false;
            ReleaseSingle(handler);
        }
        else if (!Input.IsHeld(MouseButton.Left))
        {
            // Neither held nor released in this frame: the release was missed, perhaps while the
            // window had no focus. No click is made of it.
            _mouseLeftDown = false;
            Abandon(handler);
        }
        else
            DragLeft(handler, pointer);
    }

    /// <summary>With the mouse a drag draws a box; the right button moves the view.</summary>
    private void DragLeft(IRTSGestureHandler handler, Vector2 pointer)
    {
        _lastPosition = pointer;
        // Only distance makes a box here; a button held still stays Pending. The box begins at the
        // start of the press and gets its first update in the same frame, below.
        if (_mode == Mode.Pending && Vector2.Distance(pointer, _startPosition) > DragThresholdPixels)
        {
            _mode = Mode.Box;
            handler.OnBoxBegin(_startPosition);
        }
        if (_mode == Mode.UI)
            handler.OnUIPointerDrag(pointer);
        else if (_mode == Mode.Box)
            handler.OnBoxUpdate(_startPosition, pointer);
    }

    private void ProcessRightButton(IRTSGestureHandler handler, Vector2 pointer)
    {
        if (Input.WasPressed(MouseButton.Right))
            (_mouseRightDown, _mouseRightPanning, _mouseRightStart) = (true, false, pointer);
        if (!_mouseRightDown)
            return;
        // Until the pointer has gone past the threshold, the press may still be a secondary tap.
        // The pan begins where the button went down.
        if (!_mouseRightPanning && Input.IsHeld(MouseButton.Right) && Vector2.Distance(pointer, _mouseRightStart) > DragThresholdPixels)
        {
            _mouseRightPanning = true;
            handler.OnPanBegin(_mouseRightStart);
        }
        if (Input.IsHeld(MouseButton.Right))
        {
            if (_mouseRightPanning)
                handler.OnPanUpdate(pointer);
            return;
        }
        // A pan gives no order when it ends. Without one the release itself must be seen, so a
        // button let go while the window had no focus commands nothing.
        if (_mouseRightPanning)
            handler.OnPanEnd();
        else if (Input.WasReleased(MouseButton.Right) && !handler.IsPointerOverUI(pointer, rightClick: true))
            handler.OnSecondaryTap(pointer);
        _mouseRightDown = _mouseRightPanning = false;
    }

    // ---- keys

    private static void ProcessKeyboard(IRTSGestureHandler handler)
    {
        // Escape and Enter are read in either case, because an open screen answers to them. If
        // both are pressed in one frame, Escape wins.
        if (!handler.ScreenIsOpen)
            ProcessBattleKeys(handler);
        if (Input.WasPressed(Key.Escape))
            handler.OnStepBack();
        else if (Input.WasPressed(Key.Enter) || Input.WasPressed(Key.KeypadEnter))
            handler.OnConfirm();
    }

    private static void ProcessBattleKeys(IRTSGestureHandler handler)
    {
        Vector2 direction = new(Axis(Key.A, Key.Left, Key.D, Key.Right), Axis(Key.S, Key.Down, Key.W, Key.Up));
        // Normalizing keeps a diagonal from being faster: (1, 1) becomes about (0.71, 0.71). Zero
        // has no direction and must not get there.
        if (direction != Vector2.Zero)
            handler.OnKeyboardPan(Vector2.Normalize(direction));
        // 95 degrees for each second held, measured in unscaled time; Q and E together cancel out.
        if (Input.IsHeld(Key.Q))
            handler.OnRotate(-95f * Time.UnscaledDelta);
        if (Input.IsHeld(Key.E))
            handler.OnRotate(95f * Time.UnscaledDelta);
        if (Input.WasPressed(Key.Home))
            handler.OnResetView();
        if (Input.IsHeld(Key.Z) || Input.IsHeld(Key.PageUp))
            handler.OnZoomDelta(-0.9f * Time.Delta);
        if (Input.IsHeld(Key.X) || Input.IsHeld(Key.PageDown))
            handler.OnZoomDelta(0.9f * Time.Delta);
        // The index is the group: Digit1 is group 0. With Control held the key assigns the group
        // instead of recalling it.
        for (int group = 0; group < GroupKeys.Length; group++)
            if (Input.WasPressed(GroupKeys[group]))
                handler.OnControlGroup(group, Input.IsControlHeld);
        if (Input.WasPressed(Key.Space))
            handler.OnJumpToAlert();
    }

    /// <summary>
    /// Two keys for the same side count once, and opposite sides cancel: A and D together give 0, D
    /// and Right together 1.
    /// </summary>
    private static float Axis(Key less, Key lessToo, Key more, Key moreToo) =>
        (Input.IsHeld(more) || Input.IsHeld(moreToo) ? 1f : 0f) - (Input.IsHeld(less) || Input.IsHeld(lessToo) ? 1f : 0f);
}

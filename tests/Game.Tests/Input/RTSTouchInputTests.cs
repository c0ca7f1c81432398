/*
 * Drives a lone gesture recogniser with raw touches, mouse buttons and keys, and compares what it
 * reports, word for word, with the expected text. Ear stands in for the game: it answers the
 * recogniser's questions about the interface and open screens from plain fields, and writes each
 * callback down in order. Finger and Mouse feed one event, step the host once and return what was
 * heard, emptying the list. Input fed directly has no effect on Ear until a step runs, so several
 * events can be made to fall into one frame.
 */
namespace Drovnik.Tests;

public sealed class RTSTouchInputTests : IDisposable
{
    private readonly HeadlessHost _host = new();
    private readonly Ear _ear = new();
    private readonly RTSTouchInput _input;

    public RTSTouchInputTests()
    {
        // Fixed because the expected texts hold distances in pixels. The value is static, so
        // Dispose puts 96 back for other tests.
        Device.Dpi = 160f;
        _input = new SceneObject("Input").Add<RTSTouchInput>();
        (_input.Handler, _input.Config) = (_ear, new GameConfig());
    }

    public void Dispose()
    {
        Device.Dpi = 96f;
        _host.Dispose();
    }

    private sealed class Ear : IRTSGestureHandler
    {
        public readonly List<string> Heard = [];
        public Rect Interface;
        public bool ScreenIsOpen { get; set; }

        /// <summary>
        /// Reading empties the list, so each expected text covers only what came since the last
        /// reading.
        /// </summary>
        public string Take()
        {
            string all = string.Join("; ", Heard);
            Heard.Clear();
            return all;
        }

        /// <summary>
        /// Points are rounded to whole pixels and numbers to four decimals, so the texts do not
        /// hang on tiny rounding errors.
        /// </summary>
        private void Note(string what, params object[] details) =>
            Heard.Add(what + string.Concat(details.Select(d => " " + (d is Vector2 v ? $"{v.X:0},{v.Y:0}" : d is float f ? f.ToString("0.####") : d))));

        public bool IsPointerOverUI(Vector2 p, bool rightClick) => Interface.Contains(p);
        public void OnUIPointerDown(Vector2 p) => Note("ui down", p);
        public void OnUIPointerDrag(Vector2 p) => Note("ui drag", p);
        public void OnUIPointerUp(Vector2 p) => Note("ui up", p);
        public void OnTap(Vector2 p) => Note("tap", p);
        public void OnSecondaryTap(Vector2 p) => Note("right tap", p);
        public void OnPanBegin(Vector2 p) => Note("pan from", p);
        public void OnPanUpdate(Vector2 p) => Note("pan", p);
        public void OnPanEnd() => Note("pan end");
        public void OnPinch(Vector2 a, Vector2 b, Vector2 c, Vector2 d) => Note("pinch", a, b, c, d);
        public void OnZoomDelta(float delta) => Note("zoom", delta);
        public void OnZoomAt(float delta, Vector2 p) => Note("zoom at", delta, p);
        public void OnRotate(float degrees) => Note("rotate", degrees);
        public void OnResetView() => Note("reset");
        public void OnKeyboardPan(Vector2 direction) => Note("keys", direction);
        public void OnBoxBegin(Vector2 p) => Note("box from", p);
        public void OnBoxUpdate(Vector2 start, Vector2 current) => Note("box", start, current);
        public void OnBoxEnd(Vector2 start, Vector2 current) => Note("box end", start, current);
        public void OnBoxCancel() => Note("box cancel");
        public void OnLongPressArming(Vector2 p, float progress) => Note("arming", p, progress);
        public void OnControlGroup(int group, bool assign) => Note("group", group, assign);
        public void OnJumpToAlert() => Note("alert");
        public void OnStepBack() => Note("back");
        public void OnConfirm() => Note("confirm");
    }

    private string Finger(float x, float y, TouchPhase phase, int id = 0)
    {
        Input.FeedTouch(id, new Vector2(x, y), phase);
        _host.Step(0.05f);
        return _ear.Take();
    }

    /// <summary>
    /// The pointer moves before the button changes, so a press or release counts at the new place.
    /// Without a value for down the button stays as it is.
    /// </summary>
    private string Mouse(float x, float y, MouseButton button = MouseButton.Left, bool? down = null)
    {
        Input.FeedMouse(new Vector2(x, y));
        if (down is { } pressed)
            Input.FeedButton(button, pressed);
        _host.Step(0.05f);
        return _ear.Take();
    }

    [Fact]
    public void A_still_finger_arms_a_box_and_a_moving_one_pans()
    {
        Assert.Equal("", Finger(100, 100, TouchPhase.Began));
        // The progress is 0.05 / 0.28 = 0.1786: the frame of the landing does not count, and the
        // box comes after a hold of 0.28 s. Moving 5 pixels does not disturb it.
        Assert.Equal("arming 100,100 0.1786", Finger(105, 100, TouchPhase.Moved));
        // At 12 pixels the hold is given up, which the progress of -1 announces, and the pan
        // starts from where the finger landed, so no movement is lost.
        Assert.Equal("arming 112,100 -1; pan from 100,100; pan 112,100", Finger(112, 100, TouchPhase.Moved));
        Assert.Equal("pan end; arming 112,100 -1", Finger(112, 100, TouchPhase.Ended));

        Finger(200, 200, TouchPhase.Began);
        // These two steps bring the hold to 0.2 s, still short of 0.28; the next one makes it 0.3
        // and opens the box.
        _host.Step(0.1f, 2);
        _ear.Take();
        _host.Step(0.1f);
        Assert.Equal("arming 200,200 -1; box from 200,200; box 200,200 200,200", _ear.Take());
        Assert.Equal("box end 200,200 200,200; arming 200,200 -1", Finger(200, 200, TouchPhase.Ended));
    }

    [Fact]
    public void Quick_taps_count_however_long_the_frame()
    {
        for (int tap = 0; tap < 2; tap++)
        {
            Input.FeedTouch(0, new Vector2(100, 100), TouchPhase.Began);
            Input.FeedTouch(0, new Vector2(100, 100), TouchPhase.Ended);
        }
        // Both taps are over before the first step, and each must still be reported by itself.
        _host.Step(0.1f, 4);
        Assert.Equal(2, _ear.Heard.Count(heard => heard == "tap 100,100"));
    }

    [Fact]
    public void A_second_finger_ends_the_first_gesture_and_a_turn_counts_from_fourteen_degrees()
    {
        Finger(100, 100, TouchPhase.Began);
        Assert.Equal("arming 100,100 -1", Finger(200, 100, TouchPhase.Began, 1));
        // The line between the fingers has turned by atan(10 / 100), or 5.7 degrees, which is too
        // little. At 30 / 100 it is 16.69 degrees, reported whole from the start and not just the
        // part beyond fourteen.
        Assert.DoesNotContain("rotate", Finger(200, 110, TouchPhase.Moved, 1));
        Assert.StartsWith("rotate 16.69", Finger(200, 130, TouchPhase.Moved, 1));
    }

    /// <param name="hand">Fingers 1 to 3 go down (+), are lifted (-) or taken away by the system (x); a dot is 0.4 s.</param>
    [Theory]
    [InlineData("+1 +2 -2 -1")]
    [InlineData("+1 +2 -1 . -2")]
    [InlineData("+1 . +2 -1 -2")]
    [InlineData("+1 +2 +3 -1 -3 . -2")]
    [InlineData("+2 +3 -3 +1 -2 -1")]
    [InlineData("+1 x1")]
    [InlineData("+1 . x1")]
    [InlineData("+1 away back -1")]
    public void Only_a_tap_counts_as_one(string hand)
    {
        for (int place = 0; place < 3; place++) // the battlefield, a box that begins at once, a card
        {
            _input.BoxSelectMode = place == 1;
            // The card reaches to 150, so finger 1 at 100 lands on it, while fingers 2 and 3 at
            // 200 and 300 land beside it.
            _ear.Interface = place == 2 ? new Rect(0, 0, 150, 150) : default;
            foreach (string move in hand.Split(' '))
            {
                if (move is "away" or "back")
                    Input.FeedFocus(move == "back");
                else if (move != ".")
                    Input.FeedTouch(move[1], new Vector2(100 * (move[1] - '0'), 100), move[0] == '+' ? TouchPhase.Began : move[0] == '-' ? TouchPhase.Ended : TouchPhase.Canceled);
                // A dot runs 8 steps of 0.05 s, longer than the hold that opens a box.
                _host.Step(0.05f, move == "." ? 8 : 1);
            }
            _host.Step(0.05f, 2);
            Assert.DoesNotContain(_ear.Heard, heard => heard.StartsWith("tap") || heard.StartsWith("box end") || heard.StartsWith("ui up"));
            _ear.Take();

            // A plain tap afterwards must work at once, which shows that the hand before it left
            // no finger or gesture behind. In box mode it is heard as the end of a box.
            Finger(500, 500, TouchPhase.Began);
            Assert.Matches("^(tap|box end) 500,500", Finger(500, 500, TouchPhase.Ended));
        }
    }

    [Fact]
    public void The_finger_that_stays_after_a_zoom_moves_the_view_and_a_new_one_zooms_again()
    {
        Finger(100, 100, TouchPhase.Began);
        Finger(200, 100, TouchPhase.Began, 1);
        Finger(100, 100, TouchPhase.Ended);
        // The remaining finger stands for both: old place twice, then new place twice. The
        // distance between the two stays zero, so the view moves without zooming.
        Assert.Equal("pinch 200,100 200,100 250,120 250,120", Finger(250, 120, TouchPhase.Moved, 1));
        // The new finger gives equal old and new pairs, so its landing makes no jump.
        Assert.Equal("pinch 250,120 300,120 250,120 300,120", Finger(300, 120, TouchPhase.Began, 2));
    }

    [Fact]
    public void Taps_count_though_one_finger_lands_as_the_other_lifts()
    {
        Finger(100, 100, TouchPhase.Began);
        Input.FeedTouch(0, new Vector2(100, 100), TouchPhase.Ended);
        // The lift and the new landing fall into one frame, and must not be taken for two fingers
        // down together, which would cost both taps.
        Assert.StartsWith("tap 100,100", Finger(700, 100, TouchPhase.Began, 1));
        Assert.StartsWith("tap 700,100", Finger(700, 100, TouchPhase.Ended, 1));
    }

    [Fact]
    public void The_mouse_draws_boxes_with_the_left_and_pans_with_the_right_button()
    {
        Assert.Equal("", Mouse(10, 10, down: true));
        // The press alone was silent; the box appears with the movement and starts from the place
        // of the press.
        Assert.Equal("box from 10,10; box 10,10 60,40", Mouse(60, 40));
        Assert.Equal("box end 10,10 60,40; arming 60,40 -1", Mouse(60, 40, down: false));

        Mouse(10, 10, MouseButton.Right, true);
        Assert.Equal("pan from 10,10; pan 40,10", Mouse(40, 10));
        Assert.Equal("pan end", Mouse(40, 10, MouseButton.Right, false));
        Mouse(10, 10, MouseButton.Right, true);
        // Released without having moved, the right button gives a tap and no pan.
        Assert.Equal("right tap 10,10", Mouse(10, 10, MouseButton.Right, false));

        Input.FeedWheel(120f);
        Assert.Equal("zoom at -0.18 10,10", Mouse(10, 10));
    }

    [Fact]
    public void A_double_click_stays_on_the_battlefield_whatever_its_first_click_has_brought_up()
    {
        Click(100, 100);
        _ear.Interface = new Rect(0, 0, 200, 200);
        // The second click comes at once and 3 pixels away, so it still goes to the battlefield
        // although the interface now covers the place.
        Assert.StartsWith("tap 103,100", Click(103, 100));
        // After this pause the same spot is no longer part of a double click and belongs to the
        // interface.
        _host.Step(0.5f);
        Assert.StartsWith("ui down 103,100", Click(103, 100));

        Click(300, 100);
        // Quick enough, but 150 pixels from the click before, so it is not a double click.
        Assert.StartsWith("ui down 150,100", Click(150, 100));
        Click(300, 100);
        _ear.Interface = new Rect(0, 0, 1000, 1000);
        _ear.ScreenIsOpen = true;
        // Same place and no pause, yet an open screen takes the click all the same.
        Assert.StartsWith("ui down 300,100", Click(300, 100));

        string Click(float x, float y) => Mouse(x, y, down: true) + Mouse(x, y, down: false);
    }

    [Fact]
    public void A_button_released_while_the_window_was_away_leaves_nothing_hanging()
    {
        _ear.Interface = new Rect(0, 0, 50, 50);
        Mouse(10, 10, down: true);
        Input.FeedFocus(false);
        // Changes the state of the button without a press or release event, as when it was let go
        // outside the window.
        Input.SyncButton(MouseButton.Left, false);
        _host.Step(0.05f);
        Input.FeedFocus(true);
        _host.Step(0.05f);
        // The press is dragged far off the screen before it ends, so that its end falls on no card
        // or button.
        Assert.StartsWith("ui drag -100000,-100000", _ear.Take());
        Assert.Equal("", Mouse(10, 10));

        Mouse(100, 100, down: true);
        Mouse(200, 200);
        Input.SyncButton(MouseButton.Left, false);
        // A release nobody saw must cancel the box; ending it would select units.
        Assert.StartsWith("box cancel", Mouse(200, 200));

        Mouse(200, 200, MouseButton.Middle, true);
        Input.SyncButton(MouseButton.Middle, false);
        Assert.Equal("", Mouse(500, 200));

        Finger(10, 10, TouchPhase.Began);
        Input.FeedFocus(false);
        Assert.StartsWith("ui drag -100000,-100000", Finger(10, 10, TouchPhase.Canceled));
        Input.FeedFocus(true);
        _host.Step(0.05f);
        Assert.Equal("", _ear.Take());
    }

    [Fact]
    public void An_open_screen_hears_of_one_finger_the_left_button_and_two_keys()
    {
        Mouse(10, 10, MouseButton.Right, true);
        Mouse(60, 10);
        Mouse(60, 10, down: true);
        _ear.ScreenIsOpen = true;
        _ear.Interface = new Rect(0, 0, 1000, 1000);
        // The opening screen ends both gestures under way, the left button's hold and the right
        // button's pan.
        Assert.Equal("arming 60,10 -1; pan end", Mouse(70, 10));
        // This press began before the screen opened, so its release must not reach the interface
        // as a click.
        Assert.Equal("arming 70,10 -1", Mouse(70, 10, down: false));
        Assert.Equal("", Mouse(90, 10));

        Input.FeedKey(Key.D, true);
        Input.FeedKey(Key.Digit3, true);
        Input.FeedKey(Key.Escape, true);
        // D and 3 would pan and call a group on the battlefield; with a screen open only Escape
        // gets through.
        Assert.Equal("back", Mouse(90, 10));
        Input.FeedKey(Key.KeypadEnter, true);
        // Escape has not been released, yet it is not reported a second time.
        Assert.Equal("confirm", Mouse(90, 10));

        Assert.Equal("ui down 100,100", Finger(100, 100, TouchPhase.Began));
        // A second finger calls off the first one's press. Neither lift may then click, and only
        // after both are up does a new finger press again.
        Assert.StartsWith("ui drag -100000,-100000", Finger(200, 100, TouchPhase.Began, 1));
        Finger(200, 100, TouchPhase.Ended, 1);
        Assert.DoesNotContain("ui", Finger(100, 100, TouchPhase.Ended));
        Assert.Equal("ui down 100,100", Finger(100, 100, TouchPhase.Began));
        Assert.StartsWith("ui up 100,100", Finger(100, 100, TouchPhase.Ended));
    }

    [Fact]
    public void Keys_pan_call_groups_and_jump_to_the_alert()
    {
        Input.FeedKey(Key.W, true);
        Input.FeedKey(Key.LeftControl, true);
        Input.FeedKey(Key.Digit3, true);
        Input.FeedKey(Key.Space, true);
        Input.FeedKey(Key.Escape, true);
        _host.Step(0.05f);
        // Groups count from zero, so the 3 key gives group 2, and the held Control key makes it an
        // assignment.
        Assert.Equal("keys 0,1; group 2 True; alert; back", _ear.Take());

        // W is still down, but keys belong to the text field for now. The flag is static and is
        // cleared again below.
        Input.WantsText = true;
        _host.Step(0.05f);
        Assert.Equal("", _ear.Take());
        Input.WantsText = false;
    }
}

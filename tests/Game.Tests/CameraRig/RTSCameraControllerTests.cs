/*
 * Drives the camera rig without a window and checks where it looks and what it shows. The
 * constructor builds a rig with a camera below it on flat ground, and the tests then call the pan,
 * zoom, rotate and pinch methods and step the host to let the motion ease. Many checks go through
 * the screen: a ground point is picked under a pointer, the view is moved, and the point is
 * projected back. Dispose releases the host after each test.
 */
namespace Drovnik.Tests;

public sealed class RTSCameraControllerTests : IDisposable
{
    private readonly HeadlessHost _host = new();
    private readonly GameConfig _config = new();
    private readonly RTSCameraController _rig;

    public RTSCameraControllerTests()
    {
        _rig = new SceneObject("CameraRig").Add<RTSCameraController>();
        Camera camera = new SceneObject("Main Camera", _rig.Owner).Add<Camera>();
        camera.FieldOfView = _config.FieldOfView;
        _rig.Initialize(_config, camera);
        // The play area reaches 232 to each side of the middle, which is the bound the pan test
        // runs into.
        _rig.SetGround(new HeightField(2, 600f, -2.5f) { PlayHalfSize = 232f });
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void It_starts_above_the_middle_of_the_map()
    {
        // The numbers fit a rig that looks at x = z = 0 from 46.02 m behind it: 46.02 * sin 38° =
        // 28.33 and 46.02 * cos 38° = 36.27. No step has run, so the setup alone must place the
        // rig.
        AssertNear(new Vector3(-28.335f, 40.492f, -36.268f), _rig.Owner.Position, 0.02f);
        Assert.Equal(40.56f, _rig.Owner.Euler.X, 0.01f);
        Assert.Equal(38f, _rig.Owner.Euler.Y, 0.01f);
    }

    [Fact]
    public void A_flick_glides_out_and_never_leaves_the_map()
    {
        _rig.BeginPan(new Vector2(900, 300));
        for (int i = 0; i < 6; i++)
        {
            // The first call repeats the point where the pan began and so moves nothing. The other
            // five each drag 150 pixels in one frame, which leaves the pan fast at release.
            _rig.PanTo(new Vector2(900 - 150 * i, 300));
            _host.Step(1 / 60f);
        }
        // Taken before EndPan, so that the distance below holds just the glide after the release
        // and not the drag itself.
        Vector3 released = _rig.FocusTarget;
        _rig.EndPan();
        _host.Step(1 / 60f, 67);
        Assert.Equal(8.54f, Vector3.Distance(released, _rig.FocusTarget), 0.02f);

        // Far outside on both axes, so each is held at its own edge: x at 232 and z at -232.
        _rig.EaseTo(new Vector3(9999, 0, -9999));
        _host.Step(0.1f, 20);
        AssertNear(new Vector3(232f, _config.FocusPlaneHeight, -232f), _rig.Focus, 0.02f);
    }

    [Fact]
    public void A_drag_in_a_paused_game_moves_nothing_later()
    {
        Vector3 focus = _rig.Focus;
        // The whole drag happens while time stands still. The 30 frames after it would reveal any
        // movement that had been stored up for later.
        Time.Scale = 0f;
        _host.Step(1 / 60f);
        _rig.BeginPan(new Vector2(900, 300));
        _rig.PanTo(new Vector2(500, 300));
        _rig.EndPan();
        Time.Scale = 1f;
        _host.Step(1 / 60f, 30);
        AssertNear(focus, _rig.Focus, 0.01f);
    }

    [Theory]
    [InlineData(900, 500, -0.18f)]
    [InlineData(100, 690, -0.18f)]
    [InlineData(1200, 40, 0.18f)]
    public void The_ground_stays_under_the_pointer_while_the_zoom_eases(int x, int y, float notch)
    {
        Vector2 pointer = new(x, y);
        _rig.GroundPlanePoint(pointer, out Vector3 ground);
        for (int frame = 0; frame < 60; frame++)
        {
            // The second notch comes while the first is still easing, so the zoom has to add to
            // its target and keep the same ground point.
            if (frame is 0 or 5)
                _rig.ZoomAt(notch, pointer);
            _host.Step(1 / 60f);
            Vector3 seen = _rig.Camera!.WorldToScreen(ground);
            Assert.True(Vector2.Distance(new(seen.X, seen.Y), pointer) < 1f, $"frame {frame}: {pointer} became {seen}");
        }
        // Both notches count in full from the starting zoom of 0.42: two of -0.18 give 0.06, two
        // of 0.18 give 0.78.
        Assert.Equal(0.42f + 2f * notch, _rig.Zoom01, 0.001f);
    }

    /// <summary>Two fingers turn, spread and move away from the middle of the screen.</summary>
    [Theory]
    [InlineData(0f, 100f, 0f)]
    [InlineData(40f, 0f, 0f)]
    [InlineData(-70f, 60f, 150f)]
    [InlineData(30f, -50f, -120f)]
    public void The_ground_follows_the_fingers(float turn, float spread, float shift)
    {
        Vector2 from = new(850, 420);
        (Vector2 A, Vector2 B) before = Fingers(0f);
        // Two ground points are remembered: the one between the fingers, which shows the shift,
        // and the one under the second finger, which shows the turn.
        Vector3 grasped = Ground(from), under = Ground(before.B);
        for (int frame = 1; frame <= 20; frame++)
        {
            (Vector2 A, Vector2 B) now = Fingers(frame / 20f);
            // The gesture is cut into 20 equal parts, so a turn of 40 degrees arrives as 2 degrees
            // a frame, along with the matching finger positions.
            _rig.RotateBy(turn / 20f);
            _rig.Pinch(before.A, before.B, now.A, now.B);
            before = now;
            _host.Step(1 / 60f);
        }
        _host.Step(1 / 60f, 60);
        Assert.InRange(Vector2.Distance(OnScreen(grasped), from + new Vector2(shift, 0f)), 0f, 3f);
        // Compares the direction between the two ground points on screen with that of the fingers.
        // After the loop, before holds the final finger positions.
        float angle = Angle(OnScreen(under) - OnScreen(grasped)) - Angle(before.B - (before.A + before.B) / 2f);
        Assert.InRange(MathF.Abs(Numbers.DeltaAngle(0f, angle)), 0f, 30f); // the view is foreshortened

        (Vector2, Vector2) Fingers(float t)
        {
            (float sin, float cos) = MathF.SinCos((20f + turn * t) * Numbers.DegToRad);
            // The fingers lie opposite each other around a moving middle. With a turn of -70, a
            // spread of 60 and t = 1, the arm points to 20 - 70 = -50 degrees and is 150 + 60 =
            // 210 pixels long.
            Vector2 middle = from + new Vector2(shift * t, 0f), arm = new Vector2(cos, sin) * (150f + spread * t);
            return (middle - arm, middle + arm);
        }
        Vector3 Ground(Vector2 screen) => _rig.GroundPlanePoint(screen, out Vector3 point) ? point : default;
        Vector2 OnScreen(Vector3 point) => _rig.Camera!.WorldToScreen(point) is var p ? new(p.X, p.Y) : default;
        static float Angle(Vector2 arm) => MathF.Atan2(arm.Y, arm.X) * Numbers.RadToDeg;
    }

    [Fact]
    public void It_rises_over_a_ridge_without_a_jolt_and_stays_clear_of_it()
    {
        // The ridge is 18 high and runs across the whole field in x, so a rig that pans along +Z
        // cannot pass beside it.
        HeightField ground = new(201, 600f, -2.5f);
        for (int x = 0; x < 201; x++)
            for (int z = 100; z < 104; z++)
                ground.SetSample(x, z, 18f);
        _rig.SetGround(ground);
        _rig.SetYaw(0f);
        _rig.SnapZoom(0f);
        _rig.SnapTo(new Vector3(0, 0, -40));
        float height = _rig.Owner.Position.Y, speed = 0f, highest = 0f;
        for (int frame = 0; frame < 400; frame++)
        {
            _rig.KeyboardPan(Vector2.UnitY, 1 / 60f);
            _host.Step(1 / 60f);
            Vector3 eye = _rig.Owner.Position;
            // The difference between this frame's climb and the last one's, not the climb itself.
            // Rising 0.3 and then 0.5 gives 0.2 and passes; a sudden step of 0.3 from rest fails.
            float change = eye.Y - height - speed;
            Assert.True(MathF.Abs(change) < 0.25f, $"frame {frame}: a jolt of {change} m");
            Assert.True(eye.Y > ground.Height(eye) + 4.99f);
            (height, speed, highest) = (eye.Y, eye.Y - height, MathF.Max(highest, eye.Y));
        }
        // Proves that the rig did cross the ridge: 18 of ground plus 4.99 of clearance is nearly
        // 23.
        Assert.True(highest > 22f);

        _rig.EaseTo(new Vector3(0, 0, -40)); // too fast to be smooth
        for (int frame = 0; frame < 60; frame++)
        {
            _host.Step(1 / 60f);
            Assert.True(_rig.Owner.Position.Y > ground.Height(_rig.Owner.Position) + 4.99f);
        }
    }
}

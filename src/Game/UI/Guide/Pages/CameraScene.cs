/*
 * Shows three gestures side by side, each on its own clipped map: one finger drags, two zoom, two
 * turn, with mouse or keys below. Build fills the columns, and the constants Drag, Zoom and Turn
 * index the places, labels, maps and touches alike, so their order must agree. Pose works out one
 * share, made, that goes from 0 to 1 and back, and derives the movement in all three columns from
 * it.
 */
namespace Drovnik;

/// <summary>One finger moves the camera, two zoom it and turn it. Below each is how mouse and keys do the same.</summary>
public sealed class CameraScene : ControlsScene
{
    private const int Drag = 0, Zoom = 1, Turn = 2;
    private const float ViewY = 14f, DeviceY = -182f;
    /// <summary>As the open sea of the maps, so that a moved map has no edge.</summary>
    private static readonly Color Sea = new(0.133f, 0.365f, 0.471f);

    private static readonly Vector2 MouseSize = new(84f);

    // Read from the right, as the page's texts are.
    private static readonly float[] Columns = [460f, 0f, -460f];
    private static readonly string[] Labels = ["اسحب", "قرب وبعد", "لف"];

    private readonly UiRect[] _maps = new UiRect[3];
    private readonly UiImage[,] _touches = new UiImage[3, 2];
    private UiRect _mouse = null!;
    private MockButton _left = null!, _right = null!;

    public CameraScene() : base("اسحب بإصبع لتحرك الكاميرا", "قرب وبعد بإصبعين  ·  ولف الخريطة بإصبعين",
        "DRAG WITH A FINGER OR THE RIGHT BUTTON TO MOVE THE VIEW", "TWO FINGERS OR THE WHEEL ZOOM  ·  TWO FINGERS OR Q AND E TURN THE MAP") => Period = 6f;

    protected override void Build()
    {
        for (int column = 0; column < Columns.Length; column++)
        {
            float x = Columns[column];
            Kit.Image(Page, "Card", Kit.Panel, GuideKit.PanelFill, new(x, 0f), new(430f, 470f));
            Kit.Arabic(Page, Labels[column], 28, UIFactory.TextPrimary, new(x, 196f), new(400f, 50f));
            UiRect view = Kit.Image(Page, "View", Kit.Card, Sea, new(x, ViewY), new(390f, 288f)).Rect;
            // The map is 520 wide in a view of 390 by 288 and must be cut at its edge. The touches
            // are children of the page, so they aren't cut and take page positions.
            view.Owner.Add<UiClip>();
            _maps[column] = Kit.Island(view, 0, 2, Vector2.Zero, 520f).Rect;
            for (int finger = 0; finger < 2; finger++)
                _touches[column, finger] = Kit.Image(Page, "Touch", GuideArt.Touch, Color.White, new(x, 0f), new(78f));
        }
        // Dragging takes one finger. The spare touch is switched off at its owner, since Pose sets
        // the alpha of all six.
        _touches[Drag, 1].Owner.Active = false;

        _mouse = Mouse(Drag);
        Kit.Image(_mouse, "Button", GuideArt.MouseButton, UIFactory.Accent, Vector2.Zero, MouseSize);
        Kit.Image(Mouse(Zoom), "Wheel", GuideArt.MouseWheel, UIFactory.Accent, Vector2.Zero, MouseSize);
        _left = Key("Q", -38f);
        _right = Key("E", 38f);

        UiRect Mouse(int column) =>
            Kit.Image(Page, "Mouse", GuideArt.Mouse, new Color(0.8f, 0.85f, 0.91f), new(Columns[column], DeviceY), MouseSize).Rect;

        MockButton Key(string letter, float x) =>
            Kit.Button(Page, letter, GuideKit.Dark, UIFactory.TextPrimary, new(Columns[Turn] + x, DeviceY), new(60f), 28);
    }

    /// <summary>Every gesture goes out and comes back, so the loop closes without a fade.</summary>
    public override void Pose(float time)
    {
        // The way back starts at 3.2 seconds, after the way out has ended at 2.3, so the
        // difference rests at 1 in between and is 0 again from 4.8.
        float made = Numbers.Clamp01(Anim.Smooth(Anim.Seg(time, 0.7f, 2.3f)) - Anim.Smooth(Anim.Seg(time, 3.2f, 4.8f)));
        // The fingers land 0.2 seconds before a movement and lift 0.2 after it, and are gone
        // during the pause.
        float touching = time is > 0.5f and < 2.5f or > 3f and < 5f ? 1f : 0f;
        foreach (UiImage touch in _touches)
            GuideKit.Fade(touch, touching);

        // Runs from -110 to 110. Finger and map take the same shift, so the map seems to stick to
        // the finger; the mouse goes half as far.
        float moved = 220f * made - 110f;
        GuideKit.Place(_touches[Drag, 0], new(Columns[Drag] + moved, ViewY - 40f));
        GuideKit.Place(_mouse, new(Columns[Drag] + 0.5f * moved, DeviceY));
        GuideKit.Place(_maps[Drag], new(moved, 0f));

        // The fingers part from 50 to 130 sideways while the map grows from 0.8 to 1.5.
        float spread = 50f + 80f * made;
        Pinch(Zoom, new(-spread, 0.8f * spread));
        GuideKit.Scale(_maps[Zoom], 0.8f + 0.7f * made);

        float turned = 75f * made;
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(20f + turned));
        Pinch(Turn, 105f * new Vector2(cos, sin));
        _maps[Turn].Turn = turned;

        // E is held on the way out and Q on the way back, each from just before the turn to just
        // after it.
        Hold(_right, time is > 0.6f and < 2.4f);
        Hold(_left, time is > 3.1f and < 4.9f);

        static void Hold(MockButton key, bool held)
        {
            key.Paint(held ? UIFactory.Accent : GuideKit.Dark, held ? GuideKit.InkOnAccent : UIFactory.TextPrimary);
            key.Press(held ? 1f : 0f);
        }
    }

    /// <summary>Puts two fingers on either side of a view's middle.</summary>
    private void Pinch(int column, Vector2 offset)
    {
        Vector2 middle = new(Columns[column], ViewY);
        GuideKit.Place(_touches[column, 0], middle + offset);
        GuideKit.Place(_touches[column, 1], middle - offset);
    }
}

/*
 * Plays a 6 second film in two halves: the hand holds and drags a box over five of six tanks, then
 * taps the drag button that does the same. Build writes the hand's path with its times, and Pose
 * repeats those times for the box, the rings and the button, so the two must be changed together.
 * Nothing is carried from one pose to the next.
 */
namespace Drovnik;

/// <summary>A long press and a drag, or the drag button, select a group.</summary>
public sealed class BoxSelectScene : ControlsScene
{
    private static readonly Vector2[] At = [new(-230f, 130f), new(-70f, 150f), new(-180f, 20f), new(10f, 30f), new(-100f, -80f), new(420f, 90f)];
    private static readonly Vector2 Corner = new(-350f, 215f), Far = new(120f, -130f), DragAt = new(600f, -120f);

    /// <summary>
    /// One ring for each place in At; a longer At needs a longer array.
    /// </summary>
    private readonly UiImage[] _rings = new UiImage[6];
    private UiImage _box = null!, _boxFill = null!, _dragGlow = null!;
    private MockButton _drag = null!;
    private UiGroup _or = null!;
    private Pointer _hand = null!;

    public BoxSelectScene() : base("اضغط مطول واسحب لتختار مجموعة", "أو شغل زر {hud.rail.drag} وبصير السحب تحديد",
        "CLICK, HOLD AND DRAG TO SELECT A GROUP", "OR SWITCH ON {hud.rail.drag}, AND EVERY DRAG SELECTS") => Period = 6f;

    protected override void Build()
    {
        UiRect field = Field();
        for (int i = 0; i < At.Length; i++)
        {
            _rings[i] = Ring(field, At[i] + new Vector2(0f, -38f), 160f, 72f);
            Tank(field, At[i], 135f);
        }
        _boxFill = Box("BoxFill", Kit.Card, new(0.45f, 1f, 0.72f, 0.12f));
        _box = Box("Box", GuideArt.Outline, UIFactory.SelectionGreen);

        _dragGlow = Kit.Image(Page, "DragGlow", GuideArt.Glow, UIFactory.Accent, DragAt, new(210f));
        _drag = Kit.RailButton(Page, UIIcons.Box, "DRAG", DragAt, 104f);
        _or = Kit.Tag(Page, "أو هذا الزر", UIFactory.Accent, GuideKit.InkOnAccent, new(600f, 10f), 150f, 19);
        // The first Drag ends where it began, so the finger rests on the corner until 1.25
        // seconds; the second takes it to the far corner by 2.4.
        _hand = Kit.Pointer(Page, 150f)
            .From(0f, Corner + new Vector2(-120f, -200f)).Move(0.6f, Corner).Down(0.7f, Corner).Drag(1.25f, Corner).Drag(2.4f, Far).Up(2.6f, Far)
            .Move(3.6f, DragAt + new Vector2(14f, -8f)).Tap(3.8f, DragAt).Leave(4.6f, DragAt + new Vector2(-160f, -200f));

        UiImage Box(string name, Sprite sprite, Color colour)
        {
            UiImage box = Kit.Image(field, name, sprite, colour, Vector2.Zero, Vector2.One);
            // With its pivot at the top left, the box grows right and down from the corner by its
            // size alone.
            box.Rect.Pivot = new(0f, 1f);
            GuideKit.Place(box, Corner);
            return box;
        }
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        _hand.Play(time);
        _hand.Hold(Corner, time is > 0.8f and < 1.25f ? Anim.Seg(time, 0.8f, 1.2f) : -1f);

        Vector2 reach = Anim.Lerp(Corner, Far, Anim.Smooth(Anim.Seg(time, 1.25f, 2.4f)));
        _box.Rect.SizeDelta = _boxFill.Rect.SizeDelta = new(MathF.Max(1f, reach.X - Corner.X), MathF.Max(1f, Corner.Y - reach.Y));
        float boxAlpha = time is > 1.25f and < 2.9f ? 1f - Anim.Seg(time, 2.6f, 2.9f) : 0f;
        GuideKit.Fade(_box, boxAlpha);
        GuideKit.Fade(_boxFill, 0.14f * boxAlpha);
        for (int i = 0; i < At.Length; i++)
        {
            // Tanks light up as the box passes their middles, the one at (-230, 130) first. The
            // sixth, at x 420, stays out, as the box ends at x 120. The reach stays at its end
            // after the drag, so the rings outlast the box.
            bool inside = time > 1.25f && At[i].X > Corner.X && At[i].X < reach.X && At[i].Y > reach.Y && At[i].Y < Corner.Y;
            GuideKit.Scale(_rings[i], inside ? 1f : 0f);
        }

        // Painted in both cases, so that the button is dark again when the film starts over, and
        // before Press, which darkens the painted colour.
        if (time > 3.9f)
            _drag.Paint(UIFactory.Accent, GuideKit.InkOnAccent);
        else
            _drag.Paint(GuideKit.Dark, UIFactory.TextPrimary);
        _drag.Press(Anim.Seg(time, 3.8f, 3.9f) - Anim.Seg(time, 4f, 4.14f));
        float shown = MathF.Min(Anim.Seg(time, 3f, 3.25f), 1f - Anim.Seg(time, 5.35f, 5.6f));
        GuideKit.Fade(_dragGlow, (0.25f + 0.25f * Anim.Beat(time, 0.8f, 0f)) * shown);
        _or.Alpha = shown;
    }
}

/*
 * Shows a hand that taps one of four tanks and then taps another twice, whereupon rings appear
 * under the three of the same kind. The index into At ties rings and tanks together: 0 takes the
 * single tap, 1 the double tap, and 3 is the tank of another kind. Pose asks RingScale how far
 * each ring has grown and lets the tank bob by the same value. The hand is scripted in Build, so a
 * change to a tap's time needs matching changes in RingScale and in the fades of the labels.
 */
namespace Drovnik;

/// <summary>A tap selects one tank, a double tap all of its kind.</summary>
public sealed class SelectScene : ControlsScene
{
    private static readonly Vector2[] At = [new(-380f, 70f), new(-130f, -40f), new(-430f, -140f), new(170f, 110f)];

    private readonly UiImage[] _rings = new UiImage[4], _tanks = new UiImage[4];
    private UiGroup _once = null!, _twice = null!;
    private Pointer _hand = null!;

    public SelectScene() : base("اضغط على دبابتك لتختارها", "ضغطتين سريعتين  ·  بتختار كل الدبابات اللي من نوعها",
        "CLICK YOUR TANK TO SELECT IT", "A DOUBLE CLICK SELECTS ALL TANKS OF ITS KIND") => Period = 5.4f;

    protected override void Build()
    {
        UiRect field = Field();
        for (int i = 0; i < At.Length; i++)
        {
            _rings[i] = Ring(field, At[i] + new Vector2(0f, -40f), 180f, 80f);
            _tanks[i] = Kit.Unit(field, i < 3 ? UnitKind.Vanguard : UnitKind.Ranger, Team.Player, At[i], 150f);
        }
        Enemy(field, new(470f, 30f), 140f);
        Enemy(field, new(560f, -130f), 140f);
        _once = Taps(field, "ضغطة وحدة", 1, UIFactory.SelectionGreen, GuideKit.Ink, At[0] + new Vector2(0f, 120f));
        _twice = Taps(field, "ضغطتين", 2, UIFactory.Accent, GuideKit.InkOnAccent, At[1] + new Vector2(20f, 125f));

        Vector2 beside = new(12f, -6f);
        // The second tap at 2.76 starts just where the first one's last key lies, 0.26 after 2.5;
        // any closer and the pointer's keys would no longer be in rising order.
        _hand = Kit.Pointer(Page, 150f)
            .From(0f, new(-60f, -280f)).Move(0.8f, At[0] + beside).Tap(1f, At[0])
            .Move(2.3f, At[1] + beside).Tap(2.5f, At[1]).Tap(2.76f, At[1])
            .Move(3.8f, At[1] + new Vector2(150f, -140f)).Leave(4.4f, At[1] + new Vector2(260f, -300f));
    }

    /// <summary>A tag with a sign for each tap, for who can't read it.</summary>
    private UiGroup Taps(UiRect field, string arabic, int taps, Color face, Color ink, Vector2 position)
    {
        const float width = 230f, sign = 22f;
        UiGroup tag = Kit.Tag(field, arabic, face, ink, position, width, 20);
        // The signs start one sign's width inside the left edge, at 22 - 115 = -93, and a second
        // one follows at -68.8.
        for (int tap = 0; tap < taps; tap++)
            Kit.Image(GuideKit.RectOf(tag), "Tap", GuideArt.Touch, ink, new(sign - width / 2f + 1.1f * sign * tap, 0f), new(sign));
        return tag;
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        for (int i = 0; i < At.Length; i++)
        {
            float scale = RingScale(i, time);
            GuideKit.Scale(_rings[i], scale);
            GuideKit.Fade(_rings[i], 0.75f + 0.25f * Anim.Beat(time, 0.9f, 0f));
            float bob = scale > 0.5f ? 3f * MathF.Sin(3f * time + i) : 0f;
            GuideKit.Place(_tanks[i], At[i] + new Vector2(0f, bob));
        }
        _once.Alpha = MathF.Min(Anim.Seg(time, 1.1f, 1.3f), 1f - Anim.Seg(time, 2.1f, 2.3f));
        _twice.Alpha = MathF.Min(Anim.Seg(time, 2.9f, 3.1f), 1f - Anim.Seg(time, 4.4f, 4.6f));
        _hand.Play(time);
    }

    private static float RingScale(int tank, float time)
    {
        if (tank == 3)
            return 0f;
        float byDoubleTap = Anim.Back(Anim.Seg(time, 2.95f + 0.1f * tank, 3.25f + 0.1f * tank));
        // The first tank is already selected, so the larger value keeps its ring up while the
        // growth from the double tap starts again from the beginning.
        return tank == 0 ? MathF.Max(Anim.Back(Anim.Seg(time, 1.1f, 1.4f)), byDoubleTap) : byDoubleTap;
    }
}

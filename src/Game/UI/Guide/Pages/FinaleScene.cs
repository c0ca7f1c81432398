/*
 * Shows a row of six hopping tanks under falling sparks, while a pointer taps a play button. Build
 * creates the images and stores each tank's resting place in _home, and Pose adds the hop to that
 * place instead of to the current position, so offsets never pile up. The pointer's script in
 * Build and the button press in Pose are tied only by the shared tap time of 1.6 seconds.
 */
namespace Drovnik;

/// <summary>The tanks of all sides hop for joy: time to play.</summary>
public sealed class FinaleScene : GuideScene
{
    private const int Sides = 6;

    private static readonly Vector2 ButtonAt = new(0f, 140f);

    private readonly UiImage[] _tanks = new UiImage[Sides], _sparks = new UiImage[3 * Sides];
    private readonly Vector2[] _home = new Vector2[Sides];
    private MockButton _button = null!;
    private Pointer _hand = null!;

    public FinaleScene() : base(GuideScreen.VictoryChapter, "جاهزين؟ يلا للمعركة", "ارجعوا للقائمة واضغطوا {home.play}",
        "READY?  LET'S GO TO BATTLE", "GO BACK TO THE MENU AND CLICK {home.play}") => Period = 4.8f;

    protected override void Build()
    {
        for (int i = 0; i < _sparks.Length; i++)
            _sparks[i] = Kit.Image(Page, "Spark", GuideArt.Spark, UIFactory.TeamColour((Team)(i % Sides)), Vector2.Zero, new(28f));
        for (int side = 0; side < Sides; side++)
        {
            // The row runs from x 525 for side 0 down to -525 for side 5. The distance from 2.5
            // bends it into a shallow bowl: the outer tanks lie at y -45, the middle two at -97.
            _home[side] = new(525f - 210f * side, 26f * MathF.Abs(side - 2.5f) - 110f);
            _tanks[side] = Kit.Unit(Page, UnitKind.Vanguard, (Team)side, _home[side], 170f);
        }
        _button = Kit.Button(Page, "PLAY", UIFactory.Accent, GuideKit.Ink, ButtonAt, new(420f, 92f), 36, Kit.Pill);
        _hand = Kit.Pointer(Page, 150f)
            .From(0.6f, new(240f, -60f)).Move(1.4f, new(14f, 132f)).Tap(1.6f, ButtonAt).Move(2.3f, new(200f, 20f)).Leave(2.8f, new(320f, -120f));
    }

    public override void Pose(float time)
    {
        for (int side = 0; side < Sides; side++)
            GuideKit.Place(_tanks[side], _home[side] + new Vector2(0f, 14f * MathF.Abs(MathF.Sin(2.2f * time + 0.6f * side))));
        for (int i = 0; i < _sparks.Length; i++)
        {
            // The seed depends on the index alone, so a spark keeps its column and its head start.
            // Spark 1 has seed 0.618 and column 0.406, which puts it near x -127 before the sway.
            // Time adds one whole fall per period, so the sparks loop without a seam.
            float seed = Anim.Part(0.618f * i), fallen = Anim.Part(seed + time / Period), column = Anim.Part(7.13f * seed);
            GuideKit.Place(_sparks[i], new(1360f * column - 680f + 30f * MathF.Sin(9f * fallen + i), 270f - 540f * fallen));
            _sparks[i].Rect.Turn = (i % 2 == 0 ? 360f : -360f) * fallen;
            // The sine is 0 at both ends of the fall, so the jump from the bottom back to the top
            // can't be seen.
            GuideKit.Fade(_sparks[i], 0.9f * MathF.Sin(MathF.PI * fallen));
        }
        _button.Paint(Color.Lerp(UIFactory.Accent, Color.White, 0.18f * Anim.Beat(time, 1.2f, 0f)), GuideKit.Ink);
        // Must stay equal to the time of the Tap in Build, or the button moves without the hand.
        _button.Press(Anim.Press(time, 1.6f));
        _hand.Play(time);
    }
}

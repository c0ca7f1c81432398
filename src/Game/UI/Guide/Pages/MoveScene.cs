/*
 * Demonstrates a move order: the pointer taps the ground, a marker pulses there, and three tanks
 * drive over in formation, trailing dust. Build creates the pieces at their starting places, and
 * Pose recomputes the positions, scales and fades from the time. From, To, the tanks and the rings
 * share one index, and each tank owns two neighbouring puffs of dust.
 */
namespace Drovnik;

/// <summary>A tap on the ground moves the selected tanks there in formation.</summary>
public sealed class MoveScene : ControlsScene
{
    /// <summary>
    /// From[i] and To[i] belong to the same tank. Both need an entry for each element of _tanks.
    /// </summary>
    private static readonly Vector2[] From = [new(-440f, 90f), new(-520f, -60f), new(-330f, -10f)];
    private static readonly Vector2[] To = [new(230f, 100f), new(170f, -60f), new(370f, 20f)];
    private static readonly Vector2 Target = new(280f, 20f);

    /// <summary>
    /// The dust array is twice as long as the tanks, because Pose looks puffs up as 2 * i + puff. A
    /// fourth tank needs eight puffs.
    /// </summary>
    private readonly UiImage[] _tanks = new UiImage[3], _rings = new UiImage[3], _dust = new UiImage[6];
    private UiImage _marker = null!, _markerGlow = null!;
    private Pointer _hand = null!;

    public MoveScene() : base("اضغط على الأرض لتتحرك", "كل اللي مختارهم بيتحركوا مع بعض بتشكيل",
        "CLICK THE GROUND TO MOVE", "ALL THAT YOU SELECTED MOVE TOGETHER, IN FORMATION") => Period = 5.2f;

    protected override void Build()
    {
        UiRect field = Field();
        _markerGlow = Kit.Image(field, "MarkerGlow", GuideArt.Glow, UIFactory.SelectionGreen, Target, new(220f, 110f));
        _marker = Kit.Image(field, "Marker", GuideArt.Ring, UIFactory.SelectionGreen, Target, new(150f, 66f));
        // Dust is made before the tanks so that it lies behind them.
        for (int i = 0; i < _dust.Length; i++)
            _dust[i] = Kit.Image(field, "Dust", GuideArt.Glow, new Color(0.62f, 0.56f, 0.44f), Vector2.Zero, new(70f, 50f));
        for (int i = 0; i < _tanks.Length; i++)
        {
            _rings[i] = Ring(field, From[i], 170f, 76f);
            _tanks[i] = Tank(field, From[i], 145f);
        }
        _hand = Kit.Pointer(Page, 150f)
            .From(0f, Target + new Vector2(220f, -260f)).Move(0.7f, Target + new Vector2(14f, -8f)).Tap(0.9f, Target)
            .Move(1.6f, Target + new Vector2(170f, -150f)).Leave(2.1f, Target + new Vector2(300f, -300f));
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        for (int i = 0; i < _tanks.Length; i++)
        {
            // Each tank sets off 0.15 seconds after the one before and drives for 2.3 seconds. The
            // first leaves at 1.2, after the tap at 0.9, and the last arrives at 3.8.
            float driven = Anim.Seg(time, 1.2f + 0.15f * i, 3.5f + 0.15f * i);
            Vector2 position = Anim.Lerp(From[i], To[i], Anim.Smooth(driven));
            GuideKit.Place(_tanks[i], position);
            GuideKit.Place(_rings[i], position + new Vector2(0f, -40f));
            for (int puff = 0; puff < 2; puff++)
            {
                UiImage dust = _dust[2 * i + puff];
                // The two puffs of a tank are half a cycle apart, so one is fresh while the other
                // thins out. The 0.3 per tank keeps the three trails out of step.
                float age = Anim.Part(2.2f * time + 0.3f * i + 0.5f * puff);
                // The tanks drive to the right, so the dust drifts left, from 70 to 130 behind the
                // tank, and rises by 16 as it ages.
                GuideKit.Place(dust, position + new Vector2(-70f - 60f * age, -30f + 16f * age));
                GuideKit.Scale(dust, 0.6f + age);
                // Shown only between departure and arrival, since the age keeps cycling while the
                // tank stands still.
                GuideKit.Fade(dust, driven is > 0f and < 1f ? 0.45f * (1f - age) : 0f);
            }
        }

        // Two pulses within 1.65 seconds, each growing from 0.3 to 1.2 of the marker's size as it
        // fades.
        float pulses = Anim.Seg(time, 0.95f, 2.6f), pulse = Anim.Part(2f * pulses);
        GuideKit.Scale(_marker, 0.3f + 0.9f * pulse);
        // The ends are excluded because the pulse is 0 there, which would otherwise leave a fully
        // opaque marker before the first pulse and after the last.
        GuideKit.Fade(_marker, pulses is > 0f and < 1f ? 1f - pulse : 0f);
        // The smaller of a rise and a fall makes a plateau: up by 1.25, held at 0.35, gone by 3.6.
        GuideKit.Fade(_markerGlow, 0.35f * MathF.Min(Anim.Seg(time, 0.95f, 1.25f), 1f - Anim.Seg(time, 3.3f, 3.6f)));
        _hand.Play(time);
    }
}

/*
 * Builds two field panels side by side, one with ore and one without, and loops their payouts at
 * different speeds for comparison. Build calls Side once per panel; each call fills its own payout
 * array and hopper field, which Pose then animates. Build must therefore run before Pose. Pose
 * works everything out from the time it is given and keeps nothing between calls.
 */
namespace Drovnik;

/// <summary>A drill earns by itself, and four times as much next to ore.</summary>
public sealed class DrillScene : GuideScene
{
    private readonly UiGroup[] _near = new UiGroup[2], _far = new UiGroup[2];
    private UiImage _hopperNear = null!, _hopperFar = null!;

    public DrillScene() : base(GuideScreen.BaseChapter, "حفار الخام بيعطيك فلوس لحاله", "حطه جنب الخام وبيعطيك أربع أضعاف",
        "THE ORE DRILL EARNS MONEY BY ITSELF", "PUT IT NEXT TO ORE, AND IT EARNS FOUR TIMES AS MUCH") => Period = 6f;

    protected override void Build()
    {
        Side(Page, new Vector2(345f, -12f), onOre: true);
        Side(Page, new Vector2(-345f, -12f), onOre: false);
    }

    private void Side(UiRect root, Vector2 at, bool onOre)
    {
        UiRect field = Kit.Field(root, at, new Vector2(670f, 460f));
        if (onOre)
        {
            Kit.Image(field, "Bed", GuideArt.Glow, new Color(0.42f, 0.38f, 0.3f), new Vector2(-170f, -40f), new Vector2(300f, 220f));
            Kit.Ore(field, new Vector2(-180f, -30f), 160f);
            Kit.Ore(field, new Vector2(-245f, -110f), 110f);
            Kit.Ore(field, new Vector2(-110f, -120f), 100f);
        }
        UiImage hopper = Kit.Image(field, "Hopper", GuideArt.Glow, UIFactory.Accent, new Vector2(60f, 10f), new Vector2(220f));
        Kit.Building(field, BuildingKind.OreDrill, new Vector2(70f, 0f), 250f, Team.Player);

        // The local name points at the same array as the field, so filling it here fills _near or
        // _far for Pose. The payouts get no position here, because Pose places them.
        UiGroup[] payouts = onOre ? _near : _far;
        for (int i = 0; i < payouts.Length; i++)
            payouts[i] = onOre ? Kit.Payout(field, "+64", 40) : Kit.Payout(field, "+16", 30);

        Vector2 rate = new(0f, -180f), rateBox = new(300f, 60f);
        if (onOre)
        {
            _hopperNear = hopper;
            Sign("جنب الخام", "BESIDE ORE", UIFactory.SelectionGreen, GuideKit.Ink);
            Kit.Latin(field, "+16 / S", 46, UIFactory.Accent, rate, rateBox);
        }
        else
        {
            _hopperFar = hopper;
            Sign("بعيد عن الخام", "FAR FROM ORE", GuideKit.Dark, UIFactory.TextPrimary);
            Kit.Latin(field, "+4 / S", 34, UIFactory.TextSecondary, rate, rateBox);
        }

        // Draws on the field captured from the enclosing call, so each sign lands on the panel
        // being built.
        void Sign(string arabic, string english, Color face, Color ink)
        {
            Vector2 size = new(200f, 58f);
            UiRect plate = Kit.Image(field, "Sign", Kit.Card, face, new Vector2(0f, 186f), size).Rect;
            Kit.Caption(plate, arabic, english, 22, ink, Vector2.Zero, size);
        }
    }

    // Every cycle fits the period a whole number of times, so the loop needs no fade.
    public override void Pose(float time)
    {
        for (int i = 0; i < _near.Length; i++)
        {
            // The half step per index keeps the two payouts of a panel half a cycle apart, so one
            // is low while the other is high. In the 6 second period the near ones rise 4 times
            // and the far ones twice.
            float near = Anim.Part(time / 1.5f + 0.5f * i), far = Anim.Part(time / 3f + 0.5f * i);
            GuideKit.Place(_near[i], new Vector2(70f, 90f + 90f * near));
            // Alpha reaches 0 at 85 percent of the rise and is held there, which hides the jump
            // back to the bottom. Halfway to that point, at 0.425, it is 0.5. The far payout does
            // the same at 70 percent and starts from 0.8.
            _near[i].Alpha = MathF.Max(1f - near / 0.85f, 0f);
            GuideKit.Place(_far[i], new Vector2(70f, 90f + 70f * far));
            _far[i].Alpha = 0.8f * MathF.Max(1f - far / 0.7f, 0f);
        }
        GuideKit.Fade(_hopperNear, 0.25f + 0.25f * Anim.Beat(time, 0.75f, 0f));
        GuideKit.Fade(_hopperFar, 0.1f + 0.1f * Anim.Beat(time, 1.5f, 0f));
    }
}

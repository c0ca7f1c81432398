/*
 * Lays six building cards in a row from right to left and opens them one after another, with an
 * arrow from each to the next. Chain sets the order, and its index ties together the arrays of
 * cards, pictures, locks, glows and labels, while _arrows is one shorter because nothing follows
 * the last card. Build places everything through Node and ArrowAt. Pose shifts the same small
 * timetable by 0.9 seconds for each card and computes every state from the time, so it needs Build
 * first but no earlier Pose.
 */
namespace Drovnik;

/// <summary>Each building unlocks the next, from right to left.</summary>
public sealed class TechScene : GuideScene
{
    private const float UnlockEvery = 0.9f;

    private static readonly BuildingKind[] Chain =
    [
        BuildingKind.CommandCenter, BuildingKind.PowerPlant, BuildingKind.Barracks,
        BuildingKind.WarFactory, BuildingKind.RadarStation, BuildingKind.OrdnanceYard,
    ];

    private readonly UiImage[] _cards = new UiImage[Chain.Length], _thumbs = new UiImage[Chain.Length];
    private readonly UiImage[] _locks = new UiImage[Chain.Length], _glows = new UiImage[Chain.Length];
    private readonly UiGroup[] _labels = new UiGroup[Chain.Length];
    private readonly UiImage[] _arrows = new UiImage[Chain.Length - 1];

    public TechScene() : base(GuideScreen.BaseChapter, "كل مبنى بيفتحلك اللي بعده", "كهرباء  ·  ثكنة  ·  مصنع الحرب  ·  رادار  ·  الأسلحة الثقيلة",
        "EVERY BUILDING UNLOCKS THE NEXT", "POWER  ·  BARRACKS  ·  WAR FACTORY  ·  RADAR  ·  HEAVY WEAPONS") => Period = 7.4f;

    /// <summary>The middle of a building's card.</summary>
    public static Vector2 Node(int i) => new(580f - 232f * i, 20f);

    // It swings by 8 to the left and stays between the cards.
    private static Vector2 ArrowAt(int i) => Node(i) + new Vector2(-112f, 46f);

    protected override void Build()
    {
        for (int i = 0; i < Chain.Length; i++)
        {
            Vector2 at = Node(i);
            _glows[i] = Kit.Image(Page, "Glow", GuideArt.Glow, UIFactory.Accent, at + new Vector2(0f, 30f), new Vector2(300f));
            _cards[i] = Kit.Image(Page, "Card", Kit.Card, new Color(0.11f, 0.14f, 0.19f), at, new Vector2(200f, 300f));
            _thumbs[i] = Kit.Building(Page, Chain[i], at + new Vector2(0f, 46f), 176f, Team.Player);
            // The label is a child of the card and scales with it; picture, lock and glow lie on
            // the page, so Pose has to set them on their own.
            _labels[i] = Label(_cards[i].Rect, Chain[i]);
            _locks[i] = Kit.Image(Page, "Lock", UIIcons.Lock, UIFactory.TextSecondary, at + new Vector2(66f, 120f), new Vector2(34f));
            if (i < _arrows.Length)
                _arrows[i] = Kit.Image(Page, "Arrow", GuideArt.Chevron, GuideKit.Dim, ArrowAt(i), new Vector2(40f));
        }
    }

    private UiGroup Label(UiRect card, BuildingKind kind)
    {
        UiGroup group = Kit.Layer(card, "Label");
        UiRect label = GuideKit.RectOf(group);
        BuildingProfile profile = BuildingProfile.For(kind);
        Kit.Latin(label, profile.DisplayName, 15, UIFactory.TextPrimary, new Vector2(0f, -76f), new Vector2(196f, 24f));
        // A building that costs nothing gets a word in place of coin and price.
        if (profile.Credits <= 0)
        {
            Kit.Arabic(label, "عندك", 20, UIFactory.SelectionGreen, new Vector2(0f, -112f), new Vector2(160f, 30f));
            return group;
        }
        Kit.Image(label, "Coin", UIIcons.Credits, UIFactory.Accent, new Vector2(-34f, -112f), new Vector2(22f));
        GuideMeters.Figures(Kit, label, GuideMeters.Price(kind), 22, UIFactory.Accent, -17f, -112f, 100f);
        return group;
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        for (int i = 0; i < Chain.Length; i++)
        {
            // Card 2 has an at of 1.8 and opens from 2.2 to 2.55. The test on open keeps pop at
            // exactly 0 while the card is closed, whatever Back gives for 0.
            float at = UnlockEvery * i, open = Anim.Seg(time, at + 0.4f, at + 0.75f), pop = open > 0f ? Anim.Back(open) : 0f;
            GuideKit.Scale(_cards[i], 0.9f + 0.1f * pop);
            // Replaces the colour from Build: the card goes from 0.08, 0.1, 0.13 when closed to
            // 0.13, 0.17, 0.23 when open.
            _cards[i].Color = new Color(0.08f + 0.05f * open, 0.1f + 0.07f * open, 0.13f + 0.1f * open);
            GuideKit.Scale(_thumbs[i], 0.8f + 0.2f * pop);
            _thumbs[i].Color = Color.White.WithAlpha(0.25f + 0.75f * open);
            _labels[i].Alpha = 0.35f + 0.65f * open;
            GuideKit.Fade(_locks[i], 1f - open);
            float glow = Anim.Seg(time, at + 0.4f, at + 1.3f);
            GuideKit.Fade(_glows[i], glow is > 0f and < 1f ? 0.45f * (1f - glow) : 0f);
            if (i >= _arrows.Length)
                continue;
            // The arrow is fully lit 1.3 after this card's at, just when the next card begins to
            // open: 0.9 + 0.4 = 1.3.
            _arrows[i].Color = Color.Lerp(GuideKit.Dim, UIFactory.Accent, Anim.Seg(time, at + 0.75f, at + 1.3f));
            GuideKit.Place(_arrows[i], ArrowAt(i) - new Vector2(8f * Anim.Beat(time, 0.8f, 0f), 0f));
        }
    }
}

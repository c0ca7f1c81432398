/*
 * Explains how ore shifts: a patch near the player's base shrinks away, another comes up close by,
 * and then the rich middle is pointed out. Build creates the pieces at the island's centre, and
 * Pose moves them to places worked out from the two starts that Kit.Island supplies. A large gem
 * in a turning cycle sign repeats the idea beside the map. Places on the island are shares from 0
 * to 1, which On turns into page positions.
 */
namespace Drovnik;

/// <summary>Ore runs out and grows back elsewhere; the middle of the map is the richest.</summary>
public sealed class OreMovesScene : GuideScene
{
    private const float IslandSize = 450f, CycleSeconds = 3.6f;

    private static readonly Vector2 IslandAt = new(-230f, -6f), CycleAt = new(440f, 20f), Middle = new(0.5f);
    private static readonly Color OreGold = new(0.98f, 0.76f, 0.26f);

    private readonly Vector2[] _starts = new Vector2[6];
    private readonly UiImage[] _others = new UiImage[3];
    private UiImage _old = null!, _new = null!, _newRing = null!, _centre = null!, _centreGlow = null!, _cycleOre = null!, _cycle = null!;
    private UiGroup _here = null!, _richest = null!;

    /// <summary>
    /// Two full cycles of the gem fit into one period, so the loop restarts exactly where a cycle
    /// begins.
    /// </summary>
    public OreMovesScene() : base(GuideScreen.VictoryChapter, "الخام بيخلص  ·  وبيرجع يطلع بمكان جديد", "والنص أغنى مكان بالخريطة  ·  وكل الناس بدها إياه",
        "ORE RUNS OUT  ·  AND COMES UP ELSEWHERE", "THE MIDDLE IS THE RICHEST PLACE  ·  AND EVERYONE WANTS IT") => Period = 2f * CycleSeconds;

    protected override void Build()
    {
        Kit.Island(Page, 0, 2, IslandAt, IslandSize, _starts);
        _centreGlow = Kit.Image(Page, "CentreGlow", GuideArt.Glow, UIFactory.Accent, IslandAt, new(170f));
        _centre = Ore("Centre", IslandAt, 96f);
        for (int i = 0; i < _others.Length; i++)
            _others[i] = Ore("Ore", IslandAt, 58f);
        _old = Ore("Old", IslandAt, 62f);
        _newRing = Kit.Image(Page, "NewRing", GuideArt.Ring, UIFactory.SelectionGreen, IslandAt, new(90f));
        _new = Ore("New", IslandAt, 56f);
        _here = Kit.Tag(Page, "رجع هون", UIFactory.SelectionGreen, GuideKit.Ink, IslandAt, 130f, 19);
        _richest = Kit.Tag(Page, "الأغنى", UIFactory.Accent, GuideKit.InkOnAccent, IslandAt, 120f, 20);
        Kit.Image(Page, "CycleDisc", GuideArt.Disc, new Color(0.11f, 0.14f, 0.19f), CycleAt, new(300f));
        _cycle = Kit.Image(Page, "Cycle", GuideArt.Cycle, UIFactory.SelectionGreen, CycleAt, new(280f));
        _cycleOre = Ore("CycleOre", CycleAt, 150f);

        UiImage Ore(string name, Vector2 position, float size) => Kit.Image(Page, name, GuideArt.Gems, OreGold, position, new(size));
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        Vector2 home = _starts[0].X >= 0f ? _starts[0] : new(0.25f), enemy = _starts[1].X >= 0f ? _starts[1] : new(0.75f);
        // A place 22% of the way from the base to the middle, nudged aside. From a home of (0.25,
        // 0.25) that is (0.305, 0.305), then (0.365, 0.285), or about (-291, -103) on the page.
        GuideKit.Place(_old, On(Anim.Lerp(home, Middle, 0.22f) + new Vector2(0.06f, -0.02f)));
        // Gone by 2.2, which leaves a short gap before the new patch appears at 2.8.
        GuideKit.Scale(_old, 1f - Anim.Seg(time, 1f, 2.2f));

        // The patch, its ring and its tag all use this point, so they stay together if it is
        // changed.
        Vector2 grown = On(Anim.Lerp(home, Middle, 0.26f) + new Vector2(-0.07f, 0.06f));
        GuideKit.Place(_new, grown);
        GuideKit.Scale(_new, 0.8f * Anim.Back(Anim.Seg(time, 2.8f, 3.2f)));
        float spread = Anim.Seg(time, 2.8f, 3.8f);
        GuideKit.Place(_newRing, grown);
        GuideKit.Scale(_newRing, 0.4f + spread);
        // Before the growth starts the spread is 0, and 1 - spread alone would show a full ring;
        // the test keeps it hidden.
        GuideKit.Fade(_newRing, spread > 0f ? 1f - spread : 0f);
        GuideKit.Place(_here, grown + new Vector2(0f, 60f));
        _here.Alpha = Anim.Window(time, 3f, 4.6f, 0.25f);

        float beat = Anim.Beat(time, 1f, 0f);
        GuideKit.Scale(_centre, 1f + 0.12f * beat);
        GuideKit.Fade(_centreGlow, 0.3f + 0.35f * beat);
        GuideKit.Place(_richest, On(Middle) + new Vector2(0f, -76f));
        // Starts as the tag on the new patch ends at 4.6, so the viewer has one label to read at a
        // time.
        _richest.Alpha = Anim.Window(time, 4.6f, 7f, 0.25f);
        GuideKit.Place(_others[0], On(Anim.Lerp(enemy, Middle, 0.22f)));
        GuideKit.Place(_others[1], On(new(0.3f, 0.7f)));
        GuideKit.Place(_others[2], On(new(0.7f, 0.3f)));

        _cycle.Rect.Turn = -60f * time;
        float part = Anim.Part(time / CycleSeconds);
        // In the first half the gem shrinks from 1 to 0.2 (1 - 1.6 * 0.5). In the second it
        // springs up again towards 0.85, with the input to Back reaching 1 at a part of about
        // 0.92.
        GuideKit.Scale(_cycleOre, part < 0.5f ? 1f - 1.6f * part : 0.85f * Anim.Back(2.4f * (part - 0.5f)));
    }

    /// <param name="share">A place on the island, from its lower left.</param>
    private static Vector2 On(Vector2 share) => IslandAt + (share - Middle) * IslandSize;
}

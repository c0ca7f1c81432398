/*
 * Plays a looping lesson on what surrounds the battlefield, ending with an alert on the map that
 * takes the view to a distant fight. Build lays out the mock screen once and keeps the groups and
 * images that change; Pose then derives their opacity and scale from the time alone, so it needs
 * Build to have run. The loop goes through the resources, the map, the alert and the command rail
 * in turn. The ring's position ties the map to the pointer, and the jump time ties the flash to
 * the change of ground.
 */
namespace Drovnik;

/// <summary>What stands around the battlefield: money and power, the map with its alert, the buttons.</summary>
public sealed class HudScene : ControlsScene
{
    /// <summary>When the camera jumps to the attacked place.</summary>
    private const float Jump = 4.8f;
    /// <summary>
    /// Its alpha is also the ceiling for the alert plate, which Pose fades as a share of this
    /// value.
    /// </summary>
    private static readonly Color Plate = new(0.08f, 0.1f, 0.14f, 0.92f);

    private UiGroup _moneyTag = null!, _mapTag = null!, _railTag = null!, _home = null!, _attacked = null!;
    private GuideMini.Skirmish _fight = null!;
    private UiImage _moneyGlow = null!, _mapGlow = null!, _railGlow = null!, _alertRing = null!, _alertPlate = null!, _flash = null!;
    private UiText _alert = null!;
    private Pointer _hand = null!;
    /// <summary>
    /// Centre of the alert ring in page coordinates. The ring and the pointer's path both read it,
    /// so moving it keeps the tap on the ring.
    /// </summary>
    private Vector2 _ring;

    public HudScene() : base("راقب فلوسك وكهرباءك والخريطة", "إذا انضرب إشي إلك بعيد  ·  اضغط الدائرة الحمرا على الخريطة",
        "WATCH YOUR MONEY, YOUR POWER AND THE MAP", "HIT FAR AWAY?  CLICK THE RED RING ON THE MAP") => Period = 7f;

    protected override void Build()
    {
        // Must come before BuildMap and the pointer, which both read it while they are being
        // built.
        _ring = new(588f, -40f);
        BuildGround();
        BuildResources();
        BuildMap();
        _alertPlate = Kit.Image(Page, "AlertPlate", Kit.Card, Plate, new(-140f, 205f), new(610f, 40f));
        _alert = Kit.Latin(Page, Loc.English("hud.alert.units") ?? "", 19, UIFactory.HostileRed, new(-140f, 205f), new(610f, 30f));
        BuildRail();
        // Comes after the ground, the map and the rail so that the flash covers them; only the
        // pointer is added later and stays above it.
        _flash = Kit.Image(Page, "Flash", Kit.Card, Color.White, Vector2.Zero, FieldSize);
        // The tap at 4.6 comes just before the flash at 4.7 and the jump at 4.8. These times are
        // separate numbers, so shift them together.
        _hand = Kit.Pointer(Page, 120f)
            .From(3.8f, _ring + new Vector2(-160f, -200f)).Move(4.4f, _ring + new Vector2(10f, -6f)).Tap(4.6f, _ring)
            .Leave(5.3f, _ring + new Vector2(-200f, -220f));
    }

    /// <summary>The base, and the attacked place to which the camera jumps.</summary>
    private void BuildGround()
    {
        UiRect field = Field();
        // Home and Attacked are two layers over the same field, and Pose shows one or the other.
        // Whatever should vanish at the jump belongs in Home, not directly in the field.
        _home = Kit.Layer(field, "Home");
        UiRect home = GuideKit.RectOf(_home);
        Tank(home, new(-160f, 10f), 140f);
        Tank(home, new(20f, -60f), 140f);
        Kit.Building(home, BuildingKind.CommandCenter, new(-330f, 110f), 190f, Team.Player);

        _attacked = Kit.Layer(field, "Attacked");
        UiRect attacked = GuideKit.RectOf(_attacked);
        Kit.Image(attacked, "Grass", Kit.Panel, GuideKit.Grass, Vector2.Zero, FieldSize);
        _fight = new GuideMini.Skirmish(Kit, Kit.Rect(attacked, "Fight", new(0f, -30f), Vector2.Zero), new(760f, 470f));
    }

    /// <summary>
    /// The figures and the power bar are fixed samples and read nothing from a running game. Only
    /// the glow and the tag are kept, because Pose changes nothing else here.
    /// </summary>
    private void BuildResources()
    {
        _moneyGlow = Kit.Image(Page, "MoneyGlow", GuideArt.Glow, UIFactory.Accent, new(420f, 186f), new(620f, 190f));
        Kit.Image(Page, "Resources", Kit.Card, Plate, new(420f, 186f), new(480f, 74f));
        Kit.Image(Page, "Bolt", UIIcons.Power, UIFactory.Accent, new(215f, 192f), new(30f));
        GuideMeters.Figures(Kit, Page, "6 / 12", 22, UIFactory.TextPrimary, 234f, 194f, 120f);
        Kit.Image(Page, "PowerBar", Kit.Card, UIFactory.SelectionGreen, new(282f, 166f), new(110f, 7f));
        Kit.Image(Page, "Army", UIIcons.Army, UIFactory.TeamBlue, new(380f, 186f), new(30f));
        GuideMeters.Figures(Kit, Page, "19", 22, UIFactory.TextPrimary, 400f, 186f, 60f);
        Kit.Image(Page, "Coin", UIIcons.Credits, UIFactory.Accent, new(490f, 186f), new(34f));
        GuideMeters.Figures(Kit, Page, "4,000", 30, UIFactory.Accent, 514f, 186f, 140f);
        _moneyTag = Named("فلوسك وكهرباءك", UIFactory.Accent, GuideKit.InkOnAccent, new(380f, 106f), 220f, new(420f, 186f), new(492f, 86f));
    }

    /// <summary>A name beside a part of the screen and, for those who can't read it, a frame around that part.</summary>
    private UiGroup Named(string name, Color face, Color ink, Vector2 at, float width, Vector2 part, Vector2 size)
    {
        UiGroup tag = Kit.Tag(Page, name, face, ink, at, width, 20);
        // The frame hangs under the tag, so the tag's alpha governs both and its position must be
        // relative to the tag. For the money, (420, 186) - (380, 106) places it at (40, 80).
        Kit.Image(GuideKit.RectOf(tag), "Frame", GuideArt.Outline, face, part - at, size);
        return tag;
    }

    private void BuildMap()
    {
        _mapGlow = Kit.Image(Page, "MapGlow", GuideArt.Glow, UIFactory.TeamBlue, new(560f, -60f), new(330f));
        Kit.Image(Page, "Tactical", Kit.Card, Plate, new(560f, -60f), new(214f, 236f));
        Kit.Latin(Page, "TACTICAL", 13, GuideKit.Dim, new(560f, 40f), new(184f, 21f), TextAlign.MiddleLeft);
        Kit.Island(Page, 0, 2, new(560f, -72f), 190f);
        _alertRing = Kit.Image(Page, "AlertRing", GuideArt.Ring, UIFactory.HostileRed, _ring, new(50f));
        _mapTag = Named("الخريطة", UIFactory.TeamBlue, UIFactory.TextPrimary, new(370f, 0f), 130f, new(560f, -60f), new(226f, 248f));
    }

    private void BuildRail()
    {
        _railGlow = Kit.Image(Page, "RailGlow", GuideArt.Glow, UIFactory.SelectionGreen, new(-630f, -40f), new(240f, 460f));
        // Buttons are 86 high and 94 apart, which leaves gaps of 8. A further button would also
        // need a taller frame and glow, whose sizes are set by hand.
        Button(UIIcons.Build, "BUILD", 108f);
        Button(UIIcons.SelectAll, "ARMY", 14f);
        Button(UIIcons.Box, "DRAG", -80f);
        Button(UIIcons.Menu, "PAUSE", -174f);
        _railTag = Named("البناء والأوامر", UIFactory.SelectionGreen, GuideKit.Ink, new(-465f, -33f), 200f, new(-630f, -35f), new(102f, 388f));

        void Button(Sprite icon, string caption, float y) => Kit.RailButton(Page, icon, caption, new(-630f, y), 86f);
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        // The windows follow one another within the 7 second period: money until 2, map until 3.4,
        // alert until 5.2, rail until 6.8. A longer window needs the later ones moved, and perhaps
        // the period too.
        float money = Shown(0.3f, 2f), map = Shown(2f, 3.4f), alert = Shown(3.4f, 5.2f), rail = Shown(5.3f, 6.8f);
        _moneyTag.Alpha = money;
        GuideKit.Fade(_moneyGlow, 0.3f * money);
        _mapTag.Alpha = map;
        // The larger of the two keeps the map lit through the alert, after the map's own tag has
        // gone.
        GuideKit.Fade(_mapGlow, 0.3f * MathF.Max(map, alert));
        _railTag.Alpha = rail;
        GuideKit.Fade(_railGlow, 0.25f * rail);

        GuideKit.Fade(_alertPlate, Plate.A * alert);
        // The beat moves the text between 0.6 and full strength, and the alert's window scales the
        // result, so the text goes out together with its plate.
        GuideKit.Fade(_alert, (0.6f + 0.4f * Anim.Beat(time, 0.5f, 0f)) * alert);
        // Runs from 0 to 1 every 0.625 seconds (1 / 1.6). The ring grows from 0.5 to 1.5 of its
        // size while it fades to nothing, which hides the snap back to small.
        float spread = Anim.Part(1.6f * time);
        GuideKit.Scale(_alertRing, 0.5f + spread);
        GuideKit.Fade(_alertRing, alert * (1f - spread));
        // Rises from 4.7 to a peak of 0.35 at the jump, then dies away by 5.2. The peak falls on
        // the moment the layers change and softens that hard cut.
        GuideKit.Fade(_flash, 0.35f * Anim.Seg(time, 4.7f, Jump) * (1f - Anim.Seg(time, Jump, 5.2f)));
        // A switch with no blend: Home shows before 4.8 and Attacked from 4.8 on. The second alpha
        // is derived from the first, so exactly one layer is visible.
        _home.Alpha = time < Jump ? 1f : 0f;
        _attacked.Alpha = 1f - _home.Alpha;
        _fight.Pose(time);
        _hand.Play(time);

        float Shown(float from, float to) => Anim.Window(time, from, to, 0.25f);
    }
}

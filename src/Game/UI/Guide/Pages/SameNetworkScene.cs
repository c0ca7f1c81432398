/*
 * Draws two phones and a laptop around a router and lets light run from the router to each of
 * them. Build lays the links first, as rows of dots made by Link, then the router and the devices,
 * and last the name tags and check marks. Link fills _dots and _dotLine together, so one index
 * means the same dot in both, and Pose relies on that. Pose sets brightness, scale and position
 * anew from the time; it needs what Build made, but nothing from an earlier call.
 */
namespace Drovnik;

/// <summary>Three devices on one wireless network.</summary>
public sealed class SameNetworkScene : GuideScene
{
    private readonly UiImage[] _arcs = new UiImage[4], _leds = new UiImage[3], _checks = new UiImage[3], _tanks = new UiImage[3];
    private readonly Vector2[] _tankHome = new Vector2[3];
    private readonly List<UiImage> _dots = new(24);
    /// <summary>For each dot, how far along its link it lies and how far its link's data runs ahead.</summary>
    private readonly List<Vector2> _dotLine = new(24);

    public SameNetworkScene() : base(GuideScreen.FriendsChapter, "كلكم على نفس شبكة الواي فاي", "من 2 إلى 6 لاعبين  ·  بدون إنترنت وبدون حساب",
        "ALL OF YOU ON THE SAME WI-FI", "2 TO 6 PLAYERS  ·  NO INTERNET AND NO ACCOUNT NEEDED") => Period = 4.8f;

    protected override void Build()
    {
        // Link only appends, so both lists are emptied together; if Build ran again, the dots of
        // the former run would otherwise stay in them.
        _dots.Clear();
        _dotLine.Clear();
        Link(Page, new(-92f, 30f), new(-300f, 55f), 9, 0f);
        Link(Page, new(92f, 30f), new(300f, 55f), 9, 0f);
        Link(Page, new(0f, -22f), new(0f, -108f), 3, 0.35f);

        Kit.Image(Page, "Router", GuideArt.Router, new Color(0.86f, 0.9f, 0.95f), new(0f, 40f), new(170f));
        for (int led = 0; led < _leds.Length; led++)
            _leds[led] = Kit.Image(Page, "Led", GuideArt.Glow, UIFactory.SelectionGreen, new(-34f + 34f * led, 6f), new(18f));
        for (int arc = 0; arc < _arcs.Length; arc++)
            _arcs[arc] = Kit.Image(Page, "Wifi", GuideArt.Wifi(arc), UIFactory.TeamBlue, new(0f, 150f), new(170f));

        for (int side = 0; side < 2; side++)
        {
            Phone phone = Kit.Phone(Page, new(side == 0 ? -480f : 480f, 60f), new(330f, 186f));
            _tanks[side] = Kit.Unit(phone.Screen, UnitKind.Vanguard, (Team)side, Vector2.Zero, 170f);
        }
        // The two phone tanks are children of their screens and keep the home (0, 0); this one
        // lies on the page and needs its place there.
        _tankHome[2] = new(0f, -158f);
        Kit.Image(Page, "LaptopScreen", Kit.Card, GuideKit.ScreenFill, _tankHome[2], new(118f, 78f));
        _tanks[2] = Kit.Unit(Page, UnitKind.Vanguard, Team.Jade, _tankHome[2], 100f);
        Kit.Image(Page, "Laptop", GuideArt.Laptop, new Color(0.8f, 0.85f, 0.91f), new(0f, -172f), new(200f));

        GuideMini.Who(Kit, Page, "أنت", GuideArt.Person, UIFactory.TeamBlue, UIFactory.TextPrimary, new(-480f, -62f), 150f);
        GuideMini.Player(Kit, Page, "صاحبك", Team.Enemy, new(480f, -62f), 170f);
        GuideMini.Player(Kit, Page, "وصاحب كمان", Team.Jade, new(250f, -190f), 210f);
        _checks[0] = Check(Page, new(-322f, 140f));
        _checks[1] = Check(Page, new(638f, 140f));
        _checks[2] = Check(Page, new(96f, -108f));
    }

    private void Link(UiRect root, Vector2 from, Vector2 to, int count, float offset)
    {
        for (int dot = 0; dot < count; dot++)
        {
            // With a single dot the divisor would be 0, so it's held at 1 and the dot lies at the
            // start. Nine dots lie 1/8 apart, three 1/2.
            float along = dot / MathF.Max(count - 1, 1f);
            _dots.Add(Kit.Image(root, "Dot", GuideArt.Glow, Color.White, Anim.Lerp(from, to, along), new(14f)));
            _dotLine.Add(new(along, offset));
        }
    }

    private UiImage Check(UiRect root, Vector2 at)
    {
        UiImage check = Kit.Image(root, "Check", GuideArt.Disc, UIFactory.SelectionGreen, at, new(50f));
        Kit.Image(check.Rect, "Tick", UIIcons.Confirm, GuideKit.Ink, Vector2.Zero, new(32f));
        return check;
    }

    public override void Pose(float time)
    {
        for (int arc = 0; arc < _arcs.Length; arc++)
            GuideKit.Fade(_arcs[arc], 0.25f + 0.75f * Anim.Beat(time, 1.2f, -0.2f * arc));
        // The first LED isn't posed and stays lit; the other two blink at different rates.
        GuideKit.Fade(_leds[1], Anim.Part(3f * time) > 0.5f ? 1f : 0.3f);
        GuideKit.Fade(_leds[2], Anim.Part(2.2f * time + 0.3f) > 0.5f ? 1f : 0.3f);
        for (int dot = 0; dot < _dots.Count; dot++)
        {
            float data = Anim.Part(0.8f * time + _dotLine[dot].Y);
            // A dot lights up only within 0.2 of the running data: at a distance of 0.1 it gets
            // 0.25 + 0.75 * 0.5 = 0.625, and from 0.2 on the resting 0.25.
            GuideKit.Fade(_dots[dot], 0.25f + 0.75f * Numbers.Clamp01(1f - 5f * MathF.Abs(_dotLine[dot].X - data)));
        }

        float leaving = Anim.Seg(time, Period - 0.35f, Period);
        // The marks pop up 0.35 seconds apart and shrink in the loop's last 0.35, so that they
        // don't vanish with a jump when the time starts over.
        for (int check = 0; check < _checks.Length; check++)
            GuideKit.Scale(_checks[check], Anim.Back(Anim.Seg(time, 1.2f + 0.35f * check, 1.6f + 0.35f * check)) * (1f - leaving));
        for (int tank = 0; tank < _tanks.Length; tank++)
            GuideKit.Place(_tanks[tank], _tankHome[tank] + new Vector2((tank < 2 ? 8f : 4f) * MathF.Sin(1.5f * time + tank), 0f));
    }
}

namespace Drovnik;

/// <summary>A player chooses a colour and a yard; the machine plays the seat that stays open.</summary>
public sealed class PickSideScene : GuideScene
{
    private const float FirstTap = 0.8f, TapEvery = 0.9f, YardTap = 5.6f, ChosenAfter = 0.15f, RiseSeconds = 0.35f;

    private static readonly Color Unchosen = new(0.55f, 0.58f, 0.62f, 0.85f);
    private static readonly int Taps = GuideKit.ColourNames.Length - 1;

    private readonly UiImage[] _tanks = new UiImage[GuideKit.ColourNames.Length], _glows = new UiImage[GuideKit.ColourNames.Length];
    private readonly UiText[] _names = new UiText[GuideKit.ColourNames.Length];
    private MockButton _side = null!, _yard = null!;
    private UiImage _machine = null!;
    private Pointer _hand = null!;

    public PickSideScene() : base(GuideScreen.FriendsChapter, "كل واحد يختار لونه ومكانه", "والكرسي الفاضي بيلعبه الكمبيوتر",
        "EVERYONE PICKS A COLOUR AND A PLACE", "THE COMPUTER PLAYS THE SEATS THAT STAY OPEN") => Period = 6.8f;

    protected override void Build()
    {
        BuildSeat();
        BuildMachine();
        for (int side = 0; side < GuideKit.ColourNames.Length; side++)
        {
            Color colour = UIFactory.TeamColour((Team)side);
            Vector2 at = SampleAt(side);
            _glows[side] = Kit.Image(Page, "Glow", GuideArt.Glow, colour, at, new Vector2(230f, 170f));
            _tanks[side] = Kit.Unit(Page, UnitKind.Vanguard, (Team)side, at, 140f);
            _names[side] = Kit.Arabic(Page, GuideKit.ColourNames[side], 22, colour, at with { Y = -214f }, new Vector2(190f, 36f));
        }

        Vector2 sideAt = _side.Rect.Position, yardAt = _yard.Rect.Position;
        _hand = Kit.Pointer(Page, 130f).From(0f, sideAt + new Vector2(160f, -220f));
        for (int tap = 0; tap < Taps; tap++)
            _hand.Tap(FirstTap + TapEvery * tap, sideAt);
        _hand.Tap(YardTap, yardAt).Leave(6.4f, yardAt + new Vector2(180f, -200f));
    }

    private void BuildSeat()
    {
        Kit.Image(Page, "Seat", Kit.Card, GuideKit.Dark, new Vector2(-230f, 128f), new Vector2(600f, 176f));
        Vector2 middle = new(-225f, 178f), line = new(550f, 38f);
        Kit.Latin(Page, GuideMini.FriendName, 30, UIFactory.TextPrimary, middle, line, TextAlign.MiddleLeft);
        Kit.Latin(Page, "NOT READY", 17, UIFactory.TextSecondary, middle, line, TextAlign.MiddleRight);
        _side = Kit.Button(Page, "AZURE", UIFactory.TeamBlue, UIFactory.TextPrimary, new Vector2(-370f, 94f), new Vector2(270f, 62f), 24);
        _yard = Kit.Button(Page, "YARD A", GuideKit.Dark, UIFactory.TextPrimary, new Vector2(-90f, 94f), new Vector2(270f, 62f), 24);
        Label("لونك", -370f);
        Label("مكان بدايتك", -90f);

        void Label(string arabic, float x) =>
            Kit.Arabic(Page, arabic, 19, UIFactory.Accent, new Vector2(x, 20f), new Vector2(200f, 30f), heavy: false);
    }

    private void BuildMachine()
    {
        Kit.Image(Page, "Machine", Kit.Card, GuideKit.PanelFill, new Vector2(400f, 128f), new Vector2(470f, 176f));
        _machine = Kit.Image(Page, "Robot", GuideArt.Machine, UIFactory.TextSecondary, new Vector2(550f, 136f), new Vector2(118f));
        GuideMini.Left(Kit, Page, "OPEN SEAT", 24, UIFactory.TextPrimary, 195f, 168f, 260f);
        GuideMini.Left(Kit, Page, "MACHINE  ·  MEDIUM", 16, UIFactory.TextSecondary, 195f, 134f, 260f);
        Kit.Button(Page, "CRIMSON", UIFactory.TeamColour(Team.Enemy), UIFactory.TextPrimary, new Vector2(315f, 82f), new Vector2(230f, 46f), 18);
    }

    /// <summary>From right to left, as the colours' names are read.</summary>
    private static Vector2 SampleAt(int side) => new(525f - 210f * side, -120f);

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        int chosen = Anim.Count(time, FirstTap + ChosenAfter, TapEvery, Taps);
        _side.Paint(UIFactory.TeamColour((Team)chosen), UIFactory.TeamInk((Team)chosen));
        _side.Caption(Teams.DisplayName((Team)chosen));
        _yard.Caption(time > YardTap + ChosenAfter ? "YARD B" : "YARD A");
        int tap = Math.Max(Anim.Count(time, FirstTap, TapEvery, Taps) - 1, 0);
        _side.Press(Anim.Press(time, FirstTap + TapEvery * tap));
        _yard.Press(Anim.Press(time, YardTap));

        float chosenAt = FirstTap + ChosenAfter + TapEvery * (chosen - 1);
        float lift = chosen == 0 ? 1f : Anim.Back((time - chosenAt) / RiseSeconds);
        for (int side = 0; side < _tanks.Length; side++)
            PoseSample(side, side == chosen, side == chosen ? lift : 0f, time);
        _machine.Color = Color.Lerp(UIFactory.TextSecondary, UIFactory.Accent, Anim.Beat(time, 1.6f, 0f));
        _hand.Play(time);
    }

    private void PoseSample(int side, bool chosen, float lift, float time)
    {
        GuideKit.Place(_tanks[side], SampleAt(side) + new Vector2(0f, 16f * lift));
        GuideKit.Scale(_tanks[side], 1f + 0.14f * lift);
        _tanks[side].Color = chosen ? Color.White : Unchosen;
        GuideKit.Fade(_glows[side], chosen ? 0.35f + 0.15f * Anim.Beat(time, 1f, 0f) : 0f);
        GuideKit.Fade(_names[side], chosen ? 1f : 0.45f);
    }
}

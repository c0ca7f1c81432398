/*
 * Demonstrates a seat in a room: taps on one button step through the colours, then taps on another
 * step through the starting yards, while a second seat is shown as played by the machine. Build
 * lays out both seats and a row of sample tanks, and plans the pointer's taps from the timing
 * constants. Pose recounts from the same constants how many taps have taken effect, so hand,
 * buttons, samples and map stay in step without stored state. Side numbers index the sample arrays
 * and are cast to Team.
 */
namespace Drovnik;

/// <summary>A player chooses a colour and a yard; the machine plays the seat that stays open.</summary>
public sealed class PickSideScene : GuideScene
{
    private const float FirstTap = 0.8f, TapEvery = 0.9f, FirstYardTap = 5.6f, ChosenAfter = 0.15f, RiseSeconds = 0.35f;
    private const float MapSize = 152f, JumpSeconds = 0.3f;

    private static readonly Color Unchosen = new(0.55f, 0.58f, 0.62f, 0.85f);
    /// <summary>
    /// One less than the number of colours, because side 0 is chosen from the start. With six names
    /// there are five taps, the last at 0.8 + 4 * 0.9 = 4.4, ahead of the first yard tap at 5.6.
    /// </summary>
    private static readonly int Taps = GuideKit.ColourNames.Length - 1;
    private static readonly string[] Yards = ["YARD A", "YARD B", "YARD C", "YARD D"];
    private static readonly Vector2 MapAt = new(-18f, 128f);

    private readonly UiImage[] _tanks = new UiImage[GuideKit.ColourNames.Length], _glows = new UiImage[GuideKit.ColourNames.Length];
    private readonly UiText[] _names = new UiText[GuideKit.ColourNames.Length];
    /// <summary>
    /// Filled by Kit.Island as shares of the map, one for each yard. PoseYard reads the first
    /// Yards.Length entries.
    /// </summary>
    private readonly Vector2[] _starts = new Vector2[6];
    private MockButton _side = null!, _yard = null!;
    private UiImage _machine = null!, _place = null!;
    private Pointer _hand = null!;

    public PickSideScene() : base(GuideScreen.FriendsChapter, "كل واحد يختار لونه ومكانه", "والكرسي الفاضي بيلعبه الكمبيوتر",
        "EVERYONE PICKS A COLOUR AND A PLACE", "THE COMPUTER PLAYS THE SEATS THAT STAY OPEN") => Period = 8.6f;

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
        // The same formula as in Pose, so that the hand comes down at the moment the button is
        // pressed.
        for (int tap = 0; tap < Taps; tap++)
            _hand.Tap(FirstTap + TapEvery * tap, sideAt);
        // Starts at 1 because yard A is already chosen; the three taps fall at 5.6, 6.5 and 7.4.
        for (int tap = 1; tap < Yards.Length; tap++)
            _hand.Tap(FirstYardTap + TapEvery * (tap - 1), yardAt);
        _hand.Leave(8.2f, yardAt + new Vector2(180f, -200f));
    }

    private void BuildSeat()
    {
        Kit.Image(Page, "Seat", Kit.Card, GuideKit.Dark, new Vector2(-230f, 128f), new Vector2(600f, 176f));
        // The name and the status share one box, from x -500 to -110, and are aligned to opposite
        // ends of it.
        Vector2 middle = new(-305f, 178f), line = new(390f, 38f);
        Kit.Latin(Page, GuideMini.FriendName, 30, UIFactory.TextPrimary, middle, line, TextAlign.MiddleLeft);
        Kit.Latin(Page, "NOT READY", 17, UIFactory.TextSecondary, middle, line, TextAlign.MiddleRight);
        // The caption and colours are only opening values; Pose sets them anew from the chosen
        // side.
        _side = Kit.Button(Page, "AZURE", UIFactory.TeamBlue, UIFactory.TextPrimary, new Vector2(-405f, 94f), new Vector2(190f, 62f), 24);
        _yard = Kit.Button(Page, Yards[0], GuideKit.Raised, UIFactory.TextPrimary, new Vector2(-205f, 94f), new Vector2(190f, 62f), 24);
        Label("لونك", -405f);
        Label("مكان بدايتك", -205f);

        Kit.Island(Page, 0, Yards.Length, MapAt, MapSize, _starts);
        _place = Kit.Image(Page, "Place", GuideArt.Disc, UIFactory.TeamBlue, MapAt, new Vector2(24f));
        Kit.Image(_place.Rect, "Rim", GuideArt.ThinRing, Color.White, Vector2.Zero, new Vector2(34f));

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
        // The choice changes 0.15 seconds after each tap, so the press is seen first. It is 0
        // until 0.95, then 1, and so on up to Taps.
        int chosen = Anim.Count(time, FirstTap + ChosenAfter, TapEvery, Taps);
        _side.Paint(UIFactory.TeamColour((Team)chosen), UIFactory.TeamInk((Team)chosen));
        _side.Caption(Teams.DisplayName((Team)chosen));
        // Index of the latest tap. Before the first one the count is 0, and the floor of 0 makes
        // Press wait for the first tap instead of one that doesn't exist.
        int tap = Math.Max(Anim.Count(time, FirstTap, TapEvery, Taps) - 1, 0);
        _side.Press(Anim.Press(time, FirstTap + TapEvery * tap));
        PoseYard(time, UIFactory.TeamColour((Team)chosen));

        float chosenAt = FirstTap + ChosenAfter + TapEvery * (chosen - 1);
        // Side 0 was never tapped, so it counts as fully raised from the start. The others spring
        // up over 0.35 seconds from the moment they are chosen.
        float lift = chosen == 0 ? 1f : Anim.Back((time - chosenAt) / RiseSeconds);
        for (int side = 0; side < _tanks.Length; side++)
            PoseSample(side, side == chosen, side == chosen ? lift : 0f, time);
        _machine.Color = Color.Lerp(UIFactory.TextSecondary, UIFactory.Accent, Anim.Beat(time, 1.6f, 0f));
        _hand.Play(time);
    }

    /// <summary>Each tap sends the player's dot on to the next start.</summary>
    private void PoseYard(float time, Color colour)
    {
        int yard = Anim.Count(time, FirstYardTap + ChosenAfter, TapEvery, Yards.Length - 1);
        int tap = Math.Max(Anim.Count(time, FirstYardTap, TapEvery, Yards.Length - 1) - 1, 0);
        _yard.Caption(Yards[yard]);
        _yard.Press(Anim.Press(time, FirstYardTap + TapEvery * tap));

        float chosenAt = FirstYardTap + ChosenAfter + TapEvery * (yard - 1), jumped = Anim.Seg(time, chosenAt, chosenAt + JumpSeconds);
        // The dot travels from the previous yard to the current one. For yard 0 the lower bound
        // makes both ends the same start and keeps the index from going negative.
        Vector2 from = _starts[Math.Max(yard - 1, 0)], place = Anim.Lerp(from, _starts[yard], Anim.Smooth(jumped));
        // The shares are measured from the map's middle: a start of (0.25, 0.25) lands at (-18 -
        // 38, 128 - 38) = (-56, 90).
        GuideKit.Place(_place, MapAt + (place - new Vector2(0.5f)) * MapSize);
        // Half a sine wave: normal size at both ends of the jump and 1.5 times as large halfway,
        // as if the dot hopped.
        GuideKit.Scale(_place, 1f + 0.5f * MathF.Sin(MathF.PI * jumped));
        _place.Color = colour;
    }

    private void PoseSample(int side, bool chosen, float lift, float time)
    {
        GuideKit.Place(_tanks[side], SampleAt(side) + new Vector2(0f, 16f * lift));
        GuideKit.Scale(_tanks[side], 1f + 0.14f * lift);
        // White leaves the picture's own colours as they are, while Unchosen greys the tank and
        // makes it slightly transparent.
        _tanks[side].Color = chosen ? Color.White : Unchosen;
        GuideKit.Fade(_glows[side], chosen ? 0.35f + 0.15f * Anim.Beat(time, 1f, 0f) : 0f);
        GuideKit.Fade(_names[side], chosen ? 1f : 0.45f);
    }
}

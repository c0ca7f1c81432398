/*
 * Shows a six-sided battle in which five sides drop out in turn and side 0 is crowned. Build puts
 * a pip and a cross on the island for each side, and a row in the list beside it. Pose works out
 * from the time how far each side has fallen and hands that to PoseSide, which updates the pip and
 * the row together so that map and list agree. The arrays are all indexed by side number, which is
 * also cast to Team.
 */
namespace Drovnik;

/// <summary>Every side against every other: they fall one by one until the winner stands alone.</summary>
public sealed class LastStandingScene : GuideScene
{
    private const int Sides = 6;
    private const float IslandSize = 440f, StrikeWidth = 384f;

    /// <summary>The sides in the order in which they fall; the first side wins.</summary>
    private static readonly int[] Order = [5, 4, 3, 2, 1];
    /// <summary>
    /// Centre of the island on the page; StartOf measures the starts from here.
    /// </summary>
    private static readonly Vector2 IslandAt = new(-220f, -6f);
    private static readonly Color RowFill = new(0.11f, 0.14f, 0.19f), Out = new(0.3f, 0.32f, 0.35f);

    /// <summary>
    /// Filled by Kit.Island in Build, as shares of the island's size with 0.5 as the middle.
    /// StartOf treats a negative X as a side without a place.
    /// </summary>
    private readonly Vector2[] _starts = new Vector2[Sides];
    private readonly UiImage[] _pips = new UiImage[Sides], _crosses = new UiImage[Sides], _rows = new UiImage[Sides], _strikes = new UiImage[Sides];
    private readonly UiGroup[] _rowText = new UiGroup[Sides];
    private UiImage _crown = null!, _winnerGlow = null!;
    private UiGroup _winner = null!;

    public LastStandingScene() : base(GuideScreen.VictoryChapter, "آخر واحد بيضل صامد بيربح", "الكل ضد الكل  ·  ما في تحالفات",
        "THE LAST ONE STANDING WINS", "ALL AGAINST ALL  ·  THERE ARE NO ALLIANCES") => Period = 7.4f;

    protected override void Build()
    {
        Kit.Island(Page, 0, Sides, IslandAt, IslandSize, _starts);
        // Made before the pips so that the glow lies behind the winner's pip, while the crown,
        // made after them, lies in front.
        _winnerGlow = Kit.Image(Page, "WinnerGlow", GuideArt.Glow, UIFactory.Accent, IslandAt, new(200f));
        for (int side = 0; side < Sides; side++)
        {
            _pips[side] = Kit.Image(Page, "Pip", GuideArt.Disc, UIFactory.TeamColour((Team)side), IslandAt, new(34f));
            // A child of the pip, so it moves and swells with it and needs no field of its own.
            Kit.Image(_pips[side].Rect, "Rim", GuideArt.ThinRing, Color.White, Vector2.Zero, new(46f));
            _crosses[side] = Kit.Image(Page, "Cross", UIIcons.Cancel, UIFactory.HostileRed, IslandAt, new(34f));
        }
        _crown = Kit.Image(Page, "Crown", GuideArt.Crown, UIFactory.Accent, IslandAt, new(90f));
        for (int side = 0; side < Sides; side++)
            AddRow(side);
        _winner = Kit.Tag(Page, "الفائز", UIFactory.Accent, GuideKit.InkOnAccent, new(150f, 190f), 120f, 22);
    }

    private void AddRow(int side)
    {
        Team team = (Team)side;
        // Rows are 64 high and 76 apart, from y 190 for side 0 down to -190 for side 5. The
        // winner's tag is placed at the height of row 0.
        _rows[side] = Kit.Image(Page, "Row", Kit.Card, RowFill, new(420f, 190f - 76f * side), new(400f, 64f));
        // The text has a group of its own so that a fallen side's words can be dimmed while the
        // row's card and the strike keep their full strength.
        _rowText[side] = Kit.Layer(_rows[side].Rect, "Text");
        UiRect text = _rowText[side].Owner.Get<UiRect>()!;
        Kit.Unit(text, UnitKind.Vanguard, team, new(140f, 0f), 76f);
        Kit.Arabic(text, GuideKit.ColourNames[side], 24, UIFactory.TeamColour(team), new(20f, 1f), new(160f, 50f), TextAlign.MiddleRight);
        if (!Loc.Rtl) // where the name is the colour again
            Kit.Latin(text, Teams.DisplayName(team), 18, GuideKit.Dim, new(-125f, 0f), new(120f, 30f), TextAlign.MiddleLeft);
        _strikes[side] = Kit.Image(_rows[side].Rect, "Strike", Kit.Card, UIFactory.HostileRed, Vector2.Zero, new(StrikeWidth, 4f));
    }

    public override void Pose(float time)
    {
        FadeLoop(time, 0.3f);
        for (int turn = 0; turn < Order.Length; turn++)
        {
            // Falls start 0.8 seconds apart. Side 5 goes out from 1 to 1.25, and side 1, the last,
            // from 4.2 to 4.45, which is before the crowning starts at 4.9. Another entry or a
            // longer gap would run into it.
            float from = 0.8f * turn;
            PoseSide(Order[turn], Anim.Seg(time, from + 1f, from + 1.25f), 0.5f * Anim.Window(time, from + 0.9f, from + 1.4f, 0.2f));
        }

        float won = Anim.Seg(time, 4.9f, 5.3f), crowned = Anim.Seg(time, 5f, 5.4f);
        // Side 0 is absent from Order, so it is posed here: never fallen, only swelling once it
        // has won.
        PoseSide(0, 0f, 0.6f * Anim.Back(won));
        // Starts at the values of RowFill, written out again, and ends at (0.32, 0.24, 0.10). If
        // RowFill changes, change these first terms too, or this row will differ from the others
        // before the win.
        _rows[0].Color = new(0.11f + 0.21f * won, 0.14f + 0.1f * won, 0.19f - 0.09f * won);
        Vector2 winner = StartOf(0);
        GuideKit.Place(_crown, winner + new Vector2(0f, 60f + 6f * Anim.Beat(time, 1f, 0f)));
        GuideKit.Scale(_crown, Anim.Back(crowned));
        GuideKit.Place(_winnerGlow, winner);
        GuideKit.Fade(_winnerGlow, 0.5f * Anim.Seg(time, 4.9f, 5.4f));
        _winner.Alpha = crowned;
    }

    /// <param name="fallen">0 while it fights, 1 once it is out.</param>
    private void PoseSide(int side, float fallen, float swell)
    {
        Vector2 at = StartOf(side);
        GuideKit.Place(_pips[side], at);
        GuideKit.Scale(_pips[side], 1f + swell);
        _pips[side].Color = Color.Lerp(UIFactory.TeamColour((Team)side), Out, fallen);
        GuideKit.Place(_crosses[side], at);
        GuideKit.Scale(_crosses[side], Anim.Back(fallen));
        _rowText[side].Alpha = 1f - 0.6f * fallen;
        _strikes[side].Rect.SizeDelta = new(StrikeWidth * fallen, 4f);
        // Switched off at zero, so a side that still fights has no strike at all.
        _strikes[side].Enabled = fallen > 0f;
    }

    /// <summary>
    /// Turns a share of the island into a page position: a start of (0.75, 0.5) gives (-220 + 0.25
    /// * 440, -6) = (-110, -6). A side without a place falls back to the island's centre.
    /// </summary>
    private Vector2 StartOf(int side) =>
        _starts[side].X >= 0f ? IslandAt + (_starts[side] - new Vector2(0.5f)) * IslandSize : IslandAt;
}

/*
 * Simulates fog of war on a small island with a grid of dark squares. Positions are held as shares
 * of the island from 0 to 1, and On turns them into page positions only when something is placed.
 * Pose asks Scout for the current position, rebuilds the trail up to that moment, and sets each
 * cell to clear, seen or unseen from its distance to the scout, the home and the trail. Since the
 * trail comes from the time and not from earlier frames, any moment can be posed on its own. Build
 * adds a legend that uses the same shades as the cells.
 */
namespace Drovnik;

/// <summary>A scout drives towards the enemy and uncovers the fog on its way.</summary>
public sealed class FogScene : GuideScene
{
    /// <summary>
    /// Pitch comes to 30, the side of one fog square. TrailSeconds outlasts the drive, which ends
    /// at 5.6 seconds, so the whole route gets into the trail.
    /// </summary>
    private const int Cells = 15, TrailPoints = 25;
    private const float IslandSize = 450f, Pitch = IslandSize / Cells, TrailSeconds = 7f;
    /// <summary>How far the scout sees, as a share of the island.</summary>
    private const float Vision = 0.17f;
    /// <summary>How far from the enemy the scout stops, so that both can be seen.</summary>
    private const float StopShort = 0.11f;
    private const float SeenShade = 0.62f, UnseenShade = 0.94f;

    private static readonly Vector2 IslandAt = new(-230f, -6f), Bend = new(0.58f, 0.44f);
    private static readonly Color Fog = new(0.02f, 0.03f, 0.05f);
    private static readonly (string Arabic, string English, float Shade)[] Legend =
    [
        ("بتشوفه هلأ", "YOU SEE IT NOW", 0f), ("شفته قبل", "YOU SAW IT BEFORE", SeenShade), ("ما حدا راح", "NOBODY HAS BEEN THERE", UnseenShade),
    ];

    private readonly Vector2[] _starts = new Vector2[6], _trail = new Vector2[TrailPoints];
    private readonly UiImage[] _cells = new UiImage[Cells * Cells];
    private UiImage _scout = null!, _sight = null!, _enemyBase = null!, _enemyGlow = null!, _home = null!;

    public FogScene() : base(GuideScreen.VictoryChapter, "ما بتشوف إلا المكان اللي بتكشفه", "ابعث حدا يستكشف  ·  والعدو كمان ما بيشوفك",
        "YOU SEE ONLY WHAT YOU UNCOVER", "SEND SOMEONE TO SCOUT  ·  THE ENEMY DOESN'T SEE YOU EITHER") => Period = 7.8f;

    /// <summary>
    /// A negative X marks a start that the island doesn't have, and a fixed share stands in for it.
    /// The array is read at each call, not copied in Build.
    /// </summary>
    private Vector2 Home => _starts[0].X >= 0f ? _starts[0] : new(0.2f);
    private Vector2 Enemy => _starts[1].X >= 0f ? _starts[1] : new(0.8f);

    protected override void Build()
    {
        Kit.Island(Page, 0, 2, IslandAt, IslandSize, _starts);
        _enemyGlow = Kit.Image(Page, "EnemyGlow", GuideArt.Glow, UIFactory.HostileRed, IslandAt, new(110f));
        _enemyBase = Kit.Building(Page, BuildingKind.CommandCenter, IslandAt, 70f, Team.Enemy);
        _home = Kit.Image(Page, "Home", GuideArt.Disc, UIFactory.TeamBlue, IslandAt, new(26f));
        for (int cell = 0; cell < _cells.Length; cell++)
            _cells[cell] = Kit.Image(Page, "Fog", null, Fog, On(CentreOf(cell)), new(Pitch));
        Kit.Image(Page, "Edge", GuideArt.Outline, GuideKit.Dim.WithAlpha(0.5f), IslandAt, new(IslandSize + 4f));
        _sight = Kit.Image(Page, "Sight", GuideArt.ThinRing, UIFactory.SelectionGreen.WithAlpha(0.8f), IslandAt, new(2f * Vision * IslandSize));
        _scout = Kit.Unit(Page, UnitKind.Harrier, Team.Player, IslandAt, 70f);

        for (int row = 0; row < Legend.Length; row++)
        {
            float y = 110f - 100f * row;
            Kit.Image(Page, "Swatch", Kit.Card, new Color(0.36f, 0.52f, 0.3f), new(570f, y), new(76f));
            Kit.Image(Page, "Tree", GuideArt.Glow, new Color(0.22f, 0.36f, 0.18f), new(558f, y + 10f), new(40f));
            Kit.Image(Page, "Shade", Kit.Card, Fog.WithAlpha(Legend[row].Shade), new(570f, y), new(76f));
            Kit.Image(Page, "Edge", GuideArt.Outline, GuideKit.Dim, new(570f, y), new(80f));
            Kit.Caption(Page, Legend[row].Arabic, Legend[row].English, 26, UIFactory.TextPrimary, new(400f, y + 2f), new(240f, 50f), TextAlign.MiddleRight);
        }
        Kit.Image(Page, "Eye", GuideArt.Eye, UIFactory.SelectionGreen, new(570f, 196f), new(90f));
    }

    public override void Pose(float time)
    {
        // The scout ends near the enemy and begins again at home, so the loop needs the fade to
        // cover the jump.
        FadeLoop(time, 0.3f);
        Vector2 scout = Scout(time), home = Home, enemy = Enemy;
        // Trail points lie 7 / 24 of a second apart, about 0.29. At 3.6 seconds the 13 points from
        // 0 to 12 have been passed. Entries beyond that count may be left from an earlier pose, so
        // they must not be read.
        int passed = Anim.Count(time, 0f, TrailSeconds / (TrailPoints - 1), TrailPoints);
        for (int point = 0; point < passed; point++)
            _trail[point] = Scout(TrailSeconds * point / (TrailPoints - 1));
        for (int cell = 0; cell < _cells.Length; cell++)
        {
            Vector2 centre = CentreOf(cell);
            // Home sees a little further than the scout, 0.187 against 0.17 of the island, and
            // keeps its surroundings clear after the scout has left.
            bool inSight = Vector2.Distance(centre, scout) < Vision || Vector2.Distance(centre, home) < 1.1f * Vision;
            GuideKit.Fade(_cells[cell], inSight ? 0f : WasSeen(centre, passed) ? SeenShade : UnseenShade);
        }

        GuideKit.Place(_scout, On(scout));
        GuideKit.Place(_sight, On(scout));
        GuideKit.Place(_home, On(home));
        GuideKit.Place(_enemyBase, On(enemy));
        GuideKit.Place(_enemyGlow, On(enemy));
        // The base appears slightly before its centre comes into sight, at 0.1955 of the island.
        // The scout halts 0.11 away, so the base stays visible to the end. Until then it is
        // switched off, since even the unseen shade lets a little show through.
        bool found = Vector2.Distance(enemy, scout) < 1.15f * Vision;
        _enemyBase.Enabled = found;
        GuideKit.Fade(_enemyGlow, found ? 0.6f * Anim.Beat(time, 0.6f, 0f) : 0f);
    }

    /// <summary>Where the scout is, as a share of the island: from home around a bend to just before the enemy.</summary>
    private Vector2 Scout(float time)
    {
        // Runs from 0 to 2: the first half is the leg to the bend, the second the leg to the
        // enemy. The scout waits until 0.6 seconds, passes the bend at 3.1 and stands still after
        // 5.6.
        float way = 2f * Anim.Seg(time, 0.6f, 5.6f);
        return way < 1f
            ? Anim.Lerp(Home, Bend, Anim.Smooth(way))
            : Anim.Lerp(Bend, Anim.Lerp(Enemy, Bend, StopShort / Vector2.Distance(Enemy, Bend)), Anim.Smooth(way - 1f));
    }

    private bool WasSeen(Vector2 centre, int passed)
    {
        for (int point = 0; point < passed; point++)
            if (Vector2.Distance(centre, _trail[point]) < Vision)
                return true;
        return false;
    }

    /// <summary>
    /// Cells are numbered row by row. The second part is a whole number division, so cell 17 is
    /// column 2 of row 1, with its centre at (0.167, 0.1).
    /// </summary>
    private static Vector2 CentreOf(int cell) => new Vector2(cell % Cells + 0.5f, cell / Cells + 0.5f) / Cells;
    /// <summary>
    /// A share of 0.5 lands on IslandAt itself. The share (0.2, 0.2) lies 135 to the left and below
    /// it, at (-365, -141).
    /// </summary>
    private static Vector2 On(Vector2 share) => IslandAt + (share - new Vector2(0.5f)) * IslandSize;
}

/*
 * Lays out the skirmish lobby: a masthead, three columns side by side and a footer. Build calls
 * the five Build methods once, before it sets any choice, because the setters write into the rows
 * and labels created here. Taps leave through the callbacks given to each row or button: the
 * Choose methods and SetOpponents for the options, an event for Deploy and Back. ShowPreview is
 * the part that runs again later, whenever the picture of the map has to match MapIndex.
 */
namespace Drovnik;

public sealed partial class MatchLobby
{
    /// <summary>
    /// A column is 452 wide, so 24 at the left and 404 for the content leave 24 at the right too.
    /// Rows of options below are spaced to end within Inner.
    /// </summary>
    private const float Left = 24f, Inner = 404f, LabelHeight = 20f;

    private static readonly Color PanelFace = new(0.075f, 0.1f, 0.135f, 0.94f);

    /// <summary>
    /// None of these exist until Build has run; a setter called earlier would meet null.
    /// </summary>
    private UiText _subheading = null!, _result = null!;
    private UiText _mapName = null!, _mapSize = null!, _mapTag = null!;
    private UiText _army = null!, _forces = null!, _briefing = null!;
    private UiImage _resultStripe = null!, _preview = null!, _playerMark = null!, _enemyMark = null!;
    private OptionRow _maps = null!, _sizes = null!, _armies = null!, _opponents = null!, _levels = null!, _credits = null!;
    private TouchButton _deploy = null!, _back = null!;

    private void BuildMasthead()
    {
        UiRect head = Kit.Panel(Safe, "Masthead", new Color(0.09f, 0.12f, 0.16f, 0.94f), Panel, new(Anchors.Top, 0, -22, 1420, 92)).Rect;
        Kit.Panel(head, "Accent", UIFactory.Accent, Button, new(Anchors.Left, 26, 0, 9, 58));
        Kit.Label(head, "Heading", "sk.title", 38, UIFactory.TextPrimary, TextAlign.UpperLeft, new(Anchors.TopLeft, 50, -12, 700, 44), heavy: true);
        _subheading = Kit.Label(head, "Subheading", "sk.sub", 17, UIFactory.Accent, TextAlign.UpperLeft, new(Anchors.TopLeft, 52, -56, 700, 24), heavy: true);
        _resultStripe = Kit.Panel(head, "ResultStripe", UIFactory.SelectionGreen, Button, new(Anchors.Right, -26, 0, 9, 58));
        // Hidden until Open is given the result of a battle. The result text needs no such switch,
        // as it starts empty.
        _resultStripe.Owner.Active = false;
        _result = Kit.Raw(head, "Result", "", 26, UIFactory.SelectionGreen, TextAlign.MiddleRight, new(Anchors.Right, -46, 0, 620, 64), heavy: true);
    }

    private void BuildTheatre()
    {
        UiRect panel = Column("Theatre", -478);
        Caption(panel, "sk.theatre", -18);
        _maps = Options(panel, "Map", MapProfile.Count, 19, i => new(Anchors.TopLeft, Left, -44 - 46 * i, Inner, 40), Names.Map, ChooseMap);

        // Continues below the last map, however many there are. With three maps the last row ends
        // at -176 and y is -188, which leaves 12 between them.
        float y = -50 - 46 * MapProfile.Count;
        Caption(panel, "lobby.size", y);
        // Three sizes fill the width: 2 * 137 + 129 = 403 of 404. A fourth would need narrower
        // buttons.
        _sizes = Options(panel, "Size", MapSizeOption.Count, 17, i => new(Anchors.TopLeft, Left + 137 * i, y - 26, 129, 44), Names.Size, ChooseMapSize);

        // The size buttons end 70 below the old y, so the frame starts 12 under them. All that
        // follows in this column hangs on y and moves along when maps are added.
        y -= 82;
        UiRect frame = Kit.Panel(panel, "PreviewFrame", new Color(0.04f, 0.055f, 0.075f), Card, new(Anchors.TopLeft, Left, y, Inner, 182)).Rect;
        _preview = UISkin.IconImage(frame, "Preview", null);
        UIFactory.Anchor(_preview.Rect, new(Anchors.Middle, 0, 0, 172, 172)); // a map is never mirrored
        // Both marks are children of the picture, not of the frame, because ShowPreview places
        // them by fractions of the picture.
        _playerMark = UIFactory.CreateImage(_preview.Rect, "Player", Button, UIFactory.TeamBlue);
        _enemyMark = UIFactory.CreateImage(_preview.Rect, "Enemy", Button, UIFactory.HostileRed);

        _mapName = Kit.Raw(panel, "MapName", "", 22, UIFactory.TextPrimary, TextAlign.UpperLeft, new(Anchors.TopLeft, Left, y - 188, Inner, 28), heavy: true);
        _mapSize = Kit.Raw(panel, "MapSize", "", 14, UIFactory.Accent, TextAlign.UpperLeft, new(Anchors.TopLeft, Left + 1, y - 214, Inner, 20), heavy: true);
        _mapTag = Passage(panel, "MapTag", 14, 1.2f, new(Anchors.TopLeft, Left + 1, y - 236, Inner, 46));
    }

    private void BuildForces()
    {
        UiRect panel = Column("Forces", 0);
        Caption(panel, "sk.army", -16);
        _armies = Options(panel, "Army", ArmyProfile.Count, 18, i => new(Anchors.TopLeft, Left + 137 * i, -40, 130, 44),
            i => Names.ArmyShort((Army)i), ChooseArmy);
        _army = Passage(panel, "ArmyLine", 13, 1.15f, new(Anchors.TopLeft, Left, -90, Inner, 56), heavy: true);
        _army.Color = UIFactory.Accent;

        Caption(panel, "sk.opponents", -150);
        // Buttons count from 0 and opponents from 1, so button 2 reads "3" and sets three
        // opponents. SetOpponents is called directly, since this choice is neither announced nor
        // stored.
        _opponents = Options(panel, "Opponents", MaxOpponents, 20, i => new(Anchors.TopLeft, Left + 82 * i, -174, 74, 38),
            i => (i + 1).ToString(), i => SetOpponents(i + 1));
        Caption(panel, "sk.difficulty", -224);
        // Two to a row: level 3 lands in the second column of the second row, at x 232 and y -308.
        // The index is cast to the enum, so its values must run from 0 without gaps. Two rows end
        // at -360, just above the next caption; a third would cover it.
        _levels = Options(panel, "Level", Enum.GetValues<AIDifficulty>().Length, 22,
            i => new(Anchors.TopLeft, Left + 208 * (i % 2), -248 - 60 * (i / 2), 196, 52), i => Names.Difficulty((AIDifficulty)i), ChooseDifficulty);
        Caption(panel, "sk.cash", -368);
        // Three to a row: option 4 lands at x 163 and y -436. Two rows end at -474, 8 above the
        // summary, so a seventh amount would run into that text.
        _credits = Options(panel, "Credits", MatchSettings.CashOptions.Length, 19,
            i => new(Anchors.TopLeft, Left + 139 * (i % 3), -392 - 44 * (i / 3), 126, 38), i => Economy.Format(MatchSettings.CashAt(i)), ChooseCredits);
        _forces = Passage(panel, "ForceSummary", 15, 1.32f, new(Anchors.TopLeft, Left, -482, Inner, 76));
    }

    private void BuildBriefing()
    {
        UiRect panel = Column("Briefing", 478);
        Caption(panel, "sk.brief", -18);
        _briefing = Passage(panel, "Body", 18, 1.24f, new(Anchors.TopLeft, Left, -50, Inner, 480));
    }

    private void BuildFooter()
    {
        // The caption given here is for a first battle; Open changes it to "sk.again" after one
        // has been fought.
        _deploy = Command("Deploy", "sk.deploy", 32, new(Anchors.Bottom, 0, 40, 440, 78),
            UIFactory.SelectionGreen, new Color(0.05f, 0.14f, 0.1f), new Color(0.05f, 0.09f, 0.07f), () => DeployRequested?.Invoke());
        _back = Command("Back", "ui.back", 26, new(Anchors.BottomLeft, 80, 40, 220, 78),
            OptionRow.Face, OptionRow.Shadow, UIFactory.TextPrimary, () => BackRequested?.Invoke());
        Kit.Label(Safe, "Hint", "sk.hint", 15, new Color(0.5f, 0.57f, 0.65f), TextAlign.LowerCenter, new(Anchors.Bottom, 0, 16, 900, 22));
    }

    /// <summary>
    /// Asks for the picture by map and by the config's StartAreas, not by the number of opponents
    /// chosen here. A picture that isn't painted yet is painted during this call, which can hold up
    /// the frame.
    /// </summary>
    private void ShowPreview()
    {
        _preview.Sprite = MapPreviewCache.Sprite(_config, MapIndex, out Vector2 player, out Vector2 enemy);
        // The start is a fraction of the picture from its lower left and is used as the anchor:
        // (0.25, 0.5) lies 43 units in from the left of the 172, at half height. The middle pivot
        // centres the mark on that point.
        UIFactory.Anchor(_playerMark.Rect, new(player, 0, 0, 14, 14) { Pivot = Anchors.Middle });
        UIFactory.Anchor(_enemyMark.Rect, new(enemy, 0, 0, 14, 14) { Pivot = Anchors.Middle });
    }

    // ---- parts

    private UiRect Column(string name, float x) => Kit.Panel(Safe, name, PanelFace, Panel, new(Anchors.Middle, x, 36, 452, 572)).Rect;

    private static void Caption(UiRect panel, string key, float y) =>
        Kit.Place(Label(panel, key, key, default, 0f), new(Anchors.TopLeft, Left, y, 320, LabelHeight));

    /// <summary>
    /// Creates a row and adds its buttons to Targets, as Command does for single buttons. A row
    /// made without this helper would have to add them itself.
    /// </summary>
    private OptionRow Options(UiRect panel, string name, int count, int fontSize, Func<int, Spot> placeOf, Func<int, string> caption, Action<int> chosen)
    {
        OptionRow row = new(panel, name, Card, count, fontSize, placeOf, caption, chosen);
        Targets.AddRange(row.Buttons);
        return row;
    }

    /// <summary>Several lines, filled later.</summary>
    private static UiText Passage(UiRect panel, string name, int size, float lineSpacing, Spot spot, bool heavy = false)
    {
        UiText text = UIFactory.CreateText(panel, name, "", size, FontStyle.Normal, UIFactory.TextSecondary, TextAlign.UpperLeft);
        text.LineSpacing = lineSpacing;
        // The text wraps but isn't shrunk to fit, so what is too long for its spot is cut off
        // instead of running over the part below. Longer translations need a taller spot.
        text.CutOverflow = true;
        LocText.Attach(text, heavy, wrap: true, fit: false);
        return Kit.Place(text, spot);
    }

    private TouchButton Command(string name, string key, int fontSize, Spot spot, Color face, Color shadow, Color ink, Action clicked)
    {
        TouchButton button = new(Safe, name, "", Button, fontSize, spot, face, shadow, ink);
        Kit.Place(button.Rect, spot);
        // The button is created with an empty caption and gets it by key, the same way Open later
        // exchanges the one on Deploy.
        Kit.Caption(button, key);
        button.Clicked += clicked;
        Targets.Add(button);
        return button;
    }
}

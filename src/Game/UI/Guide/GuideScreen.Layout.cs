/*
 * Lays out the guide's screen around its pages: masthead, chapter tabs, clipped stage, caption and
 * the buttons for leafing. Build makes these parts first, creates the pages under the stage, and
 * then shows the first one. RefreshChrome rewrites titles, counter, badge, dots, tabs and button
 * captions from the current page, and runs again when the language changes. It uses fields that
 * the building methods fill, so it must not run before them. The layout runs from right to left in
 * both languages.
 */
namespace Drovnik;

public sealed partial class GuideScreen
{
    /// <summary>
    /// Dots are made once and reused by each chapter, which shows one for each page up to this
    /// many.
    /// </summary>
    private const int MostDots = 10;

    private static readonly Vector2 StageSize = new(1420f, 502f);
    private static readonly Color DotColour = new(0.35f, 0.42f, 0.5f), SubtitleInk = new(0.7f, 0.77f, 0.84f);
    /// <summary>
    /// Indexed by chapter number, so the order must agree with the chapter constants, and there
    /// must be an entry for each of ChapterCount.
    /// </summary>
    private static readonly (string Arabic, string English)[] ChapterNames =
        [("العب مع أصحابك", "WITH FRIENDS"), ("التحكم", "CONTROLS"), ("القاعدة والفلوس", "BASE AND MONEY"), ("الفوز", "WINNING")];
    private static readonly (string Arabic, string English) NextCaption = ("التالي", "NEXT"), LastCaption = ("يلا للمعركة", "TO BATTLE");

    private readonly GuideButton[] _tabs = new GuideButton[ChapterCount];
    private readonly UiImage[] _dots = new UiImage[MostDots];
    private UiRect _frame = null!;
    private UiText _title = null!, _subtitle = null!, _counter = null!, _badgeNumber = null!, _english = null!, _englishSubtitle = null!;
    private UiImage _badge = null!;
    private GuideButton _back = null!, _next = null!, _previous = null!;

    /// <summary>
    /// Numbers out of range give the nearest chapter: -1 gives the first name.
    /// </summary>
    public static string ChapterName(int chapter) => ChapterNames[Math.Clamp(chapter, 0, ChapterCount - 1)].Arabic;

    public static Sprite ChapterIcon(int chapter) => chapter switch
    {
        FriendsChapter => GuideArt.Person,
        ControlsChapter => GuideArt.Touch,
        BaseChapter => UIIcons.Build,
        _ => GuideArt.Crown,
    };

    /// <param name="pages">Shown instead of the game's own.</param>
    public void Build(GameConfig config, params ReadOnlySpan<GuideScene> pages)
    {
        BuildShell("Guide", 330, 0.86f);
        GuideKit kit = _kit = new(Panel, Button, Card, config);
        // Top and bottom belong together, however high the window is.
        UiRect book = kit.Rect(Safe, "Book", Vector2.Zero, CanvasFit.Design);
        BuildMasthead(book);
        BuildTabs(book);
        UiRect stage = BuildStage(book);
        BuildCaption(book);
        BuildLeafing(book);

        if (pages.IsEmpty)
            GuideScenes.AddAll(_pages);
        else
            _pages.AddRange(pages);
        // Pages are all built now, and each hides itself at the end of Create.
        foreach (GuideScene page in _pages)
            page.Create(stage, kit);
        // A chapter without pages has nothing to go to, as can happen when the caller passes its
        // own pages.
        for (int i = 0; i < ChapterCount; i++)
            _tabs[i].Interactable = _pages.Exists(page => page.Chapter == i);
        ShowPage(0, instant: true);
        Root.Owner.Add<LanguageWatch>().Changed = RefreshChrome;
    }

    private void BuildMasthead(UiRect book)
    {
        UiRect masthead = Plate(book, "Masthead", new Color(0.09f, 0.12f, 0.16f, 0.94f), new(Anchors.Top, 0f, -22f, StageSize.X, 92f));
        UIFactory.Anchor(UIFactory.CreateImage(masthead, "Accent", Button, UIFactory.Accent).Rect, new(Anchors.Right, -26f, 0f, 9f, 58f));
        Arabic(masthead, "Title", "دليل القائد", 38, UIFactory.TextPrimary, TextAlign.MiddleRight, new(Anchors.TopRight, -50f, -4f, 600f, 56f), heavy: true);
        Arabic(masthead, "Strap", "كيف تلعب Drovnik  ·  بالصور", 17, UIFactory.Accent, TextAlign.MiddleRight, new(Anchors.TopRight, -52f, -56f, 600f, 30f));
        // Left empty until RefreshChrome. It begins at 250, clear of the back button, which ends
        // at 18 + 208 = 226.
        _english = Latin(masthead, "English", "", 26, UIFactory.TextPrimary, TextAlign.MiddleLeft, new(Anchors.Left, 250f, 15f, 880f, 34f));
        _englishSubtitle = Latin(masthead, "EnglishSubtitle", "", 18, SubtitleInk, TextAlign.MiddleLeft, new(Anchors.Left, 250f, -19f, 880f, 26f));
        _back = Add(new GuideButton(masthead, "Back", "رجوع", "BACK", UIIcons.Cancel, Button, new(Anchors.Left, 18f, 3f, 208f, 64f),
            GuideKit.Dark, GuideKit.DarkShadow, UIFactory.TextPrimary, 24), Back);
    }

    private void BuildTabs(UiRect book)
    {
        for (int i = 0; i < ChapterCount; i++)
        {
            // A for loop has one variable for all its rounds. Without this copy each tab's click
            // would see the final value, ChapterCount.
            int chapter = i;
            // Tabs run from the right at 540, 180, -180 and -540. At 340 wide they leave gaps of
            // 20 and together span the stage's 1420.
            _tabs[i] = Add(new GuideButton(book, "Tab" + i, ChapterName(i), ChapterNames[i].English, ChapterIcon(i), Card,
                new(Anchors.Top, 540f - 360f * i, -128f, 340f, 54f), GuideKit.Dark, GuideKit.DarkShadow, UIFactory.TextPrimary, 21), () => GoTo(FirstPageOf(chapter)));
        }
    }

    private UiRect BuildStage(UiRect book)
    {
        _frame = Plate(book, "Stage", new Color(0.055f, 0.075f, 0.1f, 0.96f), new(Anchors.Top, 0f, -198f, StageSize.X, StageSize.Y));
        // The glow is 520 high and set 40 below the middle, so it would stick out of the 502 high
        // frame without this.
        _frame.Owner.Add<UiClip>();
        UIFactory.Anchor(UIFactory.CreateImage(_frame, "Glow", GuideArt.Glow, new Color(0.25f, 0.45f, 0.65f, 0.1f)).Rect,
            new(Anchors.Middle, 0f, -40f, 1300f, 520f));
        // Made after the glow, so that pages lie over it.
        UiRect pages = UIFactory.CreateRect(_frame, "Pages");
        UIFactory.Stretch(pages);
        return pages;
    }

    private void BuildCaption(UiRect book)
    {
        _title = Arabic(book, "Caption", "", 38, UIFactory.TextPrimary, TextAlign.MiddleCenter, new(Anchors.Bottom, 0f, 112f, 860f, 64f), heavy: true);
        _subtitle = Arabic(book, "Subcaption", "", 22, SubtitleInk, TextAlign.MiddleCenter, new(Anchors.Bottom, 0f, 68f, 860f, 40f));

        // Its centre is level with the title's: 112 + 64 / 2 = 144.
        _badge = Disc(book, "Badge", UIFactory.Accent, 300f, 144f, 46f);
        _badgeNumber = Latin(_badge.Rect, "Number", "1", 24, new Color(0.1f, 0.08f, 0.04f), TextAlign.MiddleCenter, new(Anchors.Middle, 0f, 0f, 46f, 46f));
        for (int i = 0; i < MostDots; i++)
            _dots[i] = Disc(book, "Dot" + i, UIFactory.TextSecondary, 0f, 40f, 12f);
        _counter = Latin(book, "Counter", "", 15, GuideKit.Dim, TextAlign.MiddleCenter, new(Anchors.Bottom, 0f, 6f, 200f, 20f));
    }

    private void BuildLeafing(UiRect book)
    {
        // Next is at the left and Previous at the right, as in an Arabic book; Previous mirrors
        // the same chevron.
        _next = Add(new GuideButton(book, "Next", NextCaption.Arabic, NextCaption.English, GuideArt.Chevron, Button, new(Anchors.Bottom, -560f, 38f, 300f, 86f),
            UIFactory.SelectionGreen, new Color(0.05f, 0.14f, 0.1f), GuideKit.Ink, 30, iconFirst: true), Next);
        _previous = Add(new GuideButton(book, "Previous", "السابق", "PREVIOUS", GuideArt.Chevron, Button, new(Anchors.Bottom, 560f, 38f, 300f, 86f),
            GuideKit.Dark, GuideKit.DarkShadow, UIFactory.TextPrimary, 30, mirrorIcon: true), Previous);
    }

    /// <summary>
    /// Registers a button's click and adds it to Targets, in the order of creation: back, tabs,
    /// next, previous.
    /// </summary>
    private GuideButton Add(GuideButton button, Action clicked)
    {
        button.Clicked += clicked;
        Targets.Add(button);
        return button;
    }

    private UiRect Plate(UiRect parent, string name, Color colour, Spot spot)
    {
        UiRect plate = UIFactory.CreateImage(parent, name, Panel, colour).Rect;
        UIFactory.Anchor(plate, spot);
        return plate;
    }

    private static UiImage Disc(UiRect parent, string name, Color colour, float x, float y, float size)
    {
        UiImage disc = UIFactory.CreateImage(parent, name, GuideArt.Disc, colour);
        // With the pivot in the middle, x and y give the centre, and a dot that changes size stays
        // in place.
        UIFactory.Anchor(disc.Rect, new(Anchors.Bottom, x, y, size, size) { Pivot = Anchors.Middle });
        return disc;
    }

    private static UiText Arabic(UiRect parent, string name, string words, int size, Color colour, TextAlign align, Spot spot, bool heavy = false)
    {
        UiText text = ArabicText.Create(parent, name, words, size, colour, align, heavy);
        UIFactory.Anchor(text.Rect, spot);
        return text;
    }

    private static UiText Latin(UiRect parent, string name, string words, int size, Color colour, TextAlign align, Spot spot)
    {
        UiText text = UIFactory.CreateText(parent, name, words, size, FontStyle.Bold, colour, align);
        text.Font = Loc.LatinHeavy;
        UIFactory.Anchor(text.Rect, spot);
        return text;
    }

    /// <summary>Everything around the page that speaks of it.</summary>
    private void RefreshChrome()
    {
        // The English lines only accompany the Arabic ones. This comes before the return so that
        // it holds even with no pages.
        _english.Owner.Active = _englishSubtitle.Owner.Active = !Loc.Rtl;
        if (_pages.Count == 0)
            return;
        GuideScene page = _pages[_page];
        ArabicText.Set(_title, page.Title);
        ArabicText.Set(_subtitle, page.Subtitle);
        (_english.Text, _englishSubtitle.Text) = (page.English, page.EnglishSubtitle);
        _counter.Text = $"{_page + 1} / {_pages.Count}";

        // Counting from the chapter's first page needs its pages to be consecutive. If a chapter
        // starts at index 8, page 10 has place 2 and the badge shows 3.
        int place = _page - FirstPageOf(page.Chapter), count = _pages.Count(other => other.Chapter == page.Chapter);
        // Must be read after the title is set above, since the badge's place depends on it.
        float width = _title.PreferredWidth;
        // Sits 44 beyond the title's right end: a width of 400 gives 244. The cap of 460 applies
        // from a width of 832, and a title with practically no width puts the badge at 520.
        _badge.Rect.Position = new Vector2(width <= 1f ? 520f : MathF.Min(0.5f * width + 44f, 460f), 144f);
        _badgeNumber.Text = (place + 1).ToString();
        for (int i = 0; i < MostDots; i++)
        {
            _dots[i].Owner.Active = i < count;
            // The row is centred and runs from right to left, 22 apart: five dots stand at 44, 22,
            // 0, -22 and -44.
            _dots[i].Rect.Position = new Vector2((Math.Min(count, MostDots) - 1) * 11f - 22f * i, 40f);
            _dots[i].Rect.SizeDelta = new Vector2(i == place ? 16f : 11f);
            _dots[i].Color = i == place ? UIFactory.Accent : DotColour;
        }

        for (int i = 0; i < ChapterCount; i++)
            _tabs[i].SetOn(i == page.Chapter);
        (string next, string english) = _page == _pages.Count - 1 ? LastCaption : NextCaption;
        // On the last page the button invites to battle instead of the next page.
        _next.SetCaption(next, english);
        _previous.Interactable = _page > 0;
    }
}

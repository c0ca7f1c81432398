/*
 * Holds the header, tabs, footer and foot buttons around six pages, and shows one of them at a
 * time. Build creates the frame and lets each page build into its own sheet; Bind attaches the
 * profile whose changes redraw the screen. Opening, choosing a tab, turning a part, a new minute
 * or a change of the profile all end in Refresh, which resets the shared parts and has the current
 * page fill itself. While filling, a page may call back to set the footer, ask for paging or offer
 * to claim everything. Tabs, badges, sheets and pages are all indexed by Tab, so their orders must
 * agree.
 */
using static Drovnik.PagePieces;

namespace Drovnik;

/// <summary>The frame around the profile, orders, season, chests and awards, where everything earned is claimed.</summary>
public sealed partial class ProgressScreen : ModalScreen
{
    /// <summary>
    /// In the order of Tab, whose value is used as the index; Summary comes last and has no entry.
    /// </summary>
    private static readonly (string Caption, string Icon)[] Tabs =
    [
        ("pg.tab.profile", "dogtags"), ("pg.tab.orders", "orders"), ("pg.tab.pass", "pass"),
        ("pg.tab.chests", "crate_common"), ("pg.tab.awards", "awards"),
    ];

    private readonly TouchButton[] _tabs = new TouchButton[Tabs.Length];
    private readonly (UiImage Disc, UiText Count)[] _badges = new (UiImage, UiText)[Tabs.Length];
    /// <summary>By <see cref="Tab"/>, and so are their places.</summary>
    private readonly IProgressPage[] _pages;
    /// <summary>
    /// One more than there are tabs, for the summary.
    /// </summary>
    private readonly UiRect[] _sheets = new UiRect[Tabs.Length + 1];

    private Tab _tab;
    /// <summary>Which part of the tab is shown, from 0; null for the one with which it begins.</summary>
    private int? _part;
    private bool _summaryWon;
    /// <summary>In which the page was filled.</summary>
    private long _minute;

    private UiText _title = null!, _stars = null!, _medals = null!, _partText = null!;
    private TouchButton _back = null!, _claimAll = null!, _previous = null!, _next = null!;

    /// <summary>
    /// The order is that of Tab, since Refresh picks the page by its value.
    /// </summary>
    public ProgressScreen() =>
        _pages = [new ProfilePage(this), new OrdersPage(this), new PassPage(this), new ChestsPage(this), new AwardsPage(this), new SummaryPage(this)];

    /// <summary>The last one has no button: it is opened after a match.</summary>
    public enum Tab { Profile, Orders, Pass, Chests, Awards, Summary }

    /// <summary>
    /// The screen does not close itself on Back; whoever listens decides what comes next.
    /// </summary>
    public event Action? BackRequested;

    protected override bool UsesBackdrop => true;

    internal Progression? Progress { get; private set; }
    /// <summary>Empty before a page is filled.</summary>
    internal UiText Footer { get; private set; } = null!;
    /// <summary>Of the match that the summary is about.</summary>
    internal string ResultKey => _summaryWon ? "result.victory" : "result.defeat";

    // ---- building

    public void Build(Progression? progress)
    {
        BuildShell("Progress", 330, 0.84f);
        BuildHeader();
        for (int i = 0; i < _tabs.Length; i++)
            BuildTab(i);

        // Sheets come before the pages that build into them, and the footer before anything can
        // fill it.
        UiImage content = Kit.Card(Safe, "Content", new(Anchors.Top, 0, -196, 1552, 590), Theme.Surface);
        Kit.DropShadow(content, 14f, 10f, 0.55f);
        for (int i = 0; i < _sheets.Length; i++)
            _sheets[i] = Kit.Rect(content.Rect, "Page" + i);
        Footer = Kit.Raw(content.Rect, "Footer", "", 15, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 12, 1300, 26));

        for (int i = 0; i < _pages.Length; i++)
            _pages[i].Build(_sheets[i]);
        BuildFootButtons();

        // Filled texts are put together in the language of the moment, so a change of language has
        // to fill them again.
        Root.Owner.Add<LanguageWatch>().Changed = RefreshIfOpen;
        Bind(progress);
    }

    private void BuildHeader()
    {
        UiRect header = Kit.Card(Safe, "Header", new(Anchors.Top, 0, -14, 1552, 92), Theme.Surface).Rect;
        Kit.Stripe(header, Theme.Signal, vertical: true, 6f);
        _title = Kit.Title(header, "Title", "hq.title", 40, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.Left, 34, 2, 760, 60));
        _stars = Counter(header, "Stars", "star", -24);
        _medals = Counter(header, "Medals", "medal", -250);
    }

    private static UiText Counter(UiRect header, string name, string icon, float x)
    {
        // The offset is from the right edge: Stars at -24 is 210 wide and ends at -234, which
        // leaves 16 before Medals at -250.
        UiImage pill = Kit.Panel(header, name, Theme.SurfaceSunken, Kit.PillSprite, new(Anchors.Right, x, 0, 210, 62));
        if (UISkin.Rendered)
            UISkin.Apply(pill, UISkin.Inset, untinted: true);
        Icon(pill.Rect, "Icon", UISkin.Icon(icon) ?? UIIcons.Credits, new(Anchors.Left, 6, 0, 56, 56));
        return Line(pill.Rect, "Value", 28, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.Left, 68, 0, 132, 48));
    }

    private void BuildTab(int index)
    {
        // 776 is half of the content's width of 1552, so the first tab starts at its left edge;
        // each is 256 wide with a gap of 12.
        Spot spot = new(Anchors.Top, 268 * index - 776, -120, 256, 66) { Pivot = Anchors.TopLeft }; // over the content, however wide the screen
        TouchButton tab = Kit.CardButton(Safe, "Tab" + index, spot, UISkin.TabOff);
        if (UISkin.Rendered)
            tab.Skin(UISkin.TabOff, UISkin.TabOn, Theme.Ink, Theme.InkOnSignal);
        Sprite? icon = UISkin.Icon(Tabs[index].Icon);
        Icon(tab.Face, "Icon", icon, new(Anchors.Left, 12, 0, 48, 48));

        tab.Label.Size = 22;
        // Without an icon the caption takes the middle; with one it starts at 62, just past the
        // icon that ends at 60.
        Kit.Place(tab.Label, icon == null ? new(Anchors.Middle, 0, 0, 220, 58) : new(Anchors.Left, 62, 0, 184, 58));
        Kit.Caption(tab, Tabs[index].Caption);
        Kit.Display(tab.Label);

        UiImage badge = Kit.Badge(tab.Rect, "Badge" + index, out UiText count, new(Anchors.TopRight, -10, -8, 34, 34), Theme.Enemy);
        _badges[index] = (badge, count);
        tab.Clicked += () => Show((Tab)index);
        Targets.Add(tab);
        _tabs[index] = tab;
    }

    private void BuildFootButtons()
    {
        TouchButton Button(string name, string key, Kit.Tone tone, Spot spot, int size, Action clicked)
        {
            TouchButton button = Kit.Button(Safe, name, key, tone, spot, size, clicked);
            Targets.Add(button);
            return button;
        }

        _back = Button("Back", "ui.back", Kit.Tone.Secondary, new(Anchors.BottomLeft, 24, 26, 240, 70), 22, () => BackRequested?.Invoke());
        // Does nothing unless a page has offered a joint claim since the last refresh.
        _claimAll = Button("ClaimAll", "hq.claimall", Kit.Tone.Primary, new(Anchors.BottomRight, -24, 26, 360, 70), 22, ClaimAllForCapture);
        _previous = Button("Prev", "ui.prev", Kit.Tone.Secondary, new(Anchors.Bottom, -160, 26, 110, 70), 28, () => Turn(-1));
        _next = Button("Next", "ui.next", Kit.Tone.Secondary, new(Anchors.Bottom, 160, 26, 110, 70), 28, () => Turn(1));
        _partText = Line(Safe, "PageText", 22, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 44, 180, 36));
    }

    // ---- opening

    public void Bind(Progression? progress)
    {
        // Leaves the old profile first, so it no longer redraws this screen, and binding the same
        // one twice still leaves a single subscription. Bind does not refresh; the new values
        // appear with the next Refresh.
        if (Progress != null)
            Progress.Changed -= RefreshIfOpen;
        Progress = progress;
        if (Progress != null)
            Progress.Changed += RefreshIfOpen;
        Ceremony?.Bind(progress);
    }

    public override void Open() => Open(Tab.Profile);

    public void Open(Tab tab)
    {
        base.Open();
        // Forgotten even if the tab is the same as last time, so an opened page begins where it
        // chooses to.
        _part = null;
        // Comes before Show, so that the page is filled after the periods have been brought up to
        // date.
        Progress?.RefreshPeriods();
        Show(tab);
    }

    public void OpenSummary(bool won)
    {
        // Set before opening, because the refresh in Show already reads it through ResultKey.
        _summaryWon = won;
        Open(Tab.Summary);
    }

    public void Show(Tab tab)
    {
        // Pressing the tab that is already open keeps the part being looked at.
        if (tab != _tab || !IsOpen)
            _part = null;
        _tab = tab;
        AudioDirector.CueFlat(SoundId.UiTab, 0.7f);
        Refresh();
    }

    public override void Close()
    {
        _reveal?.Hide();
        base.Close();
    }

    public void TypeCallsignForTest(string text)
    {
        List<CallsignField> fields = [];
        Owner.GetAllInChildren(fields);
        fields[0].Begin(Progress?.State.Callsign, "");
        fields[0].Type(text);
    }

    /// <summary>
    /// Ends the subscription, so that a profile which outlives the screen does not call it.
    /// </summary>
    protected override void Destroyed() => Bind(null);

    protected override void OnStepBack() => _back.Click();

    /// <summary>Claims what the page offers first; after a match it goes on.</summary>
    protected override void OnConfirm()
    {
        if (_tab == Tab.Summary)
            _back.Click();
        else
            _claims.Prepend(_claimAll).FirstOrDefault(claim => claim is { Interactable: true, Rect.Owner.ActiveInHierarchy: true })?.Click();
    }

    // ---- showing

    /// <summary>The pages tell how long something takes, and the day may turn while one is open.</summary>
    protected override void Update()
    {
        base.Update();
        // Refresh stores the minute it filled in, so this passes once for each new minute and not
        // in every frame.
        if (!IsOpen || Progress == null || MinuteOf(Progress) == _minute)
            return;
        Progress.FollowDay();
        Refresh();
    }

    /// <summary>
    /// Whole minutes: 10:15:00 and 10:15:59 give the same number, 10:16:00 the next.
    /// </summary>
    private static long MinuteOf(Progression progress) => progress.Now.Ticks / TimeSpan.TicksPerMinute;

    internal void RefreshIfOpen()
    {
        if (IsOpen)
            Refresh();
    }

    private void Refresh()
    {
        if (Progress is not { } progress)
            return;
        // On the summary no index matches, so all tabs are off.
        for (int i = 0; i < _tabs.Length; i++)
            _tabs[i].SetOn(i == (int)_tab);
        for (int i = 0; i < _sheets.Length; i++)
            _sheets[i].Owner.Active = i == (int)_tab;

        _minute = MinuteOf(progress);
        bool summary = _tab == Tab.Summary;
        Kit.SetRaw(_medals, progress.State.Medals.ToString("N0"));
        Kit.SetRaw(_stars, progress.State.Stars.ToString("N0"));
        Kit.SetKey(_title, summary ? ResultKey : "hq.title");
        Kit.Caption(_back, summary ? "ui.continue" : "ui.back");
        ShowBadges(progress);
        // Paging, the joint claim and the footer are cleared before the page is filled; done
        // afterwards, this would wipe out what the page has just set.
        ShowPaging(0, 1);
        WithdrawClaimAll();
        Kit.SetRaw(Footer, "");
        _pages[(int)_tab].Fill(progress);
    }

    private void ShowBadges(Progression progress)
    {
        // The streak is a single claim, so it counts as one; the chests are added up over all
        // kinds.
        SetBadge(Tab.Profile, progress.StreakClaimable ? 1 : 0);
        SetBadge(Tab.Orders, progress.MissionsClaimable);
        SetBadge(Tab.Pass, progress.PassClaimableCount);
        SetBadge(Tab.Chests, MetaCatalog.Chests.Sum(chest => progress.ChestCount(chest.Id)));
        SetBadge(Tab.Awards, progress.AchievementsClaimable);
    }

    private void SetBadge(Tab tab, int count)
    {
        (UiImage disc, UiText text) = _badges[(int)tab];
        disc.Owner.Active = count > 0;
        // Two characters at most: 9 stays "9", and 10 becomes "9+".
        Kit.SetRaw(text, count > 9 ? "9+" : count.ToString());
    }

    private void Turn(int by)
    {
        // May step out of range, which Paginate corrects during the refresh; null stays null.
        _part += by;
        Refresh();
    }

    /// <summary>For a page with more than fits: returns the part to show, from 0, and shows the way to the others.</summary>
    /// <param name="first">With which it begins.</param>
    internal int Paginate(int parts, int first = 0)
    {
        // With 3 parts, a step from 2 to 3 is brought back to 2, and so is a part left over from a
        // longer list. There must be at least one part, as Math.Clamp throws when the upper bound
        // is below the lower.
        int part = Math.Clamp(_part ?? first, 0, parts - 1);
        // Kept, so that Turn has a number to count from even when the page chose where to begin.
        _part = part;
        ShowPaging(part, parts);
        return part;
    }

    private void ShowPaging(int part, int parts)
    {
        bool several = parts > 1;
        _previous.SetVisible(several);
        _next.SetVisible(several);
        _partText.Owner.Active = several;
        if (!several)
            return;
        // At either end the button stays in its place but is disabled.
        Kit.Enable(_previous, part > 0, Kit.Tone.Secondary);
        Kit.Enable(_next, part < parts - 1, Kit.Tone.Secondary);
        Kit.SetRaw(_partText, $"{part + 1} / {parts}");
    }
}

namespace Drovnik;

/// <summary>
/// The illustrated guide, a book of little films. It reads from right to left in both languages: the next page comes in
/// from the left.
/// </summary>
public sealed partial class GuideScreen : ModalScreen
{
    public const int FriendsChapter = 0, ControlsChapter = 1, BaseChapter = 2, VictoryChapter = 3;
    public const int ChapterCount = 4;

    private const string SeenKey = "Dvk.GuideSeen";
    private const float TurnSeconds = 0.42f, LongestStep = 0.1f, SwipeDistance = 80f, GlowSeconds = 1.2f;

    private readonly List<GuideScene> _pages = new(32);

    private GuideKit? _kit;
    private int _page, _direction = 1;
    /// <summary>Slides out while the page turns; -1 for none.</summary>
    private int _leaving = -1;
    /// <summary>1 when the page lies still.</summary>
    private float _turn = 1f;
    private float _pageTime, _leavingTime;
    private bool _swiping;
    private Vector2 _swipeFrom;

    public event Action? BackRequested;

    /// <summary>The player has opened it once.</summary>
    public static bool Seen
    {
        get => Preferences.GetInt(SeenKey) == 1;
        private set => Preferences.Set(SeenKey, value ? 1 : 0);
    }

    public int PageCount => _pages.Count;
    public int Page => _page;
    /// <summary>Seconds for which the page has played.</summary>
    public float PageTime => _pageTime;
    public bool Turning => _turn < 1f;
    public int Chapter => _pages.Count == 0 ? FriendsChapter : _pages[_page].Chapter;

    public GuideScene At(int page) => _pages[Clamped(page)];
    public int FirstPageOf(int chapter) => Math.Max(0, _pages.FindIndex(page => page.Chapter == chapter));

    // ---- opening and leafing

    public void Open(int chapter)
    {
        Open();
        ShowPage(FirstPageOf(chapter), instant: true);
    }

    public override void Open()
    {
        base.Open();
        PaintAhead();
        Seen = true;
        _swiping = false;
    }

    /// <summary>Has the pages' pictures painted in the background, those of all maps among them, which other screens show too.</summary>
    public void PaintAhead() => _kit?.Pictures.PaintAhead();

    /// <summary>Waits for them, for a run that takes pictures: its clock doesn't.</summary>
    public void FinishPictures() => _kit?.Pictures.Finish();

    public void Back() => BackRequested?.Invoke();

    /// <summary>After the last page, back to where the player came from.</summary>
    public void Next()
    {
        if (_page + 1 < _pages.Count)
            GoTo(_page + 1);
        else
            Back();
    }

    public void Previous() => GoTo(_page - 1);

    public void GoTo(int page)
    {
        page = Clamped(page);
        if (page != _page)
            ShowPage(page, instant: false);
    }

    /// <summary>Shows a moment of a page at once, for a picture.</summary>
    public void Jump(int page, float time)
    {
        if (_pages.Count == 0)
            return;
        ShowPage(Clamped(page), instant: true);
        _pageTime = MathF.Max(time, 0f);
        Play(_page, _pageTime);
    }

    private int Clamped(int page) => Math.Clamp(page, 0, Math.Max(0, _pages.Count - 1));

    private void ShowPage(int page, bool instant)
    {
        if (_pages.Count == 0)
            return;
        if (_leaving >= 0 && _leaving != page)
            Hide(_leaving);
        _direction = page < _page ? -1 : 1;
        _leaving = instant || page == _page ? -1 : _page;
        if (instant && page != _page)
            Hide(_page);
        (_leavingTime, _pageTime) = (_pageTime, 0f);
        _turn = instant ? 1f : 0f;
        _page = page;

        _pages[page].Enter();
        _pages[page].Root.Owner.Active = true;
        _pages[page].Pose(0f);
        RefreshChrome();
        PlaceTurn();
    }

    private void Hide(int page) => _pages[page].Root.Owner.Active = false;

    private void PlaceTurn()
    {
        float share = Anim.Smooth(Numbers.Clamp01(_turn)), width = _direction * StageSize.X;
        _pages[_page].Root.Position = new Vector2(-width * (1f - share), 0f);
        if (_leaving < 0)
            return;
        _pages[_leaving].Root.Position = new Vector2(width * share, 0f);
        if (_turn < 1f)
            return;
        Hide(_leaving);
        _leaving = -1;
    }

    // ---- the clock

    protected override void Update()
    {
        base.Update();
        _kit?.Pictures.Attach();
        if (!IsOpen)
            return;
        if (Input.WasPressed(Key.Left))
            GoTo(_page + 1);
        else if (Input.WasPressed(Key.Right))
            GoTo(_page - 1);
        Tick(Time.UnscaledDelta);
    }

    /// <summary>Plays the page, and the one that slides out beside it.</summary>
    public void Tick(float seconds)
    {
        if (_pages.Count == 0)
            return;
        seconds = Math.Clamp(seconds, 0f, LongestStep);
        if (Turning)
        {
            _turn = MathF.Min(1f, _turn + seconds / TurnSeconds);
            PlaceTurn();
        }
        Play(_page, _pageTime += seconds);
        if (_leaving >= 0)
            Play(_leaving, _leavingTime += seconds);
        _next.Pulse(_page == _pages.Count - 1 ? Anim.Beat(_pageTime, GlowSeconds, 0f) : 0f);
    }

    private void Play(int page, float time)
    {
        float period = _pages[page].Period;
        _pages[page].Pose(Math.Clamp(time - period * MathF.Floor(time / period), 0f, period));
    }

    // ---- pointer and keys

    protected override void FreePointerDown(Vector2 screenPosition)
    {
        _swiping = _frame.ContainsScreenPoint(screenPosition);
        _swipeFrom = screenPosition;
    }

    /// <summary>To the right leads on, in both languages. A swipe never leaves the guide.</summary>
    protected override void FreePointerUp(Vector2 screenPosition)
    {
        if (!_swiping)
            return;
        _swiping = false;
        float way = (screenPosition.X - _swipeFrom.X) / CanvasFit.Factor();
        if (MathF.Abs(way) >= SwipeDistance)
            GoTo(_page + MathF.Sign(way));
    }

    protected override void OnStepBack() => _back.Release(inside: true);
    protected override void OnConfirm() => _next.Release(inside: true);
}

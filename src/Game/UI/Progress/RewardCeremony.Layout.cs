/*
 * Builds the ceremony's own canvas: background, words, counters, cards, promotion panel and a
 * catcher for taps. Build makes everything once and leaves the canvas switched off; Next fills the
 * pieces for a show and switches it on, and Close switches it off. Taps on the catcher go to
 * Advance, which moves the show on.
 */
namespace Drovnik;

public sealed partial class RewardCeremony
{
    /// <summary>
    /// HomeOf places cards 176 + 22 = 198 apart, so a row of five is 968 wide. Its two rows lie 240
    /// apart, which leaves 14 between cards 226 high.
    /// </summary>
    private const float CardWidth = 176f, CardHeight = 226f, CardGap = 22f, CounterHeight = 64f;

    /// <summary>
    /// Both start with an alpha of 0; Light sets the alpha in each frame of a show.
    /// </summary>
    private static readonly Color Dark = new(0.015f, 0.02f, 0.012f, 0f), Warm = new(1f, 0.72f, 0.3f, 0f);

    private readonly Card[] _cards = new Card[MaxCards];
    /// <summary>Medals, stars and the level.</summary>
    private readonly Counter[] _counters = new Counter[3];

    private UiCanvas _canvas = null!;
    private UiImage _scrim = null!, _glow = null!;
    private UiText _title = null!, _subtitle = null!, _hint = null!;
    private PromotionPanel _promotion = null!;
    /// <summary>
    /// Null until Build has run.
    /// </summary>
    private TouchButton? _catcher;

    /// <summary>Covers the whole screen while a show runs.</summary>
    public ITouchTarget? Catcher => _catcher;

    /// <summary>To be called once. The profile may come later.</summary>
    public void Build(Progression? progress)
    {
        Bind(progress);
        _canvas = UiCanvas.Create("RewardCeremony", Owner, sortingOrder: 430);
        CanvasFit.On(_canvas);
        UiRect root = _canvas.Rect;

        BuildBackground(root);
        _title = Kit.Title(root, "Title", "cer.rewards", 46, Theme.Signal, TextAlign.MiddleCenter, new(Anchors.Top, 0, -150, 1100, 64));
        _subtitle = Kit.Raw(root, "Sub", "", 22, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Top, 0, -204, 1100, 36), heavy: true);
        _hint = Kit.Label(root, "Hint", "cer.collect", 22, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 70, 900, 40), heavy: true);

        // In the order of Card.Counter: medals, stars, level. The third icon is only a start, as
        // BeginCounters sets the one of the present rank.
        Sprite?[] icons = [UISkin.Icon("medal"), UISkin.Icon("star"), UISkin.RankIcon("recruit")];
        // Only the level has a text around its number.
        for (int i = 0; i < _counters.Length; i++)
            _counters[i] = new(root, i, icons[i], i == 2 ? "pg.lv" : null);
        for (int i = 0; i < MaxCards; i++)
            _cards[i] = new(root, i);
        _promotion = new(root);

        // Far larger than the canvas is laid out for and clear in its colours, so a tap anywhere
        // counts and nothing is seen of it.
        _catcher = new(root, "Catcher", "", null, 26, new(Anchors.Middle, 0, 0, 4000, 4000), Color.Clear, Color.Clear, Color.Clear);
        _catcher.Clicked += Advance;
        _canvas.Owner.Active = false;
    }

    private void BuildBackground(UiRect root)
    {
        _scrim = UIFactory.CreateImage(root, "Scrim", null, Dark);
        UIFactory.Stretch(_scrim.Rect);
        // Without a backdrop in the skin, the scrim alone darkens the screen.
        if (UISkin.Backdrop is { } backdrop)
        {
            UiImage table = UIFactory.CreateImage(_scrim.Rect, "Table", backdrop, new Color(0.35f, 0.35f, 0.35f, 0.5f));
            table.Mode = ImageMode.Plain;
            table.Owner.Add<UiAspectCover>().Ratio = 16f / 9f;
        }
        _glow = Kit.Panel(root, "Glow", Warm, UISkin.Glow, new(Anchors.Middle, 0, 10, 1300, 900));
    }
}

/*
 * Builds the page for a match's result: banner, statistics, rewards, experience and two buttons.
 * Build makes the pieces with empty or placeholder text and keeps them in fields; Show then fills
 * them for one match, and Reveal scales, grows and turns them by the clock. Build has to run
 * before Show or SetWatchOffered, since the fields they use are null until then.
 */
namespace Drovnik;

public sealed partial class ResultScreen
{
    /// <summary>
    /// The order is a contract with Show, which fills the rows by index, from 0 for units destroyed
    /// to 4 for points captured. A key moved here alone would put a number under the wrong name.
    /// </summary>
    private static readonly string[] StatKeys =
        ["result.stat.kills", "result.stat.razed", "result.stat.built", "result.stat.ore", "result.stat.points"];

    private readonly StatRow[] _stats = new StatRow[StatKeys.Length];
    private readonly RewardCard[] _cards = new RewardCard[MaxRewards];

    private UiRect _plate = null!;
    /// <summary>
    /// The texts hold no match data until Show; ShowStreak may leave the streak empty even then.
    /// </summary>
    private UiText _banner = null!, _sub = null!, _streak = null!, _noRewards = null!;
    private UiText _levelFrom = null!, _levelTo = null!, _levelUp = null!, _xpText = null!;
    private Bar _xpBar = null!;
    private TouchButton _continue = null!, _watch = null!;

    public void Build()
    {
        BuildShell("Result", 248, 0.86f);
        _plate = Kit.Card(Safe, "Plate", new(Anchors.Top, 0, -24, 760, 124), Theme.Surface).Rect;
        // The banner is a child of the plate, so Reveal moves both by scaling the plate alone.
        _banner = Kit.Title(_plate, "Banner", "result.victory", 88, Theme.Signal, TextAlign.MiddleCenter);
        _sub = Kit.Raw(Safe, "Sub", "", 18, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Top, 0, -156, 900, 30));
        _streak = Kit.Raw(Safe, "Streak", "", 15, Theme.Signal, TextAlign.MiddleCenter, new(Anchors.Top, 0, -188, 900, 28), heavy: true);
        BuildStats();
        BuildRewards();
        BuildExperience();

        _continue = Kit.Button(Safe, "Continue", "ui.continue", Kit.Tone.Primary, new(Anchors.BottomRight, -24, 24, 360, 72), 22, OnContinue);
        // The offset of 404 is the other button's margin of 24, its width of 360 and a gap of 20.
        _watch = Kit.Button(Safe, "Watch", "result.watch", Kit.Tone.Secondary, new(Anchors.BottomRight, -404, 24, 360, 72), 22,
            () => WatchRequested?.Invoke());
        // Hidden until SetWatchOffered says otherwise. OnStepBack reads this same state to choose
        // which button it clicks.
        _watch.SetVisible(false);
        Targets.AddRange([_continue, _watch]);
    }

    private void BuildStats()
    {
        UiRect card = Kit.Card(Safe, "Stats", new(Anchors.Middle, -320, -60, 860, 470), Theme.Surface).Rect;
        Heading(card, "You", "seat.you", Theme.Ally, TextAlign.MiddleLeft, new(Anchors.TopLeft, 32, -18, 300, 36));
        Heading(card, "Them", "result.them", Theme.Enemy, TextAlign.MiddleRight, new(Anchors.TopRight, -32, -18, 300, 36));
        // Rows lie 76 apart, from -78 for the first to -382 for the fifth.
        for (int i = 0; i < _stats.Length; i++)
            _stats[i] = new StatRow(card, StatKeys[i], -78 - 76 * i);
    }

    private void BuildRewards()
    {
        UiRect card = Kit.Card(Safe, "Rewards", new(Anchors.Middle, 440, 40, 620, 270), Theme.Surface).Rect;
        Heading(card, "Title", "result.rewards", Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 28, -16, 400, 36));
        UiRect row = Kit.Rect(card, "Row", new(Anchors.Bottom, 0, 22, 580, 180));
        for (int i = 0; i < MaxRewards; i++)
            _cards[i] = new RewardCard(row, "Reward" + i);
        // Shares the card with the row of rewards; ShowRewards turns it on only when there are
        // none.
        _noRewards = Kit.Label(card, "NoRewards", "result.norewards", 18, Theme.InkDim, TextAlign.MiddleCenter,
            new(Anchors.Middle, 0, -14, 540, 120), wrap: true, fit: false);
    }

    private void BuildExperience()
    {
        UiRect card = Kit.Card(Safe, "Experience", new(Anchors.Middle, 440, -200, 620, 190), Theme.Surface).Rect;
        Heading(card, "Title", "result.xp", Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 28, -16, 300, 36));
        _levelUp = Heading(card, "LevelUp", "result.levelup", Theme.Good, TextAlign.MiddleRight, new(Anchors.TopRight, -28, -16, 300, 36));
        _levelFrom = Kit.Raw(card, "LevelFrom", "1", 28, Theme.Signal, TextAlign.MiddleCenter, new(Anchors.Left, 20, -8, 60, 50), heavy: true);
        _levelTo = Kit.Raw(card, "LevelTo", "2", 28, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Right, -20, -8, 60, 50), heavy: true);
        // The level numbers take 20 + 60 at each side of the 620 wide card, which leaves 460 for
        // the bar.
        _xpBar = Kit.Bar(card, "Track", new(Anchors.Middle, 0, -8, 460, 26), Theme.Signal);
        _xpText = Kit.Raw(card, "XpText", "", 15, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 18, 460, 28), heavy: true);
    }

    private static UiText Heading(UiRect card, string name, string key, Color colour, TextAlign align, Spot spot) =>
        Kit.Label(card, name, key, 22, colour, align, spot, heavy: true);
}

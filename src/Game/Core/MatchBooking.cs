namespace Drovnik;

/// <summary>
/// What the local player does in a match, what it earns him, and what he sees of it at the end. A match is booked once:
/// when it ends, or when he is beaten while others fight on.
/// </summary>
public sealed class MatchBooking
{
    private readonly GameBootstrap _game;
    private readonly MatchTracker _tracker = new();

    // Of the last match that was booked.
    private MatchReport _mine, _rivals;

    /// <summary>Where the result screen leads on to.</summary>
    private Action? _next;

    /// <summary>The player's matches when a new level was last celebrated.</summary>
    private int _celebrated = -1;

    /// <summary>When the player last left a match that he had lost.</summary>
    private double _leftAt = double.NegativeInfinity;

    /// <summary>To be made once all that it counts stands.</summary>
    public MatchBooking(GameBootstrap game)
    {
        _game = game;
        _tracker.Bind(game.Units, game.Buildings, game.Economy, game.Captures);
    }

    /// <summary>Whether the player was beaten while others fought on; the match then is booked as lost.</summary>
    public bool DefeatShownEarly { get; private set; }

    /// <summary>How long the player has been in the match.</summary>
    public float Seconds => _tracker.Current.Seconds;

    private Progression Progress => _game.Progress;

    public void Begin()
    {
        DefeatShownEarly = false;
        bool machines = Array.Exists(Teams.All.ToArray(), _game.IsMachineSide);
        _tracker.Begin(_game.LocalTeam, hardOpponent: machines && _game.Config.EnemyDifficulty > AIDifficulty.Medium);
        _game.Screens?.Ceremony.Close(); // all that it shows is granted already
    }

    public void Tick(float dt) => _tracker.Tick(dt);

    /// <inheritdoc cref="MatchTracker.TakeCounts"/>
    public void TakeTally(in MatchReport mine, in MatchReport rivals) => _tracker.TakeCounts(mine, rivals);

    /// <summary>The match is over: books it and shows the result, and after that the way to the next.</summary>
    public void Finish(bool won)
    {
        if (!DefeatShownEarly)
            Book(won);
        if (_game.Screens is not { } screens)
            return;

        bool alone = _game.Mode == MatchMode.Skirmish; // the others may be gone before he has read it
        _game.StandEverythingDown();
        ShowResult(screens, won, OpenNext, watchOffered: false);
        screens.SetCinematicCamera(true);

        void OpenNext()
        {
            string line = Loc.Get(won ? "result.victory" : "result.defeat");
            if (alone)
                screens.OpenLobby(line, won);
            else
                screens.OpenRoom(line, won);
        }
    }

    /// <summary>The player has lost everything while others fight on. He may leave, or watch them.</summary>
    public void FinishEarly()
    {
        DefeatShownEarly = true;
        Book(won: false);
        if (_game.Screens is { } screens)
            ShowResult(screens, won: false, LeaveLostMatch, watchOffered: true);

        void LeaveLostMatch()
        {
            _game.EndRound("the player left after being knocked out", quiet: true);
            screens.OpenLobby(Loc.Get("result.defeat"));
        }
    }

    /// <summary>The player leaves a match with others. One in which he was beaten already counts as lost.</summary>
    public void Leave()
    {
        if (_game.Round != GameBootstrap.RoundState.Running || !_game.LocalIsBeaten || DefeatShownEarly)
            return;

        Book(won: false);
        _leftAt = Time.UnscaledNow;
    }

    /// <summary>The result screen's way on. A new level is celebrated over whatever comes next.</summary>
    public void Continue()
    {
        ScreenFlow screens = _game.Screens!;
        int matches = Progress.Stat(MetaStat.MatchesPlayed);
        if (Progress.LastLevelsGained > 0 && matches != _celebrated)
        {
            _celebrated = matches;
            screens.Ceremony.PlayPromotion(Progress.LastLevelsGained);
        }

        Action next = _next ?? screens.OpenMainMenu;
        _next = null;
        next();
    }

    /// <summary>The result screen's way back to the battle, after an early defeat.</summary>
    public void WatchOn()
    {
        ScreenFlow screens = _game.Screens!;
        _next = null;
        screens.ShowScreen(null);
        _game.Fog.ShowAll();
        _game.UI.Flash(Loc.Get("flash.spectating"));
    }

    private void Book(bool won)
    {
        (_mine, _rivals) = (default, default);
        if (!_tracker.Running)
            return;

        bool isBooked = _tracker.Current.Seconds > Time.UnscaledNow - _leftAt; // he has come back into the match that he had left
        _mine = _tracker.End(won, counted: !isBooked);
        _rivals = _tracker.Rivals;
        Progress.RecordMatch(_mine);
        Log.Info($"[Drovnik] Match booked - won {won}, kills {_mine.UnitsDestroyed}, built {_mine.BuildingsBuilt}, "
            + $"points {_mine.PointsCaptured}, ore {_mine.OreCollected}; level {Progress.State.Level}, "
            + $"xp {Progress.State.Xp}/{Progress.XpToNext}, pass tier {Progress.PassTier}.");
    }

    private void ShowResult(ScreenFlow screens, bool won, Action next, bool watchOffered)
    {
        ResultScreen view = screens.ResultView;
        _next = next;
        view.SetWatchOffered(watchOffered);
        if (view.IsOpen) // the others' fight has ended while he still reads of his defeat
            return;

        view.Open();
        view.Show(won, _mine, _rivals, Progress, Names.Map(_game.Config.MapIndex));
        screens.ShowScreen(view);
    }
}

namespace Drovnik;

/// <summary>
/// What a match came to and what it earned, turned up piece by piece in real time, also while the battle stands still.
/// It only reads the profile.
/// </summary>
public sealed partial class ResultScreen : ModalScreen
{
    public const int MaxRewards = 5;

    // Seconds of the reveal.
    private const float PlateTime = 0.25f;
    private const float StatsAt = 0.7f, StatStep = 0.18f, StatGrow = 0.6f;
    private const float RewardsAt = 2.1f, RewardStep = 0.35f, RewardTurn = 0.22f;
    private const float XpAfterRewards = 0.2f, XpGrow = 1.1f;

    /// <summary>Skips to the end. From half of it on, no sound plays.</summary>
    private const float Skipped = 99f;

    /// <summary>With a new level, the share of the time in which the old one fills up.</summary>
    private const float FillUpShare = 0.6f;

    // Of the reveal.
    private float _clock;
    private int _rewards, _revealed;
    private bool _finished = true;

    // The bar of experience: how full at both ends, and the levels between them.
    private float _fractionFrom, _fractionTo;
    private int _level, _levelsGained;
    private bool _levelUpShown;

    /// <summary>Asked for once everything has been turned up; before that the button does just this.</summary>
    public event Action? ContinueRequested;
    public event Action? WatchRequested;

    /// <summary>Whether the player may go on watching the others.</summary>
    public void SetWatchOffered(bool offered) => _watch.SetVisible(offered);

    /// <summary>Fills the opened screen and begins to turn it up.</summary>
    /// <param name="progress">Has booked this match; null where nothing is booked.</param>
    /// <param name="mapName">In the player's language.</param>
    public void Show(bool won, in MatchReport mine, in MatchReport rivals, Progression? progress, string mapName)
    {
        (_clock, _revealed, _finished, _levelUpShown) = (0f, 0, false, false);
        Kit.SetKey(_banner, won ? "result.victory" : "result.defeat");
        _banner.Color = won ? Theme.Signal : Theme.Bad;
        int seconds = (int)MathF.Round(mine.Seconds);
        Kit.SetRaw(_sub, $"{mapName}  ·  {seconds / 60}:{seconds % 60:00}");
        ShowStreak(won, progress?.State);

        _stats[0].Show(mine.UnitsDestroyed, rivals.UnitsDestroyed);
        _stats[1].Show(mine.BuildingsDestroyed, rivals.BuildingsDestroyed);
        _stats[2].Show(mine.BuildingsBuilt, rivals.BuildingsBuilt);
        _stats[3].Show(mine.OreCollected, rivals.OreCollected);
        _stats[4].Show(mine.PointsCaptured, rivals.PointsCaptured);
        ShowRewards(Merge(progress?.LastMatchRewards));
        ShowExperience(progress);

        Reveal();
        AudioDirector.CueFlat(won ? SoundId.VictoryStinger : SoundId.DefeatStinger, 1f);
    }

    private void ShowStreak(bool won, ProgressState? profile)
    {
        if (won && profile is { WinStreak: > 1 })
            Kit.SetKey(_streak, "result.streak", profile.WinStreak, profile.BestWinStreak);
        else if (!won && profile is { BestWinStreak: > 0 })
            Kit.SetKey(_streak, "result.streak.best", profile.BestWinStreak);
        else
            Kit.SetRaw(_streak, "");
    }

    private void ShowRewards(List<Reward> rewards)
    {
        _rewards = Math.Min(MaxRewards, rewards.Count);
        for (int i = 0; i < MaxRewards; i++)
        {
            if (i < _rewards)
                _cards[i].Show(rewards[i], i - (_rewards - 1) / 2f);
            else
                _cards[i].Hide();
        }
        _noRewards.Owner.Active = _rewards == 0;
    }

    private void ShowExperience(Progression? progress)
    {
        int before = progress?.LastLevelBefore ?? 1;
        _level = progress?.State.Level ?? 1;
        _levelsGained = Math.Max(0, _level - before);
        _fractionFrom = Frac(progress?.LastXpBefore ?? 0, before);
        _fractionTo = Frac(progress?.State.Xp ?? 0, _level);

        ShowLevel(before);
        _levelUp.Owner.Active = false;
        _xpText.Owner.Active = _levelsGained == 0; // it belongs to the new level
        if (progress == null)
            Kit.SetRaw(_xpText, "");
        else if (_level >= MetaCatalog.MaxLevel)
            Kit.SetKey(_xpText, "pg.maxlevel");
        else
            Kit.SetKey(_xpText, "rw.xp", $"{progress.State.Xp:N0} / {progress.XpToNext:N0}");
    }

    /// <summary>The level at the bar's beginning, and the one at its end where there is one.</summary>
    private void ShowLevel(int level)
    {
        Kit.SetRaw(_levelFrom, level.ToString());
        Kit.SetRaw(_levelTo, level < MetaCatalog.MaxLevel ? (level + 1).ToString() : "");
    }

    // ---- the reveal

    protected override void Update()
    {
        base.Update();
        if (!IsOpen || _finished)
            return;
        _clock += Time.UnscaledDelta;
        Reveal();
    }

    /// <summary>Shows everything as it is at this time of the clock.</summary>
    private void Reveal()
    {
        _plate.Scale = new Vector2(2f - EaseOut(_clock / PlateTime));
        for (int i = 0; i < _stats.Length; i++)
            _stats[i].Grow(EaseOut((_clock - StatsAt - StatStep * i) / StatGrow));
        for (int i = 0; i < _rewards; i++)
            TurnUp(i, Numbers.Clamp01((_clock - RewardsAt - RewardStep * i) / RewardTurn));

        float share = (_clock - RewardsAt - RewardStep * _rewards - XpAfterRewards) / XpGrow;
        FillExperience(Numbers.Clamp01(share));
        _finished = share >= 1f;
    }

    private void TurnUp(int card, float share)
    {
        _cards[card].Turn(share);
        if (share <= 0f || card < _revealed)
            return;
        _revealed = card + 1;
        Cue(SoundId.RewardReveal);
    }

    /// <summary>Several new levels fill the bar up only once.</summary>
    private void FillExperience(float share)
    {
        if (_levelsGained == 0)
        {
            _xpBar.Set(Numbers.Lerp(_fractionFrom, _fractionTo, share), instant: true);
        }
        else if (share < FillUpShare)
        {
            _xpBar.Set(Numbers.Lerp(_fractionFrom, 1f, share / FillUpShare), instant: true);
        }
        else
        {
            if (!_levelUpShown)
                ShowLevelUp();
            _xpBar.Set(_fractionTo * (share - FillUpShare) / (1f - FillUpShare), instant: true);
        }
    }

    private void ShowLevelUp()
    {
        _levelUpShown = true;
        _levelUp.Owner.Active = true;
        _xpText.Owner.Active = true;
        ShowLevel(_level);
        Cue(SoundId.LevelUp);
    }

    private void Cue(SoundId sound)
    {
        if (_clock < Skipped / 2f)
            AudioDirector.CueFlat(sound, 1f);
    }

    private static float EaseOut(float share)
    {
        float left = 1f - Numbers.Clamp01(share);
        return 1f - left * left;
    }

    // ---- the ways on

    private void OnContinue()
    {
        if (_finished)
        {
            ContinueRequested?.Invoke();
            return;
        }
        _clock = Skipped;
        Reveal();
    }

    /// <summary>Back to the battle where the player may, otherwise on.</summary>
    protected override void OnStepBack() => (_watch.Rect.Owner.Active ? _watch : _continue).Click();
    protected override void OnConfirm() => _continue.Click();
}

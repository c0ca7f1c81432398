namespace Drovnik;

/// <summary>
/// Shows over any screen what was just granted: cards pop up, fly into the player's counters at a tap, and a new level is
/// celebrated. Shows wait for each other. It changes nothing in the profile.
/// </summary>
public sealed partial class RewardCeremony : Component
{
    private const int MaxCards = 8;
    /// <summary>Seconds. A step lies between the starts of two cards.</summary>
    private const float Lead = 0.25f, Step = 0.3f, Pop = 0.34f, Fly = 0.55f, FlyStep = 0.09f, Rest = 0.35f, Entrance = 0.6f;
    /// <summary>A slow frame doesn't skip a card.</summary>
    private const float LongestFrame = 0.1f;
    private const float SkipAll = 99f;

    private readonly Queue<Job> _jobs = new();
    private Progression? _progress;
    private Stage _stage;
    /// <summary>Seconds since the stage began.</summary>
    private float _t;
    /// <summary>Cards of the present show: all, those that have begun to pop up, and those in their counter.</summary>
    private int _count, _revealed, _landed;
    private int _levels;

    private enum Stage { Idle, Reveal, Collect, Promote }

    /// <summary>One show. Without rewards it only celebrates the levels.</summary>
    private readonly record struct Job(List<Reward> Rewards, string TitleKey, string? Subtitle, int Levels);

    /// <summary>The last show has ended, and nothing is covered any more.</summary>
    public event Action? Finished;

    public bool Active => _stage != Stage.Idle;

    private int Level => _progress?.State.Level ?? 1;
    private string Rank => _progress?.Title ?? "RECRUIT";
    private float RevealTime => Lead + Step * _count + Pop;

    public void Bind(Progression? progress) => _progress = progress ?? _progress;

    /// <param name="levels">Gained together with the rewards.</param>
    public void Play(IReadOnlyList<Reward>? rewards, string titleKey, string? subtitle, int levels)
    {
        List<Reward> shown = [.. ResultScreen.Merge(rewards).Where(reward => reward.Amount >= 1).Take(MaxCards)];
        if (shown.Count == 0 && levels <= 0)
            return;

        _jobs.Enqueue(new(shown, titleKey, subtitle, levels));
        if (!Active)
            Next();
    }

    /// <summary>Shows what the last claim brought.</summary>
    public void PlayClaim(string? subtitle)
    {
        if (_progress != null)
            Play(_progress.LastClaim, "cer.rewards", subtitle, _progress.LastClaimLevels);
    }

    public void PlayPromotion(int levels) => Play(null, "cer.promoted", null, levels);

    /// <summary>A tap: completes what is being shown, or goes on when it is complete.</summary>
    public void Advance()
    {
        switch (_stage)
        {
            case Stage.Reveal when _revealed < _count:
                _t = MathF.Max(_t, RevealTime);
                break;
            case Stage.Reveal:
                BeginCollect();
                break;
            case Stage.Collect:
                _t = SkipAll;
                break;
            case Stage.Promote when _t < Entrance:
                _t = Entrance;
                break;
            case Stage.Promote:
                Next();
                break;
        }
    }

    /// <summary>Ends every show at once; what they would have shown is granted already.</summary>
    public void Close()
    {
        if (!Active)
            return;
        _stage = Stage.Idle;
        _jobs.Clear();
        _canvas.Owner.Active = false;
        Finished?.Invoke();
    }

    private void Next()
    {
        if (!_jobs.TryDequeue(out Job job))
        {
            Close();
            return;
        }

        (_count, _levels, _revealed, _landed) = (job.Rewards.Count, job.Levels, 0, 0);
        Kit.SetKey(_title, job.TitleKey);
        Kit.SetRaw(_subtitle, job.Subtitle);
        BeginCounters(job);
        DealCards(job.Rewards);
        ShowWords(_count > 0);
        _hint.Owner.Active = false;
        _promotion.Hide();
        _canvas.Owner.Active = true;

        if (_count == 0)
            BeginPromotion();
        else
            Begin(Stage.Reveal, SoundId.MissionComplete, 0.9f);
    }

    /// <summary>The counters begin without what the cards will bring them.</summary>
    private void BeginCounters(Job job)
    {
        int medals = _progress?.State.Medals ?? 0, stars = _progress?.State.Stars ?? 0;
        _counters[0].Begin(medals - Sum(RewardKind.Medals), medals);
        _counters[1].Begin(stars - Sum(RewardKind.Stars), stars);
        _counters[2].Begin(Math.Max(1, Level - Math.Max(0, job.Levels)), Level);
        _counters[2].SetIcon(UISkin.RankIcon(Rank));

        int Sum(RewardKind kind) => job.Rewards.Where(reward => reward.Kind == kind).Sum(reward => reward.Amount);
    }

    private void DealCards(List<Reward> rewards)
    {
        for (int i = 0; i < MaxCards; i++)
        {
            if (i < rewards.Count)
                _cards[i].Show(rewards[i], HomeOf(i, rewards.Count));
            else
                _cards[i].Hide();
        }
    }

    /// <summary>From the middle of the screen: one row, or from six cards on two, the upper one with the odd card.</summary>
    private static Vector2 HomeOf(int card, int count)
    {
        const int longestRow = 5;
        if (count <= longestRow)
            return new(InRow(card, count), -20f);

        int upper = (count + 1) / 2;
        return card < upper ? new(InRow(card, upper), 90f) : new(InRow(card - upper, count - upper), -150f);

        static float InRow(int column, int cards)
        {
            float x = (column - (cards - 1) / 2f) * (CardWidth + CardGap);
            return Loc.Rtl ? -x : x;
        }
    }

    private void Begin(Stage stage, SoundId cue, float volume)
    {
        (_stage, _t) = (stage, 0f);
        AudioDirector.CueFlat(cue, volume);
    }

    private void BeginCollect()
    {
        _hint.Owner.Active = false;
        Begin(Stage.Collect, SoundId.UiConfirm, 0.8f);
    }

    private void BeginPromotion()
    {
        ShowWords(false);
        _promotion.Show(Rank, Level, _levels);
        _counters[2].Settle();
        _counters[2].Beat();
        Begin(Stage.Promote, SoundId.LevelUp, 1f);
    }

    private void ShowWords(bool shown) => _title.Owner.Active = _subtitle.Owner.Active = shown;

    // ---- every frame

    protected override void Update()
    {
        if (!Active)
            return;

        float dt = MathF.Min(Time.UnscaledDelta, LongestFrame), clock = (float)Time.UnscaledNow;
        _t += dt;
        Light(clock);
        switch (_stage)
        {
            case Stage.Reveal:
                PoseReveal(clock);
                break;
            case Stage.Collect:
                PoseCollect(dt);
                break;
            case Stage.Promote:
                _promotion.Pose(_t);
                break;
        }
        foreach (Counter counter in _counters)
            counter.Calm(dt);
    }

    private void Light(float clock)
    {
        float fadeIn = Numbers.Clamp01(4f * _t);
        _scrim.Color = _scrim.Color.WithAlpha(MathF.Max(_scrim.Color.A, 0.95f * fadeIn));
        _glow.Color = _glow.Color.WithAlpha(fadeIn * (_stage == Stage.Promote ? 0.15f : 0.22f + 0.05f * MathF.Sin(2f * clock)));
    }

    private void PoseReveal(float clock)
    {
        for (int i = 0; i < _count; i++)
        {
            float since = _t - Lead - Step * i;
            _cards[i].PopUp(since);
            if (since <= 0f || i < _revealed)
                continue;
            _revealed = i + 1;
            AudioDirector.CueFlat(SoundId.RewardReveal, 0.9f);
        }

        if (_revealed < _count || _t <= RevealTime)
            return;
        _hint.Owner.Active = true;
        _hint.Color = Theme.Ink.WithAlpha(0.55f + 0.35f * MathF.Sin(4f * clock));
    }

    private void PoseCollect(float dt)
    {
        for (int i = 0; i < _count; i++)
        {
            Card card = _cards[i];
            if (!card.Shown)
                continue;

            float flown = Numbers.Clamp01((_t - FlyStep * i) / Fly);
            card.FlyTo(TargetOf(card), flown);
            if (flown >= 1f)
                Land(card);
        }
        foreach (Counter counter in _counters)
            counter.Count(dt);

        if (_landed == _count && _t > FlyStep * _count + Fly + Rest)
            EndCollect();
    }

    /// <summary>Its counter, or a place above the screen.</summary>
    private Vector2 TargetOf(Card card)
    {
        float top = _canvas.Rect.Size.Y / 2f;
        return card.Counter < 0 ? new(card.Home.X, top + 70f) : _counters[card.Counter].Place + new Vector2(0f, top - CounterHeight / 2f);
    }

    private void Land(Card card)
    {
        card.Hide();
        _landed++;
        if (card.Counter >= 0)
            _counters[card.Counter].Beat();
        AudioDirector.CueFlat(SoundId.Credits, 0.6f);
    }

    private void EndCollect()
    {
        foreach (Counter counter in _counters)
            counter.Settle();
        if (_levels > 0)
            BeginPromotion();
        else
            Next();
    }
}

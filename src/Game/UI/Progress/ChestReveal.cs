namespace Drovnik;

/// <summary>
/// A chest drops, shakes and opens in 3D, and what was in it pops up in cards below. The chest stands on a stage far below
/// the battlefield; its own camera films it only while this shows. A tap skips to the end, the next one closes.
/// </summary>
public sealed partial class ChestReveal : Component
{
    public const int Layer = 29, MaxCards = 6;

    private const float DropSeconds = 0.55f, DropHeight = 3f, ShakeFrom = 0.6f, OpensAt = 1.6f, OpeningSeconds = 0.28f, OpenDegrees = 112f;
    private const float FirstCardAt = 2f, CardEvery = 0.38f, CardSeconds = 0.3f;

    public static readonly Vector3 Origin = new(0f, -6000f, 0f);

    private readonly List<Reward> _rewards = new(MaxCards);
    private float _t;
    private int _shown;
    private bool _lidOpen;

    public bool Active { get; private set; }

    /// <summary>Takes every press while the chest shows.</summary>
    public ITouchTarget? Catcher => _catcher;

    /// <summary>When the lid is up and the last card stands still.</summary>
    private float AllOutAt => CardEvery * _rewards.Count + 2.2f;

    /// <summary>Once. All of it stays hidden until <see cref="Play"/>.</summary>
    /// <param name="main">The camera of the battlefield, which never draws the stage.</param>
    /// <param name="high">With shadows, and a sharper picture.</param>
    public void Build(ModelLibrary models, MaterialLibrary materials, Camera? main, bool high)
    {
        BuildStage(models, materials, high);
        BuildCamera(high);
        if (main != null)
            main.LayerMask &= ~(1u << Layer);
        BuildOverlay();
        Hide();
    }

    /// <summary>Starts from the beginning, also while another chest shows.</summary>
    public void Play(IReadOnlyList<Reward>? rewards)
    {
        _rewards.Clear();
        _rewards.AddRange(ResultScreen.Merge(rewards).Take(MaxCards));
        FillCards();
        (_t, _shown, _lidOpen) = (0f, 0, false);
        SetShown(true);
        _hint.Owner.Active = false;
        Pose(0f);
        AudioDirector.CueFlat(SoundId.UiNotify, 1f);
    }

    /// <summary>What a tap does: on to the end, or away.</summary>
    public void Advance()
    {
        if (!Active)
            return;
        if (_shown >= _rewards.Count && _t >= AllOutAt)
            Hide();
        else
            _t = MathF.Max(_t, AllOutAt);
    }

    public void Hide() => SetShown(false);

    private void SetShown(bool shown)
    {
        Active = shown;
        _canvas.Owner.Active = _stage.Active = _camera.Enabled = shown;
    }

    protected override void Update()
    {
        if (!Active)
            return;
        _t += Time.UnscaledDelta;
        Pose(_t);
    }

    /// <summary>Puts everything where it is that many seconds after the start.</summary>
    public void Pose(float t)
    {
        PoseChest(t);
        for (int i = 0; i < _rewards.Count; i++)
            PoseCard(i, t);
        if (_lidOpen && _shown >= _rewards.Count && t > AllOutAt + 0.1f && !_hint.Owner.Active)
            _hint.Owner.Active = true;
    }

    private void PoseChest(float t)
    {
        float fall = Numbers.Clamp01(t / DropSeconds), left = 1f - fall;
        _body.LocalPosition = new Vector3(0f, DropHeight * left * left + 0.12f * left * MathF.Abs(MathF.Sin(2.2f * MathF.PI * fall)), 0f);

        float strain = Numbers.Clamp01(t - ShakeFrom);
        float roll = t < OpensAt ? 5f * strain * strain * MathF.Sin(42f * t) : 0f;
        _body.LocalRotation = Numbers.Euler(0f, 18f + 6f * MathF.Sin(0.6f * t), roll);

        float opening = Numbers.Clamp01((t - OpensAt) / OpeningSeconds), open = 1f - MathF.Pow(1f - opening, 3f);
        float quiver = opening >= 1f ? 2f * MathF.Sin(9f * t) * MathF.Exp(-4f * (t - 1.9f)) : 0f;
        _hinge.LocalRotation = Numbers.Euler(quiver - OpenDegrees * open, 0f, 0f);
        if (opening > 0f && !_lidOpen)
        {
            _lidOpen = true;
            AudioDirector.CueFlat(SoundId.ChestOpen, 1f);
        }

        float flash = opening > 0f ? MathF.Max(0f, 6f - 8f * (t - OpensAt)) : 0f;
        _glow.Intensity = 0.8f * strain + 6f * open + flash;
    }

    private void PoseCard(int index, float t)
    {
        float pop = Numbers.Clamp01((t - FirstCardAt - CardEvery * index) / CardSeconds);
        _cards[index].Scale = pop <= 0f ? 0f : 1f + 0.18f * MathF.Sin(MathF.PI * pop);
        if (pop <= 0f || index < _shown)
            return;
        _shown = index + 1;
        AudioDirector.CueFlat(SoundId.RewardReveal, 1f);
    }
}

namespace Drovnik;

/// <summary>
/// Engineers of one side at a time fill a meter; at 1 the building is theirs. A rival first wears the meter down.
/// Left alone, it falls back.
/// </summary>
public sealed partial class BuildingController
{
    private const float CaptureDecayPerSecond = 0.08f;
    private const float CaptureGraceSeconds = 1.5f;

    /// <summary>Above this the owner hears of it.</summary>
    private const float NoticedCapture = 0.01f;

    private float _captureQuiet = 99f;

    /// <summary>The side, each time its meter rises high enough to be noticed.</summary>
    public event Action<BuildingController, Team>? CaptureStarted;

    /// <summary>0 to 1, of <see cref="CapturingTeam"/>.</summary>
    public float CaptureProgress { get; private set; }
    public Team CapturingTeam { get; private set; }

    public bool IsCapturable => IsOperational && Profile.Capturable;

    /// <summary>One engineer's work of one frame; true when the building has changed hands.</summary>
    public bool AddCapture(Team side, float amount)
    {
        if (!IsCapturable || !(amount > 0f) || !Teams.AreHostile(side, Team))
            return false;
        _captureQuiet = 0f;
        float progress = CaptureProgress + amount;
        if (side != CapturingTeam && CaptureProgress > 0.001f)
        {
            float left = CaptureProgress - amount;
            if (left > 0f)
            {
                CaptureProgress = left;
                ShowCaptureBar();
                return false;
            }
            progress = -left;
        }
        SetCapture(side, progress);
        if (CaptureProgress < 1f)
            return false;
        CaptureProgress = 0f;
        _services.Registry.Transfer(this, side);
        return true;
    }

    /// <summary>Takes the building over for a side. Its queue is refunded to the old one.</summary>
    internal void ChangeOwner(Team newOwner)
    {
        if (!IsOperational || newOwner == Team)
            return;
        Refund(Production.Clear());
        float fraction = Health?.Fraction ?? 1f;
        if (Health != null)
            Health.Died -= OnDied;
        BelongTo(newOwner);
        Health = NewHealth();
        Health.SetFraction(fraction);
        DressForSide();
        Weapon = Profile.IsDefence ? NewWeapon() : null;
        Extractor = Profile.ExtractsOre ? NewExtractor() : null;
        ResetRally();
        ResetCapture();
        ShowCaptured();
        _services.Effects?.Construction(Position, Profile.BoundingRadius);
        AudioDirector.Cue(SoundId.Complete, Position, 0.9f);
        Changed?.Invoke(this);
    }

    private void SetCapture(Team side, float progress)
    {
        bool noticed = side == CapturingTeam && CaptureProgress > NoticedCapture;
        CapturingTeam = side;
        CaptureProgress = Numbers.Clamp01(progress);
        ShowCaptureBar();
        if (!noticed && CaptureProgress > NoticedCapture)
            CaptureStarted?.Invoke(this, side);
    }

    private void TickCapture(float dt)
    {
        if (CaptureProgress <= 0f)
            return;
        _captureQuiet += dt;
        if (_captureQuiet < CaptureGraceSeconds)
            return;
        CaptureProgress = MathF.Max(0f, CaptureProgress - CaptureDecayPerSecond * dt);
        ShowCaptureBar();
    }

    private void ResetCapture()
    {
        CaptureProgress = 0f;
        _captureQuiet = 99f;
    }
}

namespace Drovnik;

/// <summary>What is claimed and opened here, and how it is celebrated.</summary>
public sealed partial class ProgressScreen
{
    /// <summary>Every button that claims or opens one thing, in the order of the pages.</summary>
    private readonly List<TouchButton> _claims = [];

    private ChestReveal? _reveal;
    private Action? _claimEverything;

    public RewardCeremony? Ceremony { get; private set; }

    public void AttachReveal(ChestReveal? reveal) => _reveal = reveal;

    public void AttachCeremony(RewardCeremony? ceremony)
    {
        Ceremony = ceremony;
        if (ceremony == null)
            return;
        AddOverlay(ceremony.Catcher);
        ceremony.Bind(Progress);
        ceremony.Finished += RefreshIfOpen;
    }

    public void ClaimAllForCapture() => _claimEverything?.Invoke();

    public void OpenChestForCapture(string chestId) => OpenChest(chestId);

    /// <summary>Pressed after those that were added before.</summary>
    internal void AddTarget(ITouchTarget target) => Targets.Add(target);

    /// <summary>A button that claims or opens one thing; Enter presses the first that can be pressed.</summary>
    internal TouchButton ClaimButton(UiRect parent, string name, string key, Spot spot, int size, Action clicked)
    {
        TouchButton button = Kit.Button(parent, name, key, Kit.Tone.Primary, spot, size, clicked);
        Targets.Add(button);
        _claims.Add(button);
        return button;
    }

    /// <summary>Changes the profile, and says by a sound whether it was allowed.</summary>
    internal bool Change(Func<Progression, bool> change)
    {
        if (Progress == null)
            return false;
        bool accepted = change(Progress);
        Cue(accepted ? SoundId.UiConfirm : SoundId.UiError);
        Refresh();
        return accepted;
    }

    /// <param name="claim">Returns whether there was something to claim; it is celebrated then.</param>
    internal void Claim(Func<Progression, bool> claim, string subtitle)
    {
        if (Progress == null)
            return;
        if (claim(Progress))
            Ceremony?.PlayClaim(subtitle);
        else
            Cue(SoundId.UiError);
        Refresh();
    }

    /// <summary>Only where there are several; one has its own button.</summary>
    /// <param name="claim">Returns how many were claimed.</param>
    internal void OfferClaimAll(int count, Func<int> claim, string subtitleKey)
    {
        if (count < 2)
            return;
        _claimAll.SetVisible(true);
        _claimEverything = () => Claim(_ => claim() > 0, Loc.Get(subtitleKey));
        Kit.Caption(_claimAll, "hq.claimall", count);
    }

    private void WithdrawClaimAll()
    {
        _claimAll.SetVisible(false);
        _claimEverything = null;
    }

    internal void OpenChest(string id)
    {
        if (Progress == null || !Progress.OpenChest(id))
        {
            Cue(SoundId.UiError);
            return;
        }
        if (_reveal != null)
            _reveal.Play(Progress.LastOpened);
        else
            Ceremony?.Play(Progress.LastOpened, "cer.crate", Names.Chest(id), levels: 0);
        Refresh();
    }

    private static void Cue(SoundId sound) => AudioDirector.CueFlat(sound, 1f);
}

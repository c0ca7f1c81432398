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
        ceremony.Bind(_progress);
        ceremony.Finished += RefreshIfOpen;
    }

    public void ClaimAllForCapture() => _claimEverything?.Invoke();

    public void OpenChestForCapture(string chestId) => OpenChest(chestId);

    private TouchButton ClaimButton(UiRect parent, string name, string key, Spot spot, int size, Action clicked)
    {
        TouchButton button = Kit.Button(parent, name, key, Kit.Tone.Primary, spot, size, clicked);
        Targets.Add(button);
        _claims.Add(button);
        return button;
    }

    private static void SetClaim(TouchButton button, bool ready, string key)
    {
        Kit.Caption(button, key);
        Kit.Enable(button, ready, Kit.Tone.Primary);
    }

    private void Claim(Func<Progression, bool> claim, string subtitle)
    {
        if (_progress == null)
            return;
        if (claim(_progress))
            Ceremony?.PlayClaim(subtitle);
        else
            Cue(SoundId.UiError);
        Refresh();
    }

    /// <summary>Only where there are several; one has its own button.</summary>
    /// <param name="claim">Returns how many were claimed.</param>
    private void OfferClaimAll(int count, Func<int> claim, string subtitleKey)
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

    private void OpenChest(string id)
    {
        if (_progress == null || !_progress.OpenChest(id))
        {
            Cue(SoundId.UiError);
            return;
        }
        if (_reveal != null)
            _reveal.Play(_progress.LastOpened);
        else
            Ceremony?.Play(_progress.LastOpened, "cer.crate", Names.Chest(id), levels: 0);
        Refresh();
    }

    private static void Cue(SoundId sound) => AudioDirector.CueFlat(sound, 1f);
}

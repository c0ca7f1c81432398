namespace Drovnik;

/// <summary>
/// Language, picture and sound. The language and the volumes are kept; the switches change the running game's tuning
/// record and last until the program ends.
/// </summary>
public sealed partial class SettingsPanel : ModalScreen
{
    private const float VolumeStep = 0.1f;

    /// <param name="Key">Of its label; its hint's adds to it.</param>
    private sealed record Switch(string Key, Func<bool> IsOn, Action Flip, string On = "ui.on", string Off = "ui.off");

    private sealed record Volume(string Key, Func<float> Get, Action<float> Set);

    private static readonly Volume[] Volumes =
    [
        new("settings.vol.master", () => AudioMix.Master, level => AudioMix.Master = level),
        OfBus("settings.vol.sfx", AudioBus.Sfx),
        OfBus("settings.vol.ui", AudioBus.Ui),
        OfBus("settings.vol.ambient", AudioBus.Ambient),
    ];

    private readonly List<Action> _rows = [];
    private GameConfig _config = null!;

    public event Action? BackRequested;
    /// <summary>A switch or a volume has another value.</summary>
    public event Action? Changed;

    private static Volume OfBus(string key, AudioBus bus) => new(key, () => AudioMix.Get(bus), level => AudioMix.Set(bus, level));

    private Switch[] GameSwitches =>
    [
        new("settings.fog", () => _config.FogOfWar, () => _config.FogOfWar ^= true),
        new("settings.damage", () => _config.ShowDamageNumbers, () => _config.ShowDamageNumbers ^= true),
        // It needs armies that stand from the start.
        .. _config.StartWithForces ? [new Switch("settings.opening", () => _config.AutoStartShowcase, () => _config.AutoStartShowcase ^= true)] : (Switch[])[],
    ];

    private Switch[] PictureSwitches =>
    [
        new("settings.quality", () => _config.RichGraphics, () => _config.RichGraphics ^= true, "settings.quality.high", "settings.quality.low"),
        // How far and how soft they fall is the machine's affair and stays as it is.
        new("settings.shadows", () => Quality.SunShadows, () => Quality.SunShadows ^= true),
        new("settings.fps", () => _config.TargetFrameRate >= 60, FlipFrameRate, "settings.fps.60", "settings.fps.30"),
    ];

    private Switch SoundSwitch => new("settings.sound", () => _config.Sound, () => _config.Sound ^= true);

    public override void Open()
    {
        base.Open();
        Refresh();
    }

    private void FlipFrameRate() => Quality.FrameRate = _config.TargetFrameRate = _config.TargetFrameRate < 60 ? 60 : 30;

    private void Flip(Switch row)
    {
        row.Flip();
        Refresh();
        Changed?.Invoke();
    }

    private void Nudge(Volume volume, float by)
    {
        volume.Set(Numbers.Round((volume.Get() + by) * 10f) / 10f);
        Preferences.Save();
        Refresh();
        AudioDirector.CueFlat(SoundId.UiTab, 1f);
        Changed?.Invoke();
    }

    private void Refresh()
    {
        foreach (Action row in _rows)
            row();
    }

    protected override void OnStepBack() => _back.Click();
    protected override void OnConfirm() => _back.Click();
}

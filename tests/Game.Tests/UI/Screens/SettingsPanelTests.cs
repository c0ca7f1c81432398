/*
 * Checks that the settings panel writes its switches and volumes through to the config, to Quality
 * and to AudioMix. Buttons are tapped by name, and Changed is counted to see that each press is
 * reported. Quality is static and outlives a test, so Dispose puts back what the panel may have
 * altered.
 */
namespace Drovnik.Tests;

public sealed class SettingsPanelTests : IDisposable
{
    private readonly ScreenStage<SettingsPanel> _stage = new();
    private readonly GameConfig _config = new() { TargetFrameRate = 45 };
    /// <summary>
    /// Read before the constructor's body builds the panel with a config of its own.
    /// </summary>
    private readonly (int FrameRate, float ShadowDistance) _before = (Quality.FrameRate, Quality.ShadowDistance);
    private int _changes;

    public SettingsPanelTests()
    {
        _stage.Screen.Build(_config);
        _stage.Screen.Changed += () => _changes++;
        _stage.Screen.Open();
    }

    public void Dispose()
    {
        _stage.Dispose();
        (Quality.FrameRate, Quality.ShadowDistance, Quality.SunShadows) = (_before.FrameRate, _before.ShadowDistance, true);
    }

    [Fact]
    public void Switches_change_the_tuning_record()
    {
        // A rate of 45 is none of the choices and shows as 30, so the first tap leads to 60.
        Assert.Equal("30", _stage.Text("settings.fpsButton"));
        foreach (int rate in (int[])[60, 30, 60])
        {
            _stage.Tap("settings.fpsButton");
            Assert.Equal((rate, rate, rate.ToString()), (_config.TargetFrameRate, Quality.FrameRate, _stage.Text("settings.fpsButton")));
        }
        _stage.Tap("settings.fogButton");
        Assert.False(_config.FogOfWar);
        Assert.Equal("OFF", _stage.Text("settings.fogButton"));
        // Three taps on the frame rate and one on the fog.
        Assert.Equal(4, _changes);
    }

    [Fact]
    public void Only_the_shadows_switch_touches_the_shadows_and_leaves_their_reach()
    {
        // Off and on again must bring back this reach and not a default.
        Quality.ShadowDistance = 190f;
        _stage.Tap("settings.damageButton");
        Assert.True(Quality.SunShadows);
        _stage.Tap("settings.shadowsButton");
        Assert.False(Quality.SunShadows);
        _stage.Tap("settings.shadowsButton");
        Assert.Equal((true, 190f), (Quality.SunShadows, Quality.ShadowDistance));
    }

    [Fact]
    public void Volumes_step_by_tenths_and_are_kept()
    {
        // From 0.35 a step up gives 0.4 and a step down 0.2, as if both began at 0.3.
        AudioMix.Master = 0.35f;
        _stage.Tap("settings.vol.masterMore");
        Assert.Equal(0.4f, AudioMix.Master, 4);
        AudioMix.Master = 0.35f;
        _stage.Tap("settings.vol.masterLess");
        Assert.Equal("20%", _stage.Text("settings.vol.masterValue"));
        for (int i = 0; i < 3; i++)
            _stage.Tap("settings.vol.uiMore");
        // Three steps up end at the full 1.0, so one down gives 0.9.
        _stage.Tap("settings.vol.uiLess");

        // Drops the values in memory, so those read next must come from what was stored.
        AudioMix.Forget();
        Assert.Equal((0.2f, 0.9f), (AudioMix.Master, AudioMix.Get(AudioBus.Ui)));
        Assert.Equal(6, _changes);
    }
}

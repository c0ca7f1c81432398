/*
 * Checks how FrameRateWatch sets the static Quality.RenderScale, first from the tier and screen,
 * then from measured frame times. The tests feed it frames by hand through Sample, so no real time
 * passes. They overwrite static device values, which are saved when the test object is built and
 * put back in Dispose.
 */
namespace Drovnik.Tests;

public sealed class FrameRateWatchTests : IDisposable
{
    private readonly float _scale = Quality.RenderScale;
    private readonly bool _isSoftware = Device.IsSoftwareRenderer;
    private readonly Vector2 _screen = Device.ScreenSize;

    public void Dispose() => (Quality.RenderScale, Device.IsSoftwareRenderer, Device.ScreenSize) = (_scale, _isSoftware, _screen);

    [Theory]
    [InlineData(true, GraphicsTier.Low, 1280, 720, 0.78f)]
    [InlineData(true, GraphicsTier.Low, 2560, 1440, 0.65f)]
    [InlineData(true, GraphicsTier.High, 2560, 1440, 1f)]
    [InlineData(false, GraphicsTier.Low, 2560, 1440, 1f)]
    public void Only_a_machine_that_draws_with_its_processor_limits_a_desktop_picture(bool isSoftware, GraphicsTier tier, int width, int height, float scale)
    {
        (Quality.RenderScale, Device.IsSoftwareRenderer, Device.ScreenSize) = (1f, isSoftware, new Vector2(width, height));
        // The budget is 1,557,504 pixels. At 2560 x 1440 that allows a scale of 0.65; 1280 x 720
        // has only 921,600, so its 0.78 comes from another limit.
        FrameRateWatch watch = new(new GameConfig { MobileMaxRenderPixels = 0.65f * 0.65f * 2560 * 1440 });
        watch.CapRenderPixels(tier);
        Assert.Equal(scale, Quality.RenderScale, 0.001f);
    }

    [Fact]
    public void A_slow_menu_leaves_the_battle_sharp()
    {
        using StartOptions low = new("-dvkTier low");
        using GameFixture fixture = new();
        (Device.IsSoftwareRenderer, Device.ScreenSize) = (true, new Vector2(1280, 720));
        FrameRateWatch watch = new(fixture.Config);
        watch.CapRenderPixels(GraphicsTier.Low);
        float sharp = Quality.RenderScale;
        // 310 samples of 0.1 s must cost more than a tenth of the scale.
        Play(seconds: 31, framesPerSecond: 10);
        float inMenu = Quality.RenderScale;
        Assert.True(inMenu < 0.9f * sharp);

        fixture.Start();
        Play(seconds: 1, framesPerSecond: 30);
        // One second of battle brings back the exact earlier value, and the lower menu scale
        // returns as soon as the round is over.
        Assert.Equal(sharp, Quality.RenderScale);
        fixture.Game.EndRound("enough", quiet: true);
        Play(seconds: 1, framesPerSecond: 30);
        Assert.Equal(inMenu, Quality.RenderScale);

        void Play(int seconds, int framesPerSecond)
        {
            for (int i = 0; i < seconds * framesPerSecond; i++)
                watch.Sample(1f / framesPerSecond, fixture.Game);
        }
    }
}

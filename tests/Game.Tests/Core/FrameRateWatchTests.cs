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
        FrameRateWatch watch = new(new GameConfig { MobileMaxRenderPixels = 0.65f * 0.65f * 2560 * 1440 });
        watch.CapRenderPixels(tier);
        Assert.Equal(scale, Quality.RenderScale, 0.001f);
    }
}

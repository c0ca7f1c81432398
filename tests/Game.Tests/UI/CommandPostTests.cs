/*
 * Checks what the command post does to the camera and the light while it is shown, and that hiding
 * it undoes this. The constructor builds the post against a real atmosphere and main camera, and
 * each test case gets a fresh set. Dispose resets the static screen size that the cases change.
 */
namespace Drovnik.Tests;

public sealed class CommandPostTests : IDisposable
{
    private readonly HeadlessHost _host = new();
    private readonly SceneObject _scene = new("Scene");
    private readonly Atmosphere _atmosphere;
    private readonly Camera _main;
    private readonly CommandPost _post;

    public CommandPostTests()
    {
        _main = new SceneObject("Main", _scene).Add<Camera>();
        _atmosphere = new SceneObject("Atmosphere", _scene).Add<Atmosphere>();
        _atmosphere.Initialize(new GameConfig());
        _post = new SceneObject("Post", _scene).Add<CommandPost>();
        _post.Build(new Material("World", Shader.Lit), _atmosphere, _main, highQuality: true);
    }

    public void Dispose()
    {
        _scene.DestroyNow();
        _host.Dispose();
        Device.ScreenSize = new Vector2(1280, 720);
    }

    /// <summary>
    /// The breadth is the tangent of half the angle times the aspect, about 0.601: 1600 x 900 gives
    /// 0.338 x 1.778. Two limits bend it: 2400 x 1000 stops at 33 degrees, and 300 x 1000 reckons
    /// with an aspect of 0.5 in place of 0.3.
    /// </summary>
    [Theory]
    [InlineData(1600, 900, 37.35f)]
    [InlineData(1024, 768, 48.52f)]
    [InlineData(2400, 1000, 33f)]
    [InlineData(300, 1000, 100.47f)]
    public void The_room_is_seen_in_the_same_breadth_on_every_screen(float width, float height, float degrees)
    {
        Device.ScreenSize = new Vector2(width, height);
        _post.Show();
        Assert.Equal(degrees, _post.View!.FieldOfView, 0.01f);
    }

    [Fact]
    public void Hiding_the_room_gives_the_battlefield_its_light_back()
    {
        (Color, Color, float, Quaternion, Color) Light() => (RenderSettings.AmbientSky, RenderSettings.FogColor, RenderSettings.FogEnd,
            _atmosphere.Sun!.Owner.Rotation, _atmosphere.Sun.Color);
        var battle = Light();

        _post.Show();
        // Shown twice, so that the room's own light is not kept as the battle's.
        _post.Show();
        _host.Step(0.1f);
        Assert.NotEqual(battle, Light());
        Assert.Equal((false, true), (_main.IsRunning, _post.View!.IsRunning));

        _post.Hide();
        Assert.Equal(battle, Light());
        Assert.Equal((true, false), (_main.IsRunning, _post.View.IsRunning));
        Assert.False(_post.ScreenRect(CommandPost.Item.Play, out _));
    }
}

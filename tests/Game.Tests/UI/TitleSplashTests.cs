/*
 * Checks that the title closes by itself after its time or at a tap, and reports its end once. The
 * host's steps are the clock.
 */
namespace Drovnik.Tests;

public sealed class TitleSplashTests : IDisposable
{
    private readonly HeadlessHost _host = new();
    private readonly TitleSplash _title = new SceneObject("Title").Add<TitleSplash>();
    private int _finished;

    public TitleSplashTests()
    {
        _title.Build();
        _title.Finished += () => _finished++;
        _title.Open();
    }

    public void Dispose()
    {
        _title.Owner.DestroyNow();
        _host.Dispose();
    }

    [Fact]
    public void It_stands_for_its_time_however_slow_the_first_frame_is()
    {
        _host.Step(3f); // counts as 0.1 s
        _host.Step(0.1f, 25);
        // 0.1 + 25 × 0.1 = 2.6 seconds have counted and it still stands; five more steps make 3.1,
        // by which it must be gone.
        Assert.Equal((0, true), (_finished, _title.IsOpen));
        _host.Step(0.1f, 5);
        Assert.Equal((1, false), (_finished, _title.IsOpen));
    }

    [Fact]
    public void A_tap_ends_it_once()
    {
        for (int tap = 0; tap < 2; tap++)
        {
            _title.PointerDown(new Vector2(300, 300));
            _title.PointerUp(new Vector2(300, 300));
        }
        // Runs past the regular end, which must not report a second time after the tap.
        _host.Step(0.1f, 30);
        Assert.Equal(1, _finished);
    }
}

/*
 * Poses the guide's attack scene at chosen moments and reads the width of the enemy's health bar,
 * which has to follow the given time even when it jumps back.
 */
namespace Drovnik.Tests;

public sealed class AttackSceneTests
{
    [Fact]
    public void Every_hit_takes_a_fifth_of_the_enemys_health()
    {
        using HeadlessHost host = new();
        AttackScene scene = new();
        scene.Create(UiCanvas.Create("Canvas").Rect, new GuideKit(GuideArt.Disc, GuideArt.Disc, GuideArt.Disc, null));
        UiRect health = scene.Root.Owner.Find("Content/Field/Health")!.Get<UiRect>()!;

        Assert.Equal((114f, true), HealthAt(1.5f));
        // A hit takes 114 / 5 = 22.8 and leaves 91.2; after four hits 22.8 is left, and the fifth
        // hides the bar.
        Assert.Equal((91.2f, true), HealthAt(1.56f));
        Assert.Equal((22.8f, true), HealthAt(2.9f));
        Assert.False(HealthAt(3.3f).Shown);
        Assert.Equal((114f, true), HealthAt(0f)); // the loop begins again

        (float Width, bool Shown) HealthAt(float time)
        {
            scene.Pose(time);
            return (MathF.Round(health.SizeDelta.X, 2), health.Owner.Active);
        }
    }
}

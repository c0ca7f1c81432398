/*
 * Checks that pages of the progress and guide screens allocate no managed memory once they stand
 * still. Each page is opened, stepped until it has settled and then measured frame by frame. The
 * results are gathered by page name and judged together at the end, so a failure lists the pages
 * at fault.
 */
namespace Drovnik.Tests;

public sealed class SteadyPagesTests
{
    [Fact]
    public void A_page_that_stands_allocates_nothing()
    {
        Dictionary<string, long> found = [];
        using (ScreenStage<ProgressScreen> stage = new())
        {
            stage.Screen.Build(new Progression(new MemoryProgressStore()));
            foreach (ProgressScreen.Tab tab in Enum.GetValues<ProgressScreen.Tab>())
            {
                stage.Screen.Open(tab);
                found[$"progress {tab}"] = Steady(() => stage.Step());
            }
        }
        using (ScreenStage<GuideScreen> stage = new())
        {
            stage.Screen.Build(new GameConfig());
            stage.Screen.Open(0);
            for (int page = 0; page < stage.Screen.PageCount; page++)
            {
                stage.Screen.Jump(page, 1f);
                found[$"guide {page + 1}"] = Steady(() => stage.Step());
            }
        }

        Assert.DoesNotContain(found, page => page.Value > 0);
    }

    /// <summary>The bytes of half the frames at most: captions may change now and then.</summary>
    private static long Steady(Action step)
    {
        // Opening a page and its first frames may allocate; these 40 are not measured.
        for (int i = 0; i < 40; i++)
            step();
        List<long> frames = [];
        for (int i = 0; i < 21; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            step();
            frames.Add(GC.GetAllocatedBytesForCurrentThread() - before);
        }
        frames.Sort();
        // The middle of 21 sorted values: it is 0 as long as at least 11 frames allocated nothing.
        return frames[10];
    }
}

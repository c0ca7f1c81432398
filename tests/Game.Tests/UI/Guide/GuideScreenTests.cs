/*
 * Walks through the guide screen on a test stage, which taps its named buttons and reads its
 * texts. Build comes first and Open second; then buttons, tabs and swipes change the page,
 * BackRequested asks to leave, and Tick drives the turning. The tests of movement pass BlankPage
 * scenes, so they rest only on the order and chapters of three pages. Without scenes, Build
 * supplies the guide's own pages.
 */
namespace Drovnik.Tests;

public sealed class GuideScreenTests
{
    [Fact]
    public void Leafing_through_all_pages_ends_where_the_player_came_from()
    {
        using ScreenStage<GuideScreen> stage = new();
        GuideScreen guide = stage.Screen;
        int left = 0;
        guide.BackRequested += () => left++;
        guide.Build(new GameConfig(), new BlankPage(0), new BlankPage(0), new BlankPage(2));
        Assert.False(GuideScreen.Seen);
        guide.Open(0);
        Assert.True(GuideScreen.Seen);

        // On the first page this neither leaves the guide nor moves it, as the first Next below
        // still gives page 1.
        stage.Tap("Previous");
        for (int i = 1; i < guide.PageCount; i++)
        {
            stage.Tap("Next");
            Assert.Equal((i, $"{i + 1} / {guide.PageCount}"), (guide.Page, stage.Text("Counter")));
        }
        // Chapter 2 holds just the third page, so the badge, which counts within a chapter, says 1
        // and not 3.
        stage.Tap("Tab2"); // its own first page
        Assert.Equal("1", stage.Text("Badge"));
        Assert.Equal(0, left);
        // On the last page both calls ask to leave, and neither turns a page.
        guide.Confirm();
        guide.StepBack();
        Assert.Equal((guide.PageCount - 1, 2), (guide.Page, left));
    }

    [Fact]
    public void A_page_that_turns_plays_on_until_it_is_out_of_sight()
    {
        using ScreenStage<GuideScreen> stage = new();
        GuideScreen guide = stage.Screen;
        guide.Build(new GameConfig(), new BlankPage(0), new BlankPage(0), new BlankPage(2));
        guide.Open(0);
        UiRect first = guide.At(0).Root, second = guide.At(1).Root;

        guide.Next();
        // The next page waits on the left, because pages move to the right.
        Assert.Equal((0f, -1420f), (first.Position.X, second.Position.X));
        for (int i = 0; i < 3; i++)
            guide.Tick(0.1f);
        Assert.True(guide.Turning && first.Owner.Active && first.Position.X > 700f);
        guide.Tick(5f); // a hitch skips nothing
        guide.Tick(0.1f);
        Assert.Equal((false, false, 0f), (guide.Turning, first.Owner.Active, second.Position.X));
        // This is 0.3 + 0.1 + 0.1: the tick of five seconds counts as 0.1, or the turn would have
        // ended unseen.
        Assert.Equal(0.5f, guide.PageTime, 4);
    }

    /// <summary>
    /// The limit is 80 pixels at the stage's own size and grows with the screen, so 159 is too
    /// short at double size. A swipe to the left on page 0 stays there.
    /// </summary>
    [Theory]
    [InlineData(1f, 79f, 0)]
    [InlineData(1f, 80f, 1)]
    [InlineData(2f, 159f, 0)]
    [InlineData(2f, 160f, 1)]
    [InlineData(1f, -200f, 0)]
    public void A_swipe_to_the_right_leads_on(float scale, float way, int page)
    {
        using ScreenStage<GuideScreen> stage = new();
        Device.ScreenSize *= scale;
        stage.Screen.Build(new GameConfig(), new BlankPage(0), new BlankPage(0), new BlankPage(2));
        stage.Screen.Open(0);
        Vector2 from = Device.ScreenSize / 2f;
        stage.Screen.PointerDown(from);
        stage.Screen.PointerUp(from + new Vector2(way, 0f));
        Assert.Equal(page, stage.Screen.Page);
    }

    [Fact]
    public void In_English_the_masthead_says_what_a_page_shows()
    {
        using ScreenStage<GuideScreen> stage = new();
        GuideScreen guide = stage.Screen;
        guide.Build(new GameConfig());
        guide.Open(0);
        Assert.Equal(guide.At(0).English, stage.Text("Masthead/English"));
        for (int page = 0; page < guide.PageCount; page++)
        {
            // A new page with an empty or longer English line fails here.
            Assert.InRange(guide.At(page).English.Length, 1, 55);
            Assert.InRange(guide.At(page).EnglishSubtitle.Length, 1, 85);
        }
    }

    [Fact]
    public void A_change_of_language_hides_the_English_and_turns_the_mock_screens_round()
    {
        using ScreenStage<GuideScreen> stage = new();
        GuideScreen guide = stage.Screen;
        guide.Build(new GameConfig());
        guide.Open(0);
        guide.Jump(1, 0f);
        float inEnglish = OpenButton().Position.X;

        Loc.ForceForTests(Lang.Arabic);
        Assert.False(stage.Find<UiText>("Masthead/English").Owner.Active);
        guide.Open(0);
        guide.Jump(1, 0f);
        // With the button at 0 the comparison below would hold even if nothing were mirrored.
        Assert.True(inEnglish < 0f);
        Assert.Equal(-inEnglish, OpenButton().Position.X);

        UiRect OpenButton() => guide.At(1).Root.Owner.Find("Content/Phone/Screen/Browser/OPEN A ROOM")!.Get<UiRect>()!;
    }

    /// <summary>
    /// Draws nothing and ignores the time, which leaves its chapter as the one thing that sets it
    /// apart.
    /// </summary>
    private sealed class BlankPage(int chapter) : GuideScene(chapter, "", "", "", "")
    {
        protected override void Build() { }
        public override void Pose(float time) { }
    }
}

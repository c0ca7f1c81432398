/*
 * Leads the reward ceremony through its shows and checks cards, counters, titles and the end
 * signal. A show of cards goes from dealing to flying to landing, a promotion from its entry to
 * the badge, and each tap on the full-screen catcher skips to the next stage. Shows that are
 * started while one is running wait their turn, and Finished is raised once after the last. The
 * ceremony displays rewards that were granted before; the tests grant them to the progression
 * themselves.
 */
namespace Drovnik.Tests;

public sealed class RewardCeremonyTests : IDisposable
{
    private readonly HeadlessHost _host = new();
    private readonly Progression _progress = new(new MemoryProgressStore());
    private readonly RewardCeremony _ceremony = new SceneObject("Ceremony").Add<RewardCeremony>();
    private int _finished;

    public RewardCeremonyTests()
    {
        Device.ScreenSize = new Vector2(1600, 900);
        // The language is shared by the whole process and one test switches it, so it is set here
        // and put back in Dispose.
        Loc.ForceForTests(Lang.English);
        _ceremony.Build(_progress);
        _ceremony.Finished += () => _finished++;
    }

    public void Dispose()
    {
        _ceremony.Owner.DestroyNow();
        _host.Dispose();
        Loc.ForceForTests(Lang.English);
    }

    [Theory]
    [InlineData(1, new[] { 0f }, new float[0])]
    [InlineData(5, new[] { -396f, -198, 0, 198, 396 }, new float[0])]
    [InlineData(6, new[] { -198f, 0, 198 }, new[] { -198f, 0, 198 })]
    [InlineData(7, new[] { -297f, -99, 99, 297 }, new[] { -198f, 0, 198 })]
    [InlineData(12, new[] { -297f, -99, 99, 297 }, new[] { -297f, -99, 99, 297 })]
    public void Cards_lie_in_centred_rows(int rewards, float[] upper, float[] lower)
    {
        _ceremony.Play([.. Enumerable.Range(0, rewards).Select(i => new Reward(RewardKind.Cosmetic, 1, "cosmetic." + i))], "cer.rewards", null, 0);
        Tap();
        (float first, float second) = lower.Length == 0 ? (-20f, 0f) : (90f, -150f);
        Assert.Equal([.. upper.Select(x => new Vector2(x, first)), .. lower.Select(x => new Vector2(x, second))],
            Enumerable.Range(0, 8).Select(i => Find($"Reward{i}")).Where(card => card.Owner.ActiveInHierarchy).Select(card => card.Position));
    }

    [Fact]
    public void Taps_lead_through_the_cards_and_a_new_level_to_the_next_show()
    {
        // The medals are already on the account, so the counter begins at 1500 - 120 = 1380 and
        // reaches 1,500 when the cards land. Both medal rewards share one card of +120.
        _progress.Grant(new Reward(RewardKind.Medals, 1500));
        _ceremony.Play([new(RewardKind.Medals, 100), new(RewardKind.Stars, 0), new(RewardKind.Medals, 20)], "cer.rewards", "DAILY REPORT", 1);
        _ceremony.PlayPromotion(1);
        Assert.Equal(("1,380", "+120"), (Text("Counter0"), Text("Reward0/Amount")));

        Tap(); // all cards lie there
        Assert.True(Shows("Hint"));
        Assert.Equal("1,380", Text("Counter0"));
        Tap(); // they begin to fly
        Assert.True(Shows("Reward0") && !Shows("Hint"));
        Tap(); // they have landed
        Assert.True(Shows("Promotion") && !Shows("Reward0"));
        Assert.Equal("1,500", Text("Counter0"));

        // Two promotions follow: the one that belongs to the cards, then the one queued on its
        // own. Finished must not be raised between them.
        for (int show = 0; show < 2; show++)
        {
            Assert.Equal((true, 0), (_ceremony.Active, _finished));
            Tap(); // the badge is there
            Tap();
        }
        Assert.Equal((false, 1), (_ceremony.Active, _finished));
    }

    [Theory]
    [InlineData(4, 1, "LEVEL UP", "RECRUIT  ·  LEVEL 4")]
    [InlineData(5, 1, "PROMOTED", "SERGEANT  ·  LEVEL 5")]
    [InlineData(7, 1, "LEVEL UP", "SERGEANT  ·  LEVEL 7")]
    [InlineData(7, 3, "PROMOTED", "SERGEANT  ·  LEVEL 7")]
    public void A_new_rank_is_told_from_a_new_level(int level, int gained, string title, string rank)
    {
        while (_progress.State.Level < level)
            _progress.AddXp(_progress.XpToNext);
        _ceremony.PlayPromotion(gained);
        Assert.Equal((title, rank), (Text("Promotion/Title"), Text("Promotion/Rank")));
        Assert.False(Shows("Title") || Shows("Reward0"));
    }

    [Theory]
    [InlineData(1600, 900, Lang.English)]
    [InlineData(1024, 768, Lang.Arabic)]
    public void Cards_fly_into_their_counters_on_every_screen(int width, int height, Lang language)
    {
        Device.ScreenSize = new Vector2(width, height);
        Loc.ForceForTests(language);
        // Lets the layout follow the new size and language before the cards are placed.
        _host.Step(0.01f);
        _ceremony.Play([new(RewardKind.Medals, 5)], "cer.rewards", null, 0);
        Tap();
        _ceremony.Advance();
        // 0.54 s of flight bring the card to its counter while it is still visible, just before it
        // lands.
        _host.Step(0.06f, 9);
        Assert.True(Shows("Reward0"));
        Assert.True(Find("Counter0").ContainsScreenPoint(Find("Reward0").LocalToScreen(Vector2.Zero)));
    }

    [Fact]
    public void Keys_and_presses_go_to_the_ceremony_and_not_to_the_screen_below()
    {
        using ScreenStage<PlayScreen> below = new();
        // Registers the catcher above all modal screens, which is what sends keys and taps on the
        // lower screen to the ceremony.
        ModalScreen.AddOverlay(_ceremony.Catcher);
        int left = 0;
        below.Screen.BackRequested += () => left++;
        below.Screen.ModeChosen += _ => left++;
        below.Screen.Build(onlineConfigured: true);
        below.Screen.Open();

        _ceremony.PlayPromotion(1);
        // Any key counts as a tap here: the first brings the badge, the second ends the show, and
        // neither leaves the screen below.
        below.Screen.StepBack(); // the badge is there
        below.Screen.Confirm();
        Assert.False(_ceremony.Active);

        _ceremony.PlayPromotion(1);
        below.Tap("Back");
        below.Tap("Back");
        below.Step();
        Assert.Equal((false, 0), (_ceremony.Active, left));

        // With the ceremony over, the same key reaches the screen again.
        below.Screen.StepBack();
        below.Step();
        Assert.Equal(1, left);
    }

    [Fact]
    public void Closing_drops_what_waits()
    {
        _ceremony.PlayPromotion(1);
        _ceremony.PlayPromotion(2);
        _ceremony.Close();
        // Closing twice raises Finished once, and the promotion that was waiting is never shown.
        _ceremony.Close();
        Assert.Equal((false, 1), (_ceremony.Active, _finished));
        // Without rewards or a new level there is nothing to show, so no ceremony starts.
        _ceremony.Play([], "cer.rewards", null, 0);
        Assert.False(_ceremony.Active);
    }

    private void Tap()
    {
        // Releases the catcher directly, without a pointer position, then steps once so that the
        // new stage is laid out.
        _ceremony.Catcher!.Release(inside: true);
        _host.Step(0.02f);
    }

    private UiRect Find(string path) => _ceremony.Owner.Find("RewardCeremony/" + path)!.Get<UiRect>()!;

    private bool Shows(string path) => Find(path).Owner.ActiveInHierarchy;

    private string Text(string path)
    {
        // Accepts the path of a container as well: the first text found at or below it is the
        // answer.
        List<UiText> texts = [];
        Find(path).Owner.GetAllInChildren(texts);
        return texts[0].Text;
    }
}

/*
 * Drives the chest animation in a headless scene. Play starts it, and from there a test either
 * sets the picture to a moment with Pose or lets the host step time. Advance is the tap: it first
 * jumps to the end, with all cards shown, and then closes. The remaining tests cover the stage's
 * own camera and the keys, which an open reveal takes before the screen below it.
 */
namespace Drovnik.Tests;

public sealed class ChestRevealTests : IDisposable
{
    /// <summary>
    /// Stands for any modal screen under the reveal and counts the keys that get through to it.
    /// </summary>
    private sealed class Screen : ModalScreen
    {
        public int Keys { get; private set; }
        protected override void Created() => BuildShell("Test", 200, 0f);
        protected override void OnStepBack() => Keys++;
        protected override void OnConfirm() => Keys++;
    }

    private readonly HeadlessHost _host = new();
    private readonly Camera _main;
    private readonly ChestReveal _reveal;

    public ChestRevealTests()
    {
        _main = new SceneObject("Camera").Add<Camera>();
        _reveal = new SceneObject("Reveal").Add<ChestReveal>();
        // Build makes the stage, the camera and the cards that the tests look up by path, so it
        // has to come before Play.
        _reveal.Build(new ModelLibrary(), MaterialLibrary.Of(new GameConfig()), _main, high: false);
    }

    private SceneObject Find(string path) => _reveal.Owner.Find(path)!;
    /// <summary>
    /// The property has the same name as its type. Camera.LayerMask and Camera.Enabled in the tests
    /// are therefore read from the chest's camera, not from the main one.
    /// </summary>
    private Camera Camera => Find("ChestCamera").Get<Camera>()!;

    [Fact]
    public void The_chest_falls_and_its_lid_springs_open_in_a_flash()
    {
        _reveal.Play([new Reward(RewardKind.Xp, 10)]);

        // Pose takes the time since the start and needs no host step. At 0.275 s the chest is
        // still in the air and the light is off.
        _reveal.Pose(0.275f);
        Assert.Equal(0.76854f, Find("ChestStage/Chest").LocalPosition.Y, 4);
        Assert.Equal(0f, Find("ChestStage/Glow").Get<PointLight>()!.Intensity);

        _reveal.Pose(1.74f);
        // Turns the hinge's forward direction by its rotation. With the lid at 98 degrees that
        // gives Y = 0.990 and Z = -0.139, a little past upright.
        Vector3 lidUp = Vector3.Transform(Vector3.UnitZ, Find("ChestStage/Chest/Hinge").LocalRotation);
        Assert.Equal(MathF.Sin(98f * Numbers.DegToRad), lidUp.Y, 3);
        Assert.Equal(MathF.Cos(98f * Numbers.DegToRad), lidUp.Z, 3);
        Assert.Equal(10.93f, Find("ChestStage/Glow").Get<PointLight>()!.Intensity, 2);
    }

    /// <summary>
    /// Six cards from -390 to 390 stand 156 apart. Nine rewards give the same row, because the
    /// number of cards is capped; a single card stands at 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(1, 0, 0)]
    [InlineData(6, -390, 390)]
    [InlineData(9, -390, 390)]
    public void A_tap_brings_out_at_most_six_cards_in_a_centred_row_and_the_next_one_closes(int rewards, float first, float last)
    {
        _reveal.Play([.. Enumerable.Range(0, rewards).Select(i => new Reward(RewardKind.Cosmetic, 1, "cosmetic." + i))]);
        // After 0.1 s the chest is still falling, so no card may show yet.
        _host.Step(0.1f);
        Assert.DoesNotContain(Cards(), card => card.Owner.ActiveInHierarchy);

        // The first tap skips what is left of the animation, and the short step lets the cards
        // take their final scale.
        _reveal.Advance();
        _host.Step(0.01f);
        List<UiRect> shown = Cards().FindAll(card => card.Owner.ActiveInHierarchy);
        Assert.Equal(Math.Min(rewards, ChestReveal.MaxCards), shown.Count);
        Assert.All(shown, card => Assert.Equal(1f, card.Scale.X, 3));
        if (shown.Count > 0)
            Assert.Equal((first, last), (shown[0].Position.X, shown[^1].Position.X));
        Assert.True(_reveal.Active);

        _reveal.Advance();
        Assert.False(_reveal.Active);
    }

    [Fact]
    public void A_tap_while_the_last_card_pops_up_does_not_close()
    {
        _reveal.Play([new Reward(RewardKind.Stars, 2)]);
        // At 2.02 s the card is already visible but has not finished growing. A tap meant to hurry
        // it must not close the reveal unseen.
        _host.Step(2.02f);
        Assert.True(Cards()[0].Owner.ActiveInHierarchy);
        _reveal.Advance();
        Assert.True(_reveal.Active);
    }

    [Fact]
    public void Only_its_own_camera_sees_the_stage_and_only_while_it_shows()
    {
        // The two cameras share no layer, so neither draws what the other one shows.
        Assert.Equal(0u, _main.LayerMask & Camera.LayerMask);
        Assert.False(Camera.Enabled);
        // Null counts as no rewards and still opens the reveal.
        _reveal.Play(null);
        Assert.True(Camera.Enabled);
        _reveal.Hide();
        // The touch catcher must let go of the middle of the screen as well, or it would go on
        // swallowing taps after closing.
        Assert.False(Camera.Enabled || Find("ChestStage").Active || _reveal.Catcher!.Contains(Device.ScreenSize / 2f));
    }

    [Fact]
    public void Escape_and_enter_do_what_a_tap_does_and_nothing_to_the_screen_below()
    {
        Screen below = new SceneObject("Below").Add<Screen>();
        below.Open();
        _reveal.Play([new Reward(RewardKind.Stars, 2)]);
        _host.Step(0.1f);

        // The key is given to the lower screen, but the open reveal takes it: the first one skips
        // ahead, the second closes, and the count below stays 0. The third finds no reveal and
        // gets through.
        below.StepBack();
        _host.Step(0.01f);
        Assert.True(_reveal.Active);
        below.Confirm();
        Assert.Equal((false, 0), (_reveal.Active, below.Keys));

        below.Confirm();
        Assert.Equal(1, below.Keys);
        // The screen is still open, so it is destroyed here and not left for later tests.
        below.Owner.DestroyNow();
    }

    /// <summary>
    /// All the cards exist from the start and unused ones are inactive, so the tests filter by
    /// ActiveInHierarchy.
    /// </summary>
    private List<UiRect> Cards() =>
        [.. Enumerable.Range(0, ChestReveal.MaxCards).Select(i => Find("ChestReveal/Reward" + i).Get<UiRect>()!)];

    /// <summary>
    /// The scene objects go first, while the host they were made under still exists.
    /// </summary>
    public void Dispose()
    {
        _reveal.Owner.DestroyNow();
        _main.Owner.DestroyNow();
        _host.Dispose();
    }
}

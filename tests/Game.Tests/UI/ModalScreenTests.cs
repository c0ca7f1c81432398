/*
 * Checks how a modal screen deals out touches and fades in, with a small screen that writes down
 * what it hears. Touch sends a press, a drag and a release through the same entry points as the
 * game, and Heard keeps the order in which buttons and free space answered. The screen starts
 * closed, so a test has to open it before touches count.
 */
namespace Drovnik.Tests;

public sealed class ModalScreenTests : IDisposable
{
    /// <summary>
    /// The first point is the middle of the 1600 by 900 screen, where the 200 by 70 button lies;
    /// the second is well off it.
    /// </summary>
    private static readonly Vector2 Button = new(800, 450), Beside = new(100, 100);

    private sealed class Screen : ModalScreen
    {
        public readonly List<string> Heard = [];

        protected override void Created()
        {
            BuildShell("Test", 200, 0.8f);
            Targets.Add(Catcher(Safe, "button"));
        }

        public TouchButton Catcher(UiRect parent, string name) =>
            Kit.Button(parent, name, "", Kit.Tone.Primary, new(Anchors.Middle, 0, 0, 200, 70), 20, () => Heard.Add(name));

        protected override void FreePointerDown(Vector2 screenPosition) => Heard.Add("down");
        protected override void FreePointerUp(Vector2 screenPosition) => Heard.Add("up");

        public void Touch(Vector2 from, Vector2 to)
        {
            PointerDown(from);
            PointerDrag(to);
            PointerUp(to);
        }
    }

    private readonly HeadlessHost _host = new();
    private readonly Screen _screen;

    public ModalScreenTests()
    {
        Device.ScreenSize = new Vector2(1600, 900);
        _screen = new SceneObject("Screen").Add<Screen>();
    }

    public void Dispose()
    {
        _screen.Owner.DestroyNow();
        _host.Dispose();
    }

    [Fact]
    public void A_touch_goes_to_a_button_or_to_the_free_space_where_it_began()
    {
        _screen.Touch(Button, Button);
        Assert.Empty(_screen.Heard); // still closed

        _screen.Open();
        _screen.Touch(Button, Button);
        // Leaving the button before the release gives no click, and no free touch either, as the
        // press began on a button.
        _screen.Touch(Button, Beside);
        _screen.Touch(Beside, Button);
        Assert.Equal(["button", "down", "up"], _screen.Heard);

        _screen.PointerDown(Button);
        // Closing drops the held press, so the late release adds nothing to the three entries.
        _screen.Close();
        _screen.PointerUp(Button);
        Assert.Equal(3, _screen.Heard.Count);
    }

    [Fact]
    public void What_lies_over_every_screen_is_touched_first_until_it_is_gone()
    {
        _screen.Open();
        TouchButton over = _screen.Catcher(_screen.Root, "over");
        // The overlay covers the same spot as the button, so the order in Heard tells which was
        // asked first.
        ModalScreen.AddOverlay(over);
        _screen.Touch(Button, Button);
        over.Rect.Owner.DestroyNow();
        _screen.Touch(Button, Button);
        Assert.Equal(["over", "button"], _screen.Heard);
    }

    [Fact]
    public void It_fades_in_while_the_game_stands_still()
    {
        _screen.Open();
        List<UiImage> images = [];
        _screen.Root.Owner.GetAllInChildren(images);
        UiImage scrim = images.Single(image => image.Owner.Name == "Scrim");
        Assert.Equal(0f, scrim.Color.A);
        Time.Scale = 0f;
        _host.Step(0.1f);
        // With game time stopped, 0.1 s of real time still brings 0.32 of the full 0.8, an alpha
        // of 0.256.
        Assert.Equal(0.8f * 0.32f, scrim.Color.A, 3);
        _host.Step(0.1f, 4);
        // The time scale is shared by the whole process, so it is put back before the last check.
        Time.Scale = 1f;
        Assert.Equal(0.8f, scrim.Color.A, 3);
    }
}

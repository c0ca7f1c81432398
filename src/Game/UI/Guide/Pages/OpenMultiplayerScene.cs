/*
 * Walks through three screens on a mock phone: the menu, the play screen and the browser of local
 * rooms. Build stacks them as layers and aims the pointer at the two buttons to press; Pose
 * presses those buttons and blends one layer into the next. The loop closes by blending the
 * browser back into the menu, so the end matches the start.
 */
namespace Drovnik;

/// <summary>The way from the main menu to the rooms of the local network.</summary>
public sealed class OpenMultiplayerScene : GuideScene
{
    private UiGroup _menu = null!, _play = null!, _browser = null!;
    private MockButton _button = null!, _lan = null!;
    private GuideMini.Browser _found = null!;
    private Pointer _hand = null!;

    public OpenMultiplayerScene() : base(GuideScreen.FriendsChapter, "اضغطوا {home.play} وبعدين {mp.tab.lan}", "كل واحد من جهازه",
        "CLICK {home.play}, THEN {mp.tab.lan}", "EVERYONE ON A DEVICE OF THEIR OWN") => Period = 6.4f;

    protected override void Build()
    {
        Phone phone = Kit.Phone(Page, Vector2.Zero, new(800f, 450f));
        _menu = phone.Layer("Menu");
        _button = GuideMini.Menu(Kit, GuideKit.RectOf(_menu), phone.ScreenSize);
        _play = phone.Layer("Play");
        _lan = GuideMini.PlayScreen(Kit, GuideKit.RectOf(_play), phone.ScreenSize);
        _browser = phone.Layer("Browser");
        _found = GuideMini.RoomBrowser(Kit, GuideKit.RectOf(_browser), phone.ScreenSize);
        // The sample room stays hidden, since this scene ends while the browser is still
        // searching.
        _found.Room.Show(false);

        // The buttons' positions are relative to the phone's screen, while the pointer lives on
        // the page, so they are converted first.
        Vector2 play = phone.AtLocal(_button.Rect.Position), lan = phone.AtLocal(_lan.Rect.Position);
        _hand = Kit.Pointer(Page, 150f)
            .From(0f, play + new Vector2(260f, -250f)).Move(0.8f, play + new Vector2(20f, -8f)).Tap(1f, play)
            .Move(2.2f, lan + new Vector2(20f, -8f)).Tap(2.5f, lan)
            .Move(3.3f, lan + new Vector2(160f, -120f)).Leave(3.8f, lan + new Vector2(300f, -260f));
    }

    public override void Pose(float time)
    {
        // The same times as the pointer's taps, 1 and 2.5. Each new screen starts to appear 0.45
        // seconds after its tap.
        _button.Press(Anim.Press(time, 1f));
        _lan.Press(Anim.Press(time, 2.5f));
        // Falls from 1 to 0 between 6 and 6.3 seconds, tied to the period so that the return is
        // complete before the loop restarts.
        float back = 1f - Anim.Seg(time, Period - 0.4f, Period - 0.1f);
        float play = Anim.Seg(time, 1.45f, 1.75f), browser = Anim.Seg(time, 2.95f, 3.25f);
        // The three alphas add up to 1 at any time. Halfway into the browser, play is 1 and
        // browser 0.5, giving 0, 0.5 and 0.5; halfway through the return they are 0.5, 0 and 0.5.
        _menu.Alpha = 1f - play * back;
        _play.Alpha = back * play * (1f - browser);
        _browser.Alpha = back * browser;
        GuideText.Say(_found.Searching, GuideMini.Looking(time));
        _hand.Play(time);
    }
}

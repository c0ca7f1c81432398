/*
 * Builds a card of four buttons whose clicks become events, and lays it out for a battle alone or
 * with others. Build comes first, since it creates the texts and buttons the other methods change,
 * and it ends with SetOnline(false) to give them their first places. SetOnline can be called again
 * for each battle, because it sets the title, captions, visibility and positions anew.
 */
namespace Drovnik;

/// <summary>The card over a paused battle. With others the battle goes on behind it, and can be left but not restarted.</summary>
public sealed class PauseMenu : ModalScreen
{
    /// <summary>
    /// The card's height is the sum of these: four buttons give 128 + 4 * 80 + 4 = 452, three give
    /// 372.
    /// </summary>
    private const float CardWidth = 460f, AboveButtons = 128f, ButtonStep = 80f, BelowButtons = 4f;

    private static readonly Color Face = new(0.13f, 0.165f, 0.215f), LeaveFace = new(0.2f, 0.1f, 0.1f);

    private UiRect _card = null!;
    private UiText _title = null!, _context = null!;
    private TouchButton _resume = null!, _restart = null!, _settings = null!, _mainMenu = null!;

    public event Action? ResumeRequested;
    public event Action? RestartRequested;
    public event Action? SettingsRequested;
    public event Action? MainMenuRequested;

    protected override bool ReskinsOldArt => true;

    public void Build()
    {
        BuildShell("PauseMenu", 300, 0.52f);
        _card = UIFactory.CreateImage(Safe, "Card", Panel, new Color(0.075f, 0.1f, 0.14f, 0.97f)).Rect;
        Kit.Panel(_card, "Accent", UIFactory.Accent, Button, new(Anchors.Top, 0, -18, 72, 6));
        _title = Kit.Label(_card, "Title", "pause.title", 40, UIFactory.TextPrimary, TextAlign.UpperCenter, new(Anchors.Top, 0, -34, 420, 48), heavy: true);
        _context = Kit.Raw(_card, "Subtitle", "", 16, UIFactory.TextSecondary, TextAlign.UpperCenter, new(Anchors.Top, 0, -84, 420, 24), heavy: true);

        _resume = Choice("Resume", "pause.resume", 28, UIFactory.SelectionGreen, new Color(0.04f, 0.1f, 0.07f), () => ResumeRequested?.Invoke());
        _restart = Choice("Restart", "pause.restart", 24, Face, UIFactory.TextPrimary, () => RestartRequested?.Invoke());
        _settings = Choice("Settings", "pause.settings", 24, Face, UIFactory.TextPrimary, () => SettingsRequested?.Invoke());
        _mainMenu = Choice("MainMenu", "pause.mainmenu", 24, LeaveFace, UIFactory.TextPrimary, () => MainMenuRequested?.Invoke());
        SetOnline(false);
    }

    /// <summary>
    /// The button starts at the top edge with no caption; Caption sets its text by key, and
    /// SetOnline later moves it to its place. The order of calls to Choice is the order in Targets.
    /// </summary>
    private TouchButton Choice(string name, string key, int fontSize, Color face, Color ink, Action clicked)
    {
        TouchButton button = new(_card, name, "", Button, fontSize, new(Anchors.Top, 0, 0, 372, 68), face, new Color(0.04f, 0.055f, 0.075f), ink);
        Kit.Caption(button, key);
        button.Clicked += clicked;
        Targets.Add(button);
        return button;
    }

    /// <summary>Whether the battle is one with others.</summary>
    /// <param name="hosted">It runs on this machine, and ends for others too when the player leaves.</param>
    public void SetOnline(bool online, bool hosted = false)
    {
        Kit.SetKey(_title, online ? "pause.title.online" : "pause.title");
        // Offline wins over hosted, so hosted matters only when online is true.
        Kit.Caption(_mainMenu, !online ? "pause.mainmenu" : hosted ? "pause.endforall" : "pause.leave");
        _restart.SetVisible(!online);

        float y = AboveButtons;
        foreach (TouchButton button in (ReadOnlySpan<TouchButton>)[_resume, _restart, _settings, _mainMenu])
        {
            // A skipped button takes no step, so the rest close the gap: online, Settings moves
            // from 288 below the top edge to 208, and the last button from 368 to 288.
            if (button == _restart && online)
                continue;
            button.Rect.Position = new Vector2(0f, -y);
            y += ButtonStep;
        }
        // After the loop y is already one step past the last button's top, which makes room for
        // that button and the space under it.
        UIFactory.Anchor(_card, new(Anchors.Middle, 0, 0, CardWidth, y + BelowButtons));
    }

    /// <summary>Which battle it is, in the player's language.</summary>
    public void SetContext(string? text) => Kit.SetRaw(_context, text);

    protected override void OnStepBack() => _resume.Click();
    /// <summary>
    /// Back and confirm both press Resume, so neither key restarts or leaves the battle from here.
    /// </summary>
    protected override void OnConfirm() => _resume.Click();
}

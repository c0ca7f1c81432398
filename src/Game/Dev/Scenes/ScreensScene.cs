/*
 * Shows one modal screen, picked by a word from the command line and filled with sample values.
 * Build chooses the language first and then goes through Show, which creates, builds and opens the
 * screen and remembers it. Update sends the mouse to that screen.
 */
namespace Drovnik;

/// <summary>
/// One full screen alone: <c>-dvkScreen lobby|won|lost|play|online|settings|pause|leave</c>. L changes the language;
/// <c>-dvkLang ar</c> begins in Arabic.
/// </summary>
public sealed class ScreensScene : StagedScene
{
    private ModalScreen _shown = null!;

    protected override void Build()
    {
        // Comes before any screen is built, so that its texts are made in this language. Any word
        // but "ar" gives English.
        if (CommandLine.Value("-dvkLang") is { } language)
            Loc.ForceForTests(language == "ar" ? Lang.Arabic : Lang.English);
        AddGround(Color.Hex(0x768058));
        GameConfig config = new();
        string wanted = CommandLine.Value("-dvkScreen") ?? "lobby";
        switch (wanted)
        {
            case "play" or "online":
                Show<PlayScreen>(play => play.Build(wanted == "online"));
                break;
            case "settings":
                Show<SettingsPanel>(settings => settings.Build(config));
                break;
            case "pause" or "leave":
                Show<PauseMenu>(pause =>
                {
                    pause.Build();
                    // "pause" and "leave" are the same menu; the online flag and the context line
                    // make the difference.
                    pause.SetOnline(wanted == "leave");
                    string map = Names.Map(1);
                    pause.SetContext(wanted == "leave" ? Loc.F("pause.context.online", map) : Loc.F("pause.context", 3, Names.Difficulty(AIDifficulty.Hard), map));
                });
                break;
            default:
                // Set before the lobby is built. Unknown words end up here too and get army 0.
                Preferences.Set("Dvk.Army", wanted switch { "won" => 2, "lost" => 1, _ => 0 });
                Show<MatchLobby>(lobby => lobby.Build(config));
                // Show has already opened the plain lobby; after a match it is given map, size and
                // difficulty and opened again with the result. Only "won" is asked for, so any
                // other word than "lobby" shows the defeat.
                if (wanted != "lobby")
                {
                    MatchLobby lobby = (MatchLobby)_shown;
                    lobby.SetMap(wanted == "won" ? 1 : 2);
                    lobby.SetMapSize(wanted == "won" ? 2 : 0);
                    lobby.SetDifficulty(wanted == "won" ? AIDifficulty.Professional : AIDifficulty.Easy);
                    lobby.Open(wanted == "won" ? "VICTORY" : "DEFEAT", wanted == "won");
                }
                break;
        }
    }

    /// <summary>
    /// The screen is built before it opens, and kept for the pointer and for the caller that needs
    /// it afterwards.
    /// </summary>
    private void Show<T>(Action<T> build) where T : ModalScreen, new()
    {
        T screen = new SceneObject("Screen", Owner).Add<T>();
        build(screen);
        screen.Open();
        _shown = screen;
    }

    protected override void Update()
    {
        if (Input.WasPressed(Key.L))
            Loc.ForceForTests(Loc.Rtl ? Lang.English : Lang.Arabic);
        if (Input.WasPressed(MouseButton.Left))
            _shown.PointerDown(Input.MousePosition);
        else if (Input.WasReleased(MouseButton.Left))
            _shown.PointerUp(Input.MousePosition);
        else if (Input.IsHeld(MouseButton.Left))
            _shown.PointerDrag(Input.MousePosition);
    }
}

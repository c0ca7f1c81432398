/*
 * Creates the screens as children of the game object and wires their events to the methods that
 * move between them. Build runs four steps, each making a group of screens, handing them what they
 * need from the game and subscribing handlers. The properties stay null until then, so no screen
 * may be opened before Build has run. Order counts where one object is handed to another at once,
 * as Post is to Menu; handlers that read a property only when their event fires may name screens
 * made later.
 */
namespace Drovnik;

/// <summary>All screens, each built once, and where their buttons lead.</summary>
public sealed partial class ScreenFlow
{
    /// <summary>The lit room behind the menus.</summary>
    public CommandPost Post { get; private set; } = null!;

    public TitleSplash TitleCard { get; private set; } = null!;
    public MainMenu Menu { get; private set; } = null!;
    public SettingsPanel Settings { get; private set; } = null!;
    public GuideScreen Guide { get; private set; } = null!;
    public PauseMenu Pause { get; private set; } = null!;

    public PlayScreen Play { get; private set; } = null!;
    public MatchLobby Lobby { get; private set; } = null!;

    public MultiplayerScreen Multiplayer { get; private set; } = null!;
    public MultiplayerRoom Room { get; private set; } = null!;
    public JoinScreen Join { get; private set; } = null!;
    public MatchmakingScreen Matchmaking { get; private set; } = null!;
    public MultiplayerFlow MultiplayerFlow { get; private set; } = null!;

    public ProgressScreen ProgressView { get; private set; } = null!;
    public RewardCeremony Ceremony { get; private set; } = null!;
    public ResultScreen ResultView { get; private set; } = null!;

    /// <summary>To be called once, when everything else of the game stands.</summary>
    public void Build()
    {
        BuildFrontEnd();
        BuildBattleScreens();
        BuildProgressScreens();
        BuildMultiplayerScreens();
    }

    private void BuildFrontEnd()
    {
        // Must come before Menu, which takes it in Bind, and before any screen is opened with
        // OpenScreen, since SetCinematicCamera shows the post.
        Post = game.CreateChild<CommandPost>("CommandPost");
        Post.Build(game.Materials.World, game.Atmosphere, game.CameraRig.Camera, game.Atmosphere.HighQuality);

        TitleCard = game.CreateChild<TitleSplash>("TitleSplash");
        TitleCard.Build();
        TitleCard.Finished += OpenMainMenu;

        Menu = game.CreateChild<MainMenu>("MainMenu");
        Menu.Build();
        Menu.Bind(Post);
        Menu.PlayRequested += OpenPlay;
        Menu.MultiplayerRequested += () => OpenMultiplayer();
        Menu.ProgressRequested += () => OpenProgress(Menu);
        // The cast doesn't check that the value is a defined tab, so the numbers the menu sends
        // must keep in step with ProgressScreen.Tab.
        Menu.ProgressTabRequested += tab => OpenProgress(Menu, (ProgressScreen.Tab)tab);
        Menu.GuideRequested += () => OpenGuide(Menu);
        Menu.SettingsRequested += () => OpenSettings(Menu);
        Menu.QuitRequested += () => Host.Quit();
        // This hangs on Progress and not on Menu, so it can fire when Menu is gone; ShowProfile
        // tests Menu.Exists() for that reason.
        game.Progress.Changed += ShowProfile;
        Menu.Owner.Add<LanguageWatch>().Changed = ShowProfile;

        Play = game.CreateChild<PlayScreen>("Play");
        Play.Build(game.Net.Online is { Configured: true });
        Play.ModeChosen += OnPlayMode;
        Play.BackRequested += OpenMainMenu;

        Lobby = game.CreateChild<MatchLobby>("Lobby");
        Lobby.Build(game.Config);
        Lobby.DifficultyChosen += game.SetDifficulty;
        Lobby.DeployRequested += Deploy;
        Lobby.BackRequested += OpenPlay;
    }

    private void BuildBattleScreens()
    {
        Settings = game.CreateChild<SettingsPanel>("Settings");
        Settings.Build(game.Config);
        Settings.Changed += ApplySettings;
        // Goes back to the screen that OpenSettings was given, Menu or Pause, and to Menu if none
        // is remembered.
        Settings.BackRequested += CloseSettings;

        Guide = game.CreateChild<GuideScreen>("Guide");
        Guide.Build(game.Config);
        Guide.BackRequested += CloseGuide;

        Pause = game.CreateChild<PauseMenu>("PauseMenu");
        Pause.Build();
        Pause.Root.Owner.Add<LanguageWatch>().Changed = NameBattle; // the settings that it leads to may change it
        Pause.ResumeRequested += ClosePause;
        Pause.RestartRequested += game.RestartRound;
        Pause.SettingsRequested += () => OpenSettings(Pause);
        Pause.MainMenuRequested += AbandonToMainMenu;
    }

    private void BuildProgressScreens()
    {
        ProgressView = game.CreateChild<ProgressScreen>("Progress");
        ProgressView.Build(game.Progress);
        ProgressView.BackRequested += CloseProgress;
        // Without a chest body no reveal is made and AttachReveal isn't called, so ProgressView
        // has to work without one.
        if (game.Models.ChestBody != null)
        {
            ChestReveal reveal = game.CreateChild<ChestReveal>("ChestReveal");
            reveal.Build(game.Models, game.Materials, game.CameraRig.Camera, game.Config.HighQualityGraphics);
            ProgressView.AttachReveal(reveal);
        }

        Ceremony = game.CreateChild<RewardCeremony>("RewardCeremony");
        Ceremony.Build(game.Progress);
        ProgressView.AttachCeremony(Ceremony);

        ResultView = game.CreateChild<ResultScreen>("Result");
        ResultView.Build();
        // Booking is read now and not when the button is pressed: it must exist before Build, and
        // an object put in its place later would not get these calls.
        ResultView.ContinueRequested += game.Booking.Continue;
        ResultView.WatchRequested += game.Booking.WatchOn;
    }

    private void BuildMultiplayerScreens()
    {
        Multiplayer = game.CreateChild<MultiplayerScreen>("Multiplayer");
        Multiplayer.Build(game.Net);
        // Goes through LeaveForPlay and not straight to OpenPlay, so that the network is left
        // before the play screen opens.
        Multiplayer.BackRequested += LeaveForPlay;
        Multiplayer.GuideRequested += () => OpenGuide(Multiplayer);

        Room = game.CreateChild<MultiplayerRoom>("Room");
        Room.Build(game.Config, game.Net);

        Join = game.CreateChild<JoinScreen>("Join");
        Join.Build();
        Join.BackRequested += LeaveForPlay;

        Matchmaking = game.CreateChild<MatchmakingScreen>("Matchmaking");
        Matchmaking.Build();
        Matchmaking.CancelRequested += LeaveForPlay;

        // Made last, so every screen it can reach through this is already set. OnPlayMode and
        // AbandonToMainMenu read the property only when called, so they can be subscribed earlier.
        MultiplayerFlow = new MultiplayerFlow(game, this);
    }
}

using System.Collections;

namespace Drovnik;

/// <summary>The ways through the menus, and back.</summary>
public sealed partial class ScreenFlow
{
    // Screens that several others lead to, and the one that did.
    private ModalScreen? _settingsCameFrom, _guideCameFrom, _progressCameFrom;

    /// <summary>
    /// Opens the title card once both worlds have been drawn behind a dark plate: the first picture of each takes many
    /// times as long as the next ones.
    /// </summary>
    public IEnumerator RaiseCurtain()
    {
        UiCanvas curtain = UiCanvas.Create("Curtain", game.Owner, sortingOrder: 500);
        UIFactory.Stretch(UIFactory.CreateImage(curtain.Rect, "Plate", null, new Color(0.03f, 0.035f, 0.025f)).Rect);
        yield return Wait.EndOfFrame;
        SetCinematicCamera(true);
        yield return Wait.EndOfFrame;
        yield return null; // the title card's clock must not begin with the time that this took
        curtain.Owner.DestroyNow();
        OpenTitle();
        Guide.PaintAhead();
    }

    public void OpenTitle()
    {
        game.StandEverythingDown();
        SetCinematicCamera(true);
        TitleCard.Open();
        ShowScreen(TitleCard);
    }

    public void OpenMainMenu()
    {
        PlayAlone();
        ShowProfile();
        OpenScreen(Menu);
    }

    public void OpenPlay()
    {
        PlayAlone();
        OpenScreen(Play);
    }

    private void OnPlayMode(PlayScreen.Mode mode)
    {
        switch (mode)
        {
            case PlayScreen.Mode.VsAi:
                OpenLobby();
                break;
            case PlayScreen.Mode.Quick:
                MultiplayerFlow.StartQuickMatch();
                break;
            case PlayScreen.Mode.Create:
                OpenMultiplayer(online: true);
                MultiplayerFlow.HostOnlineMatch();
                break;
            case PlayScreen.Mode.Join:
                OpenScreen(Join);
                break;
            case PlayScreen.Mode.Lan:
                OpenMultiplayer();
                break;
        }
    }

    /// <param name="result">Of the match just played, to be read on the screen.</param>
    public void OpenLobby(string? result = null, bool won = false) => OpenScreen(Lobby, () => Lobby.Open(result, won));

    /// <inheritdoc cref="OpenLobby"/>
    public void OpenRoom(string? result = null, bool won = false) => OpenScreen(Room, () => Room.Open(result, won));

    public void OpenMultiplayer(bool online = false)
    {
        OpenScreen(Multiplayer);
        Multiplayer.SetTab(online);
    }

    public void OpenSettings(ModalScreen from)
    {
        _settingsCameFrom = from;
        Open(Settings, Settings.Open);
    }

    public void OpenGuide(ModalScreen from, int chapter = 0)
    {
        _guideCameFrom = from;
        Open(Guide, () => Guide.Open(chapter));
    }

    public void OpenProgress(ModalScreen from, ProgressScreen.Tab tab = ProgressScreen.Tab.Profile)
    {
        _progressCameFrom = from;
        Open(ProgressView, () => ProgressView.Open(tab));
    }

    private void CloseSettings() => ReturnTo(ref _settingsCameFrom);

    private void CloseGuide() => ReturnTo(ref _guideCameFrom);

    private void CloseProgress() => ReturnTo(ref _progressCameFrom);

    private void ReturnTo(ref ModalScreen? before)
    {
        ModalScreen screen = before ?? Menu;
        before = null;
        screen.Open();
        ShowScreen(screen);
    }

    private void LeaveForPlay()
    {
        game.Net.Leave();
        OpenPlay();
    }

    /// <summary>The menus always show the first side, and a match of one's own.</summary>
    private void PlayAlone()
    {
        if (game.Mode == MatchMode.Skirmish && game.LocalTeam == Team.Player)
            return;
        int seats = game.Config.StartAreas;
        game.ApplyMatch(MatchMode.Skirmish, Team.Player, room: null);
        game.Config.StartAreas = seats; // of the next room, too: the same friends come again
    }

    private void ShowProfile()
    {
        if (Menu.Exists()) // a lost match that the player didn't leave is booked when the game closes
            Menu.SetProfile(game.Progress);
    }

    /// <summary>Starts the skirmish that the player has set up.</summary>
    private void Deploy()
    {
        MatchSettings room = game.SkirmishRoom(Lobby.PlayerArmy, Lobby.Opponents, Lobby.Difficulty);
        (room.MapIndex, room.MapSizeIndex, room.StartingCredits) = (Lobby.MapIndex, Lobby.MapSizeIndex, Lobby.StartingCredits);
        game.Deploy(room);
    }
}

using System.Collections;

namespace Drovnik;

/// <summary>
/// The way from the menus into a match with others, and back: takes what the screens ask for to the session, and its
/// news to the screen that is open. Every failure is told in the session's own words.
/// </summary>
public sealed class MultiplayerFlow
{
    private readonly GameBootstrap _game;
    private readonly ScreenFlow _screens;
    private bool _countsDown;

    /// <summary>To be made once all screens stand.</summary>
    public MultiplayerFlow(GameBootstrap game, ScreenFlow screens)
    {
        (_game, _screens) = (game, screens);

        screens.Multiplayer.HostRequested += HostMatch;
        screens.Multiplayer.JoinRequested += JoinMatch;
        screens.Multiplayer.HostOnlineRequested += HostOnlineMatch;
        screens.Multiplayer.JoinCodeRequested += JoinOnlineMatch;
        screens.Join.JoinRequested += JoinByCode;

        screens.Room.StartRequested += () => Net.StartMatch();
        screens.Room.ReadyChanged += ready => Net.RequestRoomChange(NetRoomAction.Ready, Net.LocalSeat, ready ? 1 : 0);
        screens.Room.ChangeRequested += ChangeRoom;
        screens.Room.LeaveRequested += LeaveMatch;

        screens.Matchmaking.RetryRequested += StartQuickMatch;
        screens.Matchmaking.CountdownFinished += StartPairedMatch;

        Net.OpponentFound += ShowOpponent;
        Net.OpponentLost += SearchOn;
        Net.RoomChanged += FollowRoom;
        Net.MatchEnded += ReturnToRoom;
        Net.Notice += Tell;
    }

    private NetSession Net => _game.Net;

    // ---- rooms

    public void HostMatch()
    {
        if (Net.HostRoom())
            _screens.OpenRoom();
    }

    /// <summary>The room opens at once and shows how the connection is made.</summary>
    public void JoinMatch(string address, ushort port)
    {
        if (Net.JoinRoom(address, port))
            _screens.OpenRoom();
    }

    public void HostOnlineMatch()
    {
        _screens.Multiplayer.SetNotice("OPENING AN ONLINE ROOM...");
        Net.HostOnline(EnterRoom);
    }

    private void JoinOnlineMatch(string code)
    {
        _screens.Multiplayer.SetNotice($"LOOKING FOR ROOM {code}...");
        Net.JoinOnline(code, EnterRoom);
    }

    private void EnterRoom(bool open)
    {
        if (open)
            _screens.OpenRoom();
        else
            _screens.Multiplayer.Repaint();
    }

    private void JoinByCode(string code) => Net.JoinOnline(code, joined =>
    {
        if (joined)
        {
            _screens.Join.SetState(JoinScreen.State.Joined);
            _screens.OpenRoom();
            return;
        }

        _screens.Join.SetState(Net.Online.LastFailure switch
        {
            JoinFailure.NotFound => JoinScreen.State.NotFound,
            JoinFailure.Full => JoinScreen.State.Full,
            _ => JoinScreen.State.NetworkError,
        }, Net.Status);
    });

    /// <param name="value"><see cref="MultiplayerRoom.Next"/> for the one after the present.</param>
    private void ChangeRoom(NetRoomAction action, int seat, int value)
    {
        if (value < 0)
        {
            MatchSettings room = Net.Room;
            MatchSlot slot = room.At(seat);
            value = action switch
            {
                NetRoomAction.Team => room.NextTeam(slot.Index),
                NetRoomAction.Army => (slot.Army + 1) % ArmyProfile.Count,
                NetRoomAction.Seats => room.Capacity < MatchSettings.MaxSeats ? room.Capacity + 1 : MatchSettings.MinSeats,
                _ => (slot.StartIndex + 1) % room.Capacity,
            };
        }

        Net.RequestRoomChange(action, seat, value);
    }

    // ---- any opponent

    public void StartQuickMatch()
    {
        _screens.OpenScreen(_screens.Matchmaking);
        _screens.Matchmaking.ShowSearching((float)Time.UnscaledNow);
        _screens.Matchmaking.SetStatus("mm.status.signin");
        Net.QuickMatch(found =>
        {
            if (found)
                _screens.Matchmaking.SetStatus(Net.IsServer ? "mm.status.waiting" : "mm.status.joining");
            else
                FailSearch();
        });
    }

    private void ShowOpponent() => ShowPair(_screens.Matchmaking.ShowFound);

    private void ShowPair(Action<MatchSlot, MatchSlot> show)
    {
        int own = Net.LocalSeat, other = Net.OpponentSeat();
        if (_screens.Matchmaking.IsOpen && own >= 0 && other >= 0)
            show(Net.Room.At(own), Net.Room.At(other));
    }

    private void SearchOn()
    {
        if (_screens.Matchmaking.IsOpen)
            _screens.Matchmaking.ShowSearching(Net.QuickStartedAt);
    }

    /// <summary>The host's countdown starts the match at both ends.</summary>
    private void StartPairedMatch()
    {
        if (Net.IsServer && !Net.StartMatch())
            FailSearch();
    }

    /// <summary>A failure may be told twice: as news, and as the answer to the search.</summary>
    private void FailSearch()
    {
        if (_screens.Matchmaking.Current != MatchmakingScreen.Beat.Failed)
            _screens.Matchmaking.ShowFailed(Net.Status);
    }

    // ---- the way back

    /// <summary>Leaves a match or a room for the main menu.</summary>
    public void LeaveMatch()
    {
        _game.Booking.Leave();
        _game.EndRound("the player left the match", quiet: true);
        Net.Leave();
        _screens.OpenMainMenu();
    }

    /// <summary>A guest reads his result first, and it leads to the room. A lost connection has none.</summary>
    private void ReturnToRoom(string result, bool won)
    {
        if (_screens.ResultView.IsOpen)
            return;

        _screens.OpenRoom();
        _screens.Room.SetNotice(result);
    }

    // ---- news

    private void FollowRoom()
    {
        ShowPair(_screens.Matchmaking.SetOpponents);
        bool failed = Net.State == NetSession.Phase.Failed;
        if (failed && _screens.Matchmaking.IsOpen)
            FailSearch();
        else if (Net.State == NetSession.Phase.Hosting && _screens.Matchmaking.IsOpen)
            _screens.Matchmaking.SetStatus(Net.IsCutOff ? "net.lost.reconnecting" : Net.MetOtherVersion ? "net.version" : "mm.status.waiting");
        else if (failed && _screens.Room.IsOpen)
            _screens.OpenMultiplayer(Net.CurrentLink == NetSession.Link.Online);
        else if (_screens.Multiplayer.IsOpen)
            _screens.Multiplayer.Repaint();
        else if (Net.ReturnSecondsLeft > 0f && !_countsDown)
            _game.Run(CountDown());
    }

    /// <summary>While the host is away: the battle stands still, and the player must see why.</summary>
    private IEnumerator CountDown()
    {
        for (_countsDown = true; Net.ReturnSecondsLeft > 0f;)
        {
            _game.UI.Flash($"RECONNECTING...  {MathF.Ceiling(Net.ReturnSecondsLeft)} S", UIFactory.HostileRed);
            yield return Wait.Seconds(0.5f);
        }

        _countsDown = false;
    }

    private void Tell(string text)
    {
        if (_screens.Matchmaking.IsOpen)
            return;

        if (_screens.Room.IsOpen)
            _screens.Room.SetNotice(text);
        else if (_screens.Multiplayer.IsOpen)
            _screens.Multiplayer.SetNotice(text);
        else
            _game.UI.Flash(Names.Status(text) + (Net.WinsByWaiting ? "  ·  " + Loc.Get("net.waitwin") : ""));
    }
}

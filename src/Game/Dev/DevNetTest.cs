/*
 * Drives one end of the match as a coroutine: Created finds the game and its session, then Play
 * enters a match through HostMatch or JoinMatch, lets Fight give orders, plays again if asked,
 * reports and quits. The steps hand each other no results; the session's State tells the next one
 * how the last went. That is needed because a wait also ends when its time is up. The host alone
 * calls the barrage, ends the round and rehosts, and the client alone can drop its connection.
 * Exit code 2 means that no match was reached, 1 that Play threw.
 */
using System.Collections;

namespace Drovnik;

/// <summary>
/// Plays a whole match between two processes without a person: one is started with "-dvkHost", the other with "-dvkJoin"
/// and "auto", an address or the code of an online room. Each tells in a line with "MP RESULT" what it saw, and quits.
/// </summary>
public sealed partial class DevNetTest : Component
{
    /// <summary>
    /// "-dvkJoin" and "-dvkName" are read as text, "-dvkLobbyWait", "-dvkRun", "-dvkDropAt" and
    /// "-dvkReturn" as numbers; the others only need to be present.
    /// </summary>
    public static readonly string[] Options =
    [
        "-dvkHost", "-dvkJoin", "-dvkOnline", "-dvkName", "-dvkLobbyWait", "-dvkRun", "-dvkNoStrike", "-dvkDropAt", "-dvkReturn",
        "-dvkRematch", "-dvkRehost",
    ];

    /// <summary>
    /// All but two are the longest time that a wait may take. AdvanceSeconds is the pause between
    /// two orders to advance, LookSeconds that between two rounds of the loop in Fight.
    /// </summary>
    private const float OnlineSeconds = 45f, ReadySeconds = 8f, AdvanceSeconds = 6f, LookSeconds = 0.25f;
    private const float RematchSeconds = 30f, ReadingSeconds = 3f, LeavingSeconds = 30f;

    /// <summary>
    /// Both are set in Created before Play starts, and the rest of the class relies on them.
    /// </summary>
    private GameBootstrap _game = null!;
    private NetSession _net = null!;

    /// <summary>"-dvkHost" wins when both are given.</summary>
    private static bool IsHost => CommandLine.Has("-dvkHost");

    /// <summary>
    /// DevCapture asks this too, and leaves the clock in real time when it is true.
    /// </summary>
    public static bool Requested => IsHost || CommandLine.Value("-dvkJoin") != null;

    protected override void Created()
    {
        // The GameBootstrap must be on the same owner with its Net already set when this runs;
        // otherwise Play isn't started.
        if (Owner.Get<GameBootstrap>() is not { Net: { } net } game)
            return;

        (_game, _net) = (game, net);
        Run(Play(), onError: _ => Host.Quit(1));
    }

    private IEnumerator Play()
    {
        _game.Config.StartWithForces = true; // else nobody has anything to move
        // Both ends add the same 1, so a client that browses still listens where the test's host
        // can be heard.
        _game.Config.DiscoveryPort = (ushort)(_game.Config.NetworkPort + 1); // on another port than the game's own, players don't see the room
        _net.SetPlayerName(CommandLine.Value("-dvkName"));
        _net.ReturnSeconds = CommandLine.Number("-dvkReturn") ?? _net.ReturnSeconds;
        _net.Notice += text => Say("notice: " + text);
        yield return Wait.Seconds(1.5f);

        float wait = CommandLine.Number("-dvkLobbyWait") ?? (IsHost ? 25f : 30f);
        yield return IsHost ? HostMatch(wait) : JoinMatch(CommandLine.Value("-dvkJoin")!, wait);
        // The one place where failure to get into a match is judged: HostMatch and JoinMatch only
        // log their reasons and return.
        if (_net.State != NetSession.Phase.InMatch)
        {
            Say($"FAILED - never reached a match. State {_net.State}, status '{_net.Status}'.");
            Host.Quit(2);
            yield break;
        }

        yield return Fight(CommandLine.Number("-dvkRun") ?? 35f);
        if (CommandLine.Has("-dvkRematch"))
            yield return PlayAgain();
        if (IsHost)
            _game.EndRound("the test ran its course", quiet: true);
        yield return Wait.Seconds(IsHost ? 2f : 2.5f);

        // Comes before Rehost, which leaves the room and opens another, and so would change what
        // is reported.
        Report();
        if (IsHost) // or his guests would tell of a match without its host
            yield return Wait.For(() => !Array.Exists(_net.Room.Slots, slot => slot.ConnectionId >= 0), LeavingSeconds);
        if (IsHost && CommandLine.Has("-dvkRehost"))
            yield return Rehost();
        Host.Quit();
    }

    // ---- into the match

    private IEnumerator HostMatch(float wait)
    {
        if (CommandLine.Has("-dvkOnline"))
        {
            // Stays null until the service answers, so the test for "not true" below covers both a
            // refusal and a silence of OnlineSeconds.
            bool? open = null;
            _net.HostOnline(success => open = success);
            yield return Wait.For(() => open != null, OnlineSeconds);
            if (open != true)
            {
                Say("FAILED - could not open an online room: " + _net.Status);
                yield break;
            }

            Say("host: ONLINE room code " + _net.Online.LobbyCode);
        }
        else if (!_net.HostRoom())
        {
            Say("FAILED - could not open a room: " + _net.Status);
            yield break;
        }

        Say($"host: room open, waiting up to {wait}s for a player.");
        yield return Wait.For(() => _net.PlayerCount >= 2, wait);
        // Neither wait has to succeed: after at most 25 + 8 = 33 seconds by default the start is
        // tried with whoever is there, and a refusal shows in State.
        yield return Wait.For(_net.Room.AllReady, ReadySeconds);
        Say($"host: {_net.PlayerCount} player(s) seated, all ready {_net.Room.AllReady()}. Starting.");
        if (!_net.StartMatch())
            Say("host: StartMatch refused - " + _net.Status);
    }

    private IEnumerator JoinMatch(string address, float wait)
    {
        if (CommandLine.Has("-dvkOnline"))
        {
            bool? joined = null;
            _net.JoinOnline(address, success => joined = success);
            yield return Wait.For(() => joined != null, OnlineSeconds);
            // A failed lobby doesn't return here; the check of State below ends the attempt.
            Say("client: online lobby " + (joined == true ? "joined, connecting over EOS P2P" : "failed - " + _net.Status));
        }
        else if (address.Length > 0 && !address.Equals("auto", StringComparison.OrdinalIgnoreCase))
        {
            _net.JoinRoom(address, port: 0);
        }
        else
        {
            yield return JoinWhoeverIsHeard(wait / 2f);
        }

        // Connecting and waiting for the start share this time: of 30 seconds, a connection that
        // takes 4 leaves 26. The search for a room comes before it and has half of the wait to
        // itself.
        double deadline = Time.UnscaledNow + wait;
        yield return Wait.For(() => _net.State != NetSession.Phase.Connecting, wait);
        // InMatch is accepted too, as the host may have started by the time this looks.
        if (_net.State is not (NetSession.Phase.InRoom or NetSession.Phase.InMatch))
        {
            Say("client: could not join - " + _net.Status);
            yield break;
        }

        Say($"client: in the room, seat {_net.LocalSeat}. Readying up.");
        _net.RequestRoomChange(NetRoomAction.Ready, _net.LocalSeat, 1);
        yield return Wait.For(() => _net.State == NetSession.Phase.InMatch, (float)(deadline - Time.UnscaledNow));
    }

    private IEnumerator JoinWhoeverIsHeard(float wait)
    {
        _net.BeginBrowsing();
        Say("client: looking for a room on the network.");
        yield return Wait.For(() => _net.Rooms.Count > 0, wait);
        // Takes the first room in the list, however many were heard.
        if (_net.Rooms is [var room, ..])
        {
            Say($"client: found '{room.Name}' at {room.Address}:{room.Port} ({room.Map}, {room.Players}/{room.Capacity})");
            _net.JoinRoom(room);
        }
        else
        {
            // Loopback reaches a host on the same machine even when its beacon isn't heard.
            Say("client: no room found by beacon; falling back to loopback.");
            _net.JoinRoom("127.0.0.1", port: 0);
        }
    }

    // ---- the match

    /// <summary>Until the time is up or the match is over. A connection that is lost near the end still gets its time to come back.</summary>
    private IEnumerator Fight(float seconds)
    {
        // The first advance is due at once.
        double start = Time.UnscaledNow, nextAdvance = start;
        // With the usual 35 seconds the strike comes 14 seconds in. Infinity means never, as for a
        // client.
        double strikeAt = IsHost && !CommandLine.Has("-dvkNoStrike") ? start + 0.4 * seconds : double.PositiveInfinity;
        // A missing, zero or negative number gives infinity, and so does being the host.
        double dropAt = !IsHost && CommandLine.Number("-dvkDropAt") is > 0f and var after ? start + after : double.PositiveInfinity;
        int orders = 0;
        // While reconnecting the clock isn't asked; once back in the match, a time that has run
        // out ends the loop. Any other state ends it too.
        while (_net.State == NetSession.Phase.Reconnecting || (_net.State == NetSession.Phase.InMatch && Time.UnscaledNow < start + seconds))
        {
            if (Time.UnscaledNow >= strikeAt)
            {
                // Set to infinity before the strike so that it happens once; the drop below works
                // the same way.
                strikeAt = double.PositiveInfinity;
                yield return Strike();
            }

            if (Time.UnscaledNow >= dropAt)
            {
                dropAt = double.PositiveInfinity;
                Say("client: DROPPING the connection on purpose (reconnect test).");
                _net.DevDropConnection();
            }

            // A client's army arrives with the first snapshots, so his first order may have to wait for it.
            if (Time.UnscaledNow >= nextAdvance && Advance())
            {
                // Moves on only after an order was given. With no army yet, Advance is tried again
                // every LookSeconds. A run of 35 seconds has room for about six orders.
                nextAdvance = Time.UnscaledNow + AdvanceSeconds;
                orders++;
            }

            yield return Wait.Seconds(LookSeconds);
        }

        Say($"{Role}: issued {orders} advance orders.");
    }

    /// <summary>Sends the whole army past the middle between both homes; false when there is none.</summary>
    private bool Advance()
    {
        _game.Selection.SelectAll();
        IReadOnlyList<UnitController> army = _game.Selection.Selected;
        // Also refuses while reconnecting, when Fight is still looping.
        if (army.Count == 0 || _net.State != NetSession.Phase.InMatch)
            return false;

        Say($"{Role}: {army.Count} units advance.");
        // Homes 200 apart give a goal 110 from one's own and 90 from the other, so the two armies
        // have to cross each other's way.
        _game.Director.IssueMove(army, Vector3.Lerp(_game.HomeOf(_game.LocalTeam), _game.HomeOf(_game.RemoteTeam), 0.55f));
        return true;
    }

    /// <summary>
    /// The steps build on each other: power plants and yard are put up finished, without an order
    /// through the Director, then the power is charged, and only then is the barrage ordered.
    /// </summary>
    private IEnumerator Strike()
    {
        Team side = _game.LocalTeam;
        Vector3 home = _game.HomeOf(side);
        // The three plants stand at -36, -22 and -8 along x, clear of the yard at 30.
        for (int i = 0; i < 3; i++)
            _game.Buildings.Place(BuildingKind.PowerPlant, side, home + new Vector3(-36f + 14f * i, 0f, -44f), yaw: 0f, instant: true);
        _game.Buildings.Place(BuildingKind.OrdnanceYard, side, home + new Vector3(30f, 0f, -48f), yaw: 0f, instant: true);
        yield return Wait.Seconds(0.5f);

        _game.Powers.ChargeFully(side);
        _game.Director.IssueBarrage(_game.HomeOf(_game.RemoteTeam));
        Say($"host: called a barrage on the other yard (yard {_game.Powers.HasYard(side)}).");
    }

    // ---- after it

    /// <summary>"-dvkRematch", to be given to both: the host wins, both read their result, return to the room and play again.</summary>
    private IEnumerator PlayAgain()
    {
        // Only the host destroys the other side; the client just waits for the match to end.
        if (IsHost)
            WipeOut(_game.RemoteTeam);
        yield return Wait.For(() => _net.State == NetSession.Phase.InRoom, RematchSeconds);
        _game.Booking.Continue();
        Say($"{Role}: match over, now in {ScreenName}.");
        yield return Wait.Seconds(ReadingSeconds);
        // Each end readies its own seat, the host included, before the host waits for AllReady.
        _net.RequestRoomChange(NetRoomAction.Ready, _net.LocalSeat, 1);
        if (IsHost)
        {
            yield return Wait.For(_net.Room.AllReady, ReadySeconds);
            _net.StartMatch();
        }

        // The state alone isn't enough, since a client's units come only with the snapshots.
        yield return Wait.For(() => _net.State == NetSession.Phase.InMatch && _game.Units.AliveCount(_game.LocalTeam) > 0, RematchSeconds);
        Say($"{Role}: playing again with {_game.Units.AliveCount(_game.LocalTeam)} units.");
    }

    private void WipeOut(Team side)
    {
        // Loops over a copy, so that units or buildings that leave their list on dying can't
        // disturb it.
        foreach (UnitController unit in _game.Units.Of(side).ToArray())
            unit.Health.Kill(null);
        foreach (BuildingController building in _game.Buildings.Of(side).ToArray())
            building.ApplyDamage(float.MaxValue, null);
    }

    /// <summary>Whether a host can close his room and open another one.</summary>
    private IEnumerator Rehost()
    {
        // Ends the round before leaving, then opens a room and leaves that too. The outcome is
        // only logged and doesn't change the exit code.
        _game.EndRound("the test is closing the room", quiet: true);
        _net.Leave();
        yield return Wait.Seconds(1.5f);

        Say($"rehost: after leaving, state is {_net.State}, mirroring {_game.IsMirror}, side {_game.LocalTeam}.");
        bool opened = _net.HostRoom();
        yield return Wait.Seconds(1.5f);

        Say($"rehost: opened={opened}, state={_net.State}, seats={_net.PlayerCount}/{_net.SeatCount}, status '{_net.Status}'.");
        _net.Leave();
        yield return Wait.Seconds(0.5f);
        Say($"rehost: closed again, state {_net.State}.");
    }

    private static string Role => IsHost ? "host" : "client";

    private static void Say(string line) => Log.Info("[Drovnik] MP " + line);
}

/*
 * Wraps the callbacks of IEosApi into sign-in, hosting, searching and joining, and tells the
 * outcome through State, Status, LastFailure and the caller's callback. Login has to succeed
 * first, as CanAsk turns away hosting, searching and joining without a user id. Hosting creates a
 * lobby and then labels it with a code; joining searches by code and then enters. LeaveLobby
 * raises _operation, and the lobby callbacks compare it with the number they started with to learn
 * whether they were overtaken. Codes also steer quick matches: a search picks the lowest, and a
 * host may have to move below those he passed over.
 */
using System.Diagnostics.CodeAnalysis;
using Drovnik.Lobby;

namespace Drovnik;

/// <summary>
/// Signs the player in, and keeps the one lobby that he is in. What overtakes an operation (the next one, or
/// <see cref="LeaveLobby"/>) ends it: it gets no answer, and a lobby that it still opens or joins is left at once.
/// </summary>
public sealed class EosOnline : IOnlineServices
{
    /// <summary>Signs in as somebody new, for tests with one machine.</summary>
    public const string FreshIdOption = "-dvkEosFreshId";

    private const string Bucket = "drovnik:1", QuickMode = LobbyWire.QuickMode, RoomMode = "ROOM";
    private const int CodeLength = 6, LongestName = 32;
    /// <summary>
    /// Codes have six digits throughout this range, so their order as text, which FindQuick uses,
    /// is the same as their order as numbers, which CodeEnd uses.
    /// </summary>
    private const int LowestCode = 100_000, HighestCode = 999_999, CodeStep = 1000;
    /// <summary>
    /// Multiplied by the number of hosts already left out plus one: the first is left out for 30
    /// seconds, a third beside two others for 90.
    /// </summary>
    private const double PassOverSeconds = 30;

    /// <summary>First codes are drawn from here up, so that there is always room below them.</summary>
    private const int LowestFirstCode = 500_000;

    private readonly IEosApi? _api;

    /// <summary>Hosts who couldn't be reached, by public id: until when searches leave them out, and the codes of their rooms.</summary>
    private readonly Dictionary<string, (double Until, string Code)> _passedOver = [];

    /// <summary>Everybody who waits for the sign-in that is under way; null when none is.</summary>
    private Action<bool>? _signedIn;

    /// <summary>The one that the player is in or enters.</summary>
    private string? _lobby;
    /// <summary>
    /// Decides how LeaveLobby parts from the lobby: an owner destroys it, a guest just leaves it.
    /// </summary>
    private bool _owner;
    /// <summary>
    /// Kept, like the mode, because KeepLobby may have to create the lobby once more.
    /// </summary>
    private int _seats;
    private string _mode = "";

    /// <summary>Counts the operations on lobbies.</summary>
    private int _operation;

    /// <param name="api">Null where online play is not set up.</param>
    public EosOnline(IEosApi? api)
    {
        // Here _api stays null even if one was passed in, so Configured is false and Login fails
        // with this status as its reason.
        if (Device.IsPhone && Device.PointerBytes == 4)
            Status = "ONLINE PLAY NEEDS A 64-BIT PHONE  ·  LAN AND SKIRMISH WORK";
        else if (api == null)
            Status = "ONLINE PLAY IS NOT SET UP IN THIS BUILD";
        else
            (_api, State, Status) = (api, OnlineState.Idle, "ONLINE READY TO SIGN IN");
    }

    [MemberNotNullWhen(true, nameof(_api))]
    public bool Configured => _api != null;
    public OnlineState State { get; private set; }
    public string Status { get; private set; }
    public string LocalUserId { get; private set; } = "";
    public string LobbyCode { get; private set; } = "";
    public JoinFailure LastFailure { get; private set; }

    // ---- signing in

    public void Login(string displayName, Action<bool> done)
    {
        if (LocalUserId.Length > 0)
        {
            done(true);
            return;
        }

        // Must be read before the callback is added. A second caller during a sign-in just joins
        // those who wait, and one answer goes to them all.
        bool underWay = _signedIn != null;
        _signedIn += done;
        if (underWay)
            return;
        if (!Configured)
        {
            EndSignIn(Status);
            return;
        }

        (State, Status) = (OnlineState.Starting, "STARTING ONLINE SERVICES");
        string name = displayName.Length == 0 ? "COMMANDER" : displayName[..Math.Min(displayName.Length, LongestName)];
        if (!CommandLine.Has(FreshIdOption))
        {
            CreateDeviceId(_api, name);
            return;
        }

        // The result is only logged: a new id is asked for whether or not there was one to delete.
        _api.DeleteDeviceId(result =>
        {
            Log.Info($"[Drovnik] EOS: device id reset for a fresh test identity ({result})");
            CreateDeviceId(_api, name);
        });
    }

    private void CreateDeviceId(IEosApi api, string name) => api.CreateDeviceId(Device.Model, result =>
    {
        // DuplicateNotAllowed means that the device already has an id from an earlier start, which
        // serves as well as a new one.
        if (result is EosResult.NoConnection or EosResult.TimedOut)
            EndSignIn("ONLINE SERVICES FAILED TO START  ·  " + result);
        else if (result is not (EosResult.Success or EosResult.DuplicateNotAllowed))
            EndSignIn("COULD NOT CREATE A DEVICE ID  ·  " + result);
        else
            Authenticate(api, name);
    });

    private void Authenticate(IEosApi api, string name)
    {
        (State, Status) = (OnlineState.LoggingIn, "SIGNING IN");
        api.Login(name, (result, text) =>
        {
            // With InvalidUser the text is no user id but the token from which a new user can be
            // created. Without a token the result goes to TakeUser as a plain failure.
            if (result == EosResult.InvalidUser && text != null)
                api.CreateUser(text, (created, user) => TakeUser(created, user, "COULD NOT CREATE AN ONLINE PLAYER  ·  "));
            else
                TakeUser(result, text, "SIGN-IN FAILED  ·  ");
        });
    }

    private void TakeUser(EosResult result, string? user, string failure)
    {
        if (result != EosResult.Success || string.IsNullOrEmpty(user))
        {
            EndSignIn(failure + result);
            return;
        }

        (LocalUserId, State, Status) = (user, OnlineState.Ready, "SIGNED IN");
        Log.Info("[Drovnik] EOS signed in as " + user);
        EndSignIn(null);
    }

    private void EndSignIn(string? failure)
    {
        if (failure != null)
            Note(failure, JoinFailure.Network);
        // Emptied before anybody is told, so that a callback that calls Login again after a
        // failure starts a new sign-in instead of waiting for the one that has just ended.
        Action<bool>? told = _signedIn;
        _signedIn = null;
        told?.Invoke(failure == null);
    }

    // ---- the own lobby

    public void HostLobby(int seats, bool quick, Action<bool, string?> done)
    {
        if (!CanAsk(done))
            return;

        // Has to come before the new State: LeaveLobby would take CreatingLobby for the old
        // operation's and set it back to Ready.
        LeaveLobby();
        (State, Status) = (OnlineState.CreatingLobby, "OPENING AN ONLINE ROOM");
        (_seats, _mode) = (Math.Clamp(seats, 2, 16), quick ? QuickMode : RoomMode);
        Create(_api, created =>
        {
            if (created == EosResult.Success)
                Label(_api, NewCode(), TakeLabel);
            else
                Fail("COULD NOT OPEN AN ONLINE ROOM  ·  " + created, done);
        });

        void TakeLabel(EosResult result)
        {
            if (result != EosResult.Success)
            {
                LeaveLobby();
                Fail("COULD NOT LABEL THE ROOM  ·  " + result, done);
                return;
            }

            State = OnlineState.InLobby;
            Log.Info($"[Drovnik] EOS lobby {_lobby} open with code {LobbyCode}");
            done(true, LobbyCode);
        }
    }

    public void KeepLobby(Action<bool, string?> done)
    {
        if (!_owner || LobbyCode.Length == 0 || _api is not { } api)
            return;

        // Labels the lobby again, normally with the code it has. A quick host whose code isn't
        // below CodeEnd moves to a lower one. Parsing holds because an owner's code comes from
        // NewCode.
        Label(api, int.Parse(LobbyCode) < CodeEnd ? LobbyCode : NewCode(), result =>
        {
            // The service no longer knows the lobby. A new one is opened under the old code, so
            // that those who were given it can still find the room.
            if (result == EosResult.NotFound)
                Create(api, OpenAgain);
            else
                Tell(result);
        });

        void OpenAgain(EosResult created)
        {
            if (created == EosResult.Success)
                Label(api, LobbyCode, Tell);
            else
                Tell(created);
        }

        void Tell(EosResult result) => done(result == EosResult.Success, LobbyCode);
    }

    public void CloseToQuick()
    {
        if (_owner && LobbyCode.Length > 0 && _api is { } api)
        {
            // FindQuick asks for the quick mode and so stops finding the lobby, while its code
            // still works for joining. The answer isn't awaited; KeepLobby sends the same mode
            // again.
            _mode = RoomMode;
            Label(api, LobbyCode, static _ => { });
        }
    }

    private void Create(IEosApi api, Action<EosResult> done)
    {
        int operation = _operation;
        api.CreateLobby(Bucket, _seats, (result, lobby) =>
        {
            bool created = result == EosResult.Success && lobby != null;
            if (operation != _operation)
            {
                if (created)
                    api.DestroyLobby(lobby!);
                return;
            }

            // Set before the caller hears of it, because Label, which follows, reads _lobby.
            if (created)
                (_lobby, _owner) = (lobby, true);
            done(result);
        });
    }

    /// <summary>
    /// The own code is below it. Who waits for any opponent only goes to lower codes than his own, and those whom this player
    /// passes over may still reach him.
    /// </summary>
    private int CodeEnd =>
        _mode == QuickMode && int.TryParse(_passedOver.Values.Min(host => host.Code), out int lowest) && lowest >= LowestCode + CodeStep ? lowest : HighestCode + 1;

    private string NewCode()
    {
        // The end is exclusive. If a quick host passes over rooms 640000 and 712345, CodeEnd is
        // 640000 and the draw is from 639000 to 639999. Without such a bound it is from 500000 to
        // 999999. A lowest code under 101000 sets no bound, since a whole step below it would
        // leave the six-digit range.
        int end = CodeEnd;
        return Random.Shared.Next(end > HighestCode ? LowestFirstCode : end - CodeStep, end).ToString();
    }

    /// <param name="code">Another one is drawn where some other room has it.</param>
    private void Label(IEosApi api, string code, Action<EosResult> done)
    {
        int operation = _operation;
        api.LabelLobby(_lobby!, code, _mode, result =>
        {
            if (operation != _operation)
                return;

            // Repeats with a fresh code until one is free or something else goes wrong. LobbyCode
            // changes only on success, so callers should read it afterwards and not rely on the
            // code they asked for.
            if (result == EosResult.DuplicateNotAllowed)
            {
                Label(api, NewCode(), done);
                return;
            }

            if (result == EosResult.Success)
                (LobbyCode, Status) = (code, "ONLINE ROOM OPEN  ·  CODE " + code);
            done(result);
        });
    }

    public void LeaveLobby()
    {
        // Raised even without a lobby, since a search or a creation may be under way that has none
        // yet.
        _operation++;
        if (_lobby != null && _owner)
            _api?.DestroyLobby(_lobby);
        else if (_lobby != null)
            _api?.LeaveLobby(_lobby);

        (_lobby, _owner, LobbyCode) = (null, false, "");
        // Failed is left alone so that its reason can still be read, and so are the states of
        // signing in, which doesn't depend on lobbies.
        if (State is OnlineState.CreatingLobby or OnlineState.Searching or OnlineState.Joining or OnlineState.InLobby)
            (State, Status) = (OnlineState.Ready, "SIGNED IN");
    }

    // ---- those of others

    public void FindQuick(Action<bool, string?> done)
    {
        if (!CanAsk(done))
            return;

        // Touches neither State nor _operation, so a player can search while his own lobby stays
        // open.
        _api.FindLobbies(new EosSearch(Bucket, 10, Mode: QuickMode, MinSlots: 1), (_, found) =>
        {
            RenewPassedOver(found);
            // The lowest code wins, so that players who see the same rooms head for the same host.
            // If nothing is left, Min gives null and the answer is false.
            string? code = found
                .Where(lobby => lobby.Owner.Length > 0 && lobby.Owner != LocalUserId && lobby.Code.Length > 0)
                .Where(lobby => !_passedOver.ContainsKey(lobby.Owner))
                .Select(lobby => lobby.Code)
                .Min(StringComparer.Ordinal);
            done(code != null, code);
        });
    }

    private void RenewPassedOver(IReadOnlyList<EosLobby> found)
    {
        // A Dictionary in current .NET lets entries be removed and existing keys be overwritten
        // during its enumeration; adding a key here would throw.
        foreach ((string host, (double until, string code)) in _passedOver)
        {
            if (until <= Time.UnscaledNow)
                _passedOver.Remove(host);
            else
                _passedOver[host] = (until, found.FirstOrDefault(lobby => lobby.Owner == host)?.Code ?? code);
        }
    }

    /// <summary>The more there are, the longer each is left out: nobody can join a player while he tries one host after the other.</summary>
    public void PassOver(string host) => _passedOver[host] = (Time.UnscaledNow + PassOverSeconds * (_passedOver.Count + 1), LobbyCode);

    public void JoinLobby(string code, Action<bool, string?> done)
    {
        if (!CanAsk(done))
            return;

        code = code.Trim();
        // Checked before LeaveLobby, so that a code of the wrong length doesn't cost the player
        // the lobby he is in.
        if (code.Length != CodeLength)
        {
            Fail("A ROOM CODE IS SIX DIGITS", done, JoinFailure.NotFound);
            return;
        }

        LeaveLobby();
        (State, Status) = (OnlineState.Searching, "LOOKING FOR ROOM " + code);
        // Read after LeaveLobby has raised it; taken earlier, it would make this search look
        // overtaken by its own start.
        int operation = _operation;
        _api.FindLobbies(new EosSearch(Bucket, 5, Code: code), (result, found) =>
        {
            if (operation != _operation)
                return;

            // NotFound passes on to the empty list below, so that the player reads that there is
            // no such room and not that the search failed.
            if (result is not (EosResult.Success or EosResult.NotFound))
                Fail("SEARCH FAILED  ·  " + result, done);
            else if (found.Count == 0)
                Fail("NO ROOM WITH CODE " + code, done, JoinFailure.NotFound);
            else if (found[0].Owner.Length == 0)
                Fail("THE ROOM HAS NO HOST", done, JoinFailure.NotFound);
            else if (found[0].Owner == LocalUserId)
                Fail("THAT IS YOUR OWN ROOM  ·  JOIN FROM ANOTHER DEVICE", done, JoinFailure.OwnRoom);
            else
                Enter(_api, found[0], code, done);
        });
    }

    private void Enter(IEosApi api, EosLobby lobby, string code, Action<bool, string?> done)
    {
        (_lobby, State, Status) = (lobby.Id, OnlineState.Joining, "JOINING ROOM " + code);
        // The lobby id is already set while the answer is pending, so LeaveLobby can withdraw from
        // a join that is still under way.
        int operation = _operation;
        api.JoinLobby(lobby.Id, result =>
        {
            if (operation != _operation)
            {
                if (result == EosResult.Success && _lobby != lobby.Id) // he may have come back meanwhile
                    api.LeaveLobby(lobby.Id);
            }
            else if (result == EosResult.Success)
            {
                (LobbyCode, State, Status, LastFailure) = (code, OnlineState.InLobby, "IN ROOM " + code, JoinFailure.None);
                Log.Info($"[Drovnik] EOS joined lobby {lobby.Id}; host {lobby.Owner}");
                // The caller gets the host's user id here, where HostLobby and FindQuick give a
                // room code.
                done(true, lobby.Owner);
            }
            else
            {
                // The player never got in, so a later LeaveLobby must not try to leave this lobby.
                _lobby = null;
                if (result is EosResult.LobbyTooManyPlayers or EosResult.LobbyLobbyAlreadyExists)
                    Fail("THAT ROOM IS FULL", done, JoinFailure.Full);
                else
                    Fail("COULD NOT JOIN  ·  " + result, done);
            }
        });
    }

    // ---- failing

    [MemberNotNullWhen(true, nameof(_api))]
    private bool CanAsk(Action<bool, string?> done)
    {
        // On false the callback has already been answered, so callers just return.
        if (Configured && LocalUserId.Length > 0)
            return true;
        Fail("NOT SIGNED IN", done);
        return false;
    }

    private void Fail(string why, Action<bool, string?> done, JoinFailure reason = JoinFailure.Network)
    {
        // Noted first, so that the callback finds the new State, Status and LastFailure when it
        // runs.
        Note(why, reason);
        done(false, null);
    }

    private void Note(string failure, JoinFailure reason)
    {
        (Status, State, LastFailure) = (failure, OnlineState.Failed, reason);
        Log.Warning("[Drovnik] EOS: " + failure);
    }
}

using System.Collections;

namespace Drovnik;

/// <summary>
/// Tries the online service without playing: one process opens a room with "-dvkEosHost" and keeps it for "-dvkRun"
/// seconds, another joins it with "-dvkEosJoin" and its code. Each tells in a line with "EOS TEST RESULT" how it went.
/// </summary>
public sealed class DevOnlineTest : Component
{
    /// <summary>And <see cref="DevNetTest"/>'s "-dvkRun".</summary>
    public static readonly string[] Options = ["-dvkEosHost", "-dvkEosJoin"];

    private const float AnswerSeconds = 40f;

    private NetSession _net = null!;

    /// <summary>Of the service, to the wish for a room; null until it comes.</summary>
    private bool? _answer;

    private static bool IsHost => CommandLine.Has("-dvkEosHost");

    public static bool Requested => IsHost || CommandLine.Value("-dvkEosJoin") != null;

    protected override void Created()
    {
        if (Owner.Get<GameBootstrap>() is not { Net: { } net })
            return;

        _net = net;
        Run(Try(), onError: _ => Host.Quit(1));
    }

    private IEnumerator Try()
    {
        yield return Wait.Seconds(1f);
        Say($"configured {_net.Online.Configured}");
        yield return IsHost ? HostRoom() : JoinRoom(CommandLine.Value("-dvkEosJoin")!);
        _net.Leave();
        yield return Wait.Seconds(1f);
        Host.Quit();
    }

    private IEnumerator HostRoom()
    {
        _net.HostOnline(success => _answer = success);
        yield return Wait.For(() => _answer != null, AnswerSeconds);
        if (_answer != true)
        {
            Say("HOST FAILED  ·  " + _net.Status);
            SayResult(false, "host " + _net.Status);
            yield break;
        }

        string code = _net.Online.LobbyCode;
        Say($"HOSTING  ·  CODE {code}  ·  user {_net.Online.LocalUserId}");
        double until = Time.UnscaledNow + (CommandLine.Number("-dvkRun") ?? 120f);
        int players = 0, peak = 0;
        while (Time.UnscaledNow < until)
        {
            players = _net.PlayerCount;
            peak = Math.Max(peak, players);
            Say($"room has {players} player(s)");
            yield return Wait.For(() => _net.PlayerCount != players, (float)(until - Time.UnscaledNow)); // a guest may stay but a moment
        }

        SayResult(true, $"host code {code}, peak players {peak}");
    }

    private IEnumerator JoinRoom(string code)
    {
        _net.JoinOnline(code, success => _answer = success);
        yield return Wait.For(() => _answer != null, AnswerSeconds);
        if (_answer != true)
        {
            Say("JOIN STOPPED  ·  " + _net.Status);
            SayResult(false, _net.Status);
            yield break;
        }

        Say("LOBBY JOINED  ·  connecting over P2P");
        yield return Wait.For(() => _net.LocalSeat >= 0 || !_net.IsActive, AnswerSeconds);
        SayResult(_net.LocalSeat >= 0, $"seat {_net.LocalSeat}  ·  {_net.Status}");
    }

    private static void Say(string line) => Log.Info("[Drovnik] EOS TEST " + line);

    private static void SayResult(bool ok, string detail) => Say($"RESULT {(ok ? "OK" : "FAILED")}  ·  {detail}");
}

using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Drovnik.Lobby;
using LiteNetLib;

namespace Drovnik;

/// <summary>
/// The game's own lobby service, at a host that the player names. It needs no accounts: whoever knows a secret is the player of that secret.
/// It lasts as long as the player's settings, so that who starts the game again still has his place in a room.
/// </summary>
public sealed class LobbyService : IEosApi
{
    private sealed record Question(byte[] Body, double Until, Action<LobbyAnswer, EosResult> Done);

    private const string SecretKey = "Dvk.OnlineSecret";

    private readonly string _host;
    private readonly ushort _port;
    private readonly UdpSocket _socket;

    /// <summary>Those without an answer, in the order of asking, which is also the order of the answers.</summary>
    private readonly Queue<Question> _questions = new();

    /// <summary>What can be answered without the service waits here for the next <see cref="Poll"/>.</summary>
    private readonly Queue<Action> _answers = new();
    private Task<IPAddress[]>? _lookup;
    private NetPeer? _line;
    private string _secret = "", _lobby = "";

    public LobbyService(string host) : this(host, LobbyWire.Port) { }

    public LobbyService(string host, ushort port)
    {
        (_host, _port) = (host, port);
        EventBasedNetListener listener = new();
        listener.PeerConnectedEvent += peer => { if (peer == _line) SendAll(); };
        listener.PeerDisconnectedEvent += (peer, info) => { if (peer == _line) LoseLine(peer, info); };
        listener.NetworkReceiveEvent += (peer, reader, _, _) => { if (peer == _line) Receive(reader.GetRemainingBytesSpan()); };
        _socket = new UdpSocket(listener) { AutoRecycle = true, IPv6Enabled = false };
    }

    /// <summary>How long a question waits, for the connection and the answer together.</summary>
    public double AnswerSeconds { get; init; } = 10;

    /// <summary>Null until the service was first called.</summary>
    internal IPEndPoint? Address { get; private set; }

    public void Poll()
    {
        while (_answers.TryDequeue(out Action? answer))
            answer();
        if (_questions.Count > 0 && _line == null)
            Call();
        _socket.PollEvents();
        if (_questions.TryPeek(out Question? oldest) && Time.SinceStart > oldest.Until)
            HangUp(EosResult.TimedOut);
    }

    public void DeleteDeviceId(Action<EosResult> done)
    {
        _secret = "";
        Preferences.Remove(SecretKey);
        _answers.Enqueue(() => done(EosResult.Success));
    }

    public void CreateDeviceId(string model, Action<EosResult> done)
    {
        if (_secret.Length == 0)
            _secret = Preferences.GetText(SecretKey);
        EosResult result = _secret.Length > 0 ? EosResult.DuplicateNotAllowed : EosResult.Success;
        if (result == EosResult.Success)
        {
            _secret = NewSecret();
            Preferences.Set(SecretKey, _secret);
            Preferences.Save();
        }

        _answers.Enqueue(() => done(result));
    }

    public void Login(string displayName, Action<EosResult, string?> done) =>
        Ask(new LobbyRequest(LobbyTopic.Login), (answer, result) => done(result, answer.Text));

    /// <summary>The service knows every player who has a secret.</summary>
    public void CreateUser(string token, Action<EosResult, string?> done) => Login("", done);

    public void CreateLobby(string bucket, int members, Action<EosResult, string?> done) =>
        Ask(new LobbyRequest(LobbyTopic.Open, Bucket: bucket, Seats: members), (answer, result) => done(result, answer.Text));

    public void LabelLobby(string lobby, string code, string mode, Action<EosResult> done) =>
        Ask(new LobbyRequest(LobbyTopic.Label, lobby, Code: code, Mode: mode), (_, result) => done(result));

    public void FindLobbies(EosSearch search, Action<EosResult, IReadOnlyList<EosLobby>> done) =>
        Ask(new LobbyRequest(LobbyTopic.Find, "", search.Bucket, search.Code, search.Mode, search.MinSlots),
            (answer, result) => done(result, [.. (answer.Rooms ?? []).Take(search.MaxResults).Select(room => new EosLobby(room.Id, room.Host, room.Code))]));

    public void JoinLobby(string lobby, Action<EosResult> done) => Ask(new LobbyRequest(LobbyTopic.Join, lobby), (_, result) =>
    {
        if (result == EosResult.Success)
            _lobby = lobby;
        done(result);
    });

    public void LeaveLobby(string lobby)
    {
        if (_lobby == lobby)
            _lobby = "";
        Ask(new LobbyRequest(LobbyTopic.Leave, lobby), static (_, _) => { });
    }

    /// <summary>A room ends when its host leaves.</summary>
    public void DestroyLobby(string lobby) => LeaveLobby(lobby);

    public INetTransport NewTransport() => new OnlineTransport(this);

    /// <summary>The service knows by it that the game has ended, and not just its connection.</summary>
    public void Dispose() => _socket.Stop(true);

    /// <summary>Takes the place in the lobby again, which a guest loses who was cut off for long.</summary>
    internal void RenewPlace()
    {
        if (_lobby.Length > 0)
            Ask(new LobbyRequest(LobbyTopic.Join, _lobby), static (_, _) => { });
    }

    /// <summary>Connects a socket to the service. All of a player's sockets have his secret.</summary>
    /// <param name="address">Of a socket that hosts or joins, as the key: see <see cref="LobbyHello"/>.</param>
    internal NetPeer Call(NetManager socket, string address = "", string key = "") =>
        Call(socket, new LobbyHello(_secret, address, key, LobbyHello.Current));

    /// <summary>The service refuses each socket at first, with a word that it wants to hear from it.</summary>
    /// <returns>The new connection; null when the old one ended for another reason.</returns>
    internal NetPeer? CallAgain(NetPeer ended, DisconnectInfo info)
    {
        LobbyHello hello = (LobbyHello)ended.Tag;
        return info.AdditionalData?.GetRemainingBytes() is { Length: LobbyHello.WordBytes } word && !word.AsSpan().SequenceEqual(hello.Word)
            ? Call((NetManager)ended.NetManager, hello with { Word = word })
            : null;
    }

    internal static string NewSecret() => RandomNumberGenerator.GetHexString(32);

    private void Ask(LobbyRequest request, Action<LobbyAnswer, EosResult> done)
    {
        Question question = new(LobbyWire.Write(request), Time.SinceStart + AnswerSeconds, done);
        _questions.Enqueue(question);
        if (_line is { ConnectionState: ConnectionState.Connected })
            _line.Send(question.Body, DeliveryMethod.ReliableOrdered);
    }

    /// <summary>Looking up the host's address can take seconds, and happens beside the game.</summary>
    private void Call()
    {
        _lookup ??= Task.Run(() => Dns.GetHostAddresses(_host, AddressFamily.InterNetwork));
        if (!_lookup.IsCompleted)
            return;
        if (_lookup is { IsCompletedSuccessfully: true, Result: [IPAddress address, ..] } && (_socket.IsRunning || _socket.Open()))
        {
            Address = new IPEndPoint(address, _port);
            _line = Call(_socket);
        }
        else
        {
            HangUp(EosResult.NoConnection);
        }
    }

    private NetPeer Call(NetManager socket, LobbyHello hello)
    {
        NetPeer line = socket.Connect(Address, LobbyWire.Write(hello));
        line.Tag = hello;
        return line;
    }

    private void LoseLine(NetPeer line, DisconnectInfo info)
    {
        _line = CallAgain(line, info);
        if (_line == null)
            HangUp(EosResult.NoConnection);
    }

    private void SendAll()
    {
        foreach (Question question in _questions)
            _line!.Send(question.Body, DeliveryMethod.ReliableOrdered);
    }

    private void Receive(ReadOnlySpan<byte> body)
    {
        if (LobbyWire.Read<LobbyAnswer>(body) is { } answer && _questions.TryDequeue(out Question? question))
            question.Done(answer, Meaning(answer.Result));
        else
            HangUp(EosResult.NoConnection);
    }

    /// <summary>Whatever is still open fails; the next question calls again, perhaps at a new address.</summary>
    private void HangUp(EosResult why)
    {
        NetPeer? line = _line;
        (_line, _lookup) = (null, null);
        line?.Disconnect();
        Question[] open = [.. _questions];
        _questions.Clear();
        foreach (Question question in open)
            question.Done(new LobbyAnswer(LobbyResult.NotFound), why);
    }

    private static EosResult Meaning(LobbyResult result) => result switch
    {
        LobbyResult.Done => EosResult.Success,
        LobbyResult.Full => EosResult.LobbyTooManyPlayers,
        LobbyResult.CodeTaken => EosResult.DuplicateNotAllowed,
        LobbyResult.TooMuch => EosResult.TooManyRequests,
        _ => EosResult.NotFound,
    };
}

/*
 * Tests the lobby service over real sockets on the loopback: LobbyService players open, label,
 * find and join rooms on one LobbyServer, and the transports that they hand out then link host and
 * guest. Poll moves the server, the players and the transports on, and Answer polls until a
 * question's callback has come, so SignIn, Open and Find read like plain calls. Some tests drive
 * Rooms directly and set its time themselves. The others speak to the server as strangers, by
 * LiteNetLib or bare UDP, to check its limits and its handling of malformed input.
 */
using System.Net;
using System.Net.Sockets;
using Drovnik.Lobby;
using LiteNetLib;

namespace Drovnik.Tests;

public sealed class LobbyServiceTests : IDisposable
{
    private const string Bucket = "tests";

    /// <summary>It must fit into one packet.</summary>
    private const int LongestAnswer = 1190;

    private readonly DataFolder _data = new();
    private readonly LobbyServer _server = new();
    /// <summary>
    /// Poll moves on whoever is listed here, so a player has to be added before his first question,
    /// or Answer would wait for a callback that nobody fetches.
    /// </summary>
    private readonly List<LobbyService> _players = [];
    private readonly List<(INetTransport Transport, NetEar NetEar)> _transports = [];

    public LobbyServiceTests() => Assert.True(_server.Start(0));

    /// <summary>
    /// Transports go before the players who made them. One test has disposed of the server by now
    /// and another of a player, so both must bear a second Dispose, and a Poll after the first.
    /// </summary>
    public void Dispose()
    {
        foreach ((INetTransport transport, _) in _transports)
            transport.Dispose();
        foreach (LobbyService player in _players)
            player.Dispose();
        _server.Dispose();
        _data.Dispose();
    }

    [Fact]
    public void Two_players_find_each_other_and_play_without_the_service()
    {
        (LobbyService host, string hostId) = SignIn();
        (LobbyService guest, string guestId) = SignIn();
        (LobbyService third, _) = SignIn();
        Assert.NotEqual(hostId, guestId);

        string room = Open(host, "123456");
        Assert.Equal([new EosLobby(room, hostId, "123456")], Find(guest, "123456"));
        Assert.Empty(Find(guest, "654321"));
        Assert.Equal(EosResult.NotFound, Answer<EosResult>(done => guest.JoinLobby("nowhere", done)));
        Assert.Equal(EosResult.Success, Answer<EosResult>(done => guest.JoinLobby(room, done)));
        Assert.Equal(EosResult.Success, Answer<EosResult>(done => guest.JoinLobby(room, done)));
        Assert.Equal(EosResult.LobbyTooManyPlayers, Answer<EosResult>(done => third.JoinLobby(room, done)));

        (INetTransport hosting, NetEar hostEar) = NewTransport(host);
        (INetTransport joining, NetEar guestEar) = NewTransport(guest);
        (INetTransport intruding, NetEar thirdEar) = NewTransport(third);
        intruding.ConnectSeconds = 1.5f;
        Assert.True(hosting.StartServer(0));
        Assert.True(joining.StartClient(hostId, 0));
        Assert.True(intruding.StartClient(hostId, 0));
        Until(() => joining.ClientId >= 0 && hosting.Clients.Count == 1, Poll);

        // From here on the service is gone, so the two greetings can arrive only if host and guest
        // are linked without it.
        _server.Dispose();
        joining.SendToHost(NetChannel.Reliable, "hello"u8);
        hosting.Send(hosting.Clients[0], NetChannel.Unreliable, "welcome"u8);
        Until(() => hostEar.Heard.Count > 1 && guestEar.Heard.Count > 1 && thirdEar.Heard.Count > 0, Poll);
        // The whole lists are compared, so the intruder must have left no trace at the host. The
        // guest hears the host as sender -1, the host hears him under his id in Clients.
        Assert.Equal(["server up", $"{hosting.Clients[0]}: hello"], hostEar.Heard);
        Assert.Equal(["connected", "-1: welcome"], guestEar.Heard);
        Assert.Equal(["disconnected"], thirdEar.Heard);
    }

    [Fact]
    public void A_room_has_a_code_of_its_own_and_closes_with_its_host()
    {
        (LobbyService host, _) = SignIn();
        (LobbyService other, _) = SignIn();
        string room = Open(host, "222222"), second = Open(other, "333333");
        // A code in use is refused to a second room, and another player's room is answered as if
        // it didn't exist. The searches that follow show that neither attempt changed a label.
        Assert.Equal(EosResult.DuplicateNotAllowed, Answer<EosResult>(done => other.LabelLobby(second, "222222", "ROOM", done)));
        Assert.Equal(EosResult.NotFound, Answer<EosResult>(done => other.LabelLobby(room, "444444", "ROOM", done)));
        Assert.Equal([room, second], [Assert.Single(Find(other, "222222")).Id, Assert.Single(Find(other, "333333")).Id]);

        // DestroyLobby gives no answer to wait for; the test counts on its being handled before
        // the same player's next search.
        host.DestroyLobby(room);
        Assert.Equal(["333333"], Find(host, null).Select(found => found.Code));
        other.Dispose(); // his game ends
        Until(() => Find(host, null).Count == 0, Poll);
    }

    /// <summary>Else strangers take the places of friends.</summary>
    [Fact]
    public void Without_its_code_only_a_room_for_anybody_is_found()
    {
        (LobbyService host, string hostId) = SignIn();
        (LobbyService other, _) = SignIn();
        string room = Open(host, "222222", "ROOM");
        Open(other, "333333");
        Assert.Equal(["333333"], Find(other, null).Select(found => found.Code));
        Assert.Empty(Answer<IReadOnlyList<EosLobby>>(done => other.FindLobbies(new EosSearch(Bucket, 5, Mode: "ROOM"), (_, found) => done(found))));
        Assert.Equal([new EosLobby(room, hostId, "222222")], Find(other, "222222"));
    }

    /// <summary>Else whoever opens twenty with the lowest codes, and lets nobody in, is all that anybody finds.</summary>
    [Fact]
    public void A_search_finds_the_lowest_rooms_of_ten_addresses()
    {
        Rooms rooms = new();
        for (int i = 0; i < 30; i++)
        {
            string player = $"{i:D32}", room = rooms.Open(player, i < 20 ? "home" : $"address {i}", Bucket, 2).Text;
            rooms.Label(player, room, $"{100_000 + i}", LobbyWire.QuickMode);
        }

        LobbyAnswer answer = rooms.Find("home", Bucket, null, LobbyWire.QuickMode, 1);
        // One room for each address, its lowest code, and ten at most: home gives 100000 but not
        // 100001 to 100019, then addresses 20 to 28 give 100020 to 100028. Address 29 would be the
        // eleventh.
        Assert.Equal(["100000", .. Enumerable.Range(100_020, 9).Select(code => $"{code}")], answer.Rooms!.Select(room => room.Code));
        Assert.InRange(LobbyWire.Write(answer).Length, 1, LongestAnswer);
    }

    [Fact]
    public void Who_starts_the_game_again_is_the_same_player()
    {
        (_, string id) = SignIn();
        // SignIn would delete the device id first. Here the one in the settings stays, so
        // CreateDeviceId reports a duplicate and Login leads to the same player.
        LobbyService again = new("localhost", (ushort)_server.Port);
        _players.Add(again);
        Assert.Equal(EosResult.DuplicateNotAllowed, Answer<EosResult>(done => again.CreateDeviceId("", done)));
        Assert.Equal(id, Answer<string?>(done => again.Login("", (_, id) => done(id))));
    }

    [Theory]
    [InlineData("127.0.0.1", EosResult.TimedOut)]
    [InlineData("no host at all", EosResult.NoConnection)]
    public void Every_question_is_answered_also_without_a_service(string address, EosResult expected)
    {
        LobbyService player = new(address, 9) { AnswerSeconds = 0.5 };
        _players.Add(player);
        // The result isn't checked, as it depends on whether the settings already hold a device
        // id; only that an answer comes matters.
        Answer<EosResult>(done => player.CreateDeviceId("", done));
        Assert.Equal(expected, Answer<EosResult>(done => player.Login("", (result, _) => done(result))));
        Assert.Equal(expected, Answer<EosResult>(done => player.JoinLobby("room", done)));
    }

    [Fact]
    public void Who_is_silent_loses_his_place_and_a_host_his_room_after_his_guests_have_given_up()
    {
        Rooms rooms = new();
        string room = rooms.Open("host", "home", Bucket, 2).Text;
        rooms.Label("host", room, "123456", "ROOM");
        rooms.Join("guest", "home", room);
        // With 0 as the last argument full rooms are found too, so this tells whether the room is
        // listed, not whether a seat is free.
        int Found() => rooms.Find("home", Bucket, "123456", null, 0).Rooms!.Length;
        Assert.Equal(1, Found());
        // Twenty seconds of silence hide the host's room without closing it; hearing him at 20
        // lists it again and restarts his count.
        rooms.Advance(20);
        Assert.Equal(0, Found()); // his game may have crashed
        rooms.Hear("host", 20);
        Assert.Equal(1, Found());
        // The guest was last heard when he joined at 0, so he still has his place at 29 and loses
        // it to the other at 30.
        rooms.Advance(29);
        Assert.Equal(LobbyResult.Full, rooms.Join("other", "home", room).Result);
        rooms.Advance(30);
        Assert.Equal(LobbyResult.Done, rooms.Join("other", "home", room).Result);
        // The host was last heard at 20: at 94 his room is hidden but still open to a returning
        // guest, and at 95, after 75 seconds, it is gone. The other has been silent since 30, so
        // his place is free for the guest again.
        rooms.Advance(94);
        Assert.Equal(0, Found());
        Assert.Equal(LobbyResult.Done, rooms.Join("guest", "home", room).Result);
        Assert.True(rooms.IsGuestOf("host", "guest"));
        rooms.Advance(95);
        Assert.Equal(LobbyResult.NotFound, rooms.Join("guest", "home", room).Result);
    }

    [Fact]
    public void Who_falls_silent_before_a_quick_match_makes_room_for_another()
    {
        Rooms rooms = new();
        string room = rooms.Open("host", "home", Bucket, 2).Text;
        rooms.Label("host", room, "123456", LobbyWire.QuickMode);
        rooms.Join("guest", "home", room);
        rooms.Advance(4);
        // The host is heard again, the guest is not. In a quick match his four silent seconds are
        // enough for his place to count as free, where the room labelled "ROOM" kept it for
        // thirty. The first to join takes it, the next finds the room full.
        rooms.Hear("host", 4);
        Assert.Single(rooms.Find("home", Bucket, null, LobbyWire.QuickMode, 1).Rooms!);
        Assert.Equal(LobbyResult.Done, rooms.Join("other", "home", room).Result);
        Assert.Equal(LobbyResult.Full, rooms.Join("late", "home", room).Result);
    }

    [Fact]
    public void An_address_has_its_share_of_rooms_and_searches()
    {
        Rooms rooms = new();
        LobbyResult Search(string address) => rooms.Find(address, Bucket, null, null, 0).Result;
        Assert.Equal(20, Enumerable.Range(0, 30).Count(i => rooms.Open($"player {i}", "home", Bucket, 2).Result == LobbyResult.Done));
        Assert.Equal(LobbyResult.Done, rooms.Open("neighbour", "next door", Bucket, 2).Result);
        Assert.Equal(30, Enumerable.Range(0, 40).Count(_ => Search("home") == LobbyResult.Done));
        Assert.Equal(LobbyResult.Done, Search("next door"));
        rooms.Advance(5);
        // The thirty searches were used up at 0; five seconds bring back five, one a second.
        Assert.Equal(5, Enumerable.Range(0, 40).Count(_ => Search("home") == LobbyResult.Done));
    }

    [Fact]
    public void An_address_fills_some_rooms_for_anybody_and_takes_no_friend_his_place()
    {
        Rooms rooms = new();
        // Each room gets a host and an address of its own, so the limit on opening rooms doesn't
        // interfere and just the joins from "home" add up.
        string Room(int number, string mode)
        {
            string room = rooms.Open($"host {number}", $"address {number}", Bucket, 2).Text;
            rooms.Label($"host {number}", room, $"{100_000 + number}", mode);
            return room;
        }
        Assert.Equal(40, Enumerable.Range(0, 50).Count(i => rooms.Join($"stranger {i}", "home", Room(i, LobbyWire.QuickMode)).Result == LobbyResult.Done));
        Assert.Equal(LobbyResult.Done, rooms.Join("friend", "home", Room(50, "ROOM")).Result);
        Assert.Equal(LobbyResult.Done, rooms.Join("neighbour", "next door", Room(51, LobbyWire.QuickMode)).Result);
    }

    [Fact]
    public void An_address_has_its_share_of_connections()
    {
        List<NetManager> callers = [];
        // All callers share this listener, so connected counts them together. A caller refused for
        // good leaves the list: of the 160 calls from one address ten are dropped and 150 stay.
        EventBasedNetListener listener = NewStranger(caller => callers.Remove(caller));
        int connected = 0;
        listener.PeerConnectedEvent += _ => connected++;
        for (int i = 0; i < 160; i++)
            Call("127.0.0.1");
        Until(() => callers.Count == 150 && connected == 150, PollAll);
        Call("127.0.0.2");
        Until(() => connected == 151, PollAll);

        _server.MostConnections = 152;
        // This limit is for all addresses together: 151 are in, so one of these two gets the last
        // place and the other is refused, though neither address has used up its share.
        Call("127.0.0.2");
        Call("127.0.0.3");
        Until(() => callers.Count == 152 && connected == 152, PollAll);
        callers.ForEach(caller => caller.Stop());

        void Call(string address)
        {
            callers.Add(new NetManager(listener) { IPv6Enabled = false });
            callers[^1].StartInManualMode(IPAddress.Parse(address), IPAddress.IPv6Any, 0); // without threads of its own
            Connect(callers[^1], null);
        }

        // A copy, because a refused caller is removed from the list while PollWith walks through
        // it.
        void PollAll() => PollWith([.. callers]);
    }

    [Fact]
    public void Who_asks_on_and_on_and_confirms_no_answer_is_cut_off()
    {
        bool cutOff = false;
        NetManager caller = new(NewStranger(_ => cutOff = true));
        caller.StartInManualMode(0);
        Connect(caller, null);
        Until(() => caller.FirstPeer is { Tag: not null, ConnectionState: ConnectionState.Connected }, () => PollWith(caller));

        for (int i = 0; i < 30; i++)
            caller.FirstPeer.Send(LobbyWire.Write(new LobbyRequest(LobbyTopic.Login)), DeliveryMethod.ReliableOrdered);
        caller.ManualUpdate(5); // they leave, and he listens to nothing any more
        // While the server alone is polled, its answers stay unconfirmed and it has to cut him off
        // by itself; he learns of it when he polls again.
        for (int i = 0; i < 50; i++, Thread.Sleep(5))
            _server.Poll();
        Until(() => cutOff, () => PollWith(caller));
        caller.Stop();
    }

    /// <summary>Who sends under a stranger's address would have answers sent there.</summary>
    [Fact]
    public void Only_who_hears_the_service_at_his_own_address_is_let_in()
    {
        byte[]? refusal = null;
        EventBasedNetListener listener = new();
        listener.PeerDisconnectedEvent += (_, info) => refusal = info.AdditionalData.GetRemainingBytes();
        NetManager one = new(listener), other = new(listener);
        one.Start();
        other.Start();
        // Both callers have the same address and differ by their port. The other is given his own
        // word again even when he brings the first one's, so a word is of no use from another
        // port.
        byte[] first = WordFor(one, null), second = WordFor(other, null);
        Assert.Equal(second, WordFor(other, first));
        Assert.NotEqual(first, second);
        one.Stop();
        other.Stop();

        byte[] WordFor(NetManager caller, byte[]? word)
        {
            refusal = null;
            Connect(caller, word);
            Until(() => refusal != null, () =>
            {
                _server.Poll();
                caller.PollEvents();
            });
            return refusal!;
        }
    }

    /// <summary>Two services would go on telling each other for ever.</summary>
    [Fact]
    public void Who_says_that_he_knows_nobody_here_gets_no_answer()
    {
        using UdpClient stranger = new();
        stranger.Connect(IPAddress.Loopback, _server.Port);
        stranger.Send([15, 1]);
        stranger.Send([0]);
        IPEndPoint? sender = null;
        // Nothing polls the server here, so the answer has to come without Poll; Receive would
        // wait for it without limit.
        Assert.Equal([15], stranger.Receive(ref sender)); // to the second
    }

    [Fact]
    public void Hostile_bytes_end_their_own_connection_only()
    {
        (LobbyService player, _) = SignIn();
        IPEndPoint service = new(IPAddress.Loopback, _server.Port);
        Random random = new(1);
        byte[] Noise()
        {
            byte[] noise = new byte[random.Next(1, 200)];
            random.NextBytes(noise);
            return noise;
        }

        using UdpClient stranger = new();
        for (int i = 0; i < 640; i++)
        {
            byte[] packet = Noise();
            packet[0] = (byte)(i % 32); // every kind that the library knows
            stranger.Send(packet, service);
        }

        // A well-formed request, from which the first bodies are made by cutting, doubling or
        // padding. The rest are JSON with impossible values, broken text and noise; each has to
        // end its connection.
        byte[] request = LobbyWire.Write(new LobbyRequest(LobbyTopic.Find, "room", Bucket, "123456", "ROOM", 1));
        byte[][] bodies =
        [
            request[..^1], request[1..], [.. request, .. request], [.. request, .. new byte[600]], "null"u8.ToArray(), "[]"u8.ToArray(),
            """{"Topic":99}"""u8.ToArray(), """{"Topic":1,"Bucket":null}"""u8.ToArray(), """{"Topic":1,"Seats":1e99}"""u8.ToArray(),
            """{"Topic":4,"Room":"\ud800"}"""u8.ToArray(), [.. "{\"Topic\":4,\"Room\":\""u8, 0xff, 0xc0, .. "\"}"u8], .. Enumerable.Range(0, 50).Select(_ => Noise()),
        ];
        int ended = 0;
        byte[] body = [];
        EventBasedNetListener listener = new();
        listener.PeerConnectedEvent += peer => peer.Send(body, DeliveryMethod.ReliableOrdered);
        NetManager strangers = new(listener);
        // The tag is the key while no word is sent, and null once one is. That is the reverse of
        // NewStranger: here the end of a tagged connection leads to the second try, and that of an
        // untagged one is counted.
        void Connect(string key = "", byte[]? word = null) =>
            strangers.Connect(service, LobbyWire.Write(new LobbyHello("secret", Key: key, Version: LobbyHello.Current, Word: word))).Tag = word == null ? key : null;
        listener.PeerDisconnectedEvent += (peer, info) =>
        {
            if (peer.Tag is string key)
                Connect(key, info.AdditionalData.GetRemainingBytes());
            else
                ended++;
        };
        strangers.Start();
        foreach (byte[] next in bodies)
        {
            body = next;
            Connect();
            Until(() => ended > 0, PollAll);
            // Noise in place of the hello carries no tag, so its refusal is counted at once and
            // makes two. Each connection must end before the next, as a NetManager keeps one peer
            // for an address.
            strangers.Connect(service, Noise());
            Until(() => ended > 1, PollAll);
            ended = 0;
        }

        body = request;
        Connect(key: new string('x', 1000)); // no guest could be told it
        Until(() => ended > 0, PollAll);

        strangers.Stop();
        Assert.Empty(Find(player, null));

        void PollAll()
        {
            Poll();
            strangers.PollEvents();
        }
    }

    /// <param name="word">What the service refused him with; null at first, as his connection's tag.</param>
    private NetPeer Connect(NetManager caller, byte[]? word)
    {
        NetPeer line = caller.Connect(new IPEndPoint(IPAddress.Loopback, _server.Port), LobbyWire.Write(new LobbyHello("secret", Version: LobbyHello.Current, Word: word)));
        line.Tag = word;
        return line;
    }

    /// <summary>Says the word that the service wants to hear, and no more.</summary>
    /// <param name="lost">He was refused for good, or cut off.</param>
    private EventBasedNetListener NewStranger(Action<NetManager> lost)
    {
        EventBasedNetListener listener = new();
        listener.PeerDisconnectedEvent += (peer, info) =>
        {
            // One listener may serve many callers, so the peer tells which it was. The first
            // refusal carries the word, with which he calls again; the tag set by that makes the
            // next end final.
            NetManager caller = (NetManager)peer.NetManager;
            if (peer.Tag == null)
                Connect(caller, info.AdditionalData.GetRemainingBytes());
            else
                lost(caller);
        };
        return listener;
    }

    /// <summary>
    /// For tests that bring their own NetManagers; the players aren't polled. ManualUpdate(5) tells
    /// a caller in manual mode that five milliseconds have passed, and without it he would send
    /// nothing.
    /// </summary>
    private void PollWith(params NetManager[] callers)
    {
        _server.Poll();
        foreach (NetManager caller in callers)
        {
            caller.PollEvents();
            caller.ManualUpdate(5);
        }
    }

    private (LobbyService Player, string Id) SignIn()
    {
        LobbyService player = new("localhost", (ushort)_server.Port);
        _players.Add(player);
        // Without it CreateDeviceId would report a duplicate and Login would return the player
        // signed in before.
        player.DeleteDeviceId(static _ => { }); // all have the same settings
        Assert.Equal(EosResult.Success, Answer<EosResult>(done => player.CreateDeviceId("", done)));
        string? id = Answer<string?>(done => player.Login("", (_, id) => done(id)));
        Assert.False(string.IsNullOrEmpty(id));
        return (player, id);
    }

    private string Open(LobbyService host, string code, string mode = LobbyWire.QuickMode)
    {
        string room = Answer<string?>(done => host.CreateLobby(Bucket, 2, (_, id) => done(id)))!;
        Assert.Equal(EosResult.Success, Answer<EosResult>(done => host.LabelLobby(room, code, mode, done)));
        return room;
    }

    private IReadOnlyList<EosLobby> Find(LobbyService player, string? code, int most = 5) =>
        Answer<IReadOnlyList<EosLobby>>(done => player.FindLobbies(new EosSearch(Bucket, most, code), (_, found) => done(found)));

    private (INetTransport, NetEar) NewTransport(LobbyService player)
    {
        _transports.Add((player.NewTransport(), new NetEar()));
        return _transports[^1];
    }

    private T Answer<T>(Action<Action<T>> ask)
    {
        // A list shows an answer that is given twice in one poll. T may also be null, as with an
        // id, so the count tells that the answer has come.
        List<T> answers = [];
        ask(answers.Add);
        Assert.Empty(answers); // never before the next poll
        Until(() => answers.Count > 0, Poll);
        return Assert.Single(answers);
    }

    private void Poll()
    {
        _server.Poll();
        foreach (LobbyService player in _players)
            player.Poll();
        foreach ((INetTransport transport, NetEar ear) in _transports)
            transport.Poll(ear);
    }
}

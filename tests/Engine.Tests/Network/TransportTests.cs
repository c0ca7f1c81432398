/*
 * Checks the transports by what a NetEar hears: UdpTransport over the loopback address, and
 * MemoryTransport over a simulated network with loss and delay. Events reach an ear through Poll,
 * so the UDP tests hand Until a condition and a step that polls until it holds, while the memory
 * test advances its own clock. In the heard lines, -1 stands before what came from the host and
 * the client's number before what came from a client. Peers that crash or misbehave are played by
 * plain LiteNetLib managers or a bare UdpClient.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using LiteNetLib;

namespace Drovnik.Engine.Tests;

public sealed class TransportTests
{
    [Fact]
    public void Over_udp_everything_queued_arrives_before_the_goodbye()
    {
        using UdpTransport server = new() { MaxClients = 1 }, client = new(), late = new() { ConnectSeconds = 0.5f };
        NetEar serverEar = new(), clientEar = new(), lateEar = new();
        ushort port = FreePort();
        Assert.True(server.StartServer(port));
        Assert.True(client.StartClient("127.0.0.1", port));
        void Poll()
        {
            server.Poll(serverEar);
            client.Poll(clientEar);
            late.Poll(lateEar);
        }
        // The client must hold the only seat before the late one tries, or the late one could take
        // it.
        Until(() => client.ClientId >= 0 && server.Clients.Count == 1, Poll);
        late.StartClient("127.0.0.1", port);
        // Being turned away from a full server has to be reported, not just met with silence.
        Until(() => lateEar.Heard.Contains("disconnected"), Poll);

        client.SendToHost(NetChannel.Reliable, "hello"u8);
        // Too big for one ordinary network packet, so it has to be split and put together again,
        // and still arrive ahead of the twenty small ones.
        string big = new('x', 5000);
        server.Send(server.Clients[0], NetChannel.Reliable, Encoding.ASCII.GetBytes(big));
        for (int i = 0; i < 20; i++)
            server.Send(server.Clients[0], NetChannel.Reliable, Encoding.ASCII.GetBytes(i.ToString()));
        // Asked for while the messages above may still be on their way and without a Poll in
        // between. The goodbye must not overtake them.
        server.Disconnect(server.Clients[0]);
        Until(() => server.Clients.Count == 0 && !client.ClientRunning, Poll);
        Assert.Equal(["connected", "-1: " + big, .. Enumerable.Range(0, 20).Select(i => $"-1: {i}"), "disconnected"], clientEar.Heard);
        // The late client leaves no trace here, as it never got in.
        Assert.Equal(["server up", "0: hello", "0 left"], serverEar.Heard);

        for (int nobody = 0; nobody < 5; nobody++)
            server.Disconnect(nobody); // must not count for whoever gets the number next
        Assert.True(client.StartClient("127.0.0.1", port));
        Until(() => client.ClientId >= 0 && server.Clients.Count == 1, Poll);
        server.Send(server.Clients[0], NetChannel.Reliable, "again"u8);
        Until(() => clientEar.Heard[^1] == "-1: again", Poll);

        // A stop that was asked for is no news: it would follow the next start.
        serverEar.Heard.Clear();
        clientEar.Heard.Clear();
        client.StopClient();
        server.StopServer();
        // No Poll lies between the stops and these starts, so a leftover "0 left" or
        // "disconnected" would turn up in the lists compared below.
        Assert.True(server.StartServer(port));
        Assert.True(client.StartClient("127.0.0.1", port));
        Until(() => clientEar.Heard.Count > 0 && server.Clients.Count == 1, Poll);
        Assert.Equal(["server up"], serverEar.Heard);
        Assert.Equal(["connected"], clientEar.Heard);
    }

    [Fact]
    public void In_a_full_room_who_has_fallen_silent_makes_room()
    {
        using UdpTransport server = new() { MaxClients = 1, TimeoutSeconds = 60f }, client = new();
        NetEar serverEar = new(), clientEar = new();
        ushort port = FreePort();
        Assert.True(server.StartServer(port));
        NetManager crashed = new(new EventBasedNetListener());
        crashed.Start();
        crashed.Connect("127.0.0.1", port, "Drovnik");
        void Poll()
        {
            server.Poll(serverEar);
            client.Poll(clientEar);
        }
        Until(() => server.Clients.Count == 1, Poll);
        // Without a goodbye the server can't know that the peer is gone, and its timeout of 60
        // seconds keeps the only seat taken.
        crashed.Stop(sendDisconnectMessages: false);

        Until(() => client.ClientId >= 0, () =>
        {
            // Called again in each round, so that an attempt that is turned away doesn't end the
            // wait.
            client.StartClient("127.0.0.1", port);
            Poll();
        });
        Until(() => serverEar.Heard.Contains("0 left"), Poll);
        // The seat has changed hands: the silent peer is gone and the newcomer alone is listed.
        Assert.Equal([client.ClientId], server.Clients);
    }

    [Fact]
    public void No_stranger_fills_the_memory_with_one_message()
    {
        using UdpTransport server = new();
        NetEar ear = new();
        ushort port = FreePort();
        Assert.True(server.StartServer(port));
        NetManager stranger = new(new EventBasedNetListener());
        stranger.Start();
        NetPeer host = stranger.Connect("127.0.0.1", port, "Drovnik");
        void Poll() => server.Poll(ear);
        // Waits for both ends, since the server may list the client before the stranger's own peer
        // counts as connected.
        Until(() => server.Clients.Count == 1 && host.ConnectionState == ConnectionState.Connected, Poll);
        host.Send(new byte[20_000], DeliveryMethod.ReliableOrdered);
        // Sent on the same ordered channel after the big one. Once it is heard, the big one would
        // have been heard before it, so its absence means that it was dropped and not just slow.
        host.Send("small"u8, DeliveryMethod.ReliableOrdered);
        Until(() => ear.Heard.Count > 1, Poll);
        stranger.Stop();
        Assert.Equal(["server up", "0: small"], ear.Heard);
    }

    [Fact]
    public void A_host_that_was_started_anew_is_noticed_at_once()
    {
        using UdpTransport server = new(), client = new() { TimeoutSeconds = 60f };
        NetEar serverEar = new(), clientEar = new();
        EventBasedNetListener listener = new();
        listener.ConnectionRequestEvent += request => request.Accept();
        NetManager crashed = new(listener);
        crashed.Start();
        // Start was given no port, so the system chose one, and the new server has to take over
        // exactly this one.
        ushort port = (ushort)crashed.LocalPort;
        Assert.True(client.StartClient("127.0.0.1", port));
        Until(() => client.ClientId >= 0, () =>
        {
            crashed.PollEvents();
            client.Poll(clientEar);
        });
        // The port must be free before the server can start on it, and the client must not be told
        // of the end.
        crashed.Stop(sendDisconnectMessages: false);
        Assert.True(server.StartServer(port));
        // With its timeout at 60 seconds, silence wouldn't end the client soon. The server now on
        // the old port makes the difference.
        Until(() => !client.ClientRunning, () =>
        {
            server.Poll(serverEar);
            client.Poll(clientEar);
        });
    }

    /// <summary>Two hosts would go on telling each other for ever.</summary>
    [Fact]
    public void Who_says_that_he_knows_nobody_here_gets_no_answer()
    {
        using UdpTransport server = new();
        using UdpClient stranger = new();
        ushort port = FreePort();
        Assert.True(server.StartServer(port));
        stranger.Connect(IPAddress.Loopback, port);
        stranger.Send([15, 1]);
        stranger.Send([0]);
        IPEndPoint? sender = null;
        // The server is not polled in this test, so the answer has to come without Poll.
        Assert.Equal([15], stranger.Receive(ref sender)); // to the second
    }

    /// <summary>Name servers would be asked about them, for which the game stands still; some even know an answer.</summary>
    [Theory]
    [InlineData("192.168.1.300"), InlineData("192.168.1."), InlineData("...."), InlineData("no host at all")]
    public void A_mistyped_address_is_refused_at_once(string address)
    {
        using UdpTransport client = new();
        Assert.False(client.StartClient(address, 7777));
        Assert.False(client.ClientRunning);
    }

    [Fact]
    public void In_memory_reliable_messages_stay_whole_and_in_order_while_others_are_lost_and_reordered()
    {
        MemoryNetwork network = new() { Loss = 0.3f, DelaySeconds = 0.05f, Jitter = 0.2f };
        using MemoryTransport server = network.NewTransport(), client = network.NewTransport();
        NetEar serverEar = new(), clientEar = new();
        server.StartServer(1);
        client.StartClient("anywhere", 1);
        void Pass(float seconds)
        {
            network.Advance(seconds);
            server.Poll(serverEar);
            client.Poll(clientEar);
        }
        // Time has to pass before the connection stands, or there would be no client 0 to send to.
        Pass(0.1f);
        // From 100 to 199 the numbers all have three digits, so sorting them as text is sorting
        // them by number, which the check for reordering relies on.
        for (int i = 100; i < 200; i++)
        {
            server.Send(0, NetChannel.Reliable, Encoding.ASCII.GetBytes($"r{i}"));
            server.Send(0, NetChannel.Unreliable, Encoding.ASCII.GetBytes($"u{i}"));
            Pass(0.01f);
        }
        // Longer than delay and jitter together, 0.25 seconds, so that stragglers arrive too.
        Pass(1f);
        // Neither letter occurs in "connected", so the filters pick out messages alone.
        string[] reliable = [.. clientEar.Heard.Where(h => h.Contains('r'))], unreliable = [.. clientEar.Heard.Where(h => h.Contains('u'))];
        Assert.Equal(Enumerable.Range(100, 100).Select(i => $"-1: r{i}"), reliable);
        // With a loss of 0.3 about 70 of the 100 should arrive; the range leaves room for chance.
        Assert.InRange(unreliable.Length, 50, 90);
        Assert.NotEqual(unreliable.Order(), unreliable);

        serverEar.Heard.Clear();
        // Still under way when the client stops. It belongs to the old connection and must not be
        // heard after the new "connected".
        server.Send(0, NetChannel.Reliable, "late"u8);
        client.StopClient();
        client.StartClient("anywhere", 1);
        Pass(1f);
        Assert.Equal("connected", clientEar.Heard[^1]);
        Assert.Equal(["0 left"], serverEar.Heard);

        // A stop that was asked for is silent on the server's side, but the client has to learn
        // that its host is gone.
        server.StopServer();
        server.StartServer(1);
        Pass(1f);
        Assert.Equal("disconnected", clientEar.Heard[^1]);
        Assert.Equal(["0 left", "server up"], serverEar.Heard);
    }
}

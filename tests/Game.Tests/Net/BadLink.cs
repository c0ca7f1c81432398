using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Drovnik.Tests;

/// <summary>A poor line to a port of this machine: a tenth of all datagrams gets lost, the others come late and out of order.</summary>
internal sealed class BadLink : IDisposable
{
    private const float Loss = 0.1f;
    private const int DelayMilliseconds = 200, JitterMilliseconds = 50;

    private readonly UdpClient _front = new(new IPEndPoint(IPAddress.Loopback, 0));
    private readonly IPEndPoint _host;

    /// <summary>The host tells its guests apart by their ports, so each has one here.</summary>
    private readonly ConcurrentDictionary<IPEndPoint, UdpClient> _guests = [];

    public BadLink(int port)
    {
        _host = new IPEndPoint(IPAddress.Loopback, port);
        _ = Carry(_front, packet => (_guests.GetOrAdd(packet.RemoteEndPoint, OpenWayBack), _host));
    }

    public int Port => ((IPEndPoint)_front.Client.LocalEndPoint!).Port;

    public void Dispose()
    {
        _front.Dispose();
        foreach (UdpClient guest in _guests.Values)
            guest.Dispose();
    }

    private UdpClient OpenWayBack(IPEndPoint guest)
    {
        UdpClient socket = new(new IPEndPoint(IPAddress.Loopback, 0));
        _ = Carry(socket, _ => (_front, guest));
        return socket;
    }

    private async Task Carry(UdpClient from, Func<UdpReceiveResult, (UdpClient Through, IPEndPoint To)> wayOf)
    {
        while (from.Client != null)
        {
            try
            {
                UdpReceiveResult packet = await from.ReceiveAsync();
                (UdpClient through, IPEndPoint to) = wayOf(packet);
                if (Random.Shared.NextSingle() >= Loss)
                    _ = Deliver(packet.Buffer, through, to);
            }
            catch (SocketException)
            {
                // Nobody listens at the other end just now.
            }
            catch (ObjectDisposedException)
            {
                return;
            }
        }
    }

    private static async Task Deliver(byte[] packet, UdpClient through, IPEndPoint to)
    {
        await Task.Delay(DelayMilliseconds + Random.Shared.Next(JitterMilliseconds));
        try
        {
            await through.SendAsync(packet, to);
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // As if lost.
        }
    }
}

/*
 * Checks that LanBeacon finds and announces rooms by UDP on the local network. One test sends raw
 * lines from a plain socket and reads the rooms with CollectRooms; the other lets a beacon
 * announce and two more listen. Datagrams take time to arrive, so results are awaited with Until.
 * The beacon's own time is passed in as seconds, which lets rooms grow old without waiting.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Drovnik.Tests;

public sealed class LanBeaconTests
{
    private readonly ushort _port = FreePort();

    [Fact]
    public void Rooms_are_heard_told_apart_and_forgotten()
    {
        using LanBeacon beacon = new();
        beacon.Listen(_port);
        Assert.Null(beacon.Fault);
        using UdpClient stranger = new();
        // The first five must be ignored: wrong prefix, a field too few, two bad ports and an
        // overlong line. Of the others, "second" replaces "first" because sender and port are the
        // same, and its extra field does no harm. Players "x" count as 0, and a capacity below 1
        // becomes 1.
        string[] lines =
        [
            "dvk1|7777|case|m|1|2", "DVK1|7777|short|m|1", "DVK1|70000|port|m|1|2", "DVK1|x|port|m|1|2", "DVK1|1|" + new string('x', 600) + "|m|1|2",
            "DVK1|7777|B|first|1|2", "DVK1|7777|B|second|2|4|more", "DVK1|7778|A|m|x|-3", "DVK1|7779|C|m|1|0",
        ];
        foreach (string line in lines)
            stranger.Send(Encoding.UTF8.GetBytes(line), new IPEndPoint(IPAddress.Loopback, _port));

        List<LanRoom> rooms = [];
        Until(() => rooms.Count == 3, () => beacon.CollectRooms(rooms, 10f));
        Assert.Equal(["A m 0/1 False", "B second 2/4 False", "C m 1/1 True"], rooms.Select(r => $"{r.Name} {r.Map} {r.Players}/{r.Capacity} {r.Full}"));
        Assert.Equal(("127.0.0.1", 7778), (rooms[0].Address, rooms[0].Port));

        // Heard at 10, the rooms are still listed at 14 and gone at 14.1: they last four seconds.
        beacon.CollectRooms(rooms, 14f);
        Assert.Equal(3, rooms.Count);
        beacon.CollectRooms(rooms, 14.1f);
        Assert.Empty(rooms);

        // The ports differ, so these would be separate rooms, but the list stops at 64.
        for (int i = 0; i < 100; i++)
            stranger.Send(Encoding.UTF8.GetBytes($"DVK1|{i}|flood|m|1|2"), new IPEndPoint(IPAddress.Loopback, _port));
        Until(() => rooms.Count == 64, () => beacon.CollectRooms(rooms, 20f));

        // The port must be free at once for listening again.
        beacon.StopListening();
        beacon.Listen(_port);
        Assert.True(beacon.IsListening);
        Assert.Null(beacon.Fault);
    }

    [Fact]
    public void An_announced_room_is_heard_by_several_copies_of_the_game()
    {
        using LanBeacon host = new(), one = new(), two = new();
        // Both listen on one port of the same machine, so the beacons must be able to share it.
        one.Listen(_port);
        two.Listen(_port);
        if (LanBeacon.LocalAddress() == null)
            return; // this machine has no network to broadcast on

        // A name of 65535 characters doesn't fit into a UDP datagram, so this broadcast must fail
        // and set Fault.
        host.Announce(_port, 7777, new string('x', ushort.MaxValue), "", 1, 2);
        host.Tick(0f);
        Assert.NotNull(host.Fault);
        // The bar separates the fields of a line, so it is sent as a space in a name; an empty map
        // is sent as "-".
        host.SetAdvert(7777, "A|B", "", 1, 2);
        host.Tick(1f); // a broadcast that fails isn't the last

        foreach (LanBeacon guest in new[] { one, two })
        {
            List<LanRoom> rooms = [];
            Until(() => rooms.Count > 0, () => guest.CollectRooms(rooms, 1f));
            Assert.Equal(("A B", "-", 7777, LanBeacon.LocalAddress()), (rooms[0].Name, rooms[0].Map, rooms[0].Port, rooms[0].Address));
        }
    }

    /// <summary>
    /// 172.31 is the last private block of its range and 172.32 lies outside. 100.64 is shared by
    /// providers and doesn't count as private.
    /// </summary>
    [Theory]
    [InlineData("10.0.0.7", true)]
    [InlineData("172.31.0.1", true)]
    [InlineData("172.32.0.1", false)]
    [InlineData("192.168.1.1", true)]
    [InlineData("100.64.0.5", false)]
    public void Private_addresses_are_known(string address, bool expected) => Assert.Equal(expected, LanBeacon.IsPrivate(IPAddress.Parse(address)));
}

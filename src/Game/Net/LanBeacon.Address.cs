using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Drovnik;

/// <summary>Where others find this machine.</summary>
public sealed partial class LanBeacon
{
    /// <summary>Any neighbour will do: nothing is sent.</summary>
    private static readonly IPEndPoint Neighbours = new(new IPAddress([192, 168, 255, 255]), 7);

    /// <summary>The address to tell guests: a private one if there is any. Null without a network.</summary>
    public static string? LocalAddress()
    {
        List<IPAddress> all = OwnAddresses();
        return (all.Find(IsPrivate) ?? AddressTowards(Neighbours) ?? all.FirstOrDefault())?.ToString();
    }

    /// <summary>The address from which this machine speaks to another, as the system picks it; nothing is sent. Null when there is no way.</summary>
    public static IPAddress? AddressTowards(IPEndPoint other)
    {
        try
        {
            using Socket socket = NewSocket();
            socket.Connect(other);
            return socket.LocalEndPoint is IPEndPoint own && !own.Address.Equals(IPAddress.Any) ? own.Address : null;
        }
        catch (SocketException)
        {
            return null;
        }
    }

    public static bool IsPrivate(IPAddress address) => address.GetAddressBytes() switch
    {
        [10, _, _, _] => true,
        [172, >= 16 and <= 31, _, _] => true,
        [192, 168, _, _] => true,
        _ => false,
    };

    private static List<IPAddress> OwnAddresses()
    {
        List<IPAddress> found = [];
        try
        {
            foreach (NetworkInterface card in NetworkInterface.GetAllNetworkInterfaces())
            {
                if (card.OperationalStatus != OperationalStatus.Up || card.NetworkInterfaceType == NetworkInterfaceType.Loopback)
                    continue;
                foreach (UnicastIPAddressInformation entry in card.GetIPProperties().UnicastAddresses)
                    if (entry.Address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(entry.Address))
                        found.Add(entry.Address);
            }
        }
        catch (NetworkInformationException e)
        {
            Log.Warning("Could not list the network's addresses: " + e.Message);
        }
        return found;
    }
}

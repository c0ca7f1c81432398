using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Drovnik.Tests;

/// <summary>For tests with real sockets, whose answers take their time. At hand in every test.</summary>
internal static class RealTime
{
    private const double MostSeconds = 30;

    /// <summary>Moves on, step by step, until it has happened. That may take long on a busy machine, but not for ever.</summary>
    /// <param name="otherwise">What to say when it never does.</param>
    public static void Until(Func<bool> happened, Action step, Func<string>? otherwise = null)
    {
        for (long start = Stopwatch.GetTimestamp(); !happened(); Thread.Sleep(5))
        {
            Assert.True(Stopwatch.GetElapsedTime(start).TotalSeconds < MostSeconds, otherwise?.Invoke() ?? "It never happened");
            step();
        }
    }

    /// <summary>Of UDP, on this machine.</summary>
    public static ushort FreePort()
    {
        using UdpClient probe = new(new IPEndPoint(IPAddress.Any, 0));
        return (ushort)((IPEndPoint)probe.Client.LocalEndPoint!).Port;
    }
}

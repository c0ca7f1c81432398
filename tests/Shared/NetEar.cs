/*
 * Turns each transport event into a line of text, in the order of arrival, so that a test can
 * compare a whole conversation with a list of strings.
 */
using System.Text;

namespace Drovnik.Tests;

/// <summary>Writes down what a transport tells.</summary>
internal sealed class NetEar : INetEvents
{
    public List<string> Heard { get; } = [];

    public void ServerStarted() => Heard.Add("server up");
    public void ServerStopped() => Heard.Add("server down");
    public void ClientStarted() => Heard.Add("connected");
    public void ClientStopped() => Heard.Add("disconnected");
    public void RemoteStopped(int client) => Heard.Add($"{client} left");
    /// <summary>
    /// The body is a span and cannot be kept in a list, so it is copied out as text.
    /// </summary>
    public void Received(int client, NetChannel channel, ReadOnlySpan<byte> body) => Heard.Add($"{client}: {Encoding.ASCII.GetString(body)}");
}

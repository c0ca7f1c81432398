namespace Drovnik.Engine;

/// <summary>Reliable messages arrive in order, unreliable ones perhaps.</summary>
public enum NetChannel : byte { Reliable, Unreliable }

/// <summary>Carries bytes between one server and its clients. Keep-alives run on a thread of its own; events come only from <see cref="Poll"/>.</summary>
public interface INetTransport : IDisposable
{
    /// <summary>The largest message that travels in one piece.</summary>
    int MaxPacket(NetChannel channel);
    float TimeoutSeconds { get; set; }
    int TickRate { get; set; }
    float ConnectSeconds { get; set; }
    /// <summary>May change while running.</summary>
    int MaxClients { get; set; }

    bool StartServer(ushort port);
    /// <summary>Tells the clients, after everything queued for them. May take as long as that needs to arrive.</summary>
    void StopServer();
    bool StartClient(string address, ushort port);
    void StopClient();
    bool ServerRunning { get; }
    bool ClientRunning { get; }
    /// <summary>As the server numbers it; -1 until connected.</summary>
    int ClientId { get; }
    /// <summary>Seconds from a client to the host and back; 0 until connected.</summary>
    float RoundTrip { get; }
    IReadOnlyList<int> Clients { get; }

    void Send(int client, NetChannel channel, ReadOnlySpan<byte> body);
    void SendToHost(NetChannel channel, ReadOnlySpan<byte> body);
    /// <summary>After everything queued for it has left.</summary>
    void Disconnect(int client);
    /// <summary>On the main thread; the only place where events are raised.</summary>
    void Poll(INetEvents to);
}

/// <summary>What others did. A stop that was asked for here is no news.</summary>
public interface INetEvents
{
    void ServerStarted();
    void ServerStopped();
    void ClientStarted();
    void ClientStopped();
    void RemoteStopped(int client);
    /// <summary>From a client's number, or -1 for the host.</summary>
    void Received(int client, NetChannel channel, ReadOnlySpan<byte> body);
}

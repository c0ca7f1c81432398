using System.Net;
using Drovnik.Lobby;
using LiteNetLib;

namespace Drovnik;

/// <summary>
/// The way to the members of one lobby. Routers let nobody in whom they haven't seen called, so the lobby service brings both ends together:
/// the socket that hosts or joins stays connected to it, which keeps the router's door open. What is played goes straight from one to the other.
/// </summary>
internal sealed class OnlineTransport(LobbyService service) : UdpTransport, INatPunchListener
{
    private const double CallSeconds = 2, AskSeconds = 0.5;

    /// <summary>Guests must bring it, and have it from the service, which tells it only to members of the room.</summary>
    private readonly string _key = LobbyService.NewSecret();
    private NetPeer? _hostLine, _guestLine;
    private double _nextCall, _nextAsk, _giveUp;
    private string _hostId = "", _hostKey = "";

    /// <summary>Who knocked last, and with whose key.</summary>
    private (IPEndPoint Address, string Key)? _knock;

    protected override string Greeting => _key;

    public override bool StartServer(ushort port)
    {
        if (service.Address == null || !base.StartServer(port))
            return false;
        _hostLine = CallService(ServerSocket!, _key);
        return true;
    }

    /// <param name="address">The host's public id.</param>
    protected override bool FindHost(string address, ushort port)
    {
        if (service.Address == null)
            return false;
        service.RenewPlace();
        (_hostId, _hostKey, _knock) = (address, "", null);
        _giveUp = Time.SinceStart + ConnectSeconds;
        _guestLine = CallService(ClientSocket!, "");
        return true;
    }

    public override void Poll(INetEvents to)
    {
        if (ServerSocket != null && _hostLine!.ConnectionState == ConnectionState.Disconnected && Time.SinceStart >= _nextCall)
            _hostLine = CallService(ServerSocket, _key);
        if (ClientSocket != null && !HasCalledHost)
            SeekHost();
        base.Poll(to);
        ServerSocket?.NatPunchModule.PollEvents();
        ClientSocket?.NatPunchModule.PollEvents();
    }

    protected override void ReceiveOther(NetPeer peer, ReadOnlySpan<byte> body)
    {
        if (peer == _guestLine && LobbyWire.Read<LobbyAnswer>(body) is { Result: LobbyResult.Done } answer)
            _hostKey = answer.Text;
    }

    protected override void LoseOther(NetPeer peer, DisconnectInfo info)
    {
        if (peer == _hostLine)
            _hostLine = service.CallAgain(peer, info) ?? peer;
        else if (peer == _guestLine)
            _guestLine = service.CallAgain(peer, info) ?? peer;
    }

    private void SeekHost()
    {
        if (_hostKey.Length > 0 && _knock is { } knock && knock.Key == _hostKey)
        {
            CallHost(knock.Address, _hostKey);
        }
        else if (Time.SinceStart > _giveUp)
        {
            LoseHost();
        }
        else if (_guestLine!.ConnectionState == ConnectionState.Connected && Time.SinceStart >= _nextAsk)
        {
            _nextAsk = Time.SinceStart + AskSeconds;
            _guestLine.Send(LobbyWire.Write(new LobbyRequest(LobbyTopic.Meet, Host: _hostId)), DeliveryMethod.ReliableOrdered);
        }
    }

    private NetPeer CallService(NetManager socket, string key)
    {
        _nextCall = Time.SinceStart + CallSeconds;
        socket.NatPunchEnabled = true;
        socket.NatPunchModule.Init(this);
        return service.Call(socket, $"{HomeAddress()}:{socket.LocalPort}", key);
    }

    /// <summary>Where others behind the same router find this machine: the address from which it speaks to the service.</summary>
    private string? HomeAddress()
    {
        IPAddress? own = LanBeacon.AddressTowards(service.Address!);
        return own != null && IPAddress.IsLoopback(own) ? LanBeacon.LocalAddress() : own?.ToString();
    }

    void INatPunchListener.OnNatIntroductionSuccess(IPEndPoint targetEndPoint, NatAddressType type, string token) => _knock = (targetEndPoint, token);
    void INatPunchListener.OnNatIntroductionRequest(IPEndPoint localEndPoint, IPEndPoint remoteEndPoint, string token) { }
}

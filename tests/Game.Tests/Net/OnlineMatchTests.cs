using System.Diagnostics;
using Drovnik.Lobby;

namespace Drovnik.Tests;

public sealed class OnlineMatchTests
{
    /// <summary>Over real sockets, so in real time.</summary>
    [Fact]
    public void Two_games_meet_through_a_lobby_service_and_come_back_to_each_other()
    {
        using LobbyServer service = new();
        Assert.True(service.Start(0));
        using GameFixture fixture = new();
        GameBootstrap other = new SceneObject("Other").Add<GameBootstrap>(game =>
        {
            game.Config.GroundTextureSize = 64;
            game.Config.GrassDensity = 0f;
            game.Config.ShowLobby = game.Config.AutoStartRound = game.Config.AutoStartShowcase = false;
        });
        NetSession host = fixture.Game.Net, guest = other.Net;
        host.NewOnlineApi = guest.NewOnlineApi = () => new LobbyService("localhost", (ushort)service.Port);
        void Until(Func<bool> done)
        {
            long start = Stopwatch.GetTimestamp();
            while (!done() && Stopwatch.GetElapsedTime(start).TotalSeconds < 20)
            {
                service.Poll();
                fixture.Host.Step(0.02f);
                Thread.Sleep(10);
            }
            Assert.True(done(), $"{host.State} {host.Status}, {guest.State} {guest.Status}");
        }

        bool? opened = null, joined = null;
        host.QuickMatch(success => opened = success);
        Until(() => opened != null);
        guest.QuickMatch(success => joined = success);
        Until(() => joined != null && guest.LocalSeat == 1 && host.PlayerCount == 2);
        Assert.Equal((true, true, NetSession.Phase.InRoom), (opened, joined, guest.State));
        Assert.True(host.StartMatch());
        Until(() => guest.State == NetSession.Phase.InMatch);

        guest.DevDropConnection();
        Assert.Equal(NetSession.Phase.Reconnecting, guest.State);
        Until(() => guest.State == NetSession.Phase.InMatch);
        other.Owner.DestroyNow();
    }
}

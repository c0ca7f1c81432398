/*
 * Lets two games find each other through a real lobby server and QuickMatch, then drops the guest
 * and waits until he is back in the match. Nothing here runs by itself: Until repeats Step, which
 * polls the server and moves both games, until the condition holds.
 */
using Drovnik.Lobby;

namespace Drovnik.Tests;

public sealed class OnlineMatchTests
{
    /// <summary>Over real sockets, so in real time.</summary>
    [Fact]
    public void Two_games_meet_through_a_lobby_service_and_come_back_to_each_other()
    {
        using LobbyServer service = new();
        // Port 0 lets the system choose a free one, so service.Port is useful only after this
        // call.
        Assert.True(service.Start(0));
        using GameFixture fixture = new();
        using StartOptions each = new(EosOnline.FreshIdOption); // both have the same settings
        NetSession host = fixture.Game.Net, guest = fixture.AddGame().Net;
        host.NewOnlineApi = guest.NewOnlineApi = () => new LobbyService("localhost", (ushort)service.Port);

        bool? opened = null, joined = null;
        host.QuickMatch(success => opened = success);
        // The first player's room must be open before the second one searches, or he might find
        // none and open his own.
        Until(() => opened != null);
        guest.QuickMatch(success => joined = success);
        Until(() => joined != null && guest.LocalSeat == 1 && host.PlayerCount == 2);
        Assert.Equal((true, true, NetSession.Phase.InRoom), (opened, joined, guest.State));
        Assert.True(host.StartMatch());
        Until(() => guest.State == NetSession.Phase.InMatch);

        guest.DevDropConnection();
        Assert.Equal(NetSession.Phase.Reconnecting, guest.State);
        Until(() => guest.State == NetSession.Phase.InMatch);

        void Until(Func<bool> happened) => RealTime.Until(happened, Step, () => $"{host.State} {host.Status}, {guest.State} {guest.Status}");

        void Step()
        {
            service.Poll();
            fixture.Host.Step(0.01f);
        }
    }
}

namespace Drovnik.Tests;

public sealed partial class NetSessionTests
{
    [Fact]
    public void A_guest_sees_the_hosts_battle()
    {
        GameBootstrap guest = StartMatch();
        Pass(2f);
        Assert.Equal(HostGame.Units.AliveCount(Team.Enemy), guest.Units.AliveCount(Team.Enemy));
        Assert.Equal(HostGame.Buildings.CountAlive(Team.Enemy), guest.Buildings.CountAlive(Team.Enemy));
        Assert.InRange(guest.Units.AliveCount(Team.Enemy), 2, 100);

        UnitController moved = HostGame.Units.Of(Team.Enemy)[0];
        Vector3 before = moved.Position;
        guest.Director.Issue(MatchCommand.For(MatchCommandKind.Move) with { Units = [(ushort)moved.NetId] });
        Pass(5f);
        Assert.InRange(Vector3.Distance(before, moved.Position), 5f, 500f);
        Assert.InRange(Targeting.PlanarDistance(guest.Units.ById(moved.NetId)!.Position, moved.Position), 0f, 2f);

        UnitController foe = HostGame.DeployFromReserve(Team.Player, UnitKind.Ranger, moved.Position + new Vector3(4f, 0f, 0f), 0f)!;
        BuildingController site = HostGame.Buildings.Place(BuildingKind.OrdnanceYard, Team.Enemy, HostGame.HomeOf(Team.Enemy), 0f, instant: true)!;
        Pass(0.3f);
        Assert.Equal((UnitKind.Ranger, Team.Player), (guest.Units.ById(foe.NetId)!.Profile.Kind, guest.Units.ById(foe.NetId)!.Team));
        Assert.True(guest.Buildings.SlotAt(site.SlotIndex)!.IsOperational);

        foe.Health.Kill(null);
        site.ApplyDamage(1e6f, null);
        HostGame.Economy.Set(Team.Enemy, 4321);
        Pass(0.3f);
        Assert.True(guest.Units.ById(foe.NetId)!.IsDead);
        Assert.True(guest.Buildings.SlotAt(site.SlotIndex)!.IsDestroyed);
        Assert.Equal(4321, guest.Economy.Credits(Team.Enemy));

        Pass(6f);
        Assert.InRange(guest.Net.DigestsChecked, 2, 4);
        Assert.Equal((0, 0), (guest.Net.DesyncWarnings, guest.Net.SnapshotsOutOfOrder));
        Assert.InRange(Host.PingMilliseconds, 50, 250);
    }

    [Fact]
    public void What_isnt_acknowledged_is_sent_again()
    {
        StartMatch();
        HostGame.Units.Clear();
        HostGame.StandEverythingDown();
        for (int i = 0; i < 100; i++)
            HostGame.DeployFromReserve(Team.Jade, UnitKind.Ranger, new Vector3(i % 10 * 6f - 30f, 0f, i / 10 * 6f - 30f), 0f);
        Assert.Equal([70, 30, 0, 70, 30, 0], Enumerable.Range(0, 6).Select(_ => Host.DebugSnapshotUnacknowledged(Team.Jade).Units!.Count));
        Assert.Equal(0, Host.DebugSnapshot(Team.Jade).Units!.Count);
    }
}

/*
 * Plays one match of a host and five guests from the room to the last side standing and compares
 * each guest's game with the host's. StartMatchOfSix fills the room, WatchThreeAttacksOnTheMiddle
 * has three guests attack the host's buildings, then all guests send their units to the middle,
 * and at last all sides but Amber are razed. HostGame is the reference: tests place things there
 * and find the copies by NetId or SlotIndex. Orders go the other way, from a guest's Director to
 * the host, so time must pass before either side shows the effect.
 */
namespace Drovnik.Tests;

public sealed partial class NetSessionTests
{
    [Fact]
    public void Six_games_show_one_match()
    {
        GameBootstrap[] guests = StartMatchOfSix();
        // The guests joined one after another, so their seats follow the order of the array.
        Assert.Equal([1, 2, 3, 4, 5], guests.Select(guest => guest.Net.LocalSeat));
        // The first guest gets Rose, which he asked for, and the guest in seat 5 plays Enemy, so
        // no two guests share a side.
        Assert.Equal([Team.Rose, Team.Jade, Team.Amber, Team.Violet, Team.Enemy], guests.Select(guest => guest.LocalTeam));
        Assert.All(guests, guest => Assert.Equal(Host.Room.Slots, guest.Net.Room.Slots));

        WatchThreeAttacksOnTheMiddle(guests);

        // Each guest orders his own copies; that the host's units then have orders proves that the
        // commands went across.
        foreach (GameBootstrap guest in guests)
            guest.Director.IssueAttackMove([.. guest.Units.Of(guest.LocalTeam)], HostGame.Map.RingCenter);
        Pass(0.5f);
        Assert.All(guests, guest => Assert.Contains(HostGame.Units.Of(guest.LocalTeam), unit => unit.Movement.HasOrder));
        Pass(20f);
        // Makes sure that there was a real fight, as the comparison below would mean little
        // without one.
        Assert.Contains(HostGame.Units.All, unit => unit.IsDead);
        foreach (GameBootstrap guest in guests)
            guest.Director.IssueStop([.. guest.Units.Of(guest.LocalTeam)]);
        Pass(2f); // nothing comes into anybody's sight any more
        Assert.All(guests, AssertSeesTheTruth);

        // Add throws on a key that is already there, so a guest who is told of the end twice fails
        // the test.
        Dictionary<Team, string> results = [];
        foreach (GameBootstrap guest in guests)
            guest.Net.MatchEnded += (text, _) => results.Add(guest.LocalTeam, text);
        foreach (Team side in Teams.All.ToArray().Where(side => side != Team.Amber))
            _fixture.Raze(side);

        Pass(0.5f);
        Assert.Equal(Team.Amber, HostGame.LastSideStanding());
        Assert.All(guests, guest => Assert.Equal(guest.LocalTeam == Team.Amber ? "VICTORY" : "DEFEAT", results[guest.LocalTeam]));
        Assert.All(guests, guest => Assert.Equal(GameBootstrap.RoundState.Over, guest.Round));
    }

    /// <summary>A host and five guests, one of whom has chosen another side than that of his seat.</summary>
    private GameBootstrap[] StartMatchOfSix()
    {
        (_fixture.Config.StartAreas, _fixture.Config.MapSize) = (MatchSettings.MaxSeats, MapSizeOption.MetresAt(0));
        Assert.True(Host.HostRoom());
        GameBootstrap[] guests = [.. Enumerable.Range(1, 5).Select(_ => NewGuest())];
        for (int i = 0; i < guests.Length; i++)
        {
            Join(guests[i], "player " + i);
            guests[i].Net.RequestRoomChange(NetRoomAction.Ready, 0, 1);
        }

        guests[0].Net.RequestRoomChange(NetRoomAction.Team, 0, (int)Team.Rose);
        // The requests must reach the host before StartMatch, which has to see all guests ready.
        Pass(0.3f);
        Assert.True(Host.StartMatch());
        Pass(1f);
        return guests;
    }

    /// <summary>Before scouts of all sides, three guests take, shell and bomb buildings of the host.</summary>
    private void WatchThreeAttacksOnTheMiddle(GameBootstrap[] guests)
    {
        Vector3 middle = HostGame.Map.RingCenter;
        // One scout for each side stands 6 units from the middle, turned by 60 degrees for each
        // number of the side, so neighbours are 6 units apart. With AutoEngage on they would shoot
        // each other, and the guests would lose their sight of the middle.
        foreach (Team side in Teams.All)
            Add(side, UnitKind.Ranger, middle + Vector3.Transform(new(0f, 0f, 6f), Numbers.Yaw((int)side * 60f))).Combat.AutoEngage = false;
        BuildingController taken = Place(Team.Player, BuildingKind.SupplyDepot, middle + new Vector3(-24f, 0f, 0f));
        BuildingController bombed = Place(Team.Player, BuildingKind.PowerPlant, middle + new Vector3(24f, 0f, 0f));
        BuildingController shelled = Place(Team.Player, BuildingKind.PowerPlant, middle + new Vector3(0f, 0f, 30f));
        UnitController engineer = Add(Team.Rose, UnitKind.Engineer, taken.Position + new Vector3(0f, 0f, -14f));
        // A jet needs an airfield to land on, so this comes before the Falcon. At 0.3 the building
        // stands nearer to home: with home 100 from the middle, it is 70 away from it.
        Place(Team.Jade, BuildingKind.Airfield, Vector3.Lerp(HostGame.HomeOf(Team.Jade), middle, 0.3f));
        UnitController jet = Add(Team.Jade, UnitKind.Falcon, HostGame.HomeOf(Team.Jade));
        Place(Team.Amber, BuildingKind.OrdnanceYard, Vector3.Lerp(HostGame.HomeOf(Team.Amber), middle, 0.3f));
        HostGame.Powers.ChargeFully(Team.Amber);
        // The guests need their copies of all this before the orders below look them up.
        Pass(0.5f);

        List<(Team, Vector3)> barrages = [];
        HashSet<GameBootstrap> sawAttackRun = [];
        // Height is dropped, so that only the place on the ground is compared.
        foreach (GameBootstrap guest in guests)
            guest.Powers.Started += (side, point) => barrages.Add((side, point with { Y = 0f }));
        guests[0].Director.IssueCapture([guests[0].Units.ById(engineer.NetId)!], guests[0].Buildings.SlotAt(taken.SlotIndex));
        guests[1].Director.IssueAttack([guests[1].Units.ById(jet.NetId)!], guests[1].Buildings.SlotAt(bombed.SlotIndex));
        guests[2].Director.IssueBarrage(shelled.Position);
        // Runs for at most 40 seconds, or until the jet is back. The attack run is a passing
        // phase, so the guests are asked every tenth of a second; one look at the end would miss
        // it.
        for (int i = 0; i < 400 && jet.Mission!.Landings == 0; i++)
        {
            Pass(0.1f);
            sawAttackRun.UnionWith(guests.Where(guest => guest.Units.ById(jet.NetId)?.Mission?.Phase == AirPhase.AttackRun));
        }

        // Five equal entries: each start is reported once to each guest, also to those who didn't
        // order it.
        Assert.Equal(Enumerable.Repeat((Team.Amber, shelled.Position with { Y = 0f }), guests.Length), barrages);
        Assert.Equal((guests.Length, 1), (sawAttackRun.Count, jet.Mission!.Landings));
        Assert.Equal(Team.Rose, taken.Team);
        Assert.True(bombed.Health!.Fraction < 1f && shelled.Health!.Fraction < 1f);
        Assert.All(guests, AssertSeesTheTruth);

        UnitController Add(Team side, UnitKind kind, Vector3 at) => HostGame.DeployFromReserve(side, kind, at, 0f)!;
        BuildingController Place(Team side, BuildingKind kind, Vector3 at) => HostGame.Buildings.Place(kind, side, at, 0f, instant: true)!;
    }

    /// <summary>What a guest has in sight is as on the host, and he sees nothing that isn't there.</summary>
    private void AssertSeesTheTruth(GameBootstrap guest)
    {
        Team side = guest.LocalTeam;
        foreach (UnitController truth in HostGame.Units.All)
        {
            // IsWellInSight asks for the point and six more in a ring of 8 units around it, so a
            // unit near the edge of sight is left out.
            if (truth.IsDead || !IsWellInSight(truth.Position))
                continue;
            UnitController copy = guest.Units.ById(truth.NetId)!;
            Assert.Equal((truth.Profile.Kind, truth.Team, false), (copy.Profile.Kind, copy.Team, copy.IsDead));
            Assert.True(guest.Fog.CanSee(side, copy.Position));
            AssertTogether(truth, copy);
        }

        // The other direction: a copy with no unit behind it on the host makes ById return null,
        // and the test fails.
        foreach (UnitController copy in guest.Units.All)
        {
            if (!copy.IsDead && IsWellInSight(copy.Position))
                AssertTogether(HostGame.Units.ById(copy.NetId)!, copy);
        }

        for (int slot = 0; slot < HostGame.Buildings.Capacity; slot++)
        {
            BuildingController truth = HostGame.Buildings.SlotAt(slot)!, copy = guest.Buildings.SlotAt(slot)!;
            // For buildings, explored ground is enough, while units must be in sight now.
            if (truth.State == BuildingState.Idle || !HostGame.Fog.HasExplored(side, truth.Position))
                continue;
            Assert.Equal((truth.Profile.Kind, truth.Team, truth.State), (copy.Profile.Kind, copy.Team, copy.State));
            Assert.InRange(copy.Health!.Current, truth.Health!.Current - 1f, truth.Health.Current + 1f);
        }

        // At the edge the two may differ by a moment.
        bool IsWellInSight(Vector3 point) => HostGame.Fog.CanSee(side, point)
            && Enumerable.Range(0, 6).All(i => HostGame.Fog.CanSee(side, point + Vector3.Transform(new(0f, 0f, 8f), Numbers.Yaw(i * 60f))));

        // The allowed distance grows with speed, as the copy trails the unit: 1 unit at rest, and
        // 1 + 10 * 0.3 = 4 at a speed of 10.
        static void AssertTogether(UnitController truth, UnitController copy) =>
            Assert.InRange(Targeting.PlanarDistance(truth.Position, copy.Position), 0f, 1f + truth.Movement.Speed * 0.3f);
    }
}

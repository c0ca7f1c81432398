/*
 * Checks what a guest's game shows of the host's battle, and what it still knows after the line
 * has failed. Most tests start a match in which the guest plays Team.Enemy, change the host's game
 * directly, let Pass carry the news over, and read the guest's copies by NetId or SlotIndex.
 * Others cut the line with DevDropConnection, or make the network slow and lossy before the
 * session starts. Two tests need no guest: they ask Host for snapshots or feed it made-up ones.
 */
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
        // Keeps the equalities above from being satisfied by two empty games.
        Assert.InRange(guest.Units.AliveCount(Team.Enemy), 2, 100);

        UnitController moved = HostGame.Units.Of(Team.Enemy)[0];
        Vector3 before = moved.Position;
        // The order carries only the unit's number; the host has to find the unit and move it, and
        // the guest then sees the result.
        guest.Director.Issue(MatchCommand.For(MatchCommandKind.Move) with { Units = [(ushort)moved.NetId] });
        Pass(5f);
        Assert.InRange(Vector3.Distance(before, moved.Position), 5f, 500f);
        Assert.InRange(Targeting.PlanarDistance(guest.Units.ById(moved.NetId)!.Position, moved.Position), 0f, 2f);

        // Set down 4 units from a unit of the guest, so that it is in his sight.
        UnitController foe = HostGame.DeployFromReserve(Team.Player, UnitKind.Ranger, moved.Position + new Vector3(4f, 0f, 0f), 0f)!;
        BuildingController site = HostGame.Buildings.Place(BuildingKind.OrdnanceYard, Team.Enemy, HostGame.HomeOf(Team.Enemy), 0f, instant: true)!;
        Pass(0.3f);
        Assert.Equal((UnitKind.Ranger, Team.Player), (guest.Units.ById(foe.NetId)!.Profile.Kind, guest.Units.ById(foe.NetId)!.Team));
        Assert.True(guest.Buildings.SlotAt(site.SlotIndex)!.IsOperational);

        // Death, destruction and money are changed on the host alone, so the guest can know of
        // them only through the network.
        foe.Health.Kill(null);
        site.ApplyDamage(1e6f, null);
        HostGame.Economy.Set(Team.Enemy, 4321);
        Pass(0.3f);
        Assert.True(guest.Units.ById(foe.NetId)!.IsDead);
        Assert.True(guest.Buildings.SlotAt(site.SlotIndex)!.IsDestroyed);
        Assert.Equal(4321, guest.Economy.Credits(Team.Enemy));

        Pass(6f);
        // After StartMatch, 13.6 seconds have passed: 2 + 5 + 0.3 + 0.3 + 6. The lower bound shows
        // that digests were really compared, without which no warnings would prove nothing.
        Assert.InRange(guest.Net.DigestsChecked, 2, 4);
        Assert.Equal((0, 0), (guest.Net.DesyncWarnings, guest.Net.SnapshotsOutOfOrder));
        Assert.InRange(Host.PingMilliseconds, 50, 250);
    }

    [Fact]
    public void A_guests_cards_tell_what_his_units_work_on()
    {
        GameBootstrap guest = StartMatch();
        Vector3 home = HostGame.HomeOf(Team.Enemy);
        // A worker and his work share the same offset: builder and barracks -40, mender and plant
        // 0, engineer and depot 40, jet and airfield 80. Units stand at 30 and buildings at 42 on
        // the other axis, so each has only 12 units to go.
        UnitController builder = Add(UnitKind.Constructor, -40f), mender = Add(UnitKind.Constructor, 0f);
        UnitController engineer = Add(UnitKind.Engineer, 40f), warden = Add(UnitKind.Warden, 20f);
        // Stands 4 units from the warden and is the only damaged unit, hence "REPAIRING 1 UNIT"
        // below.
        Add(UnitKind.Vanguard, 24f).Health.ApplyDamage(200f, null);
        BuildingController plant = Place(BuildingKind.PowerPlant, Team.Enemy, 0f, instant: true);
        plant.ApplyDamage(400f, null);
        BuildingController airfield = Place(BuildingKind.Airfield, Team.Enemy, 80f, instant: true);
        UnitController jet = Add(UnitKind.Falcon, 80f);

        // Placed unfinished, or there would be nothing to build.
        Assert.True(ConstructionCorps.Assign(builder, Place(BuildingKind.Barracks, Team.Enemy, -40f, instant: false)));
        Assert.True(mender.BuildQueue!.OrderRepair(plant));
        Assert.True(engineer.Capturer!.Order(Place(BuildingKind.SupplyDepot, Team.Player, 40f, instant: true)));
        // Long enough for all to reach their work, and short enough that none has finished it.
        // Each card read below takes half a second more.
        Pass(5f);
        // Only the beginning is compared, as what follows the dot depends on how far the work has
        // come.
        Assert.StartsWith("BUILDING BARRACKS  ·", CardOf(builder));
        Assert.Equal("REPAIRING POWER PLANT", CardOf(mender));
        Assert.StartsWith("TAKING SUPPLY DEPOT  ·", CardOf(engineer));
        Assert.Equal("REPAIRING 1 UNIT", CardOf(warden));
        Assert.Equal(Loc.Get("air.ready"), CardOf(jet));
        airfield.Health!.Kill(null);
        Pass(0.5f);
        Assert.Equal("NO AIRFIELD", CardOf(jet));

        // The builder is still busy with the barracks, so this site only stands in his queue and
        // the card must say that it waits.
        BuildingController queued = Place(BuildingKind.PowerPlant, Team.Enemy, -80f, instant: false);
        Assert.True(builder.BuildQueue!.Order(queued));
        Pass(0.5f);
        BuildingController copy = guest.Buildings.SlotAt(queued.SlotIndex)!;
        guest.Selection.SelectBuilding(copy);
        Pass(0.1f);
        Assert.Equal((Loc.Get("hud.hint.waitdozer"), copy.Profile.Credits), (guest.UI.CardStatus, copy.PaidCredits));

        UnitController Add(UnitKind kind, float along) =>
            HostGame.DeployFromReserve(Team.Enemy, kind, home + new Vector3(along, 0f, 30f), 0f)!;

        BuildingController Place(BuildingKind kind, Team side, float along, bool instant) =>
            HostGame.Buildings.Place(kind, side, home + new Vector3(along, 0f, 42f), 0f, instant)!;

        // Selects the guest's copy, not the host's unit, and gives his panel time to follow. Each
        // call therefore moves the whole match on by half a second.
        string CardOf(UnitController unit)
        {
            guest.Selection.SelectOnly(guest.Units.ById(unit.NetId));
            Pass(0.5f);
            return guest.UI.CardStatus;
        }
    }

    [Fact]
    public void A_guests_card_says_of_trucks_and_jets_what_the_hosts_would()
    {
        GameBootstrap guest = StartMatch();
        Vector3 home = HostGame.HomeOf(Team.Enemy);
        // There is no depot yet, and that matters: the truck has to fill up first and be stuck, so
        // that "NO DEPOT" can be seen before the depot makes it return.
        UnitController truck = HostGame.DeployFromReserve(Team.Enemy, UnitKind.Collector, home, 0f)!;
        Await(() => truck.Harvester!.State == HarvestState.MovingToResource);
        Assert.Equal("TO THE ORE", CardOf(truck));
        Await(() => truck.Harvester!.IsFull);
        Assert.Equal("NO DEPOT", CardOf(truck));
        HostGame.Buildings.Place(BuildingKind.SupplyDepot, Team.Enemy, home, 0f, instant: true);
        Await(() => truck.Harvester!.State == HarvestState.Returning);
        Assert.Equal("HAULING 500", CardOf(truck));

        // The airfield must stand before the jet flies, as the test waits for its landing.
        HostGame.Buildings.Place(BuildingKind.Airfield, Team.Enemy, home + new Vector3(0f, 0f, 60f), 0f, instant: true);
        UnitController jet = HostGame.DeployFromReserve(Team.Enemy, UnitKind.Falcon, home, 0f)!;
        Assert.True(jet.Mission!.Launch(home + new Vector3(60f, 0f, 0f)));
        // Rearming begins with the landing and ends with IsReady, so the card is read once in
        // between and once after.
        Await(() => jet.Mission.Landings == 1);
        Assert.Equal("REARMING", CardOf(jet));
        Await(() => jet.Mission.IsReady);
        Assert.Equal("READY", CardOf(jet));

        // Waits for at most 1200 steps of 0.1, that is 120 seconds. The last check turns a moment
        // that never comes into a failure at the waiting line.
        void Await(Func<bool> moment)
        {
            for (int i = 0; i < 1200 && !moment(); i++)
                Pass(0.1f);
            Assert.True(moment());
        }

        string CardOf(UnitController unit)
        {
            guest.Selection.SelectOnly(guest.Units.ById(unit.NetId));
            Pass(0.5f);
            return guest.UI.CardStatus;
        }
    }

    [Fact]
    public void Who_comes_back_still_knows_what_he_told_his_units_and_buildings()
    {
        GameBootstrap guest = StartMatch();
        // This copy is read again after the return and in the next round, so the test relies on a
        // slot keeping its object throughout.
        BuildingController yard = HostGame.Buildings.Of(Team.Enemy)[0], copy = guest.Buildings.SlotAt(yard.SlotIndex)!;
        Assert.True(yard.Profile.CanProduce);
        guest.Director.IssueRally(copy, yard.Position + new Vector3(30f, 0f, 0f));
        guest.Director.IssueRallyMode(copy, RallyMode.AttackMove);
        guest.Selection.SelectAll();
        SwitchFire();
        // Checked on the host: the click on the guest's deck must have reached all his units
        // there.
        Assert.DoesNotContain(HostGame.Units.Of(Team.Enemy), unit => unit.Combat.AutoEngage);
        DropFor(guest, 0.5f);
        // The click falls into the time without a line, so the host's units go on holding their
        // fire. After the return the deck must show the host's state, not this click.
        SwitchFire(); // which nobody hears
        Pass(3f);
        guest.Selection.SelectAll();
        Pass(0.5f);
        Assert.True(guest.UI.Deck[1].IsActive);
        Assert.Equal((yard.RallyMode, yard.RallyLegCount, yard.RallyPoint), (copy.RallyMode, copy.RallyLegCount, copy.RallyPoint));
        // The equality above would also hold if both had lost the order, so the values themselves
        // are checked too.
        Assert.Equal((RallyMode.AttackMove, 1), (copy.RallyMode, copy.RallyLegCount));

        HostGame.EndRound("the test ends it");
        Pass(0.5f);
        GetReady(guest);
        Assert.True(Host.StartMatch());
        Pass(0.5f);
        guest.Selection.SelectAll();
        Pass(0.5f);
        // A new round starts from nothing: neither held fire nor rally orders may be carried over
        // from the one before.
        Assert.False(guest.UI.Deck[1].IsActive);
        Assert.Equal((RallyMode.Move, 0), (copy.RallyMode, copy.RallyLegCount));

        void SwitchFire()
        {
            Pass(0.5f);
            guest.UI.OnDeckClicked(1);
            Pass(0.5f);
        }
    }

    [Fact]
    public void A_guest_hears_what_is_taken_and_keeps_his_barrage_when_he_returns()
    {
        // Set before the match starts; with 1 second to take a point, the 2 seconds below are
        // enough.
        HostGame.Config.CaptureSeconds = 1f;
        GameBootstrap guest = StartMatch();
        CapturePoint zone = HostGame.Captures.At(0)!, seen = guest.Captures.At(0)!;
        UnitController tank = HostGame.DeployFromReserve(Team.Enemy, UnitKind.Vanguard, zone.Center, 0f)!;
        Pass(2f);
        Assert.Equal(((int)Team.Enemy, (int)Team.Enemy), (zone.Owner, seen.Owner));
        Assert.StartsWith("POINT A TAKEN", guest.UI.HintText);

        HostGame.Buildings.Place(BuildingKind.OrdnanceYard, Team.Enemy, HostGame.HomeOf(Team.Enemy), 0f, instant: true);
        HostGame.Powers.ChargeFully(Team.Enemy);
        // On his return the guest is told anew who owns the point. That is a state and no news, so
        // the hint must not announce it again.
        guest.Net.DevDropConnection();
        Pass(5f);
        Assert.Equal(((int)Team.Enemy, true), (seen.Owner, guest.Powers.Ready(Team.Enemy)));
        Assert.DoesNotContain("POINT A", guest.UI.HintText);
        // The clock runs on while he is away: 2 seconds before the break and 5 after it make 7,
        // plus what the start of the match took.
        Assert.InRange(guest.Booking.Seconds, 7f, 8f);

        tank.Health.Kill(null); // so that the guest sees nothing of what follows
        HostGame.DeployFromReserve(Team.Player, UnitKind.Vanguard, zone.Center, 0f);
        Pass(3f);
        // With the tank dead he has no unit at the point, yet the owner and the message must still
        // reach him.
        Assert.Equal((int)Team.Player, seen.Owner);
        Assert.Equal("POINT A LOST TO AZURE", guest.UI.HintText);

        BuildingController depot = HostGame.Buildings.Place(BuildingKind.SupplyDepot, Team.Player, HostGame.HomeOf(Team.Enemy) + new Vector3(0f, 0f, 40f), 0f, instant: true)!;
        Pass(0.3f);
        // The order counts: the depot goes to the guest first and then back, so the same building
        // gives both messages.
        foreach ((Team side, string news) in ((Team, string)[])[(Team.Enemy, "SUPPLY DEPOT CAPTURED"), (Team.Player, "SUPPLY DEPOT LOST")])
        {
            HostGame.Buildings.Transfer(depot, side);
            Pass(0.3f);
            Assert.Equal((side, news), (guest.Buildings.SlotAt(depot.SlotIndex)!.Team, guest.UI.HintText));
        }
    }

    /// <summary>His game alone knows it. The second time, the line fails before any of his units has come back.</summary>
    [Fact]
    public void Who_comes_back_finds_his_view_his_groups_and_the_ground_that_he_knew()
    {
        GameBootstrap guest = StartMatch();
        Pass(1f);
        // The other side's home, ground that the guest knows only through the scout sent there.
        Vector3 far = guest.HomeOf(Team.Player);
        UnitController scout = HostGame.DeployFromReserve(Team.Enemy, UnitKind.Vanguard, far, 0f)!;
        Pass(1f);
        // Without the scout the ground is no longer in sight, only explored, and that is the
        // knowledge which must survive.
        scout.Health.Kill(null);
        Pass(0.5f);
        guest.Selection.SelectArmy();
        guest.Selection.AssignGroup(4);
        int[] group = guest.Selection.GroupIds()[4];
        Assert.NotEmpty(group);
        float home = guest.CameraRig.HomeYaw;
        // Turned 40 degrees away from the home direction, so a view that was merely reset can't
        // pass for one that was kept.
        guest.CameraRig.SnapTo(far, home + 40f);

        for (int time = 0; time < 2; time++)
        {
            guest.Net.DevDropConnection();
            // Steps of 0.005 seconds stop right after the line is back, before the first units
            // arrive. Longer steps could run past that moment, and the second break would then not
            // come in time.
            while (guest.Net.State == NetSession.Phase.Reconnecting)
                _fixture.Run(0.005f, step: 0.005f);
            // GroupSize counts units that are there, and none are yet. The numbers in GroupIds
            // have to outlast this, or the group couldn't be filled again later.
            Assert.Equal(0, guest.Selection.GroupSize(4));
        }
        Pass(2f);
        // Both sides are sorted, so the group may come back in another order.
        Assert.Equal(group.Order(), guest.Selection.GroupIds()[4].Order());
        Assert.Equal(group.Length, guest.Selection.GroupSize(4));
        Assert.Equal(VisionState.Explored, guest.Fog.Of(Team.Enemy).At(far));
        Assert.Equal((home + 40f, home), (guest.CameraRig.Yaw, guest.CameraRig.HomeYaw));
        Assert.InRange(Targeting.PlanarDistance(far, guest.CameraRig.Focus), 0f, 1f);

        guest.Net.DevDropConnection();
        while (guest.Net.State == NetSession.Phase.Reconnecting)
            Pass(0.05f);
        // Ended so soon after the return that what was kept might still be waiting to be restored.
        // In the next round, groups and explored ground must be gone.
        HostGame.EndRound("the player ended it");
        Pass(0.3f);
        GetReady(guest);
        Assert.True(Host.StartMatch());
        Pass(1f);
        Assert.Empty(guest.Selection.GroupIds()[4]);
        Assert.False(guest.Fog.HasExplored(Team.Enemy, far));
    }

    /// <summary>The line fails twice, the second time before any building has come back.</summary>
    [Fact]
    public void Who_comes_back_still_sees_the_enemy_buildings_that_he_has_found()
    {
        GameBootstrap guest = StartMatch();
        BuildingController found = HostGame.Buildings.Of(Team.Player)[0], yard = HostGame.Buildings.Of(Team.Enemy)[0];
        guest.Director.IssueRally(Copy(yard), yard.Position + new Vector3(30f, 0f, 0f));
        // 20 units from the building, close enough for the guest to find it.
        UnitController scout = HostGame.DeployFromReserve(Team.Enemy, UnitKind.Vanguard, found.Position + new Vector3(0f, 0f, 20f), 0f)!;
        Pass(1f);
        scout.Health.Kill(null);
        Pass(0.5f);
        // Built after the scout's death, so the guest has never seen it. It is the counterpart to
        // the building he found.
        BuildingController later = HostGame.Buildings.Place(BuildingKind.PowerPlant, Team.Player, found.Position + new Vector3(25f, 0f, 0f), 0f, instant: true)!;
        Pass(0.5f);

        for (int time = 0; time < 2; time++)
        {
            guest.Net.DevDropConnection();
            while (guest.Net.State == NetSession.Phase.Reconnecting)
                _fixture.Run(0.005f, step: 0.005f);
            // Idle shows that the copy hasn't come back yet, so the second break hits a game
            // without buildings.
            Assert.Equal(BuildingState.Idle, Copy(found).State);
        }
        Pass(2f);
        Assert.False(guest.Fog.CanSee(Team.Enemy, found.Position));
        // Both buildings stand in the guest's game, out of his sight; IsHidden alone tells the one
        // he found from the one he never saw.
        Assert.Equal((BuildingState.Operational, false), (Copy(found).State, Copy(found).IsHidden));
        Assert.Equal((BuildingState.Operational, true), (Copy(later).State, Copy(later).IsHidden));
        Assert.Equal(1, Copy(yard).RallyLegCount);

        BuildingController Copy(BuildingController building) => guest.Buildings.SlotAt(building.SlotIndex)!;
    }

    [Fact]
    public void A_guest_who_names_no_builder_leaves_the_choice_to_the_host()
    {
        GameBootstrap guest = StartMatch();
        UnitController builder = HostGame.DeployFromReserve(Team.Enemy, UnitKind.Constructor, HostGame.HomeOf(Team.Enemy), 0f)!;
        Pass(0.3f);
        List<int> named = [];
        // Notes whom each order names as it leaves the guest, so no answer from the host is
        // needed.
        guest.Director.Sender += order => named.Add(order.Target);
        PlayerRequests requests = new(guest);
        // With null nothing is selected and the order carries 0, which names nobody, although a
        // builder stands ready. With the builder selected it carries his number.
        foreach (UnitController? chosen in (UnitController?[])[null, guest.Units.ById(builder.NetId)])
        {
            guest.Selection.SelectOnly(chosen);
            Assert.True(guest.Placement.Begin(BuildingKind.PowerPlant));
            requests.ConfirmPlacement();
        }

        Assert.Equal([0, builder.NetId], named);
    }

    [Fact]
    public void What_isnt_acknowledged_is_sent_again()
    {
        HostGame.ApplyMatch(MatchMode.Host, Team.Player, null);
        HostGame.RestartRound();
        HostGame.Units.Clear();
        // A grid of ten by ten, 6 units apart, from -30 to 24 on both axes: number 37 stands at x
        // = 7 * 6 - 30 = 12 and z = 3 * 6 - 30 = -12.
        for (int i = 0; i < 100; i++)
            HostGame.ReserveOf(Team.Player)!.Deploy(UnitKind.Ranger, new Vector3(i % 10 * 6f - 30f, 0f, i / 10 * 6f - 30f), 0f);
        // The 100 units don't fit into one snapshot: 70 go into the first and 30 into the second,
        // and the third is empty. As no acknowledgement comes, the same three follow again.
        Assert.Equal([70, 30, 0, 70, 30, 0], Enumerable.Range(0, 6).Select(_ => Host.DebugSnapshotUnacknowledged(Team.Player).Units!.Count));
        // After a full cycle the next unacknowledged snapshot would hold 70 units again; this one
        // must be empty.
        Assert.Empty(Host.DebugSnapshot(Team.Player).Units!);
    }

    [Fact]
    public void Over_a_bad_link_the_picture_still_comes_to_agree()
    {
        (_fixture.Network.Loss, _fixture.Network.DelaySeconds, _fixture.Network.Jitter) = (0.1f, 0.2f, 0.05f);
        Assert.True(Host.HostRoom());
        GameBootstrap guest = NewGuest();
        Join(guest, "anna");
        // Messages take 0.2 seconds and one in ten is lost, so each step in the room gets 3
        // seconds to get through.
        Pass(3f);
        guest.Net.RequestRoomChange(NetRoomAction.Ready, 0, 1);
        Pass(3f);
        Assert.True(Host.StartMatch());
        Pass(3f);

        // A fixed copy of the list, so that the loop below also visits army[0] after its death.
        UnitController[] army = [.. HostGame.Units.Of(Team.Enemy)];
        guest.Director.Issue(MatchCommand.For(MatchCommandKind.Move) with { Units = [.. army.Select(unit => (ushort)unit.NetId)] });
        Pass(4f);
        Assert.Contains(army, unit => unit.Movement.HasOrder);
        // Stopped so that the copies can catch up; moving units would never agree within 0.2.
        foreach (UnitController unit in army)
            unit.Movement.Stop();
        army[0].Health.Kill(null);
        army[1].Health.ApplyDamage(30f, null);
        Pass(4f);
        foreach (UnitController unit in army)
        {
            UnitController seen = guest.Units.ById(unit.NetId)!;
            Assert.Equal(unit.IsDead, seen.IsDead);
            // Leaves room for rounding to whole numbers, which shifts a value by at most 0.5.
            Assert.InRange(seen.Health.Current, unit.Health.Current - 0.6f, unit.Health.Current + 0.6f);
            if (!unit.IsDead)
                Assert.InRange(Targeting.PlanarDistance(unit.Position, seen.Position), 0f, 0.2f);
        }

        Pass(6f);
        Assert.Equal((true, 0), (guest.Net.DigestsChecked > 0, guest.Net.DesyncWarnings));
        // There and back at 0.2 seconds each makes 400 milliseconds, and the session's own
        // handling comes on top.
        Assert.True(Host.PingMilliseconds > 400);
    }

    [Fact]
    public void Over_a_bad_link_units_glide()
    {
        (_fixture.Network.Loss, _fixture.Network.DelaySeconds, _fixture.Network.Jitter) = (0.1f, 0.2f, 0.05f);
        GameBootstrap guest = StartMatch();
        Pass(3f);
        // Ordered on the host itself, so the command can't be lost; only the pictures of the march
        // cross the bad link.
        HostGame.Director.Execute(MatchCommand.For(MatchCommandKind.Move) with
        {
            Team = (byte)Team.Enemy,
            Units = HostGame.Director.Ids(HostGame.Units.Of(Team.Enemy)),
            X = 0f,
            Z = 0f,
        });

        const float frame = 1f / 60f;
        UnitController first = guest.Units.Of(Team.Enemy)[0];
        Vector3 start = first.Position;
        Dictionary<UnitController, Vector3> before = [];
        float fastest = 0f;
        // 480 frames of a sixtieth make 8 seconds. Each is run singly, as a jump between two
        // frames would be hidden by a longer run.
        for (int i = 0; i < 480; i++)
        {
            _fixture.Run(frame, frame);
            foreach (UnitController unit in guest.Units.Of(Team.Enemy))
            {
                // A unit seen for the first time is compared with its own position, which gives a
                // step of 0 and not a false jump.
                float step = Targeting.PlanarDistance(unit.Position, before.GetValueOrDefault(unit, unit.Position));
                // Speed as a share of the unit's top speed: 0.1 in one frame is 6 a second, which
                // is 1.0 for a unit with a top speed of 6, while 0.13 would give 1.3.
                fastest = MathF.Max(fastest, step / frame / unit.Profile.MaxSpeed);
                before[unit] = unit.Position;
            }
        }

        Assert.InRange(Targeting.PlanarDistance(start, first.Position), 20f, 200f);
        // The lower bound shows that a unit really ran at nearly full speed, the upper one that
        // none leapt to make up for lost pictures.
        Assert.InRange(fastest, 0.9f, 1.3f);
    }

    [Fact]
    public void A_guest_isnt_fooled_by_old_news()
    {
        // Host's own game is made a client, so that snapshots can be applied to it without any
        // network.
        HostGame.ApplyMatch(MatchMode.Client, Team.Enemy, null);
        HostGame.RestartRound();
        uint sequence = 0;
        NetUnitState unit = new() { Id = 500, Team = (byte)Team.Player, Kind = (byte)UnitKind.Ranger, Health = 50 };
        // None of these may create a unit: one already dead when first heard of, an unknown kind,
        // an unknown side, and the number 0.
        Show(unit with { Flags = NetUnitFlags.Dead }, unit with { Id = 501, Kind = 99 }, unit with { Id = 502, Team = 9 }, unit with { Id = 0 });
        Assert.Equal(0, HostGame.Units.Count);
        Show(unit);
        Assert.Equal((1, 50f), (Host.MirroredUnits, HostGame.Units.ById(500)!.Health.Current));
        // Show counts up before sending, so this repeats number 2. The snapshot must be counted as
        // out of order, and the death in it ignored.
        sequence--;
        Show(unit with { Flags = NetUnitFlags.Dead });
        Assert.Equal((1, false), (Host.SnapshotsOutOfOrder, HostGame.Units.ById(500)!.IsDead));
        sequence = 5000;
        Show(unit);
        // The next number is 1 after 5001. A step back that large means a new count and is
        // accepted, unlike the repeated number above.
        sequence = 0; // of a new match: the one before came late
        Show(unit with { Health = 0 });
        // Health came as 0 but without the Dead flag: the unit lives on and is shown with 1.
        Assert.Equal(1f, HostGame.Units.ById(500)!.Health.Current);

        int falls = 0;
        HostGame.Buildings.BuildingDestroyed += _ => falls++;
        NetBuildingState yard = new() { Slot = 3, Kind = (byte)BuildingKind.OrdnanceYard, State = (byte)BuildingState.Destroyed, X = 160 };
        ShowBuilding(yard);
        // A building first heard of as a ruin is shown as one, but its fall isn't announced, since
        // nobody here saw it stand.
        Assert.Equal((0, true), (falls, HostGame.Buildings.SlotAt(3)!.IsDestroyed));
        ShowBuilding(yard with { State = (byte)BuildingState.Operational, Health = 200, X = 320 });
        // Positions are sent in sixteenths: 320 / 16 = 20.
        Assert.Equal((true, 20f), (HostGame.Buildings.SlotAt(3)!.IsOperational, HostGame.Buildings.SlotAt(3)!.Position.X));
        ShowBuilding(yard with { X = 320 });
        // This time it stood before it fell, so the event comes, and only once.
        Assert.Equal((1, true), (falls, HostGame.Buildings.SlotAt(3)!.IsDestroyed));

        // Both helpers raise the same counter, so units and buildings form one stream, and setting
        // sequence by hand affects the next call of either.
        void Show(params NetUnitState[] states) => Host.DebugApply(new NetSnapshot { Sequence = ++sequence, Units = [.. states] });
        void ShowBuilding(NetBuildingState state) => Host.DebugApply(new NetSnapshot { Sequence = ++sequence, Buildings = [state] });
    }
}

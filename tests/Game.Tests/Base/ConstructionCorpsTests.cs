/*
 * Plays out how constructors get, queue, keep and lose their work on sites and repairs. Each test
 * makes a Base of its own, puts sites on it with Site or finished buildings with Stand, spawns
 * units and gives orders through ConstructionCorps or a builder's own BuildQueue. Time passes only
 * in game.Run or an explicit Tick, so calls with neither between them fall into one frame, and
 * some tests depend on that. A player's move order is imitated by NotePlayerOrder followed by
 * SetDestination. WalledIn and Damaged set up the scenes that several tests need.
 */
namespace Drovnik.Tests;

public sealed class ConstructionCorpsTests
{
    /// <summary>
    /// The other builder is always 10 seconds away. At 12 seconds the named one is only 2 seconds
    /// slower and keeps the site; at 14 it is 4 seconds slower and loses it.
    /// </summary>
    [Theory]
    [InlineData(12f, true)]
    [InlineData(14f, false)]
    public void The_named_builder_gets_the_site_unless_another_is_much_sooner(float seconds, bool named)
    {
        Base game = new();
        BuildingController site = game.Site(BuildingKind.PowerPlant);
        // Distances are given in seconds of travel at three quarters of the top speed, so a new
        // MaxSpeed in the unit's profile moves both builders alike and the cases keep their
        // meaning.
        float pace = 0.75f * UnitProfile.Template(UnitKind.Constructor).MaxSpeed;
        UnitController other = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(-10f * pace, 0f));
        UnitController wanted = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(seconds * pace, 0f));
        Assert.True(ConstructionCorps.Order(wanted, site));
        Assert.Same(named ? wanted : other, site.Builder);
    }

    [Fact]
    public void Repairs_cost_a_share_of_the_price()
    {
        Base game = new();
        BuildingController plant = game.Stand(BuildingKind.PowerPlant);
        // Half of the health is lost, so half of the full repair share is due: the price is share
        // * credits / 2.
        float half = plant.Health!.Max / 2f, price = game.Config.BuildingRepairCostShare * plant.Profile.Credits / 2f;
        plant.ApplyDamage(half, null);
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 7f));
        Assert.True(builder.BuildQueue!.OrderRepair(plant));
        // Only the queue is ticked, for 10 seconds in all, and the rest of the game stands still.
        // The builder therefore has to be within reach of the plant from the start.
        for (int i = 0; i < 100; i++)
            builder.BuildQueue.Tick(0.1f);
        Assert.Equal(plant.Health.Max, plant.Health.Current, 0.01f);
        Assert.Equal(price, builder.BuildQueue.RepairSpent, 1f);
        Assert.Equal(builder.BuildQueue.RepairSpent, game.Economy.Spent(Team.Player));
        // With full health back there is nothing to mend, so a second order has to be refused.
        Assert.False(builder.BuildQueue.OrderRepair(plant));
    }

    /// <summary>Walls of depots shut in the ground before the site, on the side from which the builder comes.</summary>
    [Fact]
    public void A_builder_works_where_it_can_get_to()
    {
        MapGenerator map = Base.FlatCrown();
        Base game = new(null, map);
        Vector3 centre = map.StartPosition(0);
        BuildingController Put(BuildingKind kind, float x, float z) => game.Buildings.Place(kind, Team.Player, centre + new Vector3(x, 0f, z), 0f, true)!;
        // Five depots at X -20 to 20 close the side towards the builder, two more on each flank
        // close the sides, and the pair at X -11 and 11 fills the gaps beside the site. What
        // remains is a pocket in front of the site.
        for (int i = -2; i <= 2; i++)
            Put(BuildingKind.SupplyDepot, i * 10f, 26f);
        for (int i = 0; i < 2; i++)
            _ = (Put(BuildingKind.SupplyDepot, -20f, i * 9f + 8f), Put(BuildingKind.SupplyDepot, 20f, i * 9f + 8f));
        _ = (Put(BuildingKind.SupplyDepot, -11f, 0f), Put(BuildingKind.SupplyDepot, 11f, 0f));
        BuildingController site = game.Buildings.Place(BuildingKind.PowerPlant, Team.Player, centre, 0f, false)!;
        // The grid is made once all the buildings stand and is refreshed before its regions are
        // read, as the checks below compare those regions.
        game.Units.Nav = new NavGrid(map, game.Buildings);
        game.Units.Nav.Refresh();
        Vector3 from = centre + new Vector3(0f, 0f, 45f);
        // Makes sure of the scene itself: the spot right before the site must be cut off from the
        // builder, or the next check would prove nothing.
        Assert.NotEqual(game.Units.Nav.RegionAt(from), game.Units.Nav.RegionAt(centre + new Vector3(0f, 0f, 13f)));
        // The nearest side of the site lies in the closed pocket, so the station has to be picked
        // by where the builder can get to and not by distance alone.
        Assert.Equal(game.Units.Nav.RegionAt(from), game.Units.Nav.RegionAt(site.BuildStation(from)));
    }

    /// <summary>The only gate of the yard is twice as wide as the builder, yet no cell of the grid is free in it.</summary>
    [Fact]
    public void A_builder_finds_out_of_a_yard()
    {
        (Base game, Vector3 centre) = WalledIn(half: 10f, gate: 4f);
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, centre);
        // WalledIn leaves the gate on the side of negative Z and this goal lies at positive Z, so
        // the builder must go out at the back and round the yard.
        Vector3 away = centre + new Vector3(0f, 0f, 40f);
        // The grid knows no way between the two points. Should this ever fail, the test would only
        // show an ordinary walk.
        Assert.NotEqual(game.Units.Nav!.RegionAt(centre), game.Units.Nav.RegionAt(away));
        FormationManager.IssueMoveOrder([builder], away, game.Config, game.Ground, []);
        game.Run(25f);
        Assert.InRange(Targeting.PlanarDistance(builder.Position, away), 0f, 2f);
    }

    /// <summary>A guest hears only that somebody works, and finds the building by himself.</summary>
    [Theory]
    [InlineData(UnitKind.Constructor)]
    [InlineData(UnitKind.Engineer)]
    public void A_hole_between_buildings_is_reached_through_them(UnitKind kind)
    {
        (Base game, Vector3 centre) = WalledIn(half: 8.05f, gate: 0f);
        bool builds = kind == UnitKind.Constructor;
        // The constructor builds a site of its own side, while the engineer is an enemy who
        // captures a finished plant. The final check of the team thus covers both: Player after
        // building, Enemy after capture.
        Team side = builds ? Team.Player : Team.Enemy;
        game.Stand(BuildingKind.PowerPlant, centre.X + 60f, centre.Z);
        BuildingController plant = builds ? game.Site(BuildingKind.PowerPlant, centre.X, centre.Z) : game.Stand(BuildingKind.PowerPlant, centre.X, centre.Z);
        UnitController worker = game.Spawn(side, kind, centre + new Vector3(20f, 0f, 30f));
        Assert.True(builds ? ConstructionCorps.Assign(worker, plant) : worker.Capturer!.Order(plant));
        // Waits up to 15 seconds for the work to begin and stops at the first second in which it
        // has, so that the guest's view is tested while the work goes on.
        for (int second = 0; second < 15 && worker.Work == UnitWorkKind.None; second++)
            game.Run(1f);

        // This unit gets no order, only the worker's place and the sign that it works. From these,
        // TickView has to pick the enclosed plant, though the plants of the wall stand close by
        // too.
        UnitController seen = game.Spawn(side, kind, worker.Position);
        seen.SetWork(UnitWorkKind.Building);
        seen.BuildQueue?.TickView(1f);
        seen.Capturer?.TickView();
        Assert.Same(plant, builds ? seen.BuildQueue!.Current : seen.Capturer!.Target);
        // Taken away before time runs on, so that the worker that was given the order has to
        // finish alone.
        seen.Health.Kill(null);

        game.Run(25f);
        Assert.Equal((true, side), (plant.IsOperational, plant.Team));
    }

    /// <summary>Power plants round a square, which leave a gate on its near side.</summary>
    private static (Base Game, Vector3 Centre) WalledIn(float half, float gate)
    {
        MapGenerator map = Base.FlatCrown();
        Base game = new(null, map);
        Vector3 centre = map.StartPosition(0);
        // Three sides get three plants each, 8 apart. The end plants of adjoining sides overlap at
        // the corners, so no way out is left there.
        for (int i = -1; i <= 1; i++)
        {
            game.Stand(BuildingKind.PowerPlant, centre.X + 8f * i, centre.Z + half);
            game.Stand(BuildingKind.PowerPlant, centre.X + half, centre.Z + 8f * i);
            game.Stand(BuildingKind.PowerPlant, centre.X - half, centre.Z + 8f * i);
        }
        // The near side has two plants, each moved outwards by half the gate. With a gate of 4
        // their centres are at X -6 and 6; with 0 they are at -4 and 4, 8 apart like the rest, and
        // the wall is closed.
        game.Stand(BuildingKind.PowerPlant, centre.X - 4f - gate / 2f, centre.Z - half);
        game.Stand(BuildingKind.PowerPlant, centre.X + 4f + gate / 2f, centre.Z - half);
        // Comes after the last plant, so that the grid is made with the whole wall in place.
        game.Units.Nav = new NavGrid(map, game.Buildings);
        game.Units.Nav.Refresh();
        return (game, centre);
    }

    /// <summary>The idle one stands nearer to the site than the one on its way, but farther off than the one behind the walls.</summary>
    [Theory]
    [InlineData(62f, 50f, false)]
    [InlineData(0f, 130f, true)]
    public void Resuming_a_site_takes_it_only_from_a_builder_that_gets_no_nearer(float from, float idleFrom, bool taken)
    {
        (Base game, Vector3 centre) = WalledIn(half: 10f, gate: 0f);
        // The site is at Z 32, outside the wall. In the first case the builder is 30 away and the
        // idle one 18, yet the builder can walk freely and keeps the site. In the second the
        // builder is 32 away but shut in, so the idle one gets it from 98 away.
        BuildingController site = game.Site(BuildingKind.PowerPlant, centre.X, centre.Z + 32f);
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, centre + new Vector3(0f, 0f, from));
        UnitController idle = game.Spawn(Team.Player, UnitKind.Constructor, centre + new Vector3(0f, 0f, idleFrom));
        ConstructionCorps.Assign(builder, site);
        // Resumes the site every 3 seconds, for 36 at most, as an impatient player would. Each
        // call must answer Started, whether or not the builder changes, and must not keep handing
        // the site to and fro.
        for (int beat = 0; beat < 12 && !site.BuilderOnSite; beat++)
        {
            game.Run(3f);
            Assert.Equal(ResumeResult.Started, ConstructionCorps.ResumeOrQueue(game.Units, game.Buildings, site, null));
        }
        Assert.Equal((true, taken ? idle : builder), (site.BuilderOnSite, site.Builder));
    }

    [Fact]
    public void A_busy_builder_queues_sites_and_an_idle_one_takes_them_over()
    {
        Base game = new();
        // The sites lie 20 apart, at X 0, 20, 40 and 60, and nobody works on them yet, so all four
        // count as paused.
        BuildingController[] sites = [.. Enumerable.Range(0, 4).Select(i => game.Site(BuildingKind.PowerPlant, i * 20f))];
        UnitController first = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 8f));
        Assert.Equal(4, ConstructionCorps.PausedCount(game.Buildings, Team.Player));
        foreach (BuildingController site in sites)
            Assert.True(first.BuildQueue!.Order(site));
        Assert.Same(first, sites[0].Builder);
        // The first order becomes the current work and does not stand in the queue, which holds
        // only the three that wait.
        Assert.Equal(sites[1..], first.BuildQueue!.Queue);
        // The head can't move up any further. Index 2 can, which puts the last site before the one
        // at X 40, and index 9 lies past the end.
        Assert.False(first.BuildQueue.MoveUp(0));
        Assert.True(first.BuildQueue.MoveUp(2));
        Assert.False(first.BuildQueue.RemoveAt(9));
        // A site that waits in a builder's queue is not paused, even though nobody stands at it.
        Assert.Equal(0, ConstructionCorps.PausedCount(game.Buildings, Team.Player));

        // Appears right beside the last site, idle and without an order. Within a second it has to
        // take one of the waiting sites, so that two have a builder.
        UnitController second = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(60f, 8f));
        game.Run(1f);
        Assert.Equal(2, sites.Count(site => site.HasBuilder));
        Assert.True(second.BuildQueue!.IsBusy);
        game.Run(40f);
        Assert.All(sites, site => Assert.True(site.IsOperational));
    }

    [Fact]
    public void A_players_order_suspends_the_queue_until_the_site_is_resumed()
    {
        Base game = new();
        BuildingController near = game.Site(BuildingKind.PowerPlant), far = game.Site(BuildingKind.PowerPlant, 30f);
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 8f));
        builder.BuildQueue!.Order(near);
        builder.BuildQueue.Order(far);
        game.Run(1f);
        // The order is noted first and the movement set after it, as a player's command. It
        // suspends the queue instead of being dropped for the next site.
        builder.BuildQueue.NotePlayerOrder();
        builder.Movement.SetDestination(Base.At(0f, 90f), Vector3.UnitZ);
        game.Run(20f);
        Assert.True(builder.BuildQueue.Suspended);
        Assert.True(near.ConstructionPaused && far.ConstructionPaused);
        // Only the near site is resumed, but that ends the suspension of the whole queue, so the
        // far one gets built as well.
        Assert.Equal(ResumeResult.Started, ConstructionCorps.ResumeOrQueue(game.Units, game.Buildings, near, [builder]));
        game.Run(40f);
        Assert.True(near.IsOperational && far.IsOperational);
        // A finished site has nothing to resume.
        Assert.Equal(ResumeResult.Failed, ConstructionCorps.ResumeOrQueue(game.Units, game.Buildings, near, null));
    }

    [Fact]
    public void A_builder_that_is_called_away_from_a_repair_puts_its_tools_down()
    {
        Base game = new();
        BuildingController plant = game.Stand(BuildingKind.PowerPlant);
        plant.ApplyDamage(plant.Health!.Max / 2f, null);
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 8f));
        builder.BuildQueue!.OrderRepair(plant);
        game.Run(1f);
        // Shows that the repair had begun; otherwise the last check would hold for a builder that
        // had never started.
        Assert.True(builder.IsWorking);
        builder.BuildQueue.NotePlayerOrder();
        builder.Movement.SetDestination(Base.At(0f, 90f), Vector3.UnitZ);
        game.Run(1f);
        Assert.False(builder.IsWorking);
    }

    [Fact]
    public void A_builder_finishes_the_players_move_before_it_helps_others()
    {
        Base game = new();
        UnitController busy = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 8f));
        foreach (float x in new[] { 0f, 20f, 40f })
            busy.BuildQueue!.Order(game.Site(BuildingKind.PowerPlant, x));
        // Stands right beside the last waiting site, so it would be the natural helper. The move
        // to Z 40 has to come first: it is still free after 2 seconds and at work 10 seconds
        // later.
        UnitController other = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(40f, 8f));
        other.BuildQueue!.NotePlayerOrder();
        other.Movement.SetDestination(Base.At(40f, 40f), Vector3.UnitZ);
        game.Run(2f);
        Assert.False(other.BuildQueue.IsBusy);
        game.Run(10f);
        Assert.True(other.BuildQueue.IsBusy);
    }

    /// <summary>Also from 20 m away, where the builder can reach neither from the other.</summary>
    [Theory]
    [InlineData(20f, 5000)]
    [InlineData(60f, 5000)]
    [InlineData(20f, 0)]
    public void A_repair_and_the_sites_that_wait_for_the_builder_all_get_done(float apart, int credits)
    {
        Base game = new();
        BuildingController plant = Damaged(game, -apart), first = game.Site(BuildingKind.PowerPlant), second = game.Site(BuildingKind.PowerPlant, 20f);
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 8f));
        Assert.True(builder.BuildQueue!.Order(first) && builder.BuildQueue.Order(second));
        game.Run(2f);
        // The credits change only when the first site is under way. With none, the repair can't be
        // paid for and must not hold up the two sites.
        game.Economy.Set(Team.Player, credits);
        // An undamaged plant is refused, and the refusal must leave the current work as it was.
        Assert.False(builder.BuildQueue.OrderRepair(game.Stand(BuildingKind.PowerPlant, 0f, 60f)));
        Assert.Same(first, builder.BuildQueue.Current);
        Assert.True(builder.BuildQueue.OrderRepair(plant));
        // A repair goes before the building work: the interrupted site returns to the head of the
        // queue, ahead of the one that was waiting already.
        Assert.Equal([first, second], builder.BuildQueue.Queue);
        game.Run(90f);
        Assert.True(first.IsOperational && second.IsOperational);

        // Matters for the case without credits: once there is money, the builder has to come back
        // to the repair by itself, with no new order.
        game.Economy.Set(Team.Player, 5000);
        game.Run(20f);
        Assert.Equal(1f, plant.Health!.Fraction, 0.01f);
    }

    [Fact]
    public void A_site_interrupts_a_repair_only_when_nobody_is_idle_and_not_for_good()
    {
        Base game = new();
        BuildingController plant = Damaged(game);
        UnitController mender = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 8f)), idle = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 150f));
        mender.BuildQueue!.OrderRepair(plant);
        BuildingController far = game.Site(BuildingKind.PowerPlant, 20f), near = game.Site(BuildingKind.PowerPlant, -20f);
        // The order names the mender, but an idle builder exists, so he gets the site even from
        // 150 away and the repair goes on.
        Assert.True(ConstructionCorps.Order(mender, far));
        Assert.Same(idle, far.Builder);
        // Now the far site has lost its builder and nobody is idle, so the next order has to
        // interrupt the mender.
        idle.Health.Kill(null);

        Assert.Equal(ResumeResult.Started, ConstructionCorps.ResumeOrQueue(game.Units, game.Buildings, near, [mender]));
        game.Run(5f);
        Assert.True(near.BuilderOnSite);
        game.Run(60f);
        // One order was given for the near site. The mender must also take over what the dead
        // builder left, and then go back to the repair.
        Assert.True(near.IsOperational && far.IsOperational);
        Assert.Equal(1f, plant.Health!.Fraction, 0.01f);
    }

    /// <summary>Nor does a builder go back by itself to where a repair has called it from.</summary>
    [Fact]
    public void A_dead_builders_sites_are_taken_over_but_not_beside_an_enemy()
    {
        Base game = new();
        BuildingController safe = game.Site(BuildingKind.PowerPlant), contested = game.Site(BuildingKind.PowerPlant, 100f), left = game.Site(BuildingKind.PowerPlant, -40f);
        UnitController first = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(-40f, 8f));
        first.BuildQueue!.Order(left);
        game.Run(1f);
        // Called away without NotePlayerOrder. The site at X -40 is thereby put aside, and nobody
        // may take it up unasked for the rest of the test.
        first.Movement.SetDestination(Base.At(0f, 30f), Vector3.UnitZ);
        game.Run(0.1f);
        first.BuildQueue.Order(contested);
        first.BuildQueue.Order(safe);
        UnitController enemy = game.Spawn(Team.Enemy, UnitKind.Titan, Base.At(140f, 0f));
        // The Titan must only be near the contested site, 40 away, and not shoot, or the builders
        // would die and the result would say nothing about their choice.
        enemy.Combat.AutoEngage = false;
        first.Health.Kill(null);
        Assert.False(safe.HasCrew);

        // Starts 40 from the contested site and 60 from the safe one. It still has to pick the
        // safe one, because of the enemy.
        UnitController next = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(60f, 8f));
        game.Run(40f);
        Assert.Equal((true, 0f, false), (safe.IsOperational, contested.ConstructionProgress, left.IsOperational));

        // An explicit order would send it to the contested site, but the repair in the same frame
        // calls it off before any work is done, hence the progress of 0 below.
        next.BuildQueue!.Order(contested);
        next.BuildQueue.OrderRepair(Damaged(game, 20f));
        game.Run(40f);
        Assert.Equal((true, false, 0f), (next.BuildQueue.Suspended, contested.HasCrew, contested.ConstructionProgress));
        // With the enemy gone the builder returns without a new order. The site at X -40 stays
        // untouched even now.
        enemy.Health.Kill(null);
        game.Run(40f);
        Assert.Equal((true, false), (contested.IsOperational, left.IsOperational));
    }

    /// <summary>One to build elsewhere doesn't.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void One_order_leads_a_builder_back_to_all_sites_that_an_enemy_keeps_it_from(bool busy)
    {
        Base game = new();
        BuildingController[] sites = [.. Enumerable.Range(0, 3).Select(i => game.Site(BuildingKind.PowerPlant, i * 20f))];
        // Stands 40 from the middle site and about 45 from the outer two, and stays there to the
        // end, so the sites are finally built in its presence.
        game.Spawn(Team.Enemy, UnitKind.Titan, Base.At(20f, 40f)).Combat.AutoEngage = false;
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 8f));
        foreach (BuildingController site in sites)
            builder.BuildQueue!.Order(site);
        // Follows the three orders in the same frame, so all three sites go back to the queue
        // before one of them is begun.
        builder.BuildQueue!.OrderRepair(Damaged(game, -20f));
        game.Run(30f);
        // This site is about 89 from the Titan. Building it must not wake the suspended queue,
        // which still has to hold the three sites in their order.
        ConstructionCorps.ResumeOrQueue(game.Units, game.Buildings, game.Site(BuildingKind.PowerPlant, -60f), [builder]);
        game.Run(30f);
        Assert.Equal(sites, builder.BuildQueue.Queue);
        Assert.True(builder.BuildQueue.Suspended);

        // In the second case the builder has other work in hand when the call comes, and must
        // still get to all three.
        if (busy)
            builder.BuildQueue.Order(game.Site(BuildingKind.PowerPlant, -100f));
        // Names only the first site, yet the other two have to follow.
        ConstructionCorps.ResumeOrQueue(game.Units, game.Buildings, sites[0], [builder]);
        game.Run(90f);
        Assert.All(sites, site => Assert.True(site.IsOperational));
    }

    [Fact]
    public void A_step_beside_its_work_keeps_a_builder_there_and_one_on_the_way_pauses_all_its_sites()
    {
        Base game = new();
        BuildingController[] sites = [.. Enumerable.Range(0, 3).Select(i => game.Site(BuildingKind.PowerPlant, i * 40f))];
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 8f));
        foreach (BuildingController site in sites)
            builder.BuildQueue!.Order(site);
        game.Run(1f);
        Step();
        // The step of 2 falls into the work on the first site and must not suspend the queue.
        // After these 8.5 seconds the site is finished and the builder is on its way to the next,
        // 40 farther on; the second step needs just that moment.
        game.Run(8.5f);
        Assert.True(sites[0].IsOperational);
        Assert.Same(builder, sites[1].Builder);

        Step();
        game.Run(10f);
        Assert.Equal(sites[1..], builder.BuildQueue!.Queue);
        Assert.True(builder.BuildQueue.Suspended);
        Assert.DoesNotContain(sites, site => site.HasCrew);
        // Resumes the last site and names no builder. The middle one must be built too, as the
        // suspension ends for the whole queue.
        Assert.Equal(ResumeResult.Started, ConstructionCorps.ResumeOrQueue(game.Units, game.Buildings, sites[2], null));
        game.Run(50f);
        Assert.All(sites, site => Assert.True(site.IsOperational));

        void Step()
        {
            builder.BuildQueue!.NotePlayerOrder();
            builder.Movement.SetDestination(builder.Position + new Vector3(0f, 0f, 2f), Vector3.UnitZ);
        }
    }

    [Fact]
    public void Others_build_what_a_stopped_builder_had_queued_but_not_where_it_was_stopped()
    {
        Base game = new();
        BuildingController first = game.Site(BuildingKind.PowerPlant), second = game.Site(BuildingKind.PowerPlant, 20f);
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 8f));
        builder.BuildQueue!.Order(first);
        builder.BuildQueue.Order(second);
        game.Run(1f);
        // The site in hand stays in the stopped builder's queue and is kept for him, while the one
        // that only waited is free for others. The newcomer below therefore builds the second and
        // leaves the first alone.
        builder.BuildQueue.Stop();
        game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 150f));
        game.Run(60f);
        Assert.Equal((false, true), (first.IsOperational, second.IsOperational));
        Assert.Equal([first], builder.BuildQueue.Queue);
    }

    /// <summary>A site that is placed in the same frame gets the slot of the cancelled one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_cancelled_site_is_forgotten_at_once_and_only_the_player_still_leads_a_builder_there(bool sent)
    {
        Base game = new();
        BuildingController site = game.Site(BuildingKind.PowerPlant), queued = game.Site(BuildingKind.PowerPlant, 20f);
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 60f));
        builder.BuildQueue!.NotePlayerOrder(); // an errand that the site ends
        builder.BuildQueue.Order(site);
        builder.BuildQueue.Order(queued);
        game.Run(1f);
        if (sent)
        {
            builder.BuildQueue.NotePlayerOrder();
            // Goes to a spot beside the site, but on the player's word and not for the site's
            // sake.
            builder.Movement.SetDestination(Base.At(0f, 9f), Vector3.UnitZ);
        }
        // The waiting site goes first, then the current one. No time passes before the checks, so
        // the queue has to drop both within the calls themselves.
        Assert.True(queued.CancelConstruction() && site.CancelConstruction());
        Assert.Empty(builder.BuildQueue.Queue);
        // A walk that served the site ends with it; the player's own move goes on.
        Assert.Equal(sent, builder.Movement.HasOrder);
    }

    [Fact]
    public void A_site_that_another_builder_takes_over_and_puts_aside_in_one_frame_waits_only_for_him()
    {
        Base game = new();
        BuildingController first = game.Site(BuildingKind.PowerPlant), second = game.Site(BuildingKind.PowerPlant, 20f);
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 8f)), other = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 60f));
        builder.BuildQueue!.Order(first);
        builder.BuildQueue.Order(second);
        ConstructionCorps.Assign(other, second);
        // Taken over and put aside with no tick between, so the first builder sees no frame in
        // which the site has another builder. It must leave his queue all the same.
        other.BuildQueue!.Stop();
        Assert.Empty(builder.BuildQueue.Queue);
        Assert.Equal([second], other.BuildQueue.Queue);
    }

    [Fact]
    public void A_site_that_is_resumed_while_there_is_no_builder_is_built_by_the_next_one()
    {
        Base game = new();
        BuildingController site = game.Site(BuildingKind.PowerPlant);
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 8f));
        builder.BuildQueue!.Order(site);
        game.Run(1f);
        builder.BuildQueue.Stop();
        builder.Health.Kill(null);
        // Fails, as nobody can come, but the wish has to be remembered. A site where a builder was
        // stopped is otherwise left alone by others, and here the next one builds it unasked.
        Assert.Equal(ResumeResult.Failed, ConstructionCorps.ResumeOrQueue(game.Units, game.Buildings, site, null));
        game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 20f));
        game.Run(30f);
        Assert.True(site.IsOperational);
    }

    /// <summary>
    /// A finished plant with half of its health gone, which gives a repair order something to do.
    /// </summary>
    private static BuildingController Damaged(Base game, float x = 0f)
    {
        BuildingController plant = game.Stand(BuildingKind.PowerPlant, x);
        plant.ApplyDamage(plant.Health!.Max / 2f, null);
        return plant;
    }
}

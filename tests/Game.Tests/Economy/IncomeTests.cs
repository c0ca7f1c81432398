/*
 * Plays out how credits come in: drills pump a seam, trucks haul ore to a depot. NewGame puts a
 * new Base on the shared map; a test then stands buildings, spawns trucks, runs the clock and
 * reads the Economy and the harvester's state. Several tests hem a truck or a depot in with
 * buildings, and the longest lets two sides build and produce for ten minutes through Command
 * before their books are compared.
 */
namespace Drovnik.Tests;

/// <summary>Drills and trucks on one battlefield with ore.</summary>
public sealed class IncomeTests(IncomeTests.Map map) : IClassFixture<IncomeTests.Map>
{
    /// <summary>
    /// Made once for the class and used by all its tests. A test that changed the generator would
    /// change the ground for the others.
    /// </summary>
    public sealed class Map
    {
        public readonly MapGenerator Generator = Base.FlatCrown();
    }

    private Base NewGame() => new(null, map.Generator);

    [Fact]
    public void Drills_share_their_seam()
    {
        Base game = NewGame();
        Vector3 ore = game.Ore.Fields[0].Center;
        BuildingProfile drill = BuildingProfile.OreDrill();
        List<float> totals = new();
        // The estimate is taken before the next drill stands, so the entry at index 2 is what a
        // third drill would yield beside two others. The drills stand 8.5 apart along X, from -12
        // to 13.5 off the centre.
        for (int drills = 0; drills < 4; drills++)
        {
            totals.Add(OreExtractor.Estimate(drill, ore, game.Buildings, null).Total);
            game.Stand(BuildingKind.OreDrill, ore.X + drills * 8.5f - 12f, ore.Z);
        }
        Assert.Equal([16f, 16f, 12f, 10f], totals);
        // Away from the ore a drill still yields 4.
        Assert.Equal(4f, OreExtractor.Estimate(drill, Vector3.Zero with { X = -60f, Z = -70f }, game.Buildings, null).Total);
    }

    [Fact]
    public void A_drill_pays_by_the_clock_and_stops_when_hit()
    {
        Base game = NewGame();
        ResourceField field = game.Ore.Fields[0];
        game.Stand(BuildingKind.PowerPlant, 0f, 0f);
        BuildingController drill = game.Stand(BuildingKind.OreDrill, field.Center.X, field.Center.Z);
        // Time for the drill to get going, so that the 40 s measured below are full pumping: 16 a
        // second makes 640, with 10 either way for where the payouts fall.
        game.Run(12f);
        Assert.Equal(DrillState.Pumping, drill.Extractor!.State);
        int paid = game.Economy.Extracted(Team.Player);
        game.Run(40f);
        Assert.InRange(game.Economy.Extracted(Team.Player) - paid, 630, 650);
        // Three quarters come out of the field; up to one payout is still owed.
        float fromField = game.Economy.Extracted(Team.Player) * 0.75f;
        // For 800 paid out, the field must be down by 600 to 650.
        Assert.InRange(field.Total - field.Remaining, fromField, fromField + 50f);
        // A hit does not silence the drill altogether: while it is Shaken, its output stays
        // between 0.1 and 0.3.
        drill.ApplyDamage(10f, null);
        game.Run(2f);
        Assert.Equal(DrillState.Shaken, drill.Extractor.State);
        Assert.InRange(drill.Extractor.Output, 0.1f, 0.3f);
    }

    [Fact]
    public void A_truck_hauls_ore_until_its_field_is_empty()
    {
        Base game = NewGame();
        ResourceField field = game.Ore.Fields[0], other = game.Ore.Fields[3];
        BuildingController depot = game.Stand(BuildingKind.SupplyDepot, field.Center.X + 30f, field.Center.Z);
        UnitController truck = game.Spawn(Team.Player, UnitKind.Collector, depot.ExitPoint);
        UnitHarvester job = truck.Harvester!;
        game.Run(60f);
        // How many rounds fit into 60 s depends on the driving, so a range is given. The income
        // must still match the count exactly, at 500 a load.
        Assert.InRange(job.Deliveries, 2, 6);
        Assert.Equal(job.Deliveries * 500, game.Economy.Earned(Team.Player));
        // One truck may hold no more than one place at its field, at whatever point of its round
        // the clock stops.
        Assert.InRange(field.Claims, 0, 1);

        Assert.True(job.OrderTo(other));
        Assert.Same(other, job.AssignedField);
        // Leaves 100 in the field, so that the truck itself digs out the rest. An emptied field is
        // dropped as the truck's assignment, and a new order to it is refused.
        other.Extract(other.Total - 100f);
        game.Run(60f);
        Assert.True(other.IsEmpty);
        Assert.Null(job.AssignedField);
        Assert.False(job.OrderTo(other));
    }

    [Fact]
    public void A_truck_finishes_the_players_move_first()
    {
        Base game = NewGame();
        ResourceField field = game.Ore.Fields[0];
        game.Stand(BuildingKind.SupplyDepot, field.Center.X + 30f, field.Center.Z);
        UnitController truck = game.Spawn(Team.Player, UnitKind.Collector, field.Center);
        // Lets the truck take up work on the ore it was put on, so that the move has something to
        // interrupt.
        game.Run(3f);
        Vector3 target = field.Center + new Vector3(60f, 0f, 0f);
        // Tells the harvester that the move which follows is the player's, so that its own work
        // waits until the truck has arrived.
        truck.Harvester!.NotePlayerOrder();
        truck.Movement.SetDestination(target, Vector3.UnitX);
        // The nearest approach is kept, not the last position, because the truck may already be
        // driving back to work when the 12 s are over.
        float nearest = float.MaxValue;
        for (int i = 0; i < 12; i++)
        {
            game.Run(1f);
            nearest = MathF.Min(nearest, Vector3.Distance(truck.Position, target));
        }
        Assert.InRange(nearest, 0f, 2f);
        game.Run(5f);
        Assert.NotEqual(HarvestState.Idle, truck.Harvester.State);
    }

    [Fact]
    public void A_new_truck_digs_where_its_depot_sends_it()
    {
        Base game = NewGame();
        ResourceField near = game.Ore.Fields[0];
        // The closest of the other fields, which keeps the drive short enough for the waits below.
        ResourceField far = game.Ore.Fields.Where(field => field != near).MinBy(field => field.DistanceTo(near.Center))!;
        BuildingController depot = game.Stand(BuildingKind.SupplyDepot, near.Center.X + 30f, near.Center.Z);
        // The rally point is set first, as SendToRally hands the new truck whatever the depot
        // holds at that moment.
        depot.SetRallyPoint(far.Center);
        UnitController truck = game.Spawn(Team.Player, UnitKind.Collector, depot.ExitPoint);
        depot.SendToRally(truck);
        // The first pass waits for the truck to dig with nothing delivered, the second for it to
        // dig again after a delivery. The second matters most: the truck has then been back at the
        // depot, right beside the near field, and must still return to the far one.
        for (int load = 0; load < 2; load++)
        {
            for (int second = 0; second < 120 && (truck.Harvester!.Deliveries < load || truck.Harvester.State != HarvestState.Gathering); second++)
                game.Run(1f);
            Assert.Same(far, truck.Harvester!.Field);
        }
    }

    /// <summary>Trucks drive straight; one that ends between buildings finds its way out.</summary>
    [Fact]
    public void A_truck_gets_round_a_wall_of_buildings()
    {
        Base game = NewGame();
        game.Units.Nav = new NavGrid(map.Generator, game.Buildings);
        Vector3 ore = game.Ore.Fields[0].Center;
        // Five plants from -16 to 16 make a wall 30 off the ore, and two more at its ends turn it
        // into a pocket that opens away from the ore. The truck starts at 44, in front of the
        // opening, so the straight way to the ore leads into the pocket and it has to come out
        // again.
        for (int i = -2; i <= 2; i++)
            game.Stand(BuildingKind.PowerPlant, ore.X + 8f * i, ore.Z + 30f);
        game.Stand(BuildingKind.PowerPlant, ore.X - 16f, ore.Z + 38f);
        game.Stand(BuildingKind.PowerPlant, ore.X + 16f, ore.Z + 38f);
        // The grid was made before the buildings stood, so it is brought up to date after the last
        // of them and before the truck needs a way.
        game.Units.Nav.Refresh();
        UnitController truck = game.Spawn(Team.Player, UnitKind.Collector, ore + new Vector3(0f, 0f, 44f));
        Assert.True(truck.Harvester!.OrderTo(game.Ore.Fields[0]));
        game.Run(30f);
        Assert.Equal(HarvestState.Gathering, truck.Harvester.State);
    }

    [Fact]
    public void A_truck_delivers_though_a_plant_touches_the_depots_rear()
    {
        Base game = NewGame();
        Vector3 ore = game.Ore.Fields[0].Center;
        BuildingController depot = game.Stand(BuildingKind.SupplyDepot, ore.X + 34f, ore.Z);
        // The plant closes the depot's side towards lower Z. The number of deliveries asked for is
        // the same as for a depot that stands free.
        game.Stand(BuildingKind.PowerPlant, ore.X + 34f, ore.Z - 8.55f);
        UnitController truck = game.Spawn(Team.Player, UnitKind.Collector, depot.ExitPoint);
        game.Run(60f);
        Assert.InRange(truck.Harvester!.Deliveries, 2, 6);
    }

    /// <summary>The only open ground beside the depot is a yard that no truck gets into.</summary>
    [Fact]
    public void A_truck_delivers_to_a_depot_in_a_hole_between_buildings()
    {
        Base game = NewGame();
        game.Units.Nav = new NavGrid(map.Generator, game.Buildings);
        Vector3 ore = game.Ore.Fields[0].Center, depot = ore + new Vector3(40f, 0f, 0f);
        game.Stand(BuildingKind.SupplyDepot, depot.X, depot.Z);
        // One plant closes the depot's side towards the ore and another stands 19 off on the far
        // side. The two rows in the loop, 8.55 to either side and reaching from -8 to 24, shut in
        // the gap between them. The truck starts outside at the ore, so its deliveries have to be
        // made without entering that yard.
        game.Stand(BuildingKind.PowerPlant, depot.X - 9.05f, depot.Z);
        game.Stand(BuildingKind.PowerPlant, depot.X + 19f, depot.Z);
        for (int i = -1; i <= 3; i++)
            _ = (game.Stand(BuildingKind.PowerPlant, depot.X + 8f * i, depot.Z + 8.55f), game.Stand(BuildingKind.PowerPlant, depot.X + 8f * i, depot.Z - 8.55f));
        game.Units.Nav.Refresh();
        UnitController truck = game.Spawn(Team.Player, UnitKind.Collector, ore);
        game.Run(60f);
        Assert.InRange(truck.Harvester!.Deliveries, 2, 6);
    }

    /// <summary>Ten minutes of two bases at work: whatever was earned, spent and given back must make up the balance.</summary>
    [Fact]
    public void The_books_balance()
    {
        Base game = NewGame();
        Team[] sides = [Team.Player, Team.Enemy];
        Dictionary<Team, UnitReserve> reserves = new();
        // A second set of books, kept from the Changed events alone. It starts at the opening
        // credits, and a change of balance that raises no event would make it differ at the end.
        int[] balance = new int[Teams.Count];
        Array.Fill(balance, game.Config.StartingCredits);
        game.Economy.Changed += (team, delta) => balance[(int)team] += delta;
        // The reserve is looked up when a unit is deployed, not here, so the dictionary may still
        // be empty now. It has to be filled before the clock runs.
        game.Deploy = (side, kind, position, yaw) => reserves[side].Deploy(kind, position, yaw);
        foreach (Team side in sides)
        {
            Vector3 home = map.Generator.StartPosition((int)side);
            reserves[side] = new SceneObject("Reserve").Add<UnitReserve>();
            // A reserve is initialized, then filled, and can deploy after that. Each side opens
            // with a Command Center and three Constructors to build with.
            reserves[side].Initialize(game.Context, game.Units, game.Ground, side);
            reserves[side].Fill(home);
            game.Stand(BuildingKind.CommandCenter, home.X, home.Z, side);
            for (int i = 0; i < 3; i++)
                reserves[side].Deploy(UnitKind.Constructor, home + new Vector3(i * 4f, 0f, 12f), 0f);
        }

        for (int second = 0; second < 600; second++)
        {
            foreach (Team side in sides)
                Command(game, reserves[side], side, second);
            game.Run(1f, 0.1f);
        }

        foreach (Team side in sides)
        {
            Economy books = game.Economy;
            // For example, 2000 at the start, 9000 earned, 300 refunded and 10,500 spent must
            // leave 800.
            Assert.Equal(game.Config.StartingCredits + books.Earned(side) + books.Refunded(side) - books.Spent(side), books.Credits(side));
            Assert.Equal(balance[(int)side], books.Credits(side));
            int hauled = game.Units.Of(side).Sum(unit => unit.Harvester?.Earned ?? 0);
            // What the trucks say they brought in must be what remains of the income once pumped
            // ore and zone pay are taken off, so nothing is booked under two headings.
            Assert.Equal(hauled, books.Earned(side) - books.Extracted(side) - books.ZoneIncome(side));
            // Sums also agree when nothing happens. These limits make sure that hauling, pumping
            // and refunds all took place.
            Assert.True(hauled > 5000 && books.Extracted(side) > 500 && books.Refunded(side) > 0,
                $"{side}: hauled {hauled}, pumped {books.Extracted(side)}, refunded {books.Refunded(side)}");
            Assert.All(BuildingProfile.DeckKinds, kind => Assert.True(game.Buildings.HasOperational(kind, side), $"{side} has no {kind}"));
        }
        // Jade took no part, so any change here would be another side's money booked to it.
        Assert.Equal(game.Config.StartingCredits, game.Economy.Credits(Team.Jade));
    }

    /// <summary>A simple player: builds the whole deck in order, produces what it can, changes its mind now and then.</summary>
    private void Command(Base game, UnitReserve reserve, Team side, int second)
    {
        foreach (BuildingController building in game.Buildings.Of(side))
        {
            foreach (ProductionOption option in building.Profile.Produces)
            {
                // The unit's number spreads the orders over 20 seconds: unit 3 is asked for at 3,
                // 23, 43 and so on. Production waits while two orders are queued, and leaves
                // credits below 2500 to construction.
                if (second % 20 == (int)option.Unit && building.Production.Count <= 1 && game.Economy.Credits(side) >= 2500)
                    Purchases.QueueUnit(option.Unit, side, building, game.Buildings, game.Economy, reserve, out _);
            }
            // Takes back the last order. With an empty queue the index is -1, which CancelAt has
            // to put up with.
            if (second % 97 == 0)
                building.CancelAt(building.Production.Count - 1);
        }
        // One site at a time, and a new one is considered every third second.
        if (second % 3 != 0 || game.Buildings.Of(side).Any(building => building.State == BuildingState.UnderConstruction))
            return;

        // Power comes first: below a surplus of 6 the wish is another plant. Otherwise it is the
        // first kind in the deck that the side has none of and may build, or None once there is
        // nothing left to add.
        BuildingKind wish = game.Buildings.PowerSurplus(side) < 6
            ? BuildingKind.PowerPlant
            : BuildingProfile.DeckKinds.FirstOrDefault(kind => game.Buildings.CountAlive(kind, side) == 0
                && TechTree.CanBuild(game.Buildings, side, kind), BuildingKind.None);
        if (wish == BuildingKind.None)
            return;
        Vector3 home = map.Generator.StartPosition((int)side);
        UnitController? builder = ConstructionCorps.FindFree(game.Units, game.Buildings, side, home);
        // Tries up to 60 places on a spiral. Each turns 2.4 radians further, about 137 degrees,
        // and lies 1 further out, so neighbouring tries fall on different sides of the base: first
        // 18 along X, then 19 out at roughly (-14, 13).
        for (int i = 0; i < 60; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 2.4f);
            Vector3 at = home + new Vector3(cos, 0f, sin) * (18f + i);
            BuildingController? site = BuildingPlacement.Commit(wish, side, builder, game.Buildings, game.Economy, game.Config,
                game.Ground, at, 0f, out PlacementStatus status);
            // Together with the three-second rhythm above, this can cancel a site placed at 0, 15,
            // 30 or 45 s. It is one source of the refunds that the test asks for.
            if (site != null && second % 5 == 0 && second < 60)
                site.CancelConstruction();
            // Another place would not help when the credits are short, so the search ends here as
            // it does on success. Any other status moves on to the next place.
            if (status is PlacementStatus.Ok or PlacementStatus.NotEnoughCredits)
                return;
        }
    }

    [Fact]
    public void A_lost_truck_gives_up_its_place_at_the_field()
    {
        Base game = NewGame();
        ResourceField field = game.Ore.Fields[0];
        UnitController truck = game.Spawn(Team.Player, UnitKind.Collector, field.Center);
        Assert.True(truck.Harvester!.OrderTo(field));
        Assert.Equal(1, field.Claims);
        // The clock is not run after the kill, so the place must be given up at once and not at
        // the truck's next update.
        truck.Health.Kill(null);
        Assert.Equal(0, field.Claims);
    }
}

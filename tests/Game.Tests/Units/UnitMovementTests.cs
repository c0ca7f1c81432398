/*
 * Sends units to places and checks where they end, how they get there and whether the order is
 * closed. Tests on open ground use Battlefield; those with buildings mostly use Base, where walls
 * and lanes stand in the way. An order is set through Movement, then the field is run for long
 * enough to finish it, and HasOrder tells whether the unit has settled or given up. Some tests
 * look at each frame, because trembling or jerking would not show in the final position.
 */
namespace Drovnik.Tests;

public sealed class UnitMovementTests
{
    [Theory]
    [InlineData(UnitKind.Vanguard, 0f, -60f)]
    [InlineData(UnitKind.RifleSquad, 25f, 25f)]
    [InlineData(UnitKind.Viper, 60f, 10f)]
    [InlineData(UnitKind.Hornet, 90f, -40f)]
    public void A_unit_reaches_its_destination_and_faces_as_told(UnitKind kind, float x, float z)
    {
        Battlefield field = new();
        UnitController unit = field.Add(kind, Team.Player, 0, 0);
        unit.Movement.SetDestination(new Vector3(x, 0, z), Vector3.UnitX);
        Assert.True(unit.Movement.HasOrder);

        // The time is ample for the slowest case, so what is checked is the state at rest: order
        // closed, facing +X and speed near zero.
        field.Run(40);
        Assert.False(unit.Movement.HasOrder);
        Assert.True(Targeting.PlanarDistance(unit.Position, new Vector3(x, 0, z)) < 2f, $"it stands at {unit.Position}");
        Assert.True(unit.Movement.Heading.X > 0.99f, $"it faces {unit.Movement.Heading}");
        Assert.Equal(0f, unit.Movement.Speed, 0.1f);
    }

    [Fact]
    public void Helicopters_sent_to_one_point_come_to_rest_around_it()
    {
        Battlefield field = new();
        UnitController[] group = [.. Enumerable.Range(0, 5).Select(i => field.Add(UnitKind.Hornet, Team.Player, 10f * i, 0f))];
        // Five helicopters cannot share one point. Those that find it taken must close their
        // orders nearby instead of pushing for it, hence the 15 m.
        foreach (UnitController unit in group)
            unit.Movement.SetDestination(new Vector3(20f, 0f, 60f), Vector3.UnitZ);
        field.Run(20f);
        Assert.All(group, unit => Assert.False(unit.Movement.HasOrder));
        Assert.All(group, unit => Assert.InRange(Targeting.PlanarDistance(unit.Position, new Vector3(20f, 0f, 60f)), 0f, 15f));
    }

    [Fact]
    public void A_vehicle_that_misses_its_place_does_not_circle_round_it()
    {
        Battlefield field = new();
        UnitController howitzer = field.Add(UnitKind.Tempest, Team.Player, 0, 0);
        // The goal lies 3.2 m straight to the side of a vehicle that faces +Z, too near to turn
        // into. The test asks only that the order ends, not that the place is reached.
        howitzer.Movement.SetDestination(new Vector3(3.2f, 0, 0), Vector3.UnitZ);
        field.Run(12);
        Assert.False(howitzer.Movement.HasOrder);
    }

    [Fact]
    public void A_vehicle_passes_beside_others_instead_of_shoving_them_along()
    {
        Battlefield field = new();
        UnitController standing = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        UnitController passing = field.Add(UnitKind.Bulwark, Team.Player, 0, -20);
        // The straight way from Z = -20 to 30 leads right through the standing tank, which may be
        // moved by 3 m at most.
        passing.Movement.SetDestination(new Vector3(0, 0, 30), Vector3.UnitZ);
        field.Run(15);
        Assert.False(passing.Movement.HasOrder);
        Assert.InRange(Targeting.PlanarDistance(standing.Position, Vector3.Zero), 0f, 3f);
    }

    [Fact]
    public void Vehicles_that_come_where_others_stand_do_not_tremble()
    {
        Battlefield field = new();
        UnitController[] tanks = [.. Enumerable.Range(0, 24).Select(i => field.Add(UnitKind.Vanguard, Team.Player, i % 6 * 5f, i / 6 * -5f))];
        // Both groups of twelve get the same goal, so the second arrives where the first already
        // stands.
        foreach (UnitController[] group in tanks.Chunk(12))
            FormationManager.IssueMoveOrder(group, new Vector3(0, 0, 40), field.Context.Config, field.Context.Ground!, []);

        int[] reversals = new int[tanks.Length];
        float[] turnRates = new float[tanks.Length];
        for (int frame = 0; frame < 30 * 60; frame++)
        {
            field.Registry.Tick(1 / 60f);
            for (int i = 0; i < tanks.Length; i++)
            {
                float rate = tanks[i].Movement.TurnRate;
                // Counts a swing from one side to the other between two frames when it is hard
                // enough: 25 and then -20 gives -500 and counts, 15 and then -15 gives -225 and
                // does not. The first frame never counts, as the stored rates start at zero.
                if (rate * turnRates[i] < -400f)
                    reversals[i]++;
                turnRates[i] = rate;
            }
        }

        // The limit holds for the worst tank over all 1800 frames.
        Assert.InRange(reversals.Max(), 0, 20);
    }

    /// <summary>The group goes to a point before the building, one of its units to a place behind it.</summary>
    [Fact]
    public void A_place_behind_a_building_is_reached_round_it()
    {
        MapGenerator map = Base.FlatCrown();
        Base field = new(map: map);
        Vector3 home = map.StartPosition(0), behind = home + new Vector3(0, 0, -12);
        field.Stand(BuildingKind.CommandCenter, home.X, home.Z);
        // Made after the building is placed, so that the grid is built from a registry that
        // already holds it.
        field.Units.Nav = new NavGrid(map, field.Buildings);
        UnitController tank = field.Spawn(Team.Player, UnitKind.Vanguard, home + new Vector3(0, 0, 24));
        // The straight line from 24 m before the building to 12 m behind it runs through its
        // middle. The last argument is the point of the whole group, which lies on the near side.
        tank.Movement.SetRoute(behind, Vector3.UnitZ, home + new Vector3(0, 0, 10));
        field.Run(20);
        Assert.InRange(Targeting.PlanarDistance(tank.Position, behind), 0f, 2f);
    }

    [Fact]
    public void A_heavy_vehicle_that_faces_a_wall_turns_away_from_it()
    {
        Base field = new();
        float wall = field.Stand(BuildingKind.CommandCenter).Profile.HalfFootprint.X;
        // A yaw of -150 points towards -X, at the wall 1 m away, while the goal lies the other
        // way.
        UnitController tank = field.Spawn(Team.Player, UnitKind.Bulwark, Base.At(wall + 1, 0), yaw: -150);
        tank.Movement.SetDestination(Base.At(60, 6), Vector3.UnitX);
        field.Run(20);
        Assert.Equal(60f, tank.Position.X, 2f);
        // It must turn by ordinary steering, without the manoeuvre that frees stuck units.
        Assert.Equal(0, tank.Movement.Unsticks);
    }

    /// <summary>It comes along the wall, and its way turns off into the lane.</summary>
    [Fact]
    public void A_truck_turns_into_a_lane_between_buildings()
    {
        Base field = new();
        // Centres at 6, 14 and 22 on both sides form a row with a gap round X = 0. The truck
        // starts beside the row, heading for -X, and its goal is on the far side.
        for (int i = 0; i < 3; i++)
            _ = (field.Stand(BuildingKind.PowerPlant, 6 + 8 * i), field.Stand(BuildingKind.PowerPlant, -6 - 8 * i));
        UnitController truck = field.Spawn(Team.Player, UnitKind.Collector, Base.At(14, 6), yaw: -90);
        truck.Movement.SetDestination(Base.At(-10, -8), Vector3.UnitZ);
        field.Run(10);
        Assert.InRange(Targeting.PlanarDistance(truck.Position, Base.At(-10, -8)), 0f, 2f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_unit_stops_beside_whatever_stands_on_its_place(bool building)
    {
        Base field = new();
        if (building)
            field.Stand(BuildingKind.CommandCenter);
        else
            field.Spawn(Team.Player, UnitKind.Titan, Base.At(0, 0));
        UnitController walker = field.Spawn(Team.Player, UnitKind.Titan, Base.At(4, 30), yaw: 90);
        walker.Movement.SetDestination(Base.At(0, 0), Vector3.UnitZ);
        // The place itself can never be free, so the walker has to close its order within 10 m of
        // it.
        field.Run(25);
        Assert.False(walker.Movement.HasOrder);
        Assert.InRange(Targeting.PlanarDistance(walker.Position, Vector3.Zero), 0f, 10f);
    }

    /// <summary>It stands between two buildings; in a narrow lane it has to stay where it is. All is in its own radii.</summary>
    [Theory]
    [InlineData(9f, 1.2f)]
    [InlineData(1.4f, 0.7f)]
    public void A_vehicle_that_stands_close_to_a_wall_moves_off_gently(float lane, float distanceAfter)
    {
        Base field = new();
        float wall = field.Stand(BuildingKind.PowerPlant).Profile.HalfFootprint.X, radius = UnitProfile.For(UnitKind.Titan).Radius;
        // The near face of this building is at wall + lane * radius, so the gap is exactly lane
        // radii wide.
        field.Stand(BuildingKind.PowerPlant, 2f * wall + lane * radius);
        UnitController tank = field.Spawn(Team.Player, UnitKind.Titan, Base.At(wall + 0.7f * radius, 0f));
        for (int frame = 0; frame < 180; frame++)
        {
            float before = tank.Position.X;
            field.Run(1 / 60f, 1 / 60f);
            // One step is run at a time, and the shift times 60 is the speed: never back towards
            // the wall and never above 1.3 m/s.
            Assert.InRange((tank.Position.X - before) * 60f, 0f, 1.3f);
        }
        // In the wide lane it ends 1.2 radii from the wall. In the lane of 1.4 radii it already
        // stands in the middle, at 0.7, and stays.
        Assert.Equal(distanceAfter, (tank.Position.X - wall) / radius, 0.02f);
    }

    [Fact]
    public void The_shore_stops_land_units_only()
    {
        Battlefield field = new();
        HeightField ground = field.Context.Ground!;
        // Samples are 25 m apart and start at -400, so index 20 is x = 100. From x = 75 the ground
        // falls from 0 to -9 and meets the water level of -5 near x = 89.
        for (int ix = 20; ix < ground.Res; ix++)
            for (int iz = 0; iz < ground.Res; iz++)
                ground.SetSample(ix, iz, -9f);

        UnitController tank = field.Add(UnitKind.Vanguard, Team.Player, 40, 0);
        UnitController hover = field.Add(UnitKind.Viper, Team.Player, 40, 20);
        foreach (UnitController unit in new[] { tank, hover })
            unit.Movement.SetDestination(new Vector3(200, 0, unit.Position.Z), Vector3.UnitX);

        field.Run(60);
        Assert.True(ground.IsWalkable(tank.Position.X, tank.Position.Z), $"the tank is in the sea at {tank.Position}");
        Assert.False(tank.Movement.HasOrder);
        // The tank does try to free itself at the shore before its order ends.
        Assert.True(tank.Movement.Unsticks > 0);
        Assert.Equal(200f, hover.Position.X, 2f);
        Assert.Equal(ground.WaterLevel + 0.15f, hover.Position.Y, 0.01f);
    }

    [Fact]
    public void A_jet_without_an_airfield_circles_its_destination()
    {
        Battlefield field = new();
        UnitController jet = field.Add(UnitKind.Falcon, Team.Player, 0, 0);
        Vector3 goal = new(0, 0, 150);
        jet.Movement.SetDestination(goal, Vector3.UnitZ);
        field.Run(15);
        for (int i = 0; i < 20; i++)
        {
            field.Run(0.5f);
            // The lower bound shows that the jet does not sit on the goal, the upper one that it
            // does not fly off. Twenty samples cover 10 s of circling.
            Assert.InRange(Targeting.PlanarDistance(jet.Position, goal), 2f, 25f);
            Assert.True(jet.Movement.Speed >= 0.49f * jet.Profile.MaxSpeed);
        }
    }

    [Fact]
    public void A_mirror_glides_to_a_near_pose_and_jumps_to_a_far_one()
    {
        Battlefield field = new();
        UnitController unit = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        unit.Movement.NetworkDrive(3, 0, 90, 1 / 60f);
        // A near pose is approached by an exponential share of the gap: 1 - exp(-16 / 60) is about
        // 0.234, so 0.70 m of the 3 m in one frame.
        Assert.Equal(3f * (1f - MathF.Exp(-16f / 60f)), unit.Position.X, 0.001f);
        unit.Movement.NetworkDrive(50, 0, 0, 1 / 60f);
        Assert.Equal(50f, unit.Position.X, 0.001f);
        Assert.Equal(0f, unit.Movement.Yaw);
        // The jump of some 49 m in one frame would be nearly 3000 m/s, so the reported speed is
        // held at 1.5 times the maximum.
        Assert.Equal(1.5f * unit.Profile.MaxSpeed, unit.Movement.Speed, 0.001f);
    }
}

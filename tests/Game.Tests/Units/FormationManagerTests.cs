/*
 * Checks how a group is spread over places, first as bare geometry and then with units that drive
 * on a Battlefield. BuildSlots and SnapToLand are called by themselves and their results compared
 * with worked-out points. IssueMoveOrder and FanOut act on units, whose pace, destination or final
 * position is read afterwards.
 */
namespace Drovnik.Tests;

public sealed class FormationManagerTests
{
    [Fact]
    public void Slots_stand_in_rows_across_the_approach()
    {
        List<Vector3> slots = new();
        // Eleven places make two full rows of five and one left over. Rows lie along Z because the
        // approach is along X. The front row, at 50 + 3.3, comes first, and the odd place sits in
        // the middle of the last row.
        FormationManager.BuildSlots(11, new Vector3(50, 0, 0), Vector3.UnitX, new GameConfig(), new HeightField(33, 800, -5), slots, spacing: 3.3f);
        (float X, float Z)[] expected =
        [
            (53.3f, 6.6f), (53.3f, 3.3f), (53.3f, 0), (53.3f, -3.3f), (53.3f, -6.6f),
            (50, 6.6f), (50, 3.3f), (50, 0), (50, -3.3f), (50, -6.6f), (46.7f, 0),
        ];
        Assert.Equal(expected.Length, slots.Count);
        for (int i = 0; i < expected.Length; i++)
            Assert.True(Vector3.Distance(new Vector3(expected[i].X, 0, expected[i].Z), slots[i]) < 0.01f, $"slot {i} is at {slots[i]}");
    }

    [Fact]
    public void A_group_arrives_side_by_side()
    {
        Battlefield field = new();
        List<UnitController> group = new();
        for (int i = 0; i < 12; i++)
            group.Add(field.Add(i % 3 == 0 ? UnitKind.RifleSquad : UnitKind.Vanguard, Team.Player, i % 4 * 4, i / 4 * 4));

        List<Vector3> slots = new();
        // The predicate shuts off a circle of 3 m round the very point ordered, so the slots have
        // to make way in the middle.
        Vector3 blockedCentre = new(60, 0, 60);
        FormationManager.IssueMoveOrder(group, blockedCentre, field.Context.Config, field.Context.Ground!, slots,
            point => Targeting.PlanarDistance(point, blockedCentre) < 3);
        float slowest = group.Min(unit => unit.Profile.MaxSpeed);
        Assert.All(group, unit => Assert.InRange(unit.Movement.PaceCap, slowest, 1.6f * slowest));

        field.Run(50);
        Assert.All(slots, slot => Assert.True(Targeting.PlanarDistance(slot, blockedCentre) >= 3));
        foreach (UnitController unit in group)
        {
            Assert.False(unit.Movement.HasOrder);
            // This takes the nearest slot, not the unit's own, so two units could pass on the same
            // one. The distance between units, checked next, keeps them from crowding there.
            Assert.True(slots.Min(slot => Targeting.PlanarDistance(slot, unit.Position)) < 2.5f, $"{unit.Owner.Name} stands at {unit.Position}");
            Assert.All(group, other => Assert.True(other == unit || Targeting.PlanarDistance(other.Position, unit.Position) > 1.5f));
        }
    }

    [Fact]
    public void A_row_that_attacks_one_target_comes_up_side_by_side()
    {
        Battlefield field = new();
        UnitController target = field.Add(UnitKind.Collector, Team.Enemy, 0, 70);
        UnitController[] row = [.. Enumerable.Range(0, 8).Select(i => field.Add(UnitKind.Vanguard, Team.Player, i * 5 - 17.5f, 0))];
        foreach (UnitController tank in row)
            tank.Combat.OrderAttack(target);
        // Comes after the attack orders. The short run then lets the units choose destinations,
        // which are compared instead of positions.
        FormationManager.FanOut(row, target.Position);
        field.Run(0.1f);
        for (int i = 1; i < row.Length; i++)
            Assert.InRange(Vector3.Distance(row[i].Movement.Destination, row[i - 1].Movement.Destination), 2.5f, 8f);
        Assert.All(row, tank => Assert.Equal(0.82f * tank.Profile.AttackRange, Targeting.PlanarDistance(tank.Movement.Destination, target.Position), 0.1f));
    }

    [Fact]
    public void Tanks_do_not_stand_inside_each_other()
    {
        const float length = 3.8f, width = 2.2f;
        Battlefield field = new();
        UnitController[] tanks = [.. Enumerable.Range(0, 12).Select(i => field.Add(UnitKind.Vanguard, Team.Player, i % 4 * 6, i / 4 * 6))];
        FormationManager.IssueMoveOrder(tanks, new Vector3(60, 0, 60), field.Context.Config, field.Context.Ground!, []);
        field.Run(40);
        foreach (UnitController tank in tanks)
            foreach (UnitController other in tanks.Where(other => other != tank))
            {
                Vector3 way = other.Position - tank.Position, ahead = tank.Movement.Heading;
                float along = MathF.Abs(Vector3.Dot(way, ahead)), aside = MathF.Abs(Vector3.Dot(way, Planar.RightOf(ahead)));
                // Tanks overlap only when too close in both directions: 3 m ahead and 2.5 m aside
                // passes, 3 m and 2 m fails. Each pair is tried from both headings.
                Assert.True(along > length || aside > width, $"{along} m ahead and {aside} m aside");
            }
    }

    /// <summary>Land lies west of x = 0. Points far off the map are as good as any other.</summary>
    [Theory]
    [InlineData(-100, 0, true, -100)]
    [InlineData(40, 0, true, -4)]
    [InlineData(3000, 0, true, -4)]
    [InlineData(1e9f, 0, true, -4)]
    [InlineData(float.PositiveInfinity, 0, false, float.PositiveInfinity)]
    [InlineData(float.NaN, 0, false, float.NaN)]
    public void A_point_in_the_sea_comes_back_to_land(float x, float z, bool found, float expectedX)
    {
        // 401 samples over 800 m lie 2 m apart, so index 199 is x = -2 and index 200 is x = 0.
        HeightField ground = new(401, 800, 0);
        for (int ix = 0; ix < ground.Res; ix++)
            for (int iz = 0; iz < ground.Res; iz++)
                ground.SetSample(ix, iz, ix < 200 ? 5 : -5);

        Vector3 point = new(x, 0, z);
        Assert.Equal(found, FormationManager.SnapToLand(ground, new Vector3(-200, 0, 0), ref point));
        // A point that is not finite must come back as it was. The exact comparison works for NaN
        // too, because xUnit compares with Equals, by which NaN equals NaN.
        if (found)
            Assert.Equal(expectedX, point.X, 2f);
        else
            Assert.Equal(expectedX, point.X);
    }
}

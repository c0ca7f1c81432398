/*
 * Checks how the unit registry hands out ids, pushes crowded units apart, finds the nearest
 * hostile and reports a death. A test builds its own Battlefield, whose Add puts a unit into the
 * registry. Separation and the nearest-hostile search are asked after RebuildGrid, which has to be
 * repeated once units have moved. A death is checked from inside the UnitDied handler, because
 * what matters is the state that listeners find.
 */
namespace Drovnik.Tests;

public sealed class UnitRegistryTests
{
    [Fact]
    public void Ids_start_at_1_and_follow_the_host()
    {
        Battlefield field = new();
        UnitController first = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        UnitController second = field.Add(UnitKind.Vanguard, Team.Player, 9, 0);
        // Registering a unit again neither gives it a new id nor counts it twice.
        field.Registry.Register(first);
        Assert.Equal((1, 2, 2), (first.NetId, second.NetId, field.Registry.Count));

        field.Registry.Reassign(first, 7);
        Assert.Same(first, field.Registry.ById(7));
        Assert.Null(field.Registry.ById(1));
        Assert.Null(field.Registry.ById(0));
        // Reassigning to 7 lifts the counter too, so the next id is 8 and cannot collide with one
        // set from outside. Clear takes the counter back to 1.
        Assert.Equal(8, field.Add(UnitKind.Ranger, Team.Enemy, 0, 9).NetId);

        field.Registry.Clear();
        Assert.Equal(1, field.Add(UnitKind.Ranger, Team.Enemy, 0, 9).NetId);
    }

    [Fact]
    public void Units_on_one_spot_are_pushed_apart()
    {
        Battlefield field = new();
        UnitController first = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        UnitController second = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        field.Registry.RebuildGrid();
        // Units on the same point have no direction between them, yet each must get one of its
        // own. Both pushes have the full strength of 5.5 passed in: the root of 4.056² + 3.715² is
        // 5.5.
        AssertNear(new Vector2(-4.056f, 3.715f), Push(first));
        AssertNear(new Vector2(5.5f, 0), Push(second));

        second.Position = new Vector3(2, 0, 0);
        field.Registry.RebuildGrid();
        AssertNear(new Vector2(-1.426f, 0), Push(first));
        AssertNear(new Vector2(1.426f, 0), Push(second));

        // Aircraft and ground units ignore each other.
        UnitController hornet = field.Add(UnitKind.Hornet, Team.Player, 2, 0);
        AssertNear(Vector2.Zero, Push(hornet));
        AssertNear(new Vector2(1.426f, 0), Push(second));

        Vector2 Push(UnitController unit) => field.Registry.Separation(unit.Movement, unit.Profile.Radius, 5.5f);
    }

    /// <summary>Few units are searched by list, many by the grid: both must find the same.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(300)]
    public void The_nearest_hostile_is_found(int crowd)
    {
        Battlefield field = new();
        Random random = new(5);
        for (int index = 0; index < crowd; index++)
            field.Add(UnitKind.Vanguard, (Team)(index % Teams.Count), random.Next(-300, 300), random.Next(-300, 300));

        field.Registry.RebuildGrid();
        for (int probe = 0; probe < 50; probe++)
        {
            // The last ones enter play after the rebuild.
            if (probe % 10 == 0)
                field.Add(UnitKind.Ranger, (Team)(probe / 10), random.Next(-380, 380), random.Next(-380, 380));

            Vector3 origin = new(random.Next(-390, 390), 0, random.Next(-390, 390));
            Team team = (Team)(probe % Teams.Count);
            float radius = random.Next(10, 200);
            // The plain search over the whole list gives the expected distance, with -1 for nobody
            // in reach. Both sides measure with PlanarDistance, so they can be compared exactly.
            // The newcomers are Rangers, which the Vanguard condition passes over on both sides.
            float expected = field.Registry.All
                .Where(unit => unit.Team != team && unit.Profile.Kind == UnitKind.Vanguard)
                .Select(unit => Targeting.PlanarDistance(origin, unit.Position))
                .Where(distance => distance < radius)
                .DefaultIfEmpty(-1)
                .Min();
            UnitController? found = field.Registry.NearestHostileInRadius(origin, team, radius, unit => unit.Profile.Kind == UnitKind.Vanguard);
            Assert.Equal(expected, found == null ? -1 : Targeting.PlanarDistance(origin, found.Position));
        }
    }

    [Fact]
    public void A_death_is_told_when_everything_is_settled()
    {
        Battlefield field = new();
        UnitController victim = field.Add(UnitKind.Vanguard, Team.Enemy, 10, 0);
        UnitController killer = field.Add(UnitKind.Lancer, Team.Player, 0, 0);
        UnitController other = field.Add(UnitKind.Vanguard, Team.Jade, 0, 9);
        Assert.True(other.Combat.OrderAttack(victim));

        // Counting proves that the handler ran, once and before Kill returned; without it the
        // checks inside could be skipped unnoticed.
        int told = 0;
        field.Registry.UnitDied += unit =>
        {
            told++;
            Assert.Same(victim, unit);
            Assert.Equal((int)Team.Player, victim.KilledByTeam);
            Assert.Equal(victim.Profile.Cost, killer.Experience);
            Assert.Equal(0, field.Registry.AliveCount(Team.Enemy));
            Assert.Equal(1, field.Registry.TotalCount(Team.Enemy));
            Assert.Null(other.Combat.Target);
        };
        victim.Health.Kill(killer);
        Assert.Equal(1, told);
    }
}

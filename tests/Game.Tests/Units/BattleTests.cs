/*
 * Runs whole armies for minutes of game time and checks what must hold for many units at once:
 * finite positions, an outcome that fits the odds, and tanks that come to rest without
 * overlapping. Randomness and immortality are static switches, set before the run.
 */
namespace Drovnik.Tests;

public sealed class BattleTests
{
    [Fact]
    public void Two_armies_fight_until_one_is_gone()
    {
        // Fixes the dice, so that the battle runs the same way again.
        Rand.Seed(7);
        Battlefield field = new();
        UnitKind[] mix = [UnitKind.Vanguard, UnitKind.Ranger, UnitKind.RifleSquad, UnitKind.Lancer, UnitKind.Hornet, UnitKind.Skyguard];
        for (int index = 0; index < 60; index++)
        {
            // The mix repeats every six, so the enemy's missing thirds are its Vanguards and
            // Lancers: 60 units meet 40.
            UnitKind kind = mix[index % mix.Length];
            // Fifteen columns from x -28 to 28 and four rows from z 50 to 62, mirrored for the
            // other side.
            float x = index % 15 * 4 - 28;
            float z = 50 + index / 15 * 4;
            field.Add(kind, Team.Player, x, -z).Orders!.AttackMove(new Vector3(x, 0, z));

            // Every third is missing on the other side.
            if (index % 3 > 0)
                field.Add(kind, Team.Enemy, x, z, 180).Orders!.AttackMove(new Vector3(x, 0, -z));
        }

        for (int second = 0; second < 240 && field.Registry.AliveCount(Team.Enemy) > 0; second++)
        {
            field.Run(1, 0.05f);
            Assert.All(field.Registry.All, unit => Assert.True(float.IsFinite(unit.Position.LengthSquared())));
        }

        // The larger army must win with losses: at least 10 remain, but not all 60.
        Assert.InRange(field.Registry.AliveCount(Team.Player), 10, 59);
    }

    [Fact]
    public void An_army_round_its_target_stands_still_and_no_hull_in_another()
    {
        Battlefield field = new();
        UnitController target = field.Add(UnitKind.Collector, Team.Enemy, 0, 60);
        // Keeps the target alive under the fire of 30 tanks, so they have something to stand
        // round.
        PerfProbe.Immortal = true;
        UnitController[] army = [.. Enumerable.Range(0, 30).Select(i => field.Add(UnitKind.Vanguard, Team.Player, i % 6 * 5, i / 6 * -5))];
        foreach (UnitController tank in army)
            Assert.True(tank.Combat.OrderAttack(target));

        field.Run(40, 0.05f);
        Vector3[] places = [.. army.Select(tank => tank.Position)];
        field.Run(3, 0.05f);
        // Switched off before the checks, so a failing one doesn't leave it on for other tests.
        PerfProbe.Immortal = false;
        for (int i = 0; i < army.Length; i++)
        {
            Assert.True(army[i].Combat.ShotsFired > 0);
            Assert.InRange(Vector3.Distance(places[i], army[i].Position), 0, 0.5f);
            // Compares each pair once. Hulls taken as circles touch at 2 radii, so 2.4 leaves a
            // gap of 0.4 radius.
            for (int other = 0; other < i; other++)
                Assert.True(Targeting.PlanarDistance(army[i], army[other]) > 2.4f * army[i].Profile.Radius, $"{army[i].Position} and {army[other].Position}");
        }
    }
}

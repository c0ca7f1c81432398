namespace Drovnik.Tests;

public sealed class BattleTests
{
    [Fact]
    public void Two_armies_fight_until_one_is_gone()
    {
        Rand.Seed(7);
        Battlefield field = new();
        UnitKind[] mix = [UnitKind.Vanguard, UnitKind.Ranger, UnitKind.RifleSquad, UnitKind.Lancer, UnitKind.Hornet, UnitKind.Skyguard];
        for (int index = 0; index < 60; index++)
        {
            UnitKind kind = mix[index % mix.Length];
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

        Assert.InRange(field.Registry.AliveCount(Team.Player), 10, 59);
    }
}

/*
 * Fires shots on a small battlefield and checks whom they harm, when they end and whether they are
 * seen. Units come from the Battlefield helper, Fire or FireCosmetic launches a shot, and Fly
 * moves the pool on in fixed steps. Results are read from the active and hit counts, the target's
 * health and the bolts in the scene.
 */
namespace Drovnik.Tests;

public sealed class ProjectilePoolTests
{
    [Fact]
    public void A_full_pool_recycles_the_oldest_shot()
    {
        Battlefield field = new(config => config.ProjectilePoolSize = 64);
        UnitController owner = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        UnitController target = field.Add(UnitKind.Vanguard, Team.Enemy, 0, 20);
        // One shot more than the pool holds. Firing still succeeds, at the cost of the oldest
        // shot.
        for (int shot = 0; shot < 65; shot++)
            Assert.True(field.Projectiles.Fire(owner, target, owner.MuzzleWorldPosition, 1));

        Assert.Equal(64, field.Projectiles.ActiveCount);
        Fly(field, 1);
        Assert.Equal((0, 64), (field.Projectiles.ActiveCount, field.Projectiles.HitCount));
        // Each shot does 1 damage, so 64 lost and not 65 shows that the recycled shot was dropped
        // without a hit.
        Assert.Equal(target.Health.Max - 64, target.Health.Current);
    }

    [Fact]
    public void A_shot_outlives_its_target_but_harms_nobody()
    {
        Battlefield field = new();
        UnitController owner = field.Add(UnitKind.Lancer, Team.Player, 0, 0);
        UnitController target = field.Add(UnitKind.Vanguard, Team.Enemy, 0, 30);
        int blasts = 0;
        field.Projectiles.Blast = (_, _, _) => blasts++;
        field.Projectiles.Fire(owner, target, owner.MuzzleWorldPosition, 50);
        target.Health.Kill(null);
        // Still on its way at 0.4 seconds although the target is dead. By 1 second it has ended
        // with neither hit nor blast.
        Fly(field, 0.4f);
        Assert.Equal(1, field.Projectiles.ActiveCount);
        Fly(field, 0.6f);
        Assert.Equal((0, 0, 0), (field.Projectiles.ActiveCount, field.Projectiles.HitCount, blasts));
    }

    [Fact]
    public void Shots_of_a_client_only_show()
    {
        Battlefield field = new();
        UnitController target = field.Add(UnitKind.Vanguard, Team.Enemy, 0, 20);
        // The shot flies as usual but must leave hits and health untouched.
        field.Projectiles.Cosmetic = true;
        Assert.True(field.Projectiles.FireCosmetic(Team.Player, Vector3.Zero, target, null, Vector3.One, heavy: true));
        Fly(field, 1);
        Assert.Equal(0, field.Projectiles.HitCount);
        Assert.Equal(target.Health.Max, target.Health.Current);
    }

    /// <summary>
    /// The shooter stands at z = 0 and the target at z = 20. Sight up to -1 covers neither, up to
    /// 10 just the shooter, and up to 25 both.
    /// </summary>
    [Theory]
    [InlineData(-1, false)]
    [InlineData(10, true)]
    [InlineData(25, true)]
    public void A_shot_shows_when_the_player_sees_either_end(float seenUpToZ, bool shown)
    {
        Battlefield field = new();
        UnitController owner = field.Add(UnitKind.Vanguard, Team.Enemy, 0, 0);
        UnitController target = field.Add(UnitKind.Vanguard, Team.Jade, 0, 20);
        field.Projectiles.Sees = point => point.Z <= seenUpToZ;
        field.Projectiles.Fire(owner, target, owner.MuzzleWorldPosition, 1);
        bool any = false;
        foreach (SceneObject bolt in field.Projectiles.Owner.Children)
            any |= bolt.Active;
        Assert.Equal(shown, any);
        Fly(field, 1);
        // Sight affects the picture alone: the unseen shot hits as well.
        Assert.Equal(1, field.Projectiles.HitCount);
    }

    private static void Fly(Battlefield field, float seconds)
    {
        // Steps of a sixtieth keep a fast shot's path finely divided. The last step may run
        // slightly past the given time.
        for (float time = 0; time < seconds; time += 1 / 60f)
            field.Projectiles.Simulate(1 / 60f);
    }
}

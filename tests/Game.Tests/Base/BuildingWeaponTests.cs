/*
 * Drives a separate BuildingWeapon by hand, without ticking the registries, so that aim, power and
 * range can be seen apart from the nest's own weapon.
 */
namespace Drovnik.Tests;

public sealed class BuildingWeaponTests
{
    [Fact]
    public void A_defence_turns_to_its_target_and_fires_only_with_power()
    {
        Base game = new();
        ProjectilePool shots = new SceneObject("Shots").Add<ProjectilePool>();
        shots.Initialize(null, null, game.Config, null, 16);
        BuildingController nest = game.Stand(BuildingKind.MachineGunNest);
        BuildingWeapon weapon = new(nest, game.Config, game.Units, shots, null);
        game.Spawn(Team.Enemy, UnitKind.Hornet, Base.At(30f, 0f));
        UnitController target = game.Spawn(Team.Enemy, UnitKind.RifleSquad, Base.At(-10f, 0f));
        void Run(bool powered)
        {
            for (int i = 0; i < 40; i++)
                weapon.Tick(0.05f, powered, Base.At(0f, 0f), Quaternion.Identity);
        }

        // Without power the weapon still picks the nearer enemy and turns to it in these 2 s, but
        // holds its fire.
        Run(false);
        Assert.Same(target, weapon.Target);
        Assert.Equal(-90f, weapon.Yaw, 0.01f);
        Assert.Equal(0, weapon.ShotsFired);
        Run(true);
        Assert.InRange(weapon.ShotsFired, 4, 6);
        target.Position = Base.At(-19f, 0f);
        Run(true);
        Assert.Null(weapon.Target);
        weapon.SetArmyScale(0.05f, 0f);
        // Scales have a floor: the range lies below 19 m, so 0.05 of it would be under 1 m, and a
        // damage scale of 0 still leaves 1.
        Assert.Equal((1.7f, 1f), (weapon.Range, weapon.Damage));
    }
}

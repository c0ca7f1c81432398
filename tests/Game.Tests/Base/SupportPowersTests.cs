/*
 * Tests the barrage power from charge to impact. Powers makes the component for a Base, and Run
 * feeds it ticks of a tenth of a second without running the rest of the game, so units and
 * buildings stay where they were put. The tests follow the damage by distance, the loss of the
 * charge with the yard, and a guest's copy that shows shells without doing harm.
 */
namespace Drovnik.Tests;

public sealed class SupportPowersTests
{
    private static SupportPowers Powers(Base game)
    {
        SupportPowers powers = new SceneObject("Barrage").Add<SupportPowers>();
        powers.Initialize(game.Config, game.Buildings, game.Units, null, null, game.Ground);
        return powers;
    }

    private static void Run(SupportPowers powers, float seconds)
    {
        for (int i = 0; i < seconds * 10f; i++)
            powers.Tick(0.1f);
    }

    [Fact]
    public void Shells_hurt_less_towards_their_edge()
    {
        // One shell with no spread lands on the point itself.
        Base game = new(config => (config.BarrageShells, config.BarrageRadius) = (1, 0f));
        SupportPowers powers = Powers(game);
        (UnitKind Kind, float X, float Lost)[] cases =
        [
            (UnitKind.Bulwark, 0f, 150f), (UnitKind.Bulwark, 4.5f, 60f), (UnitKind.Bulwark, -4.6f, 0f), (UnitKind.Hornet, 0f, 0f),
        ];
        UnitController[] units = [.. cases.Select(c => game.Spawn(Team.Enemy, c.Kind, Base.At(c.X, 0f)))];
        UnitController own = game.Spawn(Team.Player, UnitKind.Bulwark, Base.At(0f, 0f));
        BuildingController plant = game.Stand(BuildingKind.PowerPlant, 0f, 8f, Team.Enemy);
        game.Stand(BuildingKind.OrdnanceYard, 100f);
        powers.ChargeFully(Team.Player);
        Assert.True(powers.Order(Team.Player, Vector3.Zero));
        // The first order has spent the charge, so the same order fails at once.
        Assert.False(powers.Order(Team.Player, Vector3.Zero));
        Run(powers, 4f);
        Assert.Equal(cases.Select(c => c.Lost), units.Select(u => MathF.Round(u.Health.Max - u.Health.Current, 2)));
        // A unit of the side that fired stands at the very point of impact and stays whole.
        Assert.Equal(own.Health.Max, own.Health.Current);
        Assert.Equal(680f, plant.Health!.Current);
        Assert.Equal(1, powers.ShellsLanded);
    }

    [Fact]
    public void A_lost_yard_loses_the_charge()
    {
        Base game = new();
        SupportPowers powers = Powers(game);
        BuildingController yard = game.Stand(BuildingKind.OrdnanceYard);
        Run(powers, 179f);
        // A full charge takes about 180 seconds: 179 / 180 is 0.994, just short of ready.
        Assert.InRange(powers.Charge01(Team.Player), 0.99f, 0.999f);
        yard.ApplyDamage(9999f, null);
        Run(powers, 1f);
        Assert.Equal(0f, powers.Charge01(Team.Player));
    }

    [Fact]
    public void A_guest_charges_his_button_and_shows_the_hosts_pattern()
    {
        Base game = new();
        SupportPowers powers = Powers(game);
        // A view still charges, so the button can fill up, but it may not order; the barrage comes
        // only through Show.
        powers.ViewOnly = true;
        game.Stand(BuildingKind.OrdnanceYard);
        UnitController target = game.Spawn(Team.Enemy, UnitKind.RifleSquad, Base.At(0f, 0f));
        Run(powers, 181f);
        Assert.True(powers.Ready(Team.Player));
        Assert.False(powers.Order(Team.Player, Vector3.Zero));
        powers.Show(Team.Player, Vector3.Zero, 12345);
        // Showing the barrage spends the guest's charge, as an order does on the host.
        Assert.Equal(0f, powers.Charge01(Team.Player));
        // The area does not count as shelled at once. It does after 4 seconds, up to 15 from the
        // point but not at 40, and no longer after 10.
        Assert.False(powers.IsShelling(Team.Player, Vector3.Zero));
        Run(powers, 4f);
        Assert.True(powers.IsShelling(Team.Player, Base.At(15f, 0f)));
        Assert.False(powers.IsShelling(Team.Enemy, Vector3.Zero) || powers.IsShelling(Team.Player, Base.At(40f, 0f)));
        Run(powers, 6f);
        Assert.False(powers.IsShelling(Team.Player, Vector3.Zero));
        Assert.Equal(14, powers.ShellsLanded);
        // All 14 shells have landed in the view, yet the target in the middle is unhurt: damage is
        // not the guest's to deal.
        Assert.Equal(target.Health.Max, target.Health.Current);
    }
}

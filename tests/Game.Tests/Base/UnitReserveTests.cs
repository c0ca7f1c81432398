/*
 * Checks the reserve that holds units ready before they are deployed. Each test puts a UnitReserve
 * into a scene, gives it the context, registry and ground of a fresh Base, fills it, and then
 * deploys from it. Initialize has to come first and Fill before the first Deploy, since an
 * unfilled reserve hands out null.
 */
namespace Drovnik.Tests;

public sealed class UnitReserveTests
{
    [Fact]
    public void Bays_grow_by_a_block_when_they_run_out()
    {
        Base game = new();
        UnitReserve reserve = new SceneObject("Reserve AZURE").Add<UnitReserve>();
        reserve.Initialize(game.Context, game.Units, game.Ground, Team.Player);
        reserve.SetArmy(Army.IronLegion);
        Assert.Null(reserve.Deploy(UnitKind.Vanguard, default, 0f));
        reserve.Fill(Base.At(10f, 10f));
        Assert.Equal((8, 0), (reserve.Remaining(UnitKind.Warden), reserve.Remaining(UnitKind.Engineer)));
        Assert.Empty(game.Units.All);

        // The first block holds 8 of a kind, so the ninth Vanguard forces one growth: 8 + 8 = 16
        // bays. Numbering runs on across it, up to Vanguard_R009.
        for (int i = 1; i <= 9; i++)
        {
            UnitController unit = reserve.Deploy(UnitKind.Vanguard, Base.At(i * 5f, 0f), 90f)!;
            Assert.Equal($"Vanguard_R{i:000}", unit.Owner.Name);
            Assert.Equal((384f, 90f), (unit.Health.Max, unit.Movement.Yaw));
        }
        Assert.Equal((9, 1, 16), (reserve.Deployed, reserve.Growths, reserve.Capacity(UnitKind.Vanguard)));
        Assert.Equal(9, game.Units.AliveCount(Team.Player));

        reserve.Clear();
        // Stock cannot be raised once Clear has run, so the capacity stays 0.
        reserve.EnsureStock(UnitKind.Vanguard, 3);
        Assert.Equal(0, reserve.Capacity(UnitKind.Vanguard));
    }

    [Fact]
    public void A_number_that_is_no_kind_gives_nothing()
    {
        Base game = new();
        UnitReserve reserve = new SceneObject("Reserve AZURE").Add<UnitReserve>();
        reserve.Initialize(game.Context, game.Units, game.Ground, Team.Player);
        reserve.Fill(default);
        // One value below the range, the first one past its end and one far beyond.
        foreach (UnitKind kind in (UnitKind[])[(UnitKind)(-1), (UnitKind)UnitProfile.KindCount, (UnitKind)255])
        {
            reserve.EnsureStock(kind, 5);
            Assert.Null(reserve.Deploy(kind, default, 0f));
            Assert.Equal((0, 0), (reserve.Remaining(kind), reserve.Capacity(kind)));
        }
    }

    [Fact]
    public void A_unit_leaves_with_its_gun_ahead()
    {
        Base game = new();
        UnitReserve reserve = new SceneObject("Reserve").Add<UnitReserve>();
        reserve.Initialize(game.Context, game.Units, game.Ground, Team.Player);
        reserve.Fill(Vector3.Zero);
        // Read straight after Deploy with no simulation step between, so the turret must already
        // match the yaw: 90 degrees is +X.
        AssertNear(Vector3.UnitX, reserve.Deploy(UnitKind.Vanguard, Base.At(20f, 0f), 90f)!.TurretForward);
    }
}

/*
 * Covers the rules between a player's wish and a building site. Evaluate judges the ground alone,
 * Commit adds tech, builder and price and then places and charges, and the ghost shows the same
 * verdicts before anything is bought. The ghost's status is a snapshot: after a change in credits,
 * units or buildings these tests call MoveTo, even to the same spot, to have it judged again.
 */
namespace Drovnik.Tests;

public sealed class BuildingPlacementTests
{
    [Theory]
    [InlineData(0f, 40f, PlacementStatus.Ok)]
    [InlineData(227f, 0f, PlacementStatus.Water)]
    [InlineData(float.NaN, 0f, PlacementStatus.Water)]
    [InlineData(-100f, 0f, PlacementStatus.Uneven)]
    [InlineData(11.9f, 0f, PlacementStatus.Blocked)]
    public void The_ground_decides(float x, float z, PlacementStatus expected)
    {
        // The factory is 12 m wide. At x = 227 its edge reaches 233, past the playable 230, and
        // that counts as water, as does NaN. At 11.9 it cuts into the one at the origin, for which
        // 6 + 6 = 12 m would be needed.
        Base game = new();
        game.Stand(BuildingKind.WarFactory);
        // Samples lie 10 m apart from -300 on, so column 20 is a ridge at x = -100, 10 m above the
        // rest.
        for (int iz = 0; iz < game.Ground.Res; iz++)
            game.Ground.SetSample(20, iz, 13f);
        Assert.Equal(expected, BuildingPlacement.Evaluate(BuildingProfile.WarFactory(), new Vector3(x, 3f, z), 0f,
            game.Buildings, game.Ground, game.Config, -1f));
    }

    [Fact]
    public void A_refused_wish_costs_nothing_and_leaves_nothing()
    {
        Base game = new();
        game.Stand(BuildingKind.CommandCenter);
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 20f));
        PlacementStatus Wish(BuildingKind kind, UnitController? by)
        {
            // The spot is free and level for each wish, so a refusal comes from the kind, the
            // builder or the credits.
            BuildingPlacement.Commit(kind, Team.Player, by, game.Buildings, game.Economy, game.Config, game.Ground,
                Base.At(40f, 0f), 0f, out PlacementStatus status);
            return status;
        }

        // NoSlot also stands for missing tech: the barracks needs a power plant. An unknown kind
        // gets the same answer and does not throw.
        Assert.Equal(PlacementStatus.NoSlot, Wish(BuildingKind.Barracks, builder));
        Assert.Equal(PlacementStatus.NoSlot, Wish((BuildingKind)200, builder));
        Assert.Equal(PlacementStatus.NoBuilder, Wish(BuildingKind.PowerPlant, null));
        int price = BuildingProfile.For(BuildingKind.PowerPlant).Credits;
        // One credit short is refused and leaves the balance alone; the exact price is accepted
        // below and leaves 0.
        game.Economy.Set(Team.Player, price - 1);
        Assert.Equal(PlacementStatus.NotEnoughCredits, Wish(BuildingKind.PowerPlant, builder));
        Assert.Equal(price - 1, game.Economy.Credits(Team.Player));
        Assert.Single(game.Buildings.Of(Team.Player));

        game.Economy.Set(Team.Player, price);
        Assert.Equal(PlacementStatus.Ok, Wish(BuildingKind.PowerPlant, builder));
        // Index 0 is the command center, so the new site comes second.
        BuildingController site = game.Buildings.Of(Team.Player)[1];
        Assert.Equal((0, price), (game.Economy.Credits(Team.Player), site.PaidCredits));
        Assert.Same(builder, site.Builder);
    }

    [Fact]
    public void The_ghost_follows_the_player()
    {
        Base game = new();
        game.Stand(BuildingKind.CommandCenter);
        BuildingPlacement ghost = new SceneObject("Placement").Add<BuildingPlacement>();
        ghost.Initialize(game.Config, game.Buildings, null, null, game.Ground, Team.Player, game.Units, game.Economy);
        Assert.False(ghost.Begin(BuildingKind.Barracks));
        // A missing builder does not keep the ghost from starting, while missing tech does.
        Assert.True(ghost.Begin(BuildingKind.PowerPlant));
        Assert.Equal(PlacementStatus.NoBuilder, ghost.Status);
        UnitController builder = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 20f));
        ghost.MoveTo(ghost.Position);
        Assert.Equal((PlacementStatus.Ok, builder), (ghost.Status, ghost.Builder));

        ghost.SetDefaultYaw(-50f);
        Assert.True(ghost.Begin(BuildingKind.PowerPlant));
        // The default yaw snaps to quarter turns: -50 is nearest to -90, which reads as 270.
        // Rotate adds 45 each time, so three turns give 405, or 45.
        Assert.Equal(270f, ghost.Yaw);
        Assert.True(ghost.IsValid, ghost.StatusText);
        for (int i = 0; i < 3; i++)
            ghost.Rotate();
        Assert.Equal(45f, ghost.Yaw);
        ghost.MoveTo(Base.At(900f, 0f));
        // The position is clamped to the playable half size of 230, where the footprint still
        // hangs over the edge.
        Assert.Equal((230f, PlacementStatus.Water), (ghost.Position.X, ghost.Status));
        ghost.MoveTo(Base.At(30f, 0f));
        Assert.True(ghost.IsValid);
        game.Economy.Set(Team.Player, 0);
        ghost.MoveTo(Base.At(30f, 0f));
        Assert.Equal(PlacementStatus.NotEnoughCredits, ghost.Status);
        ghost.Cancel();
        Assert.Equal((false, BuildingKind.None), (ghost.IsActive, ghost.Kind));

        BuildingController needed = game.Stand(BuildingKind.PowerPlant, 0f, -40f);
        game.Economy.Set(Team.Player, 9000);
        Assert.True(ghost.Begin(BuildingKind.Barracks));
        Assert.True(ghost.IsValid, ghost.StatusText);
        // Tech can be lost while the ghost is out, so it is checked again on each move and not
        // only in Begin.
        needed.Health!.Kill(null);
        ghost.MoveTo(ghost.Position);
        Assert.Equal((false, Loc.F("tech.needs", Names.Building(BuildingKind.PowerPlant))), (ghost.IsValid, ghost.StatusText));
    }
}

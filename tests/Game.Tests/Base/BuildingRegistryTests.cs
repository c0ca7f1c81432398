/*
 * Covers what the registry keeps for the whole field: a fixed pool of slots, the footprints that
 * block buildings and push units, and the power balance of a side. Slots are made once and used
 * again, so a building's identity is its slot and not a new object. Footprints are turned
 * rectangles, and the distances below follow from their half sizes.
 */
namespace Drovnik.Tests;

public sealed class BuildingRegistryTests
{
    [Theory]
    [InlineData(2, 4)]
    [InlineData(5, 5)]
    [InlineData(96, 96)]
    public void The_pool_has_the_size_that_was_tuned(int wanted, int slots)
    {
        Base game = new(config => config.BuildingPoolSize = wanted);
        // The pool never falls below 4 slots, so a wish for 2 gives 4; larger wishes are taken as
        // they are.
        Assert.Equal(slots, game.Buildings.Capacity);
        Assert.Equal($"BuildingSlot{slots - 1:00}", game.Buildings.SlotAt(slots - 1)!.Owner.Name);
        for (int i = 0; i < slots; i++)
            Assert.Equal(i, game.Stand(BuildingKind.PowerPlant, i * 10f).SlotIndex);
        int layout = game.Buildings.Layout;
        Assert.Null(game.Buildings.Place(BuildingKind.PowerPlant, Team.Player, default, 0f, true));
        // A refused building must leave Layout alone, since nothing on the field has changed.
        Assert.Equal(layout, game.Buildings.Layout);
    }

    [Fact]
    public void Rubble_makes_room_when_no_slot_is_free()
    {
        Base game = new(config => config.BuildingPoolSize = 4);
        BuildingController[] slots = [game.Stand(BuildingKind.PowerPlant), game.Stand(BuildingKind.Barracks, 20f), game.Stand(BuildingKind.RadarStation, 40f)];
        foreach (BuildingController building in slots)
            building.ApplyDamage(9999f, null);
        // A free slot is taken before any rubble is cleared.
        Assert.Equal(3, game.Stand(BuildingKind.PowerPlant, 60f).SlotIndex);
        // Rubble of another kind goes first: the new plant passes over the fallen plant in slot 0
        // and takes the barracks in 1. The radar station then takes 0 before its own kind in 2,
        // which is used only when nothing else is left.
        Assert.Equal(1, game.Stand(BuildingKind.PowerPlant, 80f).SlotIndex);
        Assert.Equal(0, game.Stand(BuildingKind.RadarStation, 100f).SlotIndex);
        Assert.Equal(2, game.Stand(BuildingKind.RadarStation, 120f).SlotIndex);
        Assert.Equal(4, game.Buildings.Of(Team.Player).Count);
    }

    [Theory]
    [InlineData(8f, 0f, 0f, true)]
    [InlineData(8.01f, 0f, 0f, false)]
    [InlineData(8.5f, 0f, 1f, true)]
    [InlineData(9.6f, 45f, 0f, true)]
    [InlineData(9.7f, 45f, 0f, false)]
    public void Touching_buildings_overlap(float distance, float yaw, float margin, bool overlap)
    {
        Base game = new();
        game.Stand(BuildingKind.PowerPlant);
        // Both plants are 8 m square, so they touch at 4 + 4 = 8 m, and touching counts. A margin
        // of 1 extends that to 9. Turned by 45 degrees, one reaches out by its half diagonal: 4 +
        // 5.66 = 9.66 m.
        Assert.Equal(overlap, game.Buildings.OverlapsBuilding(Base.At(distance, 0f), yaw, BuildingProfile.PowerPlant(), margin));
    }

    [Fact]
    public void A_circle_leaves_a_footprint_on_the_nearest_side()
    {
        Base game = new();
        game.Buildings.Place(BuildingKind.WarFactory, Team.Player, Base.At(50f, 0f), 90f, true);
        // Turned by 90 degrees, its 12 m run along z and its 10 m along x.
        Assert.True(game.Buildings.PushOut(54f, 1f, 1f, out Vector2 corrected, out Vector2 normal));
        // The wall facing +x lies at 50 + 5 = 55, and the radius of 1 puts the centre at 56. The
        // small tolerance covers the rounding of the turn.
        Assert.True(Vector2.Distance(new Vector2(56f, 1f), corrected) < 1e-4f, corrected.ToString());
        Assert.True(Vector2.Distance(Vector2.UnitX, normal) < 1e-4f, normal.ToString());
        Assert.False(game.Buildings.PushOut(56.1f, 1f, 1f, out _, out _));
    }

    [Fact]
    public void Power_counts_working_buildings_only()
    {
        Base game = new();
        game.Stand(BuildingKind.PowerPlant);
        game.Stand(BuildingKind.WarFactory, 30f);
        game.Stand(BuildingKind.RadarStation, 60f);
        game.Site(BuildingKind.OrdnanceYard, 90f);
        // The factory and the radar station use 9 of the 10 produced; the ordnance yard is still a
        // site and counts for nothing.
        Assert.Equal((10, 9), (game.Buildings.PowerProduced(Team.Player), game.Buildings.PowerUsed(Team.Player)));
        Assert.Equal(1f, game.Buildings.ConstructionRate(Team.Player));
        game.Stand(BuildingKind.Barracks, 120f);
        Assert.True(game.Buildings.PowerShort(Team.Player));
        Assert.Equal(0.45f, game.Buildings.ConstructionRate(Team.Player));
        // The rate is read from the config when asked for and capped at 1, so a shortage can never
        // speed up construction.
        game.Config.LowPowerRate = 1.5f;
        Assert.Equal(1f, game.Buildings.ConstructionRate(Team.Player));
    }

    [Fact]
    public void Whoever_stands_where_a_building_is_put_drives_out_of_it()
    {
        Base game = new();
        UnitController tank = game.Spawn(Team.Player, UnitKind.Vanguard, Base.At(1f, 0f));
        game.Stand(BuildingKind.WarFactory);
        Vector3 before = tank.Position;
        game.Run(0.05f);
        // The tank is moved out over several steps and does not jump to the edge at once.
        Assert.InRange(Vector3.Distance(before, tank.Position), 0.1f, 1f);
        game.Run(3f);
        Assert.False(game.Buildings.PushOut(tank.Position.X, tank.Position.Z, 1.5f, out _, out _), "its hull is still in the wall");
    }
}

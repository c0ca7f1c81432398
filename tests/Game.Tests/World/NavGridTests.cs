/*
 * Checks the routes of the navigation grid: how many are computed in a tick, whether their
 * waypoints arrive, and what happens to goals in the water. A grid is made from a generated map, a
 * route is asked for by goal, and Waypoint is then followed from place to place.
 */
namespace Drovnik.Tests;

public sealed class NavGridTests(MapFixture fixture) : IClassFixture<MapFixture>
{
    [Fact]
    public void One_field_is_computed_a_tick()
    {
        MapGenerator map = fixture.Build("crown");
        Vector3 home = map.StartPosition(0), away = map.StartPosition(1);
        NavGrid grid = new(map, null);
        grid.Tick(0.05f);

        NavField? field = grid.RouteForVehicle(home, away);
        Assert.Equal(2975, field?.Bound);
        // Null here means that this tick's computation is spent, not that there is no way. The
        // first route can still be had, because it is kept and costs nothing new.
        Assert.Null(grid.RouteForVehicle(away, home));
        Assert.Equal(1, grid.BudgetRefusals);
        Assert.Same(field, grid.RouteForVehicle(home, away));
        Assert.Equal(1, grid.Computes);

        grid.Tick(0.05f);
        Assert.NotNull(grid.RouteForVehicle(away, home));
        Assert.Equal((2, 2), (grid.Computes, grid.ComputesNew));
    }

    [Fact]
    public void Waypoints_lead_to_the_goal_over_free_ground()
    {
        MapGenerator map = fixture.Build("ironveil", starts: 6);
        NavGrid grid = new(map, null);
        for (int start = 1; start < 6; start++)
        {
            Vector3 goal = map.StartPosition(0), at = map.StartPosition(start);
            NavField? field = grid.Route(goal);
            // The walk ends at cost 0, when no waypoint is found, or after 400 steps; the distance
            // check below tells arrival from the other two.
            for (int step = 0; step < 400 && grid.Waypoint(field, at, out Vector2 aim, out int cost) && cost > 0; step++)
            {
                at = new Vector3(aim.X, 0f, aim.Y);
                Assert.True(grid.Passable(at));
            }
            Assert.True(Vector2.Distance(goal.Flat(), at.Flat()) < 0.1f, $"from {start}: stuck at {at}");
        }
    }

    [Fact]
    public void Goals_in_the_sea_move_to_the_shore()
    {
        MapGenerator map = fixture.Build("crown", 800f);
        NavGrid grid = new(map, null);
        Assert.True(grid.EnsureReady());
        // 256 cells of 3.125 span the 800 of the map.
        Assert.Equal((256, 3.125f), (grid.Side, grid.Cell));
        Assert.Null(grid.Route(new Vector3(-399f, 0f, -399f)));
        Vector3 beach = new(0f, 0f, 0f);
        // Walks from the centre to the first unwalkable point, then 6 further out: near enough for
        // the goal to be moved ashore, unlike the far corner above.
        while (map.Height.IsWalkable(beach.X, beach.Z, 0.55f))
            beach.X += 1f;
        beach.X += 6f;
        NavField? field = grid.Route(beach);
        Assert.NotNull(field);
        Assert.True(grid.Passable(new Vector3(field.GoalWorld.X, 0f, field.GoalWorld.Y)));
    }
}

/*
 * Draws the rally path of a barracks across nearly the whole width of a hilly map and reads the
 * ribbon's mesh back, to see that the path gets to its end and stays above the ground.
 */
namespace Drovnik.Tests;

public sealed class RallyPathViewTests
{
    [Fact]
    public void The_longest_way_follows_every_hill()
    {
        HeightField hills = new(281, 420f, -5f);
        for (int z = 0; z < hills.Res; z++)
            for (int x = 0; x < hills.Res; x++)
                hills.SetSample(x, z, 2f * MathF.Sin(0.16f * hills.SamplePosition(x, z).X));

        BuildingController barracks = new Base().Stand(BuildingKind.Barracks, -200f);
        barracks.SetRallyPoint(new Vector3(196f, 0f, 0f));
        barracks.AddRallyWaypoint(new Vector3(196f, 0f, 20f));
        barracks.SetSelected(true);
        RallyPathView view = new SceneObject("Path").Add<RallyPathView>();
        view.Initialize(null, null, hills);
        view.Show(barracks);

        Vector3[] ribbon = view.Owner.GetInChildren<MeshRenderer>()!.Mesh!.Positions;
        // A ribbon that ran out of quads on this long way would stop short of x = 196.
        Assert.Equal(196f, ribbon.Max(corner => corner.X), 1f);
        // A quad has four corners, and the first two span its width. Unused quads at the end are
        // collapsed, so two equal corners end the loop.
        for (int quad = 0; ribbon[quad] != ribbon[quad + 1]; quad += 4)
        {
            Vector3 middle = (ribbon[quad] + ribbon[quad + 1]) / 2f;
            Assert.True(middle.Y > hills.Height(middle), $"under the ground at {middle}");
        }

        Hillside.AssertLies(view.Owner.Find("RallyStop0")!, 1.6f, hills);
    }
}

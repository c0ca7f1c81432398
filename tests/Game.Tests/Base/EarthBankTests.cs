/*
 * Checks the mesh of earth laid round a foundation: on a slope it has to reach from the building's
 * foot down to the ground, and it has to stop short where a neighbour stands.
 */
namespace Drovnik.Tests;

public sealed class EarthBankTests : IDisposable
{
    private readonly HeadlessHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Earth_leads_from_the_foundation_down_to_the_ground_but_not_over_a_neighbour()
    {
        Base game = new();
        // The ground rises by 0.2 per unit of X and is 20 high at the centre. The building stands
        // at 21, so the drop is greatest towards negative X.
        for (int iz = 0; iz < game.Ground.Res; iz++)
            for (int ix = 0; ix < game.Ground.Res; ix++)
                game.Ground.SetSample(ix, iz, 20f + game.Ground.SamplePosition(ix, iz).X * 0.2f);
        SceneObject building = new("Building") { Position = new Vector3(0f, 21f, 0f) };
        EarthBank bank = new(building, game.Ground, game.Buildings, null);
        BuildingProfile plant = BuildingProfile.For(BuildingKind.PowerPlant);

        bank.Lay(plant, new Vector2(4f), 0.1f);
        Vector3[] points = bank.Renderer.Mesh!.Positions;
        Vector3 lowest = points.MinBy(p => p.X);
        Assert.InRange(points.Max(p => p.Y), -0.1f, 0.1f);
        Assert.InRange(lowest.X, -4f - EarthBank.Widest, -5f);
        // Mesh points are relative to the building, so its height of 21 is added back.
        Assert.InRange(lowest.Y + 21f - game.Ground.Height(lowest.X, lowest.Z), -0.1f, 0f);

        game.Buildings.Place(BuildingKind.PowerPlant, Team.Player, new Vector3(-8.5f, 20f, 0f), 0f, instant: true);
        bank.Lay(plant, new Vector2(4f), 0.1f);
        // The neighbour's near edge is at X -8.5 + 4 = -4.5. Only points opposite it, within 3 of
        // the middle, have to stop there.
        Assert.InRange(bank.Renderer.Mesh!.Positions.Where(p => MathF.Abs(p.Z) < 3f).Min(p => p.X), -4.5f, -4f);
    }
}

/*
 * Runs the pool of order rings under a headless host, stepping time by hand and reading the rings
 * from the scene below the pool's owner. One test follows a ring's growth, fading and reuse
 * without mesh, material or ground; the other lays a real ring mesh over hills.
 */
namespace Drovnik.Tests;

public sealed class OrderMarkerPoolTests : IDisposable
{
    private readonly HeadlessHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_ring_grows_and_fades_and_the_oldest_makes_room()
    {
        OrderMarkerPool pool = new SceneObject("Markers").Add<OrderMarkerPool>();
        pool.Initialize(null, null, null, 4);
        pool.Spawn(Vector3.Zero, 4f, 1f, Color.White);
        // Ten steps of 0.05 s bring the ring to half of its one second, where its scale is 4 *
        // 1.2375 = 4.95.
        _host.Step(0.05f, 10);
        List<MeshRenderer> parts = [];
        pool.Owner.GetAllInChildren(parts, withInactive: false);
        SceneObject ring = parts[0].Owner;
        Assert.Equal(4f * 1.2375f, ring.LocalScale.X, 0.001f);
        Assert.Equal(0.6701f, parts[0].ColorOverride!.Value.A, 0.0001f);

        // The pool holds four rings and one is in use. The first three spawns take the free ones,
        // and the fourth, at x = 3, takes over the oldest, which is the ring kept above.
        for (int i = 0; i < 4; i++)
            pool.Spawn(new Vector3(i, 0f, 0f), 1f, 1f, Color.White);
        Assert.Equal(3f, ring.Position.X);
        // 1.1 s outlasts the one second of life, so no renderer may be left active.
        _host.Step(0.1f, 11);
        parts.Clear();
        pool.Owner.GetAllInChildren(parts, withInactive: false);
        Assert.Empty(parts);
    }

    /// <summary>The barrage's ring is wider than the ground around its middle is even.</summary>
    [Fact]
    public void A_wide_ring_follows_the_hills()
    {
        HeightField ground = new(61, 120f, -5f);
        for (int z = 0; z < ground.Res; z++)
            for (int x = 0; x < ground.Res; x++)
                ground.SetSample(x, z, 4f * MathF.Sin(0.2f * ground.SamplePosition(x, z).X));
        // The hills repeat about every 31 m (2π / 0.2), so a ring of radius 26 crosses both crests
        // and hollows and a flat one would cut into them.
        OrderMarkerPool pool = new SceneObject("Markers").Add<OrderMarkerPool>();
        pool.Initialize(new ModelLibrary().OrderMarker, null, ground, 4);
        pool.Spawn(new Vector3(5f, 0f, 0f), 26f, 1f, Color.White);
        _host.Step(0.05f, 19);
        List<MeshRenderer> parts = [];
        pool.Owner.GetAllInChildren(parts, withInactive: false);
        Assert.All(parts[0].Mesh!.Positions, corner =>
        {
            Vector3 at = Vector3.Transform(corner, parts[0].Owner.LocalToWorld);
            Assert.InRange(at.Y - ground.Height(at), 0.1f, 1f);
        });
    }
}

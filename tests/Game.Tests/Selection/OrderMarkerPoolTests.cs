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
        _host.Step(0.05f, 10);
        List<MeshRenderer> parts = [];
        pool.Owner.GetAllInChildren(parts, withInactive: false);
        SceneObject ring = parts[0].Owner;
        Assert.Equal(4f * 1.2375f, ring.LocalScale.X, 0.001f);
        Assert.Equal(0.6701f, parts[0].ColorOverride!.Value.A, 0.0001f);

        for (int i = 0; i < 4; i++)
            pool.Spawn(new Vector3(i, 0f, 0f), 1f, 1f, Color.White);
        Assert.Equal(3f, ring.Position.X);
        _host.Step(0.1f, 11);
        parts.Clear();
        pool.Owner.GetAllInChildren(parts, withInactive: false);
        Assert.Empty(parts);
    }

    /// <summary>The barrage's ring is wider than the ground around its middle is even.</summary>
    [Fact]
    public void A_wide_ring_does_not_sink_into_uneven_ground()
    {
        HeightField ground = Hillside.Raise(new(61, 120f, -5f));
        OrderMarkerPool pool = new SceneObject("Markers").Add<OrderMarkerPool>();
        pool.Initialize(null, null, ground, 4);
        pool.Spawn(Vector3.Zero, 26f, 1f, Color.White);
        List<MeshRenderer> parts = [];
        pool.Owner.GetAllInChildren(parts, withInactive: false);
        Hillside.AssertLies(parts[0].Owner, 17f, ground);
    }
}

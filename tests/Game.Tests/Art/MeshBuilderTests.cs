/*
 * Checks the geometry that MeshBuilder produces: placement, direction, closed solids, partial
 * rings and the dropping of flat triangles. Meshes are read as loose triangles, three vertices in
 * a row for each.
 */
namespace Drovnik.Tests;

public sealed class MeshBuilderTests
{
    [Fact]
    public void Placement_turns_about_z_then_x_then_y()
    {
        // Scaling (1, 2, 3) gives (2, 2, 3). The turns by 50 about z, 30 about x and 40 about y
        // lead to (2.387, 0.940, 3.228), and the shift by (1, 2, 3) comes last.
        Matrix4x4 m = MeshBuilder.TRS(new(1, 2, 3), new(30, 40, 50), new(2, 1, 1));
        AssertNear(new(3.38675f, 2.94017f, 6.22793f), Vector3.Transform(new(1, 2, 3), m), 0.001f);
    }

    [Fact]
    public void Along_reaches_every_direction_even_straight_down()
    {
        // Straight down is the special case: opposite to the y axis, no single turning axis is
        // given.
        foreach (Vector3 direction in (Vector3[])[new(0, -2, 0), new(0, 3, 0), new(1, -1, 2)])
            AssertNear(Vector3.Normalize(direction), Vector3.Transform(Vector3.UnitY, MeshBuilder.Along(default, direction, Vector3.One)), 0.001f);
    }

    [Fact]
    public void Every_solid_is_closed_and_shows_its_outside()
    {
        (string Name, Action<MeshBuilder> Add, int Triangles)[] solids = new (string Name, Action<MeshBuilder> Add, int Triangles)[]
        {
            ("box", b => b.Box(Matrix4x4.Identity, 0), 12),
            ("flared box", b => b.BoxTapered(Matrix4x4.Identity, 1.5f, 0.5f, 0, 1), 12),
            ("cylinder of at least 3 sides", b => b.Cylinder(Matrix4x4.Identity, 2, 0, 1), 12),
            ("cone", b => b.Cone(Matrix4x4.Identity, 5, 0), 10),
            ("blob", b => b.Blob(Matrix4x4.Identity, 0, 0.3f, 17), 20),
        };
        foreach ((string? name, Action<MeshBuilder>? add, int triangles) in solids)
        {
            MeshBuilder builder = new();
            add(builder);
            Mesh mesh = builder.ToMesh(name);
            Assert.Equal(triangles, mesh.TriangleCount);
            Vector3 total = Vector3.Zero;
            for (int i = 0; i < mesh.VertexCount; i += 3)
            {
                (Vector3 a, Vector3 b, Vector3 c) = (mesh.Positions[i], mesh.Positions[i + 1], mesh.Positions[i + 2]);
                // The solids surround the origin, so a corner sum points outwards and must agree
                // with the normal.
                Assert.True(Vector3.Dot(mesh.Normals[i], a + b + c) > 0, name + " shows its inside");
                // The cross product is twice the triangle's area along its normal. Over a closed
                // surface these cancel out; a hole leaves a rest.
                total += Vector3.Cross(b - a, c - a);
            }
            AssertNear(Vector3.Zero, total, 0.001f);
        }
    }

    /// <summary>
    /// Of 8 segments an arc of 0.3 needs 2.4, rounded up to 3. An arc of 1.5 is held at a full
    /// turn.
    /// </summary>
    [Theory]
    [InlineData(0f, 0)]
    [InlineData(0.3f, 3)]
    [InlineData(1.5f, 8)]
    public void Ring_ends_where_its_arc_ends(float arc, int segments)
    {
        MeshBuilder b = new();
        b.Ring(Matrix4x4.Identity, 0.5f, 8, 0, arc);
        Mesh ring = b.ToMesh("ring");
        Assert.Equal(2 * segments, ring.TriangleCount);
        if (segments == 0)
            return;
        float end = MathF.Tau * Math.Min(arc, 1);
        // A segment has 6 vertices, so for 3 segments this is vertex 13, at 108 degrees.
        AssertNear(new(0.5f * MathF.Cos(end), 0, 0.5f * MathF.Sin(end)), ring.Positions[6 * (segments - 1) + 1], 0.001f);
    }

    [Fact]
    public void Triangles_without_an_area_are_left_out()
    {
        MeshBuilder b = new();
        b.Tri(Vector3.Zero, Vector3.UnitX, 2 * Vector3.UnitX, 0);
        b.Ring(Matrix4x4.Identity, 1.7f, 8, 0);
        Assert.Equal(0, b.TriangleCount);
    }
}

/*
 * Turns each primitive of a model into a mesh with the engine's axes. Read walks the file and
 * Convert builds each mesh, with Coordinates fetching the optional texture coordinates. An
 * exception in one primitive loses the whole file, which Assets then logs and counts as absent.
 */
using SharpGLTF.Schema2;

namespace Drovnik.Engine;

/// <summary>Meshes out of .glb files.</summary>
internal static class ModelFile
{
    /// <summary>One mesh for each primitive, named after its mesh in the file. The file's x axis points to the left.</summary>
    public static IReadOnlyList<Mesh> Read(string path)
    {
        List<Mesh> meshes = [];
        foreach (SharpGLTF.Schema2.Mesh source in ModelRoot.Load(path).LogicalMeshes)
            foreach (MeshPrimitive part in source.Primitives)
                meshes.Add(Convert(source.Name ?? Path.GetFileNameWithoutExtension(path), part));
        return meshes;
    }

    private static Mesh Convert(string name, MeshPrimitive part)
    {
        // Negating one axis mirrors the shape, so Convert also swaps two corners of each triangle;
        // change both or neither, or faces turn against their normals.
        static Vector3 Flip(Vector3 v) => new(-v.X, v.Y, v.Z);
        Vector3[] positions = [.. part.GetVertexAccessor("POSITION").AsVector3Array().Select(Flip)];
        Vector3[]? normals = part.GetVertexAccessor("NORMAL") is { } n ? [.. n.AsVector3Array().Select(Flip)] : null;
        Vector2[] uv = Coordinates(part, "TEXCOORD_0") ?? new Vector2[positions.Length];
        List<int> indices = [];
        foreach ((int a, int b, int c) in part.GetTriangleIndices())
            indices.AddRange([a, c, b]); // the file's corners run counter-clockwise
        Mesh mesh = new(name);
        mesh.Set(positions, normals ?? new Vector3[positions.Length], uv, [.. indices], Coordinates(part, "TEXCOORD_1"));
        // The zeros passed to Set only held the place.
        if (normals == null)
            mesh.RecalculateNormals();
        mesh.RecalculateTangents();
        return mesh;
    }

    /// <summary>
    /// V is turned over, so 0.25 becomes 0.75. Null when the set is absent.
    /// </summary>
    private static Vector2[]? Coordinates(MeshPrimitive part, string set) =>
        part.GetVertexAccessor(set) is { } accessor ? [.. accessor.AsVector2Array().Select(c => new Vector2(c.X, 1f - c.Y))] : null;
}

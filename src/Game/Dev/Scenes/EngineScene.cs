namespace Drovnik;

/// <summary>All that the renderer can do, in one picture.</summary>
public sealed class EngineScene : StagedScene
{
    protected override void Build()
    {
        AddGround(new Color(0.46f, 0.5f, 0.36f));
        Mesh box = new("Box");
        Vector3[] normals = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];
        List<Vector3> p = [], n = [];
        List<int> t = [];
        foreach (Vector3 normal in normals)
        {
            Vector3 u = new(normal.Y, normal.Z, normal.X), v = Vector3.Cross(u, normal);
            int first = p.Count;
            p.AddRange([normal - u - v, normal - u + v, normal + u + v, normal + u - v]);
            n.AddRange([normal, normal, normal, normal]);
            t.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        box.Set([.. p.Select(v => v * 0.5f)], [.. n], null, [.. t]);
        Material material = new("Box", Shader.Lit);
        for (int i = 0; i < 40; i++)
        {
            MeshRenderer r = MeshRenderer.Create("Box", Owner, box, material, new Vector3(i % 8 * 1.6f - 5.6f, 0.5f, i / 8 * 1.6f - 3f));
            r.ColorOverride = new Color(0.3f + i % 8 * 0.08f, 0.5f, 0.9f - i / 8 * 0.12f);
        }
    }
}

namespace Drovnik;

/// <summary>Owns the meshes of one battlefield and frees them with it.</summary>
internal sealed class MapAssets : Component
{
    private readonly List<Mesh> _meshes = [];

    /// <summary>A child that draws a mesh from now on owned here.</summary>
    public MeshRenderer Show(string name, SceneObject parent, Mesh mesh, Material material, bool castsShadows, bool receivesShadows)
    {
        _meshes.Add(mesh);
        MeshRenderer renderer = MeshRenderer.Create(name, parent, mesh, material);
        renderer.CastsShadows = castsShadows;
        renderer.ReceivesShadows = receivesShadows;
        return renderer;
    }

    protected override void Destroyed()
    {
        foreach (Mesh mesh in _meshes)
            mesh.Dispose();
    }
}

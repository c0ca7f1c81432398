namespace Drovnik.Engine;

/// <summary>Draws a shared mesh with a shared material at its object's place. Both may be swapped while running.</summary>
public sealed class MeshRenderer : Component
{
    public Mesh? Mesh { get; set; }
    public Material? Material { get; set; }
    public bool CastsShadows { get; set; } = true;
    public bool ReceivesShadows { get; set; } = true;
    /// <summary>Among translucent things of one queue the lower is drawn first.</summary>
    public int SortingOrder { get; set; }

    /// <summary>Replaces the material's "_BaseColor" for this renderer alone; null gives it back. Values above 1 glow.</summary>
    public Color? ColorOverride { get; set; }

    /// <summary>Some camera saw it in the last frame that was drawn.</summary>
    public bool WasVisible { get; internal set; }

    public Bounds WorldBounds => Mesh == null ? new Bounds(Owner.Position, Vector3.Zero) : Mesh.Bounds.Transformed(Owner.LocalToWorld);

    internal int Slot = -1;
    internal DrawRecord Record;

    protected override void OnEnabled() => Owner.Scene.Rendering.Add(this);
    protected override void OnDisabled() => Owner.Scene.Rendering.Remove(this);

    /// <summary>Makes a child that draws one mesh. Signs and effects neither cast nor receive shadows.</summary>
    public static MeshRenderer Create(string name, SceneObject? parent, Mesh? mesh, Material? material, Vector3 localPosition = default, bool shadows = true)
    {
        MeshRenderer renderer = new() { Mesh = mesh, Material = material, CastsShadows = shadows, ReceivesShadows = shadows };
        return new SceneObject(name, parent, localPosition).Add(renderer);
    }
}

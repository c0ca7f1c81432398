namespace Drovnik.Engine;

/// <summary>What can be drawn now: the running renderers, lights, cameras and canvases of a scene.</summary>
public sealed class RenderWorld
{
    internal readonly List<MeshRenderer> Renderers = [];
    internal readonly List<Light> Lights = [];
    internal readonly List<Camera> Cameras = [];
    internal readonly List<PostVolume> Volumes = [];
    /// <summary>In the order in which they are drawn.</summary>
    internal readonly List<UiCanvas> Canvases = [];

    public int RendererCount => Renderers.Count;
    public int CameraCount => Cameras.Count;

    internal void Add(MeshRenderer renderer)
    {
        renderer.Slot = Renderers.Count;
        Renderers.Add(renderer);
    }

    internal void Remove(MeshRenderer renderer)
    {
        MeshRenderer last = Renderers[^1];
        Renderers[renderer.Slot] = last;
        last.Slot = renderer.Slot;
        Renderers.RemoveAt(Renderers.Count - 1);
        renderer.Slot = -1;
    }
}

namespace Drovnik;

/// <summary>The rings that mark ordered points on the ground.</summary>
public sealed partial class OrderMarkerPool : Component
{
    public void Initialize(Mesh mesh, Material material, HeightField ground, int capacity) { }

    /// <summary>Size in metres, duration in seconds.</summary>
    public void Spawn(Vector3 position, float size, float duration, Color colour) { }

    public void Clear() { }
}

namespace Drovnik;

/// <summary>The way that units take from the selected building to its rally point.</summary>
public sealed partial class RallyPathView : Component
{
    public void Initialize(Mesh ring, Material material, HeightField ground) { }
    public void Show(BuildingController? building) { }
    public void Hide() { }
}

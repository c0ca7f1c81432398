namespace Drovnik;

/// <summary>A chest that opens in 3D.</summary>
public sealed partial class ChestReveal : Component
{
    public bool Active => false;
    public ITouchTarget? Catcher => null;

    public void Build(ModelLibrary models, MaterialLibrary materials, Camera? main, bool high) { }
    public void Play(IReadOnlyList<Reward>? rewards) { }
    public void Advance() { }
    public void Hide() { }
    public void Pose(float t) { }
}

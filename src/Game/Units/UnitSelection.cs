namespace Drovnik;

/// <summary>The ring on the ground under a selected unit or building.</summary>
public sealed partial class UnitSelection : Component
{
    public bool IsSelected { get; private set; }

    public void Build(Mesh? ring, Material? material, float diameter) { }

    public void SetDiameter(float diameter) { }

    public void SetSelected(bool selected) => IsSelected = selected;

    public void Tick(float dt) { }
}

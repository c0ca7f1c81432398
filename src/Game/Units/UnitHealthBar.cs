namespace Drovnik;

/// <summary>The bar that floats over a unit or a building, and decides by itself when it is worth showing.</summary>
public sealed partial class UnitHealthBar : Component
{
    /// <summary>The local player's side.</summary>
    public static Team LocalTeam { get; set; }

    /// <summary>How many units are selected.</summary>
    public static int SelectionSize { get; set; }

    public void Build(Mesh? back, Mesh? chip, Mesh? fill, Material? material, float width, float height, float thickness) { }

    public void UseStateColours(Mesh? good, Mesh? hurt, Mesh? critical) { }

    public void SetFraction(float fraction) { }

    public void UseProgressRule() { }

    public void KeepWhenDamaged(bool keep) { }

    public void SetOwner(Team team) { }

    public void NoteCombat() { }

    public void SetSelected(bool selected) { }

    public void Refresh() { }

    public void SetVisible(bool visible) { }

    public void Hide() { }

    public void SetHiddenByFog(bool hidden) { }

    public void Tick(Camera? camera, float dt) { }
}

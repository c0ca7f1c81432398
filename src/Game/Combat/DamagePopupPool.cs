namespace Drovnik;

/// <summary>The numbers that rise from units that are hit.</summary>
public sealed partial class DamagePopupPool : Component
{
    public void Initialize(ModelLibrary models, MaterialLibrary materials, GameConfig config, Camera? camera, int capacity) { }

    /// <summary>Shows the damage that a unit of the victim's side took.</summary>
    public void Show(Vector3 position, float amount, Team victim) { }

    public Team Viewer { get; private set; }

    public void SetViewer(Team side) => Viewer = side;

    public void Credits(Vector3 position, int amount) => Credits(position, amount, Viewer);

    public void Credits(Vector3 position, int amount, Team side) { }

    public void Clear() { }
}

namespace Drovnik;

/// <summary>The battle that may open a round until the player does something.</summary>
public sealed partial class BattleShowcase : Component
{
    public void Initialize(GameConfig config, UnitRegistry units, SelectionManager selection, RTSCameraController camera,
        RTSInputRouter input, MapGenerator map) { }
}

namespace Drovnik;

/// <summary>Builds a machine side's base and keeps its factories busy.</summary>
public sealed partial class BaseAI : Component
{
    public void Initialize(GameConfig config, BuildingRegistry buildings, UnitRegistry units, UnitReserve reserve,
        HeightField ground, ObstacleField obstacles, ArmyAI? army, Vector3 home, float playHalfSize, Team team) { }

    public void SetEconomy(Economy economy, ResourceMap resources) { }
    public void SetStaff(AIStaff staff) { }
    public void SetHome(Vector3 home, float playHalfSize) { }
    public void SetDifficulty(AIDifficulty level) { }
    public void ResetForNewRound() { }
    public void StandDown() { }

    /// <summary>Brings a produced unit into play and gives it a commander; null while the brain rests.</summary>
    public UnitController? Deploy(UnitKind kind, Vector3 position, float yaw) => null;
}

namespace Drovnik;

/// <summary>Commands the armed units of a machine side.</summary>
public sealed partial class ArmyAI : Component
{
    /// <summary>Whether the side sends attack waves.</summary>
    public bool RunsCampaign { get; private set; }

    public void Initialize(GameConfig config, UnitRegistry registry, Team team, HeightField ground, float playHalfSize) { }
    public void SetVision(FogOfWar fog) { }
    public void SetBuildings(BuildingRegistry buildings) { }
    public void SetSlotTest(Func<Vector3, bool> blocked) { }
    public void SetPlayHalfSize(float playHalfSize) { }
    public void SetWar(Func<Team, Vector3> homeOf, Func<Team, bool> inMatch) => RunsCampaign = true;
    public void SetDifficulty(AIDifficulty level) { }
    public void ResetForNewRound() { }

    /// <summary>Rests until it is roused or a new round begins.</summary>
    public void StandDown() { }

    public void Rouse() { }
}

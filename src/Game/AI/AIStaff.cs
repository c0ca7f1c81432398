namespace Drovnik;

/// <summary>The advisers of a machine side, who share what the side has seen.</summary>
public sealed partial class AIStaff
{
    public AIStaff(Team team, GameConfig config, UnitRegistry units, BuildingRegistry buildings, FogOfWar fog,
        Func<Team, Vector3> homeOf, Func<Team, bool> inMatch, Action<MatchCommand> execute)
    {
    }

    public void SetResources(ResourceMap resources) { }
    public void SetHome(Vector3 home, float playHalfSize) { }
    public void SetDifficulty(AIDifficulty level) { }
    public void ResetForNewRound() { }
    public void Tick(float dt) { }
}

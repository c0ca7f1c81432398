namespace Drovnik;

/// <summary>Sends a few units of a machine side to take capture zones.</summary>
public sealed partial class AICommander
{
    public AICommander(Team team, GameConfig config, UnitRegistry units, CaptureMap captures, FogOfWar fog, ArmyAI army,
        float playHalfSize, Action<MatchCommand> execute)
    {
    }

    public void ResetForNewRound() { }
    public void Tick(float dt) { }
}

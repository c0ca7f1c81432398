namespace Drovnik;

/// <summary>Fires a machine side's barrage where it hurts most.</summary>
public sealed partial class AIStrike
{
    public AIStrike(Team team, GameConfig config, UnitRegistry units, BuildingRegistry buildings, FogOfWar fog,
        SupportPowers powers, Action<MatchCommand> execute)
    {
    }

    public void Tick(float dt) { }
}

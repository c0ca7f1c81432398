namespace Drovnik;

/// <summary>
/// All that thinks for one side. Its parts are made when the side first needs them, and then last as long as the process;
/// a side that its player commands has them at rest, or none.
/// </summary>
public sealed class MachineSide(GameBootstrap game, Team side)
{
    private AIStrike? _striker;

    public ArmyAI? ArmyBrain { get; private set; }
    public BaseAI? BaseBrain { get; private set; }
    public AICommander? Commander { get; private set; }
    public AIStaff? Staff { get; private set; }

    /// <summary>Makes what the side still lacks. Advisers are of use only to a side that has both an army and a base.</summary>
    public void Ensure()
    {
        if (game.Config.EnemyAI)
            ArmyBrain ??= CreateArmyBrain();
        if (game.Config.EnemyBase && game.Config.BaseBuilding && game.ReserveOf(side) is { } reserve)
            BaseBrain ??= CreateBaseBrain(reserve);
        if (ArmyBrain == null || BaseBrain == null)
            return;

        if (!ArmyBrain.RunsCampaign)
            ArmyBrain.SetWar(game.HomeOf, game.IsPlaying);
        Commander ??= new AICommander(side, game.Config, game.Units, game.Map.Height, game.Captures, game.Fog, ArmyBrain,
            game.Director.Execute);
        Staff ??= CreateStaff(BaseBrain);
        _striker ??= new AIStrike(side, game.Config, game.Units, game.Buildings, game.Fog, game.Powers, game.Director.Execute);
    }

    /// <summary>One step of the advisers; the brains of army and base tick themselves.</summary>
    public void Tick(float dt)
    {
        Staff?.Tick(dt);
        Commander?.Tick(dt);
        _striker?.Tick(dt);
    }

    /// <summary>The units with which the side begins must stand already.</summary>
    public void ResetForNewRound()
    {
        Commander?.ResetForNewRound();
        Staff?.ResetForNewRound();
        ArmyBrain?.ResetForNewRound();
        BaseBrain?.ResetForNewRound();
    }

    /// <summary>Learns where the side starts now: seats and maps change between rounds.</summary>
    public void Rehome()
    {
        BaseBrain?.SetHome(game.HomeOf(side));
        Staff?.SetHome(game.HomeOf(side));
    }

    public void SetDifficulty(AIDifficulty level)
    {
        ArmyBrain?.SetDifficulty(level);
        BaseBrain?.SetDifficulty(level);
        Staff?.SetDifficulty(level);
        _striker?.SetDifficulty(level);
    }

    /// <summary>Army and base rest until the next round.</summary>
    public void StandDown()
    {
        ArmyBrain?.StandDown();
        BaseBrain?.StandDown();
    }

    private ArmyAI CreateArmyBrain()
    {
        ArmyAI brain = new SceneObject("ArmyAI " + Teams.DisplayName(side), game.Owner).Add<ArmyAI>();
        brain.Initialize(game.Config, game.Units, side, game.Map.Height);
        brain.SetVision(game.Fog);
        brain.SetBuildings(game.Buildings);
        brain.SetSlotTest(game.SlotBlocked);
        return brain;
    }

    private BaseAI CreateBaseBrain(UnitReserve reserve)
    {
        BaseAI brain = new SceneObject("BaseAI " + Teams.DisplayName(side), game.Owner).Add<BaseAI>();
        brain.Initialize(game.Config, game.Buildings, game.Units, reserve, game.Map.Height, ArmyBrain, game.HomeOf(side), side);
        brain.SetEconomy(game.Economy, game.Resources);
        return brain;
    }

    private AIStaff CreateStaff(BaseAI brain)
    {
        AIStaff staff = new(side, game.Config, game.Units, game.Buildings, game.Map.Height, game.Fog, game.HomeOf, game.IsPlaying,
            game.Director.Execute);
        staff.SetResources(game.Resources);
        staff.SetHome(game.HomeOf(side));
        brain.SetStaff(staff);
        return staff;
    }
}

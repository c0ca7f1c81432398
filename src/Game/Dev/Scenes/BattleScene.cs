namespace Drovnik;

/// <summary>A battle of 70 against 70 as it goes on.</summary>
public sealed class BattleScene : StagedScene
{
    protected override void Build()
    {
        AddGround(new Color(0.46f, 0.5f, 0.36f), 600);
        (Distance, Yaw, Pitch) = (34, 60, 30);
        BattleStage stage = new(Owner, Camera, 70);
        LightAsInMatch(stage.Context.Config);
        stage.Cross();
    }
}

/*
 * Shows one chest reveal on plain ground with a fixed list of six rewards, which Build starts and
 * LateUpdate can start again.
 */
namespace Drovnik;

/// <summary>A chest with the most cards that it shows; <c>-dvkPose SECONDS</c> holds it at that moment. Space plays it again.</summary>
public sealed class ChestScene : StagedScene
{
    private static readonly Reward[] Rewards =
    [
        new(RewardKind.Xp, 1250), new(RewardKind.Medals, 200), new(RewardKind.Stars, 4), new(RewardKind.Chest, 1, "epic"),
        new(RewardKind.Booster, 3, "booster.xp"), new(RewardKind.Cosmetic, 1, "cosmetic.decal.eagle"),
    ];

    private ChestReveal _reveal = null!;
    private float? _pose;

    protected override void Build()
    {
        _pose = CommandLine.Number("-dvkPose");
        AddGround(Color.Hex(0x768058));
        _reveal = new SceneObject("ChestReveal", Owner).Add<ChestReveal>();
        _reveal.Build(new ModelLibrary(), MaterialLibrary.Of(new GameConfig()), Camera, high: true);
        _reveal.Play(Rewards);
    }

    protected override void LateUpdate()
    {
        base.LateUpdate();
        if (Input.WasPressed(Key.Space))
            _reveal.Play(Rewards);
        // Comes after the replay and runs each frame, so a given pose time also wins in the frame
        // where Space restarts the reveal; without the option it is null and time runs on.
        if (_pose is { } seconds)
            _reveal.Pose(seconds);
    }
}

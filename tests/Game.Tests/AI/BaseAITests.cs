namespace Drovnik.Tests;

public sealed class BaseAITests
{
    [Fact]
    public void A_base_opens_in_its_fixed_order_around_the_command_center()
    {
        Base field = Open(out BaseAI brain);
        Run(field, brain, 30f);

        Assert.Equal(
            ["CommandCenter (0, 0) 0", "PowerPlant (5.063, 15.764) 90", "SupplyDepot (-14.802, 9.571) 135", "Barracks (-12.331, -11.115) 225"],
            field.Buildings.Of(Team.Player).Select(Describe));
    }

    [Fact]
    public void A_lost_building_comes_before_the_next_of_the_order()
    {
        Base field = Open(out BaseAI brain);
        while (brain.NextWanted != BuildingKind.OreDrill)
            Run(field, brain, 1f);
        BuildingController barracks = field.Buildings.Of(Team.Player).Single(building => building.Profile.Kind == BuildingKind.Barracks);
        int before = brain.BuildingsStarted;

        barracks.Health!.Kill(null);
        while (brain.BuildingsStarted == before)
            Run(field, brain, 1f);

        Assert.Equal(BuildingKind.Barracks, field.Buildings.Of(Team.Player)[^1].Profile.Kind);
        Assert.Equal((1, BuildingKind.OreDrill), (brain.Rebuilt, brain.NextWanted));
    }

    [Fact]
    public void Without_a_command_center_a_base_waits()
    {
        Base field = Open(out BaseAI brain);
        field.Buildings.Of(Team.Player)[0].Health!.Kill(null);
        Run(field, brain, 60f);
        Assert.Equal(0, brain.BuildingsStarted);
    }

    private static string Describe(BuildingController building) =>
        $"{building.Profile.Kind} ({MathF.Round(building.Position.X, 3)}, {MathF.Round(building.Position.Z, 3)}) {building.Yaw}";

    private static Base Open(out BaseAI brain)
    {
        Base field = new(config => config.RequireBuilders = false);
        field.Stand(BuildingKind.CommandCenter);
        brain = new SceneObject("Brain").Add<BaseAI>();
        brain.Initialize(field.Config, field.Buildings, field.Units, null, field.Ground, null, Vector3.Zero, Team.Player);
        return field;
    }

    private static void Run(Base field, BaseAI brain, float seconds)
    {
        for (float time = 0f; time < seconds; time += 0.25f)
        {
            field.Buildings.Tick(0.25f);
            brain.Tick(0.25f);
        }
    }
}

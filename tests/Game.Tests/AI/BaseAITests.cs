/*
 * Plays a machine-run base on a small field and checks what it builds, in which order, and when it
 * turns its money to soldiers. The tests get a lone command center and a brain for Team.Player
 * from Open, change the level or the field, and let time pass through Run. Results are read from
 * the brain's counters, from the list of buildings and from the production queues.
 */
namespace Drovnik.Tests;

public sealed class BaseAITests
{
    [Fact]
    public void A_base_opens_in_its_fixed_order_around_the_command_center()
    {
        Base field = Open(out BaseAI brain);
        Run(field, brain, 30f);

        // The list runs from the oldest building to the newest, so the comparison covers the order
        // as well as the places and the yaw.
        Assert.Equal(
            ["CommandCenter (0, 0) 0", "PowerPlant (5.063, 15.764) 90", "SupplyDepot (-14.802, 9.571) 135", "Barracks (-12.331, -11.115) 225"],
            field.Buildings.Of(Team.Player).Select(Describe));
    }

    [Fact]
    public void The_best_machine_side_builds_whatever_a_side_may()
    {
        Base field = Open(out BaseAI brain);
        brain.SetDifficulty(AIDifficulty.Professional);
        HashSet<BuildingKind> wanted = [];
        for (int second = 0; second < 600; second++)
        {
            // Sampled once a second before time moves on, so the very first wish is caught too.
            wanted.Add(brain.NextWanted);
            Run(field, brain, 1f);
        }

        // Except works one way: wishes outside DeckKinds do no harm, a deck kind that was never
        // wanted does.
        Assert.Empty(BuildingProfile.DeckKinds.Except(wanted));
    }

    [Fact]
    public void A_lost_building_comes_before_the_next_of_the_order()
    {
        Base field = Open(out BaseAI brain);
        while (brain.NextWanted != BuildingKind.OreDrill)
            Run(field, brain, 1f);
        BuildingController barracks = field.Buildings.Of(Team.Player).Single(building => building.Profile.Kind == BuildingKind.Barracks);
        // Taken before the kill, so that the loop below ends with the first building started after
        // it.
        int before = brain.BuildingsStarted;

        barracks.Health!.Kill(null);
        while (brain.BuildingsStarted == before)
            Run(field, brain, 1f);

        Assert.Equal(BuildingKind.Barracks, field.Buildings.Of(Team.Player)[^1].Profile.Kind);
        // The rebuilt barracks must not use up a place in the order: the drill that was next
        // before the loss is still next.
        Assert.Equal((1, BuildingKind.OreDrill), (brain.Rebuilt, brain.NextWanted));
    }

    [Fact]
    public void Without_a_command_center_a_base_waits()
    {
        Base field = Open(out BaseAI brain);
        // Open puts up the command center first, so it has index 0.
        field.Buildings.Of(Team.Player)[0].Health!.Kill(null);
        Run(field, brain, 60f);
        Assert.Equal(0, brain.BuildingsStarted);
    }

    /// <summary>Its site stands, so nothing counts as lost.</summary>
    [Fact]
    public void A_builder_that_died_at_his_work_is_replaced()
    {
        Base field = Open(out BaseAI brain);
        brain.SetDifficulty(AIDifficulty.Easy);
        while (brain.NextWanted != BuildingKind.None)
            Run(field, brain, 1f);
        // The newest building must be finished by now, or the wait below would end at once on an
        // old site.
        Run(field, brain, 60f);

        field.Buildings.Of(Team.Player).Single(building => building.Profile.Kind == BuildingKind.PowerPlant).Health!.Kill(null);
        // Quarter-second steps catch the new power plant soon after it is begun, while it is still
        // a site.
        while (field.Buildings.Of(Team.Player)[^1].State != BuildingState.UnderConstruction)
            Run(field, brain, 0.25f);
        Assert.Equal(0, field.Buildings.CountQueued(Team.Player, UnitKind.Constructor));

        // The site was begun without a builder. Once builders are required it has none, and the
        // brain must order one within 8 seconds.
        field.Config.RequireBuilders = true;
        Run(field, brain, 8f);
        Assert.Equal(1, field.Buildings.CountQueued(Team.Player, UnitKind.Constructor));
    }

    /// <summary>
    /// A Titan at x = 30 is a siege and at x = 200 it is not. A lone Collector is no threat; with a
    /// gun nest beside it the Hard level sees a siege and the Easy level does not.
    /// </summary>
    [Theory]
    [InlineData(AIDifficulty.Hard, 200f, UnitKind.Titan, false, false)]
    [InlineData(AIDifficulty.Hard, 30f, UnitKind.Titan, false, true)]
    [InlineData(AIDifficulty.Easy, 30f, UnitKind.Engineer, false, true)]
    [InlineData(AIDifficulty.Hard, 30f, UnitKind.Collector, false, false)]
    [InlineData(AIDifficulty.Hard, 30f, UnitKind.Collector, true, true)]
    [InlineData(AIDifficulty.Easy, 30f, UnitKind.Collector, true, false)]
    public void A_besieged_base_spends_its_last_money_on_soldiers(AIDifficulty level, float enemyAt, UnitKind enemy, bool hasGun, bool isBesieged)
    {
        Base field = Open(out BaseAI brain);
        field.Config.RequireBuilders = true;
        brain.SetDifficulty(level);
        field.Stand(BuildingKind.PowerPlant, 30f, 0f);
        field.Stand(BuildingKind.SupplyDepot, -30f, 0f);
        field.Stand(BuildingKind.Barracks, 0f, 30f);
        field.Economy.Set(Team.Player, 900);
        // Open passes no economy, so the brain gets it here, after the 900 are set.
        brain.SetEconomy(field.Economy, null);
        field.Spawn(Team.Enemy, enemy, Base.At(enemyAt, -30f));
        if (hasGun)
            field.Stand(BuildingKind.MachineGunNest, enemyAt, -20f, Team.Enemy);

        while (brain.UnitsQueued == 0)
            Run(field, brain, 1f);
        bool Queued(params UnitKind[] kinds) => kinds.Any(kind => field.Buildings.CountQueued(Team.Player, kind) > 0);
        // Both halves must hold: a quiet base queues a worker and no soldier, a besieged one a
        // soldier and no worker.
        Assert.Equal((!isBesieged, isBesieged), (Queued(UnitKind.Constructor, UnitKind.Collector), Queued(UnitKind.RifleSquad, UnitKind.RocketSquad)));
    }

    /// <summary>The first waves need 6 and 7 soldiers. A Titan at the gate is as strong as a dozen rocket squads.</summary>
    [Theory]
    [InlineData(AIDifficulty.Easy, 11, false, true)]
    [InlineData(AIDifficulty.Easy, 12, false, false)]
    [InlineData(AIDifficulty.Easy, 12, true, true)]
    [InlineData(AIDifficulty.Medium, 20, false, true)]
    [InlineData(AIDifficulty.Medium, 21, false, false)]
    [InlineData(AIDifficulty.Hard, 40, false, true)]
    public void The_lower_levels_arm_no_further_than_their_next_waves_need(AIDifficulty level, int soldiers, bool isBesieged, bool arms)
    {
        Base field = Open(out BaseAI brain);
        // Set before the army and the brain are initialized below, since both receive the level
        // through this config.
        field.Config.EnemyDifficulty = level;
        field.Stand(BuildingKind.PowerPlant, 30f, 0f);
        field.Stand(BuildingKind.SupplyDepot, -30f, 0f);
        BuildingController barracks = field.Stand(BuildingKind.Barracks, 0f, 30f);
        for (int i = 0; i < soldiers; i++)
            field.Spawn(Team.Player, UnitKind.RocketSquad, Base.At(3f * i, 60f));
        if (isBesieged)
            field.Spawn(Team.Enemy, UnitKind.Titan, Base.At(0f, -30f));
        ArmyAI army = new SceneObject("Army").Add<ArmyAI>();
        army.Initialize(field.Config, field.Units, Team.Player, field.Ground);
        // Initialized a second time because Open passed no army, and the brain needs one to know
        // what the next waves take.
        brain.Initialize(field.Config, field.Buildings, field.Units, null, field.Ground, army, Vector3.Zero, Team.Player);

        Run(field, brain, 22f);
        Assert.Equal(arms, barracks.Production.Count > 0);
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

    /// <summary>
    /// Buildings tick before the brain, so it decides on their newest state. A quarter is exact in
    /// binary, so the sum does not drift: 30 seconds are 120 steps.
    /// </summary>
    private static void Run(Base field, BaseAI brain, float seconds)
    {
        for (float time = 0f; time < seconds; time += 0.25f)
        {
            field.Buildings.Tick(0.25f);
            brain.Tick(0.25f);
        }
    }
}

/*
 * Checks how the computer's army thinks, from the choice of a campaign down to the target of one
 * soldier. The first tests feed ready-made assessments to the planners; the others place units on
 * a field and drive an ArmyAI. Its Tick makes decisions, while the field's Run lets time pass for
 * the units, so tests that need movement or fire call both in turn and the rest leave the units
 * standing. Engage and Command build the army for the two kinds of field.
 */
namespace Drovnik.Tests;

public sealed class ArmyAITests
{
    [Theory]
    [InlineData(49f, ArmyCampaign.Muster, "gathering")]
    [InlineData(51f, ArmyCampaign.Attack, "7 vehicles at 0.5x what it has seen of them - attack")]
    public void A_wave_sets_out_when_it_has_a_chance(float power, ArmyCampaign campaign, string reason)
    {
        WarPlanner planner = new();
        // Seven of seven fighters and a long time since the last wave leave strength as the open
        // question. The power is 49 or 51 against 100, and the limit for this level lies between;
        // the reason rounds 0.51 to 0.5.
        WarAssessment war = new()
        {
            Fighters = 7, WaveNeeded = 7, Power = power, KnownEnemyPower = 100f, RoundTime = 600f, SinceLastWave = 9999f, HasTarget = true,
        };
        planner.Reconsider(war, AIProfile.For(AIDifficulty.Medium), 7f);
        Assert.Equal((campaign, reason), (planner.Campaign, planner.Reason));
    }

    [Fact]
    public void The_base_is_defended_at_once_and_a_beaten_wave_turns_back()
    {
        WarPlanner planner = new();
        AIProfile hard = AIProfile.For(AIDifficulty.Hard);
        WarAssessment war = new()
        { Fighters = 10, Power = 100f, WaveNeeded = 8, RoundTime = 900f, SinceLastWave = 9999f, HasTarget = true };
        planner.Reconsider(war, hard, 7f);
        Assert.Equal(ArmyCampaign.Attack, planner.Campaign);

        // Of a wave that set out with 100, 32 are left, which is the 32 percent in the reason.
        planner.Reconsider(war with { WaveAtLaunch = 100f, WaveNow = 32f }, hard, 1f);
        Assert.Equal((ArmyCampaign.Regroup, "the wave is down to 32% - fall back"), (planner.Campaign, planner.Reason));

        // The copy starts from the first assessment, so it has no wave figures. A threat to the
        // base changes the campaign after one second; no waiting time holds it back.
        planner.Reconsider(war with { Threat = 60f }, hard, 1f);
        Assert.Equal(ArmyCampaign.Defend, planner.Campaign);
    }

    /// <summary>
    /// Everything favours a flank except the number of enemies, and the change comes between three
    /// and four.
    /// </summary>
    [Theory]
    [InlineData(3, ArmyPosture.Assault)]
    [InlineData(4, ArmyPosture.Flank)]
    public void A_few_soldiers_are_not_flanked(int enemies, ArmyPosture posture)
    {
        BattleAssessment battle = new() { MyAlive = 20, TheirAlive = enemies, PowerRatio = 1.2f, FlankImbalance = 1f, MeanGap = 40f, TheirHealthShare = 1f };
        ArmyPlanner planner = new();
        planner.Reconsider(battle, AIProfile.For(AIDifficulty.Professional), 99f);
        Assert.Equal(posture, planner.Posture);
    }

    [Theory]
    [InlineData(AIDifficulty.Medium, UnitKind.Titan)]
    [InlineData(AIDifficulty.Hard, UnitKind.RifleSquad)]
    public void Better_levels_shoot_first_at_what_dies_first(AIDifficulty level, UnitKind expected)
    {
        Battlefield field = new();
        UnitController seeker = field.Add(UnitKind.Vanguard, Team.Player, 0f, 0f);
        field.Add(UnitKind.Titan, Team.Enemy, 10f, 0f);
        field.Add(UnitKind.RifleSquad, Team.Enemy, 0f, 12f);
        // The Titan is nearer, 10 m against 12, and the lower level takes it. The higher level
        // accepts the longer distance for a squad that falls sooner.
        ArmyTargeting targeting = new(field.Registry, Team.Player, AIProfile.For(level));
        // Opens a round of target choices; Choose comes after it.
        targeting.BeginPass();
        Assert.Equal(expected, targeting.Choose(seeker, float.MaxValue)!.Profile.Kind);
    }

    [Theory]
    [InlineData(AIDifficulty.Medium, 80.62f, 63.94f)]
    [InlineData(AIDifficulty.Professional, 76.77f, 60.76f)]
    public void The_army_gathers_in_front_of_its_base(AIDifficulty level, float x, float z)
    {
        MapGenerator map = Base.FlatCrown();
        Base field = new(config => config.EnemyDifficulty = level, map);
        // Gives the army something to march against, at the enemy's start.
        field.Stand(BuildingKind.PowerPlant, map.StartPosition(0).X, map.StartPosition(0).Z);
        field.Spawn(Team.Enemy, UnitKind.Vanguard, map.StartPosition(1));
        ArmyAI army = Command(field, Team.Enemy);
        army.SetBuildings(field.Buildings);
        army.SetWar(side => map.StartPosition((int)side), side => (int)side < 2);

        army.Tick(1.1f);
        Assert.Equal((x, z), (MathF.Round(army.MusterPoint.X, 2), MathF.Round(army.MusterPoint.Z, 2)));
        army.ResetForNewRound();
        Assert.Equal(default, army.MusterPoint); // the next base keeps clear of it, and lies elsewhere
    }

    [Fact]
    public void An_army_notices_fights_and_finishes()
    {
        Battlefield field = new(config => config.EnemyDifficulty = AIDifficulty.Hard);
        for (int i = 0; i < 6; i++)
            field.Add(UnitKind.Vanguard, Team.Enemy, 4f * i, 0f);
        UnitController prey = field.Add(UnitKind.Collector, Team.Player, 10f, 60f);
        UnitController guard = field.Add(UnitKind.RifleSquad, Team.Player, 14f, 34f);
        ArmyAI army = new SceneObject("Army").Add<ArmyAI>();
        army.Initialize(field.Context.Config, field.Registry, Team.Enemy, field.Context.Ground!);
        Assert.Equal(ArmyAIState.Holding, army.State);

        // After 0.3 seconds the army has noticed its foes but does not react yet; 0.6 more bring
        // it to fight.
        army.Tick(0.3f);
        Assert.Equal(ArmyAIState.Alerted, army.State);
        army.Tick(0.6f);
        Assert.Equal(ArmyAIState.Engaging, army.State);

        // Allows at most 60 seconds of fighting, so a battle that never ends fails the check below
        // and does not hang.
        for (int i = 0; i < 600 && army.State == ArmyAIState.Engaging; i++)
        {
            field.Run(0.1f);
            army.Tick(0.1f);
        }

        // The army finishes although the collector is alive: once the guard is dead, nobody is
        // left who keeps it fighting.
        Assert.Equal((ArmyAIState.Finished, true, false), (army.State, guard.IsDead, prey.IsDead));

        // Fresh troops wake an army that had finished.
        army.Reinforce(field.Add(UnitKind.Vanguard, Team.Enemy, 0f, -5f));
        Assert.Equal(ArmyAIState.Holding, army.State);
    }

    [Fact]
    public void A_soldier_answers_who_stands_before_him_instead_of_clinging_to_a_far_target()
    {
        Battlefield field = new(config => config.EnemyDifficulty = AIDifficulty.Easy);
        UnitController soldier = field.Add(UnitKind.Vanguard, Team.Enemy, 0f, 0f);
        field.Add(UnitKind.Titan, Team.Player, 0f, 27f);
        ArmyAI army = Engage(field);
        Assert.Equal((true, UnitKind.Titan), (soldier.Combat.HasOrderedTarget, soldier.Combat.Target!.Profile.Kind));

        field.Add(UnitKind.Lancer, Team.Player, 12f, 0f);
        // One tick must be enough to swap the Titan at 27 m for the Lancer at 12. The field does
        // not run, so neither distance changes.
        army.Tick(0.5f);
        Assert.Equal(UnitKind.Lancer, soldier.Combat.Target!.Profile.Kind);
    }

    /// <param name="lead">Metres by which the scout stays ahead at most.</param>
    [Theory]
    [InlineData(999f)]
    [InlineData(50f)]
    public void A_scout_leads_nobody_across_the_map(float lead)
    {
        Battlefield field = new(config => config.EnemyDifficulty = AIDifficulty.Easy);
        UnitController soldier = field.Add(UnitKind.RocketSquad, Team.Enemy, 0f, 0f);
        UnitController scout = field.Add(UnitKind.Harrier, Team.Player, 0f, 25f);
        ArmyAI army = Engage(field);
        army.SetWar(_ => Vector3.Zero, _ => true);
        Assert.Equal(scout, soldier.Combat.Target);

        // The scout drives straight away from the soldier, who may follow a little but must let
        // go.
        scout.Movement.SetRoute(new Vector3(0f, 0f, 300f), Vector3.UnitZ);
        for (int i = 0; i < 400; i++)
        {
            // A pace of 0 sets no limit. Under a lead of 999 m the scout flees at full speed;
            // under 50 m it slows to 0.8 of the soldier's speed whenever it gets farther ahead,
            // and so stays a tempting target.
            scout.Movement.SetPace(Targeting.PlanarDistance(scout, soldier) > lead ? 0.8f * soldier.Profile.MaxSpeed : 0f);
            field.Run(0.1f);
            army.Tick(0.1f);
        }

        Assert.False(scout.IsDead || soldier.Combat.HasTarget);
        Assert.True(soldier.Position.Length() < 60f);
    }

    /// <summary>The riflemen stand in a column and reach 14 m, a Titan 24.</summary>
    [Theory]
    [InlineData(5, 1)]
    [InlineData(6, 12)]
    public void An_army_lets_the_enemy_come_but_not_shoot_one_after_the_other(int titans, int goUp)
    {
        Battlefield field = new(config => config.EnemyDifficulty = AIDifficulty.Medium);
        // The column runs from 0 back to -88, so only its head stands within the Titans' 24 m, at
        // 23. Against five of them one squad closes in and the others wait; a sixth brings up all
        // twelve.
        UnitController[] soldiers = [.. Enumerable.Range(0, 12).Select(i => field.Add(UnitKind.RifleSquad, Team.Enemy, 0f, -8f * i))];
        for (int i = 0; i < titans; i++)
            field.Add(UnitKind.Titan, Team.Player, 2f * i - 5f, 23f);
        ArmyAI army = Engage(field);
        // A target together with a standoff below 1 m marks a squad that goes all the way up to
        // its enemy.
        Assert.Equal((ArmyPosture.Hold, goUp), (army.Posture, soldiers.Count(soldier => soldier.Combat is { HasTarget: true, Standoff: < 1f })));
    }

    /// <summary>The shore is at 28 m; a tank reaches 24.</summary>
    [Theory]
    [InlineData(48f, ArmyAIState.Engaging)]
    [InlineData(56f, ArmyAIState.Holding)]
    public void Who_floats_far_out_holds_no_army_at_the_shore(float at, ArmyAIState state)
    {
        Battlefield field = new(config => config.EnemyDifficulty = AIDifficulty.Medium);
        HeightField ground = field.Context.Ground!;
        // Sinks the samples from x = 50 outwards. The ground slopes down from the last untouched
        // sample to the first sunken one, which is why the shore lies nearer than 50.
        for (int i = 0; i < ground.Res * ground.Res; i++)
            if (ground.SamplePosition(i % ground.Res, i / ground.Res).X >= 50f)
                ground.SetSample(i % ground.Res, i / ground.Res, -30f);
        UnitController tank = field.Add(UnitKind.Vanguard, Team.Enemy, 27f, 0f);
        UnitController viper = field.Add(UnitKind.Viper, Team.Player, 48f, 0f);
        ArmyAI army = Engage(field);
        army.SetWar(_ => Vector3.Zero, _ => true);
        Assert.Equal(viper, tank.Combat.Target);

        // Moves the boat without sailing. At 48 it is 20 m from the shore and within the tank's
        // reach; at 56 it is 28 m away and out of it, so the army must let go.
        viper.Owner.Position = new Vector3(at, 0f, 0f);
        for (int i = 0; i < 10; i++)
            army.Tick(0.5f);
        Assert.Equal((state, state == ArmyAIState.Engaging), (army.State, tank.Combat.HasTarget));
    }

    [Fact]
    public void Who_marches_on_a_zone_is_left_to_his_order()
    {
        Battlefield field = new(config => config.EnemyDifficulty = AIDifficulty.Easy);
        UnitController soldier = field.Add(UnitKind.Vanguard, Team.Enemy, 0f, 0f);
        field.Add(UnitKind.Titan, Team.Player, 0f, 27f);
        // Given before the army begins to fight: the army then engages the Titan, but this soldier
        // gets no target from it.
        soldier.Orders!.AttackMove(new Vector3(0f, 0f, -90f));
        Engage(field);
        Assert.False(soldier.Combat.HasTarget);
    }

    [Fact]
    public void The_badly_hurt_wait_behind_the_others_each_in_his_own_place()
    {
        Battlefield field = new(config => config.EnemyDifficulty = AIDifficulty.Hard);
        UnitController[] army = [.. Enumerable.Range(0, 8).Select(i => field.Add(UnitKind.Hornet, Team.Enemy, 8f * i, 0f))];
        // The Titans do not open fire by themselves, so the damage dealt below decides who is
        // badly hurt.
        for (int i = 0; i < 8; i++)
            field.Add(UnitKind.Titan, Team.Player, 8f * i, 34f).Combat.AutoEngage = false;
        UnitController[] hurt = army[..3];
        // Leaves the first three with a fifth of their health.
        foreach (UnitController unit in hurt)
            unit.Health.ApplyDamage(0.8f * unit.Health.Max, null);

        ArmyAI brain = Engage(field);
        for (int i = 0; i < 80; i++)
        {
            field.Run(0.1f);
            brain.Tick(0.1f);
        }

        // Having neither a movement order nor a target means that they have arrived and rest, and
        // are not still on the way.
        Assert.All(hurt, unit => Assert.Equal((ArmyUnitState.Withdrawing, false, false),
            (brain.StateOf(unit), unit.Movement.HasOrder, unit.Combat.HasOrderedTarget)));
        // The Titans stand at z = 34, so a negative z is the far side of the own line.
        Assert.All(hurt, unit => Assert.True(unit.Position.Z < -8f));
        Assert.True(Targeting.PlanarDistance(hurt[0], hurt[1]) > 4f && Targeting.PlanarDistance(hurt[1], hurt[2]) > 4f);
    }

    [Theory]
    [InlineData(true, ArmyCampaign.Muster)]
    [InlineData(false, ArmyCampaign.Attack)]
    public void Without_a_command_center_the_last_soldier_waits_for_nobody(bool hasBase, ArmyCampaign campaign)
    {
        MapGenerator map = Base.FlatCrown();
        Base field = new(config => config.EnemyDifficulty = AIDifficulty.Medium, map);
        field.Spawn(Team.Enemy, UnitKind.Vanguard, map.StartPosition(1));
        field.Stand(BuildingKind.PowerPlant, map.StartPosition(0).X, map.StartPosition(0).Z);
        if (hasBase)
            field.Stand(BuildingKind.CommandCenter, map.StartPosition(1).X, map.StartPosition(1).Z + 20f, Team.Enemy);
        ArmyAI army = Command(field, Team.Enemy);
        army.SetBuildings(field.Buildings);
        army.SetWar(side => map.StartPosition((int)side), side => (int)side < 2);

        // A little over ten minutes without a reinforcement. With a command center the army keeps
        // gathering; without one, no more soldiers can be expected and the last one attacks.
        for (int i = 0; i < 620; i++)
            army.Tick(1f);
        Assert.Equal(campaign, army.Campaign);
    }

    [Theory]
    [InlineData(1, ArmyCampaign.Defend)]
    [InlineData(0, ArmyCampaign.Muster)]
    public void An_army_goes_home_for_its_base_but_not_to_what_was_taken_in_another(int start, ArmyCampaign campaign)
    {
        MapGenerator map = Base.FlatCrown();
        Base field = new(config => config.EnemyDifficulty = AIDifficulty.Hard, map);
        Vector3 place = map.StartPosition(start);
        // Start 1 is the army's own base and start 0 the enemy's. The same threatened building
        // calls the army home in the first case and is left to itself in the second.
        field.Stand(BuildingKind.PowerPlant, place.X, place.Z, Team.Enemy);
        field.Spawn(Team.Player, UnitKind.Vanguard, place + new Vector3(20f, 0f, 0f));
        field.Spawn(Team.Enemy, UnitKind.Vanguard, map.StartPosition(1) - new Vector3(60f, 0f, 0f));
        ArmyAI army = Command(field, Team.Enemy);
        army.SetBuildings(field.Buildings);
        army.SetWar(side => map.StartPosition((int)side), side => (int)side < 2);

        for (int i = 0; i < 10; i++)
            army.Tick(1f);
        Assert.Equal(campaign, army.Campaign);
    }

    /// <summary>The only place that is worth a wave lies where the army stands.</summary>
    [Fact]
    public void Who_combs_the_map_comes_to_those_whom_another_has_found()
    {
        Battlefield field = new(config => config.EnemyDifficulty = AIDifficulty.Easy);
        UnitController[] hunters = [.. Enumerable.Range(0, 12).Select(i => field.Add(UnitKind.RifleSquad, Team.Enemy, 3f * i - 18f, 0f))];
        Vector3 hideout = field.Add(UnitKind.Titan, Team.Player, 0f, 150f).Position;
        ArmyAI army = new SceneObject("Army").Add<ArmyAI>();
        army.Initialize(field.Context.Config, field.Registry, Team.Enemy, field.Context.Ground!);
        army.SetWar(_ => Vector3.Zero, _ => true);

        // Only the army ticks, so the hunters never move and the check reads where they were sent.
        // In time all twelve must be ordered to within 30 m of the Titan.
        for (int i = 0; i < 740; i++)
            army.Tick(1f);
        Assert.All(hunters, hunter => Assert.InRange(Targeting.PlanarDistance(hunter.Movement.Destination, hideout), 0f, 30f));
    }

    /// <summary>A helicopter over the sea, to which nobody can go, keeps the army searching. Soldiers see 26 m.</summary>
    [Fact]
    public void Who_combs_the_map_leaves_no_place_out()
    {
        Battlefield field = new(config => config.EnemyDifficulty = AIDifficulty.Easy);
        // Limits the search to 170 m each way, so the helicopter at 390 stays out of reach and the
        // search goes on.
        field.Context.Ground!.PlayHalfSize = 170f;
        UnitController[] hunters = [.. Enumerable.Range(0, 12).Select(i => field.Add(UnitKind.RifleSquad, Team.Enemy, 3f * i - 18f, 0f))];
        field.Add(UnitKind.Hornet, Team.Player, 0f, 390f);
        ArmyAI army = new SceneObject("Army").Add<ArmyAI>();
        army.Initialize(field.Context.Config, field.Registry, Team.Enemy, field.Context.Ground);
        army.SetWar(_ => Vector3.Zero, _ => true);

        HashSet<Vector3> searched = [];
        for (int second = 0; second < 6000; second++)
        {
            army.Tick(1f);
            foreach (UnitController hunter in hunters.Where(hunter => hunter.Movement.HasOrder))
            {
                searched.Add(hunter.Movement.Destination);
                // Stopping a hunter makes him look as if he had finished, so the army gives him
                // the next place. The set thus gathers all destinations without anybody walking.
                hunter.Movement.Stop();
            }
        }
        // Tests the area on a grid of 10 m: each point must lie within the soldiers' sight of 26 m
        // from some searched place.
        for (float x = -160f; x <= 160f; x += 10f)
            for (float z = -160f; z <= 160f; z += 10f)
                Assert.Contains(searched, place => Targeting.PlanarDistance(place, new Vector3(x, 0f, z)) < 26f);
    }

    /// <summary>The enemy's army, which has noticed its foes and reacts.</summary>
    private static ArmyAI Engage(Battlefield field)
    {
        ArmyAI army = new SceneObject("Army").Add<ArmyAI>();
        army.Initialize(field.Context.Config, field.Registry, Team.Enemy, field.Context.Ground!);
        // A foe must stand where the army can notice it, because the loop ends only when the army
        // engages. The field does not run meanwhile, so units are still where they were placed.
        while (army.State != ArmyAIState.Engaging)
            army.Tick(0.5f);
        return army;
    }

    /// <summary>
    /// Builds an army on a field with a base. It knows no buildings or starting places until the
    /// test passes them with SetBuildings and SetWar, which must come before the first tick.
    /// </summary>
    private static ArmyAI Command(Base field, Team side)
    {
        ArmyAI army = new SceneObject("Army").Add<ArmyAI>();
        army.Initialize(field.Config, field.Units, side, field.Ground);
        return army;
    }
}

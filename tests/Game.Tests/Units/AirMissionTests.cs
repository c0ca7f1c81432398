/*
 * Flies jets from an airfield at the origin and checks their missions: pads, take-off, attack,
 * return, rearming and the loss of their home. Orders come in through Launch for a place,
 * Combat.OrderAttack for a target, or Movement as for other units. The field is then run in small
 * steps until the mission reaches a phase or the jet is ready again. Landings, passes, shots and
 * the victim's health tell what happened on the way. The tests share no state, as each gets a new
 * field.
 */
namespace Drovnik.Tests;

public sealed class AirMissionTests
{
    private readonly Battlefield _field = new();
    private readonly BuildingController _airfield;

    /// <summary>
    /// Buildings have to be added to the field before one can be placed. Pads and flight paths
    /// below are reckoned from this spot and its heading of 0.
    /// </summary>
    public AirMissionTests() => _airfield = _field.AddBuildings().Place(BuildingKind.Airfield, Team.Player, Vector3.Zero, 0, instant: true)!;

    private UnitController AddJet(UnitKind kind = UnitKind.Falcon)
    {
        UnitProfile profile = UnitProfile.For(kind);
        // Changes the profile in place, so it must come before the jet is created from it.
        ArmyProfile.For(Army.StormRaiders).Apply(profile);
        UnitController jet = UnitController.Create("Falcon", Team.Player, profile, new Vector3(0, 0, 12), 0, _field.Context, null);
        // Comes before the registry, so the first tick already finds a deployed jet.
        jet.Mission!.Deployed(jet.Position);
        _field.Registry.Register(jet);
        return jet;
    }

    /// <summary>A tank that doesn't fight back.</summary>
    private UnitController AddTarget(float x, float z)
    {
        UnitController tank = _field.Add(UnitKind.Titan, Team.Enemy, x, z);
        tank.Combat.AutoEngage = false;
        return tank;
    }

    /// <summary>
    /// Looks before it steps, so a condition that already holds ends it with no time passed.
    /// Callers therefore launch or order first, which makes the jet no longer ready, and then wait
    /// for IsReady. After 200 seconds of game time the test fails instead of hanging.
    /// </summary>
    private void RunUntil(Func<bool> happened)
    {
        for (float time = 0; !happened(); time += 0.05f)
        {
            Assert.True(time < 200f, "it never happened");
            _field.Run(0.05f);
        }
    }

    [Fact]
    public void Each_jet_has_a_pad_of_its_own()
    {
        UnitController[] jets = [AddJet(), AddJet(), AddJet(), AddJet()];
        // Pads are given out row by row at x -5.4, 0 and 5.4, the rows 6.5 apart: the fourth jet
        // begins the second row at 10.2 + 6.5 = 16.7.
        AssertNear(new Vector2(-5.4f, 10.2f), jets[0].Mission!.Pad);
        AssertNear(new Vector2(0, 10.2f), jets[1].Mission!.Pad);
        AssertNear(new Vector2(-5.4f, 16.7f), jets[3].Mission!.Pad);

        // A jet in the air comes back to its pad; that of a lost one is free again.
        Assert.True(jets[0].Mission!.Launch(new Vector3(0, 0, 200)));
        // The launched jet's pad stays taken, so the fifth jet goes on in the second row instead
        // of getting (-5.4, 10.2).
        AssertNear(new Vector2(0, 16.7f), AddJet().Mission!.Pad);
        jets[2].Health.Kill(null);
        // The third jet's pad comes before the free ones further back.
        AssertNear(new Vector2(5.4f, 10.2f), AddJet().Mission!.Pad);
    }

    [Fact]
    public void Bombers_keep_the_pads_beside_them_free()
    {
        UnitKind[] kinds = [UnitKind.Condor, UnitKind.Falcon, UnitKind.Condor];
        Vector2[] pads = [.. kinds.Select(kind => AddJet(kind).Mission!.Pad)];
        // The first Condor at -5.4 blocks the middle pad, so the Falcon gets 5.4. For the second
        // Condor nothing is left in that row and it begins the next.
        AssertNear(new Vector2(-5.4f, 10.2f), pads[0]);
        AssertNear(new Vector2(5.4f, 10.2f), pads[1]);
        AssertNear(new Vector2(-5.4f, 16.7f), pads[2]);
    }

    /// <summary>A power plant covers the middle pads of the first two rows.</summary>
    [Fact]
    public void No_pad_lies_inside_a_building()
    {
        _field.Context.Buildings!.Place(BuildingKind.PowerPlant, Team.Player, new Vector3(0, 0, 13), 0, instant: true);
        // The outer pads of those two rows are passed over as well. The first one given is in the
        // third row, at 10.2 + 2 × 6.5 = 23.2.
        AssertNear(new Vector2(-5.4f, 23.2f), AddJet().Mission!.Pad);
    }

    [Fact]
    public void A_sortie_is_planned_over_its_target()
    {
        AirMission mission = AddJet().Mission!;
        Assert.True(mission.IsReady);
        Assert.True(mission.Launch(new Vector3(0, 0, 200)));

        // The mission is ticked by hand with made-up positions, starting on the pad at (-5.4,
        // 10.2). No jet moves, so the commands depend on these numbers alone.
        AirMission.Command command = mission.Tick(0.5f, -5.4f, 10.2f, 0, 15.1f);
        Assert.Equal((AirPhase.TakingOff, true), (mission.Phase, command.OnGround));
        mission.Tick(0.6f, -5.4f, 30, 0, 15.2f);
        command = mission.Tick(0.1f, -5.4f, 32, 0, 16);
        Assert.Equal(AirPhase.Cruising, mission.Phase);
        // This point lies on the straight line from the pad to the target: 100.412 of the 189.8 in
        // z, and so 5.4 × 100.412 / 189.8 = 2.857 to the right of -5.4.
        AssertNear(new Vector2(-2.543f, 110.612f), command.SteerTo);
        Assert.Equal(24.84f, command.Speed, 0.01f);
        Assert.Equal(14f, command.Altitude, 0.01f);
    }

    [Fact]
    public void A_jet_strikes_returns_rearms_and_flies_again()
    {
        UnitController jet = AddJet();
        UnitController victim = _field.Add(UnitKind.Vanguard, Team.Enemy, 60, 220);
        // For a jet with a home, a move order is a sortie against a place, so no target is set.
        jet.Movement.SetDestination(victim.Position, Vector3.UnitZ);
        Assert.False(jet.Combat.HasOrderedTarget);
        _field.Run(1);
        Assert.True(jet.Combat.OrderAttack(victim));
        // The first sortie is already under way, so the attack is kept for the next one. That is
        // why two landings are awaited.
        Assert.True(jet.Mission!.HasPending);

        for (float time = 0; time < 150 && jet.Mission.Landings < 2; time += 1)
        {
            _field.Run(1);
            // One NaN in the steering would spread to the position and stay there.
            Assert.True(float.IsFinite(jet.Position.LengthSquared()));
        }

        Assert.Equal((2, 2, 2), (jet.Mission.Sorties, jet.Mission.Passes, jet.Mission.Landings));
        Assert.True(victim.Health.Fraction < 1f);
        // Time to roll to the pad and rearm after the second landing.
        _field.Run(10);
        Assert.True(jet.Mission.IsReady);
        Assert.True(Vector2.Distance(jet.Mission.Pad, jet.Position.Flat()) < 0.5f, $"it stands at {jet.Position}");
        Assert.InRange(jet.Position.Y, 0, 1);
    }

    /// <summary>Both stand in the rear half of the airfield, below 9 m.</summary>
    [Theory]
    [InlineData(0f, 200f)]
    [InlineData(0f, -200f)]
    [InlineData(-200f, 0f)]
    public void Jets_come_home_past_hangar_and_tower_and_turn_round_on_their_pads(float x, float z)
    {
        UnitController[] jets = [AddJet(), AddJet(), AddJet(UnitKind.Condor)];
        foreach (UnitController jet in jets)
            jet.Mission!.Launch(new Vector3(x, 0f, z));
        RunUntil(() =>
        {
            // Tested before every step of 0.05 seconds, as it sits inside the condition. A check
            // after landing would miss a jet that had flown through the hangar.
            Assert.DoesNotContain(jets, jet => jet.Position is { X: > -7f and < 7f, Y: < 9f, Z: > -6f and < 0f });
            return jets.All(jet => jet.Mission!.IsReady);
        });
        // Yaw must be exactly 0, the airfield's own heading, from whichever side the jet came.
        Assert.All(jets, jet => Assert.Equal((1, 0f), (jet.Mission!.Landings, jet.Movement.Yaw)));
    }

    /// <summary>In the air, how much it rises or sinks differs little from one frame to the next.</summary>
    [Fact]
    public void A_jet_takes_off_and_lands_without_a_hop()
    {
        const float frame = 1f / 60f;
        UnitController jet = AddJet();
        Assert.True(jet.Mission!.Launch(new Vector3(0, 0, 200)));
        float before = 0f, rise = 0f, hop = 0f;
        for (float time = 0; time < 60 && jet.Mission.Landings == 0; time += frame)
        {
            _field.Run(frame);
            float height = jet.Position.Y, risen = height - before;
            // Compares the rise of two frames following each other, in metres per frame. Below 1 m
            // nothing is compared, but rise is still kept up to date, so the first comparison has
            // a true predecessor.
            if (before > 1f)
                hop = MathF.Max(hop, MathF.Abs(risen - rise));
            (before, rise) = (height, risen);
        }

        Assert.Equal(1, jet.Mission.Landings);
        Assert.InRange(hop, 0f, 0.1f);
    }

    /// <summary>One enemy stands beside the airfield, another on the way.</summary>
    [Theory]
    [InlineData(UnitKind.Falcon)]
    [InlineData(UnitKind.Condor)]
    public void Each_sortie_against_a_place_hits_who_stands_there(UnitKind kind)
    {
        AddTarget(20, 20);
        // The victim stands 6 beside the place aimed at, while the other is 70 short of it and
        // right under the path.
        UnitController jet = AddJet(kind), passed = AddTarget(0, 130), victim = AddTarget(6, 200);
        for (int sortie = 1; sortie <= 3; sortie++)
        {
            // Taken anew for each sortie, so a hit by the first can't hide a later one that
            // missed.
            float before = victim.Health.Current;
            Assert.True(jet.Mission!.Launch(new Vector3(0, 0, 200)));
            RunUntil(() => jet.Mission.IsReady);
            Assert.Equal(sortie, jet.Mission.Landings);
            Assert.True(victim.Health.Current < before, $"sortie {sortie} hit nothing");
        }
        Assert.Equal(1f, passed.Health.Fraction);

        // Where nobody stands it has shots left for others.
        jet.Mission!.Launch(new Vector3(0, 0, 165));
        // The place at z 165 is 35 from the tank at 130 and a little more from the victim, so
        // nobody stands there and the one that was spared before is now hit.
        RunUntil(() => jet.Mission.IsReady);
        Assert.True(passed.Health.Fraction < 1f);
    }

    [Theory]
    [InlineData(AirPhase.TakingOff, false)]
    [InlineData(AirPhase.Cruising, false)]
    [InlineData(AirPhase.AttackRun, false)]
    [InlineData(AirPhase.TakingOff, true)]
    [InlineData(AirPhase.AttackRun, true)]
    public void A_jet_that_is_called_off_fires_no_more_and_comes_home(AirPhase when, bool holdFire)
    {
        UnitController jet = AddJet(), victim = AddTarget(0, 200);
        Assert.True(jet.Combat.OrderAttack(victim));
        // In the attack run it also waits for the first shot, so that the order falls in the
        // middle of the firing.
        RunUntil(() => jet.Mission!.Phase == when && (when != AirPhase.AttackRun || jet.Combat.ShotsFired > 0));
        int shots = jet.Combat.ShotsFired;
        // Two ways to call a jet off, by its weapons or by its movement, must end alike.
        if (holdFire)
            jet.Combat.BreakOff();
        else
            jet.Movement.Stop();
        RunUntil(() => jet.Mission!.IsReady);
        // The jet lands once even if it was called off during take-off: it flies home rather than
        // stopping on the way.
        Assert.Equal((shots, 1), (jet.Combat.ShotsFired, jet.Mission!.Landings));
    }

    [Fact]
    public void A_jet_that_is_called_off_on_its_runway_can_be_sent_again_at_once()
    {
        UnitController jet = AddJet(), victim = AddTarget(0, 200);
        jet.Mission!.Launch(new Vector3(-200, 0, 0));
        // No step runs between these orders, so the jet hasn't left its pad when the sortie is
        // dropped.
        jet.Movement.Stop();
        Assert.True(jet.Combat.OrderAttack(victim));
        RunUntil(() => jet.Mission.IsReady);
        // One pass and one landing: the dropped sortie has neither been flown nor left waiting.
        Assert.Equal((1, 1), (jet.Mission.Passes, jet.Mission.Landings));
        Assert.True(victim.Health.Fraction < 1f);
    }

    /// <summary>The order to move lets go of every other unit's target.</summary>
    [Fact]
    public void An_order_during_the_attack_waits_for_the_next_sortie()
    {
        BuildingController plant = _field.Context.Buildings!.Place(BuildingKind.PowerPlant, Team.Enemy, new Vector3(0, 0, 200), 0, instant: true)!;
        UnitController jet = AddJet();
        Assert.True(jet.Combat.OrderAttack(plant));
        RunUntil(() => jet.Mission!.Phase == AirPhase.AttackRun);
        // Done by hand here as it goes with a move order. The strike under way must keep its
        // target all the same.
        jet.Combat.CancelOrderedTarget();
        jet.Movement.SetDestination(new Vector3(200, 0, 0), Vector3.UnitZ);
        // The second landing ends the sortie to (200, 0). The plant's damage must therefore come
        // from the first, which was not broken off.
        RunUntil(() => jet.Mission!.Landings == 2);
        Assert.True(plant.Health!.Fraction < 1f);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_jet_whose_airfield_falls_on_its_way_out_still_strikes(bool hasAnother, bool atPlace)
    {
        UnitController jet = AddJet(), victim = AddTarget(0, 300);
        BuildingController? other = !hasAnother ? null
            : _field.Context.Buildings!.Place(BuildingKind.Airfield, Team.Player, new Vector3(-100, 0, 0), 90, instant: true);
        // Both kinds of sortie have to outlast the loss of the airfield: one keeps a place in
        // mind, the other a unit.
        Assert.True(atPlace ? jet.Mission!.Launch(victim.Position) : jet.Combat.OrderAttack(victim));
        RunUntil(() => jet.Mission!.Phase == AirPhase.Cruising);
        _airfield.Health!.Kill(null);
        RunUntil(() => victim.Health.Fraction < 1f);
        // Without a second airfield the home must be null, otherwise the one that still stands.
        Assert.Same(other, jet.Mission!.Home);
        // Being ready needs a pad to land on, so this is awaited just where there is another
        // airfield.
        if (hasAnother)
            RunUntil(() => jet.Mission.IsReady);
    }

    /// <summary>Also while the game shows few pictures a second.</summary>
    [Theory]
    [InlineData(20f)]
    [InlineData(60f)]
    public void A_jet_glides_over_cliffs(float rate)
    {
        HeightField ground = _field.Context.Ground!;
        // Raises a plateau 20 high between z 200 and 280, right across the map. The height depends
        // on the row alone, so column 0 serves to find a row's z.
        for (int i = 0; i < ground.Res * ground.Res; i++)
            ground.SetSample(i % ground.Res, i / ground.Res, ground.SamplePosition(0, i / ground.Res).Z is > 200f and < 280f ? 20f : 0f);
        UnitController jet = AddJet();
        jet.Mission!.Launch(new Vector3(0f, 0f, 380f));
        RunUntil(() => jet.Position.Z > 140f);
        float before = jet.Position.Y, climb = 0f, jerk = 0f;
        while (jet.Position.Z < 330f)
        {
            // The sums below count each pass as one step of 1 / rate, so this run of half a step's
            // length must advance exactly one.
            _field.Run(0.5f / rate, 1f / rate);
            float climbs = (jet.Position.Y - before) * rate;
            // The change of the climbing speed per second. As climb starts at 0, the jet has to
            // fly level at z 140, or the first step would count as a jolt.
            jerk = MathF.Max(jerk, MathF.Abs(climbs - climb) * rate);
            (before, climb) = (jet.Position.Y, climbs);
        }
        // At least 10 shows that the jet answered the cliffs at all; at most 100 that it didn't
        // jump up them.
        Assert.InRange(jerk, 10f, 100f);
    }

    [Theory]
    [InlineData(UnitKind.Falcon, UnitKind.Hornet, 60, 380, 0, -300)]
    [InlineData(UnitKind.Condor, UnitKind.Vanguard, 30, 300, 0, -200)]
    [InlineData(UnitKind.Falcon, UnitKind.Hornet, 120, 150, -380, 150)]
    [InlineData(UnitKind.Condor, UnitKind.Vanguard, -120, 150, 380, 150)]
    public void A_jet_hits_what_comes_nearer_and_what_crosses(UnitKind kind, UnitKind against, float x, float z, float toX, float toZ)
    {
        // In the first two cases the victim drives towards the airfield and past it, in the others
        // it crosses the jet's path at z 150.
        UnitController jet = AddJet(kind), victim = _field.Add(against, Team.Enemy, x, z);
        victim.Combat.AutoEngage = false;
        victim.Movement.SetDestination(new Vector3(toX, 0, toZ), Vector3.UnitZ);
        Assert.True(jet.Combat.OrderAttack(victim));
        for (float time = 0; time < 120 && jet.Mission!.Landings == 0; time += 1)
            _field.Run(1);
        // A single pass has to do, so the jet must aim where the victim will be and not where it
        // was when the order came.
        Assert.Equal((1, 1), (jet.Mission!.Passes, jet.Mission.Landings));
        Assert.True(victim.Health.Fraction < 1f);
    }

    [Theory]
    [InlineData(UnitKind.Falcon)]
    [InlineData(UnitKind.Condor)]
    public void A_jet_that_has_lost_its_airfield_still_fights_but_pauses(UnitKind kind)
    {
        UnitController jet = AddJet(kind);
        _airfield.Health!.Kill(null);
        UnitController victim = _field.Add(UnitKind.Titan, Team.Enemy, 60, 120);
        victim.Combat.AutoEngage = false;
        Assert.True(jet.Combat.OrderAttack(victim));
        _field.Run(40);
        // One pass is fired within 40 seconds and the second within the next 60. Without the pause
        // the first count would already be higher.
        Assert.Equal(jet.Profile.PassShots, jet.Combat.ShotsFired);
        _field.Run(60);
        Assert.Equal(2 * jet.Profile.PassShots, jet.Combat.ShotsFired);
    }

    [Fact]
    public void A_jet_that_has_lost_its_airfield_moves_to_a_new_one()
    {
        UnitController jet = AddJet(), victim = _field.Add(UnitKind.Titan, Team.Enemy, 60, 120);
        victim.Combat.AutoEngage = false;
        jet.Combat.OrderAttack(victim);
        _field.Run(5);
        _airfield.Health!.Kill(null);
        // Ordered again with no home left, so the jet is fighting on its own when the new airfield
        // appears.
        jet.Combat.OrderAttack(victim);
        _field.Run(5);
        BuildingController other = _field.Context.Buildings!.Place(BuildingKind.Airfield, Team.Player, new Vector3(-100, 0, 50), 90, instant: true)!;
        _field.Run(90);
        // No order sends it there: the jet takes the new home by itself, lands and parks.
        Assert.Same(other, jet.Mission!.Home);
        Assert.True(jet.Mission.IsReady);
        AssertNear(jet.Mission.Pad, jet.Position.Flat(), 0.5f);
        Assert.InRange(jet.Position.Y, 0f, 1f);
    }

    [Fact]
    public void Without_its_airfield_a_jet_is_free()
    {
        UnitController jet = AddJet();
        _airfield.Health!.Kill(null);
        Assert.False(jet.Mission!.Launch(new Vector3(0, 0, 200)));
        Assert.Equal("air.free", jet.Mission.StatusKey);
        // With no home the same order that would have started a sortie now moves the jet itself.
        // The jet may end up to 25 off.
        jet.Movement.SetDestination(new Vector3(0, 0, 200), Vector3.UnitZ);
        _field.Run(15);
        Assert.InRange(Targeting.PlanarDistance(jet.Position, new Vector3(0, 0, 200)), 0, 25);
    }

    [Fact]
    public void An_airfield_that_changes_sides_is_no_home_any_more()
    {
        UnitController jet = AddJet();
        _field.Context.Buildings!.Transfer(_airfield, Team.Enemy);
        Assert.False(jet.Mission!.Active);
        _field.Context.Buildings.Transfer(_airfield, Team.Player);
        // Getting the building back doesn't restore the bond; the loss is final for this jet.
        Assert.False(jet.Mission.Active);
    }

    [Fact]
    public void A_parked_jet_whose_airfield_falls_takes_off_as_it_gains_speed()
    {
        UnitController jet = AddJet();
        _field.Run(1f);
        _airfield.Health!.Kill(null);
        _field.Run(0.5f);
        // Half a second after the loss it must still be near the ground, and not lifted at once to
        // its cruising height of about 14.
        Assert.InRange(jet.Position.Y, 0f, 3f);
        _field.Run(5f);
        Assert.InRange(jet.Position.Y, 10f, 20f);
    }

    /// <summary>
    /// No step runs in between, so the height must be right before the first tick.
    /// </summary>
    [Fact]
    public void A_new_jet_stands_on_the_ground_from_the_first_moment() => Assert.InRange(AddJet().Position.Y, 0f, 1f);

    /// <summary>The hill begins right behind the pads.</summary>
    [Fact]
    public void A_jet_climbs_steadily_over_a_hill_at_the_end_of_its_runway()
    {
        HeightField ground = _field.Context.Ground!;
        // A wall 25 high from z 30 on, while the first pads lie at 10.2: little room to gain
        // height.
        for (int i = 0; i < ground.Res * ground.Res; i++)
            ground.SetSample(i % ground.Res, i / ground.Res, ground.SamplePosition(0, i / ground.Res).Z > 30f ? 25f : 0f);
        UnitController jet = AddJet(UnitKind.Condor);
        jet.Mission!.Launch(new Vector3(0f, 0f, 200f));
        float fastest = 0f;
        for (int i = 0; i < 600; i++)
        {
            float before = jet.Position.Y;
            // Ticks the units alone, 30 times a second for 20 seconds, and so gets the climb per
            // tick exactly.
            _field.Registry.Tick(1f / 30f);
            fastest = MathF.Max(fastest, (jet.Position.Y - before) * 30f);
        }
        // At least 5 a second proves that it climbed. A leap onto the hill in one tick would show
        // as 25 × 30 = 750.
        Assert.InRange(fastest, 5f, 40f);
    }
}

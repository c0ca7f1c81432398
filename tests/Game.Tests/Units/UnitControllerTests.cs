/*
 * Follows single units from their creation through damage, rank and death to the clearing of the
 * wreck, and as mirrors that are fed poses from a host. Each test builds its own Battlefield. Some
 * tick the unit directly, which gives an exact number of steps without the registry; where the
 * registry's counts or flying shots may matter, Run steps the whole field.
 */
namespace Drovnik.Tests;

public sealed class UnitControllerTests
{
    [Theory]
    [InlineData(UnitKind.Vanguard, "Orders")]
    [InlineData(UnitKind.Collector, "Harvester")]
    [InlineData(UnitKind.Constructor, "BuildQueue")]
    [InlineData(UnitKind.Warden, "Support")]
    [InlineData(UnitKind.Engineer, "Capturer")]
    [InlineData(UnitKind.Falcon, "Orders Mission")]
    public void A_unit_has_the_parts_of_its_kind(UnitKind kind, string parts)
    {
        UnitController unit = new Battlefield().Add(kind, Team.Player, 0, 0);
        (string Name, object? Part)[] present = new (string Name, object? Part)[]
        {
            ("Harvester", unit.Harvester), ("Support", unit.Support), ("Orders", unit.Orders),
            ("BuildQueue", unit.BuildQueue), ("Capturer", unit.Capturer), ("Mission", unit.Mission),
        };
        // The names come in the order of the array, which is why a Falcon reads "Orders Mission".
        // A missing part and a surplus one both break the match.
        Assert.Equal(parts, string.Join(' ', present.Where(entry => entry.Part != null).Select(entry => entry.Name)));
    }

    [Theory]
    [InlineData(UnitKind.Collector)]
    [InlineData(UnitKind.RifleSquad)]
    [InlineData(UnitKind.Hornet)]
    public void Nothing_of_a_unit_hidden_by_fog_is_seen(UnitKind kind)
    {
        Battlefield field = new();
        // Has to be set before Add, since units on this field otherwise get no pictures that could
        // be hidden.
        field.Context.Models = new ModelLibrary();
        UnitController unit = field.Add(kind, Team.Enemy, 0, 0);
        unit.SetPayload(1);
        List<MeshRenderer> parts = [];
        // Collected once, while the unit is visible. A new search after hiding would skip inactive
        // objects and could pass with nothing to check.
        unit.Owner.GetAllInChildren(parts, withInactive: false);
        Assert.Contains(parts, part => part.Enabled);
        unit.SetVisible(false);
        // A part counts as hidden if its renderer is off or if its object, or one above it, is
        // inactive.
        Assert.DoesNotContain(parts, part => part.Enabled && part.Owner.ActiveInHierarchy);
    }

    [Fact]
    public void A_wreck_settles_in_the_pose_of_its_place()
    {
        UnitController unit = new Battlefield().Add(UnitKind.Vanguard, Team.Player, 10, 20);
        unit.Health.Kill(null);
        // Twelve steps of 0.05 s make 0.6 s. For this spot the wreck then lies 0.16 m lower and
        // 0.193 m back, turned by about 9 degrees.
        for (int step = 0; step < 12; step++)
            unit.Tick(0.05f);

        AssertNear(new Vector3(10, -0.16f, 19.807f), unit.Position);
        AssertNear(new Vector3(-0.162f, 0.017f, 0.987f), unit.Owner.Forward);
        Assert.Equal(-1, unit.KilledByTeam);
    }

    [Theory]
    [InlineData(UnitKind.Vanguard)]
    [InlineData(UnitKind.Hornet)]
    public void A_wreck_sinks_and_leaves_the_registry(UnitKind kind)
    {
        Battlefield field = new(config => (config.WreckSeconds, config.WreckSinkSeconds) = (2, 1));
        UnitController unit = field.Add(kind, Team.Amber, 0, 0);
        unit.Health.Kill(null);
        // Still within the 2 s for which the wreck lies: it counts in the total but no longer
        // among the living.
        field.Run(1.5f);
        Assert.Equal((1, 0), (field.Registry.TotalCount(Team.Amber), field.Registry.AliveCount(Team.Amber)));

        // Makes 9.5 s in all, well past 2 + 1 s, so that an aircraft also has time to come down
        // first.
        field.Run(8);
        Assert.True(unit.WreckCleared);
        Assert.False(unit.Owner.Active);
        Assert.Equal((0, 1), (field.Registry.Count, field.Registry.RetiredOf(Team.Amber)));
        Assert.Null(field.Registry.ById(unit.NetId));
    }

    [Theory]
    [InlineData(UnitKind.Hornet)]
    [InlineData(UnitKind.Viper)]
    public void What_is_destroyed_at_sea_goes_down_at_once(UnitKind kind)
    {
        Battlefield field = new();
        // The sea bed lies 4 m below the water level of -5.
        field.Shape(_ => -9f);
        UnitController unit = field.Add(kind, Team.Player, 0, 0);
        field.Run(1);
        unit.Health.Kill(null);
        field.Run(10);
        Assert.True(unit.WreckCleared);
        // The wreck may be cleared only once it is below the sea bed.
        Assert.True(unit.Position.Y < -9f, $"it vanished in sight at {unit.Position}");
    }

    [Fact]
    public void A_crashed_aircraft_lies_along_the_slope()
    {
        Battlefield field = new();
        field.Shape(x => 0.8f * x);
        UnitController jet = field.Add(UnitKind.Falcon, Team.Player, 50, 0);
        jet.Health.Kill(null);
        field.Run(5);
        // The ground rises by 0.8 m per metre, about 39 degrees, so a jet that came to rest level
        // would fail the limit of 15.
        Assert.InRange(Numbers.Angle(jet.Owner.Up, field.Context.Ground!.Normal(jet.Position.X, jet.Position.Z)), 0f, 15f);
    }

    [Fact]
    public void Kills_earn_ranks()
    {
        UnitController squad = new Battlefield().Add(UnitKind.RifleSquad, Team.Player, 0, 0);
        int[] ranks = new int[3];
        for (int kill = 0; kill < 3; kill++)
        {
            squad.AwardKill(700);
            // Noted after each kill, since the final rank alone would not show that 700 points
            // bring exactly one rank at a time.
            ranks[kill] = squad.Rank;
        }

        Assert.Equal([1, 2, 3], ranks);
        Assert.Equal(1.5f, squad.RankDamage);
    }

    [Fact]
    public void Elite_units_repair_themselves_when_left_alone()
    {
        UnitController unit = new Battlefield().Add(UnitKind.Vanguard, Team.Player, 0, 0);
        unit.SetRank(2);
        unit.Health.ApplyDamage(100, null);
        // After 2.9 s nothing has come back; by 5.1 s about 4 points have. Repair therefore starts
        // only after a pause without damage.
        for (int step = 0; step < 29; step++)
            unit.Tick(0.1f);

        Assert.Equal(220, unit.Health.Current);
        for (int step = 0; step < 22; step++)
            unit.Tick(0.1f);

        Assert.InRange(unit.Health.Current, 223.5f, 224.5f);
    }

    [Fact]
    public void A_mirror_glides_towards_the_hosts_poses()
    {
        Battlefield field = new();
        field.Registry.ViewOnly = true;
        UnitController unit = field.Add(UnitKind.Vanguard, Team.Player, 0, 0);
        for (int pose = 0; pose <= 20; pose++)
        {
            unit.SetNetworkPose(0, pose * 0.5f, 0, 90);
            // Three ticks follow each pose, about 0.1 s, so the poses advance at 5 m/s. The last
            // one is at Z = 10, and the range below leaves room for lag or overshoot.
            field.Run(0.099f, 0.0333f);
        }

        Assert.InRange(unit.Position.Z, 9, 11);
        Assert.True(unit.TurretForward.X > 0.99f);

        unit.NetSettleHealth(50);
        Assert.Equal(50, unit.Health.Current);
    }
}

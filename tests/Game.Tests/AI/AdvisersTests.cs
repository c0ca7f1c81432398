/*
 * Checks the helpers that advise the computer player: what to build, what it remembers of the
 * enemy, and what scouts, raiders, engineers and barrages should do. A test sets up a small field,
 * gives the adviser units or knowledge, and advances it with Tick by hand. Advisers that give
 * orders pass them to a callback that records them in _orders and carries nothing out. A test that
 * needs an order's effect must therefore bring it about itself.
 */
namespace Drovnik.Tests;

public sealed class AdvisersTests
{
    /// <summary>
    /// The test framework creates a new instance for each case, so the list starts empty and its
    /// counts belong to one case.
    /// </summary>
    private readonly List<MatchCommand> _orders = [];

    [Fact]
    public void An_army_is_composed_for_a_mixed_enemy_until_one_is_seen()
    {
        Base field = new();
        field.Buildings.SetArmy(Team.Player, Army.IronLegion);
        AIIntel intel = new(Team.Player, field.Units, field.Buildings, null);
        AIComposition composition = new(Team.Player, field.Units, field.Buildings, intel);
        composition.Tick(0f, AIProfile.For(AIDifficulty.Medium));

        // Multiplies the score by the price, so the expected numbers compare whole units and not
        // value for money.
        float Worth(UnitKind kind) => composition.ScoreOf(kind) * UnitProfile.Template(kind).Cost;
        Assert.Equal(3027f, Worth(UnitKind.RifleSquad), 1f);
        Assert.Equal(4658f, Worth(UnitKind.RocketSquad), 1f);
        Assert.Equal(5751f, Worth(UnitKind.Ranger), 1f);

        UnitKind[] offered = [UnitKind.Vanguard, UnitKind.Ranger, UnitKind.Harrier, UnitKind.Bulwark, UnitKind.Skyguard, UnitKind.Viper, UnitKind.Titan];
        ProductionOption[] options = Array.ConvertAll(offered, unit => new ProductionOption(unit, BuildingKind.None));
        int[] order = new int[16];
        int count = composition.Order(options, order);
        // Neither the anti-aircraft vehicle nor what belongs to another army.
        Assert.Equal([0, 1, 2, 3, 6], order[..count].Order());
        Assert.Equal(order[..count].OrderByDescending(option => composition.ScoreOf(options[option].Unit)), order[..count]);
        // The reason names the two best of all kinds, not of those offered, so the ranking is
        // built over the whole enumeration.
        UnitKind[] best = [.. Enum.GetValues<UnitKind>().OrderByDescending(composition.ScoreOf)];
        Assert.Equal($"it has not seen the enemy yet, so it assumes a mixed army: {best[0]} first, then {best[1]}", composition.Reason);
    }

    [Fact]
    public void A_unit_out_of_sight_is_remembered_for_a_while_and_a_building_until_its_place_is_seen()
    {
        Base field = new();
        UnitController enemy = field.Spawn(Team.Enemy, UnitKind.Vanguard, Base.At(10f, 0f));
        BuildingController gun = field.Stand(BuildingKind.SamSite, 20f, 0f, Team.Enemy);
        AIIntel intel = new(Team.Player, field.Units, field.Buildings, null);
        // Without a fog the enemy counts as seen, so one tick records both the tank and the site.
        intel.Tick(1f, 25f, 1f);
        // The site stands 20 m away and the question covers 14 m, so its own reach must be counted
        // in.
        Assert.Equal((1f, true, true), (intel.Share(ArmourClass.Heavy), intel.ThreatNear(Vector3.Zero, 10f, 5f) > 0f,
            intel.AntiAirNear(Vector3.Zero, 14f)));

        FogOfWar fog = new SceneObject("Fog").Add<FogOfWar>();
        intel.SetVision(fog);
        // Both die out of sight. The memory must not learn of it, or the next check would find
        // nothing.
        enemy.Health.Kill(null);
        gun.Health!.Kill(null);
        // The tank was last seen 24 seconds ago, within the 25 that are allowed; the next tick
        // makes it 26 and it is forgotten. The building does not age.
        intel.Tick(24f, 25f, 1f);
        Assert.Equal((1, 1), (intel.Units.Count, intel.Buildings.Count));

        intel.Tick(2f, 25f, 1f);
        Assert.Equal((0, 1), (intel.Units.Count, intel.Buildings.Count));

        // With the fog gone the building's place is in view and empty, so the last memory is
        // dropped.
        intel.SetVision(null);
        intel.Tick(1f, 25f, 1f);
        Assert.False(intel.HasSeenEnemy);
    }

    [Fact]
    public void Scouts_spread_over_the_places_worth_a_look()
    {
        MapGenerator map = Base.FlatCrown();
        Base field = new(map: map);
        // The two functions tell the staff where each side starts and which starts are in use,
        // here the first two.
        AIStaff staff = new(Team.Enemy, field.Config, field.Units, field.Buildings, field.Ground, null, side => map.StartPosition((int)side),
            side => (int)side < 2, _orders.Add);
        Vector3 home = map.StartPosition(1);
        staff.SetResources(field.Ore);
        staff.SetHome(home);
        staff.SetDifficulty(AIDifficulty.Professional);

        UnitController first = field.Spawn(Team.Enemy, UnitKind.Harrier, home);
        Assert.True(staff.Claim(first));
        staff.Tick(1.3f);
        MatchCommand order = Assert.Single(_orders);
        Assert.Equal((MatchCommandKind.Move, 144.36f, 63.28f), (order.Kind, MathF.Round(order.X, 2), MathF.Round(order.Z, 2)));
        // The recorded order moves nobody, so the test sends the scout itself. The staff can then
        // see where the first one is heading and pick another place for the second.
        first.Movement.SetDestination(order.Point, Vector3.UnitZ);

        Assert.True(staff.Claim(field.Spawn(Team.Enemy, UnitKind.Harrier, home)));
        // Two scouts are enough at this level; a third is refused and stays free for other work.
        Assert.False(staff.Claim(field.Spawn(Team.Enemy, UnitKind.Harrier, home)));
        staff.Tick(1.3f);
        Assert.Equal((2, 82.35f, 123.41f), (_orders.Count, MathF.Round(_orders[1].X, 2), MathF.Round(_orders[1].Z, 2)));
    }

    [Theory]
    [InlineData(BuildingKind.PowerPlant, true)]
    [InlineData(BuildingKind.MachineGunNest, false)]
    public void Raiders_go_for_trucks_that_no_gun_covers(BuildingKind beside, bool raids)
    {
        Base field = new();
        UnitController truck = field.Spawn(Team.Enemy, UnitKind.Collector, Base.At(100f, 0f));
        // The building stands 15 m from the truck: a power plant does not protect it, a machine
        // gun nest does.
        field.Stand(beside, 115f, 0f, Team.Enemy);
        AIStaff staff = new(Team.Player, field.Config, field.Units, field.Buildings, field.Ground, null, null, null, _orders.Add);
        staff.SetDifficulty(AIDifficulty.Hard);
        UnitController raider = field.Spawn(Team.Player, UnitKind.Ranger, Base.At(0f, 0f));
        Assert.True(staff.Claim(raider));

        staff.Tick(1.6f);
        Assert.Equal(UnitDuty.Raider, raider.Duty);
        // The pattern demands exactly one order, so a raid must be a single attack on this truck.
        Assert.Equal(raids, _orders is [{ Kind: MatchCommandKind.AttackUnit } order] && order.Target == truck.NetId);
    }

    [Fact]
    public void After_the_loss_of_an_engineer_the_next_wait_at_home()
    {
        Base field = new();
        AIRaids raids = new(Team.Player);
        AIProfile profile = AIProfile.For(AIDifficulty.Hard);
        AIIntel intel = new(Team.Player, field.Units, field.Buildings, null);
        field.Stand(BuildingKind.PowerPlant, 60f, 0f, Team.Enemy);
        // The engineers choose from what has been seen, so the plant must be known before the
        // first of them is claimed.
        intel.Tick(1f, 50f, 1f);

        UnitController first = field.Spawn(Team.Player, UnitKind.Engineer, Vector3.Zero);
        Assert.True(raids.Claim(first, profile));
        Think(now: 1f, orders: 1);
        first.Health.Kill(null);
        // This tick notices the loss at second 10. The second engineer still waits at second 100,
        // 90 seconds later, and may go at 131, after 121.
        Think(now: 10f, orders: 1);
        Assert.True(raids.Claim(field.Spawn(Team.Player, UnitKind.Engineer, Vector3.Zero), profile));
        Think(now: 100f, orders: 1);
        Think(now: 131f, orders: 2);

        // Takes the expected total of capture orders so far, not those of this tick.
        void Think(float now, int orders)
        {
            raids.Tick(2f, now, profile, intel, Vector3.Zero, field.Buildings, _orders.Add);
            Assert.Equal(orders, _orders.Count(order => order.Kind == MatchCommandKind.Capture));
        }
    }

    [Theory]
    [InlineData(80f, 1)]
    [InlineData(20f, 0)]
    public void An_engineer_without_anything_to_capture_goes_home(float fromHome, int orders)
    {
        Base field = new();
        AIRaids raids = new(Team.Player);
        AIProfile profile = AIProfile.For(AIDifficulty.Hard);
        Assert.True(raids.Claim(field.Spawn(Team.Player, UnitKind.Engineer, Base.At(fromHome, 0f)), profile));
        // The intelligence has never been ticked, so it knows no building to capture. From 80 m
        // the engineer is sent to the origin, which is home here; at 20 m he is near enough to
        // stay.
        raids.Tick(2f, 10f, profile, new AIIntel(Team.Player, field.Units, field.Buildings, null), Vector3.Zero, field.Buildings, _orders.Add);
        Assert.Equal(orders, _orders.Count(order => order is { Kind: MatchCommandKind.Move, X: 0f, Z: 0f }));
    }

    /// <summary>Nobody repairs them, and as long as they count nobody takes their place.</summary>
    [Theory]
    [InlineData(UnitKind.Ranger, 0.5f, true)]
    [InlineData(UnitKind.Ranger, 0.7f, false)]
    [InlineData(UnitKind.Harrier, 0.7f, true)]
    [InlineData(UnitKind.Harrier, 0.9f, false)]
    public void Scouts_and_raiders_who_rest_hurt_join_the_army(UnitKind kind, float health, bool joins)
    {
        Base field = new();
        AIStaff staff = new(Team.Player, field.Config, field.Units, field.Buildings, field.Ground, null, null, null, _orders.Add);
        staff.SetDifficulty(AIDifficulty.Hard);
        ArmyAI army = new SceneObject("Army").Add<ArmyAI>();
        army.Initialize(field.Config, field.Units, Team.Player, field.Ground);
        UnitController unit = field.Spawn(Team.Player, kind, Vector3.Zero);
        Assert.True(staff.Claim(unit));
        // Damage is the missing share of full health: 0.7 takes 30 percent. The cases put the
        // limit for a Ranger between 0.5 and 0.7 and for a Harrier between 0.7 and 0.9.
        unit.Health.ApplyDamage((1f - health) * unit.Health.Max, null);

        staff.ReleaseTo(army, everybody: false);
        // Being commanded by the army and having no special duty must change together, or a unit
        // would have two masters or none.
        Assert.Equal((joins, joins), (army.Commands(unit), unit.Duty == UnitDuty.None));
        // With everybody set, health no longer matters.
        staff.ReleaseTo(army, everybody: true);
        Assert.True(army.Commands(unit));
    }

    [Fact]
    public void A_lost_scout_is_not_replaced_at_once()
    {
        Base field = new();
        field.Stand(BuildingKind.WarFactory);
        AIStaff staff = new(Team.Player, field.Config, field.Units, field.Buildings, field.Ground, null, null, null, _orders.Add);
        staff.SetDifficulty(AIDifficulty.Hard);
        Assert.True(staff.NextSpecial(out UnitKind wanted));
        Assert.Equal(UnitKind.Harrier, wanted);

        UnitController scout = field.Spawn(Team.Player, UnitKind.Harrier, Vector3.Zero);
        Assert.True(staff.Claim(scout));
        scout.Health.Kill(null);
        // The staff learns of the death in its tick; from then on it asks for no new scout until
        // the wait is over, at the latest 91 seconds later.
        staff.Tick(1.3f);
        Assert.False(staff.NextSpecial(out _));
        staff.Tick(91f);
        Assert.True(staff.NextSpecial(out _));
    }

    [Theory]
    [InlineData(AIDifficulty.Professional, 4, 0, true)]
    [InlineData(AIDifficulty.Hard, 4, 0, false)]
    [InlineData(AIDifficulty.Professional, 2, 1, true)]
    [InlineData(AIDifficulty.Professional, 3, 0, false)]
    [InlineData(AIDifficulty.Easy, 9, 2, false)]
    public void A_barrage_falls_where_enough_stands_together(AIDifficulty level, int units, int buildings, bool fires)
    {
        Base field = new(config => config.EnemyDifficulty = level);
        field.Stand(BuildingKind.OrdnanceYard);
        SupportPowers powers = new SceneObject("Powers").Add<SupportPowers>();
        powers.Initialize(field.Config, field.Buildings, field.Units, null, null, field.Ground);
        // An uncharged barrage could not be ordered, and the cases would say nothing about the
        // choice of target.
        powers.ChargeFully(Team.Player);
        // The soldiers stand 3 m apart, from 100 to at most 124 on x, and the barrage is aimed at
        // the first of them.
        for (int i = 0; i < units; i++)
            field.Spawn(Team.Enemy, UnitKind.RifleSquad, Base.At(100f + 3f * i, 0f));
        for (int i = 0; i < buildings; i++)
            field.Stand(BuildingKind.PowerPlant, 100f, 10f, Team.Enemy);
        // A helicopter above the group does not count: with three soldiers it would make the
        // fourth, yet that case must not fire.
        field.Spawn(Team.Enemy, UnitKind.Hornet, Base.At(100f, 1f));

        new AIStrike(Team.Player, field.Config, field.Units, field.Buildings, null, powers, _orders.Add).Tick(0.1f);
        Assert.Equal(fires, _orders is [{ Kind: MatchCommandKind.Barrage, X: 100f, Z: 0f }]);
    }

    [Fact]
    public void Influence_fades_with_the_distance()
    {
        Base field = new();
        field.Spawn(Team.Player, UnitKind.Vanguard, Base.At(0f, 0f));
        InfluenceMap map = new(232f, 16f);
        map.Build(Team.Player, field.Units, null, 40f);

        // The map reaches 232 m to each side, so 464 m in cells of 16 m make 29 cells.
        Assert.Equal(29, map.Size);
        Assert.Equal(7073.7f, map.Friendly(Vector3.Zero), 0.1f);
        // Influence falls in a straight line to zero at 40 m: at 16 m 1 - 16/40 = 0.6 of the full
        // value is left, and 48 m lies beyond the reach.
        Assert.Equal(4244.2f, map.Friendly(new Vector3(16f, 0f, 0f)), 0.1f);
        Assert.Equal(0f, map.Friendly(new Vector3(48f, 0f, 0f)));
    }
}

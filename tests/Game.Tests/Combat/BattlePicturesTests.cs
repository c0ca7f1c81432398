/*
 * Runs the pools behind the battle visuals without drawing, and reads the results from their
 * counters, scene objects and mesh data. Each test adds a pool or bar to a new scene, triggers it
 * and advances time by hand through Simulate or Tick. The model and material libraries are shared
 * by the tests, which also lets a picture be recognised by its mesh.
 */
namespace Drovnik.Tests;

/// <summary>The pooled pictures of a battle: particles, lights, numbers, tracks and bars.</summary>
public sealed class BattlePicturesTests
{
    private static readonly ModelLibrary Models = new();
    private static readonly MaterialLibrary Materials = MaterialLibrary.Of(new GameConfig());
    private readonly GameConfig _config = new();

    /// <summary>
    /// The current scene is static, and xUnit builds a new instance for each test case, so objects
    /// of an earlier case do not linger in this one.
    /// </summary>
    public BattlePicturesTests() => Scene.Current = new Scene();

    private EffectPool Effects(int capacity = 320, HeightField? ground = null)
    {
        EffectPool effects = new SceneObject("Effects").Add<EffectPool>();
        effects.Initialize(Models, Materials, ground ?? new HeightField(33, 800, -5), _config, capacity);
        return effects;
    }

    [Fact]
    public void Recipes_take_their_particles_and_give_them_back()
    {
        // The count is what one call puts on screen. For construction it depends on the size: 4 at
        // 2, 5 at 5 and 7 at 8.
        EffectPool effects = Effects();
        (int Count, Action Recipe)[] recipes =
        [
            (4, () => effects.MuzzleFlash(default, Vector3.UnitX)), (4, () => effects.Impact(default)),
            (5, () => effects.HeavyImpact(default)), (28, () => effects.Explosion(default)),
            (16, () => effects.Demolition(default, 6)),
            (4, () => effects.Construction(default, 2)), (5, () => effects.Construction(default, 5)), (7, () => effects.Construction(default, 8)),
        ];
        foreach ((int count, Action recipe) in recipes)
        {
            recipe();
            Assert.Equal(count, effects.ActiveCount);
            // Ten seconds outlast every recipe in the list. The pool must be empty again, or
            // leftovers would spoil the count of the next one.
            for (int frame = 0; frame < 10 * 60; frame++)
                effects.Simulate(1 / 60f);
            Assert.Equal(0, effects.ActiveCount);
        }
    }

    [Fact]
    public void The_ring_of_a_blast_spreads_over_a_slope_and_not_into_it()
    {
        HeightField ground = Hillside.Raise(new(61, 120f, -5f));
        EffectPool effects = Effects(ground: ground);
        effects.Explosion(default);
        effects.Demolition(default, 6f);
        effects.Construction(default, 6f);
        // Half a second gives the rings time to spread while they are still alive.
        effects.Simulate(0.5f);
        List<MeshRenderer> parts = [];
        effects.Owner.GetAllInChildren(parts, withInactive: false);
        // Rings are told from other particles by their mesh. Resting ones were left out above
        // because they are inactive.
        SceneObject[] rings = [.. parts.Where(part => part.Mesh == Models.ShockRing).Select(part => part.Owner)];
        Assert.Equal(3, rings.Length);
        // The radius on the ground is half the scale, so the whole ring is held against the slope
        // and not just its centre.
        Assert.All(rings, ring => Hillside.AssertLies(ring, 0.5f * ring.LocalScale.X, ground));
    }

    [Fact]
    public void A_full_pool_reuses_its_particles()
    {
        // The limit lies below the capacity of 100 and is the one that binds: five explosions ask
        // for 5 * 28 = 140 particles and 30 remain.
        _config.EffectLimit = 30;
        EffectPool effects = Effects(100);
        for (int i = 0; i < 5; i++)
            effects.Explosion(default);
        Assert.Equal(30, effects.ActiveCount);

        effects.Simulate(1 / 60f);
        // Reuse must neither add scene objects nor remove them.
        Assert.InRange(effects.Owner.ChildCount, 100, 100);
        effects.Clear();
        Assert.Equal(0, effects.ActiveCount);
    }

    [Fact]
    public void What_happens_in_the_fog_is_not_shown()
    {
        EffectPool effects = Effects();
        effects.Lights = new SceneObject("Lights").Add<LightPool>();
        effects.Lights.Initialize(4);
        DamagePopupPool popups = new SceneObject("DamageNumbers").Add<DamagePopupPool>();
        popups.Initialize(Models, Materials, _config, null, 8);
        effects.Sees = effects.Lights.Sees = popups.Sees = static point => point.X < 100;

        // The hidden point comes first. The check at the head of the loop runs before each round,
        // so in the second round it proves that the first showed nothing.
        foreach (float x in (float[])[200, 0])
        {
            Assert.Equal((0, 0, 0), (effects.ActiveCount, effects.Lights.ActiveCount, popups.ActiveCount));
            effects.MuzzleFlash(new Vector3(x, 0, 0), Vector3.UnitZ);
            popups.Show(new Vector3(x, 0, 0), 40, Team.Enemy);
        }

        Assert.Equal((4, 1, 1), (effects.ActiveCount, effects.Lights.ActiveCount, popups.ActiveCount));
        // Income is exempt from the fog: this point is as hidden as the one before, yet its number
        // appears.
        popups.Credits(new Vector3(200, 0, 0), 40);
        Assert.Equal(2, popups.ActiveCount);
    }

    [Fact]
    public void A_new_flash_takes_the_weakest_light()
    {
        LightPool lights = new SceneObject("Lights").Add<LightPool>();
        lights.Initialize(2);
        lights.Light(Vector3.Zero, Color.White, 8, 10, 4);
        lights.Light(Vector3.UnitX, Color.White, 2, 10, 4);
        // Halfway through a life of 4 the lamps are down to a quarter, 8 to 2 and 2 to 0.5, which
        // fits a fade by the square of the time left.
        lights.Simulate(2);
        List<PointLight> lamps = new();
        lights.Owner.GetAllInChildren(lamps);
        Assert.Equal([2f, 0.5f], lamps.Select(lamp => lamp.Intensity));

        // Both lamps are taken, so the one that is weakest now, at 0.5, gives way.
        lights.Light(Vector3.UnitY, Color.White, 5, 10, 0.01f);
        Assert.Equal([2f, 5f], lamps.Select(lamp => lamp.Intensity));
        // A life of 0.01 is stretched: the flash is still there after 0.04 and gone after 0.06, so
        // that it can be seen for a few frames.
        lights.Simulate(0.04f);
        Assert.Equal(2, lights.ActiveCount);
        lights.Simulate(0.02f);
        Assert.Equal(1, lights.ActiveCount);

        // At zero strength a new light is refused, while the one already burning stays.
        lights.Strength = 0;
        lights.Light(Vector3.UnitY, Color.White, 5, 10, 1);
        Assert.Equal(1, lights.ActiveCount);
    }

    /// <summary>
    /// Halves round to the even number, so 2.5 shows 2 and 3.5 shows 4. Small damage shows at least
    /// 1, large damage stops at 999, and zero or NaN shows nothing.
    /// </summary>
    [Theory]
    [InlineData(0.4f, 1)]
    [InlineData(2.5f, 2)]
    [InlineData(3.5f, 4)]
    [InlineData(57f, 57)]
    [InlineData(1234f, 999)]
    [InlineData(0f, null)]
    [InlineData(float.NaN, null)]
    public void Damage_floats_up_as_a_number(float amount, int? shown)
    {
        DamagePopupPool popups = new SceneObject("DamageNumbers").Add<DamagePopupPool>();
        popups.Initialize(Models, Materials, _config, null, 8);
        popups.Show(default, amount, Team.Enemy);

        List<MeshRenderer> digits = new();
        foreach (SceneObject number in popups.Owner.Children)
            number.GetAllInChildren(digits, withInactive: false);
        int? read = null;
        // Reads the number back from the digit meshes, leading digit first: 5 and then 7 give 5 *
        // 10 + 7 = 57. With no digit it stays null, which differs from a shown 0.
        foreach (MeshRenderer digit in digits.Where(digit => digit.Owner.ActiveInHierarchy))
            read = (read ?? 0) * 10 + Enumerable.Range(0, 10).Single(value => Models.Digit(1, value) == digit.Mesh);
        Assert.Equal(shown, read);

        popups.Simulate(0.9f);
        Assert.Equal(0, popups.ActiveCount);
    }

    [Fact]
    public void Tracks_fade_and_the_oldest_give_way()
    {
        TrackMarks tracks = new SceneObject("TrackMarks").Add<TrackMarks>();
        // Five prints are asked for and 16 are given. The 10 is their life in seconds, as the ages
        // below show.
        tracks.Initialize(new HeightField(33, 800, -5), Materials.Tracks, 5, 10);
        Assert.Equal(16, tracks.Capacity);
        // A move of 0.1 is too short to leave a print.
        tracks.Stamp(default, new Vector3(0.1f, 0, 0), 1.6f, 0.4f, 0);
        Assert.Equal(0, tracks.Stamped);

        // Twenty prints go into 16 slots, so prints 16 to 19 overwrite slots 0 to 3 and print 4 is
        // the oldest left.
        for (int i = 0; i < 20; i++)
            tracks.Stamp(new Vector3(2.2f * i, 0, 0), new Vector3(2.2f * (i + 1), 0, 0), 1.6f, 0.4f, 2.2f * i);
        tracks.Tick(5);
        Assert.Equal((20, 16), (tracks.Stamped, tracks.LiveCount));

        Mesh mesh = tracks.Owner.Get<MeshRenderer>()!.Mesh!;
        // Each print owns 8 vertices, and their U coordinate holds its age from 0 to 1. Print 18
        // sits in slot 2, so its vertices begin at 16.
        float Age(int print) => mesh.Uv[print % 16 * 8].X;
        Assert.All(Enumerable.Range(11, 9), newer => Assert.Equal(0.5f, Age(newer), 0.001f));
        Assert.Equal([0.875f, 0.75f, 0.625f], Enumerable.Range(4, 3).Select(Age)); // the next to be replaced are nearly gone
        // The first vertex now belongs to print 16, which starts at 35.2 and reaches back 0.12 to
        // overlap the one before.
        Assert.Equal(2.2f * 16 - 0.12f, mesh.Positions[0].X, 0.001f);
        // Brings the total to 10.1 seconds, just past the life of a print.
        tracks.Tick(5.1f);
        Assert.Equal(0, tracks.LiveCount);
        Assert.All(mesh.Uv, uv => Assert.Equal(1f, uv.X));
    }

    /// <summary>
    /// A selected unit shows its bar in a selection of up to 10; in a larger one it must be
    /// damaged, with 0.74 enough and 0.8 not. Unselected, an own unit shows it at 0.39 and a
    /// foreign one does not, an own building shows it at 0.9, and fog hides the bar even when
    /// selected.
    /// </summary>
    [Theory]
    [InlineData(true, 10, 0.8f, true, false, false, true)]
    [InlineData(true, 11, 0.8f, true, false, false, false)]
    [InlineData(true, 11, 0.74f, true, false, false, true)]
    [InlineData(false, 0, 0.39f, true, false, false, true)]
    [InlineData(false, 0, 0.39f, false, false, false, false)]
    [InlineData(false, 0, 0.9f, true, true, false, true)]
    [InlineData(true, 1, 0.5f, true, false, true, false)]
    public void A_health_bar_shows_when_it_matters(bool selected, int selection, float health, bool own, bool building, bool fogged, bool shown)
    {
        UnitHealthBar bar = new SceneObject("Unit").Add<UnitHealthBar>();
        bar.Build(Models.HealthBarBack, Models.HealthBarChip, Models.HealthBarFill(Team.Jade), Materials.Fx, 2, 3, 0.38f);
        // The local team and the selection size are static and shared by all bars, so each case
        // sets them anew.
        UnitHealthBar.LocalTeam = Team.Jade;
        UnitHealthBar.SelectionSize = selection;
        bar.SetOwner(own ? Team.Jade : Team.Rose);
        bar.KeepWhenDamaged(building);
        bar.SetHiddenByFog(fogged);
        bar.SetSelected(selected);
        bar.SetFraction(health);
        Assert.Equal(shown, bar.Owner.Find("HealthBar")!.Active);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)] // the chip would hide how the progress falls
    public void A_hit_after_a_repair_leaves_its_chip(bool progress, bool chip)
    {
        UnitHealthBar bar = new SceneObject("Unit").Add<UnitHealthBar>();
        bar.Build(Models.HealthBarBack, Models.HealthBarChip, Models.HealthBarFill(Team.Jade), Materials.Fx, 2, 3, 0.38f);
        if (progress)
            bar.UseProgressRule();
        bar.SetFraction(0.3f);
        bar.SetSelected(true);
        // Time for the chip to settle at 0.3, so that what is seen later comes from the last two
        // changes.
        bar.Tick(null, 0.5f);
        bar.Tick(null, 5f);
        // The repair lifts the bar to 0.9 and the hit drops it to 0.6. The chip marks the part
        // just lost, unless the bar shows progress.
        bar.SetFraction(0.9f);
        bar.SetFraction(0.6f);
        Assert.Equal(chip, bar.Owner.Find("HealthBar")!.Find("Chip")!.Get<MeshRenderer>()!.Enabled);
    }

    [Fact]
    public void New_work_begins_with_a_short_bar()
    {
        UnitHealthBar bar = new SceneObject("Site").Add<UnitHealthBar>();
        bar.Build(Models.HealthBarBack, Models.HealthBarChip, Models.HealthBarChip, Materials.Fx, 2, 3, 0.38f);
        bar.UseProgressRule();
        bar.SetFraction(1f);
        // The fall from full to 0.02 is the start of a new job and not a loss, so no chip may
        // appear.
        bar.SetFraction(0.02f);
        Assert.False(bar.Owner.Find("HealthBar")!.Find("Chip")!.Get<MeshRenderer>()!.Enabled);
    }
}

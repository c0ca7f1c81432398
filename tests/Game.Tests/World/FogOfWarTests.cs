/*
 * Checks what the fog hides from the player's side, what it remembers and when it can be switched
 * off. Units and buildings live in registries that the fog reads; after they move, Sweep brings
 * what is hidden up to date. Initialize and ResetForNewRound already look once by themselves, so
 * where a scout stands at that moment decides what is explored. Start lays flat ground at height
 * 0, so that no hill affects the results.
 */
namespace Drovnik.Tests;

public sealed class FogOfWarTests(MapFixture fixture) : IClassFixture<MapFixture>
{
    private readonly Battlefield _field = new();
    private readonly BuildingRegistry _buildings = new SceneObject("Buildings").Add<BuildingRegistry>();
    private readonly FogOfWar _fog = new SceneObject("Fog").Add<FogOfWar>();
    private readonly GameConfig _config = new();

    private void Start()
    {
        HeightField ground = new(201, 600f, -2.5f) { PlayHalfSize = 232f };
        for (int iz = 0; iz < ground.Res; iz++)
            for (int ix = 0; ix < ground.Res; ix++)
                ground.SetSample(ix, iz, 0f);
        _buildings.Initialize(_config, null, null, ground, new ObstacleField(8f), null, null, null, _field.Registry, null, null);
        _fog.Initialize(_config, _field.Registry, _buildings, ground, MaterialLibrary.Of(_config), Team.Player);
    }

    [Fact]
    public void Units_are_forgotten_and_buildings_remembered()
    {
        Vector3 spot = new(100f, 0f, 0f);
        UnitController scout = _field.Add(UnitKind.Ranger, Team.Player, 100f, 8f);
        UnitController tank = _field.Add(UnitKind.Vanguard, Team.Enemy, spot.X, spot.Z);
        Start();
        BuildingController plant = _buildings.Place(BuildingKind.PowerPlant, Team.Enemy, spot, 0f, true)!;
        _fog.Sweep();
        Assert.Equal((false, false), (tank.IsHidden, plant.IsHidden));

        scout.Position = new Vector3(-150f, 0f, 0f);
        _fog.Sweep();
        // Out of sight the tank vanishes, while the building stays shown because it was seen
        // before.
        Assert.Equal((true, false), (tank.IsHidden, plant.IsHidden));
        Assert.Equal((false, true), (_fog.CanSee(Team.Player, spot), _fog.HasExplored(Team.Player, spot)));
        Assert.False(_fog.CanTouch(Team.Player, tank));
        Assert.True(_fog.CanTouch(Team.Enemy, tank));
        // A unit that enters play on unseen ground is hidden at once, without waiting for the next
        // Sweep.
        Assert.True(_field.Add(UnitKind.Vanguard, Team.Enemy, spot.X, spot.Z + 9f).IsHidden);
        Assert.True(_fog.ShroudTriangles > 0);
    }

    [Fact]
    public void A_building_on_known_ground_is_hidden_until_it_is_seen_itself()
    {
        Vector3 spot = new(100f, 0f, 0f);
        UnitController scout = _field.Add(UnitKind.Ranger, Team.Player, 100f, 8f);
        Start();
        // The scout leaves before the first explicit Sweep. The spot is explored all the same,
        // since Initialize has looked from the scout's first place.
        scout.Position = new Vector3(-150f, 0f, 0f);
        _fog.Sweep();
        BuildingController plant = _buildings.Place(BuildingKind.PowerPlant, Team.Enemy, spot, 0f, true)!;
        Assert.True(_fog.HasExplored(Team.Player, spot));
        Assert.True(plant.IsHidden);
        _fog.Sweep();
        // Explored ground is not enough: the plant was placed after the scout had left, so nobody
        // has seen the building itself.
        Assert.True(plant.IsHidden);

        scout.Position = spot;
        _fog.Sweep();
        Assert.False(plant.IsHidden);
        // The first reset finds the scout beside the plant and shows it. The second finds the
        // scout far off and the memory of the last round gone, so the plant is hidden again.
        _fog.ResetForNewRound();
        Assert.False(plant.IsHidden);
        scout.Position = new Vector3(-150f, 0f, 0f);
        _fog.ResetForNewRound();
        Assert.True(plant.IsHidden);
    }

    [Fact]
    public void A_site_sees_nothing_until_it_is_begun()
    {
        // Without the need for builders a single Tick begins the site, and only from then on does
        // it give sight.
        _config.RequireBuilders = false;
        Start();
        Vector3 spot = new(100f, 0f, 0f);
        _buildings.Place(BuildingKind.PowerPlant, Team.Player, spot, 0f, false);
        _fog.Sweep();
        Assert.False(_fog.HasExplored(Team.Player, spot));
        _buildings.Tick(0.05f);
        _fog.Sweep();
        Assert.True(_fog.CanSee(Team.Player, spot));
    }

    [Fact]
    public void Props_are_drawn_once_their_place_has_been_seen()
    {
        MapGenerator map = fixture.Map;
        bool IsDrawn() => map.Scenery[0].Look.Enabled;
        Vector2 place = map.Scenery[0].Position;
        // The scout starts on the opposite side of the map, because Initialize would otherwise
        // explore the prop's place at once.
        UnitController scout = _field.Add(UnitKind.Ranger, Team.Player, -place.X, -place.Y);
        _fog.Initialize(_config, _field.Registry, null, map.Height, MaterialLibrary.Of(_config), Team.Player);
        _fog.SetScenery(map);
        _fog.Sweep();
        Assert.False(IsDrawn());
        // The second stop leads away again: a prop that has been seen stays drawn.
        foreach (Vector2 at in (Vector2[])[place, -place])
        {
            scout.Position = new Vector3(at.X, 0f, at.Y);
            _fog.Sweep();
            Assert.True(IsDrawn());
        }
    }

    [Fact]
    public void Without_fog_everything_is_seen()
    {
        UnitController tank = _field.Add(UnitKind.Vanguard, Team.Enemy, 100f, 0f);
        Start();
        Assert.True(tank.IsHidden);
        _config.FogOfWar = false;
        _fog.ResetForNewRound();
        Assert.False(tank.IsHidden);
        // With the fog off, even a point far outside the map counts as seen.
        Assert.True(_fog.CanSee(Team.Player, new Vector3(5000f, 0f, 0f)));
        Assert.True(_fog.Of(Team.Player).IsVisible(tank.Position));

        // The setting is still off here. IsRule outranks it, and FollowSettings applies the change
        // without a new round.
        _fog.IsRule = static () => true;
        _fog.FollowSettings();
        Assert.True(tank.IsHidden);
    }

    [Fact]
    public void Who_watches_on_sees_everything_until_the_next_round_and_nobody_else_does()
    {
        UnitController tank = _field.Add(UnitKind.Vanguard, Team.Enemy, 100f, 0f);
        Start();
        Vector3 elsewhere = new(-100f, 0f, 0f);
        // ShowAll outlasts a Sweep but affects only what is shown on this screen; the enemy team
        // still cannot see the place.
        _fog.ShowAll();
        _fog.Sweep();
        Assert.Equal((false, true), (tank.IsHidden, _fog.IsShown(elsewhere)));
        Assert.False(_fog.CanSee(Team.Enemy, elsewhere));
        _fog.ResetForNewRound();
        Assert.Equal((true, false), (tank.IsHidden, _fog.IsShown(elsewhere)));
    }
}

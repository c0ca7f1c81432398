namespace Drovnik;

/// <summary>
/// A base at work: the finished kinds, sites at every height with their builders, burning and fallen buildings,
/// an ore drill on its field, and a barrage that falls again and again.
/// </summary>
public sealed class BasesScene : StagedScene
{
    private const float Gap = 17f;

    private readonly GameConfig _config = new() { RequireBuilders = false, LowPowerRate = 0.02f };
    private readonly ModelLibrary _models = new();
    private readonly MaterialLibrary _materials = MaterialLibrary.Of(new GameConfig());
    private readonly HeightField _ground = new(17, 400f, -5f);
    private BuildingRegistry _buildings = null!;
    private SupportPowers _powers = null!;

    protected override void Build()
    {
        AddGround(new Color(0.46f, 0.5f, 0.36f));
        (Center, Distance, Yaw, Pitch) = (new Vector3(0f, 0f, -10f), 78f, -16f, 44f);
        ObstacleField obstacles = new(8f);
        EffectPool effects = New<EffectPool>();
        effects.Initialize(_models, _materials, _ground, _config, _config.EffectPoolSize);
        ProjectilePool shots = New<ProjectilePool>();
        shots.Initialize(_models, _materials, _config, effects, _config.ProjectilePoolSize);
        UnitRegistry units = New<UnitRegistry>();
        Economy economy = New<Economy>();
        economy.Initialize(_config);
        _buildings = New<BuildingRegistry>();
        _buildings.Initialize(_config, _models, _materials, _ground, obstacles, effects, Camera, null, units, shots, economy);
        _powers = New<SupportPowers>();
        _powers.Initialize(_config, _buildings, units, shots, effects, _ground);

        for (int i = 0; i < BuildingProfile.KindCount; i++)
            Place(i, 0, (BuildingKind)i, 1f, true);
        // Wounds from light to heavy, then rubble.
        for (int i = 0; i < 4; i++)
            Wound(Place(i + 14, 0, BuildingProfile.DeckKinds[i + 3], 1f, true), 0.55f + 0.15f * i);
        for (int i = 0; i < 7; i++)
            Place(i, 3, BuildingProfile.DeckKinds[i], 0.1f + 0.14f * i, false);
        foreach (BuildingController building in _buildings.Of(Team.Player))
            while (building.Enqueue(UnitKind.Vanguard, 600f, 0)) { }
    }

    protected override void Update()
    {
        _powers.ChargeFully(Team.Player);
        if (Time.Frame % 240 == 1)
            _powers.Order(Team.Player, new Vector3(-20f, 0f, -42f));
    }

    /// <summary>Seven to a row, from the back to the front.</summary>
    private BuildingController Place(int index, int row, BuildingKind kind, float progress, bool finished)
    {
        Vector3 at = new((index % 7 - 3) * Gap, 0f, 30f - (index / 7 + row) * Gap);
        BuildingController building = _buildings.Place(kind, Team.Player, at, 180f, finished)!;
        if (!finished)
            building.NetApply(BuildingState.UnderConstruction, progress, 0f, true, true, 0f);
        return building;
    }

    private static void Wound(BuildingController building, float share) => building.ApplyDamage(building.Health!.Max * share, null);

    private T New<T>() where T : Component, new() => new SceneObject(typeof(T).Name, Owner).Add<T>();
}

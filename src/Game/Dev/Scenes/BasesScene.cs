namespace Drovnik;

/// <summary>
/// A base at work: the finished kinds, sites at every height with their builders, burning and fallen buildings,
/// an ore drill on its field, and a barrage that falls again and again.
/// </summary>
public sealed class BasesScene : StagedScene
{
    private const float Gap = 17f;

    private BuildingRegistry _buildings = null!;
    private SupportPowers _powers = null!;

    protected override void Build()
    {
        AddGround(new Color(0.46f, 0.5f, 0.36f));
        (Center, Distance, Yaw, Pitch) = (new Vector3(0f, 0f, -10f), 78f, -16f, 44f);
        BattleStage stage = new(Owner, Camera, 0);
        UnitSpawnContext context = stage.Context;
        LightAsInMatch(context.Config);
        (context.Config.RequireBuilders, context.Config.LowPowerRate) = (false, 0.02f);
        _buildings = stage.AddBuildings();
        _powers = new SceneObject("Powers", Owner).Add<SupportPowers>();
        _powers.Initialize(context.Config, _buildings, context.Registry, context.Projectiles!, context.Effects!, context.Ground!);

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
}

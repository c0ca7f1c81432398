/*
 * Builds the services that units need, then musters two teams of equal size on either side of Z =
 * 0, facing each other. All of it hangs on one spawn context: the constructor makes it first, the
 * units are created with it, and Registry reads from it. Cross gives orders to whoever is
 * registered at that moment, and AddBuildings puts an economy and a building registry into the
 * same context when a caller wants them. PlaceInRows is plain geometry without state, so other
 * scenarios can line up their own armies with it.
 */
namespace Drovnik;

/// <summary>Two armies on flat, open ground, without a match around them: to be looked at and to be measured.</summary>
public sealed class BattleStage
{
    private const int UnitsPerRow = 40;

    /// <summary>What an army of a staged battle is made of, over and over.</summary>
    public static readonly UnitKind[] Mix =
    [
        UnitKind.Vanguard, UnitKind.Vanguard, UnitKind.Vanguard, UnitKind.Vanguard, UnitKind.Ranger, UnitKind.Ranger,
        UnitKind.Bulwark, UnitKind.Lancer, UnitKind.Javelin, UnitKind.RifleSquad, UnitKind.RifleSquad,
        UnitKind.RocketSquad, UnitKind.Harrier, UnitKind.Skyguard,
    ];

    private readonly SceneObject? _parent;

    public BattleStage(SceneObject? parent, Camera camera, int unitsASide)
    {
        _parent = parent;
        // Has to come before both musters: they create units with Context and register them in
        // Registry, which is read from it.
        Context = MakeServices(camera);
        Muster(Team.Player, unitsASide, -1);
        Muster(Team.Enemy, unitsASide, 1);
    }

    public UnitSpawnContext Context { get; }

    public UnitRegistry Registry => Context.Registry;

    /// <summary>Sends every unit, fighting, to the opposite side of the field, so that the armies meet and mingle.</summary>
    public void Cross()
    {
        foreach (UnitController unit in Registry.All)
        {
            // Only Z changes sign, so each unit keeps its lane: one at X 10, Z -34 is sent to X
            // 10, Z 34. Dead units get no order.
            if (!unit.IsDead)
                unit.Orders!.AttackMove(unit.Position with { Z = -unit.Position.Z });
        }
    }

    /// <summary>Lets buildings stand on the field too.</summary>
    public BuildingRegistry AddBuildings()
    {
        // The economy is made and initialized first because the building registry takes it as an
        // argument. Each call adds a new pair and replaces the one in the context.
        Economy economy = Context.Economy = Add<Economy>("Economy");
        economy.Initialize(Context.Config);
        BuildingRegistry buildings = Context.Buildings = Add<BuildingRegistry>("Buildings");
        buildings.Initialize(Context.Config, Context.Models, Context.Materials, Context.Ground!, Context.Obstacles!,
            Context.Effects, Context.Camera, null, Registry, Context.Projectiles, economy);
        return buildings;
    }

    /// <summary>Where a unit stands in an army in rows of that many, which looks forward; the first row is at the front.</summary>
    public static Vector3 PlaceInRows(int index, int columns, float spacing, Vector3 front, Vector3 forward)
    {
        // The remainder gives the column, measured from the middle of a full row, and the
        // whole-number division gives the row. With 4 columns, index 5 gets across 1 - 1.5 = -0.5
        // and back 1: half a spacing left of the centre, one spacing behind the front. A last row
        // that isn't full fills from the left and isn't centred. Forward has to have length 1, or
        // the spacing is stretched.
        float across = index % columns - (columns - 1) / 2f, back = index / columns;
        return front + (Planar.RightOf(forward) * across - forward * back) * spacing;
    }

    private T Add<T>(string name) where T : Component, new() => new SceneObject(name, _parent).Add(new T());

    private UnitSpawnContext MakeServices(Camera camera)
    {
        // A fresh configuration, so a staged battle runs on the default values and not on those of
        // a game in progress.
        GameConfig config = new();
        UnitSpawnContext context = new()
        {
            Config = config,
            Models = new ModelLibrary(),
            Materials = MaterialLibrary.Of(config),
            Ground = new HeightField(129, 600, -5),
            Obstacles = new ObstacleField(8),
            Registry = Add<UnitRegistry>("Units"),
            Projectiles = Add<ProjectilePool>("Projectiles"),
            Effects = Add<EffectPool>("Effects"),
            Popups = Add<DamagePopupPool>("DamageNumbers"),
            Tracks = Add<TrackMarks>("TrackMarks"),
            Camera = camera,
        };
        LightPool lights = Add<LightPool>("BattleLights");
        lights.Initialize(config.BattleLights);
        context.Effects.Lights = lights;
        context.Effects.HotBoost = EffectPool.GlowingBoost;
        // The pools are initialized only now because they take models, materials, ground and each
        // other from the finished context; the projectiles also receive the effects.
        context.Effects.Initialize(context.Models, context.Materials, context.Ground, config, config.EffectPoolSize);
        context.Tracks.Initialize(context.Ground, context.Materials.Tracks, config.TrackMarkCapacity, config.TrackMarkSeconds);
        context.Projectiles.Initialize(context.Models, context.Materials, config, context.Effects, config.ProjectilePoolSize);
        // The registry is looked up at each blast, not when this is assigned.
        context.Projectiles.Blast = (at, radius, strength) => context.Registry.ShoveAround(at, radius, strength, null);
        context.Popups.Initialize(context.Models, context.Materials, config, camera, config.DamagePopupPoolSize);
        return context;
    }

    private void Muster(Team team, int count, int side)
    {
        SceneObject reserve = new("Reserve " + Teams.DisplayName(team), _parent);
        for (int index = 0; index < count; index++)
        {
            // The mix has 14 entries, so index 14 starts again with the first Vanguard. Both
            // armies walk the same list and come out with the same make-up.
            UnitProfile profile = UnitProfile.For(Mix[index % Mix.Length]);
            // An army smaller than a full row narrows the row to its own size and so stays
            // centred. For side -1 the front lies at Z -30 and looks towards +Z; index 45 stands
            // in the second row, at Z -34. With a count of 0 the loop doesn't run, so no division
            // by zero columns happens.
            Vector3 place = PlaceInRows(index, Math.Min(count, UnitsPerRow), spacing: 4, new Vector3(0, 0, side * 30), new Vector3(0, 0, -side));
            Registry.Register(UnitController.Create(profile.DisplayName, team, profile, place, side < 0 ? 0 : 180, Context, reserve));
        }

        Registry.SetAlert(team, true);
    }
}

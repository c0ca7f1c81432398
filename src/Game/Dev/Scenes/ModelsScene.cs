/*
 * Holds a list of exhibits, each with a name, a group and a function that builds the model only
 * when it is shown. Build fills the list, then shows the one whose name was asked for, or else a
 * group. Both ways empty the stage, create models on the new one and let LookAtStage set the
 * camera and the ground. The functions read the stage and the heading when they run, so ClearStage
 * must come before them.
 */
namespace Drovnik;

/// <summary>
/// Every model of one side on open ground, under the light of a match. Options: <c>-dvkSide 0..5</c>,
/// <c>-dvkModels units|wrecks|buildings|props|effects</c> for one group, or the name of a single model, which then turns;
/// <c>-dvkYaw DEGREES</c> is where the models look to, 180 being towards the camera.
/// The left and right arrow keys walk through the single models; dragging with the mouse turns the view.
/// </summary>
public sealed class ModelsScene : StagedScene
{
    private const float Gap = 1.5f;

    /// <summary>
    /// The order of adding is the order in which the arrow keys walk.
    /// </summary>
    private readonly List<(string Name, string Group, Func<SceneObject> Create)> _exhibits = [];
    private readonly GameConfig _config = new();
    private readonly ModelLibrary _models = new();
    private readonly MaterialLibrary _materials = MaterialLibrary.Of(new GameConfig());

    private Team _side;
    private SceneObject? _stage;
    /// <summary>
    /// Index into the exhibits, or -1 while a group is shown. Update and LookAtStage both go by it.
    /// </summary>
    private int _single = -1;
    private float _heading;

    protected override void Build()
    {
        // Must be known before the exhibits are added: AddEffects asks for the meshes of this side
        // at once, not when they are shown.
        _side = Teams.Of((int)(CommandLine.Number("-dvkSide") ?? 0));
        _heading = CommandLine.Number("-dvkYaw") ?? 145;
        Yaw = 0;
        Pitch = 36;
        Camera.FieldOfView = 30;
        LightAsInMatch(_config);
        Camera.ClearColor = _config.SkyMiddle;
        RenderSettings.Fog = false;
        AddUnits();
        AddBuildings();
        AddProps();
        AddEffects();

        string? wanted = CommandLine.Value("-dvkModels");
        // Gives -1 when the option is missing or names no single model, and the word is then taken
        // for a group.
        _single = _exhibits.FindIndex(exhibit => exhibit.Name.Equals(wanted, StringComparison.OrdinalIgnoreCase));
        if (_single >= 0)
            ShowSingle();
        else
            ShowGroup(wanted);
    }

    protected override void Update()
    {
        int step = (Input.WasPressed(Key.Right) ? 1 : 0) - (Input.WasPressed(Key.Left) ? 1 : 0);
        if (step != 0)
        {
            // From a group, where the index is -1, right leads to the first exhibit (-1 + 1 = 0)
            // and left to the last (0 - 1 + count). Adding the count keeps the remainder from
            // going negative when left is pressed on the first.
            _single = (Math.Max(_single, step < 0 ? 0 : -1) + step + _exhibits.Count) % _exhibits.Count;
            ShowSingle();
        }

        // Holding the left button stops the turning, so it does not work against the drag.
        if (_single >= 0 && !Input.IsHeld(MouseButton.Left))
            Yaw += 24 * Time.Delta;
    }

    private void AddUnits()
    {
        foreach (UnitKind kind in Enum.GetValues<UnitKind>())
            Exhibit(kind.ToString(), "units", () =>
            {
                UnitProfile profile = UnitProfile.Template(kind);
                // The turret's origin lies lower than the profile's turret height by the drop of
                // its mesh.
                Vector3 turret = new(0, profile.TurretHeight - _models.TurretDrop(kind), profile.TurretOffsetZ);
                return Assemble(kind.ToString(), _models.Body(_side, kind), (_models.Turret(_side, kind), turret),
                    (_models.Tool(_side, kind), _models.ToolMount(kind)), (_models.Rotor(_side, kind), _models.RotorMountOf(kind)),
                    (_models.Payload(kind), _models.PayloadMount(kind)));
            });
        // Kinds that share a wreck mesh give one exhibit, named after the first of them.
        foreach (UnitKind kind in Enum.GetValues<UnitKind>().DistinctBy(_models.Wreck))
            Exhibit(kind + "Wreck", "wrecks", () => Assemble(kind + "Wreck", _models.Wreck(kind)));
    }

    private void AddBuildings()
    {
        foreach (BuildingKind kind in Enum.GetValues<BuildingKind>().Where(kind => kind != BuildingKind.None))
            Exhibit(kind.ToString(), "buildings", () =>
                Assemble(kind.ToString(), _models.Structure(_side, kind), (_models.StructureRotor(_side, kind), _models.RotorMount(kind))));
        AddMeshes("buildings", [_models.Foundation, _models.Scaffold, _models.StructureRubble]);
    }

    private void AddProps()
    {
        Mesh[] props =
        [
            .. _models.Trees, .. _models.Bushes, .. _models.Rocks, .. _models.Cliffs, .. _models.Debris, .. _models.GroundDecals,
            _models.Hulk, _models.Pylon, _models.Headquarters, _models.Barracks, _models.Watchtower, _models.SupplyCrates,
            .. Enumerable.Range(0, ModelLibrary.OreMoundCount).Select(_models.OreMound),
            .. Enumerable.Range(0, ModelLibrary.OreRubbleCount).Select(_models.OreRubble),
        ];
        AddMeshes("props", props);
    }

    private void AddEffects()
    {
        Mesh[] effects =
        [
            _models.Bolt(_side), _models.Tracer(_side), _models.MuzzleFlash, _models.MuzzleCone, _models.ImpactBurst,
            _models.ExplosionBurst, _models.ShockRing, _models.SparkFan, _models.EmberPuff, _models.DebrisShard,
            _models.SmokePuff, _models.FlameLick, _models.SelectionRing, _models.OrderMarker,
            _models.FootprintPad, _models.FootprintEdge, _models.RadiusRing,
            _models.HealthBarFill(_side), _models.HealthBarState(0), _models.HealthBarState(1), _models.HealthBarState(2),
            .. Enumerable.Range(0, 10).Select(digit => _models.Digit(0, digit)),
            .. Enumerable.Range(0, 10).Select(digit => _models.Digit(1, digit)),
            .. Enumerable.Range(0, 10).Select(_models.CreditDigit),
            .. Enumerable.Range(1, 3).Select(rank => _models.RankBadge(rank)!),
        ];
        // Scorch and contact shadow each need a material of their own; the other effects share
        // one.
        AddMeshes("effects", [_models.ScorchDecal], _materials.Scorch);
        AddMeshes("effects", [_models.ContactShadow], _materials.Contact);
        AddMeshes("effects", effects, _materials.Fx);
    }

    private void AddMeshes(string group, Mesh[] meshes, Material? material = null)
    {
        // Cuts the first four characters, so every mesh given here must carry the "Dvk_" prefix:
        // "Dvk_Bolt" would be asked for as "Bolt".
        foreach (Mesh mesh in meshes)
            Exhibit(mesh.Name["Dvk_".Length..], group, () =>
            {
                SceneObject model = Assemble(mesh.Name, mesh);
                if (material != null)
                {
                    // Digits and bars are seen from behind their front.
                    model.GetInChildren<MeshRenderer>()!.Material = material;
                    model.LocalEuler = new(0, _heading + 180, 0);
                }
                return model;
            });
    }

    private void Exhibit(string name, string group, Func<SceneObject> create) => _exhibits.Add((name, group, create));

    /// <summary>
    /// Builds the body and its parts under the current stage, at the origin. A part whose mesh is
    /// null is left out, so callers pass turret, tool, rotor and payload without asking whether the
    /// kind has them.
    /// </summary>
    private SceneObject Assemble(string name, Mesh body, params (Mesh? Mesh, Vector3 At)[] parts)
    {
        SceneObject model = new(name, _stage);
        MeshRenderer.Create("Body", model, body, _materials.For(body, _side));
        foreach ((Mesh? mesh, Vector3 at) in parts)
            if (mesh != null)
                MeshRenderer.Create(mesh.Name, model, mesh, _materials.For(mesh, _side), at);

        // What is made round its own middle, such as an aircraft, is lifted out of the ground.
        float lowest = BoundsOf(model).Min.Y;
        // Measured while the model still stands at height zero. Up to 0.15 below ground is let be:
        // a lowest point of -0.1 stays, one of -0.8 lifts the model by 0.8. The turn that follows
        // is about the vertical and does not change this height.
        model.LocalPosition = new(0, lowest < -0.15f ? -lowest : 0, 0);
        model.LocalEuler = new(0, _heading, 0);
        return model;
    }

    /// <summary>
    /// Needs an index within the list; both callers see to that.
    /// </summary>
    private void ShowSingle()
    {
        ClearStage();
        _exhibits[_single].Create();
        LookAtStage();
    }

    /// <summary>All exhibits of a group in rows, or of every group when there is none of that name.</summary>
    private void ShowGroup(string? group)
    {
        ClearStage();
        List<(string Name, string Group, Func<SceneObject> Create)> shown = _exhibits.Where(exhibit => exhibit.Group == group).ToList();
        // Also the way taken when no option was given, as no exhibit has null for its group.
        if (shown.Count == 0)
            shown = _exhibits;

        List<SceneObject> placed = shown.ConvertAll(exhibit => exhibit.Create());
        // All sizes are taken before any model is moved, because Width measures from the origin
        // and would count the shift.
        List<float> sizes = placed.ConvertAll(model => Width(model) + Gap);
        // One and a half times the side of a square with the area of all cells, which makes the
        // block wider than deep. Sixteen models of size 4 have area 256, so a row is 24 wide and
        // holds six; the rows are 6, 6 and 4.
        float rowWidth = 1.5f * MathF.Sqrt(sizes.Sum(size => size * size));
        float x = 0, z = 0, depth = 0;
        for (int i = 0; i < placed.Count; i++)
        {
            // A new row begins behind the deepest cell of the last one. The test for x > 0 lets a
            // model wider than a whole row stand alone instead of leaving an empty row before it.
            if (x > 0 && x + sizes[i] > rowWidth)
                (x, z, depth) = (0, z - depth, 0);
            // Added to the position, not set, to keep the lift that Assemble gave. Half the size
            // puts the model in the middle of its cell.
            placed[i].LocalPosition += new Vector3(x + sizes[i] / 2, 0, z - sizes[i] / 2);
            x += sizes[i];
            depth = Math.Max(depth, sizes[i]);
        }
        LookAtStage();
    }

    private void ClearStage()
    {
        // Models and ground all hang under the stage, so they go with it.
        _stage?.DestroyNow();
        _stage = new SceneObject("Stage", Owner);
    }

    /// <summary>Fills the picture with what stands on the stage, and lays the ground under it.</summary>
    private void LookAtStage()
    {
        // Taken before the ground is laid, whose radius of 1000 would otherwise fill the bounds.
        Bounds bounds = BoundsOf(_stage!);
        Center = bounds.Center;
        Vector3 reach = bounds.Extents;
        // A single model turns and will show its longer side, so both directions get the greater
        // reach.
        if (_single >= 0)
            reach.X = reach.Z = Math.Max(reach.X, reach.Z);
        (float sin, float cos) = MathF.SinCos(Pitch * Numbers.DegToRad);
        // Half the height of the box as seen from the pitch. With a pitch of 36, a reach of 5 in Z
        // and 2 in Y give 2.94 + 1.62 = 4.56.
        float height = reach.Z * sin + reach.Y * cos;
        // The wider need of height and width decides. For 4.56 and a field of view of 30 that is
        // 4.56 / 0.268 = 17, and the last term adds 4 so that the near edge of the box fits too.
        Distance = Math.Max(height, reach.X / Camera.Aspect) / MathF.Tan(Camera.FieldOfView / 2 * Numbers.DegToRad) + reach.Z * cos;
        Quality.ShadowDistance = 1.6f * Distance;

        MeshBuilder ground = new();
        // Lies a little below zero, so that flat models such as decals do not share a plane with
        // it.
        ground.Disc(1000, (Center.X, -0.02, Center.Z), 48, Pal.AsphaltWorn);
        MeshRenderer.Create("Ground", _stage, ground.ToMesh("Dvk_ShowGround"), _materials.World);
    }

    /// <summary>
    /// Counts from the model's origin, not from the middle of its bounds: a centre at 1 with an
    /// extent of 3 reaches 4 and gives a width of 8.
    /// </summary>
    private static float Width(SceneObject model)
    {
        Bounds bounds = BoundsOf(model);
        Vector3 reach = Vector3.Abs(bounds.Center) + bounds.Extents;
        return 2 * Math.Max(reach.X, reach.Z);
    }

    /// <summary>
    /// Union of the world bounds of all renderers below the root. It needs at least one: with none,
    /// the start values remain and the box is inside out.
    /// </summary>
    private static Bounds BoundsOf(SceneObject root)
    {
        List<MeshRenderer> renderers = new();
        root.GetAllInChildren(renderers);
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (MeshRenderer renderer in renderers)
        {
            min = Vector3.Min(min, renderer.WorldBounds.Min);
            max = Vector3.Max(max, renderer.WorldBounds.Max);
        }
        return Bounds.FromMinMax(min, max);
    }
}
